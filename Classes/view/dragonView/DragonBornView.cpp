#include "view/dragonView/DragonBornView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/hud/UIComponent.h"

DragonBornView* DragonBornView::create()
{
    return createWith<DragonBornView>(static_cast<bool (DragonBornView::*)()>(&DragonBornView::init));
}

bool DragonBornView::init()
{
    if (!ArcPopupBaseView::init(0))
        return false;
    if (const Node* root = CCBLoadFile("DragonBornView", this, this))
        setContentSize(root->getContentSize());
    m_attributeTxt->setString("m_attributeTxt");
    m_nameTxt->setString("m_nameTxt");
    m_levelTxt->setString("m_levelTxt");
    m_outputTxt->setString("m_outputTxt");
    m_outputValueTxt->setString("m_outputValueTxt");
    CCCommonUtils::setButtonTitle(m_sellBtn, "m_sellBtn");
    CCCommonUtils::setButtonTitle(m_moveBtn, "m_moveBtn");
    return true;
}

bool DragonBornView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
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
        .as("m_starNode", m_starNode)
        .as("m_dragonNode", m_dragonNode)
        .as("m_btnNode1", m_btnNode1)
        .as("m_starSpr", m_starSpr)
        .as("m_sellBtn", m_sellBtn)
        .as("m_moveBtn", m_moveBtn);
}

ControlHandler DragonBornView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onOKClick", &DragonBornView::onOKClick)
        .does("onSellClick", &DragonBornView::onSellClick)
        .does("onMoveClick", &DragonBornView::onMoveClick);
}

void DragonBornView::onEnter()
{
    ArcPopupBaseView::onEnter();
    UIComponent::getInstance()->showResourceBar(true);
}

void DragonBornView::onOKClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO(" OOOOOOOOOO ok");
}
