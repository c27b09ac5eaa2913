/*
 * Checks the hospital panel, from choosing the wounded to paying, healing and closing. Cases on
 * Hospital have a small fixed army and script the answers themselves with reply(); those on
 * HospitalPlay play against a server that keeps its own state and can hold an answer back or let
 * an attack happen. The choice lives in the toHeal count of the shared wounded records, which the
 * rows, the tick and the buttons of the panel all work on. Sending an order clears that choice,
 * and a refusal or a lost answer does not bring it back.
 */
#include "kit/Figure.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "kit/WithArmy.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "controller/LocalController.h"
#include "engine/control/EditBox.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/army/BuildingHospitalCell.h"
#include "view/popup/army/BuildingHospitalPopUpView.h"
#include "view/popup/army/HealthingView.h"
#include "view/popup/dialogs/ConfirmCoinView.h"
#include "view/popup/dialogs/ConfirmDialogView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::IsEmpty;

namespace
{
constexpr int hospital = 411000031;

/** Healing all takes 550 food and 60 wood. */
class Hospital : public WithArmy
{
protected:
    void SetUp() override
    {
        WithArmy::SetUp();
        // The factors turn missing time and resources into gold. At 0.1 for a unit of food, the
        // 130 missing in the cases below cost 13.
        global()->goldTimeFactors = {{"k1", 60}, {"k2", 50}};
        global()->goldResourceFactors[0] = {{"k1", 1000000}};
        global()->goldResourceFactors[1] = {{"k1", 1}, {"k2", 1}, {"k3", 0}};
        global()->goldResourceFactors[3] = {{"k1", 0.1f}, {"k2", 0.1f}};
    }
    // Food is what the cases vary; the 1000 wood is more than the 60 that healing everybody takes.
    Node* openWith(int food)
    {
        global()->resourceInfo.food = food;
        global()->resourceInfo.wood = 1000;
        FunBuildInfo& building = build(hospital, 500);
        building.name = "41100001";
        return openPanel<BuildingHospitalPopUpView>(building);
    }
    bool canHeal(Node* view) { return isEnabled(view, "m_healthBtn"); }
    void beginHealing(int seconds)
    {
        QueueController::getInstance()->addQueueInfo(serverData(job(QueueInfo::healing, 107000, seconds)), 0);
    }
    Node* openProgress()
    {
        build(hospital, 500).name = "41100001";
        return openPanel<HealthingView>(hospital);
    }
};

using HospitalPlay = Player;
} // namespace

TEST_F(Hospital, ARowChoosesExactlyWhatIsTypedSteppedOrDragged)
{
    wounded("107000").dead = 37;
    Node* row = findDownwards<BuildingHospitalCell>(openWith(9000)).at(0);
    // A reference to the live record, so the checks below see each change at once.
    const int& chosen = wounded("107000").toHeal;
    // Whatever is typed ends between 0 and the 37 wounded, and what is not a number counts as 0.
    const std::pair<const char*, int> typed[] = {{"3", 3},  {"", 0},    {"999999999999", 37},
                                                 {"-5", 0}, {"38", 37}, {"many", 0}};
    for (const auto& [input, count] : typed)
    {
        touch(findIn<EditBox>(row));
        EditBox::inputChanged(input);
        EXPECT_EQ(chosen, count) << input;
        // While he types, the field keeps his text although the count is already limited; the
        // corrected number is written when he ends.
        EXPECT_EQ(findIn<EditBox>(row)->getText(), input);
        EditBox::inputEnded(input, false);
        EXPECT_EQ(chosen, count) << input;
        EXPECT_EQ(findIn<EditBox>(row)->getText(), std::to_string(count));
    }
    // The count is 0 here and must not fall below it, or the first press on the plus would not
    // give 1.
    press(row, "onSubClick");
    // The 38th press goes beyond the wounded and has to stay at 37.
    for (int presses = 1; presses <= 38; ++presses)
    {
        press(row, "onAddClick");
        ASSERT_EQ(chosen, std::min(presses, 37));
    }
    const Point middle = middleOf(findIn<CCSliderBar>(row));
    drag(middle + Point(120, 0), middle);
    // Half of 37 is 18.5, and the fraction is dropped.
    EXPECT_EQ(chosen, 18);

    closeAll();
    // Closing the panel drops the choice for both kinds.
    EXPECT_EQ(chosen + wounded("107101").toHeal, 0);
}

