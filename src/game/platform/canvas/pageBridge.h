// Access to the shared PageBridge, which connects the canvas edition with the web page that embeds it.
#pragma once
#include "runtime/device/PageBridge.h"

/// Never returns null. In the other editions there is no web page, and calls to it do nothing.
PageBridge* pageBridge();
