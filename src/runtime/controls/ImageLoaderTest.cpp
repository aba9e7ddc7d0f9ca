#include "runtime/controls/ImageLoader.h"

namespace {

struct ImageLoaderTest : testing::Test {
    ImageLoaderTest()
    {
        ImageLoader::fetch = [this](const std::string& address, Callback<const ImageLoader::Answer&> done) {
            requests.push_back(address);
            answers.push_back(std::move(done));
        };
        avatar->addEventListener(View::COMPLETE, {avatar, [this] { events += "complete "; }});
        avatar->addEventListener(ImageLoader::IO_ERROR, {avatar, [this] { events += "lost "; }});
        avatar->addEventListener(ImageLoader::SECURITY_ERROR, {avatar, [this] { events += "refused "; }});
        avatar->setLoadingTexture(texture(72));
    }

    ~ImageLoaderTest() override { ImageLoader::fetch = before; }

    static Texture texture(int side) { return Texture(make<GpuImage>(Bitmap(side, side))); }

    double shown()
    {
        avatar->validate();
        return avatar->image() ? avatar->image()->texture().width() : 0;
    }

    ImageLoader::Fetch before = ImageLoader::fetch;
    std::vector<std::string> requests;
    std::vector<Callback<const ImageLoader::Answer&>> answers;
    Ref<ImageLoader> avatar = make<ImageLoader>();
    std::string events;
};

TEST_F(ImageLoaderTest, showsPlaceholderWhileLoading)
{
    avatar->setSource("http://one");
    avatar->setSource("http://one");
    EXPECT_EQ(shown(), 72);
    answers[0]({.texture = texture(100), .error = ""});
    EXPECT_EQ(shown(), 100);
    EXPECT_EQ(avatar->width(), 100);
    avatar->setSource("http://two");
    EXPECT_EQ(shown(), 72);
    answers[1]({.texture = {}, .error = "404"});
    avatar->setSource("ftp://three");
    answers[2]({.texture = {}, .error = "not there", .refused = true});
    EXPECT_EQ(shown(), 72);
    EXPECT_EQ(events, "complete lost refused ");
    avatar->clearSource();
    avatar->setSource("ftp://three");
    EXPECT_EQ(requests, (std::vector<std::string>{"http://one", "http://two", "ftp://three", "ftp://three"}));
}

TEST_F(ImageLoaderTest, ignoresStaleReplies)
{
    avatar->setSource("http://one");
    avatar->setSource(texture(50));
    answers[0]({.texture = texture(100), .error = ""});
    EXPECT_EQ(shown(), 50);
    avatar->setSource("http://one");
    avatar->clearSource();
    avatar->setLoadingTexture({});
    answers[1]({.texture = texture(100), .error = ""});
    EXPECT_EQ(shown(), 0);
    EXPECT_EQ(events, "");
}

}
