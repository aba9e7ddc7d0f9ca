#include "runtime/core/guarded.h"

#include <emscripten.h>

using Function = void (*)(void* argument);

// clang-format off
EM_JS_DEPS(guarded, "$getWasmTableEntry,$stackRestore,$stackSave,$stringToNewUTF8");
// Returns the error's text, to be freed by the caller, or null. C++ catches its own exceptions. After the others, the
// program can't go on: it has called exit() or abort(), or used memory that isn't its own.
EM_JS(char*, catchScriptError, (Function call, void* argument), {
    const stack = stackSave();
    try {
        getWasmTableEntry(call)(argument);
        return 0;
    } catch (error) {
        if ([WebAssembly.Exception, WebAssembly.RuntimeError, ExitStatus].some(type => error instanceof type))
            throw error;
        stackRestore(stack);
        console.error(error); // with its origin
        return stringToNewUTF8(String(error));
    }
});
// clang-format on

void callWithScripts(Function function, void* argument)
{
    if (const std::unique_ptr<char, decltype(&std::free)> error(
            catchScriptError(function, argument), &std::free);
        error)
        throw std::runtime_error(error.get());
}
