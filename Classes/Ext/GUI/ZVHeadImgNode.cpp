#include "Ext/GUI/ZVHeadImgNode.h"

#include "engine/base/Log.h"

ZVHeadImgNode* ZVHeadImgNode::create()
{
    PENDING();
    return createWith<ZVHeadImgNode>(&Node::init);
}

void ZVHeadImgNode::initHeadImgUrl2(Node* /*parent*/, const std::string& /*url*/, float /*scale*/,
                                    float /*maxSize*/, bool /*removeOld*/, const Point& /*position*/)
{
    PENDING();
}

void ZVHeadImgNode::initHeadImgUrl(Sprite* /*sprite*/, const std::string& /*url*/, float /*scale*/)
{
    PENDING();
}

void ZVHeadImgNode::initHeadImgUrl(Sprite* /*sprite*/, PlayerInfo* /*player*/, float /*scale*/)
{
    PENDING();
}

void ZVHeadImgNode::initHeadImg(Sprite* /*sprite*/, float /*scale*/)
{
    PENDING();
}
