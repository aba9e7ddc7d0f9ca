// What a developer has set for his own desktop, in local_config.xml beside the program.
#pragma once
#include "game/core/CallbackContainer.h"
#include "runtime/core/Worker.h"

class LocalStartSettings : public Object {
public:
    /// `ready` is called whether there is such a file or not.
    void execute(const Callback<>& ready);

    /// The values of the chosen node, by name.
    const std::map<std::string, std::string>& values() const { return values_; }

private:
    void onFile(const Outcome<std::string>& file);
    void parse(const std::string& text);

    Callback<> ready_;
    std::map<std::string, std::string> values_;
};
