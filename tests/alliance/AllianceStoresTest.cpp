/*
 * Drives the pages of an alliance's warehouse and super mine against the local test server, and
 * checks what they show and what reaches the player's stock. Most tests open a page by the
 * building's ring or directly with openPanel, move a row's slider as a finger would, then hold,
 * lose or answer commands by name to fix the moment at which a reply comes. Goods travel by cart,
 * so a trade changes the stock at one end at once and at the other only after the clock has been
 * moved on. The last test leaves the map out and checks the arithmetic of a single row.
 */
#include "Ext/Everyday.h"
#include "rings/Rings.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Net/command/TerritoryMapCommands.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/FunBuildInfo.h"
#include "view/popup/alliance/TerritoryResourceDetailView.h"
#include "view/popup/alliance/TerritoryResourceInfoView.h"
#include "view/popup/alliance/TerritoryWarehouseDetailView.h"
#include "view/popup/alliance/TerritoryWarehouseView.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
GlobalData* data()
{
    return GlobalData::shared();
}

// The tests rely on the order of the rows: index 0 is wood and index 1 is food.
std::vector<TerritoryWarehouseCell*> rows(Node* view)
{
    return findDownwards<TerritoryWarehouseCell>(view);
}
} // namespace

/** The alliance's warehouse and super mine. */
class AllianceStores : public Rings
{
protected:
    // Both buildings lie within three tiles of the point that SetUp looks at, so they can be
    // tapped without moving the map first.
    static constexpr Point warehouse = {435, 518};
    static constexpr Point mine = {429, 522};

    void SetUp() override
    {
        Rings::SetUp();
        lookAt({432, 520});
    }
    /** Through the building's ring. */
    template <class Panel>
    Panel* enter(const Point& building, TileButtonState button)
    {
        tapTile(building);
        choose(button);
        // The second gives the page time to open and its first request time to be answered. The
        // result is null if another kind of panel is on top, which is why callers assert it before
        // use.
        pass(1s);
        return top<Panel>();
    }
    /** As a finger does. */
    void slide(Node* row, float from, float to)
    {
        Node* slider = findIn<CCSliderBar>(row);
        const auto at = [&](float share) {
            // The track is taken to begin 20 units into the slider and to be 250 long, so a share
            // of 0.1 is touched at x = 45 and a full one at 270. The conversion to world space
            // lets the same shares work for a row anywhere on the screen.
            return slider->convertToWorldSpace({20 + 250 * share, slider->getContentSize().height / 2});
        };
        drag(at(from), at(to), 300ms);
        pass(200ms);
    }
};

