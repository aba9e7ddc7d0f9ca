#include "XmlFile.h"

#include "shared/Pack.h"

#include <algorithm>

XmlFile::XmlFile(std::string file) : file_(std::move(file)), text_(readFile(file_))
{
    const auto result =
        document_.load_buffer(text_.data(), text_.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!result)
        throw SourceError(placeAt(result.offset) + ": " + result.description());
}

std::string XmlFile::place(pugi::xml_node node) const
{
    return placeAt(node.offset_debug());
}

std::string XmlFile::placeAt(std::ptrdiff_t offset) const
{
    const auto end = text_.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text_));
    return file_ + ":" + std::to_string(1 + std::count(text_.begin(), end, '\n'));
}
