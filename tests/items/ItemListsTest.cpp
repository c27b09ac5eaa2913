/*
 * Tests the popups that list items for one purpose, such as shortening a march, filling up
 * resources or stamina, or raising a shield, from the rows on offer to the orders sent. A template
 * adds the same row helpers to three fixtures. In ItemLists the test plays the server: a purchase
 * stays open until sell() or another reply arrives, so marches, rows and popups can change in
 * between. The fixtures for the city and the map script no replies and check the resulting gold,
 * counts and times. Much of the state lives in shared controllers, which is why some tests reset
 * what they changed.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/WorldMarchCommand.h"
#include "controller/AllianceManager.h"
#include "controller/FreeBuffController.h"
#include "controller/LocalController.h"
#include "controller/SpeedUpControl.h"
#include "controller/ToolController.h"
#include "engine/control/EditBox.h"
#include "engine/draw/NineSprite.h"
#include "engine/node/Scene.h"
#include "items/StatusRow.h"
#include "kit/Find.h"
#include "kit/OnMap.h"
#include "kit/Told.h"
#include "kit/WithRows.h"
#include "model/QueueInfo.h"
#include "view/popup/dialogs/ConfirmCoinView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/StaminaInfoView.h"
#include "view/popup/items/UseCDToolView.h"
#include "view/popup/items/UseEneryToolsPopView.h"
#include "view/popup/items/UseItemStatusView.h"
#include "view/popup/items/UseResToolView.h"
#include "view/popup/items/UseToolView.h"
#include "view/popup/queues/BuildQueueView.h"
#include "view/popup/queues/PropSpeedupView.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"
#include "view/popup/store/ToolNumSelectView.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
constexpr int recall = 200004;
constexpr int fiveMinutes = 200201;
constexpr int march30s = 200231;
constexpr int march2min = 200232;
constexpr int march10min = 200233;
constexpr int march1h = 200234;
constexpr int portraitBrush = 200026;
constexpr int smallWood = 200301;
constexpr int mediumWood = 200302;
constexpr int sip = 200380;     // 10 stamina
constexpr int draught = 200381; // 50
constexpr int shield = 200601;
constexpr int longShield = 200602;

ToolInfo& tool(int id)
{
    return ToolController::getInstance()->getToolInfoById(id);
}

/** Eyes and fingers for the rows that show. */
template <class Base>
class WithItemRows : public Base
{
protected:
    // Ids come in the order in which findDownwards yields the rows, and the ElementsAre checks
    // depend on that order. The this-> is needed because scene() belongs to a base that depends on
    // the template parameter.
    std::vector<int> listed()
    {
        std::vector<int> ids;
        for (const ItemRow* row : findDownwards<ItemRow>(this->scene()))
            ids.push_back(row->getItemId());
        return ids;
    }
    // Gives the first row with this item id. ADD_FAILURE records the miss without ending the test,
    // so the caller then gets null.
    Node* row(int itemId)
    {
        for (ItemRow* row : findAll<ItemRow>(this->scene()))
            if (row->getItemId() == itemId)
                return row;
        ADD_FAILURE() << itemId << " is not listed";
        return nullptr;
    }
    // Looks through the whole scene, not just at the topmost popup, and gives null if there is no
    // such view; the EXPECT_FALSE checks on closed popups use that.
    template <class View>
    View* shown()
    {
        return findIn<View>(this->scene());
    }
    // Taps the button and says yes to the question. In ItemLists the purchase is then still
    // unanswered, and sell() has to follow before the item exists.
    void buy(int itemId)
    {
        this->tap(row(itemId), "m_buyBtn");
        this->sayYes();
    }
    static int& gold() { return GlobalData::shared()->playerInfo.gold; }
};

class ItemLists : public WithItemRows<WithRows>
{
protected:
    // The base goes first, since the values set here are to stand on top of its state. Castle
    // level 1 keeps later resources locked, and the limit of 300 is what the stamina tests
    // calculate with.
    void SetUp() override
    {
        WithRows::SetUp();
        castleAt(1);
        gold() = 1000;
        GlobalData::shared()->worldConfig.staminaMax = 300;
    }
    // The uuid is made from the id, so that an order can be traced to a held item ("item-200381"),
    // while one that came through sell() is called "bought".
    static void holds(int itemId, int count)
    {
        ToolController::getInstance()->addTool(itemId, count, "item-" + std::to_string(itemId));
    }
    static int& stamina() { return WorldController::getInstance()->currentStamina; }
    // The march began as many seconds ago as it has left, so the bar stands at one half when the
    // popup opens, whatever the number.
    UseCDToolView* openRally(int seconds)
    {
        return openPanel<UseCDToolView>("m1", UseCDToolView::march, true, worldTime() - seconds,
                                        worldTime() + seconds);
    }
    // Answers the open item.buy order. The short pause lets the order that uses the purchase go
    // out before the test looks for it.
    void sell(int itemId, int count = 1)
    {
        reply("item.buy", json(R"({"item": {"uuid": "bought", "itemId": ?, "count": ?}})", itemId, count));
        pass(100ms);
    }
};