TEST_F(Hospital, TheTickFollowsOnlyItsOwnButton)
{
    Node* view = openWith(9000);
    const Node* tick = node(view, "m_yesSprite");
    // The food is enough for all, so opening the panel chose all 50, though the tick stays hidden
    // until its button is touched.
    EXPECT_EQ(wounded("107000").toHeal + wounded("107101").toHeal, 50);
    EXPECT_FALSE(tick->isVisible()) << "they were chosen by themselves";
    touch(node(view, "m_selectBtn"));
    EXPECT_TRUE(tick->isVisible());
    EXPECT_EQ(wounded("107000").toHeal + wounded("107101").toHeal, 50);
    press(findDownwards<BuildingHospitalCell>(view).at(0), "onSubClick");
    // Taking one soldier out in a row does not remove the tick; the next touch on the button does,
    // and it clears the whole choice.
    EXPECT_TRUE(tick->isVisible());
    touch(node(view, "m_selectBtn"));
    EXPECT_FALSE(tick->isVisible());
    EXPECT_FALSE(canHeal(view));
}

TEST_F(Hospital, GoldMakesUpForWhatIsMissingAndARefusalLosesNobody)
{
    build(400000000, 0).level = 10; // a small city is sent to collect instead
    Node* view = openWith(420);
    // 420 food heal the 20 of 107101 first, and what is left is enough for 4 of 107000.
    EXPECT_EQ(wounded("107101").toHeal, 20) << "the best come first";
    EXPECT_EQ(wounded("107000").toHeal, 4);

    touch(node(view, "m_selectBtn"));
    // Choosing all needs 550 against 420 in stock, so the number turns red and the dialog names
    // the missing 130.
    EXPECT_EQ(text(view, "m_foodText"), "550");
    EXPECT_EQ(node<CCLabelQJ>(view, "m_foodText")->getColor(), Color3B(255, 0, 0));
    touch(node(view, "m_healthBtn"));
    // Nothing may be sent until the player agrees to buy the rest.
    EXPECT_THAT(server.sent("hospital.cure"), IsEmpty());
    auto* dialog = findIn<ConfirmDialogView>(scene());
    ASSERT_TRUE(dialog);
    EXPECT_THAT(textsShownIn(dialog), Contains("130"));
    touch(node(dialog, "m_btnOk"));
    const Received sent = server.sent("hospital.cure").at(0);
    EXPECT_EQ(sent["107000"] + "," + sent["107101"] + "," + sent["isBuyRes"], "30,20,1");
    EXPECT_FALSE(canHeal(view));
    EXPECT_FALSE(isWaiting());

    reply("hospital.cure", R"({"errorCode": "102152"})");
    EXPECT_TRUE(view->isRunning());
    // The wounded are back in full, 50 waiting and none in treatment, but nobody is chosen.
    EXPECT_EQ(army()->getTotalDead(), 50);
    EXPECT_EQ(army()->getTotalTreat(), 0);
    EXPECT_EQ(wounded("107000").toHeal + wounded("107101").toHeal, 0);
    EXPECT_FALSE(canHeal(view)) << "before he chooses again";
}

TEST_F(Hospital, WithoutGoldTheChoiceStaysAndAfterALostOrderThePlayerChoosesAgain)
{
    build(400000000, 0).level = 10;
    Node* view = openWith(420);
    touch(node(view, "m_selectBtn"));
    const auto buy = [&]
    {
        tap(view, "m_healthBtn");
        tap(top<ConfirmDialogView>(), "m_btnOk");
    };
    // One less than the 13 gold that the missing food costs.
    global()->playerInfo.gold = 12;
    buy();
    EXPECT_THAT(server.sent("hospital.cure"), IsEmpty());
    // Nothing was sent, so the choice has to survive for the second attempt.
    EXPECT_EQ(wounded("107000").toHeal, 30);
    top<ConfirmCoinView>()->closeSelf();
    pass(1s);
    global()->playerInfo.gold = 13;
    buy();
    EXPECT_EQ(server.sent("hospital.cure").at(0)["isBuyRes"], "1");
    EXPECT_EQ(wounded("107000").toHeal, 0);
    giveUp();
    EXPECT_EQ(wounded("107000").toHeal, 0);
    EXPECT_FALSE(canHeal(view));
    // The tick is still on from before the order: the first press takes it off, and the second
    // chooses everybody again.
    press(view, "onSelectClick");
    press(view, "onSelectClick");
    EXPECT_TRUE(canHeal(view));
}

