/*
 * Renews the log-in data while panels are open and checks that what they show, offer and ask stays
 * right though an answer was lost. The main test runs a table of cases: a panel is opened, an
 * order is carried out behind the game's back, the data are renewed, and the texts must equal
 * those of the same panel opened afresh. Other tests hold back, release or lose single answers, to
 * see that an order under way keeps its waiting state and that what has gone is no longer offered.
 */
#include "Ext/Everyday.h"
#include "Net/LogInData.h"
#include "Net/command/CommodityCommands.h"
#include "controller/ActivityController.h"
#include "controller/ArmyController.h"
#include "controller/CommodityController.h"
#include "controller/GeneralManager.h"
#include "controller/MailController.h"
#include "controller/SceneController.h"
#include "engine/control/EditBox.h"
#include "engine/files/UserDefaults.h"
#include "kit/Ask.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/ArmyInfo.h"
#include "model/GeneralInfo.h"
#include "model/MailType.h"
#include "model/ToolInfo.h"
#include "view/popup/DailyActive/NewPlayerQianDaoView.h"
#include "view/popup/DailyActive/Training1View.h"
#include "view/popup/DailyActive/Training2View.h"
#include "view/popup/DailyActive/TrainingCell.h"
#include "view/popup/Lottery/LotteryAct2Cell.h"
#include "view/popup/Lottery/LotteryAct2View.h"
#include "view/popup/alliance/AllToolNumSelectView.h"
#include "view/popup/alliance/AllianceChangeFunCell.h"
#include "view/popup/alliance/AllianceShopView.h"
#include "view/popup/alliance/AllianceSignView.h"
#include "view/popup/alliance/AllianceTerritoryView.h"
#include "view/popup/alliance/UpdateAllianceInfoView.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/army/SoldierInfoView.h"
#include "view/popup/city/SacrificePopUpView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/equipment/EquipInfoView.h"
#include "view/popup/equipment/EquipNewUseView.h"
#include "view/popup/equipment/EquipmentBagView.h"
#include "view/popup/equipment/EquipmentCreateView.h"
#include "view/popup/equipment/MateCreateView.h"
#include "view/popup/events/ActivityBeginView.h"
#include "view/popup/events/ActivityExcNewView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/UseEneryToolsPopView.h"
#include "view/popup/items/UseResToolView.h"
#include "view/popup/items/UseToolView.h"
#include "view/popup/kingdom/ManagerKingdomView.h"
#include "view/popup/lord/GeneralSkillListPopUpView.h"
#include "view/popup/lord/GeneralSkillUpdatePopUpView.h"
#include "view/popup/mail/MailSystemListPopUp.h"
#include "view/popup/monsters/HuntMonsterView.h"
#include "view/popup/offers/MonthCardView.h"
#include "view/popup/research/SciencePopupView.h"
#include "view/popup/research/ScienceView.h"
#include "view/popup/store/CommodityView.h"
#include "view/popup/store/MerchantView.h"
#include "view/popup/store/StoreView.h"
#include "view/popup/world/TreasureMapView.h"
#include "view/popup/world/WorldTaskPopView.h"

#include <gmock/gmock.h>

#include <functional>
#include <regex>

using testing::HasSubstr;
using testing::Not;

namespace
{
constexpr int academy = 403000003;
constexpr int stable = 424000010;

/** A panel is open while the log-in data come once more, after a lost line or a lost reply. */
class OpenPanels : public Player
{
protected:
    // The three seconds give the data time to arrive and the open panels time to follow; the tests
    // look at them right after this call.
    void renew()
    {
        LogInData::shared()->renew();
        pass(3s);
    }
    /** The server carries an order out, and nobody hears of it. */
    static void order(const std::string& key, const std::string& params)
    {
        // A refused order changes nothing on the server, and the test would go on to compare two
        // equal states. The failure is therefore reported here, under the order's key.
        EXPECT_THAT(askServer(key, params), Not(HasSubstr("errorCode"))) << key;
    }

