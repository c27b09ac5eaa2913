/*
 * Leads an alliance through placing, raising, losing and repairing its fortresses, mostly by taps
 * and drags and otherwise by commands sent directly. The way to a building goes through the
 * alliance's news: opensTheTerritory taps the topmost piece of news about a building, and the
 * territory panel that follows is what placesAFortress, firstBuilding and firstState read. Marches
 * are followed one at a time, since the waiting helper takes the only march on the map. Panels are
 * closed and opened again where a change on the server has to show in them.
 */
#include "rings/Rings.h"

#include "Net/NetController.h"
#include "Net/command/AllianceAdminCommands.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/TerritoryMapCommands.h"
#include "Net/command/WorldMarchCommand.h"
#include "engine/control/EditBox.h"
#include "model/AllianceEventInfo.h"
#include "model/AllianceInfo.h"
#include "scene/world/TerritoryPlacementView.h"
#include "view/popup/alliance/AllianceInfoRows.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/alliance/AllianceTerritoryCell.h"
#include "view/popup/alliance/AllianceTerritoryInfoCell.h"
#include "view/popup/alliance/AllianceTerritoryView.h"
#include "view/popup/alliance/CreateAllianceView.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
/** What the leader of an alliance does for its territory, with his fingers alone. */
class TerritoryStory : public Rings
{
protected:
    static constexpr Point site = {422, 512};

    void run(CommandBase* command)
    {
        // The command gives itself up after sending, so it has to come fresh from new and must not
        // be touched afterwards.
        command->sendAndRelease();
        pass(1s);
    }
    void founds(const std::string& name)
    {
        tap(UIComponent::getInstance(), "m_allianceBtn");
        // This view is what the alliance button opens for a player without an alliance, so he must
        // have left his old one first.
        tap(top<JoinAllianceView>(), "m_btnAlliance");
        auto* form = top<CreateAllianceView>();
        touch(findIn<EditBox>(node(form, "m_nameNode")));
        // The call names no box, so the touch before it has to choose the one that receives the
        // name.
        EditBox::inputEnded(name, true);
        pass(1s);
        tap(form, "m_btnCreate");
        ASSERT_EQ(AllianceInfo::own().name, name);
        sayYes();
    }

    /** Opens the alliance's news, and picks those. */
    std::vector<AllianceEventCell*> newsOfBuildings()
    {
        tap(UIComponent::getInstance(), "m_allianceBtn");
        pass(1s);
        auto* panel = top<AllianceInfoView>();
        tap(panel, "m_EditNode");
        auto news = findDownwards<AllianceEventCell>(panel);
        // Relies on the order of the event types: those from buildingPlaced upwards are taken for
        // news of buildings. The cells belong to the panel and are good while it is open.
        std::erase_if(news,
                      [](auto* each) { return each->getEvent()->type < AllianceEventInfo::buildingPlaced; });
        return news;
    }
    void opensTheTerritory()
    {
        const auto news = newsOfBuildings();
        ASSERT_FALSE(news.empty());
        tap(news[0], "m_clickBg");
        pass(1s);
    }
    std::string firstBuilding()
    {
        auto* panel = top<AllianceTerritoryView>();
        // The cells appear once the row above them has been tapped open; a row that is open
        // already is left alone.
        if (findAll<AllianceTerritoryCell>(panel).empty())
            tap(findDownwards<AllianceTerritoryInfoCell>(panel).at(0), "m_myTouchNode");
        return text(findDownwards<AllianceTerritoryCell>(panel).at(0), "m_nameLabel1");
    }
    std::string firstState()
    {
        // Needs the row unfolded by firstBuilding before, as at(0) throws on an empty list.
        return text(findDownwards<AllianceTerritoryCell>(top<AllianceTerritoryView>()).at(0),
                    "m_statPlaceLabel1");
    }