TEST_F(Hospital, TheSameWoundedAreOrderedOnce)
{
    global()->playerInfo.gold = 100000;
    Node* view = openWith(9000);
    press(view, "onInstantClick");
    press(view, "onSelectClick");
    EXPECT_TRUE(canHeal(view));
    // The first order has no answer yet and covers the same wounded. Choosing them again makes the
    // button active, but the press must not send a second order.
    press(view, "onInstantClick");
    EXPECT_EQ(server.sent("hospital.cd").size(), 1u);
}

TEST_F(Hospital, OnlyWhatTheCastleHasOpenedHasABar)
{
    FunBuildController* city = FunBuildController::getInstance();
    // Iron opens exactly at the castle's level of 10 and is shown; stone opens at 15 and stays
    // hidden.
    city->m_ironOpenLv = 10;
    city->m_stoneOpenLv = 15;
    build(400000000, 0).level = 10;
    soldiers("107000").stone = 50;
    Node* view = openWith(9000);
    EXPECT_TRUE(node(view, "m_ironNode")->isVisible());
    EXPECT_FALSE(node(view, "m_stoneNode")->isVisible()) << "though healing takes some";
}

TEST_F(Hospital, HealingAtOnceNeedsTheGoldAndAFreeQueue)
{
    global()->crossKingdomFight = true;
    Node* view = openWith(0);
    EXPECT_EQ(wounded("107000").toHeal, 30) << "abroad it takes no resources";
    EXPECT_FALSE(node(view, "m_needNode")->isVisible());
    const int price = figureIn(text(view, "m_goldText"));
    // The times of both kinds are added before they are turned into gold, so the price is for the
    // sum.
    EXPECT_EQ(price, CCCommonUtils::getGoldByTime(army()->getTreatTime(30, wounded("107000")) +
                                                  army()->getTreatTime(20, wounded("107101"))));

    // One gold short must send nothing; the exact price is enough.
    global()->playerInfo.gold = price - 1;
    press(view, "onInstantClick");
    EXPECT_THAT(server.sent("hospital.cd"), IsEmpty());
    closeAll();

    global()->playerInfo.gold = price;
    press(openWith(0), "onInstantClick");
    EXPECT_EQ(server.sent("hospital.cd").at(0)["107101"], "20");
    reply("hospital.cd", "{}");
    EXPECT_EQ(popups(), 0);

    // With the queue taken by another healing the order ends in a dialog, and no request goes out.
    beginHealing(600);
    press(openWith(0), "onHealthClick");
    EXPECT_THAT(takeDialog(), Contains(localText("102152")));
    EXPECT_THAT(server.sent("hospital.cure"), IsEmpty());
}

TEST_F(Hospital, ATouchBesideAQuestionHealsNobody)
{
    build(400000000, 0).level = 10;
    global()->playerInfo.gold = 100000;
    Node* view = openWith(9000);
    for (const char* button : {"m_instantBtn", "m_healthBtn", "m_selectBtn"})
    {
        // The question lies over the panel, so a touch on a button beneath it must not get
        // through.
        const CCSafeObject<YesNoDialog> question = YesNoDialog::show("Sure?");
        touch(node(view, button));
        question->closeSelf();
    }
    EXPECT_THAT(server.sent("hospital.cd"), IsEmpty());
    EXPECT_THAT(server.sent("hospital.cure"), IsEmpty());
    // The same touch without a question does send, which shows that the buttons were working all
    // along.
    touch(node(view, "m_healthBtn"));
    EXPECT_EQ(server.sent("hospital.cure").size(), 1u);
}

