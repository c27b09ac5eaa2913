/*
 * Checks the list of an alliance's fights, the panel of a single fight and the list of past
 * battles against made-up data. The fixture builds its data in layers: people are put into a
 * rally, a rally is a war with a team, and wars go either through the server's reply into the list
 * or directly into a detail panel. Times are set relative to the server's clock, so waiting 300 or
 * 600 seconds brings a war to its next stage. Rows may be rebuilt on the way, which is why many
 * tests search for them again after each step.
 */
#include "Ext/Everyday.h"
#include "alliance/Ally.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "model/AllianceFightInfo.h"
#include "model/AllianceTeamInfo.h"
#include "model/YuanJunInfo.h"
#include "view/popup/alliance/AllianceTeamDetailCell.h"
#include "view/popup/alliance/AllianceWarCell.h"
#include "view/popup/alliance/AllianceWarDetailView.h"
#include "view/popup/alliance/AllianceWarResultView.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/shapes/ListView.h"

/** Room for six in a rally. Times count from now, in seconds. */
class WarList : public Ally
{
protected:
    void SetUp() override
    {
        Ally::SetUp();
        data().allianceWarTimes[1] = 6;
    }
    // Gives milliseconds, as the server's data has them: if the server's time is 1000, in(-60) is
    // 940000. The factor is a long long so that the product does not overflow an int.
    static long long in(int seconds) { return (serverTime() + seconds) * 1000LL; }
    // Members are numbered from zero: people(2) gives u0 with the march m0 and u1 with the march
    // m1. What stands in more is added to each of them, and a count of zero gives an empty list.
    static std::string people(int count, const std::string& more = "")
    {
        std::string all;
        for (int i = 0; i < count; ++i)
            all += (i ? ", " : "") +
                   json(R"({"uid": ?, "uuid": ?, "name": "Ally", "pic": "g008", "totalTroops": 100,
                    "generals": [{"id": 1}], ...})",
                        "u" + std::to_string(i), "m" + std::to_string(i), more);
        return "[" + all + "]";
    }
    // By default the ally u0 attacks a foe: begun a minute ago, setting out in five minutes and
    // arriving in ten. The fields in more decide what kind of fight it is; here belong mySide, and
    // a teamId for a rally or a monsterCount for a siege.
    static std::string war(const std::string& more)
    {
        return json(R"({"attackUid": "u0", "attackName": "Maximiliana von Hohenfels", "attackAAbbr": "OAK",
                   "attackPic": "g008", "attackId": 5, "targetUid": "foe", "targetName": "Grumble",
                   "targetAAbbr": "WLF", "targetPic": "g015", "targetId": 1300, "createTime": ?,
                   "waitTime": ?, "marchTime": ?, "maxSoldiers": 5000, "currSoldiers": 300, ...})",
                    in(-60), in(300), in(600), more);
    }
    // The teamId t makes a rally of the war, and the side 1 means that the own alliance attacks.
    static std::string rally(int members)
    {
        return war(R"("mySide": 1, "teamId": "t", "member": )" + people(members));
    }
    // The reply is given only after the panel has opened, and half a second passes before the rows
    // are looked at. Wars are handed over as one text, with commas between them.
    AllianceWarView* list(const std::string& wars, int tab = AllianceWarView::ofPlayers)
    {
        closeAll();
        auto* view = openPanel<AllianceWarView>(tab);
        server.replies("alliance.team.ls", json(R"({"list": [...]})", wars));
        pass(500ms);
        return view;
    }
    // The panel gets its data directly, without a request. Tests can therefore take any
    // alliance.team.ls they find as one that the panel has sent on its own account.
    AllianceWarDetailView* detail(const std::string& war)
    {
        closeAll();
        AllianceTeamInfo* team = AllianceTeamInfo::create();
        team->parseInfo(serverData(war));
        return openPanel<AllianceWarDetailView>(team);
    }
    static std::vector<AllianceWarCell*> rows(Node* view) { return findDownwards<AllianceWarCell>(view); }
};

