/*
 * Tests the sale of gold packs, from the touch on a button to the goods received, and the views
 * that offer them: list, banner, sale windows and cards. The Customer test plays through the
 * game's own store while the shell cancels, fails or pays. The GoldStore tests put packs into
 * GlobalData, open a view and check its rows, its movement or the order that reaches the shell.
 * Purchases share one state in PayController, so a test that leaves one open has to reset or
 * cancel it before it buys again.
 */
#include "offers/GoldStore.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/GoldExchangeController.h"
#include "controller/PayController.h"
#include "engine/base/Clock.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/MonthCardInfo.h"
#include "view/guiExt/ButtonLightEffect.h"
#include "view/popup/dialogs/ConfirmCoinView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/offers/FreeListView.h"
#include "view/popup/offers/GoldExchangeAdvertisingView.h"
#include "view/popup/offers/GoldExchangeAtvView.h"
#include "view/popup/offers/GoldExchangeFirstPayCell.h"
#include "view/popup/offers/GoldExchangeItemView.h"
#include "view/popup/offers/GoldExchangeMoreListView.h"
#include "view/popup/offers/GoldExchangeSaleView.h"
#include "view/popup/offers/GoldExchangeView.h"
#include "view/popup/offers/GoldFirstPayView.h"
#include "view/popup/offers/MonthCardPayCell.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using testing::StartsWith;

namespace
{
/** He buys with his fingers, from the display on. */
class Customer : public Player
{
protected:
    GoldExchangeView* enterStore()
    {
        tap(UIComponent::getInstance(), "m_goldBuyBtn");
        return top<GoldExchangeView>();
    }
    // Rows count from 0. A row that doesn't exist gives null instead of a read past the end of the
    // list.
    static Button* buyButton(Node* store, size_t row)
    {
        const auto rows = findDownwards<GoldExchangeItemView>(store);
        return row < rows.size() ? findIn<Button>(rows[row]) : nullptr;
    }
    static int gold() { return GlobalData::shared()->playerInfo.gold; }
};
} // namespace

TEST_F(Customer, APackIsBoughtFromTheDisplayAndSeenToArrive)
{
    const int before = gold();
    GoldExchangeView* store = enterStore();
    ASSERT_TRUE(store);
    picture("gold-store");
    EXPECT_THAT(findAll<GoldExchangeItemView>(store), SizeIs(5));

    // Neither mishap may change the gold or close the store. A notice is confirmed if there is
    // one, since it would cover the store for the next touch.
    for (const char* mishap : {"cancel", "fail"})
    {
        setProperty("shell.store", mishap);
        touch(buyButton(store, 0));
        pass(2s);
        if (auto* notice = dynamic_cast<YesNoDialog*>(top()))
            tap(notice, "m_btnOk");
        EXPECT_EQ(top<GoldExchangeView>(), store);
        EXPECT_EQ(gold(), before);
    }

    setProperty("shell.store", "pay");
    // While the answer to "pay" is held back the purchase is unfinished, and the second touch must
    // do nothing. The three calls are the cancelled, the failed and the paid one.
    server.holds("pay");
    touch(buyButton(store, 0));
    touch(buyButton(store, 0));
    EXPECT_THAT(asked("callBuyGold"), SizeIs(3));
    server.releases("pay");
    pass(2s);
    EXPECT_EQ(gold(), before + 500);
    sayYes();
    FreeListView* goods = top<FreeListView>();
    picture("gold-store-goods");
    EXPECT_THAT(shownTexts(goods), HasSubstr("500"));
    tap(goods, "m_okBtn");
    // No popup is left, so the store has closed along with the list of goods.
    EXPECT_EQ(popups(), 0);
}

