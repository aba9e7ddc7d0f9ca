// A static switch or tunable that returns to its initial value between tests.
#pragma once

namespace detail {

inline std::uint32_t resetCount = 0;

}

/// Reads and assigns like a T: `static inline Resettable<bool> DEBUG_MODE{false};`
template <class T>
class Resettable {
public:
    constexpr explicit Resettable(T initial) : initial_(initial), value_(initial) { }

    operator T() const { return assignedAt_ == detail::resetCount ? value_ : initial_; }

    Resettable& operator=(T value)
    {
        value_ = value;
        assignedAt_ = detail::resetCount;
        return *this;
    }

private:
    T initial_, value_;
    std::uint32_t assignedAt_ = 0; // an assignment counts until the next reset
};

/// Returns every Resettable to its initial value. releaseShared() calls it.
inline void resetStatics()
{
    ++detail::resetCount;
}
