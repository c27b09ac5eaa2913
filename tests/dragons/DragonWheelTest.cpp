/*
 * Plays the dragon wheel through its panel: a touch on the button asks the server for a spin, the
 * answer names the cell, and once the wheel has stopped there the award is claimed with a second
 * request. The tests answer or drop these requests and watch gold, stamina, button and dialogs.
 * Wheel data, dragon map, stamina and the setting that suppresses the question are global, so
 * SetUp prepares them before the panel opens and TearDown clears what could reach other tests.
 */
#include "Net/command/DragonTurntableCommands.h"
#include "controller/DragonTurntableController.h"
#include "controller/LocalController.h"
#include "controller/TrainDragonController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/files/UserDefaults.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "kit/WithGold.h"
#include "view/popup/TrainDragon/DragonActionView.h"
#include "view/popup/TrainDragon/DragonTurntableView.h"
#include "view/popup/TrainDragon/UseGoldConfirmDialog.h"
#include "view/popup/buildings/UnlockItemInfoView.h"
#include "view/popup/dialogs/WaitInterface.h"

#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::SizeIs;

namespace
{
using Wheel = DragonTurntableController;

class DragonWheel : public WithGold
{
protected:
    void SetUp() override
    {
        WithGold::SetUp();
        WorldController::getInstance()->currentStamina = 50;
        // With this set a touch spins at once; otherwise a dialog would come first and no request
        // would be sent.
        UserDefaults::shared()->setBool(DragonTurntableView::dontAsk, true);
        TrainDragonController::getInstance()->m_dragonMap["d"].uuid = "d";
        // Has to come before the cost and the limit are set, as it would throw them away.
        Wheel::purgeData();
        wheel()->m_goldCost = 20;
        wheel()->m_maxDefenceNum = 2;
        m_view = openPanel<DragonTurntableView>(1);
    }
    void TearDown() override
    {
        // This is a stored setting, not part of the wheel's data, so purgeData() would not reset
        // it.
        UserDefaults::shared()->setBool(DragonTurntableView::dontAsk, false);
        TrainDragonController::getInstance()->m_dragonMap.clear();
        Wheel::purgeData();
        WithGold::TearDown();
    }

    static Wheel* wheel() { return Wheel::getInstance(); }
    Button* button() { return node<Button>(m_view, "m_startBtn"); }
    /** Until the award is claimed. */
    void spinTo(int cell, const std::string& more = "")
    {
        touch(button());
        reply("mydragon.action.random", json(R"({"award": ?, ...})", cell, more));
        // Earlier claims stay in the record, so the loop waits for one more than there were. It
        // gives up after 140 steps of 100 ms, which is 14 seconds, without failing; the caller has
        // to check what came of it.
        const size_t before = server.sent("mydragon.action.get").size();
        for (int i = 0; i < 140 && server.sent("mydragon.action.get").size() == before; ++i)
            pass(100ms);
    }
    std::string claimed() { return std::to_string(server.sent("mydragon.action.get").size()); }

    DragonTurntableView* m_view = nullptr;
};
} // namespace

TEST_F(DragonWheel, StopsWhereTheServerSaysAndALostSpinCanBeTriedAgain)
{
    touch(button());
    EXPECT_FALSE(button()->isEnabled());
    // A request that gets no answer costs nothing and frees the button, unlike the refusal further
    // down.
    giveUp();
    EXPECT_TRUE(button()->isEnabled());

    touch(button());
    reply("mydragon.action.random", R"({"award": 11, "refresh": {"gold_cost": 20}})");
    pass(1s);
    picture("DragonTurntableView-turning");
    // Only the answered spin is paid: 100 - 20 gold and 50 - 5 stamina. Both are taken while the
    // wheel still turns, whereas the claim waits for the stop.
    EXPECT_EQ(global()->playerInfo.gold, 80);
    EXPECT_EQ(WorldController::getInstance()->currentStamina, 45);
    EXPECT_EQ(claimed(), "0");
    pass(12s);
    EXPECT_TRUE(node(m_view, "m_selectSpr11")->isVisible());
    EXPECT_EQ(claimed(), "1");
    EXPECT_TRUE(button()->isEnabled());

    touch(button());
    reply("mydragon.action.random", refusal);
    EXPECT_FALSE(button()->isEnabled()) << "not before the panel is opened again";

    tap(m_view, "m_touchNode0", 500ms);
    EXPECT_TRUE(findIn<UnlockItemInfoView>(scene()));
}

