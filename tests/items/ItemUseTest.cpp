/*
 * Checks the item logic step by step, with replies that the tests write themselves: the catalogue,
 * pushes, uses, purchases, rewards, and the views of chest, bag and bundles. A call such as
 * useTool or buyTool first decides whether to send at all, and then reply, giveUp or server.pushes
 * determines how the request ends. Counts in replies are new totals, not differences, which is why
 * so many checks compare the stock before and after. SetUp gives each test the same gold and the
 * same items, and the expected numbers build on these.
 */
#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/RewardController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "model/stateEffect.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/BackpackView.h"
#include "view/popup/items/BatchBuyItemView.h"
#include "view/popup/items/ChestUseView.h"
#include "view/shapes/ListView.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
constexpr int speedUp = 200201;
constexpr int wood = 200301;
constexpr int nameScroll = 200021;
constexpr int harvest = 200027; // starts the status 501027
constexpr int chest = 200501;

class ItemUse : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        // The gold sets the limit for the purchases below: at 5 each, 100 speed-ups cost exactly
        // 500 and can be paid, while 101 cannot.
        GlobalData::shared()->playerInfo.gold = 500;
        tools()->initToolData(serverData(R"({"items": [
            {"itemId": 200201, "count": 7, "uuid": "s"}, {"itemId": 200301, "count": 3, "uuid": "w"},
            {"itemId": 200021, "count": 2, "uuid": "n"}, {"itemId": 200027, "count": 2, "uuid": "h"},
            {"itemId": 200501, "count": 3, "uuid": "c"}, {"itemId": 9, "count": 5}]})"));
    }

    static ToolController* tools() { return ToolController::getInstance(); }
    static int owned(int id) { return tools()->getToolInfoById(id).getCNT(); }
    static YesNoDialog* dialog() { return dynamic_cast<YesNoDialog*>(top()); }
    // Counts the callbacks it receives. buyAgain starts another purchase from within a callback,
    // which shows whether the first purchase is cleared away before its buyer is told.
    class Buyer : public RefObject
    {
    public:
        void done() { ++purchases; }
        void buyAgain()
        {
            ++purchases;
            ToolController::getInstance()->buyTool(wood, 1, VoidCallback::create(this, &Buyer::done));
        }
        int purchases = 0;
    };
    Buyer buyer;
};
} // namespace

TEST_F(ItemUse, TheCatalogueKnowsWhereEachItemIsShown)
{
    EXPECT_THAT(tools()->m_pageTools[2],
                ElementsAre(200200, 200201, 200202, 200203, 200204, 200231, 200232, 200233, 200234));
    EXPECT_EQ(tools()->m_bagTools.front(), harvest);
    EXPECT_THAT(tools()->m_materials, Contains(200701));
    EXPECT_THAT(tools()->m_statusGroups[11], SizeIs(3)) << "a beginner's and two that are sold";
    // This counts kinds, not pieces: five of the six rows in SetUp are in the catalogue, though
    // they hold 17 pieces together.
    EXPECT_EQ(tools()->getTotalCountInBag(), 5);
    EXPECT_EQ(owned(9), 0) << "not in the catalogue";
    EXPECT_EQ(tools()->getSPDItem(7), speedUp);
    tools()->initToolReward(serverData(R"({"store": [{"id": 200501, "reward": [{"type": 7, "value":
        {"id": 200201, "num": 2}}, {"type": 5, "value": 30}]}, {"id": 1}]})"));
    ASSERT_TRUE(tools()->findToolRewards(chest));
    EXPECT_EQ(tools()->findToolRewards(chest)->at(1).num, 30);
    // The entry with id 1 has no reward list, so nothing is found for it.
    EXPECT_FALSE(tools()->findToolRewards(1));
}

TEST_F(ItemUse, PushesTellTheNewTotals)
{
    Listener changes({ToolController::toolChange});
    // The count replaces the stock: 7 becomes 9, not 16.
    server.pushes("push.item.add", R"({"itemId": 200201, "count": 9, "uuid": "s2"})");
    server.pushes("push.item.del", R"({"itemId": 200301, "count": 0, "uuid": ""})");
    server.pushes("push.item.add", R"({"itemId": 77, "count": 9})");
    EXPECT_EQ(owned(speedUp), 9);
    EXPECT_EQ(owned(wood), 0);
    EXPECT_THAT(tools()->m_newTools, ElementsAre(speedUp));
    // Three pushes cause two notifications, since item 77 is not in the catalogue and is passed
    // over without being added.
    EXPECT_THAT(changes.heard, ElementsAre("-", "-"));
    EXPECT_FALSE(tools()->m_toolInfos.contains(77));
}

