/*
 * Sets up five buildings of a small city and checks the pictures, locks and arrows they put on the
 * city's layers, the ring of buttons around them and the bubble over their work. The fixture feeds
 * the records to FunBuildController as a server reply. Tests then write to those live records or
 * to GlobalData and tell the view to refresh, or let time pass until it does so itself. Pictures
 * lie on layers shared by all buildings, not under the building's own node, which is why layers
 * are what most tests count.
 */
#include "Ext/CCBatchNode.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "engine/draw/Sprite.h"
#include "engine/node/Scene.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ToolInfo.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/FunBuildState.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;

namespace
{
// A key is the item id times 1000 plus the place: 423000 on place 34 gives 423000034.
constexpr int castle = 400000000;
constexpr int barracks = 423000034;
constexpr int farm = 415000033;
constexpr int academy = 403000003;
constexpr int market = 401000010;

/** Buildings of a young city on layers as the city scene has them. */
class CityBuilding : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        CCLoadSprite::loadResourceBySceneId(SceneController::sceneCity);
        // Purged before getInstance is called below, so that only the buildings of this list are
        // known.
        FunBuildController::purgeData();
        global()->initFinished = true;
        global()->buildingPicStyle = 2;
        global()->maxBuildingLevel = 30;
        // GlobalData lives as long as the process, and some tests enter a queue that would
        // otherwise be left for the next.
        global()->queueMap.clear();
        // Tests rely on these levels and costs: the castle's level 4 is too low for the market,
        // and the barracks cost 500 wood.
        FunBuildController::getInstance()->retDataFromServer(serverData(R"({"building": [
            {"itemId": 400000, "pos": 0, "level": 4, "uuid": "castle"},
            {"itemId": 403000, "pos": 3, "level": 5, "uuid": "academy"},
            {"itemId": 401000, "pos": 10, "level": 1, "uuid": "market"},
            {"itemId": 415000, "pos": 33, "level": 3, "uuid": "farm"},
            {"itemId": 423000, "pos": 34, "level": 2, "uuid": "barracks", "wood": 500, "building": ""}]})"));
        m_ground = Node::create();
        scene()->addChild(m_ground);
        m_buildings = CCBatchNode::create();
        m_locks = CCBatchNode::create();
        m_labels = CCLabelBatchNode::create("Arial_Bold.fnt");
        m_effects = Node::create();
        // Children of equal order are drawn as they were added, so the buildings lie lowest, then
        // locks, labels and effects.
        for (Node* layer : std::initializer_list<Node*>{m_buildings, m_locks, m_labels, m_effects})
            m_ground->addChild(layer);
    }

    static GlobalData* global() { return GlobalData::shared(); }
    // Hands out the controller's own record, so a write is seen by every view of that building.
    // The key must exist, as the pointer is not checked.
    static FunBuildInfo& record(int key)
    {
        return *FunBuildController::getInstance()->getFunbuildById_2(key);
    }
    // Stands in for the city scene: it places a building in a slot and lets it spread its pictures
    // over the shared layers. Keys under 1000 are bare places without a building; they get only
    // their ground through setTileBatch, the others go through setNamePos.
    FunBuild* build(int key, int x = 0, int y = 0, int z = 7)
    {
        FunBuild* building = FunBuild::create(key, m_labels);
        Node* slot = Node::create();
        slot->setPosition(static_cast<float>(x), static_cast<float>(y));
        slot->addChild(building);
        m_ground->addChild(slot);
        if (key < 1000)
            building->setTileBatch(x, y, m_buildings, z);
        else
            building->setNamePos(x, y, m_effects, m_effects, m_locks, m_buildings, z, nullptr);
        return building;
    }

    Node* m_ground = nullptr;
    CCBatchNode* m_buildings = nullptr;
    CCBatchNode* m_locks = nullptr;
    CCLabelBatchNode* m_labels = nullptr;
    Node* m_effects = nullptr;
};

TEST_F(CityBuilding, ItsPicturesStandInTheCityUntilItGoes)
{
    FunBuild* building = build(academy, 100, 200);
    // Each picture's order is the place's z times 1000 plus its own rank: z 7 gives 7000 to 7003.
    // That leaves room to keep the parts of one building together, between those of its
    // neighbours.
    std::vector<int> order;
    for (Node* picture : m_buildings->getChildren())
        order.push_back(picture->getZOrder());
    // The frame of its place and those of its layout; the level is drawn with all the others.
    EXPECT_THAT(order, ElementsAre(7000, 7001, 7002, 7003));
    EXPECT_EQ(m_labels->getChildrenCount(), 1);
    // The first picture after the frame of the place. Its corner lies near (100, 200), which shows
    // that the position was handed on to the batch.
    const Point corner = m_buildings->getChildren()[1]->boundingBox().origin;
    EXPECT_GE(corner.x, 90);
    EXPECT_GE(corner.y, 190);

    // Removing the building's node alone would leave its pictures behind on the layers, so it has
    // to take them away itself.
    building->onBuildDelete();
    for (Node* layer : std::initializer_list<Node*>{m_buildings, m_locks, m_labels, m_effects})
        EXPECT_EQ(layer->getChildrenCount(), 0);
}