TEST_F(WarList, RalliesComeFirstAndMonstersHaveATab)
{
    const std::string single = war(R"("mySide": 1, "member": )" + people(1));
    const std::string siege = war(R"("mySide": 0, "monsterCount": 3)");
    madeUp({"u0"});
    AllianceWarView* view = list(single + ", " + rally(2) + ", " + siege);
    ASSERT_THAT(rows(view), SizeIs(2));
    // The single attack came first in the answer, so the order seen here is the list's own work.
    EXPECT_TRUE(shows(rows(view)[0], "m_teamNode2"));
    EXPECT_TRUE(shows(rows(view)[1], "m_signNode"));
    // The siege counts as well, although it stands on the other tab.
    EXPECT_EQ(own().militaryNum, 3);
    picture("AllianceWarView-players");
    tap(view, "m_tabBtn2", 100ms);
    EXPECT_THAT(rows(view), SizeIs(1));
    picture("AllianceWarView-monsters");

    view = list(siege);
    EXPECT_THAT(rows(view), SizeIs(1)) << "the tab opens by itself";
    // The tab of the monsters is asked for, but there are none: the attack of a player is shown
    // instead, and no tabs.
    view = list(single, AllianceWarView::ofMonsters);
    EXPECT_THAT(rows(view), SizeIs(1));
    EXPECT_FALSE(shows(view, "m_tabNode"));
    view = list("");
    EXPECT_EQ(text(view, "m_infoTxt"), localText("115129"));
    EXPECT_EQ(own().militaryNum, 0);
}

TEST_F(WarList, ARallysCoordinatesLeadToItsTarget)
{
    AllianceWarView* view = list(rally(2));
    tap(rows(view)[0], "m_teamTargetPosTxt1");
    // The list itself has to close as well, so that nothing covers the map.
    EXPECT_FALSE(top());
}

TEST_F(WarList, AWarGoesWhenItsTimeIsOverButOneOfABuildingInNoStateStays)
{
    // The territory has a name but no stat, and the marchTime added here is five seconds in the
    // past.
    const std::string blank = war(json(
        R"("mySide": 0, "territoryFight": "true", "territory": {"name": "Hold"}, "marchTime": ?)", in(-5)));
    AllianceWarView* view = list(rally(1) + ", " + blank);
    EXPECT_THAT(rows(view), SizeIs(2));
    pass(10s);
    EXPECT_THAT(rows(view), SizeIs(2));
    // Ten minutes bring the rally past its marchTime of in(600), so it leaves the list; the fight
    // over the building stays and is the one still counted.
    wait(600s);
    pass(1s);
    EXPECT_THAT(rows(view), SizeIs(1));
    EXPECT_EQ(own().militaryNum, 1);
}

TEST_F(WarList, AMemberWhoIsThrownOutMeanwhileLosesTheListAndNothingElse)
{
    AllianceWarView* view = list(rally(2));
    // Opens the fight on top of the list, so that two panels are open when the push arrives.
    touch(rows(view)[0]->convertToWorldSpace({450, 120}));
    pass(1s);
    auto* fight = top<AllianceWarDetailView>();
    ASSERT_TRUE(fight);
    server.pushes("push.al.leave", "{}");
    pass(2s);
    sayYes();
    // One confirmation must be enough to clear both the fight and the list beneath it.
    EXPECT_FALSE(top());

    auto* empty = openPanel<AllianceWarView>(AllianceWarView::ofPlayers);
    // Opened again without an alliance, the list offers to join one in place of the past battles.
    EXPECT_TRUE(shows(empty, "m_btnJoin"));
    EXPECT_FALSE(shows(empty, "m_btnResult"));
    picture("AllianceWarView-alone");
}

