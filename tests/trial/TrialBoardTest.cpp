/*
 * Plays the trial game through its panels, from the offer and the rune board to the chest and the
 * list of rewards. One test goes from start to reward with a server that answers by itself; the
 * others feed records and configuration straight into ActivityController, press buttons and script
 * the replies they need. On the board the path is to open the panel, link runes with a finger,
 * read the blood that would be left, attack, and let a reply or a failure arrive.
 */
#include "Ext/Everyday.h"
#include "controller/PopupViewController.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/ItemId.h"

#include "controller/ActivityController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/node/Scene.h"
#include "model/GlobalData.h"
#include "scene/cropscene/SpeBuildBtnsView.h"
#include "tests/events/OpenCity.h"
#include "view/popup/DailyActive/Training1View.h"
#include "view/popup/DailyActive/Training2View.h"
#include "view/popup/DailyActive/TrainingCell.h"
#include "view/popup/DailyActive/TrainingConfirmView.h"
#include "view/popup/DailyActive/TrainingRwdView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/ChestUseView.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
constexpr auto strike = 1s; // of a normal chain, until the request has left

/** With a finger on the board's cells, which count from 1. */
template <class Fixture>
class Linking : public Fixture
{
protected:
    static ActivityController* trial() { return ActivityController::getInstance(); }
    // Id 1 is the first cell that the search finds. The empty point, taken relative to the anchor,
    // gives the anchor's place in the world.
    Point cell(int id) const { return findAll<TrainingCell>(board).at(id - 1)->convertToWorldSpaceAR({}); }
    // Lands on the first id and then slides over all of them, the first included, so the list must
    // not be empty.
    void link(const std::vector<int>& ids)
    {
        // The base class depends on the template parameter, so its members are found only through
        // this->.
        this->land({cell(ids.front())});
        for (const int id : ids)
            this->slide({cell(id)}, 50ms);
        this->lift();
        this->frame();
    }

    // Null until a test has opened the panel; cell() and link() search in it.
    Training2View* board = nullptr;
};

/** The second monster, with 100 of its blood; the test plays the server. */
class TrialBoard : public Linking<Game>
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->playerInfo.gold = 20;
        // Midnight is an hour away, near enough for a test to wait for it.
        GlobalData::shared()->nextDayTime = serverTime() + 3600;
        trial()->parseActConfig(serverData(R"({"k4": "10;20;30", "k8": 5, "k11": 3, "k12": "1;2;3"})"));
        trial()->parseActConfig2(serverData(R"({"k8": "50", "k9": "20", "k10": "20"})"));
        stands(R"("freeAtk": 2, "monster": "137602", "blood": 100, "maxBlood": 200,
            "screen": "0|0|1|2|0|1|1|2|2|2|1|0|0|1|2|0")");
    }
    // Members that are left out keep what an earlier record gave them, so a test can change
    // freeAtk alone and still face the same monster.
    static void stands(const std::string& members)
    {
        trial()->parseTrialInfo(serverData("{" + members + "}"));
    }
    std::string blood() { return text(board, "m_bloodLabel"); }
    bool canAttack() { return isEnabled(board, "m_atkBtn"); }
    void attack()
    {
        link({1, 2});
        press(board, "onClickAtkBtn");
        pass(strike);
    }
};

class TrialOfTheLocalServer : public Linking<OpenCity>
{
};
} // namespace

TEST_F(TrialOfTheLocalServer, LinkedRunesFellAMonsterAndItsChestIsThePlayers)
{
    const auto chests = [] { return ToolController::getInstance()->getToolInfoById(209183).getCNT(); };
    city()->onShowSpeBtnsView(0, 0, SpeBuild::tavern); // the building itself opens the daily tasks
    pass(1s);
    tap(UIComponent::getInstance()->getSpeBuildBtnView(), "m_btn1");
    picture("Training1View");
    tap(top<Training1View>(), "m_OKBtn");
    picture("TrainingConfirmView");
    tap(top<TrainingConfirmView>(), "m_leftBtn");
    pass(1s);
    picture("Training1View-countdown");
    pass(3s);
    board = top<Training2View>();
    ASSERT_TRUE(board);
    picture("Training2View");
    link({4, 8});
    picture("Training2View-chain");
    tap(board, "m_atkBtn", 200ms);
    picture("Training2View-strike");
    pass(2s);
    ASSERT_EQ(trial()->getMyTrialState(), ActivityController::trialChest);
    picture("Training2View-chest");

    touch(spritesShownIn(board, "BaozhangBox_1.png").at(0));
    pass(1s);
    ASSERT_TRUE(top<ChestUseView>());
    picture("Training2View-reward");
    // A touch in the corner closes the chest's window; below it the board shows the next monster
    // at full blood.
    touch({20, 20});
    pass(1s);
    EXPECT_EQ(chests(), 1);
    EXPECT_EQ(top<Training2View>(), board);
    EXPECT_EQ(text(board, "m_bloodLabel"), "90/90");
    logInAgain();
    EXPECT_EQ(trial()->getMyTrialState(), ActivityController::trialFighting);
}

