#include "Ext/GUI/CCLineBatchedLayer.h"

#include "Ext/GUI/CCLineBatchedSprite.h"
#include "engine/draw/ShaderCache.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/TextureCache.h"

static constexpr const char* programKey = "LineBatchedLayer";

CCLineBatchedLayer* CCLineBatchedLayer::create()
{
    return createWith<CCLineBatchedLayer>(&CCLineBatchedLayer::init);
}

bool CCLineBatchedLayer::init()
{
    m_batch = SpriteBatch::createWithTexture(TextureCache::shared()->addImage("footprintsingle.png"), 50);
    // Lines are drawn as sprites are, so that they merge with those beside them.
    ShaderCache* cache = ShaderCache::shared();
    if (!cache->programForKey(programKey))
        cache->addProgram(cache->programForKey(ShaderCache::positionTextureColor), programKey);
    m_batch->setShaderProgram(cache->programForKey(programKey));
    Node::addChild(m_batch);
    return true;
}

void CCLineBatchedLayer::addChild(CCLineBatchedSprite* line)
{
    m_batch->addChild(line);
}

Node* CCLineBatchedLayer::getChildByTag(int tag) const
{
    return m_batch->getChildByTag(tag);
}

void CCLineBatchedLayer::removeAllChildren(bool cleanup)
{
    m_batch->removeAllChildren(cleanup);
}
