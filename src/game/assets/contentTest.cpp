// Tests downloading content from the local host and reading it from the cache in the next run.
#include "game/assets/AssetsManager.h"
#include "game/assets/AtlasAsset.h"
#include "game/assets/BackgroundAsset.h"
#include "game/assets/BitmapFontAsset.h"
#include "game/assets/ImageAsset.h"
#include "game/assets/MovieClipAsset.h"
#include "game/assets/XmlAsset.h"
#include "game/assets/index/AssetIndexManager.h"
#include "game/core/Settings.h"
#include "game/session/LoadAssetIndices.h"
#include "host/ServerPorts.h"
#include "host/ports.h"
#include "runtime/storage/files.h"
#include "testing/DeviceTest.h"
#include "testing/playUntil.h"

namespace {

class ContentTest : public DeviceTest {
protected:
    ContentTest()
    {
        host::Options options;
        options.dataFolder = device.dataFolder + "host/";
        options.packFolder = programFolder() + "pack/";
        host_ = make<host::GameServer>(options, host::DataSet::load(programFolder() + "host/"));
        ports_ = make<host::ServerPorts>(host_);
    }

    void startWithIndex()
    {
        start();
        device.host = host_->options.address;
        const std::string folder =
            "http://" + device.host + ":" + std::to_string(host::WEB_PORT) + "/assets/";
        Settings::instance()->parseFromJSON(R"({"s3_assets_directory":")" + folder + R"("})");
        const auto indices = make<LoadAssetIndices>();
        indices->execute();
        EXPECT_TRUE(playUntil([&] { return indices->finished(); }));
    }

    static AssetList assetsOfEachKind()
    {
        return {AtlasAsset::ScratchCardAtlas(), make<BackgroundAsset>("backgrounds/fair.png"),
            make<ImageAsset>("avatars/1.png"), MovieClipAsset::PackBase(), XmlAsset::Snow(),
            BitmapFontAsset::SharkLatin()};
    }

    static bool loads(const AssetList& assets)
    {
        bool done = false;
        const Ref<AssetQueue> queue =
            AssetsManager::instance()->loadAssetsIfNeeded(assets, always([&done] { done = true; }));
        double progress = 0;
        queue->addEventListener(AssetQueue::CHANGE, {queue, [&] {
            EXPECT_GT(queue->progess(), progress);
            progress = queue->progess();
        }});
        return playUntil([&done] { return done; }) && progress == 1;
    }

    Ref<host::GameServer> host_;
    Ref<host::ServerPorts> ports_;
};

TEST_F(ContentTest, filesAreDownloadedOnceThenReadFromCache)
{
    startWithIndex();
    ASSERT_TRUE(loads(assetsOfEachKind()));
    EXPECT_TRUE(AtlasAsset::ScratchCardAtlas()->hasTexture("offers/badge_red"));
    const auto isCached = [](const Ref<IAsset>& asset) {
        return AssetsManager::instance()->assetIndexManager()->cachedFileIsUpToDate(asset->uri());
    };
    ASSERT_TRUE(playUntil([&] { return std::ranges::all_of(assetsOfEachKind(), isCached); }));
    ASSERT_TRUE(playUntil([frames = 90]() mutable { return --frames == 0; })) << "the index is saved";

    startWithIndex();
    ports_ = nullptr;
    EXPECT_TRUE(loads(assetsOfEachKind())) << "without a host";
}

}
