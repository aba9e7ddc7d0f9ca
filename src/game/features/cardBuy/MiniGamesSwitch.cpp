/*
 * Wraps an image in a button with a larger touch area and passes the button's TRIGGERED on as its
 * own. The owner chooses the picture through setLeadsBack(), which also refreshes the badge. The
 * badge and sparkles are derived in updateIndicator() from the two game models, the direction and
 * the switch's visibility.
 */
#include "game/features/cardBuy/MiniGamesSwitch.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/models/scratchCard/ScratchCardModel.h"
#include "game/models/slots/SlotsModel.h"
#include "game/ui/effects/FlaresShineHelper.h"
#include "runtime/core/addCounts.h"
#include "runtime/display/Quad.h"

namespace {

Texture textureFor(bool back)
{
    return commonTexture(back ? "buy_cards/button_back" : "buy_cards/button_mini_games");
}

}

MiniGamesSwitch::MiniGamesSwitch()
    : image_(make<Image>(textureFor(false)))
    , button_(make<Button>())
    , bonusMinigamesIndicator_(make<AlertSignView>("!"))
{
    const double width = image_->width() + 80 * pxScale(), height = image_->height() + 60 * pxScale();
    const auto skin = make<View>();
    const auto touchArea = skin->addChild(make<Quad>(width, height));
    // The invisible quad enlarges the touch area by 40 design pixels at the left and right and 30
    // at the top and bottom.
    touchArea->setAlpha(0);
    image_->centerPivot();
    image_->setPosition(width / 2, height / 2);
    skin->addChild(image_);
    button_->setSkin(skin);
    button_->setScaleWhenDown(0.95);
    button_->setHandCursor(true);
    // Puts the middle of the skin at the switch's origin, which makes the switch positioned by its
    // centre.
    button_->setPosition(-width / 2, -height / 2);
    button_->addEventListener(TRIGGERED, {this, [this] { dispatchEvent(TRIGGERED); }});
    addChild(button_);

    bonusMinigamesIndicator_->setTouchable(false);
    bonusMinigamesIndicator_->setPosition(-59 * pxScale(), -21 * pxScale());
    addChild(bonusMinigamesIndicator_)->setVisible(false);
}

MiniGamesSwitch::~MiniGamesSwitch() = default;

double MiniGamesSwitch::width() const
{
    return image_->width() * std::abs(scaleX());
}

void MiniGamesSwitch::setLeadsBack(bool back)
{
    leadsBack_ = back;
    image_->setTexture(textureFor(back));
    // The two textures may differ in size, so the image takes the new size first and the pivot is
    // then computed from it.
    image_->readjustSize();
    image_->centerPivot();
    updateIndicator();
}

void MiniGamesSwitch::updateIndicator()
{
    const int bonusPlays = addCounts(gameManager()->scratchCardModel()->totalBonusScratches(),
        gameManager()->slotsModel()->totalBonusSpins());
    const bool offersFirstSpin = bonusPlays == 0 && gameManager()->slotsModel()->tutorSpinCount() == 0;
    // Visibility is only read here, so whoever shows or hides the switch must call
    // updateIndicator() afterwards. With 3 free plays the badge reads "3"; with none and a
    // tutorSpinCount() of 0 it reads "!" and sparkles.
    const bool shown = visible() && !leadsBack_ && (bonusPlays > 0 || offersFirstSpin);
    bonusMinigamesIndicator_->setText(offersFirstSpin ? "!" : std::to_string(bonusPlays));
    bonusMinigamesIndicator_->setVisible(shown);
    setFlares(shown && offersFirstSpin);
}

void MiniGamesSwitch::setFlares(bool on)
{
    if (!on) {
        if (minigamesFlares_)
            std::exchange(minigamesFlares_, nullptr)->stop(true);
        return;
    }
    // Created only when first needed, since the texture comes from an atlas that may not be loaded
    // while the switch is hidden. Switching the flares off drops the helper, so the next use
    // builds a new one.
    if (!minigamesFlares_) {
        minigamesFlares_ = make<FlaresShineHelper>(
            this, AtlasAsset::ScratchCardAtlas()->getTexture("slots/spark_yellow"), 0, 0, 0.7);
        minigamesFlares_->setCoordinatesList(
            {{67, 30}, {29, 43}, {10, 30}, {38, 30}, {13, 3}, {67, 3}}, -48, -23);
    }
    minigamesFlares_->play(700, 0.77);
}
