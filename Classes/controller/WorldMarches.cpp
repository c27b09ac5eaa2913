/*
 * Turns the server's records into MarchInfo entries in marchInfo and works out from them how many
 * slots the player uses. initMarchInfo hands its records to readMarch, which also enters the
 * player's own staying marches in selfMarchByTile and reports his marches to QueueController.
 * openMarchDeploy compares the used slots with the maximum and opens either the battle panel or
 * the advice of showMarchAlert. updateTroop sends a request whose answer comes to onTroopBack,
 * where soldiers, generals and gold are booked.
 */
#include "controller/WorldController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/WorldMarchCommands.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/ScienceController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/JsonItem.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>
#include <climits>

// The server's lists of marches, the player's march slots, and the troops that come home.

namespace
{
/** What the player is advised to research when all his marches are out. */
constexpr int slotResearches[] = {731000, 731600, 733200, 734800};

/** The zone that a march takes and the fog that it clears come as a text of JSON. */
void readMassive(const std::string& text, MarchInfo& march, double now)
{
    const JsonRoot root = JsonItem::parse(text);
    if (!root)
        return;
    HoldZoneInfo& zone = march.holdZone;
    if (const JsonItem* massive = JsonItem::getItem(root, "massive"))
    {
        zone.paserJson(massive);
        march.denseFog.setEndTime(realOf(JsonItem::getText(massive, "misty_open_end_time")));
    }
    // Without a held zone the march keeps the times it had. With one, its start becomes the moment
    // of this reading.
    if (!zone.isHolding())
        return;
    march.startTime = now;
    if (zone.holdingEndTime < now)
        zone.holdingEndTime = INT_MAX;
    // Just a march that stands on its target ends with the zone; one on the road keeps its own
    // endTime.
    if (march.stateType == MarchState::staying)
        march.endTime = zone.holdingEndTime;
}

void readWorkAtTarget(const ValueDict* data, MarchInfo& march)
{
    march.readGathering(data);
    march.readExploration(data);
    data->read("territoryStartTime", march.territoryStartTime);
    data->read("territoryUpdateTime", march.territoryUpdateTime);
    if (data->has("territoryStat"))
        march.territoryStat = static_cast<AAreaState>(data->getInt("territoryStat"));
}

/** They are free again, and take the empty positions in their order. */
void welcomeGenerals(const ValueArray& uuids)
{
    auto& generals = GlobalData::shared()->generalMap;
    auto& positions = GeneralManager::getInstance()->m_generalPositions;
    for (int i = 0; i < uuids.count(); i++)
    {
        const std::string uuid = uuids.getText(i);
        if (uuid.empty())
            continue;
        if (const auto general = generals.find(uuid); general != generals.end())
            general->second.status = 0;
        // With the places "a", "" and "" and the uuids x and y, x fills the second and y the
        // third. When no place is empty, the general is free but gets none.
        const auto free =
            std::ranges::find_if(positions, [](const auto& place) { return place.second.empty(); });
        if (free != positions.end())
            free->second = uuid;
    }
}
} // namespace

// Lists of marches

MarchInfo* WorldController::findMarch(const std::string& uuid)
{
    // It uses find and not [], so that asking for an unknown uuid adds no empty march.
    const auto march = marchInfo.find(uuid);
    return march == marchInfo.end() ? nullptr : &march->second;
}

void WorldController::initMarchInfo(const ValueArray* marches, int serverId)
{
    if (!marches)
        return;
    if (serverId == -1)
        serverId = player().serverId;
    for (RefObject* element : *marches)
    {
        // A null element ends the whole reading, while one of another type is merely skipped.
        if (!element)
            break;
        if (const auto* data = dynamic_cast<ValueDict*>(element))
            readMarch(data, serverId);
    }
}

void WorldController::readMarch(const ValueDict* data, int serverId)
{
    // An unknown uuid gets a new entry, and a known one is read over in place. So effects and
    // denseFog are emptied below before they are filled, or those of the last reading could
    // linger.
    MarchInfo& march = marchInfo[data->getText("uuid")];
    march.parse(data);
    LOG_INFO("marchType = %d", static_cast<int>(march.marchType));
    march.serverId = serverId;
    march.effects.clear();
    march.readEffects(data);
    march.treasureMapTime = data->getInt("treasureMapTime");
    march.treasureMapFinishTime = data->getDouble("treasureMapFinishTime");
    march.treasureColor = march.color;
    if (march.marchTag == 0)
        march.marchTag = getMarchTag();
    march.denseFog.resetData();
    if (data->has("massive"))
        readMassive(data->getText("massive"), march, getTime());

    if (march.ownerType == WorldRelation::other)
        march.readGathering(data);
    if (!march.isOwn())
        return;
    switch (march.stateType)
    {
    // A staying march runs on into the next cases, since it needs its tile entry as well as its
    // queue. A state that is not listed gets neither.
    case MarchState::staying:
        selfMarchByTile[march.endPointIndex] = march.uuid;
        readWorkAtTarget(data, march);
        [[fallthrough]];
    case MarchState::outbound:
    case MarchState::returning:
        QueueController::getInstance()->addMarchQueueInfo(march.uuid);
    }
}

