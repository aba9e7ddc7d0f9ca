// A voice that calls the balls.
#pragma once
#include "game/models/skinning/CustomizerItemBase.h"

class VoiceoverData : public CustomizerItemBase {
public:
    /// The one that every player has.
    VoiceoverData() = default;

    explicit VoiceoverData(const protocol::CustomVoiceOver& record)
        : CustomizerItemBase(protocol::VOICEOVER, record)
        , assetName_(record.asseturl())
        , phraseFrequency_(record.phrasefrequency())
    {
    }

    /// Of its pack of sounds.
    const std::string& assetName() const { return assetName_; }
    /// How likely a phrase comes before the number of a ball, from 0 to 1.
    double phraseFrequency() const { return phraseFrequency_; }
    double volume() const;

private:
    std::string assetName_ = "default";
    double phraseFrequency_ = 0.033;
};
