// The store's chests tab: the premium chest, and a list of what it contains.
#pragma once
#include "runtime/display/View.h"

class ChestStoreContent : public View {
public:
    /// The chest and the list appear after `animationDelay` seconds.
    explicit ChestStoreContent(double animationDelay);

private:
    void showPanels();
};