TEST_F(WarList, FreePlacesShowAmongTheHeadsAsLongAsThereIsRoom)
{
    struct Case
    {
        int members;
        int capacity;
        size_t heads; // of the own side
    };
    // Three members with room for six show four heads, the last being a free place. Four members
    // with room for four show no free place. Seven members show only five heads, while the number
    // beside them still says 7.
    for (const Case& each : {Case{3, 6, 4}, Case{7, 6, 5}, Case{4, 4, 4}})
    {
        // Has to be set before the list is built, since it replaces the six places given in SetUp.
        data().allianceWarTimes[1] = each.capacity;
        AllianceWarCell* row = rows(list(rally(each.members))).at(0);
        EXPECT_THAT(findAll<AllianceWarHeadCell>(node(row, "m_teamHeadNode1")), SizeIs(each.heads));
        EXPECT_EQ(text(row, "m_teamTxt2"), std::to_string(each.members));
    }
    // Unlike the building in no state, this one has a stat, and its updateTime lies 100 seconds
    // ahead.
    const std::string razed = war(json(R"("mySide": 0, "territoryFight": "true", "building": "tower",
                                  "member": ..., "territory": {"stat": 6, "name": "Hold",
                                  "allianceAbbr": "OAK", "updateTime": ?})",
                                       people(2), (serverTime() + 100) * 1000L));
    AllianceWarCell* row = rows(list(razed + ", " + war(R"("mySide": 0)"))).at(0);
    // Two labels read as one: the 2 is the number of members, the rest is the alliance's short
    // name with that of the building.
    EXPECT_EQ(text(row, "m_tNumTxt") + text(row, "m_tTargetTxt"), "2(OAK)Hold");
    picture("AllianceWarView-territory");
}

TEST_F(WarList, EachPlayerIsOfferedWhatHeCanDoAboutAFight)
{
    struct Case
    {
        const char* attacker;
        const char* target;
        std::string more;
        const char* button; // null for no bar
    };
    // The player, me, already has five soldiers of his own with the ally who is attacked.
    const std::string help =
        R"("mySide": 0, "reinforce": [{"uid": "me", "uuid": "own", "soldiers": [{"armyId": "107000", "count": 5}]}])";
    // His own rally gives the leader m_jieSanBtn, while a rally of u0 shows him no bar. A single
    // attack by u0 offers m_attackBtn, his own offers nothing. When u0 is attacked he can send
    // support, or call it home if it is already there. The case with help must stay last, because
    // the steps after the loop go on with its panel.
    const Case cases[] = {
        {"me", "foe", R"("mySide": 1, "teamId": "t")", "m_jieSanBtn"},
        {"u0", "foe", R"("mySide": 1, "teamId": "t")", nullptr},
        {"me", "foe", R"("mySide": 1)", nullptr},
        {"u0", "foe", R"("mySide": 1)", "m_attackBtn"},
        {"foe", "me", R"("mySide": 0)", nullptr},
        {"foe", "u0", R"("mySide": 0)", "m_supportBtn"},
        {"foe", "u0", help, "m_goHomeBtn"},
    };
    for (const Case& each : cases)
    {
        const std::string sides = json(R"("attackUid": ?, "targetUid": ?)", each.attacker, each.target);
        // The data is put together here because war() always has u0 for the attacker, while these
        // cases change both sides.
        AllianceWarDetailView* view =
            detail(json(R"({"waitTime": ?, "marchTime": ?, ..., ...})", in(300), in(600), sides, each.more));
        // All four buttons are looked at in each case, so a second one showing by mistake fails
        // too. Where button is null, none may show.
        for (const char* button : {"m_jieSanBtn", "m_attackBtn", "m_supportBtn", "m_goHomeBtn"})
            EXPECT_EQ(shows(view, button), each.button && std::string(button) == each.button)
                << sides << ", " << each.more << button;
    }
    // Only a recall that succeeds takes his soldiers out of the list.
    Node* view = top();
    touch(node(view, "m_goHomeBtn"));
    // An error leaves his soldiers where they are, so the same button can be touched again.
    server.replies("world.march.retreat", R"({"errorCode": "E100000"})");
    pass(500ms);
    EXPECT_TRUE(shows(view, "m_goHomeBtn"));
    touch(node(view, "m_goHomeBtn"));
    server.replies("world.march.retreat", "{}");
    pass(100ms);
    EXPECT_TRUE(shows(view, "m_supportBtn"));
    EXPECT_EQ(text(view, "m_txtNum1"), "1");
}

