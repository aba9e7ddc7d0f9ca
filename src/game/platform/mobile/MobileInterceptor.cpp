#include "game/platform/mobile/MobileInterceptor.h"

#include "game/Constants.h"
#include "game/Game.h"
#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/core/Settings.h"
#include "game/logging/sosTrace.h"
#include "game/net/TimeService.h"
#include "game/platform/IPhoneModelDecoder.h"
#include "game/platform/PlatformServices.h"
#include "game/platform/PushData.h"
#include "game/platform/mobile/FCMMessaging.h"
#include "runtime/device/Application.h"
#include "runtime/device/Attribution.h"
#include "runtime/device/Device.h"
#include "runtime/device/Notifications.h"
#include "runtime/device/share.h"
#include "runtime/sound/SoundDevice.h"

namespace {

constexpr std::string_view MUSIC_KEY = "BackgroundMusicEnabled";
constexpr std::string_view SFX_KEY = "SfxEnabled";
constexpr std::string_view VOICEOVER_KEY = "VoiceoverEnabled";

constexpr const char* ANDROID_CHANNEL_ID = "ruvezudadirazodivez";

constexpr std::int64_t DAY = 24 * 60 * 60;

struct Reminder {
    int id; // offset from PushData::RETENTION_PUSH_ID
    std::int64_t days; // since the last session
    std::string (PushData::*text)() const;
};

constexpr std::array reminders{
    Reminder{1, 3, &PushData::getRetentionThreeDaysPush},
    Reminder{2, 7, &PushData::getRetentionWeekPush},
    Reminder{3, 14, &PushData::getRetentionTwoWeekPush},
    Reminder{4, 1, &PushData::getRetentionOneDayPush},
    Reminder{5, 30, &PushData::getRetentionOneMonthPush},
};

void logTap(const NotificationTap& tap)
{
    sosTrace(std::string("was app active when notification was dispatched? ")
            + (tap.wasAppActive ? "true" : "false"),
        SOSLog::FINER);
    sosTrace("notificationId: " + std::to_string(tap.notification.id), SOSLog::FINER);
    sosTrace("payload: " + tap.notification.payload, SOSLog::FINER);
}

}

MobileInterceptor::MobileInterceptor()
    : attribution_(make<Attribution>()), notifications_(make<Notifications>())
{
    notifications_->addEventListener(
        Notifications::TAPPED, {this, [](const NotificationTap& tap) { logTap(tap); }});
}

MobileInterceptor::~MobileInterceptor() = default;

EventDispatcher* MobileInterceptor::nativeApplication()
{
    return shared<Application>();
}

void MobileInterceptor::startAppsFlyer()
{
    attribution_->addEventListener(Attribution::OPEN_DATA,
        {this, [](const std::string& data) { gameManager()->setTrackingDataAppOpen(data); }});
    attribution_->addEventListener(Attribution::INSTALL_DATA, {this, [](const std::string& data) {
        gameManager()->analyticsManager()->sendInstallConversationData(data);
        gameManager()->setTrackingData(data);
    }});
    for (const EventType<std::string>& failure : {Attribution::INSTALL_FAILED, Attribution::OPEN_FAILED})
        attribution_->addEventListener(failure, {this, [name = failure.name](const std::string& data) {
            sosTrace("MobileInterceptor.afeHandler > e : " + std::string(name) + " : " + data, SOSLog::INFO);
        }});
    attribution_->start(Constants::AF_DEV_KEY(), PlatformServices::isIOS() ? Constants::APPLE_ID() : "");
}

void MobileInterceptor::trackOpen()
{
    attribution_->trackOpen();
}

bool MobileInterceptor::isOn(std::string_view key) const
{
    const auto byte = store_.get(key);
    return !byte || byte->empty() || byte->front() != 0;
}

void MobileInterceptor::storeSwitch(std::string_view key, bool on)
{
    store_.set(key, std::string(1, char(on)));
}

bool MobileInterceptor::backgroundMusicEnabled()
{
    return isOn(MUSIC_KEY);
}

void MobileInterceptor::setBackgroundMusicEnabled(bool enabled)
{
    storeSwitch(MUSIC_KEY, enabled);
}

bool MobileInterceptor::sfxEnabled()
{
    return isOn(SFX_KEY);
}

void MobileInterceptor::setSfxEnabled(bool enabled)
{
    storeSwitch(SFX_KEY, enabled);
}

bool MobileInterceptor::voiceoverEnabled()
{
    return isOn(VOICEOVER_KEY);
}

void MobileInterceptor::setVoiceoverEnabled(bool enabled)
{
    storeSwitch(VOICEOVER_KEY, enabled);
}

std::optional<std::string> MobileInterceptor::currentRoomTypeName()
{
    return store_.get(GameManager::CURRENT_ROOM_TYPE_NAME_KEY);
}