TEST_F(ItemUse, AnItemMayNeedANewerApp)
{
    GlobalData::shared()->appVersion = "1.9.5";
    const struct
    {
        // The parts of a version are compared as numbers: 1.10.0 is newer than 1.9.5 because 10 is
        // more than 9, although as text it would come first.
        const char* needs;
        bool isNewer;
    } cases[] = {{"", false}, {"1.9.5", false}, {"1.8.9", false}, {"1.10.0", true}, {"1.9", true}};
    for (const auto& each : cases)
    {
        EXPECT_EQ(tools()->isNewVersionGoods(each.needs), each.isNewer) << each.needs;
        EXPECT_EQ(dialog() != nullptr, each.isNewer) << each.needs;
        // Closes the dialog of this case, or the next one would seem to have opened it.
        closeAll();
    }
}

TEST_F(ItemUse, AUseChangesNothingBeforeTheServerAgrees)
{
    // Both refusals happen before a request is made: the first asks for 8 of 7 speed-ups, the
    // second for an item whose level limit has been raised to 40.
    EXPECT_FALSE(tools()->useTool(speedUp, 8));
    tools()->getToolInfoById(wood).limitLv = 40;
    EXPECT_FALSE(tools()->useTool(wood));
    EXPECT_THAT(server.sent("item.use"), IsEmpty());

    EXPECT_TRUE(tools()->useTool(speedUp, 5));
    // The stock is still 7 while the request is under way, and it stays so after an error or when
    // the reply fails to come.
    EXPECT_EQ(owned(speedUp), 7);
    const auto sent = server.sent("item.use");
    ASSERT_THAT(sent, SizeIs(1));
    EXPECT_EQ(sent[0]["uuid"] + sent[0]["num"] + sent[0]["dragon_uuid"], "s5");
    reply("item.use", R"({"errorCode": "104928"})");
    EXPECT_EQ(owned(speedUp), 7);

    // The listener starts after the error, so the one notification it hears belongs to the request
    // that was given up.
    Listener refreshed({ToolController::refreshToolData});
    tools()->useTool(speedUp, 5);
    giveUp();
    EXPECT_EQ(owned(speedUp), 7);
    EXPECT_THAT(refreshed.heard, ElementsAre("-"));
}

TEST_F(ItemUse, TwoUsesThatLeaveTheSameStockBothCount)
{
    // Both replies tell a count of 6. The stamina differs, so the second value of 90 proves that
    // the reply took effect although the stock did not change.
    for (const int stamina : {80, 90})
    {
        tools()->useTool(speedUp);
        reply("item.use",
              json(R"({"itemId": 200201, "count": 6, "itemEffectObj": {"stamina": ?}})", stamina));
        EXPECT_EQ(WorldController::getInstance()->currentStamina, stamina);
    }
}

TEST_F(ItemUse, AStrongerEffectStaysAndAWeakerOneIsReplacedWhenThePlayerAgrees)
{
    auto& ends = GlobalData::shared()->statusEndTimes;
    constexpr int shield = 200601;
    tools()->addTool(shield, 2, "p");
    // While the stronger effect runs, the dialog only informs: confirming it sends nothing.
    ends[500002] = worldTime() + 60;        // group 1102
    EXPECT_FALSE(tools()->useTool(shield)); // group 1101
    ASSERT_TRUE(dialog());
    press(dialog(), "keyPressedBtnOk");
    EXPECT_THAT(server.sent("item.use"), IsEmpty());

    // The stronger effect has to end first, or it would still block the shield and the question
    // about replacing would not come up.
    ends[500002] = 0;
    ends[500001] = worldTime() + 60;
    EXPECT_FALSE(tools()->useTool(shield, 2));
    EXPECT_THAT(server.sent("item.use"), IsEmpty());
    press(dialog(), "keyPressedBtnOk");
    const auto sent = server.sent("item.use");
    ASSERT_THAT(sent, SizeIs(1));
    // Two shields were asked for, but a replacement uses one and tells the server so.
    EXPECT_EQ(sent[0]["num"] + sent[0]["replace"], "1true");
}

