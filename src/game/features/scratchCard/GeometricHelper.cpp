/*
 * Draws one quad per zone and recolours it on each frame from the calculator's hit flags.
 */
#include "game/features/scratchCard/GeometricHelper.h"

#include "runtime/display/Quad.h"

GeometricHelper::GeometricHelper(const GeometricScratchCalculator& calculator)
{
    setTouchable(false);
    setAlpha(0.1);
    for (std::size_t i = 0; i < calculator.rects().size(); ++i) {
        const Rect& zone = calculator.rects()[i];
        Quad* quad = addChild(make<Quad>(zone.width, zone.height, BLACK));
        quad->setPosition(zone.x, zone.y);
        // The calculator is read again on each frame, so its reset() turns the zones black without
        // a call to this view.
        addEventListener(ENTER_FRAME,
            {quad, [quad, &calculator, i] { quad->setColor(calculator.hits()[i] ? 0xff0000 : BLACK); }});
    }
}
