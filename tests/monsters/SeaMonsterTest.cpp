/*
 * Checks the alliance's hunts for sea monsters in three layers: the controller's rules, the list
 * view and the port scene. SeaMonsters sends pushes and replies by hand and reads the controller's
 * fields, the hints and the requests; SeaMonsterPort adds the scene object with its ships.
 * SeaHunter plays the same course against the local server. In each of them a hunt runs from
 * joining through the attack to a reward that has to be collected, and the controller carries the
 * state between these steps.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/SeaMonsterCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/SeaMonsterController.h"
#include "engine/files/JsonItem.h"
#include "engine/input/Touch.h"
#include "engine/node/Layer.h"
#include "engine/node/Scene.h"
#include "kit/Ask.h"
#include "kit/BackKey.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "model/ToolInfo.h"
#include "scene/cropscene/SeaMonsterCCB.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/monsters/SeaMonsterView.h"

#include <gmock/gmock.h>
#include <set>

using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
SeaMonsterController* monsters()
{
    return SeaMonsterController::getInstance();
}

class SeaMonsters : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        // The controller is a single object for the whole program, so its state is dropped before
        // and after each test. Otherwise a hunt or reward of one test would show up in the next.
        SeaMonsterController::purgeData();
        PlayerInfo& player = GlobalData::shared()->playerInfo;
        player.uid = "me";
        player.allianceId = "a1";
        // With three hunts allowed, setting m_krakenCnt to 3 is how the tests use them up.
        monsters()->m_krakenMaxCnt = 3;
    }
    void TearDown() override
    {
        SeaMonsterController::purgeData();
        Game::TearDown();
    }

    /** A monster whose hunters are told by their letters; "me" is m. */
    static std::string monster(const std::string& uid, const std::string& hunters, int kind = 700103,
                               int level = 1, int state = 0, int seconds = 600)
    {
        // "xm" gives two hunters: uid "x" named "Sailor x" and uid "me" named "Sailor m". An empty
        // text gives a monster that nobody hunts yet. The time to flee is counted from the
        // server's present time, so negative seconds make one whose time is over.
        std::string users;
        for (const char hunter : hunters)
            users += (users.empty() ? "" : ",") + json(R"({"uid": ?, "name": ?})",
                                                       hunter == 'm' ? "me" : std::string(1, hunter),
                                                       std::string("Sailor ") + hunter);
        return json(R"({"uid": ?, "tempid": ?, "level": ?, "state": ?, "fleetime": ?, "userArr": [...]})",
                    uid, kind, level, state, serverTime() + seconds, users);
    }
    // Sends the complete list, as the push does. A monster that is missing from it counts as gone,
    // which is how the tests end a hunt.
    void list(const std::vector<std::string>& all)
    {
        std::string joined;
        for (const std::string& one : all)
            joined += (joined.empty() ? "" : ",") + one;
        push("push.AllianceKraken.info", json(R"({"list": [...]})", joined));
    }
    // Joins the uids in the controller's order, so with uids of one letter "cab" means c, then a,
    // then b.
    static std::string order()
    {
        std::string uids;
        for (const SeaMonsterInfo& each : monsters()->m_seaMonsterList)
            uids += each.uid;
        return uids;
    }
    // The reward comes with one of three hunts used and, through nextIn, the wait until the next
    // hunt may begin; 0 means no wait.
    void reward(int id, int nextIn = 0)
    {
        push("push.kraken.reward",
             json(R"({"rewardid": ?, "quality": 3, "krakenCnt": 1, "krakenMaxCnt": 3, "nexttime": ?})", id,
                  serverTime() + nextIn));
    }
};

