// Plays a voice's sample automatically once each time the card overlay opens, and again whenever the play
// button is pressed.
#pragma once
#include "game/models/skinning/VoiceoverData.h"
#include "runtime/display/View.h"

/// Its origin is its centre.
class VoiceoverPreview : public View {
public:
    /// Shared by all previews.
    struct Playback : Object {
        /// Fades out the last started sample over `time` milliseconds. Returns false if there is none.
        bool stopLastSample(int time);

        int lastPlayedVoiceoverId = -1;
        bool sampleVoiceoverPlayed = false; // since the overlay was shown
        bool overlayHidden = false;
    };

    VoiceoverPreview();

    /// May be null.
    void setVoiceover(VoiceoverData* voiceover);

private:
    bool hasSample() const { return voiceover_ && voiceover_->isSampleLoaded(); }
    void onSampleLoaded();
    void autoPlay(int fadeOutTime);

    Ref<VoiceoverData> voiceover_;
};
