/*
 * Joins the quest table with the player's state in each quest, and tells listeners when that is
 * updated. initQuest builds a record per table row and must come before other tasks arrive, since
 * a task is applied to its row's record; the lists of open tasks refer to those same records.
 * updateTask also starts tutorials for finished quests, and the look-ups choose what to show.
 * Apart from that, the notice of a new level is passed on after a delay.
 */
#include "controller/QuestController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/OnlyOne.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/director/Scheduler.h"
#include "view/popup/lord/UserUpgradeView.h"

#include <algorithm>

namespace
{
constexpr float levelUpDelay = 1.5F;
constexpr size_t shownSideQuests = 3;

OnlyOne<QuestController> instance;

/**
 * By "order2", with those in progress sinking below the others. That is no consistent order, so the result
 * is what exactly these passes leave.
 */
void orderSideList(std::vector<QuestInfo*>& quests)
{
    // Three quests show why the passes matter: A (order2 1, in progress), B (2, complete), C (3,
    // in progress). The first pass sinks A below B and gives B, A, C; the second compares B with
    // A, finds 2 > 1 and swaps them back. A standard sort requires a consistent order and must not
    // be given this comparison.
    for (size_t unsorted = quests.size(); unsorted > 1; --unsorted)
    {
        for (size_t i = 0; i + 1 < unsorted; ++i)
        {
            const QuestInfo* left = quests[i];
            const QuestInfo* right = quests[i + 1];
            const bool sinks = left->state == QuestInfo::inProgress && right->state != QuestInfo::inProgress;
            if (left->order2 > right->order2 || sinks)
                std::swap(quests[i], quests[i + 1]);
        }
    }
}
} // namespace

QuestController::QuestController()
{
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
        this, &QuestController::delayPopUpUerUpdate, levelUpRewardDelay);
}

QuestController* QuestController::getInstance()
{
    return instance.get([] { return new QuestController; });
}

void QuestController::purgeData()
{
    instance.end();
}

// What the server tells

void QuestController::initQuest(ValueArray* tasks)
{
    m_isGettingReward = false;
    m_typeCounts.clear();
    m_allQuests.clear();
    m_buildingQuestDefs.clear();
    for (ValueDict* row : rowsOf("quest"))
    {
        QuestInfo* quest = QuestInfo::create();
        quest->parse(row);
        m_allQuests[row->getText("id")] = quest;
        ++m_typeCounts[quest->type];
    }
    // The whole table is counted first, because file copies the count of a type into the quest; a
    // count taken halfway would be too low.
    for (ValueDict* task : recordsOf(tasks))
        file(task, m_currentQuests);
}

void QuestController::initCKFTask(ValueArray* tasks)
{
    // Adds or refreshes but removes nothing, so a task absent from the list stays.
    for (ValueDict* task : recordsOf(tasks))
        file(task, m_ckfTasks);
}

/** Applies a task to the table's record, and enters that. */
void QuestController::file(ValueDict* task, Quests& into)
{
    const std::string id = task->getText("id");
    // A task whose id the table lacks is dropped. Otherwise the record is shared, not copied: a
    // change shows in m_allQuests and in each list that holds it.
    QuestInfo* quest = find(m_allQuests, id);
    if (!quest)
        return;
    quest->parseServerDic(task);
    quest->typeCount = m_typeCounts[quest->type];
    into[id] = quest;
}

void QuestController::updateTask(ValueArray* tasks)
{
    if (!tasks)
        return;
    std::string lastId;
    for (ValueDict* task : recordsOf(tasks))
    {
        lastId = task->getText("id");
        QuestInfo* current = find(m_currentQuests, lastId);
        QuestInfo* quest = current ? current : find(m_allQuests, lastId);
        if (!quest)
            continue;
        // Taken before the record is overwritten, so that only the step from in progress to
        // complete calls willGuide, not a repeated message about a finished quest.
        const int before = quest->state;
        if (current)
            quest->parseServerDic(task);
        else
            file(task, m_currentQuests);
        if (before == QuestInfo::inProgress && quest->state == QuestInfo::complete && !quest->guide.empty())
            GuideController::share()->willGuide(quest->guide);
    }
    // Looks at the last task of the message alone, and at its state, not at a change: one that was
    // complete before passes as well.
    if (const QuestInfo* last = find(m_currentQuests, lastId); last && last->state == QuestInfo::complete)
        startGuideOf(lastId);
    postQuestStateChangeNotification();
}

