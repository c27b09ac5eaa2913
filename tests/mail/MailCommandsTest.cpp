/*
 * Plays the server's part to check how mail commands and pushed mails change the game's state. A
 * test usually puts mails straight into GlobalData, then either sends a command through ask(),
 * which answers it right away with the given JSON, or hands a mail to push(). It reads the outcome
 * from the stored mails, from MailController's batches, from item counts or from a Listener that
 * gathers announcements. A Listener has to be created before the request, or it misses what the
 * reply announces.
 */
#include "Ext/ScalarIn.h"
#include "Net/command/MailSendCommands.h"
#include "Net/command/MailSync.h"
#include "Net/command/MailSyncCommands.h"
#include "Net/command/MailUpkeepCommands.h"
#include "controller/ChatController.h"
#include "controller/MailController.h"
#include "controller/ToolController.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
constexpr int speedUp = 200201;
constexpr int wood = 200301;

class MailCommands : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->playerInfo.uid = "me";
        // ChatController is a shared instance, so messages left by one test would otherwise be
        // counted by the next. Clearing before and after also keeps this fixture's messages out of
        // other fixtures.
        forgetChat();
    }
    void TearDown() override
    {
        forgetChat();
        Game::TearDown();
    }

    static MailController* mails() { return MailController::getInstance(); }
    static int owned(int id) { return ToolController::getInstance()->getToolInfoById(id).getCNT(); }
    static bool showsDialog() { return top(); }
    // Writes the mail into the map directly instead of going through MailController, so no list
    // handling runs. A second call with the same uid replaces the entry. The returned pointer lets
    // a test watch the same object while replies change it.
    static MailInfo* store(const std::string& uid, int type, const std::string& fromUid = "")
    {
        ValueDict* data = ValueDict::create();
        data->set("uid", uid);
        data->set("type", type);
        data->set("fromUid", fromUid);
        MailInfo* mail = MailInfo::create();
        mail->parse(data);
        GlobalData::shared()->mailMap[uid] = mail;
        return mail;
    }
    // Returns null when the entry is not a ValueArray, so a test can use the result itself to
    // check that nothing was staged.
    static ValueArray* staged(int index)
    {
        return dynamic_cast<ValueArray*>(mails()->mailDataBatches->get(index));
    }

    void ask(CommandBase* command, const std::string& params)
    {
        // The key is copied first because sendAndRelease() gives up this reference to the command,
        // which may be gone by the time reply() needs the key.
        const std::string key = command->getCommand();
        command->sendAndRelease();
        reply(key, params);
    }
    void push(const std::string& mail) { Game::push("push.mail", mail); }

private:
    static void forgetChat()
    {
        ChatController* chat = ChatController::getInstance();
        chat->m_countryList.clear();
        chat->m_allianceList.clear();
        chat->m_lastCountryMsg = chat->m_lastAllianceMsg = ChatInfo();
    }
};

TEST_F(MailCommands, RequestsNameOnlyWhatApplies)
{
    // The two types steer the requests below: paging a conversation by way of "mod" adds type=9,
    // while the same call with "plain" sends no type at all.
    store("mod", 24);
    store("plain", 1);
    const struct
    {
        CommandBase* command;
        const char* params;
    } rows[] = {
        {new MailDialogReadBatchCommand("7", "plain", 3, 20), "num=3 offset=20 fromUser=7 "},
        {new MailDialogReadBatchCommand("7", "mod", 3, 20), "type=9 num=3 offset=20 fromUser=7 "},
        {new MailDialogReadCommand("7", -1, "", false), "fromUser=7 "},
        {new MailDialogReadCommand("7", -1, "", true), "fromUser=7 mod=1 "},
        {new MailDialogSaveCommand("", 1, 44, "unknown"), "type=44 flag=1 "},
        {new MailDialogDeleteCommand("7", -1, "mod"), "fromUser=7 mod=1 "},
        {new MailBatchDelCommand("", "3"), "types=3 "},
        {new MailBatchRewardCommand("a,b", ""), "uids=a,b "},
        {new MailSendCommand("Bo", "t", "c", "", "plain", false, 1, "", true, "", ""),
         "name=Bo title=t contents=c allianceId= "},
        {new MailSendCommand("Bo", "t", "c", "", "", true, 23, "x", true, "5", "7"),
         "name=Bo title=t contents=c allianceId= targetUid=7 getUnread=1 sendLocalTime=5 type=24 "
         "thanksUid=x "},
        {new MailGiftSendCommand("Bo", 1, 2, "c", "", 0), "name=Bo contents=c consum_item=1 gift_item=2 "},
        {new GetNewMailMsgCommand("k|5,lone", ""), "params=k|5,lone "},
    };
    // The commands are not sent, so the loop releases them itself. The entries are joined in the
    // order the dictionary yields them, which means that a row fixes the order of the parameters
    // as well as their presence.
    for (const auto& row : rows)
    {
        std::string params;
        for (const ValueDict::Entry& entry : *row.command->getData())
            if (entry.key != "cmdBaseTime")
                params += entry.key + "=" + textIn(entry.value) + " ";
        EXPECT_EQ(params, row.params) << row.command->getCommand();
        row.command->release();
    }
}

