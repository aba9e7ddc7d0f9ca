#include "runtime/clips/ClipReader.h"

#include "testing/writeZip.h"

namespace {

std::string bundleWith(const std::string& clips)
{
    return writeZip({{"clips.txt", clips}, {"atlas.png", encodePng(Bitmap(8, 8))},
        {"atlas.xml",
            "<TextureAtlas><SubTexture name='cat/eyes' x='1' y='2' width='3' height='4'/></TextureAtlas>"}});
}

class ClipReaderTest : public testing::TestWithParam<bool> { };

INSTANTIATE_TEST_SUITE_P(Packed, ClipReaderTest, testing::Bool());

TEST_P(ClipReaderTest, readsEveryKindOfRecord)
{
    ClipReader reader(bundleWith(R"(
clip blink 10 1 0 0 3 4
object eyes cat/eyes
frame 1
0 1 0 0 1 0 0 1
clip cat 24.5 2 -5 -6 70 80
object face clip:blink
object hole cat/eyes mask
sequence wait 2 2
event 2 purr loudly
frame 0
frame 2
1 1 0 0 1 0 0 1
0 0.5 0.1 -0.1 0.5 7 8 0.25 1
)"),
        "cat.zip");
    if (GetParam()) // as if another program had read it
        reader = ClipReader(reader.pack(), "cat.zip");
    const auto bundle = reader.makeBundle();

    EXPECT_FALSE(bundle->timeline("dog"));
    const Timeline& cat = *bundle->timeline("cat");
    EXPECT_EQ(cat.framesPerSecond, 24.5);
    EXPECT_EQ(cat.bounds, (Rect{-5, -6, 70, 80}));
    EXPECT_EQ(cat.parts.at(0).clip, bundle->timeline("blink"));
    EXPECT_TRUE(cat.parts.at(1).mask);
    EXPECT_EQ(cat.parts.at(1).texture.region, (Rect{1, 2, 3, 4}));
    EXPECT_EQ(cat.sequences.at(0).first, 2);
    EXPECT_EQ(cat.frames.at(1).events.at(0).data, "loudly");
    EXPECT_TRUE(cat.frames.at(0).instances.empty());
    EXPECT_GE(cat.frames.at(1).instances.capacity(), 4) << "inserting two layers would copy all frames";
    const Timeline::Instance& face = cat.frames.at(1).instances.at(1);
    EXPECT_EQ(face.matrix, (Affine{0.5, 0.1, -0.1, 0.5, 7, 8}));
    EXPECT_EQ(face.alpha, 0.25);
    EXPECT_EQ(face.mask, 1);
}

std::string errorFor(const std::string& archive)
{
    try {
        ClipReader(archive, "cat.zip");
    } catch (const std::runtime_error& error) {
        return error.what();
    }
    return "none";
}

TEST(ClipReaderErrorsTest, nameFileAndLine)
{
    EXPECT_TRUE(errorFor("PK").starts_with("Cannot read the animation bundle cat.zip: "));

    const std::string begin = "clip cat 24 1 0 0 9 9\nobject eyes cat/eyes\n";
    const std::pair<std::string, const char*> cases[]{
        {"object eyes cat/eyes", "line 1: a clip line must come first"},
        {"clip cat 24 99999 0 0 9 9", "line 1: number out of range"},
        {"clip cat 24 1 0 0 9 nan", "line 1: not a number: nan"},
        {begin, "line 2: missing frames in clip cat"},
        {begin + "object face clip:cat", "line 3: no clip of this name defined earlier: cat"},
        {begin + "frame 1", "line 3: incomplete frame"},
        {begin + "frame 1\n1 1 0 0 1 0 0 1", "line 4: number out of range"},
        {begin + "object ear cat/ear\nframe 2\n0 1 0 0 1 0 0 1\n0 1 0 0 1 0 0 1",
            "line 6: an object appears twice in a frame"},
        {begin + "frame 0\nframe 0", "line 4: too many frames"},
    };
    for (const auto& [text, error] : cases)
        EXPECT_EQ(errorFor(bundleWith(text)),
            std::string("Cannot read the animation bundle cat.zip: clips.txt, ") + error);

    // Each clip contains the previous one forty times: a small file, but a huge tree.
    std::string nested = "clip c0 24 1 0 0 9 9\nframe 0\n";
    for (int i = 1; i < 6; ++i) {
        nested += "clip c" + std::to_string(i) + " 24 1 0 0 9 9\n";
        for (int object = 0; object < 40; ++object)
            nested += "object o clip:c" + std::to_string(i - 1) + "\n";
        nested += "frame 0\n";
    }
    EXPECT_NE(errorFor(bundleWith(nested)).find("nested clips are too deep"), std::string::npos);
}

}
