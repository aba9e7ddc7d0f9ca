// The particles shown when a cell is daubed: one particle system for each texture, all played together.
#pragma once
#include "runtime/particles/ParticleSystem.h"

class FFParticlesView : public View {
public:
    /// `particleSettings` holds the contents of .pex files (particle settings in XML), one for each texture. If
    /// there are fewer, the remaining textures use the last one. Without settings nothing is shown. Throws
    /// std::runtime_error for invalid settings.
    FFParticlesView(const std::vector<Texture>& particlesTextures,
        const std::vector<std::string>& particleSettings, Callback<FFParticlesView*> playComplete = {});

    /// Plays for the configured duration, and calls playComplete after the last particle has died.
    void play();
    /// Stops emitting; live particles finish.
    void stop();
    /// The same as stop().
    void clear() { stop(); }

    /// Applies the options to all systems, keeping their textures.
    void setProperties(const ParticleOptions& options);
    /// Returns null if the index is out of range.
    ParticleSystem* getParticleSystemByIndex(std::size_t index) const;
    std::size_t particlesCount() const { return systems_.size(); }

private:
    void onSystemComplete();

    std::vector<Ref<ParticleSystem>> systems_;
    Callback<FFParticlesView*> playComplete_;
};
