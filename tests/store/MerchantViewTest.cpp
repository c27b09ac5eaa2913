/*
 * Plays through the merchant's panel by touch: buying from a row, asking for other offers, and the
 * change of day. enter() opens the panel and answers its hot.item.v2.get, after which the rows can
 * be found as MerchantCell nodes. Purchases go through StoreBuyConfirmDialog and refreshes through
 * a question that may be left out. Whether a question comes depends on UserDefaults, GlobalData
 * and ToolController, which the tests prepare before they tap.
 */
#include "view/popup/store/MerchantView.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Net/LogInData.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "engine/base/Clock.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "model/MonthCardInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/store/CommodityView.h"
#include "view/popup/store/MerchantCell.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
const std::string hour =
    R"({"itemId": 200202, "itemNum": 5, "num": 2, "price": 80, "priceType": 5, "color": 3})";
const std::string wood =
    R"({"itemId": 0, "itemNum": 5000, "num": 1, "price": 3, "priceType": 200702, "color": 2})";
// With num 0 the row is still listed, but its button must not open the purchase dialog.
const std::string soldOut =
    R"({"itemId": 3, "itemNum": 500, "num": 0, "price": 40, "priceType": 5, "price_hot": 60})";
const std::string best = R"("bestItem": {"goodsId": "200204;1", "type": 1, "priceType": 5, "price": 400,
    "price_hot": 800, "color": 3})";

ToolController* tools()
{
    return ToolController::getInstance();
}

class MerchantStall : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData* global = GlobalData::shared();
        global->playerInfo.gold = 1000;
        // Ten minutes are more than the tests let pass, so the day changes only where a test moves
        // this time or the clock.
        global->nextDayTime = serverTime() + 600;
    }
    void TearDown() override
    {
        Game::TearDown();
        ToolController::purgeData();
    }

    // The three placeholders are filled in the order of the arguments to json: the best offer, the
    // cost of a refresh, then the list of rows.
    static std::string offers(const std::string& list, const std::string& bestOffer = best, int cost = 20)
    {
        return json(R"({..., "goldCost": ?, "hotItem": [...]})", bestOffer, cost, list);
    }
    // Opening the panel sends the request that is answered here. The second that follows lets the
    // rows settle before they are touched.
    void enter(const std::string& answer)
    {
        m_view = openPanel<MerchantView>();
        reply("hot.item.v2.get", answer);
        pass(1s);
    }
    Node* row(size_t index) { return findDownwards<MerchantCell>(m_view).at(index); }

    MerchantView* m_view = nullptr;
};

TEST_F(MerchantStall, AnOfferIsBoughtOnceAndTurnsOver)
{
    enter(offers(hour + "," + wood + "," + soldOut));
    picture("MerchantView-offers");
    ASSERT_THAT(findDownwards<MerchantCell>(m_view), SizeIs(3));
    EXPECT_THAT(shownTexts(node(m_view, "m_itemNode1")), HasSubstr("800"));
    // The rows needn't stand in the order of the answer, so a row is found by the place of its
    // item in m_merchantItems. The search is repeated at each call and doesn't hold on to a cell
    // that may have been replaced.
    const auto rowOf = [this](int itemId)
    {
        const auto& all = tools()->m_merchantItems;
        return row(std::ranges::find(all, itemId, &MerchantToolInfo::itemId) - all.begin());
    };
    EXPECT_FALSE(node(rowOf(3), "m_buyBtngraySpr1")->isVisible());
    tap(rowOf(3), "m_buyBtnSpr1"); // sold out
    EXPECT_FALSE(dynamic_cast<StoreBuyConfirmDialog*>(top()));

    tap(rowOf(200202), "m_buyBtnSpr1");
    ASSERT_TRUE(top<StoreBuyConfirmDialog>());
    picture("MerchantView-buy");
    tap(top<StoreBuyConfirmDialog>(), "m_btnOk");
    ASSERT_THAT(server.sent("hot.item.v2.buy"), SizeIs(1));
    EXPECT_EQ(server.sent("hot.item.v2.buy")[0]["itemId"], "200202");
    // 1000 gold less 80 leave 920. The same item comes back at 90, and the row has to show that
    // price and be ready for another order.
    reply("hot.item.v2.buy", R"({"remainGold": 920, "item": {"itemId": 200202, "count": 5, "uuid": "h"},
        "hotItem": {"itemId": 200202, "itemNum": 5, "num": 1, "price": 90, "priceType": 5, "color": 3}})");
    pass(8s);
    EXPECT_FALSE(dynamic_cast<StoreBuyConfirmDialog*>(top()));
    EXPECT_THAT(shownTexts(rowOf(200202)), HasSubstr("90"));
    tap(rowOf(200202), "m_buyBtnSpr1");
    EXPECT_TRUE(top<StoreBuyConfirmDialog>()) << "it can be bought again";

    tap(top<StoreBuyConfirmDialog>(), "m_btnOk");
    // The order is already on its way when the dialog goes. Its answer must still renew the row,
    // now at 95, without bringing the dialog back.
    top<StoreBuyConfirmDialog>()->closeSelf(); // the back key, before the reply
    reply("hot.item.v2.buy", R"({"remainGold": 830, "hotItem": {"itemId": 200202, "itemNum": 5, "num": 1,
        "price": 95, "priceType": 5, "color": 3}})");
    pass(2s);
    EXPECT_FALSE(dynamic_cast<StoreBuyConfirmDialog*>(top()));
    EXPECT_THAT(shownTexts(rowOf(200202)), HasSubstr("95"));
}