    // One row of the main test. The functions run in the order before, show, missed, show, with a
    // renewal after before and another after missed. As show runs twice, it must be able to build
    // the panel from nothing each time.
    struct Case
    {
        const char* name;
        std::function<Node*()> show;
        std::function<void()> missed;
        std::function<void()> before = [] {};
    };
    std::vector<Case> cases();
    /** But for the time, which goes on. */
    static std::string textsOf(Node* view)
    {
        // Both 4:05 and 12:04:05 become TIME, the last group being optional. The texts compared
        // are read seconds apart, so a running countdown would otherwise spoil the equality, or
        // pass for the change that the lost order should bring.
        return std::regex_replace(shownTexts(view), std::regex(R"(\d+:\d\d(:\d\d)?)"), "TIME");
    }
};

std::vector<OpenPanels::Case> OpenPanels::cases()
{
    // Makes the function that buys one piece of the given item. The number is captured by value,
    // because the function is called long after buys has returned.
    const auto buys = [](int item)
    { return [=] { order("item.buy", json(R"({"num": 1, "itemId": ?})", item)); }; };
    // A row is of use only if its lost order alters a text that the panel shows; the main test
    // fails when the texts before and after are the same.
    return {
        {"an item for one purpose",
         [this] { return openPanel<UseToolView>("change.nickName", ValueDict::create(), ""); }, buys(200021)},
        {"items of resources", [this] { return openPanel<UseResToolView>(UseResToolView::wood, "", ""); },
         buys(200302)},
        {"the bag", [this] { return openPanel<StoreView>(StoreView::bagIfFilled, StoreView::speedUps); },
         buys(200201)},
        {"reports", [this] { return openPanel<MailSystemListPopUp>(MailFolder::reports); },
         [] { order("mail.delete", R"({"uids": "battle"})"); }},
        {"an announcement with rewards",
         [this]
         {
             // The letter has to be fetched before it can be opened, and each step needs its
             // second. The panel is then picked up as the topmost one.
             MailController::getInstance()->readMailFromServer("letter-update|", "16|");
             pass(1s);
             MailController::getInstance()->openMailReadPop("letter-update");
             pass(1s);
             return top();
         },
         [] { order("mail.reward", R"({"uid": "letter-update", "type": 16})"); }},
        {"a month's card", [this] { return openPanel<MonthCardView>(); },
         [] { order("pay", R"({"orderId": "o1", "itemId": "9005"})"); }},
        {"the forge", [this] { return openPanel<EquipmentCreateView>(1001015); },
         [] {
             order("equipment.create",
                   R"({"uuid": "", "itemId": 1001015, "tools": [201012, 201032], "gold": 1})");
         }},
        {"materials", [this] { return openPanel<EquipmentBagView>(false); },
         [] { order("material.create", R"({"material": 201070})"); }},
        {"pieces that are put together",
         [this] { return openPanel<MateCreateView>(1003010, MateCreateView::ofPieces, 4, 1); },
         [] { order("material.create", R"({"equips": "e11,e12,e13,e14"})"); }},
        {"the wishing well", [this] { return openPanel<SacrificePopUpView>(); },
         [] { order("user.pray", R"({"resource": 0, "gold": 0})"); }},
        {"a site", [this] { return openPanel<EquipNewUseView>(0, 0); },
         [] { order("equip.takeOff", R"({"uuid": "e1"})"); }},
        {"research", [this] { return openPanel<ScienceView>(academy, 229994); },
         [] { order("science.directly", R"({"itemId": 730000})"); }},
        {"one research", [this] { return openPanel<SciencePopupView>(730000); },
         [] { order("science.directly", R"({"itemId": 730000})"); }},
        {"soldiers who can be dismissed",
         [this]
         {
             openPanel<ProductionSoldiersView_New>(stable); // it has their pictures
             // The barracks page stays open beneath; only this upper panel is returned and
             // compared.
             return openPanel<SoldierInfoView>(ArmyController::findSoldiers("107101"), stable);
         },
         [] { order("army.fire", R"({"id": "107101", "num": 5})"); }},
        {"talents",
         [this]
         { return openPanel<GeneralSkillListPopUpView>(GeneralManager::getLord(), "50000", "423000", ""); },
         [] { order("skill.clear", R"({"gUid": "g1", "itemUUid": "item-200040"})"); }},
        {"a talent",
         [this]
         {
             // Lord and talent are looked up at each call instead of being kept, so the second
             // opening takes what the renewed data hold.
             GeneralInfo* lord = GeneralManager::getLord();
             return open<GeneralSkillUpdatePopUpView>(lord->findSkill("600100"), lord);
         },
         [] { order("skill.level.up", R"({"genUid": "g1", "abilityId": "50000", "skillId": "600100"})"); }},
        {"a newcomer's first week", [this] { return openPanel<NewPlayerQianDaoView>(); },
         [] { order("fresh.signIn", "{}"); }},
        {"a trial", [this] { return openPanel<Training1View>(); },
         [] { order("trial.start", R"({"type": 0})"); }},
        {"its board", [this] { return openPanel<Training2View>(); },
         [] { order("trial.atk", R"({"ids": "1|5", "gold": 0})"); }},
        {"dealt cards", [this] { return openPanel<LotteryAct2View>(); },
         [] { order("lottery.start", R"({"type": 2, "position": 3})"); },
         []
         {
             // This runs before the first renewal, which then carries the diamonds and the cards
             // from the server into the game. The panel is thus opened on a round already begun,
             // and the lost order turns one more card.
             UserDefaults::shared()->setInt(LotteryAct2Cell::guideStep, 6);
             Server::changesPlayer(
                 R"({"resource": {"diamond": 900}, "lottery": {"type": 2, "rewards": "201:1:4",
                 "lotteryInfo": "201:1|0:5000|200201:2|202:1|3:5000|200301:3|5:30|200:1|200202:1"}})");
         }},
        {"the market of an event",
         [this] { return open<ActivityExcNewView>(ActivityController::getInstance()->getActObj("57004")); },
         [] { order("act.ex.flush", R"({"actId": "57004"})"); }},
        {"the price of another tag",
         [this] { return openPanel<UpdateAllianceInfoView>(AllianceChangeFunCell::tag); },
         [] { order("al.attr", R"({"abbr": "ELM"})"); },
         [] { Server::changesPlayer(R"({"alliance": {"rank": 5}})"); }},
    };
}
} // namespace

