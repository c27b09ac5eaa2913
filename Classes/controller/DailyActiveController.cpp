/*
 * Keeps the tasks of the day, the points they give and the boxes that those points open. A reply
 * runs through init, which lays the server's progress over the table's tasks, sums the points and
 * only then works out the boxes, whose states depend on both the points and the last opened box.
 * The window takes its list from getSortItemArr, which also marks tasks as locked or just
 * unlocked. Claiming a box goes from getBoxReward, which remembers it, to updateCurReward, which
 * makes it the last one opened.
 */
#include "controller/DailyActiveController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/command/DailyActiveCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>

namespace
{
constexpr double secondsADay = 86400;

OnlyOne<DailyActiveController> instance;

void showBuilding(ImperialScene* city, int type)
{
    const int buildKey = FunBuildController::getInstance()->getMaxLvBuildByType(type);
    if (buildKey > 0)
        city->onMoveToBuildAndPlay(buildKey, false, 0, 0);
    else
        hint("133250");
}
} // namespace

DailyActiveController* DailyActiveController::shared()
{
    return instance.get([] { return new DailyActiveController; });
}

void DailyActiveController::purge()
{
    instance.end();
}

// What the server tells

void DailyActiveController::getDataFormServer()
{
    // Any flag but 1 leaves the stored day as it was.
    if (m_dailyActiveOpenFlag != 1)
        return;
    // Emptied before the request, and m_hasInit stays false until init has filled all again.
    // m_preActPoint is kept, so the bar's last shown value survives the request.
    m_itemInfos.clear();
    m_boxInfos.clear();
    m_activePoints = 0;
    m_tomorrowTime = GlobalData::shared()->nextDayTime;
    m_hasUnlockItem = false;
    m_hasInit = false;
    m_curReward = 0;
    (new DailyAcitveInitCmd())->sendAndRelease();
}

void DailyActiveController::init(ValueDict* params)
{
    m_tomorrowTime = GlobalData::shared()->nextDayTime;
    initItemInfo(params->getArray("dailyQuest"));
    updateActivePoint();
    m_curReward = params->getInt("curReward");
    ValueArray* boxes = params->getArray("rewardList");
    // initBoxInfo never overwrites a box that it already knows, so old boxes must go first.
    // Without a list in the reply they stay, and only their states are worked out again.
    if (boxes)
        m_boxInfos.clear(); // each day has its own
    initBoxInfo(boxes);
    updateBoxInfo();
    m_hasInit = true;
    post(dailyQuestInit);
}

void DailyActiveController::initItemInfo(ValueArray* tasks)
{
    m_itemInfos.clear();
    // The table gives each task its definition first; the server's records then add the progress,
    // and tasks without a record keep what the table gave.
    for (ValueDict* row : rowsOf("daily_quest"))
        m_itemInfos[row->getText("id")].initData(row);
    for (ValueDict* task : recordsOf(tasks))
        updateItemInfo(task->getText("id"), task, false);
}

void DailyActiveController::updateItemInfo(const std::string& id, ValueDict* task, bool fromPush)
{
    // An id that the table rows did not bring is set up here first, so that updateData finds a
    // prepared entry.
    if (!m_itemInfos.contains(id))
        m_itemInfos[id].initData(id);
    m_itemInfos[id].updateData(task, fromPush);
}

void DailyActiveController::updateActivePoint()
{
    m_activePoints = 0;
    for (const auto& [id, task] : m_itemInfos)
    {
        // Points count once for each time the task was done: 5 points done 3 times add 15. Hidden
        // tasks add nothing.
        if (task.show)
            m_activePoints += task.point * task.times;
    }
    // 0 stands for nothing shown yet, so the first sum becomes the bar's starting value.
    if (m_preActPoint == 0)
        m_preActPoint = m_activePoints;
}

void DailyActiveController::initBoxInfo(ValueArray* boxes)
{
    for (ValueDict* box : recordsOf(boxes))
    {
        const int point = box->getInt("point");
        // The points are the key, so a box without them is dropped, and of two with the same
        // points the first stays.
        if (point != 0 && !m_boxInfos.contains(point))
            m_boxInfos[point].initData(box);
    }
}

void DailyActiveController::updateBoxInfo(ValueDict* /*unused*/)
{
    for (auto& [point, box] : m_boxInfos)
    {
        // The map runs from the lowest points up. With boxes at 20, 40 and 60, a last opened box
        // of 20 and 50 points, 20 is claimed, 40 becomes claimable and the loop ends there,
        // leaving 60 untouched.
        box.state = m_curReward >= box.point ? DailyActiveBoxInfo::claimed : DailyActiveBoxInfo::closed;
        if (box.state == DailyActiveBoxInfo::closed && m_activePoints >= box.point)
        {
            box.state = DailyActiveBoxInfo::claimable;
            break;
        }
    }
    post(dailyQuestBoxInit);
}

void DailyActiveController::resetAllData()
{
    m_tomorrowTime += secondsADay;
    m_activePoints = 0;
    // At 0, the next updateActivePoint takes its sum as the bar's starting value again.
    m_preActPoint = 0;
    for (auto& [id, task] : m_itemInfos)
    {
        task.num = 0;
        task.times = 0;
        task.hasCom = false;
    }
    m_curReward = 0;
    // With the points and the last opened box both at 0, each box that needs more than 0 falls
    // back to closed.
    updateBoxInfo();
    post(dailyQuestInit);
}

