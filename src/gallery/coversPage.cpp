#include "gallery/GalleryPage.h"
#include "game/assets/AtlasAsset.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/widgets/DoubleTitlesButtonContent.h"
#include "game/ui/widgets/LoadingWheel.h"
#include "game/ui/widgets/MultiCharsLabel.h"
#include "game/ui/widgets/SharingScreenBlock.h"
#include "game/ui/widgets/StarTitle.h"
#include "game/ui/widgets/Tooltip.h"
#include "runtime/display/Quad.h"

namespace {

constexpr auto GAME = GalleryPage::Stage::game;
constexpr Color DUSK = 0x5a4aa8;

const GalleryPage titles{"titles and tooltips", [](GallerySheet& sheet) {
    sheet.addChild(make<Quad>(sheet.sheetWidth(), sheet.sheetHeight(), DUSK));
    addAt(&sheet, make<StarTitle>("COLLECTION COMPLETE", XTextFieldStyle::getWalrus(40, 0xffe04a), 8, 0, -4),
        40, 30);
    addAt(&sheet, UIConstructor::dialogCloseButton(), sheet.sheetWidth() - 80, 70);
    double y = 120;
    for (const char* name : {"Anna Bell", "Анна Белл", "안나 🎈"}) {
        const auto label = make<MultiCharsLabel>(XTextFieldStyle::WinnerPlayerNameYellow, 250, 40, name);
        addAt(&sheet, Ref(label->textField()), 40, y);
        y += 44;
    }
    const Texture coin = commonTexture("store/cash_price_icon");
    addAt(&sheet,
        make<Button>(
            DoubleTitlesButtonContent::createBuyForCashButtonContent("OPEN NOW", coin, "250", 5, 260)),
        340, 120);
    addAt(&sheet, make<Button>(DoubleTitlesButtonContent::createBuyButtonContent("$4.99")), 640, 120);
    addAt(&sheet, make<Button>(DoubleTitlesButtonContent::createBuyForCashButtonContent("BUY")), 340, 210);

    const auto addTooltip = [&sheet](Tooltip::Align align, double x, double top) {
        addAt(&sheet, make<Quad>(70, 40, 0x8f7fe0), x, top);
        auto tooltip = make<Tooltip>(
            nullptr, "Opens in <font color='#ff5a3c'>2 hours</font><br>or at once for cash", align);
        tooltip->validate();
        const double middle = x + 35 - tooltip->width() / 2, centre = top + 20 - tooltip->height() / 2;
        using Align = Tooltip::Align;
        const double left = align == Align::left ? x - 15 - tooltip->width()
            : align == Align::right              ? x + 85
                                                 : middle;
        const double above = align == Align::top ? top - 15 - tooltip->height()
            : align == Align::bottom             ? top + 55
                                                 : centre;
        addAt(&sheet, std::move(tooltip), left, above);
    };
    addTooltip(Tooltip::Align::top, 200, 420);
    addTooltip(Tooltip::Align::bottom, 600, 360);
    addTooltip(Tooltip::Align::left, 400, 600);
    addTooltip(Tooltip::Align::right, 520, 600);
}, GAME};

const GalleryPage wheel{
    "loading wheel", [](GallerySheet& sheet) { sheet.addChild(make<LoadingWheel>()); }, GAME};
const GalleryPage sharing{
    "sharing", [](GallerySheet& sheet) { sheet.addChild(make<SharingScreenBlock>(true)); }, GAME};

}
