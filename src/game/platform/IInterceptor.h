// What the game asks of the device and of the page around it.
#pragma once
#include "game/platform/DeviceOrientation.h"
#include "runtime/core/EventDispatcher.h"
#include "runtime/drawing/Bitmap.h"

/// What a platform does not do stays as it is here: nothing, or the plain answer.
class IInterceptor {
public:
    virtual ~IInterceptor() = default;

    /// Hears of Application's events: put aside, in front again, called by a link. On the web and on desktops the game
    /// is never put aside.
    template <class Data>
    void addNativeEventListener(const EventType<Data>& type, std::type_identity_t<Listener<Data>> listener)
    {
        if (EventDispatcher* application = nativeApplication())
            application->addEventListener(type, std::move(listener));
    }

    // Attribution: where the player has come from
    virtual void startAppsFlyer() { }
    virtual void trackOpen() { }

    // Kept between runs. The sound switches are on until the player turns them off.
    virtual bool backgroundMusicEnabled() = 0;
    virtual void setBackgroundMusicEnabled(bool enabled) = 0;
    virtual bool sfxEnabled() = 0;
    virtual void setSfxEnabled(bool enabled) = 0;
    virtual bool voiceoverEnabled() = 0;
    virtual void setVoiceoverEnabled(bool enabled) = 0;
    virtual std::optional<std::string> currentRoomTypeName() = 0;
    virtual void setCurrentRoomTypeName(const std::optional<std::string>& name) = 0;
    virtual std::optional<std::uint64_t> playerId() = 0;
    virtual void setPlayerId(std::optional<std::uint64_t> id) = 0;
    virtual std::optional<std::string> pwdHash() = 0;
    virtual void setPwdHash(const std::optional<std::string>& hash) = 0;
    virtual bool hasLiked() { return false; }
    virtual void setHasLiked(bool) { }
    virtual bool hasRated() { return false; }
    virtual void setHasRated(bool) { }
    /// The server does not know the guest any more: he is kept for whoever may find him again, and the next sign-in
    /// makes a new one.
    virtual void setGuestAside() { }
    void clearPlayerID() { setPlayerId({}); }
    void clearPasswordHash() { setPwdHash({}); }

    // The device and its screen, in pixels
    /// Empty until it is known.
    virtual std::string deviceId() = 0;
    virtual std::string getDeviceModel() = 0;
    /// The code of the model rather than its name.
    virtual std::string getDeviceModelRaw() = 0;
    virtual std::string getOS() = 0;
    virtual bool isIphone() { return false; }
    virtual double getScreenWidth() = 0;
    virtual double getScreenHeight() = 0;
    /// From now on the game hears when the handset is turned round.
    virtual void listenOrientation() { }
    virtual std::string_view deviceOrientation() { return DeviceOrientation::UNKNOWN; }
    virtual void setSystemIdleModeKeepAwake() { }
    virtual void setSystemIdleModeNormal() { }
    /// Selects ambient playback on iOS.
    virtual void setDefaultSoundType() { }

    // Messages that reach the player while he is elsewhere
    virtual void initFirebase() { }
    /// Empty until it is known.
    virtual std::string pushToken() { return {}; }
    /// Reminds of the game when the player stays away for a day or longer, counted from now.
    virtual void initLocalNotifications() { }
    /// `timestamp` in seconds since 1970. Takes the place of an earlier one with the same id.
    virtual void sendLocalNotification(const std::string& /*message*/, std::int64_t /*timestamp*/,
        const std::string& /*title*/, int /*notificationId*/ = 0)
    {
    }
    virtual void cancelLocalNotification(int /*notificationId*/ = 0) { }

    // The system's way to share. Where there is none, the social network serves.
    virtual bool shareAvailable() { return false; }
    virtual void systemShare(
        const std::string& /*text*/, const Bitmap* /*image*/ = nullptr, const std::string& /*url*/ = {})
    {
    }

    // For the web page around the game: a blurred picture of it, as Base64 of a JPEG file
    virtual std::string exportScreenshot() { return {}; }
    virtual std::string exportScreenshotHalfSized() { return {}; }

protected:
    virtual EventDispatcher* nativeApplication() { return nullptr; }
};
