/*
 * Checks the smaller panels of the settings: switches, translation, flags, servers, guide,
 * consents, rating and help. Fingers are played one by one, with land() and lift(), or as whole
 * touches and drags, and the outcome is read from saved values, from requests and from the
 * position of nodes. Where the server has a say, the test answers through reply() or lets the
 * request fail, so it controls what the panel knows at each step. The saved values outlive a test,
 * which is why the fixture puts them back.
 */
#include "Net/NetController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/View.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/lord/GeneralsPopupView.h"
#include "view/popup/settings/EvaluationView.h"
#include "view/popup/settings/FiveStarTaskView.h"
#include "view/popup/settings/FlagSettingView.h"
#include "view/popup/settings/HelpView.h"
#include "view/popup/settings/HowToPlayView.h"
#include "view/popup/settings/InnerSettingView.h"
#include "view/popup/settings/KoreaPermitPopUPView.h"
#include "view/popup/settings/LanguageSettingView.h"
#include "view/popup/settings/LanguageTranslationCell.h"
#include "view/popup/settings/LoginServiceView.h"
#include "view/popup/settings/ServerListCell.h"

#include <algorithm>

namespace
{
class SettingsMenus : public Game
{
protected:
    void TearDown() override
    {
        // True is also what the tests assume for a key that was never saved.
        for (const char* key : {"isEffectOn", "isBGMusicOn", "TASK_TIPS_ON"})
            UserDefaults::shared()->setBool(key, true);
        for (const char* key : {"LanguageTranslation.set.en", "service_terms_check"})
            UserDefaults::shared()->remove(key);
        Game::TearDown();
    }
    static PlayerInfo& player() { return GlobalData::shared()->playerInfo; }
};
} // namespace

TEST_F(SettingsMenus, SwitchesTurnWithATapAndKeepWhatTheyTurned)
{
    auto* panel = openPanel<InnerSettingView>();
    // Taken from top to bottom, so the index is the row on screen: 0 holds effects and music, 1
    // the tips, 2 the colours.
    const std::vector<InnerCell*> rows = findDownwards<InnerCell>(panel);
    ASSERT_EQ(rows.size(), 3u);
    const auto isOn = [](const char* key) { return UserDefaults::shared()->getBool(key, true); };
    const Point music = middleOf(node(rows[0], "m_12touchBtnBg"));
    // A drag straight up counts as scrolling, although it begins on the switch.
    drag(music, music + Point(0, 40));
    pass(1s);
    EXPECT_TRUE(isOn("isBGMusicOn")) << "the finger has scrolled";
    touch(node(rows[0], "m_12touchBtnBg"));
    EXPECT_FALSE(isOn("isBGMusicOn"));
    EXPECT_TRUE(isOn("isEffectOn"));
    // The knob stands at -29 when the switch is off and at 29 when it is on.
    EXPECT_EQ(node(rows[0], "m_12touchBtn1")->getPositionX(), -29);
    EXPECT_TRUE(node(rows[0], "m_musicOffSpr")->isVisible());
    touch(node(rows[0], "m_11touchBtnBg"));
    EXPECT_FALSE(isOn("isEffectOn"));
    touch(node(rows[1], "m_2touchBtnBg"));
    EXPECT_FALSE(isOn("TASK_TIPS_ON"));
    // Mostly sideways, 60 against 15, so this drag slides the switch instead of scrolling the
    // list.
    drag(music, music + Point(60, 15));
    pass(1s);
    EXPECT_TRUE(isOn("isBGMusicOn")) << "a switch may be slid";

    // The player's record follows the server.
    touch(node(rows[2], "m_2touchBtnBg"));
    ASSERT_EQ(server.sent("colorblind.set").size(), 1u);
    EXPECT_EQ(server.sent("colorblind.set")[0]["set"], "1");
    // The value must not change before the server has agreed.
    EXPECT_FALSE(player().colorblind);
    reply("colorblind.set", R"({"show": 1})");
    EXPECT_TRUE(player().colorblind);
    // Both ways to fail are tried: first a refusal, then no answer at all. The knob moves at the
    // touch, from 29 to -29, and has to return.
    for (const bool isLost : {false, true})
    {
        touch(node(rows[2], "m_2touchBtnBg"));
        EXPECT_EQ(node(rows[2], "m_2touchBtn1")->getPositionX(), -29);
        isLost ? giveUp() : reply("colorblind.set", R"({"errorCode": "E100000"})");
        pass(100ms);
        EXPECT_EQ(node(rows[2], "m_2touchBtn1")->getPositionX(), 29) << "it shows what was not done";
    }

    // A new panel must read the saved value: the tips were turned off above.
    auto* again = openPanel<InnerSettingView>();
    EXPECT_EQ(node(findDownwards<InnerCell>(again)[1], "m_2touchBtn1")->getPositionX(), -29);
}

