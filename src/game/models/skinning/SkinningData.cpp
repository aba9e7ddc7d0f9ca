/*
 * Keeps the customizers of every type in one list and the skins in use in one SkinSelection per
 * type, while the ids that the player has chosen live in Player. The static data must come first,
 * since the player's settings are resolved against the list it builds. A new choice is stored in
 * Player, loaded through the selection, announced by an event and then sent to the server, so the
 * skin in use can lag behind the choice. The rest of the code draws random customizers, including
 * those that a timed event puts into chests.
 */
#include "game/models/skinning/SkinningData.h"

#include "game/assets/ImageAsset.h"
#include "game/assets/XmlAsset.h"
#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "game/core/Settings.h"
#include "game/models/Player.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/skinning/SkinSelection.h"
#include "game/models/skinning/SkinningCardData.h"
#include "game/models/skinning/SkinningDauberData.h"
#include "game/net/ClientDataManager.h"
#include "game/net/ConnectionManager.h"
#include "game/net/TimeService.h"

namespace {

/// For one type of customizer: where Player stores the selected id, and the event for a new selection.
struct Choice {
    int type;
    std::int32_t (Player::*id)() const;
    void (Player::*setId)(std::int32_t);
    EventType<> changed;
};

// Avatars have a stored id and an event but no SkinSelection, so code that starts from this table
// must not assume that selection() returns an object for the type.
constexpr Choice choices[]{
    {protocol::CARD, &Player::customizerCardId, &Player::setCustomizerCardId,
        SkinningData::EVENT_CARD_SKIN_CHANGED},
    {protocol::DAUB_ICON, &Player::customizerDaubId, &Player::setCustomizerDaubId,
        SkinningData::EVENT_DAUBER_SKIN_CHANGED},
    {protocol::VOICEOVER, &Player::customizerVoiceOverId, &Player::setCustomizerVoiceOverId,
        SkinningData::EVENT_VOICEOVER_CHANGED},
    {protocol::AVATAR, &Player::customizerAvatarId, &Player::setCustomizerAvatarId,
        SkinningData::EVENT_AVATAR_SKIN_CHANGED},
};

const Choice* choiceOf(int type)
{
    const auto found = std::ranges::find(choices, type, &Choice::type);
    return found == std::end(choices) ? nullptr : found;
}

// Empty for a type that is not in the table or while there is no current player. An empty result
// equals no id, so checkSelected() is then false, while the loading code turns it into 0, the id
// of the default.
std::optional<std::int32_t> chosenId(int type)
{
    const Choice* choice = choiceOf(type);
    if (!choice || !Player::current())
        return {};
    return (Player::current()->*choice->id)();
}

}

SkinningData::SkinningData()
    : cardSkinX2_(CustomizerItemBase::createDefault<SkinningCardData>(protocol::CARD, "x2", "x2"))
{
    // The default goes into the selection and into the list as the same object, so find() can
    // return the very skin that the selection falls back to.
    const auto addKind = [this](
                             const Ref<SkinBase>& defaultSkin, std::size_t maxLoaded, Callback<> onSwitched) {
        selections_[defaultSkin->type()] = make<SkinSelection>(defaultSkin, maxLoaded, std::move(onSwitched));
        items_.push_back(defaultSkin);
    };
    addKind(CustomizerItemBase::createDefault<SkinningCardData>(protocol::CARD, "Default", "classic_blue"),
        MAX_LOADED_CARD_SKINS, {this, &SkinningData::refreshInGameTextures});
    addKind(
        CustomizerItemBase::createDefault<SkinningDauberData>(protocol::DAUB_ICON, "Default", "classic_blue"),
        MAX_LOADED_DAUBER_SKINS, {this, &SkinningData::refreshInGameTextures});
    addKind(CustomizerItemBase::createDefault<VoiceoverData>(protocol::VOICEOVER, "Default", "default"),
        MAX_LOADED_VOICEOVERS, {this, [this] { voiceover()->useSounds(); }});
}

// Defined here because the header only forward-declares SkinSelection and the card and dauber
// classes, which are complete types in this file.
SkinningData::~SkinningData() = default;