TEST_F(CityBuilding, APlaceThatGetsItsBuildingLosesItsGround)
{
    FunBuild* place = build(33);
    EXPECT_EQ(m_buildings->getChildrenCount(), 2);
    // Takes the two ground pictures away but adds none; the four of the building come only with
    // setNamePos.
    place->initFunBuild(farm, m_labels);
    EXPECT_EQ(m_buildings->getChildrenCount(), 0);
    place->setNamePos(0, 0, m_effects, m_effects, m_locks, m_buildings, 7, nullptr);
    EXPECT_EQ(m_buildings->getChildrenCount(), 4);
    // Compares addresses: the building must use the controller's record and not a copy, or later
    // changes would pass it by.
    EXPECT_EQ(place->getBuildInfo(), &record(farm));
}

TEST_F(CityBuilding, AClosedOneWearsALock)
{
    // The fixture's castle has level 4, one short of what is needed.
    build(market); // wants a castle of level 5
    EXPECT_EQ(m_locks->getChildrenCount(), 1);
    build(academy);
    EXPECT_EQ(m_locks->getChildrenCount(), 1);
}

TEST_F(CityBuilding, TheArrowOffersAnUpgradeThatCanBePaidAndStarted)
{
    // Gives the upgrade a queue to run in, as the fixture has emptied the map.
    QueueInfo& queue = global()->queueMap[1];
    queue.qid = 1;
    queue.type = 0;
    FunBuild* building = build(barracks);
    Node* arrow = node(building, "m_arrSpr");
    ASSERT_TRUE(arrow);
    // Wood becomes the only cost and no other building is required, so the cases below depend on
    // wood and state alone.
    record(barracks).wood = 500;
    record(barracks).food = record(barracks).stone = record(barracks).iron = record(barracks).silver = 0;
    record(barracks).building = "";
    struct Case
    {
        int wood;
        int state;
        bool shows;
    };
    // 499 is one short, 500 is just enough, and the same 500 does not help while work is going on.
    for (const Case& c : {Case{499, FunBuildInfo::idle, false}, Case{500, FunBuildInfo::idle, true},
                          Case{500, FunBuildInfo::upgrading, false}})
    {
        global()->resourceInfo.wood = c.wood;
        record(barracks).state = c.state;
        building->onUpdateUpIcon();
        EXPECT_EQ(arrow->isVisible(), c.shows) << c.wood << " " << c.state;
    }
}

TEST_F(CityBuilding, TheSiteStandsWhileTheWorkLasts)
{
    // Made before the work ends, so that it hears the message sent at that moment.
    Listener guide({GuideController::guideIndexChange});
    FunBuild* building = build(barracks);
    // The site's node exists before any work and outlasts it; only its children come and go, so
    // the pointer stays good for the whole test.
    Node* site = m_effects->getChildren().front();
    record(barracks).state = FunBuildInfo::upgrading;
    building->setTime(120, false);
    const int parts = site->getChildrenCount();
    EXPECT_GE(parts, 2);
    // The time is set again and again while work lasts, and a further call must not add the parts
    // a second time.
    building->setTime(119, false);
    EXPECT_EQ(site->getChildrenCount(), parts);

    // The record turns idle first, then the end is told. The guide's message carries the type
    // 423000 without the place 34.
    record(barracks).state = FunBuildInfo::idle;
    building->setTime(0, true);
    EXPECT_EQ(site->getChildrenCount(), 0);
    EXPECT_THAT(guide.heard, Contains("BU_423000_cd"));
}

TEST_F(CityBuilding, TheyLookLikeACity)
{
    m_ground->setScale(0.55f);
    m_ground->setPosition(20, 250);
    // The lower a building stands, the higher its z, so that nearer ones cover those behind: the
    // castle at height 300 has 3, the market at 0 has 8.
    build(castle, 250, 300, 3);
    build(academy, 50, 200, 5);
    build(market, 450, 0, 8);
    build(farm, 650, 180, 6);
    build(barracks, 250, 80, 7);
    build(35, 20, 20, 8);
    pass(100ms);
    picture("CityBuildings");
}

/** The numbers of the buttons that show, from the left. */
std::string buttonsOf(const std::function<Node*(const std::string&)>& node)
{
    // The map sorts by horizontal position, which turns the buttons into a row from left to right.
    // Two at the same position would leave only the later number.
    std::map<float, char> shown;
    for (char number = '1'; number <= '6'; ++number)
    {
        Node* container = node(std::string("m_btn") + number + "Node");
        if (container && container->isVisible())
            shown[container->getPositionX()] = number;
    }
    std::string row;
    for (const auto& [x, number] : shown)
        row += number;
    return row;
}

