#include "runtime/core/guarded.h"

#include <emscripten.h>

using Function = void (*)(void* argument);

EM_JS_DEPS(guarded, "$getWasmTableEntry,$stackRestore,$stackSave,$stringToNewUTF8");
EM_JS(char*, catchScriptError, (Function call, void* argument),
    { return scriptErrors.catch(getWasmTableEntry(call), argument); });

void callWithScripts(Function function, void* argument)
{
    if (const std::unique_ptr<char, decltype(&std::free)> error(
            catchScriptError(function, argument), &std::free);
        error)
        throw std::runtime_error(error.get());
}