TEST_F(GoldStore, TheCheapestPackComesFirstAndAnOfferOfThatPriceTakesItsPlace)
{
    // Three rows come from eight packs. 4 is left out by "hide". 6 takes the place of 3 and wins
    // over 5, with a popup of 5 against 2. 7, of type 3 but without "close", leaves 1 in its
    // place. 8 doesn't replace 2, as its price is written "4.990" and not "4.99".
    has("1", "1", "19.99");
    // priceValue is the part of the gold shown as extra: 1300 appears as 1,000 + 300 in the first
    // row.
    has("2", "1", "4.99").priceValue = 300;
    has("3", "1", "9.99");
    has("4", "1", "1.99", 0, "hide");
    has("5", "2", "9.99", 2).gold_doller = "5000";
    has("6", "3", "9.99", 5, "close").gold_doller = "6000";
    has("7", "3", "19.99", 5, "rapid_growth");
    has("8", "2", "4.990", 5);
    auto* store = openPanel<GoldExchangeView>();
    const auto rows = findDownwards<GoldExchangeItemView>(store);
    ASSERT_THAT(rows, SizeIs(3));
    EXPECT_EQ(shownTexts(rows[0]), "US $4.99|1,000|+|300|Get more gold|Hot");
    EXPECT_EQ(shownTexts(rows[1]), "US $9.99|6,000|+|0|Only for a short time|Hot");
    EXPECT_EQ(shownTexts(rows[2]), "US $19.99|1,300");

    // Once 6 is bought, 5 is the best offer left at $9.99 and moves into the row that is already
    // there. The row view itself is kept.
    GoldExchangeController::findPack("6")->bought = true;
    post("pay_return");
    EXPECT_EQ(shownTexts(rows[1]), "US $9.99|5,000|+|0|A special offer|Hot");

    // All packs go while the store is open.
    GlobalData::shared()->goldExchangeItems.clear();
    // The row is still on the screen, but its pack has gone from the list. The press must find
    // that out and order nothing; the rows themselves go with the next exchangeInfo.
    press(rows[1], "onClickBtnPay");
    pass(2s);
    EXPECT_THAT(asked("callBuyGold"), IsEmpty());
    post(GoldExchangeController::exchangeInfo);
    EXPECT_THAT(findAll<GoldExchangeItemView>(store), IsEmpty());
    EXPECT_THAT(shownTexts(store), HasSubstr("There are no offers right now"));
}

TEST_F(GoldStore, ADoubleTapIsOnePurchaseInEveryStore)
{
    has("1", "1", "4.99");
    setProperty("shell.store", "wait");
    // Each channel has its own call and form of order: product and pack id for market_global; pack
    // id, price and gold for amazon; -1 in those three places for mycard. The last two share a
    // call, so the test compares with the number of calls before.
    for (const auto& [channel, call, order] : {std::tuple("market_global", "callBuyGold", "gold_3|1|"),
                                               {"amazon", "payClicked", "1|4.99|1300|"},
                                               {"mycard", "payClicked", "-1|-1|-1|"}})
    {
        SCOPED_TRACE(channel);
        GlobalData::shared()->publishChannel = channel;
        auto* store = openPanel<GoldExchangeView>();
        Button* buy = findIn<Button>(findDownwards<GoldExchangeItemView>(store).back());
        const size_t before = asked(call).size();
        touch(buy);
        touch(buy);
        pass(2s);
        // This has to be an assertion, because back() on an empty list is undefined.
        ASSERT_THAT(asked(call), SizeIs(before + 1));
        EXPECT_THAT(asked(call).back(), StartsWith(order));
        closeAll();
        // Without this the purchase would still be open, and the first touch in the next channel
        // would be taken for a repeated one.
        PayController::getInstance()->onPayCancel(); // back from the store
    }
    EXPECT_THAT(server.sent("stat.log"), SizeIs(testing::Ge(3)));
}

TEST_F(GoldStore, ANewDayAsksForThePacksAndARefusalLeavesTheStoreEmpty)
{
    has("1", "1", "19.99");
    // One day is 86400 seconds. The pack from above is still in the list, but the store must not
    // show it before the server has answered.
    GlobalData::shared()->goldExchangeRefreshTime -= 86400;
    auto* store = openPanel<GoldExchangeView>();
    EXPECT_THAT(findAll<GoldExchangeItemView>(store), IsEmpty());
    reply("exchange.info", R"({"errorCode": "E100000"})");
    EXPECT_THAT(findAll<GoldExchangeItemView>(store), IsEmpty());
    closeAll();

    openPanel<GoldExchangeView>(); // closed before the answer
    closeAll();
    store = openPanel<GoldExchangeView>();
    // The view that was closed while it waited must not disturb the answer, which fills the one
    // now open. The entries carry just an id and a type, and that is enough for a row.
    reply("exchange.info", R"({"exchange": [{"id": 8, "type": 1}, {"id": 9, "type": 1}]})");
    EXPECT_THAT(findAll<GoldExchangeItemView>(store), SizeIs(2));
    closeAll();
    // The answer has renewed the list for today, so opening the store once more sends no request.
    const size_t sent = server.sent("exchange.info").size();
    openPanel<GoldExchangeView>();
    EXPECT_THAT(server.sent("exchange.info"), SizeIs(sent));
}

