#include "game/features/sideMenu/InfoArea.h"

#include "game/Constants.h"
#include "game/Game.h"
#include "game/core/LayoutHelper.h"
#include "game/features/devtools/ServiceDialog.h"
#include "game/features/sideMenu/SideMenu.h"
#include "game/features/sideMenu/SideMenuBlock.h"
#include "game/logging/NativeStageRedErrorPlate.h"
#include "game/logging/SaveHTMLLog.h"
#include "game/logging/SendLog.h"
#include "game/models/Player.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/core/time.h"

namespace {

constexpr std::int64_t FAST_TOUCH_PAUSE = 400; // ms
constexpr int TOUCHES_TO_SEE_ERROR = 5, TOUCHES_TO_SEND_LOG = 10; // not counting the first tap
constexpr Color ID_COLOR = 0x00deff;

}

InfoArea::InfoArea(SideMenu* sideMenu) : sideMenu_(sideMenu) { }

InfoArea::~InfoArea() = default;

void InfoArea::initialize()
{
    const double px = pxScale();
    background_ = SideMenuBlock::addBackground(this, 0);
    line_ = addChild(make<View>());
    SideMenuBlock::addLine(line_, 0);
    versionLabel_ = addChild(make<XTextField>(
        230 * px, 50 * px, XTextFieldStyle::getWalrus(22), "VERSION " + gameManager()->getVersionString()));
    idLabel_ = addChild(make<XTextField>(
        160 * px, 50 * px, XTextFieldStyle::getWalrus(22, ID_COLOR), "ID " + Player::playerId("no player")));
    for (XTextField* label : {versionLabel_.get(), idLabel_.get()})
        label->centerPivot();
    versionLabel_->setX(140 * px);
    idLabel_->setX(336 * px);
    versionLabel_->addEventListener(TOUCH, {this, &InfoArea::onVersionTouched});
}

void InfoArea::draw()
{
    const double px = pxScale(), lineY = ownHeight() - 2 * px;
    background_->setSize(background_->bounds().width, lineY);
    line_->setY(lineY);
    for (XTextField* label : {versionLabel_.get(), idLabel_.get()})
        label->setY(ownHeight() / 2 + 2 * px);
}

void InfoArea::onVersionTouched(Event& event)
{
    event.stopPropagation();
    if (event.data<Touches>().changed().phase != TouchPhase::began)
        return;
    if (Constants::isDevFeaturesEnabled())
        openServiceDialog();
    else
        countFastTouch();
}

void InfoArea::openServiceDialog()
{
    sideMenu_->closeMenu();
    DialogsManager::addDialog(make<ServiceDialog>(), true);
}

void InfoArea::countFastTouch()
{
    const std::int64_t now = uptime();
    if (now - std::exchange(lastTouchTime_, now) >= FAST_TOUCH_PAUSE)
        return;
    ++fastTouches_;
    if (fastTouches_ != (Game::hasUncaughtError ? TOUCHES_TO_SEE_ERROR : TOUCHES_TO_SEND_LOG))
        return;
    fastTouches_ = 0;
    if (Game::hasUncaughtError)
        NativeStageRedErrorPlate::prodShow(0);
    else
        sendLog();
}

void InfoArea::sendLog()
{
    make<SendLog>(
        "log_" + SaveHTMLLog::getDateString(false) + "_" + Player::playerId(""), SaveHTMLLog::getHTMLString())
        ->execute();
}
