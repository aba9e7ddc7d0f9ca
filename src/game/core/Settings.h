// The settings file, which the game reads anew at each start: where everything is, and what is switched on.
#pragma once
#include "game/store/StorePlaqueStyle.h"
#include "runtime/core/EventDispatcher.h"
#include "runtime/core/shared.h"
#include "runtime/drawing/Geometry.h"
#include "runtime/storage/Value.h"

class MovieClipAsset;

/// A game server as the file lists it.
struct Server {
    std::string host;
    int port = 0;
    bool useSSL = false;
};

class Settings : public EventDispatcher {
public:
    /// The game has been closed, or is open again, since the file was read.
    static constexpr EventType<> MAINTENANCE_STATUS_CHANGE{"maintenanceStatusChange"};

    static Settings* instance() { return shared<Settings>(); }

    Settings();
    ~Settings() override;

    /// Takes over the file, the store's catalogue and the offers. False when it cannot be read to its end; then all
    /// stays as it was.
    bool parseFromJSON(const std::string& text);

    // Versions of the game, as "1.10.0". Older ones than the cut-off may not play.
    const std::string& latestVersion() const { return values_.latestVersion; }
    const std::string& cutoffVersion() const;
    /// Where the game is to be had, or its web page.
    const std::string& appURL() const { return values_.appURL; }

    /// The game is closed for a while, and what the player is told about it. Only the next file ends it.
    bool maintenance() const { return values_.maintenance; }
    void setMaintenance(bool maintenance);
    const std::string& maintenanceTitle() const { return values_.maintenanceTitle; }
    void setMaintenanceTitle(std::string title) { values_.maintenanceTitle = std::move(title); }
    const std::string& maintenanceText() const { return values_.maintenanceText; }
    void setMaintenanceText(std::string text) { values_.maintenanceText = std::move(text); }

    /// The server that worked last if the file lists it, else any. Each is given once for each file; then there is none.
    std::optional<Server> getPreferredOrRandomServer();
    /// It did not let the player in.
    void forgetPreferredServer() { preferredServer_ = {}; }
    /// Of the first game server in the first file that named any.
    const std::string& firstServerHost() const { return values_.firstServerHost; }

    /// Of the content; empty until it is known.
    const std::string& assetsFolderUrl() const { return values_.assetsFolderUrl; }
    /// Where the list of the content is: beside it, unless the file says otherwise.
    const std::string& assetIndexParent() const;

    /// Lists of friends begin with everybody chosen.
    bool preselectAll() const { return values_.preselectAll; }
    bool snowEnabled() const { return values_.snowEnabled; }
    bool isSuperSale() const { return values_.isSuperSale; }
    bool isOfferOnStoreSuperSalePrefered() const { return values_.isOfferOnStoreSuperSalePrefered; }
    static constexpr std::string_view saleType() { return "no_sale"; }
    /// Whether the hosted statistics hear anything.
    bool ddnaLoggingEnabled() const { return values_.ddnaLoggingEnabled; }
    /// Stands before the addresses of pictures on the social network; empty for no proxy.
    const std::string& avatarProxyPrefix() const { return values_.avatarProxyPrefix; }
    /// How a player who begins is shown the lobby: not at all when it is empty.
    const std::string& firstStartTutorType() const { return values_.firstStartTutorType; }
    static constexpr const char* FIRST_START_TUTOR_NONE = "";
    static constexpr const char* FIRST_START_TUTOR_WITHOUT_BLOCK = "FIRST_START_TUTOR_WITHOUT_BLOCK";
    static constexpr const char* FIRST_START_TUTOR_WIDTH_BLOCK = "FIRST_START_TUTOR_WIDTH_BLOCK";
    /// Only players with an even id are shown it.
    bool firstStartTutorABEven() const { return values_.firstStartTutorABEven; }
    /// Whether power-ups can be minigames.
    bool minigamePowerupsEnabled() const { return values_.minigamePowerupsEnabled; }
    /// What players send when they share; empty when there is nothing to share.
    const std::string& shareLink() const { return values_.shareLink; }

    // How the game is dressed up for an event

    /// The background to show in place of another.
    const std::string& getBackgroundReplacement(const std::string& name) const;
    const std::string& customBackground() const { return values_.customBackground; }
    const std::string& logoImageUrl() const { return values_.logoImageUrl; }
    Point logoImageShift() const { return values_.logoImageShift; }

    /// The animation in the store; none for the usual one.
    MovieClipAsset* customStoreCatAsset() const { return values_.customStoreCatAsset; }
    const std::string& storeCatAnimation() const { return values_.storeCatAnimation; }
    Point storeCatPivot() const { return values_.storeCatPivot; }
    Point storeCatShift() const { return values_.storeCatShift; }
    int storeCatFps() const { return values_.storeCatFps; }

    /// By their place in the store; none for the usual colours.
    std::optional<StorePlaqueStyle> getStoreCashPlaqueStyleByIndex(int index) const;
    std::optional<StorePlaqueStyle> getStorePowerupPlaqueStyleByIndex(int index) const;

    /// Until then, in seconds of the server's time, chests hold customizers of the event, with this chance in percent.
    std::uint32_t eventCustomizerDropFinishTime() const { return values_.eventCustomizerDropFinishTime; }
    std::int32_t eventCustomizerDropWeight() const { return values_.eventCustomizerDropWeight; }
    /// Their ids, by the kind of chest.
    const Value& eventCustomizerDropsRaw() const { return values_.eventCustomizerDropsRaw; }

private:
    using PlaqueStyles = std::map<std::string, StorePlaqueStyle, std::less<>>;

    struct Values {
        void read(const Value& file);
        void readServers(const Value& servers);
        void readClientSettings(const Value& block);

        std::string latestVersion, cutoffVersion;
        std::string appURL;
        bool maintenance = false;
        std::string maintenanceTitle, maintenanceText;
        std::vector<Server> servers;
        std::string firstServerHost;
        std::string assetsFolderUrl, assetIndexFolder;
        bool preselectAll = true;
        bool snowEnabled = false;
        bool isSuperSale = false;
        bool isOfferOnStoreSuperSalePrefered = false;
        bool ddnaLoggingEnabled = false;
        std::string avatarProxyPrefix;
        std::string firstStartTutorType;
        bool firstStartTutorABEven = false;
        bool minigamePowerupsEnabled = false;
        std::string shareLink;

        std::string customBackground;
        std::string logoImageUrl;
        Point logoImageShift;
        std::string storeCatAnimation;
        Ref<MovieClipAsset> customStoreCatAsset;
        Point storeCatPivot, storeCatShift;
        int storeCatFps = 24;
        PlaqueStyles storeCashPlaqueStyles, storePowerupPlaqueStyles;
        std::map<std::string, std::string> eventBackgroundReplacementTable;
        std::uint32_t eventCustomizerDropFinishTime = 0;
        std::int32_t eventCustomizerDropWeight = 0;
        Value eventCustomizerDropsRaw;
    };

    Values values_;
    std::optional<Server> preferredServer_;
};
