// The image of a chest. Its lid and body squash and bounce independently.
#pragma once
#include "runtime/display/Image.h"

#include <any>

class AlertSignView;
class ParticleExplosion;

/// `baseScale` is applied twice: permanently to the images inside the view, and as the view's initial scale. So a new
/// chest is drawn at `baseScale` squared. setScale() replaces only the view's scale. Times are in seconds.
class ChestPartsView : public View {
public:
    enum class InitState { shown, preJump };
    /// The chest is hidden until show() drops it in.
    static constexpr InitState STATE_CHEST_PRE_JUMP = InitState::preJump;

    /// `chestType` is a protocol::ChestType. The shifts move the whole image, in stage units.
    explicit ChestPartsView(int chestType, double baseScale = 1, InitState initState = InitState::shown,
        double shiftX = 0, double shiftY = 0);
    ~ChestPartsView() override;

    int type() const { return chestType_; }
    /// Changing the type replaces the chest's images and resets the view's scale to `baseScale`.
    void setType(int type);

    double baseScale() const { return baseScale_; }
    /// Returns the view's scale divided by `baseScale`: 1 for a new chest. It differs from the value passed to
    /// setScale().
    double scale() const override { return scaleX() / baseScale_; }

    /// Drops in the chest if it was created with STATE_CHEST_PRE_JUMP. In any case, calls jump() a second later.
    void show(double delay);
    /// Makes the chest jump, and again every second until it has jumped three times since it was created. The drop-in
    /// counts as a jump. After the third jump, each call makes the chest jump once.
    void jump(double delay, bool playSound = true);
    /// Stops the jumping. After the delay, the lid and the body collapse and disappear.
    void hide(double delay);

    /// Starts an endless glow, which is made for super chests: those of type SUPER or PREMIUM. Later calls do nothing.
    void showSuperChestShine();
    /// Stops the pulsing and the particles of that glow, which cannot be started again. Call it when the chest is no
    /// longer shown.
    void clean();
    void showSmokeExplosion();

    /// Sets the position, in stage units, and the scale of the badge that setCountValue() adds. Call this
    /// before setCountValue().
    void setCountValueProperties(int x, int y, double scale = 1);
    int countValue() const { return countValue_; }
    /// Shows this number on a badge, for a view that stands for several chests. Zero or less removes the badge.
    void setCountValue(int value);

    /// User data for the owner.
    std::any data;

private:
    /// Creates the lid and the body.
    void buildHalves();
    void dropIn(double delay);
    void scheduleJump(double delay, bool playSound);
    Image* addGlow(std::string_view name, double offsetX, double offsetY);
    void addShineParticles();
    void pulseShine();
    /// The factor from parent units to image units, for a chest at its initial scale.
    double ownerFactor() const { return 1 / (baseScale_ * baseScale_); }

    int chestType_;
    double baseScale_;
    InitState initState_;
    double shiftX_, shiftY_;
    double bottomY_ = 0;
    Ref<View> parts_ = make<View>(); // drawn at the base scale
    Ref<Image> topImage_, bottomImage_; // the lid and the body
    int jumpsCount_ = 0;
    ClockId jumpDelayCallId_ = 0;

    Ref<Image> superchestGlowImage_, superchestGlowContourImage_, superchestGlowKeyholeImage_;
    Ref<ParticleExplosion> superchestParticles_, superchestStarsParticles_;

    int countValue_ = 0;
    Point countPosition_;
    double countScale_ = 1;
    Ref<AlertSignView> alertSignView_;
};
