#include "Net/command/BuildingCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "controller/DragonBuildingController.h"
#include "controller/FunBuildController.h"
#include "controller/GCMRewardController.h"
#include "controller/QueueController.h"
#include "controller/RewardController.h"
#include "controller/SceneController.h"
#include "controller/SpeedUpControl.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "scene/cropscene/ImperialScene.h"

#include <algorithm>
#include <cstdlib>

namespace
{
FunBuildController* city()
{
    return FunBuildController::getInstance();
}

/** What a reply tells of the building that is worked on. */
const ValueDict* buildingOf(const ValueDict* params)
{
    const ValueDict* queued = params->getDict("itemObj");
    return queued ? queued : params;
}

/** Whether a reply to the work on a building can be meant for this one: a late one may come to another's. */
bool isAbout(const ValueDict* params, int buildKey)
{
    const ValueDict* building = buildingOf(params);
    return !building->has("itemId") ||
           FunBuildController::getBuildKey(building->getInt("itemId"), building->getInt("pos")) == buildKey;
}

/** The second copy of an earlier reply brings a level that the building had already. */
bool isRepeated(const ValueDict* params, int level)
{
    const ValueDict* building = buildingOf(params);
    return building->has("level") && building->getInt("level") <= level;
}

int levelOf(int buildKey)
{
    const FunBuildInfo* building = city()->getFunbuildById_2(buildKey);
    return building ? building->level : 0;
}

/** While the city is shown. */
void flyOverBuilding(const ValueDict* params, const std::string& text)
{
    if (ImperialScene* scene = SceneController::getInstance()->getImperialScene())
        scene->onFlyClickTxt(params->getInt("buildid"), text);
}

void takeStamina(const ValueDict* params)
{
    params->read("tili", WorldController::getInstance()->currentStamina);
}

constexpr const char* noStamina = "E100119";
} // namespace

bool FunBuildAllCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    city()->retSetData(paramsOf(reply));
    return true;
}

FunBuildCommand::FunBuildCommand(const std::string& uuid, const std::string& command, int goldMode,
                                 int upStar, int buildKey)
    : CityCommand(command), m_goldMode(goldMode), m_buildKey(buildKey), m_level(levelOf(buildKey))
{
    putParam("uuid", uuid);
    putParam("gold", goldMode);
    putParam("upStar", upStar);
}

bool FunBuildCommand::take(ValueDict* params)
{
    const std::string& key = getCommand();
    auto* valley = DragonBuildingController::getInstance();
    if (key == "build.collect")
        collected(params);
    else if (key == "d.build.upgrade")
        valley->endUpFunBuild(params, m_goldMode);
    else if (key == "dFood.collect" || key == "dGold.collect")
        valley->endGetFunBuildProduct(params);
    else if (key == "build.ccd")
        city()->retCostCD(params);
    else if (m_buildKey != 0 && !isAbout(params, m_buildKey))
        return false;
    else if (key == "build.upgrade" && isRepeated(params, m_level))
        return false;
    else if (key == "build.upgrade")
        city()->endUpFunBuild(params, m_goldMode, m_buildKey);
    else if (key == "build.destroy")
        city()->endDestroyBuild(params, m_buildKey);
    return true;
}

void FunBuildCommand::giveUp()
{
    if (m_buildKey == 0)
        return;
    if (getCommand() != "build.collect")
        return city()->doubt(m_buildKey);
    city()->undoCollect(m_buildKey);
    city()->refreshFromServer(m_buildKey);
}

void FunBuildCommand::collected(ValueDict* params) const
{
    if (params->has("errorCode"))
    {
        showError(params->getText("errorCode"));
        city()->undoCollect(m_buildKey);
        return;
    }
    city()->endGetFunBuildProduct(params, m_buildKey);
    if (ValueArray* reward = params->getArray("reward"))
    {
        auto* flying = GCMRewardController::getInstance();
        flying->flyToolReward(flying->getFlyArr(reward));
        RewardController::getInstance()->retReward(reward, true);
    }
}

FunBuildCreate::FunBuildCreate(int itemId, int pos, const std::string& command, int goldMode)
    : CityCommand(command), m_goldMode(goldMode), m_buildKey(FunBuildController::getBuildKey(itemId, pos))
{
    putParam("itemId", std::to_string(itemId));
    putParam("pos", pos);
    putParam("gold", goldMode);
}

