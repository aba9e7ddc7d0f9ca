#include "game/features/rewards/AwardImageAssetContainer.h"

#include "game/assets/AnimationContainer.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/addViews.h"
#include "game/ui/widgets/XTextField.h"

namespace {

bool hasToLoad(const ImageAssetContainer::Source& source)
{
    const auto* asset = std::get_if<Ref<ImageAsset>>(&source);
    return asset && *asset && !(*asset)->loaded();
}

/// An empty card with a spinner.
Ref<View> preloaderSkin()
{
    auto skin = make<View>();
    addPanel(skin, "cards/preload_bg",
        {0, 0, AwardImageAssetContainer::WIDTH, AwardImageAssetContainer::HEIGHT}, {26, 23, 2, 2});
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
    image_->setImageSize(WIDTH, HEIGHT);
    addChild(image_);
    setTexture(std::move(source));
    if (!numberLabelValue.empty())
        addNumber(numberLabelValue);
}

void AwardImageAssetContainer::addGlow(std::string_view name)
{
    auto glow = UIConstructor::panel(name, 256, 308, {50, 50, 2, 2});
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
