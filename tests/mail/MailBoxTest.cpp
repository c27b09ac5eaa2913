/*
 * Checks the mail model without its popups: how mails sent by the server are stored, gathered into
 * conversations or report lists, counted, selected, claimed and deleted. Most tests push mails,
 * call the mail controller, look at the request it sent and then give the reply by hand, which
 * lets them tell what changes at once from what waits for the server. The mail map, the counters
 * and the selection are shared through singletons, so the order of pushes and calls within a test
 * matters. Later tests cover coded texts, battle sums, chat rooms, translation and logging out.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Net/command/LogoutCommand.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "engine/director/Director.h"
#include "engine/node/Scene.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "model/MailDialogInfo.h"
#include "model/MailMonsterInfo.h"
#include "model/MailResourceInfo.h"
#include "model/StoredMails.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
class MailBox : public Game
{
protected:
    // The uid is set after the base has prepared the game. Battle sums and room messages compare
    // it with the uids they carry to tell the player from others.
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->playerInfo.uid = "me";
    }

    static MailController* mails() { return MailController::getInstance(); }
    // Returns the live counters, so a reference taken from it follows later changes.
    static MailCountObj& count() { return GlobalData::shared()->mailCount; }
    // Keys come in the order of the map. The expected lists in the tests are written
    // alphabetically, not in the order of the pushes.
    static std::vector<std::string> stored()
    {
        std::vector<std::string> keys;
        for (const auto& [key, mail] : GlobalData::shared()->mailMap)
            keys.push_back(key);
        return keys;
    }
    static std::vector<std::string> textsOf(const std::string& key)
    {
        std::vector<std::string> texts;
        for (const MailDialogInfo* message : storedMail(key)->messages())
            texts.push_back(message->contents);
        return texts;
    }

    /** The members are JSON, without braces. */
    MailInfo* push(const std::string& uid, int type, const std::string& members = "")
    {
        // Each question mark takes the next value as JSON, and the dots take the members as they
        // are.
        server.pushes("push.mail", json(R"({"uid": ?, "type": ?, ...})", uid, type, members));
        frame();
        // A mail that was gathered into an earlier one has no entry under its own uid, so the
        // result is of use just for mails that get one.
        return storedMail(uid);
    }
    // Asks for the content and answers at once. The type is taken from the stored mail, so the
    // mail must have been pushed before.
    void read(const std::string& uid, const std::string& members)
    {
        mails()->readMailFromServer(uid, std::to_string(storedMail(uid)->type));
        reply("mail.read", json(R"({"result": [{"u": ?, ...}]})", uid, members));
    }
};

TEST_F(MailBox, AMailIsCountedInItsFolderUntilItIsReadAndDeleted)
{
    // The counters are held by reference, so the loop compares the current numbers of the row's
    // folder. Each row must end at zero, as the next one uses the same uids.
    const struct
    {
        int type;
        int& unread;
        int& total;
    } rows[] = {{4, count().fightR, count().fightT},
                {13, count().studioR, count().studioT},
                {16, count().saveR, count().saveT},
                {2, count().sysR, count().sysT}};
    for (const auto& row : rows)
    {
        SCOPED_TRACE(row.type);
        push("a", row.type);
        push("b", row.type);
        EXPECT_EQ(std::pair(row.unread, row.total), std::pair(2, 2));
        // The counter upR moves for type 16 alone, on top of saveR.
        EXPECT_EQ(count().upR, row.type == 16 ? 2 : 0);
        mails()->updateMaildStatusByUUID("a");
        // Reading the same mail a second time must change nothing: of two unread mails one is
        // left, and one status request goes out per row.
        mails()->updateMaildStatusByUUID("a");
        EXPECT_EQ(std::pair(row.unread, row.total), std::pair(1, 2));
        // The list holds a uid that isn't stored. It is passed over, and the request says num 2
        // although 3 was given. As b was still unread, the unread counter drops with the total.
        mails()->removeMail("a,gone,b", "", 3);
        EXPECT_EQ(std::tuple(row.unread, row.total, count().upR), std::tuple(0, 0, 0));
        EXPECT_THAT(stored(), IsEmpty());
    }
    EXPECT_THAT(server.sent("mail.read.status"), SizeIs(4));
    ASSERT_THAT(server.sent("mail.delete"), SizeIs(4));
    EXPECT_EQ(server.sent("mail.delete")[0]["num"], "2");
}