bool FunBuildCreate::take(ValueDict* params)
{
    if (!isAbout(params, m_buildKey))
        return false;
    const bool isCity = getCommand() == "build.create";
    if (isCity)
        city()->endOpenFunBuild(params, m_goldMode, m_buildKey);
    else
        DragonBuildingController::getInstance()->endOpenFunBuild(params, m_goldMode);
    QueueController::getInstance()->initQueueData(params);
    if (isCity)
        CCCommonUtils::initEffect(params);
    return true;
}

void FunBuildCreate::giveUp()
{
    if (getCommand() == "build.create")
        city()->doubt(m_buildKey);
}

SpeedUpCommand::SpeedUpCommand(const std::string& queueUuid, const std::string& uuid,
                               const std::string& buildId)
    : CityCommand("building.click"), m_buildKey(atoi(buildId.c_str()))
{
    putParam("qUuid", queueUuid);
    putParam("uuid", uuid);
    putParam("buildid", buildId);
}

bool SpeedUpCommand::take(ValueDict* params)
{
    QueueController::getInstance()->speedUpQueue(params);
    takeStamina(params);
    if (params->has("errorCode"))
    {
        if (params->getText("errorCode") == noStamina)
        {
            WorldController::getInstance()->currentStamina = 0;
            SpeedUpControl::getInstance()->checkPopUseEnery();
        }
        return true;
    }
    const int qid = params->getInt("qid") + QueueController::getQID(params->getInt("type"));
    if (params->getInt("power") > 0 && GlobalData::shared()->queueMap.contains(qid))
        flyOverBuilding(params, std::to_string(params->getInt("value") / 1000));
    return true;
}

bool SpeedUpCommand::takeLate(ValueDict* params)
{
    // The queue may have another job by now.
    const int qid = params->getInt("qid") + QueueController::getQID(params->getInt("type"));
    return QueueController::getInstance()->getQueueQidByKey(std::to_string(m_buildKey)) == qid &&
           take(params);
}

ClickResBuildCommand::ClickResBuildCommand(const std::string& uuid, const std::string& buildId)
    : CityCommand("res.building.click")
{
    putParam("uuid", uuid);
    putParam("buildid", buildId);
}

bool ClickResBuildCommand::take(ValueDict* params)
{
    takeStamina(params);
    if (params->has("errorCode"))
    {
        if (params->getText("errorCode") == noStamina)
            SpeedUpControl::getInstance()->checkPopUseEnery();
        return true;
    }
    if (params->getInt("power") <= 0)
        return true;
    const int value = params->getInt("value");
    flyOverBuilding(params, std::to_string(value) + ' ');
    SceneController::getInstance()->onFlyOutPut(params->getInt("buildid"), value, -3);
    GlobalData::shared()->resourceInfo.setResourceData(params);
    city()->updateHavestPush(0);
    return true;
}

BuildingAddOutPutCommand::BuildingAddOutPutCommand(const std::string& uuid, int buildKey,
                                                   const std::string& goods)
    : CityCommand("building.addOutPut"), m_buildKey(buildKey), m_goods(goods)
{
    putParam("uuid", uuid);
    if (!goods.empty())
        putParam("goods", goods);
}

bool BuildingAddOutPutCommand::take(ValueDict* params)
{
    FunBuildInfo* building = city()->getFunbuildById_2(m_buildKey);
    const std::string code = params->getText("errorCode");
    if (!code.empty())
    {
        CCCommonUtils::flyText(code);
        if (building)
            building->effectTime = 0;
        changeItemCount(1);
        return true;
    }
    if (building)
        readWorldTime(params, "effectTime", building->effectTime);
    if (params->read("gold", GlobalData::shared()->playerInfo.gold))
        post(ResourceInfo::resourcesUpdate);
    post(FunBuildController::showEffect, BoxedInt::create(m_buildKey));
    callSuccess(NetResult::createWithSuccess(params));
    return true;
}

void BuildingAddOutPutCommand::giveUp()
{
    changeItemCount(1);
    city()->refreshFromServer(m_buildKey);
}

bool BuildingAddOutPutCommand::takeLate(ValueDict* params)
{
    changeItemCount(-1);
    return take(params);
}

void BuildingAddOutPutCommand::changeItemCount(int by) const
{
    if (m_goods.empty())
        return;
    for (auto& [id, item] : ToolController::getInstance()->m_toolInfos)
        if (item.uuid == m_goods)
            item.setCNT(std::max(item.getCNT() + by, 0));
    post(ToolController::refreshToolData);
}