TEST_F(AllianceStores, AMemberStoresResourcesAndTakesThemOut)
{
    auto* members = enter<TerritoryWarehouseDetailView>(warehouse, TileButtonDetails);
    ASSERT_TRUE(members);
    picture("TerritoryWarehouseDetailView");
    const auto list = findDownwards<TerritoryWarehouseDetailCell>(members);
    ASSERT_EQ(list.size(), 3u);
    EXPECT_EQ(text(list[0], "m_nameTxt"), data()->playerInfo.name);
    tap(list[0], "m_clickArea");
    picture("TerritoryWarehouseDetailViewOpened");
    tap(UIComponent::getInstance(), "m_popupReturnBtn");

    // Both figures are read before the trade, since the checks below compare against them: the
    // warehouse total must grow by exactly what the stock at home loses.
    const int held = data()->territoryStorageTotal;
    const int before = data()->resourceInfo.wood;
    auto* store = enter<TerritoryWarehouseView>(warehouse, TileButtonStore);
    ASSERT_TRUE(store);
    EXPECT_FALSE(isEnabled(store, "m_btnTrade"));
    slide(rows(store)[0], 0, 0.1f);
    picture("TerritoryWarehouseViewStore");
    const int wood = rows(store)[0]->getValue();
    ASSERT_GT(wood, 0);
    // With the answer held back, the page stays open and the button can be tapped again. Three
    // taps must still send one march, or the goods would leave three times.
    server.holds("world.march");
    for (int impatience = 0; impatience < 3; ++impatience)
        tap(store, "m_btnTrade");
    EXPECT_EQ(server.sent("world.march").size(), 1u);
    // A dialog now lies over the page when the answer comes. The page must still close, and the
    // dialog with it, so that no popup is left.
    YesNoDialog::show("Wait!");
    server.releases("world.march");
    pass(1s);
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(data()->resourceInfo.wood, before - wood);
    // Half an hour is enough for the cart to arrive. Only then does the warehouse total include
    // the wood, although it left the stock at home at once.
    wait(30min);
    pass(2s);
    EXPECT_EQ(data()->territoryStorageTotal, held + wood);

    auto* retrieve = enter<TerritoryWarehouseView>(warehouse, TileButtonTakeBack);
    ASSERT_TRUE(retrieve);
    // When taking out, the full slider stands for the whole of the player's own stored wood.
    slide(rows(retrieve)[0], 0, 1);
    EXPECT_EQ(rows(retrieve)[0]->getValue(), data()->resourceInfo.storedWood);
    picture("TerritoryWarehouseViewRetrieve");
    const int taken = rows(retrieve)[0]->getValue();
    tap(retrieve, "m_btnTrade");
    EXPECT_EQ(data()->resourceInfo.wood, before - wood) << "they are on the way";
    pass(1s);
    // The page is opened again so that the stored amount is asked for anew while the first cart is
    // still under way. It must be 0 already, or the same wood could be fetched twice.
    ASSERT_TRUE(enter<TerritoryWarehouseView>(warehouse, TileButtonTakeBack));
    EXPECT_EQ(data()->resourceInfo.storedWood, 0) << "a second cart finds the rest";
    closeAll();
    wait(30min);
    pass(2s);
    EXPECT_EQ(data()->resourceInfo.wood, before - wood + taken);
    EXPECT_EQ(data()->territoryStorageTotal, held + wood - taken);
}

/** The cart may have left: the page shows what is left at home, and nothing is chosen. */
TEST_F(AllianceStores, AfterALostAnswerTheSameLoadIsNotOfferedAgain)
{
    auto* store = enter<TerritoryWarehouseView>(warehouse, TileButtonStore);
    slide(rows(store)[0], 0, 0.1f);
    server.holds("world.march");
    tap(store, "m_btnTrade");
    // The server's stock changes while the march is unanswered, so 1,234 on the page proves that
    // the figure was fetched after the loss and not kept from before.
    Server::changesPlayer(R"({"resource": {"wood": 1234}})");
    Server::loses("world.march");
    // The detail is held too, which separates the two steps: the stock at home and the cleared
    // choice must show before the warehouse has answered, and the 77 stored only afterwards.
    server.holds("territory.detail");
    giveUp();
    pass(10s);
    EXPECT_EQ(text(store, "m_wood"), "1,234");
    EXPECT_EQ(rows(store)[0]->getValue(), 0);
    EXPECT_FALSE(isEnabled(store, "m_btnTrade"));
    server.replies("territory.detail",
                   json(R"({"resourceList": [{"uid": ?, "wood": 77}]})", data()->playerInfo.uid));
    pass(200ms);
    EXPECT_EQ(text(store, "m_tradeWood"), "77");
}

TEST_F(AllianceStores, WithItsFortressTheWarehouseGoesAndItsGoodsComeHome)
{
    // Removing the fortress must take the warehouse and the mine with it. The 4000 wood comes home
    // at once, without a cart and without the clock being moved on.
    const int wood = data()->resourceInfo.wood;
    (new WorldAllianceAreaCancelCommand(at(ownFortress), tile(ownFortress).allianceAreaInfo.uid))
        ->sendAndRelease();
    pass(1s);
    EXPECT_EQ(tile(ownFortress).cityType, WorldCityType::empty);
    EXPECT_EQ(tile(warehouse).cityType, WorldCityType::empty);
    EXPECT_EQ(tile(mine).cityType, WorldCityType::empty);
    EXPECT_EQ(data()->resourceInfo.wood, wood + 4000);
    EXPECT_EQ(data()->territoryStorageTotal, 0);
}

