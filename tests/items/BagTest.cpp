/*
 * Checks the bag and the popups that belong to it, in two ways. The first part gives the player
 * exactly the items a case needs, opens one page or popup and answers for the server by hand, so
 * that waiting, lost and late replies can be looked at. The second part plays with touches from
 * the opened bag on and checks stock, counts and popups after whole uses. Both go through the same
 * steps: an item is selected, its use button pressed, a dialog or a choice of how many confirmed,
 * and a request sent, whose reply changes the count.
 */
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/control/EditBox.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "engine/text/SystemLabel.h"
#include "kit/Hesitation.h"
#include "kit/Listener.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/WithBag.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/ChestUseView.h"
#include "view/popup/items/ComposeView.h"
#include "view/popup/items/UseBackpackItemView.h"
#include "view/popup/store/StoreBagView.h"
#include "view/popup/store/StoreBagViewCell.h"
#include "view/popup/store/ToolNumSelectView.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
constexpr int speedUp = 200201;
constexpr int wood = 200301;
constexpr int food = 200310;
constexpr int woodBoost = 200027;
constexpr int chest = 200501;
constexpr int shard = 200801;
constexpr int goldenChest = 200803;
constexpr Point corner{4, 500}; // beside every popup

class Bag : public WithBag<Game>
{
protected:
    /** One that the catalogue lacks looks like a chest and comes behind all others. */
    static ToolInfo& own(int itemId, int count)
    {
        // An item that isn't in the catalogue is made from a copy of the chest. Its own number
        // becomes its order, so high numbers such as 900001 sort last and in sequence.
        if (!tools()->m_toolInfos.contains(itemId))
        {
            ToolInfo made = tools()->getToolInfoById(chest);
            made.orderNum = itemId;
            made.type = 1;
            tools()->m_toolInfos[itemId] = made;
            tools()->m_bagTools.push_back(itemId);
        }
        tools()->addTool(itemId, count, "u" + std::to_string(itemId));
        // A reference into the catalogue: tests change fields such as useall or limitLv through
        // it, and the page sees the change.
        return tools()->getToolInfoById(itemId);
    }
    /** The text of the dialog, which is then closed; "" without one. */
    std::string readDialog()
    {
        auto* dialog = shown<YesNoDialog>();
        if (!dialog)
            return "";
        // Copied before the dialog is closed, since the label goes with it. The half second lets
        // the dialog leave, so the next question isn't mistaken for this one.
        const std::string text = findIn<SystemLabel>(node(dialog, "m_subNode"))->getString();
        dialog->closeSelf();
        pass(500ms);
        return text;
    }
    void type(const std::string& text)
    {
        // The box must be touched first, as the input below names no box and goes to the one being
        // edited.
        touch(shown<EditBox>());
        EditBox::inputEnded(text, true);
    }
};

TEST_F(Bag, ListsWhatIsOwnedInOrderAndMarksTheNewUntilItIsLeft)
{
    for (const int id : {woodBoost, food, wood, speedUp})
        own(id, id % 100);
    // Forgets the four items above, so that the chest in place 4 is marked as new while the boost
    // in place 3 isn't. The shard has isShow set to 1 and must not be listed at all.
    tools()->m_newTools.clear();
    own(chest, 1200);
    own(shard, 1).isShow = 1;
    auto* page = open<StoreBagView>();

    std::vector<std::string> counts;
    for (int place = 0; place < 12; ++place)
        if (inSlot(place, "m_itemNode")->isVisible())
            counts.push_back(static_cast<CCLabelQJ*>(inSlot(place, "m_numLabel"))->getString());
    EXPECT_THAT(counts, ElementsAre("1", "1", "10", "27", "1,200"));
    // Five items fill two rows of four, yet the list has ten rows: empty ones make up the rest.
    EXPECT_EQ(page->numberOfCellsInTableView(list()), 10);
    EXPECT_THAT(inSlot(3, "m_newNode")->getChildren(), IsEmpty());
    EXPECT_THAT(inSlot(4, "m_newNode")->getChildren(), SizeIs(1));
    page->removeFromParent();
    EXPECT_THAT(tools()->m_newTools, IsEmpty());
}

