/*
 * Checks the science panel, its donation popup and the donation ranking, comparing what the client
 * shows, holds and sends. The AllianceSciences tests play against a server that answers requests
 * by itself, and now and then script a push or a reply. The Donations tests start from one science
 * record written by hand and supply the answers themselves where they need them. Both reach the
 * record through ScienceController, so a test can change the data under an open view and then
 * announce the change. Baselines such as wood or points are read before the tap whose effect is
 * measured.
 */
#include "Ally.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/PopupViewController.h"
#include "controller/ScienceController.h"
#include "engine/control/TableView.h"
#include "kit/Ask.h"
#include "kit/Player.h"
#include "model/AllianceDonateInfo.h"
#include "view/popup/alliance/AllScienceCell.h"
#include "view/popup/alliance/AllianceDonateRankView.h"
#include "view/popup/alliance/AllianceMarketView.h"
#include "view/popup/alliance/AllianceScienceDonateView.h"
#include "view/popup/alliance/AllianceScienceView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/UseResToolView.h"

namespace
{
constexpr int woods = 770000;
// Repeats the id of woods, because the raw string can't take the constant. If one changes, the
// other has to change with it.
constexpr const char* woodcraft = R"({"scienceId": 770000, "option": 3})";

// Returns the live record, so a test can write to it as well as read it. The pointer is used
// without a check: the science must already be loaded.
AllianceScienceInfo& science(int id = woods)
{
    return *ScienceController::getInstance()->findAllianceScience(id);
}

// A label that wasn't found gives an empty string, so a wrong node name ends in a failed
// comparison and not in a crash.
std::string textOf(const CCLabelQJ* label)
{
    return label ? label->getString() : "";
}

class AllianceSciences : public Player
{
protected:
    static AllianceInfo& own() { return AllianceInfo::own(); }
    // Brings the science to the point where research can be ordered, without going through the
    // panel. The wait after each donation is paid off at once, so the next round needn't sit it
    // out. An open panel isn't touched here and has to hear the news separately.
    static void fillWoods()
    {
        askServer("al.science.fresh", woodcraft);
        for (int star = 0; star < 3; ++star)
        {
            askServer("al.science.donate", woodcraft);
            askServer("al.science.donate.cd");
        }
    }
    static std::vector<AllScienceCell*> cells(Node* view) { return findDownwards<AllScienceCell>(view); }
    static std::vector<AllScienceBigCell*> floors(Node* view)
    {
        return findDownwards<AllScienceBigCell>(view);
    }
};
} // namespace

