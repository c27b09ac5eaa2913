/*
 * Shows one given text in a popup layout and arranges for a tap beside m_bgNode to close it. The
 * layout has to be loaded before anything else is done, since loading binds the label and the node
 * used afterwards.
 */
#include "view/popup/alliance/AllianceApplyMessageView.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "engine/director/Director.h"

AllianceApplyMessageView* AllianceApplyMessageView::create(const std::string& message)
{
    return createWith<AllianceApplyMessageView>(&AllianceApplyMessageView::init, message);
}

bool AllianceApplyMessageView::init(const std::string& message)
{
    PopupBaseView::init();
    loadLayout(this, "JoinAllianceInfoView02", Director::shared()->getWinSize());
    m_messageLabel->setString(message);
    m_messageLabel->setColor({201, 182, 140});
    closeBeside(this, m_bgNode, 0);
    return true;
}

bool AllianceApplyMessageView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_bgNode, m_messageLabel);
}