TEST_F(MailBox, APageBringsContentsAndMovesNoCounter)
{
    // Set up before the push, so it hears both the push and the page.
    Listener lists({MailController::mailListChange, MailController::savedMailListChange});
    push("battle", 4, R"("createTime": 200000)");
    mails()->reloadMailMore(1000, 1, 20);
    // Mails of a page bring their content in detail. The user of camp is a plain text where a
    // record belongs, and the mail must still get its point 77.
    reply("mread.batch", R"({"result": [
        {"uid": "old", "type": 2, "save": 1, "createTime": 100000, "detail": {"contents": "Hail"}},
        {"uid": "camp", "type": 9, "createTime": 200000, "detail": {"pointId": 77, "user": "broken"}},
        {"uid": "boss", "type": 30, "detail": {"contents": "It fell.", "bossId": "1"}},
        {"uid": "asks", "type": 25, "detail": {"applicantName": "Ida", "applicantId": "i"}}]})");
    // Two notices in all, one for each list, though one push and four mails came in.
    EXPECT_THAT(lists.heard, ElementsAre("10", "-"));
    // The pushed battle is the one mail counted. The mails of the page leave the totals alone.
    EXPECT_EQ(std::pair(count().sysT, count().fightT), std::pair(0, 1));
    EXPECT_EQ(storedMail("old")->contents, "Hail");
    EXPECT_EQ(storedMail("camp")->occupyPointId, 77);
    EXPECT_EQ(storedMail("boss")->contents + storedMail("boss")->worldBossInfo->getText("bossId"),
              "It fell.1");
    EXPECT_EQ(storedMail("asks")->applicantName, "Ida");
    // Takes two mails out again, so that three are left for the limits below: one saved, two not.
    for (const char* uid : {"boss", "asks"})
        GlobalData::shared()->mailMap.erase(uid);

    // Sorts the given list itself, newest first. The two mails of time 200000 keep the order they
    // had in the list, old comes last, and the unknown uid doesn't come between them.
    ValueArray* uids = serverData(R"({"uids": ["old", "camp", "gone", "battle"]})")->getArray("uids");
    mails()->getSortMailByTime(uids);
    EXPECT_EQ(uids->getText(0) + uids->getText(1) + uids->getText(2), "campbattleold");
    // With a limit of 2, camp and battle fill the system box, while the saved box holds just the
    // mail old.
    std::ranges::fill(GlobalData::shared()->mailBoxLimits, 2);
    EXPECT_TRUE(mails()->isMailFull(MailController::systemBox));
    EXPECT_FALSE(mails()->isMailFull(MailController::savedBox));
}

TEST_F(MailBox, ADeletedSelectionLeavesWhatIsSavedOrUnclaimed)
{
    push("plain", 2);
    push("gift", 2, R"("rewardId": "5,0,10")");
    push("saved", 13, R"("save": 1)");
    push("studio", 13);
    push("battle", 4);
    // The uid ticked twice must go out once.
    for (const char* uid : {"plain", "gift", "plain"})
        mails()->addToOpMails(uid, 1);
    // An empty uid stands for the whole folder. Folders 3 and 4 are sent as types, while the mails
    // of folder 1 are sent by uid.
    for (const int folder : {1, 3, 4})
        mails()->addToOpMails("", folder);
    mails()->removeAllOpMails();
    const Received sent = server.sent("mail.delete.batch").at(0);
    EXPECT_EQ(sent["uids"] + " " + sent["types"], "plain,gift 2,3");
    // Nothing goes before the server has answered.
    EXPECT_THAT(stored(), SizeIs(5));

    reply("mail.delete.batch", R"({"RetObj": {"2": 0, "all2": 1, "3": 0, "all3": 0}})");
    // The gift stays because its reward is unclaimed, the other because it is saved. Counters of
    // the folders deleted by type follow the reply, where all2 is 1 and all3 is 0.
    EXPECT_THAT(stored(), ElementsAre("gift", "saved"));
    EXPECT_EQ(std::tuple(count().sysT, count().studioR, count().studioT, count().fightT),
              std::tuple(1, 0, 1, 0));
    // Deleting makes room, so one new page is asked for, and the selection is empty afterwards.
    ASSERT_THAT(server.sent("mread.batch"), SizeIs(1));
    EXPECT_EQ(server.sent("mread.batch")[0]["type"], "6");
    EXPECT_FALSE(mails()->canOp());
}

