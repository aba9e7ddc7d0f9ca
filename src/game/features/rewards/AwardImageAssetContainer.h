// A reward as a card: its image, with a glow around it and a number in the corner.
#pragma once
#include "game/ui/widgets/ImageAssetContainer.h"

/// The origin is the centre of the card.
class AwardImageAssetContainer : public View {
public:
    // Design pixels
    static constexpr int WIDTH = 217;
    static constexpr int HEIGHT = 259;

    /// An image name, an image asset or a texture. An empty source shows no image.
    using Source = ImageAssetContainer::Source;

    /// `glowSource` is the name of the glow's texture in the common atlas. Empty strings omit the glow and the number.
    explicit AwardImageAssetContainer(
        Source source = {}, std::string_view glowSource = "", const std::string& numberLabelValue = "");

    void setTexture(Source source);

private:
    void addGlow(std::string_view name);
    void addNumber(const std::string& value);

    Ref<ImageAssetContainer> image_ = make<ImageAssetContainer>();
};
