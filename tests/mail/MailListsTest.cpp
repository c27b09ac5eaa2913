/*
 * Tests the mail box and its readers through what a player sees and touches. The MailLists tests
 * run against a local server that has mails of its own: they open the box, scroll, tap, tick and
 * drag, then compare the screen with the stored mails and the requests sent. The MailRows tests
 * add their own mails and write the server's replies, so they can look at the box before and after
 * contents arrive. The calls to pass() let animations and replies run, so a check placed before
 * one sees the earlier state.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "engine/control/Button.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "model/MailResourceInfo.h"
#include "model/StoredMails.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/mail/BattleReportMailPopUpView.h"
#include "view/popup/mail/DetectMailPopUpView.h"
#include "view/popup/mail/ExplorePopUpView.h"
#include "view/popup/mail/HoldZoneMail.h"
#include "view/popup/mail/MailAnnouncePopUp.h"
#include "view/popup/mail/MailClearDenseFogPopVew.h"
#include "view/popup/mail/MailDialogView.h"
#include "view/popup/mail/MailDragonActionListView.h"
#include "view/popup/mail/MailGiftReadPopUpView.h"
#include "view/popup/mail/MailMonsterListView.h"
#include "view/popup/mail/MailPopUpView.h"
#include "view/popup/mail/MailReadPopUpView.h"
#include "view/popup/mail/MailResourceHelpView.h"
#include "view/popup/mail/MailResourcePopUpView.h"
#include "view/popup/mail/MailRow.h"
#include "view/popup/mail/MailSystemListPopUp.h"
#include "view/popup/mail/OccupyMailPopUpView.h"
#include "view/popup/mail/WorldBossMailView.h"
#include "view/popup/mail/WorldBossRewardMailView.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace
{
/** The local server's player, who goes through his mails with a finger. */
class MailLists : public Player
{
protected:
    static MailController* mails() { return MailController::getInstance(); }

    // As a template without parameters, it gives each reader type a plain function that a table
    // can hold and call later.
    template <class Reader>
    static bool isOnTop()
    {
        return dynamic_cast<Reader*>(top());
    }

    // Starts by closing everything, so it works from any state and brings a scrolled list back as
    // a new view. Its ASSERT leaves only this method; a caller that must not go on without the box
    // has to check for the failure itself.
    void openBox()
    {
        closeAll();
        UIComponent* hud = UIComponent::getInstance();
        pass(200ms);
        // The face button is pressed only while the menu is hidden, since the mail button is
        // reached through that menu.
        if (!node(hud, "m_listMask")->isVisible())
        {
            press(hud, "onFaceClick");
            pass(1s);
        }
        press(hud, "onMailBtnClick");
        pass(500ms);
        ASSERT_TRUE(top<MailPopUpView>());
        // Rows appear once the contents have arrived, so this waits for the first one, for two
        // seconds at most.
        for (int i = 0; i < 20 && findDownwards<MailRow>(top<MailPopUpView>()).empty(); ++i)
            pass(100ms); // the contents come
    }
    /** Scrolls down to it, as often as need be. */
    MailRow* rowOf(const std::string& uid)
    {
        // Looks first and scrolls second, so a row already in view is returned without any
        // movement. After thirty tries it records a failure and returns null.
        for (int i = 0; i < 30; ++i)
        {
            Node* list = node(top(), "m_listContainer");
            // A row counts only if its middle lies at least 60 units inside the list's edges, as a
            // touch on one that is nearly out of view could miss it.
            for (MailRow* row : findDownwards<MailRow>(top()))
                if (row->getMail() && row->getMail()->uid == uid && middleOf(row).y > 60 &&
                    middleOf(row).y < list->getContentSize().height - 60)
                    return row;
            land({{400, 300}});
            slide({{400, 700}}, 200ms);
            pass(200ms); // a finger that rests throws nothing
            lift();
            pass(300ms);
        }
        ADD_FAILURE() << "no row for " << uid;
        return nullptr;
    }
    void tapRow(const std::string& uid)
    {
        // A missing row has already been reported by rowOf(), so nothing is touched. The point is
        // given in the row's own space and converted, which keeps it right wherever the row has
        // scrolled to.
        if (const MailRow* row = rowOf(uid))
            touch(row->convertToWorldSpace({300, 80}));
        pass(1s);
    }
    void openFolder(int folder)
    {
        // A folder appears in the box as a row that carries one of its mails, so it is recognised
        // by that mail's tabType. Unlike rowOf() this does not scroll, so the folder's row must
        // already be laid out.
        for (const MailRow* row : findDownwards<MailRow>(top<MailPopUpView>()))
        {
            if (!row->getMail() || row->getMail()->tabType != folder)
                continue;
            touch(row->convertToWorldSpace({300, 80}));
            pass(1s);
            picture("folder-" + std::to_string(folder));
            return;
        }
        ADD_FAILURE() << "no row for folder " << folder;
    }
};

