#include "Ext/Everyday.h"
#include "Net/NetController.h"
#include "Net/command/LogoutCommand.h"
#include "Net/command/OfferCommands.h"
#include "controller/GoldExchangeController.h"
#include "controller/LuaController.h"
#include "controller/PayController.h"
#include "controller/ToolController.h"
#include "engine/base/Clock.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "model/MonthCardInfo.h"
#include "tests/kit/ServerData.h"
#include "view/popup/offers/FreeListView.h"
#include "view/popup/offers/VipUtil.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
constexpr const char* goldPack = "9001"; // 500 gold, and 10 of the item 200201
constexpr const char* salePack = "9003"; // 1200 gold
constexpr const char* monthCard = "9005";
// The player's gold before any purchase. Checks add the gold of the packs to it, so one gold pack
// makes 2000.
constexpr int firstGold = 1500;

/** The stand-in store and the local server both do their work. */
class Purchase : public Game
{
protected:
    // The server must be answering before the session begins, because beginSession requests the
    // packs at once.
    void SetUp() override
    {
        Game::SetUp();
        Server::behaves();
        beginSession("market_global");
    }
    void TearDown() override
    {
        // Prices told by the store are handed over by a static call and would otherwise reach into
        // the next test.
        PayController::takeStorePrices("");
        Game::TearDown();
    }

    static GlobalData* global() { return GlobalData::shared(); }
    static PayController* payments() { return PayController::getInstance(); }
    // Looks the pack up on each call. Tests should not keep the pointer over a new session, which
    // has the packs sent again.
    static GoldExchangeItem* pack(const char* id) { return GoldExchangeController::findPack(id); }
    static int& gold() { return global()->playerInfo.gold; }
    // The text list of orders not yet finished, newest first. Fields are parted by |#| and orders
    // by |*|; it is empty when nothing is open.
    static std::string openOrders() { return UserDefaults::shared()->getText("VRHPurchaseInfoList"); }

    /** As after a log-out; what the device and the store have stored stays. */
    void beginSession(const char* channel, const char* uid = "1000001")
    {
        // Waiting requests go first, so that no answer meant for the old session reaches the
        // models after they have been purged.
        NetController::shared()->clearAllRequest();
        LogoutCommand::purgeModels();
        setProperty("shell.publishChannel", channel);
        global()->publishChannel = channel;
        global()->initFinished = global()->pushesEnabled = true;
        global()->setWorldTime(static_cast<long>(Clock::now()), 0);
        // The player is set before the packs are requested. Passing another uid is how tests
        // change players on the same device.
        global()->playerInfo.uid = uid;
        (new GoldExchangeInfoCommand)->sendAndRelease();
        // Gives the server time to answer; pack returns something useful only after that.
        pass(100ms);
    }
    // Taps a pack and waits long enough for both store and server to answer, unless a test has
    // told one of them not to.
    void buy(const char* id)
    {
        payments()->callPayment(pack(id), "GoldExchangeView");
        pass(200ms);
    }
    /** The answer of a store that was left open. */
    static void storeReports()
    {
        // Google reports its own product id, the other stores the id of the pack. The last
        // argument is the receiver, empty for a purchase of one's own.
        JavaBridge::run(
            {"org/glintbox/ext/Store", "buy", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V"},
            GlobalData::isGoogle() ? "gold_1" : goldPack, goldPack, "");
    }
    void recover()
    {
        // Starts the search for open orders, which does its work some seconds later. A shorter
        // wait than this could end before the orders are sent.
        JavaBridge::run({"org/glintbox/ext/Native", "nativeEnableQueryHistoryPurchase", "()V"});
        pass(5500ms);
    }
};
} // namespace

