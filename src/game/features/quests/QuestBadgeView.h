// The quests button in the lobby, drawn as a tablet. It shows the number of quests that can be claimed and
// opens the quests screen.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/View.h"

class AlertSignView;
class AnimationContainer;

/// Starts hidden. Delays are in seconds.
class QuestBadgeView : public View {
public:
    QuestBadgeView();
    ~QuestBadgeView() override;

    /// On a badge that is already shown, only refreshes the alert sign.
    void show(double delay);
    void hide(double delay);
    /// Whether the tablet is fully shown and can pulse.
    bool isReadyForJumping() const;
    /// The height of the fully shown tablet, regardless of the current animation frame.
    double height() const override;

private:
    void playTablet(double delay, bool reverse);
    void setAlertSign(const std::string& text, double delay);
    void onQuestComplete();
    void pulse(std::int32_t count);

    Ref<AnimationContainer> tablet_;
    Weak<AlertSignView> alertSign_;
    bool isShowing_ = false;
    ClockId pendingPlay_ = 0;
};
