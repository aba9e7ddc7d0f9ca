// Covers the game while a screenshot is being shared.
#pragma once
#include "game/ui/widgets/GameScreenCover.h"

/// Dispatches COMPLETE when it has faded in.
class SharingScreenBlock : public GameScreenCover {
public:
    explicit SharingScreenBlock(bool skipTween);

    /// Shows the single instance above the game screen; returns null on other screens. `skipTween` skips the fade-in
    /// and its COMPLETE event.
    static SharingScreenBlock* show(bool skipTween = false) { return showOne<SharingScreenBlock>(skipTween); }
    static void removeIfAny() { removeOne<SharingScreenBlock>(); }
};
