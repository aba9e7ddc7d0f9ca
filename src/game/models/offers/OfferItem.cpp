#include "game/models/offers/OfferItem.h"

#include "game/assets/AtlasAsset.h"
#include "game/assets/ImageAsset.h"
#include "game/assets/MovieClipAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/core/StringUtils.h"
#include "game/logging/sosTrace.h"
#include "game/models/economy/CommodityType.h"
#include "game/models/offers/CashIconType.h"
#include "game/models/offers/OfferBadgeType.h"
#include "game/models/offers/OfferManager.h"
#include "runtime/core/numbers.h"
#include "runtime/core/safePath.h"

namespace {

constexpr std::uint32_t NO_FINISH = std::numeric_limits<std::uint32_t>::max();

template <class Number>
Number unlessZero(Number value, std::type_identity_t<Number> otherwise)
{
    return value != 0 ? value : otherwise;
}

std::string textIfSet(const Value& raw)
{
    return raw.isSet() ? raw.toText() : "";
}

/// Returns an empty name if the path would lead out of the content folder.
std::string assetName(const Value& raw)
{
    const std::string name = raw.toText();
    if (name.empty())
        return name;
    const std::optional<std::string> path = safePath(name);
    if (!path)
        sosTrace("Ignoring the unsafe asset name of an offer: " + name, SOSLog::WARNING);
    return path.value_or("");
}

std::optional<Rect> parseTouchRect(const Value& raw)
{
    const std::vector<std::string> entries = split(raw.toText(), ',');
    if (entries.size() < 4)
        return {};
    const auto at = [&entries](std::size_t index) { return toInt32(toNumber(entries[index])) * pxScale(); };
    return Rect{at(0), at(1), at(2), at(3)};
}

bool isKnownChest(const CommodityItem& item)
{
    const std::int32_t chest = toInt32(leadingNumber(item.subType));
    return item.type == CommodityType::CHEST && chest >= protocol::GOLD && chest <= protocol::PREMIUM;
}

std::string hoursMinutesSeconds(std::int64_t seconds)
{
    return std::to_string(seconds / 3600) + StringUtils::formatTime(std::int32_t(seconds % 3600), ":{2}:{3}");
}

}

OfferItem::OfferItem() : storeItem_(make<OfferStoreItem>(Value()))
{
    storeItem_->data = this;
}

OfferItem::~OfferItem() = default;

void OfferItem::parse(const Value& data)
{
    if (!data.isPresent())
        return;
    enabled = data["enabled"].isSet();
    id = data["id"].toText();
    type = data["type"].toText();
    order = data["order"].toInt32();
    parseSchedule(data);
    parsePresentation(data);
    parseConditions(data);

    storeItem_ = make<OfferStoreItem>(data);
    storeItem_->data = this;
    parseRewards(data["rewards"]);
    const Value settings = Value::object({{SETTINGS_KEY, Value::list({data})}});
    storeItem_->settings = settings;
    for (const OfferItemsPack* pack : rewards_)
        if (pack->storeItem())
            pack->storeItem()->settings = settings;
    bonusCommodityItem = type == OfferType::FIRST_PAYMENT
        ? CommodityItem::create(CommodityType::CHEST, "4", 1)
        : CommodityItem::createFromRaw(data["bonusAward"], true);
    if (bonusCommodityItem && !isKnownChest(*bonusCommodityItem)) {
        sosTrace("The bonus of the offer " + id + " is not a chest", SOSLog::WARNING);
        bonusCommodityItem = nullptr;
    }
}

void OfferItem::parseSchedule(const Value& data)
{
    start = data["start"].toUint32();
    finish = unlessZero(data["finish"].toUint32(), NO_FINISH);
    duration =
        std::min(unlessZero(data["duration"].toUint32(), NO_LIMIT), finish > start ? finish - start : 0);
    lastOfferTimeout = data["lastOfferTimeout"].toInt32();
    cooldown = data["cooldown"].toInt32();
    cooldownOnPurchase = data["cooldownOnPurchase"].toInt32();
    purchaseMaxCount = data["purchaseMaxCount"].toInt32();
    showsAmount = data["showsAmount"].toUint32();
}

void OfferItem::parsePresentation(const Value& data)
{
    title = textIfSet(data["title"]);
    titleAlternative = textIfSet(data["titleAlternative"]);
    image = assetName(data["image"]);
    animation = assetName(data["animation"]);
    customIcon = assetName(data["customIcon"]);
    showTimer = data["showTimer"].isSet();
    showTotalDialog = data["showTotalDialog"].isSet();
    presentationMode = data["presentationMode"].toUint32();
    oldPrice = std::max(0.0, data["oldPrice"].toNumber()); // not-a-number gives 0
    salePercents_ = std::max(0, data["salePercents"].toInt32());
    cashIconTypeTable_ =
        CashIconType::parseFromString(data["cashIconTable"].toText()).value_or(CashIconType::defaultTable());
    badgeTypeTable_ = OfferBadgeType::parseFromString(data["badgeColorTable"].toText())
                          .value_or(OfferBadgeType::defaultTable());
    purchaseTouchRect_ = parseTouchRect(data["touchRect"]);
}