TEST_F(MerchantStall, ABestOfferOfWoodIsKnownByItsIdAlone)
{
    // There is no "type" here, unlike in the usual best offer. The id 3 before the semicolon has
    // to be enough to name the resource and draw its picture.
    enter(offers(hour, R"("bestItem": {"goodsId": "3;500", "priceType": 5, "price": 40})"));
    const Node* panel = node(m_view, "m_itemNode1");
    EXPECT_THAT(shownTexts(node(m_view, "m_itemNode1")), HasSubstr(CCCommonUtils::getResourceNameByType(3)));
    EXPECT_THAT(panel->getChildByTag(2)->getChildren(), SizeIs(2)) << "the resource on its ground";
}

TEST_F(MerchantStall, AskedForOtherOffersHeAsksBackOnlyWithReason)
{
    enter(offers(hour));
    openPanel<CommodityView>();
    pass(500ms);
    // The notice of a purchase reaches the merchant's panel while another one covers it. It must
    // not count as a purchase from him, so the flag stays 0.
    post(StoreBuyConfirmDialog::bought);
    PopupViewController::getInstance()->goBackPopupView();
    pass(500ms);
    EXPECT_EQ(UserDefaults::shared()->getInt("merchante.fresh.show.flag"), 0)
        << "a purchase elsewhere uses up no question";
    tap(m_view, "m_btnRefresh");
    EXPECT_THAT(takeDialog(), Contains(localText("104939")));

    // What he shows as his best is on sale.
    enter(offers(hour, R"("bestItem": {"goodsId": "200202;5", "color": 3, "price": 80, "priceType": 5})"));
    tap(m_view, "m_btnRefresh");
    picture("MerchantView-question");
    press(top(), "keyPressedBtnOk");
    ASSERT_THAT(server.sent("hot.item.refresh"), SizeIs(1));
    EXPECT_TRUE(isWaiting());
    // This answer names no best item and a cost of 0, yet the next tap still has a question to
    // confirm.
    reply("hot.item.refresh", offers(wood + "," + hour, "", 0));
    // The rows turn over during these seconds. Afterwards both the waiting and the animation flag
    // must be gone, or the panel would stay blocked.
    pass(3s);
    EXPECT_FALSE(isWaiting());
    EXPECT_FALSE(tools()->getMerchante_animation());
    EXPECT_THAT(findDownwards<MerchantCell>(m_view), SizeIs(2));

    tap(m_view, "m_btnRefresh");
    press(top(), "keyPressedBtnOk");
    ASSERT_THAT(server.sent("hot.item.refresh"), SizeIs(2));
    // An empty list has no row whose turning could end the animation, so the flag has to be off at
    // once.
    reply("hot.item.refresh", offers("", "", 0));
    EXPECT_FALSE(tools()->getMerchante_animation()) << "without offers nothing turns over";
}

