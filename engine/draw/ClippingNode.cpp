/*
 * Clips children through the stencil buffer, with one bit per nesting level. `visit` writes the
 * stencil node's shape into its bit with colours masked off, then draws the children where this
 * bit and those of the outer levels are all set. The renderer queues its work, so it is flushed
 * before the GL state changes for the next step. Without a stencil node or a GL context the
 * children are visited unclipped.
 */
#include "engine/draw/ClippingNode.h"

#include "engine/base/Log.h"
#include "engine/draw/GLContext.h"
#include "engine/draw/GLProgram.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/ShaderCache.h"

// Each clipping node inside others takes a stencil bit of its own.
static int depth = 0;

ClippingNode* ClippingNode::create(Node* stencil)
{
    ClippingNode* node = createWith<ClippingNode>(&ClippingNode::init);
    if (node)
        node->setStencil(stencil);
    return node;
}

void ClippingNode::visitStencil()
{
    if (m_alphaThreshold >= 1)
    {
        getStencil()->visit();
        return;
    }
    GLProgram* program = ShaderCache::shared()->programForKey(ShaderCache::alphaTest);
    program->setUniform("u_alphaThreshold", m_alphaThreshold);
    Renderer* renderer = Renderer::shared();
    GLProgram* outer = renderer->setInheritedProgram(program);
    getStencil()->visit();
    renderer->setInheritedProgram(outer);
}

void ClippingNode::visit()
{
    if (!getStencil() || !GLContext::exists())
    {
        Holder::visit();
        return;
    }
    if (!isVisible())
        return;
    if (depth == 8)
    {
        LOG_ERROR("clipping nodes lie more than 8 deep");
        return;
    }
    Renderer* renderer = Renderer::shared();
    renderer->flush();
    const GLuint bit = 1u << depth;
    // At depth 2 `bit` is 4 and `all` is 7, so children must pass this level and both outer ones.
    const GLuint all = bit | (bit - 1);

    glEnable(GL_STENCIL_TEST);
    glStencilMask(bit);
    // The clear obeys the stencil mask, so outer bits stay. Inverted, the bit starts set and the
    // shape takes it away.
    glClearStencil(m_inverted ? static_cast<GLint>(bit) : 0);
    glClear(GL_STENCIL_BUFFER_BIT);
    glStencilFunc(GL_ALWAYS, m_inverted ? 0 : static_cast<GLint>(bit), bit);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    ++depth;
    // In this node's space, of which only `visit` knows.
    renderer->pushTransform(renderer->getTransform() * nodeToParentTransform());
    visitStencil();
    renderer->popTransform();
    renderer->flush();

    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glStencilMask(0);
    glStencilFunc(GL_EQUAL, static_cast<GLint>(all), all);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    Holder::visit();
    renderer->flush();

    --depth;
    if (depth)
        glStencilFunc(GL_EQUAL, static_cast<GLint>(all & ~bit), all & ~bit);
    else
        glDisable(GL_STENCIL_TEST);
    glStencilMask(~0u);
}