TEST_F(ItemUse, ARenameWithoutAReplyHasUsedItsScroll)
{
    tools()->useItemChnageName(nameScroll, "Berta");
    EXPECT_EQ(server.sent("user.modify.nickName")[0]["goodsUid"], "n");
    // Unlike useTool, the renaming takes the scroll from the stock when it sends the request, and
    // giving up does not return it.
    EXPECT_EQ(owned(nameScroll), 1);
    giveUp();
    EXPECT_EQ(owned(nameScroll), 1);
}

TEST_F(ItemUse, TheReplyTellsWhatTheItemDid)
{
    GlobalData* global = GlobalData::shared();
    global->armyMap["107000"].free = 5;
    global->statusEndTimes[501000] = 99;
    // This effect has the same stateId as the one in the reply, which therefore replaces it: one
    // entry remains, and the free time becomes 300 instead of 60 + 300 = 360.
    stateEffect former;
    former.stateId = 503001;
    former.effVal = 60;
    global->stateEffects[72] = {former};
    tools()->retUseTool(serverData(R"({"itemId": 200027, "count": 1, "itemEffectObj": {"oldStatus": 501000,
        "effectState": {"startTime": "7000", "501027": "9000000", "500002": "8000000"},
        "status": [{"effNum": 72, "effVal": 300, "stateId": 503001}],
        "remainGold": 490, "vip": {"score": 30, "vipEndTime": 5000}, "armyId": "107000", "free": -4,
        "cityDefValue": 70, "lastCityDefTime": 12}})"),
                        "");
    EXPECT_EQ(owned(harvest), 1);
    EXPECT_EQ(global->statusEndTimes[501000], 0);
    // The reply gives milliseconds, and 9,000,000 of them become 9,000 seconds here. The
    // protection time below keeps its milliseconds.
    EXPECT_EQ(global->statusEndTimes[501027], global->changeTime(9000));
    EXPECT_EQ(global->playerInfo.protectionEndTime, 8000000);
    EXPECT_EQ(tools()->m_statusItems[0]->getText("startTime"), "7000");
    // The end stored here is that of 500002, not that of 501027, which the reply names as well.
    EXPECT_EQ(tools()->m_statusItems[0]->getText("endTime"), "8000000");
    ASSERT_THAT(global->stateEffects[72], SizeIs(1));
    EXPECT_EQ(global->freeSpeedUpTime, 300);
    EXPECT_EQ(global->playerInfo.gold, 490);
    EXPECT_EQ(global->playerInfo.vipPoints, 30);
    // The number in the reply is a total and cannot go below zero: -4 becomes 0, whereas adding it
    // to the 5 from above would give 1.
    EXPECT_EQ(global->armyMap["107000"].free, 0);
    EXPECT_EQ(global->cityDefenceValue, 70);
}

TEST_F(ItemUse, APurchaseCostsOnlyWhatTheServerSells)
{
    Listener ends({ToolController::purchaseEnd});
    // 101 * 5 = 505 is more than the 500 gold, so a popup appears and no request goes out.
    EXPECT_FALSE(tools()->buyTool(speedUp, 101, nullptr)); // 5 each
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 1);
    EXPECT_THAT(server.sent("item.buy"), IsEmpty());

    const auto buy = [this]
    { return tools()->buyTool(speedUp, 100, VoidCallback::create(&buyer, &Buyer::buyAgain)); };
    EXPECT_TRUE(buy());
    reply("item.buy", R"({"errorCode": "104928"})");
    EXPECT_TRUE(buy());
    giveUp();
    EXPECT_EQ(owned(speedUp), 7);
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 500);
    EXPECT_EQ(buyer.purchases, 0);
    // An error names the item whose purchase ended, while giving up names none. The purchase
    // refused at the start is not announced, as it never got under way.
    EXPECT_THAT(ends.heard, ElementsAre("200201", "-"));

    EXPECT_TRUE(buy());
    GlobalData::shared()->playerInfo.crystal = 9;
    reply("item.buy", R"({"item": {"itemId": 200201, "count": 107, "uuid": "s"}, "remainGold": 10,
        "remainCrystal": 0})");
    EXPECT_EQ(owned(speedUp), 107);
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 10);
    EXPECT_EQ(GlobalData::shared()->playerInfo.crystal, 9) << "they were not asked for";
    // The first reply runs buyAgain, which counts one and sends the purchase of wood before it
    // returns. The next reply then has to reach done, and makes it two.
    EXPECT_EQ(buyer.purchases, 1);
    // What the callback buys has its own callback.
    server.pushes("item.buy", R"({"item": {"itemId": 200301, "count": 4, "uuid": "w"}, "remainGold": 5})");
    EXPECT_EQ(buyer.purchases, 2);
    EXPECT_EQ(owned(wood), 4);
}

