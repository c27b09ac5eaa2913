/*
 * Drives the daily sign-in calendar and a new player's gifts from their panels down to the
 * requests they send. One group of tests taps through an opened city, the other feeds the
 * controller with server data by hand, opens a panel and answers its requests by command name.
 * Panels and tests share the PortActController singleton, so a test fills it before it opens a
 * panel, and a later change needs a notification or a new day before the panel is checked again.
 */
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Net/LogInData.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "kit/Ask.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/FBFriendInfo.h"
#include "model/QuestInfo.h"
#include "model/ServerDay.h"
#include "scene/cropscene/ElevatorCCB.h"
#include "tests/events/OpenCity.h"
#include "tests/events/WithEvents.h"
#include "view/popup/DailyActive/NewPlayerQianDaoView.h"
#include "view/popup/alliance/AllianceSignView.h"
#include "view/popup/events/DailyCell.h"
#include "view/popup/events/DailyFriendCell.h"
#include "view/popup/events/DailyRwdPop.h"
#include "view/popup/events/DailyRwdView.h"
#include "view/popup/events/PortActView.h"
#include "view/popup/items/ChestUseView.h"
#include "view/popup/offers/RechargeACTVCell.h"

using testing::IsEmpty;

namespace
{
/** Seven days, the last with two rewards; the test plays the server. */
class SignIn : public WithEvents
{
protected:
    // The question marks are filled in order: day, taken, vipTaken. The tests count on the
    // differences between the days: day 2 brings one item, day 3 an empty list and day 4 two
    // rewards, so a change here also changes what ADayTellsWhatItBrings finds.
    static std::string state(int day, int taken, int vipTaken)
    {
        return json(R"({"currentDay": ?, "isValid": ?, "isVipValid": ?, "loginReward": [
            {"day": 1, "multiple": 1, "reward": [{"type": 0, "value": 500}]},
            {"day": 2, "multiple": 1, "reward": [{"type": 7, "value": {"id": 200201, "num": 3}}]},
            {"day": 3, "multiple": 1, "reward": []},
            {"day": 4, "multiple": 1, "reward": [{"type": 0, "value": 1}, {"type": 1, "value": 2}]}]})",
                    day, taken, vipTaken);
    }
    /** Of each day: c claimed, o open, - neither. */
    std::string looks()
    {
        // One character per cell, in the order in which findAll() returns them. The claimed mark
        // is asked first, so a cell that showed both marks would count as claimed. "co--" thus
        // means day 1 claimed, day 2 open and two days without a mark.
        std::string all;
        for (DailyCell* cell : findAll<DailyCell>(view))
            all += node(cell, "m_flashSpr")->isVisible()       ? "c"
                   : node(cell, "m_particleNode")->isVisible() ? "o"
                                                               : "-";
        return all;
    }
    // Days count from 1 and cells from 0. at() throws for a day that has no cell, so a calendar
    // that was not built ends the test instead of reading past the vector.
    void tapDay(int day) { tap(findAll<DailyCell>(view).at(day - 1), "m_touchNode", 500ms); }
    static void midnight()
    {
        // The end of the day is moved to the present second before beginNextDay() runs, so a test
        // need not wait out the hours that are left.
        GlobalData::shared()->nextDayTime = serverTime();
        beginNextDay();
    }
    // Finds the button by its name below the given owner, so the same check serves the calendar
    // and both panels with the gifts.
    bool canClaim(Node* owner) { return isEnabled(owner, "m_rwdBtn"); }

    // looks() and tapDay() search below this view, so a test must open one and store it here
    // first. After removeFromParent() it must be set again before either is called.
    DailyRwdView* view = nullptr;
};

/** What was chosen is told with the next claim. */
ValueArray* friends(int count, const std::string& prefix)
{
    // The prefix keeps the two lists apart: "1" gives "110", "111" and so on, "2" gives "210",
    // "211". Starting at 10 keeps the ids equally long for up to 90 people.
    ValueArray* list = ValueArray::create();
    for (int i = 0; i < count; ++i)
    {
        ValueDict* person = ValueDict::create();
        person->set("id", prefix + std::to_string(10 + i));
        list->add(person);
    }
    return list;
}

// Adds only a suite name to OpenCity. These tests never call reply(): they tap, let time pass and
// look at what has become of the game.
class SignInOfTheLocalServer : public OpenCity
{
};
} // namespace

