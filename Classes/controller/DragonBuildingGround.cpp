#include "controller/DragonBuildingController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/Refusal.h"
#include "Net/command/GroundCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "view/popup/city/MoveBuildView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>
#include <cstdlib>

// The ground of the valley: its zones, where buildings and animals stand, and what the tutorial puts there.

// Zones

void DragonBuildingController::initOpenTile(const std::string& ids)
{
    for (const std::string& id : CCCommonUtils::splitString(ids, ","))
        m_bigTiles[atoi(id.c_str())].setOpen();
    for (const auto& [id, zone] : m_bigTiles)
        if (zone.state == BigTileInfo::open)
            for (const std::string& slot : CCCommonUtils::splitString(zone.position, ";"))
                m_tiles[atoi(slot.c_str())].setOpen();
}

bool DragonBuildingController::startOpenTile(int tileId, int gold)
{
    const BigTileInfo& zone = m_bigTiles[tileId];
    GlobalData* global = GlobalData::shared();
    const std::pair<int&, int> costs[] = {{global->resourceInfo.wood, zone.wood},
                                          {global->resourceInfo.food, zone.food},
                                          {global->resourceInfo.stone, zone.stone},
                                          {global->resourceInfo.iron, zone.iron}};
    if (gold < 1 && std::ranges::any_of(costs, [](const auto& cost) { return cost.first < cost.second; }))
    {
        CCCommonUtils::flyText(localText("102197"));
        return false;
    }
    if (gold > 0 && global->playerInfo.gold < gold)
    {
        YesNoDialog::gotoPayTips();
        return false;
    }
    for (const auto& [amount, cost] : costs)
        amount = std::max(amount - cost, 0);
    post(ResourceInfo::resourcesUpdate);
    (new TileOpenCommand(tileId, "tile.open", gold > 0 ? 1 : 0))->sendAndRelease();
    afterSending();
    return true;
}

void DragonBuildingController::endOpenTile(ValueDict* params, int tileId)
{
    if (showsRefusal(params))
        return;
    GlobalData* global = GlobalData::shared();
    params->read("gold", global->playerInfo.gold);
    params->read("food", global->resourceInfo.food);
    params->read("wood", global->resourceInfo.wood);
    params->read("stone", global->resourceInfo.stone);
    params->read("iron", global->resourceInfo.iron);
    BigTileInfo& zone = m_bigTiles[tileId];
    zone.setOpen();
    for (const std::string& text : CCCommonUtils::splitString(zone.position, ";"))
    {
        const int slot = atoi(text.c_str());
        m_tiles[slot].setOpen();
        post(FunBuildController::unlockTile, BoxedInt::create(slot));
    }
    post(FunBuildController::unlockTile, BoxedInt::create(tileId));
}

// Moving a building

static BoxedText* asText(int number)
{
    return BoxedText::create(std::to_string(number));
}

void DragonBuildingController::OpenMoveBuild()
{
    m_moveMode = true;
    post(FunBuildController::moveBuild, asText(-1));
}

void DragonBuildingController::SetMoveBuildPos(int slot)
{
    m_movePositions.push_back(slot);
    if (m_movePositions.size() == 2)
        PopupViewController::getInstance()->addPopupView(MoveBuildView::create());
    post(FunBuildController::moveBuild, asText(slot));
}

void DragonBuildingController::CancelLastSetPos()
{
    if (m_movePositions.size() != 2)
        return;
    const int last = m_movePositions.back();
    m_movePositions.pop_back();
    post(FunBuildController::cancelLastMoveBuild, asText(last));
}

void DragonBuildingController::CancelMoveBuild()
{
    m_moveMode = false;
    m_movePositions.clear();
    post(FunBuildController::cancelMoveBuild);
}

void DragonBuildingController::StartMoveBuild(int gold)
{
    if (m_movePositions.size() >= 2)
        (new FunBuildMove(m_movePositions[0], m_movePositions[1], gold))->sendAndRelease();
}

void DragonBuildingController::EndMoveBuild(ValueDict* params)
{
    if (!showsRefusal(params))
    {
        constexpr int moveItem = 200032;
        if (params->has("count"))
            ToolController::getInstance()->getToolInfoById(moveItem).setCNT(params->getInt("count"));
        if (params->has("remainGold"))
            UIComponent::getInstance()->updateGold(params->getInt("remainGold"));
        if (m_movePositions.size() >= 2)
            FunBuildController::swapSlots(GlobalData::shared()->dragonBuildingMap, m_nextLevels,
                                          m_movePositions[0], m_movePositions[1]);
    }
    UIComponent::getInstance()->onCancelMoveBuild();
}

// Wild animals

static constexpr int spotCount = 24;
static constexpr int animalInterval = 600;

/** The fixed seeds put the animals on the same spots in every run. */
void DragonBuildingController::growTo(Animals& animals, int count)
{
    for (int i = 0; i < count - animals.count && !m_freeSpots.empty(); ++i)
    {
        srand(i);
        const auto spot = m_freeSpots.begin() + rand() % std::ssize(m_freeSpots);
        animals.spots.push_back(*spot);
        m_freeSpots.erase(spot);
    }
    animals.count = std::max(animals.count, count);
}

void DragonBuildingController::initAnimalData(ValueDict* data)
{
    int big = m_bigAnimals.count;
    int small = m_smallAnimals.count;
    if (data)
    {
        const int next = getWorldTime(data, "nextUpdateTime");
        m_nextAnimalTime = next != 0 ? next : GlobalData::shared()->getWorldTime() + animalInterval;
        big = data->getInt("bigMonster");
        small = data->getInt("smallMonster");
    }
    m_bigAnimals = m_smallAnimals = {};
    m_freeSpots.clear();
    for (int spot = 0; spot < spotCount; ++spot)
        m_freeSpots.push_back(spot);
    growTo(m_bigAnimals, big);
    growTo(m_smallAnimals, small);
}

void DragonBuildingController::addAnimalData(ValueDict* data)
{
    if (!data)
        return;
    const int next = getWorldTime(data, "nextUpdateTime");
    m_nextAnimalTime = next != 0 ? next : m_nextAnimalTime + animalInterval;
    growTo(m_bigAnimals, data->getInt("bigMonster"));
    growTo(m_smallAnimals, data->getInt("smallMonster"));
}

void DragonBuildingController::killAnimalByPos(int spot)
{
    for (Animals* animals : {&m_bigAnimals, &m_smallAnimals})
    {
        if (std::erase(animals->spots, spot) == 0)
            continue;
        --animals->count;
        m_freeSpots.push_back(spot);
        return;
    }
}

void DragonBuildingController::postRefreashAnimal()
{
    constexpr int mostAnimals = 15;
    if (GlobalData::shared()->getWorldTime() >= m_nextAnimalTime &&
        m_bigAnimals.count + m_smallAnimals.count < mostAnimals)
        m_nextAnimalTime += 60;
}

// The tutorial

bool DragonBuildingController::checkIsGuideBuild()
{
    return FunBuildController::getInstance()->checkIsGuideBuild();
}

void DragonBuildingController::makeGuideBuildData(int type, int slot, int level)
{
    const std::string name = std::to_string(type) + '_' + std::to_string(slot) + '_' + std::to_string(level);
    ValueDict* reply = FunBuildController::makeGuideReply(m_guideBuildings[name], QueueInfo::valleyBuilding);
    m_guideBuildings.erase(name);
    m_guideBuilt[getBuildKey(type, slot)] = 1;
    endOpenFunBuild(reply, 0);
}
