#include "game/features/rewards/ItemViewHelper.h"

#include "game/assets/AtlasAsset.h"
#include "game/assets/MovieClipAsset.h"
#include "game/models/ModelTest.h"
#include "game/models/economy/CommodityItem.h"
#include "game/models/skinning/SkinningData.h"
#include "testing/GameViewTest.h"
#include "testing/findView.h"
#include "testing/loadFromPack.h"

namespace {

TEST(ItemViewHelperTest, eachRewardTypeHasItsOwnView)
{
    device = Device();
    loadFromPack({AtlasAsset::CommonAtlas(), AtlasAsset::ScratchCardAtlas(), MovieClipAsset::PackBase()});
    gameManager()->skinningData()->deserializeStaticData(read<protocol::StaticDataMessage>(R"(
        customDaubIcons { id: 1 uid: "red" setId: 5 rarity: 3 imageUrl: "classic_red" }
        customCards { id: 1 uid: "blue" setId: 5 rarity: 1 imageUrl: "classic_blue" }
        customizationSets { id: 5 name: "Pair" })"));
    struct Case {
        const char *type, *subType;
        int quantity;
        const char* label;
        const char* texture; // in the common or scratch card atlas; null for composite views
    };
    const std::vector<Case> cases{
        {"cash", "", 50, "50", "store/cash_icons/icon2"},
        {"cash", "", 51, "51", "store/cash_icons/icon3"},
        {"cash", "", 500, "500", "offers/cash_bag"},
        {"cash", "", 5000, "5000", "store/cash_icons/icon6"},
        {"powerup", "instabingo", 2, "x", "powerup/icons/instabingo"},
        {"powerup_card", "rarityRare", 2, "x", "cards/energy_orange"},
        {"collection", "", 1, "x", "offers/card_collection"},
        {"customizer", "3", 1, "x", "offers/card_customizer"},
        {"customizer", "unknown", 1, "x", "offers/card_customizer"},
        {"customizer_set", "7", 1, "x", "offers/card_random_voiceover"},
        {"quasirandom_voiceover", "", 1, "x", "offers/card_random_voiceover"},
        {"customizer", "red", 1, "x", nullptr},
        {"customizer_set", "5", 1, "", nullptr},
        {"chest", "4", 1, "", nullptr},
        {"dust", "", 9, "x", nullptr},
    };
    for (const auto& [type, subType, quantity, text, texture] : cases) {
        auto label = make<XTextField>(100, 30, XTextFieldStyle::getWalrus(20), "x");
        const auto item = CommodityItem::create(parseCommodityType(type), subType, quantity);
        const auto view = ItemViewHelper::getQuestRewardView(item, label);
        ASSERT_TRUE(view) << type << " " << subType;
        EXPECT_EQ(label->text(), text) << type << " " << subType;
        const auto* image = dynamic_cast<const Image*>(view.get());
        ASSERT_EQ(bool(image), bool(texture)) << type << " " << subType;
        if (texture) {
            const AtlasAsset* atlas = AtlasAsset::CommonAtlas()->hasTexture(texture)
                ? AtlasAsset::CommonAtlas()
                : AtlasAsset::ScratchCardAtlas();
            EXPECT_EQ(image->texture(), atlas->getTexture(texture)) << type << " " << subType;
        }
    }
    const auto freeSpins = CommodityItem::create(CommodityType::SLOT_FREE_SPINS, "", 1);
    for (const CommodityItem* item : {static_cast<CommodityItem*>(nullptr), freeSpins.get()})
        EXPECT_EQ(ItemViewHelper::getQuestRewardView(item, nullptr).get(), nullptr);
}

}
