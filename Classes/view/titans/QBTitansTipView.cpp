/*
 * Shows a tip when the panel is entered and adds the offline reward if auto-kill is on. A tap on
 * the button switches the tick mark, a tap elsewhere closes the panel, and onExit then stores the
 * time if the mark is set.
 */
#include "view/titans/QBTitansTipView.h"

#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "view/shapes/OnStage.h"
#include "view/titans/QBTitansModel.h"

QBTitansTipView* QBTitansTipView::create()
{
    return createWith<QBTitansTipView>(&QBTitansTipView::init);
}

bool QBTitansTipView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    CCBLoadFile("titans/TitansView_tip", this, this);
    LOG_INFO("TitansView_02 loaded");
    setContentSize(Director::shared()->getWinSize());
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool QBTitansTipView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_selectBtn, m_selectSpr, m_pLblTipTxt, m_pLblAwardTitle, m_pLblAward, m_pNodeGold);
}

ControlHandler QBTitansTipView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onSelectClick", &QBTitansTipView::onSelectClick);
}

void QBTitansTipView::onEnter()
{
    PopupBaseView::onEnter();
    const bool isAutoKill = QBTitansModel::shared()->getIsAutoKill();
    m_pLblTipTxt->setString(localText("10017005"));
    m_pLblAwardTitle->setString(localText(isAutoKill ? "10017003" : "10017001"));
    m_pNodeGold->setVisible(isAutoKill);
    if (isAutoKill)
        m_pLblAward->setString(CC_ITOA(QBTitansModel::shared()->offlineReward));
}

void QBTitansTipView::onExit()
{
    // The mark counts as it stands on leaving, however the panel was closed. Without it the stored
    // time stays as it was.
    if (m_selectSpr->isVisible())
    {
        UserDefaults::shared()->setText(shownKey, std::to_string(serverTime()));
        UserDefaults::shared()->flush();
    }
    PopupBaseView::onExit();
}

bool QBTitansTipView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A tap on the button must not close the panel, or the mark could never be set; onSelectClick
    // deals with it.
    if (!isTouchInside(m_selectBtn, touch))
        closeSelf();
    return true;
}

void QBTitansTipView::onSelectClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The mark's visibility is itself the choice that onExit reads; there is no separate flag to
    // keep in step.
    m_selectSpr->setVisible(!m_selectSpr->isVisible());
}
