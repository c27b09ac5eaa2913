/*
 * Shows the dragon views: training, the wheel and its players, the egg before it hatches, and the
 * buildings of the dragon valley. takeDragon fetches a dragon for the chapter, and the pages about
 * training and the wheel then reach it through dragon(). The egg pages set their own times through
 * layEgg before they open anything. Pages marked with valley are shown on that scene, where
 * showRing touches a building as a player would.
 */
#include "Ext/Everyday.h"
#include "album/Album.h"

#include "Net/command/DragonTurntableCommands.h"
#include "Net/command/TrainDragonCommands.h"
#include "controller/DragonTurntableController.h"
#include "controller/TrainDragonController.h"
#include "kit/Find.h"
#include "kit/ServerData.h"
#include "scene/dragon/DragonBuildBtnsView.h"
#include "scene/dragon/DragonScene.h"
#include "view/dragonView/DragonBornView.h"
#include "view/dragonView/DragonBuildListView.h"
#include "view/dragonView/DragonBuildUpgradeView.h"
#include "view/dragonView/DragonBuildView.h"
#include "view/dragonView/DragonFoodMakeView.h"
#include "view/dragonView/DragonInfoView.h"
#include "view/dragonView/DragonMakeEggView.h"
#include "view/dragonView/DragonUpgradeView.h"
#include "view/popup/TrainDragon/DragonActionView.h"
#include "view/popup/TrainDragon/DragonLevelUpPopUpView.h"
#include "view/popup/TrainDragon/DragonTurntableView.h"
#include "view/popup/TrainDragon/TipView.h"
#include "view/popup/TrainDragon/TrainDragonView.h"
#include "view/popup/TrainDragon/UseGoldConfirmDialog.h"
#include "view/popup/dragons/DragonGetCdPopView.h"
#include "view/popup/dragons/DragonGetTips.h"
#include "view/popup/dragons/DragonGetUnLockTile.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
using Wheel = DragonTurntableController;

constexpr int hatchery = 450000000;
// A short name for the scene, given as the third value of the pages that need the valley.
constexpr int valley = SceneController::sceneDragonValley;

// Gives the first dragon in the map by reference, so whoever changes the result changes the game's
// own data. A missing dragon is reported by an exception here, since reading begin() of an empty
// map is undefined.
TrainDragonInfo& dragon()
{
    auto& dragons = TrainDragonController::getInstance()->m_dragonMap;
    if (dragons.empty())
        throw std::out_of_range("nobody has a dragon");
    return dragons.begin()->second;
}

/** It is warm, and hatches in that many seconds. */
void layEgg(Album& a, int hatchesIn, bool mustCool)
{
    // The time is read once, so that the game's own copy and the server's answer name the same
    // second. At 1000 with hatchesIn 1500 both say 2500, and the cooling would end at 1045.
    const int now = serverTime();
    GlobalData::shared()->dragonEggFetchTime = now + hatchesIn;
    // The question marks are filled in the order of the values that follow the text. The answer
    // has to be in place before a view opens that may ask for it.
    a.server.replies(
        "get.first.dragon.egg.info",
        json(R"({"temperature": 3, "buyCoolPrice": 30, "dragonEggFetchTime": ?, "coolingFinishSec": ?,
            "isCooling": ?})",
             now + hatchesIn, now + 45, mustCool));
}

