#include "game/ui/bars/XpBar.h"

#include "game/Game.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/core/devicePixelRatio.h"
#include "game/models/Player.h"
#include "game/models/game/GameData.h"
#include "game/ui/widgets/MultiCharsLabel.h"
#include "runtime/core/Clock.h"
#include "runtime/core/numbers.h"
#include "runtime/display/Quad.h"

namespace {

constexpr Color EMPTY_COLOR = 0x27113f; // the empty part of the bar
constexpr double tapTolerance = 5; // stage units

constexpr auto XP = property<&XpBar::numValue, &XpBar::setNumValue>;

Ref<Image> sliced(std::string_view name, double middle)
{
    auto image = make<Image>(commonTexture(name));
    image->setScale9Grid(Rect{middle * pxScale(), 0, pxScale(), 0});
    image->setWidth(354 * pxScale());
    return image;
}

}

XpBar::XpBar(bool showUsername, Callback<> onTriggeredCallback)
    : frame_(sliced("bars/score_progress", 89))
    , fill_(sliced("bars/score_progress_fill", 79))
    , fillMask_(make<Quad>(fill_->texture().width(), frame_->texture().height()))
    , levelLabel_(
          make<XTextField>(88 * pxScale(), 50 * pxScale(), XTextFieldStyle::ProfileBarXpLevelTextFieldStyle))
    , onTriggered_(std::move(onTriggeredCallback))
{
    const auto emptyPart = addChild(make<Quad>(300 * pxScale(), 30 * pxScale(), EMPTY_COLOR));
    emptyPart->setPosition(46 * pxScale(), 40 * pxScale());
    fill_->setMask(fillMask_);
    addChild(fill_);
    addChild(frame_);
    addChild(levelLabel_)->setY(22 * pxScale());
    if (showUsername)
        addName();
    setHandCursor(true);
}

XpBar::~XpBar() = default;

void XpBar::addName()
{
    const Player* player = Player::current();
    nameLabel_ = make<MultiCharsLabel>(XTextFieldStyle::ResourceBarTextFieldStyle, 265 * pxScale(),
        30 * pxScale(), player ? player->firstName() : "no user", true);
    XTextField* field = nameLabel_->textField();
    field->setPosition(90 * pxScale() - field->textBounds().x, 7 * pxScale());
    addChild(Ref(field));
    if (Game::hasUncaughtError)
        highlightPlayerName(ERROR_COLOR);
}

void XpBar::highlightPlayerName(Color color)
{
    if (!nameLabel_)
        return;
    TextFormat format = nameLabel_->textField()->format();
    format.color = color;
    nameLabel_->textField()->setFormat(std::move(format));
}

void XpBar::stageChanged(bool shown)
{
    View::stageChanged(shown);
    if (const Player* player = Player::current(); player && shown)
        setNumValue(player->xpCount());
}

void XpBar::setNumValue(double value)
{
    numValue_ = toUint32(value);
    const GameData* data = gameManager()->gameData();
    levelLabel_->setNumValue(data->getLevelForXp(numValue_));
    showProgress(data->getRatioForXp(value));
}

// A small part of the fill shows even at the start of a level.
void XpBar::showProgress(double part)
{
    const double full = fill_->texture().width(), minimum = std::trunc(24 * pxScale());
    fillMask_->setSize(minimum + (full - minimum) * part, frame_->texture().height());
}

void XpBar::animateToValue(std::uint32_t value, double duration, double delay)
{
    animationClock.cancel(countTween_);
    countTween_ = animationClock.tween(this, duration, Ease::out).to(XP, value).after(delay).id();
}

void XpBar::touched(const Touches& touches)
{
    const Touch* touch = touches.on(this);
    if (!touch)
        return;
    if (touch->phase == TouchPhase::began && !pressX_)
        pressX_ = touch->position.x;
    else if (touch->phase == TouchPhase::moved && pressX_ && !isNear(touch->position))
        pressX_.reset();
    else if (touch->phase == TouchPhase::ended && std::exchange(pressX_, std::nullopt) && !touch->cancelled)
        onTriggered_();
}

bool XpBar::isNear(Point touch) const
{
    const Rect bounds = boundsIn(nullptr);
    const double aside = tapTolerance * devicePixelRatio();
    return std::abs(touch.x - *pressX_) <= aside && touch.y >= bounds.y - aside
        && touch.y <= bounds.bottom() + aside;
}