TEST_F(SeaMonsters, StandInTheOrderInWhichTheyAreWorthJoining)
{
    // First case: c goes before a by its higher level, while b comes last despite level 9, as five
    // hunters leave no place. Second: the own hunt c leads, then b with two hunters before a with
    // one. Third: two own hunts count as equals and stay in the order sent, then c, which still
    // has room, before the full d and e. Fourth: both times are over, so a is dropped, but b is
    // already being attacked and stays.
    const struct
    {
        std::vector<std::string> all;
        const char* order;
    } cases[] = {
        {{monster("a", "xyz", 700103, 2), monster("b", "vwxyz", 700103, 9), monster("c", "xyz", 700103, 4)},
         "cab"},
        {{monster("a", "x"), monster("b", "xy"), monster("c", "xm")}, "cba"},
        {{monster("a", "xm"), monster("b", "ym"), monster("c", "xyz"), monster("d", "xyzvw"),
          monster("e", "vwxyz")},
         "abcde"},
        {{monster("a", "", 700103, 1, 0, -1), monster("b", "", 700103, 1, 1, -1)}, "b"},
    };
    for (const auto& [all, expected] : cases)
    {
        list(all);
        EXPECT_EQ(order(), expected);
    }
}

TEST_F(SeaMonsters, ListsTellWhatHasHappenedToTheOwnHunt)
{
    // The lists form one story and each is judged against the one before, so their order matters.
    // Joining a is told first; the next list names x, who was there already, together with y, and
    // the one after names just z. When a vanishes before its attack, that is told as well. Monster
    // b is joined and attacked at once, which gives two hints, and its end passes in silence
    // because an attacked monster is expected to leave.
    const struct
    {
        std::vector<std::string> all;
        std::string told;
    } cases[] = {
        {{monster("a", "x")}, ""},
        {{monster("a", "xm")}, localText("7100265")},
        {{monster("a", "xmy")},
         localText("7100267", {"Sailor x"}) + "\n" + localText("7100267", {"Sailor y"})},
        {{monster("a", "xmyz")}, localText("7100267", {"Sailor z"})},
        {{}, localText("7100269")},
        {{monster("b", "m", 700101, 1, 1)}, localText("7100265") + "\n" + localText("7100266")},
        {{}, ""},
    };
    for (const auto& [all, told] : cases)
    {
        list(all);
        EXPECT_EQ(takeHints(), told);
    }
    EXPECT_EQ(monsters()->m_curUuid, "");
}

TEST_F(SeaMonsters, ARewardWaitsUntilItIsCollectedAndARefusalLeavesIt)
{
    list({monster("a", "m", 700101, 1, 1)});
    // The hit points belong to another hunt and must not touch the own one, which still has its
    // full 12000.
    push("push.hp.sync", R"({"uuid": "other", "curhp": 1})");
    EXPECT_EQ(monsters()->m_curHp, 12000);
    push("push.hp.sync", R"({"uuid": "a", "curhp": 700})");
    EXPECT_EQ(monsters()->m_curHp, 700);
    reward(7);
    // The same reward pushed twice must give one hint, not two.
    reward(7);
    EXPECT_EQ(takeHints(), localText("7100268"));

    (new SeaMonsterRewardCommand)->sendAndRelease();
    // A refusal keeps the reward's id, so the player can try again; the next answer with id 0 is
    // what clears both the reward and the hunt.
    reply("al.kraken.reward", R"({"errorCode": "104928"})");
    EXPECT_EQ(monsters()->m_rewardId, 7);
    (new SeaMonsterRewardCommand)->sendAndRelease();
    // The gold is set to the total of 530, not raised by the value of 30.
    reply("al.kraken.reward", R"({"rewardid": 0, "reward": [{"type": 5, "value": 30, "total": 530}]})");
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 530);
    EXPECT_EQ(monsters()->m_rewardId, 0);
    EXPECT_EQ(monsters()->m_curUuid, "");
}