void MobileInterceptor::setCurrentRoomTypeName(const std::optional<std::string>& name)
{
    storeValue(GameManager::CURRENT_ROOM_TYPE_NAME_KEY, name);
}

void MobileInterceptor::storeFlag(std::string_view key, bool set)
{
    storeValue(key, set ? std::optional<std::string>("true") : std::nullopt);
}

bool MobileInterceptor::hasLiked()
{
    return !store_.get(GameManager::HAS_LIKED).value_or("").empty();
}

void MobileInterceptor::setHasLiked(bool liked)
{
    storeFlag(GameManager::HAS_LIKED, liked);
}

bool MobileInterceptor::hasRated()
{
    return !store_.get(GameManager::HAS_RATED).value_or("").empty();
}

void MobileInterceptor::setHasRated(bool rated)
{
    storeFlag(GameManager::HAS_RATED, rated);
}

std::string MobileInterceptor::getDeviceModel()
{
    return PlatformServices::isIOS() ? IPhoneModelDecoder::decode(device.model) : device.model;
}

std::string MobileInterceptor::getDeviceModelRaw()
{
    return device.model;
}

std::string MobileInterceptor::getOS()
{
    return device.systemName + " " + device.systemVersion;
}

bool MobileInterceptor::isIphone()
{
    return device.model.find("iPhone") != std::string::npos;
}

double MobileInterceptor::getScreenWidth()
{
    return device.screenWidth;
}

double MobileInterceptor::getScreenHeight()
{
    return device.screenHeight;
}

void MobileInterceptor::listenOrientation()
{
    constexpr bool supported = true; // every emulated device can be rotated
    sosTrace("MobileInterceptor.listenOrientation", supported, SOSLog::DEBUG);
    addNativeEventListener(Application::ORIENTATION_CHANGE, {this, &MobileInterceptor::onOrientationChange});
    deviceOrientation(); // records the initial orientation
}

void MobileInterceptor::onOrientationChange()
{
    deviceOrientation(); // records the new orientation
    if (!gameManager()->deactivated())
        Game::dispatchEvent(Game::EVENT_ORIENTATION_CHANGED);
    sosTrace("MobileInterceptort.orientationChanged", shared<Application>()->orientation(), SOSLog::DEBUG);
}

std::string_view MobileInterceptor::deviceOrientation()
{
    const std::string_view now = DeviceOrientation::getByString(shared<Application>()->orientation());
    if (now == DeviceOrientation::ROTATED_LEFT || now == DeviceOrientation::ROTATED_RIGHT)
        lastNonDefaultDeviceOrientation_ = now;
    sosTrace("MobileInterceptor.deviceOrientation", now, SOSLog::DEBUG);
    return lastNonDefaultDeviceOrientation_;
}

void MobileInterceptor::setSystemIdleModeKeepAwake()
{
    shared<Application>()->setKeepAwake(true);
}

void MobileInterceptor::setSystemIdleModeNormal()
{
    shared<Application>()->setKeepAwake(false);
}

void MobileInterceptor::setDefaultSoundType()
{
    if (PlatformServices::isIOS())
        SoundDevice::useAmbientPlayback();
}

void MobileInterceptor::initFirebase()
{
    messaging_ = make<FCMMessaging>(
        Callback<const std::string&>(this, [this](const std::string& id) { deviceId_ = id; }), pushToken());
}

std::string MobileInterceptor::pushToken()
{
    return messaging_ ? messaging_->pushToken() : "";
}

void MobileInterceptor::initLocalNotifications()
{
    sosTrace("MobileInterceptor.initLocalNotifications", SOSLog::FINER);
    if (PlatformServices::isAndroid())
        notifications_->registerChannel({ANDROID_CHANNEL_ID, "Pellora Bingo", "Pellora Bingo Notifications"});
    rescheduleRetentionNotification();
}

void MobileInterceptor::rescheduleRetentionNotification()
{
    const PushData* texts = gameManager()->pushData();
    for (const Reminder& each : reminders)
        sendLocalNotification((texts->*each.text)(), TimeService::serverTime() + each.days * DAY,
            PushData::PUSH_TITLE, PushData::RETENTION_PUSH_ID + each.id);
}

void MobileInterceptor::sendLocalNotification(
    const std::string& message, std::int64_t timestamp, const std::string& title, int notificationId)
{
    const int alarm = notifications_->schedule({notificationId, title, message, timestamp * 1000,
        PlatformServices::isAndroid() ? ANDROID_CHANNEL_ID : ""});
    sosTrace("alarmID : " + std::to_string(alarm), SOSLog::FINER);
}

void MobileInterceptor::cancelLocalNotification(int notificationId)
{
    notifications_->cancel(notificationId);
}

bool MobileInterceptor::shareAvailable()
{
    return !Settings::instance()->shareLink().empty();
}

void MobileInterceptor::systemShare(const std::string& text, const Bitmap* image, const std::string& url)
{
    share(text, image, url);
}