TEST_F(AllianceStores, ARefusedQuestionEmptiesNoWarehouse)
{
    // This first visit is answered normally and fills in the stored amount. Without it the check
    // for an unchanged amount could pass on a zero.
    enter<TerritoryWarehouseView>(warehouse, TileButtonTakeBack);
    const int wood = data()->resourceInfo.storedWood;
    ASSERT_GT(wood, 0);
    closeAll();
    // Each page is paired with the label that would show an amount, which must stay blank after a
    // refusal: a 0 there would claim that the warehouse is empty.
    const std::pair<TileButtonState, const char*> pages[] = {{TileButtonTakeBack, "m_wood"},
                                                             {TileButtonDetails, "m_defLabel2"}};
    server.holds("territory.detail");
    for (const auto& [button, amount] : pages)
    {
        auto* page = enter<PopupBaseView>(warehouse, button);
        server.replies("territory.detail", R"({"errorCode": "E100000"})");
        pass(4s); // the reason has flown by
        picture("Refused-" + std::to_string(button));
        EXPECT_EQ(text(page, amount), "");
        EXPECT_EQ(data()->resourceInfo.storedWood, wood);
        closeAll();
    }
}

TEST_F(AllianceStores, AnEmptyWarehouseLeadsToStoring)
{
    // An empty list still yields one cell, and touching its tip must lead to the page for storing.
    // That page takes the place of the first, so one popup is left and not two.
    server.replies("territory.detail", R"({"stat": 3, "allianceAbbr": "OAK", "resourceList": []})");
    auto* members = openPanel<TerritoryWarehouseDetailView>(tile(warehouse));
    pass(1s);
    picture("TerritoryWarehouseDetailViewEmpty");
    const auto list = findDownwards<TerritoryWarehouseDetailCell>(members);
    ASSERT_EQ(list.size(), 1u);
    touch(node(list[0], "m_tipTxt")->convertToWorldSpace({}));
    pass(1s);
    EXPECT_EQ(popups(), 1);
    EXPECT_TRUE(top<TerritoryWarehouseView>());
}

TEST_F(AllianceStores, IronAndStoneAreStoredOnceTheCastleIsLargeEnough)
{
    meansToDiffer(); // of the castle
    FunBuildController* city = FunBuildController::getInstance();
    // A reference into the building map, so the assignment in the loop below changes the castle's
    // level where the pages read it.
    int& castle = data()->buildingMap[city->getMaxLvBuildByType(400000)].level;
    city->m_ironOpenLv = 10;
    city->m_stoneOpenLv = 15;
    // Iron opens at 10 and stone at 15. Level 9 therefore shows two rows, level 10 three and level
    // 15 four; the cover stays visible until the fourth row is there.
    const std::pair<int, size_t> kindsAtLevel[] = {{9, 2}, {10, 3}, {15, 4}};
    for (const auto& [level, kinds] : kindsAtLevel)
    {
        castle = level;
        auto* view = openPanel<TerritoryWarehouseView>(static_cast<int>(at(warehouse)), true);
        pass(1s);
        EXPECT_EQ(rows(view).size(), kinds) << level;
        EXPECT_EQ(node(view, "m_coverNode2")->isVisible(), kinds < 4) << level;
        for (Node* row : rows(view))
            slide(row, 0, 0.03f);
        picture("TerritoryWarehouseView" + std::to_string(kinds));
        closeAll();
    }
}

