#include "game/models/FacebookFriend.h"

#include "game/assets/Fonts.h"
#include "game/models/Player.h"

FacebookFriend::FacebookFriend(std::string facebookId, std::string firstName, std::string lastName,
    bool isInvitable, std::string pictureUrl, std::string inviteToken)
    : facebookId(std::move(facebookId))
    , firstName(std::move(firstName))
    , lastName(std::move(lastName))
    , isInvitable(isInvitable)
    , inviteToken(std::move(inviteToken))
    , pictureUrl_(std::move(pictureUrl))
{
}

std::string FacebookFriend::pictureURL() const
{
    return isInvitable ? pictureUrl_ : Player::getAvatarURL("", facebookId);
}

bool FacebookFriend::isFirstNameLatinChars() const
{
    if (!isFirstNameLatinChars_)
        isFirstNameLatinChars_ = Fonts::allCharsInFont(Fonts::CHATEAU_DE_GARAGE, firstName);
    return *isFirstNameLatinChars_;
}
