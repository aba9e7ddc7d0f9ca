// The balls of the rounds that a new player plays by himself. They are not drawn, but called to fit his cards.
#pragma once
#include "game/models/room/CardPattern.h"

/// What the next ball is to be.
struct BallWish {
    bool onCards = true; // a number of his cards, or else one that he has nowhere
    bool blockedCardsToo = false;
    CardPattern::List patterns = {}; // the first of them that still misses a number gets it
    bool orAnother = true; // than none at all
};

/// False when no such number is left.
bool callTutorialBall(const BallWish& wish);
/// One that gives him a power-up on a card.
bool callPowerupBall();
/// What his best card lacks for a pattern; for one of its own when none are given.
int ballsToMatchPattern(const CardPattern::List& patterns);
/// A card has won, or has been daubed for it.
bool hasBingo();
/// A card that has not won yet could, if he has seen everything.
bool canHaveBingo();
