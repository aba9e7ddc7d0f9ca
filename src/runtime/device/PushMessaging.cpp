#include "runtime/device/PushMessaging.h"

#include "runtime/core/Timers.h"
#include "runtime/core/random.h"
#include "runtime/device/Device.h"
#include "runtime/storage/EncryptedStore.h"
#include "runtime/storage/digest.h"

namespace {

constexpr std::int64_t latency = 300; // simulated, in milliseconds

std::string loadOrCreate(const char* key)
{
    EncryptedStore store(device.dataFolder);
    if (const auto stored = store.get(key))
        return *stored;
    std::string created = md5(secretBytes(16));
    store.set(key, created);
    return created;
}

}

void PushMessaging::checkAvailability(Callback<int> answer)
{
    constexpr int available = 0, missing = 1;
    timers.once(1, {this, [answer = std::move(answer)] {
        answer(device.edition == Edition::amazon ? missing : available);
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
    timers.once(latency, {this, [key, answer = std::move(answer)] { answer(loadOrCreate(key)); }});
}
