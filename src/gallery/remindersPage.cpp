#include "gallery/GalleryPage.h"
#include "gallery/textStyles.h"
#include "game/GameManager.h"
#include "game/core/StringUtils.h"
#include "game/platform/PlatformServices.h"
#include "game/platform/PushData.h"
#include "game/platform/mobile/MobileInterceptor.h"
#include "game/ui/effects/EffectsManager.h"
#include "runtime/controls/Button.h"
#include "runtime/core/time.h"
#include "runtime/device/Notifications.h"
#include "runtime/display/Stage.h"

namespace {

/// Lists the pending notifications by time left.
class ReminderList : public View {
public:
    explicit ReminderList(GallerySheet& sheet)
    {
        for (Row& row : rows_) {
            const double y = 74. * double(&row - rows_.data());
            addAt(this, sheet.nineSlice("store/dark_purple_background", {24, 24, 2, 2}, 1160, 66), 0, y);
            row.time = addTextAt(this, "", boardText(26, HONEY), 120, y + 33);
            row.text = addAt(this, make<Label>("", textFormat, 900., 66.), 240, y);
        }
        timers.start(250, {this, &ReminderList::update});
        update();
    }

private:
    struct Row {
        Label* time;
        Label* text;
    };

    void update()
    {
        const auto* mobile = dynamic_cast<MobileInterceptor*>(PlatformServices::interceptor());
        std::vector<Notification> pending; // empty in the canvas edition
        if (mobile)
            pending = mobile->notifications()->pending();
        std::ranges::sort(pending, {}, &Notification::time);
        for (std::size_t i = 0; i < rows_.size(); ++i) {
            const bool used = i < pending.size();
            const int seconds = used ? int((pending[i].time - wallTime() + 999) / 1000) : 0;
            rows_[i].time->setText(used
                    ? StringUtils::formatTime(seconds, seconds < 86400 ? "{1}:{2}:{3}" : "{0} d {1}:{2}")
                    : "");
            rows_[i].text->setText(used ? pending[i].text : "");
        }
    }

    const TextFormat textFormat{
        .font = "Chateau de Garage", .size = 24, .color = WHITE, .hAlign = HAlign::left, .effects = {}};
    std::array<Row, 7> rows_{};
};

const GalleryPage reminders{"reminders", [](GallerySheet& sheet) {
    IInterceptor* device = PlatformServices::interceptor();
    const PushData* texts = gameManager()->pushData();
    const std::int64_t now = wallTime() / 1000;
    device->initLocalNotifications();
    device->sendLocalNotification(texts->getCashBonusPush(), now + 8, PushData::PUSH_TITLE);
    device->sendLocalNotification(
        texts->getChestOpenedPush(), now + 3600, PushData::PUSH_TITLE, PushData::CHEST_PUSH_ID);

    sheet.caption("Pending notifications", 60, 50);
    addAt(&sheet, make<ReminderList>(sheet), 60, 76);
    auto skin = sheet.nineSlice("buttons/green_base", {96, 0, 12, 0}, 300, 64);
    auto button = make<Button>(skin, "SCREEN TEXT", boardText(30));
    button->addEventListener(View::TRIGGERED, {button, [view = button.get()] {
        gameManager()->setStage(view->stage());
        EffectsManager::showScreenText("Send log progress: 40%");
    }});
    addAt(&sheet, button, 60, 620);
}};

}
