/*
 * Plays through the offer popups as a player would: a test puts packs into the shared game data,
 * opens a view, taps its nodes, lets time pass and then looks at texts, gold or sent requests.
 * Tests on the OffersInCity fixture leave the answers to the local server, while those on Offers
 * mostly write the server's replies and pushes themselves. Packs, player, month cards and the
 * pay-back event live in shared objects, so what one step writes there the next view reads. The
 * order of opening, touching and passing time therefore decides what a check sees.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/LuaController.h"
#include "controller/PopupViewController.h"
#include "controller/RepayController.h"
#include "controller/SceneController.h"
#include "engine/base/Clock.h"
#include "engine/draw/NineSprite.h"
#include "engine/files/JsonItem.h"
#include "engine/node/Scene.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/MonthCardInfo.h"
#include "offers/GoldStore.h"
#include "view/popup/alliance/AllianceInviteView.h"
#include "view/popup/alliance/AllianceUserCell.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/offers/ActivityBox.h"
#include "view/popup/offers/FreeListView.h"
#include "view/popup/offers/GoldExchangeFirstPayCell.h"
#include "view/popup/offers/GoldExchangeSaleView.h"
#include "view/popup/offers/GoldExchangeView.h"
#include "view/popup/offers/MonthCardRow.h"
#include "view/popup/offers/MonthCardView.h"
#include "view/popup/offers/PanicBuying.h"
#include "view/popup/offers/PanicBuyingView.h"
#include "view/popup/offers/RandPackBox.h"
#include "view/popup/offers/RandPackView.h"
#include "view/popup/offers/RechargeACTVCell.h"
#include "view/popup/offers/RechargePopupView.h"
#include "view/popup/offers/RepayCell.h"
#include "view/popup/offers/RepayIcon.h"
#include "view/popup/offers/RepayView.h"
#include "view/popup/offers/VipActiveView.h"
#include "view/popup/offers/VipUtil.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

namespace
{
GlobalData* global()
{
    return GlobalData::shared();
}

using OffersInCity = Player;

// Runs the renderer's pause and resume callbacks back to back through the Java bridge, with no
// time passing in between. Tests call it while a popup is open or about to open, to see that the
// interruption ends it.
void leaveForAMoment()
{
    for (const char* step : {"nativeOnPause", "nativeOnResume"})
        JavaBridge::run({"org/glintbox/lib/GlintboxRenderer", step, "()V"});
}

// Adds month cards to the store fixture. Tests on it decide themselves which packs exist and,
// through reply and push, what the server says and when.
class Offers : public GoldStore
{
protected:
    // Month cards and pay-back data are held by shared objects and not by the fixture, so they are
    // cleared here, before the base class takes its own part down.
    void TearDown() override
    {
        global()->monthCards.clear();
        RepayController::purgeData();
        GoldStore::TearDown();
    }
    // Puts a pack of type 5 into the store and a month card under the same id beside it, because
    // buying the card needs its pack. The reference points into the monthCards map and is good
    // until TearDown clears it. Since emplace keeps an existing entry, a second call with the same
    // id would change the three fields below but not the count or the reward.
    static MonthCardInfo& hasCard(const char* id, bool isBought, int times = 0)
    {
        has(id, "5", "4.99");
        MonthCardInfo& card =
            global()
                ->monthCards
                .emplace(id, serverData(R"({"count": 30, "reward": [{"type": 5, "value": 100},
                    {"type": 7, "value": {"id": 200201, "num": 5}}, {"type": 0, "value": 7}]})"))
                .first->second;
        card.itemId = id;
        card.buy = isBought;
        card.times = times;
        return card;
    }
};
} // namespace

// Goes from the display to three offers in turn, closing each popup before the next tap so that
// top can only find the one just opened. The last of them is also bought.
TEST_F(OffersInCity, TheDisplayLeadsToEachOffer)
{
    UIComponent* display = UIComponent::getInstance();
    picture("display-with-offers");
    tap(display, "m_rechargeNode");
    EXPECT_TRUE(top<RechargeACTVCell>());
    closeAll();
    tap(display, "m_repayNode");
    EXPECT_TRUE(top<RepayView>());
    closeAll(1s);
    tap(display, "m_randPackNode");
    auto* gift = top<RandPackView>();
    ASSERT_TRUE(gift);
    // The page asks the server for a gift when it opens, so time must pass before there is an
    // amount to read.
    pass(2s);
    // Gold and the drawn amount are both read before the tap: the purchase changes the first and
    // uses up the gift that holds the second.
    const int gold = global()->playerInfo.gold;
    const int drawn = GoldExchangeController::getInstance()->m_sendGold;
    tap(gift, "m_costBtn");
    pass(2s);
    // Without this check the two comparisons below would also hold for a gift of 0 gold that was
    // never bought.
    EXPECT_GT(drawn, 0);
    EXPECT_EQ(global()->playerInfo.gold, gold + drawn);
    EXPECT_EQ(RepayController::getInstance()->getNewPayPoint(), drawn) << "of the pay-back event";
    picture("random-gift-bought");
}

// Follows a gift from the sale page to the choice of a friend, a question, the purchase, a
// confirmation and back to the choice. The second part checks who may still receive the pack, the
// third what an interruption does to the opening of the picker.
TEST_F(OffersInCity, AFriendGetsAPackOnceAndTheNextReceiverIsChosen)
{
    // The pack must be one that can be given away before the page is opened, as the test goes on
    // through its give button.
    GoldExchangeController::findPack("9003")->canSendMail = true;
    open<RechargeACTVCell>(12);
    tap(findIn<GoldExchangeSaleView>(scene()), "m_btnGivePackage");
    auto* picker = top<AllianceInviteView>();
    ASSERT_TRUE(picker);
    touch(node(findDownwards<AllianceUserCell>(picker).at(0), "m_clickNode1"));
    ASSERT_TRUE(top<YesNoDialog>());
    sayYes();
    pass(2s);
    // This is a second dialog: the first asked whether to give the pack, this one tells that it is
    // under way, and saying yes to it brings the picker back.
    ASSERT_TRUE(top<YesNoDialog>());
    EXPECT_THAT(shownTexts(top()), HasSubstr("on its way"));
    EXPECT_THAT(server.sent("mail.send"), SizeIs(1));
    picture("gift-given");
    sayYes();
    EXPECT_TRUE(top<AllianceInviteView>());

    const std::string purchase = asked("callBuyGold").back();
    // The receiver is what follows the last bar of the purchase text. From product|9003|42 it
    // would cut out 42; a purchase for oneself ends with the bar and would leave an empty text.
    const std::string receiver = purchase.substr(purchase.rfind('|') + 1);
    const JsonRoot known = JsonItem::parse(Server::player());
    const JsonItem* gift = JsonItem::getItem(JsonItem::getItem(known, "exchange_gift"), 0);
    // The record on the server has to name the same receiver. It is an assertion because the
    // refusal after the next log-in would prove nothing without it.
    ASSERT_EQ(JsonItem::getText(gift, "receiverId"), receiver);
    // A new log-in makes the client rely on what the server tells it about past gifts instead of
    // what it remembers from this session.
    logInAgain();
    // The same pack is refused for the friend who had it and still allowed for somebody else, so
    // the limit belongs to the pair of pack and receiver.
    EXPECT_FALSE(LuaController::getInstance()->canSendExchange("9003", receiver, "Ann", 3, false));
    EXPECT_TRUE(LuaController::getInstance()->canSendExchange("9003", "1", "Ann", 3, false));

    LuaController::getInstance()->toSelectUser("9003", true, 2);
    // The pause comes before any time has passed since the request, so the picker is still on its
    // way. It must not turn up afterwards; the same call without a pause opens it below.
    leaveForAMoment();
    pass(1s);
    EXPECT_EQ(popups(), 0);
    LuaController::getInstance()->toSelectUser("9003", true, 2);
    pass(1s);
    PopupViewController::getInstance()->goBackPopupView();
    EXPECT_TRUE(top<GoldExchangeView>());
}

// Hands a finished payment answer straight to payParseData, so no store is involved. The gift
// answer carries a reward, and the popups have to come one after another: the message, the list of
// the reward, and after its button the choice of the next receiver.
TEST_F(OffersInCity, AlsoAGiftWithARewardLeadsToTheNextReceiver)
{
    meansToDiffer(); // the server hasn't sold it
    CCCommonUtils::payParseData(serverData(R"({"status": 0, "itemId": 9003, "payTotal": 500, "gold": 1500,
        "exchangegift": 1, "reward": [{"type": 7, "value": {"id": 200201, "num": 1, "count": 5}}]})"));
    pass(1s);
    picture("gift-with-reward");
    sayYes();
    pass(1s);
    picture("what-the-gift-brought");
    tap(top<FreeListView>(), "m_okBtn");
    pass(1s);
    picture("next-receiver");
    EXPECT_TRUE(top<AllianceInviteView>());
}

// Checks that a reminder which is due but hidden behind the greeting is not used up when the
// player logs out.
TEST_F(OffersInCity, ALogOutDuringTheGreetingKeepsTheReminderOfVipTime)
{
    meansToDiffer(); // of the VIP time
    constexpr int greeting = 14;
    global()->playerInfo.vipEndTime = worldTime() + 10;
    // The first call comes while VIP time still runs for 10 seconds, so that its end can be
    // noticed later. Only then is the end moved into the past.
    VipUtil::showVIPActiveView();
    global()->playerInfo.vipEndTime = worldTime() - 1;
    Clock::pass(20);
    open<RechargeACTVCell>(greeting);
    logInAgain();
    closeAll();
    // The log-in has brought the player's data again, so the end has to be put into the past once
    // more before the reminder is asked for.
    global()->playerInfo.vipEndTime = worldTime() - 1;
    EXPECT_TRUE(VipUtil::showVIPActiveView());
}

// The month card

TEST_F(OffersInCity, AMonthCardIsBoughtAndItsFirstRewardTaken)
{
    // Both later sums count from this value: 300 gold come with the purchase, and the first reward
    // adds 100, which makes 400.
    const int gold = global()->playerInfo.gold;
    openPanel<MonthCardView>();
    picture("month-card-for-sale");
    tap(findIn<MonthCardBuyNode>(scene()), "m_btnBuy");
    pass(2s);
    // The thanks may or may not be on top. The cast gives null for another popup, and the step is
    // then skipped.
    if (auto* thanks = dynamic_cast<YesNoDialog*>(top()))
        tap(thanks, "m_btnOk");
    closeAll();
    EXPECT_EQ(global()->playerInfo.gold, gold + 300);

    // The panel is opened anew, as the card has changed from a row with a buy button to one with a
    // reward button.
    openPanel<MonthCardView>();
    auto* row = findIn<MonthCardRewardNode>(scene());
    ASSERT_TRUE(row);
    tap(row, "m_btnReward");
    picture("month-card-claimed");
    EXPECT_EQ(global()->playerInfo.gold, gold + 400);
    EXPECT_THAT(shownTexts(row), HasSubstr("Claimed"));
}

// Two cards are bought and one is for sale, so the view starts with two reward rows and one buy
// row. Replies are written by hand to hold a claim open, refuse it or grant it.
TEST_F(Offers, AMonthCardsRewardIsTakenOnceADay)
{
    MonthCardInfo& first = hasCard("1", true);
    MonthCardInfo& second = hasCard("2", true);
    hasCard("3", false);
    // The day ends in 50 seconds, which the wait of 51 seconds below just passes.
    global()->nextDayTime = serverTime() + 50;
    auto* view = openPanel<MonthCardView>();
    const auto rows = findDownwards<MonthCardRewardNode>(view);
    ASSERT_THAT(rows, SizeIs(2));
    // The row shows the sum over the card's 30 days: 30 times 100 is x3000, and 30 times 5 is
    // x150.
    EXPECT_THAT(shownTexts(rows[0]), HasSubstr("x3000|x150"));

    press(rows[0], "onClickReward");
    // The second press falls while the first claim is unanswered and must not send another
    // request.
    press(rows[0], "onClickReward");
    ASSERT_THAT(server.sent("mCard.reward"), SizeIs(1));
    // A refusal opens a popup, which is removed, and must end the waiting. The loop below claims
    // on the same row again, so the button has to work after it.
    reply("mCard.reward", R"({"errorCode": "E100000"})");
    PopupViewController::getInstance()->removeLastPopupView();
    EXPECT_FALSE(isWaiting());
    for (MonthCardRewardNode* row : rows)
    {
        press(row, "onClickReward");
        reply("mCard.reward", R"({"reward": []})");
        EXPECT_FALSE(isEnabled(row, "m_btnReward"));
    }
    wait(51s);
    pass(1s);
    for (MonthCardRewardNode* row : rows)
        EXPECT_TRUE(isEnabled(row, "m_btnReward")) << "the day ends for every card";

    // After its last reward it is for sale again.
    first.times = 29;
    // With 29 of 30 rewards taken, this claim is the last. The card joins card 3 among those for
    // sale, which makes two buy rows, while the second card keeps its daily reward.
    press(rows[0], "onClickReward");
    reply("mCard.reward", R"({"reward": []})");
    EXPECT_THAT(findAll<MonthCardBuyNode>(view), SizeIs(2));
    EXPECT_TRUE(second.canReward());

    // The row that hears of the purchase is replaced meanwhile, and the store has dropped another card.
    global()->goldExchangeItems.erase("3");
    first.buyCard();
    post("pay_return", "1");
    EXPECT_THAT(findAll<MonthCardBuyNode>(view), SizeIs(1));
    // The remaining row belongs to card 3, whose pack is gone from the store. Neither button may
    // fail on that, and no purchase may be asked for.
    press(findIn<MonthCardBuyNode>(view), "onClickBuy");
    press(findIn<MonthCardBuyNode>(view), "onClickTip");
    EXPECT_THAT(asked("callBuyGold"), IsEmpty());
}

// The flash sale

TEST_F(OffersInCity, AFlashPackIsBoughtAndOneLessIsLeft)
{
    const int gold = global()->playerInfo.gold;
    auto* sale = open<PanicBuyingView>();
    // The count is read after opening, since the view asks the server for the sale when it opens.
    const int left = global()->limitGiftCount;
    EXPECT_GT(global()->limitGiftRestTime, serverTime());
    tap(sale, "m_costBtn");
    pass(2s);
    EXPECT_EQ(global()->playerInfo.gold, gold + 1500);
    EXPECT_EQ(global()->limitGiftCount, left - 1);
}

// Goes through the stock, the item names, the end of the packs and the button for ten. A pack
// takes part while its end lies ahead, or without limit if the end is 0.
TEST_F(Offers, TheFlashSaleSellsWhatIsLeft)
{
    has("1", "6", "1.99", 1).end = worldTime() - 1; // over
    // The items are divided by bars, each with its id and number. The touch on child 1 further
    // down therefore meets the second entry, 3;1000, which is named Food.
    has("2", "6", "4.99", 1).item = "200203;5|3;1000|200302;1";
    has("3", "6", "5.99", 1);
    has("4", "6", "39.99", 1);
    auto* view = open<PanicBuyingView>();
    EXPECT_THAT(server.sent("limitgift.get"), SizeIs(1));
    EXPECT_THAT(shownTexts(view), HasSubstr("US $4.99"));
    EXPECT_THAT(shownTexts(view), HasSubstr("US $39.99"));
    picture("flash-sale");
    // Each row holds the number left, whether one can be bought, whether ten can be bought, and
    // the text. The limit lies between 10 and 9: with 9 left the single purchase stays open but
    // ten are too many.
    for (const auto& [left, one, ten, shown] : {std::tuple(10, true, true, "Only 10 left"),
                                                {9, true, false, "Only 9 left"},
                                                {0, false, false, "Sold out"}})
    {
        push("push.limitgift", json(R"({"cur_limitbuy_gift_num": ?})", left));
        EXPECT_EQ(std::tuple(isEnabled(view, "m_costBtn"), isEnabled(view, "m_cost10Btn")),
                  std::tuple(one, ten));
        EXPECT_EQ(text(view, "m_limitNumLabel"), shown);
    }
    // The last round left the sale sold out, so stock is pushed again before a purchase is tried.
    push("push.limitgift", R"({"cur_limitbuy_gift_num": 10})");
    sellsOnce(view);

    touch(node(view, "m_touchNodeLayer")->getChildren()[1]);
    EXPECT_EQ(text(view, "m_nameLabel"), "Food");
    pass(4s);
    EXPECT_FALSE(node(view, "m_nameLayer")->isVisible());

    auto* icon = PanicBuying::create();
    Node* place = Node::create();
    place->addChild(icon);
    scene()->addChild(place);
    // By now the packs have run out. The icon hides the node it sits in, the open view closes
    // itself, and create returns null for both from here on.
    pass(std::chrono::seconds(soon));
    EXPECT_FALSE(place->isVisible());
    EXPECT_EQ(popups(), 0);
    EXPECT_FALSE(PanicBuyingView::create());
    EXPECT_FALSE(PanicBuying::create());

    // A lone pack takes the place of the single purchase whatever its price, so the button for ten
    // stays hidden. With pack 5 beside it the button appears.
    has("4", "6", "39.99", 1);
    EXPECT_FALSE(node(open<PanicBuyingView>(), "m_cost10Btn")->isVisible());
    closeAll();

    GoldExchangeItem& ten = has("5", "6", "39.99", 1);
    ten.end = 0;
    view = open<PanicBuyingView>();
    pass(1s);
    EXPECT_TRUE(node(view, "m_cost10Btn")->isVisible()) << "it has no end";
    // The end is changed while the view is open: 2 seconds are left and 3 pass. The button for ten
    // goes, but the popup stays because pack 4 is still sold.
    ten.end = worldTime() + 2;
    pass(3s);
    EXPECT_FALSE(node(view, "m_cost10Btn")->isVisible()) << "its offer is over";
    EXPECT_EQ(popups(), 1);
}

// The offer that fills the screen, and its box on the display

TEST_F(Offers, TheMostImportantOfferIsShown)
{
    constexpr int display = 13;
    constexpr int growth = 20;
    EXPECT_FALSE(RechargeACTVCell::create(display));
    EXPECT_FALSE(ActivityBox::create(0));
    // None of these six may fill the screen. Among them are one with priority 0, one already
    // bought, one with the look close, one whose end is exactly now, and two of other types.
    has("1", "3", "1.99", 0);
    has("2", "3", "2.99", 9).bought = true;
    has("3", "3", "3.99", 9, "close");
    has("4", "3", "4.99", 9).end = worldTime();
    has("5", "1", "5.99", 9, "hide");
    has("6", "5", "6.99", 9);
    EXPECT_FALSE(RechargeACTVCell::create(display));
    has("7", "3", "7.99", 5);
    has("8", "3", "8.99", 5);
    // Packs 7 and 8 have the same priority 5, and the first of them is shown. Pack 9 then wins
    // with 6 and brings the cell of its own look.
    EXPECT_THAT(shownTexts(open<RechargeACTVCell>(display)), HasSubstr("US $7.99"));
    closeAll();
    has("9", "3", "9.99", 6, "new_recharge");
    EXPECT_TRUE(findIn<GoldExchangeFirstPayCell>(open<RechargeACTVCell>(display)));
    closeAll();

    // Packs 7 to 9 are still there, but this kind takes a pack with the rapid_growth look, so
    // there is nothing to show until pack A exists.
    EXPECT_FALSE(RechargeACTVCell::create(growth));
    GoldExchangeItem& pack = has("A", "3", "10.99", 1, "rapid_growth");
    pack.end = 0;
    auto* offer = open<RechargeACTVCell>(growth);
    EXPECT_THAT(shownTexts(offer), HasSubstr("US $10.99"));
    // The pack vanishes while its offer is open, and the press must then ask for no purchase. The
    // reference pack is dead from here on.
    global()->goldExchangeItems.clear();
    press(offer, "onClickCostBtn");
    pass(2s);
    EXPECT_THAT(asked("callBuyGold"), IsEmpty());
}

TEST_F(Offers, TheGreetingIsFollowedByTheOfferOfVipTime)
{
    constexpr int greeting = 14;
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    // Lets VIP time be seen running once and then ends it, which makes the reminder due. Without
    // the first call there would be no end to notice.
    const auto endVip = []
    {
        global()->playerInfo.vipEndTime = worldTime() + 10;
        VipUtil::showVIPActiveView();
        global()->playerInfo.vipEndTime = worldTime() - 1;
        Clock::pass(20);
    };
    const auto isOffered = [] { return dynamic_cast<VipActiveView*>(top()) != nullptr; };
    endVip();
    EXPECT_FALSE(RechargeACTVCell::create(greeting)) << "nothing to greet with";
    EXPECT_TRUE(isOffered());
    closeAll();

    has("7", "3", "7.99", 5);
    endVip();
    open<RechargeACTVCell>(greeting);
    // Leaving closes the greeting, but the VIP offer must not follow then.
    leaveForAMoment();
    frame();
    EXPECT_EQ(popups(), 0) << "it waits for the next greeting";
    // Kind 13 comes first: closing it must neither show the reminder nor use it up, as the
    // greeting after it still has to bring it.
    for (const int kind : {13, greeting})
    {
        open<RechargeACTVCell>(kind);
        EXPECT_FALSE(isOffered());
        // A touch in the corner, outside the offer, closes it. The VIP offer can be on top from
        // the next frame.
        touch({4, 4});
        frame();
        EXPECT_EQ(isOffered(), kind == greeting);
    }
}

TEST_F(Offers, EveryLookHasItsBoxOnTheDisplay)
{
    Node* place = Node::create();
    scene()->addChild(place);
    int column = 0;
    for (const char* look : {"newyear", "christmas", "silent", "1", "30", "thanksgiving", "winter", "throne",
                             "equip", "lover", "chunjie", "Winter"})
    {
        SCOPED_TRACE(look);
        // The same id is used in each round, so there is one pack whose look changes. The end is
        // 90000 seconds away, one day of 86400 and one hour of 3600, hence 1d 01:00:00.
        has("7", "3", "7.99", 5, look).end = worldTime() + 90000;
        ActivityBox* box = ActivityBox::create(0);
        ASSERT_TRUE(box);
        // Five boxes stand in a row, and the whole-number division gives the row. Box 7 has column
        // 2 and row 1, so it lies at 320, 740.
        box->setPosition(80.f + 120.f * static_cast<float>(column % 5),
                         900.f - 160.f * static_cast<float>(column / 5));
        ++column;
        place->addChild(box);
        EXPECT_EQ(shownTexts(box), "1d 01:00:00");
    }
    RandPackBox* gift = RandPackBox::create();
    ASSERT_TRUE(gift);
    gift->setPosition(320, 420);
    place->addChild(gift);
    pass(1s);
    picture("offer-boxes");
    EXPECT_TRUE(place->isVisible());
    // Without packs the boxes hide the node that holds them on the next frame, and a new gift box
    // is not made at all.
    global()->goldExchangeItems.clear();
    frame();
    EXPECT_FALSE(place->isVisible());
    EXPECT_FALSE(RandPackBox::create());
}

// The random gift

TEST_F(Offers, ARandomGiftIsDrawnUntilItIsBought)
{
    // Opening the page sends the first request by itself. An answer without an award must not
    // start another, or page and server would go round in circles.
    auto* view = open<RandPackView>();
    ASSERT_THAT(server.sent("req.random.gift"), SizeIs(1));
    reply("req.random.gift", R"({"isopen": 1})");
    EXPECT_THAT(server.sent("req.random.gift"), SizeIs(1)) << "a server without gifts is not asked for ever";
    EXPECT_FALSE(isEnabled(view, "m_costBtn"));

    std::string award;
    // Joins 20 awards with numbers 1 to 20, with a comma before each but the first. The result
    // fills the [...] of the answer below.
    for (int i = 1; i <= 20; ++i)
        award += (i > 1 ? "," : "") + json(R"({"id": 200203, "num": ?})", i);
    pass(2s);
    touch(node(view, "m_randBtn"));
    // Of two touches only the first sends a request, which brings the total from one to two.
    touch(node(view, "m_randBtn"));
    ASSERT_THAT(server.sent("req.random.gift"), SizeIs(2));
    reply("req.random.gift",
          json(R"({"isopen": 1, "exchangeId": "77", "productid": "random", "dollar": "4.99", "rate": 500,
        "send_gold": 800, "award": [...]})",
               award));
    picture("random-gift-opens");
    pass(2s);
    picture("random-gift");
    EXPECT_THAT(shownTexts(view), HasSubstr("500%|800"));
    // The rate of 500 percent sets the higher price: 5 times 4.99 is 24.95.
    EXPECT_THAT(shownTexts(view), HasSubstr("US $24.95|US $4.99"));
    touch(node(view, "m_iconBg5"));
    EXPECT_THAT(text(view, "m_decLabel"), HasSubstr("Speed-up: 8 h:"));
    sellsOnce(view);
    EXPECT_THAT(asked("callBuyGold").back(), HasSubstr("random|77|"));
    GoldExchangeController* gift = GoldExchangeController::getInstance();
    // The gift is replaced while the page is open. The amount noted for payment must be the new
    // 600 and not the 800 drawn before.
    gift->infoRandGift(serverData(R"({"isopen": 1, "send_gold": 600, "award": [{"id": 200203, "num": 1}]})"));
    press(view, "onClickCostBtn");
    EXPECT_EQ(gift->m_payingGold, 600);
    touch(node(view, "m_randBtn"));
    EXPECT_FALSE(isEnabled(view, "m_costBtn")) << "another gift is on its way";
    // The answer to the draw is lost, so the client cannot know which gift the server holds. It
    // asks for that, and the buy button stays off until the reply with 700 arrives.
    giveUp();
    EXPECT_FALSE(isEnabled(view, "m_costBtn")) << "the lost answer may have brought it";
    reply("req.randgift.info", R"({"isopen": 1, "send_gold": 700, "award": [{"id": 200203, "num": 2}]})");
    EXPECT_TRUE(isEnabled(view, "m_costBtn"));
    EXPECT_THAT(shownTexts(view), HasSubstr("700"));
    pass(2s);
    touch(node(view, "m_randBtn"));
    reply("req.random.gift", R"({"errorCode": "E100000"})");
    PopupViewController::getInstance()->removeLastPopupView();
    // The count is still the one from the lost answer. A plain refusal changes nothing on the
    // server, so the button works again without asking.
    EXPECT_THAT(server.sent("req.randgift.info"), SizeIs(1)) << "a refusal leaves the gift";
    EXPECT_TRUE(isEnabled(view, "m_costBtn"));
    touch({4, 500});
    EXPECT_EQ(popups(), 0);
}

TEST_F(Offers, OneStoreAsksHowToPay)
{
    global()->publishChannel = "norq337";
    global()->playerInfo.uid = "1000001";
    has("7", "3", "7.99", 5);
    press(open<RechargeACTVCell>(13), "onClickCostBtn");
    pass(500ms);
    auto* ways = top<RechargePopupView>();
    ASSERT_TRUE(ways);
    picture("RechargePopupView");
    // The packs go while the choice is open. The order must still carry the data of the chosen
    // pack, and the two touches on the second row must give one order.
    global()->goldExchangeItems.clear();
    const auto rows = findDownwards<Recharge>(ways);
    ASSERT_THAT(rows, SizeIs(3));
    touch(rows[1]);
    touch(rows[1]);
    EXPECT_THAT(asked("payClicked"), ElementsAre("7|7.99|1300|1000001|skrill"));
}

// The pay-back event

TEST_F(Offers, PurchasesArePaidBackByLevels)
{
    // Starts an event with the given number of levels, level i being reached at i times 100
    // points. The player has 50, and the event runs from 100 seconds ago to 100 seconds ahead, in
    // milliseconds; the LL factor keeps that product in 64 bits.
    const auto begin = [](int levels)
    {
        std::string list;
        for (int i = 1; i <= levels; ++i)
            list += (i > 1 ? "," : "") +
                    json(R"({"point": ?, "reward": [{"type": 7, "value": {"id": 200203, "num": 3}},
                    {"type": 0, "value": 5000}]})",
                         i * 100);
        RepayController::getInstance()->initRepayInfo(
            serverData(json(R"({"payPoint": 50, "startTime": ?, "endTime": ?, "payRewards": [...]})",
                            (worldTime() - 100) * 1000LL, (worldTime() + 100) * 1000LL, list)));
    };
    EXPECT_FALSE(RepayView::create());
    begin(9);
    auto* view = openPanel<RepayView>();
    EXPECT_EQ(text(view, "m_lblDes"), "50 points to the next level");
    const auto scale = [this](Node* of)
    { return findIn<NineSprite>(node(of, "m_clipBarNode"))->getScaleX(); };
    // The first levels take a fifth of the bar each, and 50 points are half a level, which gives
    // 0.1.
    EXPECT_NEAR(scale(view), 0.1f, 0.001f);

    const auto rows = findDownwards<RepayCell>(view);
    touch(findIn<RepayItemCell>(rows[0]));
    EXPECT_THAT(shownTexts(node(view, "m_desNode")), HasSubstr("Speed-up: 8 h"));
    picture("pay-back-tip");
    closeAll();

    // points, then the share of the bar at once, when it has grown, and at the end
    for (const auto& [points, grown] : {std::pair(100, 0.2f), {350, 0.7f}, {650, 5.5f / 7}, {900, 1.f}})
    {
        SCOPED_TRACE(points);
        // addPoint takes the new total and not a difference: after 650 the call with 900 leaves
        // the player at 900 points. By the same measure 350 points are 3.5 of 5 levels, or 0.7,
        // while at 650 the bar is expected at 5.5 of 7.
        RepayController::getInstance()->addPoint(points);
        view = openPanel<RepayView>();
        // Measured right after opening, before the bar has begun to grow, so that the 4 seconds
        // that follow show a real movement.
        const float before = scale(view);
        pass(4s);
        picture("pay-back-" + std::to_string(points));
        EXPECT_LT(before, scale(view));
        EXPECT_NEAR(scale(view), grown, 0.001f);
        EXPECT_FALSE(RepayController::getInstance()->getChangeLV());
        closeAll();
    }
    view = openPanel<RepayView>();
    EXPECT_THAT(shownTexts(view), HasSubstr("900 points|Reached"));
    EXPECT_THAT(shownTexts(view), Not(HasSubstr("Get gold")));

    RepayController::getInstance()->initRepayInfo(nullptr); // called off
    EXPECT_EQ(popups(), 0);
    begin(2);
    openPanel<RepayView>();
    auto* icon = open<RepayIcon>();
    icon->showPartical(true);
    // The second call must not add another set of effects, so the count of children stays at 2.
    icon->showPartical(true);
    EXPECT_EQ(node(icon, "m_aniNode")->getChildrenCount(), 2);
    // The event ends 100 seconds after its start here, and the open popups have to close
    // themselves.
    wait(100s);
    pass(1s);
    EXPECT_EQ(popups(), 0);
}
