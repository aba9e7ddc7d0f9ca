// A developer overlay of the foil's zones, which turn red when they are hit. The gallery shows it.
#pragma once
#include "game/features/scratchCard/GeometricScratchCalculator.h"
#include "runtime/display/View.h"

class GeometricHelper : public View {
public:
    /// The calculator must outlive the overlay's time on the stage.
    explicit GeometricHelper(const GeometricScratchCalculator& calculator);
};
