// The particle effect played when a number is daubed. Each dauber uses one of six types.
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
    /// Particle systems that .pex files describe.
    static constexpr const char* CUSTOM_FF_PARTICLES = "custom_ff_particles";

    static constexpr std::array typesList{
        EXPLOSION, EXPLOSION_WAVE, EXPLOSION_WAVE_INSIDE, VOLUME_SPARKLING, WHIRLPOOL, CUSTOM_FF_PARTICLES};

    /// Shows the effect of the player's selected dauber. `x2` selects the dauber's textures for cards with an active x2
    /// power-up.
    static void showCurrent(View* container, bool x2, double x = 0, double y = 0);

    struct Options {
        std::vector<Color> colors = {}; // each particle is tinted with a random one
        std::function<Ref<MirvoParticleItem>()> getParticlesFunction = {}; // creates each particle, if set
        std::vector<std::string> settings = {}; // for the custom type: the text of a .pex file per texture
        bool callPlay = true; // if false, the caller starts the effect with play()
    };

    /// Adds an effect with these textures of the atlas to the container. Returns null for an unknown type.
    static View* show(View* container, AtlasAsset* atlas, const std::vector<std::string>& textures,
        std::string_view type, double x, double y, const Options& options);
    /// These accept only views returned by show().
    static void play(View* view);
    static void stop(View* view);
    /// Returns the type that follows `type` in typesList. If `type` is the last or unknown, returns the first.
    static const char* getNextEffectType(std::string_view type);
};
