/*
 * Checks the popups in which an alliance looks after its territory: the panel that lists its
 * buildings by kind, the choice of a banner's flag, the list of its zones and the daily tax. The
 * tests prepare the server's answer, open a popup, touch it and read what it then shows. Those of
 * the panel work on the popup that the fixture keeps and on selectedTerritoryCell, which tells the
 * open kind. Placing a building ends here with the fields that it leaves in WorldController for
 * the map.
 */
#include "alliance/Ally.h"
#include "kit/Shown.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "view/popup/alliance/AllianceTerritoryCell.h"
#include "view/popup/alliance/AllianceTerritoryInfoCell.h"
#include "view/popup/alliance/AllianceTerritoryView.h"
#include "view/popup/alliance/AllianceZoneCell.h"
#include "view/popup/alliance/AllianceZonePopView.h"
#include "view/popup/alliance/AllianceterritoryTax.h"
#include "view/popup/alliance/TerritoryBannerChoseView.h"
#include "view/popup/world/CountryFlagCell.h"
#include "view/shapes/ListView.h"

namespace
{
// Opens the panel with made-up buildings and reads its kinds. A test first sets its rank, since
// the buttons depend on it, and then calls openWith().
class TerritoryPanel : public Ally
{
protected:
    // In the order of the headers from the top down. The values serve as indexes into them and are
    // compared with selectedTerritoryCell, so a new kind has to go where its header stands.
    enum Kind
    {
        fortresses,
        superMines,
        turrets,
        warehouses,
        banners
    };

    void SetUp() override
    {
        Ally::SetUp();
        // The tests count on five headers, so turrets and banners have to be switched on.
        data().territoryTowerOn = data().territoryBannerOn = 1;
        WorldController::getInstance()->enterMap(MapType::normal);
    }
    // Takes the buildings as JSON objects with commas between them, and the number of fortresses
    // that there can be. The answer is prepared before the panel opens and asks for it.
    void openWith(const std::string& buildings, int slots = 3)
    {
        closeAll();
        server.replies("territory.check", json(R"({"num": ?, "territory": [...]})", slots, buildings));
        // The open kind is kept outside the panel and would outlive it; -1 means that none is
        // open.
        data().selectedTerritoryCell = -1;
        // Tile 5 is the place the panel is opened for, which the test of placing finds again.
        view = openPanel<AllianceTerritoryView>(5u, false);
    }
    // A second tap on the same header closes its kind, and a tap on another header closes the one
    // that was open.
    void tapHeader(int kind)
    {
        tap(findDownwards<AllianceTerritoryInfoCell>(view).at(kind), "m_myTouchNode", 300ms);
    }
    /** The kind whose row is on the screen whatever is open above it. */
    void openKind(int kind)
    {
        // The cells of an open kind push the headers below them down, perhaps off the screen.
        // Closing it first brings all the headers back within reach of a touch.
        if (!findAll<AllianceTerritoryCell>(view).empty())
            tapHeader(data().selectedTerritoryCell);
        tapHeader(kind);
    }
    /** Names and the texts below them of the kind's buildings, from left to right and down. */
    std::vector<std::string> entries(int kind)
    {
        // One cell holds two buildings, whose nodes end in 1 and 2. Each building becomes its name
        // with the visible texts after it, such as "Fortress 2/Locked".
        openKind(kind);
        std::vector<std::string> shown;
        for (auto* pair : findDownwards<AllianceTerritoryCell>(view))
            for (const char* number : {"1", "2"})
            {
                const auto label = [&](const char* name)
                { return node<CCLabelQJ>(pair, std::string(name) + number); };
                // With an odd number the second half of the last cell is hidden: three fortresses
                // fill two cells and leave one half out.
                if (!node(pair, std::string("m_tNode") + number)->isVisible())
                    continue;
                std::string entry = label("m_nameLabel")->getString();
                for (const char* name : {"m_lockTipLabel", "m_placeLabel", "m_statPlaceLabel", "m_defLabel"})
                    if (label(name)->isVisible())
                        entry += std::string("/") + label(name)->getString();
                shown.push_back(entry);
            }
        return shown;
    }

    // Null until openWith() or the test itself opens a panel; the helpers that tap and read need
    // it set.
    AllianceTerritoryView* view = nullptr;
};

// A fortress that stands and has no garrison, the least that makes the other kinds available.
constexpr const char* fortress =
    R"({"uid": "f1", "type": 14, "stat": 3, "count": 1, "pointId": 77, "curDef": 1200})";
} // namespace

