/*
 * Opens the valley's panels, presses their buttons and checks the texts shown, the panel on top
 * and the requests sent. SetUp puts one idle hatchery of level 2 into the global maps and leaves
 * the queues empty; builder() then decides whether a builder is free, busy or absent. Panels read
 * these maps directly, so a test arranges the data first and acts afterwards.
 */
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "controller/DragonBuildingController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "kit/Find.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "kit/WithGold.h"
#include "model/QueueInfo.h"
#include "view/dragonView/DragonBornView.h"
#include "view/dragonView/DragonBuildListView.h"
#include "view/dragonView/DragonBuildUpgradeView.h"
#include "view/dragonView/DragonBuildView.h"
#include "view/dragonView/DragonFoodMakeView.h"
#include "view/dragonView/DragonInfoView.h"
#include "view/dragonView/DragonMakeEggView.h"
#include "view/dragonView/DragonUpgradeView.h"
#include "view/popup/buildings/BuildMoreInfoView.h"
#include "view/popup/dialogs/ConfirmDialogView.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::HasSubstr;
using testing::SizeIs;

namespace
{
using Valley = DragonBuildingController;

class ValleyPopups : public WithGold
{
protected:
    static constexpr int hatchery = 450000000;

    void SetUp() override
    {
        WithGold::SetUp();
        CCLoadSprite::doResourceByImperialIndex(1, true); // as the valley does
        global()->maxBuildingLevel = 30;
        global()->goldTimeFactors = {{"k1", 60}, {"k2", 50}};
        // Without any queue there is no builder at all, so a test that wants to start work has to
        // call builder() first.
        global()->queueMap.clear();
        FunBuildInfo& building = global()->dragonBuildingMap[hatchery];
        building = FunBuildInfo(rowOf("450000"));
        // The row knows only 450000; the building needs the full key with its position.
        building.itemId = hatchery;
        building.level = 2;
        building.uuid = "hatchery";
        building.state = FunBuildInfo::idle;
        building.time = 1000;
        // An upgrade costs 500 wood and 1000 are in stock, so gold comes into play only when a
        // test lowers the stock.
        building.wood = 500;
        global()->resourceInfo.wood = global()->resourceInfo.food = 1000;
    }
    void TearDown() override
    {
        // The maps outlive the test, and the next one would find these buildings and builders in
        // them.
        global()->dragonBuildingMap.clear();
        global()->buildingMap.clear();
        global()->queueMap.clear();
        WithGold::TearDown();
    }
    /** Of the valley's builders; without a job when `left` is 0. */
    static void builder(int left, int rentedFor = 0)
    {
        // The same entry is reused on each call, so builder(0) after builder(300) frees that
        // builder and does not add a second.
        QueueInfo& queue = global()->queueMap[1301];
        queue.qid = 1301;
        queue.type = QueueInfo::valleyBuilding;
        queue.key = left > 0 ? std::to_string(hatchery) : "";
        queue.updateTime = left > 0 ? worldTime() + left : 0;
        queue.endTime = rentedFor > 0 ? worldTime() + rentedFor : 0;
    }
};
} // namespace

TEST_F(ValleyPopups, AFreePlotOffersWhatMayStandThereAndLeadsToItsStart)
{
    auto* list = openPanel<DragonBuildListView>(2);
    pass(1500ms);
    picture("DragonBuildListView");
    EXPECT_FALSE(shownTexts(node(list, "m_nameLabel")).empty());
    press(list, "onCreateOrUpClick");
    pass(500ms);
    auto* start = top<DragonBuildUpgradeView>();
    ASSERT_TRUE(start);
    picture("DragonBuildUpgradeView-new");
    // A builder is needed only for the press that starts the work, not for opening the panels
    // before it.
    builder(0);
    press(start, "onCreateOrUpClick");
    EXPECT_THAT(server.sent("d.build.create"), SizeIs(1));
}

