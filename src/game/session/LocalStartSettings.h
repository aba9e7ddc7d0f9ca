// A developer's own settings, read from local_config.xml next to the executable. Only the standalone edition reads
// the file, before it signs in. The game does not use any of these settings yet.
#pragma once
#include "game/core/CallbackContainer.h"
#include "runtime/core/Worker.h"

class LocalStartSettings : public Object {
public:
    /// Reads the file and then calls `ready`, even if the file is missing.
    void execute(const Callback<>& ready);

    /// The settings by name, from the <node> element whose id matches the root element's "node" attribute.
    const std::map<std::string, std::string>& values() const { return values_; }

private:
    void onFile(const Outcome<std::string>& file);
    void parse(const std::string& text);

    Callback<> ready_;
    std::map<std::string, std::string> values_;
};
