#include "game/features/store/powerups/PowerupInventoryGroup.h"

#include "game/core/Settings.h"
#include "game/features/store/powerups/PowerupIcon.h"
#include "game/features/store/storeViews.h"
#include "game/models/powerups/PowerupModel.h"
#include "runtime/core/Clock.h"

using namespace storeViews;

namespace {

constexpr Size SIZE{376, 174};
constexpr double HEADER_HEIGHT = 48, ICON_GAP = 32;

struct Variant {
    std::span<const char* const> (*powerups)();
    const char* colour; // in the names of its textures
    Color textColor;
    const char* rarityText;
};

constexpr std::array variants{
    Variant{PowerupModel::getCommonPowerups, "green", 0x6cff00, "NORMAL"},
    Variant{PowerupModel::getMagicPowerups, "blue", 0x00ffe4, "MAGIC"},
    Variant{PowerupModel::getRarePowerups, "yellow", 0xfff600, "RARE"},
};

}

PowerupInventoryGroup::PowerupInventoryGroup(int index)
{
    const Variant& variant = variants.at(std::size_t(index));
    const std::string colour = variant.colour;
    const auto style = Settings::instance()->getStorePowerupPlaqueStyleByIndex(index);
    addPlaque(this, colour, SIZE, HEADER_HEIGHT, style);
    raritySign_ = addIcon(this, "store/powerups/rarity_" + colour, {36, 18});

    const auto names = variant.powerups();
    const double step = PowerupIcon::SIZE + ICON_GAP;
    double x = (SIZE.width - step * double(names.size()) + ICON_GAP) / 2;
    for (const char* name : names) {
        PowerupIcon* icon = addChild(make<PowerupIcon>(name, "store/red_circle_" + colour + "_outline"));
        place(icon, x - 3, HEADER_HEIGHT + 13); // the counters jut out to the right
        icon->addEventListener(PowerupIcon::CHANGE, {this, &PowerupInventoryGroup::updateTotal});
        icons_.emplace_back(name, icon);
        x += step;
    }

    const auto textStyle = [color = style ? style->labelColor : variant.textColor](HAlign align) {
        return XTextFieldStyle::getWalrus(28, color, align).setShadow(1.2, 0x1d0c30);
    };
    rarityLabel_ = addLabel(this, textStyle(HAlign::center), {0, 5, SIZE.width, 42}, variant.rarityText);
    totalLabel_ = addLabel(this, textStyle(HAlign::right), {SIZE.width - 120, 5, 100, 42}, "");
    updateTotal();
}

PowerupInventoryGroup::~PowerupInventoryGroup() = default;

PowerupIcon* PowerupInventoryGroup::getIcon(std::string_view powerup) const
{
    for (const auto& [name, icon] : icons_)
        if (name == powerup)
            return icon;
    return nullptr;
}

void PowerupInventoryGroup::updateTotal()
{
    std::int64_t total = 0;
    for (const auto& [name, icon] : icons_)
        total += icon->value();
    totalLabel_->setText(std::to_string(total));
}

void PowerupInventoryGroup::animateAppearance(double delay)
{
    fadeIn(rarityLabel_, delay + 0.2, Ease::out);
    fadeIn(totalLabel_, delay + 0.2, Ease::out);
    raritySign_->setScale(0);
    animationClock.tween(raritySign_, 0.1, Ease::out)
        .to(SCALE, 1.5)
        .after(delay)
        .then(0.08, Ease::out)
        .to(SCALE, 1);
    for (std::size_t i = 0; i < icons_.size(); ++i)
        icons_[i].second->animateAppearance(delay + 0.1 + 0.04 * double(i));
}