// Of three possible fortresses one stands, so two are locked. While it stands, mines, the
// warehouse and the banner can be placed; in the second part it has another state, and they can't.
TEST_F(TerritoryPanel, KindsOpenToShowWhatStandsAndWhatIsStillToCome)
{
    openWith(fortress);
    EXPECT_EQ(findAll<AllianceTerritoryInfoCell>(view).size(), 5u);
    picture("Territory-closed");
    EXPECT_THAT(entries(fortresses), ElementsAre("Fortress 1/No garrison/Defence: 1,200", "Fortress 2/Locked",
                                                 "Fortress 3/Locked"));
    picture("Territory-fortresses");
    EXPECT_THAT(entries(superMines), ElementsAre("Alliance Farm/Place", "Alliance Sawmill/Place",
                                                 "Alliance Iron Mine/Place", "Alliance Quarry/Place"));
    EXPECT_EQ(findAll<AllianceTerritoryCell>(view).size(), 2u); // the fortresses have closed
    picture("Territory-mines");
    EXPECT_THAT(entries(turrets), ElementsAre("Turret 1/Locked"));
    EXPECT_THAT(entries(warehouses), ElementsAre("Alliance Warehouse/Place"));
    EXPECT_THAT(entries(banners), ElementsAre("Alliance Banner/Place"));
    // The banners are open from the line above, so this tap closes them and leaves no cell at all.
    tapHeader(banners);
    EXPECT_TRUE(findAll<AllianceTerritoryCell>(view).empty());

    // One mine locks the others; without a fortress that stands nothing can be placed.
    openWith(R"({"uid": "f1", "type": 14, "stat": 1, "count": 1, "pointId": 77},
        {"uid": "m1", "type": 18, "stat": 6, "resType": 0, "pointId": 78, "tq": 5000},
        {"uid": "t1", "type": 20, "count": 1})");
    // The mine with resType 0 is the sawmill, with its 5000 left; the other three give way to it.
    EXPECT_THAT(entries(superMines),
                ElementsAre("Alliance Farm/Not available now", "Alliance Sawmill/Gathering/Left: 5,000",
                            "Alliance Iron Mine/Not available now", "Alliance Quarry/Not available now"));
    EXPECT_THAT(entries(turrets), ElementsAre("Turret 1/Not available now", "Turret 2/Locked"));
    EXPECT_THAT(entries(warehouses), ElementsAre("Alliance Warehouse/Not available now"));

    openWith(fortress, 7);
    EXPECT_THAT(entries(fortresses), SizeIs(7)) << "the server says how many there can be";
}

// With rank 3 the button explains itself and placing doesn't begin. A locked turret gives its own
// reason.
TEST_F(TerritoryPanel, OnlyOfficersPlaceAndLocksAreExplained)
{
    own().rank = 3;
    openWith(fortress);
    tapHeader(warehouses);
    auto* pair = findIn<AllianceTerritoryCell>(view);
    touch(node(pair, "m_placeBtn1"));
    EXPECT_EQ(readHint(), localText("115286"));
    EXPECT_FALSE(WorldController::getInstance()->isPlacingTerritory);
    // The warehouses are still open, so openKind() closes them before it goes to the turrets.
    openKind(turrets);
    touch(node(findIn<AllianceTerritoryCell>(view), "m_lockNode1"));
    EXPECT_EQ(readHint(), localText("115410"));
}

// A drag of 20 points that begins on a header must not open its kind, and one that begins on a
// building's coordinates must not leave the panel for the map.
TEST_F(TerritoryPanel, AFingerThatScrollsOpensNothing)
{
    openWith(fortress);
    const auto scrollFrom = [this](Node* part)
    {
        const Point place = middleOf(part);
        drag(place, place + Point(0, 20));
        // Time enough for a kind or a jump to the map to show itself if the drag had been taken
        // for a tap.
        pass(1s);
    };
    scrollFrom(node(findDownwards<AllianceTerritoryInfoCell>(view).at(warehouses), "m_myTouchNode"));
    EXPECT_EQ(data().selectedTerritoryCell, -1);
    tapHeader(fortresses);
    scrollFrom(node(findIn<AllianceTerritoryCell>(view), "m_coordNode1"));
    EXPECT_EQ(top(), view);
}

// The 5 was given to the panel in openWith() and has to reach the map unchanged, as placing starts
// from it.
TEST_F(TerritoryPanel, PlacingBeginsAtTheTileThatThePanelWasOpenedFor)
{
    own().rank = AllianceInfo::leaderRank;
    openWith(fortress);
    tapHeader(warehouses);
    touch(node(findIn<AllianceTerritoryCell>(view), "m_placeBtn1"));
    EXPECT_EQ(WorldController::getInstance()->placeTerritoryIndex, 5);
}

