#include "game/ui/widgets/XImage.h"

#include "game/ui/widgets/RemoteImageCache.h"
#include "testing/GameViewTest.h"
#include "testing/WebPages.h"
#include "testing/waitUntil.h"

namespace {

class XImageTest : public GameViewTest {
protected:
    XImageTest()
    {
        pages.pages["/red"] = encodePng(Bitmap(8, 8, 0xff0000));
        pages.pages["/blue"] = encodePng(Bitmap(8, 8, 0x0000ff));
        pages.pages["/text"] = "no picture";
        pages.pages["/huge"] = encodePng(Bitmap(3000, 2, 0xff0000));
        pages.pages["/fat"] = encodePng(Bitmap(8, 8, 0xff0000)) + std::string(5 << 20, ' ');
    }

    Ref<XImage> show(const std::string& address)
    {
        auto image = make<XImage>(placeholder, address, Callback<>{owner, [this] { ++waiting; }},
            Callback<>{owner, [this] { waiting = 0; }}, 0x808080);
        stage->addChild(image);
        return image;
    }

    std::string at(const std::string& path) const { return pages.address() + path; }

    static Color colorOf(const XImage& image)
    {
        const std::uint8_t* pixel = image.texture().image->bitmap().at(0, 0);
        return Color(pixel[0] << 16 | pixel[1] << 8 | pixel[2]);
    }

    const Texture placeholder = Texture::filled(50, 50, 0x00ff00);
    const Ref<Object> owner = make<Object>();
    WebPages pages;
    int waiting = 0;
};

TEST_F(XImageTest, showsImageAfterDownloadAndThenFromCache)
{
    auto first = show(at("/red"));
    EXPECT_EQ(waiting, 1);
    EXPECT_EQ(first->texture(), placeholder);
    EXPECT_EQ(first->tint(), 0x808080u);
    ASSERT_TRUE(waitUntil([&] { return first->loaded(); }));
    EXPECT_EQ(waiting, 0);
    EXPECT_EQ(colorOf(*first), 0xff0000u);
    EXPECT_EQ(first->tint(), WHITE);
    EXPECT_EQ(first->width(), 50) << "it keeps the placeholder's size";
    EXPECT_TRUE(XImage::hasInCache(at("/red")));
    EXPECT_TRUE(show(at("/red"))->loaded());
    EXPECT_EQ(pages.requests.size(), 1u);

    first->removeFromParent();
    EXPECT_EQ(first->texture(), placeholder) << "the texture is released off the stage";
    int arrived = 0;
    first->addEventListener(View::COMPLETE, {owner, [&arrived] { ++arrived; }});
    stage->addChild(first);
    EXPECT_TRUE(first->loaded());
    first->removeFromParent();
    first->setImageURL(at("/blue"));
    ASSERT_TRUE(waitUntil([&] { return first->loaded(); }));
    EXPECT_EQ(arrived, 1) << "COMPLETE is dispatched even if the view left the stage meanwhile";
}

TEST_F(XImageTest, ignoresResultOfEarlierUrl)
{
    auto image = show(at("/red"));
    image->setImageURL(at("/blue"));
    ASSERT_TRUE(waitUntil([&] { return image->loaded(); }));
    EXPECT_EQ(colorOf(*image), 0x0000ffu);
    image->setImageURL(at("/red"));
    image->setImageURL("");
    EXPECT_EQ(waiting, 0);
    int frames = 0;
    waitUntil([&] { return ++frames > 100; });
    EXPECT_FALSE(image->loaded());
}

TEST_F(XImageTest, keepsPlaceholderForInvalidOrOversizedImage)
{
    const std::string file = device.dataFolder + "secret.png";
    writeFile(file, encodePng(Bitmap(8, 8, 0xff0000)));
    for (const std::string& address :
        {at("/text"), at("/huge"), at("/fat"), "file://" + file, std::string("data:image/png;base64,AAAA")}) {
        auto image = show(address);
        EXPECT_EQ(waiting, 1) << address;
        ASSERT_TRUE(waitUntil([&] { return waiting == 0; })) << address;
        EXPECT_FALSE(image->loaded()) << address;
        EXPECT_EQ(image->texture(), placeholder) << address;
    }
}

TEST_F(XImageTest, cacheEvictsOldestImages)
{
    RemoteImageCache* images = RemoteImageCache::instance();
    const int side = 1024; // four fill the cache
    for (const char* name : {"a", "b", "c", "d", "b", "e"})
        images->add(name, Texture(Bitmap(side, side)));
    for (const auto& [name, kept] :
        {std::pair("a", false), {"b", true}, {"c", true}, {"d", true}, {"e", true}})
        EXPECT_EQ(XImage::hasInCache(name), kept) << name;
    images->add("whole page", Texture(Bitmap(4 * side, side + 1)));
    EXPECT_FALSE(XImage::hasInCache("whole page"));
}

TEST_F(XImageTest, fetchesAgainAfterEvictionWhileOffStage)
{
    auto image = show(at("/red"));
    ASSERT_TRUE(waitUntil([&] { return image->loaded(); }));
    image->removeFromParent();
    RemoteImageCache::instance()->add("large", Texture(Bitmap(2048, 2048)));
    ASSERT_FALSE(XImage::hasInCache(at("/red")));
    stage->addChild(image);
    EXPECT_TRUE(waitUntil([&] { return image->loaded(); }));
}

}
