#include "Ext/GUI/CCClipNode.h"

#include "engine/base/Log.h"

CCClipNode* CCClipNode::create(int width, int height)
{
    PENDING();
    return create(Size(width, height));
}

CCClipNode* CCClipNode::create(const Size& /*size*/)
{
    PENDING();
    return createWith<CCClipNode>(&Node::init);
}