TEST_F(GoldStore, TheBannerGoesRoundByItselfAndByTheFinger)
{
    // Three of these six packs get a page: 8 is marked "close", 9 is bought and 10 ended long ago.
    has("12", "3", "4.99", 0).name = "102010"; // A
    has("30", "3", "4.99", 5).name = "102011";
    has("7", "3", "4.99", 9, "throne").name = "102012"; // C, before B
    has("8", "3", "4.99", 9, "close");
    has("9", "3", "4.99", 9).bought = true;
    has("10", "3", "4.99", 9).end = 1;
    auto* banner = open<GoldExchangeAdvertisingView>();
    const auto title = [&] { return text(banner, "m_titleLabel"); };
    std::vector<std::string> seen = {title()};
    // A page is 620 wide. The first one lies at -620 and not at 0, because a copy stands before it
    // to make the round seamless. Ten seconds are the pause on a page, and the 700 ms let the turn
    // come to rest.
    for (const float offset : {-1240, -1860, -620}) // from the copy of the first one back to it
    {
        pass(10s);
        pass(700ms);
        EXPECT_EQ(offsetOf(banner), offset);
        seen.push_back(title());
    }
    EXPECT_THAT(seen, ElementsAre("Stone", "Iron", "Wood", "Stone"));

    const Button* buy = findIn<Button>(findIn<GoldExchangeAdvertisingCell>(banner));
    const ButtonLightEffect* light = findIn<ButtonLightEffect>(banner);
    ASSERT_TRUE(light);
    // The light isn't fixed to a place: it has to lie on the button of the page shown, and it must
    // still exist after the turns by finger below.
    EXPECT_EQ(light->convertToWorldSpace({}), middleOf(buy));

    // 310 is half the width of a page, so the drags start in its middle and 100 either way stays
    // on it.
    const Point middle = node(banner, "m_scrollContainer")->convertToWorldSpace({310, 200});
    for (const float way : {-100, 100}) // to the next page and back
    {
        drag(middle, middle + Point(way, 0));
        pass(500ms);
        EXPECT_EQ(offsetOf(banner), way < 0 ? -1240 : -620);
        EXPECT_TRUE(findIn<ButtonLightEffect>(banner));
    }
    drag(middle, middle + Point(100, 0)); // back before the first one
    pass(500ms);
    // Going back from the first page leads to the last one, at -1860 = -3 * 620.
    EXPECT_EQ(offsetOf(banner), -1860);
    EXPECT_EQ(title(), "Wood");
    sellsOnce(banner);
    // The order must name the pack of the page in view, 30, and not that of the first page.
    EXPECT_THAT(asked("callBuyGold").back(), HasSubstr("|30|"));
}

TEST_F(GoldStore, ASingleOfferStaysAndClosesTheStoreWhenItEnds)
{
    has("12", "3", "4.99");
    auto* store = openPanel<GoldExchangeView>();
    auto* banner = findIn<GoldExchangeAdvertisingView>(store);
    // Eleven seconds are longer than the pause before a turn. A single page has no copies beside
    // it, so its offset is 0, and neither the timer nor the finger may move it.
    pass(11s);
    const Point middle = node(banner, "m_scrollContainer")->convertToWorldSpace({310, 200});
    drag(middle, middle - Point(100, 0));
    pass(500ms);
    EXPECT_EQ(offsetOf(banner), 0);
    sellsOnce(banner);
    // The pack had 100 seconds from the start, and more than 13 of them have passed already, so
    // this wait takes the clock beyond its end.
    pass(std::chrono::seconds(soon));
    EXPECT_EQ(popups(), 0);
}

TEST_F(GoldStore, ASwipeOverTheBannerBuysNothing)
{
    setProperty("shell.store", "wait");
    has("12", "3", "4.99");
    // The first round writes "12" again, which leaves a single pack; the second adds "30", and the
    // banner has pages to turn.
    for (const char* added : {"12", "30"}) // alone, and one of two
    {
        has(added, "3", "4.99");
        auto* store = openPanel<GoldExchangeView>();
        for (int turn = 0; turn < 3; ++turn)
        {
            // The button is looked up again for each swipe, because the last one may have brought
            // another page. The finger travels 120 across the button's middle, so a press could be
            // mistaken for a purchase.
            const Point buy = middleOf(findIn<Button>(findIn<GoldExchangeAdvertisingCell>(store)));
            drag(buy + Point(60, 0), buy - Point(60, 0));
            pass(1s);
            EXPECT_THAT(asked("callBuyGold"), IsEmpty()) << added << ", " << turn;
        }
        closeAll();
    }
}

