/*
 * Keeps one sprite batch as its child and passes lines, lookups by tag and removals on to it, so
 * that all lines are drawn with one texture and one shader program.
 */
#include "Ext/GUI/CCLineBatchedLayer.h"

#include "Ext/GUI/CCLineBatchedSprite.h"
#include "Ext/GUI/ShaderUtils.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/TextureCache.h"

// The picture is repeated hundreds of times, which the standard program is not precise enough for.
static constexpr const char* repeated = R"(
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
void main()
{
    gl_FragColor = v_fragmentColor * texel(v_texCoord);
}
)";

CCLineBatchedLayer* CCLineBatchedLayer::create()
{
    return createWith<CCLineBatchedLayer>(&CCLineBatchedLayer::init);
}

bool CCLineBatchedLayer::init()
{
    // Must be the same picture that CCLineBatchedSprite loads, as a batch draws its sprites from a
    // single texture.
    m_batch = SpriteBatch::createWithTexture(TextureCache::shared()->addImage("footprintsingle.png"), 50);
    m_batch->setShaderProgram(ShaderUtils::getSpriteProgram("LineBatchedLayer", repeated, nullptr));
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
    // Empties the batch but leaves it in place, so that new lines can be added afterwards.
    m_batch->removeAllChildren(cleanup);
}
