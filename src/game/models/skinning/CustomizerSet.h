// A customizer set: a dauber and a card skin that belong together.
#pragma once
#include "game/models/skinning/CustomizerItemBase.h"

class CustomizerSet : public Object {
public:
    explicit CustomizerSet(std::uint32_t id) : id(id) { }

    /// Returns the set's card skin if `card` is a dauber, and its dauber if `card` is a card skin. May be null.
    CustomizerItemBase* otherHalf(const ICardData& card) const
    {
        if (card.type() == protocol::DAUB_ICON)
            return cardBack;
        return card.type() == protocol::CARD ? dauber.get() : nullptr;
    }

    const std::uint32_t id;
    std::string name = "Empty set";
    // The two halves; `cardBack` is the card skin. Either may be null.
    Ref<CustomizerItemBase> dauber, cardBack;
};
