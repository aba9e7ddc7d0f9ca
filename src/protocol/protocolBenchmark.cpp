/*
 * Measures decoding a large sign-in reply, logging it, and encoding a player update. The first two
 * share the bytes of signInReply(), which are generated once from a fixed seed.
 */
#include "protocol/logText.h"
#include "testing/anyMessage.h"

#include <benchmark/benchmark.h>

using namespace protocol;

namespace {

/// More than 100 KB, like a real reply with all static data.
const std::string& signInReply()
{
    static const std::string bytes = [] {
        std::mt19937_64 random(1);
        return anyMessage(*SignInOkMessage::descriptor(), random, 9);
    }();
    return bytes;
}

void readSignInReply(benchmark::State& state)
{
    for (auto _ : state) {
        // Created in the loop, so the time includes allocating and freeing the message's contents.
        SignInOkMessage reply;
        decode(signInReply(), reply);
        benchmark::DoNotOptimize(reply);
    }
    state.SetBytesProcessed(state.iterations() * std::int64_t(signInReply().size()));
    state.counters["bytes"] = double(signInReply().size());
}

BENCHMARK(readSignInReply)->Unit(benchmark::kMicrosecond);

void logSignInReply(benchmark::State& state)
{
    // Decoded before the loop, so only logText() is timed.
    SignInOkMessage reply;
    decode(signInReply(), reply);
    for (auto _ : state)
        benchmark::DoNotOptimize(logText(reply, std::size_t(state.range())).size());
}

// The arguments are length limits: 2000 stops the formatting early, while the other leaves room
// for far more text.
BENCHMARK(logSignInReply)->Arg(2000)->Arg(10'000'000)->Unit(benchmark::kMicrosecond);

void writePlayerUpdate(benchmark::State& state)
{
    PlayerUpdateMessage update;
    // Each item is a nested message, which encode() first writes to a string of its own.
    for (int i = 0; i < 400; ++i) {
        PlayerItemMessage& item = *update.mutable_player()->add_items();
        item.set_item_id(i);
        item.set_quantity(2);
        item.set_owned(true);
    }
    update.mutable_player()->set_player_id(1);
    for (auto _ : state)
        benchmark::DoNotOptimize(encode(update).size());
}

BENCHMARK(writePlayerUpdate)->Unit(benchmark::kMicrosecond);

}
