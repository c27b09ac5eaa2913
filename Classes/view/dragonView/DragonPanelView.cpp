#include "view/dragonView/DragonPanelView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/hud/UIComponent.h"

DragonPanelView::DragonPanelView() = default;
DragonPanelView::~DragonPanelView() = default;

bool DragonPanelView::initPanel(const char* layout)
{
    ArcPopupBaseView::init(0);
    loadLayout(this, layout);
    m_attributeTxt->setString("m_attributeTxt");
    m_nameTxt->setString("m_nameTxt");
    m_levelTxt->setString("m_levelTxt");
    m_outputTxt->setString("m_outputTxt");
    m_outputValueTxt->setString("m_outputValueTxt");
    CCCommonUtils::setButtonTitle(m_sellBtn, "m_sellBtn");
    CCCommonUtils::setButtonTitle(m_moveBtn, "m_moveBtn");
    return true;
}

MemberBindings DragonPanelView::bindPanel(RefObject* target, const char* name, Node* node)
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

bool DragonPanelView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindPanel(target, name, node);
}

ControlHandler DragonPanelView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onOKClick", &DragonPanelView::onOKClick)
        .does("onSellClick", &DragonPanelView::onSellClick)
        .does("onMoveClick", &DragonPanelView::onMoveClick);
}

void DragonPanelView::onEnter()
{
    ArcPopupBaseView::onEnter();
    UIComponent::getInstance()->showResourceBar(true);
}

void DragonPanelView::onOKClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO(" OOOOOOOOOO ok");
}
