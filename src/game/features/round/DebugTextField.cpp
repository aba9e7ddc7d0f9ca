#include "game/features/round/DebugTextField.h"

#include "game/core/LayoutHelper.h"
#include "runtime/display/Stage.h"

#include <ctime>

namespace {

constexpr const char* NAME = "debugTextField";
constexpr double HANDLE_WIDTH = 80;

std::string timeOfDay()
{
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    std::array<char, 16> text{};
    std::snprintf(text.data(), text.size(), "%d-%02d-%02d", local.tm_hour, local.tm_min, local.tm_sec);
    return text.data();
}

}

DebugTextField* DebugTextField::shown()
{
    Stage* stage = gameManager()->stage();
    if (View* there = stage->childByName(NAME))
        return static_cast<DebugTextField*>(there);
    return stage->addChild(make<DebugTextField>());
}

DebugTextField::DebugTextField()
{
    setName(NAME);
    setSize(layoutHelper()->stageWidth(), layoutHelper()->stageHeight());
    label_ = content()->addChild(make<Label>("",
        TextFormat{.font = "", .size = 18, .color = WHITE, .hAlign = HAlign::left, .effects = {}},
        layoutHelper()->stageWidth()));
    label_->setWordWrap(true);
}

void DebugTextField::write(const std::string& text, bool incrementText)
{
    const std::string line = timeOfDay() + ": " + text;
    label_->setText(incrementText && !label_->text().empty() ? label_->text() + "\n" + line : line);
    invalidate(SIZE);
}

Size DebugTextField::contentSize()
{
    return {label_->width(), label_->height()};
}

View* DebugTextField::hitInside(Point point)
{
    return point.x < HANDLE_WIDTH ? Scroller::hitInside(point) : nullptr;
}
