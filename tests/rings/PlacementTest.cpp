/*
 * Checks the footprint that the player drags over the map to choose where a city or an item goes,
 * and how the move is then paid for. The fixture opens the panel on a given tile, presses its
 * button and works out which tile lies under the footprint. Items are given to the client and the
 * local server alike, and replies are held, lost or made up to stop a move halfway. Several tests
 * set the castle's level or the stock first, as these decide which way of paying or which question
 * follows.
 */
#include "rings/Rings.h"

#include "kit/OnTablet.h"
#include "kit/ServerData.h"

#include "controller/AllianceManager.h"
#include "controller/MailController.h"
#include "controller/ToolController.h"
#include "engine/director/Director.h"
#include "scene/world/CrossServerMoveCityPopUpView.h"
#include "view/popup/alliance/AllianceMoveCityConfirmView.h"

namespace
{
constexpr int castle = 400000;

class Placement : public Rings
{
protected:
    static constexpr Point freeLand = {424, 505}; // with room for a city

    // Null while the panel isn't open, which lets the tests wait for it with await. The helpers
    // below need it open.
    static MoveCityPopUpView* view()
    {
        return findIn<MoveCityPopUpView>(
            SceneController::getInstance()->getLevelNode(SceneController::levelPopup));
    }
    // Found by its place among the panel's buttons, so a button added before it in the panel would
    // break this and footprint().
    static Button* moveButton() { return findAll<Button>(view()).at(1); }
    static Node* footprint() { return moveButton()->getParent(); }
    /** Where the footprint's main tile lies on the screen. */
    static Point foot()
    {
        return footprint()->convertToWorldSpace({footprint()->getContentSize().width / 2, 64});
    }

    // Goes from the screen into the map's own space before asking for the tile, so the answer
    // holds wherever the map has been scrolled.
    static Point footTile()
    {
        DynamicTiledMap* tiles = map()->m_map;
        return tiles->getTilePointByViewPoint(tiles->convertToNodeSpace(foot()));
    }

    /** With its main tile on that one. */
    void place(const Point& tile, MoveCityType type = MoveCityType::city, int item = 0)
    {
        closeAll();
        // The view has to be moved first, because onScreen depends on it. A city's panel is given
        // a point 64 above the tile's, an item's panel the tile's own point.
        lookAt(tile);
        PopupViewController* popups = PopupViewController::getInstance();
        popups->setTouchPos(onScreen(tile) + Point(0, type == MoveCityType::city ? 64 : 0));
        popups->addPopupView(MoveCityPopUpView::create(type, item));
        pass(500ms);
    }
    void confirm()
    {
        // The wait lets a question that follows open before the caller looks for it.
        touch(moveButton());
        pass(300ms);
    }
    static void own(int item, int count)
    {
        // Both sides get the same uuid, made from the item's id, so a request can be recognised:
        // item 200005 is sent as "item-200005".
        const std::string uuid = "item-" + std::to_string(item);
        ToolController::getInstance()->addTool(item, count, uuid);
        Server::changesPlayer(
            json(R"({"items": [{"itemId": ?, "count": ?, "uuid": ?}]})", std::to_string(item), count, uuid));
    }
};
using PlacementOnTablet = OnTablet<Placement>;
} // namespace

TEST_F(Placement, TheCityIsDraggedToFreeLandAndMovesForGold)
{
    own(200002, 0);
    lookAt(freeLand);
    tapTile(freeLand);
    // Measured in the map's space, as opening the panel may scroll the map. The footprint has to
    // appear with its middle under the button that was touched.
    const Point touched = map()->m_map->convertToNodeSpace(middleOf(ring()->getButton(2)));
    choose(TileButtonTeleport);
    ASSERT_TRUE(view());
    pass(300ms);
    const Point middle = footprint()->convertToWorldSpace({256, 128});
    EXPECT_LT(map()->m_map->convertToNodeSpace(middle).distance(touched), 10);
    const Point place = freeLand + Point(0, 1);
    // The drop is 20 beside the tile's middle. The footprint stays exactly where it was let go,
    // and the city still moves to that tile.
    const Point dropped = onScreen(place) + Point(20, 0);
    drag(foot(), dropped);
    EXPECT_LT(foot().distance(dropped), 1);
    EXPECT_TRUE(moveButton()->isEnabled());
    picture("MoveCityPopUpView");

    // Without the item and without gold, the question about paying does not come; another popup
    // opens instead and is removed. With the gold back, the same panel asks, and yes moves the
    // city.
    const int gold = std::exchange(player().gold, 0);
    confirm();
    EXPECT_FALSE(asks(localText("104919")));
    PopupViewController::getInstance()->removeLastPopupView();
    player().gold = gold;
    confirm();
    sayYesTo(localText("104919"));
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(world->selfCityPoint, place);
    EXPECT_LT(player().gold, gold);
}

