/*
 * Plays through the forge's panels: the view of one piece, the list, the main view with its
 * turning row, and the result. The Forge tests open a panel on prepared data, press its buttons,
 * check which request went out and write the server's answer by hand. The Smith tests run in a
 * full city against the local server, so they wait for answers instead of giving them. Panels,
 * controllers and GlobalData share their state: an order lowers the counts and starts a queue when
 * answered, and a covered panel catches up when the player goes back to it.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/LogInData.h"
#include "controller/EquipmentController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/files/UserDefaults.h"
#include "engine/text/SystemLabel.h"
#include "kit/Find.h"
#include "kit/FullCity.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "kit/WithRows.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/dialogs/ConfirmCoinView.h"
#include "view/popup/dialogs/ConfirmLackSilverView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/equipment/EquipFinishView.h"
#include "view/popup/equipment/EquipSiteView.h"
#include "view/popup/equipment/EquipmentCreateView.h"
#include "view/popup/equipment/EquipmentListCell.h"
#include "view/popup/equipment/EquipmentListView.h"
#include "view/popup/equipment/EquipmentSelCell.h"
#include "view/popup/equipment/SelTipView.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
// The last digit is the colour, so 1001012 and 1001013 further down are this same sword in lesser
// colours.
constexpr int sword = 1001015;        // of bronze and oak
constexpr int knightsSword = 1001115; // of these and horn, and a piece of level 1
constexpr int bronze = 201010;
constexpr int oak = 201030;
constexpr int horn = 201050;

class Forge : public WithRows
{
protected:
    void SetUp() override
    {
        WithRows::SetUp();
        GlobalData* global = GlobalData::shared();
        global->queueMap.clear();
        global->playerInfo.level = 9;
        global->playerInfo.gold = 500;
        // The forge's steel is kept in the field named silver; setting it to 0 is how a test makes
        // steel run short.
        global->resourceInfo.silver = 10000;
        global->goldTimeFactors = {{"k1", 60.f}};
        // The second parameter is the percentage saved on steel: a price of 500 shows as 450.
        has(FunBuildController::forge, 8, 3).paras = {{1, "50"}, {2, "10"}};
        ToolController::getInstance()->initToolData(ValueDict::create());
        // Empty data leaves the player without items and gear, so a test has only what it gives
        // him itself.
        EquipmentController::getInstance()->retInitData(ValueDict::create());
    }
    void TearDown() override
    {
        WithRows::TearDown();
        // GlobalData and the controllers outlive a single test, so jobs, buildings, items and gear
        // must be cleared or the next test would find them.
        GlobalData::shared()->queueMap.clear();
        GlobalData::shared()->buildingMap.clear();
        ToolController::purgeData();
        EquipmentController::purgeData();
    }

    static ToolInfo& item(int id) { return ToolController::getInstance()->getToolInfoById(id); }
    static void owns(const std::string& pieces)
    {
        EquipmentController::getInstance()->retInitData(serverData(json(R"({"equip": [...]})", pieces)));
    }
    /** As the server tells it. */
    static std::string job(int itemId, int seconds, const std::string& cost = "")
    {
        // The server counts in milliseconds. A job began 100 seconds ago and ends the given number
        // of seconds from now, so one with 200 left lasts 300 in all.
        const auto in = [](long time) { return (serverTime() + time) * 1000; };
        return json(R"({"queue": {"qid": 1, "type": 11, "uuid": "forge", "startTime": ?, "updateTime": ?,
            "itemObj": {"itemId": ?, "cost": ?}}})",
                    in(-100), in(seconds), itemId, cost);
    }
    // Puts a job straight into the queue, as if it had been ordered earlier; no request is sent
    // for it.
    static void forges(int itemId, int seconds, const std::string& cost = "")
    {
        QueueController::getInstance()->addQueueInfo(serverData(job(itemId, seconds, cost))->getDict("queue"),
                                                     0);
    }
    void pressForge(Node* view) { tap(view, "m_equipCrtBtn", 500ms); }
    /** It tells of a refusal. */
    void closeDialog()
    {
        // The refusal needs a moment to open its dialog, and the panel below needs one to come
        // forward again after it closes.
        pass(500ms);
        ASSERT_TRUE(top<YesNoDialog>());
        PopupViewController::getInstance()->removePopupView(top<YesNoDialog>());
        pass(500ms);
    }
    // Gives the ids from the top row to the bottom one, so the tests can check the order of the
    // list too.
    static std::vector<int> rowsOf(Node* view)
    {
        std::vector<int> ids;
        for (const EquipmentListCell* row : findDownwards<EquipmentListCell>(view))
            ids.push_back(row->getItemId());
        return ids;
    }
};
} // namespace