class ItemsOnMap : public WithItemRows<OnMap>
{
protected:
    // Sends ten soldiers and returns the entry in the world's own map, not a copy, so the caller
    // sees its state and end time change as later orders are carried out.
    MarchInfo& sendMarch()
    {
        ValueDict* soldiers = ValueDict::create();
        soldiers->set("107000", 10);
        (new WorldMarchCommand(at({470, 560}), MarchMethodType::ordinary, "", 0, soldiers))->sendAndRelease();
        pass(1s);
        EXPECT_THAT(world->marchInfo, SizeIs(1));
        return world->marchInfo.begin()->second;
    }
    // Server and client both get the amount and its time, so that they start from the same value.
    // The server's time is in milliseconds, and 1000LL makes the product 64 bits wide.
    void giveStamina(int amount)
    {
        Server::changesPlayer(
            json(R"({"world": {"stamina": ?, "lastStaminaTime": ?}})", amount, worldTime() * 1000LL));
        world->currentStamina = amount;
        world->lastStaminaTime = world->getTime();
    }
};
} // namespace

// Speed-ups

TEST_F(ItemLists, OnlyOneItemThatEndsTheMarchIsOfferedForGold)
{
    // Items are offered up to the first that covers the time left: for 60 s that is 30 s and 2
    // min, for 20 s just the first. 5000 s is more than an hour, so all four show. A held item is
    // listed however long it is, which is why the hour joins in the third case.
    const struct
    {
        int secondsLeft;
        int held;
        std::vector<int> listed;
    } cases[] = {{60, 0, {march30s, march2min}},
                 {20, march30s, {march30s}},
                 {60, march1h, {march30s, march2min, march1h}},
                 {5000, 0, {march30s, march2min, march10min, march1h}}};
    for (const auto& one : cases)
    {
        // The comparison serves as the count, 1 for the held item and 0 for the other, which also
        // takes away what the case before had given.
        for (const int id : {march30s, march1h})
            holds(id, id == one.held);
        openRally(one.secondsLeft);
        EXPECT_EQ(listed(), one.listed) << one.secondsLeft;
        closeAll();
    }
}

TEST_F(ItemLists, TheListFollowsItsOwnMarchAndClosesWithIt)
{
    // 33 s of a span of 66 are left, hence the half bar. Four seconds later 29 s remain, the 30 s
    // item covers them by itself, and the longer one drops out of the list.
    auto* view = openRally(33);
    EXPECT_NEAR(node(view, "m_bar")->getScaleX(), 0.5f, 0.03f);
    EXPECT_THAT(listed(), ElementsAre(march30s, march2min));
    pass(4s);
    EXPECT_THAT(listed(), ElementsAre(march30s));

    // The news carries a uuid, and that of another march must leave this popup alone. The next one
    // names m1 and has to close the popup together with the question that is open on top of it.
    post(AllianceManager::arrivalChange, serverData(R"({"uuid": "another", "et": "0"})"));
    pass(1s);
    ASSERT_TRUE(shown<UseCDToolView>());
    tap(row(march30s), "m_buyBtn");
    post(AllianceManager::arrivalChange, serverData(R"({"uuid": "m1", "et": "0"})"));
    pass(1.5s);
    EXPECT_FALSE(shown<UseCDToolView>());
    EXPECT_FALSE(shown<YesNoDialog>()) << "nothing is sold for a march that has arrived";
}

TEST_F(ItemLists, NothingMoreIsSoldForTroopsThatHaveArrived)
{
    // They wait in a rally, which will set out later; or they have fought, and are on their way home.
    for (const MarchState next : {MarchState::staying, MarchState::returning})
    {
        MarchInfo& march = WorldController::getInstance()->marchInfo["m1"];
        march.stateType = MarchState::outbound;
        march.endTime = WorldController::getInstance()->getTime() + 100000;
        openPanel<UseCDToolView>("m1", UseCDToolView::march, false, 0, 0);
        pass(1.5s);
        ASSERT_TRUE(shown<UseCDToolView>());
        march.stateType = next;
        // The end moves ten minutes further away, so the popup can't be closing because time ran
        // out; the changed state alone must do it. These times are in milliseconds.
        march.endTime += 600000;
        pass(1.5s);
        EXPECT_FALSE(shown<UseCDToolView>());
    }
}

