// Identifies one of the slot machine's animation clips: there is one for each state (idle, spin, etc.) in
// each of the two themes, hell and heaven.
#pragma once

class MovieClipAsset;

struct SlotsAnimationState {
    enum class Type { HELL, HEAVEN };
    /// WIN is for big wins, WIN_ALTERNATIVE for small ones.
    enum class State { APPEAR, HIDE, IDLE, SPIN, WIN, WIN_ALTERNATIVE };
    using enum Type;
    using enum State;

    /// The first and last frame of the section that a win clip repeats, counted from 1; -1 for the other clips.
    struct Cycle {
        int first = -1, last = -1;
    };

    // The layers of a clip that hold the reels and the LED text screen (SlotMachineIndicator). A layer's id is the
    // clip's timelineName() followed by one of these.
    static constexpr const char* LAYER_REELS_ID = "_reelsContainer";
    static constexpr const char* LAYER_SCREEN_ID = "_screenContainer";

    static Cycle getCycleSettings(Type type, State state);
    /// Adds an empty layer for the reels and one for the text screen to every clip. Repeated calls add nothing.
    static void prepareCustomLayers(MovieClipAsset* animationAsset);

    /// For example "hell_spin".
    std::string timelineName() const;
    bool operator==(const SlotsAnimationState&) const = default;

    State state;
    Type type;
};
