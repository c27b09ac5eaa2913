/*
 * Sends the three requests of an exchange event and hands their replies, refused or not, to
 * ActivityController. The costs are settled at different times: Act6ExcCommand takes its items
 * only after a success, while Act6RefreshCommand is told how much gold has already been taken and
 * returns it on a refusal or through handleDouble. A lost reply posts a failure notice, and this
 * code then changes neither items nor gold.
 */
#include "Net/command/ExchangeEventCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/ActivityController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"

GetAct6ExcDataCommand::GetAct6ExcDataCommand(const std::string& ids) : CommandBase("act.exchange")
{
    putParam("ids", ids);
}

void GetAct6ExcDataCommand::takeAnswer(ValueDict* params)
{
    ActivityController::getInstance()->endGetAct6Data(params);
}

void GetAct6ExcDataCommand::handleNoReply()
{
    CommandBase::handleNoReply();
    post(ActivityController::exchangeFailed); // the window is free again, though without its rows
}

Act6ExcCommand::Act6ExcCommand(const std::string& actId, int type, const std::vector<std::string>& costIds)
    : CommandBase("act.ex.reward"), m_actId(actId), m_type(type), m_costIds(costIds)
{
    putParam("id", actId);
    putParam("type", type);
}

void Act6ExcCommand::takeAnswer(ValueDict* params)
{
    // The order's own values are added before the error check, so the controller can tell which
    // offer a refusal belongs to as well.
    params->set("tempActId", m_actId);
    params->set("type", m_type);
    if (params->getText("errorCode").empty())
    {
        for (const std::string& id : m_costIds)
        {
            // An item that is needed twice stands in the list twice: a count of 5 becomes 4 and
            // then 3.
            ToolInfo& item = toolOf(wholeOf(id));
            item.setCNT(item.getCNT() - 1);
        }
        // One notice after the loop, when all costs are gone from the bag.
        post(ToolController::refreshToolData);
    }
    ActivityController::getInstance()->endAct6Exchange(params);
}

void Act6ExcCommand::handleNoReply()
{
    CommandBase::handleNoReply();
    // Here the notice carries a level; GetAct6ExcDataCommand posts the same one without an object.
    const int level = ActivityController::getInstance()->getExchangeLevelByType(m_actId, m_type);
    post(ActivityController::exchangeFailed, level);
}

Act6RefreshCommand::Act6RefreshCommand(const std::string& actId, int goldTaken)
    : CommandBase("act.ex.flush"), m_actId(actId), m_goldTaken(goldTaken)
{
    putParam("actId", actId);
}

void Act6RefreshCommand::takeAnswer(ValueDict* params)
{
    params->set("m_actId", m_actId);
    if (!params->getText("errorCode").empty())
        giveGoldBack();
    ActivityController::getInstance()->endAct6Refresh(params);
}

void Act6RefreshCommand::handleNoReply()
{
    // No gold is returned here, since a lost reply does not tell whether the server has drawn new
    // offers.
    CommandBase::handleNoReply();
    post(ActivityController::exchangeRefreshFailed, m_actId);
}

void Act6RefreshCommand::handleDouble()
{
    giveGoldBack();
    CommandBase::handleDouble();
}

void Act6RefreshCommand::giveGoldBack()
{
    // With 0 nothing was taken, so the gold stays and no update is posted.
    if (m_goldTaken <= 0)
        return;
    player().gold += m_goldTaken;
    post(ResourceInfo::resourcesUpdate);
}
