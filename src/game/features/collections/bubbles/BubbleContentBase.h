// Base class of the pages in the card overlay's speech bubble. The header shows the card's name and rarity.
#pragma once
#include "game/models/collections/ICardData.h"
#include "runtime/controls/Button.h"

class XTextField;

/// Subclasses add their views in initialize() and fill them in draw(). Both must first call the base class's version.
/// InventoryBubbleContent holds the current page.
class BubbleContentBase : public Control {
public:
    /// In design pixels, the same for every page.
    static constexpr double PAGE_WIDTH = 471, PAGE_HEIGHT = 364;

    // Requests to InventoryBubbleContent to show another page
    static constexpr EventType<> EVENT_SHOW_BURN_CONTENT{"EVENT_SHOW_BURN_CONTENT"};
    /// Offers the other half of the customizer's set for sale.
    static constexpr EventType<> EVENT_SHOW_SET_PURCHASE_CONTENT{"EVENT_SHOW_SET_PURCHASE_CONTENT"};
    /// Asks the player to confirm burning all copies of a customizer.
    static constexpr EventType<> EVENT_SHOW_WARNING_CONTENT{"EVENT_SHOW_WARNING_CONTENT"};
    /// Returns to the previous page.
    static constexpr EventType<> EVENT_BACK{"EVENT_BACK"};

    // These events propagate up to InventoryOverlayBase, the card overlay.
    /// Copies of the card have been burnt.
    static constexpr EventType<> EVENT_BURN{"EVENT_BURN"};
    /// The card has changed, so it must also be redrawn on the screen behind the overlay, where the player tapped it.
    static constexpr EventType<> EVENT_UPDATE_RENDERER{"EVENT_UPDATE_RENDERER"};
    /// Closes the overlay.
    static constexpr EventType<> CLOSE{"close"};

    /// `isHeaderCloseButton` adds a close button to the header.
    explicit BubbleContentBase(bool isHeaderCloseButton = false);
    ~BubbleContentBase() override;

    ICardData* card() const { return card_; }
    virtual void setCard(Ref<ICardData> card);

protected:
    void initialize() override;
    void draw() override;

    /// Called when the button of setHeaderButton() is pressed.
    virtual void handler_triggeredHeaderButton() { }
    /// Called when the header's close button is pressed. By default, closes the overlay. Despite the name, there is no
    /// tooltip button.
    virtual void handler_closeOrTooltipButtonTriggered();
    /// Writes the card's name and rarity into the header. Called when a card has been set or has changed.
    virtual void commitHeader();

    /// Shows a page's own button in the header, with this texture of the common atlas. An empty name removes it.
    void setHeaderButton(std::string_view texture);
    virtual void alignHeaderViews();
    XTextField* headerLabel() const { return headerLabel_; }
    XTextField* rarityLabel() const { return rarityLabel_; }

    /// Burns copies of the card, plays the sound and dispatches EVENT_UPDATE_RENDERER and EVENT_BURN.
    void burn(int copies);
    /// Shows a floating message that explains why the player can't do something. The width is in design pixels.
    void showRefusal(std::string text, int width);

private:
    Button* addHeaderButton(std::string_view texture);

    Ref<ICardData> card_;
    bool isHeaderCloseButton_;
    Ref<XTextField> headerLabel_, rarityLabel_;
    Ref<Button> button_; // the close button
    Ref<Button> headerButton_;
};
