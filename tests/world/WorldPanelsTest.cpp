/*
 * Drives the popups of the world map the way a player does, with taps, typed text and server
 * pushes, and reads back the texts, cells and requests that result. WorldPanels opens panels and
 * feeds kingdom lists; TreasureMaps and WorldTaskPanel add builders for the JSON their panels live
 * on. The usual course is to open a panel, push the list it waits for, tap, look at what was sent,
 * and push the reply. Much of the care goes to timing: taps during an open request, right after a
 * reply, or after the panel was closed and opened again. Time moves on through pass, so delays and
 * animations are stepped through explicitly.
 */
#include "WorldRequests.h"
#include "controller/PopupViewController.h"
#include "kit/OnTablet.h"
#include "kit/Shown.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/WorldTaskController.h"
#include "engine/control/Menu.h"
#include "engine/control/ScrollView.h"
#include "model/QueueInfo.h"
#include "scene/world/ServerListPopUpView.h"
#include "view/popup/world/TreasureMapView.h"
#include "view/popup/world/WorldBannerRankView.h"
#include "view/popup/world/WorldPopupOnceView.h"
#include "view/popup/world/WorldTaskCell.h"
#include "view/popup/world/WorldTaskPopView.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsSupersetOf;

namespace
{
class WorldPanels : public WorldRequests
{
protected:
    // Hands the list straight to the parser, so no request has to be sent first.
    void listKingdoms(const std::string& entries)
    {
        world->parseServerList(serverData(json(R"({"list": [...]})", entries)));
    }
};

TEST_F(WorldPanels, TheIntroductionOpensAtItsTopAndScrollsToItsEnd)
{
    auto* view = open<WorldPopupOnceView>();
    Node* list = node(view, "m_infoList");
    // The y of the node's origin in world coordinates, which makes nodes with different parents
    // comparable.
    const auto heightOf = [&](const char* name) { return node(view, name)->convertToWorldSpace({}).y; };
    EXPECT_EQ(heightOf("m_infoNode1"), heightOf("m_infoList") + list->getContentSize().height);
    auto* scroll = findIn<ScrollView>(list);
    // Offset zero lines up the lower edges of content and window, which is the end of the text.
    scroll->setContentOffset({});
    Node* last = node(view, "m_infoLabel14");
    // The label's height is taken off to reach its lower edge, which must lie 10 to 30 above the
    // list's lower edge.
    EXPECT_NEAR(heightOf("m_infoLabel14") - last->boundingBox().size.height, heightOf("m_infoList") + 20, 10);
    tap(view, "m_closeBtn");
    EXPECT_FALSE(top());
}

TEST_F(WorldPanels, BannersAreRankedByTheirKings)
{
    // Only kingdoms with a king count. FR has none and gets no row; the king without a banner goes
    // under "No country"; that leaves US with 2, and DE, GB and "No country" with 1 each.
    listKingdoms(R"({"id": 1, "banner": "DE", "kingName": "a"}, {"id": 2, "banner": "US", "kingName": "b"},
        {"id": 3, "banner": "US", "kingName": "c"}, {"id": 4, "banner": "FR"}, {"id": 5, "kingName": "d"},
        {"id": 6, "banner": "GB", "kingName": "e"})");
    const auto rows = findDownwards<WorldBannerRankCell>(openPanel<WorldBannerRankView>(0));
    ASSERT_EQ(rows.size(), 4u);
    // The first row shows no rank as text, while the fourth does.
    EXPECT_THAT(textsShownIn(rows[0]), ElementsAre("United States", "2"));
    EXPECT_THAT(textsShownIn(rows[3]), ElementsAre("4", "No country", "1"));
}

TEST_F(WorldPanels, ManyKingdomsAreDrawnNineAFrameFromThePlayersOutward)
{
    std::string entries = R"({"id": 1})";
    for (int id = 2; id <= 45; ++id)
        entries += json(R"(, {"id": ?})", id);
    listKingdoms(entries);
    player().serverId = 30;
    madeUp({"world_occupy_self.png"}); // it comes with the world scene
    auto* view = ServerListPopUpView::create();
    Node* kingdoms = spritesShownIn(view, "BD_servername.png").at(0)->getParent();
    // The sprite occurs twice for each kingdom, hence the division.
    const auto drawn = [&] { return spritesShownIn(view, "BD_servername.png").size() / 2; };
    // Creating the view draws the first nine at once. The other 36 follow in later frames, so the
    // time passed below has to cover at least four of them.
    EXPECT_EQ(drawn(), 9u);
    // The player's own kingdom comes first although it is the thirtieth in the list, so that it is
    // there from the first frame.
    EXPECT_EQ(kingdoms->getChildren().front()->getTag(), 30);
    PopupViewController::getInstance()->addPopupInView(view);
    pass(200ms);
    EXPECT_EQ(drawn(), 45u);
    EXPECT_LT(textsShownIn(view).size(), 45u); // the far ones are hidden
}

class TreasureMaps : public WorldPanels
{
protected:
    static constexpr int mapItem = 200044;