TEST_F(SeaMonsters, AnInvitationIsFollowedOrRefusedWithItsReason)
{
    list({monster("a", "m"), monster("b", "")});
    // Clears the hint about joining a, so that the next one read belongs to the invitation.
    takeHints();
    // He is already hunting a, so the invitation is turned down without asking the server.
    monsters()->resolveSeaMonsterInviteAndroid("a");
    EXPECT_EQ(takeHints(), localText("7100289"));
    monsters()->resolveSeaMonsterInviteAndroid("b");
    reply("al.kraken.apply", R"({"errorCode": "104928"})");
    EXPECT_EQ(takeHints(), localText("7100273"));
    // All three hunts are used up. This too is settled without the server, so the count of
    // requests stays at the one made for b.
    monsters()->m_krakenCnt = 3;
    monsters()->resolveSeaMonsterInviteAndroid("b");
    EXPECT_EQ(takeHints(), localText("7100232"));
    EXPECT_THAT(server.sent("al.kraken.apply"), SizeIs(1));
}

// The list

TEST_F(SeaMonsters, TheListShowsTheOthersBelowTheOneInThePort)
{
    auto* view = openPanel<SeaMonsterView>();
    EXPECT_THAT(server.sent("al.kraken.open.panel"), SizeIs(1));
    // The own hunt a goes into the panel at the top. Below it c comes first, having four hunters,
    // and b with none follows.
    list({monster("a", "xm", 700102), monster("b", "", 700101), monster("c", "xyzv", 700103)});
    takeHints();
    pass(500ms);
    picture("SeaMonsterView-full");
    Node* panel = node(view, "m_showCurNode");
    EXPECT_THAT(shownTexts(panel), HasSubstr(localText("7100295")));
    EXPECT_THAT(shownTexts(panel), HasSubstr(localText("7100234")));
    std::vector<SeaMonsterCell*> rows = findDownwards<SeaMonsterCell>(node(view, "m_listNode"));
    // Hidden cells would be counted as rows otherwise.
    std::erase_if(rows, [](Node* row) { return !row->isVisible(); });
    ASSERT_THAT(rows, SizeIs(2));
    EXPECT_THAT(shownTexts(rows[0]), HasSubstr(localText("7100303")));

    touch(node(rows[0], "m_rewardNode2"));
    EXPECT_EQ(shownTexts(node(view, "m_nameNode")), localText("20051101") + ": " + localText("20051102"));
    picture("SeaMonsterView-tip");
    pass(3s);
    EXPECT_FALSE(node(view, "m_nameNode")->isVisible());

    // Each case has one reason alone to refuse: all hunts used, an attack under way, or 50 seconds
    // still to wait.
    const struct
    {
        int used, state, nextIn;
        const char* refusal;
    } cases[] = {{3, 0, 0, "7100232"}, {0, 1, 0, "7100228"}, {0, 0, 50, "7100229"}};
    // All three fields are set anew in every round, so no reason lingers from the round before.
    for (const auto& [used, state, nextIn, refusal] : cases)
    {
        monsters()->m_krakenCnt = used;
        monsters()->m_curState = state;
        monsters()->m_nextTime = serverTime() + nextIn;
        tap(rows[0], "m_btnControl", 500ms);
        EXPECT_EQ(takeHints(), localText(refusal));
    }
    // The last case has left the count and the state at 0, so the wait is the one obstacle to
    // remove.
    monsters()->m_nextTime = 0;
    tap(rows[0], "m_btnControl", 500ms);
    ASSERT_THAT(server.sent("al.kraken.apply"), SizeIs(1));
    // The first row is c. Being in the hunt for a does not stop him from changing to it, and the
    // panel closes once the request is sent.
    EXPECT_EQ(server.sent("al.kraken.apply")[0]["uuid"], "c");
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}

