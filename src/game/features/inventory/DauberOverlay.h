// The layer that shows a tapped dauber in the inventory. It needs nothing beyond its base class so far.
#pragma once
#include "game/features/collections/bubbles/InventoryOverlayBase.h"

class DauberOverlay : public InventoryOverlayBase { };
