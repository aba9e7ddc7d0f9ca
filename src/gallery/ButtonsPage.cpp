#include "gallery/GalleryPage.h"
#include "game/textStyles.h"
#include "runtime/controls/Button.h"
#include "runtime/display/Scale9Image.h"

static const GalleryPage page{"buttons", [](GallerySheet& sheet) {
    double x = 80;
    for (bool enabled : {true, false}) {
        auto skin = make<Scale9Image>(sheet.texture("common", "buttons/green_base"), Rect{96, 0, 12, 0});
        skin->setWidth(224);
        sheet.caption(enabled ? "up" : "disabled", x, 60);
        place(&sheet, make<Button>(skin, "COLLECT", boardText(33)), x, 80)->setEnabled(enabled);
        x += 260;
    }
}};
