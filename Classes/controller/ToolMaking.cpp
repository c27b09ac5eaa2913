#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/command/MaterialCommands.h"
#include "Net/command/QueueCommands.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/base/Log.h"

// The workshop's materials. The jobs themselves are the queue's.

/** Tells the player why the server has refused. */
static bool isRefused(const ValueDict* params)
{
    if (!params->has("errorCode"))
        return false;
    CCCommonUtils::flyText(localText(params->getText("errorCode")), {255, 0, 0});
    return true;
}

bool ToolController::sortMakeTool(int a, int b)
{
    auto* tools = getInstance();
    return tools->getToolInfoById(a).make[0] > tools->getToolInfoById(b).make[0];
}

// Requests

bool ToolController::startMakeTool(int itemId)
{
    (new ToolCreateCommand(itemId))->sendAndRelease();
    return true;
}

bool ToolController::cancelMakeTool(int index)
{
    (new ToolQueueCancelCommand(index))->sendAndRelease();
    return true;
}

bool ToolController::addMakeToolQueue(int num)
{
    (new ToolQueueAddCommand(num))->sendAndRelease();
    return true;
}

bool ToolController::getMakeTool(const std::string& queueUuid)
{
    (new ToolHavestCommand(queueUuid))->sendAndRelease();
    return true;
}

// Replies

void ToolController::retMakeTool(ValueDict* params)
{
    LOG_INFO("start create tool!");
    if (isRefused(params))
        return;
    if (ValueDict* queue = params->getDict("queue"))
        QueueController::getInstance()->addQueueInfo(queue, 0);
    post(makeToolEnd);
}

void ToolController::endCancelMakeTool(ValueDict* params)
{
    if (isRefused(params))
        return;
    QueueController::getInstance()->addQueueInfo(params, 0);
    post(makeToolEnd);
}

void ToolController::endAddMakeToolQueue(ValueDict* params)
{
    if (isRefused(params))
        return;
    m_knownPlaces = params->getInt("materialBackup");
    post(workshopPlaceAdded, params);
}

void ToolController::retGetMakeTool(ValueDict* params)
{
    if (isRefused(params))
        return;
    if (ValueDict* made = params->getDict("add"))
    {
        const int itemId = made->getInt("itemId");
        m_lastCollected = {itemId, made->getInt("count")};
        pushAddTool(made);
        flyToolReward(itemId);
        CCCommonUtils::flyHint("", "",
                               localText("102381", {CCCommonUtils::getNameById(std::to_string(itemId))}), 3,
                               0, false, 0.2f);
        ValueDict* next = params->getDict("queue");
        if (next && next->getDouble("updateTime") > 0)
        {
            QueueController::getInstance()->addQueueInfo(next, 0);
            post(workshopGoesOn);
        }
    }
    post(makeToolEnd);
}

// Replies that come late or twice

/** Each collection adds to the stock: the same total once more is the same reply. */
bool ToolController::isCollected(const ValueDict* params)
{
    const ValueDict* made = params->getDict("add");
    if (params->has("errorCode") || !made)
        return false;
    const auto tool = m_toolInfos.find(made->getInt("itemId"));
    return tool != m_toolInfos.end() && tool->second.getCNT() == made->getInt("count") &&
           m_lastCollected == std::pair(tool->first, tool->second.getCNT());
}

/** Each purchase adds a place. What it has cost is taken off once. */
bool ToolController::isPlaceKnown(const ValueDict* params) const
{
    const int places = params->getInt("materialBackup");
    return !params->has("errorCode") && places > 0 && places == m_knownPlaces;
}

void ToolController::takeLateMaking(const std::string& command, ValueDict* params)
{
    if (command == "tool.queue.buy")
    {
        if (!isPlaceKnown(params))
            endAddMakeToolQueue(params);
    }
    else if (command != "havest.tool")
        (new QueueRefreshCommand)->sendAndRelease(); // the jobs may have changed since
    else if (!isCollected(params))
    {
        if (const CCSafeObject<MaterialCollection> returned = m_returnedMaterial)
            returned->end();
        m_returnedMaterial = nullptr;
        retGetMakeTool(params);
    }
}
