// Bingo claims. The client itself rejects the first false claims of a round (GameData::badBingoTimerAttempts() of
// them), and each locks the card for some seconds. All other claims are decided by the server or, in tutorial rounds,
// by the client. If such a claim is false, the card stays locked for the rest of the round.
#pragma once

class GameCard;

/// Handles a press of the BINGO button.
void claimBingo(GameCard& card);
/// Handles a daub on a cell with the instant bingo power-up, which wins the card without a pattern.
void claimInstantBingo(GameCard& card, std::uint32_t number);
