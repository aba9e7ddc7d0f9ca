// Maps Shift+key shortcuts to developer actions. docs/devtools.md lists them.
#pragma once
#include "runtime/core/Object.h"

class Stage;
struct Key;

/// Two shortcuts work for every player. For the others, developer access is checked at each key press.
class KeyboardController : public Object {
public:
    explicit KeyboardController(Stage* stage);

    // Bound to no key; developers call these from code.

    /// Puts animated images, or whole chest views, on the game screen to test the drawing load.
    static void addTestImages(int count, bool complex = false);
    static protocol::TournamentResultMessage debugGetTournamentResultMessage();
    static void debugShowTournamentResultDialog();

private:
    void onKey(const Key& key);
};