TEST_F(Purchase, EveryStoreDeliversOnceAndHearsOfIt)
{
    // Pairs each store channel with the request that carries its orders to the server; three of
    // the stores share one.
    const std::pair<const char*, const char*> stores[] = {
        {"market_global", "pay"},  {"tstore", "pay.tstore"},      {"amazon", "pay.amazon"},
        {"nstore", "pay.android"}, {"cafebazaar", "pay.android"}, {"tencent", "pay.android"}};
    // The store reports each purchase twice. Both reports go to the server, hence two more
    // requests per round, but the gold may come only once.
    setProperty("shell.store", "twice");
    int bought = 0;
    for (const auto& [channel, key] : stores)
    {
        SCOPED_TRACE(channel);
        beginSession(channel);
        const size_t before = server.sent(key).size();
        buy(goldPack);
        EXPECT_THAT(server.sent(key), SizeIs(before + 2));
        // Gold runs on over the sessions, so after the sixth store it is 1500 plus 6 times 500,
        // which is 4500.
        EXPECT_EQ(gold(), firstGold + 500 * ++bought);
        EXPECT_EQ(payments()->getPayState(), PayController::idle);
        EXPECT_EQ(openOrders(), "");
    }
    EXPECT_THAT(asked("callBuyGold"), ElementsAre("gold_1|9001|"));
    EXPECT_EQ(asked("payClicked").at(0), "9001|4.99|500|1000001");
    // The two reports of one purchase are both finished, with 0 for the first and 2 for the
    // repeated one. Together with the 10 calls below they account for the 12 reports of six
    // stores.
    EXPECT_THAT(asked("Payment.onConsumeCallback"), ElementsAre(EndsWith("|0"), EndsWith("|2")));
    EXPECT_THAT(asked("onConsumeCallback"), SizeIs(10));
    EXPECT_EQ(server.sent("pay.action").at(0)["exchangeId"], goldPack);
    // Six packs with 10 items each make at least 60; the player may have owned some before.
    EXPECT_GE(ToolController::getInstance()->getToolInfoById(200201).getCNT(), 60);
}

// The payer's total goes up with each gift, but neither his gold nor the bought mark of the pack
// may change. His own purchase at the end shows that the pack is still open to him.
TEST_F(Purchase, AGiftLeavesThePayerWithoutThePackWhichHeCanStillBuy)
{
    for (const char* channel : {"market_global", "tstore", "nstore", "amazon"})
    {
        SCOPED_TRACE(channel);
        beginSession(channel);
        const int paid = global()->playerInfo.payTotal;
        payments()->callPaymentToFriend(pack(salePack), "1000002");
        pass(200ms);
        EXPECT_GT(global()->playerInfo.payTotal, paid);
        EXPECT_EQ(gold(), firstGold);
        EXPECT_FALSE(pack(salePack)->bought);
    }
    buy(salePack);
    EXPECT_EQ(gold(), firstGold + 1200);
    EXPECT_TRUE(pack(salePack)->saleBought);
}

