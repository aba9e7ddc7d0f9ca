// The "ready, go" intro, shown over the dimmed cards at the start of a round.
#pragma once
#include "runtime/display/Image.h"

class Quad;

/// Removes itself when finished.
class ReadyGo : public View {
public:
    ReadyGo();

    /// Adds this view to the container and starts the animation after `delay` seconds.
    void show(View* container, double delay = 0);

private:
    void animateWord(Image* word, const std::string& voice, double delay, double growTime, double settleTime);
    void fadeOut();

    Ref<Quad> quad_; // dims the cards
    Ref<Image> ready_, go_;
};