// Two demands belong together here. The open panel must end up like a fresh one, and its texts
// must have changed on the way; without the second, an order with no visible effect would pass
// even if the panel never followed the data.
TEST_F(OpenPanels, ShowWhatTheyWouldIfTheyWereOpenedNow)
{
    for (const Case& panel : cases())
    {
        SCOPED_TRACE(panel.name);
        panel.before();
        renew();
        CCSafeObject<Node> open = panel.show();
        pass(2s);
        const std::string before = textsOf(open);
        panel.missed();
        renew();
        // Read before the panel is closed, since the variable is then given the newly opened one.
        const std::string after = textsOf(open);
        picture(std::string("renewed ") + panel.name);
        closeAll();
        open = panel.show();
        pass(2s);
        EXPECT_EQ(after, textsOf(open));
        EXPECT_NE(before, after);
        closeAll();
    }
}

// The counterpart of the test above: a renewal after which nothing is missing must not make open
// panels repeat their questions, or each short break of the line would set off a burst of them.
TEST_F(OpenPanels, AskForNothingWhileNoOrderOfTheirsWasLost)
{
    const struct
    {
        const char* question;
        std::function<void()> open;
    } panels[] = {
        {"al.shop.show", [this] { openPanel<AllianceShopView>(0, 1); }},
        {"territory.check", [this] { openPanel<AllianceTerritoryView>(0U, false); }},
        {"alliance.tile.info.get", [this] { openPanel<AllianceSignView>(AllianceSignCell::territoryTax); }},
        {"kingdom.officers", [this] { openPanel<ManagerKingdomView>(); }},
        {"hot.item.v2.get", [this] { openPanel<MerchantView>(); }},
        {"world_task.ls", [this] { openPanel<WorldTaskPopView>(); }},
        {"mysterious.get.info", [] {}}, // his stall and the port lie in the city
        {"al.kraken.open.panel", [] {}},
    };
    for (const auto& [question, open] : panels)
    {
        open();
        pass(2s);
        const size_t asked = server.sent(question).size();
        // Had the question never been asked, the equal counts below would say nothing. It also
        // covers the two rows that open no panel.
        EXPECT_GT(asked, 0U) << question;
        renew();
        EXPECT_EQ(server.sent(question).size(), asked) << question;
        closeAll();
    }
}

