// Loads the settings from the first host that responds, and checks that this game version is still supported.
#pragma once
#include "game/core/CommandBase.h"

class LoadSettingsFile;

/// Fails, after showing an error, if no host responds. Never finishes for a version that is too old, since the player
/// must update.
class LoadSettings : public CommandBase {
public:
    LoadSettings();
    ~LoadSettings() override;

protected:
    void startExecution() override { tryNext(""); }
    void stopInternal() override;

private:
    void tryNext(const std::string& lastProblem);
    void load();
    void showError(const std::string& problem);
    void onFile();
    void onFileFailed();
    void checkVersion();
    /// `canSkip` is true if this version is outdated but still supported. The player may then continue with it.
    void showNewVersionDialog(bool canSkip = true);

    std::vector<std::string> hosts_; // remaining hosts, in order
    Ref<LoadSettingsFile> file_;
};
