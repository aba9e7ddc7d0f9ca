#include "game/assets/DelayedDisposalUtil.h"

#include "game/Game.h"
#include "game/GameManager.h"
#include "game/platform/PlatformServices.h"

DelayedDisposalUtil::DelayedDisposalUtil()
{
    Game::addEventListener(Game::ACTIVATED, {this, &DelayedDisposalUtil::disposeWaiting});
}

void DelayedDisposalUtil::dispose(View* item)
{
    if (PlatformServices::isIOS() && gameManager()->deactivated())
        waiting_.push_back(item);
    else
        item->dispose();
}

void DelayedDisposalUtil::disposeWaiting()
{
    while (!waiting_.empty()) {
        const Ref<View> item = std::move(waiting_.back());
        waiting_.pop_back();
        item->dispose();
    }
}
