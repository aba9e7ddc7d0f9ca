// How the round stands: the bingos still to be won, the players in the room, and the cards in play.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/controls/Control.h"
#include "runtime/core/Resettable.h"

class GameUI;
class Image;
class Quad;

/// Lies flat on tablets, and stands upright on phones.
class InfoDisplay : public Control {
public:
    /// For developers: a tap drops any power-up onto the cards.
    static inline Resettable<bool> DEBUG_TAKE_ANYTHING_BY_CLICK{false};

    explicit InfoDisplay(GameUI* gameUI);
    ~InfoDisplay() override;

    /// Follows the round that begins now, until it is over; or no round any more.
    void reset(bool isStartGame);
    void update();
    /// Lays it out for the kind of screen that there is, if that has changed.
    void resize(bool forceResize = false);

    /// At scale 1.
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
    std::string storedRoundId_;
    bool isTabletLayout_ = false;
    Ref<Image> background_;
    Ref<XTextField> bingosLeft_, bingosTitle_, playersCount_, cardsCount_;
    Ref<Quad> separator_;
    Ref<Image> playersIcon_, cardsIcon_;
};
