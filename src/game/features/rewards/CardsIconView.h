// One or two small cards that stand for cards to be won, with flames, a question mark or a count.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class CardsIconView : public View {
public:
    static constexpr int COLOR_BLUE = 1; // cards of collections
    static constexpr int COLOR_ORANGE = 2; // looks and voices

    static constexpr int ONE_CARD = 1;
    static constexpr int ONE_FLAMED_CARD = 2;
    static constexpr int TWO_CARDS = 3;
    static constexpr int TWO_FLAMED_CARDS = 4;
    static constexpr int TWO_MINI_CARDS_QUERY_MARK = 5;
    static constexpr int TWO_MINI_CARDS_QUERY_MARK_2 = 6;

    /// A count below 0 is none.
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
    Ref<Image> lowerCard_; // of two cards only
    Ref<Image> upperCard_;
    Ref<XTextField> countLabel_; // or the question mark, until there is a count
};
