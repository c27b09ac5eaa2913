/*
 * Does the work that the buttons of several rings share: asking about the shield, scouting,
 * finding and recalling a march, and estimating what was gathered. The functions keep no state of
 * their own; they read and change the shared controllers, so their answers hold just for the
 * moment of the call.
 */
#include "scene/world/TileActions.h"

#include "Ext/Everyday.h"
#include "controller/EnemyInfoController.h"
#include "controller/LocalController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/node/Node.h"
#include "model/GlobalData.h"
#include "scene/world/ScoutInfo.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <algorithm>
#include <climits>

bool isStillOnMap(const Node* panel)
{
    return SceneController::getInstance()->currentSceneId == SceneController::sceneWorld &&
           WorldController::getInstance()->isInWorld && panel->getParent();
}

bool hasShield()
{
    return WorldController::getInstance()->getTime() < player().protectionEndTime;
}

void askIfShielded(const std::function<void()>& action)
{
    // Without a shield the action runs before this returns, with one it runs later from the
    // dialog. A caller has to cope with both.
    if (hasShield())
        YesNoDialog::show(localText("101438"), action);
    else
        action();
}

void noteFightIntent(const WorldCityInfo& tile)
{
    WorldController* world = WorldController::getInstance();
    const auto isOnItsWay = [&tile](const auto& entry) {
        return entry.second.stateType == MarchState::outbound && entry.second.endPointIndex == tile.cityIndex;
    };
    // An owner outweighs the marches: 2 for an owned tile, 1 for a free one that an outbound march
    // is heading to, else 0.
    if (!tile.ownerName.empty())
        world->fightIntent = 2;
    else
        world->fightIntent = std::ranges::any_of(world->marchInfo, isOnItsWay) ? 1 : 0;
}

void openScoutPanel(unsigned index)
{
    WorldMapView* map = WorldMapView::instance();
    WorldCityInfo* tile = WorldController::getInstance()->findTile(index);
    if (map && tile)
        map->addPopupView(ScoutInfo::create(*tile));
}

std::string stationedMarchAt(unsigned index)
{
    const auto& marches = WorldController::getInstance()->selfMarchByTile;
    // `find` is used so that asking about a tile doesn't add an empty entry to the map.
    const auto found = marches.find(index);
    return found == marches.end() ? "" : found->second;
}

void recallMarch(const std::string& uuid)
{
    ValueDict* data = ValueDict::create();
    data->set("marchId", uuid);
    WorldMapView::afterMarchCancel(data);
}

void forgetAttacksOn(int index)
{
    // A warning whose march isn't known stays, as its goal can't be compared.
    std::erase_if(EnemyInfoController::getInstance()->m_enemyInfos,
                  [index](const EnemyInfo& enemy)
                  {
                      const MarchInfo* march = WorldController::getInstance()->findMarch(enemy.uuid);
                      return (enemy.type == EnemyInfo::attack || enemy.type == EnemyInfo::rally) && march &&
                             march->endPointIndex == index;
                  });
}

// Times are in milliseconds and the speed is per second. At speed 10, a start 60000 ms ago gives
// 600, and a lead of 1000 makes it 610. After a change of speed, 400 collected and 20000 ms since
// then also give 600. A negative amount becomes 0, and a huge one is cut to INT_MAX before the
// cast.
int gatheredOn(const WorldCityInfo& field, double lead)
{
    const double now = WorldController::getInstance()->getTime();
    const double amount =
        field.changeCollectSpdTime == 0
            ? field.gatherSpeed * (now - field.gatherStartTime + lead) / 1000
            : field.collected + field.gatherSpeed * (now - field.changeCollectSpdTime) / 1000;
    return amount > 0 ? static_cast<int>(std::min<double>(amount, INT_MAX)) : 0;
}