// After a refusal neither the turning sign nor a header may be left.
TEST_F(TerritoryPanel, ARefusalLeavesNoSign)
{
    server.replies("territory.check", R"({"errorCode": "E100000"})");
    madeUp({"E100000"});
    view = openPanel<AllianceTerritoryView>(5u, false);
    EXPECT_TRUE(spritesShownIn(view, "loading_1.png").empty());
    EXPECT_TRUE(findAll<AllianceTerritoryInfoCell>(view).empty());
}

// Until a flag is chosen the button is off. Then it starts placing a banner with that flag, at
// tile 5 for which the popup was opened, and the popup closes.
TEST_F(TerritoryPanel, ABannerGetsItsFlagFirst)
{
    auto* flags = openPanel<TerritoryBannerChoseView>(5u);
    auto* button = node<Button>(flags, "m_changeBtn");
    EXPECT_FALSE(button->isEnabled());
    const std::vector<Node*> rows = [&]
    {
        std::vector<Node*> found;
        for (auto* sprite : spritesShownIn(flags, "KR.png"))
            found.push_back(sprite);
        return found;
    }();
    // Stops the test here, as rows[0] below would otherwise reach into an empty list.
    ASSERT_EQ(rows.size(), 1u);
    touch(rows[0]);
    picture("Flags");
    const auto isMarked = [&] { return shows(findDownwards<CountryFlagCell>(flags).at(2), "m_selectNode"); };
    EXPECT_TRUE(isMarked());
    auto* list = findIn<ListView>(flags);
    const Point start = list->getContentOffset();
    // Scrolls to the other end and back, so that the flag's cell leaves the screen and is filled
    // anew.
    for (const Point& offset : {Point(), start})
    {
        list->setContentOffset(offset);
        pass(100ms);
    }
    EXPECT_FALSE(isMarked()) << "a flag that comes back bears no mark";
    // The choice itself has survived the scrolling; just the mark is gone.
    EXPECT_TRUE(button->isEnabled());
    touch(button);
    const WorldController* world = WorldController::getInstance();
    EXPECT_TRUE(world->isPlacingTerritory);
    EXPECT_EQ(world->placeTerritoryType, WorldCityType::banner);
    EXPECT_EQ(world->placeTerritoryFlag, "KR");
    EXPECT_EQ(world->openTileAfterLoad, 5);
    EXPECT_EQ(top(), nullptr);
}

// Of the four tiles one is being gathered on and one is held, and these two make up the first
// list. The one with pointItem 0 is idle and appears after the touch on the button. The first tile
// has neither holder nor resource and counts in the total alone.
TEST_F(TerritoryPanel, ZonesAreSortedByWhatHappensThere)
{
    server.replies("alliance.tiles.getall", R"({"datas": [
        {"type": 0, "x": 3, "y": 4},
        {"type": 3, "pointItem": 0, "x": 5, "y": 4},
        {"type": 3, "pointItem": 3, "x": 6, "y": 4, "ownerName": "Mirela"},
        {"type": 0, "x": 7, "y": 4, "massive": {"holding_user_name": "Bob", "alliance_name": "OAK"}}]})");
    auto* zones = openPanel<AllianceZonePopView>();
    EXPECT_THAT(shownTexts(zones), testing::HasSubstr("Tiles: 4|Held: 1|Idle:1"));
    const auto places = [&]
    {
        std::string all;
        for (auto* row : findDownwards<AllianceZoneCell>(zones))
            all += text(row, "m_pos") + "/" + text(row, "m_zoneinfo") + ";";
        return all;
    };
    EXPECT_EQ(places(), "X:6 Y:4/Mirela  gathers here;X:7 Y:4/Held by Bob ( OAK );");
    tap(zones, "m_btn1", 300ms);
    EXPECT_EQ(places(), "X:5 Y:4/Idle;");
}

// An award of 0 leaves the button on. Once the server has answered the collection, the button goes
// off and the alliance's sign of a waiting reward is cleared.
TEST_F(TerritoryPanel, TheTaxIsCollectedOnceADay)
{
    server.replies("alliance.tile.info.get", R"({"tiles_num": 4, "award": 0})");
    auto* tax = open<AllianceterritoryTax>();
    auto* button = node<Button>(tax, "m_rwdBtn");
    EXPECT_TRUE(button->isEnabled());
    touch(button);
    pass(100ms);
    // The answer is given after the touch, so the button can't be off before the server has
    // agreed.
    server.replies("daily.reward.tile.get", "{}");
    pass(100ms);
    EXPECT_FALSE(button->isEnabled());
    EXPECT_EQ(own().hasTaxReward, 0);
}
