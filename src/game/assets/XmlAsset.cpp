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
        ParticleOptions::read(*xml(), uri());
    }
};

struct NamedDocuments : Object {
    Ref<XmlAsset> snow = make<ParticlesAsset>("particles/snow.pex", "particleEmitterConfig");
};

}

XmlAsset* XmlAsset::Snow()
{
    return shared<NamedDocuments>()->snow;
}

XmlAsset::XmlAsset(const std::string& uri, std::string root)
    : AssetBase(uri, uri, false, Notify::all), root_(std::move(root))
{
}

XmlAsset::~XmlAsset() = default;

void XmlAsset::startLoading()
{
    loader_ = make<XMLAssetLoader>(uri(), root_);
    startLoader(loader_);
}

void XmlAsset::build()
{
    xml_ = std::exchange(loader_, nullptr)->content().xml;
}