TEST_F(TrialBoard, TheChainFollowsTheFingerFromNeighbourToNeighbour)
{
    // A rune of kind 0 takes 10, of kind 1 20 and of kind 2 30. Thus 3, 7, 6, 11 and back to 6
    // leaves a chain of three runes of kind 1, which take 60 of the 100 blood. In the fifth row 4
    // is skipped, while 15 touches 10 at a corner, so 9, 10 and 15 take 90.
    const struct
    {
        std::vector<int> finger;
        const char* blood;
    } cases[] = {
        {{1}, "90/200"},
        {{1, 2, 5}, "70/200"},
        {{3, 7, 6, 11, 6}, "40/200"},  // back over the last one
        {{3, 7, 11, 14, 3}, "80/200"}, // back to the first one
        {{9, 10, 4, 15}, "10/200"},    // too far away, then on from the last one
        {{10, 9, 14, 15}, "40/200"},   // not a neighbour of the last one
        {{4, 8, 3, 7}, "40/200"},      // of another kind
    };
    board = openPanel<Training2View>();
    for (const auto& each : cases)
    {
        // Clears the chain of the row before, so that the rows don't depend on each other.
        touch(node(board, "m_parNode"));
        EXPECT_EQ(blood(), "100/200") << "a touch beside the runes ends the chain";
        link(each.finger);
        EXPECT_EQ(blood(), each.blood) << testing::PrintToString(each.finger);
    }
}

TEST_F(TrialBoard, AnAttackThatFailsFreesTheBoard)
{
    board = openPanel<Training2View>();
    attack();
    EXPECT_FALSE(canAttack());
    EXPECT_THAT(spritesShownIn(board, "ActTrialsAtkNormal_11.png"), IsEmpty()) << "the blade has struck";
    // The first attack gets no reply at all, the second an error; both must unlock the button and
    // drop the chain.
    giveUp();
    EXPECT_TRUE(canAttack());
    EXPECT_EQ(blood(), "100/200");

    attack();
    server.replies("trial.atk", R"({"errorCode": "E100000"})");
    pass(100ms);
    PopupViewController::getInstance()->removeLastPopupView();
    EXPECT_TRUE(canAttack());
    EXPECT_EQ(blood(), "100/200") << "no harm was done";
    attack();
    EXPECT_EQ(server.sent("trial.atk").size(), 3u);
    EXPECT_EQ(server.sent("trial.atk").back()["ids"], "1|2");
}

TEST_F(TrialBoard, WhoHasLeftTheBoardIsOfferedNoAttacks)
{
    board = openPanel<Training2View>();
    attack();
    closeAll();
    // The reply says that no attacks are left, which on an open board brings up the offer to buy
    // more.
    server.replies("trial.atk", R"({"trialField": {"blood": 80, "freeAtk": 0}})");
    pass(1s);
    EXPECT_FALSE(findIn<TrainingConfirmView>(scene()));
}

TEST_F(TrialBoard, BoughtStrengthCountsAtOnceAndIsPaidWithTheAttack)
{
    board = openPanel<Training2View>();
    link({1, 2});
    press(board, "onClickBufBtn");
    // Two runes of 10 take 20, and the bought strength triples that to 60, already before the
    // attack.
    EXPECT_EQ(blood(), "40/200");
    press(board, "onClickAtkBtn");
    pass(2600ms);
    ASSERT_EQ(server.sent("trial.atk").size(), 1u);
    EXPECT_EQ(server.sent("trial.atk")[0]["gold"], "true");
    server.replies("trial.atk", R"({"gold": 0, "trialField": {"blood": 40, "freeAtk": 0}})");
    pass(1s);
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 0);
    EXPECT_TRUE(findIn<TrainingConfirmView>(scene())) << "out of attacks";
    picture("TrainingConfirmView-attacks");
}

