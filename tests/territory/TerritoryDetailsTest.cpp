/*
 * Checks the popups that open for an alliance's buildings on the map: what they show from the tile
 * alone, from the answer to "territory.detail" and after a push, and which commands their buttons
 * send. The first fixture writes a made-up tile into the world's cityInfo, opens a popup for it,
 * plays the server's answer and then reads labels, rows and sent commands. The open popup keeps
 * following that map entry, so the tests change the tile behind it and let a frame pass. The
 * second fixture does the same with tiles that a local server supplies.
 */
#include "Ext/Everyday.h"
#include "alliance/Ally.h"

#include "controller/ScienceController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "kit/OnMap.h"
#include "model/TerritoryRecords.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/popup/alliance/TerritoryFunctionView.h"
#include "view/popup/alliance/TerritoryInfoDetailView.h"
#include "view/popup/alliance/TerritoryInformationView.h"
#include "view/popup/alliance/TerritoryTowerTipsView.h"
#include "view/popup/alliance/TerritoryUnlockTipsView.h"
#include "view/popup/alliance/TerritoryWarehouseDetailView.h"

namespace
{
using enum WorldCityType;

/** Popups of buildings of the alliance "a1", on a map without pictures. The test plays the server. */
class TerritoryDetails : public Ally
{
protected:
    // Index of the one tile that put() fills. It comes back as "point" in the question and in the
    // commands, so the expectations below depend on it.
    static constexpr int main = 5000;

    // Makes kingdom 1 the player's own and the one being looked at. A tile that put() files under
    // kingdom 2 therefore counts as foreign, and its popup asks the server nothing.
    void SetUp() override
    {
        Ally::SetUp();
        player().serverId = player().currentServerId = 1;
        SceneController::getInstance()->currentSceneId = SceneController::sceneWorld;
        world->enterMap(MapType::normal);
        world->isInWorld = true;
        data().allianceWarTimes[1] = 4;                    // places in a building
        UserDefaults::shared()->setInt("meisFirstPop", 1); // no introduction to the map
    }

    // Builds the tile afresh and hands out a reference into cityInfo, so a test can go on changing
    // what the open popup sees. The reference dies when cityInfo is cleared. Defence starts at
    // 4000 of 5000, which is neither whole nor gone.
    WorldCityInfo& put(WorldCityType kind, AAreaState state, int kingdom = 1)
    {
        WorldCityInfo& tile = world->cityInfo[main];
        // The same entry serves one case after another, so whatever the last one left has to go
        // first.
        tile = {};
        tile.cityIndex = main;
        // A building on four tiles names itself as the parent; one on a single tile has -1.
        tile.parentCityIndex = WorldController::isFourGrid(kind) ? main : -1;
        tile.cityType = kind;
        tile.serverId = kingdom;
        tile.territoryAllianceId = "a1";
        tile.territoryAbbr = "OAK";
        tile.territoryNickname = "Hold";
        tile.bannerInfo.flag = "GB";
        // The type must be set by now, since the tile is all that findTerritoryBuilding() has to
        // pick the record by. The result is used unchecked, so kind has to be one that has such a
        // record.
        TerritoryBuildingInfo& building = *findTerritoryBuilding(tile);
        building.uid = "b1";
        building.state = state;
        building.currentDefence = 4000;
        building.maxDefence = 5000;
        return tile;
    }
    // Opens the popup for a tile of the player's own kingdom and answers the question it sends.
    // The reply is the whole JSON object. Former popups are closed first, so that the reply meets
    // this popup's question, and the pause lets it arrive before anything is read.
    template <class View>
    View* ask(const WorldCityInfo& tile, const std::string& reply)
    {
        closeAll();
        auto* view = openPanel<View>(tile);
        server.replies("territory.detail", reply);
        pass(200ms);
        return view;
    }
    // The "army" member of a reply, without braces, to be put into a larger object. Member i has
    // uid "u<i>" and uuid "m<i>", so the second row belongs to "m1". The 700, 300 and 200 soldiers
    // add up to the 1200 troops, and their three kinds take two lines in an opened row.
    static std::string people(int count)
    {
        std::string all;
        for (int i = 0; i < count; ++i)
            all += (i ? ", " : "") +
                   json(R"({"uid": ?, "uuid": ?, "name": "Maximiliana von Hohenfels", "allianceId": "a1",
                       "totalTroops": 1200, "soldiers": [
                       {"armyId": "107000", "count": 700}, {"armyId": "107100", "count": 300},
                       {"armyId": "107200", "count": 200}]})",
                        "u" + std::to_string(i), "m" + std::to_string(i));
        return json(R"("army": [...])", all);
    }

    /** A fortress where one member's troops arrive in five seconds. */
    Node* expectTroops()
    {
        // The arrival goes out in milliseconds while serverTime() counts seconds: at second 1000
        // it would be 1005000.
        return ask<TerritoryInfoDetailView>(
            put(fortress, AAreaState::garrisoned),
            json(R"({"allianceId": "a1", "owner": {"allianceId": "a1", "name": "Ann"},
                "army": [{"uid": "u1", "generals": [{}], "arrivalTime": ?}]})",
                 (serverTime() + 5) * 1000LL));
    }

    // Cells from the top down, so at(0) is the uppermost. The type can be replaced for popups that
    // list other cells.
    template <class Row = TerritoryInfoDetailCell>
    static std::vector<Row*> rows(Node* view)
    {
        return findDownwards<Row>(view);
    }
    /** "p" for a player, "o" for a free place, "x" for a locked one, "s" for the hint. */
    std::string kinds(Node* view)
    {
        // The order of the questions matters: a row with troops is a player whatever else it
        // holds, and the locked text is looked for after the hint. A row that fits none of them
        // counts as free.
        std::string all;
        for (Node* row : rows(view))
            all += shows(row, "m_moveNode")                       ? 'p'
                   : shows(row, "m_scienceNode")                  ? 's'
                   : text(row, "m_tipTxt") == localText("115403") ? 'x'
                                                                  : 'o';
        return all;
    }

    WorldController* const world = WorldController::getInstance();
};
} // namespace

