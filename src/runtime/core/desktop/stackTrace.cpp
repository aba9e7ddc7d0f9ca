#include "runtime/core/stackTrace.h"

#include <dlfcn.h>
#include <execinfo.h>

namespace {

/// The address at which the program or library that contains `code` is loaded.
std::uintptr_t moduleBase(const void* code)
{
    Dl_info info{};
    return dladdr(code, &info) ? reinterpret_cast<std::uintptr_t>(info.dli_fbase) : 0;
}

}

std::string stackTrace()
{
    std::array<void*, 16> frames{};
    const int count = backtrace(frames.data(), int(frames.size()));
    const std::uintptr_t program = moduleBase(reinterpret_cast<const void*>(&moduleBase));
    std::string text;
    for (const void* frame : std::span(frames).first(std::size_t(count))) {
        if (moduleBase(frame) != program)
            continue;
        std::array<char, 24> offset{};
        // One byte before the return address is within the call.
        std::snprintf(
            offset.data(), offset.size(), "%#zx", reinterpret_cast<std::uintptr_t>(frame) - program - 1);
        text += (text.empty() ? "" : " ") + std::string(offset.data());
    }
    return text;
}
