/*
 * Checks the notices that pass over the game: hints, battle reports, rolling lines, announcement
 * banners, flying rewards and the light on buttons. Most of them live on one layer of the current
 * scene, and shown() tells which one is there. Hints and battle reports enter that layer when they
 * are created, while lines and banners are added by the test. The tests then let time pass, touch
 * the screen or post a message, and look at what is left, how far a banner is unfolded or where a
 * node has got to.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/base/Clock.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "kit/Game.h"
#include "model/GlobalData.h"
#include "model/MailMonsterInfo.h"
#include "view/guiExt/ButtonLightEffect.h"
#include "view/guiExt/FightVictory.h"
#include "view/guiExt/FlyHint.h"
#include "view/guiExt/FlyRewardPic.h"
#include "view/guiExt/FlyRollingText.h"
#include "view/guiExt/FlySystemUpdateHint.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

class PassingNotices : public Game
{
protected:
    FlyHint* hint(const std::string& content, const std::string& icon = "", const std::string& title = "")
    {
        return FlyHint::create(icon, title, content, 3, 0, false);
    }
    // Hints and battle reports appear here by themselves, so the tests look at this layer and add
    // their own nodes to it.
    Node* stage() { return SceneController::getInstance()->getCurrentLayerByLevel(5); }
    /** The one that is on the screen, or null. */
    Node* shown() { return stage()->getChildrenCount() == 1 ? stage()->getChildren().front() : nullptr; }
    void clearStage() { post(PassingNotice::removeAllHint); }
    void setTouched(float y) { PopupViewController::getInstance()->setTouchPos({320, y}); }
};

TEST_F(PassingNotices, HintsComeOneAfterTheOtherAndEachTextOnce)
{
    // Both are held here, as the second has to wait off the screen and the first leaves it during
    // the test. The third call repeats the first text with another icon, and a text that is
    // already there isn't taken again.
    const CCSafeObject<Node> first = hint("Saved");
    const CCSafeObject<Node> second = hint("Sent", "ui_wood.png", "Mail");
    hint("Saved", "ui_gold.png");
    EXPECT_EQ(shown(), first);
    pass(3s);
    EXPECT_EQ(shown(), first);
    pass(500ms);
    EXPECT_EQ(shown(), second);
    picture("FlyHint");
    clearStage();
    EXPECT_FALSE(shown());
}

TEST_F(PassingNotices, AHintOpensNearTheTouchButOnTheScreen)
{
    // The hint opens 140 above the touch up to a height of 766, and 140 below it from 767 on: 766
    // gives 906, 767 gives 627.
    const struct
    {
        float touched;
        float y;
    } cases[] = {{500, 640}, {766, 906}, {767, 627}, {1000, 860}};
    for (const auto& each : cases)
    {
        setTouched(each.touched);
        // The touched height serves as the text, since equal texts would be dropped. The place is
        // known at once, even while an earlier hint is still on the screen.
        EXPECT_EQ(hint(std::to_string(each.touched))->getPosition(), Point(320, each.y));
    }
}

TEST_F(PassingNotices, AHintStaysWhereItOpenedAlsoOverAQuestion)
{
    setTouched(300);
    const CCSafeObject<FlyHint> hint = this->hint("Mira has helped you");
    YesNoDialog::show("Leave the alliance?");
    pass(500ms);
    // 300 + 140, the height it opened at; the dialog that came later must not move it.
    EXPECT_EQ(hint->getPositionY(), 440);
}

TEST_F(PassingNotices, AHintOfAMailMakesWayAndTakesOneTap)
{
    setTouched(560);
    FlyHint* mail = hint("A letter");
    mail->setMailId("uid");
    pass(300ms);
    // The message that removes other hints only moves this one. It opened at 560 + 140 = 700, goes
    // to 820 with the first message and to 660 with the second.
    clearStage();
    EXPECT_EQ(mail->getPositionY(), 820);
    clearStage();
    EXPECT_EQ(mail->getPositionY(), 660);
    touch({320, 100});
    clearStage();
    EXPECT_EQ(shown(), mail);
    // A tap elsewhere changed nothing. The position is read now, because the messages have moved
    // the hint; after a tap on it, the next message removes it.
    touch(mail->getPosition());
    clearStage();
    EXPECT_FALSE(shown());
}

TEST_F(PassingNotices, TheShellsChatWindowShowsThemItself)
{
    // A static flag, so it is set back at the end, or later tests would get no hints. While it is
    // set, hints and banners of the chat type come back as null, but a shaking banner is still
    // made.
    ChatServiceGlintbox::isChatShowing = true;
    EXPECT_FALSE(hint("Saved"));
    EXPECT_FALSE(FlySystemUpdateHint::create(0, true, "News", FlyHintType::chat));
    EXPECT_TRUE(FlySystemUpdateHint::create(0, true, "News", FlyHintType::shaking));
    ChatServiceGlintbox::isChatShowing = false;
}

