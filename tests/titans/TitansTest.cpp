/*
 * Tests the titan fight from the panel down to the requests it sends. The client counts blows at
 * once and tells the server later, so replies are often older than what the player sees; many
 * tests check that such a reply neither undoes a blow nor counts it twice. Tests on Titans script
 * the replies themselves: openWith() opens the panel with a given state, strike() taps the titan
 * and reply() answers a request. Tests on TitansOfTheLocalServer let a local server answer, which
 * also checks that its sums agree with the client's. The model is one shared object, read by both
 * kinds of test.
 */
#include "Ext/Everyday.h"
#include "Net/NetController.h"
#include "Net/command/LogoutCommand.h"
#include "Net/command/TitanEnergyCommands.h"
#include "Net/command/TitansCommands.h"
#include "controller/FriendsController.h"
#include "controller/GuideController.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/node/Scene.h"
#include "kit/Ask.h"
#include "kit/OnTablet.h"
#include "model/GlobalData.h"
#include "scene/cropscene/SpeBuild.h"
#include "tests/events/OpenCity.h"
#include "tests/facebook/Social.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/facebook/FBFriendListPopupView.h"
#include "view/popup/items/ItemStatusView.h"
#include "view/titans/QBTiansPopupViewCell.h"
#include "view/titans/QBTitansAwardUI.h"
#include "view/titans/QBTitansFriendRankUI.h"
#include "view/titans/QBTitansModel.h"
#include "view/titans/QBTitansMosterUI.h"
#include "view/titans/QBTitansPopupView.h"
#include "view/titans/QBTitansTipView.h"
#include "view/utils/ui/QBAnimationSprite.h"

using testing::ElementsAre;

namespace
{
QBTitansModel* model()
{
    return QBTitansModel::shared();
}

// Gives the "kt" member without the braces around it, so that further members can be appended. A
// full reply has to be wrapped in "{" and "}" by the caller, while openWith() does so itself. A
// blood of -1 stands for an unhurt titan: level 1 then has 300.
std::string titan(int level, int blood, int energy, const std::string& more = "")
{
    return json(R"("kt": {"current": ?, "remainBlood": ?, "energy": ?, "remainGold": 5000, ...})", level,
                blood, energy, more);
}

constexpr const char* begun = R"("isBegin": true)";

// The text starts with a comma because it is appended to titan(). The helpers differ just in their
// level, which runs from 1 to count.
std::string helpers(int count)
{
    std::string list;
    for (int i = 0; i < count; ++i)
        list += (i ? "," : "") +
                json(R"({"name": "Isa", "pic": "g045", "mainBuildingLevel": ?, "intimacy": 11})", i + 1);
    return json(R"(, "ktf": [...], "ktfNums": ?)", list, count);
}

/** The panel is open; the test plays the server. */
class Titans : public Social
{
protected:
    // Marks the tip of the day as shown now, so that it doesn't lie over the panel and catch the
    // taps. Tests about the tip remove the key again before opening.
    void SetUp() override
    {
        Social::SetUp();
        GlobalData::shared()->titansOn = true;
        UserDefaults::shared()->setText(QBTitansTipView::shownKey, std::to_string(serverTime()));
    }
    // The request goes out before the panel opens and is answered after it, so the panel first
    // stands without data. An attack of 100 makes the sums easy: a titan of 300 falls at the third
    // blow.
    void openWith(const std::string& state)
    {
        (new QBTitansOpenCommand)->sendAndRelease();
        panel = openPanel<QBTitansPopupView>();
        reply("killTitan.open", json(R"({..., "atk": 100})", state));
        pass(500ms);
    }
    // Taps a fixed point that lies on the titan in the normal window. A tap is not always a blow:
    // energy, the titan's blood and the rate of tapping all limit it.
    void strike(int times = 1)
    {
        for (; times > 0; --times)
            touch({320, 750});
    }
    // Counts since the start of the test, so later checks compare with an earlier count or expect
    // the running total.
    size_t sent(const char* key) { return server.sent(key).size(); }
    bool canStart() { return node(panel, "m_btnStart")->isVisible(); }

    QBTitansPopupView* panel = nullptr;
};

using TitansOnTablet = OnTablet<Titans>;

// The requests of these tests are answered by the local server, so none of them scripts a reply.
class TitansOfTheLocalServer : public OpenCity
{
};
} // namespace

