#include "view/dragonView/DragonUpgradeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"

DragonUpgradeView* DragonUpgradeView::create()
{
    return createWith<DragonUpgradeView>(
        static_cast<bool (DragonUpgradeView::*)()>(&DragonUpgradeView::init));
}

bool DragonUpgradeView::init()
{
    if (!initPanel("DragonUpgradeView"))
        return false;
    m_consumemTxt->setString("m_consumemTxt");
    m_allFoodTxt->setString("m_allFoodTxt");
    CCCommonUtils::setButtonTitle(m_skillBtn, "m_skillBtn");
    CCCommonUtils::setButtonTitle(m_feedBtn1, "m_feedBtn1");
    CCCommonUtils::setButtonTitle(m_feedBtn2, "m_feedBtn2");
    return true;
}

bool DragonUpgradeView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindPanel(target, name, node)
        .MEMBERS(m_consumemTxt, m_allFoodTxt, m_btnNode2, m_foodSpr, m_skillBtn, m_feedBtn1, m_feedBtn2);
}

ControlHandler DragonUpgradeView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    const ControlHandler own = bindHandlers<ControlHandler>(this, target, name)
                                   .does("onSkillClick", &DragonUpgradeView::onSkillClick)
                                   .does("onFeed1Click", &DragonUpgradeView::onFeed1Click)
                                   .does("onFeed2Click", &DragonUpgradeView::onFeed2Click);
    return own ? own : DragonPanelView::onResolveCCBCCControlSelector(target, name);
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
