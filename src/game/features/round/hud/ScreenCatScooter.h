// The intro of a round that starts with score power-ups on the cards: a cat rides a scooter across the screen and
// scatters score icons.
#pragma once
#include "runtime/core/Resettable.h"
#include "runtime/display/Image.h"

class AnimationContainer;
class Quad;

/// Removes itself, layer by layer, when finished.
class ScreenCatScooter : public View {
public:
    // Debug settings
    /// The time that a strip (a horizontal speed line) takes to cross the stage, in seconds.
    static inline Resettable<double> stripsTweenTime{0.4};
    static inline Resettable<double> catScooterScale{0.9};

    ScreenCatScooter();
    ~ScreenCatScooter() override;

    void show(View* container);

private:
    void openBands();
    void rideCat();
    void close();
    void removeLayer(View* layer);

    void onFrame();
    void addPlainStrip();
    void addTranslucentStrips();
    Ref<Image> takeStrip(bool translucent);

    void flyIcons();
    void flyIcon(Point from, double delay);
    void playIconSound(double delay);

    Ref<View> backLayer_, stripsLayer_, frontLayer_;
    Ref<Quad> fadeQuad_;
    std::vector<Ref<Quad>> bands_; // horizontal bands of colour across the stage, behind the cat
    Ref<AnimationContainer> cat_;
    double stageWidth_, stageHeight_;
    double stripSpeed_; // stage units per frame
    std::int64_t nextPlainStripTime_ = 0, nextTranslucentStripTime_ = 0; // milliseconds
    bool stripsFinished_ = false;
    std::vector<Ref<Image>> plainStrips_, translucentStrips_; // pools of off-screen strips
    std::vector<std::size_t> iconSounds_; // indices of the flying icons' sounds not played yet
};
