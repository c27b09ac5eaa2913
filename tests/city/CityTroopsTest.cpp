/*
 * Checks the soldiers, bubbles and rings of a full city. The fixture enters the city of a prepared
 * player and waits until it has settled. Marches are started through the city, the training queue
 * or a column put into the moving layer, and are judged by the number of soldier nodes and by the
 * notices heard on the way. The other tests press bubbles, rings and offers and look at which
 * popup is on top, so a popup left open would spoil the next count.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/InitData.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/QueueController.h"
#include "engine/draw/SpriteBatch.h"
#include "kit/Find.h"
#include "kit/FullCity.h"
#include "kit/Listener.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "model/ArmyInfo.h"
#include "model/TreatInfo.h"
#include "scene/battle/BattleSoldier2.h"
#include "scene/battle/MainCityArmy.h"
#include "scene/cropscene/BuildFree.h"
#include "scene/cropscene/BuildNpcCCB.h"
#include "scene/cropscene/BuyBuffCCB.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/army/BuildingHospitalPopUpView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/research/ScienceView.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{
// The barracks on slot 9: 423000 * 1000 + 9.
constexpr int barracks = 423000009;

class CityTroops : public Player
{
protected:
    void SetUp() override
    {
        Player::SetUp();
        fullCity::visit();
        pass(2s);
    }
    // Counts the soldiers walking through the city at this moment; 0 means that the column has
    // arrived and been removed.
    static size_t soldiers() { return findAll<BattleSoldier2>(city()).size(); }
};

TEST_F(CityTroops, NewSoldiersMarchToTheirDrillGround)
{
    struct Case
    {
        int trained;
        size_t column;
    };
    const Listener change({ArmyController::troopsChange});
    // The column grows far more slowly than the number trained: 1000 soldiers walk as 11 and
    // 100000 as 52, while 0 still sends one.
    for (const Case& c : {Case{0, 1}, Case{1000, 11}, Case{100000, 52}})
    {
        FunBuildController::getInstance()->m_soldiersShown[423000] = c.trained;
        city()->onPlayMoveTroops(barracks);
        EXPECT_EQ(soldiers(), c.column);
        if (c.trained == 1000)
        {
            city()->moveToPosQ(2600, 1400, 2, 0, 0.8f, true, false);
            pass(6s);
            picture("CityTroops-column");
        }
        // Taken after the start, so the one further notice has to come from the march itself.
        const size_t heard = change.heard.size();
        pass(50s);
        EXPECT_EQ(soldiers(), 0u);
        EXPECT_EQ(change.heard.size(), heard + 1);
    }
    // The castle trains nobody, so no column sets out.
    city()->onPlayMoveTroops(400000000);
    EXPECT_EQ(soldiers(), 0u);
}

TEST_F(CityTroops, ABatchThatIsBoughtMarchesInItsSize)
{
    GlobalData::shared()->armyMap["107100"].train = 1000;
    // The queue counts in milliseconds; the long long factor keeps the product from overflowing an
    // int.
    const long long now = serverTime() * 1000LL;
    const std::string batch = json(
        R"({"qid": 1, "type": 8, "startTime": ?, "updateTime": ?, "itemObj": {"itemId": 107100}})", now, now);
    QueueController::getInstance()->addQueueInfo(serverData(batch), 0);
    post(QueueController::quickTroops, "424000010;1");
    // The batch of 1000 gives the same 11 as in the test above.
    EXPECT_EQ(soldiers(), 11u);
}

TEST_F(CityTroops, ChariotsCloseTheGateAndFootSoldiersOpenIt)
{
    constexpr int footSoldiers = 0;
    constexpr int chariots = 3;
    for (const auto& [column, notice] :
         {std::pair(chariots, "playCloseDoor"), {footSoldiers, BattleSoldier2::opensDoor}})
    {
        // One listener hears both notices and the other only the right one. One call on each
        // proves that the wrong notice was not sent.
        const Listener gate({BattleSoldier2::opensDoor, "playCloseDoor"});
        const Listener expected({notice});
        city()->addToMovingLayer(
            MainCityArmy::create(city(), nullptr, column, MainCityArmy::throughGate, false));
        pass(5s);
        // The column is still on its way to the gate, so a notice now would be too early.
        EXPECT_EQ(gate.heard.size(), 0u);
        pass(30s);
        EXPECT_EQ(gate.heard.size(), 1u);
        EXPECT_EQ(expected.heard.size(), 1u);
    }
}

TEST_F(CityTroops, SoldiersStandInSquaresOnTheOpenDrillGrounds)
{
    // Locked grounds must get no soldiers.
    for (const int slot : {22, 24, 25})
        record(427000000 + slot).isUnlocked = false;
    // The player's own army has to go first, or it would be drawn along with the 1000 soldiers
    // below.
    GlobalData::shared()->armyMap.clear();
    InitData::initArmy(serverData(R"({"army": [{"id": 107000, "free": 1000}]})"));
    city()->refreshSoldiers();
    const auto* buildings = FunBuildController::getInstance();
    using Spots = std::map<int, int>;
    EXPECT_EQ(buildings->m_spotOfKind, (Spots{{1, 6}, {2, 0}, {3, 7}, {4, 8}}));
    // 18 + 18 + 14 = 50 figures stand for the 1000 soldiers, and a single batch has to hold them.
    constexpr int figures = 18 + 18 + 14;
    EXPECT_TRUE(std::ranges::any_of(findAll<SpriteBatch>(city()), [](const SpriteBatch* batch)
                                    { return batch->getChildrenCount() == figures; }));
    city()->moveToPosQ(2500, 1050, 2, 0, 1, true, false);
    pass(300ms);
    picture("CityTroops-squares");
}

TEST_F(CityTroops, TheBubbleOfAnIdleBuildingLeadsToItsWork)
{
    const Listener guide({"guide_index_change"});
    // Expects no popup to be open beforehand: the count must be 1 after two presses, so the calls
    // need closeAll() between them.
    const auto tapBubble = [this](int key)
    {
        BuildFree* bubble = BuildFree::create(key);
        city()->addToMovingLayer(bubble);
        press(bubble, "onBtnClick");
        press(bubble, "onBtnClick"); // under the panel it does nothing
        bubble->removeFromParent();
        pass(500ms);
        EXPECT_EQ(popups(), 1);
    };
    tapBubble(barracks);
    EXPECT_TRUE(top<ProductionSoldiersView_New>());
    closeAll();
    tapBubble(411000031);
    EXPECT_TRUE(top<BuildingHospitalPopUpView>());
    closeAll();
    tapBubble(403000003);
    EXPECT_TRUE(top<ScienceView>());
    // Three bubbles were pressed but only two notices came: the hospital's is not reported to the
    // guide.
    EXPECT_THAT(guide.heard, ElementsAre("BU_423000_buildfree", "BU_403000_buildfree"));
}

TEST_F(CityTroops, OneHospitalAsksForWorkWhileAnotherIsBeingBuilt)
{
    constexpr int first = 411000031;
    const size_t asking = findAll<BuildFree>(city()).size();
    record(first).state = FunBuildInfo::upgrading;
    // Ten minutes, so that the work does not end during the test.
    record(first).updateTime = worldTime() + 600;
    post(FunBuildController::showTimeBar, first);
    pass(5s);
    // The number stays the same because another hospital takes over the bubble.
    EXPECT_EQ(findAll<BuildFree>(city()).size(), asking);
    // With nobody left to treat, no hospital has a reason to ask, and one bubble goes.
    GlobalData::shared()->treatMap.clear();
    pass(2s);
    EXPECT_EQ(findAll<BuildFree>(city()).size(), asking - 1);
}

TEST_F(CityTroops, TheRingOfABuildingOpensItsUpgradeOnce)
{
    BuildNpcCCB* ring = BuildNpcCCB::create();
    ring->onShowByBuild(barracks);
    city()->addToMovingLayer(ring);
    // Above the rest of the layer, so that the tap below reaches the ring.
    ring->setZOrder(5000);
    ring->setPosition(2900, 1250);
    pass(100ms);
    picture("CityTroops-ring");
    touch(node(ring, "m_txtNode"));
    EXPECT_FALSE(ring->isVisible());
    // The tap has hidden the ring; it is shown again so that the button can be tried as well.
    ring->setVisible(true);
    press(ring, "onBtn3");
    pass(500ms);
    EXPECT_TRUE(top<BuildUpgradeView>());
    EXPECT_FALSE(ring->isVisible());
}

TEST_F(CityTroops, TheEndOfTheFreeBuffOffersAPack)
{
    auto* offer = open<BuyBuffCCB>();
    press(offer, "onCloseBtn");
    pass(500ms);
    // Closing the offer must not bring up another popup in its place.
    EXPECT_EQ(popups(), 0);
}
} // namespace
