// The interface through which the card overlay (InventoryOverlayBase) accesses the tapped card's tile.
#pragma once
#include "game/models/collections/ICardData.h"
#include "runtime/controls/Control.h"

class ImageAsset;

/// The tile's origin is the centre of the card.
class ICardRenderer : public Control {
public:
    /// Returns null for an empty tile.
    virtual Ref<ICardData> cardItem() const = 0;
    /// Returns the tile's slot on its page, 0 to 7.
    virtual int index() const = 0;
    /// Returns the card's image, or null.
    virtual ImageAsset* cardAsset() const = 0;
    /// Returns whether the tile shows the frame that marks the selected customizer.
    virtual bool isSelectedView() const { return false; }
};
