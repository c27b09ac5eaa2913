#include "view/popup/alliance/AllianceApplyMessageView.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "engine/director/Director.h"
#include "view/shapes/OnStage.h"

AllianceApplyMessageView* AllianceApplyMessageView::create(const std::string& message)
{
    return createWith<AllianceApplyMessageView>(&AllianceApplyMessageView::init, message);
}

bool AllianceApplyMessageView::init(const std::string& message)
{
    PopupBaseView::init();
    loadLayout(this, "JoinAllianceInfoView02", Director::shared()->getWinSize());
    m_messageLabel->setString(message.c_str());
    m_messageLabel->setColor({201, 182, 140});
    touchesOnStage(this, 0, Swallow::no);
    return true;
}

bool AllianceApplyMessageView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_bgNode", m_bgNode)
        .as("m_messageLabel", m_messageLabel);
}

bool AllianceApplyMessageView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void AllianceApplyMessageView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_bgNode, touch))
        closeSelf();
}