// Goes from the first gift to running research. One tap on the cheapest offer costs 500 wood,
// brings 10 points and moves the bar from 0 to 20 of 100. Pushes then supply the full science and
// the running research, so neither has to be played out.
TEST_F(AllianceSciences, DonationsFillTheStarsAndAManagerHasTheScienceResearched)
{
    auto* view = openPanel<AllianceScienceView>();
    ASSERT_EQ(cells(view).size(), 3u);
    const int wood = GlobalData::shared()->resourceInfo.wood;
    const int points = own().accPoint;

    tap(cells(view)[0], "m_touchNode");
    picture("AllianceScienceDonateView");
    EXPECT_EQ(textOf(node<CCLabelQJ>(top<AllianceScienceDonateView>(), "m_nextNumLabel")), "+2%");
    tap(top<AllianceScienceDonateView>(), "m_btn1");
    EXPECT_EQ(GlobalData::shared()->resourceInfo.wood, wood - 500);
    EXPECT_EQ(own().accPoint, points + 10);
    EXPECT_EQ(science().currentPro, 20);
    EXPECT_EQ(textOf(node<CCLabelQJ>(top<AllianceScienceDonateView>(), "m_barLabel")), "20/100");
    // The panel below the popup has to follow the new balance too, not just the popup itself.
    EXPECT_EQ(textOf(node<CCLabelQJ>(view, "m_contrLabel")), CC_CMDITOA(points + 10));

    touch(Point(4, 60)); // beside it
    pass(1s);
    server.pushes("push.al.science",
                  R"({"scienceId": 770000, "level": 0, "star": 3, "currentPro": 100, "needPro": 100})");
    pass(500ms);
    // The empty reply accepts the order but tells nothing of a start. The button must therefore
    // vanish because of the tap, not because of news about the research.
    server.replies("al.science.research", "{}");
    tap(cells(view)[0], "m_yesTouchNode");
    EXPECT_EQ(server.sent("al.science.research").size(), 1u);
    EXPECT_FALSE(node(cells(view)[0], "m_yesTouchNode")->isVisible());

    // The rank is changed on the client alone, and the panel is opened anew to be drawn by it.
    own().rank = 3;
    pass(500ms);
    view = openPanel<AllianceScienceView>();
    EXPECT_FALSE(node(cells(view)[0], "m_yesTouchNode")->isVisible()) << "only managers have it researched";

    // The times are in milliseconds. The LL suffix makes the product 64 bits wide, as seconds
    // since 1970 times 1000 don't fit into 32.
    server.pushes("push.al.science", json(R"({"scienceId": 770000, "level": 0, "star": 3, "currentPro": 100,
        "needPro": 100, "startTime": ?, "finishTime": ?})",
                                          serverTime() * 1000LL, (serverTime() + 60) * 1000LL));
    pass(2s);
    picture("AllianceScienceResearch");
    // Of the 60 seconds about 58 are left by now. Only the hours and minutes are compared, since
    // the exact second depends on the frame.
    EXPECT_EQ(textOf(node<CCLabelQJ>(cells(view)[0], "m_timeLabel")).substr(0, 6), "00:00:");
    tap(cells(view)[0], "m_touchNode");
    // While research runs, a newly opened popup takes its short form.
    EXPECT_TRUE(node(top<AllianceScienceDonateView>(), "m_shortNode")->isVisible());
    picture("AllianceScienceDonateViewShort");
}

TEST_F(AllianceSciences, TheButtonForResearchStaysWhenAnotherHasBegunIt)
{
    auto* view = openPanel<AllianceScienceView>();
    const std::string full =
        R"("scienceId": 770000, "level": 0, "star": 3, "currentPro": 100, "needPro": 100)";
    server.pushes("push.al.science", "{" + full + "}");
    // The dots are filled with the fields in full and the question mark with the time. Unlike the
    // push in the test above, this one has no startTime: the finish alone must bring up the time
    // bar, and the button must stay beside it.
    server.pushes("push.al.science", json(R"({..., "finishTime": ?})", full, (serverTime() + 60) * 1000LL));
    pass(2s);
    picture("AllianceScienceResearch-begun");
    EXPECT_TRUE(node(cells(view)[0], "m_timeBarNode")->isVisible());
    EXPECT_TRUE(node(cells(view)[0], "m_yesTouchNode")->isVisible());
}

TEST_F(AllianceSciences, AfterARefusalTheButtonForResearchReturnsWithTheNextNews)
{
    auto* view = openPanel<AllianceScienceView>();
    // Looks the cell up at every call, so no pointer is kept across the updates in between.
    const auto isOffered = [&] { return node(cells(view)[0], "m_yesTouchNode")->isVisible(); };
    const auto hearNews = [this]
    {
        askServer("al.science.fresh", woodcraft); // by anybody: all are told how it stands
        pass(500ms);
    };
    fillWoods();
    // The panel was opened before the donations were made, so it needs this news before it offers
    // the research.
    hearNews();
    // Has to be set before the tap, because the tap sends the request that is to be refused.
    server.replies("al.science.research", R"({"errorCode": "E100000"})");
    tap(cells(view)[0], "m_yesTouchNode");
    EXPECT_FALSE(isOffered());
    hearNews();
    EXPECT_TRUE(isOffered());
}

