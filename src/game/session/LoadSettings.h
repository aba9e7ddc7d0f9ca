// Reads the settings, from whichever host has them, and lets only versions of the game pass that may still play.
#pragma once
#include "game/core/CommandBase.h"

class LoadSettingsFile;

/// Fails when no host has them, after the player has been told. It never ends for a version that is too old: its player
/// can only get a new one.
class LoadSettings : public CommandBase {
public:
    LoadSettings();
    ~LoadSettings() override;

protected:
    void startExecution() override { tryNext(""); }
    void stopInternal() override;

private:
    void tryNext(const std::string& lastProblem);
    void tellPlayer(const std::string& problem);
    void onFile();
    void onFileFailed();
    void checkVersion();
    void showNewVersionDialog(bool canSkip = true);

    std::vector<std::string> hosts_; // still to be asked, the first one next
    Ref<LoadSettingsFile> file_;
};
