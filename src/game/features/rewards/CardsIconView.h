// An icon of one or two small cards, with flames, a question mark or a count.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class CardsIconView : public View {
public:
    // Card colours
    static constexpr int COLOR_BLUE = 1; // collection cards
    static constexpr int COLOR_ORANGE = 2; // customizers

    // Icon types
    static constexpr int ONE_CARD = 1;
    static constexpr int ONE_FLAMED_CARD = 2;
    static constexpr int TWO_CARDS = 3;
    static constexpr int TWO_FLAMED_CARDS = 4;
    static constexpr int TWO_MINI_CARDS_QUERY_MARK = 5; // tilted question mark
    static constexpr int TWO_MINI_CARDS_QUERY_MARK_2 = 6; // upright question mark

    /// A negative count shows no number.
    CardsIconView(int type, int cardColorType, int count = -1);

    int count() const { return count_; }
    void setCount(int count);
    void setCardColorType(int cardColorType);

private:
    void addCards(int type);
    void addQueryMark(int type);
    void showCount();

    int cardColorType_;
    int count_;
    Ref<Image> lowerCard_; // null for a single card
    Ref<Image> upperCard_;
    Ref<XTextField> countLabel_; // shows the question mark until a count is set
};
