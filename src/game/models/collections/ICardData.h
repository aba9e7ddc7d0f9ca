// A card that the player collects, whatever it shows: a picture of a collection, or a look or voice for the game.
#pragma once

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
    /// What burning one copy gives.
    virtual double dustGain() const = 0;
    /// -1 for a card without a set.
    virtual int setID() const = 0;
    /// What every player has from the start.
    virtual bool defaultItem() const = 0;

    // For who shows the card
    virtual bool comingSoon() const = 0;
    virtual void setComingSoon(bool comingSoon) = 0;
    /// Copies have been burnt, and it has not been shown yet.
    virtual bool awaitBurn() const = 0;
    virtual void setAwaitBurn(bool await) = 0;

    void changeQuantity(int delta);
    /// "NORMAL", "SILVER" or "GOLD"
    const char* rarityString() const;
    /// The texture of the glow behind the card.
    const char* rarityGlowBg() const;

protected:
    ~ICardData() = default;
};