TEST_F(ItemUse, EachOfTwoPurchasesUnderWayTellsItsOwnBuyer)
{
    Buyer second;
    tools()->buyTool(speedUp, 1, VoidCallback::create(&buyer, &Buyer::done));
    tools()->buyTool(wood, 1, VoidCallback::create(&second, &Buyer::done));
    reply("item.buy", R"({"item": {"itemId": 200201, "count": 8, "uuid": "s"}})");
    EXPECT_EQ(buyer.purchases, 1);
    // Each request keeps its own callback. With one shared place for both, the reply for the
    // speed-ups would have told the second buyer.
    EXPECT_EQ(second.purchases, 0);
    reply("item.buy", R"({"item": {"itemId": 200301, "count": 4, "uuid": "w"}})");
    EXPECT_EQ(second.purchases, 1);
}

TEST_F(ItemUse, HotOffersHaveTheirOwnPrice)
{
    tools()->retHotItems(serverData(R"({"hotItem": [{"itemId": 200201, "num": 10, "price": 3}]})"));
    EXPECT_TRUE(tools()->getToolInfoById(speedUp).isHot);
    // The offer's own price of 3 applies: 167 * 3 = 501 is one more than the gold at hand, while
    // two cost 6 and leave 494.
    EXPECT_FALSE(tools()->buyHotTool(speedUp, 167));
    EXPECT_TRUE(tools()->buyHotTool(speedUp, 2));
    EXPECT_EQ(server.sent("hot.item.buy")[0]["price"], "3");
    reply("hot.item.buy",
          R"({"item": {"itemId": 200201, "count": 9}, "hotItem": {"num": 8}, "remainGold": 494})");
    EXPECT_EQ(tools()->getToolInfoById(speedUp).hotStock, 8);
    EXPECT_EQ(owned(speedUp), 9);
}

TEST_F(ItemUse, AnItemThatFliesOutLeavesTheScreenFree)
{
    const auto popups = []
    { return SceneController::getInstance()->getCurrentLayerByLevel(4)->getChildrenCount(); };
    const int before = popups();
    tools()->flyToolReward(speedUp);
    // The flight adds two nodes to the popup level, and both have to be gone three seconds later,
    // so that the screen takes touches again.
    EXPECT_EQ(popups(), before + 2);
    pass(1s);
    picture("ItemFliesOut");
    pass(2s);
    EXPECT_EQ(popups(), before);
}

TEST_F(ItemUse, RewardsAreGivenInTheirOrderAndOnce)
{
    auto* rewards = RewardController::getInstance();
    const CCSafeObject<ValueArray> list = serverData(R"({"reward": [{"type": 0, "value": 1200, "total": 5000},
        {"type": 9, "value": 30}, {"type": 7, "value": {"itemId": 200301, "count": 6}},
        {"type": 6, "value": 10, "total": 70}, {"type": 19, "value": 5}, {"type": 8, "value": 5}]})")
                                              ->getArray("reward");
    // The text does not follow the order of the list: types 6 and 9 come first, then the resource,
    // then the item. The wood item counts 6 - 3 = 3, its new total less what is owned, and the
    // entries of types 19 and 8 are left out.
    const std::string text = localText("107509") + " + 10  " + localText("107510") + " + 30  " +
                             rewards->getNameByType(0, 0) + " + 1,200  " +
                             tools()->getToolInfoById(wood).getName() + " + 3  ";
    EXPECT_EQ(rewards->getRewardNameInArrayByIndex(list, 1), localText("107510"));
    // The index follows the order of the text: index 3 is the item with its 3 new pieces, though
    // the list itself has type 6 in that place.
    EXPECT_EQ(rewards->getRewardCountInArrayByIndex(list, 3), 3);
    EXPECT_EQ(rewards->getRewardCountInArrayByIndex(list, 4), 0);
    EXPECT_EQ(list->count(), 6);
    EXPECT_EQ(rewards->retReward(list, true), text);
    // Giving the rewards empties the list, so a second call with the same list finds nothing to
    // give.
    EXPECT_EQ(list->count(), 0);
    EXPECT_EQ(rewards->retReward(list, true), "");
    list->add(serverData(R"({"type": 14, "value": {"itemId": 1001011, "uuid": "e9"}})"));
    EXPECT_EQ(rewards->retReward(list, true), rewards->getNameByType(14, 1001011) + " + 1  ");
    EXPECT_EQ(owned(wood), 6);
    EXPECT_EQ(GlobalData::shared()->resourceInfo.wood, 5000);
    EXPECT_EQ(GlobalData::shared()->playerInfo.exp, 70);
}

