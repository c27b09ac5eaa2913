/*
 * Plays life in an alliance against a server that keeps its own state: help, gold, bonuses,
 * joining, leaving and founding. A step is usually done through a command, given time with pass,
 * and then looked at again after logInAgain, which shows whether the server has kept it or just
 * the client believed it. The fixtures differ in the account they begin with, and choose it before
 * the common begin runs. Objects that a log-in may replace are fetched anew afterwards.
 */
#include "Ext/CCCommonUtils.h"
#include "Net/command/AllianceAdminCommands.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/AllianceListCommands.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/WorldController.h"
#include "engine/files/JsonItem.h"
#include "kit/Ask.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "view/popup/alliance/AllianceHelpView.h"
#include "view/popup/alliance/YuanJunDetailView.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/hud/UIComponent.h"

class AllianceLife : public Player
{
protected:
    static AllianceManager* manager() { return AllianceManager::getInstance(); }
    static AllianceInfo& own() { return AllianceInfo::own(); }
};

/** With an embassy of level 7, which brings 12 helps of 95 s and has room for 5,770 soldiers. */
class AllianceOfGrownCity : public AllianceLife
{
protected:
    // The account and its resources have to be set before the base class begins, so that the
    // player starts with them.
    void begin() override
    {
        Server::beginsAs("album");
        Server::changesPlayer(R"({"resource": {"wood": 9000000, "food": 9000000,
            "iron": 9000000, "stone": 9000000, "silver": 9000000}})");
        AllianceLife::begin();
    }
};

class FirstAlliance : public AllianceLife
{
protected:
    // Begins with an account that isn't in an alliance yet.
    void begin() override
    {
        Server::beginsAs("new");
        AllianceLife::begin();
    }
};

TEST_F(AllianceLife, TheLogInBringsTheAllianceAndItsZones)
{
    // The alliance's own data and the player's record of his membership come separately and have
    // to name the same one.
    EXPECT_EQ(own().uid, GlobalData::shared()->playerInfo.getAllianceId());
    EXPECT_EQ(own().leaderName, "Mirela");
    EXPECT_EQ(own().getAllianceIcon(), "Tree.png");
    EXPECT_EQ(own().getAllianceZoneList()->count(), 3);
}

TEST_F(AllianceLife, MembersShortenAnUpgradeAndAreHelpedInTurn)
{
    constexpr int castle = 400000000; // its upgrade takes an hour and a half
    tapPlace(castle);
    tap(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn1");
    tap(top<BuildUpgradeView>(), "m_upBtn");
    pass(1s);
    const QueueInfo& builder = GlobalData::shared()->queueMap[1101];
    // A copy, while builder is a reference that follows the queue; the difference between them is
    // what the members have saved him.
    const double end = builder.updateTime;

    // The first request for help is refused, so that the bubble has to stay for a second try.
    server.replies("al.callhelp", R"({"errorCode": "E100001"})");
    tapPlace(castle); // on its bubble
    pass(2s);
    sayYes();
    pass(1s);
    // Ends the prepared refusal; from here the server answers this command itself.
    Server::tell(R"({"do": "reply", "cmd": "al.callhelp"})"); // as usual
    tapPlace(castle);
    ASSERT_EQ(server.sent("al.callhelp").size(), 2u);
    EXPECT_FALSE(builder.canHelp);
    wait(4min);
    pass(1s);
    // The members have taken three minutes off, and the building must show the same end as the
    // queue.
    EXPECT_EQ(builder.updateTime, end - 3 * 60);
    EXPECT_EQ(record(castle).updateTime, builder.updateTime);
    EXPECT_EQ(own().helpcount, 4); // three had asked before

    // The count falls to 0 before the server has answered. The log-in below shows that it has
    // heard of it.
    manager()->sendHelpAllToServer();
    EXPECT_EQ(own().helpcount, 0);
    pass(1s);
    logInAgain();
    // Looked up again, because the log-in brings the queues anew.
    EXPECT_EQ(GlobalData::shared()->queueMap[1101].updateTime, end - 3 * 60);
    EXPECT_EQ(own().helpcount, 0);
}

TEST_F(AllianceOfGrownCity, HelpsAsMuchAsItsEmbassyPromises)
{
    constexpr int castle = 400000000;
    FunBuildController::getInstance()->startUpFunBuild(castle, 0, false, 0);
    pass(1s);
    const QueueInfo& builder = GlobalData::shared()->queueMap[1101];
    const double end = builder.updateTime;
    manager()->callHelp(1101);
    pass(1s); // the server hears it before the clock moves on
    wait(4min);
    pass(1s);
    // Five members have helped in four minutes, with 95 s each: 475 s. The sixty seconds of the
    // smaller embassy would give 300.
    EXPECT_EQ(end - builder.updateTime, 5 * 95);
}

TEST_F(AllianceOfGrownCity, TakesAsManyAlliedTroopsAsItsEmbassyPromises)
{
    auto* view = openPanel<YuanJunDetailView>();
    pass(1s);
    EXPECT_EQ(text(view, "m_numTxt"), "62/5,770");
}

TEST_F(FirstAlliance, BeginsWithNothingOfAnother)
{
    EXPECT_EQ(own().name, "");
    (new ApplyAllianceCommand("a3"))->sendAndRelease();
    pass(1s);
    EXPECT_TRUE(GlobalData::shared()->playerInfo.isInAlliance());
    // The points start at 0 and aren't taken over from elsewhere.
    EXPECT_EQ(own().alliancepoint, 0);
    EXPECT_EQ(own().accPoint, 0);
}

TEST_F(FirstAlliance, BringsGoldOnce)
{
    const auto run = [this](CommandBase* command)
    {
        command->sendAndRelease();
        pass(1s);
    };
    const PlayerInfo& player = GlobalData::shared()->playerInfo;
    // Copied before joining; player is a reference and already shows the new gold afterwards.
    const int before = player.gold;
    run(new ApplyAllianceCommand("a3"));
    EXPECT_TRUE(player.isInAlliance());
    EXPECT_EQ(player.gold, before + 200);
    EXPECT_EQ(takeHints(), "");
    EXPECT_NE(player.isFirstJoinAlliance, 0) << "he need not wait for his first donation";
    // Leaving and joining once more must not bring the 200 a second time.
    run(new LeaveAllianceCommand("", 2, "", "", nullptr));
    run(new ApplyAllianceCommand("a3"));
    EXPECT_EQ(player.gold, before + 200);
    logInAgain();
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, before + 200);
    // The mark of the first joining is still set right after it and is gone with the next log-in.
    EXPECT_EQ(GlobalData::shared()->playerInfo.isFirstJoinAlliance, 0);
}

