// One feature's part of the playthrough. Each chapter is a source file in this folder and registers itself:
//     const Chapter chests{"chests", 20, [](Walkthrough& walk) {
//         tap(findView<ChestSlotView>(walk.lobby()));
//         walk.pass(1); // lets one second pass
//         walk.takeScreenshot("popup");
//         walk.afterRestart([] { EXPECT_EQ(...); });
//     }};
// The afterRestart() checks run at the end of the playthrough, when the game has been restarted.
// A chapter starts and ends in the lobby with no dialog open. It must pass both alone and after the other chapters.
#pragma once
#include "testing/playthrough/Walkthrough.h"

struct Chapter {
    using Play = void (*)(Walkthrough& walk);

    Chapter(std::string_view name, int order, Play play);
    Chapter(const Chapter&) = delete;

    /// Returns all chapters in playing order.
    static std::vector<const Chapter*> all();

    const std::string_view name;
    const int order; // chapters with lower numbers are played first
    const Play play;
};
