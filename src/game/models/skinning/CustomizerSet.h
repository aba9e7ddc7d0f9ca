// A dauber and a card back that belong together.
#pragma once
#include "game/models/skinning/CustomizerItemBase.h"

class CustomizerSet : public Object {
public:
    explicit CustomizerSet(std::uint32_t id) : id(id) { }

    /// Returns the card back for a dauber and the dauber for a card back; null if there is none.
    CustomizerItemBase* otherHalf(const ICardData& card) const
    {
        if (card.type() == protocol::DAUB_ICON)
            return cardBack;
        return card.type() == protocol::CARD ? dauber.get() : nullptr;
    }

    const std::uint32_t id;
    std::string name = "Empty set";
    // Either may be null.
    Ref<CustomizerItemBase> dauber, cardBack;
};
