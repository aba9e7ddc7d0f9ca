// The rules for asking the player to rate the game.
#pragma once
#include "runtime/core/Callback.h"
#include "runtime/core/shared.h"

class RateDialogManager : public Object {
public:
    static RateDialogManager* instance() { return shared<RateDialogManager>(); }

    /// Reads the server's settings. At the player's first sign-in, also starts the wait before the dialog can be
    /// shown.
    void deserializeStaticData(const protocol::StaticDataMessage& staticData);

    /// Whether the platform and the server allow the dialog, and the player has played enough rounds, was not asked
    /// recently and has not rated the game yet. On iOS, only a rating of the current version counts.
    bool isEnabled() const;
    /// Whether the settings dialog may offer a button that opens the dialog.
    bool isEnabledSettingsDialogRateButton() const;

    /// Set when a success of the player makes it a good time to ask. Cleared when the dialog is shown.
    bool triggered = false;
    /// Counts a collected daily bonus. Sets `triggered` once there are enough.
    void increaseDailyBonusGetCount();
    /// Sets `triggered` if `rank` is equal to or greater than the server's limit. Despite the name, these are the worse
    /// ranks: 1 is the best.
    void triggerTourneyTopRank(int rank);
    /// Whether this number of bingos in a round is a success. Does not set `triggered`.
    bool checkTriggerBingosPerRound(int bingos) const { return bingos >= 2; }

    /// Shows the dialog if `triggered` is set and isEnabled() returns true; `ignoreCheckIsEnabled` skips the second
    /// condition. The callback runs when the dialog has closed, or at once if it is not shown.
    void showRateDialog(const Callback<>& onComplete = {}, bool ignoreCheckIsEnabled = false);

    /// Records the player's rating, so that they are not asked again.
    void rate(int stars);
    /// Returns the store's rating page, or an empty string if the platform has none.
    std::string getRateUsURL() const;

private:
    bool enabledOnServer_ = true;
    std::int32_t showInterval_ = 0; // minimum milliseconds between two shows
    std::int32_t minRounds_ = 0; // how many rounds the player must have played
    std::int32_t tournamentTopPlace_ = 0; // the limit for triggerTourneyTopRank()
    std::int32_t dailyBonusesNeeded_ = 0; // how many collected daily bonuses set `triggered`
    // The addresses of the stores' rating pages, sent by the server at sign-in
    std::string androidUrl_, amazonUrl_, iosUrl_, ios7Url_;
};