    TreasureMapView* openMaps()
    {
        item(mapItem).setCNT(3);
        return open<TreasureMapView>(3, mapItem);
    }
    // The target travels as a tile number, and the panel shows it as "x,y". A colour other than
    // the panel's 3 makes a map that must not be listed.
    static std::string mapTo(const std::string& uuid, int x, int y, int colour = 3)
    {
        return json(R"({"treasureId": 200044, "uuid": ?, "targetId": ?, "colour": ?})", uuid, at(x, y),
                    colour);
    }
};

TEST_F(TreasureMaps, ArePagedVisitedAndDestroyed)
{
    TreasureMapView* view = openMaps();
    EXPECT_TRUE(isWaiting());
    // Map x has colour 2 and is left out, so the panel counts three pages: a, b and c.
    push("treasuremap.get", json(R"({"treasureMap": [..., ..., ..., ...]})", mapTo("a", 1134, 567),
                                 mapTo("x", 9, 9, 2), mapTo("b", 5, 20), mapTo("c", 180, 190)));
    picture("TreasureMapShown");
    EXPECT_FALSE(isWaiting());
    EXPECT_THAT(textsShownIn(view), IsSupersetOf({"1/3", "1134,567"}));
    EXPECT_EQ(node(view, "m_sprPos")->getPosition() - node(view, "m_nodePos5")->getPosition(),
              Point(156, 227));
    EXPECT_FALSE(node(view, "m_boxSpr1")->isVisible());
    EXPECT_EQ(node(view, "m_nodeItem")->getChildrenCount(), 5 + 3);

    // Going back from the first page leads round to the last.
    tap(view, "m_preBtn");
    EXPECT_THAT(textsShownIn(view), Contains("3/3"));
    // Typed pages are brought into range: 0 becomes 1, and a number too large for 32 bits becomes
    // the last page. Characters that are no digits are dropped, so "a2" means 2.
    for (const auto& [typed, page] : {std::pair("0", "1/3"), {"99999999999", "3/3"}, {"a2", "2/3"}})
    {
        touch(findIn<EditBox>(view));
        EditBox::inputChanged(typed);
        EditBox::inputEnded(typed, true);
        EXPECT_THAT(textsShownIn(view), Contains(page));
    }
    // The same touch without a keyboard closes the panel, as the next test relies on.
    touch(Point(5, 5)); // closes only the keyboard
    ASSERT_EQ(top(), view);

    tap(view, "m_btnDestroy");
    sayYes();
    // The last typed page was 2, which is map b. With it gone, c moves up to page 2 of 2.
    EXPECT_EQ(server.sent("treasuremap.destroy").at(0)["treasureuuid"], "b");
    push("treasuremap.destroy", R"({"treasureuuid": "b"})");
    EXPECT_THAT(textsShownIn(view), IsSupersetOf({"2/2", "180,190"}));

    // With the world scene already current, the tile is noted for opening and the panel closes.
    SceneController::getInstance()->currentSceneId = SceneController::sceneWorld;
    tap(view, "m_btnPoint");
    EXPECT_EQ(world->openTileAfterLoad, at(180, 190));
    EXPECT_FALSE(top());
}

TEST_F(TreasureMaps, AskOnceAndCloseWithTheLastOne)
{
    TreasureMapView* view = openMaps();
    // An empty answer is still an answer: it ends the wait and must not set off another request.
    push("treasuremap.get", R"({"treasureMap": []})");
    EXPECT_EQ(server.sent("treasuremap.get").size(), 1u);
    EXPECT_FALSE(isWaiting());
    // With no maps there is no page to turn to; the tap must do no harm.
    tap(view, "m_nextBtn");
    touch(Point(5, 5));
    ASSERT_FALSE(top());

    world->addTreasureInfo(serverData(mapTo("a", 30, 40)));
    MarchInfo& digger = world->marchInfo["m"];
    digger.ownerType = WorldRelation::own;
    digger.endPointIndex = at(30, 40);
    digger.queueNumber = 1;
    // The bare subscript is enough, as it creates the march's queue entry in the map.
    GlobalData::shared()->queueMap[QueueController::getInstance()->getMarchQueueQid("m")];
    view = TreasureMapView::create(3, mapItem);
    // The panel has looked for the digging march when it was created. March and queue are gone
    // before it is shown, and the buttons still reflect what was found then.
    world->marchInfo.clear();
    GlobalData::shared()->queueMap.clear();
    PopupViewController::getInstance()->addPopupView(view);
    picture("TreasureMapUnderWay");
    EXPECT_FALSE(isEnabled(view, "m_btnPoint"));
    EXPECT_FALSE(node(view, "m_btnDestroy")->isVisible());

    // Clearing the list alone tells the panel nothing; the posted notification makes it look
    // again, find no map and close.
    world->clearTreasureInfo();
    post(WorldController::treasureChange);
    EXPECT_FALSE(top());
}

class WorldTaskPanel : public WorldPanels
{
protected:
    /** The first refresh and the first acceptance are free. */
    static std::string tasks(const std::string& entries, int used = 0)
    {
        // The one number serves as both counts. With 1 used, accepting costs 30 and refreshing 10,
        // so the 25 gold pay for a refresh but not for an acceptance.
        return json(
            R"({"gold": 25, "info": {"max_accept_count": 1, "accept_price": 30, "max_refresh_count": 1,
            "refresh_price": 10, "accept_count": ?, "refresh_count": ?}, "data": [...]})",
            used, used, entries);
    }
    // The states used here are 0 for on offer, 1 for under way, 2 for done and 5 for failed. Items
    // and their numbers are parallel lists split at |, so 200042 comes once and 200043 four times.
    static std::string task(const std::string& uuid, int kind, int state,
                            const std::string& more = R"("type": 1)")
    {
        return json(
            R"({"uuid": ?, "id": ?, "level": ?, "state": ?, ..., "need_value": 10, "cur_value": 3,
               "award": {"wood": 1500, "food": 20, "item": "200042|200043", "num": "1|4"}})",
            uuid, 850000 + kind, kind, state, more);
    }
    static std::string several(int count, int state)
    {
        std::string entries = task("t0", 1, state);
        // Kinds go round from 1 to 4: t1 is of kind 2, t3 of kind 4 and t4 of kind 1 again.
        for (int i = 1; i < count; ++i)
            entries += "," + task("t" + std::to_string(i), i % 4 + 1, state);
        return entries;
    }
    // The panel waits from its opening until the list arrives. The view is kept in the fixture,
    // where choose and says look for it.
    void openWith(const std::string& list)
    {
        view = openPanel<WorldTaskPopView>();
        EXPECT_TRUE(isWaiting());
        push("world_task.ls", list);
        EXPECT_FALSE(isWaiting());
    }
    void choose(size_t index) { touch(node(findAll<WorldTaskCell>(view).at(index), "m_picNode")); }
    bool says(const std::string& text) const { return std::ranges::count(textsShownIn(view), text) > 0; }

    WorldTaskPopView* view = nullptr;
};

