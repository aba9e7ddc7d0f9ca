/*
 * Schedules cats for the three quest card slots and places them. A timer ticks every second, but a
 * cat appears only once uptime() has reached nextCatTime_, which showCat() moves past the end of
 * the new cat plus a pause. The first attempt is a walking cat, and later ones are drawn from a
 * shuffled supply of entries. Depending on its kind, a cat is added to the walk layer, the card
 * layer or a card, so hiding has to search all three.
 */
#include "game/features/quests/QuestCatsController.h"

#include "game/features/quests/QuestRenderer.h"
#include "game/features/quests/QuestRenderer3DContainer.h"
#include "game/features/quests/QuestsScreen.h"
#include "game/features/quests/questCardParts.h"
#include "game/models/quests/QuestModel.h"
#include "runtime/core/time.h"

using namespace questCard;
using enum QuestCat::Kind;

namespace {

constexpr std::int64_t FUN_CAT_SHOW_INTERVAL = 2000; // milliseconds
constexpr int LEFT = 0, CENTER = 1, RIGHT = 2;
constexpr double WALK_PIVOT = 110;

}

QuestCatsController::QuestCatsController(QuestsScreen* screen, View* walkLayer, View* cardLayer)
    : screen_(screen), walkLayer_(walkLayer), cardLayer_(cardLayer)
{
    // The tick only checks whether the pause is over, so a cat can come up to about a second later
    // than nextCatTime_.
    catAnimationsTimer_ = timers.start(1000, {this, &QuestCatsController::onTick});
    if (gameManager()->questModel()->isAnyQuestExpired()) // lets the expired card leave first
        nextCatTime_ = uptime() + FUN_CAT_SHOW_INTERVAL;
}

bool QuestCatsController::isPauseOver() const
{
    return uptime() >= nextCatTime_;
}

void QuestCatsController::onTick()
{
    if (initCatAnimationShowed_)
        return playNextCatAnimation();
    if (!isPauseOver())
        return;
    initCatAnimationShowed_ = true;
    const bool fromRight = randomDouble() < 0.5;
    // Aims at an outer card from its outer side. The source slot is then 3 or -1, and with no card
    // there the cat enters from beyond the stage.
    showCat(fromRight ? RIGHT : LEFT, walk, fromRight);
}

void QuestCatsController::playNextCatAnimation()
{
    if (!isPauseOver())
        return;
    // All 21 entries are used up before any of them can come again.
    if (animationsParamsList_.empty())
        fillAnimationParamsList();
    const auto drawn = animationsParamsList_.begin() + randomIndex(animationsParamsList_.size());
    // Copied, because erase() invalidates the iterator.
    const Entry entry = *drawn;
    animationsParamsList_.erase(drawn);

    // An arm or pointing cat is not shown for a centre card that is turned to its back. The entry
    // is spent, but nextCatTime_ stays unchanged, so the next tick draws another one.
    const Card* daily = screen_->cardByIndex(CENTER);
    if (entry.rendererIndex == CENTER && (entry.catType == arm || entry.catType == pointing) && daily
        && daily->isBackState())
        return;
    showCat(entry.rendererIndex, entry.catType, entry.invert);
}

// Walks start from a neighbouring slot: LEFT is reached from the right only, RIGHT from the left
// only, and CENTER from both sides. For arm and pointing cats, the outer slots have a single
// entry, since only the centre card is next to them.
void QuestCatsController::fillAnimationParamsList()
{
    // clang-format off
    animationsParamsList_ = {
        {CENTER, walk, false}, {CENTER, walk, true}, {LEFT, walk, true}, {RIGHT, walk, false},
        {LEFT, face, false}, {LEFT, face, true}, {CENTER, face, false}, {CENTER, face, true},
        {RIGHT, face, false}, {RIGHT, face, true},
        {LEFT, arm, false}, {CENTER, arm, true}, {CENTER, arm, false}, {RIGHT, arm, true},
        {LEFT, popup, false}, {CENTER, popup, false}, {RIGHT, popup, false},
        {LEFT, pointing, true}, {CENTER, pointing, false}, {CENTER, pointing, true}, {RIGHT, pointing, false},
    };
    // clang-format on
}

