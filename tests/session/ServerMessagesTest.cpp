/*
 * Checks the messages that pass between the client and the server in both directions. Outgoing
 * parameters are put on a command, sent, and read back from what the test server received.
 * Incoming messages come either as replies of the test server or from handles that small helpers
 * build through the shell's native entry points. A command with a static answer shows whether a
 * message got through to its question. The two tests with bad input end with a good reply, to show
 * that the damage did not last.
 */
#include "Net/NetController.h"
#include "Net/command/CommandBase.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Game.h"
#include "model/GlobalData.h"

#include <gmock/gmock.h>

#include <random>

namespace
{
constexpr const char* net = "org/tqz/QJ/Net";

/** Keeps what the server answers. */
class Question : public CommandBase
{
public:
    explicit Question(const std::string& key) : CommandBase(key) {}

    // Static, because the command is gone after sendAndRelease() and the test has no object left
    // to ask. It is null until take() runs, which is how the tests tell that nothing has arrived.
    static inline CCSafeObject<ValueDict> answer;

private:
    void take(ValueDict* params) override { answer = params; }
};

// The shell's side, as its client calls the core

long long newDictionary()
{
    // The object is known to the caller only as a number, and the later calls name it by that. In
    // the JNI signature "()J" stands for no arguments and a long as the result.
    return JavaBridge::call<long long>({net, "nativeCCDictionary", "()J"}, 0);
}

long long newArray()
{
    return JavaBridge::call<long long>({net, "nativeCCArray", "()J"}, 0);
}

void add(long long dictionary, const std::string& key, const std::string& value)
{
    JavaBridge::run({net, "nativeAddStringToCCDictionary", "(JLjava/lang/String;Ljava/lang/String;)V"},
                    dictionary, key, value);
}

// The third argument chooses between the two versions. A string literal can't turn into a number,
// so add(message, "cmd", "mail.read") takes the one for text, and a handle takes this one.
void add(long long dictionary, const std::string& key, long long object)
{
    JavaBridge::run({net, "nativeAddCCObjectToCCDictionary", "(JLjava/lang/String;J)V"}, dictionary, key,
                    object);
}

void append(long long array, const std::string& value)
{
    JavaBridge::run({net, "nativeAddStringToCCArray", "(JLjava/lang/String;)V"}, array, value);
}

void append(long long array, long long object)
{
    JavaBridge::run({net, "nativeAddCCObjectToCCArray", "(JJ)V"}, array, object);
}

void deliver(long long message)
{
    JavaBridge::run({net, "nativeOnResponse", "(J)V"}, message);
}
} // namespace

class ServerMessagesTest : public Game
{
protected:
    void TearDown() override
    {
        // The static answer would outlive the test, and the next one would begin with it. It is
        // let go before Game takes the rest down.
        Question::answer = nullptr;
        Game::TearDown();
    }
    void ask() { (new Question("mail.read"))->sendAndRelease(); }
};

TEST_F(ServerMessagesTest, ParametersOfEveryKindReachTheServer)
{
    ValueDict* troop = ValueDict::create();
    troop->set("id", "107000");
    ValueArray* troops = ValueArray::create();
    troops->add(troop);
    // One array mixes a dictionary, a text with a two-byte UTF-8 letter and a boxed number. The
    // checks below read them at 0, 1 and 2, so the order counts too.
    troops->add("caf\xc3\xa9");
    troops->add(BoxedInt::create(3));
    ValueDict* march = ValueDict::create();
    march->set("troops", troops);

    auto* command = new Question("world.march");
    command->putParam("march", march);
    command->putParam("slots", BoxedIntArray::create({4, 5}));
    command->putParam("point", 720601);
    // More than 32 bits hold, so a cut to an int on the way would show in the text compared below.
    command->putParam("time", 1700000000000L);
    command->putParam("ratio", 0.5f);
    command->putParam("isFast", true);
    command->putParam("small", BoxedByte::create(7));
    command->putParam("plain", BoxedBool::create(true)); // the server knows neither
    command->putParam("exact", BoxedDouble::create(0.25));
    command->sendAndRelease();

    const std::vector<Received> sent = server.sent("world.march");
    ASSERT_EQ(sent.size(), 1u);
    // The values are compared as text: 0.5f has to arrive with six decimals as "0.500000", and
    // true as a word. The last two rows were put like the others, yet read as empty.
    const std::pair<const char*, const char*> expected[] = {
        {"point", "720601"},   {"time", "1700000000000"},
        {"ratio", "0.500000"}, {"isFast", "true"},
        {"small", "7"},        {"plain", ""},
        {"exact", ""},
    };
    for (const auto& [key, value] : expected)
        EXPECT_EQ(sent[0][key], value) << key;
    const JsonItem* list = JsonItem::getItem(JsonItem::getItem(sent[0].json(), "march"), "troops");
    ASSERT_EQ(JsonItem::getSize(list), 3);
    EXPECT_EQ(JsonItem::asText(JsonItem::getItem(JsonItem::getItem(list, 0), "id")), "107000");
    EXPECT_EQ(JsonItem::asText(JsonItem::getItem(list, 1)), "caf\xc3\xa9");
    EXPECT_EQ(JsonItem::asLong(JsonItem::getItem(list, 2)), 3);
    EXPECT_EQ(JsonItem::getSize(JsonItem::getItem(sent[0].json(), "slots")), 2);
}

