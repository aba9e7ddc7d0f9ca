#include "game/session/LocalStartSettings.h"

#include "game/assets/loading/LoadManager.h"
#include "game/logging/sosTrace.h"
#include "runtime/storage/CacheFolder.h"
#include "runtime/storage/Xml.h"
#include "runtime/storage/files.h"

void LocalStartSettings::execute(const Callback<>& ready)
{
    ready_ = ready;
    make<CacheFolder>(programFolder(), LoadManager::instance()->worker())
        ->read("local_config.xml", {this, &LocalStartSettings::onFile});
}

void LocalStartSettings::onFile(const Outcome<std::string>& file)
{
    try {
        parse(file.value.value());
    } catch (const std::exception&) {
        sosTrace("can't load local_config.xml");
    }
    ready_();
}

void LocalStartSettings::parse(const std::string& text)
{
    const Xml root = Xml::parse(text);
    const std::vector<Xml> nodes = root.children("node");
    const auto chosen = std::ranges::find(
        nodes, root.attribute("node"), [](const Xml& node) { return node.attribute("id"); });
    if (chosen == nodes.end()) {
        sosTrace("Error in local_config.xml");
        return;
    }
    for (const Xml& value : chosen->children())
        values_[value.name()] = value.text();
}
