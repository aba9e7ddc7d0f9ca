// The catalogue of customizers (cosmetic daubers, card backs and voices), and which of them the player owns
// and has selected.
#pragma once
#include "game/assets/loading/IAsset.h"
#include "game/models/economy/WeightedList.h"
#include "game/models/skinning/CustomizerSet.h"
#include "game/models/skinning/VoiceoverData.h"

class SkinningCardData;
class SkinningDauberData;
class SkinSelection;

/// A `type` is a protocol::CustomizationType.
class SkinningData : public EventDispatcher {
public:
    using Items = std::vector<Ref<CustomizerItemBase>>;

    struct ImageWeight {
        std::string_view imageName;
        double weight;
    };

    // The player has selected an item. It may still be loading.
    static constexpr EventType<> EVENT_CARD_SKIN_CHANGED{"EVENT_CARD_SKIN_CHANGED"};
    static constexpr EventType<> EVENT_DAUBER_SKIN_CHANGED{"EVENT_DAUBER_SKIN_CHANGED"};
    static constexpr EventType<> EVENT_VOICEOVER_CHANGED{"EVENT_VOICEOVER_CHANGED"};
    static constexpr EventType<> EVENT_AVATAR_SKIN_CHANGED{"EVENT_AVATAR_SKIN_CHANGED"};
    /// The player burnt (exchanged for dust) the last copy of a selected item. The event's data is the
    /// default item that replaces it.
    static constexpr EventType<CustomizerItemBase*> EVENT_SELECTION_CHANGED{"EVENT_SELECTION_CHANGED"};
    /// newCustomizerItems() or customizerDropItems() has changed.
    static constexpr EventType<> EVENT_NEW_ITEMS_CHANGE{"EVENT_NEW_ITEMS_CHANGE"};
    /// The textures of the selected skins have changed, so the cards of a round must fetch them again.
    static constexpr EventType<> EVENT_REFRESH_IN_GAME_TEXTURES{"EVENT_REFRESH_IN_GAME_TEXTURES"};

    /// The client data key of the player's snow setting.
    static constexpr const char* KEY_SNOW_ENABLED = "KEY_SNOW_ENABLED";

    static constexpr std::size_t MAX_LOADED_CARD_SKINS = 5, MAX_LOADED_DAUBER_SKINS = 5,
                                 MAX_LOADED_VOICEOVERS = 5;

    SkinningData();
    ~SkinningData() override;

    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    /// Loads the owned quantities from `settings`, and applies the current player's selection.
    void deserializePlayerCustomizers(const protocol::PlayerCustomizationSettingsMessage& settings);
    /// Writes the owned items to the message, including those missing from the catalogue.
    void fillPlayerMessage(protocol::PlayerMessage& message) const;

    // Lookups. They return null for an unknown item.

    /// Returns the items of one kind in catalogue order, with the default last.
    Items itemsOfType(int type) const;
    /// Logs an error for an unknown item.
    CustomizerItemBase* getCustomizerItemByTypeAndID(int type, int id) const;
    CustomizerItemBase* getCustomizerByUID(std::string_view uid) const;
    CustomizerItemBase* getCustomizerByAsset(int type, std::string_view sourceAssetPath) const;
    VoiceoverData* getVoiceoverById(int id) const;
    /// Returns an empty set for an unknown id.
    CustomizerSet* getSetByID(std::uint32_t id);
    /// Whether a reward's subtype is a CustomizationType number (any item of that kind) rather than an item's
    /// uid.
    static bool isCustomizerSubtype(std::string_view text);

    // Owned items

    /// Adds one copy. Returns the catalogue's item, or null if it has no such item.
    CustomizerItemBase* grant(const CustomizerItemBase* item);
    /// Granted items that wait for the lobby's drop animation, which removes them.
    Items& customizerDropItems() { return customizerDropItems_; }
    /// Items that the inventory has not revealed yet.
    Items& newCustomizerItems() { return newCustomizerItems_; }
    /// Developer tool: adds one copy of each item, or random copies. Sends no player update.
    void debugAddRandomCustomizers(bool addAll = false, bool ignoreWeight = false);

