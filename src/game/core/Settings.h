// The remote settings file, reloaded on each start: server addresses and feature switches.
#pragma once
#include "game/store/StorePlaqueStyle.h"
#include "runtime/core/EventDispatcher.h"
#include "runtime/core/shared.h"
#include "runtime/drawing/Geometry.h"
#include "runtime/storage/Value.h"

class MovieClipAsset;

/// A game server entry in the settings file.
struct Server {
    std::string host;
    int port = 0;
    bool useSSL = false;

    bool operator==(const Server&) const = default;
};

class Settings : public EventDispatcher {
public:
    /// Dispatched when setMaintenance() changes the mode, but not when the settings file does.
    static constexpr EventType<> MAINTENANCE_STATUS_CHANGE{"maintenanceStatusChange"};

    static Settings* instance() { return shared<Settings>(); }

    Settings();
    ~Settings() override;

    /// Applies the settings, store catalogue and offers. Returns false and changes nothing if the file is invalid.
    bool parseFromJSON(const std::string& text);

    // Game versions, such as "1.10.0". Versions older than the cutoff must update.
    const std::string& latestVersion() const { return values_.latestVersion; }
    const std::string& cutoffVersion() const;
    /// The game's app store page or web page.
    const std::string& appURL() const { return values_.appURL; }

    // Maintenance mode and its message come from the settings file. If the server announces maintenance while the game
    // runs, the setters replace these values until the file is reloaded.
    bool maintenance() const { return values_.maintenance; }
    void setMaintenance(bool maintenance);
    const std::string& maintenanceTitle() const { return values_.maintenanceTitle; }
    void setMaintenanceTitle(std::string title) { values_.maintenanceTitle = std::move(title); }
    const std::string& maintenanceText() const { return values_.maintenanceText; }
    void setMaintenanceText(std::string text) { values_.maintenanceText = std::move(text); }

    /// Removes a random server from the settings file's list and returns it, or returns nothing if the list is empty.
    /// Reloading the file refills the list. The next call then returns the server that was returned last, if the file
    /// still lists it.
    std::optional<Server> getPreferredOrRandomServer();
    /// Call if the last server did not sign the player in. It is not returned again until all others have failed, too,
    /// even after reloading the file.
    void avoidLastServer();
    /// The first server host that was read since the game started. Reloading the settings file does not change it.
    const std::string& firstServerHost() const { return values_.firstServerHost; }

    /// The URL of the folder that assets are downloaded from. If it is empty, Constants::assetsURL() returns a default.
    const std::string& assetsFolderUrl() const { return values_.assetsFolderUrl; }
    /// The URL of the folder with the asset index, which lists the current version of each asset. The same as
    /// assetsFolderUrl(), unless the settings file names another folder.
    const std::string& assetIndexParent() const;

    /// Whether friend lists start with everyone selected.
    bool preselectAll() const { return values_.preselectAll; }
    /// Whether snow falls in front of the whole game, unless the player switches it off in the side menu.
    bool snowEnabled() const { return values_.snowEnabled; }
    /// Whether the store has a sale. Items whose quantity has been raised are then marked.
    bool isSuperSale() const { return values_.isSuperSale; }
    /// Whether the store button advertises the current offer, if there is one, rather than the sale.
    bool isOfferOnStoreSuperSalePrefered() const { return values_.isOfferOnStoreSuperSalePrefered; }
    /// The kind of sale that the cash bar's plus button indicates: always none.
    static constexpr std::string_view saleType() { return "no_sale"; }
    /// Whether third-party analytics are enabled.
    bool ddnaLoggingEnabled() const { return values_.ddnaLoggingEnabled; }
    /// The prefix for social network avatar URLs; empty if there is no proxy.
    const std::string& avatarProxyPrefix() const { return values_.avatarProxyPrefix; }
    /// The type of lobby tutorial for new players: one of the next three constants.
    const std::string& firstStartTutorType() const { return values_.firstStartTutorType; }
    static constexpr const char* FIRST_START_TUTOR_NONE = "";
    static constexpr const char* FIRST_START_TUTOR_WITHOUT_BLOCK = "FIRST_START_TUTOR_WITHOUT_BLOCK";
    /// "With block": the tutorial blocks input to the rest of the lobby.
    static constexpr const char* FIRST_START_TUTOR_WIDTH_BLOCK = "FIRST_START_TUTOR_WIDTH_BLOCK";
    /// Limits the lobby tutorial to players with an even id (an A/B test).
    bool firstStartTutorABEven() const { return values_.firstStartTutorABEven; }
    /// Whether the power-ups include the one that gives a free play of a mini-game.
    bool minigamePowerupsEnabled() const { return values_.minigamePowerupsEnabled; }
    /// The link that players share; empty disables sharing.
    const std::string& shareLink() const { return values_.shareLink; }

    // Event theming

    /// Returns the background to show in place of `name`: customBackground() if it is set, otherwise the replacement
    /// that the settings file lists for `name`, or `name` itself if it lists none.
    const std::string& getBackgroundReplacement(const std::string& name) const;
    /// The background that replaces all others during an event; empty for none.
    const std::string& customBackground() const { return values_.customBackground; }
    /// An event image beside the lobby's logo, and its offset in design pixels. The URL is empty for none.
    const std::string& logoImageUrl() const { return values_.logoImageUrl; }
    Point logoImageShift() const { return values_.logoImageShift; }

    /// The store's cat animation, or null for the default.
    MovieClipAsset* customStoreCatAsset() const { return values_.customStoreCatAsset; }
    /// The name of that animation's asset; empty for the default.
    const std::string& storeCatAnimation() const { return values_.storeCatAnimation; }
    // The pivot and the position of that animation, in design pixels
    Point storeCatPivot() const { return values_.storeCatPivot; }
    Point storeCatShift() const { return values_.storeCatShift; }
    int storeCatFps() const { return values_.storeCatFps; }

    /// The colours of a product tile (plaque) on the store's cash or power-up tab; nullopt for the default colours.
    /// `index` is the tile's position on its tab, from 0.
    std::optional<StorePlaqueStyle> getStoreCashPlaqueStyleByIndex(int index) const;
    std::optional<StorePlaqueStyle> getStorePowerupPlaqueStyleByIndex(int index) const;

    // During an event, a chest can contain a special customizer. The finish time is the end of the event, in seconds of
    // server time. The weight is the probability of such a customizer, in percent.
    std::uint32_t eventCustomizerDropFinishTime() const { return values_.eventCustomizerDropFinishTime; }
    std::int32_t eventCustomizerDropWeight() const { return values_.eventCustomizerDropWeight; }
    /// The ids of the special customizers, by chest type.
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
    std::vector<Server> failedServers_;
};
