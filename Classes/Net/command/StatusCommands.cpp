#include "Net/command/StatusCommands.h"

#include "Ext/CCCommonUtils.h"
#include "controller/ToolController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "model/GlobalData.h"

ShowStatusItemCommand::ShowStatusItemCommand() : CommandBase("show.status.item") {}

/** An error has only a log line, and no callback hears of it. */
static bool isError(const ValueDict* params)
{
    const std::string code = params->getText("errorCode");
    if (!code.empty())
        LOG_INFO("errocode: '%s'", code.c_str());
    return !code.empty();
}

bool ShowStatusItemCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    const ValueDict* params = paramsOf(reply);
    if (isError(params))
        return true;
    auto& items = ToolController::getInstance()->m_statusItems;
    items.clear();
    if (const ValueArray* list = params->getArray("statusItems"))
        for (RefObject* entry : *list)
            if (auto* item = dynamic_cast<ValueDict*>(entry))
                items[item->getInt("type2")] = item;
    callSuccess(NetResult::createWithSuccess());
    return true;
}

CancelStatusItemCommand::CancelStatusItemCommand(int statusId)
    : CommandBase("status.remove"), m_statusId(statusId)
{
    putParam("statusId", statusId);
}

bool CancelStatusItemCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    if (isError(paramsOf(reply)))
    {
        ToolController::getInstance()->checkMaincityCustom(); // the skin stays
        return true;
    }
    constexpr int citySkin = 100;
    GlobalData::shared()->statusEndTimes.erase(m_statusId);
    ToolController::getInstance()->m_statusItems.erase(citySkin);
    ToolController::getInstance()->resetMaincityCustom(0);
    callSuccess(NetResult::createWithSuccess());
    return true;
}