TEST_F(OpenPanels, ThePanelOfAPieceGoesWithIt)
{
    open<EquipInfoView>("e11");
    // The piece still exists at this first renewal, and the panel has to outlast it. Only then
    // does its closing below prove that the loss of the piece was the cause.
    renew();
    ASSERT_EQ(popups(), 1);
    order("equipment.break", R"({"uuid": "e11"})");
    renew();
    EXPECT_EQ(popups(), 0);
}

/** They may have marched already, by an order whose answer was lost. */
TEST_F(OpenPanels, WhoHasLeftIsNotOfferedForAnotherMarch)
{
    constexpr const char* gone = "107301";
    auto* troops =
        openPanel<BattleView>(0U, 1U, 0U, 1.F, 5000, MarchMethodType::rally, 0, "", WorldCityType::city);
    // The name is taken while the soldiers are still there, as it is needed after they are gone.
    const std::string name = ArmyController::findSoldiers(gone)->getName();
    // It has to be on the page at first, or its absence later would prove nothing.
    ASSERT_THAT(shownTexts(troops), HasSubstr(name));
    order("army.fire", R"({"id": "107301", "num": 12})");
    renew();
    EXPECT_THAT(shownTexts(troops), Not(HasSubstr(name)));
}

/** The same order must not be offered again while it is under way. */
TEST_F(OpenPanels, AnOrderThatIsUnderWayGoesOnAndIsNotOfferedAgain)
{
    // This changes the server's side alone; the game learns of it with the renewal.
    Server::changesPlayer(R"({"resource": {"silver": 1000000}, "world": {"stamina": 1}})");
    renew();
    auto* forge = openPanel<EquipmentCreateView>(1001015);
    ASSERT_TRUE(isEnabled(forge, "m_equipCrtBtn"));
    // The answer is kept back until it is released, so the renewal below falls between the order
    // and its answer.
    Server::holds("equipment.create");
    tap(forge, "m_equipCrtBtn");
    ASSERT_FALSE(isEnabled(forge, "m_equipCrtBtn"));
    renew();
    // The renewal makes the panel look at the data again. If it judged the button by them alone,
    // it could offer the piece a second time while the first is being made.
    EXPECT_FALSE(isEnabled(forge, "m_equipCrtBtn"));
    Server::releases("equipment.create");
    pass(2s);
    // The late answer still reaches the panel, which goes on to show the bar: the renewal has not
    // cut the order off.
    EXPECT_TRUE(node(forge, "m_barNode")->isVisible());
    closeAll();

    Server::changesPlayer(R"({"items": [{"itemId": 200380, "count": 9, "uuid": "sip"}]})");
    renew();
    auto* items = open<UseEneryToolsPopView>();
    // Moves the number away from the one the panel opens with; otherwise a renewal that set it
    // back would go unnoticed.
    press(items, "onSubClick");
    const std::string chosen = findIn<EditBox>(items)->getText();
    renew();
    EXPECT_EQ(findIn<EditBox>(items)->getText(), chosen);
    Server::holds("item.use");
    tap(items, "m_useBtn");
    ASSERT_TRUE(isWaiting());
    renew();
    // The renewal has brought its own answer, but the one to the item's use is still out, so the
    // waiting must not end yet.
    EXPECT_TRUE(isWaiting());
    Server::releases("item.use");
    pass(8s);
    EXPECT_FALSE(isWaiting());
    closeAll();

    // The third round is an order given from a panel on top of the shop, with the same demand: the
    // waiting outlasts the renewal and ends with the answer.
    openPanel<AllianceShopView>(0, 1);
    pass(1s);
    Server::holds("al.shop.buy.usr");
    tap(open<AllToolNumSelectView>(200201), "m_useBtn");
    ASSERT_TRUE(isWaiting());
    renew();
    EXPECT_TRUE(isWaiting());
    Server::releases("al.shop.buy.usr");
    pass(8s);
    EXPECT_FALSE(isWaiting());
}