// SetUp gives a building 4 places. Two members leave two free ones and the hint, "ppoos"; five
// members leave none, but the hint stays. With 100 of 100 soldiers inside, the two places left are
// locked. Where the alliance or the owner in the reply is another one, members may still be
// listed, but nothing is offered to fill.
TEST_F(TerritoryDetails, TheListShowsWhoIsThereAndWhatThePlayerMayFill)
{
    const struct
    {
        std::string reply;
        const char* rows;
    } cases[] = {
        {R"("allianceId": "a1", )" + people(2), "ppoos"},
        {R"("allianceId": "a1", "maxSoldier": 100, "alreadySoldier": 100, )" + people(2), "ppxxs"},
        {R"("allianceId": "a1", "owner": {"allianceId": "a2"}, )" + people(2), "pp"},
        {R"("allianceId": "a1", )" + people(5), "ppppps"},
        {R"("allianceId": "a2", "owner": {"allianceId": "a1"}, )" + people(2), "pp"},
        {R"("allianceId": "a2", "owner": {"allianceId": "", "uid": "me"}, )" + people(1), "p"},
        {R"("allianceId": "a2", "owner": {"allianceId": "a3", "uid": "you"}, )" + people(2), ""},
        {people(2), ""},
        {R"("errorCode": "E100000")", ""},
    };
    // The replies in the table have no braces of their own, as people() gives a bare member, so
    // they are added here.
    for (const auto& each : cases)
        EXPECT_EQ(kinds(ask<TerritoryInfoDetailView>(put(fortress, AAreaState::garrisoned),
                                                     "{" + each.reply + "}")),
                  each.rows)
            << each.reply;
    // The question names the tile by its index, as text.
    EXPECT_EQ(server.sent("territory.detail").back()["point"], std::to_string(main));

    // One member and three free places make the 4 again, this time for a turret.
    Node* turret = ask<TerritoryInfoDetailView>(put(tower, AAreaState::ungarrisoned),
                                                json(R"({"allianceId": "a1", ...})", people(1)));
    EXPECT_EQ(kinds(turret), "pooos") << "also where nothing is left to build";
    EXPECT_EQ(text(rows(turret).at(1), "m_tipTxt"), localText("115408"));
}

