// The interface of everything that is shown as a card: collection cards, and customizers (cosmetic items such as a
// card skin). Spare copies can be burnt, that is, exchanged for the dust currency.
#pragma once

/// The pages of the speech bubble that opens beside a tapped card.
enum class BubblePage {
    select, // previews a customizer, and offers to select or burn it
    exchange, // burns copies
    warning, // asks for confirmation before the last copies are burnt
    setPurchase, // sells the other half of a customizer set
};

class ICardData {
public:
    virtual int id() const = 0;
    virtual const std::string& name() const = 0;
    /// A protocol::CardType.
    virtual int rarity() const = 0;
    /// A protocol::CustomizationType; -1 for the cards of collections.
    virtual int type() const = 0;
    virtual int quantity() const = 0;
    virtual void setQuantity(int quantity) = 0;
    /// The dust gained by burning one copy.
    virtual double dustGain() const = 0;
    /// The id of the customizer set that the card belongs to, or -1.
    virtual int setID() const = 0;
    /// Whether every player has this item from the start.
    virtual bool defaultItem() const = 0;

    // View flags
    /// Whether this is a placeholder for a card that does not exist yet.
    virtual bool comingSoon() const = 0;
    virtual void setComingSoon(bool comingSoon) = 0;
    /// Set when copies were burnt and the burn animation has not played yet.
    virtual bool awaitBurn() const = 0;
    virtual void setAwaitBurn(bool await) = 0;

    bool isCollectionCard() const { return type() == -1; }
    /// Returns the page that the card's bubble opens on.
    BubblePage baseBubbleContentClass() const;
    /// Returns how many copies may be burnt: none of a default item, all but one of a collection card, and all of any
    /// other customizer.
    int burnableQuantity() const;
    /// Returns the dust that burning this many copies gives, without the fraction.
    int dustFor(int copies) const;
    /// A negative delta also sets awaitBurn.
    void changeQuantity(int delta);
    /// "NORMAL", "SILVER" or "GOLD"
    const char* rarityString() const;
    /// The texture of the glow behind the card.
    const char* rarityGlowBg() const;

protected:
    ~ICardData() = default;
};
