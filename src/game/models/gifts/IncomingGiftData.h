// A gift from a friend that is waiting in the inbox.
#pragma once
#include "runtime/core/Object.h"

class IncomingGiftData : public Object {
public:
    IncomingGiftData(std::string requestID, std::string senderID);

    // The names are looked up among the friends on first use, unless they were set.
    const std::string& senderFirstName() const;
    void setSenderFirstName(std::string name) { senderFirstName_ = std::move(name); }
    const std::string& senderLastName() const;
    void setSenderLastName(std::string name) { senderLastName_ = std::move(name); }

    /// Whether the display font has every character of the sender's first name.
    bool isFirstNameLatinChars() const;

    /// Returns a seed for random numbers, made from the ids. GiftsModel uses the seed of the first gift in the inbox to
    /// choose the cash for all gifts. The seed can be 0 or negative, because long ids overflow.
    std::int32_t seed() const;

    std::string toString() const;

    const std::string requestID; // the gift's id; friends send gifts as requests of the social network
    const std::string senderID; // may be empty
    bool cancelled = false; // thrown away instead of accepted
    std::int32_t cashBonus = 0; // the cash that the player gets for accepting the gift

private:
    mutable std::optional<std::string> senderFirstName_, senderLastName_;
    mutable std::optional<bool> isFirstNameLatinChars_;
};

using IncomingGifts = std::vector<Ref<IncomingGiftData>>;
