#include "runtime/core/numbers.h"

#include <emscripten/em_js.h>

EM_JS_DEPS(numbers, "$stringToUTF8");

// std::to_chars() would add 0.1 MB of tables to the program.
EM_JS(
    void, writeNumber, (double number, char* text, int size), { stringToUTF8(String(number), text, size); });

std::string numberText(double number)
{
    char text[32];
    writeNumber(number, text, sizeof text);
    return text;
}