// One piece

TEST_F(Forge, TakesTheBestMaterialsAndThoseThatThePlayerChooses)
{
    // The bronze of colour 5 goes into the slot by itself, being the best. A cell shows what is
    // left beside the slot, hence 0 for colour 5. After the player picks colour 2, that one shows
    // 2 - 1 = 1 and colour 5 is back at 1.
    item(bronze).setCNT(3);
    item(bronze + 2).setCNT(2);
    item(bronze + 5).setCNT(1);
    item(oak).setCNT(1);
    auto* view = openPanel<EquipmentCreateView>(sword);
    EXPECT_EQ(text(view, "m_costLabel"), "/450") << "the forge saves a tenth";
    EXPECT_EQ(text(view, "m_timeLabel"), CC_SECTOA(200));
    EXPECT_EQ(text(view, "m_mateLabel1"), "1/1");

    tap(view, "m_mate1BG", 200ms);
    picture("EquipmentCreateView-choice");
    const auto cells = findAll<EquipmentSelCell>(view);
    // There is one cell for each colour, 0 to 5, so the index of a cell is its colour.
    ASSERT_THAT(cells, SizeIs(6));
    const auto countOn = [&](int colour) { return text(cells[colour], "m_numLabel"); };
    EXPECT_EQ(countOn(5), "0") << "it lies in the slot";
    touch(cells[2]);
    pass(600ms);
    // The cells are looked up again after the choice, so the check does not depend on the old ones
    // still being there.
    EXPECT_EQ(text(findAll<EquipmentSelCell>(view)[5], "m_numLabel"), "1");
    EXPECT_EQ(text(findAll<EquipmentSelCell>(view)[2], "m_numLabel"), "1");
    // A touch beside the choice closes it.
    touch({320, 900});
    pass(600ms);
    EXPECT_FALSE(node(view, "m_selNode")->isVisible());

    pressForge(view);
    ASSERT_THAT(server.sent("equipment.create"), SizeIs(1));
    EXPECT_EQ(server.sent("equipment.create")[0]["itemId"], std::to_string(sword));
    // The button is off while the order is on its way, which prevents a second one.
    EXPECT_FALSE(isEnabled(view, "m_equipCrtBtn"));
    reply("equipment.create", job(sword, 200, "201012|201030"));
    pass(500ms);
    picture("EquipmentCreateView-busy");
    // Only the chosen colour is used up: colour 2 falls from 2 to 1, while the better bronze
    // stays.
    EXPECT_EQ(item(bronze + 2).getCNT(), 1);
    EXPECT_EQ(item(bronze + 5).getCNT(), 1);
    EXPECT_TRUE(node(view, "m_barNode")->isVisible());
    // While a job runs, the same button offers to speed it up, and the request goes out only after
    // the player agrees.
    pressForge(view);
    ASSERT_TRUE(top<YesNoDialog>());
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    EXPECT_THAT(server.sent("queue.ccd"), SizeIs(1));

    // The request to speed up got no answer, so the job still takes its full 200 seconds.
    wait(200s);
    pass(1s);
    EXPECT_FALSE(node(view, "m_barNode")->isVisible());
    EXPECT_EQ(text(view, "m_mateLabel2"), "0/1") << "the oak is used up";
    EXPECT_FALSE(isEnabled(view, "m_equipCrtBtn"));
}

