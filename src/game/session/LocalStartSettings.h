// A developer's local overrides, read from local_config.xml next to the executable.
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