TEST_F(ItemLists, NoHornIsSoldForTroopsThatHaveArrived)
{
    auto& marches = WorldController::getInstance()->marchInfo;
    for (const MarchState next : {MarchState::staying, MarchState::returning})
    {
        marches["m1"].stateType = MarchState::outbound;
        marches["m1"].endTime = WorldController::getInstance()->getTime() + 100000;
        openPanel<UseToolView>("march.cancel", serverData(R"({"marchId": "m1"})"), "");
        pass(2s);
        EXPECT_THAT(listed(), ElementsAre(recall));
        tap(row(recall), "m_buyBtn");
        ASSERT_TRUE(shown<YesNoDialog>());
        // The state changes while the question is open, so both the question and the list behind
        // it have to go.
        marches["m1"].stateType = next;
        pass(2.5s);
        EXPECT_FALSE(shown<YesNoDialog>());
        EXPECT_FALSE(shown<UseToolView>());
    }
    // A march that is missing altogether counts like one that has arrived: the popup closes by
    // itself.
    marches.clear();
    openPanel<UseToolView>("march.cancel", serverData(R"({"marchId": "m1"})"), "");
    pass(2s);
    EXPECT_FALSE(shown<UseToolView>()) << "they are home again";
}

TEST_F(ItemLists, AHornForTroopsThatArriveMeanwhileComesBack)
{
    MarchInfo& march = WorldController::getInstance()->marchInfo["m1"];
    march.stateType = MarchState::outbound;
    march.endTime = WorldController::getInstance()->getTime() + 100000;
    openPanel<UseToolView>("march.cancel", serverData(R"({"marchId": "m1"})"), "");
    buy(recall);
    // The troops arrive between the order for the horn and its delivery. The retreat is sent all
    // the same and takes the horn from the count, and the server's refusal puts it back.
    march.stateType = MarchState::staying;
    sell(recall);
    ASSERT_THAT(server.sent("world.march.retreat"), SizeIs(1));
    EXPECT_EQ(tool(recall).getCNT(), 0);
    reply("world.march.retreat", R"({"errorCode": "E100001"})");
    EXPECT_EQ(tool(recall).getCNT(), 1);
    WorldController::getInstance()->marchInfo.clear();
}

TEST_F(ItemLists, WhatWasBoughtIsUsedThoughTheRowsHaveChangedMeanwhile)
{
    MarchInfo& march = WorldController::getInstance()->marchInfo["m1"];
    // A rally is sped up for the whole team, so the order must carry "team" as its uuid and not
    // the march's own "m1".
    march.marchType = MarchMethodType::rally;
    march.team = "team";
    march.endTime = WorldController::getInstance()->getTime() + 100000;
    openRally(100);
    buy(march2min);
    EXPECT_TRUE(isWaiting());
    // Refreshing the list while the purchase is still open must not make the popup forget which
    // item it was going to use.
    post(ToolController::refreshToolData);
    sell(march2min);
    const auto sent = server.sent("world.march.spd");
    ASSERT_THAT(sent, SizeIs(1));
    EXPECT_EQ(sent[0]["itemUUid"], "bought");
    EXPECT_EQ(sent[0]["uuid"], "team");
    EXPECT_EQ(tool(march2min).getCNT(), 0);
    reply("world.march.spd", R"({"errorCode": "E100000"})");
    EXPECT_EQ(tool(march2min).getCNT(), 1) << "a refusal gives it back";
    // The hint that the item was used belongs to the server's consent. It must be missing after
    // the refusal and right after the second tap, and appear once the empty reply has come.
    const std::string used = localText("104909", {tool(march2min).getName()});
    EXPECT_THAT(takeHints(), testing::Not(HasSubstr(used)));
    openRally(100);
    tap(row(march2min), "m_useBtn");
    EXPECT_THAT(takeHints(), testing::Not(HasSubstr(used)));
    reply("world.march.spd", "{}");
    EXPECT_THAT(takeHints(), HasSubstr(used));
}

TEST_F(ItemLists, AMarchTakesOneItemUntilTheServerHasAnswered)
{
    // Four rounds: an item that was held or just bought, and an answer that comes or gets lost. In
    // all of them a second tap before the end of the wait must cause neither a question nor an
    // order.
    for (const bool isBought : {false, true})
        for (const bool isLost : {false, true})
        {
            SCOPED_TRACE(testing::Message() << (isBought ? "bought" : "held") << (isLost ? ", lost" : ""));
            holds(march30s, isBought ? 0 : 3);
            openRally(1000);
            if (isBought)
            {
                buy(march30s);
                sell(march30s);
            }
            else
                tap(row(march30s), "m_useBtn");
            // The record of sent orders grows from round to round, so the sizes are noted here and
            // compared after the second tap.
            const size_t orders = server.sent("world.march.spd").size();
            const size_t purchases = server.sent("item.buy").size();
            EXPECT_TRUE(isWaiting());
            tap(row(march30s), isBought ? "m_buyBtn" : "m_useBtn");
            EXPECT_FALSE(shown<YesNoDialog>());
            EXPECT_THAT(server.sent("world.march.spd"), SizeIs(orders));
            EXPECT_THAT(server.sent("item.buy"), SizeIs(purchases));
            if (isLost)
                giveUp();
            else
                reply("world.march.spd", "{}");
            EXPECT_FALSE(isWaiting());
            closeAll();
        }
}

