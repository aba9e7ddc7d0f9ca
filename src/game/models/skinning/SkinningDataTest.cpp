/*
 * Tests how a SkinSelection caches and switches skins, and how event customizers get into chests.
 * The selection tests use fake skins that stay in the loading state until the test finishes them,
 * so loads can overlap and complete in any order. The event test goes through the chest reward
 * generator with given random numbers.
 */
#include "game/models/skinning/SkinningData.h"

#include "game/core/Settings.h"
#include "game/models/ModelTest.h"
#include "game/models/chests/ChestRewardGenerator.h"
#include "game/models/skinning/SkinSelection.h"

namespace {

/// A skin whose loading is completed by the test.
class FakeSkin : public SkinBase {
public:
    void addToLoad(AssetList&) override { }
    // Only stores the callbacks, and a second call replaces them. Nothing is loaded until
    // finish().
    void load(const Callback<>& onComplete, const Callback<>& onError) override
    {
        onComplete_ = onComplete;
        onError_ = onError;
    }
    void unload() override { loaded = false; }
    bool isUsable() const override { return loaded; }
    bool loadFailed() const override { return failed_; }

    // Sets the state before it runs the callback, so that the selection already sees the result
    // there. load() must have been called before.
    void finish(bool success = true)
    {
        loaded = success;
        failed_ = !success;
        (success ? onComplete_ : onError_)();
    }

    bool loaded = false;

private:
    bool failed_ = false;
    Callback<> onComplete_, onError_;
};

class SkinSelectionTest : public ModelTest {
protected:
    SkinSelectionTest()
    {
        std::ranges::generate(skins, [] { return make<FakeSkin>(); });
    }

    /// "1" for each loaded skin.
    std::string loaded() const
    {
        std::string text;
        for (const FakeSkin* skin : skins)
            text += skin->loaded ? '1' : '0';
        return text;
    }

    // Loads and finishes in one step. Tests that need a pending load call selection->load()
    // directly.
    void load(std::size_t index, bool makeCurrent)
    {
        selection->load(skins[index], makeCurrent);
        skins[index]->finish();
    }

    std::array<Ref<FakeSkin>, 7> skins;
    Ref<FakeSkin> defaultSkin = make<FakeSkin>();
    int switches = 0;
    // Must stay below `defaultSkin` and `switches`, since members are initialized in the order of
    // their declaration. The cache holds 5 of the 7 skins.
    Ref<SkinSelection> selection = make<SkinSelection>(defaultSkin, 5, always([this] { ++switches; }));
};

TEST_F(SkinSelectionTest, cacheKeepsSelectedAndPendingSkins)
{
    load(0, true);
    selection->load(skins[1], true);
    for (std::size_t i = 2; i < skins.size(); ++i)
        load(i, false);
    // Skin 1 shows 0 because it is still loading, but it occupies a place. Together with the
    // selected skin 0 this leaves three places, so skins 2 and 3 had to go for 5 and 6.
    EXPECT_EQ(loaded(), "1000111");

    selection->clean();
    EXPECT_EQ(loaded(), "1000000");
    EXPECT_EQ(selection->selected(), skins[0].get()) << "other loads do not complete the switch";
    skins[1]->finish();
    EXPECT_EQ(selection->selected(), skins[1].get());
    EXPECT_EQ(switches, 2);
}

TEST_F(SkinSelectionTest, failedSwitchEndsOnDefaultButFailedPreviewChangesNothing)
{
    load(0, true);
    selection->load(skins[1], true);
    // This preview fails while the switch to skin 1 is pending, and must not cancel it.
    selection->load(skins[2], false);
    skins[2]->finish(false);
    skins[1]->finish();
    EXPECT_EQ(selection->selected(), skins[1].get());

    selection->load(skins[2], true);
    skins[2]->finish(false);
    // The failed switch must have made the selection load the default, whose completion then ends
    // the switch.
    defaultSkin->finish();
    EXPECT_EQ(selection->selected(), defaultSkin.get());
}

using EventDropTest = ModelTest;

TEST_F(EventDropTest, replacesLastCustomizerOfListedChestsUntilEventEnds)
{
    Settings::instance()->parseFromJSON(R"({"clientSettings": {"enabled": true,
        "eventCustomizerDropFinishTime": 1000, "eventCustomizerDropWeight": 20,
        "eventCustomizerDropTable": {"gold": ["fox", "unknown"]}}})");
    // The fox has a weight of 0, so it can only come from the event, and every ordinary drop is
    // the moss.
    gameManager()->skinningData()->deserializeStaticData(read<protocol::StaticDataMessage>(
        "customCards { id: 1 uid: 'moss' weight: 1 } customDaubIcons { id: 1 uid: 'fox' weight: 0 }"));
    const auto drops = [](int count, int chestType, double random) {
        draw({random});
        // A single quantity with all the weight fixes the number of customizers in the chest.
        const auto rules = read<protocol::ChestDropMessage>(
            "chest_customizer_drop { weights { quantity: " + std::to_string(count) + " weight: 1 } }");
        std::string uids;
        for (const ChestPrize& prize : ChestRewardGenerator::getReward(rules, 5, chestType))
            uids += std::get<Ref<CustomizerItemBase>>(prize)->uid() + " ";
        return uids;
    };

    // "No event item" has the weight 80 and the fox has 10, so random numbers above 8/9 select the fox.
    EXPECT_EQ(drops(2, protocol::GOLD, 0.88), "moss moss ");
    EXPECT_EQ(drops(2, protocol::GOLD, 0.89), "moss fox ");
    // With no customizer to replace, the event item is added.
    EXPECT_EQ(drops(0, protocol::GOLD, 0.89), "fox ");
    EXPECT_EQ(drops(1, protocol::SILVER, 0.99), "moss ");
    // Moves the time past the end of the event, so that even a high random number gives no fox.
    pass(1);
    EXPECT_EQ(drops(1, protocol::GOLD, 0.99), "moss ");
}

}
