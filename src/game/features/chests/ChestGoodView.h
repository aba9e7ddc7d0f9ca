// A value plate whose bar and icon are atlas textures: cash, power-ups.
#pragma once
#include "game/features/chests/ChestValuePlate.h"

class AtlasAsset;

class ChestGoodView : public ChestValuePlate {
public:
    /// With a nine-slice grid the bar is `bgWidth` stage units wide; otherwise it keeps its natural size.
    ChestGoodView(AtlasAsset* atlas, std::string_view bgTexture, const std::optional<Rect>& bgScale9Rect,
        double bgWidth, std::string_view iconTexture, const XTextFieldStyle& labelStyle, TweenType tweenType,
        std::string valueString);

    /// Reuses the plate for another look.
    void reInit(AtlasAsset* atlas, std::string_view bgTexture, std::string_view iconTexture,
        const XTextFieldStyle& labelStyle, TweenType tweenType);
    /// Places the icon's left middle and the label, in design pixels.
    void setProperties(int iconShiftX, int iconShiftY, int labelShiftX, int labelShiftY);
};