TEST_F(ItemLists, YesBuysWhatWasAskedAboutThoughTheListHasShrunkBehindTheQuestion)
{
    holds(march1h, 1);
    // With 123 s left, 2 min fall short and the 10 min item is offered. Four seconds later 119 s
    // remain, 2 min are enough, and the row of the 10 min item is given to another one.
    openRally(123);
    const CCSafeObject<ItemRow> pressed = dynamic_cast<ItemRow*>(row(march10min));
    tap(pressed, "m_buyBtn");
    pass(4s);
    ASSERT_NE(pressed->getItemId(), march10min) << "the row is used for another item";
    sayYes();
    // The order must name the item the question was about, not the one the pressed row holds by
    // the time of the yes.
    EXPECT_EQ(server.sent("item.buy").at(0)["itemId"], std::to_string(march10min));
}

TEST_F(ItemLists, ABuildingIsFinishedForFreeOnceItsLockIsGone)
{
    FunBuildInfo& castle = has(FunBuildController::mainCity, 0, 1);
    castle.state = FunBuildInfo::upgrading;
    castle.uuid = "castle";
    castle.time = 600;
    QueueInfo& queue = GlobalData::shared()->queueMap[1101];
    queue.qid = 1101;
    queue.type = QueueInfo::building;
    queue.uuid = "builder";
    queue.key = std::to_string(castle.itemId);
    // The upgrade ends in 303 s and may be finished for free within the last 300. So the free row
    // starts locked and opens after the four seconds below, with 299 s to go. The five-minute item
    // also falls 3 s short, and a further item is listed after it.
    queue.updateTime = castle.updateTime = worldTime() + 303;
    GlobalData::shared()->freeSpeedUpTime = 300;
    FreeBuffController::getInstance()->m_freeBuffTime = 1000;
    holds(fiveMinutes, 2);

    openPanel<UseCDToolView>(queue.key, queue.qid, false, 0, 0);
    picture("UseCDToolView-building");
    EXPECT_THAT(listed(), ElementsAre(UseToolCell::freeRow, fiveMinutes, 200202));
    EXPECT_FALSE(isEnabled(row(0), "m_useBtn"));
    pass(4s);
    EXPECT_EQ(node(row(0), "m_lockNode")->getChildrenCount(), 0);
    tap(row(0), "m_useBtn");
    ASSERT_THAT(server.sent("queue.ccd"), SizeIs(1));
    // Finishing for free must leave both held items untouched.
    EXPECT_EQ(tool(fiveMinutes).getCNT(), 2);
    EXPECT_FALSE(shown<UseCDToolView>());
    // The controller is shared beyond this test, so its value is set back.
    FreeBuffController::getInstance()->m_freeBuffTime = 0;
}

// Resources

TEST_F(ItemLists, TheOpenTabsShareTheWidth)
{
    auto* city = FunBuildController::getInstance();
    city->m_ironOpenLv = 10;
    city->m_stoneOpenLv = 15;
    // Open tabs divide a width of 640 evenly and sit in the middle of their shares: two at -160
    // and 160, four at -240, -80, 80 and 240. A third is cut to whole numbers, which gives 213.
    // Iron opens at castle level 10 and stone at 15; stamina stands alone in the centre.
    const struct
    {
        int level;
        int type;
        std::vector<float> places; // of wood, food, iron and stone, as far as they show
        const char* safe;
    } cases[] = {{9, UseResToolView::iron, {-160, 160}, "1.5K"},
                 {10, UseResToolView::food, {-213, 0, 213}, "0"},
                 {15, UseResToolView::stone, {-240, -80, 80, 240}, "0"},
                 {15, UseResToolView::stamina, {0}, "0"}};
    stamina() = 120;
    GlobalData::shared()->resourceInfo.safeIron = 1500;
    // The shared tab must still read "0" for stamina, so a wood amount other than zero is set to
    // show up a mix-up.
    GlobalData::shared()->resourceInfo.safeWood = 700; // whose tab is that of stamina
    for (const auto& one : cases)
    {
        castleAt(one.level);
        auto* view = openPanel<UseResToolView>(one.type, "", "");
        picture("UseResToolView-" + std::to_string(one.type));
        std::vector<float> places;
        for (const char* tab : {"m_woodNode", "m_foodNode", "m_ironNode", "m_stoneNode"})
            if (node(view, tab)->isVisible())
                places.push_back(node(view, tab)->getPositionX());
        EXPECT_EQ(places, one.places);
        EXPECT_EQ(text(view, "m_pLabelUnSafeRes"), one.safe);
        ASSERT_THAT(listed(), SizeIs(3));
        EXPECT_EQ(tool(listed()[0]).type2, one.type);
        closeAll();
    }
}

