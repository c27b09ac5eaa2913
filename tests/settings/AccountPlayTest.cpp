/*
 * Plays whole account stories against a test server: changing language, name and account, paying,
 * starting a new game, binding platforms and collecting gifts. The fixture walks the path a player
 * takes, from the lord's panel to the settings to one of their cells, and the tests go on from the
 * panel that is then on top. Results are read from the screen, from the requests the server got
 * and from the values saved on the device. GlobalData is shared state that a login fills anew, so
 * a test copies the uid or gold it wants to compare before it logs in again.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/PayController.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "kit/Ask.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Speak.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "view/guiExt/FlySystemUpdateHint.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/GeneralsPopupView.h"
#include "view/popup/settings/CDkeyPopUpView.h"
#include "view/popup/settings/ChangeNickNameView.h"
#include "view/popup/settings/LanguageSettingView.h"
#include "view/popup/settings/SetAccountNextView.h"
#include "view/popup/settings/SetAccountView.h"
#include "view/popup/settings/SettingPopUpView.h"
#include "view/popup/settings/WarningView.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <set>

using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace
{
/** The game's texts in a language, as the app ships them. */
std::set<std::string> wordings(const std::string& language)
{
    // The texts are looked up beside the running executable, so the working directory of the test
    // run does not matter.
    const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "Resources/local";
    std::ifstream file(folder / ("text_" + language + ".ini"));
    std::set<std::string> texts;
    // The text is whatever follows the first equals sign, so "a=b=c" gives "b=c", and a line
    // without a sign is skipped. A file that cannot be opened gives an empty set and no error.
    for (std::string line; std::getline(file, line);)
        if (const size_t sign = line.find('='); sign != std::string::npos)
            texts.insert(line.substr(sign + 1));
    return texts;
}

/** The player in his city, with the account that the shell's social network knows. */
class AccountPlay : public Player
{
protected:
    void TearDown() override
    {
        // A test that stops between two language choices would otherwise leave its language to the
        // next test, which looks for English wordings.
        if (LocalController::shared()->getLanguageFileName() != "en")
            speak("en");
        Player::TearDown();
    }
    // Compares whole texts with the shipped wordings, so a text put together from a wording and a
    // value is not found. Wordings that are the same in both languages are left out, as they would
    // not tell which language is shown.
    std::vector<std::string> frenchOnScreen() const
    {
        // Static, so the two files are read once for the whole run.
        static const std::set<std::string> french = wordings("fr");
        static const std::set<std::string> english = wordings("en");
        std::vector<std::string> shown = textsShownIn(scene());
        std::erase_if(shown, [](const std::string& text)
                      { return !french.contains(text) || english.contains(text); });
        return shown;
    }
    static PlayerInfo& me() { return GlobalData::shared()->playerInfo; }
    static std::string saved(const char* key) { return UserDefaults::shared()->getText(key); }

    // The two seconds let the panel open before the top one is taken.
    GeneralsPopupView* openLord()
    {
        UIComponent::getInstance()->showRoleInfo();
        pass(2s);
        return top<GeneralsPopupView>();
    }
    void openAccount() { openSetting(0); }
    // The place counts the cells in the order in which findAll returns them: 0 opens the account,
    // 1 the languages. A failed ASSERT leaves this helper but not the test that called it, which
    // is why tests check the next panel themselves.
    void openSetting(size_t place)
    {
        tap(openLord(), "m_clickNode3");
        auto* settings = top<SettingPopUpView>();
        ASSERT_TRUE(settings);
        picture("Settings");
        // at() throws when there are fewer cells than expected, which fails the test instead of
        // reading past the end.
        touch(findAll<SettingCell>(settings).at(place)->getIcon());
        pass(1s);
    }
    // Picks a language by its place in the list, where 0 is English and 1 French, and agrees to
    // the question. The game then starts again, so pointers to panels or nodes from before the
    // call must not be used after it.
    void chooseLanguage(size_t place)
    {
        openSetting(1);
        picture("Languages");
        const auto offered = findAll<LanguageSettingCell>(top<LanguageSettingView>());
        ASSERT_GT(offered.size(), place);
        tap(offered[place], "m_iconBG");
        sayYes();
        // Both conditions are needed: the player's data must have been loaded and the city must
        // stand before the screen can be judged.
        await([] { return GlobalData::shared()->initFinished && city(); });
        pass(4s);
    }
};
} // namespace

