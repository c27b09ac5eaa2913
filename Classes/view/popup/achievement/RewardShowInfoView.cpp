/*
 * Fills the panel of BoxInfoPanel with the given rewards. init() sets the texts and keeps the
 * list, while the table is loaded only in onEnter(). Its opener can change the button and the
 * heading after create().
 */
#include "view/popup/achievement/RewardShowInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

RewardShowInfoView* RewardShowInfoView::create(ValueArray* rewards)
{
    return createWith<RewardShowInfoView>(&RewardShowInfoView::init, rewards);
}

bool RewardShowInfoView::init(ValueArray* rewards)
{
    useSheets(this, {502});
    if (!initPanel(85))
        return false;
    m_congratureNode->setVisible(false);
    m_titleTTF->setString(localText("102139"));
    m_congratuTTF->setString(localText("102139"));
    // Without a list the inherited m_rewards is left as it is.
    if (rewards)
        m_rewards = rewards;
    return true;
}

void RewardShowInfoView::onEnter()
{
    BoxInfoPanel::onEnter();
    m_table->reloadData();
}

void RewardShowInfoView::setCallback(RefObject* target, Handler<> function, const std::string& title)
{
    CCCommonUtils::setButtonTitle(m_okBtn, title);
    // A null target also drops a callback that was set before.
    m_callback = target ? VoidCallback::create(target, function) : nullptr;
}

void RewardShowInfoView::showTitle()
{
    m_congratureNode->setVisible(true);
    m_titleTTF->setVisible(false);
}

void RewardShowInfoView::onOkClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // It runs before closeSelf(), so its work is done by the time the popup goes.
    if (m_callback)
        m_callback->execute();
    closeSelf();
}
