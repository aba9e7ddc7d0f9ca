// Buys the missing half of a customizer set (a dauber and its matching card skin) for cash.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/skinning/CustomizerItemBase.h"

/// Fails without charging if the half is not for sale or the player cannot afford it.
class BuySetHalfCommand : public CommandBase {
public:
    /// `card` is the half that the player owns.
    explicit BuySetHalfCommand(Ref<CustomizerItemBase> card) : card_(std::move(card)) { }

    /// Returns the other half of the card's set. Returns null if there is none, if it is not for sale or if the player
    /// owns it already.
    static CustomizerItemBase* halfForSale(const ICardData& card);
    static bool canAfford(const CustomizerItemBase& half);

protected:
    void startExecution() override;

private:
    Ref<CustomizerItemBase> card_;
};
