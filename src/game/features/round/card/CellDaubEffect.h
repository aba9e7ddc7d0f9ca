// The sparks that fly when a number is daubed. Each dauber has one of six kinds.
#pragma once
#include "runtime/display/View.h"
#include "runtime/drawing/Color.h"

class AtlasAsset;
class MirvoParticleItem;

struct CellDaubEffect {
    static constexpr const char* EXPLOSION = "explosion";
    static constexpr const char* EXPLOSION_WAVE = "explosion_wave";
    static constexpr const char* EXPLOSION_WAVE_INSIDE = "explosion_wave_inside";
    static constexpr const char* VOLUME_SPARKLING = "volume_sparkling";
    static constexpr const char* WHIRLPOOL = "whirlpool";
    /// As .pex files describe it.
    static constexpr const char* CUSTOM_FF_PARTICLES = "custom_ff_particles";

    static constexpr std::array typesList{
        EXPLOSION, EXPLOSION_WAVE, EXPLOSION_WAVE_INSIDE, VOLUME_SPARKLING, WHIRLPOOL, CUSTOM_FF_PARTICLES};

    /// Of the dauber that the player has chosen.
    static void showCurrent(View* container, bool x2, double x = 0, double y = 0);

    struct Options {
        std::vector<Color> colors = {}; // any of them tints each spark
        std::function<Ref<MirvoParticleItem>()> getParticlesFunction = {};
        std::vector<std::string> settings = {}; // of the custom kind, for each texture
        bool callPlay = true;
    };

    /// None for a kind that there is not.
    static View* show(View* container, AtlasAsset* atlas, const std::vector<std::string>& textures,
        std::string_view type, double x, double y, const Options& options);
    /// Only for what show() has made.
    static void play(View* view);
    static void stop(View* view);
    /// The first one after the last, and for a kind that there is not.
    static const char* getNextEffectType(std::string_view type);
};