TEST_F(TitansOfTheLocalServer, TheFirstVisitLeadsFromThePrizeOverAFallenTitanToItsGold)
{
    Server::changesPlayer(R"({"user": {"level": 7}})"); // on which his strength depends
    GlobalData::shared()->playerInfo.level = 7;
    touchSpecial(SpeBuild::titans);
    auto* panel = top<QBTitansPopupView>();
    ASSERT_TRUE(panel);
    pass(1s);
    picture("QBTitansPopupView");
    // Kept before the fight, since the prize is checked as a difference of 20.
    const int gold = GlobalData::shared()->playerInfo.gold;
    tap(panel, "m_pNodeTutorial1");
    tap(panel, "m_btnStart");
    EXPECT_TRUE(model()->getIsSartStatus());
    // The first tap lasts long enough for the helpers to strike too, so the loss expected is the
    // player's attack plus that of each helper.
    int shares = model()->getPlayerVO()->getAttack();
    for (const QBTitansFriendVO& helper : model()->getFriends())
        shares += helper.getAttack();
    tap(panel, "m_pNMonsterTu");
    EXPECT_EQ(model()->getMosterVO()->hp, 300 - shares) << "what the panel shows of each";
    // A short tap, so that the picture catches the blow while it is still moving.
    tap(panel, "m_pNMonsterTu", 100ms);
    picture("QBTitansPopupView-blow");
    tap(panel, "m_pNMonsterTu");
    EXPECT_EQ(model()->getCurrentLv(), 2);
    picture("QBTitansPopupView-fallen");
    pass(1s);
    tap(panel, "m_touchBox");
    auto* bag = top<QBTitansAwardUI>();
    ASSERT_TRUE(bag);
    pass(1s);
    picture("QBTitansAwardUI-guided");
    tap(bag, "m_pBtnOK");
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, gold + 20);
    EXPECT_FALSE(GuideController::share()->isInTutorial());
    EXPECT_EQ(top<QBTitansPopupView>(), panel);
    EXPECT_EQ(model()->getAwardMoney(), 0);
    // Logging in again reads the gold back from the server, which shows that the prize was stored
    // there and not just added on the client.
    logInAgain();
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, gold + 20);
}

TEST_F(TitansOfTheLocalServer, ATapThatClosesADialogStaysOffTheCityBelow)
{
    (new QBTitansOpenCommand)->sendAndRelease();
    (new QBTitansStartCommand(0, 0))->sendAndRelease();
    pass(1s);
    // The fixture of this test doesn't mark the tip as shown, but an earlier run may have; without
    // the tip there would be no dialog to close.
    UserDefaults::shared()->remove(QBTitansTipView::shownKey);
    touchSpecial(SpeBuild::titans);
    // Searched for in the scene, because the tip lies on top and top() would return that instead.
    auto* panel = findIn<QBTitansPopupView>(scene());
    ASSERT_TRUE(panel);
    ASSERT_TRUE(top<QBTitansTipView>());
    const size_t opened = server.sent("killTitan.open").size();
    const SpeBuild* cave = city()->getSpeBuildById(SpeBuild::titans);
    // Touches the middle of the cave through the tip. The tap may close the tip but must not also
    // reach the building, which would send killTitan.open once more.
    touch(cave->convertToWorldSpace(
        {static_cast<float>(cave->m_width) / 2, static_cast<float>(cave->m_height) / 2}));
    pass(2s);
    EXPECT_EQ(top(), panel);
    EXPECT_EQ(server.sent("killTitan.open").size(), opened) << "the cave was entered again";
}

TEST_F(TitansOfTheLocalServer, HelpersAreThePlayersFriendsAndFiveStrikeOnTheirOwn)
{
    askServer("contact.apply", R"({"friendUid": "1000044"})");
    (new QBTitansOpenCommand)->sendAndRelease();
    pass(1s);
    EXPECT_EQ(model()->getFriends().size(), 3u) << "who hasn't said yes helps nobody";

    askServer("contact.accept", R"({"friendUid": "1000063"})");
    wait(31s);
    touchSpecial(SpeBuild::titans);
    ASSERT_TRUE(top<QBTitansPopupView>());
    pass(1s);
    // The friends are counted after the panel has been opened again, since the list comes with the
    // reply to that request.
    EXPECT_EQ(model()->getFriends().size(), 5u);
    (new QBTitansStartCommand(0, 0))->sendAndRelease();
    pass(4s);
    EXPECT_GT(model()->getCurrentLv(), 1) << "the first titan falls without a tap";

    // Ending one friendship takes one helper away at the next opening, from five to four.
    askServer("contact.delete", R"({"friendUid": "1000002"})");
    (new QBTitansOpenCommand)->sendAndRelease();
    pass(1s);
    EXPECT_EQ(model()->getFriends().size(), 4u) << "a friendship that has ended helps no more";
}

