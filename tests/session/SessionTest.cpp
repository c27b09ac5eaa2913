/*
 * Follows an account through its session: logging in, binding and unbinding outside accounts,
 * changing to another one, starting a new one and logging out. Most tests send a command, let the
 * test server answer at once, and then look at what was sent, what was saved and which notices
 * were posted. Notices are caught by a small observer that remembers the latest text until it is
 * taken. Several tests run a table of answers through the same command, and put the saved values
 * back before each row so that the rows don't depend on each other.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ScalarIn.h"
#include "Net/NetController.h"
#include "Net/command/AccountCommands.h"
#include "Net/command/InitCommand.h"
#include "Net/command/LoginCommand.h"
#include "Net/command/LogoutCommand.h"
#include "Net/command/RecordCommands.h"
#include "controller/GmController.h"
#include "engine/base/ValueArray.h"
#include "engine/files/UserDefaults.h"
#include "kit/Game.h"
#include "model/GlobalData.h"
#include "view/popup/PopupBaseView.h"

#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::Not;

namespace
{
/** The text that came with the last notice of one name, "none" before any. */
class Notice : public RefObject
{
public:
    // The name is kept as a pointer and needed again in the destructor, so it has to outlive the
    // object. The tests pass literals.
    explicit Notice(const char* name) : m_name(name)
    {
        CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, &Notice::hear, name);
    }
    ~Notice() override { CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, m_name); }
    // Taking also resets, so each notice is reported once and the next case of a table starts from
    // "none". Two notices between two calls look like one, with the text of the second.
    std::string take() { return std::exchange(m_text, "none"); }

private:
    // A notice posted without a text is expected to give "", which is different from "none": the
    // first was heard, the second was not.
    void hear(RefObject* object) { m_text = textIn(object); }

    const char* m_name;
    std::string m_text = "none";
};
} // namespace

class SessionTest : public Game
{
protected:
    /** Sends the command and has it answered at once. */
    void exchange(CommandBase* command, const std::string& params)
    {
        // Read before sending, because the command gives itself up in sendAndRelease() and must
        // not be touched afterwards.
        const std::string key = command->getCommand();
        command->sendAndRelease();
        server.replies(key, params);
    }
    // Leaves the log-in unanswered: the callers look only at what was sent. back() gives the
    // latest, also when the test has logged in before.
    Received lastLogIn()
    {
        (new LoginCommand(5, false))->sendAndRelease();
        return server.sent("login").back();
    }

    UserDefaults* const saved = UserDefaults::shared();
};

TEST_F(SessionTest, TheFirstLogInTellsMoreAboutTheDevice)
{
    // Without a saved uid the log-in counts as the first one, and carries the country. With
    // "1000007" saved below, the same command leaves it out.
    saved->setText("game_uid", "");
    GmController::getInstance()->m_gmLogin = 1;
    GlobalData::shared()->language = "fr_CA";
    const Received first = lastLogIn();
    EXPECT_EQ(first["country"], "1");
    EXPECT_EQ(first["phone_screen"], "640.000000*1136.000000");
    EXPECT_EQ(first["gmLogin"], "1");
    EXPECT_EQ(first["deviceLang"], "9510002");

    saved->setText("game_uid", "1000007");
    GlobalData::shared()->language = "xx";
    const Received later = lastLogIn();
    EXPECT_FALSE(later.has("country"));
    EXPECT_EQ(later["gameUid"], "1000007");
    // Nobody here sets the flag back to 0, so the first log-in has to use it up.
    EXPECT_EQ(later["gmLogin"], "0");
    EXPECT_EQ(later["deviceLang"], "115600") << "any language";
    EXPECT_EQ(later["SecurityCode"].size(), 32u);
    // The code must differ between the two log-ins, which differ in uid, language and flag.
    EXPECT_NE(later["SecurityCode"], first["SecurityCode"]);
}

