/*
 * Follows a player into a war between kingdoms and home again, with a server that acts on what he
 * does. The fixture's chapters are strung together by the tests, and a chapter starts where the
 * one before has left the player: enters() brings him to the war's map, wins() sets the figures
 * that claims() and isRewarded() compare, and callsRally() takes him home so that pays() can enter
 * again. Time is moved on by wait(), while await() holds until a condition is met, as after a
 * dropped line.
 */
#include "kit/Ask.h"
#include "kit/Figure.h"
#include "kit/Notices.h"
#include "kit/Shown.h"
#include "rings/Rings.h"

#include "Ext/CC_ITOA.h"
#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "Net/command/WorldMarchCommand.h"
#include "controller/ActivityController.h"
#include "controller/DynamicResourceController.h"
#include "controller/EnemyInfoController.h"
#include "controller/MailController.h"
#include "controller/QuestController.h"
#include "controller/SceneController.h"
#include "model/MailInfo.h"
#include "model/MailType.h"
#include "model/QuestInfo.h"
#include "model/StoredMails.h"
#include "model/ToolInfo.h"
#include "view/popup/CrossServiceActivity/CrossServiceActivityView.h"
#include "view/popup/CrossServiceActivity/CrossServiceTargetView.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace
{
constexpr const char* slainSoldiers = "2600101";
constexpr const char* victories = "2600102";
constexpr int letterOfRealm = 2;

/** The player goes to war in another kingdom, and his line breaks in the battle. */
class KingdomWar : public Rings
{
protected:
    // Goes straight to the set-up of Player and so skips any that Rings has of its own.
    void SetUp() override { Player::SetUp(); }
    bool beginsWithLogIn() const override { return true; }
    /** The war is short, its first victory gives a badge, and nobody lies in the hospital. */
    void begin() override
    {
        // The war has 5,400,000 ms left, which is 90 minutes; isRewarded() waits these out as 40
        // and 50. The empty mail list lets the chapters count reports from zero.
        Game::begin();
        Server::changesPlayer(R"({"mails": [], "hospital": [],
            "dataConfig": {"wb_info": {"k11": 1}}, "activity": [{"id": "57006", "startTime": "${now-3600000}",
            "endTime": "${now+5400000}", "firstEnter": 1, "popup": 0, "reward": []}]})");
    }

    // What there is to see

    static const QuestInfo& target(const char* id)
    {
        return *QuestController::getInstance()->m_ckfTasks.at(id);
    }
    static std::vector<MailInfo*> letters(int type)
    {
        std::vector<MailInfo*> found = storedMails();
        std::erase_if(found, [type](const MailInfo* mail) { return mail->type != type; });
        return found;
    }
    // The running number keeps the pictures in order and lets a name such as report come twice.
    void show(const std::string& name) { picture("war-" + std::to_string(++m_pictures) + '-' + name); }
    // Leaves the letter open on top, so that the caller can picture it and has to close it.
    std::string read(MailInfo* mail)
    {
        MailController::getInstance()->showMailPopupFromAnroid(mail);
        pass(1s);
        return shownTexts(top());
    }
    std::string openWar()
    {
        ActivityController::getInstance()->openCrossServerActivity();
        pass(1s);
        return shownTexts(top<CrossServiceActivityView>());
    }
    void awaitMap()
    {
        // A map alone is not enough: the snapshot of the switch has to be gone and the map has to
        // run.
        await([] { return !SceneController::getInstance()->switchSnapshot && map() && map()->isRunning(); });
        awaitArea();
        pass(3s);
        closeAll(1s); // the map's introduction
    }

    // The chapters

    /** An army that wants his city at home finds nobody there. */
    void enters()
    {
        await([] { return DynamicResourceController::getInstance()->checkServerFightResource(); });
        // The attack is due in 60 seconds; after the minute's wait below it would have struck, and
        // the empty list of reports shows that it found no one.
        Server::happens("attack", R"({"seconds": 60})");
        pass(1s);
        EXPECT_EQ(EnemyInfoController::getInstance()->m_enemyInfos.size(), 1u);
        EXPECT_THAT(openWar(), HasSubstr(localText("138104")));
        tap(top<CrossServiceActivityView>(), "m_btn1");
        awaitMap();
        EXPECT_EQ(player().serverId, 5001);
        EXPECT_THAT(EnemyInfoController::getInstance()->m_enemyInfos, IsEmpty());
        wait(1min);
        pass(1s);
        EXPECT_THAT(letters(MailType::battleReport), IsEmpty());
    }

    /** Little was missing for both targets. */
    void wins()
    {
        // One victory completes the second target. The first lacks 50 of the 1000 that its phase
        // costs, hence the check below that more than 50 have fallen.
        Server::changesPlayer(R"({"ckfTask": [
            {"id": "2600101", "state": 0, "num": 950, "currPhase": 1, "maxPhase": 5, "reward": []},
            {"id": "2600102", "state": 0, "num": 9, "currPhase": 1, "maxPhase": 3,
             "reward": [{"type": 5, "value": 20}]}]})");
        const int killed = player().armyKill;
        tapTile(enemyCity);
        choose(TileButtonAttack);
        pass(1s);
        tap(top<BattleView>(), "m_marchBtn");
        ASSERT_EQ(world->marchInfo.size(), 1u);
        // In milliseconds, and taken before the line drops; the battle then falls due while he is
        // offline, and its report has to reach him after that.
        const double way = world->marchInfo.begin()->second.endTime - world->getTime();
        Server::dropsLine();
        wait(Seconds(way / 1000));
        await([] { return !NetController::shared()->isConnected(); });
        await([] { return letters(MailType::battleReport).size() == 1; });
        pass(3s);
        m_killed = player().armyKill - killed;
        ASSERT_GT(m_killed, 50);

        // His soldiers' level is 3, and those of the city have the first.
        m_score = 10 * m_killed;
        // Still one after three more seconds: the report must not arrive again with the new
        // connection.
        ASSERT_EQ(letters(MailType::battleReport).size(), 1u);
        EXPECT_THAT(read(letters(MailType::battleReport)[0]),
                    HasSubstr(localText("138118", {CC_CMDITOA(m_score)})));
        show("report");
        closeAll(1s);
        lookAt({450, 540});
        lookAt(ownCity);
        EXPECT_EQ(tile(ownCity).winNum, 1);
        EXPECT_FALSE(spritesShownIn(map(), "liansheng_00.png").empty());
        show("badge");
    }

    void claims()
    {
        EXPECT_EQ(target(slainSoldiers).num, 950 + m_killed);
        EXPECT_EQ(target(victories).state, QuestInfo::complete);
        tap(UIComponent::getInstance(), "m_csNode");
        auto* window = top<CrossServiceTargetView>();
        const int gold = player().gold;
        // The same button serves both targets in turn. Only the victories have a reward, 20 gold,
        // so that is the whole gain after two claims.
        for (int claimed = 0; claimed < 2; ++claimed)
        {
            show("target");
            tap(window, "m_rwdBtn");
            pass(2s);
        }
        EXPECT_EQ(player().gold, gold + 20);
        // With 62 killed, 950 becomes 1012, and 12 remain after the 1000 of the phase.
        EXPECT_EQ(target(slainSoldiers).num, m_killed - 50) << "the next phase has begun";
        EXPECT_EQ(target(victories).currPhase, 2);
        show("next-phase");
        tap(window, "m_tab4");
        pass(1s);
        EXPECT_EQ(figureIn(text(window, "m_txt1Value")), m_score);
        show("players");
        tap(window, "m_tab3");
        pass(1s);
        show("kingdoms");
        closeAll(1s);
    }

    void isRewarded()
    {
        // Long enough for the round of targets to change, but not for the war to end.
        wait(40min);
        pass(1s);
        EXPECT_EQ(target(slainSoldiers).num, 0) << "a new round brings new targets";
        EXPECT_EQ(target(victories).currPhase, 1);
        wait(50min);
        pass(2s);
        EXPECT_THAT(askServer("login.init"), HasSubstr(R"("ckfNeedLeave":1)"))
            << "who misses the order hears of it there";
        show("over");
        sayYes();
        awaitMap();
        EXPECT_EQ(player().serverId, 1);
        EXPECT_FALSE(GlobalData::shared()->crossKingdomFight);
        EXPECT_THAT(openWar(), HasSubstr(localText("138034", {CC_CMDITOA(m_score)})));
        closeAll(1s);
        // The ranks of player and kingdom may come in separate letters, so the texts are joined
        // before they are searched.
        std::string rewards;
        for (MailInfo* mail : letters(letterOfRealm))
        {
            rewards += read(mail);
            show("letter");
            closeAll(1s);
        }
        EXPECT_THAT(rewards, AllOf(HasSubstr(CC_CMDITOA(m_score)), HasSubstr("You have come in at rank"),
                                   HasSubstr("Your kingdom has come in at rank")));
    }

    /** His allies gather against whoever stands there, and not against whoever has that place at home. */
    void callsRally()
    {
        EXPECT_THAT(askServer("alliance.team.ls"), HasSubstr("Inez"));
        leaves();
        EXPECT_THAT(askServer("alliance.team.ls"), AllOf(HasSubstr("Grumble"), Not(HasSubstr("Inez"))));
    }

    // Expects him in the kingdom given as home, which is 1 unless he has moved.
    void leaves(int home = 1)
    {
        openWar();
        tap(top<CrossServiceActivityView>(), "m_exitBtn");
        sayYes();
        awaitMap();
        EXPECT_EQ(player().serverId, home);
    }

    /** The first time he is let in, but the answer is lost. */
    void pays()
    {
        const int tickets = ticketsLeft();
        openWar();
        show("price");
        // The reply is held back so that the server acts on the entry while the client hears
        // nothing. After giveUp() and new log-in data he is still at home with all his tickets,
        // and the second try, from the same open window, costs one.
        Server::holds("ckf.access");
        tap(top<CrossServiceActivityView>(), "m_btn1");
        sayYes();
        askServer("ckf.access");
        Server::loses("ckf.access");
        giveUp();
        LogInData::shared()->renew();
        pass(1s);
        EXPECT_EQ(player().serverId, 1);
        EXPECT_EQ(ticketsLeft(), tickets) << "who hasn't arrived hasn't paid";
        tap(top<CrossServiceActivityView>(), "m_btn1");
        sayYes();
        awaitMap();
        EXPECT_EQ(player().serverId, 5001);
        EXPECT_EQ(ticketsLeft(), tickets - 1);
    }

    void attack(int militia)
    {
        // Counted first, as reports of earlier attacks may be there already.
        const size_t reports = letters(MailType::battleReport).size();
        ValueDict* soldiers = ValueDict::create();
        soldiers->set("107000", militia);
        (new WorldMarchCommand(at(enemyCity), MarchMethodType::ordinary, "", 1, soldiers))->sendAndRelease();
        pass(1s);
        // Needs the former army to be home, which the three minutes at the end see to; with a
        // second march, begin() might give the wrong one.
        ASSERT_EQ(world->marchInfo.size(), 1u);
        wait(Seconds((world->marchInfo.begin()->second.endTime - world->getTime()) / 1000));
        await([&] { return letters(MailType::battleReport).size() > reports; });
        pass(2s);
        wait(3min); // they come home
        pass(2s);
    }

    void losesHisStreak()
    {
        // 600 soldiers win and start the streak, 10 lose and end it. A failed ASSERT leaves just
        // the method it stands in, so this macro is needed to stop the caller too.
        ASSERT_NO_FATAL_FAILURE(attack(600));
        EXPECT_EQ(tile(ownCity).winNum, 1);
        ASSERT_NO_FATAL_FAILURE(attack(10));
        EXPECT_EQ(tile(ownCity).winNum, 0);
        EXPECT_TRUE(spritesShownIn(map(), "liansheng_00.png").empty());
        EXPECT_THAT(rollingNotices(logged()), Contains(localText("13820101", {"Inez#5", "(OAK)Aldric#1"})));
        std::string reports;
        for (MailInfo* mail : letters(MailType::battleReport))
        {
            reports += read(mail);
            show("report");
            closeAll(1s);
        }
        EXPECT_THAT(reports, HasSubstr(localText("138120", {"1"})));
    }

    /** The order to go home comes while his line is down. */
    void isSentHomeAtLogIn()
    {
        Server::dropsLine();
        // Two hours outlast the war, which had 90 minutes at most, so the order falls due while he
        // is offline.
        wait(2h);
        await([] { return dynamic_cast<YesNoDialog*>(top()); });
        show("sent-home");
        EXPECT_TRUE(asks(localText("138072")));
        sayYes();
        awaitMap();
        EXPECT_EQ(player().serverId, 1);
        EXPECT_EQ(ActivityController::getInstance()->m_ckfNeedLeave, 0);
    }

