#include "game/ui/dialogs/FullscreenDialogBase.h"

#include "game/Game.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "testing/GameViewTest.h"

namespace {

class Screen : public FullscreenDialogBase {
public:
    using FullscreenDialogBase::closeButton;
    using FullscreenDialogBase::contentContainer;
    using FullscreenDialogBase::setTitle;
    using FullscreenDialogBase::title;
};

TEST_F(GameViewTest, fullScreenDialogsFitEveryStage)
{
    startWithStage(Edition::canvas);
    DialogsManager::setDialogsLayer(stage->addChild(make<View>()));
    const auto screen = make<Screen>();
    screen->setTitle("STORE");
    DialogsManager::addDialog(screen);
    const struct {
        double width, height, contentScale, outerScale;
    } cases[]{{1920, 1080, 1.5, 1.5}, {2436, 1125, 1.5625, 1.5625}, {1280, 1024, 1, 1.2111}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.width);
        layoutHelper()->initScreen(each.width, each.height);
        Game::dispatchEvent(Game::STAGE_RESIZE);
        wait(0.1);
        EXPECT_EQ(screen->width(), each.width);
        EXPECT_EQ(screen->height(), each.height);
        EXPECT_DOUBLE_EQ(screen->x(), 0);
        const Control& content = *screen->contentContainer();
        EXPECT_NEAR(content.scale(), each.contentScale, 1e-4);
        EXPECT_NEAR(content.x() * 2 + content.width(), each.width, 1e-6);
        EXPECT_NEAR(content.y() * 2 + content.height(), each.height, 1e-6);
        EXPECT_NEAR(screen->title()->scale(), each.outerScale, 1e-4);
        EXPECT_NEAR(screen->title()->x() * 2 + screen->title()->width(), each.width, 1e-6);
        const Rect touched = screen->closeButton()->boundsIn(nullptr);
        EXPECT_NEAR(touched.x + touched.width, each.width + 40 * each.outerScale, 0.01);
    }
    EXPECT_EQ(screen->title()->text(), "STORE");
    screen->closeButton()->dispatchEvent(View::TRIGGERED);
    EXPECT_FALSE(screen->stage());
    EXPECT_FALSE(DialogsManager::activeDialog());
}

}
