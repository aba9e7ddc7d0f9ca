// The purchase of cards for the next round.
#pragma once

enum class CardPurchase {
    /// Charged and ordered. If the server refuses the order later, the cash is refunded.
    bought,
    noPlayer,
    /// No room has been joined yet, or the server has not answered the previous purchase.
    notNow,
    notEnoughCash,
};

/// Checks the price at the room's stake, charges it, and orders the cards from the server. In the tutorial the cards
/// are dealt locally. Also loads the player's skins again if that has failed. Nothing changes unless the result is `bought`.
CardPurchase buyCards(std::uint32_t count);
