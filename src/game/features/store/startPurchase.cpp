#include "game/features/store/startPurchase.h"

#include "game/platform/PlatformServices.h"
#include "game/store/IStore.h"
#include "game/ui/widgets/LoadingWheel.h"

void startPurchase(StoreItemBase* item)
{
    LoadingWheel::show();
    PlatformServices::store()->purchaseItem(item);
}
