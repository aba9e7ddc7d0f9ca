// A sound of the game, by name.
#pragma once
#include "runtime/core/shared.h"

class SoundAsset : public Object {
public:
    /// Of a button's click.
    static constexpr double DEFAULT_BUTTON_CLICK_VOLUME = 0.7;

    static SoundAsset* ButtonClick();

    explicit SoundAsset(std::string name) : name_(std::move(name)) { }

    const std::string& name() const { return name_; }

private:
    std::string name_;
};
