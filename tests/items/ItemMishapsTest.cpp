/*
 * Sends the game's item requests through a troubled exchange with a server and checks the exact
 * totals of stock, gold and resources afterwards. Most tests hand survivesMishaps a command name,
 * a step that sends the request and, where something must exist first, a step that prepares it.
 * The expected totals are those of a single request, so one that counted twice or was lost would
 * show up in them. ItemPlayer supplies the shared helpers, and its waiting ones return once the
 * reply has taken effect. The last test opens one screen after another and logs in anew over it.
 */
#include "Ext/Everyday.h"
#include "Net/command/CommodityCommands.h"
#include "Net/command/ItemCommands.h"
#include "Net/command/MerchantCommands.h"
#include "controller/CommodityController.h"
#include "controller/EquipmentController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "engine/node/Layer.h"
#include "items/StatusRow.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/items/BackpackView.h"
#include "view/popup/items/BatchBuyItemView.h"
#include "view/popup/items/ChestUseView.h"
#include "view/popup/items/ComposeView.h"

namespace
{
constexpr int speedUp = 200201;
constexpr int woodPile = 200301;
constexpr int chest = 200501; // 2,000 wood, as much food, three speed-ups
constexpr int warCry = 200603;
constexpr int ore = 200702;
constexpr int plate = 200801;
constexpr int hinge = 200802;
constexpr int goldenChest = 200803;

// The helpers that read singletons are static, so lambdas that capture nothing can call them; buy,
// openChest and tapBeside are not, and a lambda that uses them has to capture this.
class ItemPlayer : public Player
{
protected:
    static ToolController* tools() { return ToolController::getInstance(); }
    static int owned(int id) { return tools()->getToolInfoById(id).getCNT(); }
    static int gold() { return GlobalData::shared()->playerInfo.gold; }
    static int wood() { return GlobalData::shared()->resourceInfo.wood; }

