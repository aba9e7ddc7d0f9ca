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

struct Watched : View {
    Watched(std::string name, std::string& diary) : diary(diary) { setName(std::move(name)); }

    void dispose() override
    {
        diary += name() + " ";
        View::dispose();
    }

    std::string& diary;
};

TEST(DisposalUtilsTest, destroysAllDescendants)
{
    std::string diary;
    auto stage = make<Stage>(100, 100);
    const auto container = make<View>();
    stage->addChild(container);
    View* first = container->addChild(make<Watched>("first", diary));
    const Ref<View> inner = first->addChild(make<Watched>("inner", diary));
    container->addChild(make<Watched>("second", diary));
    inner->addEventListener(View::REMOVED_FROM_STAGE, {inner, [&] { diary += "left "; }});
    animationClock.tween(inner, 1).to(X, 10);

    DisposalUtils::destroy(container);
    EXPECT_EQ(diary, "left first inner second ");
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
    std::string diary;
    const auto disposeThree = [&] {
        for (const char* name : {"A", "B", "C"}) {
            const auto view = make<Watched>(name, diary);
            DelayedDisposalUtil::instance()->dispose(view);
        }
        return std::exchange(diary, "");
    };
    gameManager()->setDeactivated(true);
    EXPECT_EQ(disposeThree(), "A B C ");

    start(Edition::ios);
    EXPECT_EQ(disposeThree(), "A B C ");
    gameManager()->setDeactivated(true);
    EXPECT_EQ(disposeThree(), "");
    gameManager()->setDeactivated(false);
    Game::dispatchEvent(Game::ACTIVATED);
    EXPECT_EQ(std::exchange(diary, ""), "C B A ");
    Game::dispatchEvent(Game::ACTIVATED);
    EXPECT_EQ(diary, "");
}

TEST(DelayCallUtilsTest, cancelsCallsByBundle)
{
    std::string diary;
    const auto plan = [&](const char* name, const std::string& bundle) {
        DelayCallUtils::add(animationClock.delayedCall(1, always([&diary, name] { diary += name; })), bundle);
    };
    plan("a", "one");
    plan("b", "two");
    plan("c", "two");
    DelayCallUtils::cleanBundle("two");
    DelayCallUtils::cleanBundle("three");
    plan("d", "two");
    animationClock.advance(1);
    EXPECT_EQ(diary, "ad");
    plan("e", "one");
    plan("f", "two");
    DelayCallUtils::cleanAll();
    animationClock.advance(1);
    EXPECT_EQ(diary, "ad");
}

}
