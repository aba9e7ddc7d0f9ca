#include "game/assets/AssetsManager.h"
#include "game/assets/index/AssetIndexManager.h"
#include "game/platform/InternalStorageAPI.h"
#include "runtime/core/Timers.h"
#include "runtime/core/time.h"
#include "runtime/storage/files.h"
#include "testing/DeviceTest.h"

namespace {

class AssetIndexTest : public DeviceTest {
protected:
    static AssetIndexManager* index() { return AssetsManager::instance()->assetIndexManager(); }

    static std::string version(const std::string& file)
    {
        const AssetIndexEntry entry = index()->getServerAssetIndexEntryByURI(file);
        return entry.cdnPath + ":" + std::to_string(entry.timestamp) + ":" + std::to_string(entry.size);
    }
};

TEST_F(AssetIndexTest, listsVersionOfEachFile)
{
    EXPECT_EQ(version("a.png"), ":1010000:0") << "the game version is used until the index is loaded";
    EXPECT_TRUE(index()->cachedFileIsUpToDate("a.png"));

    index()->parseServerIndex(
        "cdn;a.png;6;78\r\n;b c.png;7.9;5\rcdn/;d.png;x;1\n\nthree;fields;1\nfive;e;1;1;1\n"
        ";none;1;0\n;no number;1;x\n;;1;1\nold;f.png;1;1\nnew;f.png;2;2");
    EXPECT_EQ(version("a.png"), "cdn/:78:6");
    EXPECT_EQ(version("b c.png"), ":5:7");
    EXPECT_EQ(version("d.png"), "cdn//:1:0");
    EXPECT_EQ(version("f.png"), "new/:2:2") << "the last line wins";
    EXPECT_FALSE(index()->cachedFileIsUpToDate("a.png"));

    for (const char* unlisted : {"fields", "e", "none", "no number"}) {
        const std::string randomVersion = version(unlisted);
        EXPECT_EQ(version(unlisted), randomVersion);
        EXPECT_GT(randomVersion.size(), 8U) << randomVersion;
    }
    start(Edition::standalone);
    index()->parseServerIndex("");
    EXPECT_EQ(version("a.png"), ":15:10");
}

TEST_F(AssetIndexTest, persistsCachedVersions)
{
    HeldTime time;
    const std::string file = device.dataFolder + "cache/assetIndex.local";
    index()->parseServerIndex(";a.png;6;78\n;b.png;6;79");
    for (const char* cached : {"a.png", "b.png"})
        index()->addIndexEntryToLocalStorage(index()->getServerAssetIndexEntryByURI(cached));
    EXPECT_FALSE(std::filesystem::exists(file));
    time.pass(1000);
    timers.run();
    const std::string saved = readFile(file);

    start();
    index()->parseLocalIndex(saved);
    index()->parseServerIndex(";a.png;6;78\n;b.png;6;78");
    EXPECT_TRUE(index()->cachedFileIsUpToDate("a.png"));
    EXPECT_FALSE(index()->cachedFileIsUpToDate("b.png"))
        << "an older version on the host also invalidates the cache";
    index()->parseLocalIndex("damaged");
    EXPECT_TRUE(index()->cachedFileIsUpToDate("a.png"));
}

}
