#include "Net/command/ItemCommands.h"

#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/base/Log.h"

ToolUseCommand::ToolUseCommand(const std::string& key, const std::string& uuid, int count,
                               const std::string& dragonUuid, bool replace)
    : CommandBase(key, {.error = ignored}), m_dragonUuid(dragonUuid)
{
    LOG_INFO("replace = %s", replace ? "true" : "false");
    putParam("uuid", uuid);
    putParam("num", count);
    putParam("replace", replace);
    if (!uuid.empty())
        putParam("dragon_uuid", dragonUuid);
}

void ToolUseCommand::take(ValueDict* params)
{
    ToolController::getInstance()->retUseTool(params, m_dragonUuid);
}

ToolBuyCommand::ToolBuyCommand(const std::string& key, int itemId, int count, bool quiet, int batch,
                               VoidCallback* onDone)
    : CommandBase(key, {.error = ignored}), m_itemId(itemId), m_count(count), m_quiet(quiet), m_onDone(onDone)
{
    putParam("itemId", std::to_string(itemId));
    putParam("num", count);
    if (batch > 0)
        putParam("batch", batch);
}

void ToolBuyCommand::take(ValueDict* params)
{
    auto* tools = ToolController::getInstance();
    if (getCommand() == "crystal.buy")
        tools->retBuyLongJingEquip(params, m_quiet, m_count, m_onDone);
    else
        tools->retBuyTool(params, m_quiet, m_count, m_onDone);
    tools->endPurchase(m_itemId);
}

ToolHotBuyCommand::ToolHotBuyCommand(int itemId, int count, int price, VoidCallback* onDone)
    : CommandBase("hot.item.buy", {.error = ignored}), m_itemId(itemId), m_onDone(onDone)
{
    putParam("itemId", std::to_string(itemId));
    putParam("num", count);
    putParam("price", price);
}

void ToolHotBuyCommand::take(ValueDict* params)
{
    ToolController::getInstance()->retBuyTool(params, false, 1, m_onDone);
    ToolController::getInstance()->endPurchase(m_itemId);
}

ToolHotGetCommand::ToolHotGetCommand() : CommandBase("hot.item.get", silent) {}

bool ToolHotGetCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ToolController::getInstance()->retHotItems(paramsOf(reply));
    return CommandBase::handleRecieve(reply);
}
