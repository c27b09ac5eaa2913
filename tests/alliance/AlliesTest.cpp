/*
 * Checks that the members of the player's alliance behave like living allies on the local server:
 * they promote, donate, chat, write letters, send caravans and lend soldiers. A test triggers a
 * named deed at once, or moves the clock on and lets the server do whatever has fallen due.
 * Results are read both from the client's models, which the server's messages update, and from raw
 * replies to direct questions. That is why most steps end with a pause, without which the client
 * would not yet have heard of them.
 */
#include "Ext/Everyday.h"
#include "Net/NetController.h"
#include "Net/command/AllianceAdminCommands.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/MailSendCommands.h"
#include "controller/ChatController.h"
#include "controller/EnemyInfoController.h"
#include "controller/MailController.h"
#include "controller/ScienceController.h"
#include "kit/Ask.h"
#include "kit/Figure.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/AllianceScienceInfo.h"
#include "model/GlobalData.h"
#include "model/MailDialogInfo.h"
#include "model/MailInfo.h"
#include "model/MailResourceInfo.h"
#include "model/MailType.h"
#include "model/StoredMails.h"
#include "view/popup/alliance/YuanJunDetailView.h"
#include "view/popup/army/NewEnemyInfoMoreView.h"

namespace
{
/** What the members of the player's alliance do, as the local server plays them. */
class Allies : public Player
{
protected:
    static AllianceInfo& own() { return AllianceInfo::own(); }
    void happens(const std::string& deed)
    {
        Server::happens(deed);
        pass(1s);
    }
    /** And what is due by then happens. */
    void later(Seconds time)
    {
        wait(time);
        Server::happens();
        pass(1s);
    }
    // The old alliance has to be left before applying to another. A failed assertion here ends
    // only this helper, so the calling test would run on.
    void joins(const std::string& alliance)
    {
        (new LeaveAllianceCommand("", 2, "", "", nullptr))->sendAndRelease();
        pass(1s);
        (new ApplyAllianceCommand(alliance))->sendAndRelease();
        pass(1s);
        ASSERT_EQ(own().uid, alliance);
    }
    static JsonRoot ask(const std::string& command, const std::string& params = "{}")
    {
        return JsonItem::parse(askServer(command, params));
    }
    /** By all members together, as their ranking has it. */
    static long long donatedIn(const std::string& period)
    {
        const JsonRoot answer = ask("al.donate.rank." + period);
        // The rows point into the parsed answer, which must therefore live until the sum is done.
        const JsonItem* rows = JsonItem::getItem(JsonItem::getItem(answer, "reply"), "donateRank");
        long long sum = 0;
        for (int i = 0; i < JsonItem::getSize(rows); ++i)
            sum += JsonItem::asLong(JsonItem::getItem(JsonItem::getItem(rows, i), "donation"));
        return sum;
    }
    static std::string lastLetterOf(const std::string& uid)
    {
        // Gives an empty text both for an unknown correspondent and for a conversation without
        // messages, so tests can compare without checking for null.
        MailInfo* thread = storedConversation(uid, false);
        return thread && !thread->messages().empty() ? thread->messages().back()->contents : "";
    }
};
} // namespace

TEST_F(Allies, WhoContributesRisesToAnOfficerAndReadsItInALetter)
{
    joins("a3");
    later(11min);
    EXPECT_EQ(own().rank, 1) << "he has given nothing yet";
    // Contributions of 40, 120 and 300 are enough for ranks 2, 3 and 4. Each is checked after two
    // separate minutes, to show that the rank follows the contribution and does not climb with
    // time alone.
    for (const auto& [contribution, rank] : {std::pair(40, 2), {120, 3}, {300, 4}})
    {
        Server::changesPlayer(json(R"({"alliance": {"accPoint": ?}})", contribution));
        for (int i = 0; i < 2; ++i)
        {
            later(1min);
            EXPECT_EQ(own().rank, rank);
        }
    }
    EXPECT_THAT(lastLetterOf("2000301"), testing::HasSubstr("officer"));
    // After a fresh login the rank comes from the server again, which shows that the promotion was
    // stored and not just announced.
    logInAgain();
    EXPECT_EQ(own().rank, 4);
}

