// Loads and parses an XML file, such as atlas regions, font glyphs or particle settings.
#pragma once
#include "game/assets/loaders/DecodingLoader.h"
#include "runtime/storage/Xml.h"

struct XmlFile {
    Xml xml;
    std::string rawXMLData;
};

class XMLAssetLoader : public DecodingLoader<XmlFile> {
public:
    explicit XMLAssetLoader(std::string uri)
        : DecodingLoader(std::move(uri), [](const std::string& bytes, const std::string&) {
            return XmlFile{Xml::parse(bytes), bytes};
        }, "Error while parsing XML : ")
    {
    }
};
