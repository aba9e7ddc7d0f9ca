// The textures and text style that the views of the scratch card share.
#pragma once
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Scale9Image.h"

namespace scratchCard {

inline constexpr Color OUTLINE = 0x1d0c30;

inline Texture texture(const std::string& name)
{
    return AtlasAsset::ScratchCardAtlas()->getTexture(name);
}

/// Returns a nine-slice image that stretches from the middle of the texture.
inline Ref<Scale9Image> frame(const std::string& name, double width, double height)
{
    const Texture source = texture(name);
    auto image = make<Scale9Image>(source, Rect{source.width() / 2 - 1, source.height() / 2 - 1, 2, 2});
    image->setWidth(width);
    image->setHeight(height);
    return image;
}

/// Returns a style in the Walrus font with an outline and a shadow.
inline XTextFieldStyle outlined(int size, Color color = WHITE)
{
    return XTextFieldStyle::getWalrus(size, color)
        .setStroke(size < 40 ? 0.8 : 1.4, OUTLINE)
        .addShadow(size / 20.0, OUTLINE);
}

}
