// Shows an amount of goods (cash or power-ups) in the chest dialogs: the number on a bar, with an icon.
#pragma once
#include "game/features/chests/ChestValuePlate.h"

class AtlasAsset;

class ChestGoodView : public ChestValuePlate {
public:
    /// The bar (`bg...`) and the icon are textures of `atlas`. With a nine-slice grid the bar is stretched to
    /// `bgWidth` stage units (not design pixels); otherwise it keeps its natural size.
    ChestGoodView(AtlasAsset* atlas, std::string_view bgTexture, const std::optional<Rect>& bgScale9Rect,
        double bgWidth, std::string_view iconTexture, const XTextFieldStyle& labelStyle, TweenType tweenType,
        std::string valueString);

    /// Replaces the textures, the label style and the animation type.
    void reInit(AtlasAsset* atlas, std::string_view bgTexture, std::string_view iconTexture,
        const XTextFieldStyle& labelStyle, TweenType tweenType);
    /// Positions the icon (by the middle of its left edge) and the label, in design pixels.
    void setProperties(int iconShiftX, int iconShiftY, int labelShiftX, int labelShiftY);
};
