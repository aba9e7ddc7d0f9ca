#include "gallery/GalleryPage.h"
#include "game/ui/widgets/XButton.h"
#include "runtime/display/Quad.h"

namespace {

/// Shows one text style at a time, enlarged and with its properties.
class Finder : public View {
public:
    explicit Finder(GallerySheet& sheet)
        : sample_(make<XTextField>(sheet.sheetWidth(), 200, XTextFieldStyle::getNext({}), "Bingo 1234567890"))
        , info_(sheet.caption(XTextFieldStyle::getInfo(&sample_->textStyle()), 40, 300))
    {
        addChild(make<Quad>(sheet.sheetWidth(), 260, 0x8f7fe0));
        addAt(this, sample_, 0, 30);
        double x = 40;
        for (const auto& [text, step] :
            {std::pair{"BACK", &XTextFieldStyle::getPrevious}, {"NEXT", &XTextFieldStyle::getNext}}) {
            XButton* button = addAt(this, make<XButton>(XButtonStyle::GreenButton, text), x, 340);
            button->addEventListener(TRIGGERED, {this, [this, step] { show(step(sample_->textStyle())); }});
            x += button->width() + 20;
        }
    }

private:
    void show(const XTextFieldStyle& style)
    {
        sample_->setTextStyle(style);
        info_->setText(XTextFieldStyle::getInfo(&style));
    }

    Ref<XTextField> sample_;
    Ref<Label> info_;
};

const GalleryPage finder{"text styles, finder",
    [](GallerySheet& sheet) { sheet.addChild(make<Finder>(sheet)); }, GalleryPage::Stage::game};

}