void QuestCatsController::debugShowCatCycle()
{
    constexpr Entry cycle[] = {{CENTER, pointing, true}, {RIGHT, pointing, false}, {CENTER, popup, false},
        {RIGHT, popup, false}, {CENTER, face, false}, {CENTER, face, true}, {LEFT, arm, false},
        {CENTER, arm, true}};
    timers.stop(catAnimationsTimer_);
    // The index wraps around, so the ninth call shows the first of the eight entries again.
    const Entry& entry = cycle[debugShowCatCycleIndex_++ % std::size(cycle)];
    showCat(entry.rendererIndex, entry.catType, entry.invert);
}

void QuestCatsController::showCat(int rendererIndex, QuestCat::Kind catType, bool invert)
{
    Card* target = screen_->cardByIndex(rendererIndex);
    // Returning here leaves nextCatTime_ as it was, so the next tick can try again.
    if (!target || !target->questRenderer()->quest() || screen_->isTutorMode()
        || std::ranges::any_of(screen_->currentCards(), &Card::isInAction))
        return;
    const double seconds = catType == walk ? showWalkCat(target, invert)
        : catType == face                  ? showCatFace(target, invert)
        : catType == popup                 ? showCatPopup(target, invert)
                                           : showNeighbourCat(target, catType, invert);
    // A cat that takes 1.5 seconds blocks the next one for 1500 + 2000 = 3500 milliseconds. A
    // result of 0 still starts the normal pause.
    nextCatTime_ = uptime() + toInt64(seconds * 1000) + FUN_CAT_SHOW_INTERVAL;
}

Ref<QuestCat> QuestCatsController::createCat(QuestCat::Kind kind)
{
    auto cat = make<QuestCat>(kind);
    // Stopping the propagation keeps a tap on the cat from also counting as a tap on what lies
    // beneath it, such as the card that is its parent.
    onTouch(cat, TouchPhase::began, {this, &QuestCatsController::onCatTouched}, Propagation::stop);
    return cat;
}

/// The cat comes from behind a card or from outside the stage, and vanishes behind the target.
double QuestCatsController::showWalkCat(Card* target, bool invert)
{
    // An inverted cat walks to the left, so it comes from the slot to the right of the target.
    const int sourceSlot = target->questRenderer()->index() + (invert ? 1 : -1);
    const Rect stage = screen_->stageArea();
    const Card* source = screen_->cardByIndex(sourceSlot);
    // Further out than the stage edge by the pivot distance, so that the cat does not start in
    // view.
    const double outside = invert ? stage.x + stage.width + px(WALK_PIVOT) : stage.x - px(WALK_PIVOT);

    QuestCat* cat = walkLayer_->addChild(createCat(walk));
    cat->setPivotX(px(WALK_PIVOT));
    cat->setPosition(source ? source->x() : outside, target->y() - px(50));
    cat->setScaleX(invert ? -1 : 1);
    return cat->walkTo(target->x());
}

double QuestCatsController::showCatFace(Card* target, bool invert)
{
    const double side = invert ? -1 : 1;
    const auto cat = createCat(face);
    cat->setPosition(target->x() + side * cardWidth() / 2, target->y() - px(50));
    cat->setScaleX(side);
    cat->setScaleY(0.84);
    // Directly below the target, so that the card covers the part of the cat that overlaps it.
    cardLayer_->addChildBelow(cat, target);
    return 1.5;
}

double QuestCatsController::showCatPopup(Card* target, bool invert)
{
    const double up = invert ? -1 : 1;
    QuestCat* cat = target->addChild(createCat(popup));
    // Minus half the height is the card's top edge. An inverted cat gets the bottom edge and is
    // flipped by the negative scale.
    cat->setY(-up * cardHeight() / 2);
    cat->setScaleY(up);
    // Needs the cat to be on the card already, because bounceCard() moves the parent. An upright
    // cat pushes the card down by 20, and an inverted one pushes it up by 10.
    cat->bounceCard(px(invert ? -10 : 20));
    return 3.6;
}

