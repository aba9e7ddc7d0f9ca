// Loads the asset indices, which list the server's files and those cached on this device, with their timestamps. Never
// fails: without an index, the game requests every file from the server.
#pragma once
#include "game/core/CommandSet.h"

class LoadAssetIndices : public ParallelCommandSet {
public:
    LoadAssetIndices();
};