TEST_F(Bag, OneDescriptionIsOpenAtATime)
{
    // Sorted, the first four fill row 0 and the chest begins row 1 at place 4, which leaves place
    // 5 empty.
    for (const int id : {speedUp, wood, food, woodBoost, chest})
        own(id, 2);
    auto* page = open<StoreBagView>();
    const auto openRows = [&]
    {
        std::vector<int> rows;
        for (int row = 0; row < 3; ++row)
            if (inRow(row, "m_desNode")->isVisible())
                rows.push_back(row);
        return rows;
    };
    Listener tutorial({GuideController::guideIndexChange});
    touch(inSlot(5, "m_picBG")); // empty
    EXPECT_THAT(openRows(), IsEmpty());
    select(food);
    EXPECT_THAT(tutorial.heard, ElementsAre("GD_first", "GD_dragon", "GD_freebuff"));
    EXPECT_EQ(page->getGuideNode("GD_use"), inRow(0, "m_useBtn"));
    EXPECT_EQ(page->getGuideNode("GD_first"), inSlot(0, "m_picBG"));
    // A touch on the description itself keeps it open. Another item, a second touch on the same
    // one or a touch beside the page closes it.
    touch(inRow(0, "m_nameLabel"));
    EXPECT_THAT(openRows(), ElementsAre(0));
    select(chest);
    EXPECT_THAT(openRows(), ElementsAre(1));
    touch(inSlot(4, "m_picBG"));
    EXPECT_THAT(openRows(), IsEmpty());
    select(wood);
    touch(corner);
    EXPECT_THAT(openRows(), IsEmpty());

    const Point slot = inSlot(1, "m_itemNode")->convertToWorldSpace({});
    // A finger that moves 15 to the side is scrolling, so it must not select the item it started
    // on.
    drag(slot, slot + Point(15, 0));
    EXPECT_THAT(openRows(), IsEmpty());
}

TEST_F(Bag, ARowAtTheEdgeScrollsUpToOpenAndLeavesNoGapWhenItCloses)
{
    for (int id = 900001; id <= 900044; ++id)
        own(id, 1);
    open<StoreBagView>();
    const float edge = list()->getParent()->convertToWorldSpace({}).y;
    // Offset 0 is the end of the list, where the last of the eleven rows lies on the lower edge.
    // Its description has no room below, so the row has to move up when it opens and return
    // exactly to the edge when it closes.
    list()->setContentOffset({0, 0});
    select(900044);
    EXPECT_NEAR(list()->cellAtIndex(10)->convertToWorldSpace({}).y, edge, 7);
    touch(inSlot(43, "m_picBG"));
    EXPECT_EQ(list()->cellAtIndex(10)->convertToWorldSpace({}).y, edge);
}

TEST_F(Bag, TheListKeepsItsPlaceUntilThePageIsLeft)
{
    for (int id = 900001; id <= 900044; ++id)
        own(id, 1);
    const CCSafeObject<StoreBagView> page = open<StoreBagView>();
    select(900001);
    // The smallest offset is the start of the list and 0 its end, so this is 400 further down from
    // the start. Item 900017 is in row 4, well inside the window, and opening it must not scroll.
    const Point place = list()->minContainerOffset() + Point(0, 400);
    list()->setContentOffset(place);
    select(900017); // further down
    EXPECT_EQ(list()->getContentOffset(), place);

    // Two rows of 160 lie below the edge, which puts row 8 with item 900034 right on it. Its
    // description needs 200, so the offset goes from -320 to -120. Item 900030, one row higher,
    // then opens without another move.
    list()->setContentOffset({0, -2 * 160});
    select(900034); // at the list's edge: it scrolls up by the room of a description
    EXPECT_EQ(list()->getContentOffset().y, 200 - 2 * 160);
    select(900030); // further up
    EXPECT_EQ(list()->getContentOffset().y, 200 - 2 * 160);

    // `page` holds on to the view, so it survives its removal and can be added a second time. It
    // must then begin at the start of the list again.
    page->removeFromParent();
    scene()->addChild(page);
    EXPECT_EQ(list()->getContentOffset(), list()->minContainerOffset());
}

