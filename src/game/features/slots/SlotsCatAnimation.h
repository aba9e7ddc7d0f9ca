// The animated slot machine cabinet with its cat. It plays one clip at a time and attaches the reels and the
// indicator (the text screen) to that clip's layers, so that they move with it.
#pragma once
#include "game/features/slots/SlotsAnimationState.h"
#include "runtime/display/View.h"

class AnimationContainer;
class SpeedSpinMode;

/// A theme change waits for the current clip to finish (unless it is the idle clip), then plays the old
/// theme's hide clip and the new theme's appear clip.
class SlotsCatAnimation : public View {
public:
    using State = SlotsAnimationState::State;
    using Theme = SlotsAnimationState::Type;

    /// Dispatched when the change to a requested theme has been started or queued.
    static constexpr EventType<Theme> THEME_REQUESTED{"themeRequested"};
    /// Dispatched when the new theme starts to appear.
    static constexpr EventType<Theme> THEME_CHANGED{"themeChanged"};
    /// Dispatched when the spin clip starts again without a pause.
    static constexpr EventType<> SPIN_CLIP_REPEATED{"spinClipRepeated"};

    /// Holds the first frame of the appear clip until playAppear(). `speedMode` sets the speed of the clips, and
    /// repeats the spin clip while the player taps SPIN quickly.
    SlotsCatAnimation(MovieClipAsset* asset, Theme theme, Ref<View> reels, Ref<View> indicator,
        Ref<SpeedSpinMode> speedMode);
    ~SlotsCatAnimation() override;

    State state() const { return shown_.state; }
    Theme theme() const { return shown_.type; }

    void playAppear();
    /// Plays a state of the current theme at once, replacing the current clip. Does nothing if that state is already
    /// shown. `cycleCount` is how often a win clip plays its middle section.
    void play(State state, int cycleCount = 3) { setAnimationState({state, theme()}, cycleCount); }
    /// Changes to the theme as soon as the current clip allows it.
    void requestTheme(Theme theme);
    /// Sets the frame rate of the current clip only. Each new clip starts at the frame rate of `speedMode`.
    void setFps(int fps);

    /// Set while the player holds the SPIN button down, which makes the spin clip repeat.
    bool spinHeld = false;

private:
    void setAnimationState(SlotsAnimationState requested, int cycleCount = 3);
    /// Takes the next step of a theme change: waits for the current clip, hides the old theme or shows the new one.
    void changeTheme(SlotsAnimationState requested);
    /// Starts the change to the requested theme, unless it is already shown.
    void actualizeCatType();
    void startClip(SlotsAnimationState clip);
    void startSpinClip();
    void onClipComplete();

    Ref<AnimationContainer> animation_;
    Ref<View> reels_, indicator_;
    Ref<SpeedSpinMode> speedMode_;
    SlotsAnimationState shown_;
    std::optional<SlotsAnimationState> queued_; // follows when the clip completes
    Theme requestedTheme_;
    bool clipFinished_ = false;
};