TEST_F(Allies, WhereThePlayerIsNoOfficerTheLeaderHasAFullScienceResearched)
{
    joins("a3");
    // Held by reference, so later checks see the updates that the donations bring to this same
    // entry.
    const AllianceScienceInfo& woods = *ScienceController::getInstance()->findAllianceScience(770000);
    // Eleven donations leave the science short of full, and the twelfth fills it. Research must
    // then start by itself, as the player has no right to start it here.
    for (int i = 0; i < 11; ++i)
        happens("donation");
    EXPECT_EQ(woods.finishTime, 0);
    happens("donation");
    EXPECT_GT(woods.finishTime, worldTime());
    wait(10min);
    pass(1s);
    EXPECT_EQ(woods.level, 1);
    EXPECT_EQ(woods.currentPro, 10) << "what the last donation brought beyond the last star";
}

TEST_F(Allies, TheRankingOfDonorsCountsWhatMembersGive)
{
    for (const char* period : {"today", "week", "all"})
    {
        const long long before = donatedIn(period);
        happens("donation");
        // At least 20 and not exactly, so that further gifts within the same second do not fail
        // the test. The deed is repeated for each period, with its own figure from before.
        EXPECT_GE(donatedIn(period), before + 20) << period;
    }
}

TEST_F(Allies, WhoSpeaksOrWritesIsAnswered)
{
    ChatController* chat = ChatController::getInstance();
    chat->sendCountryChat("Who has wood to spare?", ChatInfo::allianceChat, ChatInfo::ownWords, "", "",
                          nullptr);
    const std::string self = GlobalData::shared()->playerInfo.uid;
    later(5s);
    // Five seconds on, the player's own words are still the last. The answer comes within the next
    // thirty, and the count taken after it must then stand still: one message gets one reply.
    EXPECT_EQ(chat->m_allianceList.back().senderUid, self);
    later(30s);
    EXPECT_NE(chat->m_allianceList.back().senderUid, self);
    const size_t words = chat->m_allianceList.size();
    later(30s);
    EXPECT_EQ(chat->m_allianceList.size(), words) << "once";
    EXPECT_EQ(chat->m_allianceList.back().asn, own().abbr);

    (new MailSendCommand("Cato", "", "Thank you!", "", "", false, MailType::sent, "", false, "", "1000005"))
        ->sendAndRelease();
    later(30s);
    // The sent letter is in the same conversation, so the type of the last message tells an answer
    // from the player's own words.
    EXPECT_EQ(storedConversation("1000005", false)->messages().back()->type,
              static_cast<int>(MailType::received));
    EXPECT_FALSE(lastLetterOf("1000005").empty());
}

TEST_F(Allies, ANewcomerThanksForTheGreeting)
{
    (new AllianceNewPlayerTalk("1000005"))->sendAndRelease();
    pass(1s);
    const ChatInfo& last = ChatController::getInstance()->m_allianceList.back();
    EXPECT_EQ(last.senderUid, "1000005");
    EXPECT_THAT(last.msg, testing::HasSubstr(GlobalData::shared()->playerInfo.name));
}

TEST_F(Allies, AfterALostCityACaravanComesThroughAShieldAndOverALostLine)
{
    // A reference to the live list, which is why it can be checked again after the reconnection
    // without being fetched anew.
    const auto& tower = EnemyInfoController::getInstance()->m_enemyInfos;
    Server::happens("attack", R"({"power": 90000, "seconds": 60})");
    wait(1min);
    pass(2s);
    // The effect lasts 7,200,000 ms, or two hours, and so outlives the few minutes that the
    // caravan takes.
    Server::changesPlayer(R"({"effectState": {"500000": "${now+7200000}"}})");
    // Taken after the attack, so that wood lost in it does not blur what the caravan brings.
    const int wood = GlobalData::shared()->resourceInfo.wood;
    later(1min);
    ASSERT_EQ(tower.size(), 1u);
    openPanel<NewEnemyInfoMoreView>(tower.front().uuid, 417000005, tower.front().type);
    pass(1s);
    picture("caravan");
    Server::dropsLine();
    wait(2min);
    // First the loss of the line has to be noticed, then its return. Waiting only for a connection
    // could end at once, on the old one.
    await([] { return !NetController::shared()->isConnected(); });
    await([] { return NetController::shared()->isConnected(); });
    pass(10s);
    EXPECT_TRUE(tower.empty());
    EXPECT_GE(GlobalData::shared()->resourceInfo.wood, wood + 1000);
    const auto* help = dynamic_cast<MailResourceHelpCellInfo*>(storedMailOfType(MailType::resourceHelp));
    ASSERT_TRUE(help);
    EXPECT_EQ(help->helpList->count(), 3);
}

