/*
 * Draws one collection page as a trophy image with its name below and a tooltip over the whole
 * item. initialize() builds the child views once without content, and draw() fills them whenever
 * the list assigns other data. The same renderer can thus show different pages in turn, so draw()
 * has to set the colours and the tooltip for both outcomes.
 */
#include "game/features/profile/TrophyRenderer.h"

#include "game/assets/AnimationContainer.h"
#include "game/core/LayoutHelper.h"
#include "game/core/StringUtils.h"
#include "game/models/collections/Collection.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/widgets/AnimatedImageAssetContainer.h"
#include "game/ui/widgets/TooltipTrigger.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Quad.h"

namespace {

// The height leaves room for the name label, which starts at 200 and is 40 high.
constexpr double TROPHY_WIDTH = TrophyRenderer::IMAGE_WIDTH, TROPHY_HEIGHT = 240;
constexpr Color NAME_COLOR = 0xffe400;

Ref<View> loadingSkin()
{
    auto skin = make<View>();
    // The transparent quad gives the skin the size of the finished image, while the spinner alone
    // would be smaller. The spinner's x of 72 is half of the width of 144.
    skin->addChild(make<Quad>(TROPHY_WIDTH * pxScale(), TrophyRenderer::IMAGE_HEIGHT * pxScale()))
        ->setAlpha(0);
    skin->addChild(UIConstructor::spinner(0.6))->setPosition(72 * pxScale(), 90 * pxScale());
    return skin;
}

struct BonusLook {
    int type;
    const char *color, *text;
};

constexpr std::array bonusLooks{BonusLook{protocol::SCORE_MOD, "ff59d6", "extra point winnings"},
    BonusLook{protocol::CASH_MOD, "c42de8", "cash bonus"},
    BonusLook{protocol::EXP_MOD, "00b8ff", "extra xp payouts"},
    BonusLook{protocol::DISCOUNT_MOD, "54c300", "discount on cards"}};

std::string bonusText(const protocol::ModificatorMessage& effect)
{
    // The lookup goes by type, so the order of the table does not matter. A type that is not in
    // the table gives an empty text. A CASH_MOD with quantity 5 reads "+5% cash bonus".
    const auto look = std::ranges::find(bonusLooks, effect.type(), &BonusLook::type);
    return look == bonusLooks.end() ? ""
                                    : StringUtils::substitute("<font color=\"#{0}\">+{1}% {2}</font>",
                                          look->color, effect.quantity(), look->text);
}

}

TrophyRenderer::TrophyRenderer()
{
    setSize(TROPHY_WIDTH * pxScale(), TROPHY_HEIGHT * pxScale());
}

// Defined here, where the classes that the header only forward declares are complete.
TrophyRenderer::~TrophyRenderer() = default;

CollectionPage* TrophyRenderer::collectionPage() const
{
    return dataAs<CollectionPage>();
}

void TrophyRenderer::initialize()
{
    const double px = pxScale();
    image_ = addChild(make<AnimatedImageAssetContainer>());
    image_->setLoadingSkin(loadingSkin());
    // Takes design pixels, unlike setSize() below, which gets scaled values.
    image_->setImageSize(IMAGE_WIDTH, IMAGE_HEIGHT);
    image_->setSize(TROPHY_WIDTH * px, IMAGE_HEIGHT * px);
    collectionNameLabel_ =
        addChild(make<XTextField>(TROPHY_WIDTH * px, 40 * px, XTextFieldStyle::getWalrus(28, NAME_COLOR)));
    collectionNameLabel_->setShrinkToFit(true);
    collectionNameLabel_->setY(200 * px);
    tooltipTrigger_ = addChild(make<TooltipTrigger>(ownWidth(), ownHeight(), ""));
}

void TrophyRenderer::draw()
{
    // Other kinds of invalidation leave the content as it is.
    if (!isInvalid(DATA))
        return;
    CollectionPage* page = collectionPage();
    if (!page) {
        image_->setSource({});
        tooltipTrigger_->text.clear();
        return;
    }
    // A completed page passes an empty optional, which clears the grey left by an earlier
    // incomplete page.
    image_->setColors(page->completed() ? std::optional<ColorMatrix>() : saturation(-1));
    image_->setSource(Ref(page->trophyImage()));
    collectionNameLabel_->setText(StringUtils::upperCase(page->name()));
    updateTooltipToBonus(page->collection()->name(), page->getPermanentEffect());
}

void TrophyRenderer::updateTooltipToBonus(
    const std::string& collectionName, const protocol::ModificatorMessage* effect)
{
    // A page without a permanent effect gets an empty text, which also replaces the tooltip of the
    // page shown before.
    tooltipTrigger_->text = effect
        ? "Trophy grants permanent bonus:\n" + bonusText(*effect) + " (" + collectionName + " TOURNEY)"
        : "";
}
