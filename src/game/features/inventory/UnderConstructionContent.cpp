#include "game/features/inventory/UnderConstructionContent.h"

#include "game/core/LayoutHelper.h"
#include "game/models/skinning/SkinningData.h"
#include "game/models/skinning/SkinningDauberData.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/designPixels.h"
#include "runtime/core/Clock.h"
#include "runtime/core/angle.h"

#include <numbers>

using std::numbers::pi;

namespace {

constexpr double MIN_AMPLITUDE = radians(10), MAX_AMPLITUDE = radians(65), SHAKE_THRESHOLD = radians(42);
constexpr double KICK_STEP = radians(10), DECAY_PER_FRAME = radians(0.45);
constexpr double SWING_TIME = 0.7;
constexpr int KICKS_FOR_FULL_TURN = 8;

// In design pixels from the centre of the wall
constexpr double HINGE_Y = -128, DAUBER_Y = -6;

struct Crack {
    double x, y, degrees;
};

constexpr Crack CRACKS[]{{-270, -150, 25}, {280, -125, -40}, {-295, 140, -30}, {265, 165, 200}};

}

UnderConstructionContent::UnderConstructionContent()
    : dauber_(gameManager()->skinningData()->dauberSkin()), amplitude_(MIN_AMPLITUDE)
{
}

UnderConstructionContent::~UnderConstructionContent() = default;

void UnderConstructionContent::initialize()
{
    const Point centre{ownWidth() / 2, ownHeight() / 2};
    createCracks(centre);
    createWall(centre);
    updateDauber();
    dauber_->addEventListener(
        CustomizerItemBase::EVENT_RESOURCES_LOADED, {this, &UnderConstructionContent::updateDauber});
    addEventListener(
        ENTER_FRAME, {this, [this] { amplitude_ = std::max(amplitude_ - DECAY_PER_FRAME, MIN_AMPLITUDE); }});
    sign_->setRotation(radians(7));
    swing(SWING_TIME, -0.85 * sign_->rotation());
}

void UnderConstructionContent::createWall(Point centre)
{
    View* group = addChild(make<View>());
    group->setPosition(centre.x, centre.y);
    shaken_.push_back({group, centre});

    wall_ = group->addChild(UIConstructor::icon("store/wall"));
    wall_->centerPivot();
    wall_->addEventListener(TOUCH, {this, [this](const Touches& touches) {
        if (touches.changed().phase == TouchPhase::began && touches.changed().on(wall_))
            kick();
    }});

    dauberImage_ = group->addChild(make<Image>(AtlasAsset::getEmptyTexture()));
    dauberImage_->setScale(0.7);
    dauberImage_->setTouchable(false);
    place(dauberImage_, 0, DAUBER_Y);

    sign_ = group->addChild(UIConstructor::icon("store/under_construction_plate"));
    sign_->setPivot(sign_->width() / 2, 12 * pxScale());
    sign_->setTouchable(false);
    place(sign_, 0, HINGE_Y);
}

void UnderConstructionContent::createCracks(Point centre)
{
    for (const Crack& crack : CRACKS) {
        const Point home{centre.x + crack.x * pxScale(), centre.y + crack.y * pxScale()};
        Image* image = addChild(UIConstructor::icon("store/break"));
        image->centerPivot();
        image->setPosition(home.x, home.y);
        image->setRotation(radians(crack.degrees));
        image->setTouchable(false);
        shaken_.push_back({image, home});
    }
}

void UnderConstructionContent::updateDauber()
{
    dauberImage_->setTexture(
        dauber_->isLoaded() ? dauber_->getTexture("magicdaub") : AtlasAsset::getEmptyTexture());
    dauberImage_->readjustSize();
    dauberImage_->centerPivot();
}

void UnderConstructionContent::kick()
{
    amplitude_ = std::min(amplitude_ + KICK_STEP, MAX_AMPLITUDE);
    const double strength = std::max(amplitude_ / SHAKE_THRESHOLD - 1, 0.0);
    for (const auto& [view, home] : shaken_) {
        animationClock.removeTweens(view);
        shake(view, home, 0.1, 10 * strength);
    }

    animationClock.removeTweens(sign_);
    const double direction = sign_->rotation() >= 0 ? 1 : -1, target = amplitude_ * direction;
    const bool fullTurn = amplitude_ >= MAX_AMPLITUDE && ++kicksAtMaximum_ == KICKS_FOR_FULL_TURN;
    if (fullTurn)
        kicksAtMaximum_ = 0;
    const double time =
        fullTurn ? 0.5 : 0.3 * std::clamp(MAX_AMPLITUDE - std::abs(sign_->rotation()), 0.0, 0.3);
    animationClock.tween(sign_, time, Ease::out)
        .to(ROTATION, target + (fullTurn ? 2 * pi * direction : 0))
        .onComplete({this, [this, target] { swing(SWING_TIME, -0.8 * target); }});
}

void UnderConstructionContent::swing(double time, double rotation)
{
    auto& fall = animationClock.tween(sign_, time / 2, Ease::in).to(ROTATION, 0);
    if (std::abs(rotation) < radians(0.3))
        return;
    fall.then(time / 2, Ease::out).to(ROTATION, rotation).onComplete({this, [this, time, rotation] {
        swing(0.95 * time, -0.8 * rotation);
    }});
}

void UnderConstructionContent::shake(View* view, Point home, double time, double distance)
{
    if (distance < 1) {
        animationClock.tween(view, time / 2, Ease::out).to(X, home.x).to(Y, home.y);
        return;
    }
    const double angle = 2 * pi * randomDouble();
    animationClock.tween(view, time, Ease::out)
        .to(X, home.x + std::cos(angle) * distance * pxScale())
        .to(Y, home.y + std::sin(angle) * distance * pxScale())
        .onComplete({this, [=, this] { shake(view, home, 0.75 * time, 0.5 * distance); }});
}
