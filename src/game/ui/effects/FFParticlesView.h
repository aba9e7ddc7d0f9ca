// A daub's sparks that fly as descriptions say: one particle system for each of its pictures, played together.
#pragma once
#include "runtime/particles/ParticleSystem.h"

class FFParticlesView : public View {
public:
    /// Each picture has the settings of its place in the list, the last ones when there are fewer; without any nothing
    /// shows. Settings are texts of .pex files. Throws std::runtime_error when one is damaged.
    FFParticlesView(const std::vector<Texture>& particlesTextures,
        const std::vector<std::string>& particleSettings, Callback<FFParticlesView*> playComplete = {});

    /// For as long as the settings say. When the last particle has gone, playComplete is called.
    void play();
    /// Living particles finish.
    void stop();
    void clear() { stop(); }

    /// Of all systems; each keeps its picture.
    void setProperties(const ParticleOptions& options);
    /// None past the end.
    ParticleSystem* getParticleSystemByIndex(std::size_t index) const;
    std::size_t particlesCount() const { return systems_.size(); }

private:
    void onSystemComplete();

    std::vector<Ref<ParticleSystem>> systems_;
    Callback<FFParticlesView*> playComplete_;
};
