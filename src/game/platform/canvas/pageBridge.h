// Access to the shared bridge to the embedding web page.
#pragma once
#include "runtime/device/PageBridge.h"

PageBridge* pageBridge();
