/*
 * Checks the windows for reports that are gathered under one mail: hunts, resources and cleared
 * fog. A test feeds in such a mail as if from the server, opens its window and compares the texts,
 * the height of the list and the requests sent. Requests for reading, saving, deleting and paging
 * are held, so what the window does by itself is not mixed with an answer; the test of paging
 * gives its own.
 */
#include "controller/MailController.h"
#include "controller/WorldController.h"
#include "engine/control/TableView.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/DenseFogInfo.h"
#include "model/GlobalData.h"
#include "model/MailMonsterInfo.h"
#include "model/MailResourceInfo.h"
#include "model/StoredMails.h"
#include "view/popup/mail/MailClearDenseFogPopVew.h"
#include "view/popup/mail/MailMonsterListView.h"
#include "view/popup/mail/MailResourceHelpView.h"
#include "view/popup/mail/MailResourcePopUpView.h"

namespace
{
class GatheredReports : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        for (const char* key : {"chatMail.read", "chatMail.save", "chatMail.delete", "mread.batch"})
            Server::holds(key);
    }
    // The uid is the same for each list, so a later one in a test takes the place of the one
    // before. The result is null when the stored mail is not of the class asked for.
    template <class List>
    static List* receive(int type, const std::string& content)
    {
        MailController::getInstance()->addMail(
            serverData(json(R"({"uid": "all", "type": ?, ...})", type, content)), false, false, 0);
        return dynamic_cast<List*>(storedMail("all"));
    }
    // Joins the reports with commas but adds no brackets, so they fit into an array. gathered(3,
    // 20) makes g20 to g22 with the amounts 25020 to 25022, which continue a list of twenty
    // without repeating a uid.
    static std::string gathered(int count, int first = 0)
    {
        std::string reports;
        for (int i = first; i < first + count; ++i)
            reports +=
                (i > first ? "," : "") +
                json(R"({"uid": ?, "type": 5, "level": 3, "pointId": 5000, "reward": [{"t": 3, "v": ?}]})",
                     "g" + std::to_string(i), 25000 + i);
        return reports;
    }
    ScrollView* listOf(Node* view)
    {
        return static_cast<ScrollView*>(node(view, "m_infoList")->getChildren()[0]);
    }
};

TEST_F(GatheredReports, EachHuntIsToldByItsResult)
{
    const std::string food = R"({"type": 3, "value": 25000})";
    auto* hunts = receive<MailMonsterCellInfo>(18, json(R"("totalNum": 4, "monster": [
        {"type": 18, "xy": 5000, "def": {"id": "700201", "mchp": 0},
         "att": {"total": 60, "powerLost": 12000, "exp": 9},
         "rateReward": [..., ..., ..., {"type": 7, "value": {"itemId": "200201", "count": 3}}]},
        {"type": 18, "xy": 5000, "def": {"id": "700201", "mchp": 0}, "att": {}, "firstKill": 1,
         "rateReward": [...]},
        {"type": 18, "xy": 5000, "def": {"id": "700201", "mchp": 5}, "att": {"total": 70}},
        {"type": 18, "xy": 5000, "def": {"id": "700201", "mchp": 5}, "att": {}, "stat": 1}])",
                                                        food, food, food, food));
    auto* view = openPanel<MailMonsterListView>(hunts);
    expectTexts(view, {"-12,000", "+25,000", "+3", "60"});
    // Offset 0 is the end of a list, whose origin lies at the bottom.
    listOf(view)->setContentOffset({0, 0});
    picture("hunts-end");
    expectTexts(view, {"70"});
    EXPECT_EQ(listOf(view)->getContentSize().height, 610 + 540 + 355 + 355);
}