TEST_F(MailBox, ASelectionIsReadAtOnceAndClaimedWhenTheServerAgrees)
{
    push("gift", 2, R"("rewardId": "5,0,10")");
    push("empty", 2);
    push("update", 16, R"("rewardId": "5,0,10")");
    mails()->addToOpMails("gift", 1);
    mails()->addToOpMails("empty", 1);
    // Ticks a whole folder, which brings in the mail of type 16.
    mails()->addToOpMails("", 2);
    ASSERT_TRUE(mails()->canOpReward());
    ASSERT_TRUE(mails()->rewardAllOpMails());
    // The mail without a reward is left out of the request although it was ticked.
    EXPECT_EQ(server.sent("mail.reward.batch").at(0)["uids"], "gift");
    // Claimed mails count as read when the request is sent: of two unread system mails the one
    // without a reward remains. The reward status waits for the reply.
    EXPECT_EQ(std::tuple(count().sysR, count().saveR, count().upR), std::tuple(1, 0, 0));
    EXPECT_EQ(storedMail("gift")->rewardStatus, 0);

    // Listens from here on, so what it hears comes from the reply.
    Listener taken({MailController::rewardTaken});
    reply("mail.reward.batch", "{}");
    EXPECT_THAT(taken.heard, ElementsAre("gift"));
    // Each status is 1 when claimed, so a sum of 2 means that both are, also the one selected
    // through its folder.
    EXPECT_EQ(storedMail("gift")->rewardStatus + storedMail("update")->rewardStatus, 2);
}

TEST_F(MailBox, ARowIsCountedByItsUnreadMailsUntilItGoes)
{
    // Personal, moderator and system mails, in this order. The tuple is built anew at each call.
    const auto unread = [] { return std::tuple(count().perR, count().modR, count().sysR); };
    push("talk", 1, R"("fromUid": "bo", "unread": 1)");
    push("answer", 1, R"("fromUid": "bo")");
    push("warden", 24, R"("fromUid": "w", "unread": 1)");
    push("warns", 24, R"("fromUid": "w")");
    push("hunts", 18, R"("monster": [{"uid": "h1"}])");
    push("hunt", 18, R"("monster": [{"uid": "h2"}])");
    push("dragon", 43);
    push("other dragon", 43);
    // Four personal ones come from two messages by bo and two by the warden, whose type 24 is
    // counted here and not in modR. Two hunts and two dragons make the four system ones.
    EXPECT_EQ(unread(), std::tuple(4, 0, 4));

    // These rows have no rewards. Claiming must not mark them as read, neither when asked for nor
    // when the server agrees.
    for (const char* uid : {"talk", "warden", "hunts"})
        mails()->addToOpMails(uid, 0);
    ASSERT_TRUE(mails()->rewardAllOpMails());
    EXPECT_EQ(unread(), std::tuple(4, 0, 4)) << "nobody has opened them";
    reply("mail.reward.batch", "{}");
    for (const char* uid : {"talk", "hunts"})
        mails()->addToOpMails(uid, 0);
    mails()->addToOpMails("", MailFolder::dragons);
    mails()->removeAllOpMails();
    reply("mail.delete.batch", R"({"RetObj": {"5": 0, "total5": 0}})");
    // The conversation, the hunts and the dragons take their unread mails with them when they go.
    // The warden's two remain until that dialog is left.
    EXPECT_EQ(unread(), std::tuple(2, 0, 0));
    mails()->exitMailDialog(storedMail("warden"));
    EXPECT_EQ(unread(), std::tuple(0, 0, 0));
}

TEST_F(MailBox, WhatIsTickedWhileTheServerThinksStaysAsItIs)
{
    for (const char* uid : {"first", "second"})
        push(uid, 2, R"("rewardId": "5,0,10")");
    push("battle", 4, R"("rewardId": "5,0,10")");
    mails()->addToOpMails("first", 1);
    ASSERT_TRUE(mails()->rewardAllOpMails());
    // Ticked after the request went out, so the reply must not touch these two: it claims and
    // unticks what was sent, not what is selected when it arrives.
    mails()->addToOpMails("second", 1);
    mails()->addToOpMails("", MailFolder::reports);
    reply("mail.reward.batch", "{}");
    EXPECT_EQ(storedMail("first")->rewardStatus, 1);
    EXPECT_EQ(storedMail("second")->rewardStatus + storedMail("battle")->rewardStatus, 0);
    EXPECT_FALSE(mails()->isInOpMails("first", 1));
    EXPECT_TRUE(mails()->isInOpMails("second", 1));

    // The second half does the same with deleting and starts from an empty selection.
    mails()->clearOpMails();
    mails()->addToOpMails("first", 1);
    mails()->removeAllOpMails();
    // Unticking comes too late, as the request has already gone out, so this mail is deleted all
    // the same.
    mails()->removeFromOpMails("first", 1);
    // Without this the unclaimed reward alone would protect the mail, and the test wouldn't show
    // that a later tick is left out.
    storedMail("second")->rewardStatus = 1;
    mails()->addToOpMails("second", 1);
    reply("mail.delete.batch", R"({"RetObj": {}})");
    EXPECT_THAT(stored(), ElementsAre("battle", "second"));
    EXPECT_TRUE(mails()->isInOpMails("second", 1));
}

