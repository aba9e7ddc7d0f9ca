#include "runtime/device/PushMessaging.h"

#include "runtime/core/Timers.h"
#include "runtime/core/random.h"
#include "runtime/device/Device.h"
#include "runtime/storage/EncryptedStore.h"
#include "runtime/storage/digest.h"

namespace {

constexpr std::int64_t wayToTheService = 300; // simulated latency in milliseconds

std::string keptOrMade(const char* key)
{
    EncryptedStore store(device.dataFolder);
    if (const auto kept = store.get(key))
        return *kept;
    std::string made = md5(secretBytes(16));
    store.set(key, made);
    return made;
}

}

void PushMessaging::checkAvailability(Callback<int> answer)
{
    constexpr int there = 0, missing = 1;
    timers.once(1, {this, [answer = std::move(answer)] {
        answer(device.edition == Edition::amazon ? missing : there);
    }});
}

void PushMessaging::requestInstanceId(Callback<const std::string&> answer)
{
    answerLater("PushInstance", std::move(answer));
}

void PushMessaging::requestToken(Callback<const std::string&> answer)
{
    answerLater("PushToken", std::move(answer));
}

void PushMessaging::answerLater(const char* key, Callback<const std::string&> answer)
{
    timers.once(wayToTheService, {this, [key, answer = std::move(answer)] { answer(keptOrMade(key)); }});
}
