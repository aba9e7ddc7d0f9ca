// All customizers (cosmetic daubers, card skins and callers' voices), and which of them the player owns and has
// selected.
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

    /// Selects a customizer by its image name and gives it a weight for a random choice.
    struct ImageWeight {
        std::string_view imageName;
        double weight;
    };

    // The player has selected another item of this type. It may still be loading.
    static constexpr EventType<> EVENT_CARD_SKIN_CHANGED{"EVENT_CARD_SKIN_CHANGED"};
    static constexpr EventType<> EVENT_DAUBER_SKIN_CHANGED{"EVENT_DAUBER_SKIN_CHANGED"};
    static constexpr EventType<> EVENT_VOICEOVER_CHANGED{"EVENT_VOICEOVER_CHANGED"};
    /// Never dispatched, since the game has no avatars to select.
    static constexpr EventType<> EVENT_AVATAR_SKIN_CHANGED{"EVENT_AVATAR_SKIN_CHANGED"};
    /// The player has burnt the last copy of a selected item. The event carries the default item that replaces it.
    static constexpr EventType<CustomizerItemBase*> EVENT_SELECTION_CHANGED{"EVENT_SELECTION_CHANGED"};
    /// newCustomizerItems() or customizerDropItems() has changed.
    static constexpr EventType<> EVENT_NEW_ITEMS_CHANGE{"EVENT_NEW_ITEMS_CHANGE"};
    /// The textures of the selected skins have changed, so the cards of a round must fetch them again.
    static constexpr EventType<> EVENT_REFRESH_IN_GAME_TEXTURES{"EVENT_REFRESH_IN_GAME_TEXTURES"};

    /// The client data key of the side menu's switch for falling snow.
    static constexpr const char* KEY_SNOW_ENABLED = "KEY_SNOW_ENABLED";

    /// The cache sizes. When a cache is full, loading another skin unloads the oldest one that is not needed.
    static constexpr std::size_t MAX_LOADED_CARD_SKINS = 5, MAX_LOADED_DAUBER_SKINS = 5,
                                 MAX_LOADED_VOICEOVERS = 5;

    SkinningData();
    ~SkinningData() override;

    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    /// Loads the owned quantities from `settings`, and applies the current player's selection.
    void deserializePlayerCustomizers(const protocol::PlayerCustomizationSettingsMessage& settings);
    /// Writes the owned items to the message, including those unknown to this version of the game.
    void fillPlayerMessage(protocol::PlayerMessage& message) const;

    // Lookups. They return null for an unknown item.

    /// Returns the items of one type in the server's order, with the default last.
    Items itemsOfType(int type) const;
    /// Also logs an error for an unknown item.
    CustomizerItemBase* getCustomizerItemByTypeAndID(int type, int id) const;
    CustomizerItemBase* getCustomizerByUID(std::string_view uid) const;
    CustomizerItemBase* getCustomizerByAsset(int type, std::string_view sourceAssetPath) const;
    VoiceoverData* getVoiceoverById(int id) const;
    /// Returns an empty set for an unknown id.
    CustomizerSet* getSetByID(std::uint32_t id);
    /// `text` is the subtype of a customizer reward and not empty. Returns false if it is the uid of the customizer to
    /// grant. Returns true if it is the number of a customizer type. The reward is then drawn at random from the
    /// customizers of all types, not only of that one.
    static bool isCustomizerSubtype(std::string_view text);

    // Owned items

    /// Gives the player one copy of the item with the same type and id as `item`, which may be a separate object.
    /// Returns the object in this model, or null if the item is unknown.
    CustomizerItemBase* grant(const CustomizerItemBase* item);
    /// Granted items that wait for the lobby's drop animation, which removes them.
    Items& customizerDropItems() { return customizerDropItems_; }
    /// Items that the inventory has not revealed yet.
    Items& newCustomizerItems() { return newCustomizerItems_; }
    /// Developer tool: adds random copies of random items, or with `addAll` one copy of each. `ignoreWeight` includes
    /// items that never drop (those with a weight of 0). The result is not saved on the server.
    void debugAddRandomCustomizers(bool addAll = false, bool ignoreWeight = false);

    // Selection. The skin in use differs from the player's choice while the chosen skin is loading, or if that has
    // failed.

    // The skins in use
    SkinningCardData* cardSkin() const;
    SkinningDauberData* dauberSkin() const;
    VoiceoverData* voiceover() const;
    /// The skin of cards with an active x2 power-up. It does not depend on the player's choice. If it has failed to
    /// load, this is cardSkin().
    SkinningCardData* cardSkinX2() const;
    /// The card skin that replaces any other one that fails to load.
    const SkinBase* defaultCardSkin() const;
    /// Returns the item in use, or null for a type without skins.
    CustomizerItemBase* getSelectedItemByType(int type) const;
    /// Whether the item is the player's choice.
    bool checkSelected(const ICardData* item) const;
    /// Whether the dauber and the card skin in use belong to the same set.
    bool isUseCompleteSet() const;
    /// Makes the item the player's choice, saves it on the server and puts the item into use once it has loaded.
    void applyCustomizer(const ICardData* item);
    /// Call this after copies of an item were burnt. If it was the player's choice and no copy is left, the default
    /// becomes the choice.
    void hadleBurnSelected(const ICardData* item);

    // Loading

    // These load a skin into the cache and return it, or null for an unknown id. With `makeCurent` the skin comes
    // into use once it has loaded.
    SkinningDauberData* loadDauberSkin(int id, bool makeCurent = false);
    SkinningCardData* loadCardSkin(int id, bool makeCurent = false);
    VoiceoverData* loadVoiceover(int id, bool makeCurent = false);
    /// Loads the player's choices again that could not be loaded, and puts them into use.
    void retryFailedSkins();
    /// Unloads the cached skins that are neither in use nor about to be.
    void cleanUnnecessarySkins();
    /// Returns the assets of the x2 skin and of the skins in use. As a side effect, the game switches to the
    /// voiceover's sounds as soon as they are loaded. A skin that has failed to load since the last call is
    /// replaced by its default until retryFailedSkins() or the next sign-in.
    AssetList getAssets();
    /// Switches the card skins to the phone or tablet variant, depending on the current layout.
    void refreshLayoutType();
    void refreshInGameTextures() { dispatchEvent(EVENT_REFRESH_IN_GAME_TEXTURES); }

    /// The volume of each voice, by asset name. The developer tools (ServiceDialog) can change it.
    std::map<std::string, double>& voiceoversVolume() { return voiceoversVolume_; }
    double getVoiceoverVolume(const std::string& assetName) const;

    // Random drops. An event here is not a tournament but a promotion: until it ends, chests can contain special
    // customizers. The settings file contains the end time and the list of these customizers.

    /// All items except the defaults, with their weights.
    const WeightedList<Ref<CustomizerItemBase>>& dropList() const { return dropList_; }
    /// Picks a voice other than the default. `notInInventory` prefers those that the player does not own.
    CustomizerItemBase* getUniqueRandomVoiceOver(bool notInInventory) const;
    /// Picks one of the items with these image names.
    CustomizerItemBase* getRandomCustomizerByAssets(int type, std::span<const ImageWeight> weights) const;
    /// `list` holds the customizers in a chest. During an event, this may replace the last one with a special
    /// customizer.
    void handleEventDrop(Items& list, int chestType);
    /// Draws one of the event's special customizers for this chest type. Returns null if none is drawn, and always
    /// outside an event.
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
