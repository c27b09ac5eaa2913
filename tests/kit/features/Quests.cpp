/*
 * Describes current quests and finished achievements, and starts the achievement controller afresh
 * on forget. The quest controller is only read here.
 */
#include "controller/AchievementController.h"
#include "controller/QuestController.h"
#include "kit/Feature.h"

namespace
{
void forget()
{
    AchievementController::getInstance()->init(); // its switch and a post that waits outlive a log-out
}

void tell(Belongings& all)
{
    const auto describe = [&](const QuestController::Quests& quests)
    {
        // A quest with num 3 and state 1 reads "3 done, state 1". A quest that is no longer
        // current loses its entry.
        for (const auto& [id, quest] : quests)
            all["quest " + id] = std::to_string(quest->num) + " done, state " + std::to_string(quest->state);
    };
    describe(QuestController::getInstance()->m_currentQuests);
    for (const auto& [id, level] : AchievementController::getInstance()->m_finishedIds)
        all["achievement " + id] = std::to_string(level);
}

const Feature::Added quests({.forget = forget, .told = tell});
} // namespace