TEST_F(OpenPanels, AChainOnTheTrialsBoardStays)
{
    // The trial is begun on the server first and reaches the game by the renewal, so the board
    // opens with a trial to play.
    order("trial.start", R"({"type": 0})");
    renew();
    auto* board = openPanel<Training2View>();
    // The board itself is asked for two neighbours that may be joined, so the test doesn't depend
    // on how the pieces lie.
    const std::vector<int> pair = board->getTwoLegalNeighbor();
    ASSERT_EQ(pair.size(), 2U);
    const auto cells = findAll<TrainingCell>(board);
    // The board counts its places from 1 and the list of cells from 0: a pair of 1 and 5 means the
    // cells 0 and 4.
    land({cells.at(pair[0] - 1)->convertToWorldSpaceAR({})});
    slide({cells.at(pair[1] - 1)->convertToWorldSpaceAR({})});
    lift();
    // The chain must stand before the renewal, or there would be nothing for it to keep.
    ASSERT_TRUE(board->isIdsValid());
    renew();
    EXPECT_TRUE(board->isIdsValid());
}

/** The question for his maps was carried out, but not answered. */
TEST_F(OpenPanels, ATreasureMapThatWasWaitedForIsThere)
{
    constexpr int map = 200044;
    Server::changesPlayer(R"({"items": [{"itemId": 200044, "count": 1, "uuid": "map"}]})");
    renew();
    // The panel's own question is left hanging, while the same question is carried out beside it.
    // The held answer is then lost and the game gives up waiting. No renewal is called for in this
    // test: the game has to find its way to the map by itself.
    Server::holds("treasuremap.get");
    auto* maps = open<TreasureMapView>(3, map);
    order("treasuremap.get", R"({"itemid": 200044})");
    Server::loses("treasuremap.get");
    giveUp();
    pass(5s);
    EXPECT_TRUE(isEnabled(maps, "m_btnPoint"));
}

TEST_F(OpenPanels, TheScoreEventAsksAgainWhenItsFirstQuestionWasLost)
{
    Server::holds("score.info");
    Node* event = openPanel<ActivityBeginView>();
    Server::loses("score.info");
    // Held a second time, so that a question asked anew after giving up stays unanswered too. That
    // is the moment at which the player must not be kept waiting.
    Server::holds("score.info");
    giveUp();
    pass(5s);
    EXPECT_FALSE(isWaiting()) << "who has waited in vain isn't kept again";
    Server::releases("score.info");
    // With the answers flowing again, it is this renewal that has to fill the page which was left
    // empty.
    renew();
    pass(1s);
    EXPECT_THAT(shownTexts(event), HasSubstr("Slay a monster"));
}