TEST_F(TitansOfTheLocalServer, FriendsGiveEnergyThatStaysAndGetSomeOnceADay)
{
    (new QBTitansOpenCommand)->sendAndRelease();
    (new QBTitansStartCommand(0, 0))->sendAndRelease();
    pass(1s);
    const int energy = model()->getPlayerVO()->energy;
    // The list of gifts is made up of two answers, the energy waiting and the friends, so both are
    // asked for each time.
    const auto openGifts = []
    {
        (new KillTitanGetEnergyListCommand)->sendAndRelease();
        FriendsController::getInstance()->startGetFriendsData();
    };
    openGifts();
    auto* gifts = open<FBFriendListPopupView>(FBFriendListPopupView::energy);
    pass(1s);
    EXPECT_EQ(findAll<FBFriendListCell>(gifts).size(), 4u) << "two gifts, and two friends";
    tap(gifts, "m_getAllBtn");
    EXPECT_EQ(model()->getPlayerVO()->energy, energy + 10);
    (new QBTitansAttackCommand(0, 0))->sendAndRelease();
    pass(1s);
    EXPECT_EQ(model()->getPlayerVO()->energy, energy + 10);

    tap(gifts, "m_sendAllBtn");
    // The lists are fetched anew, so the disabled buttons reflect what the server remembers of the
    // gifts just sent.
    openGifts();
    pass(1s);
    for (FBFriendListCell* friendly : findAll<FBFriendListCell>(gifts))
        EXPECT_FALSE(isEnabled(friendly, "m_btn"));
}

TEST_F(Titans, ALostOrRefusedEndOfATitanDoesNotEndTheFight)
{
    openWith(titan(2, 100, 50, begun));
    // The titan has 100 left and falls at the first blow. The other two taps must not send the
    // level-up again.
    strike(3);
    EXPECT_EQ(sent("killTitan.levelup"), 1u) << "a fallen titan is struck no more";
    EXPECT_EQ(server.sent("killTitan.levelup").back()["blood"], "0");
    // The level-up stays unanswered. The client then asks with killTitan.open which titan stands,
    // but goes on ticking.
    giveUp();
    const size_t reports = sent("killTitan.attack");
    EXPECT_EQ(sent("killTitan.open"), 2u);
    // Reports go out on every eleventh second, so twelve seconds are sure to contain one.
    pass(12s);
    ASSERT_GT(sent("killTitan.attack"), reports) << "the tick goes on";
    // As many answers are given as reports were sent, so that none is left open. The titan comes
    // back with 40, which a single blow fells.
    for (size_t i = 0; i < sent("killTitan.attack"); ++i)
        server.replies("killTitan.attack", "{" + titan(2, 40, 48, begun) + "}");
    pass(1s);
    strike();
    EXPECT_EQ(sent("killTitan.levelup"), 2u) << "the server's titan stands again";
    reply("killTitan.levelup", "{" + titan(3, 600, 46, begun) + "}");
    EXPECT_EQ(text(panel, "m_pLblLvNum") + " " + text(panel, "m_pLblHp"), "LV:3 600/600");

    pass(1s);
    // Six blows of 100 fell the third titan, whose end is then refused instead of lost.
    strike(6);
    ASSERT_EQ(sent("killTitan.levelup"), 3u);
    const size_t lastReports = sent("killTitan.attack");
    reply("killTitan.levelup", R"({"errorCode": "E100000"})");
    pass(12s);
    EXPECT_GT(sent("killTitan.attack"), lastReports);
    EXPECT_EQ(sent("killTitan.open"), 3u) << "the server says which titan stands";
}

// The client has the titan at 0 while the server has heard of no blow and still says -1. The reply
// has to raise it to its full 300, or it could never be felled again.
TEST_F(Titans, ATitanWhoseEndGotLostBeforeAnyReportStandsAgain)
{
    openWith(titan(1, -1, 50, begun));
    strike(3);
    EXPECT_EQ(model()->getMosterVO()->hp, 0);
    giveUp();
    pass(12s);
    reply("killTitan.attack", "{" + titan(1, -1, 44, begun) + "}");
    EXPECT_EQ(model()->getMosterVO()->hp, 300);
}

TEST_F(Titans, BlowsThatAreStruckWhileAReportIsUnderWayStillCount)
{
    openWith(titan(1, 300, 50, begun));
    // Nobody has struck yet, so this report carries the full 300. It stays open while the next two
    // blows fall.
    pass(12s);
    ASSERT_EQ(server.sent("killTitan.attack").back()["blood"], "300");
    strike(2);
    const int energy = model()->getPlayerVO()->energy;
    EXPECT_LT(energy, 50);
    // The reply repeats the state from before the blows. The client takes them off again, 300 - 2
    // * 100 = 100, and the energy spent on them stays spent.
    reply("killTitan.attack", "{" + titan(1, 300, 50, begun) + "}");
    EXPECT_EQ(model()->getMosterVO()->hp, 100);
    EXPECT_EQ(model()->getPlayerVO()->energy, energy);

    pass(11s);
    // This blow fells the titan. The reply that follows still speaks of 100, and must not make it
    // stand again for a second level-up.
    strike();
    reply("killTitan.attack", "{" + titan(1, 100, energy, begun) + "}");
    pass(1s);
    strike();
    EXPECT_EQ(sent("killTitan.levelup"), 1u) << "it has fallen already";
}

