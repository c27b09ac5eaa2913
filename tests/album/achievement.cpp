/*
 * Shows the achievements, their details and the medals. After each log-in winMedals gives the
 * player a medal, which the pages then find in the controller. The details are reached by a tap in
 * the open window, a second after it has come, while the other views are created directly.
 */
#include "album/Album.h"

#include "controller/AchievementController.h"
#include "kit/Find.h"

#include "view/popup/achievement/AchieveFinishView.h"
#include "view/popup/achievement/AchievementNewPopUpView.h"
#include "view/popup/achievement/AchievementNewTaskCell.h"
#include "view/popup/achievement/AchievementNewView.h"
#include "view/popup/achievement/MedalNewView.h"

namespace
{
void winMedals(Album&)
{
    auto* achievements = AchievementController::getInstance();
    // The medal must be in the map already: at() throws for an unknown key and adds nothing.
    achievements->m_myMedalMap.at("261001").obtained = true;
    achievements->m_myMedalMap.at("261001").level = 3;
}

const Album::Pages pages = {
    {"AchievementNewPopUpView", [](Album& a) { a.openPanel<AchievementNewPopUpView>(); }},
    {"RewardShowInfoView",
     [](Album& a)
     {
         a.openPanel<AchievementNewPopUpView>();
         a.pass(1s);
         a.tap(a.top<AchievementNewPopUpView>(), "m_stageBtn");
     }},
    {"AchievementDetailPopUpView",
     [](Album& a)
     {
         auto* window = a.openPanel<AchievementNewPopUpView>();
         a.pass(1s);
         // Counted from 0, so this is the second task; with fewer than two cells at() throws.
         a.touch(a.node(findDownwards<AchievementNewTaskCell>(window).at(1), "m_nameTxt"));
     }},
    {"AchieveFinishView", [](Album& a) { a.open<AchieveFinishView>("2200101"); }},
    {"AchievementNewView", [](Album& a) { a.openPanel<AchievementNewView>(0); }},
    {"AchievementNewView medals", [](Album& a) { a.openPanel<AchievementNewView>(1); }},
    {"MedalNewView",
     [](Album& a)
     {
         auto* achievements = AchievementController::getInstance();
         achievements->getOtherMedalInfo(nullptr);
         // Unlike at() above, the brackets add the medal when the map lacks it, so this works on
         // an empty map too.
         achievements->m_otherMedalMap["261002"].obtained = true;
         achievements->m_otherMedalMap["261002"].level = 7;
         a.openPanel<MedalNewView>();
     }},
};

const Album::Chapter chapter("achievement", pages, {.begin = winMedals});
} // namespace
