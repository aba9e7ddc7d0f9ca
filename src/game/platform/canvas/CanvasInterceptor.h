// The platform layer (IInterceptor) for the web (the "canvas") and for local desktop builds.
#pragma once
#include "game/platform/GuestInterceptor.h"

class CanvasInterceptor : public GuestInterceptor {
public:
    bool backgroundMusicEnabled() override { return isOn(music_); }
    void setBackgroundMusicEnabled(bool enabled) override { setOn(music_, enabled); }
    bool sfxEnabled() override { return isOn(sfx_); }
    void setSfxEnabled(bool enabled) override { setOn(sfx_, enabled); }
    bool voiceoverEnabled() override { return isOn(voiceover_); }
    void setVoiceoverEnabled(bool enabled) override { setOn(voiceover_, enabled); }
    /// The type of the room that the player last joined; "farm" if there is none.
    std::optional<std::string> currentRoomTypeName() override;
    /// Ignores a missing or empty name.
    void setCurrentRoomTypeName(const std::optional<std::string>& name) override;

    /// Returns the player's social network id.
    std::string deviceId() override;
    std::string getDeviceModel() override;
    std::string getDeviceModelRaw() override { return getDeviceModel(); }
    std::string getOS() override;
    double getScreenWidth() override;
    double getScreenHeight() override;

    // Blurred screenshots for the web page, as Base64 JPEG
    std::string exportScreenshot() override;
    std::string exportScreenshotHalfSized() override;

private:
    /// A cookie, read from the page once and then cached.
    struct Cookie {
        std::string name;
        bool known = false;
        std::optional<std::string> text{};

        const std::optional<std::string>& read();
        void write(const std::string& newText);
    };

    static bool isOn(Cookie& cookie);
    static void setOn(Cookie& cookie, bool on);

    Cookie music_{"BackgroundMusicEnabled"};
    Cookie sfx_{"SfxEnabled"};
    Cookie voiceover_{"VoiceoverEnabled"};
    Cookie room_{"CurrentRoomTypeName"};
};