// Rebuilds the item list in a fixed order: cards and daubers, then sets, then voices, then
// defaults. The selections are not touched, so they keep their old skins until
// deserializePlayerCustomizers() resets them.
void SkinningData::deserializeStaticData(const protocol::StaticDataMessage& staticData)
{
    items_.clear();
    setByID_.clear();
    unknownItems_.clear();
    dropList_ = {};
    // The event table holds items of the old list. Resetting it makes the next
    // getEventCustomizerDrop() build it again from the new one.
    eventDrops_.reset();
    customizerDropItems_.clear();
    newCustomizerItems_.clear();

    for (const auto& record : staticData.customcards())
        add(make<SkinningCardData>(record));
    for (const auto& record : staticData.customdaubicons())
        add(make<SkinningDauberData>(record));
    // The sets need the cards and daubers to be in the list already. They also come before the
    // voices and defaults, because the loop below takes every item that is not a card for a
    // dauber. If several cards or several daubers name the same set, the last one stays in it.
    for (const auto& record : staticData.customizationsets()) {
        CustomizerSet* set = getSetByID(record.id());
        set->name = record.name();
        for (const auto& item : items_)
            if (item->setID() == int(record.id()))
                (item->type() == protocol::CARD ? set->cardBack : set->dauber) = item;
    }
    for (const auto& record : staticData.customvoiceovers())
        add(make<VoiceoverData>(record));
    // The backward search in find() relies on the defaults being at the end. They are appended
    // directly rather than with add(), which keeps them out of the drop list.
    for (const auto& [type, selection] : selections_)
        items_.emplace_back(selection->defaultSkin());
}

// The drop list must get the item first, because the second statement moves it away.
void SkinningData::add(Ref<SkinBase> item)
{
    dropList_.addWeightedItem(item, item->weight());
    items_.push_back(std::move(item));
}

// Needs the list from deserializeStaticData(), which is also the only place that empties
// unknownItems_. Items without a record in the settings keep the quantity they have.
void SkinningData::deserializePlayerCustomizers(const protocol::PlayerCustomizationSettingsMessage& settings)
{
    // Without a stored choice this looks up id 0, the default. For a chosen id that is not in the
    // list, reset() gets null.
    for (const auto& [type, selection] : selections_)
        selection->reset(find(type, chosenId(type).value_or(0)));
    for (const auto& record : settings.customizations())
        if (CustomizerItemBase* item = find(record.type(), record.customizationid()))
            item->setQuantity(record.quantity());
        else
            unknownItems_.push_back(record);
    // The snow is loaded only if the settings allow it and the player's own switch is on. The
    // switch counts as on until a value has been stored.
    if (Settings::instance()->snowEnabled()
        && gameManager()->clientDataManager()->getValue(KEY_SNOW_ENABLED, true).isSet())
        XmlAsset::Snow()->load();
}

void SkinningData::fillPlayerMessage(protocol::PlayerMessage& message) const
{
    auto& records = *message.mutable_customizationsettings()->mutable_customizations();
    // The assignment discards the records that the message held before. Starting with the unknown
    // items sends them back as they were received, so saving does not lose them.
    records = {unknownItems_.begin(), unknownItems_.end()};
    // Of two items with the same type and id, only the later one is given a quantity, since all
    // changes go through find() or check isReachable(). So the loop writes one record per id.
    for (const auto& item : items_)
        if (item->quantity() > 0) {
            auto* record = records.Add();
            record->set_customizationid(item->id());
            record->set_type(item->type());
            record->set_quantity(item->quantity());
        }
}

// Lookups

SkinningData::Items SkinningData::itemsOfType(int type) const
{
    Items items;
    for (const auto& item : items_)
        if (item->type() == type)
            items.emplace_back(item);
    return items;
}

// The last item of an id wins, so id 0 is always the default.
SkinBase* SkinningData::find(int type, int id) const
{
    const auto found = std::find_if(items_.rbegin(), items_.rend(),
        [&](const auto& item) { return item->type() == type && item->id() == id; });
    return found == items_.rend() ? nullptr : found->get();
}

CustomizerItemBase* SkinningData::getCustomizerItemByTypeAndID(int type, int id) const
{
    CustomizerItemBase* item = find(type, id);
    if (!item)
        sosTrace("Could not find customizer item with id " + std::to_string(id) + " in type "
                + std::to_string(type),
            SOSLog::ERROR);
    return item;
}