/** The data that come meanwhile know nothing of the trade, and the offer is gone with them. */
TEST_F(OpenPanels, ATradeTakesItsGoodsThoughTheDataWereRenewedMeanwhile)
{
    constexpr int token = 200201;
    ActivityController* events = ActivityController::getInstance();
    open<ActivityExcNewView>(events->getActObj("57004"));
    pass(1s);
    // Counted before the trade is ordered, as the check at the end expects exactly two fewer.
    const int tokens = toolOf(token).getCNT();
    Server::holds("act.ex.reward");
    events->startAct6Exchange("57004", 1);
    closeAll();
    renew();
    // Makes sure that the offer really is gone when the answer comes. The goods to be taken must
    // then be known from somewhere other than this list.
    ASSERT_TRUE(events->m_exchangeLevels.empty());
    Server::releases("act.ex.reward");
    pass(1s);
    EXPECT_EQ(toolOf(token).getCNT(), tokens - 2);
}

/** He has been sent away, and nobody has heard it: his goods aren't offered any more. */
TEST_F(OpenPanels, AMerchantWhoHasGoneSellsNothing)
{
    (new CommodityGetCommand(CommodityController::stallTapped))->sendAndRelease();
    pass(1s);
    ASSERT_TRUE(top<CommodityView>());
    order("mysterious.banish", R"({"type": 0})");
    // The order above went straight to the server, past the game's own sending, so its loss has to
    // be noted by hand.
    LogInData::shared()->noteLost("mysterious.banish"); // with the line
    renew();
    auto* news = top<YesNoDialog>();
    ASSERT_TRUE(news);
    EXPECT_THAT(shownTexts(news), HasSubstr("merchant"));
    press(news, "keyPressedBtnOk");
    pass(1s);
    // Agreeing closes both the news and the stall beneath it.
    EXPECT_EQ(popups(), 0);
}

TEST_F(OpenPanels, TheNextMonsterMayBeHuntedOnceTheLadderIsTurned)
{
    auto* hunt = openPanel<HuntMonsterView>();
    press(hunt, "onBtnRight");
    pass(1s);
    // The second monster can be seen but not hunted yet, which gives the later check its meaning.
    EXPECT_FALSE(isEnabled(hunt, "m_goto"));
    Server::changesPlayer(R"({"lord": {"pveLevel": 2}})");
    renew();
    // Turns away and back to the same monster, so that its button is set anew from the renewed
    // level.
    for (const char* way : {"onBtnLeft", "onBtnRight"})
    {
        press(hunt, way);
        pass(1s);
    }
    EXPECT_TRUE(isEnabled(hunt, "m_goto"));
}

TEST_F(OpenPanels, TheDisplayShowsThePlayerAsHeIsNow)
{
    UIComponent* hud = UIComponent::getInstance();
    Server::changesPlayer(R"({"vip": {"score": 100000}, "world": {"stamina": 1}})");
    // The server has changed already but the game has not heard of it, so these are still the old
    // values.
    const std::string vip = shownTexts(node(hud, "m_vipText"));
    const float stamina = node(hud, "m_stamineBar")->getScaleX();
    renew();
    EXPECT_NE(shownTexts(node(hud, "m_vipText")), vip);
    // The bar's width follows the stamina, and with 1 left it has to be shorter than before.
    EXPECT_LT(node(hud, "m_stamineBar")->getScaleX(), stamina);
}

/** The renewed data begin its phases anew. */
TEST_F(OpenPanels, TheQuestInPhasesStaysInTheCityUntilAPhaseBegins)
{
    Server::changesPlayer(R"({"building": [{"itemId": 400000, "pos": 0, "level": 1, "uuid": "400000-0"}]})");
    logInAgain();
    // Looked up only after the new log-in, since a node found earlier could belong to the previous
    // display.
    Node* icon = node(UIComponent::getInstance(), "m_panicBuyingNode");
    renew();
    EXPECT_TRUE(icon->isVisible());
    SceneController::getInstance()->gotoScene(SceneController::sceneWorld);
    pass(5s);
    // Going out into the world hides the icon. The renewal there has to bring it back without any
    // change of scene, and the way home must not hide it again.
    EXPECT_FALSE(icon->isVisible());
    renew();
    EXPECT_TRUE(icon->isVisible());
    SceneController::getInstance()->gotoScene(SceneController::sceneCity);
    pass(5s);
    EXPECT_TRUE(icon->isVisible());
}