TEST_F(MailBox, CodedTextsAreWorded)
{
    const auto T = [](const char* id, const std::vector<std::string>& values = {})
    { return localText(id, values); };
    // The wording for a fortress of level 2. It stands in where a coded text brings no name of its
    // own.
    const std::string fortress = T("115312", {"2"});
    // Columns are the mail type, whether the text is marked as coded, the text as sent and what
    // must be shown. Number 7 becomes VII when coded and stays as sent when not, while 30 is too
    // high for a Roman numeral here. An empty alliance leaves out its brackets. In the row with
    // semicolons, 10 is shown as +10 and -5 as +5, and the entry 77 gives no line. Texts that fit
    // no pattern, such as bars alone, come out unchanged.
    const struct
    {
        int type;
        int isCoded;
        std::string body;
        std::string shown;
    } rows[] = {
        {6, 0, "Bo", T("105524", {"Bo"})},
        {6, 0, "Bo|2|x", T("137431", {"Bo"})},
        {11, 0, "no comma", "no comma"},
        {29, 1, "105548|Bo|OAK|105117|5", T("105548", {"(OAK)Bo"})},
        {29, 1, "105548|Bo||105117|5", T("105548", {"Bo"})},
        {2, 0, "133059|7", "133059|7"},
        {2, 1, "133059|7", T("133059", {"VII"})},
        {2, 1, "133059|30", T("133059", {"30"})},
        {2, 1, "105548|133019|3", T("105548", {T("133019", {"III"})})},
        {2, 1, "138086|a", T("138086", {"[color=ffA22200]a[/color]", "", "", ""})},
        {2, 1, "115336||Bo|0|105548|2", T("115336", {fortress, "Bo", " (X:1 Y:1) ", fortress})},
        {2, 1, "115336|Keep|Bo|0|105548|2", T("115336", {"Keep", "Bo", " (X:1 Y:1) ", "Keep"})},
        {2, 1, "105551@200201@1010,10;64,-5;77,3",
         T("105551",
           {CCCommonUtils::getNameById("200201"), "\n" + T("110054", {"+10"}) + "\n" + T("110062", {"+5"})})},
        {2, 1, "1|2|3|4|5|6", "1|2|3|4|5|6"},
        {2, 1, "||", "||"},
    };
    for (const auto& row : rows)
    {
        // The flag has to arrive with the push, because the text is worded when the content is
        // read.
        const MailInfo* mail =
            push("m", row.type, json(R"("title": "105305", "itemIdFlag": ?)", row.isCoded));
        read("m", json(R"("contents": ?)", row.body));
        EXPECT_EQ(mail->contents, row.shown) << row.body;
    }
}

TEST_F(MailBox, EveryKindBearsAContentOfTheWrongShape)
{
    // Each of these types gets the same content, whose members are numbers, lists or records where
    // something else belongs. Reading must get to its end for each, which isReadContent shows.
    for (const int type : {1, 4, 5, 7, 8, 9, 12, 14, 17, 25, 26, 27, 30, 34, 42, 43})
    {
        SCOPED_TRACE(type);
        const std::string uid = "m" + std::to_string(type);
        push(uid, type, R"("title": "105305")");
        read(uid,
             R"("chats": 1, "defGen": 1, "atkUser": [], "reward": {}, "genneral": 1, "explore": [1, {"t": 2}],
                     "attList": [1], "award": 1, "kickerPic": "0", "dialog": "105548", "kickerName": "Bo")");
        EXPECT_TRUE(storedMail(uid)->isReadContent);
    }
    EXPECT_EQ(mails()->calculateKillandLoss(storedMail("m4")), "0_0");
    // A record in place of the reward list leaves an empty list, not a null one.
    EXPECT_EQ(storedMail("m4")->reward->count(), 0);
    // Of the two entries the number is dropped and the record kept.
    EXPECT_EQ(storedMail("m12")->exploreList->count(), 1);
    // A picture given as 0 is replaced by g044, and the dialog's text id is worded with the
    // kicker's name.
    EXPECT_EQ(storedMail("m27")->pic + storedMail("m27")->contents, "g044" + localText("105548", {"Bo"}));
}