TEST_F(ItemLists, NoRefusalLeavesTheListUnderItsWaitSign)
{
    const std::string refusal = R"({"errorCode": "E100001"})";
    FunBuildController::getInstance()->m_ironOpenLv = 10;
    auto* view = openPanel<UseResToolView>(UseResToolView::iron, "", "");
    // Item 200307 is for iron, which opens at level 10, and the castle is at level 1. The purchase
    // is stopped before any order goes out, with a hint that names the level.
    buy(200307);
    EXPECT_THAT(server.sent("item.buy"), IsEmpty()) << "it couldn't be used yet";
    EXPECT_THAT(takeHints(), HasSubstr(localText("104917", {"10", tool(200307).getName()})));
    EXPECT_FALSE(isWaiting());
    holds(200307, 1);
    post(ToolController::refreshToolData);
    tap(row(200307), "m_useBtn");
    EXPECT_FALSE(isWaiting()) << "iron is locked";

    tap(view, "m_woodBtn");
    buy(smallWood);
    EXPECT_TRUE(isWaiting());
    // A refused purchase ends the wait and must not be followed by an order to use the item.
    reply("item.buy", refusal);
    EXPECT_FALSE(isWaiting());
    EXPECT_THAT(server.sent("item.use"), IsEmpty());

    buy(smallWood);
    sell(smallWood);
    EXPECT_THAT(server.sent("item.use"), SizeIs(1));
    EXPECT_TRUE(isWaiting());
    // Here the purchase went through and its use is refused, so the bought item remains and its
    // button has to work again.
    reply("item.use", refusal);
    EXPECT_FALSE(isWaiting());
    EXPECT_TRUE(isEnabled(row(smallWood), "m_useBtn"));
}

// Stamina

TEST_F(ItemLists, NoStaminaIsSoldToWhoIsFull)
{
    stamina() = 300;
    auto* view = openPanel<UseResToolView>(UseResToolView::stamina, "", "");
    EXPECT_EQ(text(view, "m_woodLabel"), "300/300");
    buy(draught);
    EXPECT_THAT(server.sent("item.buy"), IsEmpty());
    EXPECT_FALSE(isWaiting());
}

TEST_F(ItemLists, StaminaBeyondTheMostIsLostOnlyWhenThePlayerWantsIt)
{
    // There is room for 25 up to the limit of 300. Two sips of 10 fit and a third would spill
    // over, hence "/2" although 40 are held. The draught of 50 doesn't fit even once, so the popup
    // warns first, and the order goes out after the player's second tap.
    stamina() = 275;
    holds(sip, 40);
    holds(draught, 1);
    openPanel<UseResToolView>(UseResToolView::stamina, "", "");
    tap(row(sip), "m_useBtn");
    EXPECT_EQ(text(shown<ToolNumSelectView>(), "m_numMaxText"), "/2") << "38 would be used up for nothing";
    shown<ToolNumSelectView>()->closeSelf();
    pass(500ms);
    tap(row(draught), "m_useBtn");
    EXPECT_THAT(server.sent("item.use"), IsEmpty());
    EXPECT_EQ(text(shown<ToolNumSelectView>(), "m_infoLabel"), localText("7100361"));
    picture("ToolNumSelectView-stamina");
    tap(shown<ToolNumSelectView>(), "m_useBtn");
    ASSERT_THAT(server.sent("item.use"), SizeIs(1));
    EXPECT_EQ(server.sent("item.use")[0]["num"], "1");
}

