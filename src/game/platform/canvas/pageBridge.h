// The page around the game, one for all who speak with it.
#pragma once
#include "runtime/device/PageBridge.h"

PageBridge* pageBridge();