TEST_F(SettingsMenus, OnlyTheFingerThatHasPressedASwitchTurnsIt)
{
    auto* panel = openPanel<InnerSettingView>();
    const std::vector<InnerCell*> rows = findDownwards<InnerCell>(panel);
    ASSERT_EQ(rows.size(), 3u);
    // One digit for each setting, in the order effects, music, tips. So "011" means that the
    // effects alone are off.
    const auto settings = []
    {
        std::string on;
        for (const char* key : {"isEffectOn", "isBGMusicOn", "TASK_TIPS_ON"})
            on += UserDefaults::shared()->getBool(key, true) ? '1' : '0';
        return on;
    };
    const Point effects = middleOf(node(rows[0], "m_11touchBtnBg"));
    const Point music = middleOf(node(rows[0], "m_12touchBtnBg"));
    const Point tips = middleOf(node(rows[1], "m_2touchBtnBg"));
    // The first finger presses a switch, the second lands elsewhere, and just the pressed switch
    // may turn. When effects are pressed and music is touched too, the result is "011" and not
    // "001".
    const struct
    {
        const char* second;
        Point pressed;
        Point other;
        const char* turned;
    } cases[] = {{"beside the switches", effects, middleOf(node(rows[0], "m_TitleText")), "011"},
                 {"on the other switch", effects, music, "011"},
                 {"on the same switch", effects, effects + Point(5, 0), "011"},
                 {"beside a single switch", tips, middleOf(node(rows[1], "m_TitleText")), "110"}};
    // Each case runs twice, with either finger leaving first, since the result must not depend on
    // that order.
    for (const auto& [second, pressed, other, turned] : cases)
        for (const size_t firstLifted : {0u, 1u})
        {
            SCOPED_TRACE(std::string(second) + (firstLifted ? ", which leaves first" : ""));
            land({pressed});
            land({other});
            lift(firstLifted);
            lift();
            EXPECT_EQ(settings(), turned);
            // Turns the switch back, which brings the next round to "111" and shows that no press
            // is left over.
            touch(pressed);
            EXPECT_EQ(settings(), "111");
        }
    EXPECT_TRUE(server.sent("colorblind.set").empty());

    // A finger that is never lifted from its switch
    land({effects});
    // Another panel covers the switch while the finger is down. The lift then must not turn it,
    // and the switch has to work again once the panel is gone.
    PopupBaseView* above = openPanel<LanguageSettingView>();
    lift();
    above->closeSelf();
    pass(1s);
    ASSERT_EQ(top(), panel);
    EXPECT_EQ(settings(), "111");
    touch(effects);
    EXPECT_EQ(settings(), "011") << "the row has left the stage meanwhile";
    land({effects});
    const int finger = 0;
    // The system takes the touch away, as a phone call does. The function takes arrays, here with
    // a single finger of id 0. The later lift() must have no effect.
    View::shared()->touchesCancel(1, &finger, &effects.x, &effects.y);
    lift();
    EXPECT_EQ(settings(), "011");
    touch(effects);
    EXPECT_EQ(settings(), "111") << "a call has taken the finger away";
}

TEST_F(SettingsMenus, ALanguageIsNoLongerTranslatedAfterATap)
{
    auto* panel = openPanel<LanguageSettingView>();
    auto* english = findIn<LanguageTranslationCell>(panel);
    const Point place = node(english, "m_touchBtnCloseBg")->convertToWorldSpace({40, 20});
    // An upward drag of 31 is a scroll, so nothing is saved.
    drag(place, place + Point(0, 31));
    EXPECT_EQ(UserDefaults::shared()->getText("LanguageTranslation.set.en"), "");
    pass(1s);
    // The node is looked up again, because the scrolling may have moved it from the place computed
    // above.
    touch(node(english, "m_touchBtnCloseBg"));
    EXPECT_EQ(UserDefaults::shared()->getText("LanguageTranslation.set.en"), "1");
    EXPECT_EQ(asked("setDisableLang").back(), "en");
    // The second touch allows the translation again, and the shell gets an empty list.
    touch(node(english, "m_touchBtnCloseBg"));
    EXPECT_EQ(asked("setDisableLang").back(), "");
    const Point track = middleOf(node(english, "m_touchBtnCloseBg"));
    drag(track, track - Point(60, 0));
    EXPECT_EQ(asked("setDisableLang").back(), "en") << "a switch may be slid";
}

TEST_F(SettingsMenus, AConfirmedFlagIsThePlayersAtOnce)
{
    player().flag = 0;
    auto* panel = openPanel<FlagSettingView>();
    const std::vector<FlagSettingCell*> flags = findAll<FlagSettingCell>(panel);
    // One cell for each flag, in the order of their numbers, so flags[5] below is the flag 5 that
    // is sent.
    EXPECT_EQ(flags.size(), 116u);
    EXPECT_TRUE(node(flags[0], "m_iconBG")->isVisible());
    touch(node(flags[5], "m_iconBG"));
    auto* question = top<YesNoDialog>();
    ASSERT_TRUE(question);
    touch(node(question, "m_btnOk"));
    EXPECT_EQ(popups(), 0);
    // The flag changes in the game before the server has answered.
    EXPECT_EQ(player().flag, 5);
    ASSERT_EQ(server.sent("user.update.flag").size(), 1u);
    EXPECT_EQ(server.sent("user.update.flag")[0]["flag"], "5");
    player().pic = "g007";
    // Opened while the flag is still 5, so its label has to be corrected when the refusal arrives.
    auto* lord = openPanel<GeneralsPopupView>();
    reply("user.update.flag", R"({"errorCode": "E100001"})");
    // A refusal brings back the flag from before the choice.
    EXPECT_EQ(player().flag, 0) << "the server refused it";
    EXPECT_THAT(textsShownIn(top()), testing::Contains(localText("E100001")));
    expectTexts(node(lord, "m_flagLabel"), {player().getFlagName()});
}

