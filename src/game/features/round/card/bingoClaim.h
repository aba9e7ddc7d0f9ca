// What becomes of a claim. The server decides, but for rounds that the player plays by himself; and a false claim only
// locks the card for a while, unless he has made too many.
#pragma once

class GameCard;

/// The player has pressed BINGO.
void claimBingo(GameCard& card);
/// He has daubed a number that wins at once.
void claimInstantBingo(GameCard& card, std::uint32_t number);