TEST_F(MailLists, EachKindOfMailOpensFromTheBox)
{
    // A mail of the local server's player, the reader that a tap leads to, and something that it tells.
    const struct
    {
        const char* uid;
        bool (*isOpen)();
        const char* text;
    } kinds[] = {
        {"battle", isOnTop<BattleReportMailPopUpView>, "Bram"},
        {"scouted", isOnTop<DetectMailPopUpView>, "Bram"},
        {"scout", isOnTop<DetectMailPopUpView>, "24,000"},
        {"explore", isOnTop<ExplorePopUpView>, "01:30:00"},
        {"boss", isOnTop<WorldBossMailView>, "25.0%"},
        {"bossend", isOnTop<WorldBossRewardMailView>, "20,000"},
        {"gathered1", isOnTop<MailResourcePopUpView>, "Lv.1 Farm"},
        {"hunt2", isOnTop<MailMonsterListView>, "Centaur"},
        {"help1", isOnTop<MailResourceHelpView>, "(OAK)Mirela"},
        {"fog1", isOnTop<MailClearDenseFogPopVew>, "Farmland"},
        {"camp1", isOnTop<OccupyMailPopUpView>, "Riders"},
        {"held-zone", isOnTop<HoldZoneMail>, "A zone is taken"},
        {"dragon1", isOnTop<MailDragonActionListView>, "+2500"},
        {"m1", isOnTop<MailReadPopUpView>, "Your walls stand"},
        {"m2", isOnTop<MailDialogView>, "Bring archers"},
        {"letter-notice", isOnTop<MailReadPopUpView>, "The season of storms is over"},
        {"letter-research", isOnTop<MailReadPopUpView>, "torches, rope"},
        {"letter-studio", isOnTop<MailReadPopUpView>, "Thank you for writing"},
        {"letter-update", isOnTop<MailAnnouncePopUp>, "The store now sells dragon food"},
        {"letter-invitation", isOnTop<MailReadPopUpView>, "We hold the river"},
        {"letter-application", isOnTop<MailReadPopUpView>, "310000"},
        {"letter-move", isOnTop<MailReadPopUpView>, "Mirela invites you"},
        {"letter-removed", isOnTop<MailReadPopUpView>, "Bram has removed you"},
        {"letter-refused", isOnTop<MailReadPopUpView>, "Other alliances"},
        {"letter-gift", isOnTop<MailGiftReadPopUpView>, "You held the pass"},
        {"letter-rewards", isOnTop<MailReadPopUpView>, "brought in the harvest"},
        {"letter-war", isOnTop<MailReadPopUpView>, "at rank [color=ffA22200]12[/color]"},
        {"letter-moderator", isOnTop<MailDialogView>, "Your report has been read"},
    };
    for (const auto& kind : kinds)
    {
        SCOPED_TRACE(kind.uid);
        // Stops the whole test when the box does not open, because the ASSERT inside openBox()
        // would end only that method.
        ASSERT_NO_FATAL_FAILURE(openBox());
        picture("box");
        // Mails with a tabType from MailFolder::notices upwards are listed inside a folder, which
        // has to be opened first. A mail that is not loaded yet gets -1 and is looked for in the
        // box itself, where scrolling may bring it.
        const int folder = storedMail(kind.uid) ? storedMail(kind.uid)->tabType : -1;
        if (folder >= MailFolder::notices)
            openFolder(folder);
        tapRow(kind.uid);
        picture(kind.uid);
        EXPECT_TRUE(kind.isOpen());
        EXPECT_THAT(shownTexts(top()), HasSubstr(kind.text));
        closeAll(); // a conversation is read when it is left
        EXPECT_EQ(storedMail(kind.uid)->status, 1);
    }
}

