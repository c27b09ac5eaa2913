/*
 * Shows another player's medals in a popup by placing a MedalNewNode of that type on a tiled wall.
 */
#include "view/popup/achievement/MedalNewView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/LocalController.h"
#include "view/popup/achievement/MedalNewNode.h"
#include "view/popup/achievement/TiledWall.h"

MedalNewView* MedalNewView::create()
{
    return createWith<MedalNewView>(&MedalNewView::init);
}

bool MedalNewView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true); // like the wall that it holds
    loadLayout(this, "MedalNewView");
    setTitleName(localText("137402"));
    addTiledWall(m_viewNode, getExtendHeight(), screenZoom());
    getData(nullptr);
    return true;
}

bool MedalNewView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_listNode, m_viewNode);
}

void MedalNewView::getData(RefObject* /*unused*/)
{
    // No ids are passed on, because the wall fetches them itself when it enters the stage. The
    // layout must be loaded before this runs, since it binds m_listNode.
    MedalNewNode* wall = MedalNewNode::create(MedalNewNode::anotherPlayers);
    wall->setPosition(-320, 350);
    m_listNode->addChild(wall);
}
