/*
 * Checks the minimap: what it shows, where its taps take the world map, and how it leads to other
 * kingdoms. The fixture prepares the data that the minimap needs and offers helpers that find
 * pictures by their frame names, scroll to them and touch them. A test opens the minimap, taps,
 * waits for it to close and compares the tile in the middle of the world map with the expected
 * one. Looking at another kingdom leaves the player's current server as it is; that changes when
 * the minimap is left for a place there.
 */
#include "kit/OnMap.h"
#include "kit/OnTablet.h"
#include "kit/Shown.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ZVViewport.h"
#include "Net/command/LoginCommand.h"
#include "controller/AllianceManager.h"
#include "controller/DynamicResourceController.h"
#include "engine/director/Director.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/node/Scene.h"
#include "model/GlobalData.h"
#include "scene/world/ChangeServerCover.h"
#include "scene/world/MinimapView.h"
#include "scene/world/ServerListPopUpView.h"
#include "view/popup/hud/UIComponent.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::SizeIs;

namespace
{
class Minimap : public OnMap
{
protected:
    // The server is told about the packs before the login is sent. The minimap can be opened
    // properly once its resources have passed their check and the list of kingdoms is there, so
    // both are awaited. The stored flag keeps the explanation of the zones away; the test about it
    // clears the flag again.
    void SetUp() override
    {
        OnMap::SetUp();
        Server::tell(R"({"do": "packs", "offered": true})");
        (new LoginCommand(0, false))->sendAndRelease();
        await([] { return DynamicResourceController::getInstance()->checkMinimapViewResource(); });
        await([this] { return !world->serverList.empty(); });
        UserDefaults::shared()->setBool("isMiniMapOpened", true);
    }

    // Replaces view, which must not be used once the minimap has closed. Call this again after
    // each closing.
    void openMinimap()
    {
        touch(UIComponent::getInstance()->m_miniBG);
        pass(1s);
        view = top<MinimapView>();
    }
    Node* layer() const { return findIn<ZVViewport>(view)->getViewPortTarget(); }
    /** Scrolls to a point of the map layer first. */
    void tapMap(const Point& point)
    {
        const Size window = Director::shared()->getWinSize();
        // Puts the point in the middle of the window. At scale 1, with a window of 640 by 960, the
        // point (100, 1000) gives the position (220, -520), and adding the point leads to (320,
        // 480).
        layer()->setPosition(Point(window.width, window.height) / 2 - point * layer()->getScale());
        // Converted afresh, so the tap hits the point even if the layer has come to rest
        // elsewhere.
        touch(layer()->convertToWorldSpace(point));
    }
    // For pictures on the map layer, since it scrolls there; buttons of the view are touched
    // directly. A failed assertion leaves this helper, but not the test that called it.
    void tapPicture(const std::string& frame, size_t which = 0)
    {
        const std::vector<Sprite*> sprites = spritesShownIn(view, frame);
        ASSERT_GT(sprites.size(), which) << frame;
        tapMap(layer()->convertToNodeSpace(middleOf(sprites[which])));
    }
    void travel(const std::string& arrow, size_t which)
    {
        tapPicture(arrow, which);
        pass(500ms);
        // Agrees to the question that a tap on an arrow brings up.
        sayYes();
        pass(500ms);
    }
    // Looks at the map layer alone, so equal pictures among the view's buttons are not counted.
    size_t shown(const std::string& frame) const { return spritesShownIn(layer(), frame).size(); }
    std::vector<std::string> title() const
    {
        return textsShownIn(view->getChildByTag(MinimapView::titleTag));
    }

    static Point tileInView()
    {
        const Size window = Director::shared()->getWinSize();
        return map()->m_map->getTilePointByViewPoint(
            map()->m_map->convertToNodeSpace({window.width / 2, window.height / 2}));
    }
    static PlayerInfo& player() { return GlobalData::shared()->playerInfo; }