TEST_F(SettingsMenus, TheServersAreAskedForOnce)
{
    NetController::shared()->setIp("game.test");
    auto* panel = openPanel<LoginServiceView>(3);
    await([] { return !GlobalData::shared()->serverList.empty(); });
    picture("LoginServiceView-list");
    EXPECT_EQ(findAll<ServerListCell>(panel).size(), 2u); // that of the player, and it again in the list
    // The second panel must use the list that was already loaded and not add the same servers
    // again.
    EXPECT_EQ(findAll<ServerListCell>(openPanel<LoginServiceView>(3)).size(), 2u);
    // The log tells how often the list was fetched: once for two panels.
    EXPECT_EQ(std::ranges::count_if(logged(), [](const std::string& line)
                                    { return line.find("change URL") != std::string::npos; }),
              1);
    // The device's id must not appear in the log.
    for (const std::string& line : logged())
        EXPECT_EQ(line.find("uuid="), std::string::npos) << line;
}

TEST_F(SettingsMenus, TheGuideUnrollsAndAScrolledListReachesItsEnd)
{
    auto* guide = open<HowToPlayView>();
    pass(800ms);
    // Fully unrolled, the panel leaves 140 units of the screen's height free.
    EXPECT_EQ(node<NineSprite>(guide, "m_bg")->getPreferredSize().height, height - 140);
    picture("HowToPlayView-open");
    EXPECT_TRUE(node(guide, "m_bottom")->isVisible());
    // Six drags of 500 units pull the text further than it is long. The mark at the bottom must
    // then be gone.
    for (int i = 0; i < 6; ++i)
        drag({320, 300}, {320, 800});
    pass(1s);
    picture("HowToPlayView-end");
    EXPECT_FALSE(node(guide, "m_bottom")->isVisible());
    // The two touches lie 20 units apart, on either side of the panel's edge: the first leaves it
    // open, the second closes it.
    touch({320, 150});
    EXPECT_EQ(popups(), 1);
    touch({320, 130});
    EXPECT_EQ(popups(), 0);
}

TEST_F(SettingsMenus, TheGameWaitsForBothConsents)
{
    // Forty long paragraphs make the text much taller than the panel, so the list has to scroll.
    const std::vector<std::string> text(
        40, "A paragraph of the terms, which is longer than one line of the panel.");
    auto* view = open<KoreaPermitPopUPView>("", "", text, "", text);
    auto* list = findIn<ScrollView>(node(view, "m_viewContainer1"));
    ASSERT_TRUE(list);
    // The height is first an estimate. It grows after the list has been moved, so it must be read
    // before that.
    const float measured = list->getContentSize().height;
    list->setContentOffset({0, 0});
    pass(500ms);
    EXPECT_GT(list->getContentSize().height, measured);
    // One consent alone must save nothing. The second one writes "ok" and closes the panel.
    press(view, "onBtn2Click");
    EXPECT_EQ(UserDefaults::shared()->getText("service_terms_check"), "");
    press(view, "onBtn1Click");
    EXPECT_EQ(UserDefaults::shared()->getText("service_terms_check"), "ok");
    pass(1s);
    EXPECT_EQ(popups(), 0);
}

TEST_F(SettingsMenus, ARatingIsAskedForUntilThePlayerHasDecided)
{
    struct
    {
        const char* touched;
        bool asksAgain;
        // A running total over the rows, not a number for each row. The row that sends the request
        // therefore stands last.
        size_t refusals;
    } const cases[] = {{"m_touchNode1", true, 0}, {"m_touchNode2", false, 0}, {"m_touchNode0", false, 1}};
    for (const auto& [touched, asksAgain, refusals] : cases)
    {
        // Set again in each round, since the round before may have turned it off.
        GlobalData::shared()->ratePromptOn = true;
        touch(node(open<EvaluationView>(), touched));
        EXPECT_EQ(popups(), 0) << touched;
        EXPECT_EQ(GlobalData::shared()->ratePromptOn, asksAgain) << touched;
        EXPECT_EQ(server.sent("grade.never.show").size(), refusals) << touched;
    }
    press(open<FiveStarTaskView>(), "onGoClick");
    EXPECT_EQ(server.sent("praise.receive").size(), 1u);
    EXPECT_EQ(popups(), 0);
}

TEST_F(SettingsMenus, APageOfHelpFillsItsPanel)
{
    auto* view = open<HelpView>();
    // The page itself is shown by the shell's web view, so the test looks for the request to open
    // it.
    EXPECT_FALSE(asked("displayWebView").empty());
    EXPECT_TRUE(view);
}