// Fills the panel with three made-up players, either to steal from or to ask for help, depending
// on kind.
void openPlayers(Album& a, int kind)
{
    // The panel comes first, so that it is there when the controller receives the players.
    a.openPanel<DragonActionView>(kind, dragon().uuid);
    // The last player has no "abbr", so the list also shows somebody without an alliance tag.
    ValueArray* players = serverData(R"({"array": [
        {"uid": "bram", "name": "Bram", "pic": "g012", "level": 6, "pointId": 601500, "abbr": "RUN", "num": "1800", "rType": "WOOD"},
        {"uid": "torvald", "name": "Torvald Longstride", "pic": "g045", "level": 21, "pointId": 602911, "abbr": "OAK", "num": "125000", "rType": "FOOD"},
        {"uid": "luna", "name": "Luna", "pic": "g046", "level": 39, "pointId": 604710, "num": "5200", "rType": "IRON"}]})")
                              ->getArray("array");
    // Both calls take the same data. Any kind other than steal ends up as support, so a new kind
    // would need its own branch.
    if (kind == Wheel::steal)
        Wheel::getInstance()->initStealUserInfo(players, kind, dragon().uuid);
    else
        Wheel::getInstance()->initSupportUserInfo(players, kind, dragon().uuid);
}

/** Of the building on that slot. */
void showRing(Album& a, int slot)
{
    DragonScene* scene = DragonScene::current();
    const auto tap = [&]
    {
        // The scene first moves to the building, and the second that follows lets it come to rest.
        // The position worked out below would be wrong while it still moves.
        scene->onMoveToBuildAndOpen(slot, 2, 0, true);
        a.pass(1s);
        // The nodes are named after their slots, so slot 2 is found as "m_node2".
        const Node* place = a.node(scene, "m_node" + std::to_string(slot));
        const Size size = place->getContentSize();
        // Half the size is added because the position is taken as the lower left corner: a node at
        // (100, 50) of size 80 by 40 gives (140, 70).
        const Point middle = place->getPosition() + Point(size.width / 2, size.height / 2);
        // The point goes through the scene's own conversion for its scrolled ground and then to
        // world space, which is where touches are given.
        a.touch(scene->convertToWorldSpace(scene->onGetSceenPt(middle.x, middle.y)));
        a.pass(3s);
    };
    // A first touch may only collect what the building has produced and leave the ring hidden. The
    // second touch then opens it. When the ring is already visible, another touch is left out, as
    // it could close it again.
    tap();
    if (!findIn<DragonBuildBtnsView>(scene)->isVisible()) // that was the harvest
        tap();
}