TEST_F(Purchase, ATapOnAnotherPackWhileTheStoreOpensChangesNothing)
{
    // Both packs now share a product, so the product in the store's answer cannot tell which one
    // was meant. The pack must come from the order itself.
    pack(salePack)->product_id = pack(goldPack)->product_id;
    setProperty("shell.store", "wait");
    buy(goldPack);
    // This and the next two attempts fall while the store is open for the first pack. None of them
    // may reach the store or change what is being bought.
    buy(salePack);
    payments()->callPaymentToFriend(pack(salePack), "1000002");
    LuaController::getInstance()->toSelectUser(salePack, true, 0);
    EXPECT_THAT(asked("callBuyGold"), SizeIs(1));
    setProperty("shell.store", "pay");
    JavaBridge::run(
        {"org/glintbox/ext/Store", "buy", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V"},
        pack(goldPack)->product_id, goldPack, "");
    pass(500ms);
    const Received order = server.sent("pay").back();
    // Pack and receiver are joined in one check: the text equals the pack id only if the receiver
    // is empty, so the gift tried meanwhile has left no trace.
    EXPECT_EQ(order["itemId"] + order["toUID"], goldPack);
    EXPECT_EQ(gold(), firstGold + 500);
}

TEST_F(Purchase, OneThatTheServerNeverHeardOfComesInTheNextSession)
{
    int expected = firstGold;
    for (const auto& [channel, key] : {std::pair("market_global", "pay"), std::pair("amazon", "pay.amazon")})
    {
        SCOPED_TRACE(channel);
        beginSession(channel);
        // The order has to be held before the tap and dropped after it. The client has then paid
        // and sent the order, while the server has never handled it.
        Server::holds(key);
        buy(goldPack);
        Server::loses(key);
        EXPECT_EQ(openOrders().empty(), GlobalData::isGoogle()) << "that store keeps the order itself";

        // The last tap before the order comes again is on another pack.
        beginSession(channel);
        // The cancelled purchase makes the sale pack the last one tapped. A recovery that relied
        // on the last tap would deliver that one.
        setProperty("shell.store", "cancel");
        buy(salePack);
        setProperty("shell.store", "pay");
        beginSession(channel);
        // Done after the session began, since the packs are fresh then. With one product for both,
        // only the stored pack id leads to the right one.
        pack(salePack)->product_id = pack(goldPack)->product_id;
        recover();
        EXPECT_EQ(server.sent(key).back()["itemId"], goldPack);
        // The sum is raised inside the check, which evaluates it once, and carries over to the
        // next store.
        EXPECT_EQ(gold(), expected += 500);
        EXPECT_EQ(openOrders(), "");

        // One more session with a recovery must send nothing, or the order would be delivered
        // again.
        const size_t sent = server.sent(key).size();
        beginSession(channel);
        recover();
        EXPECT_THAT(server.sent(key), SizeIs(sent));
    }
}

TEST_F(Purchase, AnOrderWithoutAnIdLeavesTheNextToItsOwnPack)
{
    for (const char* id : {goldPack, salePack})
    {
        setProperty("shell.store", "wait");
        buy(id);
        // Reports success with an empty order id. The pack has to come from the purchase under
        // way, and as nothing could identify the order later, it must not stay in the list.
        JavaBridge::run({"org/tqz/QJ/Payment", "nativeCallPaySuccess",
                         "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;"
                         "Ljava/lang/String;)V"},
                        "", "0", pack(id)->product_id, "", "");
        pass(200ms);
        EXPECT_EQ(server.sent("pay").back()["itemId"], id);
        EXPECT_EQ(openOrders(), "");
    }
}

TEST_F(Purchase, NoMishapFinishesTheOrderOrBlocksTheNext)
{
    const Listener failures({PayController::payFailed});
    for (const char* outcome : {"cancel", "fail"})
    {
        setProperty("shell.store", outcome);
        buy(salePack);
    }
    // Two purchases fail to happen but one failure is announced, because calling a purchase off is
    // not treated as one.
    EXPECT_THAT(failures.heard, SizeIs(1));

    setProperty("shell.store", "pay");
    // From here on the test gives the answers to the orders itself, which keeps each of them open
    // until it does.
    Server::behaves("told");
    // Three ways for an order to go wrong: a refusal, an answer with a status for this very order,
    // and no answer at all.
    for (const std::string answer : {R"({"errorCode": "E100000"})", R"({"status": 7, "orderId": "ID"})", ""})
    {
        SCOPED_TRACE(answer);
        const size_t before = asked("callBuyGold").size();
        buy(salePack);
        // The first order is still unanswered, so this tap must not open the store. That is why
        // the count grows by one and not by two.
        buy(goldPack);
        EXPECT_THAT(asked("callBuyGold"), SizeIs(before + 1));
        EXPECT_TRUE(pack(salePack)->saleBought);

        std::string reply = answer;
        // Puts the real order id in place of ID. The search minds the case and so passes over the
        // key orderId.
        if (const size_t id = reply.find("ID"); id != std::string::npos)
            reply.replace(id, 2, server.sent("pay").back()["orderId"]);
        if (reply.empty())
            giveUp();
        else
        {
            server.pushes("pay", reply);
        }
        // A lost answer leaves open whether the goods were delivered, so the client loads the
        // player's data again. The other two answers settle the matter and need no such request.
        EXPECT_EQ(server.sent("login.init").empty(), !reply.empty()) << "only these tell whether it is his";
        EXPECT_EQ(payments()->getPayState(), PayController::idle);
        // After a clear refusal the pack is for sale again. Without an answer it stays marked, so
        // that it is not paid for twice.
        EXPECT_EQ(pack(salePack)->saleBought, reply.empty()); // without an answer it may have been delivered
    }
    EXPECT_THAT(asked("Payment.onConsumeCallback"), IsEmpty());
    EXPECT_FALSE(pack(salePack)->bought);
}

TEST_F(Purchase, ASalePackThatIsBeingPaidStaysSoWhenThePacksAreRenewed)
{
    Server::holds("pay");
    buy(salePack);
    (new GoldExchangeInfoCommand)->sendAndRelease();
    pass(100ms);
    // The renewed packs come from the server, which knows nothing of the held order. The mark has
    // to be carried over from the old data.
    EXPECT_TRUE(pack(salePack)->saleBought);
}

TEST_F(Purchase, OpenOrdersAreSentNewestFirstPastADamagedOne)
{
    // A stored record with too few fields. It must stop neither the storing of new orders nor the
    // sending of those before it.
    UserDefaults::shared()->setText("VRHPurchaseInfoList", "damaged|#|A");
    payments()->addOrderCache("amazon", "A", "user", "sku", "9001_1000002", "kind", "5");
    payments()->addOrderCache("nstore", "B", "nonce", "", "9001", "", "");
    // The same order id again with another nonce: the first record wins, as the text below and the
    // request sent later show.
    payments()->addOrderCache("nstore", "B", "again", "", "9001", "", "");
    EXPECT_EQ(openOrders(), "nstore|#|B|#|nonce|#||#|9001|#||#||#||#||#||*|"
                            "amazon|#|A|#|user|#|sku|#|9001_1000002|#|kind|#|5|#||#||#||*|damaged|#|A");
    recover();
    EXPECT_EQ(server.sent("pay.android").at(0)["nonce"], "nonce");
    const Received gift = server.sent("pay.amazon").at(0);
    // The stored text 9001_1000002 is split at the underscore into pack and receiver.
    EXPECT_EQ(gift["itemId"] + " " + gift["toUID"] + " " + gift["amazonUserId"], "9001 1000002 user");
    // Two orders are delivered but gold comes for one, since the other was a gift.
    EXPECT_EQ(gold(), firstGold + 500);
    EXPECT_EQ(UserDefaults::shared()->getText("VRH_PURCHASE_SUCCESSED_KEY"), "B|*|A");
    EXPECT_THAT(asked("queryHistoryPurchase"), SizeIs(1));

    // Order B is among the finished ones, so it must not be stored again.
    payments()->addOrderCache("nstore", "B", "nonce", "", "9001", "", "");
    EXPECT_EQ(openOrders(), "");
}

TEST_F(Purchase, OfTheOpenOrdersEachPlayerGetsHisOwnAndOnce)
{
    const char* const players[] = {"1000001", "1000002", "1000003"};
    for (const char* uid : players)
    {
        beginSession("nstore", uid);
        Server::holds("pay.android");
        // The uid serves as the order id too, which makes it easy to see later whose order was
        // sent.
        payments()->callPaymentNstoreSendGoods(uid, "nonce", goldPack);
        pass(200ms);
        Server::loses("pay.android");
    }
    // Each of the three players has sent an order once already, without the server handling it.
    size_t sent = 3;
    int expected = firstGold;
    for (const char* uid : players)
    {
        beginSession("nstore", uid);
        recover();
        // Exactly one more request per player, although the orders of the others lie in the same
        // list. An assertion, as the next line reads the last request.
        ASSERT_THAT(server.sent("pay.android"), SizeIs(++sent));
        EXPECT_EQ(server.sent("pay.android").back()["orderId"], uid);
        EXPECT_EQ(gold(), expected += 500);
    }
    EXPECT_EQ(openOrders(), "");
    // A second round over all three players must find nothing left to send.
    for (const char* uid : players)
    {
        beginSession("nstore", uid);
        recover();
    }
    EXPECT_THAT(server.sent("pay.android"), SizeIs(sent));
}

TEST_F(Purchase, AStoredOrderOfAnUnknownPayerIsForWhoPlays)
{
    // Both records are written by hand without a payer, so nobody can be ruled out.
    UserDefaults::shared()->setText("VRHPurchaseInfoList",
                                    "nstore|#|B|#|nonce|#||#|9001|#||#||#||#||#||*|"
                                    "amazon|#|A|#|user|#|sku|#|9001|#|kind|#|5|#||#||#|");
    // The first player's attempt fails for this store while the other order goes through. That
    // attempt must not tie the order to him: the second player still gets it, and both orders
    // together bring 1000 gold.
    Server::holds("pay.android");
    recover();
    Server::loses("pay.android");
    beginSession("nstore", "1000002");
    recover();
    EXPECT_THAT(server.sent("pay.android"), SizeIs(2));
    EXPECT_THAT(server.sent("pay.amazon"), SizeIs(1));
    EXPECT_EQ(gold(), firstGold + 1000);
    EXPECT_EQ(openOrders(), "");
}

TEST_F(Purchase, AnOrderThatIsReportedBeforeTheLogInIsForWhoPaidIt)
{
    int expected = firstGold;
    for (const auto& [channel, key] : {std::pair("market_global", "pay"), std::pair("nstore", "pay.android")})
    {
        SCOPED_TRACE(channel);
        beginSession(channel);
        setProperty("shell.store", "wait");
        buy(goldPack);
        // Counted while the store is still open, so the order has not been sent yet.
        const size_t sent = server.sent(key).size();

        beginSession(channel);
        setProperty("shell.store", "cancel");
        buy(salePack); // tapped last, but not paid

        // With an empty uid nobody is logged in. The store reports now, when neither the player
        // nor the packs are known, so the payer must be found from what the device noted at the
        // tap.
        beginSession(channel, "");
        global()->goldExchangeItems.clear(); // only the log-in data bring them
        setProperty("shell.store", "pay");
        storeReports();
        // Somebody else logs in first. The order must wait through his recovery and go out only
        // for the player who paid.
        global()->playerInfo.uid = "1000002";
        recover();
        EXPECT_THAT(server.sent(key), SizeIs(sent));
        beginSession(channel);
        recover();
        EXPECT_EQ(server.sent(key).back()["itemId"], goldPack);
        EXPECT_EQ(gold(), expected += 500);
    }
}

TEST_F(Purchase, AnOrderOfTheDeviceIsForWhoPaidIt)
{
    int expected = firstGold;
    for (const auto& [channel, key] : {std::pair("market_global", "pay"),
                                       {"tstore", "pay.tstore"},
                                       {"amazon", "pay.amazon"},
                                       {"nstore", "pay.android"},
                                       {"cafebazaar", "pay.android"},
                                       {"tencent", "pay.android"}})
    {
        for (const bool isLate : {false, true}) // the store's answer, or the server's
        {
            SCOPED_TRACE(std::string(channel) + (isLate ? ", reported late" : ""));
            beginSession(channel);
            Server::holds(key);
            // A waiting store reports after the change of player; a paying one has reported
            // already, and it is the server's answer that is missing.
            setProperty("shell.store", isLate ? "wait" : "pay");
            buy(goldPack);
            Server::loses(key);
            setProperty("shell.store", "pay");

            const size_t sent = server.sent(key).size();
            // The second player takes over the device. Neither the late report nor the recovery
            // may send the first player's order under his name.
            beginSession(channel, "1000002");
            if (isLate)
                storeReports();
            recover();
            EXPECT_THAT(server.sent(key), SizeIs(sent));
            EXPECT_EQ(payments()->getPayState(), PayController::idle);
            buy(goldPack);
            // Each round adds 1000 gold, 500 for the second player's own purchase and 500 for the
            // first player's order below. The sum runs on over twelve rounds.
            EXPECT_EQ(gold(), expected += 500) << "what he pays himself is his";

            beginSession(channel);
            recover();
            EXPECT_EQ(gold(), expected += 500);
            EXPECT_EQ(openOrders(), "");
        }
    }
}

TEST_F(Purchase, AnothersGiftFromTheAppStoreWaitsAndLeavesTheNextOrderAlone)
{
    setProperty("shell.store", "wait");
    beginSession("AppStore");
    buy(goldPack);
    beginSession("AppStore", "1000002");
    // Order A carries a receiver after the underscore and order B does not. B is sent at once,
    // while A has to wait for the session of the first player.
    payments()->callPaymentIOSSendGoods("A", "signed", "gold_1", "9001_1000003");
    payments()->callPaymentIOSSendGoods("B", "signed", "gold_1", goldPack);
    pass(200ms);
    ASSERT_THAT(server.sent("pay.ios"), SizeIs(1));
    // Order id and receiver in one text: just B means that the receiver of A has not slipped into
    // this order.
    EXPECT_EQ(server.sent("pay.ios").back()["orderId"] + server.sent("pay.ios").back()["toUID"], "B");

    beginSession("AppStore");
    recover();
    ASSERT_THAT(server.sent("pay.ios"), SizeIs(2));
    EXPECT_EQ(server.sent("pay.ios").back()["toUID"], "1000003");
    EXPECT_EQ(openOrders(), "");
}

TEST_F(Purchase, AnOrderFollowsThePlayerToAnotherServer)
{
    int expected = firstGold;
    for (const auto& [channel, key] : {std::pair("market_global", "pay"), std::pair("tstore", "pay.tstore")})
    {
        SCOPED_TRACE(channel);
        beginSession(channel);
        Server::holds(key);
        buy(goldPack);
        Server::loses(key);
        for (const char* uid : {"1000002", "1000003"}) // and on to a third
        {
            // Called while the shared data still hold the old uid, so that the open orders can be
            // passed on to the new one. Two moves in a row check that an order already passed on
            // follows again.
            PayController::followPlayer(uid);
            global()->playerInfo.uid = uid;
        }
        beginSession(channel, "1000003");
        recover();
        EXPECT_EQ(gold(), expected += 500);
    }
}

TEST_F(Purchase, PricesFollowTheStore)
{
    // Each case gives the channel, the store's price list, the dollar price, the product and the
    // expected text. For a product missing from the list the price of gold_1 sets currency and
    // rate: at 5500 won for 4.99 dollars, a pack of 4.99 costs 5500. A price that cannot be read,
    // like 4.9.9, falls back to dollars.
    const struct
    {
        const char *channel, *told, *dollar, *product, *shown;
    } cases[] = {
        {"market_global", "", "4.99", "gold_1", "US $4.99"},
        {"market_global", "gold_2:9,49 €;broken;gold_1:4,99 €", "9.99", "gold_2", "9,49 €"},
        {"market_global", "gold_1:4,99 €", "9.99", "sale", "9.99€"},
        {"market_global", "gold_1:US$4.99", "9.99", "sale", "US$9.99"},
        {"market_global", "gold_1:₩5,500", "4.99", "sale", "₩5500.00"},
        {"market_global", "gold_1:1\u00A0990\u00A0Ft", "4.99", "sale", "1990.00Ft"},
        {"market_global", "gold_1:€4.9.9", "4.99", "sale", "US $4.99"},
        {"tstore", "", "9.99", "gold_2", "₩10000"},
        {"cafebazaar", "", "4.99", "gold_1", "175,000IRR"},
        {"cn1", "", "49.99", "gold_4", "￥ 328"},
        {"cn_mi", "", "99.99", "sale", "￥ 596"},
        {"mycard", "", "99.99", "gold_7", "NT$ 2,976"},
        {"AppStore", "gold_1:€4,99", "4.99", "gold_1", "US $4.99"},
    };
    for (const auto& each : cases)
    {
        // Drops what the previous case has told, or its currency would show up in this one.
        PayController::purgeData();
        global()->publishChannel = each.channel;
        // An empty list comes first in each case and must do no harm to the list that follows.
        for (const char* told : {"", each.told})
            JavaBridge::run({"com/vorne/of/PayGoogle", "nativeCallPayInfo", "(Ljava/lang/String;)V"}, told);
        EXPECT_EQ(payments()->getDollarText(each.dollar, each.product), each.shown);
    }
}

TEST_F(Purchase, AMonthCardPaysDailyUntilItsLastReward)
{
    Server::changesPlayer(R"({"monthLyCards":
        [{"itemId": "9005", "count": 2, "reward": [{"type": 5, "value": 100}]}]})");
    // The card on the client has the same count of 2 as on the server, so the second reward is
    // already the last.
    MonthCardInfo& card =
        global()->monthCards.emplace(monthCard, serverData(R"({"itemId": 9005, "count": 2})")).first->second;
    const auto claim = [&]
    {
        (new MonthCardRewardCommand(monthCard))->sendAndRelease();
        pass(100ms);
    };
    buy(monthCard);
    // isAlreadyReward is true while a reward can be claimed, and false once the day's reward has
    // been taken.
    EXPECT_TRUE(card.isAlreadyReward());
    claim();
    claim(); // brings nothing more
    // 300 gold from the purchase and 100 from one claim; the second claim of the day adds nothing.
    EXPECT_EQ(std::tuple(gold(), card.times, card.isAlreadyReward()), std::tuple(firstGold + 400, 1, false));

    Clock::pass(86400);
    frame();
    // The new day has to be applied to the card before its reward can be claimed again.
    card.resetCard();
    EXPECT_TRUE(card.isAlreadyReward());
    claim();
    // The second of two rewards ends the card: the count of claims returns to 0 and the card is no
    // longer bought.
    EXPECT_EQ(std::tuple(gold(), card.times, card.buy), std::tuple(firstGold + 500, 0, false));
}

