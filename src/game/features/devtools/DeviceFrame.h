// Lays the frame of a notched phone over the game, to check the notch layouts on any device.
#pragma once
#include "game/core/LayoutHelper.h"

class Image;
class ImageAsset;

/// A singleton: use shared<DeviceFrame>(). The notch layout is applied even if the frame image fails to load.
class DeviceFrame : public Object {
public:
    DeviceFrame();
    ~DeviceFrame() override;

    /// Steps from off to a notch on the right, to one on the left, and back to off.
    void next();
    LayoutHelper::Notch notch() const { return notch_; }

private:
    void onLoaded();
    void fit();

    LayoutHelper::Notch notch_ = LayoutHelper::Notch::none;
    Ref<ImageAsset> asset_;
    Ref<Image> image_;
};
