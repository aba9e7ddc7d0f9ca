// The skip prices and limits of one quest type, with its running counters.
#pragma once

struct QuestTypeSettings {
    QuestTypeSettings() = default;
    explicit QuestTypeSettings(const protocol::QuestSettingsMessage& message);

    /// The cash price of the next skip.
    std::int32_t getPrice() const;

    std::string type; // one of the QuestType constants, such as "dailyQuest"
    std::int32_t skipMinPrice = 0;
    std::int32_t skipMaxPrice = 0;
    std::int32_t skipPriceStep = 0;
    /// The player gets no more quests of this type once `passedQuestsCount` has reached this limit. 0 means no limit.
    std::int32_t maxQuestsPerPeriod = 0;
    /// Whether each new quest is drawn from all quests. If false, quests that the player has had are left out
    /// until there are no others.
    bool randomObjectiveSelect = false;

    /// The next skip costs `skipMinPrice` plus `tier` times `skipPriceStep`, but at most `skipMaxPrice`. Each skip adds
    /// 1 to `tier`. A claimed or expired quest resets it to 0.
    std::int32_t tier = 0;
    /// The number of claimed quests, counted only if there is a limit. For daily quests it returns to 0 when a quest
    /// expires and when a tournament ends. For the other types it never does.
    std::int32_t passedQuestsCount = 0;
};
