// An XML content file, such as the snow particle configuration.
#pragma once
#include "game/assets/loading/AssetBase.h"
#include "runtime/storage/Xml.h"

class XMLAssetLoader;

/// Not purged when a screen closes (see IAsset::isRemovable()). The document stays readable even after purge().
class XmlAsset : public AssetBase {
public:
    static XmlAsset* Snow();

    /// `uri` is relative to the content root. `root` is the expected name of the root element; empty allows any.
    explicit XmlAsset(const std::string& uri, std::string root = {});
    ~XmlAsset() override;

    /// Empty until first loaded.
    const std::optional<Xml>& xml() const { return xml_; }

protected:
    void build() override;

private:
    void startLoading() override;

    std::string root_;
    Ref<XMLAssetLoader> loader_;
    std::optional<Xml> xml_;
};
