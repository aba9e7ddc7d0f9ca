#include "game/logging/SendLog.h"

#include "game/core/Settings.h"
#include "game/logging/sosTrace.h"
#include "game/net/ServerConnection.h"
#include "game/platform/canvas/pageBridge.h"
#include "game/ui/effects/EffectsManager.h"
#include "game/ui/widgets/LoadingWheel.h"
#include "runtime/core/Clock.h"
#include "runtime/storage/json.h"

namespace {

constexpr double TIMEOUT = 20; // seconds
constexpr const char* PORT_AND_PATH = ":9095/push";
constexpr const char* PAGE_PATH = "push";

}

SendLog::SendLog(std::string fileName, std::string content, bool showPreloader)
    : fileName_(std::move(fileName)), content_(std::move(content)), showPreloader_(showPreloader)
{
}

std::string SendLog::address()
{
    // Browsers let a page send only to its own server, unless another one allows it, and no secure page sends to HTTP.
    if (const std::string page = pageBridge()->folder(); !page.empty())
        return page + PAGE_PATH;
    const ServerConnection* server = ServerConnection::current();
    const std::string& host = server ? server->host() : Settings::instance()->firstServerHost();
    if (host.empty())
        return {};
    if (host.find("http://") != std::string::npos)
        return host + PORT_AND_PATH;
    const bool isIpv6 = host.find(':') != std::string::npos;
    return "http://" + (isIpv6 ? "[" + host + "]" : host) + PORT_AND_PATH;
}

void SendLog::startExecution()
{
    if (fileName_.empty() || content_.empty())
        return releaseSelf();
    if (address().empty()) {
        if (showPreloader_)
            EffectsManager::showScreenText("Cant send log. No host.");
        return releaseSelf();
    }
    request_ = make<HttpRequest>(address());
    if (showPreloader_) {
        request_->onProgress({this, &SendLog::onProgress});
        LoadingWheel::show();
        timeout_ = animationClock.delayedCall(TIMEOUT, {this, &SendLog::onTimeout});
    }
    const Value log = Value::object({{"key", fileName_ + ".html"}, {"content", content_}});
    request_->post(jsonBody(jsonText(log)), {this, &SendLog::onAnswer});
}

void SendLog::onProgress()
{
    if (request_->bytesTotal() == 0)
        return;
    const std::string percent =
        std::to_string((request_->bytesLoaded() * 100 + request_->bytesTotal() - 1) / request_->bytesTotal());
    sosTrace("SendLog.progressHandler", percent);
    EffectsManager::showScreenText("Send log progress: " + percent + "%");
}

void SendLog::onAnswer(HttpAnswer& answer)
{
    if (showPreloader_) {
        animationClock.cancel(timeout_);
        LoadingWheel::removeIfAny();
        if (answer.complete()) {
            sosTrace("SendLog.completeHandler");
            EffectsManager::showScreenText("Send log successfull!");
        } else if (answer.outcome == HttpOutcome::securityError) {
            sosTrace("SendLog.securityHandler", answer.error);
            EffectsManager::showScreenText("Send log security error");
        } else {
            sosTrace("SendLog.errorHandler", answer.error);
            EffectsManager::showScreenText("Send log io error");
        }
    }
    releaseSelf();
}

// The upload is not cancelled and may still succeed.
void SendLog::onTimeout()
{
    LoadingWheel::removeIfAny();
    EffectsManager::showScreenText("Send log timeout expire");
}
