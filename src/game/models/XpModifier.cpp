/*
 * Raises the XP of a finished round by a factor that shrinks linearly over a range of levels. The
 * static data sets the range, `modifyPlayerXp` changes the player's earned XP and keeps the
 * figures, and `showModifiers` prints them.
 */
#include "game/models/XpModifier.h"

#include "game/Constants.h"
#include "game/GameManager.h"
#include "game/core/LayoutHelper.h"
#include "game/core/rounding.h"
#include "game/models/Player.h"
#include "game/models/game/GameData.h"
#include "runtime/core/numbers.h"
#include "runtime/text/Label.h"

void XpModifier::deserializeStaticData(const protocol::StaticDataMessage& staticData)
{
    xpBonusLevelMin_ = staticData.xpbonuslevelmin();
    xpBonusLevelMax_ = staticData.xpbonuslevelmax();
    xpBonusMultiplier_ = staticData.has_xpbonusmultiplier() ? staticData.xpbonusmultiplier() : 1;
    // An empty range would make the step below divide by zero. With both ends at -1 every real
    // level lies above the range.
    if (xpBonusLevelMin_ >= xpBonusLevelMax_) {
        xpBonusLevelMin_ = xpBonusLevelMax_ = -1;
        xpBonusMultiplier_ = 1;
    }
}

void XpModifier::modifyPlayerXp()
{
    const Ref<Player> player = Player::current();
    const auto level = std::int32_t(player->level());
    // Reset before the early return; the other two figures keep their values from the last bonus.
    lastMultiplierValue_ = 1;
    if (level < xpBonusLevelMin_ || level > xpBonusLevelMax_)
        return;
    const double step = (xpBonusMultiplier_ - 1) / (xpBonusLevelMax_ - xpBonusLevelMin_);
    // For levels 1 to 10 and a multiplier of 2, level 5 gets 5 / 9 + 1, so 100 XP become 156.
    lastMultiplierValue_ = (xpBonusLevelMax_ - level) * step + 1;
    lastOriginalXpEarned_ = std::int32_t(player->xpEarned());
    const double raised = roundUp(lastMultiplierValue_ * player->xpEarned());
    lastAddXpValue_ = toInt32(raised - player->xpEarned());
    player->setXpEarned(player->xpEarned() + std::uint32_t(lastAddXpValue_));
}

void XpModifier::showModifiers(View* container) const
{
    if (!Constants::isDevFeaturesEnabled() || lastMultiplierValue_ <= 1 || !container->parent())
        return;
    std::array<char, 16> factor{};
    // The `#` keeps trailing zeros, so 2 is shown as "2.0".
    std::snprintf(factor.data(), factor.size(), "%#.2g", lastMultiplierValue_);
    std::string text = factor.data();
    if (text.ends_with('.'))
        text.pop_back(); // "10."
    text += " * " + std::to_string(lastOriginalXpEarned_) + "xp = "
        + std::to_string(Player::current()->xpEarned()) + "xp (+" + std::to_string(lastAddXpValue_) + "xp)";
    auto label = make<Label>(text, TextFormat{.font = "Chateau de Garage", .size = 16, .color = 0xFF007F});
    label->setX(container->x() - container->pivotX() * container->scaleX()
        + (container->width() - label->width()) / 2);
    label->setY(container->y() + container->height() - 30 * pxScale());
    container->parent()->addChild(label);
}