TEST_F(DragonWheel, ATokenTooManyGivesBackWhatTheSpinHasCost)
{
    // The player already holds the full 2 tokens. A paid spin goes 100 - 20 + 20, a free one has
    // to stay at 100 and must not earn 20; the 5 stamina come back in both cases.
    for (const auto& [freeSpins, gold] : {std::pair(0, 100), std::pair(1, 100)})
    {
        global()->playerInfo.gold = 100;
        wheel()->m_restFreeTime = freeSpins;
        wheel()->m_defenceNum = 2;
        spinTo(5, R"("refresh": {"rest_free_time": 0})");
        EXPECT_EQ(global()->playerInfo.gold, gold) << freeSpins;
        EXPECT_EQ(takeHints(), localText("180092"));
    }
    EXPECT_EQ(WorldController::getInstance()->currentStamina, 50);
}

TEST_F(DragonWheel, AnAwardThatWasNeverClaimedIsClaimedOnce)
{
    (new DragonTurntableCommand("d"))->sendAndRelease();
    // Cell 0 is a real award, so a zero here must not be read as having none.
    reply("mydragon.random.info", R"({"last_award": 0})");
    EXPECT_EQ(claimed(), "1");
    reply("mydragon.action.get", R"({"award": []})");
    spinTo(2, R"("refresh": {"gold_cost": 20})");
    // One claim for the old award and one for this spin; a third would mean that the old one was
    // still remembered.
    EXPECT_EQ(claimed(), "2");
}

TEST_F(DragonWheel, ARaidChoosesAmongThePlayersThatTheServerFinds)
{
    spinTo(3);
    auto* view = findIn<DragonActionView>(scene());
    ASSERT_TRUE(view);
    // The panel opens before its players are known and shows a single wait sign until the list
    // arrives.
    EXPECT_THAT(findAll<WaitInterface>(scene()), SizeIs(1));
    reply("mydragon.action.get", R"({"array": [
        {"uid": "bram", "name": "Bram", "pic": "g012", "level": 6, "pointId": 601500, "abbr": "RUN", "num": "1800", "rType": "WOOD"},
        {"uid": "luna", "name": "Luna", "level": 39, "pointId": 604710, "num": "5200", "rType": "IRON"}]})");
    EXPECT_THAT(findAll<WaitInterface>(scene()), SizeIs(0));
    pass(500ms);
    picture("DragonActionView-raid");
    const auto rows = findDownwards<DragonActionCell>(view);
    ASSERT_THAT(rows, SizeIs(2));
    EXPECT_THAT(shownTexts(rows[0]), HasSubstr("(RUN)Bram"));
    // The second tap comes while the first request is unanswered and must not send another.
    for (int i = 0; i < 2; ++i)
        touch(node(rows[1], "m_btn"));
    ASSERT_THAT(server.sent("mydragon.action.select"), SizeIs(1)) << "one raid, however often it is tapped";
    EXPECT_EQ(server.sent("mydragon.action.select")[0]["uid"], "luna");
    reply("mydragon.action.select", R"({"ret": false})");
    EXPECT_TRUE(findIn<DragonActionView>(scene())) << "another one can be tried";
}

TEST_F(DragonWheel, AsksBeforeASpinUntilThePlayerHasAgreedToBeAskedNoMore)
{
    UserDefaults::shared()->setBool(DragonTurntableView::dontAsk, false);
    const auto spins = [this] { return server.sent("mydragon.action.random").size(); };
    const struct
    {
        int freeSpins;
        bool agrees;
        // The text asks about free spins in the first case and about gold in the others, with 1 or
        // 20 as its number.
        const char* question;
    } cases[] = {{1, true, "180041"}, {0, false, "180042"}, {0, true, "180042"}};
    // The box is ticked in each round, but it counts only with consent: the second round declines
    // and the third is still asked. Agreeing to the free spin does not silence the question about
    // gold either.
    for (const auto& [freeSpins, agrees, question] : cases)
    {
        wheel()->m_restFreeTime = freeSpins;
        const size_t before = spins();
        touch(button());
        pass(500ms);
        auto* dialog = findIn<UseGoldConfirmDialog>(scene());
        ASSERT_TRUE(dialog) << question;
        EXPECT_EQ(text(dialog, "m_tips1"), localText(question, {freeSpins ? "1" : "20"}));
        touch(node(dialog, "m_selectTouchNode"));
        picture("UseGoldConfirmDialog");
        if (agrees)
            touch(node(dialog, "m_okBtn"));
        else
            touch({320, 100});
        pass(500ms);
        EXPECT_FALSE(findIn<UseGoldConfirmDialog>(scene()));
        // The bool adds 1 for consent and 0 for a touch outside the dialog.
        EXPECT_EQ(spins(), before + agrees);
        // Drops the unanswered spin, since the button stays disabled while one is under way.
        giveUp();
    }
    // After consent to the gold question neither kind of spin asks any more.
    for (const int freeSpins : {0, 1})
    {
        wheel()->m_restFreeTime = freeSpins;
        const size_t before = spins();
        touch(button());
        EXPECT_EQ(spins(), before + 1) << freeSpins;
        giveUp();
    }
}