// The map is keyed by tile, so the march has to be searched among the values. At most one entry
// goes, and a march without a tile changes nothing.
void WorldController::releaseTileOf(const std::string& marchUuid)
{
    const auto held =
        std::ranges::find_if(selfMarchByTile, [&](const auto& entry) { return entry.second == marchUuid; });
    if (held != selfMarchByTile.end())
        selfMarchByTile.erase(held);
}

bool WorldController::isHasMonsterAttackMarch()
{
    // Goes by the tile entries, not by the whole of marchInfo; an entry whose march is no longer
    // known is passed over.
    for (const auto& [tile, uuid] : selfMarchByTile)
        if (const MarchInfo* march = findMarch(uuid);
            march && march->targetType == WorldCityType::monsterCamp)
            return true;
    return false;
}

// Slots

int WorldController::getMaxMarchCount()
{
    return FunBuildController::getInstance()->getCurrDrillNums();
}

int WorldController::getCurrentMarchCount() const
{
    // marchInfo can hold other players' marches too, and an entry without a uuid takes no slot.
    const auto usesSlot = [](const auto& entry)
    { return entry.second.isOwn() && !entry.second.uuid.empty(); };
    return static_cast<int>(std::ranges::count_if(marchInfo, usesSlot));
}

void WorldController::updateMarchInfo(const ValueDict* entry)
{
    if (!entry)
        return;
    const std::string drillGround = entry->getText("uuid");
    for (CurMarchTroopsInfo& troops : curMarchTroops)
        if (troops.uuid == drillGround)
            troops.out = entry->getInt("value");
}

void WorldController::openMarchDeploy(unsigned targetIndex, unsigned ownerFlag, int soldierCap,
                                      MarchMethodType method, int rallyOption, const std::string& teamUuid,
                                      WorldCityType targetHint, float timeFactor)
{
    // With 2 slots and 2 marches out the panel stays shut; with 1 out it opens.
    if (getCurrentMarchCount() >= getMaxMarchCount())
    {
        showMarchAlert(getMaxMarchCount());
        return;
    }
    openPanel(BattleView::create(getIndexByPoint(selfCityPoint), targetIndex, ownerFlag, timeFactor,
                                 soldierCap, method, rallyOption, teamUuid, targetHint));
}

void WorldController::showMarchAlert(int maxCount)
{
    const std::string slots = std::to_string(maxCount);
    // The first research still at level 0 is named: with 731000 at level 3 and 731600 at 0 the
    // advice is 731600. When each has a level, the loop ends without a dialog and the plain
    // message follows.
    for (const int research : slotResearches)
    {
        if (ScienceController::getInstance()->getScienceLevel(research) != 0)
            continue;
        const std::string name = CCCommonUtils::getNameById(std::to_string(research));
        const std::string advice = localText("108863", {slots, name}) + "\n\n" + localText("6000008") + "\n";
        YesNoDialog::showYesDialog(advice, false,
                                   VoidCallback::create(this, &WorldController::startVIPGuide));
        return;
    }
    YesNoDialog::showYesDialog(localText("108867", {slots}));
}

void WorldController::startVIPGuide()
{
    UIComponent::getInstance()->onVipBtnClick(nullptr, 0);
}

// Coming home

void WorldController::updateTroop(const std::string& marchUuid)
{
    auto* command = new WorldResourceUpdateCommand(marchUuid);
    command->setCallback(ObjectCallback::create(this, &WorldController::onTroopBack));
    command->sendAndRelease();
    // Posted right after sending and not from the callback, so it does not mean that the troops
    // are home; troopsBack tells that.
    post(ArmyController::troopsChange);
}

void WorldController::onTroopBack(RefObject* result)
{
    auto* outcome = dynamic_cast<NetResult*>(result);
    if (!outcome || outcome->getErrorCode() != NetResult::success)
        return;
    const ValueDict* params = CCCommonUtils::castDict(outcome->getData());
    // Soldiers, generals and gold are taken independently of each other. troopsBack goes out once,
    // after the soldiers are entered, and not at all without their list.
    if (const ValueArray* soldiers = params->getArray("soldiers"))
    {
        for (ValueDict* entry : recordsOf(soldiers))
            ArmyController::getInstance()->refreshArmyFreeNum(entry, true);
        post(troopsBack);
    }
    if (const ValueArray* generals = params->getArray("generals"))
        welcomeGenerals(*generals);
    takeGold(params, "gold");
}