TEST_F(AllianceStores, NothingIsLostWhenTheWarehouseGoesMeanwhile)
{
    auto* members = openPanel<TerritoryWarehouseDetailView>(tile(warehouse));
    // The storing page lies over the list of members, and both stay open while the warehouse is
    // removed, so both hold a building that is no longer there.
    auto* store = openPanel<TerritoryWarehouseView>(static_cast<int>(at(warehouse)), true);
    pass(1s);
    slide(rows(store)[1], 0, 0.1f);
    const WorldCityInfo& building = tile(warehouse);
    (new WorldTerritoryWarehouseCancelCommand(building.warehouseInfo.uid, building.parentCityIndex))
        ->sendAndRelease();
    pass(1s);
    ASSERT_NE(tile(warehouse).cityType, WorldCityType::warehouse);

    const int food = data()->resourceInfo.food;
    // The march is refused: the page stays, the food is untouched, and the button is off until the
    // slider moves, since a new choice may be tried again.
    tap(store, "m_btnTrade");
    EXPECT_EQ(store, top<TerritoryWarehouseView>());
    EXPECT_EQ(data()->resourceInfo.food, food);
    EXPECT_FALSE(isEnabled(store, "m_btnTrade")) << "the same load would be refused again";
    slide(rows(store)[1], 0.1f, 0.2f);
    EXPECT_TRUE(isEnabled(store, "m_btnTrade"));
    // The list underneath must not ask for a removal of its own. The one cancel counted is the
    // command sent above by the test, and the one march is the refused trade.
    press(members, "onWithdrawClick");
    EXPECT_TRUE(server.sent("world.march").size() == 1 &&
                server.sent("territory.warehouse.cancel").size() == 1);
}

TEST_F(AllianceStores, AMineShowsItsBuildersAndThenItsGatherers)
{
    // The server's times are in milliseconds, while the tests count in seconds from now; a
    // negative number lies in the past.
    const auto seconds = [](int fromNow) { return (serverTime() + fromNow) * 1000LL; };
    const std::string member =
        R"("army": [{"uid": "1000002", "uuid": "m1", "name": "Mirela", "totalTroops": 30,
        "allianceId": "a1", "soldiers": [{"armyId": "107000", "count": "30"}], "generals": []}])";

    server.holds("territory.detail");
    auto* view = openPanel<TerritoryResourceDetailView>(tile(mine));
    const auto tells = [&](const std::string& detail)
    {
        // The request has to go out before it can be answered, hence the frame between asking and
        // replying.
        view->requestDetail();
        frame();
        server.replies("territory.detail",
                       json(R"({"allianceId": "a1", "allianceAbbr": "OAK", ...})", detail));
        pass(500ms);
    };
    server.replies("territory.detail", R"({"allianceId": "a1"})");

    // The defence grows by 0.0001 per millisecond from the start time: 53 s add 5.3 to 4990, shown
    // as 4995. Ten minutes later the sum would pass 5000, so it stops at the maximum.
    tells(json(R"("stat": 0, "curDef": 4990, "maxDef": 5000, "buildingSpd": 0.0001, "alreadySoldier": 30,
          "maxSoldier": 30, "startTime": ?, "updateTime": ?, ...)",
               seconds(-53), seconds(30), member));
    picture("TerritoryResourceDetailViewBuilding");
    EXPECT_EQ(text(view, "m_defLabel2"), "4995/5000");
    const auto list = findDownwards<TerritoryResourceDetailCell>(view);
    EXPECT_EQ(text(list.at(1), "m_tipTxt"), localText("115403")) << "the mine takes no more troops";
    tap(list[0], "m_clickArea");
    picture("TerritoryResourceDetailViewOpened");
    touch(findIn<Button>(findDownwards<TerritoryResourceDetailCell>(view).at(0)));
    pass(500ms);
    EXPECT_EQ(server.sent("world.march.member.retreat").size(), 1u);
    EXPECT_EQ(shownTexts(view).find("Mirela"), std::string::npos);
    wait(10min);
    frame();
    EXPECT_EQ(text(view, "m_defLabel2"), "5000/5000");
    EXPECT_EQ(text(view, "m_timeLabel2"), "00:00:00");

    tells(R"("stat": 3, )" + member);
    EXPECT_THAT(findDownwards<TerritoryResourceDetailCell>(view), testing::SizeIs(1)) << "only who is there";

    // Half a unit per second for 20 s gives the 10 gathered so far, and the load of 40 is the
    // ceiling that ten hours run into.
    world->marchInfo["own"].speed = 0.5f;
    world->marchInfo["own"].load = 40;
    world->marchInfo["own"].digStartTime = static_cast<double>(serverTime() - 20) * 1000;
    tile(mine).superMineInfo.quantity = 1000;
    // Adding the difference sets the total effect to exactly 20, whatever other sources already
    // give. The speed of 0.5 per second is 1800 an hour with the bonus included, so the page
    // splits it into 1800 / 1.2 = 1,500 and 300.
    data()->effectValues[65] += 20 - CCCommonUtils::getEffectValueByNum(65); // percent faster in all
    // The mine itself drains by 0.0001 per millisecond: 205 s take 20.5 of its 1000, which leaves
    // 979 once rounded down. After ten hours the loss would exceed the quantity, and the label
    // must stop at 0.
    tells(json(R"("stat": 6, "buildingSpd": 0.0001, "startTime": ?, "army": [{"uid": ?, "uuid": "own",
                 "name": "Aldric", "soldiers": [{"armyId": "107000", "count": "30"}]}])",
               seconds(-205), data()->playerInfo.uid));
    picture("TerritoryResourceDetailViewGathering");
    EXPECT_EQ(text(view, "m_troopLabel2"), "10");
    EXPECT_EQ(text(view, "m_defLabel2"), "979");
    EXPECT_EQ(text(view, "m_timeLabel2") + text(view, "m_speedAddText"), "1,500+ 300/h");
    wait(10h);
    frame();
    EXPECT_EQ(text(view, "m_troopLabel2"), "40") << "they carry no more";
    EXPECT_EQ(text(view, "m_defLabel2"), "0");
}

