// The lobby's quests button, drawn as a board with a ribbon. It shows the number of quests whose rewards can
// be claimed, and opens the quests screen.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/View.h"

class AlertSignView;
class AnimationContainer;
class QuestsScreen;

/// Starts hidden. Delays are in seconds.
class QuestBadgeView : public View {
public:
    QuestBadgeView();
    ~QuestBadgeView() override;

    /// Animates the button in. If it is already shown, only refreshes the number.
    void show(double delay);
    void hide(double delay);
    /// Whether the button is fully shown, so that it can jump (pulse) to announce new progress.
    bool isReadyForJumping() const;
    /// The height of the fully shown button, regardless of the current animation frame.
    double height() const override;

private:
    void openQuests();
    void playBoard(double delay, bool reverse);
    void setAlertSign(const std::string& text, double delay);
    void onQuestComplete();
    /// Makes the button jump `count` times.
    void pulse(std::int32_t count);

    Ref<AnimationContainer> board_;
    Weak<AlertSignView> alertSign_; // shows the number, or "!" if a quest has expired
    Weak<QuestsScreen> questsScreen_; // opened or queued last
    bool isShowing_ = false;
    ClockId pendingPlay_ = 0;
};