TEST_F(Bag, AUseCoversItsButtonUntilTheIconHasFlownAndTheLastPieceLeavesTheList)
{
    // With useall at 0 a press leads to the yes-or-no question instead of the choice of how many.
    own(wood, 2).useall = 0;
    own(food, 7);
    open<StoreBagView>();
    for (const int left : {1, 0})
    {
        pressUse(wood);
        touchIn<YesNoDialog>("m_btnOk");
        // The button is covered from the confirmation on, so this second press must open no dialog
        // and send nothing.
        pressUse(wood);
        EXPECT_FALSE(shown<YesNoDialog>());
        server.replies("item.use", json(R"({"itemId": 200301, "count": ?})", left));
        // After 0.4 seconds the icon is still flying and the slot's own picture is hidden; a
        // second later the cover is gone and the picture is back.
        pass(400ms);
        EXPECT_FALSE(inSlot(0, "m_picNode")->isVisible());
        pass(1s);
        EXPECT_FALSE(isWaiting());
        EXPECT_TRUE(inSlot(0, "m_picNode")->isVisible());
        // While a piece is left the item stays the current one. After the last piece it is 0, and
        // place 0 then holds the food.
        EXPECT_EQ(tools()->m_currentUseItemId, left ? wood : 0);
    }
    EXPECT_THAT(server.sent("item.use"), SizeIs(2));
    EXPECT_EQ(countShown(food), "7");
}

TEST_F(Bag, APageThatIsLeftDuringTheEffectComesBackWithoutIt)
{
    own(wood, 2);
    const CCSafeObject<StoreBagView> page = open<StoreBagView>();
    select(wood);
    // Starts the effect of a use without any request. It adds a second child beside the list,
    // which must be gone when the page comes back, or it would keep covering the button.
    post(ToolController::refreshToolData, wood);
    EXPECT_THAT(node(page, "m_infoList")->getChildren(), SizeIs(2));
    page->removeFromParent();
    scene()->addChild(page);
    EXPECT_THAT(node(page, "m_infoList")->getChildren(), SizeIs(1));
    pressUse(wood);
    EXPECT_TRUE(shown<ToolNumSelectView>());
}

TEST_F(Bag, EachKindOfItemAsksOrTellsWhatItMust)
{
    // An empty text stands for no dialog. With it, one use means that the request goes out at
    // once, and none, as in the last row, that the press does nothing here.
    const struct
    {
        int itemId, type;
        bool isAbroad;
        const char* text;
        size_t uses;
    } cases[] = {{900001, 1, false, "104955", 0}, {900002, 14, false, "", 1},
                 {200590, 1, false, "", 1},       {200452, 1, false, "104955", 0},
                 {200014, 1, false, "101016", 0}, {200008, 1, false, "115428", 0},
                 {200046, 1, true, "138064", 0},  {200011, 1, false, "", 0}};
    auto* page = open<StoreBagView>();
    for (const auto& [itemId, type, isAbroad, text, uses] : cases)
    {
        SCOPED_TRACE(itemId);
        ToolInfo& item = own(itemId, 1);
        item.type = type;
        // A server number such as 3 stands for a stay abroad and -1 for none. It is set in each
        // round, so that one case doesn't leak into the next.
        GlobalData::shared()->playerInfo.crossFightSrcServerId = isAbroad ? 3 : -1;
        page->refreshView();
        // Requests add up over the rounds, so each is compared with the number before its own
        // press.
        const size_t before = server.sent("item.use").size();
        pressUse(itemId);
        EXPECT_EQ(readDialog(), *text ? localText(text, {item.getName()}) : "");
        EXPECT_THAT(server.sent("item.use"), SizeIs(before + uses));
    }
}

TEST_F(Bag, StaminaThatDoesNotFitIsOnlyLostWhenThePlayerWantsIt)
{
    constexpr int draught = 200381; // 50
    own(draught, 1);
    GlobalData::shared()->worldConfig.staminaMax = 300;
    open<StoreBagView>();
    // 250 + 50 just reaches the limit of 300 and gets the ordinary question; 251 + 50 is one too
    // many and gets the one about the loss.
    for (const auto& [stamina, question] : {std::pair(250, "104955"), {251, "7100361"}})
    {
        WorldController::getInstance()->currentStamina = stamina;
        pressUse(draught);
        EXPECT_EQ(readDialog(), localText(question, {tools()->getToolInfoById(draught).getName()}));
    }
}

