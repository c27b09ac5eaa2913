/*
 * Calls the native methods as the Java shell would and checks what the game makes of them. Text
 * told by the shell ends up in GlobalData, in the stored defaults, in a notification or in a
 * command to the server; the getters go the other way. Most tests call a native through tell() or
 * ask() and then compare these places, and one makes sure that nothing confidential reaches the
 * log.
 */
#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "model/GlobalData.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

class GameNativesTest : public Game
{
protected:
    static constexpr const char* natives = "org/glintbox/ext/Native";

    // For natives that take one text and return nothing. A name or signature that does not match
    // makes run() fail, and the test with it.
    static void tell(const char* native, const std::string& text)
    {
        EXPECT_TRUE(JavaBridge::run({natives, native, "(Ljava/lang/String;)V"}, text)) << native;
    }
    static std::string ask(const char* native)
    {
        return JavaBridge::call<std::string>({natives, native, "()Ljava/lang/String;"}, "");
    }
    // The fallback "none" tells a key that is absent from one that was emptied.
    static std::string stored(const char* key) { return UserDefaults::shared()->getText(key, "none"); }
    GlobalData* global() const { return GlobalData::shared(); }
};

// The order of the cases matters, as each meets the account left by the one before. The same uid
// or an empty one keeps the saved login; only another uid empties it.
TEST_F(GameNativesTest, AnotherPlatformAccountForgetsTheSavedLogin)
{
    const Listener listener({"msg_platformUID"});
    UserDefaults::shared()->setText("platformUid", "old-uid");
    const struct
    {
        const char* uid;
        const char* savedLogin;
        // The total so far, not the number for one case: the empty uid is not announced, so the
        // count stays at 1 until the new account makes it 2.
        size_t announced;
    } cases[] = {{"old-uid", "saved", 1}, {"", "saved", 1}, {"new-uid", "", 2}};
    for (const auto& each : cases)
    {
        UserDefaults::shared()->setText("game_uid", "saved");
        UserDefaults::shared()->setText("account_uuid", "saved");
        tell("nativeSetPlatformUID", each.uid);
        EXPECT_EQ(global()->platformUid, each.uid);
        EXPECT_EQ(stored("game_uid"), each.savedLogin) << each.uid;
        EXPECT_EQ(stored("account_uuid"), each.savedLogin) << each.uid;
        EXPECT_EQ(listener.heard.size(), each.announced) << each.uid;
    }
    EXPECT_EQ(stored("platformUid"), "new-uid");
}

TEST_F(GameNativesTest, TheAdvertisingIdWaitsUntilItIsMissed)
{
    tell("nativeSetGaid", "id-1");
    // The sum accepts the id in either field, but not in both and not in neither.
    EXPECT_EQ(global()->gaid + global()->gaidCache, "id-1");
    EXPECT_TRUE(server.sent("bind.gaid").empty());
    // A text in gaidCache marks that the id was asked for in vain, so the next one is sent to the
    // server at once.
    global()->gaidCache = "missed";
    tell("nativeSetGaid", "id-2");
    EXPECT_EQ(global()->gaid, "id-2");
    const std::vector<Received> sent = server.sent("bind.gaid");
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0]["gaid"], "id-2");
}

TEST_F(GameNativesTest, TheShellLearnsWhoPlaysAndWhereItsServicesAre)
{
    const auto number = [](const char* native) {
        // No expected number is -1, so a call that fails cannot pass for an answer.
        return JavaBridge::call<int>({natives, native, "()I"}, -1);
    };
    EXPECT_EQ(number("nativeGetServerId"), 1);
    global()->playerInfo.serverId = 7;
    global()->playerInfo.uid = "100200";
    global()->playerInfo.name = "Änne";
    EXPECT_EQ(number("nativeGetServerId"), 7);
    EXPECT_EQ(number("nativeGetLevel"), 1);
    // The name has a letter beyond ASCII, which must come through the conversion to a Java string
    // and back unharmed.
    EXPECT_EQ(ask("nativeGetUID") + ask("nativeGetNickname"), "100200Änne");
    // Only the key's length is checked, which would show if it were cut short.
    EXPECT_EQ(ask("nativeGetGoogleEncodedPublickey").size(), 392u);
    EXPECT_THAT(ask("nativeGetPaymentCallbackUrl"), HasSubstr(":8080/gameservice/paymentcallback"));

    JavaBridge::run({natives, "nativeSetConfig", "(Ljava/lang/String;Ljava/lang/String;)V"}, "language",
                    "fr");
    EXPECT_EQ(JavaBridge::call<std::string>(
                  {natives, "nativeGetConfig", "(Ljava/lang/String;)Ljava/lang/String;"}, "none", "language"),
              "fr");
}

TEST_F(GameNativesTest, WhatTheShellTellsReachesItsObserverAndNoLog)
{
    const Listener listener({"branch"});
    JavaBridge::run({natives, "nativePostNotificationArgs", "(Ljava/lang/String;Ljava/lang/String;)V"},
                    "branch", "secret-1");
    EXPECT_THAT(listener.heard, ElementsAre("secret-1"));
    // Each of these natives gets a text with the same marked word, so one search through the log
    // covers them all, the notification above included.
    for (const char* native : {"nativeSetPlatformToken", "nativeSetPlatformUID", "nativeSetGcmRegisterId",
                               "nativeSetParseRegisterId", "nativeSetGaid", "nativeAPPLink"})
        tell(native, "secret-2");
    for (const std::string& line : logged())
        EXPECT_EQ(line.find("secret"), std::string::npos) << line;
}

TEST_F(GameNativesTest, TheShellCanLogThePlayerOut)
{
    JavaBridge::run({natives, "logOut", "()V"});
    // Either the server or the shell may be told, but exactly one of them and only once.
    EXPECT_EQ(server.sent("logout").size() + asked("logout").size(), 1u);
}