TEST_F(Forge, APieceThatIsGoneWhenThePlayerComesBackIsNotUsedUp)
{
    for (const int id : {bronze, oak, horn})
        item(id).setCNT(5);
    auto* bare = openPanel<EquipmentCreateView>(knightsSword);
    EXPECT_FALSE(isEnabled(bare, "m_equipCrtBtn")) << "it takes a piece of level 1";
    closeAll();

    owns(R"({"uuid": "a", "itemId": 1001012}, {"uuid": "gear", "itemId": 1002010})");
    auto* view = openPanel<EquipmentCreateView>(knightsSword);
    // With materials at hand but no piece chosen, the press opens the choice of pieces instead of
    // sending an order.
    pressForge(view);
    const auto cells = findAll<EquipmentSelCell>(view);
    ASSERT_THAT(cells, SizeIs(1)) << "crystal gear is none";
    touch(cells[0]);
    pass(600ms);
    EXPECT_EQ(text(view, "m_noMateLabel"), localText("119067", {localText("119027")}));
    touch({320, 900});
    pass(100ms);
    // Since a piece would be used up, the panel asks first; the order with the uuid goes out only
    // after the player agrees.
    pressForge(view);
    ASSERT_TRUE(top<YesNoDialog>());
    EXPECT_THAT(shownTexts(top<YesNoDialog>()), HasSubstr(localText("100101"
                                                                    "01")));
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    EXPECT_EQ(server.sent("equipment.create").at(0)["uuid"], "a");
    reply("equipment.create", R"({"errorCode": "104928"})");
    closeDialog();
    pass(500ms);

    // Covering the panel and going back makes it look at the gear again. Meanwhile "a" has been
    // put on, so the choice of it is dropped; "b" is of the same kind but is not taken in its
    // place unasked.
    openPanel<EquipmentListView>(0);
    owns(R"({"uuid": "a", "itemId": 1001012, "on": 1}, {"uuid": "b", "itemId": 1001012})");
    PopupViewController::getInstance()->goBackPopupView();
    pass(500ms);
    ASSERT_EQ(top<EquipmentCreateView>(), view);
    EXPECT_EQ(node(view, "m_resEIconNode")->getChildrenCount(), 0);
    pressForge(view);
    EXPECT_THAT(server.sent("equipment.create"), SizeIs(1)) << "it asks for another piece";
    EXPECT_TRUE(node(view, "m_selNode")->isVisible());
}

TEST_F(Forge, WhoComesBackIsOfferedTheNewPieceAndTheBestMaterialsAgain)
{
    for (const int id : {bronze, oak, horn})
        item(id).setCNT(5);
    item(bronze + 2).setCNT(1);
    auto* view = openPanel<EquipmentCreateView>(knightsSword);
    // Reads the first and third cells, colours 0 and 2. With 5 white and 1 blue the slot first
    // holds the blue one; once white is chosen the counts are 4 and 1.
    const auto left = [&]
    {
        const auto cells = findAll<EquipmentSelCell>(view);
        return text(cells.at(0), "m_numLabel") + " white, " + text(cells.at(2), "m_numLabel") + " blue";
    };
    tap(view, "m_mate1BG", 200ms);
    EXPECT_EQ(left(), "5 white, 0 blue");
    touch(findAll<EquipmentSelCell>(view).at(0));
    pass(600ms);
    // Fresh data from a new log-in must not undo a choice that is still open.
    post(LogInData::renewed);
    pass(100ms);
    EXPECT_EQ(left(), "4 white, 1 blue") << "he still looks at his choice";

    EquipmentController::getInstance()->startFinishCrtEquip("forge");
    reply("equip.q.finish", R"({"uuid": "new", "itemId": 1001012})");
    pass(500ms);
    ASSERT_TRUE(top<EquipFinishView>());
    // Closing the result does not count as coming back, so the panel does not yet offer the new
    // piece. Going back from the list below does, and it also puts the blue bronze into the slot
    // again.
    PopupViewController::getInstance()->removePopupView(top<EquipFinishView>());
    pass(500ms);
    EXPECT_FALSE(isEnabled(view, "m_equipCrtBtn"));

    openPanel<EquipmentListView>(0);
    PopupViewController::getInstance()->goBackPopupView();
    pass(500ms);
    EXPECT_TRUE(isEnabled(view, "m_equipCrtBtn"));
    tap(view, "m_mate1BG", 200ms);
    EXPECT_EQ(left(), "5 white, 0 blue");
}