TEST_F(MerchantStall, OnlyAYesSparesThePlayerTheNextQuestionOfTheDay)
{
    tools()->initMerchanteInfo(serverData(R"({"k8": 100})"));
    // The stored key equals today's end and the stored cost is 20, as if the player had agreed to
    // 20 today. The offers cost 30, so he is asked all the same.
    UserDefaults::shared()->setText("merchante.fresh.key", CC_ITOA(GlobalData::shared()->nextDayTime));
    UserDefaults::shared()->setInt("merchante.fresh.cost", 20);
    enter(offers(hour, "\"bestItem\": {}", 30));
    post(StoreBuyConfirmDialog::bought);
    for (int i = 0; i < 2; ++i)
    {
        tap(m_view, "m_btnRefresh");
        ASSERT_TRUE(top<YesNoDialog>()) << "he has not said yes";
        // A touch beside the dialog closes it without a yes. The second round shows that this
        // isn't remembered as consent.
        touch(Point(5, 5));
        pass(1s);
        ASSERT_EQ(top(), m_view);
    }
    EXPECT_THAT(server.sent("hot.item.refresh"), IsEmpty());
    // The yes at 30 is given in the first round, whose answer raises the cost to 40. In the second
    // round the request goes out without a question, although the price has changed again.
    for (const int cost : {30, 40})
    {
        tap(m_view, "m_btnRefresh");
        if (cost == 30)
            sayYes();
        reply("hot.item.refresh", offers(hour, "\"bestItem\": {}", 40));
        pass(3s);
    }
    EXPECT_THAT(server.sent("hot.item.refresh"), SizeIs(2)) << "another price is asked about once a day";
}

TEST_F(MerchantStall, ARefusedOrLostRefreshLeavesHimInBusiness)
{
    enter(offers(hour, "\"bestItem\": {}", 0));
    picture("MerchantView-talk");
    // A refresh that costs nothing shows no price on its button.
    EXPECT_EQ(shownTexts(node(m_view, "m_btnRefresh")), "");
    for (const bool isLost : {false, true})
    {
        tap(m_view, "m_btnRefresh");
        EXPECT_TRUE(isWaiting());
        if (isLost)
            giveUp();
        else
            reply("hot.item.refresh", R"({"errorCode": "104928"})");
        pass(1s);
        EXPECT_FALSE(isWaiting());
        EXPECT_FALSE(tools()->getMerchante_animation());
        EXPECT_THAT(findDownwards<MerchantCell>(m_view), SizeIs(1));
        const size_t asked = server.sent("hot.item.v2.get").size();
        post(LogInData::renewed);
        // The bool counts as 0 or 1. After a refusal the panel knows that its offers still hold;
        // after a lost answer the server may have changed them, so a renewed login makes it ask
        // once more.
        EXPECT_THAT(server.sent("hot.item.v2.get"), SizeIs(asked + isLost)) << "it may have brought others";
    }
    EXPECT_THAT(server.sent("hot.item.refresh"), SizeIs(2));
}

TEST_F(MerchantStall, ANewDayBringsNewOffersAndTheRewardsOfMonthCards)
{
    MonthCardInfo card(nullptr);
    card.buy = card.accepted = true;
    card.count = 30;
    GlobalData::shared()->monthCards.emplace("c", card);
    // The day ends five seconds from now: enter() uses one of them, and the six below go past the
    // end while the purchase dialog is open.
    GlobalData::shared()->nextDayTime = serverTime() + 5;
    enter(offers(hour));
    tap(row(0), "m_buyBtnSpr1");
    ASSERT_TRUE(top<StoreBuyConfirmDialog>());
    pass(6s);
    EXPECT_THAT(server.sent("hot.item.v2.get"), SizeIs(2));
    // The new day makes the card's reward due again, so accepted is reset without word from the
    // server.
    EXPECT_FALSE(GlobalData::shared()->monthCards.at("c").accepted);
    reply("hot.item.v2.get", offers(wood));
    EXPECT_THAT(shownTexts(row(0)), HasSubstr("5,000"));

    enter(offers(wood));
    Clock::pass(86400);
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    // The four requests are the first opening, the new day, the second opening, and the return to
    // the first panel, which notices that its day has passed.
    EXPECT_EQ(server.sent("hot.item.v2.get").size(), 4) << "the day ended under another panel";
    // The test put the card into shared data itself, so it takes it out again.
    GlobalData::shared()->monthCards.clear();
}
} // namespace
