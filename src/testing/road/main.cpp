// Plays the main road of the game without a display, with a host of its own and as fast as the machine can, and writes
// a picture of each place on it:
//   road FOLDER [--edition canvas] [--device tablet]
#include "runtime/device/MainLoop.h"
#include "testing/MainRoad.h"

namespace {

class Walk : public MainRoad {
public:
    Walk(const StartOptions& options, std::string folder)
        : MainRoad(7, Window::wanted(options)), options_(options), folder_(std::move(folder))
    {
        handset = options.device;
    }

    ~Walk() override { loop_.reset(); }

    void play()
    {
        goToLobby(options_.edition);
        buyCards(2);
        playRound();
        leaveResults();
    }

private:
    void TestBody() override { }

    Ref<Stage> makeStage() override
    {
        auto made = MainRoad::makeStage();
        loop_.emplace(window_, *made);
        return made;
    }

    void seen(std::string_view what) override
    {
        loop_->draw();
        std::string number = std::to_string(++pictures_);
        number.insert(0, 2 - number.size(), '0');
        writeFile(folder_ + "/" + number + "-" + std::string(what) + ".png", encodePng(loop_->picture()));
    }

    StartOptions options_;
    std::string folder_;
    Window window_{"Pellora Bingo", windowSize.width, windowSize.height, true};
    std::optional<MainLoop> loop_;
    int pictures_ = 0;
};

}

int main(int count, char** arguments)
try {
    const StartOptions options = readStartOptions(std::span(arguments, std::size_t(count)).subspan(1));
    if (options.rest.empty())
        throw std::runtime_error("Which folder are the pictures for?");
    if (options.rest.size() > 1)
        throw std::runtime_error(std::string("The road has no option ") + options.rest[1]);
    testing::InitGoogleTest();
    GTEST_FLAG_SET(throw_on_failure, true); // what does not happen ends the walk
    Walk(options, options.rest[0]).play();
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
