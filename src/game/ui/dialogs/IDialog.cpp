#include "game/ui/dialogs/IDialog.h"

#include "game/core/LayoutHelper.h"

double IDialog::baseScale() const
{
    return layoutHelper()->independentScaleFromEtalonMin();
}