    // Selection. The skins in use differ from the player's choice while it is loading or if it has failed to load.

    SkinningCardData* cardSkin() const;
    SkinningDauberData* dauberSkin() const;
    VoiceoverData* voiceover() const;
    /// The art of cards under an x2 boost, whatever is selected.
    SkinningCardData* cardSkinX2() const { return cardSkinX2_; }
    CustomizerItemBase* getSelectedItemByType(int type) const;
    /// Whether the item is the player's choice of its kind.
    bool checkSelected(const ICardData* item) const;
    /// Whether the dauber and the card back in use belong to the same set.
    bool isUseCompleteSet() const;
    /// Makes the item the player's choice, starts the switch to it and requests a player update.
    void applyCustomizer(const ICardData* item);
    /// Selects the default if the item is selected and has no copies left.
    void hadleBurnSelected(const ICardData* item);

    // Loading

    // These load a skin into the cache and return it, or null for an unknown id.
    SkinningDauberData* loadDauberSkin(int id, bool makeCurent = false);
    SkinningCardData* loadCardSkin(int id, bool makeCurent = false);
    VoiceoverData* loadVoiceover(int id, bool makeCurent = false);
    /// Unloads the cached skins that are neither in use nor about to be.
    void cleanUnnecessarySkins();
    /// Returns the assets of the x2 skin and of the skins in use. As a side effect, the game switches to the
    /// voiceover's sounds as soon as they are loaded. A skin that has failed to load since the last call is
    /// replaced by its default until the next sign-in.
    AssetList getAssets();
    /// Switches the card backs to the art variant of the current layout.
    void refreshLayoutType();
    void refreshInGameTextures() { dispatchEvent(EVENT_REFRESH_IN_GAME_TEXTURES); }

    /// The volume of each voice, by asset name. The developer tools (ServiceDialog) can change it.
    std::map<std::string, double>& voiceoversVolume() { return voiceoversVolume_; }
    double getVoiceoverVolume(const std::string& assetName) const;

    // Random drops

    /// Every item of the static data with its weight.
    const WeightedList<Ref<CustomizerItemBase>>& dropList() const { return dropList_; }
    /// Picks a voice other than the default. `notInInventory` prefers those that the player does not hold.
    CustomizerItemBase* getUniqueRandomVoiceOver(bool notInInventory) const;
    /// Picks one of the items with these image names.
    CustomizerItemBase* getRandomCustomizerByAssets(int type, std::span<const ImageWeight> weights) const;
    /// During an event, may put an event customizer in place of the last of a chest's customizers.
    void handleEventDrop(Items& list, int chestType);
    /// Draws from the event's items for this chest type. Returns null for no drop and outside an event.
    CustomizerItemBase* getEventCustomizerDrop(int chestType);

private:
    void add(Ref<SkinBase> item);
    SkinBase* find(int type, int id) const;
    /// Whether a lookup by id returns this item, rather than a later one with the same id.
    bool isReachable(const SkinBase* item) const { return find(item->type(), item->id()) == item; }
    SkinSelection* selection(int type) const;
    SkinBase* loadSkin(int type, int id, bool makeCurrent);
    void createEventCustomizerDrops();

    std::vector<Ref<SkinBase>> items_; // the defaults last
    std::map<int, Ref<SkinSelection>> selections_; // by type
    Ref<SkinningCardData> cardSkinX2_;
    std::map<std::uint32_t, Ref<CustomizerSet>> setByID_;
    std::vector<protocol::PlayerCustomizationMessage> unknownItems_;
    WeightedList<Ref<CustomizerItemBase>> dropList_;
    std::optional<std::map<int, WeightedList<Ref<CustomizerItemBase>>>> eventDrops_; // by chest type
    Items customizerDropItems_, newCustomizerItems_;
    std::map<std::string, double> voiceoversVolume_{{"default", 0.6}, {"ringmaster", 0.8}, {"captain", 1}};
};