TEST_F(WorldTaskPanel, ATaskIsAcceptedAndGivenUp)
{
    openWith(tasks(several(7, 0)));
    // Seven are offered, but the panel has room for six cells.
    EXPECT_EQ(findAll<WorldTaskCell>(view).size(), 6u);
    choose(1);
    pass(500ms);
    picture("WorldTaskOffers");
    // Food stands before wood whatever their order in the JSON, and 1500 is shortened to 1.5K.
    EXPECT_THAT(textsShownIn(node(view, "m_rewardNode")),
                ElementsAre("Food", "20", "Wood", "1.5K", "1", "4"));
    // The finger stays down, since the tip shows only as long as it is held.
    land({middleOf(spritesShownIn(node(view, "m_rewardNode"), "icon_kuang.png").at(0))});
    picture("WorldTaskTip");
    EXPECT_EQ(textsShownIn(node(view, "m_itemTipsNode")).size(), 2u);
    lift();
    EXPECT_FALSE(node(view, "m_itemTipsNode")->isVisible());

    tap(view, "m_acceptBtn");
    tap(view, "m_acceptBtn"); // the wait sign takes it
    ASSERT_EQ(server.sent("world_task.accept").size(), 1u);
    EXPECT_EQ(server.sent("world_task.accept")[0]["uuid"], "t1");
    push("world_task.accept", tasks(task("t1", 2, 1), 1));
    // The accepted task is no longer among the offers, yet its cell stays until the animation is
    // over.
    EXPECT_EQ(findAll<WorldTaskCell>(view).size(), 1u); // it flies
    pass(1s);
    picture("WorldTaskNoOffers");
    EXPECT_TRUE(findAll<WorldTaskCell>(view).empty());
    EXPECT_TRUE(shows(view, "m_refreshBtn"));

    tap(view, "m_rightBtn");
    picture("WorldTaskAccepted");
    EXPECT_THAT(textsShownIn(view), IsSupersetOf({"Accepted: 1/6", "Under way", "3/10", "Give up"}));
    // The same button collects the reward of a finished task and gives up one that is under way,
    // depending on the chosen task's state.
    tap(view, "m_gotRewardBtn");
    sayYes();
    EXPECT_EQ(server.sent("world_task.giveup").at(0)["uuid"], "t1");
    push("world_task.giveup", tasks("", 1));
    pass(1500ms);
    EXPECT_TRUE(says("Accept one of those on offer."));
    EXPECT_TRUE(findAll<WorldTaskCell>(view).empty());
}

