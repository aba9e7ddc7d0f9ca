// The HUD box with a round's three live counters: remaining bingos, player count and card count.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/controls/Control.h"
#include "runtime/core/Resettable.h"

class GameUI;
class Image;
class Quad;

/// The layout is horizontal on tablets and vertical on phones.
class InfoDisplay : public Control {
public:
    /// Debug switch: a tap on this box drops a random power-up onto the cards.
    static inline Resettable<bool> DEBUG_TAKE_ANYTHING_BY_CLICK{false};

    explicit InfoDisplay(GameUI* gameUI);
    ~InfoDisplay() override;

    /// With `isStartGame`, tracks the new round until it ends; otherwise stops updating.
    void reset(bool isStartGame);
    /// Shows the current numbers. Runs every frame while a round is tracked.
    void update();
    /// Redoes the layout if the screen has changed between tablet and phone size, or always with `forceResize`.
    void resize(bool forceResize = false);

    /// The height at scale 1.
    double originalHeight() const { return ownHeight(); }

protected:
    void initialize() override;

private:
    struct Arrangement;

    void onTouch(Event& event);
    void onRoundOver();
    void stopUpdates();
    void showNumbers(std::uint32_t bingosLeft, std::uint32_t players, std::uint32_t cards);

    Weak<GameUI> gameUI_;
    std::string storedRoundId_; // the round that is tracked
    bool isTabletLayout_ = false;
    Ref<Image> background_;
    Ref<XTextField> bingosLeft_, bingosTitle_, playersCount_, cardsCount_;
    Ref<Quad> separator_;
    Ref<Image> playersIcon_, cardsIcon_;
};
