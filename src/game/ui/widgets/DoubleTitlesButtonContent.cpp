#include "game/ui/widgets/DoubleTitlesButtonContent.h"

#include "game/core/LayoutHelper.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/widgets/XButtonStyle.h"

namespace {

constexpr int MIN_MOVE = 4; // design pixels
constexpr Color DARK_GREEN = 0x087315;

}

DoubleTitlesButtonContent::DoubleTitlesButtonContent(Ref<Image> background, Title first,
    const std::optional<Texture>& icon, Title second, const Shifts& shifts)
    : shifts_(shifts), background_(addChild(std::move(background)))
{
    label1_ = addLabel(std::move(first));
    if (icon) {
        icon_ = addChild(make<Image>(*icon));
        icon_->centerPivot();
        icon_->setY(faceHeight() / 2 + shifts_.iconY * pxScale());
    }
    label2_ = addLabel(std::move(second));
    align();
}

double DoubleTitlesButtonContent::faceHeight() const
{
    return background_->height() * (1 - PLATE_LIP);
}

Ref<XTextField> DoubleTitlesButtonContent::addLabel(Title title)
{
    if (title.text.empty())
        return nullptr;
    auto label = make<XTextField>(background_->width(), faceHeight(), title.style, std::move(title.text));
    label->setY(shifts_.labelsY * pxScale());
    addChild(label);
    return label;
}

Ref<DoubleTitlesButtonContent> DoubleTitlesButtonContent::createBuyForCashButtonContent(std::string text1,
    const std::optional<Texture>& icon, std::string text2, int gap, std::optional<double> width,
    int shiftAllX, int fontSize1, int fontSize2)
{
    auto background = UIConstructor::icon("buttons/green_base_contoured");
    background->setScale9Grid(ResizeUtils::getScaledRect(96, 0, 12, 0));
    background->setWidth(width.value_or(233 * pxScale()));
    const auto style = [](int size) { return XTextFieldStyle::getButton(size).setShadow(1.4, DARK_GREEN); };
    return make<DoubleTitlesButtonContent>(std::move(background),
        Title{std::move(text1), style(fontSize1 ? fontSize1 : 21)}, icon,
        Title{std::move(text2), style(fontSize2 ? fontSize2 : 30)},
        Shifts{.gap = gap, .all = shiftAllX, .iconX = 3, .iconY = 1});
}

Ref<DoubleTitlesButtonContent> DoubleTitlesButtonContent::createBuyButtonContent(
    std::string text1, const std::optional<Texture>& icon, std::string text2, int gap, int shiftAllX)
{
    const XTextFieldStyle& style = XTextFieldStyle::OfferPackBuyForRealButton;
    return make<DoubleTitlesButtonContent>(UIConstructor::icon("buttons/green_base"),
        Title{std::move(text1), style}, icon, Title{std::move(text2), style},
        Shifts{.gap = gap, .all = shiftAllX, .iconX = 3, .iconY = 1});
}

void DoubleTitlesButtonContent::align()
{
    struct Part {
        View* view;
        double left; // offset of the visible content from the view's x
        double width;
    };
    std::vector<Part> parts;
    for (XTextField* label : {label1_.get(), label2_.get()})
        if (label)
            parts.push_back({label, label->textBounds().x, label->textBounds().width});
    if (icon_)
        parts.insert(parts.begin() + (label1_ ? 1 : 0), {icon_, -icon_->pivotX(), icon_->width()});

    const double gap = shifts_.gap * pxScale();
    double x = background_->width() + gap;
    for (const Part& part : parts)
        x -= part.width + gap;
    x = x / 2 + shifts_.all * pxScale();
    if (parts.size() > 1 && lastStart_ && std::abs(x - *lastStart_) < MIN_MOVE * pxScale())
        return;
    lastStart_ = x;
    for (const Part& part : parts) {
        if (part.view == icon_ && label1_)
            x += shifts_.iconX * pxScale();
        part.view->setX(x - part.left);
        x += part.width + gap;
    }
}
