// A developer overlay that outlines the nine zones of a scratch card's foil. A zone turns red once a stroke has
// touched it. Only the gallery uses the overlay.
#pragma once
#include "game/features/scratchCard/GeometricScratchCalculator.h"
#include "runtime/display/View.h"

class GeometricHelper : public View {
public:
    /// The calculator must exist for as long as the overlay is on the stage.
    explicit GeometricHelper(const GeometricScratchCalculator& calculator);
};