TEST_F(MailBox, ABattleIsSummedUpForThePlayersSide)
{
    // Both sides have numbers that can't be confused, so a sum tells which of them were added.
    const std::string armies = R"("battleType": 3, "defGen": [], "defUser": {"name": "Di"},
        "atkArmyTotal": {"kill": 1500, "dead": 37}, "atkGenKill": [15, 5], "defArmyTotal": {"kill": 30, "dead": 900},
        "defGenKill": [4], "defTowerKill": [{"kill": 2}], "defFortLost": [{"kill": 1, "dead": 50}],
        "defReport": [{"kill": 7, "dead": 8}])";
    // As the attacker, or one of his helpers, the player gets 1500 + 15 + 5 = 1520 kills and 37
    // dead. Against an npc the defence report counts, 7 and 8. Otherwise he is the defender, with
    // 30 + 4 + 2 + 1 = 37 kills and 900 dead, to which the 50 lost in forts are not added.
    const struct
    {
        const char* sides;
        const char* sum;
    } rows[] = {
        {R"("atkUser": {"uid": "me"})", "1520_37"},
        {R"("atkUser": {"uid": "bo"}, "atkHelper": [{}, "me"])", "1520_37"},
        {R"("atkUser": {"uid": "me", "npcId": "1"})", "7_8"},
        {R"("atkUser": {"uid": "bo", "name": "Bo"})", "37_900"},
    };
    for (const auto& row : rows)
        EXPECT_EQ(mails()->calculateKillandLoss(
                      push("18ab", 4, json(R"("fightContents": {..., ...})", armies, row.sides))),
                  row.sum);

    // The uid begins with 18, which by itself names the hunts in this call, yet the battle must be
    // found. Its title names Bo, the attacker of the last row.
    mails()->showMailTips("18ab");
    pass(500ms);
    EXPECT_TRUE(GlobalData::shared()->victoryNoticeShown);
    EXPECT_EQ(storedMail("18ab")->title, localText("105547", {"Bo", localText("108678")}));
}

TEST_F(MailBox, ReportsOfAKindAreGatheredInOneMail)
{
    // The first mail of the kind becomes the list, and later ones put their records into it. The
    // third brings no record and must leave no trace.
    push("first", 5, R"("collect": [{"uid": "r1"}])");
    push("second", 5, R"("collect": [{"uid": "r2", "createTime": 9000, "reward": [{"t": 3, "v": 500}]}])");
    push("empty", 5);
    mails()->reloadMailMore(5, 2, 20);
    reply("mread.batch", R"({"result": [{"uid": "r0", "type": 5}]})");
    ASSERT_THAT(stored(), ElementsAre("first"));
    // The list is a class of its own, and the cast gives a null pointer if the mail was stored as
    // another kind.
    auto* list = dynamic_cast<MailResourceCellInfo*>(storedMail("first"));
    // Looks into the list at each call, so after a removal the same index gives the next record.
    const auto uidAt = [&](int index)
    { return static_cast<MailResourceInfo*>(list->resourceList->get(index))->uid; };
    // Pushed reports go to the front, those of a page to the end.
    EXPECT_EQ(uidAt(0) + uidAt(1) + uidAt(2), "r2r1r0");
    // Time 9000 is kept as 9, in seconds instead of milliseconds. Unread are the two pushed
    // records, not the one from the page.
    EXPECT_EQ(std::tuple(list->createTime, list->firstRewardValue, list->listUnreadNum),
              std::tuple(9, 500, 2));
    // Unread is counted by record, the total by mail.
    EXPECT_EQ(std::pair(count().sysR, count().sysT), std::pair(2, 1));

    mails()->removeOneMailResource("first", static_cast<MailResourceInfo*>(list->resourceList->get(1))->uid,
                                   "");
    // With r1 gone, r0 moves up to index 1, and the request names the record rather than the mail.
    EXPECT_EQ(uidAt(1), "r0");
    EXPECT_EQ(server.sent("mail.delete").at(0)["uids"], "r1");
    mails()->removeResourceMail(list->uid, 1);
    EXPECT_EQ(server.sent("chatMail.delete").at(0)["type"], "5");
    EXPECT_EQ(count().sysR, 0);

    // Dragon mails are not gathered, even when they share a uuid.
    push("d1", 43, R"("uuid": "dragon")");
    push("d2", 43, R"("uuid": "dragon")");
    EXPECT_THAT(stored(), ElementsAre("d1", "d2"));
}

TEST_F(MailBox, AMailIsDeletedByItsOwnUid)
{
    // With 34 characters it is too long for the buffer inside a std::string of the usual
    // libraries, so its text lies in memory that is freed with the string.
    const std::string uid = "a-uid-as-long-as-the-real-ones-are";
    push(uid, 2);
    // Hands over the uid held by the very mail being removed. The request must still carry it
    // whole after the mail is gone.
    mails()->removeMail(storedMail(uid)->uid, "2", 0);
    EXPECT_EQ(server.sent("mail.delete").at(0)["uids"], uid);
}

