#include "gallery/GalleryPage.h"
#include "game/assets/AtlasAsset.h"
#include "game/assets/MovieClipAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/features/chests/ChestOpenDialog.h"
#include "game/features/chests/ChestPartsView.h"
#include "game/features/chests/ChestSlotView.h"
#include "game/features/chests/ChestTakeOutDialog.h"
#include "game/features/rewards/CommodityTakeOutDialog.h"
#include "game/models/powerups/Powerup.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "testing/loadFromPack.h"
#include "testing/offlinePlayer.h"

namespace {

constexpr auto GAME = GalleryPage::Stage::game;
constexpr std::array chestTypes{
    protocol::BRONZE, protocol::SILVER, protocol::GOLD, protocol::SUPER, protocol::PREMIUM};

void prepare(GallerySheet& sheet)
{
    sheet.addBackground();
    loadFromPack({AtlasAsset::CommonAtlas(), MovieClipAsset::PackBase(), MovieClipAsset::PackCommon()});
    signInOffline();

    protocol::StaticDataMessage data;
    std::uint32_t size = 0;
    for (const int type : chestTypes) {
        auto& kind = *data.add_chest_drop();
        ++size;
        kind.set_type(type);
        kind.set_millis_to_open(size * size * 930'000);
        kind.set_open_price(size * size * 20);
        for (const std::uint32_t quantity : {size, 2 * size}) {
            kind.mutable_drops()->mutable_normal_powerups_drop()->add_weights()->set_quantity(quantity + 2);
            kind.mutable_drops()->mutable_items_drop()->add_quantity_weights()->set_quantity(quantity);
            if (size > 2)
                kind.mutable_drops()->mutable_chest_customizer_drop()->add_weights()->set_quantity(
                    quantity / 3);
        }
    }
    gameManager()->chestsData()->deserializePrizeData(data.chest_drop());
}

Ref<ChestSlotView> createSlot(int type, std::int64_t openTimestamp)
{
    const Ref<ChestData> chest = ChestData::create(type);
    chest->setOpenTimestamp(openTimestamp);
    auto slot = make<ChestSlotView>(0, chest);
    slot->setState(ChestSlotView::State::buyCards);
    return slot;
}

/// Places a view at a position of the 1280 x 720 design, fitted into the stage.
void put(GallerySheet& sheet, const Ref<View>& view, double x, double y, double scale = 1)
{
    view->setScale(scale * layoutHelper()->independentScaleFromEtalonMin());
    addAt(&sheet, view, x * gameUILayoutScale(), y * gameUILayoutScale());
}

const GalleryPage slots{"chests, slots", [](GallerySheet& sheet) {
    prepare(sheet);
    double y = 15;
    // One row each: locked, being unlocked, ready to open.
    for (const std::int64_t openTimestamp : std::array<std::int64_t, 3>{0, TimeService::serverTime(), 1}) {
        double x = 20;
        for (const int type : chestTypes) {
            put(sheet, createSlot(type, openTimestamp), x, y, 0.93);
            x += 205;
        }
        y += 238;
    }
    put(sheet, createSlot(protocol::NONE, 0), 1060, 15, 0.93);

    const auto shining = make<ChestPartsView>(protocol::SUPER);
    put(sheet, shining, 1155, 350);
    shining->showSuperChestShine();
    const auto counted = make<ChestPartsView>(protocol::GOLD);
    put(sheet, counted, 1155, 590);
    counted->setCountValueProperties(int(50 * pxScale()), int(57 * pxScale()));
    counted->setCountValue(3);
    counted->showSmokeExplosion();
}, GAME};

const GalleryPage popups{"chests, popups", [](GallerySheet& sheet) {
    prepare(sheet);
    int index = 0;
    for (const int type : chestTypes) {
        // In turn: start the unlock timer, open for cash while it runs, open a locked chest for cash.
        const int arrangement = index % 3;
        const auto slot = createSlot(type, arrangement == 1 ? TimeService::serverTime() : 0);
        put(sheet, make<ChestOpenDialog>(slot, arrangement != 0, nullptr, 0), 215 + 425 * arrangement,
            index < 3 ? 325 : 680, 0.74);
        ++index;
    }
}, GAME};

void showTakeOut(GallerySheet& sheet, int type)
{
    prepare(sheet);
    ChestData::Contents contents;
    contents.cashCards = {250};
    for (const char* rarity : Powerup::allRarities)
        contents.powerUpsPacks.push_back(ChestPowerupPack::createByRarityAndCount(rarity, 4));
    const auto chest = make<ChestData>();
    chest->fillChest(type, false, 1, 1, std::move(contents));
    const auto dialog = make<ChestTakeOutDialog>(chest);
    DialogsManager::addDialog(dialog);
    animationClock.delayedCall(2, {dialog, &ChestTakeOutDialog::close});
}

const GalleryPage bronze{
    "chests, bronze take-out", [](GallerySheet& sheet) { showTakeOut(sheet, protocol::BRONZE); }, GAME};
const GalleryPage gold{
    "chests, gold take-out", [](GallerySheet& sheet) { showTakeOut(sheet, protocol::GOLD); }, GAME};
const GalleryPage super{
    "chests, super take-out", [](GallerySheet& sheet) { showTakeOut(sheet, protocol::SUPER); }, GAME};

const GalleryPage rewards{"rewards, take-out", [](GallerySheet& sheet) {
    prepare(sheet);
    DialogsManager::addDialog(
        make<CommodityTakeOutDialog>(std::vector{CommodityItem::create(CommodityType::CASH, "", 1500),
            CommodityItem::create(CommodityType::DUST, "", 40),
            CommodityItem::create(CommodityType::POWERUP, "instabingo", 2),
            CommodityItem::create(CommodityType::POWERUP_CARD, "rarityMagic", 6),
            CommodityItem::create(CommodityType::POWERUP, "rarityRare", 3)}));
}, GAME};

}
