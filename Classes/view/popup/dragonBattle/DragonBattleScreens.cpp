/*
 * Puts the large dragon picture on a given sprite, and leaves the sprite as it is when the sprite
 * or the picture is null.
 */
#include "view/popup/dragonBattle/DragonBattleScreens.h"

#include "Ext/CCLoadSprite.h"
#include "engine/draw/Sprite.h"

void showBattleDragon(Sprite* place)
{
    SpriteFrame* dragon = CCLoadSprite::getSF("dragonIcon_common512.png");
    if (place && dragon)
        place->initWithSpriteFrame(dragon);
}
