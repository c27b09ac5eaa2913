/*
 * Plays the dragon valley through its screens: tests touch slots, popups and HUD buttons, let time
 * pass, and check what the client then shows or knows. ValleyScene brings the player into the
 * valley first, and its helpers turn a slot number into a touch or a whole order. Buildings and
 * resources live in shared singletons, so scene and buildings are looked up anew for each check.
 * The later tests hold back, refuse or lose a server reply, to see what the client shows meanwhile
 * and what it takes back.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/LogInData.h"
#include "city/Lots.h"
#include "controller/DragonBuildingController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/SceneController.h"
#include "controller/TrainDragonController.h"
#include "kit/Ask.h"
#include "kit/Find.h"
#include "kit/Listener.h"
#include "kit/Player.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "model/ToolInfo.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"
#include "scene/dragon/DragonBuild.h"
#include "scene/dragon/DragonBuildBtnsView.h"
#include "scene/dragon/DragonScene.h"
#include "view/dragonView/DragonBuildListView.h"
#include "view/dragonView/DragonBuildUpgradeView.h"
#include "view/dragonView/DragonMakeEggView.h"
#include "view/popup/city/TileOpenView.h"
#include "view/popup/dragons/DragonGetUnLockTile.h"
#include "view/popup/hud/UIComponent.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::HasSubstr;

namespace
{
using Valley = DragonBuildingController;

// A building's key is its type times 1000 plus its slot: type 451000 in slot 1 gives 451000001.
// The keys of the fields and the lair below follow the same rule.
constexpr int workshop = 451000001;

/** The player in the dragon valley. */
class ValleyScene : public Player
{
protected:
    void SetUp() override
    {
        Player::SetUp();
        enter();
    }
    void enter()
    {
        SceneController::getInstance()->gotoScene(SceneController::sceneDragonValley);
        arrive();
    }
    void arrive()
    {
        await([] { return valley() && valley()->getBuildById(Valley::hatchery); });
        valley()->setUnMoveScence(false);
        pass(3s);
    }
    void goHome()
    {
        touch(node(UIComponent::getInstance(), "m_homeBackBtn"));
        await([] { return city(); });
        pass(3s);
    }
    void enterByDragonGround()
    {
        SpeBuild* ground = city()->getSpeBuildById(SpeBuild::dragonTraining);
        // A failed ASSERT leaves this helper and not the test that called it. It keeps the lines
        // below from using a null pointer.
        ASSERT_TRUE(ground);
        const Point corner = ground->getParent()->getPosition();
        city()->onMoveToPos(corner.x + 100, corner.y + 50, 6, 0, 0.7f, false);
        pass(1s);
        touch(ground);
        arrive();
    }
    static DragonScene* valley() { return DragonScene::current(); }
    static FunBuildInfo* building(int key) { return Valley::findBuilding(key); }
    /** The middle of the slot on the screen. */
    Point whereIs(int slot)
    {
        // The node's position counts as a corner here, so half its size leads to the middle. The
        // result is good until the view moves, so ask for it after moving.
        const Node* place = node(valley(), "m_node" + std::to_string(slot));
        const Size size = place->getContentSize();
        const Point middle = place->getPosition() + Point(size.width / 2, size.height / 2);
        return valley()->convertToWorldSpace(valley()->onGetSceenPt(middle.x, middle.y));
    }
    DragonBuildBtnsView* ring() { return findIn<DragonBuildBtnsView>(valley()); }
    void tapSlot(int slot)
    {
        // The move has to end before whereIs() is asked, since it changes where the slot lies on
        // the screen. What the touch then does depends on the slot: an empty one opens the list,
        // ready food is collected, and an idle building shows or hides its ring.
        valley()->onMoveToBuildAndOpen(slot, 2, 0, true);
        pass(1s);
        touch(whereIs(slot));
        pass(1s);
    }
    /** What the list of an empty slot offers first. */
    void build(int slot)
    {
        // Goes through two popups, the list and then the costs, both confirmed by a button named
        // m_upBtn; the second press must leave no popup open. The slot has to be empty.
        tapSlot(slot);
        picture("valley-list");
        tap(top<DragonBuildListView>(), "m_upBtn");
        picture("valley-cost");
        tap(top<DragonBuildUpgradeView>(), "m_upBtn");
        EXPECT_EQ(popups(), 0);
        pass(3s);
    }
};
} // namespace

