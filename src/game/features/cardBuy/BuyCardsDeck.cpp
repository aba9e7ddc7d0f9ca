#include "game/features/cardBuy/BuyCardsDeck.h"

#include "runtime/core/Clock.h"
#include "runtime/core/angle.h"

namespace {

constexpr double leftPileAngle = -7, rightPileAngle = 8;

/// A card's unlock level and the start angle of its padlock.
struct Lock {
    int level, angle;
};

constexpr std::array<Lock, BuyCardsDeck::CARDS_COUNT> locks{{{}, {2, 10}, {3, 30}, {4, 60}}};

}

BuyCardsDeck::BuyCardsDeck()
{
    for (std::uint32_t i = 0; i < CARDS_COUNT; ++i) {
        cards_[i] = make<BuyCardButton>(i);
        cards_[i]->setUnlockProperties(locks[i].level, locks[i].angle);
        cards_[i]->setY(-200 * pxScale());
    }
    restack();
}

void BuyCardsDeck::restack()
{
    for (const int number : {3, 2, 4, 1})
        addChild(cards_[std::size_t(number - 1)]);
}

BuyCardButton* BuyCardsDeck::selectedCard() const
{
    const auto found = std::ranges::find_if(cards_, &BuyCardButton::selected);
    return found == cards_.end() ? nullptr : found->get();
}

void BuyCardsDeck::setLayout(const BuyCardsLayout& layout)
{
    layout_ = layout;
    for (BuyCardButton* card : cards_)
        card->setScale(layout_.cardScale());
}

void BuyCardsDeck::setStates(BuyCardButton::State state)
{
    for (BuyCardButton* card : cards_)
        card->setState(state);
}

void BuyCardsDeck::unselect()
{
    for (BuyCardButton* card : cards_)
        card->setSelected(false);
}

// Placement without animation

void BuyCardsDeck::stop()
{
    for (BuyCardButton* card : cards_)
        animationClock.removeTweens(card);
}

void BuyCardsDeck::place(int number, double x, double y, double degrees)
{
    card(number)->setPosition(x, y);
    card(number)->setRotation(radians(degrees));
}

void BuyCardsDeck::placePiles()
{
    for (const int number : {1, 2, 3, 4}) {
        const bool left = number <= 2;
        place(number, left ? layout_.leftPileX() : layout_.rightPileX(), layout_.lobbyY(),
            left ? leftPileAngle : rightPileAngle);
        card(number)->setScale(layout_.lobbyCardScale());
        card(number)->setAlpha(number == 1 || number == 4 ? 1 : 0);
    }
}

void BuyCardsDeck::placeRow()
{
    for (const int number : {1, 2, 3, 4}) {
        place(number, layout_.slotX(number), layout_.buyY(), 0);
        card(number)->setAlpha(1);
    }
}

void BuyCardsDeck::hide()
{
    stop();
    for (BuyCardButton* card : cards_)
        card->setAlpha(0);
}

// Animated transitions

Tween<BuyCardButton>& BuyCardsDeck::fly(int number, double seconds, Ease curve, double delay)
{
    animationClock.removeTweens(card(number));
    return animationClock.tween(card(number), seconds, curve).after(delay);
}

void BuyCardsDeck::appear(double delay)
{
    const double scale = layout_.lobbyCardScale();
    for (const auto& [number, x, side, angle] : {std::tuple(1, layout_.leftPileX(), -1, leftPileAngle),
             {4, layout_.rightPileX(), 1, rightPileAngle}}) {
        place(number, x, layout_.lobbyY(), 0);
        card(number)->setScale(0);
        card(number)->setAlpha(1);
        fly(number, 0.3, Ease::out, delay)
            .to(SCALE, 1.35 * scale)
            .to(X, x + side * 65 * pxScale())
            .to(ROTATION, radians(side * 35))
            .then(0.3, Ease::outBack)
            .to(SCALE, scale)
            .to(X, x)
            .to(ROTATION, radians(angle));
    }
}

