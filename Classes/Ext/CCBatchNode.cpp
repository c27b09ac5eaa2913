/*
 * Keeps a counted reference to its texture; the destructor sets null to give the last one back.
 */
#include "Ext/CCBatchNode.h"

#include "engine/draw/Texture.h"

CCBatchNode* CCBatchNode::create()
{
    return createWith<CCBatchNode>(&Node::init);
}

CCBatchNode::~CCBatchNode()
{
    setTexture(nullptr);
}

void CCBatchNode::setTexture(Texture* texture)
{
    if (texture == m_texture)
        return;
    if (texture)
        texture->retain();
    if (m_texture)
        m_texture->release();
    m_texture = texture;
}