// Strikes once before and once after the gold is asked for, with a report under way or not, so two
// replies of different age can arrive. In each case 300 - 2 * 100 = 100 must remain, whatever the
// reply says or leaves out.
TEST_F(Titans, ABlowCountsOnceWhateverTheRepliesTell)
{
    const struct
    {
        bool isReported;
        // The energy of 58 is the 50 at the start plus the 8 that are pushed below, without the
        // cost of the blows.
        std::string told; // with what a friend gives meanwhile
    } cases[] = {{true, titan(1, 300, 58, begun)},
                 {true, titan(1, -1, 58, begun)},
                 {true, ""},
                 {false, titan(1, 300, 58, begun)}};
    for (const auto& each : cases)
    {
        openWith(titan(1, 300, 50, R"("isBegin": true, "awardMoney": 20)"));
        if (each.isReported)
            pass(11s);
        const size_t reports = sent("killTitan.attack");
        strike();
        tap(panel, "m_pImgBag");
        tap(top<QBTitansAwardUI>(), "m_pBtnOK", 500ms);
        EXPECT_EQ(sent("killTitan.attack"), reports) << "the gold is asked for, and nothing else";
        push("push.sync.killTitan.energy", R"({"energy": 8})");
        strike();
        // Taken after the push and both blows; from here on no reply may change it.
        const int energy = model()->getPlayerVO()->energy;
        for (const char* key : {"killTitan.attack", "killTitan.award"})
        {
            // In the last case no report is under way, so there is just the request for the gold
            // to answer.
            if (each.isReported || key != std::string("killTitan.attack"))
                reply(key, "{" + each.told + "}");
            EXPECT_EQ(model()->getMosterVO()->hp, 100) << key << each.told;
            EXPECT_EQ(model()->getPlayerVO()->energy, energy) << key << each.told;
        }
        press(panel, "onCloseBtnClick");
        pass(500ms);
    }
}

// The gold is asked for while the first titan's end is unanswered, and its reply comes after a
// blow on the second. That blow must stay counted, 450 - 100 = 350, while the blow on the first
// titan must not be taken from the second.
TEST_F(Titans, GoldThatIsAskedForBetweenTwoTitansGivesBackNoBlowOnTheSecond)
{
    openWith(titan(1, 100, 50, R"("isBegin": true, "awardMoney": 20)"));
    strike();
    tap(panel, "m_pImgBag");
    tap(top<QBTitansAwardUI>(), "m_pBtnOK", 500ms);
    reply("killTitan.levelup", "{" + titan(2, 450, 48, begun) + "}");
    pass(1s);
    strike();
    const int energy = model()->getPlayerVO()->energy;
    reply("killTitan.award", "{" + titan(2, 450, 48, begun) + "}");
    EXPECT_EQ(model()->getMosterVO()->hp, 350);
    EXPECT_EQ(model()->getPlayerVO()->energy, energy);
}

TEST_F(Titans, WhatLiesOverThePanelStaysAsItOpened)
{
    openWith(titan(0, -1, 60, begun) + helpers(12));
    EXPECT_EQ(model()->getMosterVO()->hp, 300) << "a titan below the first is the first";
    tap(panel, "m_btnRank", 500ms);
    (new QBTitansAttackCommand(0, 0))->sendAndRelease();
    reply("killTitan.attack", "{" + titan(1, -1, 60, begun) + helpers(1) + "}");
    ASSERT_EQ(model()->getFriends().size(), 1u);
    // Scrolling makes the list fetch rows again while the model has a single friend left. The list
    // has to keep the twelve it was opened with, or it would read beyond the end.
    drag({320, 300}, {320, 800});
    pass(1s);
    EXPECT_GT(findAll<QBTitansFriendRankUICell>(scene()).size(), 5u);

    PopupViewController::getInstance()->removeLastPopupView();
    pass(500ms);
    strike(3);
    // Opened before the reply that brings the gold, so the bag keeps showing 0 and can't collect,
    // while the panel below already shows 20.
    auto* bag = open<QBTitansAwardUI>();
    reply("killTitan.levelup", "{" + titan(2, -1, 56, R"("isBegin": true, "awardMoney": 20)") + "}");
    EXPECT_EQ(text(bag, "m_pLblAward"), "0");
    EXPECT_FALSE(isEnabled(bag, "m_pBtnOK"));
    EXPECT_EQ(text(panel, "m_pTxtAward"), "20");
}