CustomizerItemBase* SkinningData::getCustomizerByUID(std::string_view uid) const
{
    const auto found =
        std::find_if(items_.rbegin(), items_.rend(), [uid](const auto& item) { return item->uid() == uid; });
    // An empty uid finds nothing, even if some item has an empty uid itself.
    return found == items_.rend() || uid.empty() ? nullptr : found->get();
}

CustomizerItemBase* SkinningData::getCustomizerByAsset(int type, std::string_view sourceAssetPath) const
{
    // Searches forwards, unlike the lookups by id and uid: if several items share an image, the
    // first in the server's order wins, and a default is found only if no other item has its
    // image.
    const auto found = std::ranges::find_if(items_,
        [&](const auto& item) { return item->type() == type && item->sourceAssetPath() == sourceAssetPath; });
    return found == items_.end() ? nullptr : found->get();
}

VoiceoverData* SkinningData::getVoiceoverById(int id) const
{
    return static_cast<VoiceoverData*>(find(protocol::VOICEOVER, id));
}

// The index operator inserts a null entry for a new id, which is then filled, so later calls
// return the same object. The pointer is valid until deserializeStaticData() clears the map.
CustomizerSet* SkinningData::getSetByID(std::uint32_t id)
{
    Ref<CustomizerSet>& set = setByID_[id];
    if (!set)
        set = make<CustomizerSet>(id);
    return set;
}

// Compares against a range, so a type numbered between DAUB_ICON and VOICEOVER is accepted too.
bool SkinningData::isCustomizerSubtype(std::string_view text)
{
    const std::int32_t kind = toInt32(leadingNumber(text));
    return kind >= protocol::DAUB_ICON && kind <= protocol::VOICEOVER;
}

// Voices without an entry of their own use the common volume. For example, "ringmaster" starts
// with 0.8 from the header's table.
double SkinningData::getVoiceoverVolume(const std::string& assetName) const
{
    const auto found = voiceoversVolume_.find(assetName);
    return found == voiceoversVolume_.end() ? SoundManager::VOICEOVER_VOLUME : found->second;
}

// Holdings

CustomizerItemBase* SkinningData::grant(const CustomizerItemBase* item)
{
    // `item` only supplies the type and id; the copy is counted on this model's own object. The
    // method itself neither sends anything to the server nor dispatches EVENT_NEW_ITEMS_CHANGE.
    CustomizerItemBase* own = getCustomizerItemByTypeAndID(item->type(), item->id());
    if (!own)
        return nullptr;
    // Must be checked before the quantity changes: only a first copy is new. An item whose copies
    // were all burnt counts as new again.
    if (own->quantity() <= 0)
        newCustomizerItems_.emplace_back(own);
    own->changeQuantity(1);
    own->uiAsset()->load(); // preload for the drop animation
    return own;
}

void SkinningData::debugAddRandomCustomizers(bool addAll, bool ignoreWeight)
{
    for (SkinBase* item : items_) {
        // An item hidden by a later one with the same id is skipped, since lookups by id would
        // never show its copies.
        if (!isReachable(item) || (item->weight() == 0 && !ignoreWeight))
            continue;
        // Without `addAll`, an item gets copies only if the first random number is above 0.65. A
        // second one, multiplied by 4, decides how many, which can also be none.
        if (addAll)
            item->changeQuantity(1);
        else if (randomDouble() > 0.65)
            item->changeQuantity(toInt32(4 * randomDouble()));
    }
}

// Selection

SkinSelection* SkinningData::selection(int type) const
{
    // The constructor adds cards, daubers and voices, and no entry is ever removed. So callers
    // that pass one of these constants use the result without a null check, and others must test
    // it.
    const auto found = selections_.find(type);
    return found == selections_.end() ? nullptr : found->second.get();
}

CustomizerItemBase* SkinningData::getSelectedItemByType(int type) const
{
    return selection(type) ? selection(type)->selected() : nullptr;
}

// The cast relies on the card selection holding only the default card skin and items that find()
// returned for the type CARD. The same applies to daubers and voices below.
SkinningCardData* SkinningData::cardSkin() const
{
    return static_cast<SkinningCardData*>(getSelectedItemByType(protocol::CARD));
}

SkinningCardData* SkinningData::cardSkinX2() const
{
    return cardSkinX2_->loadFailed() ? cardSkin() : cardSkinX2_.get();
}

