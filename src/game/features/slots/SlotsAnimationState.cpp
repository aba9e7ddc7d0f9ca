/*
 * Maps a state and a theme to the name of a clip and to the frames that a win repeats. Both come
 * from one table with a row per state, which also says where the reels layer goes in each clip.
 * Layer ids start with the clip name, so hell_win gets hell_win_reelsContainer.
 */
#include "game/features/slots/SlotsAnimationState.h"

#include "game/assets/MovieClipAsset.h"

namespace {

using State = SlotsAnimationState::State;

struct StateInfo {
    State state;
    const char* suffix;
    const char* aboveReels; // id of the timeline part that covers the reels
    SlotsAnimationState::Cycle hell = {}, heaven = {};
};

constexpr const char* ABOVE_SCREEN = "103";
constexpr std::array states{
    StateInfo{State::APPEAR, "_appear", "100"},
    StateInfo{State::HIDE, "_hide", "100"},
    StateInfo{State::IDLE, "_idle", "100"},
    StateInfo{State::SPIN, "_spin", "99"},
    StateInfo{State::WIN, "_win", "99", {50, 90}, {49, 85}},
    StateInfo{State::WIN_ALTERNATIVE, "_win_alternative", "99", {49, 95}, {55, 110}},
};

const StateInfo& infoOf(State state)
{
    // There is no check for a missing row, so a new state needs one in the table.
    return *std::ranges::find(states, state, &StateInfo::state);
}

}

SlotsAnimationState::Cycle SlotsAnimationState::getCycleSettings(Type type, State state)
{
    return type == HELL ? infoOf(state).hell : infoOf(state).heaven;
}

std::string SlotsAnimationState::timelineName() const
{
    return std::string(type == HELL ? "hell" : "heaven") + infoOf(state).suffix;
}

void SlotsAnimationState::prepareCustomLayers(MovieClipAsset* animationAsset)
{
    for (const Type type : {HELL, HEAVEN})
        for (const StateInfo& info : states) {
            const std::string name = SlotsAnimationState{info.state, type}.timelineName();
            // Names without a timeline in this asset are skipped.
            if (Timeline* timeline = animationAsset->getGAFTimelineByLinkage(name)) {
                timeline->insertLayer(name + LAYER_REELS_ID, info.aboveReels);
                timeline->insertLayer(name + LAYER_SCREEN_ID, ABOVE_SCREEN);
            }
        }
}
