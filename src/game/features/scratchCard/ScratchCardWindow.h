// The full-screen dialog in which the player buys and scratches cards.
#pragma once
#include "game/ui/dialogs/MiniGameDialogBase.h"

class Image;
class ScratchCardTitle;
class ScratchCardView;
class ScratchResult;

/// Closes itself when a round with the player's bingo cards starts, after the card in play has ended.
class ScratchCardWindow : public MiniGameDialogBase {
public:
    static constexpr EventType<> CARD_BOUGHT_EVENT{"cardBought"};

    enum class State { NONE, CARD_BOUGHT, SHOWING_WINNINGS, STATE_FINISHED };

    /// Opens on this kind of card.
    explicit ScratchCardWindow(std::string_view cardType);
    ~ScratchCardWindow() override;

    State state() const { return state_; }
    void setState(State state);
    void setIsEnabled(bool enabled);
    void close() override;
    void resize() override;

    ScratchCardView* card() const { return card_; }
    ScratchCardTitle* title() const { return title_; }

protected:
    void initialize() override;
    void draw() override;
    void appear() override;

private:
    void onBuyPressed();
    void onFoilTouched(const Point& point);
    /// `touchPoint` is where the player touched the foil. If it is unset, the card is scratched
    /// automatically.
    void buyCard(std::optional<Point> touchPoint);
    /// Returns a point below the top centre of the play area, in the window's coordinates.
    Point pointOnBody(double designY) const;
    void showPriceFloat(Point source, std::int32_t price);
    void onScratchFinished();
    void showWinnings();
    void onGameFinished();
    void onSwap();

    void onRoundStartTimeout(const std::int32_t& secondsLeft);
    void commitClose();
    void tryClose();
    void hide();
    void remove();

    Ref<ScratchCardView> card_;
    Ref<Image> rules_;
    /// Containers that slide the card and the rules on and off the screen.
    Ref<View> cardSlider_ = make<View>(), rulesSlider_ = make<View>();
    Ref<ScratchCardTitle> title_;
    Ref<ScratchResult> result_;
    State state_ = State::NONE;
    ClockId winningsCall_ = 0;
    bool isLeftTabSelected_;
    bool closeCommitted_ = false;
    bool closeCalled_ = false;
};
