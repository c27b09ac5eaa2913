/*
 * Builds the requests for using and buying items and leaves the replies to `ToolController`. What
 * the controller needs besides the reply, such as the item's id, the count or the callback, is
 * kept in the command from its construction until the answer comes.
 */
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
    // The dragon is sent only together with an item's uuid, but `m_dragonUuid` is kept for
    // `retUseTool` in both cases.
    if (!uuid.empty())
        putParam("dragon_uuid", dragonUuid);
}

void ToolUseCommand::takeAnswer(ValueDict* params)
{
    ToolController::getInstance()->retUseTool(params, m_dragonUuid);
}

ToolBuyCommand::ToolBuyCommand(const std::string& key, int itemId, int count, bool quiet, int batch,
                               VoidCallback* onDone)
    : CommandBase(key), m_itemId(itemId), m_count(count), m_quiet(quiet), m_onDone(onDone)
{
    putParam("itemId", std::to_string(itemId));
    putParam("num", count);
    // A batch of 0 or less means none, and the key is left out.
    if (batch > 0)
        putParam("batch", batch);
}

void ToolBuyCommand::takeAnswer(ValueDict* params)
{
    auto* tools = ToolController::getInstance();
    // The key given to the constructor decides again here: "crystal.buy" has its own handler, and
    // any other key counts as a normal purchase. `endPurchase` follows in both cases.
    if (getCommand() == "crystal.buy")
        tools->retBuyLongJingEquip(params, m_quiet, m_count, m_onDone);
    else
        tools->retBuyTool(params, m_quiet, m_count, m_onDone);
    tools->endPurchase(m_itemId);
}

ToolHotBuyCommand::ToolHotBuyCommand(int itemId, int count, int price, VoidCallback* onDone)
    : CommandBase("hot.item.buy"), m_itemId(itemId), m_onDone(onDone)
{
    putParam("itemId", std::to_string(itemId));
    putParam("num", count);
    putParam("price", price);
}

void ToolHotBuyCommand::takeAnswer(ValueDict* params)
{
    ToolController::getInstance()->retBuyTool(params, false, 1, m_onDone);
    ToolController::getInstance()->endPurchase(m_itemId);
}

ToolHotGetCommand::ToolHotGetCommand() : CommandBase("hot.item.get", silent) {}

void ToolHotGetCommand::takeAnswer(ValueDict* params)
{
    ToolController::getInstance()->retHotItems(params);
    CommandBase::takeAnswer(params);
}
