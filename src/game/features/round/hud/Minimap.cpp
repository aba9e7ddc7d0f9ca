/*
 * Feeds a CardPatternHintRenderer with the minimap textures and the patterns of the current room,
 * and leaves the cycling to it. The patterns are read once, in the constructor, so a change of
 * room needs a new Minimap.
 */
#include "game/features/round/hud/Minimap.h"

#include "game/assets/AtlasAsset.h"
#include "game/features/round/GameScreen.h"
#include "game/features/round/GameUI.h"
#include "game/models/room/Room.h"

Minimap::Minimap() : renderer_(addChild(make<CardPatternHintRenderer>()))
{
    const AtlasAsset* atlas = AtlasAsset::CommonAtlas();
    renderer_->setBackground(atlas->getTexture("minimap/normal_background"));
    renderer_->setEmptySlot(atlas->getTexture("minimap/normal_empty_slot"));
    renderer_->setDaubTexture(atlas->getTexture("minimap/normal_daub"));
    const Room* room = Room::current();
    // Without a room, the patterns of the normal game are shown.
    renderer_->setPatternList(CardPattern::getCardPatternByRoomPattern(
        room ? room->roomType()->roomPattern() : std::int32_t(protocol::Normal)));
    addEventListener(TOUCH, {this, &Minimap::onTouch});
}

void Minimap::onTouch(Event& event)
{
    const Touch& touch = event.data<Touches>().changed();
    // Reacts to the start of a touch only, so one tap gives one power-up.
    if (!DEBUG_TAKE_POWERUP_BY_CLICK || touch.phase != TouchPhase::began)
        return;
    event.stopImmediatePropagation();
    GameScreen::current()->gameUI()->debugAddPowerUpToCards();
}
