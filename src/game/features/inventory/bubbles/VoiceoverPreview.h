// A play button with a sample of a caller's voice, shown when the player taps that voice's card in the inventory.
#pragma once
#include "game/models/skinning/VoiceoverData.h"
#include "runtime/display/View.h"

/// The sample also plays by itself, once each time the card overlay opens. The origin is the button's centre.
class VoiceoverPreview : public View {
public:
    /// The state of automatic playback, a singleton shared by all previews.
    struct Playback : Object {
        /// Fades out the sample of `lastPlayedVoiceoverId` over `time` milliseconds. Returns false if that id is -1.
        bool stopLastSample(int time);

        /// The voice whose sample last started by itself, or -1 if there is none or it has been stopped.
        int lastPlayedVoiceoverId = -1;
        /// Whether a sample has started by itself since the card overlay last opened.
        bool sampleVoiceoverPlayed = false;
        /// Prevents automatic playback. Set when the card overlay or the inventory closes, and cleared when the overlay
        /// opens.
        bool overlayHidden = false;
    };

    VoiceoverPreview();

    /// Sets the voice to play; may be null.
    void setVoiceover(VoiceoverData* voiceover);

private:
    bool hasSample() const { return voiceover_ && voiceover_->isSampleLoaded(); }
    void onSampleLoaded();
    void autoPlay(int fadeOutTime);

    Ref<VoiceoverData> voiceover_;
};