TEST_F(ValleyScene, TheDragonGroundLeadsThereAndTheDisplayBack)
{
    UIComponent* hud = UIComponent::getInstance();
    goHome();
    ASSERT_FALSE(city()->getSpeBuildById(SpeBuild::dragonTraining));
    tap(openPanel<TileOpenView>(9985), "m_upBtn");
    await([hud] { return findIn<DragonGetUnLockTile>(hud) != nullptr; });
    pass(4s);
    tap(findIn<DragonGetUnLockTile>(hud), "m_getBtn");
    pass(6s); // what the land held flies into the bag

    enterByDragonGround();
    EXPECT_EQ(server.sent("olduser.give.dragon").size(), 1u);
    EXPECT_TRUE(TrainDragonController::getInstance()->m_dragonMap.empty()) << "the egg is still to hatch";
    picture("valley-display");
    // Renewed data arrives while the valley is shown and must not bring the city's bars back. The
    // iron bar is seen again after goHome(), so its absence here is due to the scene.
    FunBuildController::getInstance()->m_ironOpenLv = 1;
    post(LogInData::renewed);
    EXPECT_TRUE(hud->m_dragonFoodBarNode->isVisible());
    EXPECT_FALSE(hud->m_ironBarNode->isVisible());
    EXPECT_FALSE(hud->m_worldBtn->isVisible());
    goHome();
    picture("valley-left");
    EXPECT_FALSE(hud->m_dragonFoodBarNode->isVisible());
    EXPECT_TRUE(hud->m_ironBarNode->isVisible());
    EXPECT_TRUE(hud->m_worldBtn->isVisible());
}

TEST_F(ValleyScene, QuestsLeadIntoTheCityAndBuildersAtWorkDoNot)
{
    constexpr int stables = 424000010;
    tap(UIComponent::getInstance(), "m_buildNode", 8s); // an idle builder asks for the quest's building
    ASSERT_TRUE(city());
    EXPECT_LT(onScreen(0).distance({width / 2.F, height / 2.F}), 250) << "the castle";

    FunBuildController::getInstance()->startUpFunBuild(stables, 0, false, 0);
    pass(2s);
    enter();
    picture("valley-builder");
    tap(UIComponent::getInstance(), "m_buildNode", 3s);
    EXPECT_FALSE(city()) << "a busy one only shows his work there";
}

TEST_F(ValleyScene, AFieldCostsNoResourcesAndKeepsYielding)
{
    meansToDiffer(); // of the resources
    ResourceInfo& owned = GlobalData::shared()->resourceInfo;
    owned.wood = owned.food = 0;
    constexpr int field = 452000003;
    build(3);
    ASSERT_TRUE(building(field));
    wait(60s);
    // Earlier hints are thrown away, so the text read below is the one about the finished field.
    takeHints();
    await([] { return building(field)->state == FunBuildInfo::idle; });
    pass(100ms);
    EXPECT_THAT(takeHints(), HasSubstr(localText("137480", {localText(building(field)->name), " Lv1 "})));
    tapSlot(3);
    // Counting starts after a first tap. In the sum of 200 the tap three seconds later adds
    // nothing, and the waits of 120 and 200000 seconds bring 100 apiece: the harvest has a
    // ceiling, however long the field is left.
    const int food = owned.dragonFood;
    pass(3s);
    tapSlot(3);
    for (const auto time : {120s, 200000s})
    {
        wait(time);
        pass(3s);
        tapSlot(3);
        pass(3s);
    }
    EXPECT_EQ(owned.dragonFood, food + 200);
}

