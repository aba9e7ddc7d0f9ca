// Plays the drop animations of won items in the lobby, one by one: collection cards fall into the COLLECTIONS button,
// and then customizers into the side menu.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/Quad.h"

class CollectionItem;
class CustomizerItemBase;
class LobbyUI;

class LobbyItemDropsController : public Object {
public:
    /// Returns the current lobby's controller, or null without a lobby.
    static LobbyItemDropsController* current();
    static void setCurrent(LobbyItemDropsController* controller);

    /// `lobbyUI` is null only in tests that override showDrops().
    explicit LobbyItemDropsController(LobbyUI* lobbyUI = nullptr);
    ~LobbyItemDropsController() override;

    /// Starts the animations. Each item is removed from its list when it is shown. The lists must outlive the
    /// controller; items added during the animations are shown too.
    virtual void showDrops(
        std::vector<Ref<CollectionItem>>& cards, std::vector<Ref<CustomizerItemBase>>& customizers);
    /// Stops the animations for good, and closes the side menu if it was opened for them. Items that were not shown
    /// stay in their lists.
    void stop();

    // The badges on the lobby's buttons count a new item only once its animation has been shown.

    /// Returns how many new cards have no animation left. Those that still have one are counted as they land.
    int recountNewCards();
    /// Returns how many new customizers still have to be shown. Further copies of an item are not new.
    int newCustomizersLeft() const;

private:
    /// Shows the items that have waited for dialogs, and rewards that were forgotten.
    void onSecond();
    void showNextCollectionDrop(double delay);
    /// Moves the COLLECTIONS button down and up again when the card falls on it.
    void dipButton(double delay, const Ref<CollectionItem>& card);
    void countCard(const Ref<CollectionItem>& card);
    void placeMask();
    void endCollectionDrops();
    void showNextCustomizerDrop();
    void waitForDialogs();
    void end();

    Weak<LobbyUI> lobbyUI_;
    std::vector<Ref<CollectionItem>>* collectionDropItems_ = nullptr;
    std::vector<Ref<CustomizerItemBase>>* customizerDropItems_ = nullptr;
    std::vector<Ref<CollectionItem>> countedCards_; // on the badge, if they are still new
    Ref<View> collectionLayer_; // the falling cards; behind the button, so that they vanish there
    Ref<Quad> mask_; // hides the parts of the falling cards that are below the button's upper edge
    Ref<View> customizerLayer_; // above the side menu
    int idleSeconds_ = 0; // how long the lobby has been free while rewards were hidden
    bool running_ = false;
    bool waitsForDialogs_ = false; // with the customizers that are left
    bool stopped_ = false;
    bool movesSideMenu_ = false; // opens the side menu for the customizers, and closes it afterwards
};
