#include "view/popup/monsters/HunterPortrait.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "controller/ParticleController.h"
#include "controller/SeaMonsterController.h"
#include "engine/draw/Sprite.h"

void addHunterPortrait(Node* holder, const SeaMonsterUser& hunter, int size)
{
    const bool hasPicture = !hunter.pic.empty() && hunter.pic != "0";
    Sprite* portrait = CCLoadSprite::createSprite(hasPicture ? hunter.pic + ".png" : "g044.png");
    holder->addChild(CCCommonUtils::setSpriteMaxSize(portrait, size, false));
    if (CCCommonUtils::isUseCustomPic(hunter.picVer))
        ZVHeadImgNode::create()->initHeadImgUrl2(holder,
                                                 CCCommonUtils::getCustomPicUrl(hunter.uid, hunter.picVer), 1,
                                                 static_cast<float>(size), true);
}

void addHunterSparks(Node* holder, float radius)
{
    for (const char* name : {"yx_1", "yx_2"})
        if (ParticleSystem* sparks = ParticleController::createParticle(name))
        {
            sparks->setStartRadius(radius);
            sparks->setEndRadius(radius);
            holder->addChild(sparks);
        }
}
