// The looks and voices that there are for the game, and which of them the player has.
#pragma once
#include "game/assets/loading/IAsset.h"
#include "game/models/economy/WeightedList.h"
#include "game/models/skinning/CustomizerSet.h"
#include "game/models/skinning/VoiceoverData.h"

class SkinningCardData;
class SkinningDauberData;

class SkinningData : public EventDispatcher {
public:
    /// Some are new to the player, or he has looked at them.
    static constexpr EventType<> EVENT_NEW_ITEMS_CHANGE{"EVENT_NEW_ITEMS_CHANGE"};
    /// The textures of the selected skins have changed, so the cards of a round must fetch them again.
    static constexpr EventType<> EVENT_REFRESH_IN_GAME_TEXTURES{"EVENT_REFRESH_IN_GAME_TEXTURES"};

    /// Client data: whether the player wants snow.
    static constexpr const char* KEY_SNOW_ENABLED = "KEY_SNOW_ENABLED";

    SkinningData();

    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    void deserializePlayerCustomizers(const protocol::PlayerCustomizationSettingsMessage& settings);
    /// Writes what the player has, also what this version of the game does not know.
    void fillPlayerMessage(protocol::PlayerMessage& message) const;

    // None for what there is not
    CustomizerItemBase* getCustomizerItemByTypeAndID(int type, int id) const;
    CustomizerItemBase* getCustomizerByUID(std::string_view uid) const;
    CustomizerItemBase* getCustomizerByAsset(int type, std::string_view sourceAssetPath) const;

    /// The player has won a copy. Returns the item that he has now, or none for one that there is not.
    CustomizerItemBase* grant(const CustomizerItemBase* item);

    // What the player has chosen, or the default one
    SkinningCardData* cardSkin() const;
    SkinningDauberData* dauberSkin() const;
    VoiceoverData* voiceover() const;
    /// That of doubled cards, whatever the player has chosen.
    SkinningCardData* cardSkinX2() const { return cardSkinX2_; }
    /// His dauber and his card look belong together.
    bool isUseCompleteSet() const;
    /// The assets of the x2 skin and of the selected card back, dauber and voice. Loading them activates the voice.
    AssetList getAssets() const;
    /// Switches the card backs to the art variant of the current layout.
    void refreshLayoutType();
    void refreshInGameTextures() { dispatchEvent(EVENT_REFRESH_IN_GAME_TEXTURES); }

    /// An unknown id gives an empty set.
    CustomizerSet* getSetByID(std::uint32_t id);
    /// Whether a reward asks for any item of a kind, rather than for one item by its uid.
    static bool isCustomizerSubtype(std::string_view text);

    /// All that can be won.
    const WeightedList<Ref<CustomizerItemBase>>& dropList() const { return dropList_; }
    /// Any voice but the default one, and if wanted one that the player does not have, as long as there is one.
    CustomizerItemBase* getUniqueRandomVoiceOver(bool notInInventory) const;
    /// One of those that have these pictures, all as likely.
    CustomizerItemBase* getRandomCustomizerByAssets(
        int type, std::span<const std::string_view> pictures) const;

    /// Won, and on their way into the lobby's menu. Whoever shows one takes it out.
    std::vector<Ref<CustomizerItemBase>>& customizerDropItems() { return customizerDropItems_; }
    /// New to the player, who has not looked at them yet.
    std::vector<Ref<CustomizerItemBase>>& newCustomizerItems() { return newCustomizerItems_; }

private:
    void add(Ref<CustomizerItemBase> item);
    CustomizerItemBase* chosen(int type, std::int32_t id) const;

    std::vector<Ref<CustomizerItemBase>> items_; // the defaults last
    std::vector<Ref<CustomizerItemBase>> defaults_;
    Ref<SkinningCardData> cardSkinX2_;
    std::map<std::uint32_t, Ref<CustomizerSet>> setByID_;
    std::vector<protocol::PlayerCustomizationMessage> unknownItems_;
    WeightedList<Ref<CustomizerItemBase>> dropList_;
    std::vector<Ref<CustomizerItemBase>> customizerDropItems_, newCustomizerItems_;
};
