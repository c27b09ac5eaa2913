/*
 * Trains riders and builds traps as a player would, from a tap on the building to the troops
 * standing in the city. One helper places an order through the building's buttons and the training
 * panel, another reads the two totals, and the test compares them before and after. The totals
 * build on each other, so the order of the steps matters.
 */
#include "controller/ArmyController.h"
#include "kit/Player.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/army/ProductionSoldiersView_NewCell.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
constexpr int stable = 424000010;
constexpr int workshop = 416000004;

class TrainingPlay : public Player
{
protected:
    /** From the building's ring, with the smallest count and so many more. */
    void order(int building, int more, const char* button)
    {
        tapPlace(building);
        // A first tap need not bring up the ring of buttons, so the building is tapped again only
        // if the ring is not there yet.
        if (!city()->isListShow())
            tapPlace(building);
        tap(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn3");
        auto* view = top<ProductionSoldiersView_New>();
        ASSERT_TRUE(view);
        picture("city-" + std::to_string(building));
        // Pulls the slider to its left end, which leaves a count of 1; with two more the order is
        // for 3.
        drag({200, 302}, {20, 302});
        for (int added = 0; added < more; ++added)
            press(view->getCurShowCell(), "onAddClick");
        tap(view, button);
        pass(3s);
        EXPECT_EQ(popups(), 0);
    }
    static std::pair<int, int> ridersAndTraps()
    {
        return {ArmyController::getInstance()->getTotalFreeByType(2),
                ArmyController::getInstance()->getTotalFortNum()};
    }
};
} // namespace

TEST_F(TrainingPlay, APlayerTrainsAndCollectsByTouch)
{
    const auto [riders, traps] = ridersAndTraps();
    const int wood = GlobalData::shared()->resourceInfo.wood;
    order(stable, 2, "m_trainBtn");
    EXPECT_LT(GlobalData::shared()->resourceInfo.wood, wood);
    // Paid for, but not yet riders: they count only when their time is over.
    EXPECT_EQ(ridersAndTraps().first, riders);
    wait(200s);
    pass(2s);
    EXPECT_EQ(ridersAndTraps().first, riders + 3);

    const int gold = GlobalData::shared()->playerInfo.gold;
    order(stable, 4, "m_immediateBtn");
    order(workshop, 1, "m_immediateBtn");
    EXPECT_LT(GlobalData::shared()->playerInfo.gold, gold);
    // Riders: 3 trained, then 1 + 4 at once, makes 8. Traps: 1 + 1 makes 2.
    EXPECT_EQ(ridersAndTraps(), std::pair(riders + 8, traps + 2));
    const double trapPower = GlobalData::shared()->playerInfo.fortPower;
    // A new login loads the player afresh, so the client's own sums for troops and trap power are
    // held against the server's.
    logInAgain();
    EXPECT_EQ(GlobalData::shared()->playerInfo.fortPower, trapPower);
    EXPECT_EQ(ridersAndTraps(), std::pair(riders + 8, traps + 2));
}
