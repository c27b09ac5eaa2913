/*
 * Answers the questions that the war's windows share: which war is announced, what phase it is in,
 * what its ranks earn and what a slain soldier scores. Nearly everything is read from the shared
 * ActivityController, which holds the event list, the score settings and the reward arrays. The
 * functions keep no state of their own; keepRewards writes a server reply into the controller's
 * arrays, and openRewards later shows what is there.
 */
#include "view/popup/CrossServiceActivity/ServerWar.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "controller/ActivityController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "engine/base/BoxedValue.h"
#include "engine/text/Alignment.h"
#include "model/QuestInfo.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/events/ActivityHistoryView.h"
#include "view/popup/events/ActivityRewardView.h"

#include <algorithm>

namespace
{
// Both the number of rows in the score table and the cap on the player's own level.
constexpr int levels = 10;

ActivityController& events()
{
    return *ActivityController::getInstance();
}

std::string scoreSetting(const std::string& key)
{
    const auto& settings = events().m_ckfScoreTexts;
    const auto found = settings.find(key);
    return found == settings.end() ? "" : found->second;
}

/** By how many levels the soldiers are above the player's own: the first rule "high;low|percent" that fits.
 */
float scoreFactor(int gap)
{
    // The settings k1 to k6 are tried in order and the first fit wins, so their order matters
    // where ranges overlap. The upper bound stands first: "2;-1|50" fits gaps from 2 down to -1
    // and gives (50 + 100) / 100 = 1.5. A rule that doesn't split into two parts is skipped.
    for (int i = 1; i <= 6; ++i)
    {
        const auto rule = CCCommonUtils::splitString(scoreSetting("k" + std::to_string(i)), "|");
        if (rule.size() != 2)
            continue;
        const std::vector<int> range = numbersOf(rule[0]);
        if (range.size() == 2 && gap <= range[0] && gap >= range[1])
            return static_cast<float>(wholeOf(rule[1]) + 100) / 100;
    }
    // Without a fitting rule the base score stays as it is.
    return 1;
}

// Changes the contents and not the array itself, so whoever holds the kept array sees the new
// entries. A null source leaves the old entries in place. The two must be different arrays, since
// the first is emptied before the second is read.
void refill(ValueArray* kept, const ValueArray* told)
{
    if (!told)
        return;
    kept->clear();
    kept->addAll(told);
}
} // namespace

// Gives the first event of the right type and doesn't look at its times, so a war that has ended
// can still be returned while isDue says no.
ActivityEventObj* ServerWar::announced()
{
    if (const ValueArray* list = events().m_eventList)
        for (RefObject* entry : *list)
            if (auto* event = dynamic_cast<ActivityEventObj*>(entry);
                event && event->type == ActivityEventObj::crossServerWar)
                return event;
    return nullptr;
}

// Looks through the whole list and doesn't rely on announced(), so an ended war can't hide a later
// one. An end time of 0 counts as not yet over.
bool ServerWar::isDue()
{
    if (const ValueArray* list = events().m_eventList)
        for (RefObject* entry : *list)
            if (const auto* event = dynamic_cast<ActivityEventObj*>(entry);
                event && event->type == ActivityEventObj::crossServerWar &&
                (event->endTime == 0 || event->endTime > worldTime()))
                return true;
    return false;
}

ServerWar::Phase ServerWar::phaseOf(const ActivityEventObj& war)
{
    const int now = worldTime();
    // Tested first, so a start time of 0 gives unknown only if the end doesn't lie ahead.
    if (war.startTime < now && now < war.endTime)
        return Phase::running;
    if (war.startTime == 0)
        return Phase::unknown;
    return now < war.startTime ? Phase::coming : Phase::over;
}

// Counts down to the end while the war runs and to the start before it. With 3725 seconds left the
// time reads 01:02:05.
std::string ServerWar::timeText(const ActivityEventObj& war)
{
    const int now = worldTime();
    switch (phaseOf(war))
    {
    case Phase::running:
        return localText("105805", {CC_SECTOA(war.endTime - now)});
    case Phase::unknown:
        return localText("105800");
    case Phase::coming:
        return localText("105804", {CC_SECTOA(war.startTime - now)});
    default:
        return localText("133083");
    }
}

int ServerWar::secondsLeftOfRound(int endTime)
{
    constexpr int secondsOfHour = 3600;
    // A round lasts the time factor in hours, and at least one hour, which also rules out a
    // division by zero. With a factor of 2 a round has 7200 seconds; 15000 seconds before the end,
    // 15000 % 7200 = 600 are left of it. Once the end has passed the result is zero or negative.
    return (endTime - worldTime()) % (std::max(events().m_ckfTimeFactor, 1) * secondsOfHour);
}

bool ServerWar::hasCompleteTarget()
{
    return std::ranges::any_of(
        QuestController::getInstance()->m_ckfTasks, [](const auto& task)
        { return task.second->type == QuestInfo::crossServer && task.second->state == QuestInfo::complete; });
}

// Call it once for each reply: it alters the kingdom entries inside the reply, so a second pass
// would insert the effect again. Without "ckfReward" the rewards kept so far remain.
void ServerWar::keepRewards(const ValueDict* reply)
{
    const ValueDict* rewards = reply->getDict("ckfReward");
    if (!rewards)
        return;
    refill(events().getCkfMemberReward(), rewards->getArray("member"));
    const ValueArray* kingdoms = rewards->getArray("kingdom");
    for (ValueDict* range : recordsOf(kingdoms))
    {
        if (!range->has("effect"))
            continue;
        // A range may have an effect and no rewards; it needs an array for the insertion below.
        if (!range->getArray("reward"))
            range->set("reward", ValueArray::create());
        ValueDict* effect = ValueDict::create();
        effect->set("type", "17"); // of the tables
        effect->set("value", range->get("effect"));
        // Put in front, so the effect is the first of the range's rewards.
        range->getArray("reward")->insert(0, effect);
    }
    refill(events().getCkfKingdomReward(), kingdoms);
}

// Shows whatever the controller holds at this moment, so keepRewards should have run before.
void ServerWar::openRewards(bool ofKingdoms)
{
    openPopup(
        ofKingdoms
            ? ActivityRewardView::create(events().getCkfKingdomReward(), ActivityRewardView::warKingdoms)
            : ActivityRewardView::create(events().getCkfMemberReward(), ActivityRewardView::warPlayers));
}

void ServerWar::openRanking(bool ofKingdoms)
{
    openPopup(ActivityHistoryView::create(ofKingdoms ? ActivityHistoryView::warKingdoms
                                                     : ActivityHistoryView::warPlayers));
}

void ServerWar::openScoreTable()
{
    // Three levels of the main city make one soldier level: 1 to 3 give 1, 4 to 6 give 2, and from
    // 28 on it is 10.
    const int ownLevel = std::min((FunBuildController::getInstance()->getMainCityLv() - 1) / 3 + 1, levels);
    const auto base = static_cast<float>(wholeOf(scoreSetting("k9")));
    std::string text = localText("138055") + "\n";
    for (int level = 1; level <= levels; ++level)
    {
        // With a base of 10, an own level of 5 and a factor of 1.5 for a gap of 2, level 7 scores
        // 15. Fractions are cut off, not rounded.
        const int score = static_cast<int>(base * scoreFactor(level - ownLevel));
        text += localText("138069", {std::to_string(level), std::to_string(score)}) + "\n";
    }
    text += localText("138070");
    openPopup(TipsView::create(text, static_cast<int>(HorizontalAlignment::left)));
}
