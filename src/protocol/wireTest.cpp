/*
 * Checks the wire format byte by byte, with hex strings as input and expected output. bytes() and
 * hex() convert between the two forms, encoded() and decoded() combine them with encode() and
 * decode(), and errorOf() turns a WireError into text that can be compared. A randomized test
 * compares the results with libprotobuf's, and the last tests cover logText() and the framing. In
 * the hex strings a tag is the field number times 8 plus the wire type, so 18 is field 3 as a
 * varint.
 */
#include "protocol/frames.h"
#include "protocol/logText.h"
#include "runtime/core/numbers.h"
#include "testing/anyMessage.h"

using namespace protocol;

namespace {

std::string bytes(std::string_view hex)
{
    std::string bytes;
    // Each step covers two digits and one separator, so the pairs must be exactly one character
    // apart.
    for (std::size_t i = 0; i < hex.size(); i += 3)
        bytes += char(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

std::string hex(std::string_view bytes)
{
    std::string text;
    // The bytes must be unsigned here: a negative char would be printed with more than two digits
    // and truncated.
    for (const unsigned char byte : bytes) {
        std::array<char, 4> digits;
        std::snprintf(digits.data(), digits.size(), "%s%02X", text.empty() ? "" : " ", byte);
        text += digits.data();
    }
    return text;
}

// A lambda does not let the compiler deduce `Message`, so callers have to name it.
template <class Message>
std::string encoded(std::function<void(Message&)> fill)
{
    Message message;
    fill(message);
    return hex(encode(message));
}

template <class Message>
Message decoded(std::string_view hex)
{
    Message message;
    decode(bytes(hex), message);
    return message;
}

// Returns the text of the WireError, or "no error". Other exceptions pass through and fail the
// test.
template <class Act>
std::string errorOf(Act act)
{
    try {
        act();
        return "no error";
    } catch (const WireError& error) {
        return error.what();
    }
}

TEST(WireTest, encodesTheExpectedBytes)
{
    EXPECT_EQ(encoded<CommodityItemMessage>([](auto&) { }), "08 00 10 00")
        << "unset required numbers are written too";
    // Presence decides, not the value: a field set to 0 is written, and after clear_powerup_type()
    // it is not.
    EXPECT_EQ(
        encoded<CommodityItemMessage>([](auto& item) { item.set_powerup_type(0); }), "08 00 10 00 18 00");
    EXPECT_EQ(encoded<CommodityItemMessage>([](auto& item) {
        item.set_powerup_type(0);
        item.clear_powerup_type();
    }),
        "08 00 10 00");
    // 2^32 is 16 << 28, so four empty groups of seven bits (80) precede the 10.
    EXPECT_EQ(
        encoded<ChestSlotMessage>([](auto& slot) { slot.set_open_time_millis(toUint64(4294967296.0)); }),
        "08 00 10 00 18 80 80 80 80 10");
    // 300 is 2 * 128 + 44, which gives AC 02. Each element has its own tag 08.
    EXPECT_EQ(encoded<ClaimEventPrizeMessage>([](auto& claim) {
        claim.add_event_id(1);
        claim.add_event_id(300);
    }),
        "08 01 08 AC 02")
        << "lists of numbers are never packed";
    // A negative number is written as a 64-bit value, which takes ten bytes.
    EXPECT_EQ(encoded<ChestSlotMessage>([](auto& slot) { slot.set_seed(-1); }),
        "08 00 10 FF FF FF FF FF FF FF FF FF 01");
    // The request id is field 54 (tag B0 03) and the version field 51 (98 03), so sorting by
    // number would swap them.
    EXPECT_EQ(encoded<BaseMessage>([](auto& envelope) {
        envelope.set_protocol_version(1);
        envelope.set_requestid(1);
    }),
        "B0 03 01 98 03 01")
        << "fields are written in declaration order";
    // 28 00 is an unset required number in field 5; 32 00 is field 6 with length 0.
    EXPECT_EQ(encoded<SignInMessage>([](auto& request) { request.set_device_id(""); }), "28 00 32 00")
        << "an empty string is written";
    EXPECT_EQ(encoded<LiveEventInfoMessage>([](auto&) { }), "");
}

TEST(WireTest, encodeRejectsMissingRequiredMessages)
{
    BaseMessage envelope;
    // Accessing the mutable reply makes it present although it is empty, so encode() descends into
    // it.
    envelope.mutable_sign_in_ok_message();
    EXPECT_EQ(errorOf([&] { encode(envelope); }), "SignInOkMessage.player is not set");
}

TEST(WireTest, roundTrips)
{
    // The message argument selects the type; its content is replaced by decode().
    const auto roundTrip = []<class Message>(Message message, const char* hexBytes) {
        decode(bytes(hexBytes), message);
        return hex(encode(message));
    };
    EXPECT_EQ(roundTrip(ClaimEventPrizeMessage(), "0A 03 01 AC 02"), "08 01 08 AC 02") << "packed numbers";
    EXPECT_EQ(roundTrip(ClaimEventPrizeMessage(), "08 01 0A 01 02"), "08 01 08 02");
    // 1A 03 starts three packed numbers for field 3, and 18 0B adds a single one. The zeros for
    // fields 1 and 2 are unset required numbers.
    EXPECT_EQ(roundTrip(BingoMessage(), "1A 03 05 07 09 18 0B"), "08 00 10 00 18 05 18 07 18 09 18 0B")
        << "packed and single numbers mixed";
    // Field 7 is unknown, so it may occur twice. Both values move behind the known fields and keep
    // their order.
    EXPECT_EQ(roundTrip(CommodityItemMessage(), "38 00 08 00 10 00 38 05"), "08 00 10 00 38 00 38 05")
        << "unknown fields";
    EXPECT_EQ(roundTrip(BaseMessage(), "98 06 05 98 03 01"), "98 03 01 98 06 05");
    EXPECT_EQ(roundTrip(ErrorMessage(), "08 2A"), "08 2A") << "an unknown error code";
    EXPECT_EQ(roundTrip(ChestSlotMessage(), "08 00 10 FF FF FF FF FF FF FF FF FF 01"),
        "08 00 10 FF FF FF FF FF FF FF FF FF 01")
        << "a negative number";
    // 85 80 80 80 10 is 2^32 + 5, of which the 32-bit field keeps 5.
    EXPECT_EQ(roundTrip(CommodityItemMessage(), "08 00 10 85 80 80 80 10"), "08 00 10 05")
        << "the low 32 bits of a longer number";
    EXPECT_EQ(roundTrip(LiveEventInfoMessage(), "08 01 12 01 41"), "08 01 12 01 41");
}

/// Returns all message types, including nested ones.
std::vector<const google::protobuf::Descriptor*> messageTypes()
{
    const auto& file = *BaseMessage::descriptor()->file();
    std::vector<const google::protobuf::Descriptor*> types;
    for (int i = 0; i < file.message_type_count(); ++i) {
        types.push_back(file.message_type(i));
        for (int k = 0; k < types.back()->nested_type_count(); ++k)
            types.push_back(file.message_type(i)->nested_type(k));
    }
    return types;
}

TEST(WireTest, matchesLibprotobufForEveryMessage)
{
    const auto types = messageTypes();
    EXPECT_GE(types.size(), 116);
    // The default seed is fixed, so a failure can be reproduced by running the test again.
    std::mt19937_64 random;
    for (const auto* type : types)
        for (int listLength = 0; listLength < 3; ++listLength) {
            SCOPED_TRACE(type->full_name());
            // Creates an empty message of a type that is known only at run time. New() passes
            // ownership to the caller.
            const auto make = [factory = google::protobuf::MessageFactory::generated_factory(), type] {
                return std::unique_ptr<google::protobuf::Message>(factory->GetPrototype(type)->New());
            };
            const auto ours = make(), theirs = make(), again = make();
            decode(anyMessage(*type, random, listLength), *ours);
            // Both sides are serialized by libprotobuf, so this compares the content and not the
            // field order. A required number missing from the random input would make them differ,
            // because encode() adds it.
            ASSERT_TRUE(theirs->ParseFromString(encode(*ours)));
            EXPECT_EQ(theirs->SerializeAsString(), ours->SerializeAsString());
            // The opposite direction: decode() reads fields sorted by number, and encode() must
            // restore the declaration order.
            decode(theirs->SerializeAsString(), *again);
            EXPECT_EQ(encode(*again), encode(*ours));
        }
}

TEST(WireTest, decodeToleratesMissingFields)
{
    const auto item = decoded<CommodityItemMessage>("");
    EXPECT_EQ(item.type(), 0);
    EXPECT_FALSE(item.has_powerup_type());
    // The weight's default value is NaN, so an unset weight can be told from 0.
    EXPECT_TRUE(std::isnan(decoded<ChestDropWeightMessage>("").weight()));
    EXPECT_EQ(decoded<PlayerMessage>("").gender(), 0);
}

TEST(WireTest, decodeErrorsGiveTheReason)
{
    const auto errorFor = []<class Message>(Message message, const char* hexBytes) {
        return errorOf([&] { decode(bytes(hexBytes), message); });
    };
    EXPECT_EQ(errorFor(CommodityItemMessage(), "08 00 18 00 18 01"),
        "Bad data format: CommodityItemMessage.powerupType cannot be set twice.");
    EXPECT_EQ(errorFor(CommodityItemMessage(), "18 00 98 80 80 80 10 01"),
        "Bad data format: CommodityItemMessage.powerupType cannot be set twice.")
        << "the same field number in a longer tag";
    EXPECT_EQ(errorFor(TournamentPlaceRewardDataMessage(), "28 01 28 01"),
        "Bad data format: TournamentPlaceRewardDataMessage.__to cannot be set twice.");
    // libprotobuf would merge the two nested messages without an error.
    EXPECT_EQ(errorFor(BaseMessage(), "12 02 08 05 12 02 08 06"),
        "Bad data format: BaseMessage.ballMessage cannot be set twice.");
    EXPECT_EQ(errorFor(BaseMessage(), "98 03 01 98 03 01"),
        "Bad data format: BaseMessage.protocolVersion cannot be set twice.");
    // The low three bits of the first byte are the wire type: 3 and 4 mark groups, 6 and 7 are
    // undefined.
    for (const char* hexBytes : {"3B 3C", "3C", "3E", "3F"})
        EXPECT_EQ(errorFor(CommodityItemMessage(), hexBytes),
            "Invalid wire type: " + std::to_string(bytes(hexBytes)[0] & 7));
    EXPECT_EQ(errorFor(CommodityItemMessage(), "0A 00"), "Invalid wire type: 2")
        << "a string for a number field";
    EXPECT_EQ(errorFor(BaseMessage(), "12 7F 08"), "Invalid message length: 127");
    // The nested message is one byte long, which covers the tag 08 but not its number 05.
    EXPECT_EQ(errorFor(BaseMessage(), "12 01 08 05"), "Invalid nested message");
    // The length 1 ends in the middle of the number AC 02.
    EXPECT_EQ(errorFor(ClaimEventPrizeMessage(), "0A 01 AC 02"), "Invalid packed repeated data");
    EXPECT_EQ(errorFor(CommodityItemMessage(), "08"), "Incomplete number");
    // 15 is field 2 as a 32-bit value, but only two of its four bytes follow.
    EXPECT_EQ(errorFor(ChestDropWeightMessage(), "15 00 00"), "End of data");
}

TEST(WireTest, decodeLimitsTheNumberOfMessages)
{
    std::string flood;
    // Each message takes three bytes: the tag AA 02 of field 37 and the length 0. The loop adds
    // four times as many as decode() accepts.
    for (int i = 0; i < 1'000'000; ++i)
        flood.append("\xAA\x02\0", 3); // an empty commodity in the account
    PlayerMessage player;
    EXPECT_EQ(errorOf([&] { decode(flood, player); }), "Too many messages");
}

TEST(LogTextTest, namesConstantsAndHidesSecrets)
{
    SignInMessage request;
    request.set_pwd_hash("a1b2");
    request.set_platform(SignInMessage::FACEBOOK);
    request.set_device_id("a \"b\"");
    EXPECT_EQ(logText(request), R"(pwd_hash: "***" platform: FACEBOOK device_id: "a \"b\"")");

    BaseMessage envelope;
    envelope.mutable_round_started_message()->mutable_room()->set_room_id(3);
    EXPECT_EQ(logText(envelope),
        "round_started_message { room { room_id: 3 is_round_running: false players_count: 0 cards_count: 0 "
        "bingos_left: 0 } }")
        << "unset required numbers are sent, so they are logged";
    EXPECT_EQ(logText(envelope, 21), "round_started_message...");

    // The type does not know fields 2 to 4, so they appear as numbers. 0A 00 00 00 is
    // little-endian, hence 0x0000000a.
    EXPECT_EQ(logText(decoded<ClaimEventPrizeMessage>("08 01 08 02 10 07 1A 01 41 25 0A 00 00 00")),
        R"(event_id: 1 event_id: 2 2: 7 3: "A" 4: 0x0000000a)");
    EXPECT_EQ(errorOf([] { logText(decoded<ErrorMessage>("08 2A")); }),
        "protocol.ErrorMessage.code has no constant 42");
}

TEST(FramesTest, reassemblesChunks)
{
    // A length of 300 needs a prefix of two bytes, so chunks of one byte split the prefix as well.
    const std::string longText(300, 'x');
    const std::string stream = frame("first") + frame("") + frame(longText);
    EXPECT_EQ(hex(stream.substr(0, 3)), "05 66 69");
    // The stream has 6 + 1 + 302 = 309 bytes: 308 holds back just the last one, 7 ends exactly
    // after the second frame, and 1000 delivers everything at once.
    for (const std::size_t chunkSize : {1, 2, 7, 308, 1000}) {
        FrameReader reader;
        std::vector<std::string> frames;
        for (std::size_t at = 0; at < stream.size(); at += chunkSize) {
            reader.add(std::string_view(stream).substr(at, chunkSize));
            // One chunk can complete several frames, so next() is called until it returns nullopt.
            // An empty payload does not end the loop.
            while (auto next = reader.next())
                frames.push_back(*next);
        }
        EXPECT_EQ(frames, (std::vector<std::string>{"first", "", longText})) << "in chunks of " << chunkSize;
        EXPECT_EQ(reader.bufferedBytes(), 0);
    }
}

TEST(FramesTest, rejectsInvalidPrefixes)
{
    const auto errorFor = [](const char* hexBytes) {
        FrameReader reader;
        reader.add(bytes(hexBytes));
        return errorOf([&] { reader.next(); });
    };
    // 80 80 80 08 is 8 << 21 = 16777216, exactly the limit, so next() waits for the payload. One
    // more is refused.
    EXPECT_EQ(errorFor("80 80 80 08"), "no error") << "16 MiB may still arrive";
    EXPECT_EQ(errorFor("81 80 80 08"), "Frame too long: 16777217");
    EXPECT_EQ(errorFor("FF FF FF FF 0F"), "Frame too long: 4294967295");
    EXPECT_EQ(errorFor("80 80 80 80 80"), "Invalid frame length");
}

}
