/*
 * Shows a ring of buttons loaded from a layout and opens the upgrade panel of the building whose
 * key it was given last. The ring is hidden, not removed, when it closes, so both the touch
 * handler and the button handler check visibility before they do anything.
 */
#include "scene/cropscene/BuildNpcCCB.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/shapes/OnStage.h"

BuildNpcCCB* BuildNpcCCB::create()
{
    return createWith<BuildNpcCCB>(&BuildNpcCCB::init);
}

bool BuildNpcCCB::init()
{
    CCBLoadFile("npcbuilding", this, this);
    touchesOnStage(this, 4, Swallow::no);
    return true;
}

bool BuildNpcCCB::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_txtNode, m_mainNode);
}

ControlHandler BuildNpcCCB::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtn1", &BuildNpcCCB::openUpgrade)
        .does("onBtn2", &BuildNpcCCB::openUpgrade)
        .does("onBtn3", &BuildNpcCCB::openUpgrade)
        .does("onBtn4", &BuildNpcCCB::openUpgrade)
        .does("onBtn5", &BuildNpcCCB::openUpgrade)
        .does("onBtn6", &BuildNpcCCB::openUpgrade);
}

bool BuildNpcCCB::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (!isVisible())
        return false;
    // The rectangle is in the space of m_mainNode, so the touch is converted to that node first. A
    // touch elsewhere is claimed but changes nothing.
    const Rect text(m_txtNode->getPosition(), m_txtNode->getContentSize());
    if (!text.containsPoint(m_mainNode->convertTouchToNodeSpace(touch)))
        return true;
    setVisible(false);
    return false;
}

void BuildNpcCCB::openUpgrade(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!isVisible())
        return;
    // Hidden before the panel is made, so the ring closes even when no view comes back.
    setVisible(false);
    if (BuildUpgradeView* view = BuildUpgradeView::create(m_buildKey, 0))
        openPanel(view);
}
