// The settings file, which the game reads anew at each start: where everything is, and what is switched on.
#pragma once
#include "runtime/core/EventDispatcher.h"
#include "runtime/core/shared.h"

class Settings : public EventDispatcher {
public:
    static Settings* instance() { return shared<Settings>(); }

    /// False when the text is no settings file; then all stays as it was.
    bool parseFromJSON(const std::string& text);

    /// Of the content; empty until it is known.
    const std::string& assetsFolderUrl() const { return assetsFolderUrl_; }
    /// Of the first game server in the first file that named any.
    const std::string& firstServerHost() const { return firstServerHost_; }
    /// What players send when they share; empty when there is nothing to share.
    const std::string& shareLink() const { return shareLink_; }
    /// Stands before the addresses of pictures on the social network; empty for no proxy.
    const std::string& avatarProxyPrefix() const { return avatarProxyPrefix_; }
    /// Whether power-ups can be minigames.
    bool minigamePowerupsEnabled() const { return minigamePowerupsEnabled_; }

private:
    std::string assetsFolderUrl_;
    std::string firstServerHost_;
    std::string shareLink_;
    std::string avatarProxyPrefix_;
    bool minigamePowerupsEnabled_ = false;
};
