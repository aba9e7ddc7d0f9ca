// Bingo claims.
//
// The client itself rejects the first few false claims of a round. Each of them locks its card for some seconds.
// GameData::badBingoTimerAttempts() returns how many false claims are treated like this; in the player's first round,
// all are.
//
// The client sends all other claims to the server. The server either confirms the bingo or rejects it, which locks the
// card for the rest of the round. In tutorial rounds, the client decides this itself.
#pragma once

class GameCard;

/// Handles a press of the BINGO button.
void claimBingo(GameCard& card);
/// Handles a daub on a cell with the instant bingo power-up, which wins the card without a pattern. `number` is the
/// number in that cell.
void claimInstantBingo(GameCard& card, std::uint32_t number);
