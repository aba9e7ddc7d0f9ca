#include "game/ui/ScreenshotUtils.h"

#include "game/core/LayoutHelper.h"
#include "game/ui/widgets/LoadingWheel.h"
#include "game/ui/widgets/SharingScreenBlock.h"
#include "runtime/display/Image.h"
#include "runtime/display/Stage.h"

namespace {

struct FreezeFrame : Object {
    Ref<Image> image;
};

}

void ScreenshotUtils::screenshot(View* currentScreen)
{
    dispose();
    if (!currentScreen)
        return;
    Bitmap bitmap = drawStageToBD();
    if (bitmap.height == 0)
        return;
    const double scale = layoutHelper()->stageEtalonHeight() / bitmap.height;
    auto image = make<Image>(Texture(make<GpuImage>(std::move(bitmap))));
    image->setScale(scale);
    currentScreen->addChild(image);
    shared<FreezeFrame>()->image = image;
}

void ScreenshotUtils::dispose()
{
    if (const Ref<Image> image = std::exchange(shared<FreezeFrame>()->image, nullptr))
        image->destroy();
}

Bitmap ScreenshotUtils::drawStageToBD(bool removeBlocks)
{
    if (removeBlocks) {
        LoadingWheel::removeIfAny();
        SharingScreenBlock::removeIfAny();
    }
    const Stage* stage = gameManager()->stage();
    return stage ? stage->screenshot() : Bitmap();
}