TEST_F(Hospital, WithoutWoundedThereIsNothingToChoose)
{
    wounded("107000").dead = wounded("107101").dead = 0;
    Node* view = openWith(9000);
    touch(node(view, "m_selectBtn"));
    EXPECT_THAT(textsShownIn(view), Contains(localText("102284")));
    EXPECT_FALSE(node(view, "m_yesSprite")->isVisible());
    EXPECT_FALSE(canHeal(view));

    push("hospital.receive", R"({"hospital": [{"id": 107000, "dead": 5}]})");
    touch(node(view, "m_selectBtn"));
    // The five arrived while the panel was open, and selecting does not reach them until it is
    // opened anew.
    EXPECT_FALSE(canHeal(view)) << "it waits for the popup to be opened again";
    closeAll();
    EXPECT_TRUE(canHeal(openWith(9000)));
}

TEST_F(Hospital, TheProgressClosesWithItsCountAndPaysForNoJobThatIsOver)
{
    beginHealing(4);
    Node* view = openProgress();
    pass(1s);
    // One of four seconds is over: three remain, and the bar stands at a quarter.
    EXPECT_EQ(text(view, "m_timeLabel"), "00:00:03");
    EXPECT_FLOAT_EQ(node(view, "m_timeBar")->getScaleX(), 0.25f);
    pass(3s);
    EXPECT_EQ(popups(), 0);

    beginHealing(600);
    view = openProgress();
    QueueInfo& queue = global()->queueMap.at(qidOf("hospital"));
    // Empties the queue behind the open panel. The button must then ask for no speed-up and close
    // the panel instead.
    queue.takeJob(QueueInfo());
    touch(node(view, "m_instantBtn"));
    EXPECT_THAT(server.sent("queue.ccd"), IsEmpty());
    EXPECT_EQ(popups(), 0);
}