TEST_F(SeaMonsters, AMonsterWhoseTimeIsOverLeavesTheList)
{
    auto* view = openPanel<SeaMonsterView>();
    EXPECT_FALSE(node(view, "m_waitLabel")->isVisible()) << "nobody knows yet whether there are none";
    // a leads the list by its level and has 5 seconds left. After 6 it must go by itself, without
    // a new push, and b must move up to index 0.
    list({monster("a", "", 700101, 5, 0, 5), monster("b", "", 700101, 1, 0, 600)});
    pass(6s);
    EXPECT_EQ(order(), "b");
    EXPECT_EQ(monsters()->m_showIndex, 0);
    list({monster("c", "", 700101, 5, 0, 2)});
    pass(3s);
    // With no monster left the index becomes -1, the panel hides, and the label for an empty list
    // appears. That label had to stay hidden until a first list had come.
    EXPECT_EQ(monsters()->m_showIndex, -1);
    EXPECT_TRUE(node(view, "m_waitLabel")->isVisible());
    EXPECT_FALSE(node(view, "m_showCurNode")->isVisible());
    touch(node(node(view, "m_showCurNode"), "m_rewardNode1"));
    EXPECT_FALSE(node(view, "m_nameNode")->isVisible()) << "what is hidden has no tips";
}

// In the port

class SeaMonsterPort : public SeaMonsters
{
protected:
    // Builds the port without the city around it: a plain sea behind it, and the scene object
    // itself placed and scaled to fit the screen. The short pause lets it set itself up before the
    // first touch.
    void SetUp() override
    {
        SeaMonsters::SetUp();
        Layer* sea = LayerColor::create({40, 90, 120, 255});
        scene()->addChild(sea, -10);
        m_port = SeaMonsterCCB::create();
        m_port->setPosition(320, 560);
        m_port->setScale(0.8f);
        scene()->addChild(m_port);
        pass(200ms);
    }
    // Hands the touch to the port's own handlers instead of sending it through the screen. The end
    // follows only if the beginning was accepted, as a node that declines a touch doesn't hear of
    // its end. The touch lives on the stack and is good for this one call.
    void tapPort(const std::string& area)
    {
        Touch finger(0, middleOf(node(m_port, area)));
        if (m_port->ccTouchBegan(&finger))
            m_port->ccTouchEnded(&finger);
        pass(500ms);
    }

    SeaMonsterCCB* m_port = nullptr;
};

TEST_F(SeaMonsterPort, AMonsterIsJoinedFoughtAndGivesItsReward)
{
    list({monster("a", "xy", 700102)});
    pass(1s);
    picture("SeaMonster-open");
    // The places count from 0: x and y have 0 and 1, so 3 is the last of four and a place 4
    // doesn't exist for this monster.
    tapPort("m_touchChuan1"); // taken
    tapPort("m_touchChuan4"); // the monster takes four
    EXPECT_THAT(server.sent("al.kraken.apply"), IsEmpty());
    tapPort("m_touchChuan3");
    ASSERT_THAT(server.sent("al.kraken.apply"), SizeIs(1));
    reply("al.kraken.apply", R"({"uuid": "a"})");

    // The crew is complete and the state turns to 1, so the fight begins with the full 20000 hit
    // points.
    list({monster("a", "xymz", 700102, 1, 1)});
    pass(1s);
    EXPECT_TRUE(shows(m_port, "m_barNode"));
    EXPECT_EQ(text(m_port, "m_xueLabel"), "20000");
    // No hit points are pushed here, so the fall is worked out in the game from the time that
    // passes.
    pass(7s);
    EXPECT_LT(monsters()->m_curHp, 20000);
    EXPECT_LT(node(m_port, "m_barSp")->getContentSize().width,
              node(m_port, "m_barBg")->getContentSize().width);
    picture("SeaMonster-fight");
    takeHints();
    tapPort("m_touchNode");
    EXPECT_EQ(takeHints(), localText("7100233"));

    reward(7, 60);
    pass(1s);
    EXPECT_FALSE(shows(m_port, "m_rewardBox")) << "the volley lands first";
    // Monster a has left the list, yet its reward must still appear once the last shots have
    // landed.
    list({monster("b", "x", 700102)});
    pass(9s);
    EXPECT_TRUE(shows(m_port, "m_rewardBox"));
    picture("SeaMonster-reward");
    // While a reward waits, the same tap that gave a hint during the fight collects it.
    tapPort("m_touchNode");
    ASSERT_THAT(server.sent("al.kraken.reward"), SizeIs(1));
    reply("al.kraken.reward", R"({"rewardid": 0})");
    EXPECT_TRUE(shows(m_port, "m_cdTimeNode"));
    EXPECT_FALSE(shows(m_port, "m_rewardBox"));
    picture("SeaMonster-cooldown");
    // A place in b's crew is free, but during the wait the ships are hidden and must not take
    // touches. The one request counted is the earlier one for a.
    list({monster("b", "x", 700102)});
    tapPort("m_touchChuan2");
    EXPECT_THAT(server.sent("al.kraken.apply"), SizeIs(1)) << "no ships are to be seen now";
    // The reward came with a wait of 60 seconds, some of which has already gone by, so this surely
    // ends it.
    pass(60s);
    EXPECT_FALSE(shows(m_port, "m_cdTimeNode"));
    EXPECT_TRUE(shows(m_port, "m_touchNode"));
}

