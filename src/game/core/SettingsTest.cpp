/*
 * Feeds literal settings files to the shared Settings object and checks what each one leaves
 * behind: which values a reload resets, which survive it, and in what order servers are handed
 * out. State builds up from one read() to the next within a test, so the order of the reads
 * matters. The final test compares version strings and needs no settings.
 */
#include "game/core/Settings.h"

#include "game/GameManager.h"
#include "game/core/AbsoluteVersion.h"
#include "game/store/StoreData.h"
#include "runtime/core/log.h"
#include "testing/DeviceTest.h"
#include "testing/freshLog.h"

namespace {

class SettingsTest : public DeviceTest {
protected:
    static bool read(const std::string& file) { return Settings::instance()->parseFromJSON(file); }

    Settings& settings = *Settings::instance();
};

TEST_F(SettingsTest, invalidFileChangesNothing)
{
    ASSERT_TRUE(read(R"({"latest_version": "1.9.0", "servers": [{"host": "one", "port": 1}],
        "cashItems": [{"itemId": "big", "price": 5}],
        "clientSettings": {"enabled": true, "customBackground": "winter"}})"));
    // The last text is well-formed JSON, and only its plaque style has the wrong type. The
    // version, the maintenance flag and the empty lists before it must be dropped as well, so
    // nothing may be applied until the whole file has proved valid.
    for (const char* damaged : {"", "<html>not found</html>", "[]", R"({"latest_version": "3.0", )",
             R"({"latest_version": "3.0", "maintenance": true, "servers": [], "cashItems": [],
                "clientSettings": {"enabled": true, "storeCashPlaquesStyle": {"0": "red"}}})"}) {
        SCOPED_TRACE(damaged);
        EXPECT_FALSE(read(damaged));
        EXPECT_EQ(settings.latestVersion(), "1.9.0");
        EXPECT_FALSE(settings.maintenance());
        EXPECT_TRUE(gameManager()->storeData()->findItemByItemId("big"));
        EXPECT_EQ(settings.getBackgroundReplacement("fair"), "winter");
    }
    EXPECT_EQ(settings.getPreferredOrRandomServer()->host, "one");
}

TEST_F(SettingsTest, consoleNamesPlaceOfError)
{
    std::string printed;
    // The lambda refers to a local string, so the previous sink must be put back before the test
    // ends.
    const auto print =
        std::exchange(logSink, [&](std::string_view text, std::string_view) { printed += text; });
    read("{\"snow\": true,\n\"servers\": [}");
    logSink = print;
    // Both positions count from 1: the stray brace is the 13th character of the second line.
    EXPECT_NE(printed.find("line 2, column 13"), std::string::npos) << printed;
}

TEST_F(SettingsTest, missingKeysResetOnlySomeValues)
{
    read(
        R"({"latest_version": "1.9.0", "snow": true, "preselect_all": false, "s3_assets_directory": "assets/",
        "clientSettings": {"enabled": true, "storeCatFps": 12, "logoImageShift": [3, 4],
            "storeCashPlaquesStyle": {"2": ["ff0000", "00ff00", "0000ff"]},
            "eventBackgroundReplacementTable": {"fair": "moon", "sea": ""}}})");
    // The file names no cutoff, so the latest version stands in for it.
    EXPECT_EQ(settings.cutoffVersion(), "1.9.0");
    EXPECT_EQ(settings.getBackgroundReplacement("fair"), "moon");
    // An empty replacement counts as none, which leaves the name itself.
    EXPECT_EQ(settings.getBackgroundReplacement("sea"), "sea");

    // A disabled block is skipped entirely, so the frame rate stays 12 rather than becoming 30.
    // Outside the block, a missing version or snow switch falls back to its default, while the
    // preselection and the assets folder keep their earlier values.
    read(R"({"clientSettings": {"enabled": false, "storeCatFps": 30}})");
    EXPECT_EQ(settings.latestVersion(), "");
    EXPECT_FALSE(settings.snowEnabled() || settings.preselectAll());
    EXPECT_EQ(settings.assetIndexParent(), "assets/");
    EXPECT_EQ(settings.storeCatFps(), 12);

    // In an enabled block, a missing frame rate returns to 24. A shift with one coordinate instead
    // of two is ignored, and missing tables and styles stay as they were.
    read(
        R"({"asset_index_directory": "index/", "clientSettings": {"enabled": true, "logoImageShift": [9]}})");
    EXPECT_EQ(settings.assetIndexParent(), "index/");
    EXPECT_EQ(settings.storeCatFps(), 24);
    EXPECT_EQ(settings.logoImageShift(), (Point{3, 4}));
    EXPECT_EQ(settings.getBackgroundReplacement("fair"), "moon");
    EXPECT_EQ(settings.getStoreCashPlaqueStyleByIndex(2)->backgroundColor, 0xff0000U);
    EXPECT_FALSE(settings.getStoreCashPlaqueStyleByIndex(0));
}

