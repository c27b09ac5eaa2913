/*
 * Calls the natives that the chat window uses and checks their answers without playing through the
 * window itself. Messages enter by a push or by receiveChat(), and getChatInfoArray hands them out
 * by list and running index, so the order of the calls is part of what is tested. Other tests go
 * the opposite way and send odd text, extreme numbers or a whole mail from Java into the game.
 */
#include "Ext/Everyday.h"
#include "alliance/Ally.h"

#include "controller/ChatController.h"
#include "controller/MailController.h"
#include "kit/Window.h"
#include "model/ChatMailInfo.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"

#include <gmock/gmock.h>

#include <sstream>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
class ChatWindowTest : public Ally
{
protected:
    // Runs one frame after the call, so that work the native has left to the game is done before
    // the caller checks it.
    void act(const std::string& native, const std::string& arguments)
    {
        Window::call(native, arguments);
        frame();
    }
};

TEST_F(ChatWindowTest, EachListIsFetchedOnceAndOnlyUnderItsIndex)
{
    push("push.chat", R"({"senderUid": "ada", "senderName": "Ada", "type": 2, "post": 4, "reportUid": "r7",
        "msg": "Look!", "seqId": 7, "time": 5000, "vip": 3, "sendLocalTime": "12x"})");
    // None of these may use up the list: the right index and id must still get the message
    // afterwards.
    for (const char* arguments :
         {R"([0, "ada"])", R"([1, "0"])", R"([-1, "0"])", R"([0, ""])", R"([0, null])"})
        EXPECT_EQ(Window::call("getChatInfoArray", arguments), "null") << arguments;
    frame();
    EXPECT_THAT(asked("appEventException"), SizeIs(1)) << "of the id that is none";
    const std::string records = Window::call("getChatInfoArray", R"([0, "0"])");
    // Some values change on the way: time 5000 becomes createTime 5, vip 3 becomes "VIP 3", and of
    // "12x" only the leading digits remain.
    const struct
    {
        const char* field;
        const char* value;
    } fields[] = {{"name", "Ada"},     {"channelType", "1"}, {"attachmentId", "r7"},  {"createTime", "5"},
                  {"sequenceId", "7"}, {"vip", "VIP 3"},     {"sendLocalTime", "12"}, {"headPic", "g044"}};
    for (const auto& each : fields)
        EXPECT_THAT(Window::fieldsOf(records, each.field), ElementsAre(each.value)) << each.field;
    // Index 0 has been handed out, so asking for it again gives nothing. The next message is found
    // under index 1.
    EXPECT_EQ(Window::call("getChatInfoArray", R"([0, "0"])"), "null");

    push("push.chat", R"({"senderUid": "ada", "type": 0, "msg": "Hello"})");
    EXPECT_THAT(Window::fieldsOf(Window::call("getChatInfoArray", R"([1, "0"])"), "attachmentId"),
                ElementsAre("-"));

    const std::string signs = Window::call("getChatLangArray");
    EXPECT_THAT(Window::fieldsOf(signs, "langValue"), SizeIs(254));
    madeUp(Window::fieldsOf(signs, "key")); // many are on no screen of the game's own
}

TEST_F(ChatWindowTest, AnyBytesOfOtherPlayersCrossTheBridge)
{
    // What is no valid UTF-8 is dropped and the rest kept: an emoji cut off after three bytes,
    // stray and overlong bytes, and a surrogate written as three bytes. The last case keeps the
    // blanks on both sides, so "pair" and "half" end up two blanks apart.
    const struct
    {
        std::string sent;
        const char* read;
    } cases[] = {{"wood 🪵 für Élodie 木", "wood 🪵 für Élodie 木"},
                 {"half \xf0\x9f\xaa", "half "},
                 {"\xff\xfe alone \xc0\xaf", " alone "},
                 {"pair \xed\xa0\x81 half", "pair  half"}};
    // Each message is fetched before the next arrives, so the index goes up by one per case, from
    // 0 to 3.
    int index = 0;
    for (const auto& each : cases)
    {
        ValueDict* message = ValueDict::create();
        message->set("type", 0);
        message->set("msg", each.sent);
        message->set("senderName", each.sent);
        ChatController::getInstance()->receiveChat(message);
        const std::string records = Window::call("getChatInfoArray", json(R"([?, "0"])", index++));
        EXPECT_THAT(Window::fieldsOf(records, "msg"), ElementsAre(each.read));
        EXPECT_THAT(Window::fieldsOf(records, "name"), ElementsAre(each.read));
    }
    // The same from the Java side: the first half of a surrogate pair standing alone is left out,
    // while the whole emoji passes.
    act("sendChatMessage", R"(["lone \ud83e and whole 🪵", 1, 0])");
    EXPECT_EQ(server.sent("al.msg").at(0)["msg"], "lone  and whole 🪵");
}