/** Only the popup of a new level gives way to the tutorial; it comes back afterwards. */
void QuestController::startGuideOf(const std::string& id)
{
    PopupViewController* popups = PopupViewController::getInstance();
    const CCSafeObject<PopupBaseView> top = popups->getCurrentPopupView();
    if (top && !dynamic_cast<UserUpgradeView*>(top.getObject()))
        return;
    // Checked before the popup is touched, so a quest without a tutorial leaves it open.
    const QuestInfo* quest = find(m_allQuests, id);
    if (!quest || quest->guide.empty())
        return;
    GuideController::share()->setGuide(quest->guide);
    if (top)
    {
        popups->removePopupView(top);
        popups->pushPop(UserUpgradeView::create(), true); // the closed one no longer takes touches
    }
}

void QuestController::updateCKFTask(ValueArray* tasks)
{
    if (!tasks)
        return;
    initCKFTask(tasks);
    postQuestStateChangeNotification();
}

// Look-ups

QuestInfo* QuestController::find(const Quests& quests, const std::string& id)
{
    const auto found = quests.find(id);
    return found == quests.end() ? nullptr : found->second.getObject();
}

QuestInfo* QuestController::getRecommendQuest(bool includeComplete)
{
    QuestInfo* first = nullptr;
    for (const auto& [id, quest] : m_currentQuests)
    {
        const bool counts =
            quest->state == QuestInfo::inProgress || (includeComplete && quest->state == QuestInfo::complete);
        // An order of zero or less keeps a quest out, and the smallest of the rest wins: of 5, 0
        // and 3 it is 3. On a tie the first one met stays.
        if (quest->type != QuestInfo::mainLine || quest->order <= 0 || !counts)
            continue;
        if (!first || quest->order < first->order)
            first = quest;
    }
    return first;
}

QuestInfo* QuestController::getQuestByTaskId(const std::string& id)
{
    QuestInfo* quest = find(m_currentQuests, id);
    return quest && quest->order > 0 ? quest : nullptr;
}

bool QuestController::isOpen(const std::string& id) const
{
    return m_currentQuests.contains(id) || m_ckfTasks.contains(id);
}

std::vector<QuestInfo*> QuestController::getSideQuests()
{
    std::vector<QuestInfo*> shown;
    for (const auto& [id, quest] : m_currentQuests)
    {
        if (quest->type == QuestInfo::sideList && quest->order2 > 0)
            shown.push_back(quest);
    }
    orderSideList(shown);
    // Cut only after ordering. The minimum keeps two quests at two, where a bare resize to three
    // would add a null pointer.
    shown.resize(std::min(shown.size(), shownSideQuests));
    return shown;
}

int QuestController::getCompleteQuestNum()
{
    std::vector<QuestInfo*> shown = getSideQuests();
    // Asked with complete ones included, or the recommended quest could never count. With three
    // side quests at most, the result runs from 0 to 4.
    if (QuestInfo* recommended = getRecommendQuest(true))
        shown.push_back(recommended);
    return static_cast<int>(std::ranges::count(shown, QuestInfo::complete, &QuestInfo::state));
}

// Notices

void QuestController::postQuestNumChangeNotification()
{
    post(questNumChange);
}

void QuestController::postQuestStateChangeNotification()
{
    post(questStateUpdate);
}

void QuestController::delayPopUpUerUpdate(RefObject* /*unused*/)
{
    Scheduler::shared()->schedule(&QuestController::popUPUserUPdateView, this, levelUpDelay, 0);
}

void QuestController::popUPUserUPdateView(float /*unused*/)
{
    // The timer goes first, so that a listener which asks for another delay during the notice
    // keeps its new timer.
    Scheduler::shared()->unschedule(&QuestController::popUPUserUPdateView, this);
    post(playerLevelup);
}
