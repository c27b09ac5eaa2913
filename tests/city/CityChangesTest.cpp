/*
 * Plays a city whose buildings are moved, built or upgraded by orders that do not come from this
 * client, and checks that scene, panels and figures follow. The usual path is an order sent
 * straight to the server, a renewal of the login data, an await until the record has changed and a
 * pause for the scene to catch up. Other tests go through the player's own taps and check the
 * requests sent and what the client does with the replies. Since a key contains the place, a
 * building that moves gets a new key and keeps only its uuid.
 */
#include "Ext/CCCommonUtils.h"
#include "Net/LogInData.h"
#include "Net/command/AllianceHelpCommands.h"
#include "controller/FunBuildController.h"
#include "controller/FunctionOpenController.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "kit/Ask.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/BuildFree.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/HelperBtnView.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/army/BuildingHospitalPopUpView.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/buildings/DrillsUnlockView.h"
#include "view/popup/city/MoveBuildView.h"
#include "view/popup/dialogs/ConfirmCoinView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/UseEneryToolsPopView.h"

#include <array>
#include <functional>
#include <gmock/gmock.h>
#include <utility>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
constexpr int academy = 403000003;
constexpr int hospital = 411000031;
constexpr int forge = 429000007;
constexpr int lumberMill = 413000032;
constexpr int farm = 415000033;
constexpr int firstDrillGround = 427000021;
constexpr int thirdDrillGround = 427000023;

/** What becomes of the buildings while the player looks elsewhere, and what a tap on one does then. */
class CityChanges : public Player
{
protected:
    static FunBuildController* buildings() { return FunBuildController::getInstance(); }
    static FunBuildBtnsView* ring() { return UIComponent::getInstance()->getFunBuildBtnview(); }
    /** As if on another device. */
    static void orderElsewhere(const std::string& command, const std::string& params)
    {
        // Passes by the controllers, so the client has prepared nothing and can learn of the
        // change only from the server.
        askServer(command, params);
    }
};
} // namespace

TEST_F(CityChanges, BuildingsThatHaveChangedPlacesElsewhereDoSoHere)
{
    // The two swap places 32 and 33, so both keys change: the mill's 413000032 becomes 413000033.
    constexpr int movedMill = 413000033;
    constexpr int movedFarm = 415000032;
    orderElsewhere("build.move", R"({"pos1": 32, "pos2": 33})");
    LogInData::shared()->renew();
    await([] { return buildings()->getFunbuildById_2(movedMill); });
    // The records change first; the buildings in the scene need a little longer.
    pass(5s);
    for (const int gone : {lumberMill, farm})
        EXPECT_FALSE(city()->getFunBuildById(gone));
    for (const int moved : {movedMill, movedFarm})
    {
        FunBuild* building = city()->getFunBuildById(moved);
        ASSERT_TRUE(building);
        // The same address means that the building reads the new record and not one left over from
        // before the move.
        EXPECT_EQ(building->getBuildInfo(), &record(moved));
    }
}

TEST_F(CityChanges, AnUpgradeIsForTheBuildingThatItsPanelShowsWhereverThatStands)
{
    constexpr int otherMill = 413000040;
    orderElsewhere("build.create", R"({"itemId": 413000, "pos": 40, "gold": 1})");
    LogInData::shared()->renew();
    await([] { return buildings()->getFunbuildById_2(otherMill); });
    // The panel is opened by key, but this uuid is what it has to hold on to. After the first swap
    // the old key belongs to the other mill, so a panel that went by its key would upgrade the
    // wrong building.
    const std::string shown = record(lumberMill).uuid;
    Node* level = node(openPanel<BuildUpgradeView>(lumberMill, 0), "m_lvLabel");
    const std::string shownLevel = shownTexts(level);

    // First with one of its kind, then with the farm.
    for (const auto& [params, place] : {std::pair{R"({"pos1": 32, "pos2": 40})", otherMill},
                                        std::pair{R"({"pos1": 40, "pos2": 33})", 413000033}})
    {
        orderElsewhere("build.move", params);
        LogInData::shared()->renew();
        // Waits until the uuid has arrived at its new place: first 40, then 33. The key alone
        // would not do in the first round, since a mill stands there already.
        await([&, key = place] { return buildings()->getFunbuildById(key).uuid == shown; });
        pass(1s);
        EXPECT_EQ(shownTexts(level), shownLevel);
    }
    // The panel stayed open through both moves, and its order must still name the building it was
    // opened for.
    tap(top<BuildUpgradeView>(), "m_upBtn");
    ASSERT_EQ(server.sent("build.upgrade").size(), 1u);
    EXPECT_EQ(server.sent("build.upgrade")[0]["uuid"], shown);
}

