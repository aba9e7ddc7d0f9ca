#include "game/dialogs/IDialog.h"

#include "game/utils/LayoutHelper.h"

double IDialog::baseScale() const
{
    return layoutHelper()->independentScaleFromEtalonMin();
}
