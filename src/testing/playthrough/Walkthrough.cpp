#include "testing/playthrough/Walkthrough.h"

#include "game/session/loading/PreloaderPicture.h"
#include "testing/playthrough/Chapter.h"

Walkthrough::Walkthrough(const StartOptions& options, std::string folder)
    : Playthrough(7, Window::wanted(options)), options_(options), folder_(std::move(folder))
{
    handset = options.device;
}

Walkthrough::~Walkthrough()
{
    loop_.reset();
}

void Walkthrough::play(const std::vector<const Chapter*>& chapters)
{
    goToLobby(options_.edition);
    for (const Chapter* chapter : chapters) {
        chapter_ = chapter->name;
        chapter->play(*this);
    }
    chapter_ = "restart";
    restart();
    seen("lobby");
    for (const auto& check : restartChecks_)
        check();
}

void Walkthrough::seen(std::string_view what)
{
    if (chapter_.empty())
        return;
    // In a page of the usual size the game starts transparent, over the page's own image.
    if (what == "start" && !findView<PreloaderPicture>(stage->overlay())->visible())
        return;
    loop_->draw();
    std::string number = std::to_string(++screenshots_);
    number.insert(0, 3 - number.size(), '0');
    writeFile(folder_ + "/" + number + "-" + std::string(chapter_) + "-" + std::string(what) + ".png",
        encodePng(loop_->picture()));
}

void Walkthrough::afterRestart(std::function<void()> check)
{
    restartChecks_.push_back(std::move(check));
}

void Walkthrough::restart()
{
    pass(2); // client data is saved on the one-second tick
    const std::string_view chapter = std::exchange(chapter_, {}); // no screenshots of the start-up
    loop_.reset();
    goToLobby(options_.edition);
    chapter_ = chapter;
}

Ref<Stage> Walkthrough::makeStage()
{
    auto made = Playthrough::makeStage();
    loop_.emplace(window_, *made);
    return made;
}
