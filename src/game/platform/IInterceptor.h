// The game's interface to the platform: the device, or the web page that embeds it. Despite the name, it intercepts
// nothing.
#pragma once
#include "game/platform/DeviceOrientation.h"
#include "runtime/core/EventDispatcher.h"
#include "runtime/drawing/Bitmap.h"

/// Features that a platform lacks keep the default implementations, which do nothing.
class IInterceptor {
public:
    virtual ~IInterceptor() = default;

    /// Listens to Application's events: deactivate, activate, and launch by link. Web and desktop builds are never
    /// deactivated.
    template <class Data>
    void addNativeEventListener(const EventType<Data>& type, std::type_identity_t<Listener<Data>> listener)
    {
        if (EventDispatcher* application = nativeApplication())
            application->addEventListener(type, std::move(listener));
    }

    // Install attribution: finds out which ad or link brought the player
    virtual void startAppsFlyer() { }
    /// Reports to the attribution service that the player has signed in.
    virtual void trackOpen() { }

    // Persistent settings. The sound switches default to on.
    virtual bool backgroundMusicEnabled() = 0;
    virtual void setBackgroundMusicEnabled(bool enabled) = 0;
    virtual bool sfxEnabled() = 0;
    virtual void setSfxEnabled(bool enabled) = 0;
    virtual bool voiceoverEnabled() = 0;
    virtual void setVoiceoverEnabled(bool enabled) = 0;
    /// The room that the player last chose, such as "farm".
    virtual std::optional<std::string> currentRoomTypeName() = 0;
    virtual void setCurrentRoomTypeName(const std::optional<std::string>& name) = 0;
    // The credentials of a guest, see GuestAccounts. The "hash" is a random password.
    virtual std::optional<std::uint64_t> playerId() = 0;
    virtual void setPlayerId(std::optional<std::uint64_t> id) = 0;
    virtual std::optional<std::string> pwdHash() = 0;
    virtual void setPwdHash(const std::optional<std::string>& hash) = 0;
    // Whether the player has liked the game's page and rated the game
    virtual bool hasLiked() { return false; }
    virtual void setHasLiked(bool) { }
    virtual bool hasRated() { return false; }
    virtual void setHasRated(bool) { }
    void clearPlayerID() { setPlayerId({}); }
    void clearPasswordHash() { setPwdHash({}); }

    // Device details; screen sizes are in pixels
    /// Empty until known.
    virtual std::string deviceId() = 0;
    virtual std::string getDeviceModel() = 0;
    /// Returns the model code rather than its name.
    virtual std::string getDeviceModelRaw() = 0;
    virtual std::string getOS() = 0;
    virtual bool isIphone() { return false; }
    virtual double getScreenWidth() = 0;
    virtual double getScreenHeight() = 0;
    /// Starts dispatching Game::EVENT_ORIENTATION_CHANGED when the player turns the device.
    virtual void listenOrientation() { }
    virtual std::string_view deviceOrientation() { return DeviceOrientation::UNKNOWN; }
    // Whether the screen may turn off while the player is idle
    virtual void setSystemIdleModeKeepAwake() { }
    virtual void setSystemIdleModeNormal() { }
    /// Selects the "ambient" audio playback mode on iOS. Does nothing on other platforms.
    virtual void setDefaultSoundType() { }

    // Push and local notifications
    /// Starts the push service, which provides the token below.
    virtual void initFirebase() { }
    /// Empty until known.
    virtual std::string pushToken() { return {}; }
    /// Schedules the reminders for a player who stays away for a day or longer, counted from now.
    virtual void initLocalNotifications() { }
    /// Schedules a notification for `timestamp`, the Unix time in seconds. Replaces a pending notification with the
    /// same id.
    virtual void sendLocalNotification(const std::string& /*message*/, std::int64_t /*timestamp*/,
        const std::string& /*title*/, int /*notificationId*/ = 0)
    {
    }
    virtual void cancelLocalNotification(int /*notificationId*/ = 0) { }

    // The system share sheet. Where it is unavailable, the game shares through the social network.
    virtual bool shareAvailable() { return false; }
    virtual void systemShare(
        const std::string& /*text*/, const Bitmap* /*image*/ = nullptr, const std::string& /*url*/ = {})
    {
    }

    // Blurred screenshots for the embedding web page, as Base64 JPEG
    virtual std::string exportScreenshot() { return {}; }
    virtual std::string exportScreenshotHalfSized() { return {}; }

protected:
    virtual EventDispatcher* nativeApplication() { return nullptr; }
};
