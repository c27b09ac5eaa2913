/*
 * Feeds the mail, chat and block-list records with JSON in the server's shape and checks the
 * fields they end up with. Each test builds a record through its own parse path, often with wrong
 * types or missing members mixed in, and compares folder, sender, wording, lists and times. The
 * player's uid and name, set before each test, decide what counts as his own, and his gmFlag moves
 * some mails between folders. Several tests parse the same record or data twice, because a mail
 * can arrive again while the earlier one is still held.
 */
#include "Ext/CCCommonUtils.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "model/ChatInfo.h"
#include "model/ChatMailInfo.h"
#include "model/DenseFogInfo.h"
#include "model/GlobalData.h"
#include "model/MailDialogInfo.h"
#include "model/MailMonsterInfo.h"
#include "model/MailResourceInfo.h"

namespace
{
class MailRecords : public Game
{
protected:
    // The texts below depend on these two values: a battle whose atkName is "Aldric" is told as
    // "My troops", and a message from uid "me" counts as the player's own.
    void SetUp() override
    {
        Game::SetUp();
        player().uid = "me";
        player().name = "Aldric";
    }

    static PlayerInfo& player() { return GlobalData::shared()->playerInfo; }
    /** From the members of a JSON object, without its braces. */
    template <class Record = MailInfo>
    static Record* parsed(const std::string& members)
    {
        Record* record = Record::create();
        record->parse(serverData("{" + members + "}"));
        return record;
    }
    // Joins the rewards as "type:value " in list order, with a space after each, so a single
    // comparison checks kinds, amounts, order and duplicates. Two rewards of kind 0 and 6 give
    // "0:7 6:40 ".
    static std::string kindsAndAmounts(const ValueArray* rewards)
    {
        std::string all;
        for (const ValueDict* reward : recordsOf(rewards))
            all += reward->getText("type") + ":" + reward->getText("value") + " ";
        return all;
    }
};

TEST_F(MailRecords, EachKindIsFiledInItsFolder)
{
    // Types 23 and 24 stand in three rows because their folder depends on the player as well: with
    // gmFlag 4 they go to folder 0, with 2 or 5 to folder 5.
    const struct
    {
        std::vector<int> types;
        int gmFlag;
        int folder;
    } rows[] = {{{-3, 0, 1, 20, 32, 23, 24}, 4, 0},
                {{2, 5, 18, 21, 28, 44, 99}, 0, 1},
                {{10, 15, 16}, 0, 2},
                {{13}, 0, 3},
                {{4, 6, 8, 9, 30, 42}, 0, 4},
                {{23, 24}, 2, 5},
                {{23, 24}, 5, 5},
                {{43}, 0, 6}};
    for (const auto& row : rows)
        for (int type : row.types)
        {
            // Must be set before the parse, which works out the folder and stores it in tabType.
            player().gmFlag = row.gmFlag;
            const MailInfo* mail = parsed(json(R"("type": ?)", type));
            EXPECT_EQ(mail->tabType, row.folder) << type;
            // Only folders 0 and 5 hold conversations, so only there does the parse create the
            // list of messages; elsewhere it stays null and must not be used unchecked.
            EXPECT_EQ(!mail->dialogs.isNULL(), row.folder == 0 || row.folder == 5) << type;
        }
}

TEST_F(MailRecords, SenderTitleAndSummaryAreWordedByTheKind)
{
    // A gathering report's title is "level,resource": "4,2" becomes "Lv.4 " and the product of
    // resource type 2.
    const std::string iron = "Lv.4 " + CCCommonUtils::getResourceProductByType(2);
    // With itemIdFlag 1 the fields carry ids of localized texts, so "105117" reads "Victory"; type
    // 27 has only its title translated and keeps "105305" as the sender. A type 29 content is
    // split at its bars into text id, name, alliance and more. Five parts give "A gift from
    // (OAK)Bo", an empty alliance leaves out the brackets, and with just two parts title and
    // content stay as sent.
    const struct
    {
        const char* mail;
        std::string fromName;
        std::string title;
        // For battles the win value already speaks for the reader: 0 is worded as Victory and 1 as
        // Defeat, whoever attacked. Contents that are no object leave the mail with its plain
        // sender, title and text, and fields of a wrong type turn into empty strings.
        std::string summary;
    } rows[] = {
        {R"("type": 2, "fromName": "x", "title": "Hi", "contents": "c")", "System", "Hi", "c"},
        {R"("type": 28, "fromName": "New", "oldName": "Old", "title": "t")", "Old", "t", ""},
        {R"("type": 5, "title": "4,2")", "Gathering reports", iron,
         "Your troops have gathered at " + iron + "."},
        {R"("type": 4, "contents": {"atkName": "Aldric", "defName": "Bo", "win": 0})", "Victory",
         "My troops attacked Bo", "Outcome of the battle: Victory"},
        {R"("type": 4, "contents": {"atkName": "Bo", "win": 1})", "Defeat", "Bo attacked My city",
         "Outcome of the battle: Defeat"},
        {R"("type": 4, "contents": {"atkName": "Bo", "defName": "Mirela", "win": 0})", "Victory",
         "Bo attacked Mirela", "Outcome of the battle: Victory"}, // whom the player has helped
        {R"("type": 4, "fromName": "Bo", "title": "t", "contents": "no report")", "Bo", "t", "no report"},
        {R"("type": 6, "title": "1")", "Scout report", "You have been scouted", ""},
        {R"("type": 8, "contents": "114005")", "Scout report", "Scouting failed", localText("114005")},
        {R"("type": 10, "itemIdFlag": 1, "fromName": "105305", "title": "105117", "contents": "105118")",
         "Herald", "Victory", "Defeat"},
        {R"("type": 17, "fromName": "Bo", "oldName": "Old", "alliance": "OAK")", "Bo",
         "An invitation from OAK", ""},
        {R"("type": 27, "fromName": "105305", "itemIdFlag": 1, "title": "105549")", "105305", "Draw", ""},
        {R"("type": 29, "itemIdFlag": 1, "contents": "105547|Bo|OAK|x|y")", "System", "A gift from (OAK)Bo",
         "(OAK)Bo attacked x"},
        {R"("type": 29, "contents": "105547|Bo||x|y")", "System", "A gift from Bo", "Bo attacked x"},
        {R"("type": 29, "title": "t", "contents": "105547|Bo")", "System", "t", "105547|Bo"},
        {R"("type": {}, "fromName": [], "title": {}, "contents": [], "chats": "none")", "", "", ""},
    };
    for (const auto& row : rows)
    {
        // Names the JSON in each failure, as the expectations below don't say which row they
        // belong to.
        SCOPED_TRACE(row.mail);
        const MailInfo* mail = parsed(row.mail);
        EXPECT_EQ(mail->fromName, row.fromName);
        EXPECT_EQ(mail->title, row.title);
        EXPECT_EQ(mail->summary, row.summary);
    }
}

TEST_F(MailRecords, TheRewardForTheWorldBossChangesItsKindButNotItsFolder)
{
    const MailInfo* mail =
        parsed(R"("type": 2, "itemIdFlag": 1, "title": "137460", "createTime": 1700000001999)");
    EXPECT_EQ(mail->type, 30);
    // A mail that arrives as type 30 goes to folder 4. This one arrives as type 2, so it has to
    // keep folder 1 although its type is changed to 30.
    EXPECT_EQ(mail->tabType, 1);
    EXPECT_TRUE(mail->isWorldBossKillRewardMail);
    // The server sends milliseconds and the record keeps whole seconds, cut and not rounded:
    // 1700000001999 becomes 1700000001.
    EXPECT_EQ(mail->createTime, 1700000001);
}

TEST_F(MailRecords, AHeldZoneComesAsJsonThatMayBeBroken)
{
    // The contents are a string that holds JSON of its own and so are parsed a second time. Values
    // are kept as text, which is why the number 12 is read back as "12".
    const MailInfo* held =
        parsed(R"("type": 42, "contents": "{\"pic\": \"g7\", \"x\": 12, \"hold\": \"true\"}")");
    EXPECT_EQ(held->pic, "g7");
    EXPECT_EQ(held->holdInfo->getText("x"), "12");
    // The content has no level, and 1 is filled in.
    EXPECT_EQ(held->holdInfo->getText("level"), "1");
    EXPECT_EQ(held->holdInfo->getText("hold"), "true");
    EXPECT_EQ(parsed(R"("type": 42, "contents": "{\"hold\": \"false\"}")")->holdInfo->getText("hold"),
              "false");

    // A content cut off in the middle must not wipe what the mail itself said: pic stays "g1", and
    // holdInfo is empty but not null.
    const MailInfo* broken = parsed(R"("type": 42, "pic": "g1", "contents": "{\"pic\": ")");
    EXPECT_EQ(broken->pic, "g1");
    EXPECT_EQ(broken->holdInfo->count(), 0);
}

TEST_F(MailRecords, ParsedAgainAConversationKeepsItsMessagesAndForgetsItsContent)
{
    // The 7 among the chats is no object and is skipped, so two messages remain, and the title
    // shows the newest of them, "b".
    MailInfo* thread =
        parsed(R"("type": 32, "contents": "first", "chats": [{"contents": "a"}, 7, {"contents": "b"}])");
    EXPECT_EQ(thread->title, "b");
    // These three steps put state on the record that the next parse has to clear: the read mark,
    // the unsent text and the content of a battle.
    thread->isReadContent = true;
    thread->unsentText = "typed";
    thread->parseBattleMail(serverData("{}"));

    thread->parse(
        serverData(R"({"type": 32, "chats": [{"type": 32, "uid": "m", "fromUid": "7", "tipFlag": 1}]})"));
    // The messages are added to those already there, 2 + 1 = 3. The second JSON has no contents,
    // so "first" is kept.
    ASSERT_EQ(thread->dialogs->count(), 3);
    EXPECT_EQ(thread->contents, "first");
    EXPECT_FALSE(thread->isReadContent || thread->isBattleContentParsed || thread->atkUser || thread->reward);
    EXPECT_EQ(thread->unsentText, "");
    const auto* last = static_cast<MailDialogInfo*>(thread->dialogs->last());
    // The writer's fromUid is taken over the message's own uid "m".
    EXPECT_EQ(last->uid, "7");
    EXPECT_EQ(last->tipFlag, -1) << "the server can't mark a message as a notice";
}

TEST_F(MailRecords, ASharedBattleReportIsReadAsFarAsItGoes)
{
    // The users and the reward are created even from values of a wrong type or from none. The
    // lists need defGen: here it is missing, so atkGen stays null although it was sent.
    MailInfo* poor = MailInfo::create();
    poor->parseBattleMail(
        serverData(R"({"atkUser": "gone", "atkGen": [{}], "atkHelper": {}, "reward": ""})"));
    ASSERT_TRUE(poor->atkUser && poor->defUser && poor->reward);
    EXPECT_FALSE(poor->atkGen || poor->atkHelper);

    // With defGen present the other lists exist too: atkGen wasn't sent and is empty, not null.
    // The "x" is left out of defGen, which gives 2, and the reward string is split at its bar into
    // two rewards.
    MailInfo* rich = MailInfo::create();
    rich->parseBattleMail(serverData(R"({"defGen": [{}, "x", {}], "defReport": [{}], "winner": "me",
        "reward": "wood,0,50|food,0,70", "createTime": 1999})"));
    EXPECT_EQ(rich->defGen->count(), 2);
    EXPECT_EQ(rich->atkGen->count(), 0);
    EXPECT_EQ(rich->defReport->count(), 1);
    EXPECT_EQ(rich->reward->count(), 2);
    EXPECT_EQ(rich->winner, "me");
    EXPECT_EQ(rich->createTime, 1);
}

TEST_F(MailRecords, AHuntTellsItsOutcome)
{
    // A stat of 0 decides the result before firstKill is looked at. With hit points left for the
    // defender, firstKill picks between 1 and 2. Values that are no objects count as missing and
    // give 3.
    const std::pair<const char*, int> rows[] = {{R"("stat": 0, "firstKill": 1)", 4},
                                                {R"("firstKill": 1, "def": {"mchp": 5})", 1},
                                                {R"("firstKill": 2, "def": {"mchp": 5})", 2},
                                                {R"("def": "lost", "att": [])", 3}};
    for (const auto& [hunt, kind] : rows)
        EXPECT_EQ(parsed<MailMonsterInfo>(hunt)->resultKind, kind) << hunt;
}

TEST_F(MailRecords, ExperienceAndCaptivesJoinAHuntsRewardsOnceHoweverOftenItIsRead)
{
    // One data object serves both readings. If the parse added its extra rewards to the server's
    // own rateReward array, the second round would find them twice.
    ValueDict* data = serverData(R"({"type": 18, "unread": 1, "totalNum": 9, "monster": ["x",
        {"att": {"exp": 40}, "rateReward": [{"type": 0, "value": 7}], "whiteArray": [{"num": 2}, {"num": 3}]},
        {"att": {"exp": 0}}]})");
    for (int reading = 0; reading < 2; ++reading)
    {
        MailMonsterCellInfo* mail = MailMonsterCellInfo::create();
        mail->parse(data);
        ASSERT_EQ(mail->monsterList->count(), 2);
        // The reward sent comes first, then the experience as kind 6, then the captives as kind 20
        // with their numbers added up: 2 + 3 = 5. The second monster's experience of 0 adds no
        // reward.
        EXPECT_EQ(kindsAndAmounts(static_cast<MailMonsterInfo*>(mail->monsterList->first())->rewardList),
                  "0:7 6:40 20:5 ");
        EXPECT_EQ(static_cast<MailMonsterInfo*>(mail->monsterList->last())->rewardList->count(), 0);
        EXPECT_EQ(mail->monsterExp, 40);
        // Both numbers are the server's own and aren't counted from the list, which has just two
        // entries.
        EXPECT_EQ(mail->listTotalNum, 9);
        EXPECT_EQ(mail->listUnreadNum, 1);
    }
}

TEST_F(MailRecords, ListsOfReportsBearEmptyAndOddEntries)
{
    const auto* gathered = parsed<MailResourceCellInfo>(
        R"("type": 5, "collect": [{"reward": [{"t": 3, "v": 900}]}, {"reward": [{"t": 1, "v": 1}]}])");
    EXPECT_TRUE(gathered->hasFirstReward);
    EXPECT_EQ(gathered->firstRewardType, 3);
    EXPECT_EQ(gathered->firstRewardValue, 900);
    // None of these has a usable first reward: no reports, a report without rewards, an empty
    // list, an entry that is no object, and an object in place of the list.
    for (const char* reports : {"[]", "[{}]", R"([{"reward": []}])", R"([{"reward": ["x"]}])", "{}"})
        EXPECT_FALSE(parsed<MailResourceCellInfo>(std::string(R"("collect": )") + reports)->hasFirstReward);

    // Rewards worth 0 and entries that are no objects are dropped, so of three only the one worth
    // 5 remains.
    const auto* help =
        parsed<MailResourceHelpCellInfo>(R"("collect": [{"reward": [{"v": 0}, {"v": 5}, "x"]}])");
    EXPECT_EQ(static_cast<MailResourceHelpInfo*>(help->helpList->first())->rewardList->count(), 1);

    // A point that can't be parsed doesn't cost the entry: "a" is still first in the list. An
    // award without content leaves the normal reward null.
    auto* fog = parsed<MailClearDenseCellFogInfo>(R"("type": 44, "misty_open": [
        {"uid": "a", "point": "{broken", "award": [{}]}, {"uid": "b", "award": [{}]}])");
    EXPECT_EQ(static_cast<DenseFogInfo*>(fog->getFogList()->first())->getUid(), "a");
    EXPECT_FALSE(static_cast<DenseFogInfo*>(fog->getFogList()->last())->getNormalReward());
}

TEST_F(MailRecords, AChatMessageIsWordedForTheWindow)
{
    // This table belongs to a shared controller and outlives the test, so the made-up kind 77 is
    // erased again after the loop.
    auto& kinds = EquipmentController::getInstance()->m_equipInfos;
    kinds[77].name = "Axe";
    kinds[77].color = 3;
    const std::string battle = R"("post": 4, "reportAtt": "A", "reportAttAbbr": "OAK", "reportDef": "D", )";
    // "name" is preferred to "senderName" and "message" to "msg". The uid 3000002 is shown as
    // System whatever name comes with it. Equipment is worded as "color|name", so kind 77 gives
    // "3|Axe", while the unknown kind 78 leaves the message as written.
    const struct
    {
        std::string message;
        const char* name;
        const char* msg;
    } rows[] = {
        {R"("senderName": "a", "name": "b", "msg": "c", "message": "d")", "b", "d"},
        {R"("senderUid": "3000002", "name": "Impostor")", "System", ""},
        {battle + R"("reportLang": "115278")", "", "I attacked D and lost."},
        {battle + R"("reportLang": "103739")", "", "An invitation from (OAK)A"},
        {R"("post": 7, "equipId": 77, "msg": "mine")", "", "3|Axe"},
        {R"("post": 7, "equipId": 78, "msg": "mine")", "", "mine"},
    };
    for (const auto& row : rows)
    {
        const ChatMailInfo* shown = ChatMailInfo::create(ChatInfo(serverData("{" + row.message + "}")), true);
        EXPECT_EQ(shown->name, row.name) << row.message;
        EXPECT_EQ(shown->msg, row.msg) << row.message;
    }
    kinds.erase(77);

    const ChatMailInfo* own = ChatMailInfo::create(
        ChatInfo(serverData(R"({"senderUid": "me", "type": 2, "senderPic": "0", "vip": 5, "time": 2500})")),
        false);
    EXPECT_TRUE(own->isSelfMsg);
    EXPECT_EQ(own->channelType, 1);
    EXPECT_EQ(own->headPic, "g044");
    EXPECT_EQ(own->vip, "VIP 5");
    EXPECT_EQ(own->createTime, 2);
}

TEST_F(MailRecords, TheWindowLearnsWhoWroteAMessageOfAConversation)
{
    MailInfo* thread = parsed(R"("type": 1, "fromUid": "7", "fromName": "Bo", "oldName": "Old")");
    // Messages of type 32 take this room as their channel; the others don't.
    thread->chatRoomId = "room";
    // The thread supplies the partner, "7" and Bo, for messages that don't name their writer. Type
    // 0 is the player's own even with the partner's fromUid, and so is type 23, while type 24 is
    // the partner's. A vip level shows only while its end time lies ahead: 2147483647 does, a
    // missing one doesn't.
    const struct
    {
        const char* message;
        const char* uid;
        const char* name;
        const char* channelId;
        const char* vip;
        int post;
    } rows[] = {
        {R"("type": 1, "fromUid": "7")", "7", "Bo", "7", "", 0},
        {R"("type": 0, "fromUid": "7")", "me", "Aldric", "7", "", 0},
        {R"("type": 1, "fromUid": "me")", "me", "Aldric", "7", "", 0},
        {R"("type": 23)", "me", "Aldric", "7", "", 200},
        {R"("type": 24)", "7", "Bo", "", "", 200},
        {R"("type": 32, "fromUid": "8", "fromName": "Cy", "vip": 4, "vipEndTime": 2147483647)", "8", "Cy",
         "room", "4", 0},
        {R"("type": 32, "fromUid": "8", "fromName": "Cy", "vip": 4)", "8", "Cy", "room", "", 0},
    };
    for (const auto& row : rows)
    {
        SCOPED_TRACE(row.message);
        const ChatMailInfo* shown =
            ChatMailInfo::create(thread, parsed<MailDialogInfo>(row.message), true, 2);
        EXPECT_EQ(shown->uid, row.uid);
        EXPECT_EQ(shown->isSelfMsg, shown->uid == "me");
        EXPECT_EQ(shown->name, row.name);
        EXPECT_EQ(shown->channelId, row.channelId);
        EXPECT_EQ(shown->vip, row.vip);
        EXPECT_EQ(shown->post, row.post);
    }
}

TEST_F(MailRecords, APlayerIsBlockedOnceAndFreedByHisUid)
{
    // The first entry for a player wins: "7" comes with "a" and then "b" and stays under "a".
    // Together with "8" that makes two blocked players, which reaches the limit of 2.
    ChatShieldInfo blocked;
    blocked.shieldMax = 2;
    blocked.parse(serverData(R"({"list": [{"other": "7", "uuid": "a", "name": "Bo"}, "x",
        {"other": "7", "uuid": "b"}, {"other": "8", "uuid": "c"}]})")
                      ->getArray("list"));
    EXPECT_TRUE(blocked.isReachLimit());
    EXPECT_EQ(blocked.getUuid("7"), "a");
    EXPECT_EQ(blocked.getShieldInfo("a")->name, "Bo");
    // Records are looked up by uuid, not by the player's uid.
    EXPECT_FALSE(blocked.getShieldInfo("7"));

    blocked.removeFromList("7");
    // Freeing someone who is no longer blocked changes nothing; "8" has to stay.
    blocked.removeFromList("7");
    EXPECT_FALSE(blocked.isShield("7") || blocked.isReachLimit());
    EXPECT_TRUE(blocked.isShield("8"));
    // A missing list empties the record, so nobody from an earlier list stays blocked.
    blocked.parse(nullptr);
    EXPECT_FALSE(blocked.isShield("8"));
}
} // namespace
