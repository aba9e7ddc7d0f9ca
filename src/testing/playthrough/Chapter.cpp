#include "testing/playthrough/Chapter.h"

namespace {

std::vector<const Chapter*>& registry()
{
    static std::vector<const Chapter*> chapters;
    return chapters;
}

}

Chapter::Chapter(std::string_view name, int order, Play play) : name(name), order(order), play(play)
{
    registry().push_back(this);
}

std::vector<const Chapter*> Chapter::all()
{
    auto chapters = registry();
    std::ranges::sort(chapters, {}, [](const Chapter* each) { return std::pair(each->order, each->name); });
    return chapters;
}
