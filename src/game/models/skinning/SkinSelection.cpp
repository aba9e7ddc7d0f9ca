/*
 * Switches between skins without a gap: load() records the wanted skin as pending, and
 * finishSwitch() puts it into use once it is usable. The load callbacks don't say which skin they
 * belong to, so finishSwitch() and onLoadError() look at the state of `pending_` instead. A late
 * callback from a skin that is no longer wanted therefore does no harm to the current choice.
 */
#include "game/models/skinning/SkinSelection.h"

#include "game/assets/Fonts.h"
#include "game/logging/sosTrace.h"

namespace {

void logFallback(const SkinBase& skin)
{
    sosTrace("Cannot load customizer " + skin.uid() + ", using the default", SOSLog::WARNING);
}

}

SkinSelection::SkinSelection(Ref<SkinBase> defaultSkin, std::size_t maxLoaded, Callback<> onSwitched)
    : default_(defaultSkin), selected_(defaultSkin), maxLoaded_(maxLoaded), onSwitched_(std::move(onSwitched))
{
}

void SkinSelection::reset(SkinBase* skin)
{
    selected_ = skin ? skin : default_.get();
    pending_ = nullptr;
    // Only drops the references; unload() is not called, and neither is `onSwitched_`.
    loaded_.clear();
}

void SkinSelection::addToLoad(AssetList& list)
{
    if (selected_ != default_ && selected_->loadFailed())
        logFallback(*std::exchange(selected_, default_));
    selected_->addToLoad(list);
}

void SkinSelection::load(SkinBase* skin, bool makeCurrent)
{
    // Must come before the eviction below, which spares the pending skin.
    if (makeCurrent)
        pending_ = skin;
    if (std::ranges::count(loaded_, skin, &Ref<SkinBase>::get) == 0)
        loaded_.emplace_back(skin);
    if (loaded_.size() > maxLoaded_)
        evictOldest();
    if (skin->isUsable())
        finishSwitch();
    else
        skin->load({this, &SkinSelection::finishSwitch}, {this, &SkinSelection::onLoadError});
}

void SkinSelection::resumeSwitch()
{
    if (pending_)
        load(pending_, true);
}

// Needs a cached skin that is neither in use nor pending. A `maxLoaded_` of at least 2 guarantees
// one, since load() calls this only when the cache exceeds that size and holds no duplicates.
void SkinSelection::evictOldest()
{
    const auto oldest =
        std::ranges::find_if(loaded_, [this](const SkinBase* skin) { return !isNeeded(skin); });
    (*oldest)->unload();
    loaded_.erase(oldest);
}

void SkinSelection::clean()
{
    for (SkinBase* skin : loaded_)
        if (!isNeeded(skin))
            skin->unload();
    std::erase_if(loaded_, [this](const SkinBase* skin) { return !isNeeded(skin); });
    // Runs last, so a skin that is replaced here stays cached until a later eviction or clean().
    finishSwitch();
}

// The previous skin stays in use until the new one can be drawn, because a round may start at any moment.
void SkinSelection::finishSwitch()
{
    if (!pending_ || !pending_->isUsable())
        return;
    // A font that both skins use must survive the switch.
    if (const std::string font = selected_->numberFontName(); font != pending_->numberFontName())
        Fonts::disposeDynamicBitmapFont(font);
    selected_ = std::exchange(pending_, nullptr);
    onSwitched_();
}

void SkinSelection::onLoadError()
{
    if (!pending_ || !pending_->loadFailed())
        return;
    const Ref<SkinBase> failed = std::exchange(pending_, nullptr);
    // Without this check, a default skin that cannot load would be retried endlessly.
    if (failed == default_)
        return;
    logFallback(*failed);
    load(default_, true);
}