TEST_F(ItemUse, RewardsOfReportsBecomeLists)
{
    auto* rewards = RewardController::getInstance();
    // Upper and lower case matter: the two spellings stand for different types.
    EXPECT_EQ(rewards->getTypeByName("gold"), 5);
    EXPECT_EQ(rewards->getTypeByName("Gold"), 4);
    // Two of the four entries survive, and the second of them is the goods entry with type 7, id
    // 12 and value 3.
    const ValueArray* boss = rewards->getBossReward("exp,0,500|goods,12,3|gold,0,9|wood,1");
    ASSERT_EQ(boss->count(), 2);
    const auto* goods = dynamic_cast<ValueDict*>(boss->get(1));
    EXPECT_EQ(goods->getText("t") + " " + goods->getText("id") + " " + goods->getText("v"), "7 12 3");
    const ValueArray* scouted =
        rewards->getRewardArr(serverData(R"({"food": 90, "exp": 5, "food_not_collected": 30})"));
    // Three keys give two entries, because the amount not yet collected is carried as notCollect
    // instead of having an entry of its own.
    ASSERT_EQ(scouted->count(), 2);
    EXPECT_EQ(dynamic_cast<ValueDict*>(scouted->get(1))->getText("notCollect"), "30");
}

TEST_F(ItemUse, AChestShowsWhatItHeldAndGivesItWhenItCloses)
{
    tools()->useTool(chest);
    reply("item.use", R"({"itemId": 200501, "count": 2, "itemEffectObj": {"reward": [
        {"type": 0, "value": 1200, "total": 5000}, {"type": 6, "value": 10, "total": 70},
        {"type": 7, "value": {"itemId": 200201, "count": 9}}, {"type": 7, "value": {"itemId": 200201, "count": 12}}]}})");
    auto* view = top<ChestUseView>();
    ASSERT_TRUE(view);
    pass(500ms);
    picture("ChestUseView");
    EXPECT_EQ(view->numberOfCellsInTableView(nullptr), 3);
    // The chest is already used up, but its contents are not given while the view is open. The
    // touch in the middle leaves it open, and the one near the bottom closes it.
    EXPECT_EQ(owned(speedUp), 7);
    touch({320, 568});
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 1);
    touch({320, 60});
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
    // The two counts for the speed-ups, 9 and 12, are totals, so the later one stands and they are
    // not added up.
    EXPECT_EQ(owned(speedUp), 12);
    EXPECT_EQ(GlobalData::shared()->resourceInfo.wood, 5000);
}

TEST_F(ItemUse, TwoChestsAtOnceGiveWhatTheLaterOneTells)
{
    int chests = owned(chest);
    tools()->useTool(chest);
    tools()->useTool(chest);
    for (const int count : {9, 12})
        server.pushes("item.use",
                      json(R"({"itemId": 200501, "count": ?, "itemEffectObj": {"reward": [{"type": 7,
                "value": {"itemId": 200201, "count": ?}}]}})",
                           --chests, count));
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 2);
    touch({320, 60});
    touch({320, 60});
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
    // Closing both views must leave the total that was told last: the 9 from the earlier reply may
    // not overwrite the 12.
    EXPECT_EQ(owned(speedUp), 12);
}

