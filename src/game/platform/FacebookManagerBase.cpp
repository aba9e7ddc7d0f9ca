#include "game/platform/FacebookManagerBase.h"

#include "game/Constants.h"
#include "game/features/tournament/PostTournamentPhoto.h"
#include "game/logging/sosTrace.h"
#include "runtime/net/HttpRequest.h"
#include "runtime/net/address.h"

void FacebookManagerBase::share(
    const std::string& opengraphURL, const std::string& message, const Callback<bool>& onDone)
{
    HttpForm form;
    if (!message.empty())
        form.add("message", message);
    form.add("link", opengraphURL);
    make<HttpRequest>(
        Constants::SOCIAL_HOST() + "/v2.10/me/feed?access_token=" + percentEncode(accessToken()))
        ->post(form.body(), {this, [onDone](HttpAnswer& answer) {
        if (!answer.complete())
            sosTrace("FB share: " + answer.error, SOSLog::ERROR);
        onDone(answer.complete());
    }});
}

void FacebookManagerBase::postTournamentPhoto(const Callback<>& callback, std::uint32_t place)
{
    const CommandBase::Outcome done = always([callback] { callback(); });
    make<PostTournamentPhoto>(accessToken(), place)->execute(done, done);
}

std::string FacebookManagerBase::getAppID()
{
    return Constants::isDevBuild() ? Constants::FACEBOOK_APP_ID_DEV() : Constants::FACEBOOK_APP_ID();
}