TEST_F(ValleyPopups, AllLairsShareTheirPlaces)
{
    const auto raise = [](int type, int slot)
    { global()->dragonBuildingMap[type * 1000 + slot] = FunBuildInfo(rowOf(type)); };
    // The figures fit 3 places for both kinds together. With one of each standing, one place is
    // left and the panel shows 1 of 1 + 1 = 2; with a second 454000 none is left and it shows 1 of
    // 1, with the button disabled.
    global()->dragonBuildingMap[hatchery].paras[1] = "2|3";
    raise(453000, 6);
    raise(454000, 7);
    auto* list = openPanel<DragonBuildListView>(9);
    EXPECT_EQ(text(list, "m_numLabel"), "Built: 1/2");
    EXPECT_TRUE(isEnabled(list, "m_upBtn"));
    closeAll();
    raise(454000, 8);
    list = openPanel<DragonBuildListView>(9);
    EXPECT_EQ(text(list, "m_numLabel"), "Built: 1/1");
    EXPECT_FALSE(isEnabled(list, "m_upBtn"));
}

TEST_F(ValleyPopups, TheQuestionForGoldListsResourcesAloneButCountsMaterials)
{
    builder(0);
    // One 200701 and two 200702 are needed, so exactly one of each is missing.
    item(200701).setCNT(0);
    item(200702).setCNT(1);
    global()->buildingMap[FunBuildController::mainCityKey].level = 10;
    press(openPanel<DragonBuildUpgradeView>(453000, 3), "onCreateOrUpClick");
    pass(500ms);
    picture("ConfirmDialog-materials");
    auto* question = top<ConfirmDialogView>();
    // Missing materials raise the price but get no line among the resources, which stays empty
    // here.
    EXPECT_EQ(shownTexts(node(question, "m_resNode")), "");
    // The prices are added before the fraction is cut off; cutting each one first could give a
    // smaller sum.
    const auto price = static_cast<int>(item(200701).price + item(200702).price); // one of each
    EXPECT_THAT(textsShownIn(question), Contains(std::to_string(price)));
}

TEST_F(ValleyPopups, AnUpgradeNeedsABuilderOfTheValley)
{
    builder(300);
    auto* view = openPanel<DragonBuildUpgradeView>(hatchery, 0);
    EXPECT_THAT(textsShownIn(view), Contains("3"));
    press(view, "onCreateOrUpClick");
    EXPECT_EQ(takeHints(), localText("102120"));

    // The panel stays open, so the second press has to look at the builder anew.
    builder(0);
    press(view, "onCreateOrUpClick");
    // A count of one also proves that the press with the busy builder sent nothing.
    ASSERT_THAT(server.sent("d.build.upgrade"), SizeIs(1));
    // All resources are there, so the order goes out without a question and the panel closes.
    EXPECT_EQ(server.sent("d.build.upgrade")[0]["gold"], "0");
    EXPECT_EQ(popups(), 0);
}

TEST_F(ValleyPopups, GoldMakesUpForTheResourcesThatTheServerAsksFor)
{
    builder(0);
    global()->buildingMap[FunBuildController::mainCityKey].level = 10;
    global()->resourceInfo.wood = 100;
    press(openPanel<DragonBuildUpgradeView>(hatchery, 0), "onCreateOrUpClick");
    pass(500ms);
    // 500 wood are needed and 100 are there; the question names the missing 400, not the full
    // cost.
    EXPECT_EQ(shownTexts(node(top<ConfirmDialogView>(), "m_resNode")), "400");
    press(top(), "keyPressedBtnOk");
    ASSERT_THAT(server.sent("d.build.upgrade"), SizeIs(1));
    EXPECT_EQ(server.sent("d.build.upgrade")[0]["gold"], "2");
}

TEST_F(ValleyPopups, AnOpenPanelHearsOfTheLevelThatItWaitsFor)
{
    builder(300);
    FunBuildInfo& building = global()->dragonBuildingMap[hatchery];
    // Running work is recorded in three places that have to agree: the builder's queue, the state
    // and end of the building, and the level that it will reach.
    building.state = FunBuildInfo::upgrading;
    building.updateTime = worldTime() + 300;
    Valley::getInstance()->m_nextLevels[hatchery].level = 3;
    auto* view = openPanel<DragonBuildUpgradeView>(452000, 2);
    EXPECT_TRUE(Valley::getInstance()->costCD(hatchery, "", 0));
    pass(2s);
    EXPECT_EQ(building.level, 3);
    // The panel was opened before the hatchery reached level 3 and is not opened again, so it has
    // to refresh itself.
    EXPECT_TRUE(isEnabled(view, "m_upBtn"));
}

