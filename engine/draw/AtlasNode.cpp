/*
 * Keeps a growing list of quads for one texture and hands them to the renderer when drawn.
 * Creation ends in `initWithTexture`, which turns down a null texture. The setters call
 * `markChanged`, and `draw` passes the list on only when the renderer's `repeat` says no.
 */
#include "engine/draw/AtlasNode.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"

#include <algorithm>

AtlasNode* AtlasNode::create(const std::string& file, int tileWidth, int tileHeight, int count)
{
    return createWithTexture(TextureCache::shared()->addImage(file), tileWidth, tileHeight, count);
}

AtlasNode* AtlasNode::createWithTexture(Texture* texture, int tileWidth, int tileHeight, int count)
{
    return createWith<AtlasNode>(&AtlasNode::initWithTexture, texture, tileWidth, tileHeight, count);
}

AtlasNode::~AtlasNode() = default;

bool AtlasNode::initWithTexture(Texture* texture, int tileWidth, int tileHeight, int count)
{
    if (!texture)
        return false;
    setTexture(texture);
    m_tileWidth = tileWidth;
    m_tileHeight = tileHeight;
    m_quads.reserve(static_cast<size_t>(std::max(count, 0)));
    return true;
}

void AtlasNode::setTexture(Texture* texture)
{
    m_texture = texture;
    if (texture && texture->hasPremultipliedAlpha())
        m_blend = BlendFunc::premultiplied;
    markChanged();
}

void AtlasNode::updateQuad(const Quad& quad, int index)
{
    if (index < 0)
        return;
    // A gap is filled with default quads, which count as shown too: index 5 written to a list of 2
    // makes 6 quads and shows at least 6.
    if (static_cast<size_t>(index) >= m_quads.size())
        m_quads.resize(static_cast<size_t>(index) + 1);
    m_quads[static_cast<size_t>(index)] = quad;
    m_shown = std::max(m_shown, index + 1);
    markChanged();
}

void AtlasNode::setQuadsToDraw(int count)
{
    m_shown = std::max(count, 0);
    markChanged();
}

void AtlasNode::setBlendFunc(BlendFunc blend)
{
    m_blend = blend;
    markChanged();
}

void AtlasNode::draw()
{
    Renderer* renderer = Renderer::shared();
    // The shown count may exceed the list, so it is cut here: 10 asked of 4 draws 4, and quads
    // written later come into view without another call.
    if (m_texture && !renderer->repeat(this))
        renderer->addKeptQuads(this, {m_texture, getShaderProgram(), m_blend}, m_quads.data(),
                               std::min(m_shown, static_cast<int>(m_quads.size())));
}