TEST_F(WorldTaskPanel, GoldIsConfirmedOnceADayAndSixTasksAreTheMost)
{
    player().gold = 25;
    openWith(tasks(several(2, 0), 1));
    picture("WorldTaskPrices");
    tap(view, "m_refreshBtn");
    // The free refresh is used up, so the tap only brings the question; the request goes out with
    // the yes.
    EXPECT_TRUE(server.sent("world_task.refresh").empty());
    sayYes();
    push("world_task.refresh", tasks(several(2, 0), 1));
    // No second question: the yes given above still holds, and the request goes out at once with
    // its price.
    tap(view, "m_refreshBtn");
    ASSERT_EQ(server.sent("world_task.refresh").size(), 2u);
    EXPECT_EQ(server.sent("world_task.refresh")[1]["gold"], "10");
    // The tap falls while the second refresh is still unanswered. Its reply shows the offers, and
    // the disabled left button marks their tab as the open one.
    tap(view, "m_rightBtn");
    push("world_task.refresh", tasks(several(2, 0), 1));
    EXPECT_FALSE(isEnabled(view, "m_leftBtn")); // the tab follows what is shown

    tap(view, "m_acceptBtn"); // too dear
    ASSERT_NE(top(), view);
    top()->closeSelf();
    tap(view, "m_refreshBtn");
    // Used counts are back at 0, so accepting is free and the limit of six is the one thing that
    // stops it.
    push("world_task.refresh", tasks(several(6, 1) + "," + task("more", 1, 0)));
    tap(view, "m_acceptBtn");
    EXPECT_THAT(textsShownIn(top()), Contains("You cannot have more than six tasks at a time."));
    EXPECT_TRUE(server.sent("world_task.accept").empty());
}