TEST_F(AllianceSciences, ARisenScienceAsksForMore)
{
    fillWoods();
    askServer("al.science.research", woodcraft);
    // Long enough for the research to end, which the level of 1 below confirms.
    wait(10min);
    pass(1s);
    ASSERT_EQ(science().level, 1);
    tap(cells(openPanel<AllianceScienceView>())[0], "m_touchNode");
    const int wood = GlobalData::shared()->resourceInfo.wood;
    const int food = GlobalData::shared()->resourceInfo.food;
    EXPECT_EQ(science().lowNum, 1000);
    tap(top<AllianceScienceDonateView>(), "m_btn1");
    // The offer may ask for wood or for food. The sum of both falls by 1000 in either case, so the
    // test needn't know which it was.
    EXPECT_EQ(GlobalData::shared()->resourceInfo.wood + GlobalData::shared()->resourceInfo.food,
              wood + food - 1000);
}

TEST_F(AllianceSciences, ADonationSurvivesMishaps)
{
    // The action opens the panel itself and closes everything at its end, so it depends on no view
    // left over from before.
    survivesMishaps("al.science.donate",
                    [this]
                    {
                        tap(cells(openPanel<AllianceScienceView>())[0], "m_touchNode");
                        tap(top<AllianceScienceDonateView>(), "m_btn1");
                        closeAll();
                    });
}

// Opens the ranking, the market, the science panel and the donation popup before the push arrives.
// Answering the one dialog must be enough to leave no popup behind.
TEST_F(AllianceSciences, WhoIsThrownOutMeanwhileIsLedBackToTheCity)
{
    openPanel<AllianceDonateRankView>(0);
    openPanel<AllianceMarketView>();
    auto* view = openPanel<AllianceScienceView>();
    tap(cells(view)[0], "m_touchNode");
    server.pushes("push.al.leave", "{}");
    pass(2s);
    EXPECT_FALSE(GlobalData::shared()->playerInfo.isInAlliance());
    sayYes();
    EXPECT_EQ(popups(), 0);
}

TEST_F(AllianceSciences, AFloorOpensWithTheLevelsOfAllSciencesAndIsFoldedByATap)
{
    auto* view = openPanel<AllianceScienceView>();
    ASSERT_EQ(floors(view).size(), 2u);
    EXPECT_THAT(textOf(node<CCLabelQJ>(floors(view)[1], "m_titleLabel")), testing::HasSubstr("6"));
    tap(floors(view)[1], "m_myTouchNode");
    pass(500ms);
    // Brings the last cell of the opened floor into reach, since a tap needs it on the screen.
    drag({300, 300}, {300, 900});
    pass(1s);
    tap(cells(view).back(), "m_touchNode");
    EXPECT_EQ(popups(), 1) << "a locked science takes no donations";

    // Written straight into the record. On the next opening the second floor is unlocked and a
    // third, locked one appears below it, which gives 0, 0, 1 in isLockVec and three floors
    // instead of two.
    science(770100).level = 6;
    view = openPanel<AllianceScienceView>();
    EXPECT_EQ(AllianceScienceView::isLockVec, (std::vector{0, 0, 1}));
    tap(floors(view)[0], "m_myTouchNode");
    // Both vectors are static and so outlive a single view. The tap folds the first floor, while
    // the second stays open.
    EXPECT_EQ(AllianceScienceView::comOpenVec, (std::vector{0, 1, 0}));
    ASSERT_EQ(floors(view).size(), 3u);
    EXPECT_TRUE(findAll<AllScienceCell>(floors(view)[0]).empty());
}