TEST_F(MailCommands, ContentsReachTheStoredMailsUnlessTheChatAsked)
{
    const MailInfo* mail = store("a", 2);
    // The list mixes a mail that is not stored, an element that is no object and the one real
    // match, so the handler has to step over the first two to reach "a".
    const char* contents = R"({"result": [{"u": "gone"}, "x", {"u": "a", "contents": "text", "like": 4}]})";
    Listener lists({"mailsaveListChange", "mailListChange", "mailContentRead"});

    // Neither of these two replies may touch the stored mail: the first belongs to a request
    // marked as coming from the chat, the second carries an error code.
    auto* linked = new MailReadCommand("a", "2");
    linked->setFromChat();
    ask(linked, contents);
    ask(new MailReadCommand("a", "2"), R"({"errorCode": "105305"})");
    EXPECT_TRUE(showsDialog());
    EXPECT_FALSE(mail->isReadContent);
    EXPECT_THAT(lists.heard, IsEmpty());

    // Several mails are asked for in one request, with uids and types as parallel lists divided by
    // bars. The Listener has heard nothing so far, so the three announcements counted below all
    // come from this reply.
    ask(new MailReadCommand("gone|a|", "2|2|"), contents);
    EXPECT_TRUE(mail->isReadContent);
    EXPECT_EQ(mail->like, 4);
    EXPECT_THAT(lists.heard, SizeIs(3));
}

TEST_F(MailCommands, OnlyAPageThatBringsSomethingIsAnnounced)
{
    store("talk", 1, "7");
    Listener pages({"mailListAdd"});
    // Three replies that must stay quiet: two empty pages, and a page with a mail for a
    // conversation that is not stored.
    ask(new MailReadBatchCommand(1000, 0, 20), R"({"result": []})");
    ask(new MailDialogReadBatchCommand("7", "talk", 0, 20), R"({"result": []})");
    ask(new MailDialogReadBatchCommand("7", "deleted", 0, 20), R"({"result": [{"type": 1}]})");
    EXPECT_THAT(pages.heard, IsEmpty());

    // The announcement carries the number of mails the page brought: two entries give "2",
    // although one has no uid, and the single conversation mail gives "1".
    ask(new MailReadBatchCommand(5, 0, 20), R"({"result": [{"type": 5}, {"type": 18, "uid": "h"}]})");
    ask(new MailDialogReadBatchCommand("7", "talk", 0, 20), R"({"result": [{"type": 1}]})");
    EXPECT_THAT(pages.heard, ElementsAre("2", "1"));
}

