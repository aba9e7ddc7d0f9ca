// The game's interface to a mobile device. IInterceptor explains the functions.
#pragma once
#include "game/platform/GuestInterceptor.h"

class Attribution;
class FCMMessaging;
class Notifications;

class MobileInterceptor : public GuestInterceptor {
public:
    MobileInterceptor();
    ~MobileInterceptor() override;

    void startAppsFlyer() override;
    void trackOpen() override;

    bool backgroundMusicEnabled() override;
    void setBackgroundMusicEnabled(bool enabled) override;
    bool sfxEnabled() override;
    void setSfxEnabled(bool enabled) override;
    bool voiceoverEnabled() override;
    void setVoiceoverEnabled(bool enabled) override;
    std::optional<std::string> currentRoomTypeName() override;
    void setCurrentRoomTypeName(const std::optional<std::string>& name) override;
    bool hasLiked() override;
    void setHasLiked(bool liked) override;
    bool hasRated() override;
    void setHasRated(bool rated) override;

    std::string deviceId() override { return deviceId_; }
    std::string getDeviceModel() override;
    std::string getDeviceModelRaw() override;
    std::string getOS() override;
    bool isIphone() override;
    double getScreenWidth() override;
    double getScreenHeight() override;
    void listenOrientation() override;
    std::string_view deviceOrientation() override;
    void setSystemIdleModeKeepAwake() override;
    void setSystemIdleModeNormal() override;
    void setDefaultSoundType() override;

    void initFirebase() override;
    std::string pushToken() override;
    void initLocalNotifications() override;
    void sendLocalNotification(const std::string& message, std::int64_t timestamp, const std::string& title,
        int notificationId = 0) override;
    void cancelLocalNotification(int notificationId = 0) override;

    bool shareAvailable() override;
    void systemShare(
        const std::string& text, const Bitmap* image = nullptr, const std::string& url = {}) override;

    /// The pending local notifications, including those scheduled in earlier runs.
    Notifications* notifications() const { return notifications_; }

protected:
    EventDispatcher* nativeApplication() override;

private:
    /// Reads a setting that is on by default, such as the music.
    bool isOn(std::string_view key) const;
    /// Stores a setting that is on by default.
    void storeSwitch(std::string_view key, bool on);
    /// Stores a setting that is off by default, such as whether the player has rated the game.
    void storeFlag(std::string_view key, bool set);
    void rescheduleRetentionNotification();
    void onOrientationChange();

    Ref<Attribution> attribution_;
    Ref<Notifications> notifications_;
    Ref<FCMMessaging> messaging_;
    std::string deviceId_;
    std::string_view lastNonDefaultDeviceOrientation_ =
        DeviceOrientation::ROTATED_LEFT; // the last landscape orientation
};