TEST_F(ItemLists, TheCountOfStaminaItemsStaysBetweenOneAndWhatFits)
{
    // There is room for 225, so 22 sips of 10 fit and the box starts there rather than at the 40
    // held.
    stamina() = 75;
    holds(sip, 40);
    holds(draught, 1);
    auto* view = open<UseEneryToolsPopView>();
    EditBox* box = findIn<EditBox>(view);
    EXPECT_EQ(box->getText(), std::string("22"));
    // 21 taps bring 22 down to 1; the remaining four must change nothing.
    for (int i = 0; i < 25; ++i)
        press(view, "onSubClick");
    // The box is checked before the tap on plus, so the last round sees the result of a tap at 22,
    // which must still be 22.
    for (int count = 1; count <= 23; ++count, press(view, "onAddClick"))
        ASSERT_EQ(box->getText(), std::to_string(std::min(count, 22)));

    // What is typed, what the box shows meanwhile, and what stays when typing ends. Characters
    // other than digits are dropped, an empty box ends as 1, and 12345 is shown with its comma but
    // cut to the 22 that fit.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"", "0", "1"}, {"-1a2", "12", "12"}, {"12345", "12,345", "22"}};
    for (const auto& [typed, shown, kept] : cases)
    {
        // The two input calls below name no box, so this touch has to choose the one they act on.
        touch(box);
        EditBox::inputChanged(typed);
        EXPECT_EQ(box->getText(), shown);
        EditBox::inputEnded(typed, false);
        EXPECT_EQ(box->getText(), kept);
    }

    // A single item, and a tap on the empty end of the strip, leave something to use.
    touch(findAll<PropSpeedupCell>(view)[1]);
    pass(500ms);
    touch(node(view, "m_nodeProp")->convertToWorldSpace({500, 100}));
    tap(view, "m_subBtn");
    tap(view, "m_useBtn");
    // A second attempt while the first is unanswered; one order is expected in all.
    press(view, "onUseClick");
    const auto sent = server.sent("item.use");
    ASSERT_THAT(sent, SizeIs(1));
    EXPECT_EQ(sent[0]["uuid"], "item-200381");
    EXPECT_EQ(sent[0]["num"], "1");
    reply("item.use", R"({"errorCode": "E100001"})");
    EXPECT_FALSE(isWaiting());
}

TEST_F(ItemLists, TheOffersOfStaminaFollowWhatIsLeftOfThem)
{
    // All 3 purchases are used up and help has already been asked for, so neither button may work.
    GlobalData::shared()->staminaHelp = {.max_help_cnt = 2,
                                         .buy_stamina_max_cnt = 3,
                                         .cur_stamina_cnt = 3,
                                         .iswaithelp = true,
                                         .nowcount = 3,
                                         .maxcount = 5};
    auto* view = open<StaminaInfoView>();
    EXPECT_FALSE(isEnabled(view, "m_btnBuy"));
    EXPECT_FALSE(isEnabled(view, "m_btnHelp"));
    EXPECT_THAT(text(view, "m_helpRestNums"), HasSubstr("  3/5"));
    // A drag that starts outside and ends on the window must not close it, whereas a plain tap
    // outside does.
    drag({320, 100}, {320, 568});
    ASSERT_TRUE(shown<StaminaInfoView>());
    touch({320, 100});
    pass(500ms);
    EXPECT_FALSE(shown<StaminaInfoView>());

    // The price is one more than the player's gold, so the tap leads to the coin popup instead of
    // an order. Fields not named here take their defaults.
    GlobalData::shared()->staminaHelp = {.max_help_cnt = 2, .buy_stamina_max_cnt = 3, .cost = gold() + 1};
    tap(open<StaminaInfoView>(), "m_btnBuy");
    EXPECT_TRUE(shown<ConfirmCoinView>());
    EXPECT_THAT(server.sent("stamina.buy"), IsEmpty());
    closeAll();

    // Without an alliance nobody can be asked, and no request may go out. Once an alliance id is
    // set, the same tap sends one.
    tap(open<StaminaInfoView>(), "m_btnHelp");
    EXPECT_THAT(server.sent("request.alliance.help"), IsEmpty());
    closeAll();
    GlobalData::shared()->playerInfo.setAllianceId("oak");
    tap(open<StaminaInfoView>(), "m_btnHelp");
    EXPECT_THAT(server.sent("request.alliance.help"), SizeIs(1));
}

// Items for one purpose

TEST_F(ItemLists, VipPointsAreBoughtByTheSliderAndUsedAtOnce)
{
    // Both items serve the same purpose, but the second has no price and isn't held, so it must
    // not be listed. The table has to be in place before the purge, so that the controller builds
    // its tools from it.
    table("goods",
          R"(<item id="1" name="103010" description="103010" icon="item_tili" type="3" type2="11" price="3"/>
                      <item id="2" name="103010" description="103010" icon="item_tili" type="3" type2="11"/>)");
    ToolController::purgeData();
    gold() = 10;
    GlobalData::shared()->playerInfo.vipPoints = 1250;
    auto* view = openPanel<UseToolView>("use.vip", ValueDict::create(), "");
    EXPECT_THAT(text(view, "m_numTTF"), HasSubstr("1,250"));
    EXPECT_THAT(listed(), ElementsAre(1));
    tap(row(1), "m_buyBtn");
    pass(1s);
    // With 10 gold at 3 apiece the count stops at 3, since a fourth would bring the price to 12.
    // Five taps try to go past that.
    for (int i = 0; i < 5; ++i)
        press(shown<StoreBuyConfirmDialog>(), "onAddClick");
    tap(shown<StoreBuyConfirmDialog>(), "m_btnOk");
    sayYes();
    ASSERT_THAT(server.sent("item.buy"), SizeIs(1));
    EXPECT_EQ(server.sent("item.buy")[0]["num"], "3");
    sell(1, 3);
    ASSERT_THAT(server.sent("item.use"), SizeIs(1));
    EXPECT_EQ(server.sent("item.use")[0]["num"], "3");
}