TEST_F(Bag, TheWallIsOnlyRepairedWhenItIsDamaged)
{
    constexpr int repair = 200033;
    constexpr double hour = 3600000;
    const struct
    {
        int defence;
        double burnt, burnsOn; // hours
        bool isWhole;
    } cases[] = {{1000, 0, 0, true},
                 {999, 0, 0, false},
                 {1000, 1, 1, false},
                 {1000, 30, 1, false}, // the fire has taken more than there was
                 {1000, 2, -1, true}};
    GlobalData* global = GlobalData::shared();
    global->buildingMap[419000001].para2 = 1000;
    // Gives the fire a strength, so that a burning city loses defence while the stored value still
    // says 1000. The last case burnt as well, but the fire ended an hour ago: then the stored
    // value counts by itself.
    global->worldConfig.cityFireValues[2] = 100;
    const std::string question = localText("104955", {own(repair, 1).getName()});
    open<StoreBagView>();
    for (const auto& [defence, burnt, burnsOn, isWhole] : cases)
    {
        // Taken anew in each round, because readDialog() lets time pass and the fire's times are
        // relative to now.
        const double now = WorldController::getInstance()->getTime();
        global->cityDefenceValue = defence;
        global->cityFireBaseTime = now - burnt * hour;
        global->cityFireEndTime = now + burnsOn * hour;
        pressUse(repair);
        EXPECT_EQ(readDialog(), isWhole ? localText("104964") : question) << defence << " " << burnt;
    }
}

// How many

TEST_F(Bag, SeveralPiecesCoverTheirButtonUntilTheServerHasAnsweredOrNobodyDoes)
{
    own(wood, 7).useall = 1;
    open<StoreBagView>();
    // The lost request comes first: the second round then also proves that the button works again
    // after it. In both rounds a press while waiting must open nothing.
    for (const bool isLost : {true, false})
    {
        SCOPED_TRACE(isLost);
        pressUse(wood);
        touchIn<ToolNumSelectView>("m_useBtn");
        EXPECT_TRUE(isWaiting());
        pressUse(wood);
        EXPECT_FALSE(shown<ToolNumSelectView>());
        if (isLost)
            giveUp();
        else
            server.replies("item.use", R"({"itemId": 200301, "count": 6})");
        pass(2s);
        EXPECT_FALSE(isWaiting());
    }
    // Two requests went out, but one was answered, and that answer brings the count from 7 down to
    // 6.
    EXPECT_THAT(server.sent("item.use"), SizeIs(2));
    EXPECT_EQ(countShown(wood), "6");
}

TEST_F(Bag, TheCountStaysBetweenOneAndWhatIsOwned)
{
    own(wood, 7);
    open<ToolNumSelectView>(wood, ToolNumSelectView::use);
    touchIn<ToolNumSelectView>("m_subBtn");
    EXPECT_EQ(shown<EditBox>()->getText(), "1");
    // Far more digits than an int can hold: the count must be cut to the 7 that are owned, and the
    // plus button must not pass it.
    type("999999999999");
    touchIn<ToolNumSelectView>("m_addBtn");
    EXPECT_EQ(shown<EditBox>()->getText(), "7");
    // A touch on the middle of the bar chooses the middle of 1 to 7, which is the 4 in the
    // request.
    touchIn<ToolNumSelectView>("m_barNode");
    Listener waits({ToolNumSelectView::addWaitInterface});
    touchIn<ToolNumSelectView>("m_useBtn");
    ASSERT_THAT(server.sent("item.use"), SizeIs(1));
    EXPECT_EQ(server.sent("item.use")[0]["num"], "4");
    EXPECT_THAT(waits.heard, SizeIs(1));

    // With nothing to use, the button just closes the popup: no request and no cover, so both
    // counts stay at 1.
    open<ToolNumSelectView>(food, ToolNumSelectView::use); // none is owned
    touchIn<ToolNumSelectView>("m_useBtn");
    EXPECT_FALSE(shown<ToolNumSelectView>());
    EXPECT_THAT(server.sent("item.use"), SizeIs(1));
    EXPECT_THAT(waits.heard, SizeIs(1));
}

TEST_F(Bag, ATypedCountNeedsNoReturnKey)
{
    own(wood, 7);
    open<ToolNumSelectView>(wood, ToolNumSelectView::use);
    touch(shown<EditBox>());
    // While typing, what isn't a digit is dropped and an empty box reads 0. 123 is more than the 7
    // owned and still stays as typed at this point.
    for (const auto& [typed, digits] : {std::pair{"12a3", "123"}, {"", "0"}, {"-5", "5"}})
    {
        EditBox::inputChanged(typed);
        EXPECT_EQ(shown<EditBox>()->getText(), digits) << typed;
    }
    // The editing ends without the return key, as when the player touches the button straight
    // away; the count must be sent all the same.
    EditBox::inputEnded("-5", false);
    touchIn<ToolNumSelectView>("m_useBtn");
    ASSERT_THAT(server.sent("item.use"), SizeIs(1));
    EXPECT_EQ(server.sent("item.use")[0]["num"], "5");
}

