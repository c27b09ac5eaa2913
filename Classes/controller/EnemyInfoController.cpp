/*
 * Tracks the marches heading for the player and derives from them the one alert to show. Log-in
 * data replaces the list, pushes add or change single marches, and a tick each second removes one
 * that has arrived or else works out the alert kind. The ignore list in UserDefaults silences
 * marches by uuid and is pruned against the current list. Listeners learn of changes through
 * listChange and alertChange.
 */
#include "controller/EnemyInfoController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/Joined.h"
#include "Ext/OnlyOne.h"
#include "engine/base/ValueArray.h"
#include "engine/director/Scheduler.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/WorldTypes.h"

#include <algorithm>

namespace
{
OnlyOne<EnemyInfoController> instance;

std::vector<std::string> readIgnoreList()
{
    // Read afresh on each tick, so a march that the player ignores drops out of the alert within
    // about a second.
    const std::string saved = UserDefaults::shared()->getText(EnemyInfoController::getIgnoreListKey());
    return CCCommonUtils::splitString(saved, "|");
}

bool hasArrived(const EnemyInfo& enemy)
{
    return enemy.arrivalTime <= worldTime();
}

bool hasOwnAllianceId(const EnemyInfo& enemy)
{
    return enemy.allianceId == player().getAllianceId();
}

bool aimsAtTerritory(const EnemyInfo& enemy)
{
    using enum WorldCityType;
    const auto target = static_cast<WorldCityType>(enemy.defType);
    return target == fortress || target == superMine || target == tower || target == banner;
}

/** No later march takes the place of such an alert. */
bool isUrgent(int kind)
{
    return kind == EnemyInfo::attack || kind == EnemyInfo::rally || kind == EnemyInfo::monsters;
}
} // namespace

EnemyInfoController::EnemyInfoController()
{
    Scheduler::shared()->schedule(&EnemyInfoController::onEnterFrame, this, 1);
}

EnemyInfoController* EnemyInfoController::getInstance()
{
    return instance.get([] { return new EnemyInfoController; });
}

void EnemyInfoController::purgeData()
{
    instance.end();
}

void EnemyInfoController::initEnemyData(ValueDict* world)
{
    const ValueArray* enemies = world->getArray("enemy");
    if (!enemies)
        return;
    // Reached only when the data has an "enemy" array: an empty one clears the list, a missing one
    // leaves it alone.
    m_enemyInfos.clear();
    for (ValueDict* element : recordsOf(enemies))
        m_enemyInfos.emplace_back(element);
    pruneIgnoreList();
}

void EnemyInfoController::pushEnemyData(ValueDict* params)
{
    const EnemyInfo enemy(params);
    if (hasOwnAllianceId(enemy) && enemy.defType == static_cast<int>(WorldCityType::trebuchet))
        return;
    // An unknown uuid is appended. For a known one, a push with "et" changes just the arrival
    // time; without it the whole record is replaced and moves to the end, which counts when the
    // alert is chosen.
    const auto listed = std::ranges::find(m_enemyInfos, enemy.uuid, &EnemyInfo::uuid);
    if (listed == m_enemyInfos.end())
        m_enemyInfos.push_back(enemy);
    else if (params->has("et"))
        listed->setArrival(params->getDouble("et"));
    else
    {
        m_enemyInfos.erase(listed);
        m_enemyInfos.push_back(enemy);
    }
    post(listChange);
}

void EnemyInfoController::checkEnemyData()
{
    // Removes at most one march per call, without a notice and without pruning the ignore list.
    if (const auto arrived = std::ranges::find_if(m_enemyInfos, hasArrived); arrived != m_enemyInfos.end())
        m_enemyInfos.erase(arrived);
}

bool EnemyInfoController::checkMonsterWar()
{
    return std::ranges::any_of(m_enemyInfos, [](const EnemyInfo& enemy) { return enemy.monsterCount > 0; });
}

void EnemyInfoController::onEnterFrame(float /*seconds*/)
{
    const std::vector<std::string> ignored = readIgnoreList();
    int kind = noAlert;
    for (auto enemy = m_enemyInfos.begin(); enemy != m_enemyInfos.end(); ++enemy)
    {
        if (hasArrived(*enemy))
        {
            // Erasing invalidates the iterator, so the tick ends here. Two marches that arrive
            // together take two ticks, and the alert is worked out in the first tick without an
            // arrival.
            m_enemyInfos.erase(enemy);
            pruneIgnoreList();
            post(listChange);
            return;
        }
        if (std::ranges::count(ignored, enemy->uuid) > 0 ||
            (aimsAtTerritory(*enemy) && hasOwnAllianceId(*enemy)))
            continue;
        // Without an urgent march the last one counted sets the kind; the first urgent one ends
        // the search. A rally followed by an attack therefore stays a rally.
        if (isUrgent(kind))
            break;
        kind = enemy->type;
    }
    if (kind == currentAlertKind)
        return;
    currentAlertKind = kind;
    post(alertChange);
}

std::string EnemyInfoController::getIgnoreListKey()
{
    // The uid keeps the lists of several accounts on one device apart.
    return player().uid + "WTIgnoreList";
}

void EnemyInfoController::pruneIgnoreList()
{
    std::vector<std::string> kept;
    // Call it after the list has changed: only uuids still in m_enemyInfos are kept, so the stored
    // text does not grow with marches long gone.
    for (const std::string& uuid : readIgnoreList())
        if (std::ranges::count(m_enemyInfos, uuid, &EnemyInfo::uuid) > 0)
            kept.push_back(uuid);
    UserDefaults::shared()->setText(getIgnoreListKey(), joined(kept, "|"));
    UserDefaults::shared()->flush();
}
