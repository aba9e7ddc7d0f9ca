#include "game/Game.h"
#include "game/GameManager.h"
#include "game/assets/DelayedDisposalUtil.h"
#include "game/core/DelayCallUtils.h"
#include "game/ui/DisposalUtils.h"
#include "game/ui/ScreenshotUtils.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Stage.h"
#include "testing/DeviceTest.h"

namespace {

struct LoggedView : View {
    LoggedView(std::string name, std::string& log) : log(log) { setName(std::move(name)); }

    void dispose() override
    {
        log += name() + " ";
        View::dispose();
    }

    std::string& log;
};

TEST(DisposalUtilsTest, destroysAllDescendants)
{
    std::string log;
    auto stage = make<Stage>(100, 100);
    const auto container = make<View>();
    stage->addChild(container);
    View* first = container->addChild(make<LoggedView>("first", log));
    const Ref<View> inner = first->addChild(make<LoggedView>("inner", log));
    container->addChild(make<LoggedView>("second", log));
    inner->addEventListener(View::REMOVED_FROM_STAGE, {inner, [&] { log += "left "; }});
    animationClock.tween(inner, 1).to(X, 10);

    DisposalUtils::destroy(container);
    EXPECT_EQ(log, "left first inner second ");
    EXPECT_TRUE(container->children().empty());
    EXPECT_EQ(container->parent(), stage);
    EXPECT_FALSE(inner->parent());
    animationClock.advance(1);
    EXPECT_EQ(inner->x(), 0);
    DisposalUtils::destroy(container);
    DisposalUtils::destroy(nullptr);
}

TEST(ScreenshotUtilsTest, coversScreenWithScreenshot)
{
    auto stage = make<Stage>(1280, 720);
    stage->setScreen(1920, 1080);
    gameManager()->setStage(stage);
    const auto screen = make<View>();
    stage->addChild(screen);
    ScreenshotUtils::screenshot(nullptr);
    ScreenshotUtils::screenshot(screen);
    ScreenshotUtils::screenshot(screen);
    ASSERT_EQ(screen->children().size(), 1U);
    EXPECT_DOUBLE_EQ(screen->children()[0]->width(), 1280);
    EXPECT_DOUBLE_EQ(screen->children()[0]->height(), 720);
    ScreenshotUtils::dispose();
    ScreenshotUtils::dispose();
    EXPECT_TRUE(screen->children().empty());
}

using DelayedDisposalUtilTest = DeviceTest;

TEST_F(DelayedDisposalUtilTest, defersOnIosUntilForeground)
{
    std::string log;
    const auto disposeThree = [&] {
        for (const char* name : {"A", "B", "C"}) {
            const auto view = make<LoggedView>(name, log);
            DelayedDisposalUtil::instance()->dispose(view);
        }
        return std::exchange(log, "");
    };
    gameManager()->setDeactivated(true);
    EXPECT_EQ(disposeThree(), "A B C ");

    start(Edition::ios);
    EXPECT_EQ(disposeThree(), "A B C ");
    gameManager()->setDeactivated(true);
    EXPECT_EQ(disposeThree(), "");
    gameManager()->setDeactivated(false);
    Game::dispatchEvent(Game::ACTIVATED);
    EXPECT_EQ(std::exchange(log, ""), "C B A ");
    Game::dispatchEvent(Game::ACTIVATED);
    EXPECT_EQ(log, "");
}

TEST(DelayCallUtilsTest, cancelsCallsByBundle)
{
    std::string log;
    const auto schedule = [&](const char* name, const std::string& bundle) {
        DelayCallUtils::add(animationClock.delayedCall(1, always([&log, name] { log += name; })), bundle);
    };
    schedule("a", "one");
    schedule("b", "two");
    schedule("c", "two");
    DelayCallUtils::cleanBundle("two");
    DelayCallUtils::cleanBundle("three");
    schedule("d", "two");
    animationClock.advance(1);
    EXPECT_EQ(log, "ad");
    schedule("e", "one");
    schedule("f", "two");
    DelayCallUtils::cleanAll();
    animationClock.advance(1);
    EXPECT_EQ(log, "ad");
}

}