TEST_F(AllianceSciences, TheRankingShowsWhoHasDonatedAndForgetsWhoLeaves)
{
    auto* view = openPanel<AllianceDonateRankView>(0);
    pass(1s);
    picture("AllianceDonateRankView");
    // Looks the row up at every call, because the list changes when a member leaves or another tab
    // is chosen.
    const auto first = [&] { return findDownwards<AllianceDonateRankCell>(view).at(0); };
    const auto name = [&] { return text(first(), "m_text1"); };
    const std::string best = name();
    EXPECT_TRUE(node(first(), "m_numspr1")->isVisible());
    // Between 11 and 12 hours are left, which is why the wait of 13 hours below surely passes the
    // end of the day's ranking.
    EXPECT_EQ(textOf(node<CCLabelQJ>(view, "m_timeLeftText")).substr(0, 3), "11:");

    const std::string uid = GlobalData::shared()->allianceDonateToday.front()->uid;
    // The change is announced on the client only. The server still counts him, so the history tab,
    // which asks anew, shows him at the top again.
    post(AllianceManager::memberChange, uid);
    EXPECT_NE(name(), best);
    tap(view, "m_historyBtn");
    EXPECT_EQ(server.sent("al.donate.rank.all").size(), 1u);
    EXPECT_FALSE(node(view, "m_timeNode")->isVisible());
    EXPECT_EQ(name(), best) << "the server's new list has him still";

    wait(13h);
    tap(view, "m_todayBtn");
    pass(3s);
    // One request came from opening the view, so at most one more may follow in the three seconds
    // after the time has run out.
    EXPECT_LE(server.sent("al.donate.rank.today").size(), 2u)
        << "a time that has passed is no reason to ask on";
}

TEST_F(AllianceSciences, ARankingIsAskedForOnceWhateverTheAnswerIs)
{
    auto* view = openPanel<AllianceDonateRankView>(0);
    pass(1s);
    const std::pair<const char*, const char*> tabs[] = {{"m_historyBtn", "al.donate.rank.all"},
                                                        {"m_weekBtn", "al.donate.rank.week"}};
    for (const auto& [button, key] : tabs)
    {
        // The line is held before the tap, so the true answer can't arrive first. It is then
        // dropped and an error pushed under the same key. Returning to the tab must not ask a
        // second time, even though the only answer was an error.
        server.holds(key);
        tap(view, button);
        server.loses(key);
        server.pushes(key, R"({"errorCode": "102152"})");
        pass(1s);
        sayYes();
        tap(view, "m_todayBtn");
        tap(view, button);
        EXPECT_EQ(server.sent(key).size(), 1u) << key;
    }
}

class Donations : public Ally
{
protected:
    void SetUp() override
    {
        Ally::SetUp();
        CCLoadSprite::doResourceByCommonIndex(5, true); // the panel below has it
        data().allianceScience[2] = 600;
        data().allianceScience[3] = 60;
        // Spares the player the waiting time of a new member. The first test below sets it to 0 to
        // meet that refusal.
        player().isFirstJoinAlliance = 1;
        // Pays for exactly two of the cheapest gifts at 50 wood each.
        data().resourceInfo.wood = 100;
        ScienceController::getInstance()->initAllianceScienceData(static_cast<ValueArray*>(serverValue(
            JsonRoot(JsonItem::parse(R"([{"scienceId": 770000, "star": 1, "currentPro": 90, "needPro": 100,
            "level": 6, "para1": "50", "para2": "12", "nextPara2": "14",
            "lowRes": 0, "lowNum": 50, "lowContribute": 4, "lowProgress": 5,
            "midRes": 3, "midNum": 50, "midProgress": 10, "midAvailable": 1,
            "highRes": 5, "highNum": 50, "highProgress": 10}])")))));
    }
    size_t sent() const { return server.sent("al.science.donate").size(); }
};

TEST_F(Donations, WhoMayNotOrCannotGivesNothing)
{
    auto* view = open<AllianceScienceDonateView>(woods);
    // The record has midAvailable for the second offer but no such field for the third, whose
    // button stays dead.
    EXPECT_FALSE(isEnabled(view, "m_btn3"));

    player().isFirstJoinAlliance = 0;
    own().jointime = worldTime() - 10;
    press(view, "onClickBtn1");
    EXPECT_EQ(readHint(), localText("115164"));

    own().jointime = 0;
    own().donateAvailable = 0;
    // Two minutes and five seconds: the two gold set below must cover it, so the odd seconds cost
    // nothing extra.
    own().donateCDTime = worldTime() + 125;
    player().gold = 2;
    for (int i = 0; i < 2; ++i)
    {
        press(view, "onClickBtn1");
        frame();
        auto* dialog = findIn<YesNoDialog>(scene());
        ASSERT_TRUE(dialog);
        tap(dialog, "m_btnOk");
    }
    EXPECT_EQ(server.sent("al.science.donate.cd").size(), 1u)
        << "two gold are enough for two minutes, which nobody pays for twice";

    // Takes the wait out of the way, so that the lack of food is the next obstacle. It opens the
    // view for resource items, and across all these attempts no donation is sent.
    own().donateAvailable = 1;
    press(view, "onClickBtn2"); // there is no food
    frame();
    EXPECT_TRUE(top<UseResToolView>());
    EXPECT_EQ(sent(), 0u);
}

TEST_F(Donations, TheWaitEndsByTheClockAndAFullStarClosesThePopup)
{
    own().donateAvailable = 0;
    own().donateCDTime = worldTime() + 3;
    auto* view = open<AllianceScienceDonateView>(woods);
    EXPECT_TRUE(node(view, "m_coolNode")->isVisible());
    pass(5s);
    EXPECT_FALSE(node(view, "m_coolNode")->isVisible());
    touch(node(view, "m_btn1"));
    // The second touch comes before any answer and must not send another gift.
    touch(node(view, "m_btn1"));
    EXPECT_EQ(sent(), 1u);
    // Tells of 95 out of 100, which is the 90 from SetUp plus the 5 of the cheapest offer. The
    // star is still open, so the popup stays.
    server.replies("al.science.donate", R"({"scienceId": 770000, "star": 1, "currentPro": 95, "needPro": 100,
        "options": {"lowRes": 0, "lowNum": 50, "lowProgress": 5}})");
    pass(1s);
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 1);
    // 95 and 5 more make 100, which fills the star. The popup closes on the touch itself, without
    // waiting for the answer.
    touch(node(view, "m_btn1"));
    EXPECT_EQ(sent(), 2u);
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}

