/*
 * Groups nodes and lends them two things: a texture, which sprites without one find by walking up
 * their parents, and a shader program, which is set in the renderer while the children are
 * visited.
 */
#include "engine/draw/SpriteBatch.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"

SpriteBatch* SpriteBatch::create(const std::string& file, int capacity)
{
    Texture* texture = TextureCache::shared()->addImage(file);
    return texture ? createWithTexture(texture, capacity) : nullptr;
}

SpriteBatch* SpriteBatch::createWithTexture(Texture* texture, int capacity)
{
    return createWith<SpriteBatch>(&SpriteBatch::initWithTexture, texture, capacity);
}

SpriteBatch::SpriteBatch() = default;

SpriteBatch::~SpriteBatch() = default;

bool SpriteBatch::initWithTexture(Texture* texture, int /*capacity*/)
{
    setTexture(texture);
    return true;
}

void SpriteBatch::setTexture(Texture* texture)
{
    m_texture = texture;
}

void SpriteBatch::setShaderProgram(GLProgram* program)
{
    // Has to be compared before the base class stores the new program. Nodes below may depend on
    // the inherited one, so the whole family is marked.
    if (program != getShaderProgram())
        markFamilyChanged();
    Node::setShaderProgram(program);
}

void SpriteBatch::visit()
{
    if (!getShaderProgram())
    {
        Node::visit();
        return;
    }
    Renderer* renderer = Renderer::shared();
    // The outer program is put back after the visit, so a nested batch replaces it for its own
    // children only.
    GLProgram* outer = renderer->setInheritedProgram(getShaderProgram());
    Node::visit();
    renderer->setInheritedProgram(outer);
}

MultiTextureBatch* MultiTextureBatch::create(int capacity)
{
    return createWith<MultiTextureBatch>(&SpriteBatch::initWithTexture, nullptr, capacity);
}
