/*
 * Checks the panel that opens on a marching troop: which buttons it offers, what it tells about
 * the march and when it goes away. The tests put marches into the world's marchInfo with addMarch
 * and create a TroopInfoPanel by uuid, on its own or through the map. The panel keeps following
 * that record, so a test changes or clears it and lets time pass before looking again. The tests
 * on the map also press the buttons and check the requests or views that come of it.
 */
#include "kit/OnMap.h"
#include "kit/Shown.h"
#include "kit/World.h"

#include "Net/command/WorldMarchCommand.h"
#include "engine/control/Button.h"
#include "engine/node/Scene.h"
#include "scene/world/TroopInfoPanel.h"
#include "scene/world/TroopInformationView.h"
#include "view/popup/items/UseCDToolView.h"
#include "view/popup/items/UseToolView.h"

namespace
{
// Puts a march from {420, 510} to {412, 534} into the world and returns a reference to the stored
// record, so a caller can go on changing it. The reference is good until the entry is erased.
MarchInfo& addMarch(const std::string& uuid, int relation, int method, int state)
{
    WorldController* world = WorldController::getInstance();
    // Assigning {} wipes an earlier march with the same uuid, so nothing set on it by an earlier
    // case carries over.
    MarchInfo& march = world->marchInfo[uuid] = {};
    march.uuid = uuid;
    march.ownerName = "Bob";
    march.ownerType = static_cast<WorldRelation>(relation);
    march.marchType = static_cast<MarchMethodType>(method);
    march.stateType = static_cast<MarchState>(state);
    march.serverId = 1;
    march.startPointIndex = WorldController::getIndexByPoint({420, 510});
    march.endPointIndex = WorldController::getIndexByPoint({412, 534});
    march.startTime = world->getTime();
    // 307900 ms are 5 minutes and 7.9 seconds, long enough for the march to be under way
    // throughout a test.
    march.endTime = world->getTime() + 307900;
    return march;
}

/** The states of the first three places, "-" for an empty one. */
std::string buttonsOf(const TroopInfoPanel* panel)
{
    std::string states;
    for (unsigned place = 1; place <= 3; ++place)
    {
        const int state = panel->getButtonState(place);
        states += (place > 1 ? " " : "") + (state == TileButtonNone ? "-" : std::to_string(state));
    }
    return states;
}

// Needs a march that is still running: for an unknown or ended one create returns null, and there
// would be no panel to ask.
std::string buttonsOf(const std::string& uuid)
{
    return buttonsOf(TroopInfoPanel::create(uuid));
}
} // namespace

using TroopPanel = World;

TEST_F(TroopPanel, ItsButtonsFollowOwnerKindAndState)
{
    // Each case is relation, method, state and the buttons at places 1 to 3. The same rally {4, 0}
    // offers 16, 5 and 15 with relation 0 but nothing with relation 1.
    const std::tuple<int, int, int, const char*> cases[] = {
        {2, 0, 0, "- - -"},  {0, 8, 0, "- - -"},   {0, 3, 2, "15 - -"},   {0, 10, 2, "15 - -"},
        {0, 1, 2, "- 5 15"}, {0, 1, 0, "- 16 15"}, {0, 10, 1, "- 16 15"}, {0, 4, 0, "16 5 15"},
        {0, 5, 0, "- 5 15"}, {0, 6, 1, "16 5 15"}, {1, 4, 0, "- - -"}};
    for (const auto& [relation, method, state, buttons] : cases)
    {
        addMarch("m", relation, method, state);
        EXPECT_EQ(buttonsOf("m"), buttons) << relation << " " << method << " " << state;
    }
    // "m" is still the last case of the table, another's rally without buttons. A march of
    // relation 1 in the same team comes first and must not decide; "b", the player's own, brings
    // the buttons.
    addMarch("a", 1, 5, 1).team = "m";
    addMarch("b", 0, 5, 1).team = "m";
    EXPECT_EQ(buttonsOf("m"), "16 5 15") << "a rally that she is in";
    // The target alliance makes the difference here: the table's march of method 8 names none and
    // has no buttons.
    addMarch("siege", 2, 8, 0).targetAllianceId = "oak";
    EXPECT_EQ(buttonsOf("siege"), "21 - -");

    EXPECT_FALSE(TroopInfoPanel::create("unknown"));
    // Its end lies 1 ms before the start of the test's clock, so the march counts as over and gets
    // no panel.
    addMarch("late", 0, 0, 0).endTime = epoch - 1;
    EXPECT_FALSE(TroopInfoPanel::create("late"));
}

