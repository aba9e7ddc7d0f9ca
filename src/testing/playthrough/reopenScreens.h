// A tour of all screens and dialogs, and the leak check that repeats it.
#pragma once

class Walkthrough;
struct StartOptions;

/// Plays a round on four cards, then opens and closes every screen once. Starts and ends in the lobby.
void visitEveryScreen(Walkthrough& walk);

/// Makes the tour twenty times and prints live objects, atlas pages and resident memory after each pass. Fails if they
/// keep growing. Needs an OpenGL driver that really draws. With Mesa's no-op driver, which other measurements use,
/// memory always grows, because that driver never frees its upload buffers. Files that the game saves for the player
/// during the tour, such as shared images, go to `folder`.
void reopenScreens(const StartOptions& options, const std::string& folder);