TEST_F(MailCommands, ARewardIsMarkedOnlyWhenTheServerGaveIt)
{
    const MailInfo* mail = store("a", 2);
    const AllianceInfo& alliance = GlobalData::shared()->playerInfo.allianceInfo;
    Listener rewards({"mailGetRewardRefresh"});
    // The error wins over the rest of the reply, so the honor of 5 beside it is not credited and
    // the mail stays unclaimed.
    ask(new MailGetRewardCommand("a", 2), R"({"errorCode": "105305", "honor": 5})");
    EXPECT_EQ(mail->rewardStatus, 0);
    EXPECT_EQ(alliance.accPoint, 0);

    // The points belong to the player and not to the mail, so they are credited even though "gone"
    // is not stored. For "a", an empty object without an error code is enough to mark the reward
    // as claimed.
    ask(new MailGetRewardCommand("gone", 2), R"({"honor": 70, "alliancepoint": 90})");
    ask(new MailGetRewardCommand("a", 2), "{}");
    EXPECT_EQ(alliance.accPoint, 70);
    EXPECT_EQ(alliance.point, 90);
    EXPECT_EQ(mail->rewardStatus, 1);
    EXPECT_THAT(rewards.heard, ElementsAre("gone", "a")); // which an open reader may still show
}

TEST_F(MailCommands, TheFirstMailGivesAConversationItsUid)
{
    // The conversation starts out filed under its partner's uid, "7", as no mail has given it a
    // uid yet.
    const MailInfo* thread = store("7", 0, "7");
    Listener sent({"mail_send_success"});
    const auto mail = [] { return new MailSendCommand("Bo", "", "Hi", "", "", false, 0, "", true, "", ""); };
    // Neither reply may move the conversation: the first is an error despite its uid, and the
    // second names the uid it already has.
    ask(mail(), R"({"errorCode": "105305", "toUid": "7", "uid": "m1"})");
    ask(mail(), R"({"toUid": "7", "uid": "7"})");
    EXPECT_EQ(storedMail("7"), thread);

    // The same object is filed anew under "m1" and takes that uid, and the key "7" disappears.
    // Pointers to the conversation therefore stay valid while its key changes. Two announcements
    // in total show that the refused mail was not reported as sent.
    ask(mail(), R"({"toUid": "7", "uid": "m1"})");
    EXPECT_EQ(storedMail("m1"), thread);
    EXPECT_EQ(thread->uid, "m1");
    EXPECT_FALSE(storedMail("7"));
    EXPECT_THAT(sent.heard, SizeIs(2));
}

TEST_F(MailCommands, APartnersTwoConversationsAreKeptApart)
{
    store("a", 2, "7");
    const MailInfo* asModerator = store("b", 24, "7");
    // Both stored mails come from "7", yet neither is an ordinary conversation: type 2 is none,
    // and type 24 is found only when the second argument is true.
    EXPECT_FALSE(storedConversation("7", false));
    const MailInfo* ordinary = store("c", 20, "7");
    EXPECT_EQ(storedConversation("7", false), ordinary);
    EXPECT_EQ(storedConversation("7", true), asModerator);
}

TEST_F(MailCommands, AGiftCostsItsItemsOnlyWhenItIsSent)
{
    ToolController::getInstance()->initToolData(
        serverData(R"({"items": [{"itemId": 200201, "count": 5}, {"itemId": 200301, "count": 9}]})"));
    // The rows build on one another, since the item counts carry over. A sent gift uses up one
    // speedUp whatever its count, and takes the count from wood. A count of 0 still costs one, so
    // 9 becomes 8, and a count of 3 then leaves 5. In the last row the server's remainCount of 11
    // replaces the subtraction, which would have left 2.
    const struct
    {
        int count;
        const char* reply;
        int spentLeft;
        int giftLeft;
    } rows[] = {{2, R"({"errorCode": "105305"})", 5, 9},
                {0, R"({"toUid": "7", "uid": "m"})", 4, 8},
                {3, R"({"toUid": "7", "uid": "m"})", 3, 5},
                {3, R"({"toUid": "7", "uid": "m", "remainCount": 11})", 2, 11}};
    Listener gifts({"mail_send_gift_success"});
    for (const auto& row : rows)
    {
        ask(new MailGiftSendCommand("Bo", speedUp, wood, "For you", "", row.count), row.reply);
        EXPECT_EQ(owned(speedUp), row.spentLeft) << row.reply;
        EXPECT_EQ(owned(wood), row.giftLeft) << row.reply;
    }
    // The refused gift is announced too, with "0", so a listener must look at the value and not
    // just at the event.
    EXPECT_THAT(gifts.heard, ElementsAre("0", "1", "1", "1"));

    // The three accepted gifts have gathered in one conversation with "7". Leaving it must clear
    // its own unread number and take the same amount off the shared count.
    MailInfo* thread = storedConversation("7", false);
    ASSERT_TRUE(thread);
    EXPECT_EQ(thread->unreadDialogNum, 3);
    EXPECT_EQ(GlobalData::shared()->mailCount.perR, 3);
    mails()->exitMailDialog(thread);
    EXPECT_EQ(thread->unreadDialogNum, 0);
    EXPECT_EQ(GlobalData::shared()->mailCount.perR, 0);
}

