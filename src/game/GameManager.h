// The singleton that owns all long-lived managers and models, each created on first use.
#pragma once
#include "runtime/core/EventDispatcher.h"
#include "runtime/core/shared.h"

class AnalyticsManager;
class BackgroundThreadManager;
class ChestStoreItem;
class ChestsData;
class ClientDataManager;
class CollectionsData;
class ConnectionManager;
class CustomOfferManager;
class EventPrizeModel;
class FacebookConnectManager;
class FreebiesManager;
class GameData;
class GameHintsManager;
class GiftsModel;
class LayoutHelper;
class LoadManager;
class OfferManager;
class PeriodicBonusManager;
class GpuImage;
class PowerupModel;
class Preloader;
class PushData;
class QuestModel;
class RoomsModel;
class ScratchCardModel;
class SkinningData;
class SlotsModel;
class Stage;
class StoreData;
class TournamentData;
class TutorialManager;
class WatchdogContainer;
class WorkerManager;
class XpModifier;
struct Texture;

class GameManager : public EventDispatcher {
public:
    static constexpr EventType<> EVENT_CONNECTION_RESTORED{"EVENT_CONNECTION_RESTORED"};

    // Keys in the device's persistent storage
    static constexpr std::string_view PLAYER_ID_KEY = "PlayerId";
    static constexpr std::string_view PWD_HASH_KEY = "PwdHash";
    static constexpr std::string_view CURRENT_ROOM_TYPE_NAME_KEY = "CurrentRoomTypeName";
    static constexpr std::string_view HAS_LIKED = "HasLiked";
    static constexpr std::string_view HAS_RATED = "HasRated";

    static GameManager* instance() { return shared<GameManager>(); }

    GameManager();
    ~GameManager() override;
    /// Initializes the layout. shared() calls this once, right after the constructor.
    void onShared();

    TutorialManager* tutorialManager();
    LayoutHelper* layoutHelper();
    /// Runs small jobs on the main thread, between frames. The worker manager has a thread of its own.
    BackgroundThreadManager* backgroundThreadManager();
    WorkerManager* workerManager();
    /// The watchdogs check the frame rate, the server's answers and the loading time.
    WatchdogContainer* watchdogs();
    AnalyticsManager* analyticsManager();
    ClientDataManager* clientDataManager();
    PeriodicBonusManager* periodicBonusManager();
    /// The tournament prizes that the player has not collected yet.
    EventPrizeModel* eventPrizeModel();
    RoomsModel* roomsModel();
    /// The game's tables from the server, such as the levels and stakes.
    GameData* gameData();
    TournamentData* tournamentData();
    /// The XP bonus for new players.
    XpModifier* xpModifier();
    GameHintsManager* gameHintsManager();
    PowerupModel* powerupModel();
    ChestsData* chestsData();
    /// Claims the rewards of links that open the game.
    FreebiesManager* freebiesManager();
    /// The offers in the settings file. The custom offers come from the game server.
    OfferManager* offerManager();
    CustomOfferManager* customOfferManager();
    StoreData* storeData();
    QuestModel* questModel();
    CollectionsData* collectionsData();
    /// The customizers: daubers, card skins and callers' voices.
    SkinningData* skinningData();
    SlotsModel* slotsModel();
    ScratchCardModel* scratchCardModel();
    GiftsModel* giftsModel();
    FacebookConnectManager* facebookConnectManager();
    /// The texts of the notifications that bring the player back.
    PushData* pushData();
    ConnectionManager* connectionManager();
    /// Caches images, and owns the threads that load and decode files.
    LoadManager* loadManager();
    /// Returns the store's premium chest, or null if none is on sale.
    ChestStoreItem* getChestItem();

    /// Null until the stage exists.
    Stage* stage() const;
    void setStage(Stage* stage);
    /// Null in tests and in programs that show only parts of the game.
    Preloader* preloader() const;
    void setPreloader(Preloader* preloader);
    /// Returns the splash image for the screens that follow the preloader, or a black texture if there is none.
    Texture preloaderBackgroundTexture();

