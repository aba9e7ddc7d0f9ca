// Saving and opening files on the player's behalf.
#pragma once
#include "runtime/core/Callback.h"

/// The folder for the player's files, with a trailing slash. Defaults to the downloads folder.
extern std::string playerFolder;

/// Saves a file in playerFolder without asking, and returns the file's path. If the name is taken, the new file gets
/// another name.
std::string saveToPlayerFolder(const std::string& name, std::string_view bytes);

/// Shows a save dialog with a suggested name, or saves to playerFolder if no dialog is available. `saved` receives the
/// path and is not called if the player cancels.
void saveFileAs(const std::string& name, std::string bytes, Callback<const std::string&> saved = nullptr);

/// Shows an open dialog for `patterns` such as "*.xml;*.pex"; `kind` is their label in the dialog. If no dialog is
/// available, picks the newest matching file in playerFolder, or all of them with `several`. `chosen` is not called if
/// nothing was picked.
void chooseFiles(const std::string& kind, const std::string& patterns, bool several,
    Callback<const std::vector<std::string>&> chosen);