TEST_F(MailCommands, ASyncFillsTheChatAndFoundsRoomsThatHaveMembers)
{
    mails()->setChatRoomEnable(true);
    // A room id known before the sync. The count of one afterwards shows that the sync does not
    // simply add to the old ids.
    mails()->getChatRoomIdArray()->add("left");
    ask(new GetNewMailMsgCommand("k|9", ""), R"({"rooms": ["x",
        {"type": 0, "id": "k", "msg": [{"seqId": 9, "msg": "late"}, {"seqId": 8, "msg": "early"}]},
        {"type": 3, "id": "empty", "msg": [{}]},
        {"type": 3, "id": "r1", "members": [{"uid": "7"}], "msg": [{}]},
        {"type": 4, "msg": [{"type": 2}]}]})");

    const ChatController* chat = ChatController::getInstance();
    ASSERT_THAT(chat->m_countryList, SizeIs(2));
    // The server sent seqId 9 before 8, so the list must have been put in order, and the last
    // message is the one with the highest seqId.
    EXPECT_EQ(chat->m_countryList.front().msg, "early");
    EXPECT_EQ(chat->m_lastCountryMsg.msg, "late");
    ASSERT_EQ(mails()->getChatRoomIdArray()->count(), 1);
    ASSERT_TRUE(storedMail("r1"));
    EXPECT_EQ(storedMail("r1")->chatRoomId, "r1");
    EXPECT_FALSE(storedMail("empty"));
    EXPECT_FALSE(staged(0)) << "the window lists no mails";
}

TEST_F(MailCommands, ASyncHandsSystemMailsOverInBlocksOfTwenty)
{
    mails()->setIsNewMailListEnable(true);
    std::string list = R"({"type": 2, "contents": "cut", "contentsArr": ["wh", {}, "ole"]})";
    // Starts at 1 because the list already holds one mail, which makes 45 in all and so blocks of
    // 20, 20 and 5.
    for (int i = 1; i < 45; ++i)
        list += R"(, {"type": 2})";
    ask(new GetNewMailMsgCommand("", ""), json(R"({"rooms": [{"type": 4, "msg": [...]}]})", list));

    ASSERT_EQ(mails()->mailDataBatches->count(), 3);
    EXPECT_EQ(staged(1)->count(), 20);
    EXPECT_EQ(staged(2)->count(), 5);
    // The pieces in contentsArr take precedence over the shortened contents, and the empty object
    // between them is skipped: "wh" and "ole" give "whole".
    EXPECT_EQ(recordsOf(staged(0)).front()->getText("contents"), "whole");
    EXPECT_EQ(mails()->getCurNotifyMailDataIndex(), 3);
}