void OfferItem::parseConditions(const Value& data)
{
    userIds = split(data["userIds"].toText(), ',');
    minLevel = data["minLevel"].toInt32();
    maxLevel = unlessZero(data["maxLevel"].toInt32(), NO_LIMIT);
    minLtv = data["minLtv"].toInt32();
    maxLtv = unlessZero(data["maxLtv"].toInt32(), NO_LIMIT);
    minCash = data["minCash"].toInt32();
    maxCash = unlessZero(data["maxCash"].toInt32(), NO_LIMIT);
    lastPayment = data["lastPayment"].toInt32();
    lastVisit = data["lastVisit"].toInt32();
    roundLossCount = data["roundLossCount"].toInt32();
}

OfferItem* OfferItem::parseRewards(const Value& raw)
{
    if (!raw.isPresent())
        return this;
    rewards_.clear();
    for (const Value& pack : raw.values()) {
        rewards_.push_back(make<OfferItemsPack>(this, rewards_.size()));
        rewards_.back()->parse(pack);
    }
    return this;
}

OfferItem* OfferItem::ownerOf(const OfferStoreItem& item)
{
    const OfferItemsPack* pack = packOf(item);
    return pack ? pack->offerItem() : dynamic_cast<OfferItem*>(item.data.get());
}

OfferItemsPack* OfferItem::packOf(const OfferStoreItem& item)
{
    return dynamic_cast<OfferItemsPack*>(item.data.get());
}

double OfferItem::combinedSalePercents() const
{
    double highest = 0;
    for (const OfferItemsPack* pack : rewards_)
        if (pack->percent() > highest && pack->storeItem()
            && !gameManager()->offerManager()->isPackBought(*pack))
            highest = pack->percent();
    return highest > 0 ? highest : salePercents_;
}

std::vector<Ref<CommodityItem>> OfferItem::getCommoditiesRewards(const OfferItemsPack* boughtPack) const
{
    std::vector<Ref<CommodityItem>> items;
    for (const OfferItemsPack* pack : rewards_)
        if (!boughtPack || pack == boughtPack || !pack->storeItem())
            std::ranges::copy(pack->items(), std::back_inserter(items));
    return items;
}

AtlasAsset* OfferItem::atlasAsset()
{
    return AtlasAsset::ScratchCardAtlas();
}

ImageAsset* OfferItem::imageAsset()
{
    if (!imageAsset_ && !image.empty())
        imageAsset_ = make<ImageAsset>(image);
    return imageAsset_;
}

MovieClipAsset* OfferItem::animationAsset()
{
    if (!animationAsset_ && !animation.empty() && animation != "none")
        animationAsset_ = make<MovieClipAsset>(animation);
    return animationAsset_;
}

ImageAsset* OfferItem::iconImageAsset()
{
    if (!iconImageAsset_ && !customIcon.empty())
        iconImageAsset_ = make<ImageAsset>(customIcon);
    return iconImageAsset_;
}

Texture OfferItem::iconTexture()
{
    return iconImageAsset() ? iconImageAsset()->texture() : Texture();
}

std::vector<IAsset*> OfferItem::missingResources()
{
    std::vector<IAsset*> assets{atlasAsset(), imageAsset(), animationAsset()};
    std::erase_if(assets, [](const IAsset* asset) { return !asset || asset->loaded(); });
    return assets;
}

bool OfferItem::isResoursesLoaded()
{
    return missingResources().empty();
}

void OfferItem::loadResources(Callback<> onComplete)
{
    onResourcesLoaded_ = std::move(onComplete);
    for (IAsset* asset : missingResources())
        asset->load({this, &OfferItem::onResourceLoaded}, {this, &OfferItem::finishLoading});
}

void OfferItem::onResourceLoaded()
{
    if (isResoursesLoaded())
        finishLoading();
}

void OfferItem::finishLoading()
{
    std::exchange(onResourcesLoaded_, nullptr)();
}

std::string OfferItem::toString() const
{
    using Fields = std::vector<Value::Member>;
    const auto time = hoursMinutesSeconds;
    const Price& price = storeItem_->priceObject();
    std::string text = id + " " + type + " " + title;
    for (const Fields& line :
        {Fields{{"order", order}, {"start", time(start)}, {"finish", time(finish)},
             {"duration", time(duration)}, {"cooldown", time(cooldown)},
             {"lastOfferTimeout", time(lastOfferTimeout)}, {"cooldownOnPurchase", time(cooldownOnPurchase)}},
            Fields{{"image", image}, {"animation", animation}, {"oldPrice", oldPrice},
                {"salePercents", salePercents_}, {"purchaseMaxCount", purchaseMaxCount},
                {"showsAmount", showsAmount}, {"showTimer", showTimer}, {"showTotalDialog", showTotalDialog}},
            Fields{{"price", price.price}, {"isFree", price.isFree}, {"storeItemId", storeItem_->itemId()}},
            Fields{{"minLevel", minLevel}, {"maxLevel", maxLevel}, {"minLtv", minLtv}, {"maxLtv", maxLtv},
                {"minCash", minCash}, {"maxCash", maxCash}, {"lastPayment", lastPayment},
                {"lastVisit", lastVisit}, {"userIds", Value::list({userIds.begin(), userIds.end()})},
                {"roundLossCount", roundLossCount}}}) {
        const char* separator = "\n";
        for (const auto& [name, value] : line)
            text += std::exchange(separator, ", ") + name + ": " + value.toText();
    }
    return text;
}
