#include "game/dialogs/CatDialog.h"

#include "game/assets/AnimationContainer.h"
#include "game/utils/LayoutHelper.h"

namespace {

constexpr double CAT_X = 17;

}

CatDialog::CatDialog(DialogProperties properties, Arrangement arrangement)
    : BaseDialog(std::move(properties)), arrangement_(arrangement)
{
}

CatDialog::~CatDialog() = default;

void CatDialog::addCat(MovieClipAsset* asset, std::string timeline, double fps)
{
    if (!asset->loaded())
        return;
    cat_ = make<AnimationContainer>(asset, true, false, std::move(timeline));
    cat_->setFps(fps);
    cat_->setTouchable(false);
    addToFadeList(addChild(cat_));
}

void CatDialog::fetchCat(MovieClipAsset* asset, const std::string& timeline, double fps)
{
    if (asset->loaded())
        return addCat(asset, timeline, fps);
    asset->load({this, [this, asset = Weak<MovieClipAsset>(asset), timeline, fps] {
        addCat(asset, timeline, fps);
        invalidate();
    }});
}

Ref<XTextField> CatDialog::makeText(
    std::string text, const XTextFieldStyle& style, double width, double height, double leading)
{
    auto field = make<XTextField>(width * pxScale(), height * pxScale(), style, std::move(text));
    TextFormat format = field->format();
    format.leading = leading * pxScale();
    field->setFormat(std::move(format));
    field->setWordWrap(true);
    field->setTouchable(false);
    return field;
}

void CatDialog::resize()
{
    BaseDialog::resize();
    const double middle = backgroundWidth() / 2, right = middle + backImageWidth() / 2;
    const double catWidth = cat_ ? cat_->width() : 0;
    if (content_) {
        const double width = content_->width();
        const double x = arrangement_ == Arrangement::apart ? right - width
            : arrangement_ == Arrangement::together         ? middle + (catWidth - width) / 2
                                                            : middle - width / 2;
        content_->setPosition(x, backImage()->y() + (backImage()->height() - content_->height()) / 2);
    }
    if (cat_)
        cat_->setPosition(arrangement_ == Arrangement::apart ? CAT_X * pxScale()
                                                             : middle - (catWidth + content_->width()) / 2,
            (ownHeight() - cat_->height()) / 2);
}
