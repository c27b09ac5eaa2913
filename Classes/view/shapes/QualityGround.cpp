/*
 * Puts a picture on a ground chosen by quality, adding the ground first so that the picture is
 * drawn over it; without a holder neither is added, but the picture is still fitted and returned.
 */
#include "view/shapes/QualityGround.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "engine/draw/Sprite.h"

Sprite* addOnGround(Node* holder, int quality, int groundSize, Sprite* picture, int pictureSize)
{
    Sprite* ground = CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(quality));
    if (groundSize > 0)
        CCCommonUtils::setSpriteMaxSize(ground, groundSize, true);
    CCCommonUtils::setSpriteMaxSize(picture, pictureSize > 0 ? pictureSize : groundSize, true);
    if (!holder)
        return picture;
    holder->addChild(ground);
    holder->addChild(picture);
    return picture;
}