TEST_F(CityChanges, ACastleLevelThatIsReachedElsewhereOpensADrillGround)
{
    Server::changesPlayer(R"({"user": {"gold": 900000}})");
    // Two levels up bring the castle to level 10, which the drill ground asks for.
    for (int i = 0; i < 2; ++i)
        orderElsewhere("build.upgrade", R"({"uuid": "400000-0", "gold": 1})");
    LogInData::shared()->renew();
    await([] { return buildings()->getMainCityLv() == 10; });
    pass(3s);
    closeAll(); // the gifts of the lord's new level
    tapPlace(thirdDrillGround);
    EXPECT_TRUE(top<DrillsUnlockView>());
}

TEST_F(CityChanges, ADepotKeepsSafeWhatItSays)
{
    constexpr int depot = 404000006;
    constexpr int moreRoom = 72; // an effect; the depot's page shows it beside its own figures
    // The order matters: it matches paras 1 to 4 of the depot, which are read in a loop at the
    // end.
    const auto safe = []
    {
        const ResourceInfo& stock = GlobalData::shared()->resourceInfo;
        return std::array{stock.safeWood, stock.safeStone, stock.safeIron, stock.safeFood};
    };
    const auto before = safe();
    orderElsewhere("build.create", R"({"itemId": 404000, "pos": 6, "gold": 1})");
    pass(1s);
    // Taken before the renewal. The new login data must not add the depot's share a second time,
    // so the figures have to stay as they are here.
    const auto after = safe();
    LogInData::shared()->renew();
    await([] { return buildings()->getFunbuildById_2(depot); });
    EXPECT_EQ(safe(), after);
    // The same effect is added to each resource. With 1000 safe before, 500 from the depot and an
    // effect of 50, 1550 must be safe afterwards.
    const int more = static_cast<int>(CCCommonUtils::getEffectValueByNum(moreRoom));
    for (int i = 0; i < 4; ++i)
        EXPECT_EQ(after[i], before[i] + std::stoi(record(depot).paras.at(i + 1)) + more) << i;
}

TEST_F(CityChanges, AnUpgradeBringsTheExperienceThatItPromises)
{
    // Read before the start, because the record holds the figures of the next level once the
    // upgrade is done.
    const int promised = record(academy).exp;
    const int before = GeneralManager::getLord()->exp;
    // With nothing promised the comparison at the end would prove nothing.
    ASSERT_GT(promised, 0);
    buildings()->startUpFunBuild(academy, 0, false, 0);
    pass(1s);
    wait(24h);
    await([] { return record(academy).level == 6; });
    pass(2s);
    EXPECT_EQ(GeneralManager::getLord()->exp, before + promised);
}

