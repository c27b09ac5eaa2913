#include "view/dragonView/DragonUpgradeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/hud/UIComponent.h"

DragonUpgradeView* DragonUpgradeView::create()
{
    return createWith<DragonUpgradeView>(
        static_cast<bool (DragonUpgradeView::*)()>(&DragonUpgradeView::init));
}

bool DragonUpgradeView::init()
{
    if (!ArcPopupBaseView::init(0))
        return false;
    if (const Node* root = CCBLoadFile("DragonUpgradeView", this, this))
        setContentSize(root->getContentSize());
    m_attributeTxt->setString("m_attributeTxt");
    m_nameTxt->setString("m_nameTxt");
    m_levelTxt->setString("m_levelTxt");
    m_outputTxt->setString("m_outputTxt");
    m_outputValueTxt->setString("m_outputValueTxt");
    m_consumemTxt->setString("m_consumemTxt");
    m_allFoodTxt->setString("m_allFoodTxt");
    CCCommonUtils::setButtonTitle(m_skillBtn, "m_skillBtn");
    CCCommonUtils::setButtonTitle(m_sellBtn, "m_sellBtn");
    CCCommonUtils::setButtonTitle(m_moveBtn, "m_moveBtn");
    CCCommonUtils::setButtonTitle(m_feedBtn1, "m_feedBtn1");
    CCCommonUtils::setButtonTitle(m_feedBtn2, "m_feedBtn2");
    return true;
}

bool DragonUpgradeView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_infoList", m_infoList)
        .as("m_buildBG", m_buildBG)
        .as("m_OKBtn", m_OKBtn)
        .as("m_attributeTxt", m_attributeTxt)
        .as("m_nameTxt", m_nameTxt)
        .as("m_levelTxt", m_levelTxt)
        .as("m_outputTxt", m_outputTxt)
        .as("m_outputValueTxt", m_outputValueTxt)
        .as("m_consumemTxt", m_consumemTxt)
        .as("m_allFoodTxt", m_allFoodTxt)
        .as("m_starNode", m_starNode)
        .as("m_dragonNode", m_dragonNode)
        .as("m_btnNode1", m_btnNode1)
        .as("m_btnNode2", m_btnNode2)
        .as("m_starSpr", m_starSpr)
        .as("m_foodSpr", m_foodSpr)
        .as("m_skillBtn", m_skillBtn)
        .as("m_sellBtn", m_sellBtn)
        .as("m_moveBtn", m_moveBtn)
        .as("m_feedBtn1", m_feedBtn1)
        .as("m_feedBtn2", m_feedBtn2);
}

ControlHandler DragonUpgradeView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onOKClick", &DragonUpgradeView::onOKClick)
        .does("onSkillClick", &DragonUpgradeView::onSkillClick)
        .does("onSellClick", &DragonUpgradeView::onSellClick)
        .does("onMoveClick", &DragonUpgradeView::onMoveClick)
        .does("onFeed1Click", &DragonUpgradeView::onFeed1Click)
        .does("onFeed2Click", &DragonUpgradeView::onFeed2Click);
}

void DragonUpgradeView::onEnter()
{
    ArcPopupBaseView::onEnter();
    UIComponent::getInstance()->showResourceBar(true);
}

void DragonUpgradeView::onOKClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO(" OOOOOOOOOO ok");
}

void DragonUpgradeView::onSkillClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onSkillClick");
}

void DragonUpgradeView::onSellClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onSellClick");
}

void DragonUpgradeView::onMoveClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onMoveClick");
}

void DragonUpgradeView::onFeed1Click(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onFeed1Click");
}

void DragonUpgradeView::onFeed2Click(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onFeed2Click");
}
