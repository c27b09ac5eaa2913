/*
 * Drives the moderators' panels with answers written by the test itself. A panel is opened,
 * reply() hands it the server's message, and the test reads what the panel shows and which
 * requests it sends. The order matters: a request is answered or refused before the next touch, as
 * the panels behave differently while an answer is due.
 */
#include "Ext/CCCommonUtils.h"
#include "controller/WorldController.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "view/popup/settings/MODContactView.h"
#include "view/popup/settings/MODLanguageView.h"
#include "view/popup/settings/MODView.h"

namespace
{
class ModeratorPanels : public Game
{
protected:
    static PlayerInfo& player() { return GlobalData::shared()->playerInfo; }
};
} // namespace

TEST_F(ModeratorPanels, TheModeratorSpeaksTheLanguageThatThePlayerChose)
{
    auto* panel = openPanel<MODContactView>();
    press(panel, "onClickLanBtn"); // before the server has told the languages
    EXPECT_EQ(top(), panel);
    // The unknown code "xx" must get a cell too, hence five cells for five entries.
    reply(
        "modlang.list.get",
        R"({"langlist": [{"lang": "en"}, {"lang": "fr"}, {"lang": "zh_TW"}, {"lang": "de"}, {"lang": "xx"}]})");
    press(panel, "onClickLanBtn");
    pass(1s);
    picture("MODLanguageView2");
    auto* list = top();
    ASSERT_EQ(findAll<MODLanguageViewCell>(list).size(), 5u);
    // Index 1 is French, the second entry of the answer above.
    tap(findAll<MODLanguageViewCell>(list)[1], "m_iconBG");
    EXPECT_EQ(top(), panel);
    EXPECT_EQ(spritesShownIn(panel, "FR.png").size(), 1u);
    press(panel, "onClickSendMail");
    ASSERT_EQ(server.sent("mod.choose").size(), 1u);
    EXPECT_EQ(server.sent("mod.choose")[0]["lang"], "fr");
}

TEST_F(ModeratorPanels, AModeratorCollectsHisGoldWhenItIsDue)
{
    player().gmFlag = 2;
    auto* panel = openPanel<MODView>();
    EXPECT_FALSE(node(panel, "m_managerBtn")->isVisible());
    const double now = WorldController::getInstance()->getTime();
    // Takes the milliseconds until the gold is due. The last time is set to now + left - 1000 and
    // the interval is 1000, so the sum is now + left. The format %.0f writes the large number
    // without fraction or exponent.
    const auto info = [&](double left)
    {
        reply("mod.get.gold.info",
              CCCommonUtils::format(R"({"lastModGoldGetTime": "%.0f", "modGoldGetTimeInterval": "1000",
                                                            "modGoldAmount": 50})",
                                    now + left - 1000));
    };
    // 3661500 ms are 1 hour, 1 minute and 1.5 seconds. The last digit is left out of the check
    // because the clock runs on.
    info(3661500);
    picture("MODView-waits");
    EXPECT_NE(shownTexts(panel).find("01:01:0"), std::string::npos);
    EXPECT_FALSE(isEnabled(panel, "m_rewardBtn"));
    touch(node(panel, "m_rewardBtn"));
    EXPECT_EQ(server.sent("mod.get.gold").size(), 0u);

    auto* later = openPanel<MODView>();
    // Due five seconds ago, so the button can be used at once.
    info(-5000);
    touch(node(later, "m_rewardBtn"));
    // The second touch comes before the answer and must not send another request.
    touch(node(later, "m_rewardBtn"));
    EXPECT_EQ(server.sent("mod.get.gold").size(), 1u);
    reply("mod.get.gold", R"({"errorCode": "E100000"})");
    pass(1s);
    touch(node(later, "m_rewardBtn"));
    EXPECT_EQ(server.sent("mod.get.gold").size(), 2u) << "after a refusal";
    // The answer carries the new total, not the amount to add.
    reply("mod.get.gold", R"({"gold": 1550})");
    EXPECT_EQ(player().gold, 1550);
    EXPECT_EQ(server.sent("mod.get.gold.info").size(), 3u);
}

TEST_F(ModeratorPanels, SomeLanguagesHaveSeveralCodes)
{
    openPanel<MODLanguageView>();
    // The second argument chooses the result: 1 gives the language's own name, 0 the file of its
    // flag. A code without an entry, such as the upper-case EN, gives an empty string.
    EXPECT_EQ(getStringByType("zh_CN", 1), "简体中文");
    EXPECT_EQ(getStringByType("pt", 0), "BrPr.png");
    EXPECT_EQ(getStringByType("EN", 0), "");
}