TEST_F(Purchase, TheRandomGiftIsDrawnBoughtAndGone)
{
    GoldExchangeController* gift = GoldExchangeController::getInstance();
    (new RandGiftRandCommod)->sendAndRelease();
    pass(100ms);
    ASSERT_THAT(gift->m_rewards, SizeIs(2));
    payments()->callPayment(&gift->m_offer, "RandPackView");
    pass(200ms);
    EXPECT_EQ(gold(), firstGold + 600);
    // A bought gift is used up, so its rewards must not be offered again.
    EXPECT_THAT(gift->m_rewards, IsEmpty());

    // The award list has a bare number among its objects, which must not become a reward. The
    // check looks at the first two entries, 200201 and 2, although id 1 leads the answer.
    gift->infoRandGift(
        serverData(R"({"award": [{"id": 1, "price": 5}, 7, {"id": 200201}, {"id": 2, "price": 9}]})"));
    EXPECT_EQ(gift->m_rewards.at(0).id + " " + gift->m_rewards.at(1).id, "200201 2");
    // The answer does not say that the gift is open, and that counts as closed.
    EXPECT_FALSE(gift->m_isOpen);
}

TEST_F(Purchase, ARandomGiftThatComesAfterALogOutStillTellsItsGold)
{
    GoldExchangeController* gift = GoldExchangeController::getInstance();
    (new RandGiftRandCommod)->sendAndRelease();
    pass(100ms);
    gift->m_payingGold = gift->m_sendGold; // as its page does
    Server::holds("pay");
    payments()->callPayment(&gift->m_offer, "RandPackView");
    pass(200ms);
    Server::loses("pay");
    // The new session purges the models, yet the list of goods still has to name the 600 gold
    // noted before the payment.
    beginSession("market_global");
    recover();
    auto* list = findIn<FreeListView>(scene());
    ASSERT_TRUE(list);
    EXPECT_THAT(textsShownIn(list), Contains("600"));
}