// The popup works the defence out from the speed and the start. Speed 2 over 300 seconds makes
// 1000 + 600 = 1600 while building and 300 - 600, held at 0, while being razed; after 2100 seconds
// 1000 + 4200 is held at the maximum of 5000. Unfinished and damaged buildings show the stored
// number, a garrisoned one the full 5000. Time is shown just for the two states that run.
TEST_F(TerritoryDetails, AStateHasItsOwnLinesAndItsDefenceRuns)
{
    using enum AAreaState;
    const struct
    {
        WorldCityType kind;
        AAreaState state;
        int defence;
        double since;      // seconds ago
        const char* lines; // state, defence, time or troops
        const char* hint;
    } cases[] = {
        {fortress, building, 1000, 300, "Building 1600/5000 00:28:20", "115321"},
        {fortress, building, 1000, 2100, "Building 5000/5000 00:00:00", "115321"},
        {tower, building, 1000, 300, "Building 1600/5000 00:28:20", "115321"},
        {tower, unfinished, 1000, 300, "Unfinished 1000/5000 ", "115407"},
        {fortress, garrisoned, 4000, 300, "Garrisoned 5000/5000 ", "115326"},
        {banner, damaged, 4000, 300, "Damaged 4000/5000 ", "115531"},
        {fortress, depleting, 300, 300, "Being razed 0/5000 00:28:20", "115325"},
    };
    for (const auto& each : cases)
    {
        WorldCityInfo& tile = put(each.kind, each.state, 2); // of which the server is not asked
        closeAll();
        Node* view = openPanel<TerritoryInfoDetailView>(tile);
        // Start and end are set relative to now, so the expected lines don't depend on when the
        // test runs.
        const double start = serverTime() - each.since;
        TerritoryBuildingInfo& building = *findTerritoryBuilding(tile);
        building.currentDefence = each.defence;
        building.buildingSpeed = 2;
        building.startTime = start;
        // After 300 seconds 1700.5 are left, shown as 00:28:20. The half second keeps the clock
        // from slipping to 00:28:19 while the case is being set up.
        building.updateTime = start + 2000.5;
        // The numbers were written after the popup had opened; one frame is enough for it to work
        // them out anew.
        frame();
        EXPECT_EQ(text(view, "m_statLabel") + " " + text(view, "m_defLabel2") + " " +
                      text(view, "m_timeLabel2"),
                  each.lines);
        EXPECT_EQ(text(view, "m_tipsLabel"), localText(each.hint));
    }
    // Holds for the seven cases above, which all lie in kingdom 2.
    EXPECT_THAT(server.sent("territory.detail"), IsEmpty());

    // A push is shown in the next frame.
    world->cityInfo[main].allianceAreaInfo.state = unfinished;
    // The state is changed in the tile and announced by this flag, as a push would do it. The
    // popup still open is that of the last case, a fortress, whose state is kept in
    // allianceAreaInfo.
    world->territoryDetailChanged = true;
    frame();
    EXPECT_EQ(text(top(), "m_statLabel"), "Unfinished");
}

// A fortress can fill its title and defence from the tile at once. A finished turret has no
// defence line and a disabled button until the server has answered, and a refusal leaves it so.
TEST_F(TerritoryDetails, UntilTheAnswerOnlyAFortressShowsWhatTheMapKnows)
{
    // The highest rank that these tests use, so that the disabled button below can't be put down
    // to a missing right.
    own().rank = 5;
    Node* view = openPanel<TerritoryInfoDetailView>(put(fortress, AAreaState::damaged));
    EXPECT_EQ(text(view, "m_titleTxt") + text(view, "m_defLabel2"), "(OAK)Hold4000/5000");
    // Answers the fortress's question, so that the refusal further down goes to the turret's.
    server.replies("territory.detail", "{}");

    view = openPanel<TerritoryInformationView>(put(tower, AAreaState::ungarrisoned));
    pass(200ms);
    EXPECT_EQ(text(view, "m_defLabel2"), "");
    EXPECT_FALSE(isEnabled(view, "m_withdrawBtn"));
    server.replies("territory.detail", R"({"errorCode": "E100000"})");
    pass(200ms);
    EXPECT_EQ(text(view, "m_defLabel2"), "") << "a refusal tells nothing";
    // The refusal must not be read as a description of the building, which would overwrite what
    // the tile knew.
    EXPECT_EQ(world->cityInfo[main].territoryNickname, "Hold");
}