TEST_F(WorldTaskPanel, WhoHasSaidNoIsAskedAgain)
{
    std::string offers = tasks(several(3, 0), 1);
    // The gold is the first number in the template, so the first "25" found is the right one. With
    // 90 both orders can be paid, and the question about spending is what appears.
    offers.replace(offers.find("25"), 2, "90"); // gold
    openWith(offers);
    for (const auto& [button, order] :
         {std::pair("m_acceptBtn", "world_task.accept"), std::pair("m_refreshBtn", "world_task.refresh")})
    {
        // A touch beside the dialog counts as no. It must send nothing and must not be remembered
        // as an answer, so the question comes twice.
        for (int i = 0; i < 2; ++i)
        {
            tap(view, button);
            EXPECT_TRUE(server.sent(order).empty()) << order;
            ASSERT_NE(top(), view) << order;
            touch(Point(5, 5));
            pass(1s);
            ASSERT_EQ(top(), view);
        }
        tap(view, button);
        // A yes covers one kind of order: having agreed to pay for accepting, the player is still
        // asked about refreshing in the next round.
        sayYes();
        ASSERT_EQ(server.sent(order).size(), 1u);
        push(order, offers);
        pass(1s);
        tap(view, button);
        EXPECT_EQ(server.sent(order).size(), 2u) << "a yes holds for the day";
        push(order, offers);
        pass(1s);
    }
}

// A list that arrives unasked by the player, here through the controller, refreshes the contents
// but not the choice of tab.
TEST_F(WorldTaskPanel, ANewListLeavesThePlayerOnHisTab)
{
    openWith(tasks(several(2, 0) + "," + task("mine", 1, 1), 1));
    tap(view, "m_rightBtn");
    WorldTaskController::getInstance()->requesttaskInfo();
    push("world_task.ls", tasks(several(2, 0) + "," + task("mine", 1, 1)));
    EXPECT_TRUE(says("Accepted: 1/6"));
    EXPECT_FALSE(isWaiting());
    tap(view, "m_leftBtn");
    EXPECT_TRUE(says(localText("7000046", {"1"})));
}

TEST_F(WorldTaskPanel, ADoubleTapOrdersOnce)
{
    openWith(tasks(several(3, 0)));
    for (const auto& [button, order] :
         {std::pair("m_acceptBtn", "world_task.accept"), std::pair("m_refreshBtn", "world_task.refresh")})
    {
        // Both taps of a double tap hit the same point, whatever has come to lie there by then, so
        // the spot is fixed before the first.
        const Point spot = middleOf(node(view, button));
        touch(spot);
        push(order, tasks(several(2, 0)));
        // The reply has already ended the wait, so the wait sign no longer catches the second tap.
        // The button itself has to stay deaf for a moment, and after a further second it works
        // again.
        pass(200ms);
        touch(spot);
        EXPECT_EQ(server.sent(order).size(), 1u);
        pass(1s);
        touch(spot);
        EXPECT_EQ(server.sent(order).size(), 2u);
        push(order, tasks(several(2, 0)));
        pass(1s);
    }
}

TEST_F(WorldTaskPanel, ADoubleTapOnCollectLeavesTheNextTaskAlone)
{
    const std::string running = task("mine", 2, 1);
    openWith(tasks(task("done", 1, 2) + "," + running));
    const Point spot = middleOf(node(view, "m_gotRewardBtn"));
    touch(spot);
    // With the finished task gone, the button under the finger now belongs to the running one and
    // means giving it up. A quick second tap must not reach that.
    push("world_task.get_reward", tasks(running));
    pass(200ms);
    touch(spot);
    EXPECT_EQ(top(), view);
    pass(1s);
    touch(spot);
    EXPECT_NE(top(), view); // it asks whether to give the task up
}

