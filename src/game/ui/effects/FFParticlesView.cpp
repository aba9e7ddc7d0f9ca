#include "game/ui/effects/FFParticlesView.h"

#include "runtime/storage/Xml.h"

FFParticlesView::FFParticlesView(const std::vector<Texture>& particlesTextures,
    const std::vector<std::string>& particleSettings, Callback<FFParticlesView*> playComplete)
    : playComplete_(std::move(playComplete))
{
    std::vector<ParticleOptions> options;
    for (const std::string& settings : particleSettings)
        options.push_back(ParticleOptions::read(Xml::parse(settings), "the settings of a daub"));
    if (options.empty())
        return;
    for (std::size_t i = 0; i < particlesTextures.size(); ++i) {
        auto system = make<ParticleSystem>(particlesTextures[i], options[std::min(i, options.size() - 1)]);
        system->addEventListener(COMPLETE, {this, &FFParticlesView::onSystemComplete});
        addChild(system);
        systems_.push_back(std::move(system));
    }
}

void FFParticlesView::play()
{
    for (const auto& system : systems_)
        system->start();
}

void FFParticlesView::stop()
{
    for (const auto& system : systems_)
        system->stop();
}

void FFParticlesView::setProperties(const ParticleOptions& options)
{
    for (const auto& system : systems_)
        system->setOptions(options);
}

ParticleSystem* FFParticlesView::getParticleSystemByIndex(std::size_t index) const
{
    return index < systems_.size() ? systems_[index].get() : nullptr;
}

void FFParticlesView::onSystemComplete()
{
    if (std::ranges::all_of(systems_, [](const auto& system) { return system->completed(); }))
        playComplete_(this);
}