TEST_F(Allies, WhenAnArmyMarchesOnThePlayerAnAllySendsSoldiersToHisEmbassyWhoFightForIt)
{
    const auto reinforced = []
    {
        // Asks the server and not the client's models: first the number of armies in the embassy,
        // then their soldiers together.
        const JsonRoot answer = ask("al.ref.list");
        const JsonItem* reply = JsonItem::getItem(answer, "reply");
        return std::pair(JsonItem::getSize(JsonItem::getItem(reply, "list")),
                         JsonItem::asLong(JsonItem::getItem(reply, "forces")));
    };
    const auto isAttacked = [this](int power)
    {
        // The attack takes 60 s to arrive, which leaves time for the ally's answer to the threat.
        Server::happens("attack", json(R"({"seconds": 60, "power": ?})", power));
        happens("reinforcement");
    };
    Server::changesPlayer(R"({"building": [{"itemId": 402000, "level": 5, "para3": 500}]})");
    logInAgain();
    EXPECT_EQ(reinforced(), std::pair(0, 0LL));
    isAttacked(2000);
    const auto [armies, soldiers] = reinforced();
    ASSERT_EQ(armies, 1);
    EXPECT_THAT(ChatController::getInstance()->m_allianceList.back().msg, testing::HasSubstr("your embassy"));
    openPanel<YuanJunDetailView>();
    pass(1s);
    picture("allied-troops");
    // The power doubles from 2000 to 4000, yet the second army is only as large as the first,
    // because the soldiers already there cover the other half.
    isAttacked(4000);
    EXPECT_EQ(reinforced(), std::pair(2, 2 * soldiers)) << "who is there already counts for the next army";

    wait(1min);
    pass(2s);
    // After the first minute the attacks have landed, and the allied soldiers must have suffered
    // losses of their own.
    EXPECT_LT(reinforced().second, 2 * soldiers);
    openPanel<YuanJunDetailView>();
    pass(1s);
    const std::string row = ::shownTexts(findAll<YuanJunDetailCell>(top()).front());
    const auto figure = [&row](const std::string& caption)
    { return figureIn(row.substr(row.find(caption) + caption.size())); };
    EXPECT_GT(figure("Soldiers: "), 0);
    EXPECT_EQ(figure("Power: "), 2 * figure("Soldiers: "));
    const auto mails = storedMails();
    // Other mails count as time 0, so the maximum is the latest battle report, whatever arrived
    // after it.
    const auto timeOfReport = [](const MailInfo* mail)
    { return mail->type == MailType::battleReport ? mail->createTime : 0; };
    MailController::getInstance()->showMailPopupFromAnroid(
        *std::ranges::max_element(mails, {}, timeOfReport));
    pass(1s);
    EXPECT_THAT(::shownTexts(top()), testing::HasSubstr("Aldric and allies"));
    picture("allied-troops-report");
}

TEST_F(Allies, WhomAListNamesHasTheSameNameAndPowerInHisProfile)
{
    const struct
    {
        const char* command;
        const char* rows;
        // The fewest rows to expect; without it an empty list would pass, as the loop would
        // compare nothing.
        int least;
    } lists[] = {{"server.rank", "serverRanking", 6}, {"al.applylist", "list", 1}};
    for (const auto& [command, rows, least] : lists)
    {
        const JsonRoot answer = ask(command);
        const JsonItem* list = JsonItem::getItem(JsonItem::getItem(answer, "reply"), rows);
        ASSERT_GE(JsonItem::getSize(list), least) << command;
        for (int i = 0; i < JsonItem::getSize(list); ++i)
        {
            const JsonItem* row = JsonItem::getItem(list, i);
            const std::string uid = JsonItem::asText(JsonItem::getItem(row, "uid"));
            // Each row's player is looked up by uid, so the two answers come from separate
            // commands and have to agree on name and power.
            const JsonRoot card = ask("get.user.info", json(R"({"uid": ?})", uid));
            const JsonItem* profile = JsonItem::getItem(card, "reply");
            const auto nameIn = [](const JsonItem* of)
            { return JsonItem::asText(JsonItem::getItem(of, "name")); };
            const auto powerIn = [](const JsonItem* of)
            { return JsonItem::asLong(JsonItem::getItem(of, "power")); };
            EXPECT_EQ(nameIn(profile), nameIn(row)) << command;
            EXPECT_EQ(powerIn(profile), powerIn(row)) << nameIn(row);
        }
    }
}
