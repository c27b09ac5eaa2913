#include "Ext/Bindings.h"
#include "Ext/CCBatchNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/ScalarIn.h"
#include "controller/ActivityController.h"
#include "controller/FunBuildController.h"
#include "controller/FunctionOpenController.h"
#include "controller/PortActController.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/layout/AnimationManager.h"
#include "model/GlobalData.h"
#include "scene/SceneTransition.h"
#include "scene/cropscene/CommodityCCB.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SeaMonsterCCB.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/popup/events/OpenBigTileReward.h"
#include "view/popup/guide/FunctionOpenTips.h"
#include "view/shapes/Particles.h"

#include <utility>

// The closed zones, and what stands in the city besides the buildings of its slots.

namespace
{
constexpr int placeOpenedLater = 53;
constexpr int lastSignInDay = 6;
constexpr const char* withoutTips = "stamina_speedup"; // opens silently

bool isZoneOpen(int place)
{
    for (const auto& [id, zone] : FunBuildController::getInstance()->m_bigTiles)
        if (zone.pos == place && zone.state != BigTileInfo::locked)
            return true;
    return false;
}

bool isPlaceToCome()
{
    const auto& tiles = FunBuildController::getInstance()->m_tiles;
    const auto tile = tiles.find(placeOpenedLater);
    return tile == tiles.end() || tile->second.state == TileInfo::locked || tile->second.hide == 1;
}

bool hasNewPlayerSignIn()
{
    const auto* port = PortActController::getInstance();
    return CCCommonUtils::isTestPlatformAndServer("guide_3") && !port->m_newPlayerRewards.empty() &&
           port->m_newPlayerDay <= lastSignInDay;
}
} // namespace

/** Gives the pictures of what stands on an anchor their places in the city's layers. */
void ImperialScene::placeSpecial(SpeBuild* building, Node* anchor, Node* pictures)
{
    anchor->addChild(building);
    building->setNamePos(static_cast<int>(anchor->getPositionX()), static_cast<int>(anchor->getPositionY()),
                         m_effectLayer, m_lockBatchNode, pictures, anchor->getZOrder(), nullptr);
}

// Zones

Node* ImperialScene::zoneAnchor(int zoneId) const
{
    const auto& zones = FunBuildController::getInstance()->m_bigTiles;
    const auto zone = zones.find(zoneId);
    const auto anchor = zone == zones.end() ? m_bigTileNodes.end() : m_bigTileNodes.find(zone->second.pos);
    return anchor == m_bigTileNodes.end() ? nullptr : anchor->second;
}

void ImperialScene::placeZone(int zoneId)
{
    Node* anchor = zoneAnchor(zoneId);
    SpeBuild* zone = anchor ? SpeBuild::create(zoneId) : nullptr;
    if (!zone)
        return;
    placeSpecial(zone, anchor, m_tileBatchNode);
    zone->m_touchPriority = 1000 - anchor->getZOrder();
    m_bigTileBuilds[zoneId] = zone;
}

void ImperialScene::clearZone(int zoneId)
{
    const auto zone = m_bigTileBuilds.find(zoneId);
    if (zone == m_bigTileBuilds.end())
        return;
    zone->second->onBuildDelete();
    if (Node* anchor = zoneAnchor(zoneId))
        anchor->removeAllChildren();
    m_bigTileBuilds.erase(zone);
}

void ImperialScene::initBigTile()
{
    if (m_exited)
        return;
    for (const auto& [id, zone] : FunBuildController::getInstance()->m_bigTiles)
    {
        LOG_INFO("pos = %d,AfterchangebigTilestate = %d", zone.pos, zone.state);
        if (zone.state == BigTileInfo::locked)
            placeZone(id);
    }
}

/** Those that the main city's level lets the player open now look like it. */
void ImperialScene::refreashTile()
{
    auto* buildings = FunBuildController::getInstance();
    const int level = buildings->getMainCityLv();
    for (const auto& [id, zone] : buildings->m_bigTiles)
    {
        const auto node = m_bigTileBuilds.find(id);
        if (zone.state != BigTileInfo::locked || zone.lv > level || node == m_bigTileBuilds.end() ||
            node->second->canUnlock())
            continue;
        clearZone(id);
        placeZone(id);
    }
}

void ImperialScene::unLockTile(RefObject* zone)
{
    const auto node = m_bigTileBuilds.find(numberIn(zone, -1));
    if (node == m_bigTileBuilds.end())
        return;
    node->second->onPlayUnlock();
    scheduleOnce(&ImperialScene::onRefreshSpeBuild, 1.5f);
}

void ImperialScene::onRemoveSpeBuild()
{
    // More than one may have opened with the log-in data.
    for (const auto& [id, zone] : FunBuildController::getInstance()->m_bigTiles)
        if (zone.state == BigTileInfo::open)
            clearZone(id);
}

void ImperialScene::openBigTileReward(RefObject* /*unused*/)
{
    scheduleOnce(&ImperialScene::delayShowOpenTileReward, 2.5f);
}

void ImperialScene::delayShowOpenTileReward(float /*unused*/)
{
    const PortActController* port = PortActController::getInstance();
    OpenBigTileReward* view = port->m_openTileRewards
                                  ? OpenBigTileReward::create(port->m_openTileRewards, port->m_openTileLine)
                                  : nullptr;
    if (!view)
        return;
    const Size window = Director::shared()->getWinSize();
    view->setData();
    view->setPosition(window.width / 2, window.height * 0.7f);
}

