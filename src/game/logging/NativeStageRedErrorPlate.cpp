#include "game/logging/NativeStageRedErrorPlate.h"

#include "game/Constants.h"
#include "game/GameManager.h"
#include "game/models/Player.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Quad.h"
#include "runtime/display/Stage.h"
#include "runtime/text/Label.h"

namespace {

constexpr int SECONDS_AFTER_TAP = 30;
constexpr double TEXT_X = 20, TEXT_Y = 5, EDGE = 5;
constexpr double LEAST_WIDTH = 100;
constexpr double CORNER_WIDTH = 200, CORNER_HEIGHT = 120;
constexpr Color RED = 0xff0000;

struct Plate : Object {
    Ref<View> container;
    Ref<Quad> background;
    Ref<Label> textField;
    std::string keepedText;
    int showCallsCounter = 0;

    void create(Stage& stage);
    void write(const Stage& stage);
    void appear(int seconds);
    void onStageTapped(const Point& position);
};

void Plate::create(Stage& stage)
{
    container = make<View>();
    background = make<Quad>(1, 1, RED);
    container->addChild(background);
    textField = make<Label>("", TextFormat{.font = "", .size = 18, .color = WHITE, .hAlign = HAlign::left},
        std::max(LEAST_WIDTH, stage.screenWidth()) - 2 * TEXT_X);
    textField->setWordWrap(true);
    textField->setPosition(TEXT_X, TEXT_Y);
    container->addChild(textField);
    container->addEventListener(View::TOUCH, {this, [this](const Touch& touch) {
        if (touch.phase == TouchPhase::ended)
            appear(SECONDS_AFTER_TAP);
    }});
    stage.addEventListener(Stage::RELEASED, {this, &Plate::onStageTapped});
    if (Constants::isDevBuild() || (Player::current() && Player::current()->isAdmin()))
        stage.overlay()->addChild(container);
}

void Plate::write(const Stage& stage)
{
    textField->setText(std::to_string(showCallsCounter) + ", " + keepedText);
    background->setSize(
        std::max(LEAST_WIDTH, stage.screenWidth()), textField->y() + textField->height() + EDGE);
}

void Plate::appear(int seconds)
{
    animationClock.removeTweens(container);
    container->setY(0);
    animationClock.tween(container, 1, Ease::outBack).to(Y, EDGE - background->height()).after(seconds);
}

void Plate::onStageTapped(const Point& position)
{
    const Stage* stage = container->stage();
    if (!stage)
        return;
    const Point pixel = stage->overlay()->globalToLocal(position).value_or(position);
    if (pixel.x > stage->screenWidth() - CORNER_WIDTH && pixel.y < CORNER_HEIGHT)
        appear(SECONDS_AFTER_TAP);
}

}

void NativeStageRedErrorPlate::show(
    int timeToShow, const std::string& text, bool replaceAndKeepTextInThisCall)
{
    Plate* plate = shared<Plate>();
    Stage* stage = gameManager()->stage();
    if (!stage)
        return;
    ++plate->showCallsCounter;
    if (!plate->container || replaceAndKeepTextInThisCall)
        plate->keepedText = text;
    if (!plate->container)
        plate->create(*stage);
    plate->write(*stage);
    plate->appear(timeToShow);
}

void NativeStageRedErrorPlate::prodShow(int)
{
    if (isActivated())
        gameManager()->stage()->overlay()->addChild(shared<Plate>()->container);
}

bool NativeStageRedErrorPlate::isActivated()
{
    return bool(shared<Plate>()->container);
}

void NativeStageRedErrorPlate::appear(int timeToShow)
{
    if (isActivated())
        shared<Plate>()->appear(timeToShow);
}
