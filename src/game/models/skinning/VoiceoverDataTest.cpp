/*
 * Tests how voices load, share packs and register their sounds, using the voices "captain" and
 * "default". The tests work on the shared sound library, so each one loads the voice whose sounds
 * it expects to find there. One sound, "number07", stands for the whole pack when a test asks
 * which voice is registered.
 */
#include "game/models/skinning/VoiceoverData.h"

#include "game/assets/SoundAsset.h"
#include "runtime/sound/SoundLibrary.h"
#include "testing/DeviceTest.h"
#include "testing/loadFromPack.h"

namespace {

class VoiceoverDataTest : public DeviceTest {
protected:
    static Ref<VoiceoverData> voice(const std::string& assetName)
    {
        protocol::CustomVoiceOver record;
        record.set_asseturl(assetName);
        return make<VoiceoverData>(record);
    }

    static void loadForScreen(VoiceoverData* voice)
    {
        AssetList assets;
        voice->addToLoad(assets);
        loadFromPack(assets);
    }

    static bool isRegistered(const VoiceoverData* voice)
    {
        // Finding the name is not enough, since both voices register it; the sound itself must be
        // the one from this voice's pack.
        const SoundInstance* registered = shared<SoundLibrary>()->instance("number07");
        return registered && registered->sound() == voice->soundZipAsset()->soundsList().at("number07");
    }
};

TEST_F(VoiceoverDataTest, laterSignInReusesPackAndRegistersItAgain)
{
    const auto first = voice("captain"), other = voice("default"), again = voice("captain");
    loadForScreen(first);
    EXPECT_TRUE(isRegistered(first));
    // The other voice takes over the names in between, so `again` passes only if its sounds are
    // really registered anew.
    loadForScreen(other);
    EXPECT_TRUE(isRegistered(other));
    loadForScreen(again);
    EXPECT_EQ(again->soundZipAsset(), first->soundZipAsset());
    EXPECT_TRUE(isRegistered(again));
}

TEST_F(VoiceoverDataTest, packAndSampleNeverReplaceEffects)
{
    SoundLibrary* library = shared<SoundLibrary>();
    loadFromPack({SoundAsset::SfxMark()});
    const Sound effect = SoundAsset::SfxMark()->instance()->sound();
    library->add("go", effect); // every pack has a sound of this name too
    // This is also the asset name of the voice below, so its sample must not take over or remove
    // the entry.
    library->add("captain", effect);
    const auto captain = voice("captain");
    loadForScreen(captain);
    EXPECT_TRUE(isRegistered(captain));
    captain->unload();
    for (const char* name : {"go", "captain"})
        EXPECT_TRUE(library->instance(name) && library->instance(name)->sound() == effect) << name;
}

TEST_F(VoiceoverDataTest, previewLoadsSampleThenPackWithoutChangingVoice)
{
    const auto selected = voice("default"), previewed = voice("captain");
    loadForScreen(selected);
    std::string events;
    previewed->addEventListener(
        VoiceoverData::EVENT_SAMPLE_LOADED, {previewed, [&] { events += "sample "; }});
    previewed->addEventListener(
        VoiceoverData::EVENT_RESOURCES_LOADED, {previewed, [&] { events += "pack"; }});
    previewed->load({previewed, [&] { events += "callback "; }});
    // The pack has not arrived yet, so nothing is registered.
    EXPECT_FALSE(previewed->useSounds());
    loadFromPack({previewed->soundZipAsset()});
    // The sample event comes before the pack is requested, and the callback runs before
    // EVENT_RESOURCES_LOADED.
    EXPECT_EQ(events, "sample callback pack");
    EXPECT_TRUE(isRegistered(selected));

    EXPECT_TRUE(previewed->useSounds());
    previewed->unload();
    EXPECT_FALSE(previewed->isPackLoaded());
    // Unloading frees the pack but leaves its names in the library.
    EXPECT_TRUE(shared<SoundLibrary>()->instance("number07"));
}

}