TEST_F(WarList, WhoComesTooLateStaysBehindWhenTheRallySetsOut)
{
    // Each member brings 60 and 40 soldiers, which makes the 300 of three members. They arrive
    // after 400 seconds, but the rally leaves after 300.
    const std::string late =
        json(R"("soldiers": [{"armyId": "107000", "count": 60}, {"armyId": "107100", "count": 40}],
        "arrivalTime": ?)",
             in(400));
    AllianceWarDetailView* view = detail(war(R"("mySide": 1, "teamId": "t", "member": )" + people(3, late)));
    // Searches afresh at each call, because the rows change when the rally sets out.
    const auto shown = [&] { return findDownwards<AllianceTeamDetailCell>(view); };
    EXPECT_EQ(text(view, "m_txtNum1") + " " + text(view, "m_armyNum"), "3 Troops:300/5,000");
    touch(shown().at(1)->convertToWorldSpace({200, 90}));
    pass(100ms);
    // Only the background grows when the row opens; the row's own size stays at 122.
    EXPECT_EQ(shown().at(1)->getContentSize().height, 118.f + 4) << "the layout's";
    EXPECT_EQ(node(shown().at(1), "m_renderBg")->getContentSize().height, 278);
    picture("AllianceWarDetailView-open");
    // At the departure only the leader counts, with his 100 soldiers, although he has been given
    // the same arrival time as the others.
    wait(300s);
    pass(1s);
    EXPECT_EQ(text(view, "m_txtNum1") + " " + text(view, "m_armyNum"), "1 Troops:100/5,000");
    EXPECT_FALSE(shows(shown().at(1), "m_moveNode"));
    // Now the marchTime of in(600) is over as well, and the panel closes by itself.
    wait(300s);
    pass(1s);
    EXPECT_FALSE(top());
}

TEST_F(WarList, TheLeaderSendsAMemberHome)
{
    // The attacker in rally() is u0, so taking this uid makes the player the leader. It has to
    // happen before the panel is built.
    player().uid = "u0";
    AllianceWarDetailView* view = detail(rally(2));
    const auto shown = [&] { return findDownwards<AllianceTeamDetailCell>(view); };
    touch(shown().at(1)->convertToWorldSpace({200, 90}));
    pass(100ms);
    touch(findIn<Button>(node(shown().at(1), "m_soldierNode")));
    frame();
    ASSERT_THAT(server.sent("al.ref.return"), SizeIs(1));
    // The request must name the member's march m1 and the team t; the two are compared as one
    // text.
    EXPECT_EQ(server.sent("al.ref.return")[0]["uuid"] + server.sent("al.ref.return")[0]["teamId"], "m1t");
    // The row is emptied as soon as the request is sent, before any reply.
    EXPECT_FALSE(shows(shown().at(1), "m_moveNode"));
    // A touch on the place just freed gives a hint, since the leader cannot join his own rally.
    touch(shown().at(1)->convertToWorldSpace({200, 60}));
    EXPECT_EQ(readHint(), localText("115212"));
    server.replies("al.ref.return", "{}");
    pass(200ms);
    // A recall that succeeds has already been shown, so the list need not be asked for again.
    EXPECT_THAT(server.sent("alliance.team.ls"), IsEmpty());
}

TEST_F(WarList, AMemberWhoIsNotSentHomeIsListedAgain)
{
    player().uid = "u0";
    // An error from the server and a request that gets no answer must end in the same way.
    for (const bool isRefused : {true, false})
    {
        SCOPED_TRACE(isRefused ? "refused" : "lost");
        AllianceWarDetailView* view = detail(rally(2));
        // Finds the second row anew each time, as the list that comes back may have rebuilt it.
        const auto member = [&] { return findDownwards<AllianceTeamDetailCell>(view).at(1); };
        touch(member()->convertToWorldSpace({200, 90}));
        pass(100ms);
        touch(findIn<Button>(node(member(), "m_soldierNode")));
        if (isRefused)
            server.replies("al.ref.return", R"({"errorCode": "115286"})");
        else
            giveUp();
        pass(200ms);
        // The failure alone does not bring him back. The panel asks for the list, and only its
        // answer puts the member in his row again.
        EXPECT_FALSE(shows(member(), "m_moveNode"));
        server.replies("alliance.team.ls", json(R"({"list": [...]})", rally(2)));
        pass(200ms);
        EXPECT_TRUE(shows(member(), "m_moveNode"));
    }
}

