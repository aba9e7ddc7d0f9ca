#include "game/features/store/chests/DescriptionPanel.h"

#include "game/GameManager.h"
#include "game/features/rewards/CardsIconView.h"
#include "game/features/store/storeViews.h"
#include "game/models/chests/ChestsData.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/UIUtils.h"

using namespace storeViews;

namespace {

constexpr Size SIZE{453, 560}, LINE_SIZE{415, 110};
constexpr Color SHADOW_COLOR = 0x3c1d86;

}

DescriptionItemRenderer::DescriptionItemRenderer(const Ref<View>& icon, std::string text)
{
    addPanel(this, "store/purple_background", {0, 0, LINE_SIZE.width, LINE_SIZE.height});
    icon_ = addChild(make<View>()); // pops in without changing the icon's own scale
    icon_->addChild(icon)->centerPivot();
    place(icon_, 60, LINE_SIZE.height / 2);
    XTextField* label =
        addLabel(this, XTextFieldStyle::getWalrus(28, WHITE, HAlign::left).setShadow(1.5, SHADOW_COLOR),
            {116, 8, LINE_SIZE.width - 126, LINE_SIZE.height - 16}, std::move(text));
    label->setHtml(true);
    label_ = label;
}

void DescriptionItemRenderer::animateAppearance(double delay)
{
    UIUtils::makePopTween(icon_, delay);
    fadeIn(label_, delay + 0.2);
}

DescriptionPanel::DescriptionPanel()
{
    addPlaque(this, "purple", SIZE, 68);
    title_ = addLabel(this, XTextFieldStyle::getWalrus(42, 0xeedfff).setShadow(1.5, SHADOW_COLOR),
        {16, 6, SIZE.width - 32, 60}, "INCLUDES:");

    const auto addLine = [this](
                             const Ref<View>& icon, const ChestDropCounts::Range& range, const char* label) {
        DescriptionItemRenderer* line = addChild(make<DescriptionItemRenderer>(icon,
            "<font color=\"#FFFC00\">" + range.toString(true) + "</font>  <font color=\"#FFFFFF\">" + label
                + "</font>"));
        place(line, 19, 80 + 117 * double(lines_.size()));
        lines_.emplace_back(line);
    };
    const auto cards = [](CardsIconView::ColorType color) {
        return make<CardsIconView>(CardsIconView::TWO_MINI_CARDS_QUERY_MARK, color);
    };
    const ChestDropCounts counts = gameManager()->chestsData()->getChestDropCount(protocol::PREMIUM);
    addLine(UIConstructor::icon("powerup/icons/energy", 0.85), counts.powerups, "Powerups");
    addLine(UIConstructor::icon("powerup/icons/cash", 0.9), counts.cash, "Cash");
    addLine(cards(CardsIconView::COLOR_BLUE), counts.collections, "Random\nCollection  Cards");
    addLine(cards(CardsIconView::COLOR_ORANGE), counts.customizers, "Random\nCustomization  Items");
}

void DescriptionPanel::animateAppearance(double delay)
{
    fadeIn(title_, delay + 0.2);
    for (std::size_t i = 0; i < lines_.size(); ++i)
        lines_[i]->animateAppearance(delay + 0.03 * double(i));
}