TEST_F(AllianceStores, AnOfficerRemovesTheMine)
{
    auto* view = open<TerritoryResourceInfoView>(tile(mine));
    tap(view, "m_withdrawBtn");
    // Removal asks twice, and the mine goes only after the second yes.
    sayYes();
    sayYes();
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(tile(mine).cityType, WorldCityType::empty);
}

class WarehouseRow : public Game
{
};

TEST_F(WarehouseRow, AnAmountKeepsWithinStockAndRoom)
{
    struct Case
    {
        bool isStore;
        // The room is shared by the whole load: others is what the remaining rows have already
        // taken of it, so 1000 with 700 gone leaves 300 even from a stock of 5000.
        int room, weight, stock, others;
        float slider;
        int amount;
        float sliderAfter;
    };
    // When storing, the slider is a share of the room divided by the weight: half of 1000 at
    // weight 4 is 125. At weight 0 it is a share of the stock instead. Taking out ignores the
    // room, so half of 200 is 100 although the room is 10. Amounts are rounded down, and a unit
    // that does not fit gives 0.
    constexpr Case cases[] = {
        {true, 1000, 1, 300, 0, 1, 300, 0.3f},
        {true, 1000, 1, 5000, 700, 1, 300, 0.3f},
        {true, 3, 4, 300, 0, 1, 0, 0},
        {true, 1000, 0, 300, 0, 1, 300, 1},
        {true, 10, 1, 5, 0, 0.55f, 5, 0.5f},
        {true, 10, 1, 6, 0, 0.55f, 5, 0.55f},
        {true, 1000, 4, 5000, 0, 0.5f, 125, 0.5f},
        {false, 10, 1, 200, 0, 0.5f, 100, 0.5f},
        {false, 10, 1, 0, 0, 1, 0, 0},
    };
    for (const Case& each : cases)
    {
        data()->resourceWeights[0] = each.weight;
        data()->resourceInfo.wood = each.isStore ? each.stock : 0;
        data()->resourceInfo.storedWood = each.isStore ? 0 : each.stock;
        auto* row = TerritoryWarehouseCell::create(each.room, each.room + 1, 0, each.isStore);
        scene()->addChild(row);
        row->setData(each.others);
        findIn<CCSliderBar>(row)->setValue(each.slider);
        EXPECT_EQ(row->getValue(), each.amount) << &each - cases;
        // The handle is put back only when the choice exceeded a limit. At 0.55 of 10 the wish is
        // 5.5: a stock of 5 pulls it to 0.5, while a stock of 6 leaves it where the finger put it.
        EXPECT_FLOAT_EQ(findIn<CCSliderBar>(row)->getValue(), each.sliderAfter) << &each - cases;
        row->removeFromParent();
    }
}
