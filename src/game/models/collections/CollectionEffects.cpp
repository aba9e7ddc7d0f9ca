#include "game/models/collections/CollectionEffects.h"

void CollectionEffects::applyEffect(const protocol::ModificatorMessage& modifier)
{
    switch (modifier.type()) {
    case protocol::SCORE_MOD:
        scorePercentMod += modifier.quantity();
        break;
    case protocol::CASH_MOD:
        cashBonusPercentMod += modifier.quantity();
        break;
    case protocol::EXP_MOD:
        xpPercentMod += modifier.quantity();
        break;
    case protocol::DISCOUNT_MOD:
        cardDiscountPercentMod += modifier.quantity();
        break;
    default:
        break;
    }
}
