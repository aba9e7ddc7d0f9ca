/*
 * Looks up the sender's names and checks the font on first use, then keeps the results in optional
 * members. A first name must be set before isFirstNameLatinChars() is called, because that result
 * is not computed again. toString() prints "null" for a name that has not been looked up yet.
 */
#include "game/models/gifts/IncomingGiftData.h"

#include "game/assets/Fonts.h"
#include "game/models/FacebookData.h"
#include "runtime/core/numbers.h"

IncomingGiftData::IncomingGiftData(std::string requestID, std::string senderID)
    : requestID(std::move(requestID)), senderID(std::move(senderID))
{
}

const std::string& IncomingGiftData::senderFirstName() const
{
    if (!senderFirstName_)
        senderFirstName_ = FacebookData::instance()->getFirstName(senderID, true);
    return *senderFirstName_;
}

const std::string& IncomingGiftData::senderLastName() const
{
    if (!senderLastName_)
        senderLastName_ = FacebookData::instance()->getLastName(senderID, true);
    return *senderLastName_;
}

bool IncomingGiftData::isFirstNameLatinChars() const
{
    if (!isFirstNameLatinChars_)
        isFirstNameLatinChars_ = Fonts::allCharsInFont(Fonts::CHATEAU_DE_GARAGE, senderFirstName());
    return *isFirstNameLatinChars_;
}

std::int32_t IncomingGiftData::seed() const
{
    // The request id has priority; the sender id counts only if the request id does not start with
    // a digit. "42_100" gives 42. The minimum of 1 applies before the conversion to 32 bits, so
    // 4294967296 still wraps to 0.
    for (const std::string_view id : {std::string_view(requestID), std::string_view(senderID)}) {
        const std::string_view digits = id.substr(0, id.find_first_not_of("0123456789"));
        if (!digits.empty())
            return toInt32(std::max(1.0, toNumber(digits)));
    }
    return 1;
}

std::string IncomingGiftData::toString() const
{
    return "[IncomingGiftData requestID=" + requestID + " senderID=" + senderID + " cancelled="
        + (cancelled ? "true" : "false") + " senderFirstName=" + senderFirstName_.value_or("null")
        + " senderLastName=" + senderLastName_.value_or("null") + "]";
}