// After the reply the popup has two sources: the lines follow the tile, the list follows the last
// answer. A push renews the first and must not empty or reorder the second.
TEST_F(TerritoryDetails, APushRenewsTheLinesAndLeavesTheList)
{
    Node* view = ask<TerritoryInfoDetailView>(put(fortress, AAreaState::garrisoned),
                                              json(R"({"stat": 5, "allianceId": "a1", ...})", people(1)));
    // The tile said garrisoned, the reply says stat 5, and the label shows that the reply has won.
    EXPECT_TRUE(shows(view, "m_troopLabel2")) << "though the map knew an older state";
    // Sets the tile back to garrisoned, which the reply had replaced, so that the push has
    // something to change.
    world->cityInfo[main].allianceAreaInfo.state = AAreaState::garrisoned;
    world->territoryDetailChanged = true;
    pass(200ms);
    EXPECT_EQ(text(view, "m_statLabel"), "Garrisoned");
    EXPECT_FALSE(shows(view, "m_troopLabel2"));
    EXPECT_EQ(kinds(view), "pooos");
    // The one question is that of ask(); the push is drawn from the tile without another.
    EXPECT_THAT(server.sent("territory.detail"), SizeIs(1));
}

// A touch on a member's row opens it, with his soldiers and a button below, and the button sends
// his march home by its uuid.
TEST_F(TerritoryDetails, AnOfficerOpensAMembersRowAndSendsHimHome)
{
    Node* view = ask<TerritoryInfoDetailView>(put(fortress, AAreaState::garrisoned),
                                              json(R"({"allianceId": "a1", ...})", people(2)));
    picture("TerritoryInfoDetailView-garrison");
    // The point is given in the row's own coordinates, so it hits the second member wherever the
    // list has put him.
    touch(rows(view).at(1)->convertToWorldSpace({300, 60}));
    pass(200ms);
    picture("TerritoryInfoDetailView-open");
    // A closed row takes 125. Three kinds of soldiers in pairs fill two lines of 100, and the
    // button adds 60, so the next row begins 385 below.
    const float between = rows(view).at(0)->getPositionY() - rows(view).at(1)->getPositionY();
    EXPECT_EQ(between, 125 + 2 * 100 + 60) << "two lines of soldiers and a button";
    touch(findIn<Button>(node(rows(view).at(1), "m_renderBg")));
    pass(200ms);
    ASSERT_THAT(server.sent("world.march.member.retreat"), SizeIs(1));
    EXPECT_EQ(server.sent("world.march.member.retreat")[0]["uuid"], "m1");
    // No answer to the command has been given here, yet the row has gone and its place counts as
    // free.
    EXPECT_EQ(kinds(view), "pooos");
}

// The row disappears before the server has agreed. If the command is refused or gets no answer,
// the popup asks for the details again, and the second answer brings the member back.
TEST_F(TerritoryDetails, AMemberWhoStaysThereIsListedAgain)
{
    const std::string garrison = json(R"({"allianceId": "a1", ...})", people(2));
    for (const bool isRefused : {true, false})
    {
        SCOPED_TRACE(isRefused ? "refused" : "lost");
        // Opens a new popup for each round, so the list starts with both members again.
        Node* view = ask<TerritoryInfoDetailView>(put(fortress, AAreaState::garrisoned), garrison);
        touch(rows(view).at(1)->convertToWorldSpace({300, 60}));
        pass(200ms);
        touch(findIn<Button>(node(rows(view).at(1), "m_renderBg")));
        if (isRefused)
            reply("world.march.member.retreat", R"({"errorCode": "115286"})");
        else
            giveUp();
        pass(200ms);
        reply("territory.detail", garrison);
        pass(200ms);
        EXPECT_EQ(kinds(view), "ppoos");
    }
}