// Tasks

ValueArray* DailyActiveController::getSortItemArr()
{
    const int castleLevel = FunBuildController::getInstance()->getMainCityLv();
    ValueArray* listed = ValueArray::create(); // begins with what the window has not shown yet
    ValueArray* finished = ValueArray::create();
    ValueArray* locked = ValueArray::create();
    std::vector<std::string> unfinished;
    for (auto& [id, task] : m_itemInfos)
    {
        // Locked depends on the castle level of this moment, so it is worked out anew with each
        // listing.
        task.locked = task.show && task.accept1 > castleLevel;
        task.justUnlocked = false;
        if (!task.show)
            continue;
        if (task.locked)
            locked->add(id);
        else if (!task.hasCom)
            unfinished.push_back(id);
        else
            (task.justCompleted ? listed : finished)->add(id);
    }

    // The window plays one kind of news at a time, and a completion goes first.
    const bool showsUnlocks = m_hasUnlockItem && listed->count() == 0;
    ValueArray* running = ValueArray::create();
    for (const std::string& id : unfinished)
    {
        DailyActiveItemInfo& task = m_itemInfos[id];
        // Only a task whose level is exactly the castle's counts as new: at castle level 10, one
        // that needs 10 is listed in front, while one that needs 8 is sorted among the running
        // ones.
        task.justUnlocked = showsUnlocks && task.accept1 == castleLevel;
        (task.justUnlocked ? listed : running)->add(id);
    }
    // Only the running tasks are sorted by progress. The other groups keep the map's order, which
    // compares ids as text, so "10" stands before "9".
    sortArray(running);
    for (const ValueArray* ids : {running, finished, locked})
        listed->addAll(ids);
    // The flag serves one listing; it has to be set again before another marks a task as just
    // unlocked.
    m_hasUnlockItem = false;
    return listed;
}

void DailyActiveController::sortArray(ValueArray* ids)
{
    // Of a task that the server has not told, it is no number: that compares with none, and stays in place.
    const auto progressAt = [&](int index)
    {
        const auto found = m_itemInfos.find(ids->getText(index));
        if (found == m_itemInfos.end())
            return 0.F;
        return static_cast<float>(found->second.times) / static_cast<float>(found->second.totalTimes);
    };
    for (int front = 0; front < ids->count(); ++front)
    {
        for (int back = ids->count() - 1; back > front; --back)
        {
            // An exchange changes who stands in front, so that progress is read anew at each step.
            // From 0.2, 0.5, 0.9 the first exchange already gives 0.9, 0.5, 0.2.
            if (progressAt(front) < progressAt(back))
                ids->exchange(front, back);
        }
    }
}

bool DailyActiveController::needShow()
{
    const auto isLeft = [](const auto& entry) { return entry.second.show && !entry.second.hasCom; };
    return m_dailyActiveOpenFlag == 1 && std::ranges::any_of(m_itemInfos, isLeft);
}

void DailyActiveController::goActTarget(const std::string& id)
{
    const auto found = m_itemInfos.find(id);
    if (id.empty() || found == m_itemInfos.end())
        return;
    // What this number means depends on gotype: a building type, a HUD button or a special
    // building.
    const int go = found->second.go;
    switch (found->second.gotype)
    {
    case DailyActiveItemInfo::toBuilding:
        if (ImperialScene* city = shownCity())
            showBuilding(city, go);
        break;
    case DailyActiveItemInfo::toHudButton:
    case DailyActiveItemInfo::toOtherHudButton:
        UIComponent::getInstance()->onMoveAndPlay(go);
        break;
    case DailyActiveItemInfo::toSpecialBuilding:
        if (ImperialScene* city = shownCity())
            city->onMoveToSpeBuildAndPlay(go, false);
        break;
    default:
        break;
    }
}

// Boxes

bool DailyActiveController::canGetReward()
{
    const auto waits = [](const auto& entry) { return entry.second.state == DailyActiveBoxInfo::claimable; };
    return m_dailyActiveOpenFlag == 1 && std::ranges::any_of(m_boxInfos, waits);
}

void DailyActiveController::getBoxReward(const std::string& point)
{
    const auto box = m_boxInfos.find(wholeOf(point));
    if (box == m_boxInfos.end())
        return;
    // Marked before the answer comes, so canGetReward stops counting this box at once. m_curReward
    // moves only in updateCurReward.
    box->second.state = DailyActiveBoxInfo::claimed;
    m_claimingPoint = box->first;
    (new DailyActiveRewardCmd())->sendAndRelease();
}

void DailyActiveController::updateCurReward()
{
    // Relies on getBoxReward having set the point before. updateBoxInfo treats all boxes up to
    // this value as claimed, so it has to run afterwards for the next box to become claimable.
    m_curReward = m_claimingPoint;
}

int DailyActiveController::getTotalPoint()
{
    // The map is ordered by points, so its last entry is the highest box.
    return m_boxInfos.empty() ? 0 : m_boxInfos.rbegin()->second.point;
}
