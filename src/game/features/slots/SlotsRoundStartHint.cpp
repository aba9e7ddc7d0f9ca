#include "game/features/slots/SlotsRoundStartHint.h"

#include "game/core/LayoutHelper.h"
#include "game/core/StringUtils.h"
#include "game/models/Player.h"
#include "game/models/room/Room.h"
#include "game/net/TimeService.h"

namespace {

constexpr std::string_view STARTS_IN = "ROUND STARTS IN: ";
constexpr double LINE_WIDTH = 740, LINE_HEIGHT = 40, SHIFT_X = 25;
constexpr double MOVE_THRESHOLD = 12; // keeps the line still while its digits change

std::string counted(std::int64_t count, const std::string& noun)
{
    return std::to_string(count) + " " + noun + (count == 1 ? "" : "S");
}

}

SlotsRoundStartHint::SlotsRoundStartHint()
    : label_(make<XTextField>(LINE_WIDTH * pxScale(), LINE_HEIGHT * pxScale(),
          XTextFieldStyle::getMatrixComplex(31, WHITE, HAlign::left)))
{
    setTouchable(false);
    label_->setHtml(true);
    addChild(label_)->setY(-LINE_HEIGHT * pxScale());
    update();
}

void SlotsRoundStartHint::update()
{
    const Player* player = Player::current();
    const Room* room = Room::current();
    if (gameManager()->deactivated() || !player || !room)
        return;
    const std::int64_t milliseconds = room->roundStartTime() - TimeService::serverTimeMs();
    // The ball count is an estimate that goes on after a short round. A countdown to the next round therefore takes
    // precedence.
    if (room->currentRoundBallsCount() > 0 && milliseconds < 0) {
        show("ROUND IN PROGRESS: ", counted(room->currentRoundBallsCount(), "BALL"));
    } else if (room->roundStartTime() != 0 || player->isActivePlayer()) {
        if (milliseconds < 0)
            return;
        const std::int64_t seconds = milliseconds / 1000;
        timeToRoundStart_ = seconds;
        show(
            STARTS_IN, std::to_string(seconds / 60) + ":" + StringUtils::padWithZeroes(int(seconds % 60), 2));
    } else {
        show(STARTS_IN, room->bingosLeft() > 0 ? counted(room->bingosLeft(), "BINGO") : "WAIT...");
    }
}

void SlotsRoundStartHint::show(std::string_view fixed, const std::string& highlighted)
{
    std::string text = std::string(fixed) + "<font color=\"#FFFC00\">" + highlighted + "</font>";
    if (text == label_->text())
        return;
    label_->setText(std::move(text));
    const double x = SHIFT_X * pxScale() - label_->textBounds().width / 2;
    if (std::abs(x - label_->x()) > MOVE_THRESHOLD * pxScale())
        label_->setX(x);
}