TEST_F(SeaMonsterPort, WhoIsRefusedAPlaceInAHuntIsTold)
{
    // Joins once from the ships in the port and once from the panel of the list; the refusal must
    // reach the player in both cases.
    for (const bool isFromList : {false, true})
    {
        Node* panel = isFromList ? node(openPanel<SeaMonsterView>(), "m_showCurNode") : nullptr;
        list({monster("a", "xy", 700102)});
        pass(1s);
        panel ? tap(panel, "m_btnControl") : tapPort("m_touchChuan3");
        // Drops what the tap itself may have said, so that the hint read next comes from the
        // refused request.
        takeHints();
        reply("al.kraken.apply", R"({"errorCode": "104928"})");
        EXPECT_EQ(takeHints(), localText("7100273")) << isFromList;
    }
}

TEST_F(SeaMonsterPort, ATapOnTheMonsterOffersWhatCanBeDone)
{
    // With no monster in the port, the tap opens the list.
    tapPort("m_touchNode");
    EXPECT_TRUE(top<SeaMonsterView>());
    closeAll();

    list({monster("a", "m", 700101)});
    tapPort("m_touchNode");
    picture("SeaMonster-call");
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    pressBackKey(); // no call, though it's a No elsewhere
    EXPECT_FALSE(top());
    EXPECT_THAT(server.sent("al.msg"), IsEmpty());
    tapPort("m_touchNode");
    // Here the cancel button sends the call to the alliance, with the monster's uid as its
    // message. That is why the back key must close the dialog without counting as this button.
    press(top(), "keyPressedBtnCancel");
    ASSERT_THAT(server.sent("al.msg"), SizeIs(1));
    EXPECT_EQ(server.sent("al.msg")[0]["msg"], "a");
    takeHints();

    monsters()->m_krakenCnt = 3;
    // The field was set past the controller's own ways, so the port has to be told of the change.
    post(SeaMonsterController::change);
    tapPort("m_touchNode");
    EXPECT_EQ(takeHints(), localText("7100232"));

    GlobalData::shared()->playerInfo.allianceId.clear();
    // Leaving the alliance ends the own hunt as soon as the list is refreshed, and a tap then
    // explains that one is needed.
    post(SeaMonsterController::refreshList);
    EXPECT_EQ(monsters()->m_curUuid, "");
    tapPort("m_touchNode");
    picture("SeaMonster-no-alliance");
    EXPECT_THAT(takeDialog(), testing::Contains(localText("7100230")));
}

// With the local server

class SeaHunter : public Player
{
};

