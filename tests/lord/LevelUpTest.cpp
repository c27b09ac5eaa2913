/*
 * Drives the level-up popup while the tests themselves write the server's answers. A test sets the
 * lord's level and the last rewarded level, lets the popup come up, touches it and counts the
 * levelUp.reward requests. The level celebrated is levelUpRewardLevel plus one. A request stays
 * open until reply answers it, so the state in between can be looked at too.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "kit/Shown.h"
#include "kit/WithGold.h"
#include "view/popup/lord/UserUpgradeView.h"

#include <gmock/gmock.h>

using testing::SizeIs;

using LevelUp = WithGold;

TEST_F(LevelUp, EachLevelIsCelebratedAndATouchTakesItsGifts)
{
    // The popup follows the rewarded level and not the lord's own: 8 + 1 makes Level 9 although he
    // stands at 12, which leaves 10 to 12 for later popups.
    global()->maxPlayerLevel = 60;
    global()->playerInfo.level = 12;
    global()->levelUpRewardLevel = 8;
    auto* popup = open<UserUpgradeView>();
    pass(1s);
    picture("UserUpgradeFireworks");
    expectTexts(popup, {"Level 9", "+120", "+1"});
    touch(Point(320, 900));
    frame();
    EXPECT_EQ(popups(), 0);
    ASSERT_THAT(server.sent("levelUp.reward"), SizeIs(1));
    EXPECT_EQ(server.sent("levelUp.reward")[0]["level"], "9");
    reply("levelUp.reward", R"({"reward": []})");
    pass(3s);
    EXPECT_EQ(popups(), 1) << "the next level's";
}

TEST_F(LevelUp, ItNamesTheRunestoneAmongItsGifts)
{
    for (const int level : {2, 7}) // the first one with gifts, and the one after a level without any
    {
        global()->levelUpRewardLevel = level - 1;
        expectTexts(open<UserUpgradeView>(), {"Runestones", "+1", "Runestone"});
    }
}

TEST_F(LevelUp, TwoLevelsAtOnceAreCelebratedOneAfterTheOther)
{
    global()->maxPlayerLevel = 60;
    global()->playerInfo.level = 2;
    global()->levelUpRewardLevel = 2;
    // Both pushes arrive before any time passes, so the second level is reached while the first is
    // still uncelebrated.
    for (const int level : {3, 4})
        push("push.user.update", json(R"({"maxExp": 100, "level": ?})", level));
    pass(1s);
    expectTexts(top<UserUpgradeView>(), {"Level 3"});
    touch(Point(320, 900));
    pass(1s);
    EXPECT_EQ(popups(), 0);
    reply("levelUp.reward", R"({"reward": []})");
    pass(3s);
    expectTexts(top<UserUpgradeView>(), {"Level 4"});
}

TEST_F(LevelUp, GiftsThatAreOnTheirWayAreNotAskedForAgain)
{
    global()->playerInfo.level = 3;
    global()->levelUpRewardLevel = 2;
    // No reply comes in either round, so the rewarded level stays at 2 and the popup for level 3
    // returns. The second touch must not send a second request.
    for (int entrance = 0; entrance < 2; ++entrance)
    {
        post("PlayerLevelup");
        pass(1s);
        top<UserUpgradeView>();
        touch(Point(320, 900));
        pass(1s);
    }
    EXPECT_THAT(server.sent("levelUp.reward"), SizeIs(1));

    // This time the reply comes before the touch. Level 3 is then rewarded, and asking for 4 would
    // run ahead of the lord.
    post("PlayerLevelup");
    pass(1s);
    reply("levelUp.reward", R"({"reward": []})");
    touch(Point(320, 900));
    pass(1s);
    EXPECT_EQ(popups(), 0);
    EXPECT_THAT(server.sent("levelUp.reward"), SizeIs(1)) << "nor those of a level that he hasn't reached";
}

TEST_F(LevelUp, ASharedLevelTakesItsGiftsByItself)
{
    global()->levelUpRewardLevel = 4;
    global()->maxPlayerLevel = 60;
    auto* popup = open<UserUpgradeView>();
    expectTexts(popup, {"Level 5"});
    touch(node(popup, "m_fbShareBtn"));
    ASSERT_EQ(popups(), 1) << "only a touch beside the button takes the gifts";
    EXPECT_FALSE(isEnabled(popup, "m_fbShareBtn"));
    EXPECT_TRUE(global()->externalPageOpen);
    // The end of the share dialog takes the gifts without a further touch.
    post("MFBFeedDialogResult");
    pass(500ms);
    EXPECT_EQ(popups(), 0);
    EXPECT_FALSE(global()->externalPageOpen);
    EXPECT_THAT(server.sent("levelUp.reward"), SizeIs(1));
}
