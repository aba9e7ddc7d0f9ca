// The menu at the left edge: the player or the way back, his switches, and the ways to everywhere else.
#pragma once
#include "runtime/controls/Control.h"

class BackToHomeBlock;
class GameScreen;
class InfoArea;
class OptionButton;
class ProfileBlock;
class Quad;
class RateUsBlock;
class SoundOptionsBlock;

/// Shows how things are when it is made; its owner makes a new one each time. High screens have more ways.
class SideMenu : public Control {
public:
    static constexpr double ITEM_HEIGHT = 79;
    static constexpr double INFO_MIN_HEIGHT = 79;

    /// Wants to be slid away.
    static constexpr EventType<> CLOSE{"close"};

    explicit SideMenu(GameScreen* gameScreen);
    ~SideMenu() override;

    void closeMenu() { dispatchEvent(CLOSE); }

    OptionButton* inventoryOptionButton() const { return options_[INVENTORY]; }

protected:
    void initialize() override;
    void draw() override;

private:
    /// In their order from the top.
    enum Slot : std::uint8_t { INBOX, FRIENDS, TOURNEY, CUSTOMER_SUPPORT, STORE, INVENTORY, FACEBOOK, SLOTS };
    struct Option;
    using Press = void (SideMenu::*)();

    void createHeaderElement();
    void addOptionButton(Slot slot);
    bool removeOptionButton(Slot slot);
    void onPress(View* part, const char* name, Press press);
    static void tellPress(const char* name);

    void handleAdditionalButtonsOnOversizeMenu();
    void placeOptions();

    // What its parts do
    void openProfile();
    void backToMain();
    void openInbox();
    void inviteFriends();
    void openLeaderboard();
    void askForHelp();
    void openStore();
    void openInventory();
    void logInOrOut();
    void rateUs();
    void onLikeUsTouched(const Touch& touch);
    void onLikeUsReleased(Point at);

    Weak<GameScreen> gameScreen_;
    Ref<Quad> rightEdge_;
    Ref<SoundOptionsBlock> soundBlock_;
    std::array<Ref<OptionButton>, SLOTS> options_; // some only where there is room
    Ref<InfoArea> infoArea_;
    Ref<RateUsBlock> rateBlock_;
};
