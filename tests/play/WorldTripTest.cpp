/*
 * Plays one long sitting on the world map by touch and checks as it goes what the game and its
 * server hold. A single test runs the chapters in a fixed order, and later ones build on the map,
 * the troops and the city as earlier ones left them. The chapters rest on small helpers: some read
 * the screen or the player's stock, some move the finger, and some let time pass until a march has
 * arrived or come home. Drawing is switched off except for the frames that are pictured.
 */
#include "rings/Rings.h"

#include "kit/Shown.h"

#include "Ext/ZVViewport.h"
#include "controller/DynamicResourceController.h"
#include "engine/control/EditBox.h"
#include "engine/director/Director.h"
#include "engine/node/Scene.h"
#include "model/ArmyInfo.h"
#include "model/MailInfo.h"
#include "model/MailType.h"
#include "scene/world/AddFavorite.h"
#include "scene/world/ChangeServerCover.h"
#include "scene/world/FavoriteList.h"
#include "scene/world/MinimapView.h"
#include "scene/world/MoveCityPopUpView.h"
#include "scene/world/MoveToView.h"
#include "scene/world/ScoutInfo.h"
#include "scene/world/TroopInfoPanel.h"
#include "scene/world/WildMonsterPopUp.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/UseCDToolView.h"
#include "view/popup/items/UseToolView.h"
#include "view/popup/queues/BuildQueueView.h"
#include "view/popup/world/WorldPopupOnceView.h"

namespace
{
// Two chapters need this tile empty. callsAMarchBack must leave it so, because movesTheCity later
// puts the city here, and the end of the test expects to find it here after a new log-in.
constexpr Point freeLand = {424, 505}; // with room for a city
constexpr Point throne = {600, 600};

/** One sitting on the world map, in chapters. It begins in the city, and nothing is done but by a finger. */
class WorldTrip : public Rings
{
protected:
    static constexpr Point middle = {width / 2, height / 2};

    void SetUp() override
    {
        Player::SetUp();
        Director::shared()->setVisitingScene(false); // drawing would take most of the time
    }
    void TearDown() override
    {
        // Switched on again before the fixture is taken down, since the director is shared and the
        // setting would outlast this test.
        Director::shared()->setVisitingScene(true);
        Player::TearDown();
    }
    bool beginsWithLogIn() const override { return true; }
    void begin() override
    {
        Game::begin();
        Server::changesPlayer(R"({"mails": []})"); // his reports are counted
    }

    // What there is to see

    static UIComponent* hud() { return UIComponent::getInstance(); }
    // Gives a reference to the live record. A chapter that compares before and after must copy the
    // number first, as scouts does with the wood.
    static const ResourceInfo& stock() { return GlobalData::shared()->resourceInfo; }
    static Point tileInView()
    {
        // The middle of the screen is first turned into the map's own space, so that scrolling and
        // zoom are taken into account.
        return map()->m_map->getTilePointByViewPoint(map()->m_map->convertToNodeSpace(middle));
    }
    static bool hasDome(const Point& place)
    {
        // A dome is matched to a tile only by distance on the screen: its middle must lie less
        // than 160 from where the tile is drawn. Another city's dome within that distance would
        // count as well.
        return std::ranges::any_of(spritesShownIn(map(), "protect.png"), [&](Sprite* dome)
                                   { return middleOf(dome).distance(onScreen(place)) < 160; });
    }
    static int soldiersAtHome()
    {
        int count = 0;
        // Only free soldiers are added up, so the sum falls when a march sets out and rises again
        // when it is home.
        for (const auto& [id, soldiers] : GlobalData::shared()->armyMap)
            count += soldiers.free;
        return count;
    }
    // The list was emptied at the start and each type is expected from one chapter only, so a
    // count of 1 means that this chapter brought exactly one report.
    static long mails(int type)
    {
        return std::ranges::count_if(GlobalData::shared()->mailMap,
                                     [type](const auto& entry) { return entry.second->type == type; });
    }
    /** The player sends one at a time. Fails the test and gives an empty record when there is none. */
    const MarchInfo& march() const
    {
        static const MarchInfo none;
        // The result refers into world->marchInfo, so the chapters call this anew after time has
        // passed instead of keeping it.
        const auto own =
            std::ranges::find_if(world->marchInfo, [](auto& each) { return each.second.isOwn(); });
        // EXPECT does not leave the function, which is why the next line still needs the empty
        // record.
        EXPECT_NE(own, world->marchInfo.end()) << "nobody is out";
        return own == world->marchInfo.end() ? none : own->second;
    }
    /** Numbered, so that the pictures lie in the order of the story. */
    void show(const std::string& name)
    {
        Director::shared()->setVisitingScene(true);
        frame(); // also when no pictures are wanted: drawing it must not fail
        picture("world-" + std::to_string(++m_pictures) + '-' + name);
        Director::shared()->setVisitingScene(false);
    }

