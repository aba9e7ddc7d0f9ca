// The skip prices and limits of one quest type, with its running counters.
#pragma once

struct QuestTypeSettings {
    QuestTypeSettings() = default;
    explicit QuestTypeSettings(const protocol::QuestSettingsMessage& message);

    /// The cash price of the next skip.
    std::int32_t getPrice() const;

    std::string type;
    std::int32_t skipMinPrice = 0;
    std::int32_t skipMaxPrice = 0;
    std::int32_t skipPriceStep = 0;
    /// How many quests the player can claim in a period, which for the daily quest ends with the quest's time
    /// or the tournament. 0 means no limit.
    std::int32_t maxQuestsPerPeriod = 0;
    /// Whether each new quest is drawn from all quests. If false, quests that the player has had are left out
    /// until there are no others.
    bool randomObjectiveSelect = false;

    /// The step of the skip price, which rises with each skip and falls back to 0 after a claim or an expiry.
    std::int32_t tier = 0;
    /// The number of quests claimed in the current period.
    std::int32_t passedQuestsCount = 0;
};
