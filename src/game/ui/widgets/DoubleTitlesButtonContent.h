// The face of a button that sells: a text, the icon of the currency and the price, in the middle of a green plate.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

/// Change a text, then call align().
class DoubleTitlesButtonContent : public View {
public:
    struct Title {
        std::string text; // empty for none
        XTextFieldStyle style = {};
    };

    /// In pixels of the large pictures.
    struct Shifts {
        int gap = 0; // between the parts
        int all = 0; // to the right, as for the icon
        int iconX = 0;
        int labelsY = 0; // down, as for the icon
        int iconY = 0;
    };

    DoubleTitlesButtonContent(Ref<Image> background, Title first, const std::optional<Texture>& icon,
        Title second, const Shifts& shifts);

    /// For cash, with a contour. The width is in pixels of the stage; font sizes of 0 are the usual ones.
    static Ref<DoubleTitlesButtonContent> createBuyForCashButtonContent(std::string text1,
        const std::optional<Texture>& icon = {}, std::string text2 = "", int gap = 0,
        std::optional<double> width = {}, int shiftAllX = -2, int fontSize1 = 0, int fontSize2 = 0);
    /// For money.
    static Ref<DoubleTitlesButtonContent> createBuyButtonContent(std::string text1,
        const std::optional<Texture>& icon = {}, std::string text2 = "", int gap = 0, int shiftAllX = -2);

    /// None where there is no such part.
    XTextField* label1() const { return label1_; }
    XTextField* label2() const { return label2_; }
    Image* icon() const { return icon_; }
    Image* background() const { return background_; }

    /// Brings the parts to the middle. A small move is left out, so that a price that changes does not shake.
    void align();

    Rect bounds() const override { return {0, 0, background_->width(), background_->height()}; }

private:
    double faceHeight() const;
    Ref<XTextField> addLabel(Title title);

    Shifts shifts_;
    Ref<Image> background_;
    Ref<XTextField> label1_, label2_;
    Ref<Image> icon_;
    std::optional<double> lastStart_;
};