    void waitForEndOfWay()
    {
        ASSERT_EQ(world->marchInfo.size(), 1u);
        // From milliseconds to seconds: an endTime of 65000 at a clock of 5000 waits 60 seconds.
        wait(Seconds((world->marchInfo.begin()->second.endTime - world->getTime()) / 1000));
        pass(1s);
    }
    void sends(int soldiers, const Point& place)
    {
        ValueDict* militia = ValueDict::create();
        militia->set("107000", soldiers);
        // Goes past the battle view, so that the number of soldiers is exactly the one asked for.
        run(new WorldMarchCommand(at(place), MarchMethodType::ordinary, "", 1, militia));
        waitForEndOfWay();
    }
    void losesTheLineFor(Seconds time)
    {
        Server::dropsLine();
        wait(time);
        // The loss has to be noticed first; otherwise the next line would be content with the old
        // connection.
        await([] { return !NetController::shared()->isConnected(); });
        await([] { return NetController::shared()->isConnected(); });
        pass(10s);
    }
    /** And comes home. */
    void storms(const Point& place)
    {
        sends(480, place);
        // The first wait, inside sends, ended at the target; this one follows the same march home
        // by its new endTime.
        waitForEndOfWay();
        ASSERT_TRUE(world->marchInfo.empty());
        pass(10s); // the battle's notice
    }
    void placesAFortress()
    {
        auto* panel = top<AllianceTerritoryView>();
        ASSERT_TRUE(panel);
        if (findAll<AllianceTerritoryCell>(panel).empty())
            tap(findDownwards<AllianceTerritoryInfoCell>(panel).at(0), "m_myTouchNode");
        picture("territory-1-panel");
        for (auto* pair : findDownwards<AllianceTerritoryCell>(panel))
            for (const char* button : {"m_placeBtn1", "m_placeBtn2"})
                if (shows(pair, button))
                {
                    touch(node(pair, button));
                    awaitArea();
                    pass(1s);
                    // Leaves both loops at the first button that shows, so the failure below is
                    // reached only when no building offers one.
                    return dragsItToTheSite();
                }
        ADD_FAILURE() << "no fortress can be placed";
    }
    void dragsItToTheSite()
    {
        auto* placing = top<TerritoryPlacementView>();
        ASSERT_TRUE(placing);
        // Taken by its place among the view's buttons, so a new button before it would shift the
        // choice. Its parent is the footprint that has to be dragged.
        Button* confirm = findAll<Button>(placing).at(1);
        const Node* footprint = confirm->getParent();
        drag(footprint->convertToWorldSpace({256, 64}), onScreen(site));
        picture("territory-2-placing");
        // The button tells whether the ground will do, so a bad site fails here and not after a
        // touch without effect.
        ASSERT_TRUE(confirm->isEnabled());
        touch(confirm);
        pass(8s); // it drops onto the map, which then asks for the new ground
        awaitArea();
    }
};
} // namespace

TEST_F(TerritoryStory, TheLeaderPlacesAFortressAndHisTroopsRaiseIt)
{
    Server::changesPlayer(R"({"alliance": {"rank": 5}})");
    // The rank is set on both sides: the server has to accept the leader's orders, and the client
    // has already loaded the alliance with his former rank.
    AllianceInfo::own().rank = AllianceInfo::leaderRank;
    opensTheTerritory();
    placesAFortress();
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(tile(site).cityType, WorldCityType::fortress);
    EXPECT_EQ(tile(site).allianceAreaInfo.range, 11);
    tapTile(site);
    EXPECT_EQ(buttons(), "1:11 2:31 3:23");
    picture("territory-3-fortress");

    // His troops raise it.
    choose(TileButtonGarrison);
    tap(top<BattleView>(), "m_marchBtn");
    // Has to cover the march as well as the raising that begins with its arrival.
    wait(600s);
    pass(1s);
    EXPECT_EQ(tile(site).allianceAreaInfo.state, AAreaState::garrisoned);
    openRing(site);
    EXPECT_EQ(buttons(), "2:11 3:6 4:24 5:31");
    picture("territory-4-garrison");
}

TEST_F(TerritoryStory, TheFounderOfAnAlliancePlacesItsFirstFortress)
{
    run(new LeaveAllianceCommand("", 2, "", "", nullptr));
    founds("Riverfolk");
    EXPECT_TRUE(newsOfBuildings().empty()) << "it takes five members";
    closeAll();

    // Four guests and the founder make the five members that a first fortress takes.
    for (const char* stranger : {"3000101", "3000102", "3000103", "3000104"})
        run(new InvitesAllianceCommand(stranger));
    wait(40s);
    pass(1s);
    EXPECT_EQ(AllianceInfo::own().curMember, 5);
    closeAll();
    opensTheTerritory();
    placesAFortress();
    EXPECT_EQ(tile(site).cityType, WorldCityType::fortress);

    // Taken down, it can be placed again.
    run(new WorldAllianceAreaCancelCommand(at(site), tile(site).allianceAreaInfo.uid));
    EXPECT_NE(tile(site).cityType, WorldCityType::fortress);
    opensTheTerritory();
    placesAFortress();
    EXPECT_EQ(tile(site).cityType, WorldCityType::fortress);
}