TEST_F(Forge, AJobThatBeganWhileAnotherPanelCoveredItRuns)
{
    item(bronze).setCNT(1);
    item(oak).setCNT(1);
    auto* view = openPanel<EquipmentCreateView>(sword);
    pressForge(view);
    openPanel<EquipmentListView>(0);
    // The answer comes while the list lies on top, so the panel has to find the running job when
    // it is shown again. The next press then concerns that job and sends no second order.
    reply("equipment.create", job(sword, 200, "201010|201030"));
    PopupViewController::getInstance()->goBackPopupView();
    pass(500ms);
    EXPECT_TRUE(node(view, "m_barNode")->isVisible());
    pressForge(view);
    EXPECT_THAT(server.sent("equipment.create"), SizeIs(1));
}

TEST_F(Forge, AsksBeforeItTakesGoldForSteelOrForAnotherPiece)
{
    item(bronze).setCNT(1);
    item(oak).setCNT(1);
    GlobalData::shared()->resourceInfo.silver = 0;
    auto* view = openPanel<EquipmentCreateView>(sword);
    pressForge(view);
    auto* lack = top<ConfirmLackSilverView>();
    ASSERT_TRUE(lack);
    picture("ConfirmLackSilverView-forge");
    // Now the missing steel has a price in gold and the player has no gold, so agreeing leads on
    // to the dialog about gold instead of to an order.
    GlobalData::shared()->goldResourceFactors[3] = {{"k5", 1}};
    GlobalData::shared()->playerInfo.gold = 0;
    PopupViewController::getInstance()->removePopupView(lack);
    pass(500ms);
    pressForge(view);
    press(top<ConfirmLackSilverView>(), "keyPressedBtnOk");
    pass(500ms);
    PopupViewController::getInstance()->removePopupView(top<ConfirmCoinView>());
    pass(500ms);
    EXPECT_THAT(server.sent("equipment.create"), IsEmpty());
    EXPECT_TRUE(isEnabled(view, "m_equipCrtBtn")) << "he may find another way";

    GlobalData::shared()->playerInfo.gold = 500;
    // A job for another piece occupies the forge. Agreeing sends only the request to speed that
    // one up; the new order does not go out with it.
    forges(1001035, 3600);
    pressForge(view);
    ASSERT_TRUE(top<YesNoDialog>());
    EXPECT_THAT(shownTexts(top<YesNoDialog>()), HasSubstr(localText("119034")));
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    EXPECT_THAT(server.sent("queue.ccd"), SizeIs(1));
    EXPECT_THAT(server.sent("equipment.create"), IsEmpty());
}

TEST_F(Forge, ALostRequestFreesTheButtonAndARefusedOneDoesNot)
{
    item(bronze).setCNT(1);
    item(oak).setCNT(1);
    auto* view = openPanel<EquipmentCreateView>(sword);
    pressForge(view);
    EXPECT_FALSE(isEnabled(view, "m_equipCrtBtn"));
    // No answer at all gives the button back at once, whereas after a refusal it stays off until
    // the player returns to the panel.
    giveUp();
    EXPECT_TRUE(isEnabled(view, "m_equipCrtBtn"));

    pressForge(view);
    reply("equipment.create", R"({"errorCode": "104928"})");
    closeDialog();
    EXPECT_EQ(item(bronze).getCNT(), 1) << "it costs nothing";
    EXPECT_FALSE(isEnabled(view, "m_equipCrtBtn"));
    openPanel<EquipmentListView>(0);
    PopupViewController::getInstance()->goBackPopupView();
    pass(500ms);
    EXPECT_TRUE(isEnabled(view, "m_equipCrtBtn")) << "he has come back to it";
}

TEST_F(Forge, AnOrderUnderWayIsNotSentAgainByWhoLeavesAndComesBack)
{
    item(bronze).setCNT(2);
    item(oak).setCNT(2);
    auto* view = openPanel<EquipmentCreateView>(sword);
    pressForge(view);
    openPanel<EquipmentListView>(0);
    // Coming back frees the button after a refusal, but here the order still waits for its answer,
    // so a press must not send it again.
    PopupViewController::getInstance()->goBackPopupView();
    pass(500ms);
    pressForge(view);
    EXPECT_THAT(server.sent("equipment.create"), SizeIs(1));
}