TEST_F(Donations, AnOpenPopupKeepsItsFormAndShowsTheRecord)
{
    // Leaves the record without offers: the price reads 0 and a press sends nothing.
    science().withdrawOffers();
    auto* view = open<AllianceScienceDonateView>(woods);
    EXPECT_EQ(textOf(node<CCLabelQJ>(view, "m_donate1Label")), "0") << "the server hasn't told its offers";
    press(view, "onClickBtn1");
    EXPECT_EQ(sent(), 0u);
    science().star = science().donate; // others have given the last one
    science().currentPro = science().needPro;
    // The record is now full, as if others had given. The bar must follow it, but the popup keeps
    // the long form it was opened with.
    post(ScienceController::donateChange);
    EXPECT_EQ(textOf(node<CCLabelQJ>(view, "m_barLabel")), "100/100");
    EXPECT_TRUE(node(view, "m_longNode")->isVisible());
}

TEST_F(Donations, TheGainIsToldWhenTheServerHasTakenTheGift)
{
    auto* view = open<AllianceScienceDonateView>(woods);
    // Taps, makes sure that nothing is announced yet, then delivers the answer and returns the
    // hint that follows. The empty hint before the answer also proves that no earlier one is left
    // over.
    const auto answered = [&](const char* answer)
    {
        tap(view, "m_btn1", 700ms);
        EXPECT_EQ(readHint(), "") << "the answer may be a refusal";
        server.replies("al.science.donate", answer);
        pass(100ms);
        return readHint();
    };
    // The gain told is 4, from the offer that was tapped, and not the 9 that the answer brings for
    // the next one.
    EXPECT_EQ(answered(R"({"scienceId": 770000, "star": 1, "currentPro": 10, "needPro": 100,
        "options": {"lowRes": 0, "lowNum": 50, "lowContribute": 9, "lowProgress": 5}})"),
              localText("115808", {"4", "4"}));
    EXPECT_EQ(answered(R"({"errorCode": "115163"})"), "");
    EXPECT_EQ(sent(), 2u);
}
