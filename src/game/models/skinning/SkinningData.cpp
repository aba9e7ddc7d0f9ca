#include "game/models/skinning/SkinningData.h"

#include "game/assets/ImageAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/models/Player.h"
#include "game/models/skinning/SkinningCardData.h"
#include "game/models/skinning/SkinningDauberData.h"

SkinningData::SkinningData()
    : defaults_{CustomizerItemBase::createDefault<SkinningCardData>(
                    protocol::CARD, "Default", "classic_blue"),
          CustomizerItemBase::createDefault<SkinningDauberData>(
              protocol::DAUB_ICON, "Default", "classic_blue"),
          CustomizerItemBase::createDefault<VoiceoverData>(protocol::VOICEOVER, "Default", "default")}
    , cardSkinX2_(CustomizerItemBase::createDefault<SkinningCardData>(protocol::CARD, "x2", "x2"))
{
    items_ = defaults_;
}

void SkinningData::deserializeStaticData(const protocol::StaticDataMessage& staticData)
{
    items_.clear();
    setByID_.clear();
    unknownItems_.clear();
    dropList_ = {};
    customizerDropItems_.clear();
    newCustomizerItems_.clear();

    for (const auto& record : staticData.customcards())
        add(make<SkinningCardData>(record));
    for (const auto& record : staticData.customdaubicons())
        add(make<SkinningDauberData>(record));
    for (const auto& record : staticData.customizationsets()) {
        CustomizerSet* set = getSetByID(record.id());
        set->name = record.name();
        for (const auto& item : items_)
            if (item->setID() == int(record.id()))
                (item->type() == protocol::CARD ? set->cardBack : set->dauber) = item;
    }
    for (const auto& record : staticData.customvoiceovers())
        add(make<VoiceoverData>(record));
    items_.insert(items_.end(), defaults_.begin(), defaults_.end());
}

void SkinningData::add(Ref<CustomizerItemBase> item)
{
    dropList_.addWeightedItem(item, item->weight());
    items_.push_back(std::move(item));
}

void SkinningData::deserializePlayerCustomizers(const protocol::PlayerCustomizationSettingsMessage& settings)
{
    for (const auto& record : settings.customizations())
        if (CustomizerItemBase* item = getCustomizerItemByTypeAndID(record.type(), record.customizationid()))
            item->setQuantity(record.quantity());
        else
            unknownItems_.push_back(record);
}

void SkinningData::fillPlayerMessage(protocol::PlayerMessage& message) const
{
    auto& records = *message.mutable_customizationsettings()->mutable_customizations();
    records = {unknownItems_.begin(), unknownItems_.end()};
    for (const auto& item : items_)
        if (item->quantity() > 0) {
            auto* record = records.Add();
            record->set_customizationid(item->id());
            record->set_type(item->type());
            record->set_quantity(item->quantity());
        }
}

CustomizerItemBase* SkinningData::getCustomizerItemByTypeAndID(int type, int id) const
{
    // The last of an id holds; the defaults come last.
    for (std::size_t i = items_.size(); i-- > 0;)
        if (items_[i]->type() == type && items_[i]->id() == id)
            return items_[i];
    sosTrace(
        "Could not find customizer item with id " + std::to_string(id) + " in type " + std::to_string(type),
        SOSLog::ERROR);
    return nullptr;
}

CustomizerItemBase* SkinningData::getCustomizerByUID(std::string_view uid) const
{
    const auto found = std::ranges::find_if(items_, [uid](const auto& item) { return item->uid() == uid; });
    return found == items_.end() || uid.empty() ? nullptr : found->get();
}

CustomizerItemBase* SkinningData::getCustomizerByAsset(int type, std::string_view sourceAssetPath) const
{
    const auto found = std::ranges::find_if(items_,
        [&](const auto& item) { return item->type() == type && item->sourceAssetPath() == sourceAssetPath; });
    return found == items_.end() ? nullptr : found->get();
}

