// The hub: every manager and model that lives as long as the program, each made on first use.
#pragma once
#include "runtime/core/EventDispatcher.h"
#include "runtime/core/shared.h"

class GameManager : public EventDispatcher {
public:
    static constexpr EventType<> EVENT_CONNECTION_RESTORED{"EVENT_CONNECTION_RESTORED"};

    static GameManager* instance() { return shared<GameManager>(); }

    /// The game is in the background.
    bool deactivated() const { return deactivated_; }
    void setDeactivated(bool deactivated) { deactivated_ = deactivated; }

private:
    bool deactivated_ = false;
};

inline GameManager* gameManager()
{
    return GameManager::instance();
}