TEST_F(HospitalPlay, TheWoundedComeHomeByTouch)
{
    const ArmyInfo& riders = GlobalData::shared()->armyMap.at("107100");
    tapPlace(hospital);
    tap(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn3");
    Node* view = top<BuildingHospitalPopUpView>();
    ASSERT_TRUE(view);
    picture("HospitalInTheCity");
    tap(view, "m_healthBtn");
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(ArmyController::getInstance()->getTotalTreat(), 114);
    // Those in treatment are not yet at home, so the count stays at 240 until the healing ends;
    // then 18 riders are added.
    EXPECT_EQ(riders.free, 240);

    wait(120s);
    view = openPanel<HealthingView>(hospital);
    picture("HealingInTheCity");
    const int gold = GlobalData::shared()->playerInfo.gold;
    tap(view, "m_instantBtn");
    pass(2s);
    EXPECT_EQ(riders.free, 240 + 18);
    EXPECT_LT(GlobalData::shared()->playerInfo.gold, gold);

    // Counted before the new log-in, whose data come from the server: equal numbers mean that
    // client and server agree on the costs.
    const Belongings counted = belongings();
    logInAgain();
    for (const char* name : {"gold", "wood", "wounded 107000"})
        EXPECT_EQ(belongings().at(name), counted.at(name)) << name;
    // Looked up again, because the log-in brings the records anew.
    EXPECT_EQ(GlobalData::shared()->armyMap.at("107100").free, 240 + 18);
}

TEST_F(HospitalPlay, AHealingWhoseAnswerWasLostIsNotSoldAgainAfterTheNextData)
{
    Node* view = openPanel<BuildingHospitalPopUpView>(record(hospital));
    pass(1s);
    // The order reaches the server but its answer is held back, so the client gives up while the
    // server may go on with the healing.
    server.holds("hospital.cure");
    tap(view, "m_healthBtn");
    giveUp();
    EXPECT_EQ(top(), view);
    server.releases("hospital.cure"); // too late for the game to listen
    LogInData::shared()->renew();
    // The renewed data bring the 114 in treatment that the lost answer would have told of.
    await([] { return ArmyController::getInstance()->getTotalTreat() == 114; });
    pass(1s);
    EXPECT_THAT(textsShownIn(view), Contains("Nobody is waiting to be healed."));
    EXPECT_FALSE(isEnabled(view, "m_instantBtn")) << "for gold";
}

TEST_F(HospitalPlay, WhoseDemolitionHasBegunTakesNobodyIn)
{
    // Begins with an empty hospital, so that anyone counted at the end must come from the attack.
    Server::changesPlayer(R"({"hospital": []})");
    logInAgain();
    FunBuildController::getInstance()->startDestroyBuild(hospital);
    pass(1s);
    ASSERT_EQ(record(hospital).state, FunBuildInfo::demolishing);
    const int soldiers = ArmyController::getInstance()->getTotalArmy();
    Server::happens("attack", R"({"seconds": 10, "power": 900000})");
    wait(11s);
    pass(2s);
    // The attack has to cost soldiers, or the zero below would say nothing about the hospital.
    EXPECT_LT(ArmyController::getInstance()->getTotalArmy(), soldiers);
    EXPECT_EQ(ArmyController::getInstance()->getTotalDead(), 0) << "nobody could heal them";
}

TEST_F(HospitalPlay, AnOpenHospitalShowsTheNewlyWounded)
{
    Node* view = openPanel<BuildingHospitalPopUpView>(record(hospital));
    pass(1s);
    const int before = ArmyController::getInstance()->getTotalDead();
    Server::happens("attack", R"({"seconds": 10, "power": 900000})");
    wait(11s);
    pass(2s);
    const int wounded = ArmyController::getInstance()->getTotalDead();
    EXPECT_GT(wounded, before);
    // Found at position 0, so the text begins with the new count.
    EXPECT_EQ(text(view, "m_troopText").find("Wounded: " + std::to_string(wounded) + "/"), 0u);
}

TEST_F(HospitalPlay, WhoIsChosenStaysSoWhenDataAreRenewed)
{
    Node* view = openPanel<BuildingHospitalPopUpView>(record(hospital));
    pass(1s);
    // One less than the proposal, so a panel that chose afresh after the renewal would show a
    // different text.
    press(findDownwards<BuildingHospitalCell>(view).at(0), "onSubClick");
    const auto chosen = [view] { return textsShownIn(findDownwards<BuildingHospitalCell>(view).at(0)); };
    const auto before = chosen();
    LogInData::shared()->renew();
    pass(3s);
    EXPECT_EQ(chosen(), before);

    const Point middle = middleOf(findIn<CCSliderBar>(view));
    // The finger stays down while both events arrive. If they rebuilt the rows, the slide would no
    // longer reach the bar, and the text would not become "0".
    land({middle});
    post(LogInData::renewed);
    post(ArmyController::armyNumChange);
    slide({middle - Point(300, 0)});
    lift();
    EXPECT_EQ(findIn<EditBox>(view)->getText(), "0") << "the row stays under the finger";
}

TEST_F(HospitalPlay, ALateAnswerClosesAlsoAPanelThatWasOpenedAnew)
{
    Node* view = openPanel<BuildingHospitalPopUpView>(record(hospital));
    pass(1s);
    server.holds("hospital.cure");
    tap(view, "m_healthBtn");
    // The panel that sent the order is gone before its answer is released; the answer must close
    // the new one, which still offers the same wounded.
    closeAll(1s);
    openPanel<BuildingHospitalPopUpView>(record(hospital));
    server.releases("hospital.cure");
    await([] { return ArmyController::getInstance()->getTotalTreat() == 114; });
    EXPECT_EQ(popups(), 0);
}

TEST_F(HospitalPlay, InTheWarHealingTakesWhatTheButtonSays)
{
    Server::changesPlayer(R"({"user": {"crossFightSrcServerId": 1}})");
    // Must be set before the log-in, which reads it.
    NetController::shared()->setZone("VRH5001"); // else he is taken home
    logInAgain();
    const GlobalData* global = GlobalData::shared();
    const int gold = global->playerInfo.gold;
    const int food = global->resourceInfo.food;
    Node* view = openPanel<BuildingHospitalPopUpView>(record(hospital));
    pass(1s);
    // The price is read from the button before it is tapped and compared with the gold that is
    // really taken; food must stay untouched.
    const int price = figureIn(text(view, "m_goldText"));
    EXPECT_GT(price, 0);
    tap(view, "m_instantBtn");
    pass(2s);
    EXPECT_EQ(ArmyController::getInstance()->getTotalDead(), 0);
    EXPECT_EQ(gold - global->playerInfo.gold, price);
    EXPECT_EQ(global->resourceInfo.food, food);
}
