#include "game/assets/MovieClipAsset.h"

#include "game/assets/DelayedDisposalUtil.h"
#include "game/assets/loaders/GAFBundleLoader.h"
#include "game/core/LayoutHelper.h"

namespace {

struct NamedBundles : Object {
    Ref<MovieClipAsset> packBase = make<MovieClipAsset>("pack_base", false);
    Ref<MovieClipAsset> packCommon = make<MovieClipAsset>("pack_common", false);
    Ref<MovieClipAsset> catDisconnect = make<MovieClipAsset>("cat_disconnect");
    Ref<MovieClipAsset> catIdle = make<MovieClipAsset>("cat_idle");
};

}

MovieClipAsset* MovieClipAsset::PackBase()
{
    return shared<NamedBundles>()->packBase;
}

MovieClipAsset* MovieClipAsset::PackCommon()
{
    return shared<NamedBundles>()->packCommon;
}

MovieClipAsset* MovieClipAsset::CatDisconnect()
{
    return shared<NamedBundles>()->catDisconnect;
}

MovieClipAsset* MovieClipAsset::CatIdle()
{
    return shared<NamedBundles>()->catIdle;
}

MovieClipAsset::MovieClipAsset(const std::string& name, bool isRemovable)
    : AssetBase(
          name, std::to_string(layoutHelper()->assetMode()) + "/animations/" + name + ".zip", isRemovable)
{
}

MovieClipAsset::~MovieClipAsset() = default;

bool MovieClipAsset::isOptional() const
{
    return this != PackBase() && this != PackCommon();
}

void MovieClipAsset::startLoading()
{
    packageLoader_ = make<GAFBundleLoader>(uri());
    startLoader(packageLoader_);
}

void MovieClipAsset::build()
{
    gafBundle_ = std::exchange(packageLoader_, nullptr)->content().makeBundle();
}

void MovieClipAsset::logFailure() const
{
    sosTrace("MovieClipAsset.packageLoadError " + toString(), SOSLog::ERROR);
}

std::string MovieClipAsset::toString() const
{
    return "[MovieClipAsset '" + name() + "', loaded=" + (loaded() ? "true" : "false") + "]";
}

Timeline* MovieClipAsset::getGAFTimelineByLinkage(const std::string& linkageID) const
{
    return gafBundle_ ? gafBundle_->timeline(linkageID) : nullptr;
}

Ref<GAFClipWrapper> MovieClipAsset::getFromPool(const std::string& linkageID, bool loop)
{
    if (!loaded())
        sosTrace("MovieClipAsset.getFromPool clip is not loaded: " + name(), SOSLog::ERROR);
    if (linkageID != DEFAULT_TIMELINE)
        return getClipByLinkage(linkageID, loop);
    if (!pool_.empty()) {
        const Ref<GAFClipWrapper> clip = std::move(pool_.back());
        pool_.pop_back();
        clip->setScale(1);
        clip->setPivot(0, 0);
        clip->setPosition(0, 0);
        clip->setLoop(false);
        return clip;
    }
    Timeline* timeline = getGAFTimelineByLinkage();
    if (!timeline)
        return nullptr;
    auto clip = make<GAFClipWrapper>(timeline, this);
    clip->setLoop(false);
    return clip;
}

Ref<GAFClipWrapper> MovieClipAsset::getClipByLinkage(const std::string& linkageID, bool loop)
{
    Timeline* timeline = getGAFTimelineByLinkage(linkageID);
    if (!timeline)
        return nullptr;
    auto clip = make<GAFClipWrapper>(timeline, this);
    clip->setLoop(loop);
    clip->joinClock();
    return clip;
}

// Only clips of the default timeline are pooled.
void MovieClipAsset::putToPool(GAFClipWrapper* movieClip)
{
    movieClip->removeEventListeners();
    movieClip->clearSequence();
    movieClip->gotoAndStop(1);
    if (movieClip->timeline() == getGAFTimelineByLinkage() && !gameManager()->deactivated())
        pool_.emplace_back(movieClip);
    else
        DelayedDisposalUtil::instance()->dispose(movieClip);
}

void MovieClipAsset::purge()
{
    AssetBase::purge();
    pool_.clear();
    gafBundle_ = nullptr;
}