TEST_F(SeaHunter, AnInvitationThatIsLostClosesNothing)
{
    auto* opened = open<TipsView>("A letter", 0);
    // The invitation was accepted with no list open. When its answer is lost, the popup on top is
    // one that has nothing to do with it and must stay.
    server.holds("al.kraken.apply");
    monsters()->resolveSeaMonsterInviteAndroid("monster-1");
    frame();
    giveUp();
    EXPECT_EQ(top(), opened);
}

TEST_F(SeaHunter, WhoChangesTheFleetHuntsOneMonsterAndGetsWhatItsPanelPromises)
{
    auto* view = openPanel<SeaMonsterView>();
    await([] { return monsters()->m_seaMonsterList.size() == 3; });
    tap(node(view, "m_showCurNode"), "m_btnControl");
    await([] { return !monsters()->m_curUuid.empty(); });
    const std::string left = monsters()->m_curUuid;
    // The hunt joined first must be of another kind than this one, or the wait below for a
    // different uid would not end. The iterator is used before the game runs on, since a new list
    // may replace the one it points into.
    const auto kraken = std::ranges::find(monsters()->m_seaMonsterList, 700101, &SeaMonsterInfo::tempId);
    ASSERT_NE(kraken, monsters()->m_seaMonsterList.end());
    (new SeaMonsterApplyCommand(std::string(kraken->uid)))->sendAndRelease();
    await([&left] { return monsters()->m_curUuid != left; });

    // After a minute the attack has begun, but there is no reward yet; it takes the minutes that
    // follow to bring it.
    wait(60s);
    await([] { return monsters()->m_curState == SeaMonsterController::attacked; });
    EXPECT_EQ(monsters()->m_rewardId, 0) << "the fleet needs its time";
    wait(5min);
    await([] { return monsters()->m_rewardId != 0; });
    // He joined two fleets but fought in one hunt, and just that one is counted.
    EXPECT_EQ(monsters()->m_krakenCnt, 1);

    const auto count = [](int item) { return toolOf(item).getCNT(); };
    const int speedUps = count(200202);
    const int wood = count(200302);
    (new SeaMonsterRewardCommand)->sendAndRelease();
    await([] { return monsters()->m_rewardId == 0; });
    EXPECT_EQ(count(200202), speedUps + 2);
    EXPECT_EQ(count(200302), wood + 1);
}

TEST_F(SeaHunter, EachSailorOfACrewHasANameOfHisOwnInASmallAllianceToo)
{
    // He leaves the old alliance and founds a new one, so he is its one member and the server must
    // find the rest of the crew elsewhere.
    Server::changesPlayer(R"({"user": {"name": "Tobren"}})");
    askServer("al.leave.v2");
    ASSERT_THAT(askServer("al.create", R"({"name": "Ravens"})"), testing::Not(HasSubstr("errorCode")));
    const auto askForList = [] { return JsonItem::parse(askServer("al.kraken.open.panel")); };
    const auto largest = [](const JsonRoot& answer)
    { return JsonItem::getItem(JsonItem::getItem(JsonItem::getItem(answer, "reply"), "list"), 2); };
    // The item points into the parsed answer. That answer is a temporary here, so the uid is
    // copied out in the same statement.
    const std::string uid = JsonItem::getText(largest(askForList()), "uid");
    askServer("al.kraken.apply", json(R"({"uuid": ?})", uid));

    // Kept in a variable, because the crew below points into it and is read until the end of the
    // test.
    const JsonRoot joined = askForList();
    const JsonItem* crew = JsonItem::getItem(largest(joined), "userArr");
    // Three are expected, the player among them. The set refuses a name it already has, so second
    // is false at the first repeated one.
    ASSERT_EQ(JsonItem::getSize(crew), 3);
    std::set<std::string> names;
    for (int i = 0; i < JsonItem::getSize(crew); ++i)
        EXPECT_TRUE(names.insert(JsonItem::getText(JsonItem::getItem(crew, i), "name")).second);
}
} // namespace
