// When the game may ask the player to rate it.
#pragma once
#include "runtime/core/Callback.h"
#include "runtime/core/shared.h"

class RateDialogManager : public Object {
public:
    static RateDialogManager* instance() { return shared<RateDialogManager>(); }

    /// Takes the rules over. Who has never been asked is not asked at once.
    void deserializeStaticData(const protocol::StaticDataMessage& staticData);

    /// He may be asked: he has not rated this game yet, knows it, and was not asked of late.
    bool isEnabled() const;
    /// Something has happened after which he can be asked. The question takes it back.
    bool triggered = false;
    /// Asks him if he may be asked, or with `ignoreCheckIsEnabled` whatever was before. The callback comes when he has
    /// answered, or at once when he is not asked.
    void showRateDialog(const Callback<>& onComplete = {}, bool ignoreCheckIsEnabled = false);

    /// The player has given the game so many stars.
    void rate(int stars);
    /// Where he can rate it for others; empty where there is no such page.
    std::string getRateUsURL() const;

    bool enabledOnServer() const { return enabledOnServer_; }
    /// Milliseconds between two questions
    std::int32_t showInterval() const { return showInterval_; }
    /// Rounds that the player must have played
    std::int32_t minRounds() const { return minRounds_; }

private:
    bool enabledOnServer_ = true;
    std::int32_t showInterval_ = 0;
    std::int32_t minRounds_ = 0;
    // Each stays until a sign-in brings another
    std::string androidUrl_, amazonUrl_, iosUrl_, ios7Url_;
};
