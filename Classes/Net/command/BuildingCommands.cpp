/*
 * Sends the requests about buildings in the city and the dragon valley and passes the answers on.
 * Constructors fill in the parameters; takeAnswer then picks a controller by the command's name,
 * because one class serves several requests. The build key that a constructor keeps links the
 * answer, or its absence, to the right building. Upgrades, creations and demolitions must end in
 * an end call or in endRequest, whichever way the request goes. The two tap commands read the
 * stamina left from the answer before they look for an error.
 */
#include "Net/command/BuildingCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/DragonBuildingController.h"
#include "controller/FunBuildController.h"
#include "controller/GCMRewardController.h"
#include "controller/QueueController.h"
#include "controller/RewardController.h"
#include "controller/SceneController.h"
#include "controller/SpeedUpControl.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/base/ValueArray.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "scene/cropscene/ImperialScene.h"

#include <algorithm>

namespace
{
FunBuildController* city()
{
    return FunBuildController::getInstance();
}

/** In the city or in the dragon valley, or null. */
FunBuildInfo* recordOf(int buildKey)
{
    // The city is searched first, so the valley is asked only about keys that the city does not
    // know.
    FunBuildInfo* building = city()->getFunbuildById_2(buildKey);
    return building ? building : DragonBuildingController::findBuilding(buildKey);
}

// The building's refreshTime, or 0 when neither place knows the key.
double storedSince(int buildKey)
{
    const FunBuildInfo* building = recordOf(buildKey);
    return building ? building->refreshTime : 0;
}

/** While the city is shown. */
void flyOverBuilding(const ValueDict* params, const std::string& text)
{
    if (ImperialScene* scene = SceneController::getInstance()->getImperialScene())
        scene->onFlyClickTxt(params->getInt("buildid"), text);
}

// Copies "tili" from an answer into the stamina that WorldController holds for the whole game.
void takeStamina(const ValueDict* params)
{
    params->read("tili", WorldController::getInstance()->currentStamina);
}

// The error code by which both tap commands recognise that the stamina has run out.
constexpr const char* noStamina = "E100119";
} // namespace

void FunBuildAllCommand::takeAnswer(ValueDict* params)
{
    city()->retSetData(params);
}

// The refreshTime is read here, at construction, so the command has to be created before a harvest
// moves that time forward; otherwise refillStore would have nothing earlier to go back to.
FunBuildCommand::FunBuildCommand(const std::string& uuid, const std::string& command, int goldMode,
                                 int upStar, int buildKey)
    : CommandBase(command), m_goldMode(goldMode), m_buildKey(buildKey), m_storedSince(storedSince(buildKey))
{
    putParam("uuid", uuid);
    putParam("gold", goldMode);
    putParam("upStar", upStar);
}

void FunBuildCommand::takeAnswer(ValueDict* params)
{
    const std::string& key = getCommand();
    auto* valley = DragonBuildingController::getInstance();
    // The ending covers "build.collect", "dFood.collect" and "dGold.collect". The store is put
    // back before the branches below run, so they already see the restored building.
    if (key.ends_with(".collect") && params->has("errorCode"))
        refillStore();
    // Only "build.collect" tests for an error on this side. The other branches hand the whole
    // answer, refusal included, to their controller.
    if (key == "build.collect")
        collected(params);
    else if (key == "d.build.upgrade")
        valley->endUpFunBuild(params, m_goldMode, m_buildKey);
    else if (key == "dFood.collect" || key == "dGold.collect")
        valley->endGetFunBuildProduct(params);
    else if (key == "build.ccd")
        city()->retCostCD(params);
    else if (key == "build.upgrade")
        city()->endUpFunBuild(params, m_goldMode, m_buildKey);
    else if (key == "build.destroy")
        city()->endDestroyBuild(params, m_buildKey);
}

// Without an answer no end call comes from takeAnswer, so the request is closed here, in the
// controller that has the building. Harvests and "build.ccd" have no request to close here.
void FunBuildCommand::handleNoReply()
{
    if (getCommand() == "build.upgrade" || getCommand() == "build.destroy")
        city()->endRequest(m_buildKey);
    else if (getCommand() == "d.build.upgrade")
        DragonBuildingController::getInstance()->endRequest(m_buildKey);
    CommandBase::handleNoReply();
}

/** A refused harvest is still there. */
void FunBuildCommand::refillStore() const
{
    // The earlier time wins. If refreshTime was 1000 when asked and the harvest set it to 1600,
    // min(1600, 1000) brings back 1000 and the output since then counts again. A time that is
    // already earlier, such as 900, stays.
    if (FunBuildInfo* building = recordOf(m_buildKey))
        building->refreshTime = std::min(building->refreshTime, m_storedSince);
}

void FunBuildCommand::collected(ValueDict* params) const
{
    if (params->has("errorCode"))
    {
        showError(params->getText("errorCode"));
        return;
    }
    // The harvest itself is booked first; a "reward" is an extra that many not be in the answer,
    // and it is both shown flying and credited.
    city()->endGetFunBuildProduct(params, m_buildKey);
    if (ValueArray* reward = params->getArray("reward"))
    {
        auto* flying = GCMRewardController::getInstance();
        flying->flyToolReward(flying->getFlyArr(reward));
        RewardController::getInstance()->retReward(reward, true);
    }
}

// A new building has no uuid yet, so its key is worked out from the item and the position. The end
// calls use the same key, which must therefore match the one the sender used.
FunBuildCreate::FunBuildCreate(int itemId, int pos, const std::string& command, int goldMode)
    : CommandBase(command), m_goldMode(goldMode), m_buildKey(FunBuildController::getBuildKey(itemId, pos))
{
    putParam("itemId", std::to_string(itemId));
    putParam("pos", pos);
    putParam("gold", goldMode);
}

