#include "game/features/tutorial/tutorialBalls.h"

#include "game/features/round/GameUI.h"
#include "game/features/round/card/GameCard.h"
#include "game/models/Player.h"
#include "game/models/room/Room.h"
#include "runtime/core/random.h"

namespace {

using Numbers = std::vector<std::uint32_t>;

/// Returns null if the card is not shown.
GameCard* viewOf(const Card* card)
{
    const GameUI* ui = GameUI::current();
    return ui ? ui->getCardByCardModel(card) : nullptr;
}

bool wasCalled(std::uint32_t number)
{
    const Numbers& called = Room::current()->numbers();
    return std::ranges::find(called, number) != called.end();
}

std::vector<const Card*> cardsInPlay(bool blockedToo)
{
    std::vector<const Card*> cards;
    for (const Ref<Card>& card : Player::current()->cards()) {
        const GameCard* view = viewOf(card);
        if (!view || (!view->bingoComplete() && (blockedToo || view->enabled())))
            cards.push_back(card);
    }
    return cards;
}

Numbers missingInPattern(const Card& card, const CardPattern& pattern)
{
    Numbers missing;
    for (const CardPattern::Position& position : pattern.filledPositions()) {
        if (position.gridIndex() == CardGrid::FREE)
            continue;
        const std::uint32_t number = card.numbers[std::size_t(CardGrid::numberIndexOf(position.gridIndex()))];
        if (!wasCalled(number))
            missing.push_back(number);
    }
    return missing;
}

Numbers missing(const std::vector<const Card*>& cards, const CardPattern::List& patterns)
{
    Numbers onAnyCard;
    for (const Card* card : cards) {
        for (const CardPattern& pattern : patterns)
            if (Numbers inPattern = missingInPattern(*card, pattern); !inPattern.empty())
                return inPattern;
        std::ranges::copy_if(card->numbers, std::back_inserter(onAnyCard), std::not_fn(wasCalled));
    }
    return onAnyCard;
}

Numbers onNoCard(const std::vector<const Card*>& cards)
{
    Numbers numbers;
    for (std::uint32_t number = 1; number <= CardGrid::LAST_BALL; ++number) {
        const bool onAnyCard = std::ranges::any_of(cards, [number](const Card* card) {
            return std::ranges::find(card->numbers, number) != card->numbers.end();
        });
        if (!onAnyCard && !wasCalled(number))
            numbers.push_back(number);
    }
    return numbers;
}

bool callOneOf(const Numbers& numbers)
{
    if (numbers.empty())
        return false;
    const std::uint32_t number = numbers[std::size_t(randomIndex(numbers.size()))];
    Room::current()->numbers().push_back(number);
    if (GameUI* ui = GameUI::current())
        ui->addBall(number);
    return true;
}

}

bool callTutorialBall(const BallRequest& request)
{
    if (!Player::current() || !Player::current()->hasCards() || !Room::current())
        return false;
    const std::vector<const Card*> cards = cardsInPlay(request.blockedCardsToo);
    if (callOneOf(request.onCards ? missing(cards, request.patterns) : onNoCard(cards)))
        return true;
    if (!request.allowFallback)
        return false;
    BallRequest fallback = request;
    fallback.onCards = !request.onCards;
    fallback.allowFallback = fallback.onCards;
    return callTutorialBall(fallback);
}

bool callPowerupBall()
{
    for (const Ref<Card>& card : Player::current()->cards()) {
        const GameCard* view = viewOf(card);
        if (!view || view->bingoComplete() || !view->enabled())
            continue;
        Numbers numbers = view->getPowerupCellNumbers();
        std::erase_if(numbers, wasCalled);
        if (callOneOf(numbers))
            return true;
    }
    return false;
}

int ballsToMatchPattern(const CardPattern::List& patterns)
{
    int fewest = 0;
    for (const Ref<Card>& card : Player::current()->cards()) {
        const GameCard* view = viewOf(card);
        if (!view || view->bingoComplete())
            break;
        const int balls =
            patterns.empty() ? view->minBallsToMatchPattern() : view->minBallsToMatchPattern(patterns);
        fewest = fewest == 0 ? balls : std::min(fewest, balls);
    }
    return fewest;
}

bool hasBingo()
{
    return std::ranges::any_of(Player::current()->cards(), [](const Ref<Card>& card) {
        const GameCard* view = viewOf(card);
        return view && (view->bingoComplete() || !view->checkIsBingo().empty());
    });
}

bool canHaveBingo()
{
    return std::ranges::any_of(Player::current()->cards(), [](const Ref<Card>& card) {
        const GameCard* view = viewOf(card);
        return view && !view->bingoComplete() && !view->checkIsBingo(false).empty();
    });
}