TEST_F(ValleyPopups, ABuildingTellsWhatItIsForAndItsWorkIsCancelled)
{
    constexpr int cave = 452000001;
    FunBuildInfo& oneOfThree = global()->dragonBuildingMap[cave];
    oneOfThree = FunBuildInfo(rowOf("452000"));
    oneOfThree.uuid = "cave";
    builder(0);
    auto* view = openPanel<DragonBuildView>(cave);
    picture("DragonBuildView-one-of-three");
    // A kind that may stand several times can be torn down, so its panel has the button; the
    // hatchery's has none while it is idle.
    EXPECT_EQ(textsShownIn(node(view, "m_destroyNode")), std::vector{localText("102121")});
    press(view, "onDestroyClick");
    pass(500ms);
    press(top(), "keyPressedBtnOk");
    EXPECT_THAT(server.sent("build.destroy"), SizeIs(1));
    view = openPanel<DragonBuildView>(hatchery);
    picture("DragonBuildView-the-only-one");
    EXPECT_THAT(textsShownIn(node(view, "m_destroyNode")), SizeIs(0)) << "nobody tears down the only one";
    EXPECT_FALSE(isEnabled(view, "m_instantBtn"));
    press(view, "onMoreClick");
    pass(500ms);
    EXPECT_TRUE(top<BuildMoreInfoView>());
    closeAll();

    // The builder's key names the hatchery, which is enough for its panel to treat it as being
    // worked on.
    builder(300);
    view = openPanel<DragonBuildView>(hatchery);
    EXPECT_EQ(shownTexts(node(view, "m_btnMsgLabel")), localText("135000"));
    // The same handler now cancels the work instead of tearing the building down, and asks twice
    // before it sends anything.
    press(view, "onDestroyClick");
    pass(500ms);
    press(top(), "keyPressedBtnOk");
    pass(500ms);
    press(top(), "keyPressedBtnOk");
    EXPECT_THAT(server.sent("queue.cancel"), SizeIs(1));
}

TEST_F(ValleyPopups, ABuildingAtTheHighestLevelStillTellsItsNumber)
{
    // Lowering the limit to the current level 2 leaves no next level whose data the panel could
    // show.
    global()->maxBuildingLevel = global()->dragonBuildingMap[hatchery].level;
    EXPECT_THAT(shownTexts(openPanel<DragonBuildView>(hatchery)), HasSubstr("Lv. 2 MAX  Hatchery"));
}

TEST_F(ValleyPopups, FoodIsDraggedIntoTheMaking)
{
    auto* view = openPanel<DragonFoodMakeView>();
    const Point slot = middleOf(node(view, "m_tool1Node"));
    // Letting go 90 points away misses the making area and must not use up any food.
    drag(slot, slot - Point(0, 90));
    EXPECT_THAT(server.sent("create.tool"), SizeIs(0));
    drag(slot, middleOf(node(view, "m_makeNode")));
    EXPECT_THAT(server.sent("create.tool"), SizeIs(1));
    reply("create.tool", refusal);
    // The refusal brings up a dialog, which is taken away so that it does not count among the
    // popups at the end.
    takeDialog();
    view = openPanel<DragonFoodMakeView>();
    touch({320, 1120});
    pass(1s);
    EXPECT_EQ(popups(), 0);
}

TEST_F(ValleyPopups, SomeShowSampleTextsSoFar)
{
    openPanel<DragonBornView>();
    press(top(), "onSellClick");
    openPanel<DragonMakeEggView>();
    press(top(), "onOKClick");
    openPanel<DragonUpgradeView>();
    press(top(), "onFeed1Click");
    // The press must leave its panel open, as it does no more than run the handler.
    EXPECT_TRUE(top<DragonUpgradeView>());
    auto* info = openPanel<DragonInfoView>();
    // This button does not close the panel; the touch near the edge of the screen does, after half
    // a second for it to go.
    touch(node(info, "m_OKBtn"));
    EXPECT_EQ(top(), info);
    touch({320, 40});
    pass(500ms);
    EXPECT_NE(top(), info);
}
