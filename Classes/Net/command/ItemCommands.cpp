#include "Net/command/ItemCommands.h"

#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/base/Log.h"

ToolUseCommand::ToolUseCommand(const std::string& key, const std::string& uuid, int count,
                               const std::string& dragonUuid, bool replace)
    : CommandBase(key), m_dragonUuid(dragonUuid)
{
    LOG_INFO("replace = %s", replace ? "true" : "false");
    putParam("uuid", uuid);
    putParam("num", count);
    putParam("replace", replace);
    if (!uuid.empty())
        putParam("dragon_uuid", dragonUuid);
}

bool ToolUseCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ToolController::getInstance()->retUseTool(paramsOf(reply), m_dragonUuid);
    return true;
}

ToolBuyCommand::ToolBuyCommand(const std::string& key, int itemId, int count, bool quiet, int batch,
                               VoidCallback* onDone)
    : CommandBase(key), m_itemId(itemId), m_count(count), m_quiet(quiet), m_onDone(onDone)
{
    putParam("itemId", std::to_string(itemId));
    putParam("num", count);
    if (batch > 0)
        putParam("batch", batch);
}

bool ToolBuyCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    auto* tools = ToolController::getInstance();
    if (getCommand() == "crystal.buy")
        tools->retBuyLongJingEquip(paramsOf(reply), m_quiet, m_count, m_onDone);
    else
        tools->retBuyTool(paramsOf(reply), m_quiet, m_count, m_onDone);
    tools->endPurchase(m_itemId);
    return true;
}

ToolHotBuyCommand::ToolHotBuyCommand(int itemId, int count, int price, VoidCallback* onDone)
    : CommandBase("hot.item.buy"), m_itemId(itemId), m_onDone(onDone)
{
    putParam("itemId", std::to_string(itemId));
    putParam("num", count);
    putParam("price", price);
}

bool ToolHotBuyCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ToolController::getInstance()->retBuyTool(paramsOf(reply), false, 1, m_onDone);
    ToolController::getInstance()->endPurchase(m_itemId);
    return true;
}

ToolHotGetCommand::ToolHotGetCommand() : CommandBase("hot.item.get") {}

bool ToolHotGetCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ToolController::getInstance()->retHotItems(paramsOf(reply));
    return takeReply(reply, noNotice);
}