TEST_F(CityBuilding, TheRingOffersWhatTheBuildingCanDo)
{
    auto* ring = FunBuildBtnsView::create();
    scene()->addChild(ring);
    struct Case
    {
        int key;
        int state;
        const char* row;
    };
    for (const Case& c :
         {Case{academy, FunBuildInfo::idle, "2316"}, Case{market, FunBuildInfo::idle, "231"},
          Case{barracks, FunBuildInfo::idle, "2316"}, Case{barracks, FunBuildInfo::upgrading, "21"}})
    {
        record(c.key).state = c.state;
        // The ring is not hidden between the cases, so each call has to arrange the buttons anew.
        // Their places are final at once; the wait is for the picture.
        ring->onShow(c.key, 1, 0);
        EXPECT_EQ(buttonsOf([&](const std::string& name) { return node(ring, name); }), c.row) << c.key;
        pass(400ms);
        picture("Ring" + std::to_string(c.key) + c.row);
    }
    EXPECT_TRUE(ring->isShow(barracks));
    ring->onHide();
    pass(400ms);
    EXPECT_FALSE(ring->isShow(barracks));
}

TEST_F(CityBuilding, ABoostCostsAnItemOnceAndLastsADay)
{
    constexpr int farmBoost = 200028;
    ToolInfo& item = ToolController::getInstance()->getToolInfoById(farmBoost);
    item.uuid = "boost";
    item.setCNT(1);
    auto* ring = FunBuildBtnsView::create();
    scene()->addChild(ring);
    ring->onShow(farm, 1, 0);
    press(ring, "onBtn5Click");
    EXPECT_EQ(item.getCNT(), 1) << "the ring had not appeared yet";
    // Lets the ring finish appearing; until then a press is ignored, as the unchanged count has
    // just shown.
    pass(400ms);
    press(ring, "onBtn5Click");
    EXPECT_EQ(item.getCNT(), 0);
    EXPECT_EQ(server.sent("building.addOutPut").size(), 1u);
    // A day has 86400 seconds, and the boost ends one second short of it. The 2 allows for the
    // clock moving on during the test.
    EXPECT_NEAR(record(farm).effectTime, worldTime() + 86399, 2);
    EXPECT_FALSE(ring->isShow(farm));
}

TEST_F(CityBuilding, ButtonsChangePlacesWhenTheLastItemIsGone)
{
    constexpr int farmBoost = 200028;
    constexpr int speedUp = 200201;
    ToolController* tools = ToolController::getInstance();
    tools->getToolInfoById(speedUp).type = ToolInfo::speedUp;
    tools->getToolInfoById(speedUp).type2 = 1; // for any work
    auto* ring = FunBuildBtnsView::create();
    scene()->addChild(ring);
    struct Case
    {
        int key;
        int state;
        int item;
        const char* before;
        const char* after;
    };
    // Each second row is the first without button 5. The rest mostly change their order too, as 2,
    // 3, 1 becomes 3, 2, 1 on the farm, while the market being torn down keeps it.
    for (const Case& c : {Case{farm, FunBuildInfo::idle, farmBoost, "2351", "321"},
                          Case{market, FunBuildInfo::upgrading, speedUp, "2351", "213"},
                          Case{castle, FunBuildInfo::upgrading, speedUp, "23451", "1243"},
                          Case{barracks, FunBuildInfo::upgrading, speedUp, "251", "12"},
                          Case{market, FunBuildInfo::demolishing, speedUp, "2351", "231"}})
    {
        const auto row = [&] { return buttonsOf([&](const std::string& name) { return node(ring, name); }); };
        tools->getToolInfoById(c.item).setCNT(1);
        record(c.key).state = c.state;
        ring->onShow(c.key, 1, 0);
        EXPECT_EQ(row(), c.before) << c.key;
        tools->getToolInfoById(c.item).setCNT(0);
        // Nobody tells the ring that the item is gone; it has to find out by itself within this
        // time.
        pass(1100ms);
        EXPECT_EQ(row(), c.after) << c.key;
    }
}

TEST_F(CityBuilding, ABubbleTellsTheTimeOfTheWork)
{
    const int now = worldTime();
    QueueInfo& queue = global()->queueMap[1];
    queue.qid = 1;
    queue.type = 0;
    // The queue finds its building by the key written as text; the record needs the matching state
    // and end time as well.
    queue.key = std::to_string(barracks);
    queue.startTime = now - 60;
    queue.updateTime = now + 180;
    record(barracks).state = FunBuildInfo::upgrading;
    record(barracks).updateTime = now + 180;
    auto* bubble = FunBuildState::create(barracks);
    ASSERT_TRUE(bubble);
    bubble->setPosition(320, 500);
    scene()->addChild(bubble);
    // The work began 60 s ago and has 180 s to go, so 60 of 240 s are done: a quarter of the bar.
    EXPECT_NEAR(node(bubble, "m_bar")->getScaleX(), 0.25f, 0.02f);
    EXPECT_FALSE(bubble->isCanClick());
    EXPECT_FALSE(FunBuildState::create(academy)) << "nothing to tell";
}
} // namespace
