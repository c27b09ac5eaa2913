/*
 * Lists the pages that show the popups about buildings, as pairs of a page name and a function
 * that opens the view on the Album it is given. Views of a standing building get its id from
 * a.building, while the creating and listing views get one of Album's places. Two pages ask
 * FunBuildController first and open nothing when the place they need is already unlocked. The
 * table then goes to a chapter named "buildings".
 */
#include "album/Album.h"

#include "controller/FunBuildController.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/buildings/BuildListView.h"
#include "view/popup/buildings/BuildMoreInfoView.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/buildings/ChooseUnlockBigTile.h"
#include "view/popup/buildings/DrillsUnlockView.h"
#include "view/popup/buildings/FunBuildView.h"
#include "view/popup/buildings/UnlockItemInfoView.h"

namespace
{
constexpr int castle = 400;
constexpr int depot = 404;
constexpr int barracks = 423;
constexpr int tower = 417;

const Album::Pages pages = {
    {"BuildCreateView", [](Album& a) { a.openPanel<BuildCreateView>(Album::freeField); }},
    {"BuildCreateView all built", [](Album& a) { a.openPanel<BuildCreateView>(Album::freeYard); }},
    {"BuildListView", [](Album& a) { a.openPanel<BuildListView>(Album::freeField); }},
    {"BuildMoreInfoView", [](Album& a) { a.open<BuildMoreInfoView>(a.building(castle), false, -1); }},
    {"BuildMoreInfoView tower", [](Album& a) { a.open<BuildMoreInfoView>(a.building(tower), false, -1); }},
    {"BuildUpgradeView", [](Album& a) { a.openPanel<BuildUpgradeView>(a.building(barracks), 0); }},
    {"ChooseUnlockBigTile",
     [](Album& a)
     {
         // The controller picks the zone, so the page follows the player's progress rather than a
         // fixed tile.
         const int zone = FunBuildController::getInstance()->recommandUnLockTile();
         if (zone != -1) // none is left once the player has opened them all
             a.openPanel<ChooseUnlockBigTile>(zone);
     }},
    {"DrillsUnlockView",
     [](Album& a)
     {
         const int slot = 25;
         // The view needs both numbers: the slot, and the key that the slot has in the city's map.
         const int ground = fullCity::keyAt(slot);
         if (!FunBuildController::getInstance()->getFunbuildById(ground).isUnlocked)
             a.openPanel<DrillsUnlockView>(ground, slot);
     }},
    {"FunBuildView", [](Album& a) { a.openPanel<FunBuildView>(a.building(depot)); }},
    {"UnlockItemInfoView",
     [](Album& a) { a.open<UnlockItemInfoView>("Archers", "They shoot from behind.", "icon_exp.png"); }},
};

// Objects in one source file are built from top to bottom, so pages must stay above the chapter
// that takes it.
const Album::Chapter chapter("buildings", pages);
} // namespace
