// Learns which versions of the content the host has, and which are kept on this device. It always finishes: without an
// index the game asks the host for everything.
#pragma once
#include "game/core/CommandSet.h"

class LoadAssetIndices : public ParallelCommandSet {
public:
    LoadAssetIndices();
};