TEST_F(MailLists, ThePlayerPagesBackAndClaimsAndDeletesWhatHeTicks)
{
    openBox();
    // The mail must be absent at first, or finding its row would not prove that scrolling fetched
    // another page.
    ASSERT_FALSE(storedMail("steward24"));
    EXPECT_TRUE(rowOf("steward24"));

    // Opened again because the search has scrolled far down and the next rows are near the top.
    openBox();
    UIComponent* hud = UIComponent::getInstance();
    // Switches the box to ticking, so that touches at the tick's place in a row select the mail.
    press(hud, "onDelMailOPClick");
    const auto tickRow = [this](const char* uid)
    {
        touch(rowOf(uid)->convertToWorldSpace({592, 44}));
        pass(100ms);
    };
    Node* box = top<MailPopUpView>();
    tickRow("m1");
    picture("ticked");
    press(box, "onReward");
    pass(1s);
    EXPECT_EQ(storedMail("m1")->rewardStatus, 1);

    tickRow("steward02");
    press(box, "onDelete");
    tap(top(), "m_btnOk");
    pass(1s);
    EXPECT_FALSE(storedMail("steward02"));
    // Only the ticked mail may go. Logging in again then loads the mails afresh, which shows that
    // the server has deleted it too and not just the client.
    EXPECT_TRUE(storedMail("steward01"));
    logInAgain();
    EXPECT_FALSE(storedMail("steward02"));
}

TEST_F(MailLists, WhatAllHasTickedATapUnticks)
{
    openBox();
    press(UIComponent::getInstance(), "onDelMailOPClick");
    press(top<MailPopUpView>(), "onAllSelected");
    // For "dragon1" the row stands for its folder, so the selection is checked with the row's
    // tabType; "m1" is a single mail in the box.
    for (const char* uid : {"dragon1", "m1"}) // a folder and a mail
    {
        SCOPED_TRACE(uid);
        const MailRow* row = rowOf(uid);
        const int folder = row->getMail()->tabType;
        EXPECT_TRUE(mails()->isInOpMails(uid, folder));
        touch(row->convertToWorldSpace({592, 44}));
        pass(100ms);
        EXPECT_FALSE(mails()->isInOpMails(uid, folder));
    }
}

TEST_F(MailLists, WhatIsUntickedStaysSoWhenThePlayerPagesOn)
{
    openBox();
    press(UIComponent::getInstance(), "onDelMailOPClick");
    press(top<MailPopUpView>(), "onAllSelected");
    // Removes the tick through the controller, which leaves "m1" as the one exception to the
    // selection of all.
    mails()->removeFromOpMails("m1", 0);
    ASSERT_FALSE(storedMail("steward24"));
    // Asks for pages by posting the event instead of scrolling, and gives up after three, where
    // the assertion below reports the missing mail.
    for (int pages = 0; pages < 3 && !storedMail("steward24"); ++pages)
    {
        post(MailListPopUp::nextPageWanted);
        pass(1s);
    }
    ASSERT_TRUE(storedMail("steward24"));
    // A mail that arrives after everything was selected is ticked as well, while the exception
    // made before must survive the new page.
    EXPECT_TRUE(mails()->isInOpMails("steward24", 0));
    EXPECT_FALSE(mails()->isInOpMails("m1", 0));
    press(top<MailPopUpView>(), "onDelete");
    picture("delete-ticked");
}

TEST_F(MailLists, TheBosssRewardIsClaimedOnceAndNotDeletedBefore)
{
    const int before = ToolController::getInstance()->getToolInfoById(200201).getCNT();
    openBox();
    tapRow("bossend");
    auto* reader = top<WorldBossRewardMailView>();
    // With the reward unclaimed, the press must neither close the reader nor bring up a question.
    press(reader, "onDeleteClick");
    pass(500ms);
    EXPECT_TRUE(top<WorldBossRewardMailView>()) << "nobody is asked";
    // The second round presses the claim button again if it is still there. One request and a gain
    // of exactly 10 show that this does not claim twice.
    for (int i = 0; i < 2; ++i)
    {
        for (Button* button : findAll<Button>(node(reader, "m_contentContainer")))
            if (shownTexts(button) == localText("105572"))
                touch(middleOf(button));
        pass(1s);
    }
    EXPECT_EQ(server.sent("mail.reward").size(), 1u);
    EXPECT_EQ(ToolController::getInstance()->getToolInfoById(200201).getCNT(), before + 10);

    // Takes the mail away beneath its open reader. Deleting must still work from there and lead
    // back to the box.
    mails()->removeMail("bossend", "30", -1); // while it is open
    press(reader, "onDeleteClick");
    tap(top(), "m_btnOk");
    EXPECT_TRUE(top<MailPopUpView>());
}

