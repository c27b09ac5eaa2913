/*
 * Tells how many reinforcements a city holds and can hold, and leads on to the march. init shows
 * the popup at once, with the count hidden and the send button disabled, and asks the server about
 * the tile. getData takes the answer and alone decides whether the button comes on, so onSendClick
 * can count on the figures being there.
 */
#include "view/popup/alliance/YuanJunTipView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceWarCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

YuanJunTipView* YuanJunTipView::create(int tileIndex)
{
    return createWith<YuanJunTipView>(&YuanJunTipView::init, tileIndex);
}

bool YuanJunTipView::init(int tileIndex)
{
    PopupBaseView::init();
    m_point = tileIndex;
    setIsHDPanel(true);
    useSheets(this, {502});
    loadLayout(this, "YuanJunTipView", Director::shared()->getWinSize());
    m_titleText->setString(localText("115151"));
    m_tipTxt1->setString(localText("115152"));
    m_tipTxt2->setString(localText("115153"));
    CCCommonUtils::setButtonTitle(m_cancelBtn, localText("cancel_btn_label"));
    CCCommonUtils::setButtonTitle(m_sendBtn, localText("115154"));
    m_numNode->setVisible(false);
    m_sendBtn->setEnabled(false);
    closeBeside(this, m_bg, 0);

    auto* command = new AllianceReinforceSoldier();
    command->putParam("point", m_point);
    request(this, command).then(&YuanJunTipView::getData);
    return true;
}

bool YuanJunTipView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleText, m_cancelBtn, m_sendBtn, m_numTxt, m_tipTxt1, m_tipTxt2, m_bg, m_numNode);
}

ControlHandler YuanJunTipView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCancelClick", &YuanJunTipView::onCancelClick)
        .does("onSendClick", &YuanJunTipView::onSendClick);
}

void YuanJunTipView::getData(ValueDict* params)
{
    m_forces = params->getInt("forces");
    m_max = params->getInt("max");
    m_numTxt->setString(CC_CMDITOA(m_forces) + "/" + CC_CMDITOA(m_max));
    // Where nothing can be taken in, a count such as "0/0" stays hidden and the first tip gives
    // way to a red one.
    m_numNode->setVisible(m_max > 0);
    if (m_max <= 0)
    {
        m_tipTxt1->setString(localText("115174"));
        m_tipTxt1->setColor({255, 0, 0});
    }
    // With 300 of 1,000 the button comes on. With 1,000 of 1,000 it stays off, though the count
    // still shows.
    m_sendBtn->setEnabled(m_max > m_forces);
}

void YuanJunTipView::onSendClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Both values are read before closeSelf, so that nothing here touches the popup's members once
    // it is closing.
    const int point = m_point;
    const int room = m_max - m_forces;
    closeSelf();
    // The room becomes the limit of the march: 1,000 less 300 lets 700 go.
    WorldController::getInstance()->openMarchDeploy(point, 1, room, MarchMethodType::reinforce);
}

void YuanJunTipView::onCancelClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