TEST_F(GatheredReports, GatheredAndSentResourcesAreListed)
{
    auto* gathered = receive<MailResourceCellInfo>(5, R"("totalNum": 3, "collect": [
        {"type": 5, "level": 3, "pointId": 5000, "reward": [{"t": 3, "v": 25000}],
         "drop": [{"type": 7, "value": {"itemId": "200201", "rewardAdd": 2}}, {"type": 3, "value": 5}]},
        {"type": 5, "pointId": 5000}, {"type": 5, "level": -1, "pointId": 5000, "reward": [{"t": 2, "v": 40}]}])");
    Node* view = openPanel<MailResourcePopUpView>(gathered);
    picture("gathered");
    expectTexts(view, {"+25,000", "+2", "+40"});
    EXPECT_EQ(listOf(view)->getContentSize().height, 255 + 200 + 145);
    closeAll();

    // The first name holds markup, a placeholder and a format sign, and must be shown letter by
    // letter. Bram has no alliance and so gets no parentheses.
    auto* sent = receive<MailResourceHelpCellInfo>(21, R"("totalNum": 2, "collect": [
        {"type": 21, "fromName": "[b]{0}%s", "traderAlliance": "OAK", "pointId": 5000,
         "reward": [{"t": 0, "v": 1500}, {"t": 3, "v": 2500}, {"t": 2, "v": 0}, {"t": 1, "v": 3500}]},
        {"type": 21, "fromName": "Bram", "pointId": 5000, "reward": [{"t": 0, "v": 7}]}])");
    view = openPanel<MailResourceHelpView>(sent);
    expectTexts(view, {"(OAK)[b]{0}%s", "Bram", "+ 3,500", "+ 7"});
}

TEST_F(GatheredReports, ClearedFogShowsWhatItHid)
{
    // The point is itself JSON inside a text, hence the escaped quotes. Two of three reports are
    // here, so there is more to fetch.
    auto* fogs = receive<MailClearDenseCellFogInfo>(44, R"("totalNum": 3, "misty_open": [
        {"type": 44, "point": "{\"i\": 5000, \"t\": 3}", "award": [{"type": 3, "value": 800}, {"type": 3, "value": 1},
         {"type": 3, "value": 2}, {"type": 3, "value": 3}, {"type": 6, "value": 4}]},
        {"type": 44, "point": "{\"i\": 5001, \"t\": 3}"}])");
    auto* view = openPanel<MailClearDenseFogPopVew>(fogs);
    expectTexts(view, {"+800", "+4"});
    EXPECT_EQ(listOf(view)->getContentSize().height, 620 + 460 + 460);
    listOf(view)->setContentOffset({0, 0});
    picture("fog-end");
    // At rest the end of the list offers nothing; a pull of 20 points brings up the offer.
    EXPECT_EQ(shownTexts(view).find("Pull up"), std::string::npos);
    drag({320, 400}, {320, 420});
    expectTexts(view, {"Pull up for more"});
}

TEST_F(GatheredReports, APullPastTheEndFetchesOnePageAndKeepsThePlace)
{
    auto* list = receive<MailResourceCellInfo>(5, json(R"("totalNum": 23, "collect": [...])", gathered(20)));
    auto* view = openPanel<MailResourcePopUpView>(list);
    ScrollView* table = listOf(view);
    // Each pull starts from the end of the list. At a fifth of the finger's way, 130 moves the
    // list by 26, which is too little, and 180 by 36, which is enough.
    const auto pull = [&](float distance)
    {
        table->setContentOffset({0, 0});
        drag({320, 400}, {320, 400 + distance}, 1s);
        pass(100ms);
    };
    pull(130); // it follows a fifth of the way
    picture("gathered-end");
    EXPECT_TRUE(server.sent("mread.batch").empty());
    pull(180);
    pull(180); // one page is under way
    ASSERT_EQ(server.sent("mread.batch").size(), 1u);
    // The number of reports already here tells the server where the next page starts.
    EXPECT_EQ(server.sent("mread.batch")[0]["num"], "20");
    server.replies("mread.batch", json(R"({"result": [...]})", gathered(3, 20)));
    pass(1s);
    EXPECT_EQ(list->resourceList->count(), 23);
    EXPECT_EQ(table->getContentSize().height, 23 * 145);
    // The three new rows add 435 below the old end. The expected offset is -385 + 200 = -185, so
    // the view has moved 250 into the new rows and not jumped to either end.
    EXPECT_NEAR(table->getContentOffset().y, -(3 * 145 - 50) + 200, 1);
    pull(180);
    EXPECT_EQ(server.sent("mread.batch").size(), 1u) << "there is no more";
}