    // What a finger does

    /** The finger rests before it lifts, so that nothing glides on. */
    void pull(const Point& way)
    {
        // The way is laid evenly round the middle: for {0, 500} the finger lands 250 on one side
        // of it and lifts 250 on the other.
        land({middle - way / 2});
        slide({middle + way / 2}, 200ms);
        slide({middle + way / 2}, 200ms);
        lift();
        pass(300ms);
    }
    /** Until that place lies near the middle of the screen. */
    void scrollTo(const std::function<Point()>& place)
    {
        // The place is a function because its position on the screen changes with each pull and
        // has to be asked again. A place 700 to the right takes three pulls, of 300, 300 and 100,
        // if the map follows the finger. After twelve pulls the loop gives up without a failure,
        // so a place that was not reached shows only in the checks that follow.
        for (int i = 0; i < 12 && place().distance(middle) > 60; ++i)
        {
            const Point way = middle - place();
            pull({std::clamp(way.x, -300.f, 300.f), std::clamp(way.y, -300.f, 300.f)});
        }
    }
    void goTo(const Point& place)
    {
        takeHints(); // they would have gone in the time that was skipped
        scrollTo([place] { return onScreen(place); });
        // Scrolling may have brought tiles into view that the server has yet to send, and a tap
        // should not come before them.
        awaitArea();
    }
    void goAndTap(const Point& place)
    {
        goTo(place);
        touch(onScreen(place));
        pass(600ms);
    }
    void pinch(float from, float to)
    {
        // The numbers are offsets from the middle along both axes, so the gap between the fingers
        // is twice that. From 80 to 160 the gap doubles and the map zooms in; from 160 to 60 it
        // shrinks and the map zooms out.
        land({middle - Point(from, from), middle + Point(from, from)});
        slide({middle - Point(to, to), middle + Point(to, to)}, 300ms);
        lift();
        pass(600ms);
        awaitArea();
    }
    /** With the troops that the popup has chosen. */
    void sendTroops(const std::string& name)
    {
        pass(500ms);
        show(name);
        tap(top<BattleView>(), "m_marchBtn");
        // A fatal check ends only this helper, not the chapter that called it. Callers wrap the
        // call in ASSERT_NO_FATAL_FAILURE, or they would go on without a march.
        ASSERT_EQ(popups(), 0);
        ASSERT_EQ(march().stateType, MarchState::outbound);
    }
    void buyFirstItem()
    {
        // at(0) throws on an empty list, so a popup without items ends the test here.
        tap(findDownwards<ItemRow>(scene()).at(0), "m_buyBtn");
        sayYes();
    }

    // What happens meanwhile

    void waitUntil(double time)
    {
        // World time runs in milliseconds. A moment already past gives 0 instead of a negative
        // wait, and the half second afterwards lets the game act on the arrival.
        wait(std::chrono::duration<double, std::milli>(std::max(0.0, time - world->getTime())));
        pass(500ms);
    }
    // endTime belongs to the present stretch of the march: on the way out it is the arrival, on
    // the way back the return home.
    void waitForEndOfWay() { waitUntil(march().endTime); }
    void watchBattle(const std::string& name)
    {
        // The caller must have let the troops arrive first, by waiting or by a speed-up.
        ASSERT_EQ(march().displayState, MarchDisplay::inBattle);
        EXPECT_TRUE(march().battleWon);
        pass(2s);
        takeHints();
        show(name);
        // Asks once a second, for at most 20 seconds. A battle that still runs then fails at the
        // next check instead of holding the test up for good.
        for (int i = 0; i < 20 && march().displayState == MarchDisplay::inBattle; ++i)
            pass(1s);
        ASSERT_NE(march().displayState, MarchDisplay::inBattle);
        pass(2500ms);
        show(name + "-won");
    }
    void waitForReturn()
    {
        // The march must already have been turned round, by a recall or because its task is done.
        ASSERT_EQ(march().stateType, MarchState::returning);
        waitForEndOfWay();
        pass(1s);
        // The whole list has to be empty, so a march of somebody else would fail this too.
        ASSERT_TRUE(world->marchInfo.empty());
    }

    // The chapters