TEST_F(ItemUse, TheLocalServerOpensChestsAndSells)
{
    // From here on the local server answers by itself, so the test waits for changes with await
    // instead of writing replies.
    Server::behaves();
    // The local server goes by its own uuid for the chest, so the one from SetUp has to be
    // replaced before the use is sent.
    tools()->getToolInfoById(chest).uuid = "item-200501";
    tools()->useTool(chest);
    await([] { return owned(chest) == 2; });
    EXPECT_TRUE(top<ChestUseView>());
    tools()->buyTool(wood, 2);
    await([] { return owned(wood) > 3; });
}

TEST_F(ItemUse, ADayOfTheSignInOnlyShowsItsRewards)
{
    auto* view = open<ChestRDView>(serverData(R"({"day": 99999, "itemEffectObj": {"reward": [
        {"type": 7, "value": {"id": 200201, "num": 2}}, {"type": 5, "value": {"num": 30}}]}})"));
    EXPECT_EQ(text(view, "m_titleLabel"), localText("106051"));
    touch({320, 60});
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
    // Closing this view gives nothing, unlike ChestUseView: the speed-ups stay at 7.
    EXPECT_EQ(owned(speedUp), 7);
}

TEST_F(ItemUse, TheBagShowsWhatThePlayerOwns)
{
    auto* bag = openPanel<BackpackView>(0, BackpackView::speedUps);
    auto* list = node(bag, "m_infoList");
    const auto grid = [&] { return static_cast<ListView*>(list->getChildren()[0]); };
    EXPECT_FALSE(grid()->isTouchEnabled());
    // The button of the tab on show is disabled, and choosing another tab enables it again.
    EXPECT_FALSE(isEnabled(bag, "m_spdBtn"));
    // One slot more than fills the list, six in a row.
    const int slots = static_cast<int>(list->getContentSize().height / 110 * 6) + 1;
    EXPECT_EQ(grid()->getDataSource()->numberOfCellsInTableView(grid()), (slots + 5) / 6);
    press(bag, "onClickResBtn");
    EXPECT_TRUE(isEnabled(bag, "m_spdBtn"));
    picture("BackpackViewResources");
    auto* slot = dynamic_cast<BackpackCell*>(grid()->shownCell(0));
    ASSERT_TRUE(slot);
    push("push.item.del", R"({"itemId": 200301, "count": 0})");
    bag->showList(false);
    EXPECT_EQ(grid()->getDataSource()->numberOfCellsInTableView(grid()), 0);
}

TEST_F(ItemUse, ABuyButtonWorksAgainHoweverThePurchaseEnds)
{
    // Five entries give three rows, since 7 and 1;2;3 are not pairs of amount and price. Row 1
    // sells 1,000 for 400 gold, and row 2 asks 9,999, more than the player has.
    tools()->getToolInfoById(speedUp).sales = "1;5|7|1000;400|2;9999|1;2;3";
    auto* view = openPanel<BatchBuyItemView>(speedUp, 20);
    EXPECT_EQ(findAll<BatchItemCell>(view).size(), 3u);
    auto* table = static_cast<ListView*>(node(view, "m_infoList")->getChildren()[0]);
    const auto buy = [&](int row) { press(table->shownCell(row), "onClickBuyBtn"); };
    const auto sent = [this] { return server.sent("item.buy").size(); };
    buy(2); // too dear
    EXPECT_EQ(sent(), 0u);
    PopupViewController::getInstance()->removeLastPopupView();
    buy(1);
    // The second press comes while the first purchase is under way, and must not send another
    // request.
    buy(1);
    EXPECT_EQ(sent(), 1u);
    reply("item.buy", R"({"errorCode": "104928"})");
    // The button has to work again after an error, and likewise after the purchase is given up
    // below.
    buy(1);
    EXPECT_EQ(sent(), 2u);
    giveUp();
    buy(1);
    buy(0); // the same item: is not sent, and takes the callback
    EXPECT_EQ(sent(), 3u);
    reply("item.buy", R"({"item": {"itemId": 200201, "count": 1007, "uuid": "s"}, "remainGold": 100})");
    EXPECT_EQ(text(view, "m_nameLabel"),
              localText("104911", {tools()->getToolInfoById(speedUp).getName(), "1,007", "20"}));
    // The purchase is over and 100 gold is left, so row 0 with its price of 5 can be bought now,
    // although the same press was ignored before the reply.
    buy(0);
    EXPECT_EQ(sent(), 4u);
}
