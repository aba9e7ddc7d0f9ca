/*
 * Plays a voice's sample when the button is tapped, and also by itself once the sample is
 * available. setVoiceover() tries at once, for a sample that is already loaded, and
 * onSampleLoaded() tries again when loading ends. Both go through autoPlay(), which uses the
 * shared Playback to silence the last sample first.
 */
#include "game/features/inventory/bubbles/VoiceoverPreview.h"

#include "game/GameManager.h"
#include "game/models/skinning/SkinningData.h"
#include "game/ui/widgets/XButton.h"

namespace {

constexpr int CROSSFADE_TIME = 200; // milliseconds

}

bool VoiceoverPreview::Playback::stopLastSample(int time)
{
    const VoiceoverData* last = gameManager()->skinningData()->getVoiceoverById(lastPlayedVoiceoverId);
    if (!last || !last->isSampleLoaded())
        return false;
    last->sampleAsset()->stop(time == 0, time);
    lastPlayedVoiceoverId = -1;
    return true;
}

VoiceoverPreview::VoiceoverPreview()
{
    XButton* playButton = addChild(
        make<XButton>(XButtonStyle::getStyle(AtlasAsset::CommonAtlas, "dialogs/inventory/play_button")));
    playButton->centerPivot();
    playButton->addEventListener(TRIGGERED, {this, [this] {
        if (hasSample())
            voiceover_->sampleAsset()->play({}, true, voiceover_->volume());
    }});
}

void VoiceoverPreview::setVoiceover(VoiceoverData* voiceover)
{
    // Without this, the previous voice's loading would still call autoPlay() for the new one.
    if (voiceover_)
        voiceover_->removeEventListener(
            VoiceoverData::EVENT_SAMPLE_LOADED, {this, &VoiceoverPreview::onSampleLoaded});
    voiceover_ = voiceover;
    if (voiceover_)
        voiceover_->addEventListener(
            VoiceoverData::EVENT_SAMPLE_LOADED, {this, &VoiceoverPreview::onSampleLoaded});
    autoPlay(0);
}

void VoiceoverPreview::onSampleLoaded()
{
    autoPlay(CROSSFADE_TIME);
}

void VoiceoverPreview::autoPlay(int fadeOutTime)
{
    Playback* playback = shared<Playback>();
    // The voice that was the last to start is skipped, but a different one still plays and
    // replaces it.
    if (!hasSample() || playback->overlayHidden
        || (playback->sampleVoiceoverPlayed && playback->lastPlayedVoiceoverId == voiceover_->id()))
        return;
    SoundAsset* sample = voiceover_->sampleAsset();
    // If a sample was stopped, the new one starts silent and rises to its volume, even when the
    // old one was cut off with a time of 0.
    const bool fadesIn = playback->stopLastSample(fadeOutTime);
    sample->play({}, true, fadesIn ? 0 : voiceover_->volume());
    if (fadesIn)
        sample->setVolume(voiceover_->volume(), CROSSFADE_TIME);
    playback->sampleVoiceoverPlayed = true;
    playback->lastPlayedVoiceoverId = voiceover_->id();
}