TEST_F(SignInOfTheLocalServer, ADayIsClaimedOnceAndTheNextOneWaits)
{
    auto* view = findIn<DailyRwdView>(openPanel<AllianceSignView>(AllianceSignCell::personal));
    ASSERT_TRUE(view);
    tap(view, "m_rwdBtn", 5s);
    EXPECT_EQ(PortActController::getInstance()->m_currentDay, 1);
    EXPECT_FALSE(isEnabled(view, "m_rwdBtn"));
    picture("DailyRwdView-claimed");
    closeAll(1s);

    touchSpecial(SpeBuild::tent);
    auto* gifts = top<NewPlayerQianDaoView>();
    ASSERT_TRUE(gifts);
    tap(gifts, "m_rwdBtn", 3s);
    // The two calendars count separately: after one claim in each, the sign-in stands at day 1 and
    // the gifts at day 5.
    EXPECT_EQ(PortActController::getInstance()->m_newPlayerDay, 5);
    EXPECT_FALSE(isEnabled(gifts, "m_rwdBtn"));
    picture("NewPlayerQianDaoView-claimed");
    // The button is spent by now, yet a gift can still be looked at.
    tap(gifts, "m_rd2Node", 500ms);
    EXPECT_TRUE(top<ChestRDView>());
    picture("NewPlayerQianDaoView-day");
}

TEST_F(SignInOfTheLocalServer, ADayWhoseAnswerWasLostIsClaimed)
{
    auto* panel = openPanel<AllianceSignView>(AllianceSignCell::personal);
    auto* view = findIn<DailyRwdView>(panel);
    // The enum value serves as the index, so the cells have to be found in the order of the enum.
    const Node* badge =
        node(findDownwards<AllianceSignCell>(panel).at(AllianceSignCell::personal), "m_tipsNode");
    EXPECT_TRUE(badge->isVisible());
    // The order matters. The answer is held before the tap, so the client cannot learn of its
    // claim; the same command is then put to the server directly, and the client's answer is lost.
    // Only the renewed log-in data can now tell the view and the badge that the day is taken.
    Server::holds("signIn.reward");
    tap(view, "m_rwdBtn");
    askServer("signIn.reward", R"({"vip": 0})");
    Server::loses("signIn.reward");
    giveUp();
    LogInData::shared()->renew();
    pass(3s);
    EXPECT_FALSE(isEnabled(view, "m_rwdBtn"));
    EXPECT_FALSE(badge->isVisible());
}

TEST_F(SignInOfTheLocalServer, TheSignOfTheGiftsComesBackWithTheNextDay)
{
    city()->onMoveToSpeBuildAndPlay(SpeBuild::tent, false);
    PortActController::getInstance()->startGetNewPlayerRD("");
    pass(6s);
    EXPECT_THAT(spritesShownIn(scene(), "newrd_icon.png"), IsEmpty());
    // The wait is worked out from the game's own clock, so the test does not depend on the hour at
    // which it starts. Two more seconds carry it past the change of day.
    wait(Seconds(GlobalData::shared()->nextDayTime - serverTime()));
    pass(2s);
    EXPECT_EQ(spritesShownIn(scene(), "newrd_icon.png").size(), 1u);
}

TEST_F(SignInOfTheLocalServer, TheSignOfTheGiftsKeepsItsTouches)
{
    city()->onMoveToSpeBuildAndPlay(SpeBuild::tent, false);
    pass(2s);
    const std::vector<Sprite*> signs = spritesShownIn(scene(), "newrd_icon.png");
    ASSERT_EQ(signs.size(), 1u);
    const Point before = middleOf(signs[0]);
    // The drag starts on the sign itself. It must move the city, which shifts the sign by far more
    // than the 20 points allowed below, and it must not count as a tap, so no popup may open.
    drag(before, before + Point(0, 150));
    pass(2s);
    EXPECT_NEAR(middleOf(signs[0]).y, before.y, 20) << "the city has moved";
    EXPECT_EQ(popups(), 0);

    const std::string firstTask = "2102501";
    QuestController::getInstance()->addQuest(firstTask, QuestInfo::inProgress, QuestInfo::mainLine);
    // Empties the hints, so that the next call returns only what the touch below causes.
    takeHints();
    touch(middleOf(signs[0]) - Point(0, 30)); // the tent lies below
    EXPECT_EQ(takeHints(), localText("106046"));
    pass(1s);
    EXPECT_EQ(takeHints(), "") << "the tent has heard it, too";
    // While this quest is in progress a touch yields only a hint. It has to go before the sign can
    // open the gifts.
    QuestController::getInstance()->removeQuest(firstTask, false);

    touch(signs[0]);
    pass(1s);
    EXPECT_TRUE(top<NewPlayerQianDaoView>());
    // Exactly one popup: a second one would mean that the touch had also reached the tent.
    EXPECT_EQ(popups(), 1);
}

