// A document of the content, such as the way in which snow falls.
#pragma once
#include "game/assets/loading/AssetBase.h"
#include "runtime/storage/Xml.h"

class XMLAssetLoader;

/// Never removable, and readable even after it has been purged.
class XmlAsset : public AssetBase {
public:
    static XmlAsset* Snow();

    /// By its path below the folder of all content
    explicit XmlAsset(const std::string& uri);
    ~XmlAsset() override;

    /// None before it was loaded for the first time.
    const std::optional<Xml>& xml() const { return xml_; }

private:
    void startLoading() override;
    void build() override;

    Ref<XMLAssetLoader> loader_;
    std::optional<Xml> xml_;
};