const SkinBase* SkinningData::defaultCardSkin() const
{
    return selection(protocol::CARD)->defaultSkin();
}

SkinningDauberData* SkinningData::dauberSkin() const
{
    return static_cast<SkinningDauberData*>(getSelectedItemByType(protocol::DAUB_ICON));
}

VoiceoverData* SkinningData::voiceover() const
{
    return static_cast<VoiceoverData*>(getSelectedItemByType(protocol::VOICEOVER));
}

// Compares with the id stored in Player, not with the skin in use, so it is already true while the
// chosen skin is loading.
bool SkinningData::checkSelected(const ICardData* item) const
{
    return item && chosenId(item->type()) == item->id();
}

// The default card skin never counts as part of a complete set, even if both set ids are equal.
bool SkinningData::isUseCompleteSet() const
{
    return !cardSkin()->defaultItem() && cardSkin()->setID() == dauberSkin()->setID();
}

// Uses only the type and id of `item`, so it may be an object from outside this model.
void SkinningData::applyCustomizer(const ICardData* item)
{
    Player* player = Player::current();
    if (!player)
        return;
    // The id is stored before the event goes out, so listeners already read the new choice from
    // Player. For a type without an entry in the table, only the update message is sent.
    if (const Choice* choice = choiceOf(item->type())) {
        (player->*choice->setId)(item->id());
        loadSkin(item->type(), item->id(), true);
        dispatchEvent(choice->changed);
    }
    gameManager()->connectionManager()->sendPlayerUpdateMessage();
}

void SkinningData::hadleBurnSelected(const ICardData* item)
{
    // Reads the quantity from `item` itself, so it must be the object whose copies were already
    // deducted. The last check leaves out types without skins, which have no default to return to.
    if (!checkSelected(item) || item->quantity() > 0 || !selection(item->type()))
        return;
    CustomizerItemBase* replacement = selection(item->type())->defaultSkin();
    applyCustomizer(replacement);
    dispatchEvent(EVENT_SELECTION_CHANGED, replacement);
}

// Loading

SkinBase* SkinningData::loadSkin(int type, int id, bool makeCurrent)
{
    // Every item in the list is a card, a dauber or a voice, so a found skin implies that its type
    // has a selection. The returned skin may still be loading.
    SkinBase* skin = find(type, id);
    if (skin)
        selection(type)->load(skin, makeCurrent);
    return skin;
}

SkinningDauberData* SkinningData::loadDauberSkin(int id, bool makeCurent)
{
    return static_cast<SkinningDauberData*>(loadSkin(protocol::DAUB_ICON, id, makeCurent));
}

SkinningCardData* SkinningData::loadCardSkin(int id, bool makeCurent)
{
    return static_cast<SkinningCardData*>(loadSkin(protocol::CARD, id, makeCurent));
}

VoiceoverData* SkinningData::loadVoiceover(int id, bool makeCurent)
{
    return static_cast<VoiceoverData*>(loadSkin(protocol::VOICEOVER, id, makeCurent));
}

void SkinningData::retryFailedSkins()
{
    for (const auto& [type, selection] : selections_) {
        SkinBase* chosen = find(type, chosenId(type).value_or(0));
        // If the chosen skin failed, the default is usually in use instead, so the two differ. The
        // second test covers a choice that is in use but has failed itself, such as the default. A
        // chosen id that is not in the list is skipped.
        if (chosen && (chosen != selection->selected() || chosen->loadFailed()))
            selection->load(chosen, true);
    }
}

// The x2 card skin belongs to no selection, so it is not unloaded here.
void SkinningData::cleanUnnecessarySkins()
{
    for (const auto& [type, selection] : selections_)
        selection->clean();
}

AssetList SkinningData::getAssets()
{
    AssetList assets;
    cardSkinX2_->addToLoad(assets);
    for (const int type : {protocol::CARD, protocol::DAUB_ICON, protocol::VOICEOVER})
        selection(type)->addToLoad(assets);
    return assets;
}

