#include "game/features/social/FriendRowBase.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/core/StringUtils.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/widgets/XImage.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Quad.h"

namespace {

constexpr double AVATAR_SIZE = 58, AVATAR_BORDER = 3, TEXT_GAP = 12;

}

FriendRowBase::FriendRowBase(
    double width, double height, double avatarX, double textWidth, const std::string& label)
{
    const double px = pxScale(), frameSize = (AVATAR_SIZE + 2 * AVATAR_BORDER) * px;
    setSizeInternal(width, height);
    addBackground(width);

    Quad* frame = addChild(make<Quad>(frameSize, frameSize, WHITE));
    frame->setPosition(avatarX * px, middleY() - frameSize / 2);
    avatar_ = addChild(make<XImage>(commonTexture("avatars/default_square")));
    avatar_->setWidth(AVATAR_SIZE * px);
    avatar_->setHeight(AVATAR_SIZE * px);
    avatar_->setPosition(frame->x() + AVATAR_BORDER * px, frame->y() + AVATAR_BORDER * px);

    const double textX = frame->x() + frameSize + TEXT_GAP * px;
    name_ = addChild(make<XTextField>(textWidth * px, 44 * px, XTextFieldStyle::InboxPlayerNameStyle));
    name_->setShrinkToFit(true);
    name_->setEllipsis(true);
    name_->setPosition(textX, 3 * px);
    addChild(make<XTextField>(textWidth * px, 30 * px, XTextFieldStyle::InboxSentYouGiftStyle, label))
        ->setPosition(textX, 41 * px);
}

FriendRowBase::~FriendRowBase() = default;

double FriendRowBase::middleY()
{
    return 39 * pxScale();
}

void FriendRowBase::addBackground(double width)
{
    // The centre image has soft edges. They are not stretched, and the left and right images cover them, so that no
    // seam shows.
    const double overlap = 2 * pxScale();
    Image* center = addChild(UIConstructor::icon("dialogs/cell_center"));
    center->setScale9Grid(ResizeUtils::getScaledRect(4, 0, 8, 0));
    const Image* left = addChild(UIConstructor::icon("dialogs/cell_lft"));
    Image* right = addChild(UIConstructor::icon("dialogs/cell_rght"));
    right->setX(width - right->width());
    center->setX(left->width() - overlap);
    center->setWidth(right->x() + overlap - center->x());
}

void FriendRowBase::showName(const std::string& firstName, bool inDisplayFont)
{
    XTextFieldStyle style =
        inDisplayFont ? XTextFieldStyle::InboxPlayerNameStyle : XTextFieldStyle::InboxPlayerNameSystemFont;
    style.bold = !inDisplayFont;
    if (name_->textStyle() != style)
        name_->setTextStyle(style);
    name_->setText(inDisplayFont ? StringUtils::upperCase(firstName) : firstName);
}