// When the arrival time of listed troops has passed, the popup asks again instead of changing the
// row by itself. The seven seconds leave two beyond the five that the troops need.
TEST_F(TerritoryDetails, TroopsThatArriveHaveTheServerAskedAgain)
{
    Node* view = expectTroops();
    EXPECT_EQ(text(rows(view).at(0), "m_statusTxt"), localText("115351"));
    pass(7s);
    EXPECT_THAT(server.sent("territory.detail"), SizeIs(2));
    // This time the member has no arrivalTime, which makes him one who is already there.
    server.replies("territory.detail", R"({"allianceId": "a1", "army": [{"uid": "u1", "generals": [{}]}]})");
    pass(200ms);
    EXPECT_EQ(text(rows(view).at(0), "m_statusTxt"), "Garrisoned");

    expectTroops();
    // The dialog lies over the popup during the arrival and is closed after it.
    YesNoDialog::show("Wait!");
    pass(7s);
    sayYes();
    pass(1s);
    // Two questions from the first part and the one that opened this popup; the arrival has added
    // none.
    EXPECT_THAT(server.sent("territory.detail"), SizeIs(3)) << "not for those that came under a dialog";
}

// The question repeated on arrival is refused. Rows, owner and title must stay as the first answer
// and the tile left them, not turn blank.
TEST_F(TerritoryDetails, ARefusalTellsNothingOfTheBuilding)
{
    Node* view = expectTroops();
    pass(7s);
    server.replies("territory.detail", R"({"errorCode": "E100000"})");
    pass(200ms);
    EXPECT_EQ(kinds(view), "pooos");
    EXPECT_EQ(world->cityInfo[main].allianceAreaOwnerInfo.name, "Ann");
    EXPECT_EQ(text(view, "m_titleTxt"), "(OAK)Hold");
}

// Kingdom 2 keeps the server out of it, so the tile alone decides. The own banner has no flag at
// 4000 of 5000 and gets it at 5000; that of "a2" shows its flag even at 1.
TEST_F(TerritoryDetails, AnAlliancesOwnBannerFliesOnlyWhileItIsWhole)
{
    WorldCityInfo& tile = put(banner, AAreaState::ungarrisoned, 2);
    EXPECT_FALSE(shows(openPanel<TerritoryInfoDetailView>(tile), "m_bannerNode"));
    // tile refers to the entry in cityInfo, so the next popup opens with the full defence.
    tile.bannerInfo.currentDefence = tile.bannerInfo.maxDefence;
    Node* view = openPanel<TerritoryInfoDetailView>(tile);
    EXPECT_TRUE(shows(view, "m_bannerNode"));
    EXPECT_EQ(text(view, "m_tipsLabel"), "Its flag: United Kingdom");
    picture("TerritoryInfoDetailView-banner");
    world->territoryDetailChanged = true;
    frame();
    // A push sets the lines again. The hint belongs centred above the flag and must not fall back
    // to its place in the other popups.
    EXPECT_EQ(node(view, "m_tipsLabel")->getPositionX(), node(view, "m_bannerNode")->getPositionX());
    EXPECT_GT(node(view, "m_tipsLabel")->getPositionY(), node(view, "m_bannerNode")->getPositionY());
    picture("TerritoryInfoDetailView-bannerChanged");
    // Far below the maximum, so the flag can be due to nothing but the other alliance.
    tile.bannerInfo.currentDefence = 1;
    tile.territoryAllianceId = "a2";
    EXPECT_TRUE(shows(openPanel<TerritoryInfoDetailView>(tile), "m_bannerNode"));
}

