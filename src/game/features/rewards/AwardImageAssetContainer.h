// A reward as a card: its picture, with a glow around it and a number in the corner.
#pragma once
#include "game/ui/widgets/ImageAssetContainer.h"

/// Its x and y are the middle of the card.
class AwardImageAssetContainer : public View {
public:
    // In pixels of the large pictures
    static constexpr int WIDTH = 217;
    static constexpr int HEIGHT = 259;

    using Source = ImageAssetContainer::Source;

    /// The glow is a picture of the common atlas. Empty texts leave out the glow and the number.
    explicit AwardImageAssetContainer(
        Source source = {}, std::string_view glowSource = "", const std::string& numberLabelValue = "");

    /// Another picture.
    void setTexture(Source source);

private:
    void addGlow(std::string_view name);
    void addNumber(const std::string& value);

    Ref<ImageAssetContainer> picture_ = make<ImageAssetContainer>();
};
