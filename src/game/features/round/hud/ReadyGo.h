// Calls the player to the round: "ready", then "go", over the darkened cards.
#pragma once
#include "runtime/display/Image.h"

class Quad;

/// Leaves by itself.
class ReadyGo : public View {
public:
    ReadyGo();

    void show(View* container, double delay = 0);

private:
    void shout(Image* word, const std::string& voice, double delay, double growTime, double restTime);
    void fadeAway();

    Ref<Quad> quad_;
    Ref<Image> ready_, go_;
};
