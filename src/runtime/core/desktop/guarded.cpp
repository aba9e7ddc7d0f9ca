#include "runtime/core/guarded.h"

void callWithScripts(void (*function)(void* argument), void* argument)
{
    function(argument); // there are no scripts
}