TEST_F(GatheredReports, AListIsReadSavedAndDeletedAsAWhole)
{
    auto* list = receive<MailResourceCellInfo>(
        5, json(R"("totalNum": 3, "unread": 3, "collect": [...])", gathered(3)));
    MailCountObj& count = GlobalData::shared()->mailCount;
    count.sysR = 5;
    count.sysT = 4;
    auto* view = openPanel<MailResourcePopUpView>(list);
    // On a list that is not saved this button saves it, and m_addSaveBtn takes that back. Both
    // send chatMail.save, hence the two requests counted below.
    tap(view, "m_unSaveBtn");
    tap(view, "m_deleteBtn");
    EXPECT_EQ(popups(), 1) << "a saved list stays";
    EXPECT_TRUE(server.sent("chatMail.delete").empty());
    tap(view, "m_addSaveBtn");
    tap(view, "m_deleteBtn");
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(server.sent("chatMail.save").size(), 2u);
    EXPECT_EQ(server.sent("chatMail.delete").size(), 1u);
    EXPECT_TRUE(server.sent("chatMail.read").empty());
    // sysR falls by the three unread reports, 5 - 3 = 2, and sysT by the one mail, 4 - 1 = 3.
    EXPECT_EQ(std::pair(count.sysR, count.sysT), std::pair(2, 3));
    EXPECT_EQ(storedMail("all"), nullptr);

    list = receive<MailResourceCellInfo>(
        5, json(R"("totalNum": 1, "unread": 1, "collect": [...])", gathered(1)));
    openPanel<MailResourcePopUpView>(list);
    closeAll(100ms);
    // Reading is reported when the window closes, once for the whole list.
    EXPECT_EQ(server.sent("chatMail.read").size(), 1u);
    EXPECT_EQ(list->listUnreadNum, 0);
}

TEST_F(GatheredReports, SavedHuntsStay)
{
    // The mark comes with the mail here, so it must count without a tap on the button.
    auto* view = openPanel<MailMonsterListView>(receive<MailMonsterCellInfo>(
        18, R"("totalNum": 1, "save": 1, "monster": [{"type": 18, "xy": 5000}])"));
    tap(view, "m_deleteBtn");
    EXPECT_EQ(popups(), 1);
    EXPECT_TRUE(server.sent("chatMail.delete").empty());
}

TEST_F(GatheredReports, ATapOnCoordinatesInViewLeadsToTheTile)
{
    auto* view = openPanel<MailResourcePopUpView>(
        receive<MailResourceCellInfo>(5, json(R"("totalNum": 9, "collect": [...])", gathered(9))));
    const auto* row = static_cast<const TableView*>(listOf(view))->cellAtIndex(0);
    const Point link = node(const_cast<TableViewCell*>(row), "m_posTxt")->convertToWorldSpace({5, 0});
    // Lowers the row until the link is at height 50, outside the visible part of the list: from
    // 700, the offset would sink by 650. A touch there must not reach the hidden link.
    listOf(view)->setContentOffset(listOf(view)->getContentOffset() - Point(0, link.y - 50));
    touch({link.x, 50}); // between the buttons
    pass(100ms);
    EXPECT_EQ(popups(), 1);
    // Moved back by the same amount, the link is where it was measured, and the touch now closes
    // the window on the way to the tile.
    listOf(view)->setContentOffset(listOf(view)->getContentOffset() + Point(0, link.y - 50));
    touch(link);
    pass(100ms);
    EXPECT_EQ(popups(), 0);
}
} // namespace
