/*
 * Keeps what the server says about awards, costs and matched players, and sends out the dragons
 * that steal from or support those players. Replies overwrite the stored fields or lists first and
 * post their notices afterwards, so that listeners find the new values. handleDragonAction checks
 * the price set by the chosen player, sends the march and then drops both player lists, which have
 * to be filled again before the next choice. handleResponse books the gains and losses that the
 * server reports.
 */
#include "controller/DragonTurntableController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Ext/ResourcePicture.h"
#include "Net/command/WorldMarchCommand.h"
#include "Net/push/PushBase.h"
#include "controller/ArmyController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/PortActController.h"
#include "controller/RewardKinds.h"
#include "controller/TrainDragonController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"

#include <algorithm>

namespace
{
OnlyOne<DragonTurntableController> instance;

/** What dragons carry. */
struct Load
{
    std::string_view name;
    // A member pointer lets one table serve both changeResource, which writes the amount, and
    // canAfford, which compares it.
    int ResourceInfo::*amount;
};

constexpr Load loads[] = {
    {"WOOD", &ResourceInfo::wood},
    {"FOOD", &ResourceInfo::food},
    {"IRON", &ResourceInfo::iron},
    {"STONE", &ResourceInfo::stone},
};

const Load* findLoad(std::string_view name)
{
    // Names match in exact case; any other one gives null, which the callers treat as no resource.
    const Load* load = std::ranges::find(loads, name, &Load::name);
    return load == std::end(loads) ? nullptr : load;
}

void changeResource(const std::string& name, int amount)
{
    if (const Load* load = findLoad(name))
        GlobalData::shared()->resourceInfo.*load->amount += amount;
    // Posted for an unknown name too, when nothing has changed.
    post(ResourceInfo::resourcesUpdate);
}

void changeSoldiers(const std::string& armyId, int amount)
{
    GlobalData* global = GlobalData::shared();
    // find rather than [], which would add an empty army for an unknown armyId.
    if (const auto found = global->armyMap.find(armyId); found != global->armyMap.end())
    {
        ArmyInfo& soldiers = found->second;
        soldiers.free += amount;
        if (const float power = soldiers.power * amount; power > 0)
            global->playerInfo.armyPower += integerOf(power);
    }
    post(ArmyController::armyNumChange);
    post(ArmyController::updateArmyData);
}

int changeOf(const ValueDict* params)
{
    constexpr int theft = 1; // the victim may lose less than the thief gets
    if (params->getBool("add"))
        return params->getInt("num");
    // With num 100 and num_dec 80, a theft gives -80 and any other loss -100.
    return -params->getInt(params->getInt("opType") == theft ? "num_dec" : "num");
}

void replaceUsers(DragonTurntableController::MatchedUsers& users, const ValueArray* players)
{
    users.clear();
    for (const ValueDict* player : recordsOf(players))
        users.emplace_back(MatchedUserInfo::create())->update(player);
    post(DragonTurntableController::updateMatchedUsers);
}

/** Tells the player when he cannot. */
bool canAfford(const MatchedUserInfo* target)
{
    // No target, or one whose rType is not in the table, costs nothing here and passes. Against a
    // price of 500 WOOD, a stock of 500 passes and 499 does not.
    const Load* load = target ? findLoad(target->rType) : nullptr;
    if (!load || GlobalData::shared()->resourceInfo.*load->amount >= integerOf(target->num))
        return true;
    CCCommonUtils::flyHint(resourcePicture(load->name), "", localText("102197"));
    return false;
}

void sendDragon(const std::string& uuid, int pointId, MarchMethodType method)
{
    TrainDragonController* dragons = TrainDragonController::getInstance();
    if (!dragons->m_dragonMap.contains(uuid))
        return;
    dragons->select(uuid); // a march takes the selected dragon along
    auto* march = new WorldMarchCommand(pointId, method, "");
    // Only with the world map open is there a receiver for the answer.
    if (WorldMapView* map = WorldMapView::instance())
        march->setCallback(ObjectCallback::create(map, &WorldMapView::onMarchCallback));
    march->sendAndRelease();
    // Deselected again, so that a later march does not take the dragon along.
    dragons->select("");
}
} // namespace