void BuyCardsDeck::toLobby()
{
    for (const auto& [number, x, angle, alpha] : {std::tuple(1, layout_.leftPileX(), leftPileAngle + 360, 1),
             {2, layout_.leftPileX(), leftPileAngle, 0}, {3, layout_.rightPileX(), rightPileAngle, 0},
             {4, layout_.rightPileX(), rightPileAngle - 360, 1}})
        fly(number, 0.8, Ease::inBack)
            .to(X, x)
            .to(Y, layout_.lobbyY())
            .to(SCALE, layout_.lobbyCardScale())
            .to(ROTATION, radians(angle))
            .to(ALPHA, alpha);
}

void BuyCardsDeck::toRow()
{
    const auto toSlot = [this](Tween<BuyCardButton>& tween, int number, double degrees) -> auto& {
        return tween.to(X, layout_.slotX(number))
            .to(Y, layout_.buyY())
            .to(SCALE, layout_.cardScale())
            .to(ROTATION, radians(degrees))
            .to(ALPHA, 1);
    };
    for (const auto& [number, angle] : {std::pair(2, 23), {3, -29}}) {
        place(number, card(number)->x(), layout_.lobbyY(), angle);
        toSlot(fly(number, 0.55, Ease::outBack, 0.35), number, 0).onStart({this, [this, number] {
            card(number)->setAlpha(1);
        }});
    }
    const double aside = 15 * pxScale() * layoutHelper()->independentScaleFromEtalonMin();
    const auto turn = [&](int number, double side, double degrees) -> auto& {
        BuyCardButton* card = this->card(number);
        auto& back = fly(number, 0.25, Ease::out, 0.05)
                         .to(X, card->x() + side * aside)
                         .to(ROTATION, card->rotation() + radians(degrees));
        return toSlot(back.then(0.6, Ease::outBack), number, -side * 360);
    };
    turn(1, 1, 2).onComplete({this, [this] { dispatchEvent(FIRST_CARD_READY); }});
    turn(4, -1, -1);
}

void BuyCardsDeck::fromGame()
{
    const double unit = pxScale() * layout_.cardScale(), middle = layout_.width / 2;
    for (const auto& [number, x, angle] : {std::tuple(1, -14, 28), {2, 15, -11}, {3, 0, 18}, {4, 13, -30}}) {
        place(number, middle + x * unit, layout_.buyY(), angle);
        fly(number, 0.6, Ease::outBack, 0.1)
            .to(X, layout_.slotX(number))
            .to(SCALE, layout_.cardScale())
            .to(ROTATION, 0)
            .onStart({this, [this, number] {
            card(number)->setAlpha(1);
        }}).onComplete({this, [this, number] {
            if (number == 1)
                dispatchEvent(FIRST_CARD_READY);
        }});
    }
}

void BuyCardsDeck::toMiniGames()
{
    for (const int number : {1, 2, 3, 4})
        fly(number, 0.2, Ease::inBack, (number - 1) * 0.05).to(ALPHA, 0).to(X, layout_.slotX(1));
}

void BuyCardsDeck::fromMiniGames()
{
    for (const int number : {1, 2, 3, 4}) {
        card(number)->setY(layout_.buyY());
        fly(number, 0.2, Ease::outBack, (number - 1) * 0.05)
            .to(X, layout_.slotX(number))
            .to(SCALE, layout_.cardScale())
            .to(ROTATION, 0)
            .to(ALPHA, 1);
    }
}

void BuyCardsDeck::toGame()
{
    for (const auto& [number, angle] : {std::pair(1, leftPileAngle + 360), {2, leftPileAngle},
             {3, rightPileAngle}, {4, rightPileAngle - 360}})
        fly(number, 0.3, Ease::inBack, 0.1)
            .to(X, layout_.leftPileX())
            .to(ROTATION, radians(angle))
            .onComplete({card(number), [card = card(number)] { card->setAlpha(0); }});
}
