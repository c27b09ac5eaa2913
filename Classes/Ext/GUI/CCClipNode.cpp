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
    const Affine toTarget = Renderer::shared()->getTransform() * nodeToParentTransform();
    const Clipping clipping(toTarget.apply(Rect({}, getContentSize())));
    if (!clipping.isEmpty())
        Node::visit();
}