TEST_F(WarList, AHurriedMarchThatNoRowHasChangesNothing)
{
    AllianceWarDetailView* view = detail(rally(1));
    // The rally has a single member, whose march is m0. The push names m1, so the panel has
    // nothing to change and must not ask for the list.
    server.pushes("push.alliance.march.spd", json(R"({"uuid": "m1", "et": ?})", in(60)));
    pass(200ms);
    EXPECT_THAT(server.sent("alliance.team.ls"), IsEmpty());
    EXPECT_EQ(text(view, "m_txtNum1"), "1");
}

TEST_F(WarList, PastBattlesComeByPagesAndEachPageOnce)
{
    // Each battle is itself a text of JSON: the outer json with a single ? quotes it as a string
    // within the list. Wins alternate, beginning with 0, a victory of the attacker.
    const auto page = [](int count)
    {
        std::string all;
        for (int i = 0; i < count; ++i)
            all += (i ? ", " : "") + json("?", json(R"({"time": 1000, "win": ?, "type": 1,
                "att": {"name": "Maximiliana von Hohenfels", "asn": "OAK", "aid": "a1"},
                "def": {"name": "Grumble"}})",
                                                    i % 2));
        return json(R"({"result": [...]})", all);
    };
    auto* view = openPanel<AllianceWarResultView>();
    server.replies("al.fight.bulletin", page(20));
    pass(500ms);
    picture("AllianceWarResultView-full");
    AllianceWarResultCell* first = findDownwards<AllianceWarResultCell>(view).at(0);
    // The long name is cut short with dots, and the short name of the alliance stands before it.
    EXPECT_EQ(text(first, "m_attTxt") + " " + text(first, "m_resultTxt1"), "(OAK)Maximiliana... Victory");
    EXPECT_TRUE(shows(first, "m_winNode"));

    auto* table = findIn<ListView>(view);
    // Moves the list to its end, where a pull asks for the next page.
    table->setContentOffset({0, 0});
    // The second pull comes while the answer to the first is still awaited. It must not send
    // another request, so there are two in all, the second for the entries from 20 to 40.
    for (int pull = 0; pull < 2; ++pull)
        drag({320, 300}, {320, 700}, 400ms);
    ASSERT_THAT(server.sent("al.fight.bulletin"), SizeIs(2));
    EXPECT_EQ(server.sent("al.fight.bulletin")[1]["start"] + " " + server.sent("al.fight.bulletin")[1]["end"],
              "20 40");
}

TEST_F(WarList, ABattlesColoursTellTheWinnerAfterAnAttackAndTheSidesAfterADefence)
{
    constexpr Color3B gold = {209, 180, 114};
    constexpr Color3B red = {216, 26, 26};
    const struct
    {
        const char* attacker;
        int winner; // 0 for the attacker
        const char* words;
        bool isWon;
        // The own alliance is a1. When it attacks, gold marks the winner's words: with winner 1
        // the left is red and the right gold. When a2 attacks, the left stays gold and the right
        // red whoever wins, while isWon is turned round: winner 1 is then a victory of the own
        // side.
        Color3B colours[2];
    } cases[] = {{"a1", 0, "Victory Defeat", true, {gold, red}},
                 {"a1", 1, "Defeat Victory", false, {red, gold}},
                 {"a2", 0, "Victory Defeat", false, {gold, red}},
                 {"a2", 1, "Defeat Victory", true, {gold, red}}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(std::string(each.attacker) + ' ' + each.words);
        AllianceFightInfo* battle = AllianceFightInfo::create();
        battle->parseInfo(json(R"({"time": 1000, "type": 1, "win": ?, "att": {"name": "Isa", "aid": ?},
            "def": {"name": "Grumble"}})",
                               each.winner, each.attacker));
        // The row is made without a list or a panel, since its labels depend on the battle alone.
        AllianceWarResultCell* row = AllianceWarResultCell::create(battle);
        EXPECT_EQ(text(row, "m_resultTxt1") + " " + text(row, "m_resultTxt2"), each.words);
        EXPECT_EQ(node(row, "m_winNode")->isVisible(), each.isWon);
        EXPECT_EQ(node<CCLabelQJ>(row, "m_resultTxt1")->getColor(), each.colours[0]);
        EXPECT_EQ(node<CCLabelQJ>(row, "m_resultTxt2")->getColor(), each.colours[1]);
    }
}
