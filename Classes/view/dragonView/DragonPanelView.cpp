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
        .MEMBERS(m_infoList, m_buildBG, m_OKBtn, m_attributeTxt, m_nameTxt, m_levelTxt, m_outputTxt,
                 m_outputValueTxt, m_starNode, m_dragonNode, m_btnNode1, m_starSpr, m_sellBtn, m_moveBtn);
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
