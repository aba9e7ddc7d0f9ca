#include "game/assets/XmlAsset.h"

#include "game/assets/loaders/XMLAssetLoader.h"
#include "runtime/core/shared.h"

namespace {

struct NamedDocuments : Object {
    Ref<XmlAsset> snow = make<XmlAsset>("particles/snow.pex");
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
