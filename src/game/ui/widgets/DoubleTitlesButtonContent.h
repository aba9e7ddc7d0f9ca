// The content of a buy button: a text, a currency icon and a price, centered on a green plate.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

/// The first text stands before the icon and the second after it. Call align() after changing a text.
class DoubleTitlesButtonContent : public View {
public:
    struct Title {
        std::string text; // empty for none
        XTextFieldStyle style = {};
    };

    /// In design pixels.
    struct Shifts {
        int gap = 0; // between the parts
        int all = 0; // positive moves right, as does iconX
        int iconX = 0;
        int labelsY = 0; // positive moves down, as does iconY
        int iconY = 0;
    };

    DoubleTitlesButtonContent(Ref<Image> background, Title first, const std::optional<Texture>& icon,
        Title second, const Shifts& shifts);

    /// Creates the outlined variant for cash prices. `gap` and `shiftAllX` are Shifts::gap and Shifts::all. The
    /// width is in stage units; a font size of 0 uses the default.
    static Ref<DoubleTitlesButtonContent> createBuyForCashButtonContent(std::string text1,
        const std::optional<Texture>& icon = {}, std::string text2 = "", int gap = 0,
        std::optional<double> width = {}, int shiftAllX = -2, int fontSize1 = 0, int fontSize2 = 0);
    /// Creates the variant for real-money prices.
    static Ref<DoubleTitlesButtonContent> createBuyButtonContent(std::string text1,
        const std::optional<Texture>& icon = {}, std::string text2 = "", int gap = 0, int shiftAllX = -2);

    /// Null if the part is absent.
    XTextField* label1() const { return label1_; }
    XTextField* label2() const { return label2_; }
    Image* icon() const { return icon_; }
    Image* background() const { return background_; }

    /// Centers the parts. Ignores small moves, so that a changing price does not jitter.
    void align();

    Rect bounds() const override { return {0, 0, background_->width(), background_->height()}; }

private:
    /// Returns the height of the plate without its lower edge.
    double faceHeight() const;
    Ref<XTextField> addLabel(Title title);

    Shifts shifts_;
    Ref<Image> background_;
    Ref<XTextField> label1_, label2_;
    Ref<Image> icon_;
    std::optional<double> lastStart_; // the x at which align() last placed the first part
};