TEST_F(MailBox, HuntsAndClearedFogAreAnnouncedWhenTheyBringAReport)
{
    // A reference to the live flag, so each check sees its present value.
    bool& isShown = GlobalData::shared()->victoryNoticeShown;
    // Neither mail brings a record, so there is nothing to announce.
    push("hunts", 18);
    push("fog", 44);
    mails()->showMailTips("18");
    pass(500ms);
    EXPECT_FALSE(isShown);

    push("hunt", 18, R"("monster": [{"uid": "h1", "firstKill": 1}])");
    mails()->showMailTips("18");
    pass(500ms);
    EXPECT_TRUE(isShown);
    // Lets the notice run out. If the flag were still set, the last check would pass without the
    // fog being announced.
    pass(10s);
    ASSERT_FALSE(isShown);

    // Cleared fog announces itself on arrival, without a call to showMailTips.
    push("cleared", 44, R"("misty_open": [{"uid": "f1", "point": "{}", "award": []}])");
    pass(500ms);
    EXPECT_TRUE(isShown);
}

TEST_F(MailBox, EachOfTwoHuntsIsAnnouncedWithItsOwnOutcome)
{
    Listener tips({"DELAY_TIME_SHOWTIPS"});
    push("hunts", 18, R"("monster": [{"uid": "h1", "att": {"total": 9}, "def": {"mchp": 0, "mmhp": 9}}])");
    // Has the uid of the first mail, so both hunts end up in one list and must still be told apart
    // by their records.
    push("hunts", 18, R"("monster": [{"uid": "h2", "stat": 1}])");
    ASSERT_THAT(tips.heard, SizeIs(2));
    for (const auto& [uid, outcome] : {std::pair("h1", "105117"), std::pair("h2", "103786")})
    {
        // The second argument picks the record. Without it the later hunt could stand for both.
        mails()->showMailTips("18", uid);
        pass(500ms);
        EXPECT_THAT(shownTexts(Director::shared()->getRunningScene()),
                    testing::HasSubstr(localText(outcome)));
        // The first notice must be gone, or its text might still be on the scene when the second
        // is checked.
        pass(10s);
    }
}

TEST_F(MailBox, AConversationGrowsAtBothEnds)
{
    push("t", 1, R"("fromUid": "bo", "fromName": "Bo", "contents": "one", "unread": 1)");
    push("t2", 1, R"("fromUid": "bo", "contents": "two")");
    // An empty message is not sent.
    EXPECT_FALSE(mails()->sendMail("Bo", "", "", "", "t", false, 0));
    ASSERT_TRUE(mails()->sendMail("Bo", "", "mine", "", "t", false, 0));
    reply("mail.send", R"({"uid": "t3", "toUid": "bo"})");
    mails()->requestMoreMail("bo", "t", 3);
    // The server gives older messages newest first. They are put in front one by one, so older
    // ends up before old.
    reply("mread.chat", R"({"result": [{"type": 1, "contents": "old"}, {"type": 1, "contents": "older"}]})");
    ASSERT_THAT(stored(), ElementsAre("t"));
    EXPECT_THAT(textsOf("t"), ElementsAre("older", "old", "one", "two", "mine"));
    // The newest message gives the title, here the player's own.
    EXPECT_EQ(storedMail("t")->title, "mine");
    // Unread are the two pushed messages. Neither the older ones nor his own count, and the whole
    // conversation is one mail in the total.
    EXPECT_EQ(std::pair(count().perR, count().perT), std::pair(2, 1));

    mails()->removeDialogMail("bo", "t", 0);
    EXPECT_EQ(server.sent("chatMail.delete").at(0)["fromUser"], "bo");
    EXPECT_EQ(std::pair(count().perR, count().perT), std::pair(0, 0));
}

TEST_F(MailBox, TheWindowGetsAConversationInPagesAndLeavesItRead)
{
    // One uid for all pushes makes a single conversation with 45 messages.
    for (int i = 0; i < 45; ++i)
        push("t", 1, R"("fromUid": "bo", "unread": 1)");
    // Both switches are needed to have the conversation handed to the app's own window.
    ChatServiceGlintbox::enableNativeMail = true;
    GlobalData::shared()->android_native_chat = 1;
    mails()->openMailDialogViewFirst("Bo", "bo", "", 0);
    std::vector<int> sizes;
    for (const ValueDict::Entry& page : *mails()->mailMsgBatches)
        sizes.push_back(static_cast<ValueArray*>(page.value)->count());
    // At 20 messages a page, 45 give two full pages and one of 5.
    EXPECT_THAT(sizes, ElementsAre(20, 20, 5));

    // The conversation goes while its window is open. Updating the list afterwards must still
    // clear the counter and tell the server whose messages were read.
    mails()->deleteMailFromAndroid(0, 1, "t", "bo"); // while it is open
    frame();
    mails()->updateMailList();
    EXPECT_EQ(count().perR, 0);
    EXPECT_EQ(server.sent("chatMail.read").at(0)["fromUser"], "bo");
}

