// An icon of one or two small cards, with flames, a question mark or a count.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class CardsIconView : public View {
public:
    enum class ColorType {
        COLOR_BLUE, // collection cards
        COLOR_ORANGE, // customizers
    };
    enum class Type {
        ONE_CARD,
        ONE_FLAMED_CARD,
        TWO_CARDS,
        TWO_FLAMED_CARDS,
        TWO_MINI_CARDS_QUERY_MARK, // tilted question mark
        TWO_MINI_CARDS_QUERY_MARK_2, // upright question mark
    };
    using enum ColorType;
    using enum Type;

    /// A negative count shows no number.
    CardsIconView(Type type, ColorType cardColorType, int count = -1);

    int count() const { return count_; }
    void setCount(int count);
    void setCardColorType(ColorType cardColorType);

private:
    void addCards(Type type);
    void addQueryMark(Type type);
    void showCount();

    ColorType cardColorType_;
    int count_;
    Ref<Image> lowerCard_; // null for a single card
    Ref<Image> upperCard_;
    Ref<XTextField> countLabel_; // shows the question mark until a count is set
};
