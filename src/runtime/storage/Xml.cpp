#include "runtime/storage/Xml.h"

#include "runtime/core/numbers.h"

#include <pugixml.hpp>

namespace {

constexpr std::size_t maxSize = 16 << 20;
constexpr int maxDepth = 100;

struct DepthCheck : pugi::xml_tree_walker {
    bool for_each(pugi::xml_node&) override { return depth() < maxDepth; }
};

}

Xml Xml::parse(std::string_view text)
{
    if (text.size() > maxSize)
        throw std::runtime_error("The XML is too long");
    const auto document = std::make_shared<pugi::xml_document>();
    const pugi::xml_parse_result result = document->load_buffer(text.data(), text.size());
    if (!result)
        throw std::runtime_error(std::string("Invalid XML: ") + result.description());
    DepthCheck check;
    if (!document->traverse(check))
        throw std::runtime_error("The XML is nested too deeply");
    return {document, document->document_element().internal_object()};
}

std::string Xml::name() const
{
    return pugi::xml_node(element_).name();
}

std::string Xml::text() const
{
    return pugi::xml_node(element_).text().get();
}

bool Xml::has(const char* attribute) const
{
    return bool(pugi::xml_node(element_).attribute(attribute));
}

std::string Xml::attribute(const char* name) const
{
    return pugi::xml_node(element_).attribute(name).value();
}

double Xml::number(const char* attribute, double fallback) const
{
    const double number = has(attribute) ? leadingNumber(this->attribute(attribute)) : fallback;
    return std::isfinite(number) ? number : fallback;
}

Xml Xml::child(const char* name) const
{
    return {document_, pugi::xml_node(element_).child(name).internal_object()};
}

std::vector<Xml> Xml::children() const
{
    std::vector<Xml> children;
    for (const pugi::xml_node node : pugi::xml_node(element_).children())
        if (node.type() == pugi::node_element)
            children.push_back({document_, node.internal_object()});
    return children;
}

std::vector<Xml> Xml::children(std::string_view name) const
{
    std::vector<Xml> named = children();
    std::erase_if(named, [&](const Xml& child) { return child.name() != name; });
    return named;
}
