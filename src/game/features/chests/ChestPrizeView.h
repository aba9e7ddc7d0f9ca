// Presents the prizes of a chest one at a time: the flying card, its effects, texts and totals.
#pragma once
#include "game/features/rewards/AwardCard.h"
#include "game/models/chests/ChestData.h"

class AnimationContainer;
class ChestDustIndicator;
class ChestGoodView;
class ChestValuePlate;
class ParticleExplosion;
class XTextField;
struct XTextFieldStyle;

/// Uses the coordinates of ChestTakeOutDialog, which owns it. Times are in seconds.
class ChestPrizeView : public View {
public:
    /// Where the card comes to rest, in design pixels.
    static constexpr int CARD_FINISH_X = 636, CARD_FINISH_Y = 249;

    /// Returns how the prize looks as a card.
    static AwardCard cardFor(const ChestPrize& prize);

    /// Create it before the prizes are granted: the running totals start from the player's current counts.
    explicit ChestPrizeView(const ChestData* chest);
    ~ChestPrizeView() override;

    /// Flies the first card out of the opening chest, which takes `shift` seconds to open.
    void showFirstCard(double shift);
    /// Animates the current prize out. If `nextIndex` is set, that prize's card then flies out of the chest.
    void hideItem(std::optional<std::size_t> nextIndex);
    /// Animates in the texts and effects of a prize. `onShown` runs when the last text is in place.
    void showItem(std::size_t index, Callback<> onShown);
    /// Stops all animations of the prize being revealed.
    void removeTweens();

private:
    void createCounter(); // shows how many prizes are left in the chest
    void createShine();
    void createTexts();
    void showCounter(std::size_t prizesLeft);

    void flyCard(Tween<AwardImageAssetContainer>& start, std::size_t index);
    void showPuffTween(double delay);
    void showShine();
    void cycleRotateShineImage(double angle);
    void showRareAnimation(bool on);

    void describe(std::monostate);
    void describe(const protocol::CommodityItemMessage& commodity);
    void describe(const ChestPowerupPack& pack);
    void describe(const Ref<CollectionItem>& card);
    void describe(const Ref<CustomizerItemBase>& customizer);
    void setTexts(
        const XTextFieldStyle& titleStyle, std::string title, std::string type, std::string description);
    void showResourceTotal(std::string_view icon, std::int64_t total);
    void showDustValue(double dust);
    void showPowerupsItems(const ChestPowerupPack& pack);
    void slideTextsIn(Callback<> onShown);
    ChestValuePlate* visiblePlate() const;

    Ref<const ChestData> chest_;
    std::int64_t cashTotal_, powerupsTotal_; // including the prizes revealed so far
    ClockId particlesCall_ = 0;

    Ref<Image> puffImage_, cardsIcon_, shineImage_;
    Ref<XTextField> cardsLabel_, titleLabel_, typeTitleLabel_, descriptionTitle_;
    Ref<ParticleExplosion> particleEffect_;
    Ref<AwardImageAssetContainer> awardImage_;
    Ref<ChestGoodView> resourceProgressView_;
    Ref<ChestDustIndicator> dustView_;
    Ref<AnimationContainer> rareAnimationMagicFx_, rareAnimationMagicSlash_;
    std::vector<Ref<View>> powerupViews_;
};