TEST_F(GoldStore, WhenTheBannerHasTurnedByItselfItSellsNothingForASecond)
{
    setProperty("shell.store", "wait");
    has("1", "1", "4.99");
    has("8", "3", "4.99", 5, "close"); // in the list, in the place of the first
    has("12", "3", "4.99");
    has("30", "3", "4.99");
    auto* store = openPanel<GoldExchangeView>();
    // Tells whether one touch led to an order. The state is set to idle straight away, so a
    // refusal can't come from the purchase before it and must come from the banner.
    const auto buys = [&](const Point& button)
    {
        const size_t before = asked("callBuyGold").size();
        touch(button);
        PayController::getInstance()->setPayState(PayController::idle);
        return asked("callBuyGold").size() > before;
    };
    // The points are taken before the turn and used after it: a finger stays at its place on the
    // screen while another page arrives under it.
    const Point ofBanner = middleOf(node(findIn<GoldExchangeAdvertisingView>(store), "m_costBtn"));
    const Point ofPage = middleOf(findIn<Button>(findIn<GoldExchangeAdvertisingCell>(store)));
    const Point ofRow = middleOf(findIn<Button>(findIn<GoldExchangeItemView>(store)));
    post(GoldExchangeAdvertisingView::goOnScrolling); // it turns in ten seconds
    // The turn begins after ten seconds, so these touches come 600 ms later, within the blocked
    // second. The row of the list isn't part of the banner and must sell at once.
    pass(10600ms);
    for (const Point& button : {ofBanner, ofPage, ofRow})
        EXPECT_EQ(buys(button), button == ofRow);
    for (const Point& button : {ofBanner, ofPage})
    {
        // By now the second is over, and the same two points sell again.
        pass(2s);
        EXPECT_TRUE(buys(button));
    }
}

TEST_F(GoldStore, ATapOnTheBannerShowsWhatThePackContains)
{
    hasFull("1");
    auto* store = openPanel<GoldExchangeView>();
    setProperty("shell.store", "wait");
    // The button lies on the banner, where a tap elsewhere opens the contents, but a touch on it
    // has to be a purchase.
    touch(findIn<Button>(findIn<GoldExchangeAdvertisingCell>(store)));
    EXPECT_THAT(asked("callBuyGold"), SizeIs(1));
    PayController::getInstance()->setPayState(PayController::idle);
    pass(2s);
    tap(store, "m_touchMoreNode1", 500ms);
    auto* list = top<GoldExchangeMoreListView>();
    ASSERT_TRUE(list);
    picture("GoldExchangeMoreListView");
    EXPECT_THAT(findAll<GoldExchangeMoreListCell>(list), SizeIs(4));
    sellsOnce(list);
    // A touch near the edge, outside the list, closes it and leaves the store open.
    touch({4, 500});
    EXPECT_EQ(top(), store);
    // No pack has the id 999, and create gives null instead of an empty list.
    EXPECT_FALSE(GoldExchangeMoreListView::create(999));
}

TEST_F(GoldStore, EachSeasonHasItsOfferAndItsBanner)
{
    for (const char* image :
         {"thanksgiving", "winter", "christmas", "silent", "newyear", "throne", "lover", "1"})
    {
        SCOPED_TRACE(image);
        // The entry "7" is written anew with the next image and a new end. So 100 seconds remain
        // in each round, and the clock starts with "00:01:" as long as opening takes less than 40
        // of them.
        GoldExchangeItem& pack = hasFull(image);
        auto* sale = open<GoldExchangeSaleView>(&pack, 1);
        picture(std::string("sale-") + image);
        EXPECT_THAT(findAll<GoldExchangeSaleCell>(sale), SizeIs(4));
        EXPECT_THAT(shownTexts(sale), HasSubstr("00:01:"));
        sale->removeFromParent();
        auto* store = openPanel<GoldExchangeView>();
        picture(std::string("banner-") + image);
        EXPECT_THAT(shownTexts(findIn<GoldExchangeAdvertisingCell>(store)), HasSubstr("1,300"));
        closeAll();
        open<ConfirmCoinView>();
        picture(std::string("short-") + image);
        closeAll();
    }
    // The embedded form counts what it can't read, too.
    EXPECT_THAT(findAll<GoldExchangeSaleCell>(GoldExchangeSaleView::create(&hasFull("1"), 0)), SizeIs(3));
}

