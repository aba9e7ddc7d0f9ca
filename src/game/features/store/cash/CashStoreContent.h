// The store's cash tab: up to six cash packs in two rows.
#pragma once
#include "runtime/display/View.h"

class CashStoreContent : public View {
public:
    /// The plaques (the tiles of the packs) appear after `animationDelay` seconds.
    explicit CashStoreContent(double animationDelay);
};
