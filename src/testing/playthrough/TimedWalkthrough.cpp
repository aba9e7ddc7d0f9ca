#include "testing/playthrough/TimedWalkthrough.h"

#include "game/features/store/StoreScreen.h"
#include "testing/processorTime.h"

namespace {

constexpr int FRAMES_PER_STEP = 3, OPENING_FRAMES = 60;
constexpr std::size_t MEDIAN_FRAMES = 30;

double median(const std::deque<double>& values)
{
    std::vector sorted(values.begin(), values.end());
    std::ranges::sort(sorted);
    return sorted[sorted.size() / 2];
}

}

void TimedWalkthrough::step()
{
    if (!stage || !loop())
        return Walkthrough::step();
    for (int i = 0; i < FRAMES_PER_STEP; ++i)
        runFrame(Heartbeat::FRAME);
    // Game time stands still while the workers are busy, but their results arrive frame by frame as in a real run.
    while (Worker::unanswered > 0) {
        std::this_thread::sleep_for(std::chrono::milliseconds(4));
        runFrame(0);
    }
    server->timers.run();
    skipElapsedTime();
}

void TimedWalkthrough::runFrame(double seconds)
{
    time.pass(seconds * 1000);
    loop()->advance(seconds);
    loop()->draw();
    const double milliseconds = processorMilliseconds() - frameStart_;
    record(frontScreen(), milliseconds, seconds > 0);
    skipElapsedTime();
}

void TimedWalkthrough::skipElapsedTime()
{
    frameStart_ = processorMilliseconds();
}

std::string TimedWalkthrough::frontScreen()
{
    if (!game || !screen())
        return "(loading)";
    const View* dialog = DialogsManager::activeDialog();
    if (const auto* store = dynamic_cast<const StoreScreen*>(dialog))
        return std::string("StoreScreen, ")
            + std::array{"cash", "power-ups", "chests"}.at(std::size_t(store->mode()));
    if (dialog)
        return dialog->className();
    if (screen()->hasSideMenu())
        return "side menu";
    if (screen()->resultsUI())
        return "results";
    if (screen()->state() == GameScreen::STATE_IN_GAME || !lobby())
        return "round";
    return lobby()->state() == LobbyUI::STATE_LOBBY ? "lobby" : "card panel";
}

void TimedWalkthrough::record(const std::string& name, double milliseconds, bool moved)
{
    Costs& costs = costs_[name];
    if (std::exchange(screen_, name) != name) {
        ++costs.visits;
        framesOnScreen_ = 0;
        recentFrames_.clear();
    }
    if (framesOnScreen_ < OPENING_FRAMES) {
        double& opening = costs.visits == 1 ? costs.firstOpening : costs.laterOpening;
        opening = std::max(opening, milliseconds);
    }
    if (milliseconds > costs.worst) {
        costs.worst = milliseconds;
        costs.worstAfter = lastScreenshot_;
    }
    if (!moved)
        return;
    ++framesOnScreen_;
    recentFrames_.push_back(milliseconds);
    if (recentFrames_.size() == MEDIAN_FRAMES) {
        costs.fullest = std::max(costs.fullest, median(recentFrames_));
        recentFrames_.pop_front();
    }
}

void TimedWalkthrough::printFrameCosts() const
{
    std::printf("%-30s %7s %8s %11s %11s %7s\n", "CPU ms per frame", "visits", "fullest", "first open",
        "later open", "worst");
    for (const auto& [name, costs] : costs_)
        std::printf("%-30s %7d %8.2f %11.1f %11.1f %7.1f  %s\n", name.c_str(), costs.visits, costs.fullest,
            costs.firstOpening, costs.laterOpening, costs.worst, costs.worstAfter.c_str());
}
