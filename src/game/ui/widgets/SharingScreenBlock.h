// Covers the game while a picture of it is posted.
#pragma once
#include "game/ui/widgets/GameScreenCover.h"

/// COMPLETE comes when it has become dark.
class SharingScreenBlock : public GameScreenCover {
public:
    explicit SharingScreenBlock(bool skipTween);

    /// There is one at most, in front of the game screen; none elsewhere. With `skipTween` it is dark at once, and
    /// nothing tells of it.
    static SharingScreenBlock* show(bool skipTween = false) { return showOne<SharingScreenBlock>(skipTween); }
    static void removeIfAny() { removeOne<SharingScreenBlock>(); }
};
