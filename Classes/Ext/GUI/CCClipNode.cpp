/*
 * Limits the drawing of a whole subtree to the node's content rectangle and lends its rectangle
 * conversion to CCClipSprite.
 */
#include "Ext/GUI/CCClipNode.h"

#include "engine/draw/Renderer.h"

CCClipNode* CCClipNode::create(int width, int height)
{
    return create(Size(width, height));
}

CCClipNode* CCClipNode::create(const Size& size)
{
    auto* node = createWith<CCClipNode>(&Node::init);
    node->setContentSize(size);
    return node;
}

void CCClipNode::visit()
{
    if (!isVisible())
        return;
    const Clipping clipping(rectOnTarget(this, {{}, getContentSize()}));
    if (!clipping.isEmpty())
        Node::visit();
}

Rect CCClipNode::rectOnTarget(const Node* node, const Rect& inNode)
{
    // Before the visit the renderer lacks this node's own transform, so it is multiplied in here.
    return (Renderer::shared()->getTransform() * node->nodeToParentTransform()).apply(inNode);
}