void SkinningData::refreshLayoutType()
{
    const bool isTablet = layoutHelper()->isLargeScreen();
    cardSkinX2_->setIsTablet(isTablet, {this, &SkinningData::refreshInGameTextures});
    // Covers all card skins, not only the loaded ones, so that a skin loaded later starts with the
    // right variant. Only those that were loaded or loading call back.
    for (SkinBase* item : items_)
        if (item->type() == protocol::CARD)
            static_cast<SkinningCardData*>(item)->setIsTablet(
                isTablet, {this, &SkinningData::refreshInGameTextures});
    // Comes last, when the card skins in the list have all been set to the new variant.
    selection(protocol::CARD)->resumeSwitch();
}

// Random drops

CustomizerItemBase* SkinningData::getUniqueRandomVoiceOver(bool notInInventory) const
{
    WeightedList<CustomizerItemBase*> candidates;
    // Each candidate gets the same weight, so all voices are equally likely whatever their own
    // drop weight is. Id 0 is the default and is left out.
    for (SkinBase* item : items_)
        if (item->type() == protocol::VOICEOVER && item->id() != 0 && isReachable(item)
            && !(notInInventory && item->quantity() != 0))
            candidates.addWeightedItem(item, 10);
    // If the player owns every voice, draws again from all of them. The second call passes false,
    // so it cannot repeat itself. Without candidates there either, the result is null.
    if (notInInventory && candidates.weights().empty())
        return getUniqueRandomVoiceOver(false);
    return candidates.getRandomDrop().value_or(nullptr);
}

CustomizerItemBase* SkinningData::getRandomCustomizerByAssets(
    int type, std::span<const ImageWeight> weights) const
{
    // Names without an item are left out and the other weights keep their ratio: with weights 30,
    // 50 and 20, if the second name is unknown, the others have chances of 60% and 40%.
    WeightedList<CustomizerItemBase*> candidates;
    for (const auto& [imageName, weight] : weights)
        if (CustomizerItemBase* item = getCustomizerByAsset(type, imageName))
            candidates.addWeightedItem(item, weight);
    return candidates.getRandomDrop().value_or(nullptr);
}

void SkinningData::handleEventDrop(Items& list, int chestType)
{
    CustomizerItemBase* pick = getEventCustomizerDrop(chestType);
    if (!pick)
        return;
    // The number of customizers stays the same, except that an empty list grows to one.
    if (!list.empty())
        list.pop_back();
    list.emplace_back(pick);
}

CustomizerItemBase* SkinningData::getEventCustomizerDrop(int chestType)
{
    // The settings give the end in seconds and the server time is in milliseconds. The cast makes
    // the multiplication 64 bits wide, as a present-day time in milliseconds does not fit into 32
    // bits. The event still runs at the exact end time.
    if (TimeService::serverTimeMs()
        > std::int64_t(Settings::instance()->eventCustomizerDropFinishTime()) * 1000)
        return nullptr;
    // Built at the first draw and then kept, so later changes to the event's table or weight have
    // no effect until the static data is loaded again.
    if (!eventDrops_)
        createEventCustomizerDrops();
    const auto drops = eventDrops_->find(chestType);
    // Null either because the chest type is not listed or because the entry for "no event item"
    // was drawn.
    return drops == eventDrops_->end() ? nullptr : drops->second.getRandomDrop().value_or(nullptr).get();
}

void SkinningData::createEventCustomizerDrops()
{
    // Creates the empty map before the early return, so that a weight of 0 also counts as built
    // and is not evaluated at each draw.
    eventDrops_.emplace();
    const double weight = Settings::instance()->eventCustomizerDropWeight(); // out of 100
    if (weight <= 0)
        return;
    for (const auto& [chestName, uids] : Settings::instance()->eventCustomizerDropsRaw().members()) {
        WeightedList<Ref<CustomizerItemBase>> drops;
        // The null item stands for "no event item". The lower limit keeps its weight from becoming
        // negative if the setting exceeds 100.
        drops.addWeightedItem(nullptr, std::max(0.0, 100 - weight));
        // The event's weight is divided by the number of listed uids, including unknown ones,
        // whose share is lost. With a weight of 20 and two uids of which one is unknown, the other
        // gets 10 against 80 for no item, a chance of 1 in 9.
        for (const Value& uid : uids.values())
            if (CustomizerItemBase* item = getCustomizerByUID(uid.toText()))
                drops.addWeightedItem(item, weight / double(uids.size()));
        (*eventDrops_)[ChestsData::getChestTypeByString(chestName)] = std::move(drops);
    }
}