TEST_F(Titans, WithoutEnergyTheFightPausesUntilThereIsEnoughToBegin)
{
    openWith(titan(1, 300, 3, begun));
    EXPECT_FALSE(canStart());
    // A blow costs 2 energy. The first leaves 3 - 2 = 1, which isn't enough for the second, so
    // that tap pauses the fight instead and the titan stays at 200.
    strike(2);
    EXPECT_EQ(sent("killTitan.pause"), 1u);
    EXPECT_EQ(text(panel, "m_pLblHp"), "200/300");
    EXPECT_TRUE(canStart());
    push("push.sync.killTitan.energy", R"({"energy": 8})");
    EXPECT_EQ(text(panel, "m_pLblEnergy"), "Energy: 9");
    // With 1 + 8 = 9 energy the button is visible but sends nothing; one more makes the 10 that a
    // start needs.
    touch(node(panel, "m_btnStart"));
    EXPECT_EQ(sent("killTitan.start"), 0u);
    push("push.sync.killTitan.energy", R"({"energy": 1})");
    touch(node(panel, "m_btnStart"));
    ASSERT_EQ(sent("killTitan.start"), 1u);
    EXPECT_EQ(server.sent("killTitan.start")[0]["energy"], "10");
    reply("killTitan.start", R"({"errorCode": "10017004"})");
    EXPECT_TRUE(canStart());
    EXPECT_TRUE(findIn<YesNoDialog>(scene())) << "the account has to be bound first";
}

// During the guide the player can touch just what it points at, so a start that fails has to end
// the guide, or he would be stuck. Both ways of failing are tried: no answer at all, and a
// refusal.
TEST_F(Titans, AStartThatFailsGivesTheScreenBackToWhoIsGuided)
{
    for (const bool isLost : {false, true})
    {
        openWith(titan(1, 300, 60, R"("isFirst": 1)"));
        for (const char* target : {"m_pNodeTutorial1", "m_btnStart"})
        {
            // Gives each step of the guide time to appear before its target is touched.
            pass(1s);
            touch(node(panel, target));
        }
        pass(1s);
        EXPECT_TRUE(GuideController::share()->isInTutorial());
        EXPECT_FALSE(canStart());
        if (isLost)
            giveUp();
        else
            reply("killTitan.start", R"({"errorCode": "E100000"})");
        EXPECT_FALSE(GuideController::share()->isInTutorial());
        EXPECT_TRUE(canStart());
        // The panel is closed so that the next round opens a new one and is guided from the first
        // step.
        press(panel, "onCloseBtnClick");
        pass(500ms);
    }
}

TEST_F(Titans, AFallThatIsRefusedGivesTheScreenBackToWhoIsGuided)
{
    openWith(titan(1, 100, 60, R"("isFirst": 1)"));
    for (const char* target : {"m_pNodeTutorial1", "m_btnStart"})
    {
        pass(1s);
        touch(node(panel, target));
    }
    reply("killTitan.start", "{" + titan(1, 100, 60, begun) + "}");
    pass(1s);
    // The guided blow fells the titan, which has 100 left, so the level-up is the request that
    // fails here.
    touch(node(panel, "m_pNMonsterTu"));
    reply("killTitan.levelup", R"({"errorCode": "E100000"})");
    // After the refusal the client has asked which titan stands. With this answer the guide is
    // over and the same titan can be felled again.
    reply("killTitan.open", "{" + titan(1, 100, 58, begun) + "}");
    EXPECT_FALSE(GuideController::share()->isInTutorial());
    strike();
    EXPECT_EQ(sent("killTitan.levelup"), 2u);
}

TEST_F(Titans, FiveHelpersStrikeOnceASecondAndTheServerHearsOfItOnEachEleventh)
{
    openWith(titan(8, 2000, 90, begun) + helpers(5));
    picture("QBTitansPopupView-helpers");
    pass(10s);
    // Ten seconds without a tap take 10 * 100 from 2000, and nothing has been reported so far.
    EXPECT_EQ(model()->getMosterVO()->hp, 1000);
    EXPECT_EQ(sent("killTitan.attack"), 0u);
    pass(1s);
    ASSERT_EQ(sent("killTitan.attack"), 1u);
    // The eleventh second is included in the report: 2000 - 11 * 100 = 900 blood and 90 - 11 * 2 =
    // 68 energy.
    EXPECT_EQ(server.sent("killTitan.attack")[0]["blood"], "900");
    EXPECT_EQ(server.sent("killTitan.attack")[0]["energy"], "68");

    const long now = serverTime();
    // The fight is ended with a rest of an hour. From then on neither the helpers, nor a tap, nor
    // the tick may do anything.
    reply("killTitan.attack",
          "{" + titan(8, 900, 68, json(R"("isBegin": false, "cdEndTime": ?)", now + 3600)) + "}");
    pass(12s);
    picture("QBTitansPopupView-rest");
    strike();
    EXPECT_EQ(model()->getMosterVO()->hp, 900);
    EXPECT_EQ(sent("killTitan.attack"), 1u) << "nobody reports while the titans rest";
}

