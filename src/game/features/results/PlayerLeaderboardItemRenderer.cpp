#include "game/features/results/PlayerLeaderboardItemRenderer.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "runtime/display/Image.h"

Ref<View> PlayerLeaderboardItemRenderer::createBackground() const
{
    constexpr double width = 650;
    auto plate = make<Image>(commonTexture("dialogs/leaderboard_position_background"));
    plate->setScale9Grid(Rect{47 * pxScale(), 0, 2 * pxScale(), 0});
    plate->setWidth(width * pxScale());
    plate->setPosition((ITEM_WIDTH - width) / 2 * pxScale(), (ITEM_HEIGHT * pxScale() - plate->height()) / 2);
    return plate;
}
