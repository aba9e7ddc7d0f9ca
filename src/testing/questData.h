// Quest templates for tests and the gallery.
#pragma once
#include <google/protobuf/text_format.h>

/// Returns the template of a quest with a goal of 5, a time limit of 100 seconds and a reward of 25 cash. `type` is a
/// constant of QuestType. `objective` names what the player has to do, such as "nDaubs". `changes` overrides fields, in
/// protobuf's text format, as in "goal: 3".
inline protocol::QuestDataMessage questTemplate(
    int id, const char* type, const char* objective, const std::string& changes = "")
{
    protocol::QuestDataMessage message;
    message.set_id(std::uint32_t(id));
    message.set_type(type);
    message.set_objectivetype(objective);
    google::protobuf::TextFormat::Parser parser;
    parser.AllowPartialMessage(true);
    if (!parser.MergeFromString(
            "goal: 5 duration: 100 rewardType: 'cash' rewardQuantity: 25 weight: 10 enabled: true " + changes,
            &message))
        throw std::runtime_error("Invalid quest template: " + changes);
    return message;
}