/// The arm and the pointing cat appear at the edge of a neighbour card that faces the target.
double QuestCatsController::showNeighbourCat(Card* target, QuestCat::Kind catType, bool invert)
{
    const int slot = target->questRenderer()->index();
    // An outer card has its neighbour on one side only, so the caller's value is overruled: LEFT
    // always looks to slot 1 with side 1, and RIGHT to slot 1 with side -1.
    if (slot != CENTER)
        invert = slot == RIGHT;
    const int side = invert ? -1 : 1;
    Card* neighbour = screen_->cardByIndex(slot + side);
    if (!neighbour)
        return 0;
    // Puts the neighbour above the target. An arm inserted just above the target then still lies
    // below the neighbour and seems to reach out from under it.
    cardLayer_->raise(neighbour);
    const auto cat = createCat(catType);
    cat->setScaleX(side);
    // With side 1 the neighbour is to the right of the target, so its left edge, at minus half the
    // width, faces the target.
    const double edge = -side * cardWidth() / 2;
    if (catType == arm) {
        cat->setPosition(neighbour->x() + edge, target->y() + px(35));
        cardLayer_->addChildAbove(cat, target);
        return 1.8;
    }
    // Relative to the neighbour, since this cat becomes its child. The arm above uses the
    // coordinates of the card layer.
    cat->setPosition(edge, px(30));
    neighbour->addChild(cat);
    return 2.1 + cat->cycle(cat->currentTimelineID(), 50, 110, 1, true);
}

std::vector<QuestCat*> QuestCatsController::catsOffCards() const
{
    // childrenOf() looks at direct children only, so cats that sit on a card are not included.
    std::vector<QuestCat*> cats = QuestCat::childrenOf(cardLayer_);
    std::ranges::copy(QuestCat::childrenOf(walkLayer_), std::back_inserter(cats));
    return cats;
}

void QuestCatsController::hideFunCats(bool hardHide)
{
    for (Card* card : screen_->cards()) {
        for (QuestCat* cat : QuestCat::childrenOf(card)) {
            // A second call must not restart a retreat that is already under way.
            if (cat->isLeaving())
                continue;
            cat->hide(hardHide);
            // Hiding a popup cat cancels its bounce and can leave the card out of place, so the
            // card is realigned, unless it is hiding itself.
            if (cat->kind() == popup && !card->questRenderer()->isHiding())
                screen_->alignQuestContainer(card, false, true);
        }
    }
    for (QuestCat* cat : catsOffCards())
        if (!cat->isLeaving())
            cat->hide(hardHide);
    nextCatTime_ = uptime() + FUN_CAT_SHOW_INTERVAL;
}

void QuestCatsController::onCatTouched()
{
    hideFunCats();
    // Has to follow hideFunCats(), which sets the full pause. The call after 0.26 seconds comes
    // just after these 250 milliseconds, so isPauseOver() lets the replacement through.
    nextCatTime_ = uptime() + 250;
    animationClock.delayedCall(0.26, {this, &QuestCatsController::playNextCatAnimation});
}

void QuestCatsController::close(double y)
{
    dropCallbacks(); // stops the timer, and cancels the cat that would replace a tapped one
    for (QuestCat* cat : catsOffCards()) {
        // Also marks the cat as leaving, so a later hideFunCats() does not interfere with this
        // exit.
        cat->setTouchable(false);
        // Removes the walk together with its release. The tween below releases the cat instead,
        // after 0.2 + 0.2 = 0.4 seconds.
        animationClock.removeTweens(cat);
        animationClock.tween(cat, 0.2).to(Y, y).after(0.2).onComplete({cat, &QuestCat::release});
    }
}