DragonTurntableController* DragonTurntableController::getInstance()
{
    return instance.get([] { return new DragonTurntableController; });
}

void DragonTurntableController::purgeData()
{
    instance.end();
}

void DragonTurntableController::initTurntableBaseInfo(ValueDict* info, int goldSpent, int staminaSpent)
{
    // Without info the costs are not taken off either.
    if (!info)
        return;
    info->read("rest_free_time", m_restFreeTime);
    info->read("stamina", m_stamina);
    info->read("gold_cost", m_goldCost);
    // The flag also stays up from an earlier call, so getLastReward is posted again until
    // handleDragonAction lowers it.
    if (info->read("last_award", m_lastAward))
        m_hasLastAward = true;
    info->read("defenceNum", m_defenceNum);
    info->read("maxDefenceNum", m_maxDefenceNum);

    player().gold -= goldSpent;
    post(ResourceInfo::resourcesUpdate);
    WorldController::getInstance()->currentStamina -= staminaSpent;
    post(updateUserInfo);
    post(refreshCostInfo);
    if (m_hasLastAward)
        post(getLastReward);
}

void DragonTurntableController::setCurTurntableAward(int slot)
{
    m_curAward = slot;
    m_isAwardPending = true;
}

void DragonTurntableController::initStealUserInfo(ValueArray* players, int /*kind*/,
                                                  const std::string& /*dragonUuid*/)
{
    replaceUsers(m_stealUsers, players);
}

void DragonTurntableController::initSupportUserInfo(ValueArray* players, int /*kind*/,
                                                    const std::string& /*dragonUuid*/)
{
    replaceUsers(m_supportUsers, players);
}

void DragonTurntableController::initDefendInfo(int count)
{
    m_defenceNum = count;
    post(updateUserInfo);
}

void DragonTurntableController::initAwardInfo(ValueArray* awards)
{
    if (!awards)
        return;
    // First, as what flies is the new count less the one that the bag still has.
    PortActController::getInstance()->flyToolReward(awards, true);
    for (const ValueDict* award : recordsOf(awards))
        if (const ValueDict* item = award->getDict("value"))
            takeItem(item);
}

void DragonTurntableController::handleResponse(ValueDict* message)
{
    if (!message)
        return;
    const ValueDict* params = PushBase::paramsOrEmpty(message);
    if (const std::string code = params->getText("errorCode"); !code.empty())
    {
        CCCommonUtils::flyText(localText(code));
        return;
    }

    // Three forms: soldiers with an armyId, resource with the name in rType, or the resource name
    // itself as the type, such as WOOD. An IRON entry with add set and num 50 raises iron by 50.
    const std::string type = params->getText("type");
    if (type == "soldiers")
        changeSoldiers(params->getText("armyId"), changeOf(params));
    else
        changeResource(type == "resource" ? params->getText("rType") : type, changeOf(params));
    // Awards can come with either kind of change; initAwardInfo ignores a missing list.
    initAwardInfo(params->getArray("award"));
}

MatchedUserInfo* DragonTurntableController::getmatchedUserInfo(const std::string& uid, int kind)
{
    if (kind != steal && kind != support)
        return nullptr;
    // The user found may be gone from the lists after the next reply or handleDragonAction, so
    // look it up anew each time.
    for (MatchedUserInfo* user : kind == steal ? m_stealUsers : m_supportUsers)
        if (user->uid == uid)
            return user;
    return nullptr;
}

void DragonTurntableController::handleDragonAction(int kind, const std::string& dragonUuid, int pointId,
                                                   const std::string& targetUid, bool confirmed)
{
    // An unknown target passes canAfford, so the march still goes. A failed check leaves pop-ups
    // and lists as they are for another try.
    if (!confirmed || !canAfford(getmatchedUserInfo(targetUid, kind)))
        return;
    if (kind == steal)
        sendDragon(dragonUuid, pointId, MarchMethodType::dragonSteal);
    else if (kind == support)
        sendDragon(dragonUuid, pointId, MarchMethodType::dragonSupport);

    PopupViewController::getInstance()->removeAllPopupView();
    // After the last use of the target: targetUid is a reference and may belong to one of these
    // users.
    m_stealUsers.clear();
    m_supportUsers.clear();
    m_hasLastAward = false;
    post(dragonFliesOut);
}