TEST_F(Purchase, ARandomGiftThatWasPaidTwiceComesTwice)
{
    GoldExchangeController* gift = GoldExchangeController::getInstance();
    (new RandGiftRandCommod)->sendAndRelease();
    pass(100ms);
    const auto buyGift = [=]
    {
        payments()->callPayment(&gift->m_offer, "RandPackView");
        pass(200ms);
    };
    Server::holds("pay");
    buyGift();
    Server::loses("pay");
    // Ends the waiting for the first order, which would otherwise block the second purchase.
    giveUp(); // it still lies there
    buyGift();
    recover();
    // Both orders are for the same offer but were paid separately, so each brings its 600 gold.
    EXPECT_EQ(gold(), firstGold + 1200);
    EXPECT_EQ(openOrders(), "");
}

TEST_F(Purchase, PushesChangePacksAndGold)
{
    // The zone of one hour shows up in the pushed pack: its end of 5999 milliseconds is cut to 5
    // seconds and moved by 3600, giving the 3605 in the text below.
    global()->timeZone = 1;
    EXPECT_TRUE(GoldExchangeController::getInstance()->hasrapid_growthGoldExchange());
    server.pushes("exchange.new",
                  R"({"exchange": [{"id": 9003, "type": 3, "time": 8, "start": 999, "end": 5999,
        "price": 499, "send_mail": 1, "item": "1;2", "equipment": "3;4"}]})");
    EXPECT_EQ(pack(salePack)->toString(),
              "9003,3,,,,,1;2,,499,,,0,3605,0,0,0,499,0,1,3;4,1, gold, and goods worth 0 gold");
    EXPECT_TRUE(pack(goldPack));
    // The pushed data replace pack 9003 as a whole, and with its old look goes the rapid_growth
    // offer. Packs not named in the push stay.
    EXPECT_FALSE(GoldExchangeController::getInstance()->hasrapid_growthGoldExchange());

    server.pushes("push.pay", R"({"gold": 70})");
    // The push carries the new total of gold and not an amount to add.
    EXPECT_EQ(gold(), 70);
    server.pushes("push.pay", R"({"buy_gold_pack": 1, "status": 2, "orderId": "W", "gold": 5})");
    // This push finishes order W but its gold of 5 is not taken over. The order counts as
    // delivered from now on.
    EXPECT_EQ(gold(), 70);
    EXPECT_TRUE(payments()->checkPurchaseSuccessed("W"));
    EXPECT_THAT(asked("removeWebView"), SizeIs(1));
}

TEST_F(Purchase, VipHasItsValuesFromFiveHundredPointsAndTellsItsEndOnce)
{
    PlayerInfo& player = global()->playerInfo;
    player.updateVipEffect(true);
    // Points on both sides of each step: 499 gives nothing, 500 and 999 give the first value, and
    // 1000 the second.
    for (const auto& [points, energy] : {std::pair(499, 0), {500, 1}, {999, 1}, {1000, 2}})
    {
        player.vipPoints = points;
        EXPECT_EQ(VipUtil::getCurVipValueByKey("titan"), energy) << points;
    }

    EXPECT_FALSE(VipUtil::showVIPActiveView());
    player.vipEndTime = worldTime() + 10;
    // The end lies 10 seconds ahead. After 0 and after exactly 10 seconds nothing opens, at 11 the
    // view opens, and a second later it does not open again.
    for (const auto& [seconds, opens] : {std::pair(0, false), {10, false}, {1, true}, {1, false}})
    {
        Clock::pass(seconds);
        EXPECT_EQ(VipUtil::showVIPActiveView(), opens);
    }
}
