// Who wants to hear of something, each once, in the order of their coming.
#pragma once
#include "runtime/core/Callback.h"

template <class... Args>
class CallbackContainer {
public:
    using Call = Callback<Args...>;

    void addCallback(const Call& callback)
    {
        if (callback && !hasCallback(callback))
            callbackList_.push_back(callback);
    }

    void removeCallback(const Call& callback) { std::erase(callbackList_, callback); }

    bool hasCallback(const Call& callback) const
    {
        return std::ranges::any_of(
            callbackList_, [&](const Call& each) { return each == callback && each.alive(); });
    }

    /// First added first; all stay.
    void executeAllCallbacks(Args... args) const
    {
        for (const Call& each : std::vector(callbackList_))
            each(args...);
    }

    /// Last added first, also those that come meanwhile, until none is left. An error leaves the rest waiting.
    void executeAndClearAllCallbacks(Args... args)
    {
        while (!callbackList_.empty()) {
            const Call last = std::move(callbackList_.back());
            callbackList_.pop_back();
            last(args...);
        }
    }

    void clear() { callbackList_.clear(); }

private:
    std::vector<Call> callbackList_;
};
