/*
 * Puts the VIP windows in front of a player and compares what they show after touches, drags and
 * refreshes. The first test works through the server: it changes the end time there, logs in again
 * and buys VIP time by tapping. The tests on Vip write points straight into player() and then
 * either open a window or post "vip.refresh", which tells an open one to read them again. Pointers
 * to a window are fetched anew whenever a test opens another.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCClipNode.h"
#include "controller/PopupViewController.h"
#include "engine/control/ScrollView.h"
#include "engine/node/Scene.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/WithRows.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/UseToolView.h"
#include "view/popup/offers/VipActiveView.h"
#include "view/popup/offers/VipDetailCell.h"
#include "view/popup/offers/VipDetailView.h"
#include "view/popup/offers/VipMainView.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

namespace
{
using VipInCity = Player;

class Vip : public WithRows
{
protected:
    void SetUp() override
    {
        WithRows::SetUp();
        // Runs after the base SetUp, so the effects are worked out from what that has prepared.
        player().updateVipEffect(true);
    }
};
} // namespace

TEST_F(VipInCity, VipTimeIsStartedFromTheDisplay)
{
    // The change is made on the server's side, so the game sees it only after the new log-in
    // below.
    Server::changesPlayer(R"({"vip": {"vipEndTime": 0}})");
    logInAgain();
    const int now = worldTime();
    // Makes sure no VIP time is running, since the check after the purchase counts from now and
    // not from an earlier end.
    ASSERT_LE(player().vipEndTime, now);
    tap(UIComponent::getInstance(), "m_vipNode");
    auto* vip = top<VipDetailView>();
    ASSERT_TRUE(vip);
    picture("vip-ended");
    tap(vip, "m_sprActive1");
    auto* items = top<UseToolView>();
    ASSERT_TRUE(items);
    tap(findDownwards<OneToolCell>(items).at(0), "m_buyBtn");
    picture("vip-time");
    sayYes();
    // 86400 seconds are one day. The 30 seconds of slack cover the time that the taps and pictures
    // take.
    EXPECT_NEAR(player().vipEndTime, now + 86400, 30);
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    EXPECT_EQ(top<VipDetailView>(), vip);
    picture("vip-runs");
}

TEST_F(Vip, TheBarAndThePagesFollowThePoints)
{
    auto* view = openPanel<VipDetailView>();
    // Covers both sides of the first threshold, the middle of a level and the end of the scale.
    // 499 points have no level yet but show the same texts as 500. At 750 the bar is half full,
    // 450 * 0.5 = 225 wide, and at 300000 it is full and still shows levels 9 and 10.
    const struct
    {
        int points;
        const char *left, *right;
        float filled;
    } cases[] = {{499, "level 1", "level 2", 0},
                 {500, "level 1", "level 2", 0},
                 {750, "level 1", "level 2", 0.5f},
                 {5000, "level 4", "level 5", 0},
                 {300000, "level 9", "level 10", 1}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.points);
        player().vipPoints = each.points;
        post("vip.refresh");
        EXPECT_EQ(shownTexts(node(view, "m_currentVIPText")), each.left);
        EXPECT_EQ(shownTexts(node(view, "m_NextVIPText")), each.right);
        EXPECT_FLOAT_EQ(findIn<CCClipNode>(node(view, "m_progressBarNode"))->getContentSize().width,
                        450 * each.filled);
    }

    // Whether there is a bar at all, the window decides when it opens.
    for (const int points : {499, 500})
    {
        SCOPED_TRACE(points);
        player().vipPoints = points;
        view = openPanel<VipDetailView>();
        // Swaps the two cases while the window is open: 499 becomes 500 and 500 becomes 499. The
        // visibility checked below must still follow the points it was opened with.
        player().vipPoints = 999 - points;
        post("vip.refresh");
        EXPECT_EQ(node(view, "m_barNode")->isVisible(), points == 500);
        EXPECT_EQ(node(view, "m_vipLeftTimeText")->isVisible(), points == 499);
    }
}

TEST_F(Vip, AFingerTurnsThePages)
{
    player().vipPoints = 500;
    auto* view = openPanel<VipDetailView>();
    const Point middle = middleOf(node(view, "m_listContainer"));
    const auto shows = [&] { return shownTexts(node(view, "m_currentVIPText")); };
    const auto swipe = [&](float way)
    {
        // The 5 units of vertical drift make sure that a slightly slanted drag still counts as
        // horizontal.
        drag(middle, middle + Point(way, 5));
        pass(500ms);
        return shows();
    };
    // Level 1 is the first page, so a drag to the right has nowhere to go. The same holds for
    // level 9 at the other end, after the loop.
    EXPECT_EQ(swipe(100), "level 1");
    for (int level = 2; level <= 9; ++level)
        EXPECT_EQ(swipe(-100), "level " + std::to_string(level));
    EXPECT_EQ(swipe(-100), "level 9");
    EXPECT_EQ(swipe(100), "level 8");
    EXPECT_THAT(findAll<VipDetailCell>(view), SizeIs(1));

    // New points arrive while a page is on its way.
    drag(middle, middle + Point(100, 0));
    post("vip.refresh");
    pass(1s);
    EXPECT_EQ(shows(), "level 1");
    EXPECT_EQ(swipe(-100), "level 2");

    tap(view, "m_barTouchNode", 500ms);
    EXPECT_TRUE(findIn<UseToolView>(scene()));
}

TEST_F(Vip, APageTellsWhatIsNewAndWhatGrows)
{
    // The two rows differ so that each outcome occurs. Attack is 5 in both and is listed without
    // growth, speedup goes from 5 to 7 and grows, and body and buystamina are missing from the
    // first and count from 0. Hurt, which the second row lacks, and troop, which is -1 there, get
    // no line.
    table("vip", R"(<vip id="7000" point="500" attack="5" speedup="5" hurt="3" troop="100"/>
                    <vip id="7001" point="900" attack="5" speedup="7" buystamina="2" troop="-1" body="4"/>)");
    // Emptied before updateVipEffect runs, so that levels read earlier do not stay beside the two
    // rows above.
    GlobalData::shared()->vipLevelData.clear();
    player().updateVipEffect(true);
    auto* page = open<VipDetailCell>(0);
    page->setPosition(13, 300);
    picture("vip-page");
    std::vector<std::string> rows;
    for (VipEffectCell* row : findDownwards<VipEffectCell>(page))
        rows.push_back(shownTexts(row) + (node(row, "m_rightAddFlag")->isVisible() ? " grows" : ""));
    EXPECT_THAT(rows, ElementsAre("Soldiers' attack|+5%|Soldiers' attack|+5%",
                                  "Stamina recovery|+0%|Stamina recovery|+4% grows",
                                  "Free speed-up|5min|Free speed-up|7min grows",
                                  "Stamina purchases a day|  +0|Stamina purchases a day|  +2 grows"));
    EXPECT_FLOAT_EQ(page->getHG(), 540);

    // To a player without a level, all that the first one gives.
    for (const auto& [points, benefits] : {std::pair(499, 4), {500, 3}})
    {
        player().vipPoints = points;
        EXPECT_THAT(findAll<VipActiveCell>(open<VipActiveView>()), SizeIs(benefits));
        touch({4, 4});
    }
}

TEST_F(Vip, TheOfferOfVipTimeLeadsToItsItems)
{
    player().vipPoints = 3000;
    auto* view = open<VipActiveView>();
    touch(node(view, "m_nodeTouch"));
    // Pressed on the same view that was touched just before, so that touch must not have closed
    // it.
    press(view, "onActiveBtnClick");
    pass(500ms);
    EXPECT_FALSE(findIn<VipActiveView>(scene()));
    EXPECT_TRUE(findIn<UseToolView>(scene()));
    EXPECT_TRUE(findIn<VipDetailView>(openPanel<VipMainView>()));
}
