#include "game/assets/XmlAsset.h"

#include "game/assets/loaders/XMLAssetLoader.h"
#include "runtime/core/shared.h"
#include "runtime/particles/ParticleOptions.h"

namespace {

/// Fails to load if the document does not describe particles.
class ParticlesAsset : public XmlAsset {
public:
    using XmlAsset::XmlAsset;

private:
    void build() override
    {
        XmlAsset::build();
        if (xml()->name() != "particleEmitterConfig")
            throw std::runtime_error("it describes no particles");
        ParticleOptions::read(*xml(), uri());
    }
};

struct NamedDocuments : Object {
    Ref<XmlAsset> snow = make<ParticlesAsset>("particles/snow.pex");
};

}

XmlAsset* XmlAsset::Snow()
{
    return shared<NamedDocuments>()->snow;
}

XmlAsset::XmlAsset(const std::string& uri) : AssetBase(uri, uri, false, Notify::all) { }

XmlAsset::~XmlAsset() = default;

void XmlAsset::startLoading()
{
    loader_ = make<XMLAssetLoader>(uri());
    startLoader(loader_);
}

void XmlAsset::build()
{
    xml_ = std::exchange(loader_, nullptr)->content().xml;
}
