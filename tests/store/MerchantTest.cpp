/*
 * Checks how ToolController keeps the merchant's offers: their order, what a purchase takes and
 * brings, and how his state follows the server. Offers are fed in as server answers through
 * retMerchantItems and read back from m_merchantItems, where buy() also finds the row to order
 * from. The last test sends the commands to a local server that answers by itself. The controller
 * is a singleton, so the fixture purges it after each test.
 */
#include "Net/command/MerchantCommands.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/files/UserDefaults.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{
constexpr int speedUp = 200201;
constexpr int leather = 200701;

class Merchant : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->playerInfo.gold = 100;
        // Nine leather cover the offer called hour, which costs 3 of them; 100 gold cover wood at
        // 40 but not food at 400.
        tools()->initToolData(serverData(R"({"items": [{"itemId": 200701, "count": 9, "uuid": "m"}]})"));
    }
    void TearDown() override
    {
        Game::TearDown();
        ToolController::purgeData();
    }

    static ToolController* tools() { return ToolController::getInstance(); }
    static int owned(int id) { return tools()->getToolInfoById(id).getCNT(); }
    static std::vector<int> offers()
    {
        std::vector<int> ids;
        for (const MerchantToolInfo& offer : tools()->m_merchantItems)
            ids.push_back(offer.itemId);
        return ids;
    }
    static void offer(const std::string& list)
    {
        tools()->retMerchantItems(
            serverData(json(R"({"bestItem": {"goodsId": "7"}, "hotItem": [...]})", list)));
    }
    void reply(const std::string& params)
    {
        server.replies("hot.item.v2.buy", params);
        frame();
    }
    void buy(int index)
    {
        // Rows are counted from 1, so buy(1) orders m_merchantItems[0].
        const MerchantToolInfo chosen = tools()->m_merchantItems[index - 1];
        tools()->m_merchantBuyIndex = index;
        tools()->buyMerchantTool(std::to_string(chosen.itemId), chosen.itemNum, chosen.price,
                                 chosen.priceType, VoidCallback::create(&buyer, &Buyer::done), 1);
    }
    class Buyer : public RefObject
    {
    public:
        void done() { ++purchases; }
        int purchases = 0;
    };
    // A member and not a local of buy(), because the callback points to it and is called when an
    // answer arrives later.
    Buyer buyer;

    const std::string wood = R"({"itemId": 0, "itemNum": 500, "num": 2, "price": 40, "priceType": 5})";
    const std::string food = R"({"itemId": 3, "itemNum": 500, "num": 2, "price": 400, "priceType": 5})";
    const std::string hour = R"({"itemId": 200201, "itemNum": 5, "num": 2, "price": 3, "priceType": 200701})";
};
} // namespace

TEST_F(Merchant, OffersKeepTheirPlaces)
{
    offer(food + "," + wood + "," + hour);
    // Without a saved order the list appears back to front: food, wood, hour become hour, wood,
    // food.
    EXPECT_THAT(offers(), ElementsAre(speedUp, 0, 3));
    EXPECT_EQ(tools()->m_merchantBestItem.itemId, 0);
    // The swap gives food, wood, hour. Once saved, that order wins over the one in which the same
    // three arrive next.
    std::swap(tools()->m_merchantItems[0], tools()->m_merchantItems[2]);
    tools()->saveMerchanteIndex();
    offer(wood + "," + hour + "," + food);
    EXPECT_THAT(offers(), ElementsAre(3, 0, speedUp));
    offer(wood + "," + hour + "," + hour); // not the three that were saved
    EXPECT_THAT(offers(), ElementsAre(speedUp, speedUp, 0));
    // Offers that don't match the saved ones are stored in their new order, as id:itemNum pairs.
    EXPECT_EQ(UserDefaults::shared()->getText("tool.merchante.save.index"), "200201:5,200201:5,0:500");
}

TEST_F(Merchant, TakesHisPriceOnceAndOnlyForWhatHeGives)
{
    offer(food + "," + wood + "," + hour);
    buy(3); // too dear
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 1);
    EXPECT_TRUE(server.sent("hot.item.v2.buy").empty());
    buy(1);
    EXPECT_EQ(server.sent("hot.item.v2.buy")[0]["itemNum"], "5");
    // Neither a refusal nor a lost answer may take the leather or call the buyer back.
    reply(R"({"errorCode": "104928"})");
    buy(1);
    giveUp();
    EXPECT_EQ(owned(leather), 9);
    EXPECT_EQ(buyer.purchases, 0);

    buy(1);
    tools()->m_merchantBuyIndex = 3; // another row has been pressed since
    // The answer belongs to the row that was ordered, not to the one pressed since. It doesn't
    // mention leather, so the price is taken off here: 9 - 3 = 6.
    server.pushes("hot.item.v2.buy", R"({"item": {"itemId": 200201, "count": 5, "uuid": "s"},
        "hotItem": {"itemId": 200201, "itemNum": 5, "num": 1, "price": 3, "priceType": 200701}})");
    EXPECT_EQ(owned(speedUp), 5);
    EXPECT_EQ(owned(leather), 6);
    EXPECT_EQ(tools()->m_merchantItems[0].num, 1);
    buy(2);
    server.pushes("hot.item.v2.buy", R"({"remainGold": 60, "hotItem": {"itemId": 200701, "itemNum": 2,
        "num": 1, "price": 40, "priceType": 5}})");
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 60);
    EXPECT_THAT(offers(), ElementsAre(speedUp, leather, 3)) << "another offer takes the place";
    EXPECT_EQ(tools()->m_merchantItems[1].type, MerchantToolInfo::item) << "wood was there";
    // Five orders were tried: one was too dear, one refused, one lost and two went through.
    EXPECT_EQ(buyer.purchases, 2);
}

TEST_F(Merchant, TellsWhenHeIsGone)
{
    server.pushes("push.businessman.refresh", R"({"isOpen": 0, "k8": 50})");
    EXPECT_EQ(tools()->getMerchante_state(), 0);
    EXPECT_EQ(tools()->getMerchanteCostTip(), 50);
    server.pushes("push.businessman.refresh", R"({"isOpen": 1})");
    EXPECT_EQ(tools()->getMerchante_state(), 2);
}

TEST_F(Merchant, TheLocalServerTrades)
{
    Server::behaves();
    (new ToolMerchantGetCommand)->sendAndRelease();
    await([] { return offers().size() == 3; });
    buy(2);
    await([this] { return buyer.purchases == 1; });
    (new ToolMerchantRefreshCommand)->sendAndRelease();
    await([] { return offers().size() == 2; });
    // The fixture gave 100 gold, so this balance can only come from the server.
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 1480);
}
