#include "game/features/collections/bubbles/WarningBubbleContent.h"

#include "game/Constants.h"
#include "game/core/LayoutHelper.h"
#include "game/features/collections/viewParts.h"
#include "game/ui/widgets/XButton.h"

void WarningBubbleContent::initialize()
{
    BubbleContentBase::initialize();
    addLabel(
        this, XTextFieldStyle::getWalrus(41, 0xffe400).setShadow(1.5), {0, 12, PAGE_WIDTH, 102}, "WARNING!");
    questionLabel_ = addLabel(this, viewParts::paperStyle(28), {0, 130, PAGE_WIDTH, 126});
    TextFormat format = questionLabel_->format();
    format.leading = 10 * pxScale();
    questionLabel_->setFormat(std::move(format));

    XButtonStyle red = XButtonStyle::RedButton;
    red.labelYShift = 2; // level with the green button's text
    XButton* no = addChild(make<XButton>(red, "NO"));
    no->setWidth(206 * pxScale());
    no->centerPivot();
    place(no, 125, PAGE_HEIGHT - 55);
    no->addEventListener(TRIGGERED, {this, &WarningBubbleContent::handler_closeOrTooltipButtonTriggered});

    XButton* yes = addChild(make<XButton>(XButtonStyle::GreenButtonContouredSliced, "YES"));
    yes->setHeight(70 * pxScale());
    yes->centerPivot();
    place(yes, PAGE_WIDTH - 125, PAGE_HEIGHT - 55);
    yes->addEventListener(TRIGGERED, {this, &WarningBubbleContent::onYes});
}

void WarningBubbleContent::draw()
{
    if (isInvalid(DATA) && card())
        questionLabel_->setText(
            card()->quantity() > 1 ? Constants::LAST_CARDS_BURN_WARNING : Constants::LAST_CARD_BURN_WARNING);
}

void WarningBubbleContent::onYes()
{
    if (card())
        burn(card()->quantity());
    dispatchEvent(CLOSE, true);
}