TEST_F(ItemLists, WhatArrivesAfterThePlayerHasLeftIsUsedAndNotSoldAgain)
{
    openPanel<UseToolView>("change.pic", serverData(R"({"pic": "g007"})"), "");
    tap(row(portraitBrush), "m_buyBtn");
    closeAll();
    pass(1s);
    openPanel<UseToolView>("change.pic", serverData(R"({"pic": "g012"})"), "");
    // The brush was ordered from the popup for g007, which is closed by now. Its arrival must not
    // change the picture through the popup for g012; it becomes a held item there, and a tap on
    // use then sends g012.
    sell(portraitBrush);
    EXPECT_THAT(server.sent("pic.change"), IsEmpty()) << "he had left";
    EXPECT_FALSE(isEnabled(row(portraitBrush), "m_buyBtn"));
    tap(row(portraitBrush), "m_useBtn");
    ASSERT_THAT(server.sent("pic.change"), SizeIs(1));
    EXPECT_EQ(server.sent("pic.change")[0]["pic"], "g012");
    EXPECT_THAT(server.sent("item.buy"), SizeIs(1));
}

TEST_F(ItemLists, ResourcesThatArriveAfterThePlayerHasLeftAreNotSoldAgain)
{
    openPanel<UseResToolView>(UseResToolView::wood, "", "");
    buy(smallWood);
    closeAll();
    pass(1s);
    openPanel<UseResToolView>(UseResToolView::wood, "", "");
    // The delivery belongs to the popup that was closed, so the wood isn't used at once but stays
    // as a held item in the new list.
    sell(smallWood);
    EXPECT_FALSE(isEnabled(row(smallWood), "m_buyBtn"));
    EXPECT_TRUE(isEnabled(row(smallWood), "m_useBtn"));
}

TEST_F(ItemLists, TheVipTimeShowsOnlyWhileItRuns)
{
    auto* view = openPanel<UseToolView>("use.vip.activity", ValueDict::create(), "");
    pass(1s);
    EXPECT_FALSE(node(view, "m_numTTF")->isVisible());
    // The event makes the popup take up the new end time. It lies two seconds ahead, so after 3.1
    // s the line must be hidden again.
    GlobalData::shared()->playerInfo.vipEndTime = worldTime() + 2;
    post(ToolController::refreshToolData);
    EXPECT_TRUE(node(view, "m_numTTF")->isVisible());
    pass(3.1s);
    EXPECT_FALSE(node(view, "m_numTTF")->isVisible());
}

// With the local server

using ItemsInCity = WithItemRows<Player>;

TEST_F(ItemsInCity, WoodIsUsedAndBoughtFromTheResourceBar)
{
    const int wood = GlobalData::shared()->resourceInfo.wood;
    const int goldBefore = gold();
    tap(UIComponent::getInstance(), "m_woodBarNode");
    ASSERT_TRUE(top<UseResToolView>());
    picture("UseResToolView-city");
    tap(row(smallWood), "m_useBtn");
    tap(shown<ToolNumSelectView>(), "m_useBtn");
    // The player starts with 18. How many the number popup suggests isn't fixed here, so the count
    // used is worked out from what is left.
    const int used = 18 - tool(smallWood).getCNT();
    EXPECT_GT(used, 0);
    EXPECT_EQ(text(row(smallWood), "m_numLabel"), std::to_string(18 - used));
    buy(mediumWood);
    // The small item gives 1000 each. The bought one adds its 10000 without a further tap, as a
    // purchase is used at once.
    EXPECT_EQ(GlobalData::shared()->resourceInfo.wood, wood + used * 1000 + 10000);
    EXPECT_EQ(gold(), goldBefore - 40);
    EXPECT_FALSE(isWaiting());
}

