#include "game/features/social/SocialDialog.h"

#include "game/assets/AnimationContainer.h"
#include "game/core/LayoutHelper.h"
#include "game/features/social/FriendRowBase.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/bars/Scale9ProgressBar.h"
#include "game/ui/widgets/StarTitle.h"
#include "runtime/core/Clock.h"

namespace {

constexpr double TITLE_HEIGHT = 90, BUTTON_HEIGHT = 122;
constexpr double PANEL_PADDING = 6, MESSAGE_PANEL_HEIGHT = 420;
constexpr double BAR_OVERHANG = 6;
constexpr double CAT_MARGIN = 18, CAT_WIDTH = 280, CAT_HEIGHT = 340;
constexpr const char* CAT_TIMELINE = "cat_idle";

}

SocialDialog::SocialDialog(DialogProperties properties, std::string_view progressFill)
    : BaseDialog(std::move(properties)), progressFill_(progressFill)
{
}

SocialDialog::~SocialDialog() = default;

void SocialDialog::initialize()
{
    BaseDialog::initialize();
    addBackImage(0.2, 0.6, 0.18);
    content_ = addToFadeList(addChild(make<View>()));

    const double px = pxScale(), width = backImageWidth() + 2 * BAR_OVERHANG * px;
    const Texture fill = commonTexture(progressFill_);
    const Rect fillGrid = ResizeUtils::getScaledRect(19, 0, 2, 0);
    progress_ = content_->addChild(make<Scale9ProgressBar>(commonTexture("invite/progress_frame"),
        ResizeUtils::getScaledRect(30, 0, 4, 0), fill, fillGrid, width, 8 * px, 8 * px, 8 * px, true));
    progress_->setBackgroundImage(fill, fillGrid, width - 16 * px, BLACK, 0.45);
    progress_->setX((backgroundWidth() - width) / 2);
    progress_->setTouchable(false);
}

double SocialDialog::layOutList(Control* list, double headerHeight, int minimumRows)
{
    const double px = pxScale(), pitch = FriendRowBase::HEIGHT + ROW_GAP;
    const double room =
        background()->height() / px - TITLE_HEIGHT - headerHeight - BUTTON_HEIGHT - 2 * PANEL_PADDING;
    const double listHeight =
        std::max<double>(minimumRows, std::floor((room + ROW_GAP) / pitch)) * pitch - ROW_GAP;
    const Rect panel = layOutWindow(headerHeight, listHeight + 2 * PANEL_PADDING, false);
    list->setSize(LIST_WIDTH * px, listHeight * px);
    list->setPosition((backgroundWidth() - LIST_WIDTH * px) / 2, panel.y + PANEL_PADDING * px);
    return panel.y - headerHeight * px;
}

Point SocialDialog::layOutMessage(AnimationContainer* cat, bool animated)
{
    const double px = pxScale();
    const Rect panel = layOutWindow(0, MESSAGE_PANEL_HEIGHT, animated);
    const double middle = panel.y + panel.height / 2;
    cat->setPosition(panel.x + CAT_MARGIN * px, middle - CAT_HEIGHT * px / 2);
    return {(cat->x() + CAT_WIDTH * px + panel.x + panel.width) / 2, middle};
}

// Title, header, panel and button are centred vertically as one block. Returns the panel in stage units.
Rect SocialDialog::layOutWindow(double headerHeight, double panelHeight, bool animated)
{
    const double px = pxScale();
    const double top = (ownHeight() - (TITLE_HEIGHT + headerHeight + panelHeight + BUTTON_HEIGHT) * px) / 2;
    const Rect panel{(backgroundWidth() - backImageWidth()) / 2, top + (TITLE_HEIGHT + headerHeight) * px,
        backImageWidth(), panelHeight * px};
    const auto move = [animated](View* view, const Property<View>& number, double value, double seconds) {
        if (animated)
            animationClock.tween(view, seconds, Ease::inOut).to(number, value).after(0.35);
        else
            number.set(view, value);
    };
    move(backImage(), Y, panel.y, 0.4);
    move(backImage(), HEIGHT, panel.height, 0.4);
    move(bottomButton(), Y, panel.y + panel.height + BUTTON_HEIGHT * px / 2, 0.4);
    move(starTitle(), Y, top + TITLE_HEIGHT * px / 2, 0.5);
    move(closeButton(), Y, top + TITLE_HEIGHT * px / 2, 0.5);
    return panel;
}

AnimationContainer* SocialDialog::addCat()
{
    auto* cat =
        content_->addChild(make<AnimationContainer>(MovieClipAsset::PackBase(), true, true, CAT_TIMELINE));
    cat->setTouchable(false);
    showCat(cat, false);
    return cat;
}

void SocialDialog::showCat(AnimationContainer* cat, bool show)
{
    cat->setVisible(show);
    if (show)
        cat->playTimeline(CAT_TIMELINE, true, true);
    else
        cat->stop();
}

double SocialDialog::ratio(std::size_t done, std::size_t total)
{
    return total == 0 ? 0 : double(done) / double(total);
}