TEST_F(MailCommands, TheSummaryOfASyncNamesEachChannelAndOnlyCategoriesThatItDoesNotHold)
{
    mails()->setIsNewMailListEnable(true);
    GlobalData::shared()->playerInfo.gmFlag = 2;
    // Each pair holds a room and the text it adds to the summary. Times are turned from
    // milliseconds into seconds and the earliest one counts: chats at 5000 and 3000 give "7|3",
    // while the type 24 chat at 9000 gets its own entry, "7@mod|9".
    const std::pair<const char*, const char*> rooms[] = {
        {R"({"type": 1, "id": "a1", "lastSeqId": 8})", "1|a1|-1|8"},
        {R"({"type": 2, "msg": [{"type": 2, "fromUid": "6"}]})", ",2"},
        {R"({"type": 2, "msg": [{"type": 1, "fromUid": "7", "chats": [{"type": 1, "createTime": 5000},
            {"type": 0, "createTime": 3000}, {"type": 24, "createTime": 9000}]}]})",
         ",2|7|3|-1|7@mod|9|-1"},
        // The partner's piece has named "mod", and "resourcehelp" will name "resource".
        {R"({"type": 4, "msg": [{"type": 24, "createTime": 6000}, {"type": 18, "createTime": 2000}]})",
         ",4|monster|2|-1"},
        {R"({"type": 4, "msg": [{"type": 21, "createTime": 7000}, {"type": 21, "createTime": 4000}, {"type": 1}]})",
         ",4|resourcehelp|4|-1"},
        {R"({"type": 4, "msg": [{"type": 21}, {"type": 43}, {"type": 2, "createTime": 5000}]})",
         ",4|system|5|-1"},
    };
    MailSync sync({});
    std::string summary;
    for (const auto& [room, piece] : rooms)
    {
        // One sync object takes all the rooms in turn, so the order of the rows matters: a
        // category named by an earlier room is left out later.
        sync.merge(serverData(room));
        summary += piece;
        EXPECT_EQ(sync.getSummary(), summary);
    }
}

TEST_F(MailCommands, APushedGatheringBringsTheFirstItemOfEachMarch)
{
    // The entries before the speedUp must be passed over: a string, an empty march, a drop of
    // another type and a drop without a value. The search then stops, so the wood after it is not
    // set to 33.
    push(R"({"type": 5, "uid": "g", "collect": ["x", {}, {"drop": [{"type": 0, "value": 5}, {"type": 7},
        {"type": 7, "value": {"itemId": 200201, "count": 12, "uuid": "s"}},
        {"type": 7, "value": {"itemId": 200301, "count": 33, "uuid": "w"}}]}]})");
    EXPECT_EQ(owned(speedUp), 12);
    EXPECT_NE(owned(wood), 33);
}

TEST_F(MailCommands, OutcomesAreAnnouncedExceptThoseOfTheZombieGuide)
{
    Listener tips({"DELAY_TIME_SHOWTIPS"});
    UserDefaults::shared()->setText("onZombieGuide_attackMail", "1");
    UserDefaults::shared()->setText("onZombieGuide_firstKillMail", "1");
    // With both settings stored, the first two pushes stay silent and the third is announced, so
    // the silence does not last.
    for (size_t announced : {0, 0, 1})
    {
        push(R"({"type": 18, "uid": "h"})");
        EXPECT_THAT(tips.heard, SizeIs(announced));
    }

    store("b", 4);
    // Without fightContents the push marks the stored mail's contents as read but announces
    // nothing; the same mail with fightContents is announced.
    push(R"({"type": 4, "uid": "b"})");
    EXPECT_TRUE(storedMail("b")->isReadContent);
    EXPECT_THAT(tips.heard, SizeIs(1));
    push(R"({"type": 4, "uid": "b", "fightContents": {}})");
    EXPECT_THAT(tips.heard, SizeIs(2));
}

TEST_F(MailCommands, TheWindowsListGetsEachPushedMailInItsOwnForm)
{
    push(R"({"type": 2, "uid": "off"})");
    mails()->setIsNewMailListEnable(true);
    push(R"({"type": 1, "uid": "talk", "fromUid": "7"})");
    push(R"({"type": 2, "uid": "a", "contents": "c", "contentsLocal": "local"})");
    push(R"({"type": 2, "uid": "b", "contentsLocal": "local", "contentsArr": ["pie", "ces"]})");

    // Two of the four pushes are staged, each in a batch of its own. The first came before the
    // list was enabled, and the second belongs to a conversation.
    ASSERT_EQ(mails()->mailDataBatches->count(), 2);
    // For the text, contentsLocal goes before contents, and the joined contentsArr goes before
    // contentsLocal.
    EXPECT_EQ(recordsOf(staged(0)).front()->getText("contents"), "local");
    EXPECT_EQ(recordsOf(staged(1)).front()->getText("contents"), "pieces");
}
} // namespace
