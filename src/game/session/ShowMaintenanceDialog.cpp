#include "game/session/ShowMaintenanceDialog.h"

#include "game/Game.h"
#include "game/core/Settings.h"
#include "game/core/StringUtils.h"
#include "game/features/round/GameScreen.h"
#include "game/models/Player.h"
#include "game/session/ReconnectDialog.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "runtime/core/Clock.h"

namespace {

constexpr double FORCE_DELAY = 120; // seconds
constexpr double LEADING = 10;

}

void ShowMaintenanceDialog::startExecution()
{
    if (force_) {
        show(true);
        return finish();
    }
    if (wouldInterrupt())
        return fail();
    releaseSelf(); // the dialog keeps this alive
    DialogsManager::instance()->addEventListener(
        DialogsManager::EVENT_ADD, {this, &ShowMaintenanceDialog::onDialogAdded});
    forceCall_ = animationClock.delayedCall(FORCE_DELAY, {this, [this] { show(true); }});
    show(false);
}

void ShowMaintenanceDialog::stopInternal()
{
    animationClock.cancel(std::exchange(forceCall_, 0));
}

bool ShowMaintenanceDialog::wouldInterrupt()
{
    return !GameScreen::current() || GameScreen::isInRound()
        || (Player::current() && Player::current()->hasCards()) || ReconnectDialog::isReconnectOpen();
}

void ShowMaintenanceDialog::show(bool overEverything)
{
    const auto onRetry = [command = Ref(this)] {
        if (!command->finished())
            command->finish();
        if (Game* game = Game::current())
            game->loadGame();
    };
    const Settings& settings = *Settings::instance();
    DialogsManager::addDialog(
        make<ReconnectDialog>(ReconnectDialog::TYPE_RECONNECT,
            StringUtils::upperCase(settings.maintenanceTitle()),
            StringUtils::upperCase(settings.maintenanceText()), LEADING, always(onRetry), "RETRY"),
        overEverything, overEverything);
}

void ShowMaintenanceDialog::onDialogAdded(const Ref<View>& dialog)
{
    if (ReconnectDialog::isReconnect(dialog))
        animationClock.cancel(std::exchange(forceCall_, 0));
}
