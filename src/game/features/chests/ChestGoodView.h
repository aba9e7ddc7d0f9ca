// Shows an amount of goods (cash or power-ups) in the chest dialogs: the number on a bar, with an icon.
#pragma once
#include "game/features/chests/ChestValuePlate.h"

class AtlasAsset;

class ChestGoodView : public ChestValuePlate {
public:
    /// The bar (`bg...`) and the icon are textures of `atlas`. With a nine-slice grid the bar is stretched to
    /// `bgWidth` stage units (not design pixels); otherwise it keeps its natural size. `tweenType` selects which parts
    /// show() and hide() animate.
    ChestGoodView(AtlasAsset* atlas, std::string_view bgTexture, const std::optional<Rect>& bgScale9Rect,
        double bgWidth, std::string_view iconTexture, const XTextFieldStyle& labelStyle, TweenType tweenType,
        std::string valueString);

    /// Replaces the textures, the label style and the tween type.
    void reInit(AtlasAsset* atlas, std::string_view bgTexture, std::string_view iconTexture,
        const XTextFieldStyle& labelStyle, TweenType tweenType);
    /// Positions the icon and the label. The shifts are in design pixels, from the middle of the bar's left edge to
    /// the middle of the left edge of the icon or label.
    void setProperties(int iconShiftX, int iconShiftY, int labelShiftX, int labelShiftY);
};
