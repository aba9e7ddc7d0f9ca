#include "game/features/quests/QuestSkipRenderer.h"

#include "game/assets/AnimationContainer.h"
#include "game/assets/AtlasAsset.h"
#include "game/assets/ImageAsset.h"
#include "game/audio/SoundManager.h"
#include "game/features/quests/questCardParts.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/quests/QuestStyle.h"
#include "game/ui/widgets/DoubleTitlesButtonContent.h"
#include "game/ui/widgets/ShowNoMoneyPopup.h"
#include "game/ui/widgets/XButton.h"
#include "runtime/controls/Button.h"
#include "runtime/core/time.h"

using namespace questCard;

namespace {

constexpr Color EMPTY_BACKGROUND = 0xD0D0D0;
constexpr double STATE_CHANGE_TIME = 0.2;
// The player turns the daily card by tapping quickly. Taps that come too late must not turn it back.
constexpr std::int64_t BACK_BUTTON_GUARD_MS = 1000, BACKGROUND_GUARD_MS = 1500;

// Design pixels. In the confirming state everything moves up by one row to make room for NO.
constexpr double PANEL_BOTTOM = 260, PANEL_HEIGHT = 146, LABEL_Y = 146, BUTTON_Y = 210, ROW_HEIGHT = 76;
constexpr double CAT_BOTTOM = 112, CAT_HEIGHT = 262;
constexpr double IMAGE_TOP = -205, IMAGE_WIDTH = 260;

Ref<View> buttonFace(const std::string& text, int fontSize)
{
    return DoubleTitlesButtonContent::createBuyForCashButtonContent(text, {}, "", 0, {}, 0, fontSize);
}

}

QuestSkipRenderer::QuestSkipRenderer(QuestBase* quest, Callback<> buttonsActionCallback, bool randomImageMode)
    : quest_(quest)
    , buttonsActionCallback_(std::move(buttonsActionCallback))
    , randomImageMode_(randomImageMode)
{
}

QuestSkipRenderer::~QuestSkipRenderer() = default;

void QuestSkipRenderer::initialize()
{
    creationTime_ = uptime();
    addOuterFrame(this)->setTouchable(true);
    backgroundColored_ = addInnerBackground(
        this, quest_ && quest_->style() ? quest_->style()->backgroundColor : EMPTY_BACKGROUND);
    onTouch(backgroundColored_, TouchPhase::ended, {this, &QuestSkipRenderer::onBackgroundTap});
    addTitle(this, randomImageMode_ ? "OOPS!" : "SKIP QUEST ?");
    if (!randomImageMode_)
        addSkipOffer();
    addButton();
    if (!randomImageMode_)
        return;
    const Ref<ImageAsset> asset = gameManager()->questModel()->dailyBackImageAsset();
    if (asset->loaded())
        showImage(asset);
    else
        asset->load({this, [this, loaded = asset.get()] { showImage(loaded); }});
}

void QuestSkipRenderer::addSkipOffer()
{
    panel_ = addPlate(this, "quests/bordered_gray_bg", areaAround({}, 256, PANEL_HEIGHT));
    panel_->setPivotY(panel_->texture().height());
    panel_->setY(px(PANEL_BOTTOM));

    cat_ = addChild(make<AnimationContainer>(MovieClipAsset::PackCommon()));
    cat_->playTimeline("cat_wash", true, true, 60);
    cat_->goToAndPlay(159);
    const Rect clip = cat_->getClipBounds();
    cat_->setPivot(clip.x + clip.width / 2, clip.y + clip.height);
    cat_->setScale(px(CAT_HEIGHT) / std::max(1.0, clip.height));
    cat_->setY(px(CAT_BOTTOM));
    cat_->setTouchable(false);

    label_ = addLabel(this, outlined(33), areaAround({0, LABEL_Y}, 240, 46), "SKIP FOR");
}

void QuestSkipRenderer::addButton()
{
    skipButton_ = addChild(make<Button>());
    if (randomImageMode_)
        skipButton_->setSkin(buttonFace("BACK", 32));
    else
        showSkipPrice();
    skipButton_->validate();
    skipButton_->centerPivot();
    skipButton_->setY(px(BUTTON_Y));
    skipButton_->setScaleWhenDown(0.9);
    skipButton_->setHandCursor(true);
    skipButton_->addEventListener(TRIGGERED,
        {this, randomImageMode_ ? &QuestSkipRenderer::onBackButton : &QuestSkipRenderer::onSkipButton});
}

void QuestSkipRenderer::colorBg(Color color)
{
    validate();
    backgroundColored_->setTint(color);
}

void QuestSkipRenderer::dispose()
{
    if (randomImageMode_)
        gameManager()->questModel()->changeDailyBackImageIndex();
    Control::dispose();
}

void QuestSkipRenderer::onBackgroundTap()
{
    if (randomImageMode_ && uptime() - creationTime_ < BACKGROUND_GUARD_MS)
        return;
    backgroundTriggeredCallback();
    if (noButton_)
        enterState(State::asking);
}

// Skipping