TEST_F(ItemsOnMap, AShieldIsBoughtAndReplacedWithOneQuestion)
{
    pass(1s);
    touch(statusRow(openPanel<ItemStatusView>(), 0));
    pass(500ms);
    auto* view = top<UseItemStatusView>();
    ASSERT_TRUE(view);
    picture("UseItemStatusView-idle");
    EXPECT_THAT(listed(), ElementsAre(shield, longShield));
    EXPECT_FALSE(node(view, "m_timeNode")->isVisible());
    auto& marches = WorldController::getInstance()->marchInfo;
    // An attack of the player's own on a city is under way, which rules out a shield. The purchase
    // must be stopped before gold or items change hands, and the wait must end.
    MarchInfo& attack = marches["attack"];
    attack.ownerType = WorldRelation::own;
    attack.marchType = MarchMethodType::ordinary;
    attack.targetType = WorldCityType::city;
    attack.endTime = WorldController::getInstance()->getTime() + 100000;
    const int goldBefore = gold();
    buy(shield);
    EXPECT_THAT(takeHints(), HasSubstr(localText("101439")));
    EXPECT_EQ(gold(), goldBefore);
    EXPECT_EQ(tool(shield).getCNT(), 0);
    EXPECT_FALSE(isWaiting());
    marches.erase("attack");
    const size_t areas = server.sent("world.get").size();
    buy(shield);
    EXPECT_TRUE(node(view, "m_timeNode")->isVisible());
    ASSERT_GT(server.sent("world.get").size(), areas);
    EXPECT_EQ(server.sent("world.get").back()["type"], "0") << "all that he sees of the map";
    // Two hours take a quarter off the bar, as 6 of the shield's 8 hours remain.
    wait(2h);
    pass(1s);
    picture("UseItemStatusView");
    EXPECT_NEAR(node(view, "m_bar")->getScaleX(), 0.75f, 0.01f);

    // The server keeps back its answers to both orders until they are released one by one below.
    // That makes it visible that the wait lasts from the purchase through to the use.
    for (const char* order : {"item.buy", "item.use"})
        Server::holds(order);
    tap(row(longShield), "m_buyBtn");
    picture("UseItemStatusView-question");
    EXPECT_EQ(text(top(), "m_goldNum"), text(row(longShield), "m_inBtnGoldNum"));
    sayYes();
    for (const char* order : {"item.buy", "item.use"})
    {
        EXPECT_TRUE(isWaiting()) << order;
        picture(std::string("UseItemStatusView-") + order);
        Server::releases(order);
        pass(1s);
    }
    EXPECT_FALSE(isWaiting());
    EXPECT_FALSE(shown<YesNoDialog>());
    // The yes before the purchase covers the replacement as well: the order says so itself, and no
    // second question may appear.
    EXPECT_EQ(server.sent("item.use").back()["replace"], "true");
    EXPECT_NEAR(node(view, "m_bar")->getScaleX(), 1, 0.01f);
    EXPECT_EQ(tool(longShield).getCNT(), 0);
}

TEST_F(ItemsOnMap, AMarchIsSpedUpFromItsRowAndRecalled)
{
    const MarchInfo& march = sendMarch();
    // A copy, since march refers to the live entry, whose end time the orders below move.
    const double arrival = march.endTime;
    const int goldBefore = gold();
    tap(shown<BuildQueueView>(), "m_cdBtn");
    ASSERT_TRUE(top<UseCDToolView>());
    picture("UseCDToolView");
    buy(march30s);
    // Times are in milliseconds, so the 30 s item takes off 30000, and it does so as soon as it is
    // bought.
    EXPECT_EQ(march.endTime, arrival - 30000);
    // Bought past the popup, the item is held and not used, so the list needs the refresh before
    // its use button can be tapped.
    ToolController::getInstance()->buyTool(march30s, 1);
    pass(500ms);
    post(ToolController::refreshToolData);
    tap(row(march30s), "m_useBtn");
    EXPECT_EQ(march.endTime, arrival - 60000);
    EXPECT_TRUE(isEnabled(row(march30s), "m_buyBtn"));
    closeAll();

    openPanel<UseToolView>("march.cancel", serverData(json(R"({"marchId": ?})", march.uuid)), "");
    picture("UseToolView-recall");
    buy(recall);
    EXPECT_EQ(march.stateType, MarchState::returning);
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(gold(), goldBefore - 70);
    EXPECT_EQ(tool(march30s).getCNT() + tool(recall).getCNT(), 0);
}

TEST_F(ItemsOnMap, StaminaComesFromItemsAndThenForGold)
{
    giveStamina(60);
    // The same call opens the popup for held items as long as there are some, and the one with the
    // offers once they have run out. The steps below depend on that order.
    SpeedUpControl::getInstance()->checkPopUseEnery();
    pass(500ms);
    tap(top<UseEneryToolsPopView>(), "m_useBtn");
    sayYes(); // 50 more do not fit
    EXPECT_EQ(world->currentStamina, GlobalData::shared()->worldConfig.staminaMax);
    EXPECT_EQ(popups(), 0);

    // From zero the 50 fit whole, so this time no question comes up before the item is used.
    giveStamina(0);
    SpeedUpControl::getInstance()->checkPopUseEnery();
    pass(500ms);
    tap(top<UseEneryToolsPopView>(), "m_useBtn");
    EXPECT_EQ(world->currentStamina, 50);
    EXPECT_EQ(popups(), 0) << "that was the last one";

    SpeedUpControl::getInstance()->checkPopUseEnery();
    pass(500ms);
    picture("StaminaInfoView-offers");
    tap(top<StaminaInfoView>(), "m_btnBuy");
    EXPECT_EQ(world->currentStamina, 100);
}
