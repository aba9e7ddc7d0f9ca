// The content of a buy button: a text, a currency icon and a price, centred on a green plate.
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
        int all = 0; // moves all parts to the right
        int iconX = 0; // moves the icon and the second text to the right, if there is a first text
        int labelsY = 0; // moves both texts down
        int iconY = 0; // moves the icon down
    };

    DoubleTitlesButtonContent(Ref<Image> background, Title first, const std::optional<Texture>& icon,
        Title second, const Shifts& shifts);

    /// Creates content with an outlined plate. Most buttons with a price in cash, the game's currency, use it. `gap`
    /// and `shiftAllX` are Shifts::gap and Shifts::all. `width` is the plate's width in stage units, if it differs from
    /// the default. A font size of 0 uses the default.
    static Ref<DoubleTitlesButtonContent> createBuyForCashButtonContent(std::string text1,
        const std::optional<Texture>& icon = {}, std::string text2 = "", int gap = 0,
        std::optional<double> width = {}, int shiftAllX = -2, int fontSize1 = 0, int fontSize2 = 0);
    /// Creates content with a plate that has no outline. Offers use it for all prices, including real money.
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
