// A ChestValuePlate whose bar and icon are atlas textures. Used for cash and power-up amounts.
#pragma once
#include "game/features/chests/ChestValuePlate.h"

class AtlasAsset;

class ChestGoodView : public ChestValuePlate {
public:
    /// With a nine-slice grid the bar is `bgWidth` stage units wide; otherwise it keeps its natural size.
    ChestGoodView(AtlasAsset* atlas, std::string_view bgTexture, const std::optional<Rect>& bgScale9Rect,
        double bgWidth, std::string_view iconTexture, const XTextFieldStyle& labelStyle, TweenType tweenType,
        std::string valueString);

    /// Reuses the plate with different textures, label style and animation type.
    void reInit(AtlasAsset* atlas, std::string_view bgTexture, std::string_view iconTexture,
        const XTextFieldStyle& labelStyle, TweenType tweenType);
    /// Positions the icon (by the middle of its left edge) and the label, in design pixels.
    void setProperties(int iconShiftX, int iconShiftY, int labelShiftX, int labelShiftY);
};
