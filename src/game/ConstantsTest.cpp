#include "game/Constants.h"

#include "game/core/Settings.h"
#include "game/models/Player.h"
#include "testing/DeviceTest.h"

namespace {

using ConstantsTest = DeviceTest;

TEST_F(ConstantsTest, devFeaturesNeedDeveloperAccessOrStandaloneEdition)
{
    EXPECT_FALSE(Constants::isDevFeaturesEnabled());
    protocol::PlayerMessage record;
    Player::setCurrent(make<Player>(record).get());
    EXPECT_FALSE(Constants::isDevFeaturesEnabled());
    record.set_access_level("DEVELOPER");
    Player::setCurrent(make<Player>(record).get());
    EXPECT_TRUE(Constants::isDevFeaturesEnabled());
    start(Edition::standalone);
    EXPECT_TRUE(Constants::isDevFeaturesEnabled());
}

TEST_F(ConstantsTest, serviceUrlsUseConfiguredHostUnlessSettingsOverrideIt)
{
    device.host = "127.3.2.1";
    EXPECT_EQ(Constants::PRIMARY_STATIC_HOST(), "http://127.3.2.1:9093/settings/");
    EXPECT_EQ(Constants::assetsURL(), "http://127.3.2.1:9093/assets/");
    EXPECT_TRUE(Settings::instance()->parseFromJSON(R"({"s3_assets_directory":"http://content/"})"));
    EXPECT_EQ(Constants::assetsURL(), "http://content/");
    EXPECT_FALSE(Settings::instance()->parseFromJSON("<html>"));
    EXPECT_EQ(Constants::assetsURL(), "http://content/");
}

TEST_F(ConstantsTest, eachPlatformHasItsOwnServiceIds)
{
    const struct {
        Edition edition;
        const char* id;
    } cases[]{{Edition::google, "1"}, {Edition::amazon, "2"}, {Edition::ios, "3"}, {Edition::canvas, "4"},
        {Edition::standalone, "8"}};
    for (const auto& each : cases) {
        start(each.edition);
        EXPECT_EQ(Constants::analyticsAppId(), each.id);
    }
    start(Edition::google);
    EXPECT_STREQ(Constants::ANDROID_SETTINGS_FILENAME(), "googleplay");
    start(Edition::amazon);
    EXPECT_STREQ(Constants::ANDROID_SETTINGS_FILENAME(), "amazon");
}

}