TEST_F(Titans, AFingerStrikesTwelveTimesASecond)
{
    openWith(titan(10, 3200, 90, begun));
    pass(1s);
    // The parent of the portrait is what is shaken, so its height is noted before the first blow.
    const Node* head = node(panel, "m_pImgHead")->getParent();
    const float height = head->getPositionY();
    // The taps follow each other within a second. Twelve of the fifteen count, 3200 - 12 * 100 =
    // 2000, and after a pause a tap counts again.
    strike(15);
    EXPECT_EQ(model()->getMosterVO()->hp, 2000);
    pass(1s);
    EXPECT_EQ(head->getPositionY(), height) << "the shaken head comes to rest where it was";
    strike();
    EXPECT_EQ(model()->getMosterVO()->hp, 1900);
}

TEST_F(TitansOnTablet, ATapOnTheTitanStrikesItWhereverItStandsInTheWiderWindow)
{
    openWith(titan(10, 3200, 90, begun));
    pass(1s);
    EXPECT_EQ(Director::shared()->getWinSize().width, 1536);
    // The fixed point of strike() is meant for the narrow window, so the middle of the titan's
    // node is looked up instead.
    touch(middleOf(node(panel, "m_pNMonsterTu")));
    EXPECT_EQ(model()->getMosterVO()->hp, 3100);
}

TEST_F(Titans, ANewPortraitReplacesTheFormerOneAlone)
{
    openWith(titan(1, 300, 60));
    Node* head = node(panel, "m_pImgHead");
    // Stands for a child that belongs to the layout. Replacing the portrait must remove the former
    // portrait alone; clearing all children would take this node too.
    Node* frameOfTheLayout = Node::create();
    head->addChild(frameOfTheLayout);
    (new QBTitansOpenCommand)->sendAndRelease();
    reply("killTitan.open", "{" + titan(1, 300, 60) + "}");
    EXPECT_EQ(frameOfTheLayout->getParent(), head);
    EXPECT_EQ(head->getChildrenCount(), 2) << "and the portrait";
}

// Pictures are loaded in the background, so those of a former titan can arrive after the next one
// has taken its place. Two changes of level follow without a pause, and the sprite must end up
// with the picture of the last.
TEST_F(Titans, ATitanThatIsFelledBeforeItsPicturesCameMakesWayForTheNext)
{
    openWith(titan(3, 600, 90, begun));
    for (const int level : {1, 2})
    {
        model()->setupMoster(level, 1);
        post(TitansNotices::levelUp);
    }
    const SpriteFrame* picture = nullptr;
    // The assignment is both the condition and the result: waiting ends once the frame is in the
    // cache, and picture is then not null.
    await([&] { return (picture = SpriteFrameCache::shared()->spriteFrameByName("m_2_n_00000.png")); });
    pass(1s);
    EXPECT_EQ(findIn<QBAnimationSprite>(panel)->getTexture(), picture->getTexture());
}

TEST_F(Titans, BackFromAnotherPanelTheFightGoesOn)
{
    openWith(titan(2, 450, 90, begun));
    openPanel<ItemStatusView>();
    // Covering the panel closes the fight on the server, so coming back has to open it again
    // before the tick can report.
    EXPECT_EQ(sent("killTitan.close"), 1u);
    PopupViewController::getInstance()->goBackPopupView();
    frame();
    ASSERT_EQ(sent("killTitan.open"), 2u);
    reply("killTitan.open", "{" + titan(2, 450, 90, begun) + "}");
    pass(12s);
    EXPECT_EQ(sent("killTitan.attack"), 1u);
}

TEST_F(Titans, TheNextPlayerGetsNeitherTheFightNorThePrizesOfTheFormerOne)
{
    // The record fills the history of prizes, so that finding it empty after the logout means
    // something.
    openWith(titan(2, 450, 90, begun) + R"(, "record": {"awardTime": 1767225600000, "goldNum": 20})");
    LogoutCommand::resetClient();
    // A request left in the queue would be sent after the next log-in, in the name of another
    // player.
    EXPECT_FALSE(
        NetController::shared()->checkIsAlreadyInQueue(CheckType::sameKey, "killTitan.close", nullptr))
        << "a report waits for the next log-in";
    EXPECT_TRUE(model()->awardHistory.empty());
}

