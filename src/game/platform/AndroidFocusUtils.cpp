#include "game/platform/AndroidFocusUtils.h"

#include "game/logging/sosTrace.h"
#include "runtime/device/Application.h"

AndroidFocusUtils::AndroidFocusUtils()
{
    const auto listen = [this](const EventType<>& event, bool inFocus) {
        shared<Application>()->addEventListener(event, {this, [this, inFocus, name = event.name] {
            sosTrace("AndroidFocusUtils : " + std::string(name), SOSLog::WARNING);
            setInFocus(inFocus);
        }});
    };
    listen(Application::FOCUS_GAINED, true);
    listen(Application::FOCUS_LOST, false);
}

void AndroidFocusUtils::setInFocus(bool inFocus)
{
    if (std::exchange(inFocus_, inFocus) != inFocus)
        dispatchEvent(CHANGE);
}