TEST_F(ValleyScene, BuildsAndCollectsByTouch)
{
    picture("valley");
    const int food = GlobalData::shared()->resourceInfo.dragonFood;
    tapSlot(2);
    // The player starts with a field in slot 2 whose 100 food are ready, so the first tap collects
    // instead of opening the ring.
    EXPECT_EQ(GlobalData::shared()->resourceInfo.dragonFood, food + 100);
    pass(2s);
    tapSlot(2);
    EXPECT_TRUE(ring()->isVisible()) << "nothing more is there to collect";

    Listener steps({GuideController::guideIndexChange});
    build(1);
    EXPECT_THAT(steps.heard, Contains("MC_1"));
    EXPECT_FALSE(ring()->isVisible());
    picture("valley-site");
    EXPECT_EQ(building(workshop)->state, FunBuildInfo::constructing);
    tapSlot(1); // so little work can be ended for nothing
    pass(1s);
    picture("valley-feast");
    EXPECT_EQ(building(workshop)->level, 1);
    EXPECT_EQ(building(workshop)->state, FunBuildInfo::idle);

    pass(5s);
    tapSlot(1);
    picture("valley-ring");
    EXPECT_TRUE(ring()->isVisible());
    tapSlot(1);
    EXPECT_FALSE(ring()->isVisible()) << "the second tap closes it";
    tapSlot(1);
    tap(ring(), "m_btn3");
    EXPECT_TRUE(top<DragonMakeEggView>());
    closeAll(1s);
    tapSlot(1);
    tap(ring(), "m_btn1");
    picture("valley-upgrade");
    tap(top<DragonBuildUpgradeView>(), "m_upBtn");
    EXPECT_EQ(building(workshop)->state, FunBuildInfo::upgrading);
    logInAgain();
    EXPECT_EQ(building(workshop)->level, 1);
}

TEST_F(ValleyScene, ARefusedHarvestIsOfferedAgain)
{
    const int food = GlobalData::shared()->resourceInfo.dragonFood;
    // The first half of tapSlot() without its touch, so that the loop can choose the time between
    // touch and answer.
    valley()->onMoveToBuildAndOpen(2, 2, 0, true);
    pass(1s);
    server.holds("dFood.collect");
    for (const auto delay : {200ms, 2000ms}) // before the field is seen empty, and after that
    {
        touch(whereIs(2));
        pass(delay);
        server.replies("dFood.collect", R"({"errorCode": "102152"})");
        pass(2s);
        takeDialog();
    }
    picture("valley-refused-harvest");
    // The refusals may neither add food nor use up the harvest: the next tap brings 100 once, not
    // 300.
    server.loses("dFood.collect");
    tapSlot(2);
    EXPECT_EQ(GlobalData::shared()->resourceInfo.dragonFood, food + 100);
}

TEST_F(ValleyScene, TheHatcheryLimitsItsFields)
{
    tapSlot(2); // collects its food
    tapSlot(2);
    picture("valley-field");
    build(17); // the second one
    wait(60s);
    await([] { return building(452000017)->state == FunBuildInfo::idle; });
    tapSlot(18);
    auto* list = top<DragonBuildListView>();
    pass(4s);
    picture("valley-full");
    EXPECT_EQ(text(list, "m_lockLabel"), localText("valleyFull"));
    EXPECT_EQ(text(list, "m_numLabel"), "Built: 2/2");
    tap(list, "m_upBtn");
    EXPECT_EQ(top(), list) << "nothing to order";
}

TEST_F(ValleyScene, ALairTakesTheGoodsThatItNames)
{
    constexpr int lair = 453000006;
    constexpr int leather = 200701;
    constexpr int ore = 200702;
    Server::changesPlayer(R"({"items": [{"itemId": "200701", "uuid": "leather", "count": 9},
        {"itemId": "200702", "uuid": "ore", "count": 9}]})");
    logInAgain();
    enter();
    build(6);
    wait(600s);
    await([] { return building(lair) && building(lair)->state == FunBuildInfo::idle; });
    EXPECT_EQ(building(lair)->item, "200701;1|200702;2");
    const double power = player().buildingPower;
    tapSlot(6);
    takeHints();
    tap(ring(), "m_btn3");
    EXPECT_EQ(popups(), 0) << "it has nothing to show";
    EXPECT_EQ(takeHints(), "");
    tapSlot(6);
    tap(ring(), "m_btn1");
    picture("valley-lair");
    tap(top<DragonBuildUpgradeView>(), "m_upBtn");
    pass(1s);
    goHome(); // the power counts also when nobody sees it fly
    wait(1200s);
    await([] { return building(lair)->level == 2; });
    // The step to level 2 adds powers[2] as it is, and not its difference from powers[1].
    EXPECT_EQ(player().buildingPower, power + building(lair)->powers[2]);
    // First the client's own count, then the one a new login brings; they must agree. Building and
    // upgrade take the price once each: 9 - 2 * 1 = 7 leather and 9 - 2 * 2 = 5 ore.
    for (const bool isToldAnew : {false, true})
    {
        if (isToldAnew)
            logInAgain();
        EXPECT_EQ(toolOf(leather).getCNT(), 7);
        EXPECT_EQ(toolOf(ore).getCNT(), 5);
    }
}