    void entersTheWorld()
    {
        touch(node(hud(), "m_worldBtn"));
        // map() can still be null for a while after the tap, so it is tested before isRunning is
        // asked.
        await([] { return map() && map()->isRunning(); });
        ASSERT_TRUE(map());
        awaitArea();
        pass(2s);
        show("introduction");
        tap(top<WorldPopupOnceView>(), "m_closeBtn");
        ASSERT_EQ(popups(), 0);
        show("home");
        EXPECT_EQ(tileInView(), ownCity);
        EXPECT_EQ(tile(ownCity).ownerName, player().name);
        // The dome is there because the test shielded the city before this chapter, and scouts()
        // needs a shield that it can end.
        EXPECT_TRUE(hasDome(ownCity));
    }

    void looksRound()
    {
        const float scale = map()->m_map->getScale();
        pinch(80, 160);
        EXPECT_GT(map()->m_map->getScale(), scale * 1.1f);
        show("zoomed-in");
        pinch(160, 60);
        EXPECT_LT(map()->m_map->getScale(), scale);

        // Counted before the pulls, so that only requests made since then raise the number. Ten
        // pulls of 500 must carry the view more than 30 tiles away, where the game has to ask the
        // server for tiles that it does not have yet.
        const size_t areas = server.sent("world.get").size();
        for (int i = 0; i < 10; ++i)
            pull({0, 500});
        awaitArea();
        show("far");
        EXPECT_GT(tileInView().distance(ownCity), 30);
        EXPECT_GT(server.sent("world.get").size(), areas);
        EXPECT_TRUE(world->findTile(at(tileInView())));

        touch(map()->m_directionArrow);
        pass(1s);
        awaitArea();
        ASSERT_EQ(tileInView(), ownCity);
    }

    // Scouting costs wood at once and gives up the shield, so the game asks for consent first. The
    // dome seen in entersTheWorld must be gone when the scout arrives. The chapter waits until he
    // is home, because march() in the next one must find the new troops and not him.
    void scouts()
    {
        const int wood = stock().wood;
        goAndTap(enemyCity);
        show("ring");
        choose(TileButtonScout);
        sayYesTo(localText("101438")); // it ends the shield
        pass(1s);                      // else it is a second tap on "Yes"
        show("scouting");
        tap(panel<ScoutInfo>(), "m_btnScout");
        EXPECT_LT(stock().wood, wood);
        show("scout");
        waitForEndOfWay();
        EXPECT_EQ(mails(MailType::scoutReport), 1);
        EXPECT_FALSE(hasDome(ownCity));
        waitForReturn();
    }

    void gathers()
    {
        // The number at home must fall when the troops set out and be the same again at the end,
        // since gathering costs no lives.
        const int soldiers = soldiersAtHome();
        goAndTap(farm);
        show("field");
        choose(TileButtonOccupy);
        ASSERT_NO_FATAL_FAILURE(sendTroops("gatherers"));
        EXPECT_LT(soldiersAtHome(), soldiers);
        pass(8s);
        show("walking");
        waitForEndOfWay();
        ASSERT_EQ(march().stateType, MarchState::staying);

        wait(30s);
        goAndTap(farm);
        show("gathering");
        // Read just before the recall, so that the gain is what the troops carry home: more than
        // 500 after the 30 seconds on the farm.
        const int food = stock().food;
        choose(TileButtonRecall);
        ASSERT_NO_FATAL_FAILURE(waitForReturn());
        EXPECT_GT(stock().food, food + 500);
        EXPECT_EQ(soldiersAtHome(), soldiers);
        EXPECT_EQ(mails(MailType::gathering), 1);
    }

    void hunts()
    {
        goAndTap(monster);
        show("monster");
        tap(top<WildMonsterPopUp>(), "m_btn");
        ASSERT_NO_FATAL_FAILURE(sendTroops("hunters"));
        // The view returns to the monster so that the battle is on the screen for the pictures
        // that watchBattle takes.
        goTo(monster);
        waitForEndOfWay();
        ASSERT_NO_FATAL_FAILURE(watchBattle("hunt"));
        pass(5s);
        // The beaten monster has to leave its tile while the troops are still on their way home.
        EXPECT_EQ(tile(monster).cityType, WorldCityType::empty);
        show("hunt-over");
        ASSERT_NO_FATAL_FAILURE(waitForReturn());
        EXPECT_EQ(mails(MailType::monsterHunt), 1);
    }