    MinimapView* view = nullptr;
};
using MinimapOnTablet = OnTablet<Minimap>;

TEST_F(Minimap, ShowsTheKingdomAndTakesTheMapToWhatIsTapped)
{
    const double now = world->getTime() / 1000;
    // The times are in seconds. Opening takes one of them, which leaves 3661.5, shown as 01:01:01;
    // the half second is room for a few frames.
    world->updateWorldActivityTime(WorldActivityType::throne, now - 200, now - 100, now + 3662.5);
    openMinimap();
    picture("Minimap");
    EXPECT_THAT(title(), ElementsAre("Oakmere", "King: ", "(OAK)Maud", "Battle ends in", "01:01:01"));
    EXPECT_EQ(shown("position_lord.png"), 1u);
    EXPECT_EQ(shown("position_territory.png"), 1u);
    EXPECT_EQ(shown("relic_city.png"), 0u);
    drag({300, 500}, {400, 500});
    // Dragging the minimap must not move the world map below it.
    EXPECT_EQ(tileInView(), ownCity);

    tapMap({100, 1000}); // in a neighbour
    pass(1s);
    ASSERT_EQ(popups(), 1);
    tapMap({960 + 160, 580 + 240});
    pass(1s);
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(tileInView(), Point(400, 200));
    EXPECT_FALSE(map()->m_viewPort->moveLocked);
    EXPECT_FALSE(GlobalData::shared()->minimapOpen);

    openMinimap();
    tapPicture("position_city.png"); // it lies over the leader's pin
    pass(1s);
    EXPECT_EQ(tileInView(), ownCity);

    openMinimap();
    meansToDiffer(); // of the rally point
    // The flag follows the notice, so the point has to be set first.
    player().allianceInfo.rallyPoint = static_cast<int>(at({900, 700}));
    post(AllianceManager::markLineChange);
    tapPicture("mark_flag.png");
    pass(1s);
    EXPECT_EQ(tileInView(), Point(900, 700));
}

TEST_F(Minimap, ASecondTapOnTheWayOutLeadsNoFurther)
{
    openMinimap();
    tapMap({960 + 160, 580 + 240});
    const Size window = Director::shared()->getWinSize();
    // No time passes between the two taps, so the second comes while the minimap is closing. It
    // must not replace the first target.
    touch({window.width / 2 + 100, window.height / 2 + 100});
    pass(1s);
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(tileInView(), Point(400, 200));
}

TEST_F(Minimap, LeadsToTheNeighboursAndBack)
{
    GlobalData::shared()->serverMax = 7;
    openMinimap();
    EXPECT_THAT(textsShownIn(layer()), ElementsAre("Highmoor", "Thornwick", "Ravenfell"));
    travel("minimap_arrow2.png", 0);
    picture("MinimapAbroad");
    EXPECT_THAT(title(), Contains("Highmoor"));
    EXPECT_THAT(textsShownIn(layer()), ElementsAre("Oakmere", "Saltmarsh"));
    EXPECT_EQ(shown("position_city.png") + shown("position_lord.png"), 0u);
    EXPECT_EQ(shown("minimap_1.png"), 7u);
    // Highmoor is merely being looked at, and the player is still at home.
    EXPECT_EQ(player().currentServerId, 1);

    travel("minimap_arrow1.png", 0);
    EXPECT_EQ(shown("position_city.png") + shown("position_lord.png"), 2u);
    travel("minimap_arrow2.png", 1);
    tapMap({888, 688}); // where the player's city is at home
    // Read straight after the tap, while the cover hides the change of kingdoms.
    EXPECT_THAT(textsShownIn(findIn<ChangeServerCover>(scene())), Contains("Ravenfell"));
    pass(1s);
    picture("ChangeServerCover");
    awaitArea();
    EXPECT_EQ(player().currentServerId, 4);
    for (const auto& [index, record] : world->cityInfo)
        ASSERT_NE(record.serverId, 1) << "a tile of the kingdom that was left";
    pass(1s);
    EXPECT_FALSE(findIn<ChangeServerCover>(scene()));

    openMinimap();
    travel("minimap_arrow2.png", 0);
    touch(spritesShownIn(view, "fanhui.png").front());
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(player().currentServerId, 3);
    // Leaving by the button while another kingdom is shown moves the player there, to its centre,
    // as no tile was chosen.
    EXPECT_EQ(tileInView(), WorldController::centreTile);
}

TEST_F(Minimap, AfterATravelTheBackKeyLeavesTheWorldMapWhereItWasAndTheRallyFlagMovesIt)
{
    meansToDiffer();
    GlobalData::shared()->serverMax = 7;
    player().allianceInfo.rallyPoint = static_cast<int>(at({500, 500}));
    openMinimap();
    travel("minimap_arrow2.png", 0);
    const Point before = tileInView();
    // The back key, by contrast, gives up the journey: the player stays in kingdom 1, at the same
    // tile.
    KeyDispatcher::shared()->backClicked();
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(player().currentServerId, 1);
    EXPECT_EQ(tileInView(), before);

    openMinimap();
    travel("minimap_arrow2.png", 0);
    tapPicture("mark_flag.png");
    pass(1s);
    awaitArea();
    EXPECT_EQ(player().currentServerId, 2);
    EXPECT_EQ(tileInView(), Point(500, 500));
}

TEST_F(Minimap, ExplainsTheZonesOnceAndItsSwitchesHideThemAndTheMembers)
{
    UserDefaults::shared()->setBool("isMiniMapOpened", false);
    server.holds("world.al.leader.pt");
    openMinimap();
    // Drops the held answer, so that the one pushed next is what the minimap shows.
    server.loses("world.al.leader.pt");
    server.pushes("world.al.leader.pt", R"({"pointId": 700000, "territoryPointId": [{"pointId": 0}],
        "memberPointId": [{"pointId": 700000}, {"pointId": 600900}, {"pointId": 1442402}]})");
    pass(2s);
    picture("MinimapZones");
    EXPECT_THAT(textsShownIn(layer()), IsSupersetOf({"Fields up to level 1", "Fields up to level 6"}));
    // Three members are sent, but one pin is expected; one of the three shares the leader's point
    // 700000. The territory at point 0 gets no pin either.
    EXPECT_EQ(shown("position_alli.png"), 1u);
    EXPECT_EQ(shown("position_territory.png"), 0u);

