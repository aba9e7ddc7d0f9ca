// XML texts, for reading only.
#pragma once

namespace pugi {
class xml_document;
struct xml_node_struct;
}

/// An element of a document, and with it the document. One that is not there has no name, text or attributes.
class Xml {
public:
    /// The root element. Throws std::runtime_error when the text is damaged, or larger or deeper than any of ours.
    static Xml parse(std::string_view text);

    explicit operator bool() const { return element_; }

    std::string name() const;
    /// What stands directly in the element.
    std::string text() const;
    bool has(const char* attribute) const;
    /// Empty when it is missing.
    std::string attribute(const char* name) const;
    /// `fallback` when it is missing or no number.
    double number(const char* attribute, double fallback = 0) const;

    /// The first of that name.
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
