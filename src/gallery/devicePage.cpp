#include "gallery/GalleryPage.h"
#include "gallery/textStyles.h"
#include "runtime/controls/Button.h"
#include "runtime/device/Billing.h"
#include "runtime/device/Statistics.h"

static const GalleryPage page{"device", [](GallerySheet& sheet) {
    sheet.caption("The payment dialog", 60, 100);
    auto buy =
        make<Button>(sheet.nineSlice("buttons/green_base", {96, 0, 12, 0}, 224, 64), "$4.99", boardText(33));
    buy->addEventListener(View::TRIGGERED,
        {buy, [billing = make<Billing>()] { billing->buy("cash_2", "Price: 4.99 USD", nullptr); }});
    addAt(&sheet, buy, 60, 130);

    sheet.caption("Rendering statistics", 60, 260);
    addAt(&sheet, make<Statistics>(), 60, 290);
}};
