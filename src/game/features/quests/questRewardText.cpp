#include "game/features/quests/questRewardText.h"

#include "game/features/quests/questCardParts.h"
#include "game/models/economy/CommodityItem.h"
#include "runtime/core/Clock.h"

using namespace questCard;

namespace {

struct RewardText {
    int amountSize;
    Color amountColor;
    const char* label;
    int labelSize;
    Color labelColor;
    double labelShift;
};

std::optional<RewardText> textOf(CommodityType type)
{
    switch (type) {
    case CommodityType::CASH:
        return RewardText{97, WHITE, "CASH", 62, 0xF6A9FF, 25};
    case CommodityType::DUST:
        return RewardText{96, WHITE, "EMERALD\nDUST", 42, 0x2AFF00, 52};
    case CommodityType::COLLECTION:
        return RewardText{120, WHITE, "COLLECTION", 43, 0x7DE9F4, 0};
    case CommodityType::CUSTOMIZER:
        return RewardText{120, WHITE, "CUSTOMIZER", 43, 0xFFE64E, 0};
    case CommodityType::POWERUP:
        return RewardText{118, 0xFFF600, "POWER-UPS", 41, 0xFF4B4B, -3};
    case CommodityType::POWERUP_CARD:
        return RewardText{118, 0xFFF600, "POWER-UPS", 43, 0xFF4B4B, -3};
    case CommodityType::SCORE:
        return RewardText{118, WHITE, "POINTS", 43, 0x7DE9F4, -3};
    case CommodityType::SLOT_FREE_SPINS:
        return RewardText{118, WHITE, "FREE SPINS", 43, 0xFFE64E, -3};
    case CommodityType::DAUB_ALERT:
    case CommodityType::CUSTOMIZER_SET:
    case CommodityType::CHEST:
    case CommodityType::QUASIRANDOM_VOICEOVER:
    case CommodityType::UNKNOWN:
        return {};
    }
}

}

void tweenShowRewardText(View* container, const CommodityItem& reward, Point cardCenter, double delay)
{
    const std::optional<RewardText> text = textOf(reward.type);
    if (!text)
        return;
    View* group = container->addChild(make<View>());
    const XTextField* amount = addLabel(group, outlined(text->amountSize, text->amountColor),
        areaAround({}, 290, 135), "+" + std::to_string(reward.quantity));
    XTextField* name =
        addLabel(group, outlined(text->labelSize, text->labelColor), areaAround({}, 290, 100), text->label);
    TextFormat format = name->format();
    format.leading = px(-6);
    name->setFormat(format);
    name->setY(amount->textBounds().height / 2 + px(text->labelShift - 3));

    group->setPosition(cardCenter.x, cardCenter.y + px(10));
    group->setScale(0);
    animationClock.tween(group, 1.18).to(Y, group->y() - px(135)).after(delay);
    animationClock.tween(group, 0.19, Ease::out)
        .to(SCALE_X, 0.75)
        .to(SCALE_Y, 1.84)
        .after(delay)
        .then(0.15, Ease::out)
        .to(SCALE_X, 1)
        .to(SCALE_Y, 1)
        .then(0.09)
        .to(ALPHA, 0)
        .after(0.75)
        .onComplete({group, &View::destroy});
}