TEST_F(AllianceLife, ThePlayerHelpsOneMemberAndThenAll)
{
    // The view is opened anew after every log-in, and the second gives the list time to arrive.
    const auto open = [this]
    {
        auto* view = openPanel<AllianceHelpView>();
        pass(1s);
        return view;
    };
    auto* view = open();
    ASSERT_EQ(findAll<AllianceHelpViewCell>(view).size(), 3u);
    EXPECT_THAT(shownTexts(view), testing::HasSubstr(localText("75000001"))) << "a research, not its tab";
    tap(findAll<AllianceHelpViewCell>(view).front(), "m_helpBtn");
    // The row would vanish from the client's list anyway. The new log-in shows that the server
    // knows of the help: three requests become two, and after "help all" none.
    logInAgain();
    view = open();
    EXPECT_EQ(findAll<AllianceHelpViewCell>(view).size(), 2u);
    tap(view, "m_helpAll");
    logInAgain();
    EXPECT_TRUE(findAll<AllianceHelpViewCell>(open()).empty());
}

TEST_F(AllianceLife, APlayerWithoutAllianceIsOfferedTheOpenAndStrongOnesNowAndThen)
{
    GlobalData::shared()->testSwitches["guide_4"] = 1;
    // The switch is on, so it is his membership alone that keeps the search from being sent.
    manager()->showRecAlliance();
    pass(1s);
    EXPECT_TRUE(server.sent("al.search").empty());

    meansToDiffer();
    // Just on the client; the server still has him as a member.
    GlobalData::shared()->playerInfo.setAllianceId("");
    manager()->showRecAlliance();
    pass(1s);
    std::string tags;
    for (const AllianceInfo* alliance : manager()->recAllianceList)
        tags += alliance->abbr + " ";
    // The order counts as well, since the tags are joined as they stand in the list.
    EXPECT_EQ(tags, "WLF SUN OAK GRL STW ");

    // A reference, so that the later checks read the present value.
    const int& cooldown = QueueController::getInstance()->allianceTipCooldown;
    manager()->showRecAlliance();
    EXPECT_EQ(cooldown, 120);
    pass(5s);
    // The call during the cooldown must neither start it again at 120 nor search again; the list
    // from the first search is still in use.
    manager()->showRecAlliance();
    EXPECT_LT(cooldown, 120);
    EXPECT_EQ(server.sent("al.search").size(), 1u);
}

TEST_F(AllianceLife, TheNextAccountInheritsNothing)
{
    // Leaves something in three places, the alliance, the manager's pending move and its map of
    // names. The new account must find each of them empty.
    server.pushes("push.al.update", R"({"alliance": {"militaryNum": 2}})");
    manager()->alMoveType = AllianceManager::moveToLeader;
    manager()->headNameMap["u1"] = "Ann";
    logInAnew();
    EXPECT_EQ(own().militaryNum, 0);
    EXPECT_EQ(manager()->alMoveType, AllianceManager::noMove);
    EXPECT_TRUE(manager()->headNameMap.empty());
}