    // Nothing offers the eye to the player.
    for (Node* child : view->getChildren())
        if (auto* eye = dynamic_cast<Sprite*>(child);
            eye && eye->isFrameDisplayed(CCLoadSprite::getSF("d-biyan.png")))
            eye->setVisible(true);
    // The eye unfolds the switches, which need half a second before they can be touched.
    touch(spritesShownIn(view, "d-biyan.png").at(0));
    pass(500ms);
    touch(spritesShownIn(view, "ziyuan.png").at(0));
    EXPECT_EQ(shown("resource_belt.png"), 0u);
    touch(spritesShownIn(view, "alliances_help.png").at(0));
    EXPECT_EQ(shown("position_alli.png"), 0u);
    // The switch for the members leaves the leader's pin alone.
    EXPECT_EQ(shown("position_lord.png"), 1u);

    touch(spritesShownIn(view, "fanhui.png").front());
    openMinimap();
    pass(1s);
    // The choice outlasts the closing of the minimap.
    EXPECT_EQ(shown("resource_belt.png"), 0u);
}

TEST_F(Minimap, ItsGlobeOpensAllKingdomsOfWhichOneCanBeVisited)
{
    server.holds("world.al.leader.pt");
    openMinimap();
    const auto openList = [this]
    {
        touch(spritesShownIn(view, "diqiu.png").front());
        pass(300ms);
        return top<ServerListPopUpView>();
    };
    // The answer about the members is held until the list covers the minimap, so it arrives while
    // the minimap is not on top.
    Sprite* back = spritesShownIn(openList(), "fanhui.png").front();
    server.releases("world.al.leader.pt");
    pass(100ms);
    touch(back);
    // The same object must come back, not a new minimap.
    ASSERT_EQ(top<MinimapView>(), view);
    EXPECT_THAT(server.sent("world.al.leader.pt"), SizeIs(1)) << "the next opening shows the members";
    EXPECT_TRUE(map()->m_viewPort->moveLocked);
    EXPECT_FALSE(node(UIComponent::getInstance(), "m_uiTitle")->isVisible());
    openList();
    top()->pressBack();
    ASSERT_EQ(top<MinimapView>(), view);

    world->serverList.clear(); // it asks again
    ServerListPopUpView* list = openList();
    await([&] { return textsShownIn(list).size() > 1; });
    picture("ServerListPopUpView");
    Node* kingdoms = spritesShownIn(list, "BD_servername.png").at(0)->getParent();
    // Tag 1 is the player's own kingdom, since the children are tagged with the kingdoms' numbers.
    EXPECT_EQ(middleOf(kingdoms->getChildByTag(1)), Point(width / 2, height / 2));
    size_t paths = 0;
    for (int kind = 1; kind <= 18; ++kind)
        paths += spritesShownIn(list, "path_" + std::to_string(kind) + ".png").size();
    // Three rows with two links each and three columns with two links each make 12.
    EXPECT_EQ(paths, 12u); // of three by three

    touch(kingdoms->getChildByTag(2));
    pass(500ms);
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(player().currentServerId, 2);
    EXPECT_EQ(tileInView(), WorldController::centreTile);
    EXPECT_FALSE(map()->m_viewPort->moveLocked);
}

TEST_F(MinimapOnTablet, OpensWithThePlaceOfTheMapInTheMiddle)
{
    // Away from the own city, so that the mark in the middle must stand for the place in view. The
    // tablet's window is 1536 wide, so the middle is at 768.
    lookAt({900, 500});
    openMinimap();
    picture("MinimapOnTablet");
    EXPECT_NEAR(middleOf(spritesShownIn(view, "minimap_here.png").at(0)).x, 1536 / 2, 2);
}
} // namespace