TEST_F(TrialBoard, ATrialIsPaidInTheWayThatThePlayerChooses)
{
    ToolInfo& tickets = ToolController::getInstance()->getToolInfoById(ItemId::trialTicket);
    // A trial costs 50 gold by the k8 of SetUp, so 50 is enough and 49 sends nothing. In the last
    // row the ticket is used though a free trial is there, because the button decides.
    const struct
    {
        const char* name;
        const char* record;
        int gold;
        int tickets;
        const char* button;
        const char* sent; // the type
    } cases[] = {
        {"free", R"("freeTrial": 1)", 0, 0, "onClickLeftBtn", "0"},
        {"just enough gold", R"("freeTrial": 0)", 50, 0, "onClickLeftBtn", "2"},
        {"too little gold", R"("freeTrial": 0)", 49, 0, "onClickLeftBtn", nullptr},
        {"ticket", R"("freeTrial": 1)", 0, 1, "onClickRightBtn", "1"},
    };
    for (const auto& each : cases)
    {
        stands(each.record);
        GlobalData::shared()->playerInfo.gold = each.gold;
        tickets.setCNT(each.tickets);
        // The server keeps the requests of the earlier rows, so the difference is what counts.
        const size_t before = server.sent("trial.start").size();
        press(open<TrainingConfirmView>(TrainingConfirmView::newTrial), each.button);
        frame();
        EXPECT_EQ(server.sent("trial.start").size() - before, each.sent ? 1u : 0u) << each.name;
        if (each.sent)
            EXPECT_EQ(server.sent("trial.start").back()["type"], each.sent) << each.name;
        EXPECT_EQ(isWaiting(), each.sent != nullptr) << each.name;
        GameController::getInstance()->removeWaitInterface();
        closeAll();
    }
}

TEST_F(TrialBoard, AnOfferKeepsItsPriceAtMidnightAndTheNextOneIsFree)
{
    stands(R"("freeTrial": 0)");
    GlobalData::shared()->playerInfo.gold = 50;
    auto* offer = open<TrainingConfirmView>(TrainingConfirmView::newTrial);
    wait(1h);
    pass(2s);
    // The offer from before midnight still charges gold, type 2; the one opened at the end of the
    // first round is free, type 0.
    for (const char* type : {"2", "0"})
    {
        press(offer, "onClickLeftBtn");
        frame();
        EXPECT_EQ(server.sent("trial.start").back()["type"], type);
        GameController::getInstance()->removeWaitInterface();
        offer = open<TrainingConfirmView>(TrainingConfirmView::newTrial);
    }
}

TEST_F(TrialBoard, AnOfferThatHasBecomeDearerIsMadeAnew)
{
    GlobalData::shared()->playerInfo.gold = 200;
    for (const auto kind : {TrainingConfirmView::newTrial, TrainingConfirmView::moreAttacks})
    {
        // The first round leaves k9 at 30, so the old price is set again for the second.
        trial()->parseActConfig2(serverData(R"({"k8": "50", "k9": "20"})"));
        stands(R"("freeTrial": 1, "freeAtk": 0)");
        auto* offer = open<TrainingConfirmView>(kind);
        trial()->parseActConfig2(serverData(R"({"k9": "30"})"));
        stands(R"("freeTrial": 0)"); // as renewed log-in data tell it
        press(offer, "onClickLeftBtn");
        pass(1s);
        const bool isTrial = kind == TrainingConfirmView::newTrial;
        const char* command = isTrial ? "trial.start" : "trial.buy";
        // The first press sends nothing, as the cost went from free to 50 or from 20 to 30; it
        // brings a new offer, and a second press accepts that.
        EXPECT_THAT(server.sent(command), IsEmpty());
        offer = top<TrainingConfirmView>();
        EXPECT_EQ(text(offer, "m_leftNumLabel"), isTrial ? "50" : "30");
        press(offer, "onClickLeftBtn");
        frame();
        EXPECT_EQ(server.sent(command).size(), 1u);
        GameController::getInstance()->removeWaitInterface();
    }
}

TEST_F(TrialBoard, WhoGivesUpMayStartAnew)
{
    stands(R"("freeAtk": 0)");
    board = openPanel<Training2View>();
    // With no attacks left the board opens this question by itself, and its right button gives up.
    auto* question = findIn<TrainingConfirmView>(scene());
    ASSERT_TRUE(question);
    press(question, "onClickRightBtn");
    pass(500ms);
    EXPECT_EQ(trial()->getMyTrialState(), ActivityController::trialGivenUp);
    ASSERT_TRUE(findIn<Training1View>(scene()));
    press(findIn<Training1View>(scene()), "onOKClick");
    EXPECT_TRUE(findIn<TrainingConfirmView>(scene()));
}

TEST_F(TrialBoard, TheRewardsAreCountedByTiers)
{
    // The counts add up to the monsters beaten before the one that stands: 137605 is the fifth,
    // and 1, 2 and 1 make four.
    const struct
    {
        const char* monster; // the one that stands
        std::vector<std::string> counts;
    } cases[] = {{"137602", {"×1"}}, {"137603", {"×1", "×1"}}, {"137605", {"×1", "×2", "×1"}}};
    for (const auto& each : cases)
    {
        stands(json(R"("freeAtk": 0, "monster": ?)", each.monster));
        std::vector<std::string> counts;
        for (TrainingRwdCell* row : findDownwards<TrainingRwdCell>(open<TrainingRwdView>()))
            counts.emplace_back(text(row, "m_numLabel"));
        EXPECT_EQ(counts, each.counts);
    }
}
