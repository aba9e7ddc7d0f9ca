// Checks that the player's server record survives a round trip through the models.
#include "game/models/ModelTest.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/scratchCard/ScratchCardModel.h"
#include "game/models/skinning/SkinningData.h"
#include "game/models/slots/SlotsModel.h"
#include "game/net/ConnectionManager.h"
#include "protocol/records.h"

#include <google/protobuf/util/message_differencer.h>

namespace {

using google::protobuf::FieldDescriptor;

// Only the server changes these fields. Updates omit them, which leaves them unchanged.
const std::set<std::string> keptByServer{"avatar", "first_name", "last_name", "nick_name", "tickets_count",
    "energy_count", "gender", "country", "lifetime", "keys_count", "platform", "facebook_id_string",
    "free_spin_timestamp", "spin_0_count", "spin_1_count", "spin_2_count", "spin_3_count", "spin_4_count",
    "last_gift_accepted_timestamp_millis", "gifts_accepted_in_session_count", "device_token",
    "first_place_count", "second_place_count", "third_place_count", "access_level"};

// Fields that the client always fills in itself, ignoring the server's values.
const std::set<std::string> newEachTime{"check_sum", "push_token", "installTrackingData", "openTrackingData"};

/// Returns a record with every field set, mostly to different values.
protocol::PlayerMessage fullRecord()
{
    auto record = read<protocol::PlayerMessage>(R"(
        account { type: 3 quantity: 4 powerup_type: 0 }
        account { type: 3 quantity: 9 powerup_type: 8 }
        account { type: 0 quantity: 1234 }
        account { type: 8 quantity: 56 }
        account { type: 9 quantity: 2 powerup_type: 9 }
        account { type: 9 quantity: 3 powerup_type: 10 }
        account { type: 9 quantity: 5 powerup_type: 11 }
        account { type: 9 quantity: 6 powerup_type: 14 }
        account { type: 1 quantity: 70 }
        items { item_id: 1 quantity: 3 owned: true }
        items { item_id: 2 quantity: 0 owned: true }
        items { item_id: 999 quantity: 8 owned: true }
        chest_slots { type: 4 seed: -77 open_time_millis: 1700000000000 }
        chest_slots { type: 0 seed: 0 }
        chest_slots { type: 3 seed: 5 }
        chest_slots { type: 1 seed: 6 open_time_millis: 1000 }
        customizationSettings {
            selectedDaubIconId: 7 selectedCardId: 8 selectedAvatarId: 9 selectedVoiceOverId: 10
            customizations { customizationId: 0 type: 1 quantity: 1 }
            customizations { customizationId: 0 type: 3 quantity: 1 }
            customizations { customizationId: 0 type: 5 quantity: 1 }
            customizations { customizationId: 7 type: 1 quantity: 2 }
            customizations { customizationId: 55 type: 4 quantity: 3 }
        }
        completed_objectives: "first" completed_objectives: "second")");
    record.set_coins_count(1234);
    const auto* reflection = record.GetReflection();
    for (int i = 0; i < record.GetDescriptor()->field_count(); ++i) {
        const FieldDescriptor* field = record.GetDescriptor()->field(i);
        if (field->is_repeated() || reflection->HasField(record, field))
            continue;
        switch (field->cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32:
            reflection->SetInt32(&record, field, 1);
            break;
        case FieldDescriptor::CPPTYPE_UINT32:
            reflection->SetUInt32(&record, field, 4'000'000'000U + std::uint32_t(i));
            break;
        case FieldDescriptor::CPPTYPE_UINT64:
            reflection->SetUInt64(&record, field, 1'700'000'000'000U + std::uint32_t(i));
            break;
        case FieldDescriptor::CPPTYPE_STRING:
            reflection->SetString(&record, field, "text " + std::to_string(i));
            break;
        default:
            ADD_FAILURE() << "no value for " << field->name();
        }
    }
    return record;
}

/// Fills the models in the same order as a sign-in.
void fillModels(const protocol::PlayerMessage& record)
{
    const auto staticData = read<protocol::StaticDataMessage>(R"(
        collection_data { collection_id: 1 pages { id: 1 items { item_id: 1 } items { item_id: 2 } items { item_id: 3 } } }
        customDaubIcons { id: 7 uid: "fox" } customCards { id: 8 uid: "moss" })");
    GameManager* models = gameManager();
    Player::setCurrent(make<Player>(record).get());
    models->collectionsData()->deserializeStaticData(staticData);
    models->collectionsData()->deserializePlayerInventory(record.items());
    models->skinningData()->deserializeStaticData(staticData);
    models->skinningData()->deserializePlayerCustomizers(record.customizationsettings());
    models->slotsModel()->deserializeStaticData(staticData);
    models->slotsModel()->deserializeBonusSpins(record.account());
    models->powerupModel()->deserializeStaticData(staticData);
    models->powerupModel()->deserializePlayerPowerups(record.account());
    models->chestsData()->deserializePrizeData(staticData.chest_drop());
    models->chestsData()->deserialize(record);
    models->scratchCardModel()->deserializeBonusScratches(record.account());
}

/// Clears all other fields, so that a failed comparison identifies this one.
protocol::PlayerMessage only(const FieldDescriptor* field, protocol::PlayerMessage record)
{
    for (int i = 0; i < record.GetDescriptor()->field_count(); ++i)
        if (record.GetDescriptor()->field(i) != field)
            record.GetReflection()->ClearField(&record, record.GetDescriptor()->field(i));
    return record;
}

class PlayerRecordTest : public ModelTest { };

TEST_F(PlayerRecordTest, survivesRoundTripUnchanged)
{
    const protocol::PlayerMessage record = fullRecord();
    for (int signIn = 1; signIn <= 2; ++signIn) {
        fillModels(record);
        const auto update = ConnectionManager::createPlayerMessageFromPlayer(*Player::current());
        for (int i = 0; i < record.GetDescriptor()->field_count(); ++i) {
            const FieldDescriptor* field = record.GetDescriptor()->field(i);
            if (newEachTime.contains(field->name()))
                continue;
            if (keptByServer.contains(field->name())) {
                EXPECT_FALSE(update.GetReflection()->HasField(update, field)) << field->name();
                continue;
            }
            google::protobuf::util::MessageDifferencer differencer;
            std::string difference;
            differencer.set_repeated_field_comparison(google::protobuf::util::MessageDifferencer::AS_SET);
            differencer.ReportDifferencesToString(&difference);
            EXPECT_TRUE(differencer.Compare(only(field, record), only(field, update))) << difference;
        }
        EXPECT_EQ(update.check_sum(), protocol::checkSum(update));
    }
}

TEST_F(PlayerRecordTest, newPlayersRecordIsComplete)
{
    fillModels(read<protocol::PlayerMessage>("player_id: 7"));
    const auto update = ConnectionManager::createPlayerMessageFromPlayer(*Player::current());
    std::string account;
    for (const auto& item : update.account())
        account += std::to_string(item.type()) + "/" + std::to_string(item.powerup_type()) + ":"
            + std::to_string(item.quantity()) + " ";
    EXPECT_EQ(account, "0/0:0 8/0:0 9/9:0 9/10:0 ");
    EXPECT_EQ(update.chest_slots_size(), 4);
    const auto& selected = update.customizationsettings();
    EXPECT_TRUE(selected.has_selectedcardid() && selected.has_selecteddaubiconid()
        && selected.has_selectedvoiceoverid() && selected.has_selectedavatarid());
    EXPECT_TRUE(update.IsInitialized()) << update.InitializationErrorString();
}

TEST_F(PlayerRecordTest, unknownFieldsAreNotSentBack)
{
    protocol::PlayerMessage record = fullRecord();
    auto* settings = record.mutable_customizationsettings();
    for (google::protobuf::Message* part :
        std::initializer_list<google::protobuf::Message*>{&record, settings,
            settings->mutable_customizations(4), record.mutable_account(8), record.mutable_items(2)})
        part->GetReflection()->MutableUnknownFields(part)->AddLengthDelimited(99, "foreign");
    fillModels(record);
    const auto update = ConnectionManager::createPlayerMessageFromPlayer(*Player::current());
    EXPECT_EQ(update.SerializePartialAsString().find("foreign"), std::string::npos);
}

}