TEST_F(MailBox, TheWindowsFlatTextsBecomeRecordsAgain)
{
    // The effects come as texts that look like JSON. Keys with and without quotes are understood,
    // while the one with two colons, the turned braces and the empty text are dropped, so two of
    // five remain.
    mails()->addMailFromAndroidToList(serverData(R"({"uid": "b", "type": 4, "detail":
        {"atkWarEffect": ["{\"102\":5}", "{103:6}", "{a:b:c}", "}{", ""]}})"),
                                      true);
    const auto effects = recordsOf(storedMail("b")->atkWarEffect);
    ASSERT_THAT(effects, SizeIs(2));
    EXPECT_EQ(effects[0]->getText("102") + effects[1]->getText("103"), "56");

    mails()->addMailFromAndroidToList(
        serverData(R"({"uid": "e", "type": 14, "trap": "{7|2,bad}", "detail": {}})"), true);
    // Of the two entries, 7|2 has both parts and is kept, and bad is dropped.
    EXPECT_EQ(storedMail("e")->exploreTrap->count(), 1);
    mails()->addMailFromAndroidToList(serverData(R"({"uid": "fog", "type": 44})"), true);
    // Even without a single record, type 44 must become a list that later reports can join.
    EXPECT_TRUE(dynamic_cast<MailListInfo*>(storedMail("fog")));
}

TEST_F(MailBox, ARoomTellsWhatHappensInIt)
{
    // Gives the room a message in which only the body and the sender vary. The sender's name stays
    // Bo even when the uid is the player's, so the texts must go by the uid.
    const auto happens = [](const std::string& body, const std::string& sender = "bo")
    {
        return mails()->parseChatRoomDic(
            serverData(json(R"({"roomId": "r", "name": "Hall", "seqId": 100, "senderName": "Bo",
            "senderUid": ?, "body": ...})",
                            sender, body)),
            true, false, true);
    };
    // Rooms are switched off at this point, so the message is refused.
    EXPECT_FALSE(happens(R"({"type": 4, "msg": "off"})"));
    mails()->setChatRoomEnable(true);
    ChatServiceGlintbox::enableNativeMail = true;
    happens(
        R"({"type": 1, "msg": [{"uid": "bo", "name": "Bo"}, {"uid": "me", "name": "Al"}, {"uid": "di", "name": "Di"}]})");
    EXPECT_THAT(server.sent("chat.room.members"), SizeIs(1));
    mails()->getChatRoomMsgRecord(true, "r");
    const Received history = server.sent("chat.room.msg").at(0);
    // Asks for the 20 messages before the known one: 100 - 20 = 80.
    EXPECT_EQ(history["seqId"] + " " + history["count"], "80 20");
    happens(R"({"type": 5, "msg": "Keep"})", "me");
    happens(R"({"type": 2, "msg": [{"uid": "me", "name": "Al"}]})");

    // An older message goes through the other parser first and is then added as history, so it
    // must land in front and not count as unread.
    const JsonRoot old = JsonItem::parse(R"({"roomId": "r", "body": {"type": 4, "msg": "long ago"}})");
    mails()->parseChatRoomDic(mails()->parseChatRoomJsonMsg(old, JsonItem::getItem(old, "body")), false, true,
                              false);
    const std::string you = localText("105347");
    // Bo founded the room and is left out of his own list of members, and the player is called you
    // instead of Al.
    EXPECT_THAT(textsOf("r"), ElementsAre("long ago", localText("105337", {"Bo", you + "、Di"}),
                                          localText("105346", {you, "Keep"}), localText("105340", {"Bo"})));
    EXPECT_EQ(storedMail("r")->fromName, "Keep");
    // Bo wrote two of the three live messages. The new name, given by the player, is the third.
    EXPECT_EQ(count().perR, 2) << "what he did himself is no news";
    mails()->removeChatRoomDialog("r", 0);
    EXPECT_EQ(count().perR, 0);
}