TEST_F(Placement, OnlyFreeLandOfOneKindTakesACity)
{
    // One of the tiles a city would cover here belongs to the farm.
    place(farm + Point(1, 1));
    EXPECT_FALSE(moveButton()->isEnabled());
    picture("MoveCityPopUpView-blocked");
    confirm();
    ASSERT_EQ(popups(), 1);

    place(freeLand);
    for (const auto& [terrain, fits] :
         {std::pair("stop", false), std::pair("neutrally", false), std::pair("", true)})
    {
        // Only one of the covered tiles is changed, and that is enough to refuse the place.
        tile(freeLand - Point(1, 1)).terrainType = terrain;
        // The small drag makes the panel look at the ground again; a changed record alone does not
        // reach the button.
        drag(foot(), foot() + Point(2, 0));
        EXPECT_EQ(moveButton()->isEnabled(), fits) << terrain;
    }
    // The land is free but not the alliance's, so a move onto its territory is refused where an
    // ordinary one was allowed.
    view()->setAlMoveType(AllianceManager::moveToTerritory);
    drag(foot(), foot() + Point(2, 0));
    EXPECT_FALSE(moveButton()->isEnabled());

    // At the edge the footprint rests and the map moves.
    const float mapX = map()->m_map->getPositionX();
    drag(foot(), foot() + Point(300, 0));
    // The footprint is 512 wide, so its left side stops at the width of the screen less 512.
    EXPECT_EQ(footprint()->getPositionX(), width - 512);
    EXPECT_LT(map()->m_map->getPositionX(), mapX);
    touch(Point(320, 950));
    EXPECT_EQ(popups(), 0);
}

TEST_F(Placement, AnAllianceMoveLeadsToTheLeaderOrOntoTheAlliancesGround)
{
    own(200008, 1);
    for (const auto& [button, centre] :
         {std::pair("onClickHeadMoveBtn", allyCity), std::pair("onClickTerMoveBtn", ownFortress)})
    {
        // Holding the area keeps the jump unfinished until he has scrolled 12 tiles away. The
        // panel must then open near the leader or the fortress, not where the map happens to be.
        server.holds("world.get");
        press(open<AllianceMoveCityConfirmView>(), button);
        await([&] { return world->openTileAfterLoad != -1; });
        map()->jumpToTile(centre + Point(12, 12), false); // he scrolls on while the area is loading
        server.releases("world.get");
        await([] { return view(); });
        pass(500ms);
        // The footprint may lie up to 8 tiles from the centre, because it looks for free ground
        // around it.
        EXPECT_LE(footTile().distance(centre), 8) << button;
        EXPECT_TRUE(moveButton()->isEnabled());
        picture(std::string("MoveCityPopUpView-") + button);
        closeAll();
    }
}

TEST_F(Placement, AnInvitationToMoveLeadsOntoTheAlliancesGround)
{
    MailController::getInstance()->openMailReadPop("letter-move");
    pass(1s);
    touch(node(top(), "m_acceptBtn"));
    await([] { return view(); });
    pass(3s);
    EXPECT_LE(footTile().distance(ownFortress), 8);
    EXPECT_TRUE(moveButton()->isEnabled());
    picture("MoveCityPopUpView-invited");
}

