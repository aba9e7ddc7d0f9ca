// The round, tilted badge that shows a sale percent, a short text or a custom icon.
#pragma once
#include "game/models/economy/ValueDataTable.h"
#include "runtime/core/Timers.h"
#include "runtime/display/Image.h"

class XTextField;

/// The badge is centred on its origin. The textures of its coloured backgrounds are in the scratch card atlas, which
/// must be loaded first.
class SaleBadgeView : public View {
public:
    enum class Type { TYPE_BIG_BORDERED, TYPE_BIG, TYPE_MEDIUM, TYPE_SMALL, TYPE_SMALL_BORDERED };
    using enum Type;

    /// The badge reads "50% OFF" if `percentValue` is 50. `badgeTypeTable` selects the colour by the percent (see
    /// OfferBadgeType). `iconTexture` replaces the coloured background and is scaled by `customIconScale`.
    /// `customString` replaces the text. If `moreModePercentLimit` is not 0, the badge reads "MORE" instead of "OFF"
    /// for percents above that limit.
    SaleBadgeView(Type type, ValueDataTable badgeTypeTable, double percentValue, Texture iconTexture = {},
        std::string customString = "", Callback<> clickCallback = {}, double customIconScale = 1,
        int moreModePercentLimit = 0);

    void setProperties(double percentValue, const ValueDataTable& badgeTypeTable,
        const Texture& iconTexture = {}, const std::string& customString = "");
    double percent() const { return percent_; }
    void setPercent(double percent);
    /// The width that layouts reserve for the badge.
    double expectWidth() const;

    /// Plays the animation in which the badge appears, after `delay` seconds.
    void showAppear(double delay);
    /// Makes the badge jump repeatedly. Times are in milliseconds. If `jumpCount` is 0, the badge jumps until
    /// stopJump() is called.
    void showJump(int delay, int jumpCount, int timeInterval = 3000);
    /// Plays one jump.
    void playEffect();
    void stopJump();
    /// Stops all timers and effects.
    void clean();

    /// Developer tool: adds one badge of each type, with a percent that changes every 3 seconds.
    static void debugPreviewAllBadges(View* container);

    /// Set by the lobby while it slides the badge out.
    bool isHiding = false;

protected:
    void stageChanged(bool shown) override;

private:
    double badgeScale() const;
    Texture badgeTexture() const;
    XTextField* addLabel(double rotation);
    void replaceBackground();
    void refresh();
    void layOutCustomText();
    void layOutPercent();
    void layOutLine(
        std::initializer_list<XTextField*> labels, double fontSize, double maxWidth, double shiftY);
    void playFirstJump();
    void stopTimers();
    void stopEffects();
    void onTouch(Event& event);

    const Type type_;
    ValueDataTable badgeTypeTable_;
    double percent_;
    Texture iconTexture_;
    std::string customString_;
    const Callback<> clickCallback_;
    const double customIconScale_;
    const int moreModePercentLimit_;

    Ref<Image> badgeBg_;
    Ref<XTextField> labelPercent_, labelPercentSign_, labelOff_;

    int jumpCount_ = 0, jumpCurrentCount_ = 0, timeInterval_ = 0;
    TimerId startTimer_ = 0, repeatTimer_ = 0;
    std::optional<std::int64_t> lastTimeTouch_; // when a tap last counted; taps shortly after it are ignored
};