TEST_F(ServerMessagesTest, AMessageArrivesAsTheServerBuiltIt)
{
    ask();
    server.replies("mail.read",
                   R"({"uid": 12345678901, "reward": [{"type": 7}, "gold"], "text": "caf\u00e9"})");
    ASSERT_TRUE(Question::answer);
    EXPECT_EQ(Question::answer->getText("uid"), "12345678901");
    EXPECT_EQ(Question::answer->getText("text"), "caf\xc3\xa9");
    const ValueArray* reward = Question::answer->getArray("reward");
    ASSERT_TRUE(reward);
    EXPECT_EQ(dynamic_cast<ValueDict*>(reward->first())->getInt("type"), 7);
    EXPECT_EQ(reward->getText(1), "gold");
}

TEST_F(ServerMessagesTest, ABrokenMessageIsLoggedAndChangesNothing)
{
    ask();
    const std::pair<const char*, std::function<void()>> broken[] = {
        {"no key", [] { deliver(newDictionary()); }},
        {"an array", [] { deliver(newArray()); }},
        {"nothing", [] { deliver(0); }},
        {"unknown",
         []
         {
             const long long message = newDictionary();
             add(message, "cmd", "no.such.key");
             deliver(message);
         }},
        {"delivered twice",
         []
         {
             // The second delivery and the add after it both use a handle that has been delivered
             // already.
             const long long message = newDictionary();
             deliver(message);
             deliver(message);
             add(message, "cmd", "mail.read");
         }},
        {"inside itself",
         []
         {
             // The dictionary holds itself, so whoever walks through it without a check would not
             // come to an end.
             const long long message = newDictionary();
             add(message, "cmd", message);
             deliver(message);
         }},
        {"of another kind",
         []
         {
             // The number is a good handle but belongs to an array, so its kind has to be checked
             // as well.
             const long long list = newArray();
             add(list, "cmd", "mail.read");
             deliver(list);
         }},
    };
    for (const auto& [what, send] : broken)
    {
        // Counted anew for each case, so that a line logged by an earlier one can't stand in for a
        // missing one.
        const size_t lines = logged().size();
        send();
        EXPECT_GT(logged().size(), lines) << what;
        EXPECT_FALSE(Question::answer) << what;
    }
    // The question asked at the top is still waiting: none of the broken messages has used it up.
    server.replies("mail.read", "{}");
    EXPECT_TRUE(Question::answer);
}

TEST_F(ServerMessagesTest, AnyOrderOfTheShellsCallsIsSurvived)
{
    std::mt19937 random(20); // the same each time
    // A plain remainder, since the standard fixes the numbers of mt19937 but not what its
    // distributions make of them.
    const auto pick = [&](int count) { return static_cast<int>(random() % count); };
    // These three were not handed out by the core. New handles join them and stay after their
    // delivery, so spent ones are drawn again.
    std::vector<long long> handles = {0, 1, -1};
    // Drawn together, "cmd" and "mail.read" can make a message that looks real. The last text is a
    // single character of four UTF-8 bytes, which Java's modified UTF-8 writes differently.
    const std::string texts[] = {"", "cmd", "params", "mail.read", "errorCode", "\xf0\x9f\x90\x89"};
    const auto text = [&] { return texts[pick(std::size(texts))]; };
    const auto handle = [&] { return handles[pick(static_cast<int>(handles.size()))]; };
    for (int i = 0; i < 3000; ++i)
    {
        switch (pick(8))
        {
        case 0:
            handles.push_back(newDictionary());
            break;
        case 1:
            handles.push_back(newArray());
            break;
        case 2:
            add(handle(), text(), handle());
            break;
        case 3:
            append(handle(), text());
            break;
        case 4:
            append(handle(), handle());
            break;
        case 5:
            deliver(handle());
            break;
        // Takes 6 and 7, so two draws of eight add a text, about 750 of the 3000.
        default:
            add(handle(), text(), text());
        }
    }
    for (const long long left : handles)
        deliver(left);
    ask();
    server.replies("mail.read", "{}");
    EXPECT_TRUE(Question::answer);
}