TEST_F(CityChanges, HoweverAnUpgradeEndsItTellsTheExperienceThatItHasBrought)
{
    constexpr const char* fiveMinutes = "200201";
    Server::changesPlayer(R"({"user": {"gold": 900000}})");
    // The gold was changed on the server only; the client learns of it by the new login.
    logInAgain();
    // Looked up when it is needed, since each upgrade has its own job in the queue.
    const auto jobOfFarm = []
    { return QueueController::getInstance()->getQueueQidByKey(std::to_string(farm)); };
    // Each way ends one upgrade of the same farm, so every round starts a level higher. The last
    // has no function to call: it pays at the start and is finished at once.
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"its time", [] { wait(1h); }},
        {"gold", [] { buildings()->costCD(farm, "", 5, 0); }},
        {"free", [] { buildings()->costCD(farm, "", 0, 0); }},
        {"items", [] { buildings()->costCD(farm, fiveMinutes, 0, 3); }},
        {"allies",
         [&]
         {
             const QueueInfo& job = GlobalData::shared()->queueMap.at(jobOfFarm());
             (new AllianceCallHelpCommand(job.uuid, job.type, ""))->sendAndRelease();
             wait(10min);
         }},
        {"gold at once", {}},
    };
    for (const auto& [name, end] : ways)
    {
        SCOPED_TRACE(name);
        // Level and experience are read afresh in each round, as the round before has raised them.
        const int level = record(farm).level;
        const int promised = record(farm).exp;
        const int before = GeneralManager::getLord()->exp;
        // An empty function counts as false, so only the last way passes 5000 gold here; the
        // others begin without any.
        buildings()->startUpFunBuild(farm, end ? 0 : 5000, false, 0);
        pass(1s);
        if (end)
            end();
        await([&] { return record(farm).level == level + 1; });
        // Once the level is up, exp speaks of the next one and oldExp of the one just finished. It
        // is checked again after 5 s, because a later message must not overwrite it.
        EXPECT_EQ(record(farm).oldExp, promised);
        pass(5s);
        EXPECT_EQ(record(farm).oldExp, promised);
        // Exactly the promised amount: a gain counted both by the client and from the server would
        // be twice as much.
        EXPECT_EQ(GeneralManager::getLord()->exp, before + promised);
    }
}

TEST_F(CityChanges, WhoIsLedToABuildingUnderWorkFindsItsPanelWhichBeginsNothing)
{
    buildings()->startUpFunBuild(forge, 0, false, 0);
    pass(1s);
    city()->onMoveToBuildAndPlay(forge, false, 100, forge);
    pass(3s);
    auto* panel = top<BuildUpgradeView>();
    ASSERT_TRUE(panel);
    // Both handlers are called directly while the work goes on. The panel staying on top shows
    // that neither opened a dialog nor closed it.
    for (const char* button : {"onCreateOrUpClick", "onInstantClick"})
    {
        press(panel, button);
        pass(1s);
        EXPECT_EQ(top(), panel) << button;
    }
}

TEST_F(CityChanges, TheHelperLeadsToAFieldThatIsRipe)
{
    // Long enough for a field to have something to collect.
    wait(30min);
    UIComponent::getInstance()->onShowHelperView();
    pass(1s);
    tap(findIn<HelperBtnView>(UIComponent::getInstance()), "m_btn1");
    pass(2s);
    ASSERT_EQ(server.sent("build.collect").size(), 1u);
    // The uuid is made of type and place, and names the mill on place 32.
    EXPECT_EQ(server.sent("build.collect")[0]["uuid"], "413000-32");
}

TEST_F(CityChanges, WhoIsTiredIsOfferedStaminaOnlyWhereATapWouldUseIt)
{
    FunctionOpenController::share()->openFunction("stamina_speedup");
    // Written straight into the client; the server is not told.
    WorldController::getInstance()->currentStamina = 0;
    meansToDiffer();
    // The first tap on the mill gathers the wood and the second opens its ring. Neither needs
    // stamina, so no offer may appear; only the tap after the loop does.
    for (const int building : {academy, lumberMill, lumberMill}) // the mill's wood is ripe
    {
        tapPlace(building);
        EXPECT_FALSE(top()) << building;
    }
    EXPECT_TRUE(ring()->isShow(lumberMill));
    tapPlace(lumberMill); // more wood
    EXPECT_TRUE(top<UseEneryToolsPopView>());
}

TEST_F(CityChanges, NobodyIsCalledToAHuntForWhichHisStaminaIsNotEnough)
{
    meansToDiffer();
    FunBuild* tower = city()->getFunBuildByType(FunBuildController::watchTower);
    UIComponent* hud = UIComponent::getInstance();
    const int cost = GlobalData::shared()->worldConfig.monsterStaminaCost;
    std::vector<int> offers; // the helper's, though his ring has no room for all
    // The first value is just enough for one hunt, the second one short of it.
    for (const int stamina : {cost, cost - 1})
    {
        WorldController::getInstance()->currentStamina = stamina;
        // The tower is not told of the change; it has to notice within this time.
        pass(1100ms);
        EXPECT_EQ(tower->isCallingForHunt(), stamina == cost) << stamina;
        hud->onShowHelperView();
        offers.push_back(findIn<HelperBtnView>(hud)->getFreeNum());
    }
    // Exactly one offer goes away, the hunt; the helper's others do not depend on stamina.
    EXPECT_EQ(offers[0] - offers[1], 1);
}

