#include "game/features/social/InboxItemRenderer.h"

#include "game/core/LayoutHelper.h"
#include "game/models/Player.h"
#include "game/models/gifts/IncomingGiftData.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/widgets/XButton.h"
#include "game/ui/widgets/XImage.h"
#include "runtime/display/Quad.h"

namespace {

constexpr double TRASH_AREA = 76, TEXT_WIDTH = 270, CASH_X = 428, BUTTON_MARGIN = 8;

}

InboxItemRenderer::InboxItemRenderer(double width, double height)
    : FriendRowBase(width, height, TRASH_AREA, TEXT_WIDTH, "HI, I SENT YOU A GIFT")
{
    const double px = pxScale();
    const auto addCentred = [this](auto view, double x) {
        view->setPosition(x, middleY() - view->height() / 2);
        return addChild(view);
    };

    trashButton_ = make<XButton>(XButtonStyle::InboxTrash);
    addCentred(trashButton_, (TRASH_AREA * px - trashButton_->width()) / 2);
    trashButton_->addEventListener(
        TRIGGERED, {this, [this] { dispatchEvent(ROW_CANCEL_TRIGGER, this, true); }});
    Quad* trashArea = addCentred(make<Quad>(TRASH_AREA * px, TRASH_AREA * px), 0);
    trashArea->setAlpha(0);
    trashButton_->addReactDisplayObject(trashArea);

    const Image* cash = addCentred(UIConstructor::icon("bars/cash", 0.72), CASH_X * px);
    amount_ = addChild(make<XTextField>(0, 2 * middleY(), XTextFieldStyle::InboxPrizeAmount));
    amount_->setX(cash->x() + cash->width() + 4 * px);

    acceptButton_ = make<XButton>(XButtonStyle::InboxGreenButton, "ACCEPT");
    addCentred(acceptButton_, width - acceptButton_->width() - BUTTON_MARGIN * px);
    acceptButton_->addEventListener(
        TRIGGERED, {this, [this] { dispatchEvent(ROW_ACCEPT_TRIGGER, this, true); }});
}

InboxItemRenderer::~InboxItemRenderer() = default;

void InboxItemRenderer::draw()
{
    const auto* gift = dataAs<IncomingGiftData>();
    if (!gift || !isInvalid(DATA))
        return;
    avatar()->setImageURL(Player::getAvatarURL("", gift->senderID));
    showName(gift->senderFirstName(), gift->isFirstNameLatinChars());
    amount_->setText(std::to_string(gift->cashBonus));
}
