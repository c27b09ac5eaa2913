/*
 * Sends the workshop's requests to make, cancel and collect materials and to add a place, and
 * takes their replies. The request functions return true at once; whether the server agreed shows
 * only in the reply functions, which all pass the reply through showsRefusal first. Accepted jobs
 * go to QueueController and collected items to the stock, before the notices that tell the
 * workshop.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/Refusal.h"
#include "Net/command/MaterialCommands.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"

// The workshop's materials. The jobs themselves are the queue's.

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
    ValueDict* queue = showsRefusal(params) ? nullptr : params->getDict("queue");
    if (queue)
        QueueController::getInstance()->addQueueInfo(queue, 0);
    post(makeToolEnd); // after a refusal, too: the workshop waits for it
}

void ToolController::endCancelMakeTool(ValueDict* params)
{
    if (showsRefusal(params))
        return;
    // Here the reply itself is the queue's record, not a holder of one under "queue".
    QueueController::getInstance()->addQueueInfo(params, 0);
    post(makeToolEnd);
}

/** The workshop may have been closed: it only shows what has been paid for. */
void ToolController::endAddMakeToolQueue(ValueDict* params)
{
    if (showsRefusal(params))
        return;
    params->read("materialBackup", player().materialBackup);
    params->read("gold", player().gold);
    ResourceInfo& stock = GlobalData::shared()->resourceInfo;
    // Gold comes as the new balance, but these four come as the cost: a "wood" of 500 turns 2000
    // into 1500.
    stock.wood -= params->getInt("wood");
    stock.stone -= params->getInt("stone");
    stock.iron -= params->getInt("iron");
    stock.food -= params->getInt("food");
    post(ResourceInfo::resourcesUpdate);
    post(workshopPlaceAdded, params);
}

void ToolController::retGetMakeTool(ValueDict* params)
{
    if (showsRefusal(params))
        return;
    if (ValueDict* made = params->getDict("add"))
    {
        const int itemId = made->getInt("itemId");
        // Comes before the flying item and the hint, so the stock is already right when they
        // appear.
        pushAddTool(made);
        flyToolReward(itemId);
        CCCommonUtils::flyHint("", "",
                               localText("102381", {CCCommonUtils::getNameById(std::to_string(itemId))}), 3,
                               0, false, 0.2f);
        ValueDict* next = params->getDict("queue");
        // Only a job with a time above 0 goes on. The queue has to know it before workshopGoesOn
        // is posted, as listeners may look it up there.
        if (next && next->getDouble("updateTime") > 0)
        {
            QueueController::getInstance()->addQueueInfo(next, 0);
            post(workshopGoesOn);
        }
    }
    // Also reached when the reply has no "add", so the workshop learns that the request is over.
    post(makeToolEnd);
}