private:
    static int ticketsLeft() { return toolOf(ActivityController::getInstance()->m_ckfEnterItem).getCNT(); }

    int m_pictures = 0;
    // Set by wins(), like the score, and read by the chapters after it, so claims() and
    // isRewarded() can't go without that one.
    int m_killed = 0;
    int m_score = 0;
};
} // namespace

TEST_F(KingdomWar, AVictoryScoresMovesTheTargetsAndIsRewardedWhenTheWarEnds)
{
    ASSERT_NO_FATAL_FAILURE(enters());
    ASSERT_NO_FATAL_FAILURE(wins());
    ASSERT_NO_FATAL_FAILURE(claims());
    ASSERT_NO_FATAL_FAILURE(isRewarded());
}

TEST_F(KingdomWar, ALaterEntryIsPaidOnceADefeatEndsTheStreakAndTheNextLogInSendsHimHome)
{
    ASSERT_NO_FATAL_FAILURE(enters());
    EXPECT_THAT(askServer("world.get", R"({"serverId": 1, "x": 415, "y": 511, "type": 1})"),
                HasSubstr("Mirela"))
        << "his own kingdom is what it was";
    ASSERT_NO_FATAL_FAILURE(callsRally());
    ASSERT_NO_FATAL_FAILURE(pays());
    ASSERT_NO_FATAL_FAILURE(losesHisStreak());
    ASSERT_NO_FATAL_FAILURE(isSentHomeAtLogIn());
}

TEST_F(KingdomWar, WhoHasMovedToAnotherKingdomComesHomeToThat)
{
    Server::changesPlayer(R"({"user": {"serverId": 5}})");
    openWar(); // the gate waits for the map if that is still on its way
    tap(top<CrossServiceActivityView>(), "m_btn1");
    awaitMap();
    EXPECT_EQ(player().serverId, 5001);
    // As many soldiers start a streak in losesHisStreak(), where he comes from kingdom 1; here he
    // and Inez both belong to 5.
    ASSERT_NO_FATAL_FAILURE(attack(600));
    EXPECT_EQ(tile(ownCity).winNum, 0) << "Inez fights for the same kingdom";
    leaves(5);
}