TEST_F(TroopPanel, ItTellsTheGoalOfOwnMarchesAndTheTimeOfOthersUntilTheyAreGone)
{
    // The goal is the end point set by addMarch. For the other player's march the time is shown
    // instead: 307900 - 300 ms leave 307 whole seconds, which is 00:05:07.
    const std::tuple<int, int, const char*> cases[] = {{0, 0, "(ABC)Bob|Marching\nTo X:412, Y:534"},
                                                       {0, 1, "(ABC)Bob|To X:412, Y:534"},
                                                       {2, 2, "(ABC)Bob|Return\n00:05:07"}};
    for (const auto& [relation, state, plate] : cases)
    {
        addMarch("m", relation, 0, state).allianceAbbr = "ABC";
        // Holding the panel keeps it alive after it leaves the scene, so that getParent can still
        // be asked at the end.
        const CCSafeObject<TroopInfoPanel> panel = TroopInfoPanel::create("m");
        scene()->addChild(panel);
        pass(300ms);
        EXPECT_THAT(shownTexts(panel), testing::StartsWith(plate));
        // The panel has to notice by itself that its march has gone, and to leave the scene within
        // half a second.
        world->marchInfo.clear();
        pass(500ms);
        EXPECT_FALSE(panel->getParent());
    }
}

TEST_F(TroopPanel, ItsButtonsStayWhenTheMarchTurnsRound)
{
    MarchInfo& rally = addMarch("m", 0, 4, 0);
    const CCSafeObject<TroopInfoPanel> panel = TroopInfoPanel::create("m");
    scene()->addChild(panel);
    pass(300ms);
    EXPECT_EQ(buttonsOf(panel), "16 5 15");
    // Changes the record that the open panel is watching. Its text turns to Return, but the
    // buttons stay as they were when it opened, so none moves away under a finger.
    rally.stateType = MarchState::returning;
    pass(300ms);
    EXPECT_EQ(buttonsOf(panel), "16 5 15");
    EXPECT_THAT(shownTexts(panel), testing::HasSubstr("Return"));
    // Place 1 still holds the button 16 for a recall. On a returning march it closes the panel and
    // offers no item.
    touch(panel->getButton(1));
    pass(500ms);
    EXPECT_FALSE(panel->getParent());
    EXPECT_FALSE(findIn<UseToolView>(scene())) << "a horn is sold for troops that come home by themselves";
}

using TroopPanelOnMap = OnMap;