TEST_F(Forge, ShowsWhatARunningJobHasUsedUp)
{
    // The job makes the sword in colour 3 and the panel is opened for colour 5, yet it shows the
    // job. The player owns nothing here, so the pictures in the four slots can only come from the
    // job's cost: one piece and three materials.
    forges(1001113, 100, "1001012|201012|201030|201050");
    auto* view = openPanel<EquipmentCreateView>(knightsSword);
    EXPECT_TRUE(node(view, "m_infoNode")->isVisible());
    for (const char* slot : {"m_resEIconNode", "m_mateNode1", "m_mateNode2", "m_mateNode3"})
        EXPECT_EQ(node(view, slot)->getChildrenCount(), 2) << slot;
    // The materials are already spent, so touching a slot opens no choice while the job runs.
    tap(view, "m_mate1BG", 200ms);
    EXPECT_FALSE(node(view, "m_selNode")->isVisible());
    view->pressReturn();
    pass(1s);
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}

// The list

TEST_F(Forge, ListsUpToThePlayersLevelAndTheNextOnes)
{
    item(bronze).setCNT(1);
    item(oak).setCNT(1);
    GlobalData::shared()->playerInfo.level = 3;
    auto* view = openPanel<EquipmentListView>(0);
    // The higher piece stands above. It lacks horn and a piece to start from, so its row shows the
    // label in place of the button.
    EXPECT_THAT(rowsOf(view), ElementsAre(knightsSword, sword));
    const auto rows = findDownwards<EquipmentListCell>(view);
    EXPECT_FALSE(node(rows[0], "m_forgeBtn")->isVisible());
    EXPECT_TRUE(node(rows[0], "m_noEnoughMaterialLb")->isVisible());
    EXPECT_TRUE(node(rows[1], "m_forgeBtn")->isVisible());
    tap(rows[1], "m_forgeBtn", 500ms);
    ASSERT_TRUE(top<EquipmentCreateView>());

    GlobalData::shared()->playerInfo.level = 5;
    forges(1001012, 100);
    PopupViewController::getInstance()->goBackPopupView();
    pass(500ms);
    picture("EquipmentListView-forging");
    ASSERT_THAT(rowsOf(view), ElementsAre(1001215, knightsSword, sword));
    // The list has gained a row at level 5, so the rows are fetched again; the sword is now the
    // third.
    const auto now = findDownwards<EquipmentListCell>(view);
    EXPECT_TRUE(node(now[2], "m_proNode")->isVisible());
    const float before = findIn<CCClipNode>(now[2])->getContentSize().width;
    wait(49s);
    pass(1s);
    // The job lasts 100 + 100 = 200 seconds, and 49 + 1 have passed since the first look. That is
    // a quarter, so the bar of 262 grows by about 65.5.
    EXPECT_NEAR(findIn<CCClipNode>(now[2])->getContentSize().width - before, 262 / 4.f, 3);

    auto* choice = open<SelTipView>(1, -1);
    touch(node(choice, "m_weapNode3"));
    touch(node(choice, "m_mateNode2"));
    tap(choice, "m_okBtn", 500ms);
    EXPECT_THAT(rowsOf(view), ElementsAre(1001235, 1001135, 1001035)) << "armour of leather";
}

// The main view

TEST_F(Forge, ItsRowTurnsOneStepATouchAndTheMiddleOpensAList)
{
    auto* view = openPanel<EquipSiteView>();
    EXPECT_TRUE(view->getGuideNode("FR1_1"));
    // The tag of a site's node is its place in the row, and place 2 is the middle.
    const auto placeOf = [&](int site)
    { return node(view, "m_site" + std::to_string(site) + "Node")->getTag(); };
    // Even a long drag turns the row by one step: site 0 goes from 2 to 3, and site 2 reaches
    // place 5, where it is hidden. The two drags the other way then bring site 1 from 4 to the
    // middle.
    drag({320, 700}, {320, 100});
    EXPECT_EQ(placeOf(0), 2) << "still on its way";
    pass(500ms);
    EXPECT_EQ(placeOf(0), 3);
    EXPECT_EQ(placeOf(2), 5);
    EXPECT_FALSE(node(view, "m_site2Node")->isVisible());
    drag({320, 400}, {320, 700});
    pass(500ms);
    drag({320, 400}, {320, 700});
    pass(500ms);
    EXPECT_EQ(placeOf(1), 2);
    picture("EquipSiteView-turned");

    touch(middleOf(node(view, "m_site1Btn")));
    pass(1s);
    ASSERT_TRUE(top<EquipmentListView>());
    EXPECT_THAT(rowsOf(top<EquipmentListView>()), Contains(1001025));
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    ASSERT_EQ(top<EquipSiteView>(), view);
    // The middle site is drawn larger, and the row must keep its arrangement while a list covers
    // it.
    EXPECT_FLOAT_EQ(node(view, "m_site1Node")->getScale(), 1.2f);
    EXPECT_FALSE(view->getGuideNode("FR1_1")) << "the tutorial knows only the first arrangement";
}