TEST_F(Titans, WithoutFriendsTheListsAreEmpty)
{
    // Besides missing and empty lists, these replies hold values of the wrong type, such as text
    // for a list or a number for a friend. They have to be treated as having no friends.
    for (const char* friends : {"", R"(, "ktf": [], "ktfNums": 0)", R"(, "ktf": "none", "records": {"a": 1})",
                                R"(, "ktf": ["Isa", 7], "record": "x", "ktfNums": "many")"})
    {
        openWith(titan(1, 300, 60) + friends);
        EXPECT_EQ(findAll<QBTiansPopupViewCell>(panel).size(), 2u) << friends;
        EXPECT_EQ(text(panel, "m_pLblFriendNum"), "Helpers 0/20") << friends;
        tap(panel, "m_btnRank", 500ms);
        EXPECT_TRUE(findAll<QBTitansFriendRankUICell>(scene()).empty()) << friends;
        auto* bag = open<QBTitansAwardUI>();
        EXPECT_TRUE(node(bag, "m_pLblAwardNo")->isVisible()) << friends;
        EXPECT_FALSE(isEnabled(bag, "m_pBtnOK")) << friends;
        EXPECT_FALSE(node(bag, "m_friendNode")->isVisible()) << "no social account";
        // Closes the list, the bag and the panel, so that the next round doesn't find their cells
        // in the scene.
        closeAll(100ms);
    }
}

TEST_F(Titans, WhoCollectsMayAskHisFriendsOnTheSocialNetwork)
{
    FBUtilies::fbLogin();
    const struct
    {
        const char* installed;
        const char* invitable;
        // Asking needs usable lists from the network. Broken text, or entries without an id, hide
        // the box and must not leave a wait sign behind either.
        bool canAsk;
    } cases[] = {{"", "", false},
                 {"{", R"({"id": "3"})", false},
                 {"[7, {}]", "none", false},
                 {R"([{"id": "3", "name": "Isa"}])", R"([{"id": "4"}])", true}};
    openWith(titan(2, 450, 60, R"("awardMoney": 40)") + R"(, "records": [
        {"awardTime": 1767225600000, "goldNum": 20}, {"awardTime": 1767312000000, "goldNum": 60}])");
    QBTitansAwardUI* bag = nullptr;
    for (const auto& each : cases)
    {
        setProperty("shell.socialFriends", each.installed);
        setProperty("shell.socialInvitable", each.invitable);
        bag = open<QBTitansAwardUI>();
        pass(1s);
        EXPECT_EQ(node(bag, "m_NodeShareCheck")->isVisible(), each.canAsk) << each.installed;
        EXPECT_FALSE(findIn<WaitInterface>(bag)) << each.installed;
    }
    picture("QBTitansAwardUI-friends");
    // The cells are taken from top to bottom. The later record comes second in the reply but is
    // shown first, and the leading 21 characters are skipped to compare the prize alone.
    EXPECT_EQ(shownTexts(findDownwards<QBTitansAwardCell>(bag).at(0)).substr(21), "Collect 60");
    touch(node(bag, "m_selectBtn"));
    // Although the question is cancelled, the button below both collects the gold and sends one
    // request to friends.
    press(findIn<YesNoDialog>(scene()), "keyPressedBtnCancel");
    pass(500ms);
    touch(node(bag, "m_pBtnOK"));
    EXPECT_EQ(sent("killTitan.award"), 1u);
    EXPECT_EQ(asked("sendFriendRequest").size(), 1u);
    EXPECT_TRUE(GlobalData::shared()->externalPageOpen) << "the way back would close the titans";
}

TEST_F(Titans, AReportTellsThatTheGoldIsPaidWhoseAnswerWasLost)
{
    openWith(titan(2, 450, 60, R"("isBegin": true, "awardMoney": 20)"));
    tap(panel, "m_pImgBag");
    touch(node(top<QBTitansAwardUI>(), "m_pBtnOK"));
    giveUp();
    pass(12s);
    // The request for the gold got no answer, but a gold of 0 in the report shows that it was
    // paid. The panel has to follow and hide the sign for waiting gold.
    reply("killTitan.attack", "{" + titan(2, 450, 60, R"("isBegin": true, "awardMoney": 0)") + "}");
    pass(2s);
    EXPECT_EQ(text(panel, "m_pTxtAward"), "0");
    EXPECT_FALSE(node(panel, "m_pNodeBoxPar")->isVisible());
}

TEST_F(Titans, TheEnergyOfFriendsLeavesNoWaitSignWhenNothingComes)
{
    openWith(titan(2, 450, 60));
    press(panel, "onPresentClick");
    pass(500ms);
    EXPECT_TRUE(isWaiting());
    // Two requests lie behind the wait sign, the friends and their gifts. Both are refused, and
    // the sign must go all the same.
    reply("contact.get", R"({"errorCode": "E100000"})");
    reply("killTitan.energy.present.list", R"({"errorCode": "E100000"})");
    EXPECT_FALSE(isWaiting());
}

