// For what depends on the device, and on what it remembers between runs.
#pragma once
#include "runtime/core/shared.h"
#include "runtime/device/Device.h"

#include <filesystem>
#include <unistd.h>

class DeviceTest : public testing::Test {
protected:
    DeviceTest()
    {
        std::string pattern = std::filesystem::temp_directory_path().string() + "/deviceXXXXXX";
        folder_ = std::string(mkdtemp(pattern.data())) + "/";
        start();
    }

    ~DeviceTest() override
    {
        releaseShared(); // also whoever may still be writing into the folder
        Object::sweep();
        device = Device();
        std::filesystem::remove_all(folder_);
    }

    /// Another run on a device that remembers the earlier ones.
    void start(Edition edition = Edition::google, const std::string& name = "phone")
    {
        releaseShared();
        Object::sweep();
        device = Device(edition, name);
        device.dataFolder = folder_;
    }

private:
    std::string folder_;
};
