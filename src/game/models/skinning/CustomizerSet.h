// A dauber and a card look that belong together.
#pragma once
#include "game/models/skinning/CustomizerItemBase.h"

class CustomizerSet : public Object {
public:
    explicit CustomizerSet(std::uint32_t id) : id(id) { }

    const std::uint32_t id;
    std::string name = "Empty set";
    // Either may be missing.
    Ref<CustomizerItemBase> dauber, cardBack;
};