TEST_F(AllianceLife, TheBonusesOfAFortressEndWithIt)
{
    constexpr int woodOutput = 50; // an effect
    const auto bonus = [] { return CCCommonUtils::getTerritoryEffectValueByNum(woodOutput); };
    EXPECT_EQ(bonus(), 10);
    const unsigned fortress = WorldController::getIndexByPoint({432, 520});
    // Sent straight to the server, past the client, which learns that the fortress is gone at the
    // next log-in.
    askServer("territory.cancel", json(R"({"point": ?})", fortress));
    logInAgain();
    EXPECT_EQ(bonus(), 0);

    (new LeaveAllianceCommand("", 2, "", "", nullptr))->sendAndRelease();
    pass(1s);
    (new JoinAllianceCommand("a2"))->sendAndRelease();
    pass(1s);
    // Joining alone doesn't bring the new alliance's bonus; it takes the log-in data to raise it
    // from 0 to 10.
    EXPECT_EQ(bonus(), 0) << "the log-in data tell of it";
    logInAgain();
    EXPECT_EQ(bonus(), 10) << "the Wolfpack has a fortress";
}

TEST_F(AllianceLife, LeavingJoiningAndFoundingLast)
{
    const auto run = [this](CommandBase* command)
    {
        command->sendAndRelease();
        pass(1s);
    };
    run(new LeaveAllianceCommand("", 2, "", "", nullptr));
    logInAgain();
    EXPECT_FALSE(GlobalData::shared()->playerInfo.isInAlliance());

    run(new JoinAllianceCommand("a2"));
    closeAll();
    logInAgain();
    EXPECT_EQ(own().abbr, "WLF");
    EXPECT_EQ(own().rank, 1);
    run(new GetAllianceRankCommand("a2"));
    // The player is one of the 101, and the count of members is brought in line with the list.
    EXPECT_EQ(manager()->rankMemberMap.size(), 101u);
    EXPECT_EQ(own().curMember, 101);

    run(new LeaveAllianceCommand("", 2, "", "", nullptr));
    auto* founding = new CreateAllianceCommand;
    // The name is all that is given; the abbreviation RAV is made from it.
    founding->putParam("name", std::string("Ravens"));
    run(founding);
    logInAgain();
    EXPECT_EQ(own().abbr, "RAV");
    EXPECT_EQ(own().rank, AllianceInfo::leaderRank);
    // He has founded it and is its leader, so it is dissolved instead of left.
    run(new DismissAllianceCommand);
    logInAgain();
    EXPECT_FALSE(GlobalData::shared()->playerInfo.isInAlliance());
}

TEST_F(AllianceLife, WhatAnAllianceGainsInPowerWithThePlayerItLosesWithHim)
{
    // Asks the server by name and takes the first alliance found, so the figure is the server's
    // and not one the client has worked out.
    const auto powerOf = [](const std::string& name)
    {
        const JsonRoot found = JsonItem::parse(askServer("al.search", json(R"({"key": ?})", name)));
        const JsonItem* list = JsonItem::getItem(JsonItem::getItem(found, "reply"), "list");
        return JsonItem::getLong(JsonItem::getItem(list, 0), "fightpower");
    };
    // His power changes right before he leaves, so that what he brought and what he has at the end
    // differ.
    const auto leavesWith = [](int heroPower)
    {
        Server::changesPlayer(json(R"({"playerInfo": {"heroPower": ?}})", heroPower));
        askServer("al.leave.v2", "{}");
    };
    const auto leavesHisFirst = [&](int growth)
    {
        // Starts over from the untouched account, which is in its first alliance again, so that
        // the two runs can be compared.
        Server::forgetsPlayer();
        askServer("login.init");
        leavesWith(growth);
        return powerOf("Oakenhold");
    };
    const long long withHim = powerOf("Oakenhold");
    const long long withoutHim = leavesHisFirst(0);
    EXPECT_LT(withoutHim, withHim);
    // Whether he has grown by 5000 or not, the alliance ends with the same power: his growth
    // neither stays behind nor is taken from the others.
    EXPECT_EQ(leavesHisFirst(5000), withoutHim);

    const long long before = powerOf("Dawnguard");
    askServer("al.join", R"({"allianceId": "a3"})");
    EXPECT_GT(powerOf("Dawnguard"), before);
    leavesWith(9000);
    // He came with less and leaves with a changed 9000, yet the figure returns to exactly what it
    // was before him.
    EXPECT_EQ(powerOf("Dawnguard"), before);
}
