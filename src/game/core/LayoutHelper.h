// How large the screen is, and by how much everything on it is scaled.
//
// The screen lies always on its long side. Sizes in the code are pixels of the large pictures, made for a screen 720
// high, times pxScale(). On handsets the stage is as high as the pictures are made for and is stretched over the
// screen; on the web it has the size of the window.
#pragma once
#include "game/GameManager.h"

class LayoutHelper : public Object {
public:
    static constexpr double ORIGINAL_WIDTH = 1280;
    static constexpr double ORIGINAL_HEIGHT = 720;
    static constexpr double ORIGINAL_RATIO = 0.5625;

    static constexpr std::string_view CANVAS_MODE = "canvasMode";
    static constexpr std::string_view TABLET_MODE = "tabletMode";
    static constexpr std::string_view PHONE_MODE = "phoneMode";

    static constexpr std::string_view ALIGNING_TYPE_AUTO = "ALIGNING_TYPE_AUTO";
    static constexpr std::string_view ALIGNING_TYPE_MOBILE = "ALIGNING_TYPE_MOBILE";
    static constexpr std::string_view ALIGNING_TYPE_TABLET = "ALIGNING_TYPE_TABLET";

    /// Measures everything anew for a screen of that many pixels, whichever side is the longer.
    void initScreen(double width = ORIGINAL_WIDTH, double height = ORIGINAL_HEIGHT);

    /// Gives a stage its size and its place on the screen.
    void applyTo(Stage& stage) const;

    std::string_view layoutMode() const;
    bool canvasLayoutMode() const { return layoutMode() == CANVAS_MODE; }
    bool tabletLayoutMode() const { return layoutMode() == TABLET_MODE; }
    bool phoneLayoutMode() const { return layoutMode() == PHONE_MODE; }

    /// Height by width.
    double screenRatio() const { return realScreenHeight_ / realScreenWidth_; }
    double realScreenWidth() const { return realScreenWidth_; }
    double realScreenHeight() const;
    double stageWidth() const { return stageWidth_; }
    double stageHeight() const { return stageHeight_; }

    /// 720 or 480: which of the two sets of pictures is shown.
    int assetMode() const { return assetMode_; }
    bool isBigAssetMode() const { return assetMode_ == BIG_ASSET_MODE; }
    /// Of a tablet's size.
    bool isLargeScreen() const { return isLargeScreen_; }

    double pxScale() const { return pxScale_; }
    /// On the web, what fits the design into the window; 1 on handsets.
    double scaleFromEtalonMin() const { return scaleFromEtalonMin_; }
    /// From the design to the pixels of the screen.
    double scaleFromEtalon() const { return scaleFromEtalon_; }
    /// What fits the design into the stage.
    double independentScaleFromEtalonMin() const { return independentScaleFromEtalonMin_; }
    /// The size that the screens are designed for.
    double stageEtalonWidth() const { return 854 * assetCoefficient(); }
    double stageEtalonHeight() const { return 480 * assetCoefficient(); }
    double assetCoefficient() const { return isBigAssetMode() ? 1.5 : 1; }

    /// Of the bars along the edges: smaller the less wide the screen is.
    double barScale() const;
    double newBarScale() const { return independentScaleFromEtalonMin_; }
    double dialogScaleWOscreenScale() const { return isLargeScreen_ ? 0.8 : 1; }
    double dialogScale() const { return dialogScaleWOscreenScale() * scaleFromEtalonMin_; }

    bool isKindleFire1() const;
    /// There is a notch in one of the short sides.
    bool isIPhoneX() const;
    bool isIPhoneXOrientationRight() const;
    bool isIPhoneXOrientationLeft() const;
    double screenDiagonalInches() const;

    /// Whether the screen counts as large; heard by the next initScreen.
    void setAligningType(std::string_view type) { aligningType_ = type; }

    enum class Notch { none, right, left };

    /// Developers see on any device how the game looks beside a notch.
    void setNotchPreview(Notch side) { notchPreview_ = side; }

private:
    static constexpr int BIG_ASSET_MODE = 720;
    static constexpr int SMALL_ASSET_MODE = 480;

    void measureCanvas();
    void measureHandset();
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

inline double gameUILayoutScale()
{
    return layoutHelper()->pxScale() * layoutHelper()->independentScaleFromEtalonMin();
}