TEST_F(MailBox, ABlockedPlayersWordsDontComeBackToARoom)
{
    // Rooms have to be on, or even the messages of others would be refused.
    mails()->setChatRoomEnable(true);
    GlobalData::shared()->chatShieldInfo.addToList(serverData(R"({"other": "troll", "uuid": "b1"})"));
    const auto says = [](const std::string& sender, int seqId)
    {
        return json(R"({"roomId": "r", "senderUid": ?, "seqId": ?, "body": {"type": 4, "msg": ?}})", sender,
                    std::to_string(seqId), sender + " speaks");
    };
    // The blocked player writes once live and once in the history, so both ways into the room are
    // tried. The history also has to go before the live message.
    server.pushes("push.chat.room.msg", says("bo", 100));
    server.pushes("push.chat.room.msg", says("troll", 101));
    mails()->getChatRoomMsgRecord(true, "r");
    server.replies("chat.room.msg", json(R"({"msg": [?, ?]})", says("di", 98), says("troll", 99)));
    EXPECT_THAT(textsOf("r"), ElementsAre("di speaks", "bo speaks"));
}

TEST_F(MailBox, ARoomIsNotTheConversationWithItsFirstWriter)
{
    mails()->setChatRoomEnable(true);
    const auto writesInRoom = []
    {
        mails()->parseChatRoomDic(serverData(R"({"roomId": "a room", "name": "Hall", "senderUid": "bo",
            "senderName": "Bo", "body": {"type": 4, "msg": "to all"}})"),
                                  true, false, true);
    };
    // The room exists before the personal mail arrives, so a search for a conversation with bo
    // could find the room first.
    writesInRoom();
    push("t", 1, R"("fromUid": "bo", "contents": "to you", "unread": 1)");
    // Now both exist, and the room's message must not slip into the personal conversation either.
    writesInRoom();
    EXPECT_THAT(textsOf("a room"), ElementsAre("to all", "to all"));
    ASSERT_THAT(textsOf("t"), ElementsAre("to you"));

    // Makes the room the mail that was last open, so that updating the list leaves it. Nothing may
    // be sent as read for bo, whose own message stays unread.
    mails()->setOldOpenMailInfo(storedMail("a room"));
    mails()->updateMailList();
    EXPECT_THAT(server.sent("chatMail.read"), IsEmpty());
    EXPECT_EQ(std::pair(storedMail("t")->unreadDialogNum, count().perR), std::pair(1, 1));
}

TEST_F(MailBox, TheServerTranslatesOnceAndAFailedWebTranslationHoldsUpNoOther)
{
    GlobalData::shared()->chatTranslateOn = true;
    // All three come from bo, so b and c become messages in the conversation stored under a.
    push("a", 1, R"("fromUid": "bo", "contents": "salut")");
    push("b", 1, R"("fromUid": "bo", "contents": "du pain & du vin")");
    push("c", 1, R"("fromUid": "bo", "contents": "adieu")");
    MailController begun; // the shared one may have asked in an earlier test
    begun.initTranslateMails();
    // A second start must not ask the server again.
    begun.initTranslateMails();
    ASSERT_THAT(server.sent("mail.translate"), SizeIs(1));
    reply("mail.translate", R"({"result": [{"uid": "a", "translationMsg": "hi", "originalLang": "fr"},
                                           {"uid": "b", "translationMsg": "half"}]})");
    const std::vector<MailDialogInfo*> messages = storedMail("a")->messages();
    // The reply for b names no original language and is not taken, so the joined text is just hi.
    EXPECT_EQ(messages[0]->translationMsg + messages[1]->translationMsg, "hi");

    ValueDict* address = LocalController::shared()->GameXMLManager()->getObjectByKey("translate_addr");
    address->set("url", "http://127.0.0.1:1/");
    // This message goes to an address where the request fails. The next one is given its turn
    // afterwards and must be translated all the same.
    mails()->addLocalTranslate(messages[1]);
    address->set("url", "");
    mails()->addLocalTranslate(messages[2]);
    // The web translation arrives later, so the test waits for the last message before it looks at
    // the one that failed.
    await([&] { return !messages[2]->showOriginal; });
    EXPECT_TRUE(messages[1]->showOriginal);
}

TEST_F(MailBox, ALogOutLeavesNothingOfTheAccount)
{
    // One thing of each sort is left behind here: an open mail, a tick, the data for a new room
    // and a room id.
    mails()->setOldOpenMailInfo(push("t", 1, R"("fromUid": "bo")"));
    mails()->addToOpMails("t", 0);
    mails()->setChatRoomInfo("Hall", "Bo", "bo");
    mails()->getChatRoomIdArray()->add("r");
    LogoutCommand::purgeModels();
    // The room data was set above, so a request here would mean that it outlived the log-out.
    mails()->createChatRoom("hello");
    EXPECT_THAT(server.sent("chat.room.mk"), IsEmpty());
    EXPECT_THAT(stored(), IsEmpty());
    EXPECT_EQ(mails()->getChatRoomIdArray()->count(), 0);
    EXPECT_FALSE(mails()->canOp() || mails()->getOldOpenMailInfo());
}
} // namespace
