#include "game/platform/PushData.h"

#include "game/platform/PlatformServices.h"

namespace {

struct Text {
    std::string_view key, ios, plain;
};

constexpr std::array texts{
    Text{"cashBonusPush", "💜 Free Cash Bonus ready! 💰 Go grab it!", "Free Cash Bonus ready! Go grab it!"},
    Text{"chestOpenedPush", "🔓 Chest unlocked! ✅\u200b Hurry up!", "Chest unlocked! Hurry up!"},
    Text{"chestOpenedIdlePush", "⚠ You left an unopened Chest in game", "You left an unopened Chest in game"},
    Text{"retentionOneDayPush",
        "😼 Playing Bingo yesterday was fun, right? 💫\n💙 Why not come and play our game again? 😁",
        "Playing Bingo yesterday was fun, right?\nWhy not come and play our game again?"},
    Text{"retentionThreePush", "🙀 Good heavens, just look at the time - it's BINGO TIME!",
        "Good heavens, just look at the time - it's BINGO TIME!"},
    Text{"retentionWeekPush", "🎲 All your friends are scoring Bingos - what about you? 🎯",
        "All your friends are scoring Bingos - what about you?"},
    Text{"retentionTwoWeekPush", "🌈 We know you wanna BINGO! 😎 Come back to us!",
        "We know you wanna BINGO! Come back to us!"},
    Text{"retentionOneMonthPush",
        "😅 It’s been almost a month now... 😿\n😾 Come on, log in and play BINGO! 💢",
        "It’s been almost a month now...\nCome on, log in and play some more BINGO!"},
};

}

std::string PushData::getPushMessage(std::string_view key) const
{
    const auto found = std::ranges::find(texts, key, &Text::key);
    if (found == texts.end())
        return {};
    return std::string(PlatformServices::isIOS() ? found->ios : found->plain);
}
