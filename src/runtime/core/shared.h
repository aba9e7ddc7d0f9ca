// Lazily created singletons.
#pragma once
#include "runtime/core/Object.h"

namespace detail {

/// Registers a function that releaseShared() will call.
void releaseLater(void (*release)());

}

/// Returns the singleton, creating it on first use. If T has a function onShared(), it is called right after the
/// creation. Unlike T's constructor, it may use shared<T>().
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

/// Releases all singletons in reverse order of creation. Called at shutdown and after each test.
void releaseShared();
