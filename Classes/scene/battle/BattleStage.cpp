/*
 * Loads the sprite sheets a battle draws from, ties their release to the battle node's clean-up,
 * and makes the batches that its figures are put into.
 */
#include "scene/battle/BattleStage.h"

#include "Ext/CCLoadSprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"

void useBattleSheets(Node* battle, const char* troops, const std::function<void()>& alsoRelease)
{
    constexpr const char* soldiers = "Battle/guide_soldier.plist";
    for (const char* sheet : {troops, soldiers, "Battle/Battle_soldier.plist"})
        SpriteFrameCache::shared()->addSpriteFramesWithFile(sheet);
    battle->setCleanFunction(
        [alsoRelease]
        {
            if (alsoRelease)
                alsoRelease();
            // Only this sheet is dropped by name here. Textures are purged last, because frames
            // still in the cache keep theirs in use.
            SpriteFrameCache::shared()->removeSpriteFramesFromFile(soldiers);
            TextureCache::shared()->removeUnusedTextures();
        });
}

SpriteBatch* addBattleBatch(Node* battle, const char* frame, int depth)
{
    SpriteBatch* batch = SpriteBatch::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture());
    battle->addChild(batch, depth);
    return batch;
}