void FunBuildCreate::takeAnswer(ValueDict* params)
{
    // Every command other than "build.create" is treated as one for the valley, here and in
    // handleNoReply.
    const bool isCity = getCommand() == "build.create";
    if (isCity)
        city()->endOpenFunBuild(params, m_goldMode, m_buildKey);
    else
        DragonBuildingController::getInstance()->endOpenFunBuild(params, m_goldMode, m_buildKey);
    // Comes after endOpenFunBuild, so the building is dealt with before the queues are set up from
    // the same answer.
    QueueController::getInstance()->initQueueData(params);
    if (isCity)
        CCCommonUtils::initEffect(params);
}

// Closes the pending request under the same key and in the same controller that takeAnswer would
// have used.
void FunBuildCreate::handleNoReply()
{
    if (getCommand() == "build.create")
        city()->endRequest(m_buildKey);
    else
        DragonBuildingController::getInstance()->endRequest(m_buildKey);
    CommandBase::handleNoReply();
}

SpeedUpCommand::SpeedUpCommand(const std::string& queueUuid, const std::string& uuid,
                               const std::string& buildId)
    : CommandBase("building.click")
{
    putParam("qUuid", queueUuid);
    putParam("uuid", uuid);
    putParam("buildid", buildId);
}

void SpeedUpCommand::takeAnswer(ValueDict* params)
{
    // Queue and stamina are updated before the error test, so a refusal that carries new values
    // still brings them up to date.
    QueueController::getInstance()->speedUpQueue(params);
    takeStamina(params);
    if (params->has("errorCode"))
    {
        if (params->getText("errorCode") == noStamina)
        {
            // Overrides whatever takeStamina has just read: after this refusal the game counts
            // with no stamina, and the player is offered a way to refill it.
            WorldController::getInstance()->currentStamina = 0;
            SpeedUpControl::getInstance()->checkPopUseEnery();
        }
        return;
    }
    const int qid = QueueController::qidOf(params);
    // The text flies only if the tap had an effect and the queue is still in the map after
    // speedUpQueue. The division drops the remainder: a value of 2500 shows "2", and 999 shows
    // "0".
    if (params->getInt("power") > 0 && GlobalData::shared()->queueMap.contains(qid))
        flyOverBuilding(params, std::to_string(params->getInt("value") / 1000));
}

ClickResBuildCommand::ClickResBuildCommand(const std::string& uuid, const std::string& buildId)
    : CommandBase("res.building.click")
{
    putParam("uuid", uuid);
    putParam("buildid", buildId);
}

void ClickResBuildCommand::takeAnswer(ValueDict* params)
{
    // As in SpeedUpCommand, the stamina is taken before the error test, but a refusal does not set
    // it to 0 here.
    takeStamina(params);
    if (params->has("errorCode"))
    {
        if (params->getText("errorCode") == noStamina)
            SpeedUpControl::getInstance()->checkPopUseEnery();
        return;
    }
    // A tap without power brought nothing: no text flies and the resources stay as they are.
    if (params->getInt("power") <= 0)
        return;
    const int value = params->getInt("value");
    flyOverBuilding(params, std::to_string(value) + ' ');
    SceneController::getInstance()->onFlyOutPut(params->getInt("buildid"), value, -3);
    // The new totals come from the answer; the value above serves only the display.
    GlobalData::shared()->resourceInfo.setResourceData(params);
    city()->updateHavestPush(0);
}

// An empty goods string stands for gold and is left out of the request, so the server can tell the
// two ways of paying apart by the missing parameter.
BuildingAddOutPutCommand::BuildingAddOutPutCommand(const std::string& uuid, int buildKey,
                                                   const std::string& goods)
    : CommandBase("building.addOutPut", {.error = codeDialog, .success = withParams}), m_buildKey(buildKey),
      m_goods(goods)
{
    putParam("uuid", uuid);
    if (!goods.empty())
        putParam("goods", goods);
}

// Replaces the boost shown in advance by the server's end time. The building may be gone by now,
// so it is looked up again by key instead of being kept as a pointer.
void BuildingAddOutPutCommand::take(ValueDict* params)
{
    if (FunBuildInfo* building = city()->getFunbuildById_2(m_buildKey))
        readWorldTime(params, "effectTime", building->effectTime);
    // The notice depends on read returning true; a boost paid with an item need not touch the
    // gold.
    if (params->read("gold", player().gold))
        post(ResourceInfo::resourcesUpdate);
    post(FunBuildController::showEffect, m_buildKey);
}

// Lets the base class deal with the code first, then takes back both things done in advance: the
// boost and the item.
void BuildingAddOutPutCommand::refuse(const std::string& code, ValueDict* params)
{
    CommandBase::refuse(code, params);
    if (FunBuildInfo* building = city()->getFunbuildById_2(m_buildKey))
        building->effectTime = 0;
    giveItemBack();
}

/** The boost that is shown in advance keeps its button away. */
void BuildingAddOutPutCommand::handleNoReply()
{
    // Only the boost is undone. The item is given back in refuse alone, where the server has
    // answered.
    if (FunBuildInfo* building = city()->getFunbuildById_2(m_buildKey))
        building->effectTime = 0;
    CommandBase::handleNoReply();
}

// Adds one to the item with the uuid that was sent; for gold there is nothing to return. The map
// is keyed by another id, hence the search through all items.
void BuildingAddOutPutCommand::giveItemBack() const
{
    if (m_goods.empty())
        return;
    for (auto& [id, item] : ToolController::getInstance()->m_toolInfos)
        if (item.uuid == m_goods)
            item.setCNT(item.getCNT() + 1);
    post(ToolController::refreshToolData);
}
