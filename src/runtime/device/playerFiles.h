// Files that the player gets from the game, or gives to it.
#pragma once
#include "runtime/core/Callback.h"

/// Where they are when nobody can be asked: the folder for downloads, unless the program sets another. With a slash
/// at its end.
extern std::string playerFolder;

/// Puts a file there without asking, and returns its path. No other file is overwritten.
std::string keepFile(const std::string& name, std::string_view bytes);

/// Asks the player where to put a file, and proposes a name. Without the desktop's dialog it goes into the
/// player's folder. `saved` takes the path, and is not called when the player cancels.
void offerFile(const std::string& name, std::string bytes, Callback<const std::string&> saved = nullptr);

/// Asks the player for a file, or for several. `patterns` are such as "*.xml;*.pex". Without the desktop's dialog it
/// is the newest file in the player's folder that fits, or all that do. Not called when there is none.
void askForFiles(const std::string& kind, const std::string& patterns, bool several,
    Callback<const std::vector<std::string>&> chosen);
