/*
 * Brings a known march up to date when its collecting speed changes, then tells the march queue
 * about it.
 */
#include "Net/push/ResourceSpeedPush.h"

#include "Net/push/PushBase.h"
#include "controller/QueueController.h"
#include "controller/WorldController.h"
#include "engine/base/ValueDict.h"

void ResourceSpeedPush::handleResponse(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    const std::string uuid = params->getText("uuid");
    auto& marches = WorldController::getInstance()->marchInfo;
    const auto march = marches.find(uuid);
    // A march that isn't in the list is ignored; find() adds no empty record for it, as operator[]
    // would.
    if (march == marches.end())
        return;
    march->second.load = params->getInt("q");
    march->second.speed = static_cast<float>(params->getDouble("spd"));
    march->second.digStartTime = params->getDouble("sdt");
    march->second.collected = params->getInt("collected");
    march->second.changeCollectSpdTime = params->getDouble("changeCollectSpdTime");
    // Gets only the uuid, so the march must hold its new values by now.
    QueueController::getInstance()->addMarchQueueInfo(uuid);
}
