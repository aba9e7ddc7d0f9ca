// What there is one of in the whole program.
#pragma once
#include "runtime/core/Object.h"

namespace detail {

void releaseLater(void (*release)());

}

/// The one T, made on first use. Its onShared(), if it has one, runs when shared<T>() already finds it.
template <class T>
T* shared()
{
    static Ref<T> only;
    if (!only) {
        only = make<T>();
        detail::releaseLater([] { only = nullptr; });
        if constexpr (requires { only->onShared(); })
            only->onShared();
    }
    return only;
}

/// Lets go of all of them, the latest first: at the end of the program, and of each test.
void releaseShared();
