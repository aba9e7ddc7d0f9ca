#include "game/features/sideMenu/SoundOptionsBlock.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/DDNAUIInteractionEvent.h"
#include "game/assets/AtlasAsset.h"
#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "game/core/Settings.h"
#include "game/features/round/GameScreen.h"
#include "game/features/sideMenu/SideMenuBlock.h"
#include "game/models/skinning/SkinningData.h"
#include "game/net/ClientDataManager.h"
#include "game/platform/PlatformServices.h"
#include "game/ui/widgets/FullscreenButton.h"
#include "runtime/controls/LayoutGroup.h"
#include "runtime/controls/ToggleButton.h"
#include "runtime/device/Application.h"

namespace {

constexpr double BACKGROUND_HEIGHT = 99;

Ref<Image> icon(const char* name, double alpha)
{
    auto image = make<Image>(commonTexture(name));
    image->setAlpha(alpha);
    return image;
}

/// Returns the player's setting, whether or not the snow has loaded yet.
bool isSnowEnabled()
{
    return gameManager()->clientDataManager()->getValue(SkinningData::KEY_SNOW_ENABLED, true).isSet();
}

void toggleSnowSetting()
{
    const bool enabled = !isSnowEnabled();
    gameManager()->clientDataManager()->setValue(SkinningData::KEY_SNOW_ENABLED, enabled);
    GameScreen* screen = GameScreen::current();
    if (screen && screen->hasSnow() != enabled)
        screen->toggleSnow();
}

}

struct SoundOptionsBlock::SoundSwitch {
    const char *icon, *name;
    bool (SoundManager::*isOn)() const;
    void (SoundManager::*turn)(bool on);
};

void SoundOptionsBlock::initialize()
{
    static constexpr std::array soundSwitches{
        SoundSwitch{"side_menu/music_icon", "musicButton", &SoundManager::backgroundMusicEnabled,
            &SoundManager::setBackgroundMusicEnabled},
        SoundSwitch{
            "side_menu/sound_icon", "sfxButton", &SoundManager::sfxEnabled, &SoundManager::setSfxEnabled},
        SoundSwitch{"side_menu/voice_over_icon", "voiceoverButton", &SoundManager::voiceoverEnabled,
            &SoundManager::setVoiceoverEnabled},
    };
    SideMenuBlock::addBackground(this, BACKGROUND_HEIGHT);
    SideMenuBlock::addLine(this, BACKGROUND_HEIGHT);
    switches_ = addChild(make<LayoutGroup>(make<Layout>(Layout::Direction::right)));
    switches_->setSize(SideMenuBlock::WIDTH * pxScale(), 98 * pxScale());
    std::ranges::for_each(soundSwitches, [this](const SoundSwitch& each) { addSoundSwitch(each); });
    const bool withSnow = Settings::instance()->snowEnabled();
    if (withSnow)
        addSwitch("side_menu/snowflake_icon", isSnowEnabled(), {this, [] { toggleSnowSetting(); }});
    const bool withFullScreen = PlatformServices::isCanvas() && Application::allowsFullScreen();
    if (withFullScreen)
        switches_->addChild(make<FullscreenButton>());
    arrange(withSnow, withFullScreen);
}

void SoundOptionsBlock::addSoundSwitch(const SoundSwitch& sounds)
{
    const auto isOn = [sounds] { return (SoundManager::instance()->*sounds.isOn)(); };
    addSwitch(sounds.icon, isOn(), {this, [sounds, isOn] {
        gameManager()->analyticsManager()->sendDeltaDNAEvent(
            DDNAUIInteractionEvent("triggered", "sideMenu", sounds.name, "button"));
        (SoundManager::instance()->*sounds.turn)(!isOn());
    }});
}

void SoundOptionsBlock::addSwitch(const char* name, bool on, Listener<void> onPress)
{
    const auto button = switches_->addChild(make<ToggleButton>(icon(name, 0.5)));
    button->setSelectedSkin(icon(name, 1));
    button->setSelected(on);
    button->setHandCursor(true);
    button->addEventListener(TRIGGERED, std::move(onPress));
}

void SoundOptionsBlock::arrange(bool withSnow, bool withFullScreen)
{
    const bool full = withSnow && withFullScreen;
    const bool roomy = !withSnow && !withFullScreen;
    Layout* layout = switches_->layout();
    layout->setAlign(HAlign::center, VAlign::center);
    layout->setGap((full ? 23 : roomy ? 72 : 32) * pxScale());
    layout->setPaddingRight(full ? 21 * pxScale() : 0);
    if (full)
        for (const Ref<View>& button : switches_->children())
            button->setScale(0.9);
}
