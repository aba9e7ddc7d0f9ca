// Read-only XML.
#pragma once

namespace pugi {
class xml_document;
struct xml_node_struct;
}

/// An element, which keeps its document alive. A missing element has no name, text or attributes.
class Xml {
public:
    /// Returns the root element. Throws std::runtime_error if the text is malformed or exceeds the size or depth limit.
    static Xml parse(std::string_view text);

    explicit operator bool() const { return element_; }

    std::string name() const;
    /// Returns the element's own text, without that of its children.
    std::string text() const;
    bool has(const char* attribute) const;
    /// Returns an empty string if the attribute is missing.
    std::string attribute(const char* name) const;
    /// Returns `fallback` if the attribute is missing or not a number.
    double number(const char* attribute, double fallback = 0) const;

    /// Returns the first child with this name.
    Xml child(const char* name) const;
    std::vector<Xml> children() const;
    std::vector<Xml> children(std::string_view name) const;

private:
    Xml(std::shared_ptr<const pugi::xml_document> document, pugi::xml_node_struct* element)
        : document_(std::move(document)), element_(element)
    {
    }

    std::shared_ptr<const pugi::xml_document> document_;
    pugi::xml_node_struct* element_;
};
