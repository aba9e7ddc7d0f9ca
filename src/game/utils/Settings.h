// The settings file, which the game reads anew at each start: where everything is, and what is switched on.
#pragma once
#include "runtime/core/EventDispatcher.h"
#include "runtime/core/shared.h"

class Settings : public EventDispatcher {
public:
    static constexpr EventType<> MAINTENANCE_STATUS_CHANGE{"maintenanceStatusChange"};

    static Settings* instance() { return shared<Settings>(); }

    /// False when the text is no settings file; then all stays as it was.
    bool parseFromJSON(const std::string& text);

    /// Of the content; empty until it is known.
    const std::string& assetsFolderUrl() const { return assetsFolderUrl_; }
    /// Where the list of the content is: beside it, unless the file says otherwise.
    const std::string& assetIndexParent() const
    {
        return assetIndexFolder_.empty() ? assetsFolderUrl_ : assetIndexFolder_;
    }
    /// Of the first game server in the first file that named any.
    const std::string& firstServerHost() const { return firstServerHost_; }
    /// Where the game is to be had, or its web page.
    const std::string& appURL() const { return appURL_; }
    /// What players send when they share; empty when there is nothing to share.
    const std::string& shareLink() const { return shareLink_; }
    /// Stands before the addresses of pictures on the social network; empty for no proxy.
    const std::string& avatarProxyPrefix() const { return avatarProxyPrefix_; }
    /// Which sale the store holds; no file starts one.
    std::string_view saleType() const { return "no_sale"; }
    /// Whether power-ups can be minigames.
    bool minigamePowerupsEnabled() const { return minigamePowerupsEnabled_; }

    /// The game is closed for a while, and what the player is told about it. Only the next settings end it.
    bool maintenance() const { return maintenance_; }
    void setMaintenance(bool maintenance);
    const std::string& maintenanceTitle() const { return maintenanceTitle_; }
    void setMaintenanceTitle(std::string title) { maintenanceTitle_ = std::move(title); }
    const std::string& maintenanceText() const { return maintenanceText_; }
    void setMaintenanceText(std::string text) { maintenanceText_ = std::move(text); }

private:
    bool maintenance_ = false;
    std::string maintenanceTitle_, maintenanceText_;
    std::string assetsFolderUrl_;
    std::string assetIndexFolder_;
    std::string firstServerHost_;
    std::string appURL_;
    std::string shareLink_;
    std::string avatarProxyPrefix_;
    bool minigamePowerupsEnabled_ = false;
};
