#include "game/features/social/FriendPickerDialog.h"

#include "game/Constants.h"
#include "game/core/LayoutHelper.h"
#include "game/core/Settings.h"
#include "game/features/social/SendGiftInviteFriendItemRenderer.h"
#include "runtime/controls/Button.h"
#include "runtime/controls/List.h"
#include "runtime/display/Quad.h"

namespace {

using Row = SendGiftInviteFriendItemRenderer;

constexpr int COLUMNS = 2, MINIMUM_LINES = 4;
constexpr double SELECT_ALL_WIDTH = 220, SELECT_ALL_HEIGHT = 84;
constexpr Color SELECT_ALL_COLOR = 0xcfcfcf;

}

FriendPickerDialog::~FriendPickerDialog() = default;

void FriendPickerDialog::addPicker(const std::string& rowLabel, bool isSendGifts)
{
    const double px = pxScale();
    const auto layout = make<Layout>(Layout::Direction::down, COLUMNS);
    layout->setGap(ROW_GAP * px);
    layout->setGapInLine((LIST_WIDTH - COLUMNS * Row::WIDTH) * px);
    list_ = content()->addChild(make<List>(
        layout, [=] { return make<Row>(Row::WIDTH * px, Row::HEIGHT * px, rowLabel, isSendGifts); }));
    list_->setHorizontalScrolling(false);
    list_->setCollection(make<ListCollection>());
    list_->addEventListener(Row::EVENT_CHECKBOX_CHANGE, {this, &FriendPickerDialog::onRowToggled});

    progressText_ = content()->addChild(makeText("", XTextFieldStyle::InviteOutOfStyle, LIST_WIDTH, 44));
    progressText_->setX((backgroundWidth() - progressText_->width()) / 2);

    addSelectAllControl();
    setAllSelected(Settings::instance()->preselectAll());
    selectAllFriends(allSelected_);
}

void FriendPickerDialog::addSelectAllControl()
{
    const double px = pxScale();
    const auto area = make<Quad>(SELECT_ALL_WIDTH * px, SELECT_ALL_HEIGHT * px);
    area->setAlpha(0);
    selectAllButton_ = content()->addChild(make<Button>(area));
    selectAllButton_->addEventListener(TRIGGERED, {this, &FriendPickerDialog::onSelectAllPressed});
    selectAllLabel_ = selectAllButton_->addChild(
        makeText("", XTextFieldStyle::getButton(26, SELECT_ALL_COLOR), SELECT_ALL_WIDTH, SELECT_ALL_HEIGHT));
    underline_ = selectAllButton_->addChild(make<Quad>(1, 2 * px, SELECT_ALL_COLOR));
}

double FriendPickerDialog::layOutPicker(double headerHeight)
{
    const double headerTop = layOutList(list_, headerHeight, MINIMUM_LINES);
    selectAllButton_->setPosition(list_->x(), bottomButton()->y() - SELECT_ALL_HEIGHT * pxScale() / 2);
    return headerTop;
}

void FriendPickerDialog::showFriends(const FacebookFriends& friends)
{
    list_->collection()->setItems({friends.begin(), friends.end()});
    list_->collection()->updateAll();
}

void FriendPickerDialog::setSending(bool sending)
{
    sending_ = sending;
    setBottomButtonEnabled(false);
}

void FriendPickerDialog::setBottomButtonEnabled(bool enabled)
{
    bottomButton()->setEnabled(enabled && !sending_);
}

void FriendPickerDialog::setAllSelected(bool selected)
{
    allSelected_ = selected;
    selectAllLabel_->setText(selected ? Constants::SELECT_NONE : Constants::SELECT_ALL);
    const Rect text = selectAllLabel_->textBounds();
    underline_->setPosition(text.x, text.y + text.height);
    underline_->setWidth(text.width);
}

void FriendPickerDialog::onSelectAllPressed()
{
    setAllSelected(!allSelected_);
    selectAllFriends(allSelected_);
    setBottomButtonEnabled(!areAllFriendsDeselected());
    list_->collection()->updateAll();
}

void FriendPickerDialog::onRowToggled()
{
    const bool noneSelected = areAllFriendsDeselected();
    setBottomButtonEnabled(!noneSelected);
    if (noneSelected)
        setAllSelected(false);
}
