/*
 * Plays marches on the world map by touch, from the deploy window to the request the server gets.
 * Tests open the window on a tile, often change the world beneath it, press the march button, then
 * compare three traces: requests sent, popups left open and soldiers counted as away. The window's
 * picture of its target can grow old while it is open, so several tests turn on what the press
 * does with a tile that has changed since. Requests add up over a test, so a check for an empty
 * list covers the earlier rounds of a loop too.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/TroopsController.h"
#include "kit/Figure.h"
#include "kit/OnMap.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "model/MarchInfo.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/army/SoldierCell.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/UseItemStatusView.h"
#include "view/popup/items/UseResToolView.h"

#include <algorithm>

class MarchPlay : public OnMap
{
protected:
    // Opens the window through the world, as a tap on the map would lead to it, and lets a second
    // pass before taking the topmost popup as the result.
    BattleView* deployTo(const Point& place, MarchMethodType method = MarchMethodType::undecided)
    {
        world->openMarchDeploy(at(place), 0, 0, method, -1, "", WorldCityType::empty, 1);
        pass(1s);
        return top<BattleView>();
    }
    // Sums the marching soldiers of every kind in the client's own army data, so it shows what the
    // client believes and not what a request said.
    static int away()
    {
        int count = 0;
        for (const auto& [id, soldiers] : GlobalData::shared()->armyMap)
            count += soldiers.march;
        return count;
    }
};

TEST_F(MarchPlay, AHuntWaitsForStaminaAndAMarchToAFieldTakesTheChosenSoldiersAway)
{
    // Stamina is empty as of this moment; with an older time stamp, the time gone by could count
    // as regained stamina.
    world->currentStamina = 0;
    world->lastStaminaTime = world->getTime();
    BattleView* view = deployTo(monster);
    picture("BattleView-hunt");
    tap(view, "m_marchBtn");
    EXPECT_TRUE(server.sent("world.march").empty());
    EXPECT_TRUE(TroopsController::getInstance()->savedBattles.empty());

    closeAll();
    view = deployTo(farm);
    picture("BattleView-farm");
    const int chosen = figureIn(text(view, "m_msg1Label"));
    EXPECT_GT(chosen, 0);
    EXPECT_NE(text(view, "m_timeLabel"), "00:00:00");
    // The spot is worked out once, before the first touch, because the window may be gone when the
    // second touch lands there.
    const Point button = middleOf(node(view, "m_marchBtn"));
    touch(button);
    touch(button);
    pass(1s);
    EXPECT_EQ(popups(), 0) << "the second tap went through to the HUD";
    EXPECT_EQ(server.sent("world.march").at(0)["school_uuid"], "427000-21");
    EXPECT_EQ(away(), chosen);
}

TEST_F(MarchPlay, NobodyCampsWhereTheTargetHasLeft)
{
    for (const Point& target : {farm, monster, enemyCity})
    {
        // The window opens while the target still stands; the tile is emptied only afterwards, so
        // the press itself has to notice the change.
        BattleView* view = deployTo(target);
        tile(target).cityType = WorldCityType::empty; // as others' news have it
        tap(view, "m_marchBtn");
        EXPECT_EQ(takeHints(), localText("103730"));
        EXPECT_TRUE(server.sent("world.march").empty());
        EXPECT_EQ(popups() + away(), 0);
    }

    // Land that was empty from the start is a wish to camp, so the same press now sends the one
    // request of the whole test.
    tap(deployTo(emptyLand), "m_marchBtn");
    EXPECT_EQ(server.sent("world.march").size(), 1u) << "as he wanted to camp";
}

TEST_F(MarchPlay, WhoHasSettledInTheTargetsPlaceIsLeftInPeace)
{
    for (const auto& [method, settler] :
         {std::pair(MarchMethodType::undecided, "Maud"), {MarchMethodType::rally, "Ulf"}})
    {
        BattleView* view = deployTo(enemyCity, method);
        // The owner is read from the tile in each round, since in the second round it is the first
        // settler, Maud, who has to move out before Ulf moves in.
        server.pushes("push.world.mv",
                      json(R"({"o": ?, "t": 0, "i": ?})", tile(enemyCity).ownerName, at(enemyCity)));
        server.pushes("push.world.mv", json(R"({"o": ?, "t": 1, "l": 9, "i": ?})", settler, at(enemyCity)));
        // Without this the checks below would also pass if the pushes had changed nothing.
        ASSERT_EQ(tile(enemyCity).ownerName, settler);
        tap(view, "m_marchBtn");
        EXPECT_TRUE(server.sent("world.march").empty()) << settler;
        EXPECT_EQ(popups(), 0) << settler;
    }
}

TEST_F(MarchPlay, WhetherAnEnemyOfTheAllianceIsStillThereIsTheServersToSay)
{
    // The window comes from the alliance's side with only a tile index, and the client's map shows
    // that tile as empty. Unlike a target picked on the map, this one is not turned down before
    // the request is sent.
    AllianceManager::getInstance()->onAttackView(static_cast<int>(at(emptyLand)));
    pass(1s);
    tap(top<BattleView>(), "m_marchBtn");
    EXPECT_EQ(server.sent("world.march").size(), 1u) << "the map may not have seen him arrive";
    EXPECT_EQ(takeHints(), localText("103730"));
    EXPECT_EQ(away(), 0);
}

TEST_F(MarchPlay, TheItemsForSizeAndStaminaLeadBackToAMarchThatCanLeave)
{
    BattleView* view = deployTo(monster);
    // Changes the proposed choice of soldiers, so that a window which chose anew on return would
    // show another number than the one kept here.
    press(findDownwards<SoldierCell>(view).at(0), "onSubClick");
    const std::string chosen = text(view, "m_msg1Label");
    tap(view, "m_addBtn");
    ASSERT_TRUE(top<UseItemStatusView>());
    picture("BattleView-sizeItems");
    post(WorldController::troopsBack); // the return alone asks for the drill grounds
    tap(UIComponent::getInstance(), "m_popupReturnBtn");
    ASSERT_EQ(top<BattleView>(), view);

    press(view, "onAddStamineClick");
    pass(1s);
    ASSERT_TRUE(top<UseResToolView>());
    picture("BattleView-staminaItems");
    tap(UIComponent::getInstance(), "m_popupReturnBtn");
    ASSERT_EQ(top<BattleView>(), view);
    EXPECT_EQ(text(view, "m_msg1Label"), chosen);
    picture("BattleView-back");
    tap(view, "m_marchBtn");
    EXPECT_EQ(popups(), 0);
    EXPECT_GT(away(), 0);
}

TEST_F(MarchPlay, AGarrisonIsUnderWayAsLongAsItsButtonSays)
{
    lookAt(ownFortress);
    BattleView* view = deployTo(ownFortress);
    ASSERT_TRUE(view);
    const std::string told = text(view, "m_timeLabel");
    tap(view, "m_marchBtn");
    // Takes the first own march it finds, which is the garrison only as long as no other own march
    // is under way.
    const auto march =
        std::ranges::find_if(world->marchInfo, [](const auto& entry) { return entry.second.isOwn(); });
    ASSERT_NE(march, world->marchInfo.end());
    // The march time is in milliseconds and the label in whole seconds, hence the division before
    // both are compared as text.
    EXPECT_EQ(CC_SECTOA(static_cast<int>(march->second.marchTime / 1000)), told);
}
