// A quest template and, while it is active, its progress. Each objective kind derives from it.
#pragma once
#include "game/models/quests/IQuestItem.h"
#include "game/models/quests/QuestOptions.h"
#include "runtime/core/EventDispatcher.h"

struct QuestStyle;
struct QuestTypeSettings;

/// All times are whole seconds of the server clock.
class QuestBase : public EventDispatcher, public IQuestItem {
public:
    /// Dispatched after every updateProgress().
    static constexpr EventType<> CHANGE{"change"};

    /// Why the quest left the active list; selects the exit animation of the quest's card (its renderer).
    enum class RendererAction { none, expired, claimed, skipped };

    /// An inclusive range for a player statistic, such as the level. -1 means no limit on that side.
    struct Bounds {
        bool contains(std::int64_t value) const
        {
            return (min == -1 || value >= min) && (max == -1 || value <= max);
        }

        std::int32_t min = -1, max = -1;
    };

    /// The players who can get the quest.
    struct Requirements {
        Bounds level;
        Bounds ltv; // lifetime value: what the player has spent in real money
        Bounds cash, powerups;
    };

    // The template

    void deserialize(const protocol::QuestDataMessage& item);
    std::int32_t id() const override { return id_; }
    /// A QuestType: daily, event or bonus quest.
    const std::string& type() const override { return type_; }
    /// What the player has to do, as a constant of QuestObjective.
    const std::string& objectiveType() const { return objectiveType_; }
    /// Returns a fixed placeholder. Quest cards display targetString() instead.
    std::string getDescription() const { return "Unknown"; }
    /// A number from the server that the client does not use. Unrelated to the tier in QuestTypeSettings.
    std::uint32_t tier() const { return tier_; }
    std::int32_t goal() const { return goal_; }
    const QuestOptions& options() const { return options_; }
    const CommodityItem* reward() const override { return reward_; }
    /// Whether a dialog shows the reward after it was claimed.
    bool showTotalDialog() const { return showTotalDialog_; }
    /// The relative probability of this quest when a new one is drawn.
    std::int32_t weight() const { return weight_; }
    bool enabled() const { return enabled_; }
    /// Whether this is the first quest of every new player. A special weight marks it.
    bool isTutor() const { return weight_ == TUTOR_WEIGHT; }
    /// Marks a template that developers use for testing. The developer tools list it separately.
    bool isDebug() const { return isDebug_; }
    void setIsDebug(bool debug) { isDebug_ = debug; }
    const Requirements& requirements() const { return requirements_; }
    /// The oldest client version that can get the quest, as a number from AbsoluteVersion::fromString().
    double minClientVersion() const { return minClientVersion_; }
    /// False if the quest could never be completed or rewarded.
    bool isPlayable() const;

    // Progress

    std::int32_t getProgress() const override { return progress_; }
    /// The part of the progress that is already earned but not yet shown on the quest's card.
    std::int32_t reservedProgress() const { return reservedProgress_; }
    void cleanReservedProgress() { reservedProgress_ = 0; }
    /// Adds `value` to the progress, which may exceed the goal. With `updateReserved`, also adds it to
    /// reservedProgress(), so that the quest's card shows it only later.
    void updateProgress(std::int32_t value, bool updateReserved = true);
    /// With `considerReservedProgress`, only the progress that was already shown counts.
    bool isCompleted(bool considerReservedProgress = false) const;

    // Time

    /// 0 if the quest was never started.
    std::int64_t timeStart() const { return timeStart_; }
    void setTimeStart(std::int64_t time) { timeStart_ = time; }
    std::int64_t duration() const { return duration_; }
    void setDuration(std::int64_t seconds) { duration_ = seconds; }
    std::int64_t timeEnd() const { return timeStart_ + duration_; }
    bool expired() const;
    /// Seconds since the quest started.
    std::int32_t currentDuration() const override;
    /// Seconds until the quest expires; never negative.
    std::int32_t currrentTimeout() const override;

    // State of one activation

    /// The price of skipping the quest, in cash.
    std::int32_t skipPrice() const override;
    QuestTypeSettings& getQuestTypeSettings() const;
    /// The colour scheme of the quest's card. Null until QuestModel assigns one.
    const QuestStyle* style() const { return style_; }
    void setStyle(const QuestStyle* style) { style_ = style; }
    /// Returns the description of the objective for the quest's card, as text with markup.
    std::string targetString() const;

    bool rewardClaimed() const { return rewardClaimed_; }
    void setRewardClaimed(bool claimed) { rewardClaimed_ = claimed; }
    bool skipped() const { return skipped_; }
    void setSkipped(bool skipped) { skipped_ = skipped; }
    /// Whether QuestModel has already reported the expiry of this quest, which is still in the list.
    bool expiryHandled() const { return expiryHandled_; }
    void setExpiryHandled(bool handled) { expiryHandled_ = handled; }
    /// Survives reset(), because the same template may be activated again before the screen reacts.
    RendererAction rendererAction() const { return rendererAction_; }
    void setRendererAction(RendererAction action) { rendererAction_ = action; }

    /// Clears the progress and state, so that the template can be activated again.
    void reset();
    /// Returns the state to save, including the skip and claim counters of the quest's QuestTypeSettings.
    Value serializeSavedState() const;
    void deserializeSavedState(const Value& record);

protected:
    /// False if no event of real play can advance the objective.
    virtual bool canProgress() const { return true; }

private:
    static constexpr std::int32_t TUTOR_WEIGHT = 666666666;

    std::int32_t id_ = 0;
    std::string type_, objectiveType_;
    std::uint32_t tier_ = 0;
    std::int32_t goal_ = 0;
    QuestOptions options_;
    Ref<CommodityItem> reward_;
    bool showTotalDialog_ = false;
    std::int32_t weight_ = 0;
    bool enabled_ = false;
    bool isDebug_ = false;
    Requirements requirements_;
    double minClientVersion_ = 0;

    std::int32_t progress_ = 0;
    std::int32_t reservedProgress_ = 0;
    std::int64_t timeStart_ = 0;
    std::int64_t duration_ = 0;
    const QuestStyle* style_ = nullptr;
    RendererAction rendererAction_ = RendererAction::none;
    bool rewardClaimed_ = false;
    bool skipped_ = false;
    bool expiryHandled_ = false;
    bool completionEventSent_ = false; // the analytics event
};
