// What the game asks of the device and of the page around it.
#pragma once
#include "game/platform/DeviceOrientation.h"
#include "runtime/drawing/Bitmap.h"

class IStoreItem;

/// What a platform does not do stays as it is here: nothing, or the plain answer.
class IInterceptor {
public:
    virtual ~IInterceptor() = default;

    // Attribution: where the player has come from.
    virtual void startAppsFlyer() { }
    virtual void trackInstall() { }
    virtual void trackOpen() { }
    virtual void trackPurchase(IStoreItem*) { }

    // Kept between runs. The sound switches are on until the player turns them off.
    virtual bool backgroundMusicEnabled() { return true; }
    virtual void setBackgroundMusicEnabled(bool) { }
    virtual bool sfxEnabled() { return true; }
    virtual void setSfxEnabled(bool) { }
    virtual bool voiceoverEnabled() { return true; }
    virtual void setVoiceoverEnabled(bool) { }
    virtual std::optional<std::uint64_t> playerId() { return {}; }
    virtual void setPlayerId(std::optional<std::uint64_t>) { }
    virtual std::optional<std::string> pwdHash() { return {}; }
    virtual void setPwdHash(const std::optional<std::string>&) { }
    virtual std::optional<std::string> currentRoomTypeName() { return {}; }
    virtual void setCurrentRoomTypeName(const std::optional<std::string>&) { }
    virtual bool hasLiked() { return false; }
    virtual void setHasLiked(bool) { }
    virtual bool hasRated() { return false; }
    virtual void setHasRated(bool) { }
    void clearPlayerID() { setPlayerId({}); }
    void clearPasswordHash() { setPwdHash({}); }

    // The device and its screen, in pixels
    virtual std::string deviceId() { return {}; }
    virtual std::string getDeviceModel() = 0;
    /// The code of the model rather than its name.
    virtual std::string getDeviceModelRaw() = 0;
    virtual std::string getOS() = 0;
    virtual bool isIphone() { return false; }
    virtual double getScreenWidth() = 0;
    virtual double getScreenHeight() = 0;
    virtual void listenOrientation() { }
    virtual std::string_view deviceOrientation() { return DeviceOrientation::UNKNOWN; }
    virtual void setSystemIdleModeKeepAwake() { }
    virtual void setSystemIdleModeNormal() { }

    // Messages that reach the player while he is elsewhere
    virtual void initFirebase() { }
    virtual std::string pushToken() { return {}; }
    virtual void initLocalNotifications() { }
    /// `timestamp` in seconds since 1970. Takes the place of an earlier one with the same id.
    virtual void sendLocalNotification(const std::string& /*message*/, std::int32_t /*timestamp*/,
        const std::string& /*title*/, int /*notificationId*/ = 0)
    {
    }
    virtual void cancelLocalNotification(int /*notificationId*/ = 0) { }

    // The system's way to share. Without it the social network serves.
    virtual void initShare() { }
    virtual bool shareAvailable() { return false; }
    virtual void systemShare(
        const std::string& /*text*/, const Bitmap* /*image*/ = nullptr, const std::string& /*url*/ = {})
    {
    }

    // For the web page around the game: a blurred picture of it, as Base64 of a JPEG file.
    virtual std::string exportScreenshot() { return {}; }
    virtual std::string exportScreenshotHalfSized() { return {}; }
};
