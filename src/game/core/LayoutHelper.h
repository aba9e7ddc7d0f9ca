// The screen size and the UI scale factors derived from it.
//
// Names that contain "etalon" refer to the design size: 1280 x 720 design pixels.
//
// The layout is always landscape. Sizes in the code are design pixels (720p) multiplied by pxScale().
//
// On mobile devices, the stage is 720 or 480 units high (see assetMode()) and is scaled to fill the screen. On the web,
// the stage has the size of the window. The `standalone` edition uses the layout of the web.
#pragma once
#include "game/GameManager.h"

class LayoutHelper : public Object {
public:
    static constexpr double ORIGINAL_WIDTH = 1280;
    static constexpr double ORIGINAL_HEIGHT = 720;
    static constexpr double ORIGINAL_RATIO = 0.5625;

    // The values of layoutMode()
    static constexpr std::string_view CANVAS_MODE = "canvasMode";
    static constexpr std::string_view TABLET_MODE = "tabletMode";
    static constexpr std::string_view PHONE_MODE = "phoneMode";

    // The values for setAligningType()
    static constexpr std::string_view ALIGNING_TYPE_AUTO = "ALIGNING_TYPE_AUTO";
    static constexpr std::string_view ALIGNING_TYPE_MOBILE = "ALIGNING_TYPE_MOBILE";
    static constexpr std::string_view ALIGNING_TYPE_TABLET = "ALIGNING_TYPE_TABLET";

    /// Recomputes the layout for a screen of this size in pixels, in either orientation.
    void initScreen(double width = ORIGINAL_WIDTH, double height = ORIGINAL_HEIGHT);

    /// Sets the stage's size and viewport.
    void applyTo(Stage& stage) const;

    /// Returns CANVAS_MODE on the web. On mobile devices, returns TABLET_MODE if isLargeScreen(), otherwise PHONE_MODE.
    std::string_view layoutMode() const;
    bool canvasLayoutMode() const { return layoutMode() == CANVAS_MODE; }
    bool tabletLayoutMode() const { return layoutMode() == TABLET_MODE; }
    bool phoneLayoutMode() const { return layoutMode() == PHONE_MODE; }

    /// Height divided by width.
    double screenRatio() const { return realScreenHeight_ / realScreenWidth_; }
    double realScreenWidth() const { return realScreenWidth_; }
    double realScreenHeight() const;
    double stageWidth() const { return stageWidth_; }
    double stageHeight() const { return stageHeight_; }

    /// The resolution of the asset set in use: 720 or 480.
    int assetMode() const { return assetMode_; }
    bool isBigAssetMode() const { return assetMode_ == BIG_ASSET_MODE; }
    /// On mobile devices, whether the device is a tablet. On the web, whether the window is large. Depends on the
    /// diagonal in inches, unless setAligningType() overrides it.
    bool isLargeScreen() const { return isLargeScreen_; }

    /// The number of stage units in a design pixel: 1 with the 720 asset set, 2/3 with the 480 one. Multiply single
    /// lengths by it. The three scales below are for whole views, in which all lengths are already multiplied by it.
    double pxScale() const { return pxScale_; }
    /// On the web, the scale that fits a view of the design size into the window. Always 1 on mobile devices.
    double scaleFromEtalonMin() const { return scaleFromEtalonMin_; }
    /// The scale that fits a view of the design size into the screen, measured in screen pixels.
    double scaleFromEtalon() const { return scaleFromEtalon_; }
    /// The scale that fits a view of the design size into the stage. On the web, this is scaleFromEtalonMin(). On
    /// mobile devices, it is less than 1 if the screen is narrower than 16:9, as on many tablets.
    double independentScaleFromEtalonMin() const { return independentScaleFromEtalonMin_; }
    /// The design size multiplied by pxScale(): about 1280 x 720 or 854 x 480.
    double stageEtalonWidth() const { return 854 * assetCoefficient(); }
    double stageEtalonHeight() const { return 480 * assetCoefficient(); }
    /// The resolution of the asset set in use, divided by 480.
    double assetCoefficient() const { return isBigAssetMode() ? 1.5 : 1; }

    /// Not used by any view: the bars use newBarScale().
    double barScale() const;
    /// The scale of the lobby's bars and of the tooltips.
    double newBarScale() const { return independentScaleFromEtalonMin_; }
    /// The factor that makes dialogs smaller on large screens. dialogScale() also includes the scale that fits the
    /// design size into the window. "WO" stands for "without".
    double dialogScaleWOscreenScale() const { return isLargeScreen_ ? 0.8 : 1; }
    double dialogScale() const { return dialogScaleWOscreenScale() * scaleFromEtalonMin_; }

    /// Whether the system's own bar covers the bottom of the screen. realScreenHeight() excludes that bar.
    bool isKindleFire1() const;
    /// Whether the screen has a notch on a short side.
    bool isIPhoneX() const;
    // Whether that notch is at the right or at the left end of the screen
    bool isIPhoneXOrientationRight() const;
    bool isIPhoneXOrientationLeft() const;
    double screenDiagonalInches() const;

    /// Overrides whether the screen counts as large. Takes effect at the next initScreen().
    void setAligningType(std::string_view type) { aligningType_ = type; }

    enum class Notch { none, right, left };

    /// Simulates a notch on any device, for developers.
    void setNotchPreview(Notch side) { notchPreview_ = side; }

private:
    static constexpr int BIG_ASSET_MODE = 720;
    static constexpr int SMALL_ASSET_MODE = 480;

    void measureCanvas();
    void measureMobile();
    void measureDiagonal();
    bool hasNotchAt(Notch side, std::string_view orientation) const;

    std::string_view aligningType_ = ALIGNING_TYPE_AUTO;
    double realScreenWidth_ = 0, realScreenHeight_ = 0;
    double stageWidth_ = 0, stageHeight_ = 0;
    int assetMode_ = BIG_ASSET_MODE;
    bool isLargeScreen_ = false;
    double pxScale_ = 1;
    double scaleFromEtalonMin_ = 1, scaleFromEtalon_ = 1, independentScaleFromEtalonMin_ = 1;
    Notch notchPreview_ = Notch::none;
};

inline LayoutHelper* layoutHelper()
{
    return gameManager()->layoutHelper();
}

inline double pxScale()
{
    return layoutHelper()->pxScale();
}

/// The number of stage units in a design pixel of a view that is scaled by independentScaleFromEtalonMin().
inline double gameUILayoutScale()
{
    return layoutHelper()->pxScale() * layoutHelper()->independentScaleFromEtalonMin();
}
