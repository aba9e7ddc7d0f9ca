// An XML source file that can report the line of each element.
#pragma once
#include "shared/Report.h"

#include <pugixml.hpp>
#include <string>

class XmlFile {
public:
    /// Throws SourceError.
    explicit XmlFile(std::string file);

    pugi::xml_node root() const { return document_.document_element(); }
    /// Whether the node belongs to this file.
    bool has(pugi::xml_node node) const { return node.root() == document_; }

    /// "file:line"
    std::string place(pugi::xml_node node) const;

private:
    std::string placeAt(std::ptrdiff_t offset) const;

    std::string file_, text_;
    pugi::xml_document document_;
};
