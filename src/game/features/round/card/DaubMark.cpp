#include "game/features/round/card/DaubMark.h"

#include "game/features/round/card/GameCard.h"
#include "game/features/round/card/GameCardCell.h"
#include "game/models/skinning/SkinningDauberData.h"

DaubMark::DaubMark(GameCard* card, GameCardCell* cell)
    : Image(card->dauberSkin()->getDaubTexture(card->isX2Active())), card_(card), cell_(cell)
{
    setTouchable(false);
    place();
}

void DaubMark::place()
{
    centerPivot();
    setPosition(cell_->middle().x, cell_->area().y + texture().height() / 2);
}

void DaubMark::refresh(bool x2)
{
    setTexture(card_->dauberSkin()->getDaubTexture(x2));
    readjustSize();
    place();
}

void DaubMark::showInstantly()
{
    card_->cellLayerTextFields()->addChildAt(Ref(this), 0);
}

void DaubMark::stamp()
{
    card_->cellLayerTextFields()->addChild(Ref(this));
    setScale(1.5);
    for (View* view : {static_cast<View*>(this), static_cast<View*>(cell_->numberLabel())})
        animationClock.tween(view, 0.09, Ease::in)
            .to(SCALE_X, 0.8)
            .to(SCALE_Y, 0.8)
            .then(0.07, Ease::out)
            .to(SCALE_X, 1.16)
            .to(SCALE_Y, 0.9)
            .then(0.12, Ease::outBack)
            .to(SCALE_X, 1)
            .to(SCALE_Y, 1);
    animationClock.delayedCall(0.09, {this, &DaubMark::showInstantly});
}
