// Bingo claims.
//
// The client itself rejects the first few false claims of a round. Each of them locks its card for some seconds.
// GameData::badBingoTimerAttempts() is the number of such claims. The server decides about all other claims, except in
// tutorial rounds, where the client does. Any later false claim locks its card for the rest of the round.
#pragma once

class GameCard;

/// Handles a press of the BINGO button.
void claimBingo(GameCard& card);
/// Handles a daub on a cell with the instant bingo power-up, which wins the card without a pattern.
void claimInstantBingo(GameCard& card, std::uint32_t number);