TEST_F(MailLists, ARowOfAFolderSlidesAwayFromTheButtonThatDeletes)
{
    openBox();
    openFolder(MailFolder::reports);
    ASSERT_TRUE(top<MailSystemListPopUp>());
    // Kept as a point on the screen, because the row moves under the finger and the same spot is
    // used again after it has closed.
    const Point place = rowOf("scout")->convertToWorldSpace({400, 80});
    drag(place, place - Point(200, 0), 300ms);
    pass(1s);
    picture("slid-open");
    EXPECT_TRUE(storedMail("scout"));
    touch(rowOf("scouted")->convertToWorldSpace({300, 80})); // only closes it
    pass(1s);
    ASSERT_TRUE(top<MailSystemListPopUp>());
    drag(place, place - Point(200, 0), 300ms);
    pass(1s);
    // The row has moved 200 units to the left, so this point, at 550 in the row's resting place,
    // now lies on the uncovered button.
    touch(place + Point(150, 0));
    pass(1s);
    EXPECT_FALSE(storedMail("scout"));
    EXPECT_TRUE(storedMail("scouted"));
}

TEST_F(MailLists, TheNextRowSlidesAtOnceFromTheSpotThatHasDeletedOne)
{
    openBox();
    openFolder(MailFolder::reports);
    // Starts far to the right, so that once the row has slid away the delete button lies under the
    // very same spot.
    const Point place = rowOf("scouted")->convertToWorldSpace({550, 80});
    for (size_t deleted = 1; deleted <= 2; ++deleted)
    {
        drag(place, place - Point(300, 0), 200ms);
        pass(1s);
        touch(place);
        EXPECT_EQ(server.sent("mail.delete").size(), deleted);
        // A short wait on purpose: the next row has just taken the place of the deleted one and
        // must accept a drag at once. The second round deletes that row, which brings the number
        // of requests to two.
        pass(100ms);
    }
}

TEST_F(MailLists, ARowThatHasSlidOpenClosesAtATapAndOpensItsMailAtTheNext)
{
    openBox();
    openFolder(MailFolder::reports);
    const Point place = rowOf("scout")->convertToWorldSpace({300, 80});
    drag(place, place - Point(200, 0), 300ms);
    pass(1s);
    // The first tap on an open row only closes it, so the folder's list is still on top; the
    // second tap at the same place opens the mail.
    touch(place);
    pass(1s);
    EXPECT_TRUE(top<MailSystemListPopUp>());
    touch(place);
    pass(1s);
    EXPECT_TRUE(top<DetectMailPopUpView>());
}

TEST_F(MailLists, AKeptMailIsLetGoInItsRowAndDoesNotOpen)
{
    openBox();
    // Set before the folder opens, so that the row is built for a kept mail and shows the button
    // that lets it go.
    storedMail("scout")->save = 1;
    openFolder(MailFolder::reports);
    picture("kept");
    // The button lies within the row, so the touch could also count as a tap on the mail. The list
    // still being on top shows that it did not.
    touch(middleOf(node(rowOf("scout"), "m_removeSaveBtn")));
    pass(1s);
    EXPECT_EQ(storedMail("scout")->save, 0);
    EXPECT_EQ(server.sent("mail.cancel.save").size(), 1u);
    EXPECT_TRUE(top<MailSystemListPopUp>());
}

/** The test plays the server. */
class MailRows : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->playerInfo.uid = "me";
        // Requests with these keys wait until a test supplies the reply, which makes it possible
        // to check the box while contents are still under way.
        for (const char* key : {"mail.read", "mread.batch", "chat.room.invitee", "data.record"})
            Server::holds(key);
    }
    // Goes through MailController, so the mail is sorted into its lists as one from the server
    // would be.
    static void add(const std::string& mail)
    {
        MailController::getInstance()->addMailToList(serverData(mail), false);
    }
    // Gives the uids in the order the rows are found, so that tests can compare the sequence as
    // well as the contents. Rows without a mail are left out.
    static std::vector<std::string> rows(Node* view)
    {
        std::vector<std::string> uids;
        for (const MailRow* row : findDownwards<MailRow>(view))
            if (row->getMail())
                uids.push_back(row->getMail()->uid);
        return uids;
    }
};