    void attacksInAHurry()
    {
        const int soldiers = soldiersAtHome();
        const int wood = stock().wood;
        goAndTap(enemyCity);
        choose(TileButtonAttack);
        ASSERT_NO_FATAL_FAILURE(sendTroops("attackers"));

        goTo(enemyCity);
        // Kept as a number, because the item changes the endTime of the march. The clock must
        // still be before this old arrival after the purchase, while watchBattle finds the troops
        // already fighting; together this shows that the item brought them there early.
        const double arrival = march().endTime;
        tap(findIn<BuildQueueView>(hud()), "m_cdBtn");
        ASSERT_TRUE(top<UseCDToolView>());
        show("speed-up");
        buyFirstItem();
        EXPECT_LT(world->getTime(), arrival);
        pass(1s);
        ASSERT_EQ(popups(), 0) << "they have arrived, and the way home is not on sale here";
        ASSERT_NO_FATAL_FAILURE(watchBattle("battle"));
        ASSERT_NO_FATAL_FAILURE(waitForReturn());
        // Even a won attack costs soldiers, unlike the recall in the next chapter, and it brings
        // wood home.
        EXPECT_LT(soldiersAtHome(), soldiers);
        EXPECT_GT(stock().wood, wood);
        EXPECT_EQ(mails(MailType::battleReport), 1);
    }

    // The troops are turned round after 5 seconds, before they reach the tile. Nobody may be lost,
    // and the land must stay empty for movesTheCity.
    void callsAMarchBack()
    {
        const int soldiers = soldiersAtHome();
        goAndTap(freeLand);
        choose(TileButtonOccupy);
        ASSERT_NO_FATAL_FAILURE(sendTroops("campers"));
        pass(5s);
        tap(findIn<BuildQueueView>(hud()), "m_bg");
        auto* orders = findIn<TroopInfoPanel>(scene());
        ASSERT_TRUE(orders);
        show("march");
        // This recall is paid for with an item, unlike the one in gathers(), where troops that
        // already stay on the farm are called back from the ring without one.
        touch(orders->getButton(1));
        pass(1s);
        ASSERT_TRUE(top<UseToolView>());
        show("recall");
        buyFirstItem();
        ASSERT_EQ(popups(), 0);
        show("turned");
        ASSERT_NO_FATAL_FAILURE(waitForReturn());
        EXPECT_EQ(soldiersAtHome(), soldiers);
        EXPECT_EQ(tile(freeLand).cityType, WorldCityType::empty);
    }

    void keepsABookmark()
    {
        goAndTap(enemyCity);
        tap(ring(), "m_addBtn");
        tap(panel<AddFavorite>(), "m_icon3");
        show("bookmark");
        tap(panel<AddFavorite>(), "m_btnOk");
        // The hints are compared as a whole: goAndTap emptied them, so the message about the
        // bookmark must be the only one since then. followsTheBookmark relies on this entry.
        EXPECT_EQ(takeHints(), localText("108871"));
    }

    void goesToTheThrone()
    {
        tap(hud(), "m_coordBG");
        auto* dialog = top<MoveToView>();
        ASSERT_TRUE(dialog);
        for (const char* box : {"m_xNode", "m_yNode"})
        {
            // inputEnded is called on the class and not on a box, so the touch before it decides
            // which box gets the text. Both get 600, which is where the throne lies.
            touch(findIn<EditBox>(node(dialog, box)));
            EditBox::inputEnded("600", true); // the telephone's keyboard
        }
        show("coordinates");
        tap(dialog, "m_GotoBtn");
        awaitArea();
        show("throne");
        EXPECT_EQ(tileInView(), throne);
    }

    void followsTheBookmark()
    {
        tap(hud(), "m_faveBG");
        show("bookmarks");
        tap(findIn<FavoriteListCell>(top<FavoriteList>()), "m_gotoTileBG1");
        awaitArea();
        pass(500ms);
        ASSERT_TRUE(ring());
        // The view stood at the throne when the chapter began, so it was the bookmark that led
        // here.
        EXPECT_EQ(tileInView(), enemyCity);
        touch(middle + Point(0, 330));
        pass(500ms);
    }

