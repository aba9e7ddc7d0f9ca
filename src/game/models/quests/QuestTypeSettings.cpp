#include "game/models/quests/QuestTypeSettings.h"

QuestTypeSettings::QuestTypeSettings(const protocol::QuestSettingsMessage& message)
    : type(message.type())
    , skipMinPrice(std::int32_t(message.skip_min_price()))
    , skipMaxPrice(std::int32_t(message.skip_max_price()))
    , skipPriceStep(std::int32_t(message.skip_price_step()))
    , maxQuestsPerPeriod(std::int32_t(message.max_quests_per_period()))
    , randomObjectiveSelect(message.random_objective_select())
{
}

std::int32_t QuestTypeSettings::getPrice() const
{
    const auto price =
        std::min<std::int64_t>(skipMaxPrice, skipMinPrice + std::int64_t(skipPriceStep) * tier);
    return std::int32_t(std::max<std::int64_t>(0, price));
}
