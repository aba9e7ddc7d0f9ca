// Ball selection for tutorial rounds. Balls are chosen to suit the player's cards rather than drawn at random.
#pragma once
#include "game/models/room/CardPattern.h"

/// The constraints on the next ball.
struct BallRequest {
    bool onCards = true; // true: a number on the player's cards; false: a number on none of them
    /// Whether cards that are blocked at the moment, such as after a false bingo claim, are considered too.
    bool blockedCardsToo = false;
    /// With `onCards`, the number is chosen from the first of these patterns that is still incomplete. If there is
    /// none, any number on the cards is chosen.
    CardPattern::List patterns = {};
    /// If no number is left that fits `onCards`: true calls a number that doesn't fit it, false calls none.
    bool allowFallback = true;
};

/// Calls a ball that satisfies the request. Returns false if no suitable number is left.
bool callTutorialBall(const BallRequest& request);
/// Calls a number whose cell holds a power-up. Returns false if there is none.
bool callPowerupBall();
/// Returns how many more balls the player needs to complete one of the patterns on any card. If the list is empty, the
/// patterns of each card are used.
int ballsToMatchPattern(const CardPattern::List& patterns);
/// Returns true if a card has won or has a fully daubed pattern.
bool hasBingo();
/// Returns true if a card that hasn't won yet would have a bingo with all called numbers daubed.
bool canHaveBingo();
