#include "runtime/controls/Button.h"
#include "runtime/controls/List.h"
#include "runtime/core/Phase.h"
#include "runtime/display/Quad.h"
#include "runtime/display/Stage.h"

#include <benchmark/benchmark.h>

namespace {

// One frame in which many buttons are invalidated.
void layOutButtons(benchmark::State& state)
{
    auto stage = make<Stage>(1280, 720);
    std::vector<Ref<Button>> buttons;
    for (int i = 0; i < state.range(0); ++i) {
        buttons.push_back(make<Button>(make<Quad>(100, 40)));
        stage->addChild(buttons.back());
    }
    for (auto _ : state) {
        for (const auto& button : buttons)
            button->invalidate(Control::STATE);
        layoutPhase.run();
    }
    stage->destroy();
}

BENCHMARK(layOutButtons)->Arg(100)->Arg(1000)->Unit(benchmark::kMicrosecond);

struct Row : ListItemRenderer {
    Row() { setSizeInternal(400, 50); }

    void initialize() override { addChild(make<Quad>(400, 50)); }
};

// One frame of a flung list with ten visible rows.
void scrollList(benchmark::State& state)
{
    auto stage = make<Stage>(1280, 720);
    auto list = make<List>(make<Layout>(Layout::Direction::down), [] { return make<Row>(); });
    ListCollection::Items items;
    for (int i = 0; i < state.range(0); ++i)
        items.push_back(make<Object>());
    list->setSize(400, 500);
    list->setCollection(make<ListCollection>(items));
    stage->addChild(list);
    layoutPhase.run();
    double position = 0;
    for (auto _ : state) {
        list->setVerticalScrollPosition(
            position = std::fmod(position + 20, list->maxVerticalScrollPosition()));
        layoutPhase.run();
    }
    stage->destroy();
}

BENCHMARK(scrollList)->Arg(100)->Arg(100000)->Unit(benchmark::kMicrosecond);

}