TEST_F(SessionTest, TheAnswerToTheLogInDecidesHowTheStartGoesOn)
{
    struct Case
    {
        const char* answer;
        const char* success; // "LoginSucess": "" when posted
        const char* again;   // "msg_onRelogin"
        const char* uid;     // saved afterwards
        int updateType;
    };
    // An update type of 2 is kept only when a download address comes with it; without one it stays
    // 0. An unknown error text still lets the start go on, while "110093" and "4" stop it without
    // either notice. "E002" asks for a new log-in and clears the saved uid.
    const Case cases[] = {
        {R"({"updateType": 2, "downloadurl": "http://game.test/a"})", "", "none", "7", 2},
        {R"({"updateType": 2})", "", "none", "7", 0},
        {R"({"errorMessage": "something new"})", "", "none", "7", 0},
        {R"({"errorMessage": "110093"})", "none", "none", "7", 0},
        {R"({"errorMessage": "4"})", "none", "none", "7", 0},
        {R"({"errorMessage": "E002"})", "none", "", "", 0},
    };
    Notice success("LoginSucess");
    Notice again("msg_onRelogin");
    for (const Case& each : cases)
    {
        saved->setText("game_uid", "7");
        // The first row leaves 2 behind, and the second expects 0.
        GlobalData::shared()->updateType = 0;
        exchange(new LoginCommand(5, false), each.answer);
        EXPECT_EQ(success.take(), each.success) << each.answer;
        EXPECT_EQ(again.take(), each.again) << each.answer;
        EXPECT_EQ(saved->getText("game_uid"), each.uid) << each.answer;
        EXPECT_EQ(GlobalData::shared()->updateType, each.updateType) << each.answer;
    }
}

TEST_F(SessionTest, NoLogLineGivesTheAccountAway)
{
    // Every private value here contains the same word, so one search through the log at the end
    // covers them together.
    saved->setText("game_uid", "secret-uid");
    saved->setText("account_uuid", "secret-uuid");
    GlobalData::shared()->platformUid = "secret-platform";
    auto* login = new LoginCommand(5, false);
    login->setDefaultUserName();
    login->setPassword("secret-password");
    exchange(login, R"({"uuid": "secret-reply"})");
    exchange(new UserBindCommand({.mail = "secret-mail", .pass = "secret-pass"}),
             R"({"gameUid": "secret-other", "uuid": "secret-uuid"})");
    // Shows that the uuid really went to the server. Otherwise a clean log could just mean that it
    // was not used.
    EXPECT_EQ(server.sent("login").back()["uuid"], "secret-uuid");
    EXPECT_THAT(logged(), Not(testing::Contains(HasSubstr("secret"))));
}

TEST_F(SessionTest, BindingAnAccountEndsInOneNotice)
{
    madeUp({"115825"});
    struct Case
    {
        OutsideAccount account;
        const char* answer;
        const char* bound;     // "UserBindOK"
        const char* cancelled; // "UserBindCancel"
        const char* facebook;  // saved afterwards
    };
    const OutsideAccount bind = {.facebook = "fb7"};
    const OutsideAccount change = {.facebook = "fb7", .optType = OutsideAccount::switchTo};
    // For a plain binding, an error code or another player's gameUid both end in "UserBindCancel",
    // and nothing is saved. For a change it is the other way round: an answer without gameUid is
    // the failure, and one with it posts nothing yet. The mail account succeeds with status 2 and
    // leaves the Facebook entry empty.
    const Case cases[] = {
        {bind, "{}", "", "none", "fb7"},
        {bind, R"({"errorCode": "115825"})", "none", "fb", ""},
        {bind, R"({"gameUid": "1000008"})", "none", "fb", ""},
        {change, "{}", "none", "fb", ""},
        {change, R"({"gameUid": "1000008"})", "none", "none", ""}, // the player decides
        {{.mail = "a@b.c", .pass = "x"}, R"({"status": 2})", "", "none", ""},
    };
    Notice bound("UserBindOK");
    Notice cancelled("UserBindCancel");
    for (const Case& each : cases)
    {
        // The first row saves "fb7", which would otherwise still be there when the next rows
        // expect nothing.
        saved->setText("facebookUserID", "");
        exchange(new UserBindCommand(each.account), each.answer);
        EXPECT_EQ(bound.take(), each.bound) << each.answer;
        EXPECT_EQ(cancelled.take(), each.cancelled) << each.answer;
        EXPECT_EQ(saved->getText("facebookUserID"), each.facebook) << each.answer;
    }
}

TEST_F(SessionTest, AnEndedBindingIsForgotten)
{
    // A reference and not a copy, so the last check reads the entry that the command has changed.
    UserPlatformInfo& vk = GlobalData::shared()->playerInfo.bindings[7];
    vk.bindPf = "vk";
    vk.bindId = "1";
    Notice cancelled("UserBindCancel");
    // The notice carries the short name of the platform. "2" and "4" both give "gp". "7" has its
    // name from the binding entered above, and "9", which has no entry here, posts nothing, just
    // like "5".
    const std::pair<const char*, const char*> cases[] = {
        {"0", "de"}, {"1", "fb"},   {"2", "gp"}, {"3", "cu"},
        {"4", "gp"}, {"5", "none"}, {"7", "vk"}, {"9", "none"},
    };
    saved->setText("googlePlayID", "gp7");
    for (const auto& [type, name] : cases)
    {
        exchange(new UserBindCancelCommand(type), "{}");
        EXPECT_EQ(cancelled.take(), name) << type;
    }
    EXPECT_EQ(saved->getText("googlePlayID"), "");
    EXPECT_EQ(vk.bindId, "");
}

TEST_F(SessionTest, RecordsCarryOnlyWhatThereIs)
{
    ValueArray* data = ValueArray::create();
    data->add("7");
    // The first array is empty and must be left out of the message altogether, while the filled
    // one is sent.
    exchange(new DataRecordCommand(2, ValueArray::create(), data), "{}");
    EXPECT_FALSE(server.sent("stat.log")[0].has("param"));
    EXPECT_TRUE(server.sent("stat.log")[0].has("data"));

    // Set by hand, so that the check after the answer can see it being cleared.
    PayRecordCommand::isSendRecord = true;
    exchange(new PayRecordCommand("9001"), "{}");
    EXPECT_FALSE(PayRecordCommand::isSendRecord);

    exchange(new RequestPicVerCommand, R"({"picVer": 3})");
    EXPECT_EQ(GlobalData::shared()->playerInfo.picVer, 3);
}

TEST_F(SessionTest, ALogOutForgetsThePlayerButNotTheDevice)
{
    GlobalData::shared()->publishChannel = "market_global";
    GlobalData::shared()->gaid = "ad";
    GlobalData::shared()->parseRegisterId = "push";
    GlobalData::shared()->playerInfo.name = "Aldric";
    (new GuideRecordCommand("3400013"))->sendAndRelease();
    // The guide record sent just before has not been answered by the test, so the log-out comes
    // while it may still be open.
    exchange(new LogoutCommand, R"({"zoneName": "vrh"})");
    EXPECT_EQ(GlobalData::shared()->publishChannel, "market_global");
    EXPECT_EQ(GlobalData::shared()->gaid, "");
    EXPECT_EQ(GlobalData::shared()->parseRegisterId, "");
    EXPECT_EQ(GlobalData::shared()->playerInfo.name, "");
}

TEST_F(SessionTest, ChangingTheAccountLeadsToItsServer)
{
    exchange(new UserBindCommand({.facebook = "fb7", .optType = OutsideAccount::switchTo}),
             R"({"gameUid": "1000008", "ip": "s2.game.test", "port": 8090, "zone": "VRH2", "uuid": "u8",
                 "gameUserName": "Anna", "gameUserLevel": 12})");
    // The player is asked twice. The uid is checked before each press, so the new account must not
    // be saved until the second dialog is confirmed.
    for (int question = 0; question < 2; ++question)
    {
        EXPECT_NE(saved->getText("game_uid"), "1000008");
        PopupBaseView* dialog = top();
        ASSERT_TRUE(dialog) << question;
        picture("ChangingTheAccount-" + std::to_string(question));
        press(dialog, "keyPressedBtnOk");
        // Gives the press time to take effect: after the first round the second dialog must be up,
        // after the second the change must be done.
        pass(1100ms);
    }
    EXPECT_EQ(saved->getText("game_uid"), "1000008");
    EXPECT_EQ(saved->getText("account_zone"), "VRH2");
    EXPECT_EQ(saved->getInt("account_port"), 8090);
    EXPECT_EQ(NetController::shared()->getIp(), "s2.game.test");
    // The change also logs the old session out: the shell is told to record that command, and the
    // connection is marked as logged out.
    EXPECT_EQ(asked("recordCmd").back(), "user.clean.post");
    EXPECT_TRUE(NetController::shared()->getIsLogout());
}

TEST_F(SessionTest, ANewAccountMayNeedASecondConfirmation)
{
    madeUp({"115825"});
    saved->setText("game_uid", "1000007");
    Notice warning("msg_ret_waring_acc");
    // The refusal only posts the warning and keeps the old uid, so the player can still turn back.
    exchange(new NewACCCommand(0, 1), R"({"errorCode": "115825"})");
    EXPECT_EQ(warning.take(), "");
    EXPECT_EQ(saved->getText("game_uid"), "1000007");
    // The second argument 2 makes the command send "confirm" as "1". Once this one succeeds, the
    // old uid is dropped.
    exchange(new NewACCCommand(0, 2), "{}");
    EXPECT_EQ(server.sent("new_account").back()["confirm"], "1");
    EXPECT_EQ(warning.take(), "none");
    EXPECT_EQ(saved->getText("game_uid"), "");
    EXPECT_TRUE(saved->getBool("TASK_TIPS_ON"));
}