/** Whatever the window makes up gives nothing, and the game goes on. */
TEST_F(ChatWindowTest, EveryNativeTakesAnything)
{
    // One string with names and signatures in turn, parted by white space, which is how the stream
    // below reads them.
    const auto lines = JavaBridge::call<std::string>(
        {"org/glintbox/tests/Natives", "listOf", "(Ljava/lang/String;)Ljava/lang/String;"}, "",
        "com.norq.chatservice.host.GameHost");
    int natives = 0;
    madeUp({"|%s|{0}|,"});
    // One round for each pair: null with the smallest int, empty text with 0, and text full of
    // format marks and separators with the largest int.
    const char* const made[][2] = {{"null", "-2147483648"}, {"\"\"", "0"}, {"\"|%s|{0}|,\"", "2147483647"}};
    for (const auto& [text, number] : made)
    {
        std::istringstream stream(lines);
        for (std::string name, signature; stream >> name >> signature; ++natives)
        {
            std::string arguments;
            // Walks the parameters of a JNI signature from behind the opening bracket. A class
            // name runs up to its semicolon, so the pointer jumps there. In the first round
            // (Ljava/lang/String;IZ)V gives null, -2147483648, true.
            for (const char* at = signature.c_str() + 1; *at != ')'; ++at)
            {
                arguments += arguments.empty() ? "" : ", ";
                arguments += *at == 'L' ? text : *at == 'Z' ? "true" : number;
                at = *at == 'L' ? strchr(at, ';') : at;
            }
            const std::string answer = Window::call(name, '[' + arguments + ']');
            if (name == "getChatLangArray")
                madeUp(Window::fieldsOf(answer, "key"));
            else if (signature.ends_with("[Ljava/lang/Object;"))
                EXPECT_EQ(answer, "null") << name;
            // Work left over from this call runs now, before the next native is tried.
            frame();
        }
        pass(2s);
    }
    // Three rounds over 59 natives, 177 calls. The count also catches an empty list, and has to
    // change when a native is added or removed.
    EXPECT_EQ(natives, 3 * 59);
}

TEST_F(ChatWindowTest, AMailOfTheWindowsIsTakenOverOnce)
{
    constexpr const char* net = "org/tqz/QJ/Net";
    // Makes an empty dictionary on the game's side and returns its handle as a number, the form in
    // which Java refers to it.
    const auto dictionary = [=] {
        return JavaBridge::call<long long>({net, "nativeCCDictionary", "()J"}, 0);
    };
    const long long mail = dictionary();
    // Numbers travel as text too; createTime "5000" must end up as the number 5000 in the stored
    // mail.
    const char* const fields[][2] = {
        {"uid", "w1"}, {"type", "2"}, {"createTime", "5000"}, {"reply", "8"}, {"title", "Tribute"}};
    for (const auto& [key, value] : fields)
        JavaBridge::run({net, "nativeAddStringToCCDictionary", "(JLjava/lang/String;Ljava/lang/String;)V"},
                        mail, key, value);
    const long long handle = dictionary();
    JavaBridge::run({net, "nativeAddCCObjectToCCDictionary", "(JLjava/lang/String;J)V"}, handle, "mailInfo",
                    mail);
    // The same handle is passed twice, and the mail must still be stored with its values after the
    // second time.
    for (int i = 0; i < 2; ++i)
        act("transportMailInfo", json("[?]", handle));
    const MailInfo* taken = storedMail("w1");
    ASSERT_TRUE(taken);
    EXPECT_EQ(taken->title, "Tribute");
    EXPECT_EQ(taken->createTime, 5000);
}

TEST_F(ChatWindowTest, TheHornTellsWhatItCostsAndWhoMayNotUseIt)
{
    ChatController* chat = ChatController::getInstance();
    chat->setNoticePrice(200);
    player().gold = 150;
    // With 150 gold against a price of 200 the answer is the price and not a yes or no.
    EXPECT_EQ(Window::call("isHornEnough"), "200");
    // Having exactly the amount is enough: 150 of 150 passes, 200 does not.
    EXPECT_EQ(Window::call("isCornEnough", "[150]"), "true");
    EXPECT_EQ(Window::call("isCornEnough", "[200]"), "false");
    EXPECT_EQ(Window::call("getHornBanedTime"), "0");
    chat->setNoticeBanTime(serverTime() + 90);
    EXPECT_EQ(Window::call("getHornBanedTime"), "90");
}
} // namespace