CustomizerItemBase* SkinningData::grant(const CustomizerItemBase* item)
{
    CustomizerItemBase* own = getCustomizerItemByTypeAndID(item->type(), item->id());
    if (!own)
        return nullptr;
    if (own->quantity() <= 0)
        newCustomizerItems_.emplace_back(own);
    own->changeQuantity(1);
    own->uiAsset()->load(); // it will soon be shown
    return own;
}

CustomizerItemBase* SkinningData::chosen(int type, std::int32_t id) const
{
    // The defaults come last, each with the id 0, and count before others of that id.
    const auto isIt = [type](std::int32_t id) {
        return [type, id](const auto& item) { return item->type() == type && item->id() == id; };
    };
    const auto found = std::find_if(items_.rbegin(), items_.rend(), isIt(id));
    return *(found == items_.rend() ? std::ranges::find_if(defaults_, isIt(0)) : found.base() - 1);
}

SkinningCardData* SkinningData::cardSkin() const
{
    const Player* player = Player::current();
    return static_cast<SkinningCardData*>(chosen(protocol::CARD, player ? player->customizerCardId() : 0));
}

SkinningDauberData* SkinningData::dauberSkin() const
{
    const Player* player = Player::current();
    return static_cast<SkinningDauberData*>(
        chosen(protocol::DAUB_ICON, player ? player->customizerDaubId() : 0));
}

VoiceoverData* SkinningData::voiceover() const
{
    const Player* player = Player::current();
    return static_cast<VoiceoverData*>(
        chosen(protocol::VOICEOVER, player ? player->customizerVoiceOverId() : 0));
}

bool SkinningData::isUseCompleteSet() const
{
    return !cardSkin()->defaultItem() && cardSkin()->setID() == dauberSkin()->setID();
}

AssetList SkinningData::getAssets() const
{
    AssetList assets;
    cardSkinX2_->addToLoad(assets);
    cardSkin()->addToLoad(assets);
    assets.emplace_back(dauberSkin()->atlas());
    voiceover()->addToLoad(assets);
    return assets;
}

void SkinningData::refreshLayoutType()
{
    const bool isTablet = layoutHelper()->isLargeScreen();
    const Callback<> onLoaded(this, &SkinningData::refreshInGameTextures);
    cardSkinX2_->setIsTablet(isTablet, onLoaded);
    for (const auto& item : items_)
        if (item->type() == protocol::CARD)
            static_cast<SkinningCardData*>(item.get())->setIsTablet(isTablet, onLoaded);
}

CustomizerSet* SkinningData::getSetByID(std::uint32_t id)
{
    Ref<CustomizerSet>& set = setByID_[id];
    if (!set)
        set = make<CustomizerSet>(id);
    return set;
}

bool SkinningData::isCustomizerSubtype(std::string_view text)
{
    const std::int32_t kind = toInt32(leadingNumber(text));
    return kind >= protocol::DAUB_ICON && kind <= protocol::VOICEOVER;
}

CustomizerItemBase* SkinningData::getUniqueRandomVoiceOver(bool notInInventory) const
{
    std::vector<CustomizerItemBase*> candidates;
    for (const auto& item : items_)
        if (item->type() == protocol::VOICEOVER && item->id() != 0
            && !(notInInventory && item->quantity() != 0))
            candidates.push_back(item);
    if (candidates.empty())
        return notInInventory ? getUniqueRandomVoiceOver(false) : nullptr;
    return candidates[std::size_t(randomIndex(candidates.size()))];
}

CustomizerItemBase* SkinningData::getRandomCustomizerByAssets(
    int type, std::span<const std::string_view> pictures) const
{
    std::vector<CustomizerItemBase*> candidates;
    for (const std::string_view picture : pictures)
        if (CustomizerItemBase* item = getCustomizerByAsset(type, picture))
            candidates.push_back(item);
    return candidates.empty() ? nullptr : candidates[std::size_t(randomIndex(candidates.size()))];
}
