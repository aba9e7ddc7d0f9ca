#include "runtime/core/EventDispatcher.h"

#include <benchmark/benchmark.h>

namespace {

constexpr EventType<int> BALL{"ball"};

struct Player : Object {
    void onBall(const int& ball) { sum += ball; }

    int sum = 0;
};

void dispatchToTenListeners(benchmark::State& state)
{
    const auto room = make<EventDispatcher>();
    std::vector<Ref<Player>> players;
    for (int i = 0; i < 10; ++i) {
        players.push_back(make<Player>());
        room->addEventListener(BALL, {players.back(), &Player::onBall});
    }
    for (auto _ : state)
        room->dispatchEvent(BALL, 7);
}

BENCHMARK(dispatchToTenListeners);

void makeAndFreeTenThousandObjects(benchmark::State& state)
{
    for (auto _ : state) {
        std::vector<Ref<Player>> players;
        for (int i = 0; i < 10000; ++i)
            players.push_back(make<Player>());
        players.clear();
        Object::sweep();
    }
}

BENCHMARK(makeAndFreeTenThousandObjects)->Unit(benchmark::kMillisecond);

}