TEST_F(MailRows, FoldersComeFirstThenTheUnreadAndTheNewest)
{
    madeUp({"g1.png"});
    add(R"({"uid": "read", "type": 2, "status": 1, "createTime": 900000})");
    add(R"({"uid": "old", "type": 2, "createTime": 100000})");
    add(R"({"uid": "new", "type": 2, "createTime": 200000})");
    add(R"({"uid": "notice1", "type": 10, "status": 1, "createTime": 300000})");
    add(R"({"uid": "notice2", "type": 10, "createTime": 50000})");
    add(R"({"uid": "battle", "type": 4, "createTime": 500000})");
    add(R"({"uid": "held", "type": 42, "createTime": 10000})");
    add(R"({"uid": "nobody", "type": 1, "createTime": 500000})");
    auto* box = openPanel<MailPopUpView>(0);
    // Mails without contents get no row yet, so the box stays empty until the reply comes.
    EXPECT_THAT(rows(box), testing::IsEmpty()) << "the contents are under way";
    // The server leaves out all but one; none is asked for again.
    server.replies("mail.read", R"({"result": [{"u": "old", "contents": "Hail"}]})");
    pass(500ms);
    // The notices folder is shown by "notice2", which is unread, and not by the newer "notice1",
    // which is read. "held" is the oldest mail, yet it stands above "new". Then come the unread
    // mails from new to old, and "read" is last despite its latest time. "battle" and "nobody" get
    // no row.
    EXPECT_THAT(rows(box), testing::ElementsAre("notice2", "held", "new", "old", "read"));
    EXPECT_EQ(server.sent("mail.read").size(), 1u);
}

TEST_F(MailRows, AReadListRisesWithItsNewestReportAndSinksWhenThatIsRead)
{
    madeUp({"g1.png"});
    add(R"({"uid": "letter", "type": 2, "createTime": 800000})");
    add(R"({"uid": "fields", "type": 5, "status": 1, "totalNum": 1, "createTime": 100000,
        "collect": [{"uid": "old", "reward": [{"t": 3, "v": 500}]}]})");
    // The pushed report joins the stored list "fields" and does not become a row of its own. Its
    // time of 900000 lifts the list above "letter" at 800000, although "fields" was read and dates
    // from 100000.
    server.pushes("push.mail", R"({"uid": "new", "type": 5,
        "collect": [{"uid": "new", "createTime": 900000, "reward": [{"t": 3, "v": 500}]}]})");
    auto* box = openPanel<MailPopUpView>(0);
    server.replies("mail.read", R"({"result": [{"u": "letter", "contents": "Hail"}]})");
    pass(500ms);
    EXPECT_THAT(rows(box), testing::ElementsAre("fields", "letter"));

    // Opening the list and going back marks the new report as read, so the still unread letter
    // moves ahead of it.
    openPanel<MailResourcePopUpView>(dynamic_cast<MailResourceCellInfo*>(storedMail("fields")));
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    EXPECT_THAT(rows(box), testing::ElementsAre("letter", "fields"));
}

TEST_F(MailRows, AFoldersListAsksForEachContentAndTellsWholeWhoLedABossFight)
{
    GlobalData::shared()->playerInfo.gmFlag = 2;
    add(R"({"uid": "mod", "type": 24, "fromUid": "7", "chats": [{"contents": "Hail"}]})");
    openPanel<MailSystemListPopUp>(MailFolder::moderator);
    ASSERT_EQ(server.sent("mail.read").size(), 1u);
    // Uids are sent as a list that ends in a bar, even when there is just one.
    EXPECT_EQ(server.sent("mail.read")[0]["uid"], "mod|");

    add(R"({"uid": "boss", "type": 30})");
    auto* reports = openPanel<MailSystemListPopUp>(MailFolder::reports);
    // Replies are given in the order of the requests: the first settles the one for "mod", the
    // second brings the boss mail its contents.
    server.replies("mail.read", R"({"result": [{"u": "mod", "contents": "Hail"}]})");
    server.replies("mail.read",
                   R"({"result": [{"u": "boss", "attList": [{"leader": 1, "name": "Hildegarde"}]}]})");
    pass(500ms);
    EXPECT_THAT(shownTexts(reports), HasSubstr("Hildegarde led the attack on the world boss."));
}

TEST_F(MailRows, WhatOthersWroteStaysInItsRow)
{
    // Combines format codes, markup, a placeholder and a very long run of wide letters, so that
    // text used as a format or shown uncut would be noticed.
    const std::string hostile = "%s%n[b]{1}" + std::string(100'000, 'W');
    add(json(R"({"uid": "m", "type": 1, "fromUid": "x", "fromName": ?, "alliance": "%s", "pic": "g008",
        "chats": [{"contents": ?}]})",
             hostile, hostile));
    auto* box = openPanel<MailPopUpView>(0);
    picture("hostile");
    MailRow* row = findIn<MailRow>(box);
    ASSERT_TRUE(row);
    // With 100,000 letters in both the name and the message, fewer than 600 characters shows that
    // the text is cut, and the widths below show that what remains fits its labels.
    EXPECT_LT(shownTexts(row).size(), 600u);
    for (const char* label : {"m_nameText", "m_rewardNode1"})
        EXPECT_LT(node(row, label)->boundingBox().size.width, 400) << label;
}
} // namespace