// A fortress or a banner takes rank 5 to remove, a turret or a warehouse rank 4. One rank less
// gives a hint, and the command is not sent. Each kind has a command of its own, with the
// building's uid and its tile.
TEST_F(TerritoryDetails, OnlyWhoMayRemoveABuildingCan)
{
    const struct
    {
        WorldCityType kind;
        int rank;
        const char* hint; // null when the button works
        const char* command;
    } cases[] = {
        {fortress, 4, "115492", ""},
        {banner, 4, "115529", ""},
        {tower, 3, "115286", ""},
        {fortress, 5, nullptr, "territory.cancel"},
        {banner, 5, nullptr, "territory.flag.cancel"},
        {tower, 4, nullptr, "territory.turret.cancel"},
        {warehouse, 4, nullptr, "territory.warehouse.cancel"},
    };
    for (const auto& each : cases)
    {
        own().rank = each.rank;
        Node* view =
            ask<TerritoryInfoDetailView>(put(each.kind, AAreaState::unfinished), R"({"allianceId": "a1"})");
        tap(view, "m_withdrawBtn", 500ms);
        if (each.hint)
        {
            EXPECT_EQ(readHint(), localText(each.hint));
            continue;
        }
        // Removing asks twice, and the command goes out after the second yes.
        sayYes();
        sayYes();
        EXPECT_FALSE(top());
        ASSERT_THAT(server.sent(each.command), SizeIs(1)) << each.command;
        // The uid "b1" and the point "5000" joined into one text, so one comparison covers both.
        EXPECT_EQ(server.sent(each.command)[0]["uid"] + server.sent(each.command)[0]["point"], "b15000");
    }

    own().rank = 3;
    constexpr int abroad = 2;
    Node* view = openPanel<TerritoryWarehouseDetailView>(put(warehouse, AAreaState::ungarrisoned, abroad));
    tap(view, "m_withdrawBtn", 500ms);
    EXPECT_EQ(readHint(), localText("115286")) << "in another kingdom, too";
}

// The popup reads its building from cityInfo, and the entry may change or vanish while a dialog or
// a question is open. It then has to close or do nothing, and no command may be sent.
TEST_F(TerritoryDetails, ABuildingThatIsDestroyedMeanwhileDoesNoHarm)
{
    own().rank = 5;
    Node* view =
        ask<TerritoryInfoDetailView>(put(fortress, AAreaState::garrisoned), R"({"allianceId": "a1"})");
    tap(view, "m_withdrawBtn", 500ms);
    // The question about the removal is already on the screen when the building goes, so the yes
    // below finds an empty tile.
    world->cityInfo[main].cityType = empty;
    sayYes();
    EXPECT_NE(top(), view) << "it closes with its building";

    // The map may have forgotten the tile itself, also with a question under way.
    for (const bool isFinished : {false, true})
    {
        // The two popups have different types, and the conditional needs one common type, hence
        // the cast to Node.
        Node* each = isFinished ? static_cast<Node*>(openPanel<TerritoryInformationView>(
                                      put(tower, AAreaState::ungarrisoned)))
                                : openPanel<TerritoryInfoDetailView>(put(tower, AAreaState::building));
        // Ends the reference that put() returned. The reply that follows concerns a tile that
        // isn't there any more.
        world->cityInfo.clear();
        server.replies("territory.detail", json(R"({"stat": 3, "allianceId": "a1", ...})", people(1)));
        pass(500ms);
        tap(each, "m_withdrawBtn", 500ms);
    }
    // Reading a missing entry with the index operator would have created an empty one, so an empty
    // map shows that neither the reply nor the button did that.
    EXPECT_THAT(world->cityInfo, IsEmpty());
    EXPECT_THAT(server.sent("territory.cancel"), IsEmpty());
    EXPECT_THAT(server.sent("territory.turret.cancel"), IsEmpty());
}