void QuestSkipRenderer::showSkipPrice()
{
    skipButton_->setSkin(DoubleTitlesButtonContent::createBuyForCashButtonContent("SKIP",
        commonTexture("store/cash_price_icon"), std::to_string(quest_->skipPrice()), 2, {}, -2, 32, 34));
}

bool QuestSkipRenderer::checkCash()
{
    if (gameManager()->questModel()->canAffordSkip(*quest_))
        return true;
    make<ShowNoMoneyPopup>(ShowNoMoneyPopup::PURPLE, this, Point{0, px(-140)})->execute();
    return false;
}

void QuestSkipRenderer::onSkipButton()
{
    buttonsActionCallback_();
    if (!checkCash())
        return;
    if (state_ == State::confirming) {
        skipButton_->setTouchable(false);
        gameManager()->questModel()->skipQuest(quest_);
        return;
    }
    enterState(State::confirming);
    SoundManager::instance()->playSfx(
        SoundAsset::ButtonClick(), 0, 0, SoundAsset::DEFAULT_BUTTON_CLICK_VOLUME);
}

void QuestSkipRenderer::onNoButton()
{
    buttonsActionCallback_();
    enterState(State::asking);
}

void QuestSkipRenderer::enterState(State state)
{
    state_ = state;
    const bool confirming = state == State::confirming;
    const double lift = confirming ? ROW_HEIGHT : 0;
    const auto move = [](View* view) -> Tween<View>& {
        animationClock.removeTweens(view);
        return animationClock.tween(view, STATE_CHANGE_TIME, Ease::out);
    };
    skipButton_->setTouchable(false);
    move(skipButton_).to(Y, px(BUTTON_Y - lift)).onComplete({this, [this] {
        skipButton_->setTouchable(true);
    }});
    move(panel_).to(HEIGHT, px(PANEL_HEIGHT + lift));
    move(label_).to(Y, px(LABEL_Y - lift));
    move(cat_).to(Y, px(CAT_BOTTOM - lift));
    label_->setTextStyle(outlined(confirming ? 30 : 33));
    label_->setText(confirming ? "ARE YOU SURE?" : "SKIP FOR");
    if (confirming) {
        skipButton_->setSkin(buttonFace("YES", 34));
        addNoButton();
    } else {
        showSkipPrice();
        fadeOutNoButton();
    }
}

void QuestSkipRenderer::addNoButton()
{
    const auto button = make<XButton>(XButtonStyle::RedButton, "NO");
    button->setWidth(skipButton_->width() - px(6));
    button->centerPivot();
    button->setY(px(BUTTON_Y));
    button->setTouchable(false);
    button->addEventListener(TRIGGERED, {this, &QuestSkipRenderer::onNoButton});
    addChildBelow(button, skipButton_);
    animationClock.tween(button, STATE_CHANGE_TIME).onComplete({button, [view = button.get()] {
        view->setTouchable(true);
    }});
    noButton_ = button;
}

void QuestSkipRenderer::fadeOutNoButton()
{
    XButton* button = noButton_;
    button->setTouchable(false);
    animationClock.removeTweens(button);
    animationClock.tween(button, STATE_CHANGE_TIME, Ease::out)
        .to(ALPHA, 0)
        .onComplete({button, &View::destroy});
}

void QuestSkipRenderer::showSkipTweens(double delay, Callback<> onComplete)
{
    Image* puff = addIcon(this, "effects/snowflake_2", {});
    puff->setWidth(px(700));
    puff->setHeight(0);
    animationClock.tween(puff, 0.2, Ease::out)
        .to(WIDTH, px(490))
        .to(HEIGHT, px(890))
        .after(delay + 0.05)
        .then(0.15, Ease::in)
        .to(WIDTH, 0)
        .to(HEIGHT, px(1050))
        .onComplete(std::move(onComplete));
    collapse(this, delay + 0.15, 0.07, 0.1);
}

// The random image

void QuestSkipRenderer::showImage(const ImageAsset* asset)
{
    image_ = addChild(make<Image>(asset->texture()));
    image_->alignPivot(HAlign::center, VAlign::top);
    image_->setScale(std::min(1.0, px(IMAGE_WIDTH) / image_->width()));
    image_->setY(px(IMAGE_TOP));
    image_->setRotation(radians(22.5));
    animationClock.tween(image_, 0.3, Ease::out)
        .to(ROTATION, radians(-180.0 / 14))
        .then(1.7, Ease::outElastic)
        .to(ROTATION, 0);
    onTouch(image_, TouchPhase::began, {this, &QuestSkipRenderer::swingImage}, Propagation::stop);
}

void QuestSkipRenderer::swingImage()
{
    constexpr double swing = radians(20);
    const double angle = image_->rotation();
    if (std::abs(angle) > 0.85 * swing)
        return;
    animationClock.removeTweens(image_);
    animationClock.tween(image_, 0.2 * std::abs(swing + angle) / swing, Ease::out)
        .to(ROTATION, -swing)
        .then(1.6, Ease::outElastic)
        .to(ROTATION, 0);
}

void QuestSkipRenderer::onBackButton()
{
    if (uptime() - creationTime_ >= BACK_BUTTON_GUARD_MS)
        buttonsActionCallback_();
}
