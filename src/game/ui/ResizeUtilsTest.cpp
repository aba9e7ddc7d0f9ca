#include "game/ui/ResizeUtils.h"

#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"
#include "runtime/device/Device.h"

namespace {

Ref<Image> imageOf(double width, double height)
{
    return make<Image>(Texture(Texture::white().image, {0, 0, width, height}));
}

TEST(ResizeUtilsTest, backgroundCoversStage)
{
    const auto wide = imageOf(2000, 1000), square = imageOf(1000, 1000);
    EXPECT_DOUBLE_EQ(ResizeUtils::getBackgroundScale(wide), 0.72);
    EXPECT_DOUBLE_EQ(ResizeUtils::getBackgroundScale(square), 1.28);
}

TEST(ResizeUtilsTest, gridsScaleToLowResolutionAssets)
{
    EXPECT_EQ(ResizeUtils::getScaledRect(18, 18, 2, 2), (Rect{18, 18, 2, 2}));
    layoutHelper()->initScreen(800, 480);
    EXPECT_EQ(ResizeUtils::scaleRect({18, 18, 3, 3}), (Rect{12, 12, 2, 2}));
}

// The image ends in its rest position, even if an earlier shake was interrupted.
TEST(ResizeUtilsTest, shakenBackgroundReturnsToRest)
{
    auto image = imageOf(2000, 1000);
    image->centerPivot();
    ResizeUtils::resizeBackground(image);
    for (const std::string_view next : {ResizeUtils::SHAKE_Y_LINEAR, ResizeUtils::SHAKE_Y_ELASTIC,
             ResizeUtils::SHAKE_X_Y_SHRINK, ResizeUtils::SHAKE_X_Y_DOWN}) {
        ResizeUtils::shakeBackground(image, ResizeUtils::SHAKE_X_Y_DOWN);
        animationClock.advance(0.07);
        EXPECT_NEAR(image->scaleY(), 0.72 * 1.1, 1e-9);
        EXPECT_NEAR(image->pivotY(), 475, 1e-9);
        ResizeUtils::shakeBackground(image, next);
        for (int frame = 0; frame < 30; ++frame)
            animationClock.advance(1. / 60);
        EXPECT_NEAR(image->scaleX(), 0.72, 1e-9) << next;
        EXPECT_NEAR(image->scaleY(), 0.72, 1e-9) << next;
        EXPECT_NEAR(image->pivotY(), 500, 1e-9) << next;
    }
    image->setScale(2);
    ResizeUtils::shakeBackground(image);
    EXPECT_DOUBLE_EQ(image->scaleY(), 0.72);
}

}