// The end of a battle

class BattleNotice : public PassingNotices
{
protected:
    /** A monster hunt that brought these amounts of gold. */
    FightVictory* hunt(int rewards)
    {
        ValueArray* list = ValueArray::create();
        for (int i = 0; i < rewards; ++i)
            list->add(ValueDict::createWithText("<dict><key>type</key><string>5</string><key>value</key>"
                                                "<string>12500</string></dict>"));
        auto* battle = MailMonsterInfo::create();
        battle->rewardList = list;
        auto* mail = MailMonsterCellInfo::create();
        mail->type = 18;
        mail->monsterList = ValueArray::create();
        mail->monsterList->add(battle);
        GlobalData::shared()->mailMap["1"] = mail;
        // The notice gets the mail's type as its text, not "1", the key under which the mail is
        // filed.
        return report("18", true);
    }
    FightVictory* report(const std::string& mail, bool victory)
    {
        FightVictory* notice = FightVictory::create(
            "Your 1,200 soldiers beat a band of wolves.\n30 were wounded.", 3, 0, false, victory);
        notice->setMailId(mail);
        notice->setData();
        notice->setPosition(320, 795);
        pass(400ms);
        return notice;
    }
};

TEST_F(BattleNotice, ShowsWhatTheHuntBrought)
{
    FightVictory* notice = hunt(5);
    picture("FightVictory");
    const auto& grid = node(notice, "m_rewardNode")->getChildren();
    ASSERT_EQ(grid.size(), 20u) << "frame, picture, name and amount of each";
    // Each reward takes four places in the list, so 0, 12 and 16 are the frames of the first,
    // fourth and fifth. Four fit in a row, from -210 to 210; the fifth starts the next row, 160
    // lower. Place 19 is the fifth's amount.
    EXPECT_EQ(grid[0]->getPosition(), Point(-210, -9));
    EXPECT_EQ(grid[12]->getPosition(), Point(210, -9));
    EXPECT_EQ(grid[16]->getPosition(), Point(-210, -169));
    EXPECT_EQ(grid[19]->getPosition(), Point(-210, -257.6f));
    EXPECT_STREQ(static_cast<CCLabelQJ*>(grid[19])->getString(), "+12,500");
    EXPECT_TRUE(node(notice, "m_haveRewardNode")->isVisible());
    EXPECT_FALSE(node(notice, "m_noRewardNode")->isVisible());
}

TEST_F(BattleNotice, OneAtATimeUntilAnotherNoticeComes)
{
    FightVictory* lost = report("some mail", false);
    picture("FightDefeat");
    EXPECT_TRUE(node(lost, "m_noRewardNode")->isVisible());
    report("some mail", true);
    // The second report is made but not shown, as one is already there. A hint does take its
    // place, and after that a new report can take the place of the hint.
    EXPECT_EQ(shown(), lost);
    FlyHint* next = hint("Saved");
    EXPECT_EQ(shown(), next);
    FightVictory* won = report("some mail", true);
    EXPECT_EQ(shown(), won);
    pass(4s);
    EXPECT_FALSE(shown());
}

// Rolling text and announcements

TEST_F(PassingNotices, ALineRollsAsOftenAsAsked)
{
    FlyRollingText* line =
        FlyRollingText::create("One\nline", 300, 24, {255, 255, 255}, 300, 2, "icon_horn.png");
    stage()->addChild(line);
    const float seconds = line->getRollingTime();
    // Two rounds over 380 at 300 a second would take about 2.53 seconds; the text's own width must
    // make it longer.
    EXPECT_GT(seconds, 2 * (300 + 80) / 300.f);
    pass(Seconds(seconds - 0.1));
    EXPECT_EQ(shown(), line);
    pass(200ms);
    EXPECT_FALSE(shown());
    // Zero rounds means without end, which is told by a time of 0.
    EXPECT_EQ(FlyRollingText::create("For ever", 300, 24, {}, 300, 0)->getRollingTime(), 0);
}

