#include "game/features/sideMenu/OptionButton.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

OptionButton::OptionButton(const Texture& icon, const std::string& text)
    : SideMenuBlock({.height = PITCH - 2}, PITCH - 2)
{
    addLine(this, PITCH - 2);
    addIcon(icon);
    addLabel(text);
}

OptionButton::~OptionButton() = default;

void OptionButton::setLabelCount(int count)
{
    if (count <= 0) {
        if (countBadge_) {
            std::exchange(countBadge_, nullptr)->destroy();
            std::exchange(countLabel_, nullptr)->destroy();
        }
        return;
    }
    if (!countBadge_) {
        countBadge_ = addChild(make<Image>(commonTexture("icons/red_circle")));
        countBadge_->setPosition(387 * pxScale(), 16 * pxScale());
        countLabel_ = addChild(
            make<XTextField>(countBadge_->width(), countBadge_->height(), XTextFieldStyle::getWalrus(27)));
        countLabel_->setPosition(countBadge_->x() - 0.5 * pxScale(), countBadge_->y() + 1.5 * pxScale());
    }
    countLabel_->setText(std::to_string(count));
}