TEST_F(ValleyScene, ABuildingWhoseOrderIsLostGoesWithTheNextData)
{
    // While the order waits for its answer, the client already shows the building. Once the order
    // is lost, later data without the building has to remove it.
    server.holds("d.build.create");
    build(17);
    EXPECT_TRUE(building(452000017));
    server.loses("d.build.create");
    giveUp();
    await([] { return !building(452000017); });
}

TEST_F(ValleyScene, ABuildingThatRenewedDataBringStandsThereAtOnce)
{
    for (const int goldMode : {0, 1}) // under construction, and finished
    {
        const int slot = goldMode == 0 ? 1 : 17;
        const std::string type = goldMode == 0 ? "451000" : "452000";
        askServer("d.build.create", json(R"({"itemId": ?, "pos": ?, "gold": ?})", type, slot, goldMode));
        ASSERT_NE(valley()->findCanBuildTile(slot), -1);
        LogInData::shared()->renew();
        pass(3s);
        // findCanBuildTile() gives the slot itself back while it is free, so another result means
        // that the building stands there.
        EXPECT_NE(valley()->findCanBuildTile(slot), slot);
    }
    picture("valley-renewed");
    tapSlot(1); // so little work can be ended for nothing
    pass(1s);
    EXPECT_EQ(building(workshop)->state, FunBuildInfo::idle);
}

TEST_F(ValleyScene, ARefusedBuildingLeavesItsSlotFree)
{
    server.holds("d.build.create");
    build(1);
    // Slot 1 is taken by the unanswered order and slot 2 by the first field, so the next free one
    // is 3.
    EXPECT_EQ(valley()->findCanBuildTile(1), 3);
    server.loses("d.build.create");
    server.pushes("d.build.create", R"({"errorCode": "102152"})");
    pass(3s);
    takeDialog();
    EXPECT_EQ(building(workshop), nullptr);
    EXPECT_EQ(valley()->findCanBuildTile(1), 1);
    build(1);
    EXPECT_TRUE(building(workshop));
}

TEST_F(ValleyScene, ASiteWhoseEndIsRefusedStaysASite)
{
    build(1);
    server.holds("queue.ccd");
    tapSlot(1); // so little work can be ended for nothing
    pass(1s);
    // The client shows the end before the server has agreed, so a refusal has to turn the state
    // back to constructing.
    EXPECT_EQ(building(workshop)->state, FunBuildInfo::idle);
    server.loses("queue.ccd");
    server.pushes("queue.ccd", R"({"errorCode": "102152"})");
    pass(2s);
    picture("valley-refused-end");
    EXPECT_EQ(building(workshop)->state, FunBuildInfo::constructing);
    wait(60s);
    await([] { return building(workshop)->state == FunBuildInfo::idle; });
    EXPECT_EQ(building(workshop)->level, 1);
}

TEST_F(ValleyScene, ItsNodesGoWithItWhileWorkRuns)
{
    build(1);
    valley()->onMoveToBuildAndPlay(workshop, true);
    // Leaves while the work is being shown. Nothing that still runs may hold the scene, so
    // instance() has to give null once the city stands.
    valley()->leaveDragonScene();
    await([] { return city(); });
    pass(3s);
    EXPECT_EQ(DragonScene::instance(), nullptr);
    enter();
    EXPECT_EQ(building(workshop)->state, FunBuildInfo::constructing);
    picture("valley-again");
}
