// Bingo claims. The server decides them, except in tutorial rounds. A false claim only locks the card for a while,
// unless the player has made too many.
#pragma once

class GameCard;

/// Handles a press of the BINGO button.
void claimBingo(GameCard& card);
/// Handles a daub on an instant bingo cell.
void claimInstantBingo(GameCard& card, std::uint32_t number);