TEST_F(TerritoryStory, ABeatenFortressIsRepairedByItsOwnersOrByWhoHasJoinedThem)
{
    // References, so that the later checks read the state of that moment without looking up the
    // tile again.
    const WorldCityInfo& fortress = tile(enemyFortress);
    const AllianceAreaInfo& building = fortress.allianceAreaInfo;
    storms(enemyFortress);
    EXPECT_EQ(building.state, AAreaState::damaged);
    // Half of the full 10000 that the details show at the end.
    EXPECT_EQ(building.currentDefence, 5000);
    wait(11min);
    pass(1s);
    EXPECT_EQ(building.state, AAreaState::garrisoned);

    storms(enemyFortress);
    run(new LeaveAllianceCommand("", 2, "", "", nullptr));
    // Changing sides turns the fortress he has just beaten into one of his own alliance, which he
    // may now repair.
    run(new ApplyAllianceCommand("a2"));
    closeAll();
    opensTheTerritory();
    // Called for the unfolding of the row, not for the name; firstState needs the cell.
    firstBuilding();
    picture("territory-5-damaged");
    EXPECT_EQ(firstState(), "Damaged");
    closeAll();

    tapTile(enemyFortress);
    choose(TileButtonGarrisonDamaged);
    tap(top<BattleView>(), "m_marchBtn");
    waitForEndOfWay();
    EXPECT_EQ(building.state, AAreaState::repairing);
    opensTheTerritory();
    firstBuilding();
    EXPECT_EQ(firstState(), "Repairing");
    // The repair must still be running after these 50 seconds and end within the 15 without a
    // line.
    wait(50s);

    // The end of it is missed, and the list tells of it when it is opened again.
    losesTheLineFor(15s);
    closeAll();
    opensTheTerritory();
    firstBuilding();
    EXPECT_EQ(firstState(), "Garrisoned");
    picture("territory-6-repaired");
    closeAll();
    tapTile(enemyFortress);
    EXPECT_EQ(buttons(), "2:11 3:6 4:24 5:31");
    choose(TileButtonDetails);
    pass(1s);
    EXPECT_EQ(text(top(), "m_statLabel"), "Garrisoned");
    EXPECT_EQ(text(top(), "m_defLabel2"), "10000/10000");
    picture("territory-7-details");
}

TEST_F(TerritoryStory, DetailsTellOfARepairWhoseEndWasMissedOnceTheyAreOpenedAgain)
{
    constexpr Point damagedFortress = {492, 532}; // of the player's alliance, on the show ground
    lookAt(damagedFortress);
    awaitArea();
    sends(100, damagedFortress);
    openRing(damagedFortress);
    choose(TileButtonDetails);
    pass(1s);
    EXPECT_EQ(text(top(), "m_statLabel"), "Repairing");
    losesTheLineFor(65s);
    // The view left open catches up with the defence; the state is checked only after it has been
    // opened again.
    EXPECT_EQ(text(top(), "m_defLabel2"), "10000/10000");
    closeAll();
    openRing(damagedFortress);
    choose(TileButtonDetails);
    pass(1s);
    EXPECT_EQ(text(top(), "m_statLabel"), "Garrisoned");
    EXPECT_EQ(text(top(), "m_defLabel2"), "10000/10000");
}

TEST_F(TerritoryStory, WhoJoinsAnAllianceSeesItsBuildings)
{
    for (const char* alliance : {"a2", "a3"}) // with a fortress, and without one
    {
        SCOPED_TRACE(alliance);
        // Leaves the original alliance in the first round and a2 in the second, since one has to
        // be without an alliance to apply.
        run(new LeaveAllianceCommand("", 2, "", "", nullptr));
        run(new ApplyAllianceCommand(alliance));
        closeAll();
        opensTheTerritory();
        // Expected for both: the alliance without a fortress lists the one it could still place.
        EXPECT_EQ(firstBuilding(), "Fortress 1");
        closeAll();
    }
}
