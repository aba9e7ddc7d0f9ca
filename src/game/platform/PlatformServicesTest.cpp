#include "game/platform/PlatformServices.h"

#include "game/platform/DeviceOrientation.h"
#include "game/platform/IInterceptor.h"
#include "runtime/core/shared.h"
#include "runtime/device/Device.h"

namespace {

class PlatformServicesTest : public testing::Test {
protected:
    ~PlatformServicesTest() override { device = Device(); }
};

TEST_F(PlatformServicesTest, eachEditionMapsToItsPlatform)
{
    const struct {
        Edition edition;
        int platform;
        const char* model;
    } editions[]{
        {Edition::google, 1, "Tablet"},
        {Edition::amazon, 2, "Tablet"},
        {Edition::ios, 3, "iPad Air (Wi-Fi)"},
        {Edition::canvas, 4, "Page LNX 12,0,0,0"},
        {Edition::standalone, 4, "StandAlone LNX 12,0,0,0"},
    };
    for (const auto& each : editions) {
        device = Device(each.edition, "tablet");
        EXPECT_EQ(PlatformServices::platform(), each.platform);
        EXPECT_EQ(PlatformServices::isCanvas(), each.platform == 4);
        EXPECT_NE(PlatformServices::isMobile(), PlatformServices::isCanvas());
        EXPECT_EQ(PlatformServices::interceptor()->getDeviceModel(), each.model);
        EXPECT_EQ(PlatformServices::interceptor(), PlatformServices::interceptor());
        releaseShared();
    }
}

TEST_F(PlatformServicesTest, parsesIosMajorVersion)
{
    for (const auto& [system, version] : {std::pair("iPhone OS 12.1.4 iPhone10,6", 12),
             std::pair("iPhone OS 7.1.2 iPhone4,1", 7), std::pair("Linux", 0)}) {
        device.system = system;
        EXPECT_EQ(PlatformServices::getIOSMajorVersion(), version);
    }
}

TEST(DeviceOrientationTest, parsesOrientationNames)
{
    for (const char* name : {"default", "rotatedLeft", "rotatedRight", "unknown", "upsideDown"})
        EXPECT_EQ(DeviceOrientation::getByString(name), name);
    EXPECT_EQ(DeviceOrientation::getByString("flat"), "unknown");
    EXPECT_EQ(DeviceOrientation::getByString(""), "unknown");
}

}
