// Maps Shift+key shortcuts to developer actions. docs/devtools.md lists them.
#pragma once
#include "runtime/core/Object.h"

class Stage;
struct Key;

/// Two of the shortcuts work for every player. The others need developer access, which is checked at each key press.
class KeyboardController : public Object {
public:
    explicit KeyboardController(Stage* stage);

    // Bound to no key; developers call these from code.

    /// Adds `count` animated images to the game screen, to measure how much it can draw. With `complex` they are
    /// chests.
    static void addTestImages(int count, bool complex = false);
    /// Returns an invented tournament result.
    static protocol::TournamentResultMessage debugGetTournamentResultMessage();
    /// Opens the tournament result dialog with that result.
    static void debugShowTournamentResultDialog();

private:
    void onKey(const Key& key);
};
