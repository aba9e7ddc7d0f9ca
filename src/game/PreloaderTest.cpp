/*
 * Checks how the splash image fits windows of various shapes, when it stays hidden inside a page,
 * and which taps reveal the status marks. Each test puts a preloader on the overlay of a started
 * stage. The clock is held and moved by hand, so tap intervals and timer refreshes are exact.
 */
#include "game/Preloader.h"

#include "runtime/core/Timers.h"
#include "runtime/core/time.h"
#include "testing/GameViewTest.h"

namespace {

class PreloaderTest : public GameViewTest {
protected:
    static Rect area(const View& view) { return {view.x(), view.y(), view.width(), view.height()}; }

    /// Starts the program in a window of the given size.
    Preloader* show(Edition edition, int width, int height)
    {
        startWithStage(edition);
        stage->setWindowSize(width, height);
        return stage->overlay()->addChild(make<Preloader>(programFolder() + "pack/"));
    }

    HeldTime time;
};

TEST_F(PreloaderTest, imageIsCenteredAndFullyVisible)
{
    for (const auto& [width, height] : {std::pair(1280, 720), std::pair(720, 1280), std::pair(1024, 768),
             std::pair(2400, 1080), std::pair(100, 50)}) {
        SCOPED_TRACE(width);
        const Rect image = area(*show(Edition::google, width, height)->backgroundBitmap());
        // Portrait windows are judged as if turned: 720 by 1280 expects an image centred in 1280
        // by 720.
        const double wide = std::max(width, height), high = std::min(width, height);
        EXPECT_NEAR(image.x + image.width / 2, wide / 2, 0.01);
        EXPECT_NEAR(image.y + image.height / 2, high / 2, 0.01);
        // The larger ratio being 1 means that the image fills one side and overflows neither. At
        // 1024 by 768, a 16:9 image is 1024 wide and 576 high.
        EXPECT_NEAR(std::max(image.width / wide, image.height / high), 1, 0.001);
        EXPECT_NEAR(image.width / image.height, 16 / 9.0, 0.01);
    }
}

TEST_F(PreloaderTest, imageIsHiddenOnPageOfDefaultWidthOrHeight)
{
    // One case for each size that hides the image (width 1280, height 720, height 800) and one
    // that matches none of them.
    const struct {
        int width, height;
        bool shown;
    } cases[]{{1280, 900, false}, {1000, 720, false}, {1000, 800, false}, {1000, 700, true}};
    for (const auto& each : cases) {
        const Preloader* preloader = show(Edition::canvas, each.width, each.height);
        EXPECT_EQ(preloader->backgroundContainer()->visible(), each.shown) << each.width << each.height;
    }
}

TEST_F(PreloaderTest, doubleTapInCornerShowsStartupProgress)
{
    const Preloader* preloader = show(Edition::google, 1280, 720);
    Preloader::showStatusPixels(Preloader::STATUS_MAIN_ON_STAGE);
    Preloader::showStatusPixels(Preloader::STATUS_GAME_INIT, 3);
    const auto marks = [this, preloader] {
        // Just over the refresh interval of 300 ms, so that the timer is due.
        time.pass(301);
        timers.run();
        std::vector<Rect> areas;
        for (const Ref<View>& child : stage->overlay()->children())
            if (child != preloader && child->visible())
                areas.push_back(area(*child));
        return areas;
    };
    EXPECT_TRUE(marks().empty());
    const auto tapTwice = [this](Point place, double pause) {
        tap(place);
        time.pass(pause);
        tap(place);
    };
    // Each pair breaks one condition: the first is in the corner but 400 ms apart, the second is
    // quick but outside the area of 100.
    tapTwice({50, 50}, 400);
    tapTwice({500, 50}, 100);
    time.pass(400);
    EXPECT_TRUE(marks().empty());
    tapTwice({50, 50}, 100);
    // The tops follow from the heights: 720 - 1 - 1 = 718 and 720 - 3 - 1 = 716.
    EXPECT_EQ(marks(), (std::vector<Rect>{{0, 718, 1, 1}, {20, 716, 1, 3}}));
    Preloader::removeStatusPixels();
    EXPECT_TRUE(marks().empty());
}

}
