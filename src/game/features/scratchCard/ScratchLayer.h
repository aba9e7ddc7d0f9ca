// The foil of a scratch card. The player rubs it away, or autoScratch() does.
#pragma once
#include "game/features/scratchCard/GeometricScratchCalculator.h"
#include "game/features/scratchCard/ScratchHelper.h"
#include "runtime/controls/Control.h"

/// Listens to the touches of the whole stage, so a stroke may begin beside the foil. Dispatches TRIGGERED at
/// the first touch on the foil after a reset.
class ScratchLayer : public Control {
public:
    /// Dispatched when the foil counts as scratched off; see GeometricScratchCalculator. The rest of the foil stays
    /// visible.
    static constexpr EventType<> FINISHED{"finished"};
    static constexpr double SCRATCH_SOUND_VOLUME = 0.55;

    /// Where the player's finger is. "In bound" means on the foil or close to its edge.
    enum class State { notTouching, touchingInBound, touchingOutOfBounds };

    explicit ScratchLayer(Texture foil);

    const Texture& scratchLayerTexture() const { return foil_->texture(); }
    void setScratchLayerTexture(Texture foil);
    /// Whether the player can scratch the foil.
    bool isEnabled() const { return isEnabled_; }
    void setIsEnabled(bool enabled) { isEnabled_ = enabled; }
    State currentState() const { return currentState_; }
    /// Called by the layer itself for every touch. Other classes don't need it.
    void setCurrentState(State state);
    const GeometricScratchCalculator& calculator() const { return calculator_; }

    /// Restores the unscratched foil.
    void reset();
    /// Stops the scratching sound.
    void stopSound();
    /// Scratches a zigzag in 0.95 seconds, even if the foil is disabled, and ignores touches meanwhile.
    void autoScratch();
    /// Ends the scratching at once, whether automatic or by the player, and dispatches FINISHED.
    void finishAutoScratch();
    void dispose() override;

protected:
    void stageChanged(bool shown) override;

private:
    void createSurface();
    void onStageTouch(const Touches& touches);
    void moveTo(const Touch& touch);
    void startStroke(Point point);
    /// Returns the distance moved.
    double continueStroke(Point point);
    void stopUpdating();
    void update();
    void finish();
    void setSoundOn(bool on);

    Ref<Image> foil_; // the source, which is not on the stage
    Ref<Canvas> surface_;
    std::optional<ScratchHelper> brush_;
    GeometricScratchCalculator calculator_;
    Weak<View> listenedStage_;
    Ref<View> autoDrawXY_ = make<View>(); // never shown; its position is the moving point of autoScratch()
    std::optional<int> touchPointID_;
    Point touchLocation_;
    State currentState_ = State::notTouching;
    bool isEnabled_ = true;
    bool dispatchedFirstTouch_ = false;
    bool dispatchedFinish_ = false;
    bool soundPlaying_ = false;
    bool autoDraw_ = false; // autoScratch() is running
};