const Album::Pages pages = {
    {"TrainDragonView", [](Album& a) { a.openPanel<TrainDragonView>(1); }},
    {"TrainDragonView forces",
     [](Album& a)
     {
         auto* view = a.openPanel<TrainDragonView>(1);
         a.pass(500ms);
         a.tap(view, "m_btnTreat");
     }},
    {"TipView", [](Album& a) { a.open<TipView>(TipView::forces, dragon())->setPosition(200, 568); }},
    {"DragonLevelUpPopUpView",
     [](Album& a)
     {
         // A copy, unlike the reference that dragon() returns, so raising the level here leaves
         // the player's dragon as it was for the later pages.
         TrainDragonInfo grown = dragon();
         grown.level = 2;
         a.openPanel<DragonLevelUpPopUpView>()->setDate(grown);
         a.pass(2s); // it turns into its next shape
     }},
    {"DragonTurntableView",
     [](Album& a)
     {
         // The panel opens first, then the command asks for the wheel's data and gets a second for
         // its answer. The defence is set last, so that the answer cannot overwrite it.
         a.openPanel<DragonTurntableView>(1);
         (new DragonTurntableCommand(dragon().uuid))->sendAndRelease();
         a.pass(1s);
         Wheel::getInstance()->initDefendInfo(2);
     }},
    {"UseGoldConfirmDialog", [](Album& a) { a.open<UseGoldConfirmDialog>(UseGoldConfirmDialog::freeSpin); }},
    {"UseGoldConfirmDialog paid",
     [](Album& a) { a.open<UseGoldConfirmDialog>(UseGoldConfirmDialog::paidSpin); }},
    {"DragonActionView", [](Album& a) { openPlayers(a, Wheel::steal); }},
    {"DragonActionView help", [](Album& a) { openPlayers(a, Wheel::support); }},

    {"DragonGetUnLockTile",
     [](Album& a)
     {
         a.open<DragonGetUnLockTile>();
         a.pass(4s);
     }},
    {"DragonGetTips",
     [](Album& a)
     {
         // The hatching time must be set before the display decides whether to add its hint.
         layEgg(a, 1500, false);
         UIComponent::getInstance()->checkAddDragonGetTips();
     }},
    {"DragonGetCdPopView",
     [](Album& a)
     {
         layEgg(a, 1500, false);
         a.open<DragonGetCdPopView>();
     }},
    {"DragonGetCdPopView hot",
     [](Album& a)
     {
         // Same egg as on the page before, but with isCooling set in the answer.
         layEgg(a, 1500, true);
         a.open<DragonGetCdPopView>();
     }},
    {"DragonGetCdPopView ready",
     [](Album& a)
     {
         // A time one second in the past makes the egg ready at once, with no countdown to sit
         // through.
         layEgg(a, -1, false);
         a.open<DragonGetCdPopView>();
         a.pass(1s);
     }},

    {"DragonScene valley",
     [](Album&)
     {
         // Clears the time that the egg pages have left in GlobalData, then lets the display check
         // its hint again, so that the valley is shown without it.
         GlobalData::shared()->dragonEggFetchTime = 0;
         UIComponent::getInstance()->checkAddDragonGetTips();
     },
     valley},
    {"DragonBuildListView",
     [](Album& a)
     {
         a.openPanel<DragonBuildListView>(1);
         a.pass(1s);
     },
     valley},
    {"DragonBuildUpgradeView", [](Album& a) { a.openPanel<DragonBuildUpgradeView>(hatchery, 0); }, valley},
    {"DragonBuildUpgradeView new", [](Album& a) { a.openPanel<DragonBuildUpgradeView>(451000, 1); }, valley},
    {"DragonBuildView", [](Album& a) { a.openPanel<DragonBuildView>(hatchery); }, valley},
    {"DragonFoodMakeView", [](Album& a) { a.openPanel<DragonFoodMakeView>(); }, valley},
    {"DragonBornView", [](Album& a) { a.openPanel<DragonBornView>(); }, valley},
    {"DragonInfoView", [](Album& a) { a.openPanel<DragonInfoView>(); }, valley},
    {"DragonMakeEggView", [](Album& a) { a.openPanel<DragonMakeEggView>(); }, valley},
    {"DragonUpgradeView", [](Album& a) { a.openPanel<DragonUpgradeView>(); }, valley},
    {"DragonBuildBtnsView", [](Album& a) { showRing(a, 0); }, valley},
    {"DragonBuildBtnsView field", [](Album& a) { showRing(a, 2); }, valley},
};

/** The dragon comes as a gift, which the display announces. */
void takeDragon(Album& a)
{
    (new OldUserGetDragon)->sendAndRelease();
    // The dragon arrives with the server's answer. The loop stops as soon as the map holds one and
    // gives up after 20 waits of a second, after which dragon() would throw on the pages that need
    // it.
    for (int i = 0; i < 20 && TrainDragonController::getInstance()->m_dragonMap.empty(); ++i)
        a.wait(1s);
    // The announcement gets two seconds to appear before it is closed; otherwise it could still
    // lie over the first page.
    a.pass(2s);
    UIComponent::getInstance()->onGetDragonCloseSelf();
}

// The chapter brings its own player data, four kinds of items in different amounts, and has
// takeDragon run for it as begin.
const Album::Chapter chapter("dragons", pages,
                             {.player = R"({"items": [
    {"itemId": 200951, "count": 6, "uuid": "item-200951"}, {"itemId": 200952, "count": 1, "uuid": "item-200952"},
    {"itemId": 200953, "count": 3, "uuid": "item-200953"}, {"itemId": 200954, "count": 3, "uuid": "item-200954"}]})",
                              .begin = takeDragon});
} // namespace
