#include "gallery/GalleryPage.h"
#include "gallery/textStyles.h"
#include "runtime/controls/Button.h"
#include "runtime/core/Clock.h"

#include <numbers>

namespace {

/// A card with a button that counts its presses at any rotation.
Ref<View> card(GallerySheet& sheet)
{
    auto card = make<View>();
    card->addChild(make<Image>(sheet.texture("common", "buy_cards/card")));
    auto button =
        make<Button>(sheet.nineSlice("buttons/green_base", {96, 0, 12, 0}, 150, 60), "0", boardText(30));
    addAt(card, button, (card->width() - 150) / 2, 170);
    button->addEventListener(View::TRIGGERED, {button, [button = button.get(), presses = 0]() mutable {
        button->setText(std::to_string(++presses));
    }});
    card->centerPivot();
    card->setScale(0.75);
    return card;
}

const GalleryPage page{"turns", [](GallerySheet& sheet) {
    double x = 130;
    for (double angle : {0.0, 0.5, 1.0, 1.4, 2.4}) {
        sheet.caption("turnY " + std::to_string(angle).substr(0, 3), x - 80, 30);
        addAt(&sheet, card(sheet), x, 170)->setTurnY(angle);
        sheet.caption("turnX " + std::to_string(angle).substr(0, 3), x - 80, 310);
        addAt(&sheet, card(sheet), x, 450)->setTurnX(angle);
        x += 210;
    }
    sheet.caption("flipping", x - 80, 30);
    auto flipping = addAt(&sheet, card(sheet), x, 170);
    animationClock.tween(flipping, 3).to(TURN_Y, 2 * std::numbers::pi).repeat(0);
    sheet.caption("skewed", x - 80, 310);
    auto skewed = addAt(&sheet, card(sheet), x, 450);
    skewed->setSkewX(0.3);
    skewed->setSkewY(0.1);
}};

}