TEST_F(Bag, AGiftHasFifteenPiecesAtMostAndAGoldPackRemembersItsCount)
{
    own(wood, 20);
    Listener gifts({ToolNumSelectView::giftChosen});
    // Of 20 owned pieces 15 is the most a gift can have. The choice is told by a message and not
    // by item.use, which the last check confirms for gift and pack alike.
    open<ToolNumSelectView>(wood, ToolNumSelectView::gift);
    type("20");
    EXPECT_EQ(shown<EditBox>()->getText(), "15");
    touchIn<ToolNumSelectView>("m_useBtn");
    EXPECT_THAT(gifts.heard, SizeIs(1));

    // Clears the count remembered for this pack. It then begins at 1, plus makes it 2, and the
    // popup opened next must begin with that 2.
    UserDefaults::shared()->setInt("gold_buy_more_9001", 0);
    open<ToolNumSelectView>(9001, ToolNumSelectView::goldPack);
    touchIn<ToolNumSelectView>("m_addBtn");
    touchIn<ToolNumSelectView>("m_useBtn");
    open<ToolNumSelectView>(9001, ToolNumSelectView::goldPack);
    EXPECT_EQ(shown<EditBox>()->getText(), "2");
    touch(corner);
    pass(500ms);
    EXPECT_FALSE(shown<ToolNumSelectView>());
    EXPECT_THAT(server.sent("item.use"), IsEmpty());
}

// One item

TEST_F(Bag, TheItemsPopupUsesOneOrBuysItFirst)
{
    own(wood, 3);
    auto* view = open<UseBackpackItemView>(wood);
    picture("UseBackpackItemViewOwned");
    EXPECT_FALSE(node(view, "m_goldNode")->isVisible());
    // A touch on the popup's own text must not close it, or the button below couldn't be pressed.
    touchIn<UseBackpackItemView>("m_desc");
    touchIn<UseBackpackItemView>("m_useBtn");
    EXPECT_THAT(server.sent("item.use"), SizeIs(1));
    EXPECT_FALSE(shown<UseBackpackItemView>());

    GlobalData::shared()->playerInfo.gold = 50;
    view = open<UseBackpackItemView>(food);
    EXPECT_FALSE(node(view, "m_useBtn")->isVisible());
    // A level limit out of reach has to be noticed before any gold is spent, so not even the
    // purchase may be asked for.
    tools()->getToolInfoById(food).limitLv = 99;
    touchIn<UseBackpackItemView>("m_useAnBuyBtn");
    EXPECT_THAT(server.sent("item.buy"), IsEmpty()) << "it couldn't be used";
    tools()->getToolInfoById(food).limitLv = 0;
    touchIn<UseBackpackItemView>("m_useAnBuyBtn");
    EXPECT_THAT(server.sent("item.use"), SizeIs(1));
    // Until this reply the item can't be used, as its uuid isn't known. The use that follows must
    // carry the "f" given here.
    server.replies("item.buy", R"({"item": {"itemId": 200310, "count": 1, "uuid": "f"}, "remainGold": 45})");
    pass(1s);
    ASSERT_THAT(server.sent("item.use"), SizeIs(2));
    EXPECT_EQ(server.sent("item.use")[1]["uuid"], "f");
    EXPECT_FALSE(shown<UseBackpackItemView>());
}

// By touches alone

class BagPlayer : public WithBag<Player>
{
protected:
    void openBag()
    {
        enterBag();
        ASSERT_TRUE(shown<StoreBagView>());
    }
    void useAfterQuestion(int itemId)
    {
        pressUse(itemId);
        touchIn<YesNoDialog>("m_btnOk");
    }
};

TEST_F(BagPlayer, UsesOneResourceItemAndThenSeveral)
{
    const auto& stock = GlobalData::shared()->resourceInfo;
    // A copy, while `stock` is a reference and follows each use.
    const auto before = stock.wood;
    openBag();
    picture("BagOpened");
    select(wood);
    picture("BagSelected");
    pressUse(wood);
    touchIn<ToolNumSelectView>("m_useBtn");
    picture("BagUsing");
    pass(2s);
    EXPECT_EQ(stock.wood, before + 1000);

    pressUse(wood);
    // Starting from 1, four touches make 5 pieces. At 1000 wood each, together with the single one
    // before, that is 6000.
    for (int i = 0; i < 4; ++i)
        touchIn<ToolNumSelectView>("m_addBtn");
    picture("BagHowMany");
    touchIn<ToolNumSelectView>("m_useBtn");
    pass(2s);
    EXPECT_EQ(stock.wood, before + 6000);
    EXPECT_EQ(countShown(wood), "12");
}