TEST_F(SignInOfTheLocalServer, ThePortAndAPopupShowTheDays)
{
    city()->moveToPosQ(2740, 2750, 2, 0, 1.2f, true, false);
    pass(500ms);
    tap(findIn<ElevatorCCB>(scene()), "m_liftBtn");
    auto* port = top<PortActView>();
    tap(port, "m_dailyRwdBtn");
    auto* page = findIn<DailyRwdView>(port);
    ASSERT_TRUE(page && page->isVisible());
    picture("DailyRwdView-port");
    closeAll(1s);

    ActivityController::getInstance()->showDailyRwd(); // the city has no building that does so
    auto* panel = findIn<DailyRwdView>(top<RechargeACTVCell>());
    ASSERT_TRUE(panel);
    tap(panel, "m_rwdBtn", 5s);
    EXPECT_EQ(PortActController::getInstance()->m_currentDay, 1);
    picture("DailyRwdView-popup");
    touch({320, 800});
    pass(500ms);
    EXPECT_EQ(popups(), 0);
}

TEST_F(SignIn, EachDayLooksAsFarAsThePlayerHasCome)
{
    // The first unclaimed day is open. {1, 0, 0} opens day 2, the one after the current day, while
    // {2, 0, 1} also opens day 2, because there only vipTaken is set for the current day. In the
    // last case day 3 shows neither mark although the player has passed it, since its reward list
    // is empty.
    const struct
    {
        int day;
        int taken;
        int vipTaken;
        const char* looks;
    } cases[] = {
        {0, 0, 0, "o---"}, {1, 1, 0, "c---"}, {1, 0, 0, "co--"}, {2, 0, 1, "co--"}, {4, 1, 1, "cc-c"}};
    for (const auto& each : cases)
    {
        port()->endGetDailyRwdData(serverData(state(each.day, each.taken, each.vipTaken)));
        view = open<DailyRwdView>(DailyRwdView::embedded);
        EXPECT_EQ(looks(), each.looks) << each.day;
        // The button follows taken alone: in {2, 0, 1} it stays enabled although vipTaken is set.
        EXPECT_EQ(canClaim(view), each.taken == 0);
        view->removeFromParent();
    }
}

TEST_F(SignIn, AfterTheLastDayTheCalendarBeginsAnew)
{
    // The new day must show both in a view that lives through midnight and in one that is opened
    // after it.
    for (const bool wasOpen : {true, false})
    {
        port()->endGetDailyRwdData(serverData(state(4, 1, 1)));
        if (wasOpen)
            view = open<DailyRwdView>(DailyRwdView::embedded);
        midnight();
        if (!wasOpen)
            view = open<DailyRwdView>(DailyRwdView::embedded);
        // Checked before the reply on purpose: the button has to be free on the strength of the
        // clock alone.
        EXPECT_TRUE(canClaim(view)) << "also when no answer comes";
        reply("signIn.info", state(0, 0, 0));
        EXPECT_EQ(looks(), "o---") << wasOpen;
        view->removeFromParent();
    }
}

TEST_F(SignIn, ADayTellsWhatItBrings)
{
    port()->endGetDailyRwdData(serverData(state(0, 0, 0)));
    view = open<DailyRwdView>(DailyRwdView::embedded);
    // Asks anew at each call, because the top popup changes with the taps; it is null when none is
    // open.
    const auto current = [] { return top(); };
    tapDay(3);
    EXPECT_FALSE(current()) << "it brings nothing";
    tapDay(4);
    // Two rewards open the list of a chest, and " +2" is the amount of the second one. Day 2 has a
    // single item, which gets the smaller popup with its number, 3.
    EXPECT_TRUE(dynamic_cast<ChestRDView*>(current()));
    EXPECT_THAT(shownTexts(), testing::Contains(" +2"));
    closeAll();
    tapDay(2);
    ASSERT_TRUE(dynamic_cast<DailyRwdPop*>(current()));
    EXPECT_THAT(shownTexts(), Contains(testing::EndsWith("   X3")));
    picture("DailyRwdPop");
    touch({20, 20});
    pass(500ms);
    EXPECT_FALSE(current());
}

TEST_F(SignIn, AClaimThatFailsFreesTheButton)
{
    port()->endGetDailyRwdData(serverData(state(0, 0, 0)));
    port()->initNewPlayerDailyRwdData(serverData(R"({"day": 2, "rewardInfo": []})"));
    // All three panels are open at once and are driven by the name of their handler. The last two
    // send the same command, so each must be answered before the next one is pressed.
    const std::pair<Node*, const char*> panels[] = {
        {open<DailyRwdView>(DailyRwdView::embedded), "signIn.reward"},
        {open<NewPlayerQianDaoPopView>(), "fresh.signIn"},
        {openPanel<NewPlayerQianDaoView>(), "fresh.signIn"},
    };
    for (const auto& [panel, command] : panels)
    {
        // A refusal and a missing answer take different ways through the client, but both have to
        // end the waiting and free the button.
        for (const bool isRefused : {true, false})
        {
            press(panel, "onClickRwdBtn");
            EXPECT_TRUE(isWaiting()) << command;
            if (isRefused)
                reply(command, R"({"errorCode": "E100000"})");
            else
                giveUp();
            EXPECT_FALSE(isWaiting()) << command;
            EXPECT_TRUE(canClaim(panel)) << command;
        }
    }
}

