#include "gallery/GalleryPage.h"
#include "game/assets/SoundZipAsset.h"
#include "game/audio/SoundLoadAssetQueue.h"
#include "game/audio/SoundManager.h"
#include "game/models/room/Room.h"
#include "game/ui/widgets/XButton.h"
#include "runtime/core/random.h"
#include "runtime/display/Quad.h"

namespace {

SoundManager* sounds()
{
    return SoundManager::instance();
}

/// Shows a volume bar for each playing sound.
class Volumes : public View {
public:
    Volumes() { addEventListener(ENTER_FRAME, {this, &Volumes::show}); }

private:
    void show()
    {
        while (!children().empty())
            children().back()->destroy();
        double y = 0;
        for (const auto& sound : shared<SoundLibrary>()->playing()) {
            addAt(this, make<Quad>(1220, 18, 0xe4d8f0), 0, y);
            addAt(this, make<Quad>(1220 * sound->volume(), 18, 0x9a4bb0), 0, y);
            y += 24;
        }
    }
};

/// The voice needs a current room and a loaded pack.
void prepareVoice(View* page)
{
    Room::setCurrent(make<Room>(protocol::RoomMessage()).get());
    const auto voice = make<SoundZipAsset>("sounds/voiceover/default.zip");
    voice->load({page, [voice] {
        for (const auto& [name, sound] : voice->soundsList())
            shared<SoundLibrary>()->add(name, sound);
    }});
}

void playTrack(const char* name)
{
    sounds()->playSoundtrack(
        make<SoundAsset>("sounds/music/" + std::string(name) + ".mp3", SoundAsset::TYPE_SOUNDTRACK).get());
}

struct Command {
    const char* name;
    void (*run)();
};

const std::vector<Command> commands{
    {"Fair", [] { playTrack("fair"); }},
    {"Harbour", [] { playTrack("harbour"); }},
    {"Winter", [] { playTrack("winter"); }},
    {"Lower music", [] { sounds()->setSoundtrackVolume(SoundManager::BACKGROUND_STORE_VOLUME); }},
    {"Stop music", [] { sounds()->stopSoundtrack(); }},
    {"Ball", [] { sounds()->playBallNumber(1 + randomIndex(75)); }},
    {"Bingo", [] { sounds()->playBingo(); }},
    {"Bad bingo", [] { sounds()->playBadBingo(); }},
    {"Mark", [] { sounds()->playMark(); }},
    {"Chest", [] { sounds()->playSfx(SoundAsset::OpenChestChestOpen()); }},
    {"Fire", [] { sounds()->playSfxLoop(SoundAsset::X2BoostFireLoop(), 2.9, 0.07, 0.05); }},
    {"Stop fire", [] { sounds()->stopSfxLoop(SoundAsset::X2BoostFireLoop()); }},
    {"Pause all", [] { sounds()->pause(); }},
    {"Resume all", [] { sounds()->resume(); }},
};

const GalleryPage page{"sounds", [](GallerySheet& sheet) {
    prepareVoice(&sheet);
    sounds()->setSoundLoadQueue(make<SoundLoadAssetQueue>());
    sounds()->soundLoadQueue()->loadFullList({});
    for (std::size_t i = 0; i < commands.size(); ++i) {
        auto button = make<XButton>(XButtonStyle::GreenButton, commands[i].name);
        button->addEventListener(View::TRIGGERED, {button, [run = commands[i].run] { run(); }});
        addAt(&sheet, button, 30 + double(i % 5) * 245, 40 + double(i / 5) * 90);
    }
    sheet.caption("playing sounds and their volumes", 30, 320);
    addAt(&sheet, make<Volumes>(), 30, 340);
}};

}
