// The label that counts down to the end of an offer.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/core/Timers.h"

/// The text is centred on the label's position.
class OfferCountdown : public XTextField {
public:
    struct Format {
        const char* prefix;
        const char* dayUnit; // follows the number of days
        int fontSize;
    };

    /// `timeEnd` is in seconds of server time. `onExpired` is called once, never from the constructor.
    OfferCountdown(const Format& format, std::int64_t timeEnd, Callback<> onExpired);

    /// Returns the label's text when `seconds` are left.
    static std::string textFor(const Format& format, std::int64_t seconds);

private:
    std::int64_t remaining() const;
    void tick();
    void show(std::int64_t seconds);

    const Format format_;
    const std::int64_t timeEnd_;
    const Callback<> onExpired_;
    TimerId timer_ = 0;
    std::int64_t lastTimeoutValue_ = -1; // the seconds last shown
    double lastTimerLabelWidth_ = 0; // the text's width when it was last centred
};