TEST_F(AccountPlay, HeChangesLanguageNameAndAccountAndNothingOfTheOldOnesShows)
{
    chooseLanguage(1);
    // Proves that the search does find French. Without it the next check for an empty list would
    // also pass if the French file had not been read.
    EXPECT_THAT(frenchOnScreen(), Not(IsEmpty()));
    chooseLanguage(0);
    EXPECT_THAT(frenchOnScreen(), IsEmpty());
    EXPECT_EQ(popups(), 0);

    tap(openLord(), "m_changeNameSp");
    auto* rename = top<ChangeNickNameView>();
    ASSERT_TRUE(rename);
    // The server has another player called Edda, whose game this test takes over further down.
    findIn<InputFieldMultiLine>(rename)->setText("Edda");
    // The name is checked while it is being typed, so the verdict is awaited before the button is
    // touched.
    pass(200ms);
    picture("NameTaken");
    EXPECT_THAT(shownTexts(rename), HasSubstr("This name is taken."));
    findIn<InputFieldMultiLine>(rename)->setText("Osric");
    pass(200ms);
    picture("NameFree");
    tap(rename, "m_okBtn");
    // The question may or may not come up. If another panel is on top, the cast gives null and the
    // test goes on.
    if (auto* question = dynamic_cast<YesNoDialog*>(top()))
        tap(question, "m_btnOk");
    EXPECT_EQ(me().name, "Osric");
    // The lord's panel lay open under the rename and has to show the new name without being opened
    // again.
    EXPECT_THAT(shownTexts(top<GeneralsPopupView>()), HasSubstr("Osric"));
    closeAll();

    // From here the shell reports the social account that belongs to Edda's game, uid 1000900.
    setProperty("shell.socialUid", "100200900");
    openAccount();
    auto* account = top<SetAccountView>();
    ASSERT_TRUE(account);
    picture("Account");
    EXPECT_THAT(shownTexts(account), HasSubstr("Osric"));
    tap(account, "m_changeBtn");
    picture("SwitchAccount");
    tap(top<SetAccountNextView>(), "m_facebookLoginBtn");
    EXPECT_THAT(shownTexts(top<YesNoDialog>()), HasSubstr("Edda"));
    sayYes();
    pass(1s);
    // Searches the container again at each call, because the hint that it finds before the switch
    // should be gone after it.
    const auto serverStop = []
    { return findIn<FlySystemUpdateHint>(LuaController::getInstance()->getChatNoticeContainer()); };
    // The hint takes its end in milliseconds, hence the factor. With 3000 seconds to go it cannot
    // run out during the test, so its absence later is due to the switch.
    CCCommonUtils::flySystemUpdateHint((serverTime() + 3000) * 1000.0, true, "", FlyHintType::maintenance);
    EXPECT_TRUE(serverStop());
    // The second yes carries out the switch. The hint was raised between the two questions, so
    // that it is on screen when the game is left.
    sayYes();
    await([] { return GlobalData::shared()->initFinished && city(); });
    pass(2s);
    EXPECT_FALSE(serverStop()) << "of the server that he left";
    EXPECT_EQ(me().uid, "1000900");
    EXPECT_EQ(popups(), 0);
    EXPECT_THAT(shownTexts(openLord()), AllOf(HasSubstr("Edda"), Not(HasSubstr("Osric"))));
    EXPECT_EQ(saved("facebookUserID"), "100200900");
    closeAll();

    // Back to the social account of the first game, which was renamed above. The question must
    // carry the new name and not the one from the start.
    setProperty("shell.socialUid", "100200300");
    openAccount();
    tap(top<SetAccountView>(), "m_changeBtn");
    tap(top<SetAccountNextView>(), "m_facebookLoginBtn");
    picture("SwitchBack");
    EXPECT_THAT(shownTexts(top<YesNoDialog>()), HasSubstr("Osric")) << "the name that he has by now";
}