TEST_F(BagPlayer, OpensAChestAndPutsPartsTogether)
{
    openBag();
    useAfterQuestion(chest);
    pass(2s);
    picture("BagChest");
    ASSERT_TRUE(top<ChestUseView>());
    touch(corner);
    pass(2s);
    EXPECT_EQ(countShown(chest), "2");
    // What was in the chest has reached the list as well, without the bag being opened anew.
    EXPECT_EQ(countShown(speedUp), "27");

    pressUse(shard);
    // In this popup the button named m_cancelBtn is the one that puts the parts together.
    touchIn<ComposeView>("m_cancelBtn");
    pass(2s);
    touch(corner);
    pass(1s);
    picture("BagComposed");
    EXPECT_EQ(countShown(shard), "5");
    EXPECT_EQ(countShown(goldenChest), "1");
    EXPECT_EQ(popups(), 1);
}

TEST_F(BagPlayer, ADoubleTapOnConfirmLeavesWhatTheChestHeldOnShow)
{
    openBag();
    beforeTouch = nullptr;
    for (const Seconds gap : {100ms, 250ms, 400ms})
    {
        pressUse(chest);
        // The place is kept because the dialog may be gone at the second tap, which then lands on
        // whatever has come up there.
        const Point confirm = middleOf(node(top<YesNoDialog>(), "m_btnOk"));
        touch(confirm);
        pass(gap);
        touch(confirm);
        pass(500ms);
        // Whatever the gap, the second tap must neither close the chest's contents nor count as
        // the tap that puts them away. The three rounds use up the three chests.
        ASSERT_TRUE(top<ChestUseView>()) << gap.count();
        touch(corner);
        pass(500ms);
        EXPECT_EQ(popups(), 1) << "a tap of its own";
    }
    EXPECT_EQ(owned(chest), 0);
}

TEST_F(BagPlayer, AUseSurvivesMishaps)
{
    // The second function gets the bag ready and the first does the use. Each use begins by
    // checking that nothing of the one before still covers the button.
    survivesMishaps(
        "item.use",
        [this]
        {
            EXPECT_FALSE(isWaiting());
            useAfterQuestion(food);
        },
        [this]
        {
            tools()->getToolInfoById(food).useall = 0; // only a single use covers the button
            openBag();
        });
    EXPECT_FALSE(isWaiting());
}

TEST_F(BagPlayer, ABoostGoesToABuildingThatHasNone)
{
    constexpr int lumberMill = 413000032;
    openBag();
    useAfterQuestion(woodBoost);
    picture("BagBoost");
    // A boost asks twice: the first question was about the item, this one is about the building it
    // goes to.
    touchIn<YesNoDialog>("m_btnOk");
    pass(2s);
    ASSERT_THAT(server.sent("building.addOutPut"), SizeIs(1));
    EXPECT_EQ(server.sent("building.addOutPut")[0]["goods"], tools()->getToolInfoById(woodBoost).uuid);
    // Nearly a day, which has 86400 seconds; the slack allows for the time that passed on the way.
    EXPECT_GT(record(lumberMill).effectTime, worldTime() + 86000);
    EXPECT_EQ(countShown(woodBoost), "1");
    EXPECT_FALSE(isWaiting());

    // The first question still comes and is confirmed, but with no building left the second must
    // not follow.
    useAfterQuestion(woodBoost); // the only lumber mill has its boost
    EXPECT_FALSE(shown<YesNoDialog>());
    EXPECT_THAT(server.sent("item.use"), IsEmpty());
}

TEST_F(BagPlayer, MovesABuildingButNoCityWhosePlaceIsChosenOnTheMap)
{
    constexpr int cityMove = 200002;
    constexpr int buildingMove = 200032;
    for (const int move : {cityMove, buildingMove})
    {
        // Bought from the server and awaited, because the bag should open with both items in it.
        tools()->buyTool(move, 1);
        await([=] { return owned(move) == 1; });
    }
    openBag();
    select(cityMove);
    // Four items share a row, so the place divided by 4 gives the row whose button has to be
    // hidden.
    EXPECT_FALSE(inRow(placeOf(cityMove) / 4, "m_useBtn")->isVisible());
    useAfterQuestion(buildingMove);
    // Moving starts on the city itself, so the bag must have closed along with the question.
    EXPECT_TRUE(FunBuildController::getInstance()->m_moveMode);
    EXPECT_EQ(popups(), 0);
}
} // namespace