TEST_F(SignIn, TheNextDayOpensANewPlayersNextGiftIfThereIsOne)
{
    // rewardInfo knows days 5 and 7. After day 4 comes 5, which has a gift, so the button opens;
    // after day 7 there is no further entry, so it stays shut.
    for (const auto& [day, isOpen] : {std::pair(4, true), {7, false}})
    {
        port()->initNewPlayerDailyRwdData(serverData(json(R"({"day": ?, "signIn": 1,
            "rewardInfo": [{"day": 5, "reward": []}, {"day": 7, "reward": []}]})",
                                                          day)));
        for (Node* gifts : {static_cast<Node*>(openPanel<NewPlayerQianDaoView>()),
                            static_cast<Node*>(open<NewPlayerQianDaoPopView>())})
        {
            // Both panels exist before the first round, and its midnight() changes the controller
            // they share. Setting the flag back and telling the panels lets the second round start
            // from a claimed day, too.
            port()->m_newPlayerSignIn = 1;
            post(LogInData::renewed);
            EXPECT_FALSE(canClaim(gifts)) << day;
            midnight();
            EXPECT_EQ(canClaim(gifts), isOpen) << day;
        }
    }
}

TEST_F(SignIn, TheTutorialsClaimTellsItsStep)
{
    port()->initNewPlayerDailyRwdData(serverData(R"({"day": 0, "signIn": 1, "rewardInfo": []})"));
    auto* gifts = openPanel<NewPlayerQianDaoView>();
    EXPECT_FALSE(gifts->getGuideNode("NEW_reward")) << "nothing to claim";
    port()->m_newPlayerSignIn = 0;
    // Setting the field alone tells nobody; the notification makes the panel look at it again.
    post(PortActController::newPlayerReward);
    EXPECT_TRUE(gifts->getGuideNode("NEW_reward"));
    press(gifts, "onClickRwdBtn");
    // The request is looked for only after a frame has passed, as it may not have gone out before.
    frame();
    EXPECT_EQ(server.sent("fresh.signIn").at(0)["guideStep"], "3130400");
}

TEST_F(SignIn, FriendsAreChosenFromBothLists)
{
    port()->endGetDailyRwdData(serverData(state(0, 0, 0)));
    view = open<DailyRwdView>(DailyRwdView::embedded);
    const struct
    {
        int installed;
        int invitable;
        int chosen;
    } cases[] = {{20, 0, 20}, {10, 10, 20}, {5, 3, 8}};
    // Everybody from both lists is chosen: 5 and 3 make 8. The cases go up to 20 people together,
    // not beyond.
    for (const auto& each : cases)
    {
        // A new view for each case, so that the choice of the case before is not counted.
        view = open<DailyRwdView>(DailyRwdView::embedded);
        post(FBUtilies::friendsList, friends(each.installed, "1"));
        post(FBUtilies::invitableFriends, friends(each.invitable, "2"));
        EXPECT_EQ(view->getChosenFriends()->count(), each.chosen) << each.installed;
    }
}

TEST_F(SignIn, ARequestToFriendsIsRecordedAndClaimsTheDay)
{
    port()->endGetDailyRwdData(serverData(state(0, 0, 0)));
    view = open<DailyRwdView>(DailyRwdView::embedded);
    post(FBUtilies::requestResult);
    frame();
    // Without a stored request id there is nothing to record. The second notification finds "r7",
    // and the single claim at the end is counted over both.
    EXPECT_THAT(server.sent("feed.record"), IsEmpty());
    UserDefaults::shared()->setText("FB_RequestId", "r7");
    post(FBUtilies::requestResult);
    frame();
    EXPECT_EQ(server.sent("feed.record").at(0)["key"], "r7");
    EXPECT_EQ(server.sent("signIn.reward").size(), 1u);
}

TEST_F(SignIn, AFriendIsChosenAndLeftOut)
{
    // The test keeps its own hold on the person, as the row is given only the bare pointer.
    const CCSafeObject<FBFriendInfo> person = FBFriendInfo::create();
    person->name = "Mirela";
    person->selected = true;
    auto* row = open<DailyFriendCell>(person.getObject(), static_cast<Node*>(scene()));
    // The person starts out selected, so the first press leaves him out and the second takes him
    // back. The data and the mark have to change together.
    for (const bool isSelected : {false, true})
    {
        press(row, "onSelectClick");
        EXPECT_EQ(person->selected, isSelected);
        EXPECT_EQ(node(row, "m_selectSpr")->isVisible(), isSelected);
    }
}