TEST_F(Titans, ATapOnTheBagOrWhatStandsInItsBoxOpensItAndNoneBesideIt)
{
    openWith(titan(2, 450, 60, R"("awardMoney": 40)"));
    // This text lies outside the box, so touching it opens nothing.
    touch(node(panel, "m_pTxtFriAttack"));
    EXPECT_FALSE(findIn<QBTitansAwardUI>(scene()));
    for (const char* place : {"m_pImgBag", "m_pLblAward", "m_pTxtAward"})
    {
        touch(node(panel, place));
        ASSERT_TRUE(findIn<QBTitansAwardUI>(scene())) << place;
        PopupViewController::getInstance()->removeLastPopupView();
        pass(500ms);
    }
}

// The reply lists the friends from the weakest to the strongest, and the rows must come out the
// other way round. Level alone doesn't decide: level 20 with an intimacy of 500 adds 72, level 99
// with 11 adds 58.
TEST_F(Titans, FriendsAreRankedByWhatTheyAdd)
{
    openWith(titan(1, 300, 60) + R"(, "ktf": [
        {"name": "Isa", "pic": "g044", "mainBuildingLevel": 1, "intimacy": 10},
        {"name": "Mirela", "pic": "g045", "mainBuildingLevel": 99, "intimacy": 11},
        {"name": "Torvald", "pic": "g046", "mainBuildingLevel": 20, "intimacy": 500}], "ktfNums": 3)");
    tap(panel, "m_btnRank", 500ms);
    picture("QBTitansFriendRankUI");
    std::vector<std::string> rows;
    for (QBTitansFriendRankUICell* cell : findDownwards<QBTitansFriendRankUICell>(scene()))
        rows.push_back(shownTexts(cell));
    EXPECT_THAT(rows, ElementsAre("Torvald|72/100", "Mirela|58/100", "Isa|10/100"));
}

TEST_F(Titans, TheTipOfTheDayStaysAwayUntilTomorrowWhenItIsTicked)
{
    // Undoes what SetUp() stored, so that the tip may appear.
    UserDefaults::shared()->remove(QBTitansTipView::shownKey);
    openWith(titan(2, 450, 60, begun) + helpers(5) + R"(, "offlineReward": 120)");
    auto* tip = findIn<QBTitansTipView>(scene());
    ASSERT_TRUE(tip);
    picture("QBTitansTipView");
    // Ticking the box must not close the tip; the touch outside it does that.
    touch(node(tip, "m_selectBtn"));
    ASSERT_TRUE(findIn<QBTitansTipView>(scene()));
    touch({320, 1000});
    pass(500ms);
    EXPECT_FALSE(findIn<QBTitansTipView>(scene()));
    press(panel, "onCloseBtnClick");
    pass(500ms);
    openWith(titan(2, 450, 60));
    EXPECT_FALSE(findIn<QBTitansTipView>(scene()));
}

// The box isn't ticked here, so the stored key doesn't keep the tip away. Coming back from another
// panel brings a new reply to killTitan.open, but the panel is still the same and must not show
// the tip twice.
TEST_F(Titans, TheTipOfTheDayShowsOnceAnOpening)
{
    UserDefaults::shared()->remove(QBTitansTipView::shownKey);
    openWith(titan(2, 450, 60, begun));
    ASSERT_TRUE(findIn<QBTitansTipView>(scene()));
    touch({320, 1000});
    pass(500ms);
    openPanel<ItemStatusView>();
    PopupViewController::getInstance()->goBackPopupView();
    frame();
    reply("killTitan.open", "{" + titan(2, 450, 60, begun) + "}");
    EXPECT_FALSE(findIn<QBTitansTipView>(scene()));
}

// The pairs are read from the right: 81016 splits into 8, 10 and 16, and the last pair is the
// normal rate. The codes that can't be used give 12 for all three rates rather than for a single
// one.
TEST(TitansConfig, FrameRatesAreReadFromPairsOfDigits)
{
    const struct
    {
        const char* code;
        std::vector<int> rates;
    } cases[] = {{"81016", {16, 10, 8}}, {"990099", {12, 12, 12}}, {"599", {12, 12, 12}}, {"", {12, 12, 12}}};
    for (const auto& each : cases)
    {
        QBTitansConfigVO titan;
        titan.setFPS(each.code);
        EXPECT_THAT(each.rates, ElementsAre(titan.fpsNormal, titan.fpsHit, titan.fpsThird)) << each.code;
    }
}