// The losses are summed by player and in all: 1000 + 150 + 50 = 1,200 for the first, and with the
// 35 of the second 1,235. The count of 2 is the turret's number in the title, not the length of
// the list, which has three rows.
TEST_F(TerritoryDetails, ATurretListsWhomItHasShot)
{
    const std::string kills =
        R"({"stat": 3, "allianceAbbr": "OAK", "count": 2, "kill": [{"uid": "u1", "name": "Hakon", "pic": "g015",
            "dead": {"107000": 1000, "107100": 150, "107200": 50}}, {"uid": "u2", "name": "Odile", "dead": {"107000": 35}},
            {"uid": "u3", "name": "Luna"}]})";
    Node* view = ask<TerritoryInformationView>(put(tower, AAreaState::ungarrisoned), kills);
    EXPECT_EQ(text(view, "m_titleTxt") + " " + text(view, "m_timeLabel2"), "(OAK)Turret 2 1,235");
    // Looks the cells up at every use, so that a check sees those that are there after the last
    // touch.
    const auto shown = [&] { return rows<TerritoryInformationCell>(view); };
    ASSERT_THAT(shown(), SizeIs(3));
    EXPECT_EQ(text(shown()[0], "m_armyNum"), "Troops:1,200");
    touch(shown()[0]->convertToWorldSpace({300, 60}));
    pass(200ms);
    EXPECT_THAT(findAll<Node>(node(shown()[0], "m_renderBg")).size(), testing::Gt(3u));
    picture("TerritoryInformationView-open");
    // The third player has no "dead" at all. Nothing is expected of the row; the touch just has to
    // pass without harm.
    touch(shown()[2]->convertToWorldSpace({300, 60})); // with nothing to show
    pass(200ms);

    view = ask<TerritoryInformationView>(put(tower, AAreaState::ungarrisoned), R"({"stat": 3})");
    EXPECT_TRUE(shows(view, "m_noDeadLabel"));
    picture("TerritoryInformationView-none");
}

// Each condition has a bar as long as the part that is fulfilled: 10 of 40 members make 0.25, and
// the fighting power is enough for a full one. The left end is drawn once there is something to
// show, the right end when the bar is full.
TEST_F(TerritoryDetails, AFortressNamesWhatTheAllianceLacksForIt)
{
    own().curMember = 10;
    own().fightpower = 9000000;
    auto* view = open<TerritoryUnlockTipsView>("Fortress 3", 3);
    EXPECT_EQ(text(view, "m_condition1Label"), "10/40");
    EXPECT_EQ(node(view, "m_bar1")->getScaleX(), 0.25f);
    EXPECT_EQ(node(view, "m_bar2")->getScaleX(), 1);
    EXPECT_TRUE(shows(view, "m_lbar1") && !shows(view, "m_rbar1") && shows(view, "m_rbar2") &&
                !shows(view, "m_lbar3"));
    picture("TerritoryUnlockTipsView-3");
    // A touch inside keeps the popup open; the one near the lower edge of the screen lies outside
    // and closes it.
    tap(view, "m_touchNode", 500ms);
    EXPECT_EQ(top(), view);
    touch(Point(320, 40));
    pass(500ms);
    EXPECT_FALSE(top());

    view = open<TerritoryUnlockTipsView>("Fortress 1", 1);
    EXPECT_FALSE(shows(view, "m_node3"));
    open<TerritoryUnlockTipsView>("Fortress 9", 9); // of which the tables know nothing
}

// Grey is a matter of the shader, so the icons' programs are compared rather than pixels.
// Unfinished and under construction share one; garrisoned has another.
TEST_F(TerritoryDetails, AFortressListsItsBonusesAndThoseOfAnUnfinishedOneAreGrey)
{
    const auto programs = [&](AAreaState state)
    {
        // With the former popup gone, the four cells found are those of the state asked for.
        closeAll();
        Node* view = openPanel<TerritoryFunctionView>(static_cast<int>(state));
        const auto shown = findDownwards<TerritoryFunctionCell>(view);
        EXPECT_THAT(shown, SizeIs(4));
        EXPECT_EQ(text(shown.at(0), "m_desLabel"), "Troops gather 5% faster in its territory.");
        return findIn<Sprite>(node(shown[0], "m_picNode"))->getShaderProgram();
    };
    EXPECT_NE(programs(AAreaState::unfinished), programs(AAreaState::garrisoned));
    EXPECT_EQ(programs(AAreaState::unfinished), programs(AAreaState::building));
}

namespace
{
/** With the local server. */
using TerritoryOnMap = OnMap;
} // namespace

