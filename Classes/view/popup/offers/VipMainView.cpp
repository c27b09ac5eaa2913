/*
 * Puts the VIP detail view into a panel's frame. The layout must be loaded first, since that binds
 * the container and the background; the background is then stretched, and the container grows by
 * the same height before it receives the view as its child.
 */
#include "view/popup/offers/VipMainView.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "controller/LocalController.h"
#include "engine/draw/NineSprite.h"
#include "view/popup/offers/VipDetailView.h"
#include "view/shapes/ListView.h"

VipMainView* VipMainView::create()
{
    return createWith<VipMainView>(&VipMainView::init);
}

bool VipMainView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true); // like what it holds
    loadLayout(this, "MailReadView");
    growDownward(m_listContainer, stretchBG(m_buildBG));
    m_listContainer->addChild(VipDetailView::create());
    return true;
}

void VipMainView::onEnter()
{
    PopupBaseView::onEnter();
    setTitleName(localText("103018")); // the page that it holds has one, too
}

bool VipMainView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_listContainer, m_buildBG);
}
