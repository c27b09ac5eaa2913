/*
 * Plays the coin animation for a multiplier and then takes itself off its parent. The multiplier
 * is only stored at creation; onEnter reads it to choose which nodes to show and starts the
 * timeline, with onDelete as its callback.
 */
#include "view/popup/facebook/FBOpenBoxAni.h"

#include "Ext/GUI/CCBLoadFile.h"

FBOpenBoxAni* FBOpenBoxAni::create(int multiple)
{
    return createWith<FBOpenBoxAni>(&FBOpenBoxAni::initFBOpenBoxAni, multiple);
}

bool FBOpenBoxAni::initFBOpenBoxAni(int multiple)
{
    m_multiple = multiple;
    CCBLoadFile("BaozangCoin", this, this);
    return true;
}

bool FBOpenBoxAni::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_oneNode, m_twoNode, m_fiveNode, m_tenNode, m_mutiNode);
}

void FBOpenBoxAni::onEnter()
{
    CCAniNode::onEnter();
    playTimeline("Coin", &FBOpenBoxAni::onDelete);
    switch (m_multiple)
    {
    case 2:
        m_twoNode->setVisible(true);
        break;
    case 5:
        m_fiveNode->setVisible(true);
        break;
    case 10:
        m_tenNode->setVisible(true);
        break;
    // Takes 1 and also numbers without a node of their own, such as 3.
    default:
        m_oneNode->setVisible(true);
    }
    // Adds to the choice above: 5 and 10 show this node too, and 7 would show it together with
    // m_oneNode.
    if (m_multiple > 4)
        m_mutiNode->setVisible(true);
}

void FBOpenBoxAni::onDelete()
{
    // This may drop the last reference to the node, so no member may be touched after it.
    removeFromParent();
}
