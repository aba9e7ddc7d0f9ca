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

    /// Switches to the next of three settings: no frame, a notch on the right, a notch on the left. After the third
    /// setting comes the first again.
    void next();
    LayoutHelper::Notch notch() const { return notch_; }

private:
    void onLoaded();
    void fit();

    LayoutHelper::Notch notch_ = LayoutHelper::Notch::none;
    Ref<ImageAsset> asset_;
    Ref<Image> image_;
};
