/*
 * Shows the scripted battles and what the scene looks like once they are over. The newer battles
 * are hung into the city, while BattlefieldScene is opened on its own; notifications then move the
 * scripts on. Each page lets some seconds pass, so that the picture shows the middle of the
 * action.
 */
#include "album/Album.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "scene/battle/BattleCargoSceneNew.h"
#include "scene/battle/BattlefieldScene.h"
#include "scene/battle/BattlefieldSceneNew.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"

namespace
{
/** Scripted battles have their places in the city. */
void fight(Album& a, Node* battle)
{
    a.city()->onMoveToPos(2952, 1250, 0, 0, 1.2f, false);
    // Two levels above the building, so that the battle moves along with the city, and at 3000 to
    // lie over what has a lower order there.
    a.city()->getSpeBuildById(SpeBuild::dragonBattle)->getParent()->getParent()->addChild(battle, 3000);
    a.pass(8s);
}

const Album::Pages pages = {
    {"BattlefieldSceneNew", [](Album& a) { fight(a, BattlefieldSceneNew::create()); }},
    {"ImperialScene after the battle",
     [](Album& a)
     {
         post(BattlefieldSceneNew::isOver);
         a.pass(1s);
     }},
    {"BattleCargoSceneNew", [](Album& a) { fight(a, BattleCargoSceneNew::create(false, true)); }},
    {"ImperialScene after the cargo",
     [](Album& a)
     {
         post(BattlefieldSceneNew::isOver);
         a.pass(1s);
     }},
    {"BattlefieldScene",
     [](Album& a)
     {
         a.open<BattlefieldScene>();
         // Posted after the scene is open, since a notification reaches only those who already
         // listen.
         post("guide_begin1");
         a.pass(4s);
     }},
    {"BattlefieldScene dragon",
     [](Album& a)
     {
         a.open<BattlefieldScene>();
         post("guide_begin2");
         a.pass(4s);
     }},
};

const Album::Chapter chapter("battles", pages);
} // namespace
