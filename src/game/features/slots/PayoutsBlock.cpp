#include "game/features/slots/PayoutsBlock.h"

#include "game/features/slots/SlotMachineRewardView.h"
#include "game/features/slots/slotsLayout.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Scale9Image.h"

namespace {

constexpr int POSITIONS = 3;
constexpr double SMALLEST_ROW_SCALE = 0.8;
constexpr double VALUE_WIDTH = 173, VALUE_HEIGHT = 83, VALUE_GAP = 20, MIN_SYMBOL_GAP = 10;
constexpr double MARGIN_LEFT = 35, MARGIN_RIGHT = 40, MARGIN_TOP = 42, MARGIN_BOTTOM = 25;
constexpr Color TOP_VALUE_COLOR = 0xfffc00;

}

/// One row: a symbol on the first positions, "ANY" on the others, and a value.
class PayoutsRenderer : public View {
public:
    PayoutsRenderer(
        const Texture& symbol, int symbolCount, std::string text, double rowScale, Color valueColor)
        : rowScale_(rowScale)
    {
        const double width = VALUE_WIDTH * pxScale(), height = VALUE_HEIGHT * pxScale();
        for (int i = 0; i < POSITIONS; ++i) {
            if (i < symbolCount)
                symbols_.emplace_back(addChild(make<Image>(symbol)));
            else
                wildcards_.emplace_back(
                    addChild(make<XTextField>(1, 1, XTextFieldStyle::houseHolidaySans(40), "ANY")));
        }
        Image* box = value_->addChild(
            make<Scale9Image>(commonTexture("quests/outer_bg"), ResizeUtils::scaleRect({19, 19, 2, 2})));
        box->setAlpha(0.12);
        box->setWidth(width);
        box->setHeight(height);
        value_
            ->addChild(make<XTextField>(
                width, height, XTextFieldStyle::houseHolidaySans(56, valueColor), std::move(text)))
            ->setShrinkToFit(true);
        addChild(value_);
    }

    void resize(double width, double height)
    {
        const double px = pxScale(), minGap = MIN_SYMBOL_GAP * px;
        value_->setPosition(width - VALUE_WIDTH * px, (height - VALUE_HEIGHT * px) / 2);

        const double space = (width - (VALUE_WIDTH + VALUE_GAP) * px) * rowScale_;
        const Texture& symbol = symbols_.front()->texture();
        const double scale = rowScale_
            * std::min({1.0, height / symbol.height(),
                space / (POSITIONS * symbol.width() + (POSITIONS - 1) * minGap)});
        const double drawnWidth = symbol.width() * scale;
        const double gap = std::max(minGap, (space - POSITIONS * drawnWidth) / (POSITIONS - 1));
        const double start = std::max(0.0, (height - drawnWidth) / 2);
        int position = 0;
        for (Image* image : symbols_) {
            image->setScale(scale);
            image->setPosition(start + position++ * (drawnWidth + gap), (height - image->height()) / 2);
        }
        const double side = 1.23 * height * scale;
        for (XTextField* wildcard : wildcards_) {
            wildcard->setSize(side, side);
            wildcard->setShrinkToFit(true);
            wildcard->setPosition(start + position++ * (side + gap), (height - side) / 2);
        }
    }

private:
    double rowScale_;
    std::vector<Ref<Image>> symbols_;
    std::vector<Ref<XTextField>> wildcards_;
    Ref<View> value_ = make<View>();
};

PayoutsBlock::PayoutsBlock(Color frameColor, Color titleColor, std::string title)
    : frame_(make<Scale9Image>(slots::texture("slots/frame_glowed"), ResizeUtils::scaleRect({41, 41, 1, 1})))
    , title_(make<XTextField>(0, 0, XTextFieldStyle::getWalrus(26, titleColor), std::move(title)))
{
    addChild(frame_)->setTint(frameColor);
    addChild(title_);
    animationClock.tween(frame_, 0.05 + 0.01 * randomDouble())
        .to(ALPHA, 0.8)
        .repeat(Tween<Image>::WITHOUT_END);
}

PayoutsBlock::~PayoutsBlock() = default;

void PayoutsBlock::setContent(
    const std::vector<SlotsModel::Payout>& items, const std::string& freeSpinsMinMax)
{
    for (PayoutsRenderer* row : std::exchange(rows_, {}))
        row->destroy();
    for (std::size_t i = 0; i < items.size(); ++i) {
        const std::string& type = items[i].reward->rewardType;
        const double shrink = i == 0 ? 0 : (1 - SMALLEST_ROW_SCALE) * double(i) / double(items.size() - 1);
        rows_.emplace_back(addChild(make<PayoutsRenderer>(SlotMachineRewardView::textureOf(type),
            type == SlotMachineRewardType::CASH_1 ? 1 : POSITIONS,
            type == SlotMachineRewardType::FREE_SPINS ? freeSpinsMinMax : std::to_string(items[i].count),
            1 - shrink, i == 0 ? TOP_VALUE_COLOR : WHITE)));
    }
}

void PayoutsBlock::resize(double width, double height)
{
    const double px = pxScale();
    frame_->setWidth(width);
    frame_->setHeight(height);
    title_->setPosition(width - (MARGIN_RIGHT + VALUE_WIDTH / 2) * px - title_->width() / 2,
        MARGIN_TOP * px - title_->height() + 6 * px);
    for (std::size_t i = 0; i < rows_.size(); ++i) {
        const double rowHeight =
            std::trunc((height - (MARGIN_TOP + MARGIN_BOTTOM) * px) / double(rows_.size()));
        rows_[i]->setPosition(MARGIN_LEFT * px, MARGIN_TOP * px + double(i) * rowHeight);
        rows_[i]->resize(width - (MARGIN_LEFT + MARGIN_RIGHT) * px, rowHeight);
    }
}

void PayoutsBlock::clean()
{
    animationClock.removeTweens(frame_);
}
