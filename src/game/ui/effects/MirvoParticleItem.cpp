#include "game/ui/effects/MirvoParticleItem.h"

MirvoParticleItem::MirvoParticleItem(Texture texture, Color tint) : Image(std::move(texture))
{
    setTint(tint);
    centerPivot();
    setTouchable(false);
}
