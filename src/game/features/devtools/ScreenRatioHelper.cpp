#include "game/features/devtools/ScreenRatioHelper.h"

#include "game/Game.h"
#include "game/GameManager.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/core/numbers.h"
#include "runtime/display/Quad.h"
#include "runtime/display/Stage.h"

namespace {

constexpr Color MARK_COLOR = 0xFF0000;
constexpr double SQUARE_SIZE = 4;

struct ReferenceDevice {
    int width, height;
    const char* name;
};

constexpr ReferenceDevice DEVICES[] = {
    {1024, 768, "iPad 2"},
    {2048, 1536, "Galaxy Tab S3"},
    {960, 640, "iPhone 4S"},
    {2160, 1440, "Galaxy TabPro S"},
    {1280, 800, "Kindle Fire HD 8"},
    {2560, 1600, "Galaxy Tab S"},
    {800, 480, "Nexus S"},
    {1024, 600, "Kindle Fire 7"},
    {1280, 720, "Native"},
    {1136, 640, "iPhone 5"},
    {2960, 1440, "Galaxy S8"},
    {2436, 1125, "iPhone 8"},
};

Ref<XTextField> createLabel(std::string text)
{
    auto label = make<XTextField>(
        0, 0, XTextFieldStyle::getSystem(16, WHITE, HAlign::right).setStroke(), std::move(text));
    label->setAlpha(0.8);
    return label;
}

}

ScreenRatioHelper::ScreenRatioHelper() : container_(make<View>()), infoTextField_(createLabel(""))
{
    container_->setTouchable(false);
    container_->addChild(infoTextField_);
}

ScreenRatioHelper::~ScreenRatioHelper() = default;

void ScreenRatioHelper::onShared()
{
    for (const auto& [width, height, name] : DEVICES)
        add(width, height, name);
}

void ScreenRatioHelper::add(int width, int height, const std::string& name)
{
    ScreenRatioHelper* helper = shared<ScreenRatioHelper>();
    const ScreenRatioView entry{double(width) / height, make<Quad>(1, 1, MARK_COLOR),
        make<Quad>(SQUARE_SIZE, SQUARE_SIZE, MARK_COLOR),
        createLabel(name + " (" + std::to_string(width) + " " + std::to_string(height) + ")")};
    for (const Ref<View>& part : {entry.textField, entry.verticalLine, entry.square})
        helper->container_->addChildAt(part, 0);
    helper->ratioList_.push_back(entry);
}

void ScreenRatioHelper::toggleSwitch()
{
    shared<ScreenRatioHelper>()->container_->stage() ? close() : show();
}

void ScreenRatioHelper::show()
{
    close();
    ScreenRatioHelper* helper = shared<ScreenRatioHelper>();
    Game::addEventListener(Game::STAGE_RESIZE, {helper, &ScreenRatioHelper::resize});
    helper->intervalId_ = timers.start(1000, {helper, &ScreenRatioHelper::keepOnTop});
    helper->keepOnTop();
    helper->resize();
}

void ScreenRatioHelper::close()
{
    ScreenRatioHelper* helper = shared<ScreenRatioHelper>();
    helper->container_->removeFromParent();
    Game::removeEventListener(Game::STAGE_RESIZE, {helper, &ScreenRatioHelper::resize});
    timers.stop(std::exchange(helper->intervalId_, 0));
}

void ScreenRatioHelper::keepOnTop()
{
    gameManager()->stage()->addChild(container_);
}

void ScreenRatioHelper::resize()
{
    const double width = gameManager()->stage()->stageWidth(), height = gameManager()->stage()->stageHeight();
    double labelY = height - 50;
    for (const ScreenRatioView& entry : ratioList_) {
        const double x = height * entry.ratio;
        entry.verticalLine->setHeight(height);
        entry.verticalLine->setX(x);
        entry.textField->setPosition(std::min(x, width) - entry.textField->width() - 7, labelY);
        entry.square->setPosition(x - SQUARE_SIZE, labelY + 10);
        labelY -= 20;
    }
    infoTextField_->setText("Current: " + numberText(width) + ", " + numberText(height));
    infoTextField_->setPosition(width - infoTextField_->width() - 3, height - infoTextField_->height());
}
