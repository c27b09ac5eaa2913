/*
 * Moves a bar into a clip placed where it stood; a bar without a parent is left outside its clip.
 */
#include "view/shapes/ClippedBar.h"

#include "Ext/CCSafeObject.h"
#include "Ext/GUI/CCClipNode.h"

CCClipNode* clipBar(Node* bar)
{
    if (!bar)
        return CCClipNode::create(0, 0);
    // Removal from the parent could otherwise free the bar before the clip takes it.
    const CCSafeObject<Node> kept = bar;
    const Size size = bar->getContentSize();
    CCClipNode* clip = CCClipNode::create(static_cast<int>(size.width), static_cast<int>(size.height));
    Node* parent = bar->getParent();
    if (!parent)
        return clip;
    clip->setAnchorPoint({0, 0});
    clip->setPosition(bar->getPosition());
    parent->addChild(clip);
    bar->removeFromParent();
    bar->setPosition(0, 0);
    clip->addChild(bar);
    return clip;
}
