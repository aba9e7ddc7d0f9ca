#include "gallery/addAt.h"

Label* addTextAt(View* parent, std::string text, const TextFormat& format, double x, double y)
{
    constexpr double width = 400, height = 100;
    auto label = make<Label>(std::move(text), format, width, height);
    label->setTouchable(false);
    return addAt(parent, std::move(label), x - width / 2, y - height / 2);
}

Clip* addClipAt(View* parent, Timeline* timeline, double x, double y)
{
    Clip* clip = addAt(parent, make<Clip>(timeline), x, y);
    clip->joinClock();
    clip->play();
    return clip;
}
