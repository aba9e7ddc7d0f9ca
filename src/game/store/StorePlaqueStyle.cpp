#include "game/store/StorePlaqueStyle.h"

#include "runtime/storage/Value.h"

namespace {

Color colorIn(const Value& text)
{
    return Color(std::strtoul(text.toText().c_str(), nullptr, 16));
}

}

StorePlaqueStyle::StorePlaqueStyle(const Value& raw)
{
    if (raw.size() < 3)
        return;
    backgroundColor = colorIn(raw[0]);
    foregroundColor = colorIn(raw[1]);
    labelColor = colorIn(raw[2]);
}
