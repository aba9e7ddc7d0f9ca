#include "game/net/ClientDataManager.h"

#include "runtime/storage/amf.h"

namespace {

class ClientDataManagerTest : public testing::Test {
protected:
    Ref<ClientDataManager> data = make<ClientDataManager>();
};

TEST_F(ClientDataManagerTest, savesOnlyChanges)
{
    EXPECT_EQ(data->getValue("bet", 3).toInt32(), 3);
    EXPECT_FALSE(data->getValue("bet").isPresent()) << "the default is not stored";
    data->deleteValue("bet");
    EXPECT_FALSE(data->needToFlush());

    const Value chests = Value::list({1, 2});
    data->setValue("chests", chests);
    EXPECT_TRUE(data->needToFlush());
    data->flushed();
    Value(chests).add(3);
    data->setValue("chests", chests);
    EXPECT_FALSE(data->needToFlush()) << "the list is compared by identity";
    data->setValue("chests", chests, true);
    EXPECT_TRUE(data->needToFlush());

    const auto copy = make<ClientDataManager>();
    copy->deserialize(data->clientDataByteArray());
    EXPECT_EQ(copy->getValue("chests").toText(), "1,2,3");
}

TEST_F(ClientDataManagerTest, neverOverwritesUnreadableData)
{
    const std::string good = writeAmf(Value::object({{"quests", 7}}));
    for (const std::string& bad : {good.substr(0, good.size() - 2), writeAmf("a text"), std::string("x")}) {
        data->deserialize(bad);
        data->setValue("lastSignInTime", 5);
        EXPECT_EQ(data->getValue("lastSignInTime").toInt32(), 5) << "the game goes on";
        EXPECT_FALSE(data->needToFlush());
    }
    data->deserialize(good);
    EXPECT_EQ(data->getValue("quests").toInt32(), 7);
    data->setValue("quests", 8);
    EXPECT_TRUE(data->needToFlush());
    for (const std::optional<std::string>& nothing :
        {std::optional<std::string>(), std::optional(std::string())}) {
        data->deserialize(nothing);
        EXPECT_FALSE(data->getValue("quests").isPresent());
        data->setValue("quests", 1);
        EXPECT_TRUE(data->needToFlush());
    }
}

}