TEST_F(SettingsTest, returnsEachServerOnceWithPreferredFirst)
{
    const std::string file = R"({"servers": [{"host": "a", "port": 1}, {"host": "b", "port": 2, "ssl": true},
        {"host": "c", "port": 3}]})";
    // An empty host means that no server was left.
    const auto next = [this] { return settings.getPreferredOrRandomServer().value_or(Server()).host; };
    EXPECT_EQ(next(), "");
    read(file);
    std::set<std::string> given{next(), next()};
    const std::string worked = next();
    given.insert(worked);
    EXPECT_EQ(given, (std::set<std::string>{"a", "b", "c"}));
    EXPECT_EQ(next(), "");
    // A random pick among three servers would match once in three rounds, so twenty rounds
    // practically rule out luck.
    for (int i = 0; i < 20; ++i) {
        read(file);
        EXPECT_EQ(next(), worked);
    }
    const auto nextAfterFailure = [&] {
        settings.avoidLastServer();
        read(file);
        return next();
    };
    // A braced list is evaluated from left to right, so the failures add up: first the preferred
    // server is avoided, then the second one too, which leaves only the third.
    EXPECT_EQ((std::set{worked, nextAfterFailure(), nextAfterFailure()}), given);
    EXPECT_TRUE(given.contains(nextAfterFailure())) << "if all have failed, each gets another chance";
    read(R"({"servers": [{"host": "new", "port": 1}]})");
    // The host is the first one listed in the first file, not the first one handed out.
    EXPECT_EQ(settings.firstServerHost(), "a");
}

TEST_F(SettingsTest, warnsOfUnencryptedServersElsewhere)
{
    const FreshLog log;
    // Neither entry may cause a warning: one is unencrypted but on this device, the other is
    // remote but uses SSL.
    read(
        R"({"servers": [{"host": "127.0.0.1", "port": 1}, {"host": "safe.example", "port": 1, "ssl": true}]})");
    EXPECT_FALSE(log.has("unencrypted"));
    read(R"({"servers": [{"host": "game.example", "port": 1}]})");
    EXPECT_TRUE(log.has("Passwords are sent unencrypted to game.example"));
}

TEST(AbsoluteVersionTest, comparesComponentByComponent)
{
    // Each entry is compared with its neighbour. "1.9.12" before "1.10" fails if components are
    // compared as text, and the empty version must come before all others.
    const char* ascending[]{"", "0.9", "1.0.0", "1.9.12", "1.10", "1.10.1", "2", "2.0.1"};
    for (std::size_t i = 1; i < std::size(ascending); ++i)
        EXPECT_LT(AbsoluteVersion::fromString(ascending[i - 1]), AbsoluteVersion::fromString(ascending[i]));
    EXPECT_EQ(AbsoluteVersion::fromString("1.10"), AbsoluteVersion::fromString("1.10.0"));
    // NaN is neither less than nor equal to any version, so an unreadable version never counts as
    // older.
    EXPECT_TRUE(std::isnan(AbsoluteVersion::fromString("1.2a")));
}

}