    void movesTheCity()
    {
        goAndTap(freeLand);
        choose(TileButtonTeleport);
        pass(300ms);
        const std::vector<Button*> buttons = findAll<Button>(top<MoveCityPopUpView>());
        // The second button is the one that moves the city. The count is checked first, so that a
        // changed popup fails here and not through a touch on the wrong button.
        ASSERT_EQ(buttons.size(), 2u);
        Button* moveHere = buttons[1];
        // The start is given in the space of the button's parent, so the drag takes hold of the
        // popup wherever it stands on the screen.
        drag(moveHere->getParent()->convertToWorldSpace({256, 64}), onScreen(freeLand));
        show("footprint");
        touch(moveHere);
        pass(500ms);
        sayYes();
        pass(5s);
        awaitArea();
        show("moved");
        EXPECT_EQ(world->selfCityPoint, freeLand);
        EXPECT_EQ(tile(freeLand).ownerName, player().name);
        // The city must have left its old tile as well as reached the new one.
        EXPECT_EQ(tile(ownCity).cityType, WorldCityType::empty);
    }

    void visitsAnotherKingdom()
    {
        // The tap has to wait until the images of the minimap are there.
        await([] { return DynamicResourceController::getInstance()->checkMinimapViewResource(); });
        tap(hud(), "m_miniBG");
        auto* minimap = top<MinimapView>();
        ASSERT_TRUE(minimap);
        show("minimap");
        pass(3s);
        show("zones");

        const std::vector<Sprite*> arrows = spritesShownIn(minimap, "minimap_arrow2.png");
        ASSERT_FALSE(arrows.empty());
        // The arrow moves with the minimap, so its place is asked again for each pull.
        scrollTo([&] { return middleOf(arrows[0]); });
        touch(arrows[0]);
        pass(500ms);
        sayYes();
        pass(500ms);
        show("neighbour");
        Node* kingdom = findIn<ZVViewport>(minimap)->getViewPortTarget();
        // Brings a fixed point of the viewport's content to within 60 of the middle, so that the
        // touch at the middle falls on the neighbouring kingdom.
        scrollTo([&] { return kingdom->convertToWorldSpace({900, 500}); });
        touch(middle);
        pass(1s);
        ASSERT_EQ(popups(), 0);
        EXPECT_TRUE(findIn<ChangeServerCover>(scene()));
        show("crossing");
        awaitArea();
        pass(2s);
        show("abroad");
        EXPECT_FALSE(player().isInSelfServer());
        // The tile in view must belong to the server that the player is on now; one left over from
        // home would carry another number.
        EXPECT_EQ(tile(tileInView()).serverId, player().currentServerId);
    }

    void goesHome()
    {
        // The same button led to the map in entersTheWorld. From abroad it must also bring the
        // player back to his own server.
        touch(node(hud(), "m_worldBtn"));
        await([] { return city(); });
        pass(3s);
        show("city");
        EXPECT_TRUE(player().isInSelfServer());
    }

private:
    // Counted up before use, so the first picture is number 10. With two digits from the start the
    // names sort as they were made, whereas a count from 1 would put 10 before 2.
    int m_pictures = 9;
};

// Each chapter is wrapped because a fatal check returns only from the chapter. Without the wrapper
// the next one would start from a map, a march or an open popup that it does not expect.
TEST_F(WorldTrip, APlayerScoutsGathersFightsAndMoves)
{
    shieldCity();
    ASSERT_NO_FATAL_FAILURE(entersTheWorld());
    ASSERT_NO_FATAL_FAILURE(looksRound());
    ASSERT_NO_FATAL_FAILURE(scouts());
    ASSERT_NO_FATAL_FAILURE(gathers());
    ASSERT_NO_FATAL_FAILURE(hunts());
    ASSERT_NO_FATAL_FAILURE(attacksInAHurry());
    ASSERT_NO_FATAL_FAILURE(callsAMarchBack());
    ASSERT_NO_FATAL_FAILURE(keepsABookmark());
    ASSERT_NO_FATAL_FAILURE(goesToTheThrone());
    ASSERT_NO_FATAL_FAILURE(followsTheBookmark());
    ASSERT_NO_FATAL_FAILURE(movesTheCity());
    ASSERT_NO_FATAL_FAILURE(visitsAnotherKingdom());
    ASSERT_NO_FATAL_FAILURE(goesHome());

    // Nothing is left waiting, and the server has counted as the game has.
    EXPECT_FALSE(isWaiting());
    // Taken before the new log-in, which replaces the game's own numbers with those of the server.
    Belongings counted = belongings();
    logInAgain();
    EXPECT_EQ(world->selfCityPoint, freeLand);
    // Goes by the names known after the log-in; a name that only the earlier count had is not
    // compared. Entries whose name begins with queue are passed over.
    for (const auto& [name, told] : belongings())
    {
        if (!name.starts_with("queue"))
            EXPECT_EQ(counted[name], told) << name;
    }
}
} // namespace