TEST_F(GoldStore, ACountdownWithAPeriodStartsAgainUntilTheEnd)
{
    GoldExchangeItem& pack = has("7", "2", "4.99");
    // 90000 seconds are one day and one hour. Without a period all of it is shown; with one of 24
    // hours the full day drops out and 90000 - 86400 = 3600 seconds remain.
    pack.end = worldTime() + 90000;
    for (const auto& [hours, shown] : {std::pair(0, "1d 01:00:00"), {24, "01:00:00"}})
    {
        pack.time = hours;
        EXPECT_EQ(text(GoldExchangeSaleView::create(&pack, 1), "m_timeLabel"), shown);
    }

    // The server may set no end at all.
    auto* store = openPanel<GoldExchangeView>();
    // An end of 0 must not be read as a time long past: the view stays without a countdown and
    // closes nothing.
    pack.end = 0;
    auto* sale = open<GoldExchangeSaleView>(&pack, 1);
    pass(2s);
    EXPECT_EQ(top(), store);
    EXPECT_EQ(text(sale, "m_timeLabel"), "");
}

TEST_F(GoldStore, TheOtherOffersSellOnceToo)
{
    GoldExchangeItem& pack = hasFull("new_recharge");
    auto* first = open<GoldExchangeFirstPayCell>(&pack, 0);
    sellsOnce(first);
    first->removeFromParent();

    auto* daily = open<GoldExchangeAtvView>(&pack, 0);
    EXPECT_THAT(findAll<RechargeCell>(daily), SizeIs(3));
    sellsOnce(daily);
    // The offer is marked as bought and its time then runs out. The open view has to move the end
    // forward and allow a new purchase, which the next sellsOnce proves.
    pack.bought = pack.saleBought = true;
    pass(std::chrono::seconds(soon)); // a new day for the offer
    EXPECT_GT(pack.end, worldTime());
    sellsOnce(daily);
    daily->removeFromParent();

    // The amount is in value for type 5 but in value.num for type 7, hence "x 100" and "x 5".
    GlobalData::shared()->monthCards.emplace(
        "9", serverData(R"({"itemId": 9, "count": 30, "reward": [{"type": 5, "value": 100},
            {"type": 7, "value": {"id": 200201, "num": 5}}, {"type": 0, "value": 1}]})"));
    auto* card = open<MonthCardPayCell>(&has("9", "5", "4.99"));
    EXPECT_THAT(shownTexts(card), HasSubstr("x 100|x 5"));
    sellsOnce(card);
    press(card, "onTipClick");
    card->removeFromParent();
    // A missing pack still gives a cell, unlike the list of contents, which isn't created for an
    // unknown id.
    EXPECT_TRUE(MonthCardPayCell::create(nullptr));

    // In this list type 5 has its amount in num, not in value as on the month card.
    GlobalData::shared()->firstPayInfo.parse(serverData(
        R"({"firstPayReward": [{"type": 5, "num": 1000}, {"type": 7, "value": {"id": 200201, "num": 2}}]})"));
    EXPECT_THAT(findAll<GoldFirstPayRewardCell>(open<GoldFirstPayView>(0)), SizeIs(2));
}

TEST_F(GoldStore, ADrawnGiftShowsItsGoldAndItems)
{
    // The entry without a value can't be shown and is skipped, which leaves two rows. The 5000
    // stands last in the data but must come first in the view.
    ValueArray* rewards = serverData(R"({"all": [{"value": {"itemId": 200201, "rewardAdd": 12}}, {"type": 7},
        {"value": {"itemId": 3, "rewardAdd": 5000}}]})")
                              ->getArray("all");
    auto* view = open<FreeListView>(rewards, std::string("600"));
    EXPECT_THAT(shownTexts(view), HasSubstr("600"));
    const auto rows = findDownwards<RechargeLargeCell>(view);
    ASSERT_THAT(rows, SizeIs(2));
    EXPECT_THAT(shownTexts(rows[0]), HasSubstr("5000"));
    // Created from a bare id that no pack has, the view must still offer its button.
    EXPECT_THAT(shownTexts(FreeListView::create(999)), HasSubstr("Confirm"));
}