TEST_F(Placement, ADoubleTapOnTheWayToTheLeaderMovesNoCityYet)
{
    own(200008, 1);
    const Point spot = middleOf(node(open<AllianceMoveCityConfirmView>(), "m_headMoveBtn"));
    pass(1s);
    touch(spot);
    // The second touch comes as soon as the move button can be pressed. That button lies within 45
    // of the spot touched before, so a quick double tap would hit it and move the city unasked.
    await([] { return view() && moveButton()->isEnabled(); });
    ASSERT_LT(middleOf(moveButton()).distance(spot), 45);
    touch(spot);
    EXPECT_TRUE(server.sent("world.mv").empty());
    EXPECT_TRUE(view());
}

TEST_F(Placement, FromTheCityAnAllianceMoveFindsItsGroundFreeOnceTheMapIsDrawn)
{
    own(200008, 1);
    SceneController::getInstance()->gotoScene(SceneController::sceneCity);
    // The world's map must be gone before the move is chosen. Only then does the panel depend on a
    // map that is made and loaded afterwards, which is the case under test.
    await([] { return !WorldMapView::instance(); });
    pass(1s);
    press(open<AllianceMoveCityConfirmView>(), "onClickTerMoveBtn");
    await([] { return view(); });
    pass(3s);
    EXPECT_TRUE(moveButton()->isEnabled());
}

TEST_F(Placement, EachKindOfMoveIsPaidItsOwnWay)
{
    // The replies are held so that the city stays where it is, and the same land can be used for
    // each kind of move.
    server.holds("world.mv");
    own(200002, 1);
    own(200005, 1);
    place(freeLand);
    AllianceManager::getInstance()->inviteMailUid = "mail-7";
    view()->addMailUid("");
    confirm();
    sayYesTo(localText("108761"));
    // Both items are owned, and 200005 is the one that is spent. The letter's id comes from
    // AllianceManager.
    EXPECT_EQ(server.sent("world.mv").at(0)["itemUUid"], "item-200005");
    EXPECT_EQ(server.sent("world.mv").at(0)["mailId"], "mail-7");

    own(200008, 1);
    place(freeLand);
    view()->setAlMoveType(AllianceManager::moveToLeader);
    takeHints();
    // A move to the leader has a fixed place. The drags give only a hint, and the tile that is
    // sent is still the one from the start.
    drag(foot(), foot() + Point(0, 128));
    drag(foot(), foot() + Point(0, 128));
    EXPECT_EQ(takeHints(), localText("115443"));
    confirm();
    EXPECT_EQ(server.sent("world.mv").at(1)["itemUUid"], "item-200008");
    EXPECT_EQ(server.sent("world.mv").at(1)["point"], std::to_string(at(freeLand)));

    server.holds("winpoints.use");
    player().winPoint = 100000;
    place(freeLand, MoveCityType::city, 610002);
    // Win points are spent without a further question, and the panel closes while the reply is
    // still held.
    confirm();
    EXPECT_EQ(server.sent("winpoints.use").at(0)["point"], std::to_string(at(freeLand)));
    EXPECT_EQ(popups(), 0);

    own(200090, 1);
    place(freeLand, MoveCityType::item, 200090);
    picture("MoveCityPopUpView-item");
    confirm();
    sayYesTo(localText("111524"));
    awaitArea();
    // An item is not a city: it leaves a field on the tile and is used up.
    EXPECT_EQ(tile(freeLand).cityType, WorldCityType::resource);
    EXPECT_EQ(ToolController::getInstance()->getToolInfoById(200090).getCNT(), 0);

    setBuilding(castle, 5);
    place({604, 604});
    // A city covers its main tile and the three with x or y less by one, here (604,604),
    // (603,604), (604,603) and (603,603). All four are emptied so that only the question about
    // this place remains.
    for (const Point step : {Point(0, 0), Point(1, 0), Point(0, 1), Point(1, 1)})
        tile(Point(604, 604) - step).cityType = WorldCityType::empty;
    drag(foot(), foot() + Point(2, 0));
    confirm();
    EXPECT_TRUE(asks(localText("108878")));
}

