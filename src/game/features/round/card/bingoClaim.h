// Bingo claims. The server decides them, except in tutorial rounds. The first false claims of a round are not sent to
// it: each locks the card for some seconds. Any further one locks the card for the rest of the round.
#pragma once

class GameCard;

/// Handles a press of the BINGO button.
void claimBingo(GameCard& card);
/// Handles a daub on a cell with the instant bingo power-up, which wins the card without a pattern.
void claimInstantBingo(GameCard& card, std::uint32_t number);