TEST_F(AccountPlay, ARenameThatTheServerNeverHeardIsToldAndCanBeTriedAgain)
{
    tap(openLord(), "m_changeNameSp");
    auto* rename = top<ChangeNickNameView>();
    ASSERT_TRUE(rename);
    findIn<InputFieldMultiLine>(rename)->setText("Osric");
    pass(200ms);
    // Must come before the tap that sends the request, so that the rename is still unanswered when
    // the line drops.
    server.holds("user.modify.nickName");
    tap(rename, "m_okBtn");
    takeHints(); // that the scroll was used
    server.loses("user.modify.nickName");
    Server::dropsLine();
    // Earlier hints were taken away above, so a text found here comes from the lost request.
    EXPECT_NE(takeHintsMeanwhile([this] { pass(1s); }), "");
    pass(8s);
    EXPECT_EQ(me().name, "Aldric");
    // The same panel must still be on top, as its pointer is used for the second attempt.
    ASSERT_EQ(top(), rename);
    tap(rename, "m_okBtn");
    EXPECT_EQ(me().name, "Osric");
}

TEST_F(AccountPlay, APurchaseWaitsForTheAccountThatHasPaid)
{
    // Logs in to the game whose uid is stored on the device. The ASSERT ends just this lambda, so
    // the test goes on after a failed login.
    const auto playAs = [this](const char* uid)
    {
        UserDefaults::shared()->setText("game_uid", uid);
        logInAgain();
        ASSERT_EQ(me().uid, uid);
    };
    const int gold = me().gold;
    Server::holds("pay");
    PayController::getInstance()->callPayment(GoldExchangeController::findPack("9001"), "GoldExchangeView");
    pass(1s);
    // The payment was held and is now lost, so the purchase is left without an answer when the
    // player changes.
    Server::loses("pay");
    // The number of requests so far is the baseline: the other account must not add one.
    const size_t sent = server.sent("pay").size();

    playAs("1000900");
    const int othersGold = me().gold;
    // Ten seconds leave room for a repeated request, which must not come while another account is
    // playing.
    pass(10s);
    EXPECT_EQ(server.sent("pay").size(), sent);
    EXPECT_EQ(me().gold, othersGold);
    playAs("1000001");
    pass(10s);
    // The pack brings 500 gold. The exact sum also fails if the purchase were credited twice.
    EXPECT_EQ(me().gold, gold + 500);
}

TEST_F(AccountPlay, ANewGameForABoundAccountIsConfirmedOnceAndTheAccountLeadsBackToTheFormer)
{
    const std::string former = me().uid;
    const int gold = me().gold;
    me().registerTime = 0;
    GlobalData::shared()->accountConfig.k1 = 9;
    openAccount();
    auto* account = top<SetAccountView>();
    ASSERT_TRUE(account);
    tap(account, "m_newBtn");
    picture("NewGameWarning");
    // Dismisses the question. The account panel must be on top again for the next tap, and nothing
    // may have reached the server.
    touch({320, 1100}); // beside the question
    pass(500ms);
    EXPECT_EQ(server.sent("new_account").size(), 0u);
    tap(top<SetAccountView>(), "m_newBtn");
    tap(top<WarningView>(), "m_okBtn");
    ASSERT_EQ(server.sent("new_account").size(), 1u);
    EXPECT_EQ(server.sent("new_account")[0]["confirm"], "1");
    await([] { return GlobalData::shared()->initFinished; });
    EXPECT_EQ(me().name, "Rowan");
    EXPECT_NE(me().uid, former);
    // The new game starts without the social account of the former one.
    EXPECT_EQ(saved("facebookUserID"), "");

    // With optType 2 the server tells which game the social account belongs to and changes
    // nothing. With optType 1, used further down, it binds that account to the game being played.
    const char* whose = R"({"facebook": "100200300", "optType": 2})";
    // Copied now, because the login below replaces the uid in the player's data.
    const std::string newGame = me().uid;
    EXPECT_THAT(askServer("user.bind", whose), AllOf(HasSubstr(former), HasSubstr("Aldric")));
    UserDefaults::shared()->setText("game_uid", former);
    logInAgain();
    EXPECT_EQ(me().name, "Aldric");
    EXPECT_EQ(me().gold, gold);

    // Sent while the former game is being played, so it is that game's binding which ends. Type 1
    // stands for Facebook.
    askServer("bind.cancel", R"({"type": "1"})");
    EXPECT_THAT(askServer("user.bind", whose), Not(HasSubstr("gameUid")));
    UserDefaults::shared()->setText("game_uid", newGame);
    logInAgain();
    askServer("user.bind", R"({"facebook": "100200300", "optType": 1})");
    EXPECT_THAT(askServer("user.bind", whose), AllOf(HasSubstr(newGame), HasSubstr("Rowan")));
}