TEST_F(Placement, AMoveToAnotherKingdomBuysItsItemAndWarnsOfLosses)
{
    own(200002, 0);
    server.holds("cross.world.mv");
    map()->gotoTilePoint(freeLand, 2, false);
    awaitArea();
    showArea("");
    tapTile(freeLand);
    EXPECT_EQ(buttons(), "1:0");
    EXPECT_EQ(text(ring(), "m_tilePoint"), "K:2, X:424, Y:505");
    picture("BlankTile-abroad");
    choose(TileButtonTeleport);
    // The castle is too low at first, so the button only gives a hint. At level 5 the same button
    // opens the panel.
    EXPECT_EQ(takeHints(), localText("108751"));
    setBuilding(castle, 5);
    choose(TileButtonTeleport);
    pass(300ms);
    const auto buy = [this]
    {
        // Each purchase first drags the footprint back, since the steps between them try to move
        // it away.
        drag(foot(), onScreen(freeLand));
        confirm();
        picture("CrossServerAlertPopUpView");
        tap(top<CrossServerAlertPopUpView>(), "m_confirmBtn");
        sayYesTo(localText("104919"));
    };

    server.holds("item.buy");
    buy();
    server.loses("item.buy");
    giveUp();
    setBuilding(castle, 5); // the log-in data that follow a lost reply know the real one
    const Point before = foot();
    drag(foot(), foot() + Point(0, 128));
    EXPECT_NE(foot(), before) << "a lost answer frees the footprint";

    server.holds("item.buy");
    buy();
    // Now an answer arrives before the connection is lost. Unlike after the first loss, the
    // footprint then refuses to be dragged.
    server.replies("item.buy", R"({"errorCode": "E100000"})");
    server.loses("item.buy");
    pass(500ms);
    const Point bought = foot();
    drag(foot(), foot() + Point(0, 128));
    EXPECT_EQ(foot(), bought) << "it stays until the item is used";

    // One more than the 100000 that the warning names. Nothing may be sent before the player has
    // agreed to lose the rest.
    GlobalData::shared()->resourceInfo.food = 100001;
    buy();
    EXPECT_TRUE(server.sent("cross.world.mv").empty());
    sayYesTo(localText("104959", {"100000"}));
    ASSERT_EQ(server.sent("cross.world.mv").size(), 1u);
    EXPECT_EQ(server.sent("cross.world.mv")[0]["serverId"], "2");
    EXPECT_EQ(server.sent("cross.world.mv")[0]["point"], std::to_string(at(freeLand)));
    // The move is paid with the item just bought, so the request for a move by gold must not go
    // out as well.
    EXPECT_TRUE(server.sent("world.mv.gold").empty());
    EXPECT_EQ(popups(), 0);
}

TEST_F(Placement, ANewcomerIsLoggedInWhereHisCityHasMoved)
{
    // Changed on the server and then fetched by a new log-in, so that both sides agree on the
    // castle and the food when the move is made.
    Server::changesPlayer(R"({"building": [{"itemId": 400000, "level": 5}], "resource": {"food": 250000}})");
    own(200005, 1);
    LogInData::shared()->renew();
    pass(1s);
    map()->gotoTilePoint(freeLand, 2, false);
    awaitArea();
    Point place = freeLand;
    // The other kingdom's land isn't laid out for the tests, so the first tile to the right with
    // room for a city is taken.
    while (!world->isCityCanSettle(at(place), 2))
        place.x++;
    tapTile(place);
    choose(TileButtonTeleport);
    pass(300ms);
    drag(foot(), onScreen(place));
    confirm();
    tap(top<CrossServerAlertPopUpView>(), "m_confirmBtn");
    sayYesTo(localText("108761"));
    sayYesTo(localText("104959", {"100000"}));
    await([] { return player().serverId == 2; });
    EXPECT_EQ(world->selfCityPoint, place);
    EXPECT_FALSE(player().isInAlliance());
    // Of the 250000 he had, only the 100000 that the warning names come along. He also leaves his
    // alliance, and the item is used up.
    EXPECT_EQ(GlobalData::shared()->resourceInfo.food, 100000);
    EXPECT_EQ(ToolController::getInstance()->getToolInfoById(200005).getCNT(), 0);
}

TEST_F(PlacementOnTablet, TheCityMovesWithAnItem)
{
    own(200005, 1);
    place(freeLand);
    picture("MoveCityPopUpView-tablet");
    confirm();
    sayYesTo(localText("108761"));
    EXPECT_EQ(world->selfCityPoint, freeLand);
}