TEST_F(PassingNotices, AMaintenanceIsAnnouncedAgainAndAgain)
{
    const double now = serverTime();
    // The end is given in milliseconds, 303 seconds ahead. The banner is folded after 3 seconds,
    // open after 8, folded again after 28, open once more after 248 with 55 seconds left, and gone
    // after 308.
    auto* banner = FlySystemUpdateHint::create((now + 303) * 1000, false, "", FlyHintType::maintenance);
    banner->setPosition(320, 950);
    stage()->addChild(banner);
    pass(3s);
    EXPECT_EQ(banner->getScaleY(), 0);
    pass(5s);
    EXPECT_EQ(banner->getScaleY(), 1);
    picture("FlySystemUpdateHint");
    pass(20s);
    EXPECT_EQ(banner->getScaleY(), 0);
    pass(220s);
    EXPECT_EQ(banner->getScaleY(), 1);
    pass(60s);
    EXPECT_FALSE(shown());
}

TEST_F(PassingNotices, TheServersStopComesNearerWhileAStoreCoversTheGame)
{
    const double stop = (serverTime() + 1000) * 1000.0;
    auto* banner = FlySystemUpdateHint::create(stop, false, "", FlyHintType::maintenance);
    stage()->addChild(banner);
    pass(2s);
    EXPECT_EQ(banner->getScaleY(), 0);
    // Moves the clock by 500 seconds without running the frames between. The banner has to compare
    // the time with the stop: counting its own frames, it would still believe that almost 1000
    // seconds are left.
    Clock::pass(500);
    pass(2s);
    EXPECT_EQ(banner->getScaleY(), 1);
    Clock::pass(500);
    pass(2s);
    EXPECT_FALSE(shown());
}

TEST_F(PassingNotices, ANewBannerTakesThePlaceOfTheOldOne)
{
    const double end = (serverTime() + 60) * 1000.0;
    stage()->addChild(FlySystemUpdateHint::create(end, true, "The throne is empty.", FlyHintType::kingdom));
    auto* next = FlySystemUpdateHint::create(end, true, "Wolves!", FlyHintType::shaking);
    // Creating the new banner is enough to remove the old one; the new one isn't on the stage yet.
    EXPECT_FALSE(shown());
    stage()->addChild(next);
    pass(2s);
    EXPECT_EQ(next->getScaleY(), 1);
}

TEST_F(PassingNotices, OnlyANewerCountdownEndsOneToTheServersStop)
{
    const double end = (serverTime() + 600) * 1000.0;
    auto* countdown = FlySystemUpdateHint::create(end, false, "", FlyHintType::maintenance);
    stage()->addChild(countdown);
    // Neither this banner nor the last one is added to the stage, so shown() tells of the
    // countdown alone. Creating one of another type or posting the removal leaves it there;
    // creating another countdown doesn't.
    FlySystemUpdateHint::create(end, true, "Wolves!", FlyHintType::general);
    post(FlySystemUpdateHint::removeHint); // he leaves the list of alliances
    EXPECT_EQ(shown(), countdown);
    FlySystemUpdateHint::create(end, false, "", FlyHintType::maintenance);
    EXPECT_FALSE(shown());
}

// Rewards that fly, and light on buttons

TEST_F(PassingNotices, RewardsFlyIntoTheBagWhileTheScreenIsDim)
{
    UIComponent* hud = UIComponent::getInstance();
    stage()->addChild(hud);
    const int before = hud->getChildrenCount();
    // The second reward shares the first one's dimming, hence three new nodes and not four. One of
    // them is left after 1.15 seconds and none after 1.25, so the dimming doesn't outlast the last
    // icon.
    for (const float delay : {0.1f, 0.2f})
        FlyRewardPic::addFlyRewardAnim("goods", {200, 300}, "ui_gold.png", delay);
    EXPECT_EQ(hud->getChildrenCount(), before + 3) << "two icons, one dimming";
    pass(1150ms);
    EXPECT_EQ(hud->getChildrenCount(), before + 1);
    pass(100ms);
    EXPECT_EQ(hud->getChildrenCount(), before);
    hud->removeFromParent();
}

TEST_F(PassingNotices, LightSweepsOverAButton)
{
    auto* effect = ButtonLightEffect::create({220, 80}, {255, 255, 255}, false, 1);
    effect->setPosition(320, 500);
    stage()->addChild(effect);
    Node* light = effect->getChildren().front()->getChildren().front();
    pass(900ms);
    // The light rests at its left end for the first 0.9 seconds, is near the middle at 1.3, and
    // must stay exactly there once it is stopped.
    EXPECT_EQ(light->getPositionX(), -200);
    pass(400ms);
    effect->stopEffect();
    const float x = light->getPositionX();
    EXPECT_GT(x, -100);
    EXPECT_LT(x, 100);
    pass(2s);
    EXPECT_EQ(light->getPositionX(), x);
    // Started by hand, it needs no second of rest: after 0.6 seconds it is already at the right
    // end.
    effect->playEffect();
    pass(600ms);
    EXPECT_EQ(light->getPositionX(), 200);
}