TEST_F(AccountPlay, TheSettingsLieBesideTheListBelowTheHead)
{
    UIComponent* hud = UIComponent::getInstance();
    tap(hud, "m_playerBG");
    picture("ListBelowTheHead");
    // The settings are the last button of the list, so a button added behind it would break this
    // line.
    touch(findAll<Button>(node(hud, "m_downListRole")).back());
    pass(1s);
    EXPECT_TRUE(top<SettingPopUpView>());
    tap(hud, "m_popupReturnBtn");
    EXPECT_EQ(popups(), 0);
    EXPECT_TRUE(isNodeVisible(hud->m_worldBtn));
}

TEST_F(AccountPlay, TheFirstBindingAndAGiftCodeBringTheirGiftsOnce)
{
    // Makes the server's record that of a player who has never bound an account. The login is
    // needed to bring the change into the game.
    Server::changesPlayer(R"({"user": {"bindFlag": 0, "facebook": ""}})");
    logInAgain();
    // Counts the mails that carry a reward. Tests compare with an earlier count, as the player may
    // have such mails already.
    const auto gifts = []
    {
        return std::ranges::count_if(GlobalData::shared()->mailMap,
                                     [](const auto& entry) { return entry.second->rewardId != ""; });
    };
    const auto before = gifts();
    setProperty("shell.socialUid", "100200301");
    openAccount();
    EXPECT_THAT(shownTexts(top<SetAccountView>()), HasSubstr("brings you a reward"));
    tap(top<SetAccountView>(), "m_bindBtn");
    tap(top<SetAccountNextView>(), "m_facebookLoginBtn");
    // A second platform is bound as well, yet the count rises by one: the reward belongs to the
    // first binding.
    tap(top<SetAccountNextView>(), "m_googlePlayLoginBtn");
    EXPECT_EQ(gifts(), before + 1);

    // The code is sent twice, and both requests reach the server, but just one more mail arrives.
    for (int times = 0; times < 2; ++times)
    {
        auto* view = open<CDkeyPopUpView>();
        findIn<EditBox>(view)->setText("WELCOME");
        pass(100ms);
        tap(view, "m_btnOk");
    }
    EXPECT_EQ(server.sent("activation.code").size(), 2u);
    EXPECT_EQ(gifts(), before + 2);
}

TEST_F(AccountPlay, ABindingIsRemovedAndMadeAgain)
{
    // Differs from the id that the player's game is bound to, so the saved value shows that the
    // new binding uses what the shell reports now.
    setProperty("shell.socialUid", "100200301");
    openAccount();
    tap(top<SetAccountView>(), "m_bindBtn");
    // This panel stays open through removal and new binding, so its pointer serves until the end.
    auto* platforms = top<SetAccountNextView>();
    ASSERT_TRUE(platforms);
    picture("BoundAccount");
    tap(platforms, "m_facebookBtn");
    tap(top<WarningView>(), "m_okBtn");
    EXPECT_EQ(server.sent("bind.cancel").at(0)["type"], "1");
    EXPECT_EQ(saved("facebookUserID"), "");
    tap(platforms, "m_facebookLoginBtn");
    EXPECT_EQ(saved("facebookUserID"), "100200301");
    EXPECT_THAT(shownTexts(platforms), HasSubstr("Facebook - remove"));

    tap(platforms, "m_googlePlayLoginBtn");
    EXPECT_EQ(server.sent("user.bind").back()["googleAccountName"], "Player");
    EXPECT_NE(saved("googlePlayID"), "");
}
