/*
 * Holds the achievements and the player's own medals as two tabs of one window. init creates both
 * views up front and showTab puts one of them under m_achieveNode, so a change of tab moves
 * existing views on and off stage instead of building them anew. The HUD is switched to its
 * achievements mode whenever the window enters the stage.
 */
#include "view/popup/achievement/AchievementNewView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "view/popup/achievement/AchieveNodeView.h"
#include "view/popup/achievement/MedalNewNode.h"
#include "view/popup/achievement/TiledWall.h"
#include "view/popup/hud/UIComponent.h"

AchievementNewView* AchievementNewView::create(int tab)
{
    return createWith<AchievementNewView>(&AchievementNewView::init, tab);
}

AchievementNewView::~AchievementNewView()
{
    for (Node* tab : partsOf(m_achieveView, m_medalView))
        tab->removeAllChildren();
}

bool AchievementNewView::init(int tab)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "AchievementNewView");
    setTitleName(localText("137400"));
    addTiledWall(m_viewNode, getExtendHeight(), screenZoom());
    CCCommonUtils::setButtonTitle(m_achieveBtn, localText("137401"));
    CCCommonUtils::setButtonTitle(m_medalBtn, localText("137402"));

    m_achieveView = AchieveNodeView::create();
    m_medalView = MedalNewNode::create(MedalNewNode::own);
    m_achieveView->setPosition(byScreen(Point(-320, 250), Point(0, 0)));
    m_medalView->setPosition(byScreen(Point(-320, 250), Point(-768, 1035)));
    showTab(tab != 0);
    return true;
}

// The holder can be emptied without losing a view, because m_achieveView and m_medalView keep
// their own references. In an open window, leaving the medals tab runs MedalNewNode::onExit, which
// is where a newly picked medal is sent. Both views must exist before the first call, so init
// creates them first.
void AchievementNewView::showTab(bool medals)
{
    m_achieveNode->removeAllChildren();
    m_achieveBtn->setEnabled(medals);
    m_medalBtn->setEnabled(!medals);
    m_achieveView->setVisible(!medals);
    m_medalView->setVisible(medals);
    m_achieveNode->addChild(medals ? static_cast<Node*>(m_medalView) : m_achieveView);
}

bool AchievementNewView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_achieveNode, m_achieveBtn, m_medalBtn, m_viewNode);
}

ControlHandler AchievementNewView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onSelectBtnClick", &AchievementNewView::onSelectBtnClick);
}

void AchievementNewView::onEnter()
{
    PopupBaseView::onEnter();
    UIComponent::getInstance()->showPopupView(HudModes::achievements, true);
}

void AchievementNewView::onExit()
{
    UIComponent::getInstance()->m_googlePlayNode->setVisible(false);
    PopupBaseView::onExit();
}

void AchievementNewView::onSelectBtnClick(RefObject* sender, unsigned /*event*/)
{
    // One handler serves both buttons: the medal button as sender means the medals, anything else
    // the achievements.
    showTab(sender == m_medalBtn.getObject());
}
