// An ordered list of callbacks without duplicates.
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

    /// Calls the callbacks in the order they were added, and keeps them.
    void executeAllCallbacks(Args... args) const
    {
        for (const Call& each : std::vector(callbackList_))
            each(args...);
    }

    /// Pops and calls callbacks, newest first, including any added meanwhile. If one throws, the rest stay in the list.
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