TEST_F(TroopPanelOnMap, ItsButtonsShowTheTroopsAndCallThemHome)
{
    server.holds("world.get.march");
    server.holds("world.march.retreat");
    // Opens the panel through the map, as a popup, waits until it is in place and returns the one
    // found in the scene. A panel opened before has to be closed by then.
    const auto openPanelOf = [this](const std::string& uuid)
    {
        map()->addPopupView4(TroopInfoPanel::create(uuid));
        pass(500ms);
        return findIn<TroopInfoPanel>(scene());
    };
    addMarch("m", 0, 0, 0);
    openPanelOf("m");
    map()->m_followMarchId = "m";
    // A touch beside the panel closes it and must also clear the uuid that the camera follows.
    touch({320, 900});
    pass(500ms);
    EXPECT_FALSE(findIn<TroopInfoPanel>(scene()));
    EXPECT_EQ(map()->m_followMarchId, "");

    // The march is now in state 1, and the recall goes straight to the server with its uuid. The
    // march still on its way in the last test asks for an item instead.
    addMarch("m", 0, 0, 1);
    touch(openPanelOf("m")->getButton(1));
    pass(500ms);
    EXPECT_EQ(server.sent("world.march.retreat").at(0)["uuid"], "m");

    addMarch("siege", 2, 8, 0).targetAllianceId = "a9";
    // The siege aims at alliance a9, so the player has to belong to it before the panel is
    // created.
    GlobalData::shared()->playerInfo.setAllianceId("a9");
    touch(openPanelOf("siege")->getButton(1));
    EXPECT_EQ(server.sent("world.get.march").at(0)["msFlag"], "1");
    server.replies("world.get.march", R"({"uuid": "siege", "members": [
        {"name": "Cid", "soldiers": [{"armyId": "107001", "count": 5}]},
        {"monsterId": "700205", "soldiers": [{"armyId": "107000", "count": 1200, "leader": true},
            {"armyId": "107102", "count": 30, "leader": true}]}]})");
    pass(500ms);
    picture("TroopList");
    // The monster's troop comes first although Cid was sent first. Rows group thousands, as in
    // 1,200, and totals do not: 1200 + 30 = 1230.
    EXPECT_EQ(shownTexts(findIn<TroopInformation>(scene())),
              "Griffin|Soldiers|1,200|Soldiers|30|Total: 1230|Cid|Soldiers|5|Total: 5");
    touch({320, 1000});
    EXPECT_FALSE(findIn<TroopInformationView>(scene()));
}

TEST_F(TroopPanelOnMap, TheCameraFollowsOnlyAMarchThatShowsItsPanel)
{
    // Ended 1 ms ago, so no panel can be created, and the camera must not start to follow a march
    // without one.
    addMarch("m", 0, 0, 0).endTime = world->getTime() - 1;
    map()->showTroopInfo("m");
    EXPECT_FALSE(map()->m_isFollowing);
    addMarch("m", 0, 0, 0);
    map()->showTroopInfo("m");
    EXPECT_TRUE(map()->m_isFollowing);
}

TEST_F(TroopPanelOnMap, AMarchOfTheLocalServerListsItsSoldiersAndLeadsToItsItems)
{
    ValueDict* soldiers = ValueDict::create();
    soldiers->set("107000", 100);
    (new WorldMarchCommand(at(ironMine), MarchMethodType::ordinary, "", 1, soldiers))->sendAndRelease();
    // The march is not added by hand here: the command goes to the local server, and the world
    // learns of the march from the answer.
    await([this] { return !world->marchInfo.empty(); });
    pass(500ms);
    map()->showTroopInfo(world->marchInfo.begin()->first);
    pass(500ms);
    picture("TroopPanel");
    touch(findIn<TroopInfoPanel>(scene())->getButton(2));
    await([this] { return findIn<TroopInformation>(scene()); });
    EXPECT_THAT(shownTexts(findIn<TroopInformation>(scene())), testing::EndsWith("|100|Total: 100"));
    touch({320, 1000});

    // Each press needs a panel of its own, since the one before has given way to a view. closeAll
    // clears that view first.
    const auto pressPlace = [this](unsigned place)
    {
        closeAll();
        map()->showTroopInfo(world->marchInfo.begin()->first);
        pass(500ms);
        touch(findIn<TroopInfoPanel>(scene())->getButton(place));
        pass(500ms);
    };
    pressPlace(3);
    EXPECT_THAT(shownTexts(top<UseCDToolView>()), testing::HasSubstr("Forced March"));
    pressPlace(1);
    EXPECT_TRUE(top<UseToolView>());
    EXPECT_TRUE(server.sent("world.march.retreat").empty()) << "on its way a recall takes an item";
}
