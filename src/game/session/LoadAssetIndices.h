// Loads the server's and the local asset index. Never fails: without an index, the game requests every file from the
// host.
#pragma once
#include "game/core/CommandSet.h"

class LoadAssetIndices : public ParallelCommandSet {
public:
    LoadAssetIndices();
};
