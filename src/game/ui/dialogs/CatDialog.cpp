#include "game/ui/dialogs/CatDialog.h"

#include "game/assets/AnimationContainer.h"
#include "game/core/LayoutHelper.h"

namespace {

constexpr double CAT_X = 17;
constexpr double CONTENT_MARGIN = 12; // inside the panel
constexpr double GAP_BETWEEN = 24;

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

void CatDialog::resize()
{
    BaseDialog::resize();
    const double px = pxScale(), middle = backgroundWidth() / 2;
    const Rect box = content_ ? content_->bounds() : Rect();
    double catX = CAT_X * px, contentX = middle - box.width / 2;
    if (arrangement_ == Arrangement::apart) {
        contentX = middle + backImageWidth() / 2 - CONTENT_MARGIN * px - box.width;
    } else if (cat_) {
        catX = middle - (cat_->width() + GAP_BETWEEN * px + box.width) / 2;
        contentX = catX + cat_->width() + GAP_BETWEEN * px;
    }
    if (cat_)
        cat_->setPosition(catX, (ownHeight() - cat_->height()) / 2);
    if (content_)
        content_->setPosition(
            contentX - box.x, backImage()->y() + (backImage()->height() - box.height) / 2 - box.y);
}