TEST_F(Forge, TellsTheNewsUntilAJobRuns)
{
    auto* view = openPanel<EquipSiteView>();
    EXPECT_THAT(shownTexts(view), HasSubstr(localText("119010")));
    reply("ep.bc.info", R"({"broadcast": ["Ann|2|a crown", "Bob|2|a ring"]})");
    // Of the labels in the view, the line on show is the one whose middle is within 5 of the
    // window's middle in height.
    const auto shown = [&]
    {
        const Node* window = node(view, "m_scrollLIstNode");
        std::string line;
        for (auto* label : findAll<SystemLabel>(view))
            if (std::abs(middleOf(label).y - middleOf(window).y) < 5)
                line = label->getString();
        return line;
    };
    const std::string ann = localText("111668", {"Ann", "a crown"});
    const std::string bob = localText("111668", {"Bob", "a ring"});
    pass(1s);
    // Each line stays for two seconds. Sixteen looks go through both lines eight times, so the
    // change from the last line back to the first is checked as well.
    for (int line = 0; line < 16; ++line)
    {
        EXPECT_EQ(shown(), line % 2 ? bob : ann) << line;
        pass(2s);
    }
    closeAll();

    forges(1001012, 100);
    view = openPanel<EquipSiteView>();
    EXPECT_FALSE(node(view, "m_scrollLIstNode")->isVisible());
    picture("EquipSiteView-busy");
    // During a job the main view leads straight to the panel of the piece being made.
    tap(view, "m_btn", 500ms);
    EXPECT_TRUE(top<EquipmentCreateView>());
}

// The result

TEST_F(Forge, TheAllianceHearsOfWhatIsWorthIt)
{
    // The setting holds a switch and the lowest colour worth telling. With "1|3" colour 3 is told
    // and colour 2 is not; a switch of 0 or a missing colour tells nothing. The switch may also be
    // a version, which has to be reached: 0.1.0 is, 99.0.0 is not. A removed tick or no alliance
    // also prevents the post.
    const struct
    {
        const char* setting;
        int itemId;
        bool untick;
        const char* alliance;
        size_t posts;
    } cases[] = {
        {"1|3", 1001013, false, "a1", 1},     {"1|3", 1001012, false, "a1", 0},
        {"1|3", 1001013, true, "a1", 0},      {"1|3", 1001013, false, "", 0},
        {"0|2", 1001015, false, "a1", 0},     {"1", 1001015, false, "a1", 0},
        {"0.1.0|3", 1001013, false, "a1", 1}, {"99.0.0|3", 1001013, false, "a1", 0},
    };
    for (const auto& [setting, itemId, untick, alliance, posts] : cases)
    {
        // Requests add up over the cases, so each case counts only what it has added itself.
        const size_t before = server.sent("al.msg").size();
        // What one case stored, such as the state of the tick, must not decide the next.
        UserDefaults::shared()->clear();
        GlobalData::shared()->equipFinishText = setting;
        GlobalData::shared()->playerInfo.allianceInfo.uid = alliance;
        auto* view = open<EquipFinishView>(itemId);
        touch({320, 1100});
        EXPECT_EQ(top<EquipFinishView>(), view) << "it still flies in";
        pass(3s);
        if (posts > 0)
            picture("EquipFinishView-open");
        if (untick)
            touch(middleOf(node(view, "m_checkBox")));
        // The first touch came too early to close the view. This one closes it, and by then the
        // message must have gone out if there is one.
        touch({320, 1100});
        pass(500ms);
        EXPECT_FALSE(dynamic_cast<EquipFinishView*>(top()));
        EXPECT_EQ(server.sent("al.msg").size() - before, posts) << setting << ' ' << itemId;
    }
    // TearDown does not reset the alliance, so it is done here.
    GlobalData::shared()->playerInfo.allianceInfo.uid.clear();
}

// In the city, with the local server

