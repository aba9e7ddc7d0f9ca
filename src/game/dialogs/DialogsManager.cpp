#include "game/dialogs/DialogsManager.h"

#include "game/sosTrace.h"
#include "runtime/core/time.h"

namespace {

constexpr std::size_t HISTORY_DEPTH = 3;

}

void DialogsManager::addDialog(Ref<View> dialog, bool, bool)
{
    const std::string name = dialog->className();
    sosTrace("addDialog " + name);
    instance()->addToHistory(name);
    instance()->dialogsList_.push_back(std::move(dialog));
}

void DialogsManager::closeAll()
{
    if (!std::exchange(instance()->dialogsList_, {}).empty())
        instance()->addToHistory("none");
}

std::string DialogsManager::logHistory()
{
    std::string text;
    for (const std::string& entry : instance()->history_)
        text += (text.empty() ? "" : ", ") + entry;
    return text;
}

void DialogsManager::addToHistory(const std::string& name)
{
    history_.push_back(std::to_string(uptime()) + ":" + name);
    if (history_.size() > HISTORY_DEPTH)
        history_.erase(history_.begin());
}