void ImperialScene::openBigTileFunction(RefObject* /*unused*/)
{
    scheduleOnce(&ImperialScene::delayShowOpenTileFunction, 1);
}

void ImperialScene::delayShowOpenTileFunction(float /*unused*/)
{
    if (SceneTransition::isClosing())
        return; // the next visit shows them
    const std::string opened = std::exchange(GlobalData::shared()->openedFunctionKey, "");
    for (const std::string& name : CCCommonUtils::splitString(opened, ";"))
    {
        FunctionOpenController::share()->openFunction(name);
        FunctionOpenTips* tips = name == withoutTips ? nullptr : FunctionOpenTips::create(name);
        if (tips)
            openPopup(tips);
    }
}

// Special buildings

void ImperialScene::initSpeBuild()
{
    if (m_exited)
        return;
    setBuildingState();
    const auto show = [this](int id, CCSafeObject<SpeBuild>& holder, Node* anchor, Node* pictures)
    {
        if (holder || !anchor)
            return false;
        holder = SpeBuild::create(id);
        if (holder)
            placeSpecial(holder, anchor, pictures);
        return holder.getObject() != nullptr;
    };
    const auto batchOf = [this](int number)
    {
        const auto batch = m_slotBatchNodes.find(number);
        return batch == m_slotBatchNodes.end() ? m_buildBatchNode.getObject() : batch->second;
    };
    Node* const batch = m_buildBatchNode;
    const bool isOpen10 = isZoneOpen(10);
    const bool isOpen13 = isZoneOpen(13);

    show(SpeBuild::militaryFlag, m_flagBuild, m_flagNode, m_tileBatchNode);
    if (isOpen10)
    {
        show(SpeBuild::eventHall, m_hdBuild, m_hdNode, batch);
        show(SpeBuild::tavern, m_goldBoxBuild, m_goldBoxNode, batchOf(101));
    }
    if (isPlaceToCome())
        show(SpeBuild::constructionNotice, m_willOpenBuild, m_willOpenNode, batchOf(100));
    show(SpeBuild::merchant, m_merchanteBuild, m_merchanteNode, batch);
    if (!m_commodityCCB && m_commodityNode)
    {
        m_commodityCCB = CommodityCCB::create();
        if (m_commodityCCB)
            m_commodityNode->addChild(m_commodityCCB);
    }
    if (isOpen13 && show(SpeBuild::worldTaskBoard, m_worldTaskBuild, m_worldTaskNode, batch))
        m_worldTaskBuild->playTimeline("Default Timeline");
    if (isZoneOpen(11))
        show(SpeBuild::brotherhood, m_xiongdiBuild, m_xiongdiNode, batch);
    if (isZoneOpen(12))
        show(SpeBuild::titans, m_diXiaChengBuild, m_diXiaChengNode, batch);
    if (hasNewPlayerSignIn())
        show(SpeBuild::tent, m_newRDBuild, m_newRDNode, batch);
    if (PortActController::getInstance()->m_dailyRewards.empty())
        PortActController::getInstance()->startGetDailyRwdData();
    if (m_monthCardNode && m_monthCardNode->isVisible() &&
        show(SpeBuild::monthCardBuilding, m_monthCardBuild, m_monthCardNode, batch))
        updateMonthCardState();
    if (ActivityController::getInstance()->checkOpenDragonBattle())
        show(SpeBuild::dragonBattle, m_dragonBuild, m_dragonNode, batch);
    showSeaMonster();
    if (isOpen13) // where the first dragon's egg lies
        show(SpeBuild::dragonTraining, m_dragonBuild1, m_dragonNode1, batch);
}

void ImperialScene::showSeaMonster()
{
    if (m_seaMonsterCCB || !m_seaMonsterNode)
        return;
    m_seaMonsterCCB = SeaMonsterCCB::create();
    if (!m_seaMonsterCCB)
        return;
    m_seaMonsterNode->addChild(m_seaMonsterCCB);
    for (Node* spot : partsOf(m_shuiwen1, m_shuiwen2, m_shuiwen3))
        addParticles(spot, "shuiwen_", 2);
}

std::vector<SpeBuild*> ImperialScene::specialBuildings() const
{
    return {m_flagBuild,      m_hdBuild,      m_goldBoxBuild, m_merchanteBuild,
            m_monthCardBuild, m_xiongdiBuild, m_newRDBuild,   m_willOpenBuild};
}

SpeBuild* ImperialScene::getSpeBuildById(int id)
{
    switch (id)
    {
    case SpeBuild::eventHall:
        return m_hdBuild;
    case SpeBuild::tavern:
        return m_goldBoxBuild;
    case SpeBuild::constructionNotice:
        return m_willOpenBuild;
    case SpeBuild::merchant:
        return m_merchanteBuild;
    case SpeBuild::brotherhood:
        return m_xiongdiBuild;
    case SpeBuild::tent:
        return m_newRDBuild;
    case SpeBuild::dragonBattle:
        return m_dragonBuild;
    case SpeBuild::worldTaskBoard:
        return m_worldTaskBuild;
    case SpeBuild::monthCardBuilding:
        return m_monthCardBuild;
    case SpeBuild::titans:
        return m_diXiaChengBuild;
    case SpeBuild::dragonTraining:
        return m_dragonBuild1;
    default:
        return nullptr;
    }
}

void ImperialScene::updateMonthCardState()
{
    if (m_monthCardBuild)
        m_monthCardBuild->updateMonthCardState();
}