// Walks through the popups with the local server's tiles. The pause after lookAt() gives the map
// time to load, as tile() reads what it has received.
TEST_F(TerritoryOnMap, ItsBuildingsTellWhatTheServerKnows)
{
    lookAt(ownFortress);
    pass(1s);
    auto* view = openPanel<TerritoryInfoDetailView>(tile(ownFortress));
    pass(2s);
    EXPECT_EQ(text(view, "m_titleTxt"), "(OAK)Fortress 1");
    picture("TerritoryInfoDetailView-map");
    // Taken once, while the list is laid out; both touches below use it, so they differ in nothing
    // but the state of the land.
    const Point freePlace =
        findDownwards<TerritoryInfoDetailCell>(view).at(0)->convertToWorldSpace({300, 60});
    tile(ownFortress).cityType = empty;
    touch(freePlace);
    pass(1s);
    EXPECT_EQ(top(), view) << "none go to empty land";
    // The type is put back, and the same touch now leads on to the march.
    tile(ownFortress).cityType = fortress;
    touch(freePlace);
    pass(1s);
    EXPECT_NE(top(), view);
    picture("TerritoryInfoDetailView-march");
    closeAll();

    constexpr Point turret = {434, 523};
    openPanel<TerritoryInformationView>(tile(turret));
    pass(1s);
    picture("TerritoryInformationView-map");
    closeAll();

    auto* tips = open<TerritoryTowerTipsView>(tile(turret), true);
    EXPECT_EQ(text(tips, "m_TipLabel1"), localText("115404"));
    // The answer is held before the button is touched, so that another popup can open in between.
    // The alliance's popup must still come up on top when the answer is released.
    Server::holds("al.search");
    tap(tips, "m_withdrawBtn");
    openPanel<TerritoryInformationView>(tile(turret));
    Server::releases("al.search");
    pass(1s);
    EXPECT_TRUE(top<CheckAllianceInfoView>()) << "whatever is open by then";
    closeAll();

    // In another kingdom there is no way to the alliance.
    constexpr Point stoneMine = {429, 522};
    tips = open<TerritoryTowerTipsView>(tile(stoneMine), false);
    picture("TerritoryTowerTipsView-abroad");
    EXPECT_FALSE(shows(tips, "m_withdrawBtn"));
    touch(Point(320, 40));
    pass(1s);
    EXPECT_EQ(popups(), 0);
}

// Both numbers come from the local server's enemy fortress and change with it.
TEST_F(TerritoryOnMap, AnEnemysFortressCountsTheGarrisonThatAnAttackMeets)
{
    lookAt(enemyFortress);
    pass(1s);
    auto* view = openPanel<TerritoryInfoDetailView>(tile(enemyFortress));
    pass(2s);
    EXPECT_EQ(text(view, "m_timeLabel2"), "240/100000");
    picture("TerritoryInfoDetailView-enemy");
}

// Reads the turret's list before and after an army has passed. There must be exactly one row more,
// and it must be the first.
TEST_F(TerritoryOnMap, AnArmyThatPassesATurretLosesSoldiersAndTheTurretNamesIt)
{
    constexpr Point turret = {434, 523};
    // Opens the turret's popup, notes the number of rows and the text of the uppermost, and closes
    // it again. An empty list gives an empty text, so a turret that hasn't shot yet works as well.
    const auto fallen = [this, turret]
    {
        auto* view = openPanel<TerritoryInformationView>(tile(turret));
        pass(2s);
        const std::vector<TerritoryInformationCell*> rows = findDownwards<TerritoryInformationCell>(view);
        const std::string first = rows.empty() ? "" : text(rows[0], "m_armyNum");
        picture("TerritoryInformationView-" + std::to_string(rows.size()));
        closeAll();
        return std::pair(rows.size(), first);
    };
    lookAt(turret);
    pass(1s);
    const auto [before, first] = fallen();
    // Puts the player's city two tiles from the turret in both directions, so that the way of the
    // army lies within its reach.
    Server::changesPlayer(json(R"({"world": {"point": ?}})", at({436, 525})));
    Server::happens("attack", R"({"power": 40000, "seconds": 10})");
    // One second more than the attack lasts.
    wait(11s);
    const auto [after, newest] = fallen();
    EXPECT_EQ(after, before + 1);
    // Compares the losses as text, so the new ones have to differ from those that stood first
    // before.
    EXPECT_NE(newest, first);
}
