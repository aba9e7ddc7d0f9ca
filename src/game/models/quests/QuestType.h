// The three quest types. The player has at most one active quest of each.
#pragma once

struct QuestType {
    static constexpr const char* DAILY_QUEST = "dailyQuest";
    static constexpr const char* EVENT_QUEST = "eventQuest";
    static constexpr const char* BONUS_QUEST = "bonusQuest";

    static constexpr std::array allTypes{DAILY_QUEST, EVENT_QUEST, BONUS_QUEST};
    /// In the order of the cards on the quests screen.
    static constexpr std::array slotTypes{EVENT_QUEST, DAILY_QUEST, BONUS_QUEST};

    /// Returns all types except this one.
    static std::vector<std::string> getTypes(std::string_view excludeType)
    {
        std::vector<std::string> types(allTypes.begin(), allTypes.end());
        std::erase(types, excludeType);
        return types;
    }
};