TEST_F(WorldTaskPanel, APaidOrderIsUnderWayOnceAlsoWhenThePanelIsOpenedAgain)
{
    std::string offers = tasks(several(3, 0), 1);
    offers.replace(offers.find("25"), 2, "90"); // gold
    for (const auto& [button, order] :
         {std::pair("m_acceptBtn", "world_task.accept"), std::pair("m_refreshBtn", "world_task.refresh")})
    {
        openWith(offers);
        tap(view, button);
        sayYes();
        // Closing the panel does not call the order back, since the server may already have
        // charged for it.
        view->closeSelf();
        pass(1s);
        openWith(offers);
        pass(1s);
        // The list received on opening again does not free the order. The tap sends nothing and
        // only brings back the wait sign.
        tap(view, button);
        EXPECT_EQ(server.sent(order).size(), 1u);
        EXPECT_TRUE(isWaiting());
        pass(65s); // no answer
        EXPECT_TRUE(isWaiting()) << "it may have been heard";
        // After the long silence a fresh list settles what became of the order, so the wait ends
        // and the next tap may send again.
        push("world_task.ls", offers);
        EXPECT_FALSE(isWaiting());
        tap(view, button);
        EXPECT_EQ(server.sent(order).size(), 2u);
        push(order, offers);
        view->closeSelf();
        pass(1s);
    }
}

TEST_F(WorldTaskPanel, OpensOnWhatHasEndedAndLeadsToMonstersAndTreasures)
{
    const std::string running =
        task("hunt", 3, 1, R"("type": 3)") + "," +
        task("dig", 4, 1, R"("type": 4, "need_army": 500, "targetId": 1204, "marchid": "m")");
    // A task that has ended is shown first, so the panel opens on the accepted tasks instead of
    // the offers.
    openWith(tasks(task("lost", 1, 5) + "," + running));
    EXPECT_TRUE(says("The villagers have waited in vain."));
    tap(view, "m_gotRewardBtn");
    EXPECT_EQ(server.sent("world_task.get_reward").at(0)["uuid"], "lost");
    push("world_task.get_reward", tasks(running));
    picture("WorldTaskHunt");
    // The button is made in code and has no name in the layout, so it is found by its tag.
    constexpr int actionButton = 110;
    touch(node(view, "m_middleNode")->getChildByTag(actionButton));
    pass(300ms);
    EXPECT_EQ(server.sent("find.nextlv.monster").size(), 1u);
    EXPECT_FALSE(top());

    openWith(tasks(running));
    tap(view, "m_rightBtn");
    MarchInfo& digger = march("m", json(R"("sp": 5, "dp": 6, "st": ?, "et": ?)", msIn(0), msIn(600)));
    // The remaining time is in milliseconds and is rounded down: 2900 shows as 00:00:02. After
    // 2100 more, at most 800 are left, less than a full second, and the bar is hidden.
    digger.treasureMapFinishTime = world->getTime() + 2900;
    digger.treasureMapTime = 4;
    choose(1);
    picture("WorldTaskTreasure");
    EXPECT_TRUE(says("00:00:02"));
    pass(2100ms);
    EXPECT_FALSE(findIn<WorldTaskProBar>(view)->isVisible());

    SceneController::getInstance()->currentSceneId = SceneController::sceneWorld;
    // The touch destroys the panel. The weak reference turns null then, while view would be left
    // dangling.
    const WeakNode panel = view;
    touch(findIn<Menu>(view)->getChildren().at(0));
    pass(300ms);
    EXPECT_EQ(world->openTileAfterLoad, 1204);
    EXPECT_EQ(WorldTaskController::getInstance()->getTreasurePointIndex(), 1204);
    EXPECT_FALSE(panel);
}

using WorldTaskPanelOnTablet = OnTablet<WorldTaskPanel>;

TEST_F(WorldTaskPanelOnTablet, HasItsCellsInOneRow)
{
    openWith(tasks(several(6, 0), 1));
    picture("WorldTaskOnTablet");
    const std::vector<WorldTaskCell*> cells = findAll<WorldTaskCell>(view);
    EXPECT_EQ(cells.at(5)->getPositionY(), cells[0]->getPositionY());
    // Choosing the sixth cell shows that it can be reached without scrolling. Accepting costs 30
    // gold here, so another popup comes up over the panel.
    choose(5);
    tap(view, "m_acceptBtn");
    EXPECT_NE(top(), view);
}
} // namespace
