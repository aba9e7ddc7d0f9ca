#include "game/features/rewards/AwardImageAssetContainer.h"

#include "game/assets/AnimationContainer.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/widgets/XTextField.h"

namespace {

Ref<Image> sliced(std::string_view name, const Rect& grid, double width, double height)
{
    auto image = make<Image>(AtlasAsset::CommonAtlas()->getTexture(name));
    image->setScale9Grid(ResizeUtils::scaleRect(grid));
    image->setWidth(width * pxScale());
    image->setHeight(height * pxScale());
    return image;
}

bool hasToLoad(const ImageAssetContainer::Source& source)
{
    const auto* asset = std::get_if<Ref<ImageAsset>>(&source);
    return asset && *asset && !(*asset)->loaded();
}

/// An empty card with a spinner.
Ref<View> preloaderSkin()
{
    auto skin = make<View>();
    skin->addChild(sliced("cards/preload_bg", {26, 23, 2, 2}, AwardImageAssetContainer::WIDTH,
        AwardImageAssetContainer::HEIGHT));
    skin->addChild(UIConstructor::spinner())->setPosition(100 * pxScale(), 118 * pxScale());
    return skin;
}

}

AwardImageAssetContainer::AwardImageAssetContainer(
    Source source, std::string_view glowSource, const std::string& numberLabelValue)
{
    setTouchable(false);
    setPivot(WIDTH * pxScale() / 2, HEIGHT * pxScale() / 2);
    if (!glowSource.empty())
        addGlow(glowSource);
    if (const auto* texture = std::get_if<Texture>(&source))
        image_->setPosition(
            (WIDTH * pxScale() - texture->width()) / 2, (HEIGHT * pxScale() - texture->height()) / 2);
    addChild(image_);
    setTexture(std::move(source));
    if (!numberLabelValue.empty())
        addNumber(numberLabelValue);
}

void AwardImageAssetContainer::addGlow(std::string_view name)
{
    auto glow = sliced(name, {50, 50, 2, 2}, 256, 308);
    glow->setPosition(
        (WIDTH * pxScale() - glow->width()) / 2 - 0.3 * pxScale(), (HEIGHT * pxScale() - glow->height()) / 2);
    addChild(glow);
}

void AwardImageAssetContainer::addNumber(const std::string& value)
{
    auto label = make<XTextField>((WIDTH - 25) * pxScale(), 55 * pxScale(),
        XTextFieldStyle::getWalrus(53, WHITE, HAlign::right).setStroke(0.25).setShadow(1.5), value);
    label->setY(HEIGHT * pxScale() - label->height() - 23 * pxScale());
    addChild(label);
}

void AwardImageAssetContainer::setTexture(Source source)
{
    if (hasToLoad(source) && std::holds_alternative<std::monostate>(image_->loadingSkin()))
        image_->setLoadingSkin(preloaderSkin());
    image_->setSource(std::move(source));
}
