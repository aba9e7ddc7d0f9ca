// One of the four chest slots in the lobby. It looks empty, locked, unlocking or ready, depending on its chest.
#pragma once
#include "game/models/chests/ChestData.h"
#include "runtime/controls/Control.h"

class AnimationContainer;
class ChestSlotIcon;
class ChestSlotPadlock;
class ChestSlotTimer;
class FreeChestHint;
class Image;
class JumpWithHintHelper;
class XTextField;

/// Dispatches a bubbling TRIGGERED as soon as it is pressed; the event's target is the slot. Delays are in seconds.
class ChestSlotView : public Control {
public:
    // Design pixels
    static constexpr int WIDTH = 206, HEIGHT = 226;

    /// What has happened to the slot. ChestsView sets the state. A slot with a chest then plays the matching animation.
    enum class State {
        /// Nothing yet.
        init,
        /// The lobby no longer shows the cards on sale, so the row of slots is leaving the screen.
        lobby,
        /// The lobby shows the cards on sale, so the row is coming into view.
        buyCards,
        /// The chest has started to unlock.
        activate,
        /// The chest can be opened.
        ready,
        /// A newly won chest has landed in the slot.
        newAppear,
    };
    /// How the slot looks, which depends only on its chest.
    enum class Look { empty, locked, unlocking, ready };

    ChestSlotView(std::uint32_t index, ChestData* data);
    ~ChestSlotView() override;

    std::uint32_t index() const { return index_; }
    /// The model of the slot. Its type() is protocol::NONE while the slot is empty.
    ChestData* data() const { return data_; }
    void setData(ChestData* data);
    Look look() const;
    State state() const { return state_; }
    void setState(State state);
    /// Redraws the slot after its chest has been opened and removed.
    void refresh() { invalidate(DATA); }

    /// Sets the scale to which the press animation returns.
    void setBaseScale(double scale);

    /// Drops in the padlock and the unlocking time while a newly won chest is still falling into the slot.
    void forceShowPadlockAndTime(double delay);
    void showSmokeExplosion(double delay = 0);
    /// Hides the tutorial's hint to open this slot's free chest, or cancels the hint if it has not appeared yet.
    void tutorialStepHideFreeOpenChest();

protected:
    void initialize() override;
    void draw() override;
    void touched(const Touches& touches) override;
    Rect ownBounds() const override { return bounds(); }

private:
    void enterState();
    void showEmpty();
    void tweensToBuyCards();
    void tweensBackToLobby();
    void tweensActivate();
    void tweensReady();
    void tweensNewAppear();
    void onActivated();
    void onTimeUp();
    void removeAllTweens();

    void createChestIcon();
    ChestSlotPadlock* createPadlock();
    ChestSlotTimer* createTimer();
    void dismissPadlockAndTimer();
    void showOpenLabel(double time, double delay);
    void showBackgroundAnimation(const char* timeline);
    void loopUnlockingBackground();
    void showShineRaysEffect(double delay);
    void showSplash(double removeDelay);

    /// If the tutorial lets the player open this slot's chest for free, schedules tutorialStepShowFreeOpenChest().
    void tutorialTrySetFreeOpenChest();
    void tutorialStepShowFreeOpenChest();

    std::uint32_t index_;
    Ref<ChestData> data_;
    State state_ = State::init;
    Ref<JumpWithHintHelper> jumpHelper_;

    Ref<Image> background_;
    Ref<XTextField> freeSlotTextField_;
    // Each of these is null unless the current look() needs it.
    Ref<AnimationContainer> backgroundAnimation_;
    Ref<ChestSlotIcon> chestIcon_;
    Ref<ChestSlotPadlock> padlock_;
    Ref<ChestSlotTimer> timer_;
    Ref<XTextField> openLabel_;
    Ref<FreeChestHint> hint_;
};
