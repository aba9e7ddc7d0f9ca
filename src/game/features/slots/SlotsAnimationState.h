// Identifies a clip in the slot machine's animation bundle by theme (hell or heaven) and state (idle, spin,
// etc.).
#pragma once

class MovieClipAsset;

struct SlotsAnimationState {
    enum class Type { HELL, HEAVEN };
    enum class State { APPEAR, HIDE, IDLE, SPIN, WIN, WIN_ALTERNATIVE };
    using enum Type;
    using enum State;

    /// The first and last frame of the section that a win clip repeats.
    struct Cycle {
        int first = -1, last = -1;
    };

    // A layer's id is the name of its timeline followed by one of these.
    static constexpr const char* LAYER_REELS_ID = "_reelsContainer";
    static constexpr const char* LAYER_SCREEN_ID = "_screenContainer";

    static Cycle getCycleSettings(Type type, State state);
    /// Inserts empty layers for the reels and the indicator into all timelines. Repeated calls add nothing.
    static void prepareCustomLayers(MovieClipAsset* animationAsset);

    /// For example "hell_spin".
    std::string timelineName() const;
    bool operator==(const SlotsAnimationState&) const = default;

    State state;
    Type type;
};