class Smith : public Player
{
};

TEST_F(Smith, ForgesAPieceAndFindsItInTheBag)
{
    fullCity::visit();
    pass(2s);
    PopupViewController::getInstance()->addPopupInView(EquipSiteView::create());
    pass(1s);
    auto* forge = top<EquipSiteView>();
    ASSERT_TRUE(forge);
    picture("EquipSiteView-in-city");
    touch(middleOf(node(forge, "m_site0Btn")));
    pass(1s);
    auto* list = top<EquipmentListView>();
    ASSERT_TRUE(list);
    const auto rows = findDownwards<EquipmentListCell>(list);
    // The rows run from top to bottom with the simplest piece last, which the player can make with
    // what he owns.
    tap(rows.back(), "m_forgeBtn");
    auto* view = top<EquipmentCreateView>();
    ASSERT_TRUE(view);
    const size_t owned = EquipmentController::getInstance()->m_bagEquips.size();
    tap(view, "m_equipCrtBtn");
    await([&] { return node(view, "m_barNode")->isVisible(); });
    // Goes past the end of the job. The result opens once the server has handed over the piece, so
    // the bag is counted only after that.
    wait(301s);
    await([] { return dynamic_cast<EquipFinishView*>(top()); });
    EXPECT_EQ(EquipmentController::getInstance()->m_bagEquips.size(), owned + 1);
}

TEST_F(Smith, WhatIsWornBrokenDownAndCombinedIsSoAtTheNextLogIn)
{
    auto* gear = EquipmentController::getInstance();
    const auto count = [](int id) { return ToolController::getInstance()->getToolInfoById(id).getCNT(); };
    const int plain = count(bronze);
    const int better = count(bronze + 1);
    const int rare = count(bronze + 2);
    gear->startPutOnEquipment("e3", "e1");
    // "e1" is taken off by this exchange and can be broken down only once it is back in the bag,
    // so the answer must come first.
    await([&] { return gear->m_wornEquips.contains("e3"); });
    gear->startDesEquipment("e1");
    await([&] { return !gear->m_bagEquips.contains("e1"); });
    EXPECT_EQ(count(bronze + 1), better + 1) << "of the piece's colour";
    // Four bronze become one of the next colour. Together with the one from the broken piece this
    // makes better + 2 at the end.
    gear->startMaterialCreate(bronze, 0);
    await([&] { return count(bronze) == plain - 4; });
    gear->startMaterialCreate(bronze + 2, 0);
    pass(1s);
    EXPECT_EQ(count(bronze + 2), rare) << "it takes four";
    closeAll();

    const auto before = belongings();
    // This is a copy, so it keeps the effects as they were before the log-in. The controller is
    // asked for anew afterwards rather than reached through the old pointer.
    const auto effects = gear->m_effectValues;
    logInAgain();
    EXPECT_EQ(belongings(), before);
    EXPECT_EQ(EquipmentController::getInstance()->m_effectValues, effects);
    EXPECT_EQ(count(bronze + 1), better + 2);
}

TEST_F(Smith, TheSteelworksDeliverEachHour)
{
    meansToDiffer(); // of the castle, which is as high here as the forge needs it
    record(400000000).level = 6;
    tapPlace(6);
    auto* choice = top<BuildCreateView>();
    ASSERT_TRUE(choice);
    // Called to bring the steelworks forward in the choice; the node it returns is not needed.
    choice->getGuideNode("409000");
    pass(1s);
    picture("Steelworks-choice");
    const int stone = GlobalData::shared()->resourceInfo.stone;
    tap(choice, "m_buildBtn");
    // A reference, so it follows the stock as it changes, while the stone above and the steel
    // below are copies to compare with.
    const int& steel = GlobalData::shared()->resourceInfo.silver;
    const int before = steel;
    wait(11min);
    // The new building's id is its type, 409000, followed by the place that was tapped, 6.
    await([] { return record(409000006).level == 1; });
    EXPECT_EQ(GlobalData::shared()->resourceInfo.stone, stone) << "the panel named no price in stone";
    EXPECT_EQ(record(409000006).stone, 100) << "for the next level";
    EXPECT_EQ(steel, before) << "nobody works there yet";
    // The first full hour brings 60 steel.
    wait(60min);
    await([&] { return steel == before + 60; });
}