TEST_F(CityChanges, ABuildingMovesOnlyWithinItsGroupOfPlaces)
{
    constexpr int stable = 424000010;
    constexpr int freeLot = 19; // nobody builds a farm there
    buildings()->OpenMoveBuild();
    tapPlace(firstDrillGround);
    // Drill grounds cannot be moved, so the first tap does not start a choice.
    EXPECT_THAT(buildings()->m_movePositions, IsEmpty());
    // The last three digits of the key are the place, here 33.
    buildings()->SetMoveBuildPos(farm % 1000);
    for (const int other : {firstDrillGround, stable})
    {
        tapPlace(other);
        EXPECT_THAT(buildings()->m_movePositions, ElementsAre(33)) << other;
    }
    tapPlace(freeLot);
    // A free place of the same group is taken as the second position; the refused taps before it
    // have left no trace.
    EXPECT_THAT(buildings()->m_movePositions, ElementsAre(33, freeLot));
    tap(top<MoveBuildView>(), "m_okBtn");
    // Place 19 has a building only once the move has been carried out.
    await([] { return buildings()->getBuildIdByPos(freeLot) != 0; });
}

TEST_F(CityChanges, TheSignOfAnIdleBuildingOpensItsPanelAlsoWhileOneIsChosenToMove)
{
    BuildFree* sign = BuildFree::create(hospital);
    city()->addToMovingLayer(sign);
    buildings()->OpenMoveBuild();
    // While a move is being chosen, a tap on a building selects it. The sign must open its panel
    // all the same and leave the choice empty.
    press(sign, "onBtnClick");
    pass(500ms);
    EXPECT_TRUE(top<BuildingHospitalPopUpView>());
    EXPECT_THAT(buildings()->m_movePositions, IsEmpty());
}

TEST_F(CityChanges, ABoostTakesGoldAndEndsWhenTheServerRefusesIt)
{
    const auto boost = [this]
    {
        tapPlace(lumberMill);
        if (!ring()->isShow(lumberMill)) // the first tap has harvested
            tapPlace(lumberMill);
        tap(ring(), "m_btn3");
        sayYes();
        pass(1s);
    };
    int& gold = GlobalData::shared()->playerInfo.gold;
    // Keeps the real amount for the second half and leaves 39, which is too little for the boost.
    const int before = std::exchange(gold, 39);
    tapPlace(hospital);
    boost();
    // The lack of gold is noticed before anything is sent; a dialog about gold comes up instead.
    EXPECT_THAT(server.sent("building.addOutPut"), IsEmpty());
    top<ConfirmCoinView>()->closeSelf();
    pass(1s);
    gold = before;
    // Laid ready before the order goes out, so that the refusal meets the very next boost.
    server.replies("building.addOutPut", R"({"errorCode": "E100001"})");
    boost();
    EXPECT_THAT(server.sent("building.addOutPut"), SizeIs(1));
    // The boost must not go on in the client after the refusal, so its end time is back at 0.
    EXPECT_EQ(buildings()->getFunbuildById_2(lumberMill)->effectTime, 0);
    EXPECT_THAT(takeDialog(), Contains(localText("E100001"))) << "the words, not their code";
}

TEST_F(CityChanges, TheCityOpensWhereThePlayerHasLeftIt)
{
    // Gives the place on the screen, not in the city, so it changes with every shift of the view.
    // It asks for the city anew on each call, because the scene is replaced in between.
    const auto whereIs = [](int key)
    {
        const Point place = city()->getTileCenterPos(key);
        return city()->convertToWorldSpace(city()->onGetSceenPt(place.x, place.y));
    };
    tapPlace(lumberMill);
    pass(2s);
    const Point before = whereIs(lumberMill);
    SceneController::getInstance()->gotoScene(SceneController::sceneWorld);
    pass(5s);
    SceneController::getInstance()->gotoScene(SceneController::sceneCity);
    // There is no city until the change of scene is through, and whereIs would fail without one.
    await([] { return city(); });
    pass(5s);
    // Small differences from the way back are allowed, up to 20 units.
    EXPECT_LT(whereIs(lumberMill).distance(before), 20);
}