    // The guest account's id and password, persisted on this device. The password is a random hex string.
    std::optional<std::uint64_t> playerId() const;
    void setPlayerId(std::optional<std::uint64_t> id);
    void clearPlayerID() { setPlayerId({}); }
    std::optional<std::string> pwdHash() const;
    void setPwdHash(const std::optional<std::string>& hash);
    void clearPasswordHash() { setPwdHash({}); }
    /// Generates, stores and returns a password for a new guest.
    std::string createNewPwdHash();
    static std::string randomPwdHash();

    /// Whether the player has liked the game's page, and whether they have rated the game.
    bool hasLiked() const;
    void setHasLiked(bool liked);
    bool hasRated() const;
    void setHasRated(bool rated);

    /// Returns the id that tags this run's log lines.
    const std::string& getSessionID() const;
    std::string getVersionString() const;

    // Player credentials passed in by the web page
    const std::string& accessToken() const { return accessToken_; }
    void setAccessToken(std::string token);
    const std::string& facebookId() const { return facebookId_; }
    void setFacebookId(std::string id) { facebookId_ = std::move(id); }

    /// The attribution service's data on the campaign that led to the install.
    const std::string& trackingData() const { return trackingData_; }
    void setTrackingData(std::string data) { trackingData_ = std::move(data); }
    /// The attribution data for this launch.
    const std::string& trackingDataAppOpen() const { return trackingDataAppOpen_; }
    void setTrackingDataAppOpen(std::string data) { trackingDataAppOpen_ = std::move(data); }

    // Timestamps, in seconds of server time
    /// Returns the previous sign-in time, or the current one for a new player. The setter records a new sign-in.
    std::uint32_t lastSignInTime() const { return previousSignInTime_; }
    void setLastSignInTime(std::uint32_t seconds);
    /// Returns the time of the last payment, or 0 if there was none.
    std::uint32_t lastPaymentTime();
    void setLastPaymentTime(std::uint32_t seconds);

    /// Whether this is the first session of the player's account, on any device.
    bool firstSession() const { return firstSession_; }
    void setFirstSession(bool first) { firstSession_ = first; }
    /// False if the sign-in credentials suggest a returning player, such as a stored guest id.
    bool canBeFirstSession() const { return canBeFirstSession_; }
    void setCanBeFirstSession(bool possible) { canBeFirstSession_ = possible; }

    /// Whether the game is in the background.
    bool deactivated() const { return deactivated_; }
    void setDeactivated(bool deactivated) { deactivated_ = deactivated; }

private:
    std::string accessToken_, facebookId_;
    std::string trackingData_, trackingDataAppOpen_;
    std::uint32_t previousSignInTime_ = 0;
    bool firstSession_ = false;
    bool canBeFirstSession_ = true;
    bool deactivated_ = false;

    Weak<Stage> stage_;
    Weak<Preloader> preloader_;
    Ref<GpuImage> preloaderBackground_;
    Ref<TutorialManager> tutorialManager_;
    Ref<LayoutHelper> layoutHelper_;
    Ref<BackgroundThreadManager> backgroundThreadManager_;
    Ref<WorkerManager> workerManager_;
    Ref<WatchdogContainer> watchdogs_;
    Ref<AnalyticsManager> analyticsManager_;
    Ref<ClientDataManager> clientDataManager_;
    Ref<PeriodicBonusManager> periodicBonusManager_;
    Ref<EventPrizeModel> eventPrizeModel_;
    Ref<RoomsModel> roomsModel_;
    Ref<GameData> gameData_;
    Ref<TournamentData> tournamentData_;
    Ref<XpModifier> xpModifier_;
    Ref<GameHintsManager> gameHintsManager_;
    Ref<PowerupModel> powerupModel_;
    Ref<ChestsData> chestsData_;
    Ref<FreebiesManager> freebiesManager_;
    Ref<OfferManager> offerManager_;
    Ref<CustomOfferManager> customOfferManager_;
    Ref<StoreData> storeData_;
    Ref<QuestModel> questModel_;
    Ref<CollectionsData> collectionsData_;
    Ref<SkinningData> skinningData_;
    Ref<SlotsModel> slotsModel_;
    Ref<ScratchCardModel> scratchCardModel_;
    Ref<GiftsModel> giftsModel_;
    Ref<FacebookConnectManager> facebookConnectManager_;
    Ref<PushData> pushData_;
};

inline GameManager* gameManager()
{
    return GameManager::instance();
}