    void buy(int id)
    {
        // The wait compares with the count before the purchase, since the player may own some
        // already: with 24 speed-ups in stock it ends at 25.
        const int before = owned(id);
        tools()->buyTool(id, 1);
        await([=] { return owned(id) > before; });
    }
    void openChest(int id = chest)
    {
        tools()->useTool(id);
        // The cast gives null while something else is on top, so the wait ends only when the view
        // of the opened chest has come up.
        await([] { return dynamic_cast<ChestUseView*>(top()); });
    }
    void tapBeside()
    {
        // A touch here closes the topmost chest, which then hands over its contents. Two open
        // chests need two calls.
        touch({320, 150});
        pass(1s);
    }
    static void showCompose()
    {
        PopupViewController::getInstance()->addPopupView(ComposeView::create(plate));
    }
};

// Using

using ItemUseMishaps = ItemPlayer;

TEST_F(ItemUseMishaps, AResourceItem)
{
    // One pile is worth 1,000 wood, so three turn the 52,000 of the start into 55,000. If the use
    // counted twice, there would be 58,000.
    survivesMishaps("item.use", [] { tools()->useTool(woodPile, 3); });
    EXPECT_EQ(owned(woodPile), 15);
    EXPECT_EQ(wood(), 55000);
}

TEST_F(ItemUseMishaps, ALastingEffect)
{
    constexpr int status = 501101;
    // The lambda returns a copy of the map as it is at the call, so looking up a missing status
    // with [] adds no entry to the shared map.
    const auto& ends = [] { return GlobalData::shared()->statusEndTimes; };
    survivesMishaps(
        "item.use",
        [&]
        {
            EXPECT_FALSE(ends().contains(status)) << "it began without a reply";
            tools()->useTool(warCry);
        },
        [this] { buy(warCry); });
    // The effect lasts 86,400 seconds, which is one day; the ten seconds of tolerance cover the
    // time between the reply and this check.
    EXPECT_NEAR(ends()[status], worldTime() + 86400, 10);

    wait(8h);
    PopupViewController::getInstance()->addPopupInView(ItemStatusView::create());
    pass(1s);
    // Eight of the 24 hours are gone, so 16 / 24 = 2 / 3 of the bar is left.
    EXPECT_NEAR(node(statusRow(top(), 6), "m_progress")->getScaleX(), 2 / 3.0, 0.01);
}

TEST_F(ItemUseMishaps, AChestGivesOnlyWhatTheServerOpens)
{
    const Belongings fresh = belongings();
    // The command has to be held before the chest is used, or its reply could arrive before it can
    // be lost. An error is then pushed in its place, and nothing may have changed.
    server.holds("item.use");
    tools()->useTool(chest);
    server.loses("item.use");
    server.pushes("item.use", R"({"errorCode": "104928"})");
    pass(1s);
    sayYes();
    EXPECT_EQ(belongings(), fresh);

    // The second chest is asked for before the first one's reply has come.
    server.holds("item.use");
    tools()->useTool(chest);
    tools()->useTool(chest);
    server.releases("item.use");
    pass(1s);
    // Both replies open a view of their own, hence the two taps. After them one chest of three is
    // left, and 24 + 2 * 3 = 30 speed-ups are owned.
    EXPECT_EQ(popups(), 2);
    tapBeside();
    tapBeside();
    EXPECT_EQ(owned(chest), 1);
    EXPECT_EQ(owned(speedUp), 30);

    logInAnew();
    openChest();
    logInAnew();
    EXPECT_EQ(belongings(), fresh) << "the open chest of the account before";
}

TEST_F(ItemUseMishaps, AnOpenChestDoesNotUndoWhatComesAfterIt)
{
    // The chest stays open while a pile is used and a speed-up is bought, and gives its contents
    // last. If closing it restored the totals of its own reply, the later purchase would vanish.
    // The sums below name the start, the chest and the later step in that order.
    openChest();
    tools()->useTool(woodPile);
    buy(speedUp);
    tapBeside();
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(owned(speedUp), 24 + 3 + 1);
    EXPECT_EQ(wood(), 52000 + 2000 + 1000);
}

TEST_F(ItemUseMishaps, WhatIsBoughtAndUsedAgainLeavesTheSameAndStillCounts)
{
    // Both rounds end with a stock of 0, so the second use brings the same total as the first. If
    // its reply were dropped as a repetition, the second await would not be met.
    for (int day = 0; day < 2; ++day)
    {
        buy(warCry);
        tools()->useTool(warCry, 1, true, true);
        await([] { return owned(warCry) == 0; });
    }
}

// Buying and composing

using ItemBuyMishaps = ItemPlayer;

TEST_F(ItemBuyMishaps, ABundle)
{
    survivesMishaps(
        "item.buy",
        [this]
        {
            // The table is the first child of the list node, and index 1 is its second row. That
            // bundle costs 270 gold and raises the ore from 35 to 45.
            auto* table =
                static_cast<TableView*>(node(top<BatchBuyItemView>(), "m_infoList")->getChildren()[0]);
            tap(table->cellAtIndex(1), "m_buyBtn");
        },
        [this]
        {
            PopupViewController::getInstance()->addPopupInView(BatchBuyItemView::create(ore, 60));
            pass(1s);
        });
    EXPECT_EQ(owned(ore), 45);
    EXPECT_EQ(gold(), 1500 - 270);
}

TEST_F(ItemBuyMishaps, AHotOffer)
{
    survivesMishaps(
        "hot.item.buy", [] { tools()->buyHotTool(speedUp, 2); },
        [this]
        {
            (new ToolHotGetCommand)->sendAndRelease();
            // The offer has to be known before buyHotTool can buy from it, so the preparation
            // waits until the item is marked as hot.
            await([] { return tools()->getToolInfoById(speedUp).isHot; });
        });
    EXPECT_EQ(gold(), 1500 - 6);
    EXPECT_EQ(tools()->getToolInfoById(speedUp).hotStock, 8);
}

TEST_F(ItemBuyMishaps, CrystalGear)
{
    constexpr int gear = 209001;
    survivesMishaps("crystal.buy", [] { tools()->buyLongJingEquip(gear, 1); });
    EXPECT_EQ(GlobalData::shared()->playerInfo.crystal, 16);
    // Exactly one piece is expected; a request that counted twice would leave two.
    EXPECT_EQ(EquipmentController::getInstance()->FindEquipmentsByType(EquipmentInfo::crystalSite).size(),
              1u);
}

TEST_F(ItemBuyMishaps, Composing)
{
    // Despite its name, m_cancelBtn starts the composing: tapping it sends item.compose, and a
    // goldenChest comes of it.
    survivesMishaps(
        "item.compose", [this] { tap(top<ComposeView>(), "m_cancelBtn"); }, showCompose);
    EXPECT_EQ(owned(goldenChest), 1);
    EXPECT_EQ(owned(plate), 5);
    EXPECT_EQ(owned(hinge), 2);
}

// The workshop

class WorkshopMishaps : public ItemPlayer
{
protected:
    static int qid() { return QueueController::getInstance()->getQidByType(QueueInfo::materials); }
    // Returns once the queue holds a job, which the tests for collecting and cancelling need as
    // their starting point.
    void make()
    {
        tools()->startMakeTool(ore);
        await([] { return QueueController::getQueue(qid()); });
    }
};

TEST_F(WorkshopMishaps, AJob)
{
    survivesMishaps("create.tool", [] { tools()->startMakeTool(ore); });
}

TEST_F(WorkshopMishaps, ACollection)
{
    survivesMishapsInAdvance(
        "havest.tool", [] { QueueController::getInstance()->autoHavestMateTool(qid(), 0); },
        [this]
        {
            make();
            // Time has to pass before there is something to collect; the collection then raises
            // the ore from 35 to 36.
            wait(15min);
        });
    EXPECT_EQ(owned(ore), 36);
}

TEST_F(WorkshopMishaps, ACancellationAndANewPlace)
{
    survivesMishaps(
        "rm.tool", [] { tools()->cancelMakeTool(1); }, [this] { make(); });
    // The new log-in keeps the cancelled job from influencing the purchase of a second place.
    logInAnew();
    survivesMishaps("tool.queue.buy", [] { tools()->addMakeToolQueue(2); });
}

// The merchants

class MerchantMishaps : public ItemPlayer
{
protected:
    void fetchOffers()
    {
        (new ToolMerchantGetCommand)->sendAndRelease();
        // The list is empty until the reply has come, and the purchase below reads an offer
        // straight from it.
        await([] { return !tools()->m_merchantItems.empty(); });
    }
};

TEST_F(MerchantMishaps, AnOfferThatIsPaidWithItems)
{
    survivesMishaps(
        "hot.item.v2.buy",
        []
        {
            const auto& offers = tools()->m_merchantItems;
            const auto offer = std::ranges::find(offers, ore, &MerchantToolInfo::priceType);
            // The index counts from 1, so the first offer of the list gives 1. The offer is found
            // by its price being in ore, and its fields are read at once, so the list has to
            // contain one.
            tools()->m_merchantBuyIndex = static_cast<int>(offer - offers.begin()) + 1;
            tools()->buyMerchantTool(std::to_string(offer->itemId), offer->itemNum, offer->price, ore,
                                     nullptr, 1);
        },
        [this] { fetchOffers(); });
    EXPECT_EQ(owned(ore), 35 - 3);
}

TEST_F(MerchantMishaps, OtherOffers)
{
    survivesMishaps(
        "hot.item.refresh", [] { (new ToolMerchantRefreshCommand)->sendAndRelease(); },
        [this] { fetchOffers(); });
    // The refresh is paid once, 1,500 - 20 = 1,480, and two offers are there afterwards; offers
    // appended by a second refresh would make the list longer.
    EXPECT_EQ(gold(), 1500 - 20);
    EXPECT_EQ(tools()->m_merchantItems.size(), 2u);
}

TEST_F(MerchantMishaps, AMysteriousOffer)
{
    survivesMishaps("mysterious.buy.item", [] { (new CommodityBuyCommand("700003"))->sendAndRelease(); });
    EXPECT_EQ(gold(), 1500 - 20);
    EXPECT_EQ(owned(chest), 5);
}

TEST_F(MerchantMishaps, SendingTheMysteriousOneAway)
{
    // This points to the function, not to a controller, so merchant() finds the current one even
    // after a log-in.
    const auto merchant = &CommodityController::getInstance; // each log-in has its own
    survivesMishaps("mysterious.banish",
                    [=]
                    {
                        // Set right before the request, so that the check at the end can tell that
                        // the banishing changed it.
                        merchant()->m_state = CommodityController::present;
                        (new CommodityBanishCommand(0))->sendAndRelease();
                    });
    EXPECT_NE(merchant()->m_state, CommodityController::present);
}

// The screens

using ItemScreens = ItemPlayer;

TEST_F(ItemScreens, ALogOutLeavesNothingOfThem)
{
    // Popups and panels are counted together, so something left on either level is noticed.
    const auto shown = []
    {
        auto* scenes = SceneController::getInstance();
        return scenes->getCurrentLayerByLevel(SceneController::levelPopup)->getChildrenCount() +
               scenes->getCurrentLayerByLevel(SceneController::levelPanel)->getChildrenCount();
    };
    const std::pair<const char*, std::function<void()>> screens[] = {
        {"Chest", [this] { openChest(); }},
        {"GoldenChest",
         [this]
         {
             // The player starts without a goldenChest, so one has to be bought before it can be
             // opened.
             buy(goldenChest);
             pass(4s);
             openChest(goldenChest);
         }},
        {"Bag",
         [] {
             PopupViewController::getInstance()->addPopupInView(
                 BackpackView::create(0, BackpackView::others));
         }},
        {"Bundles",
         [] { PopupViewController::getInstance()->addPopupInView(BatchBuyItemView::create(ore, 60)); }},
        {"Effects",
         [this]
         {
             buy(warCry);
             tools()->useTool(warCry);
             pass(9s);
             wait(8h);
             PopupViewController::getInstance()->addPopupInView(ItemStatusView::create());
         }},
        {"ComposeParts",
         [this]
         {
             showCompose();
             press(top<ComposeView>(), "onCancelClick");
             await([] { return owned(goldenChest) == 1; });
         }},
        {"ComposeWhole",
         [this]
         {
             showCompose();
             press(top<ComposeView>(), "onCancelClick");
             await([] { return owned(goldenChest) == 1; });
             // The steps are those of ComposeParts, but the picture is taken 700 ms later, 1,200
             // instead of 500 ms after the reply, and so shows a later moment.
             pass(700ms);
         }},
        {"FlyingItem", [] { tools()->flyToolReward(ore); }},
        {"FlyingRewards",
         []
         {
             ValueDict* reply = serverData(R"({"reward": [{"type": 10, "value": 30},
                 {"type": 7, "value": {"itemId": 200201, "count": 30}}]})");
             CommodityController::getInstance()->buyCommodity(reply);
         }},
    };
    // Taken once before the first screen, so every log-in is measured against the same start and
    // leftovers cannot pile up unnoticed.
    const Belongings fresh = belongings();
    const auto empty = shown();
    for (const auto& [name, show] : screens)
    {
        SCOPED_TRACE(name);
        show();
        pass(500ms);
        picture(std::string("Item") + name);
        // Without this, a step that showed nothing would pass the check after the log-in.
        EXPECT_GT(shown(), empty);
        logInAnew();
        EXPECT_EQ(shown(), empty);
        EXPECT_EQ(belongings(), fresh);
    }
}
} // namespace
