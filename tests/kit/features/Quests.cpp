#include "controller/AchievementController.h"
#include "kit/Feature.h"

namespace
{
void forget()
{
    AchievementController::getInstance()->init(); // its switch and a post that waits outlive a log-out
}

const Feature::Added quests({.forget = forget});
} // namespace
