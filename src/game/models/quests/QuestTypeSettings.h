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
    std::int32_t maxQuestsPerPeriod = 0; // 0 is no limit
    bool randomObjectiveSelect = false; // past quests can be picked again

    std::int32_t tier = 0; // skips since the last claim or expiry
    std::int32_t passedQuestsCount = 0; // claims in the current period
};
