#include "game/features/store/powerups/PowerupBuyAnimator.h"

#include "game/core/LayoutHelper.h"
#include "game/features/store/powerups/PowerupIcon.h"
#include "game/features/store/powerups/PowerupInventoryGroup.h"
#include "game/features/store/powerups/PowerupPackBase.h"
#include "game/features/store/powerups/PowerupsStoreContent.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/ui/addViews.h"
#include "runtime/core/Clock.h"
#include "runtime/core/random.h"

namespace {

constexpr std::array ORB_TEXTURES{
    "store/powerups/orb_green", "store/powerups/orb_blue", "store/powerups/orb_yellow"};

double randomBetween(double low, double high)
{
    return low + (high - low) * randomDouble();
}

PowerupPackBase::Rarity rarityOf(std::string_view name)
{
    const std::string rarity = PowerupModel::getRarity(name);
    return rarity == Powerup::RARITY_RARE ? PowerupPackBase::RARE
        : rarity == Powerup::RARITY_MAGIC ? PowerupPackBase::MAGIC
                                          : PowerupPackBase::NORMAL;
}

/// Converts a point in design pixels of one view to the units of another.
Point convert(const View& from, Point design, const View* to)
{
    return from.planeTo(to)(Point{design.x * pxScale(), design.y * pxScale()});
}

}

PowerupBuyAnimator::PowerupBuyAnimator(PowerupsStoreContent* powerupsStoreContent)
    : content_(powerupsStoreContent)
{
}

std::vector<int> PowerupBuyAnimator::shareOrbs(const PowerupCounts& powerupList)
{
    const double total = totalOf(powerupList);
    if (total <= 0)
        return {};
    const int orbs = int(std::clamp<double>(
        total * PARTICLES_VS_POWERUPS_COEFFICIENT, MIN_PARTICLES_COUNT, MAX_PARTICLES_COUNT));
    std::vector<int> shares;
    int left = orbs;
    for (const auto& [name, quantity] : powerupList) {
        shares.push_back(std::max(1, int(std::floor(orbs / total * quantity + 0.5))));
        left -= shares.back();
    }
    shares.back() = std::max(1, shares.back() + left);
    return shares;
}

void PowerupBuyAnimator::animate(const PowerupPackBase& pack, const PowerupCounts& powerupList)
{
    auto entry = powerupList.begin();
    for (const int orbs : shareOrbs(powerupList)) {
        const auto& [name, quantity] = *entry++;
        const PowerupPackBase::Rarity rarity = rarityOf(name);
        PowerupIcon* icon = content_->inventory(rarity)->getIcon(name);
        if (!icon)
            continue;
        Flight flight{ORB_TEXTURES[rarity], convert(pack, pack.getSourcePoint(rarity), content_),
            convert(*icon, PowerupIcon::COUNT_CENTRE, content_), icon, 0};
        std::int32_t left = quantity;
        for (int orb = 1; orb <= orbs; ++orb) {
            flight.quantity = orb == orbs ? left : std::min(left, 1 + randomIndex(2));
            left -= flight.quantity;
            animationClock.delayedCall(pack.getRarityDelay(rarity) + randomBetween(0, 0.4),
                {content_.get(), [animator = Ref(this), flight] { animator->fly(flight); }});
        }
    }
}

void PowerupBuyAnimator::fly(const Flight& flight)
{
    const double px = pxScale();
    const auto orb = make<View>();
    addIcon(orb, flight.texture, {})->setScale(1.6);
    orb->setX(flight.from.x + randomBetween(-40, 40) * px);
    orb->setY(flight.from.y + randomBetween(-50, 50) * px);
    content_->animationLayer()->addChildAt(orb, 0);

    const double time = randomBetween(1, 2);
    animationClock.tween(orb, time / 3).to(SCALE, randomBetween(1, 2)).then(time * 2 / 3).to(SCALE, 0.5);
    animationClock.tween(orb, time, Ease::inOut)
        .bent(X, orb->x() + randomBetween(-100, 300) * px, flight.to.x)
        .bent(Y, orb->y() + randomBetween(-300, 300) * px, flight.to.y)
        .onComplete({orb, [orb = Weak<View>(orb), flight] {
        orb->destroy();
        flight.icon->addQuantity(flight.quantity);
    }});
}
