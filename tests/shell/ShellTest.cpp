/*
 * Tests the Java shell through JNI with the game core replaced by small functions of this file.
 * The fixture starts the shell and its local servers on a temporary folder, and control() sends
 * them JSON commands that set replies, push messages or change the mode. In the first test the
 * shell hands server messages to the registered natives, which write them as text into the global
 * heard. The second asks the web server directly with curl.
 */
#include "kit/JavaMachine.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <filesystem>
#include <string>
#include <vector>

using testing::ElementsAre;
using testing::HasSubstr;

namespace
{

std::string toText(jstring text)
{
    JNIEnv* env = JavaMachine::env();
    // A null string becomes an empty text. The characters belong to the JVM, so they are copied
    // into the result before being released.
    const char* characters = text ? env->GetStringUTFChars(text, nullptr) : nullptr;
    std::string result = characters ? characters : "";
    if (characters)
    {
        env->ReleaseStringUTFChars(text, characters);
    }
    return result;
}

jstring toJava(const std::string& text)
{
    return JavaMachine::env()->NewStringUTF(text.c_str());
}

jmethodID find(jclass type, const char* name, const char* signature)
{
    jmethodID method = JavaMachine::env()->GetStaticMethodID(type, name, signature);
    if (!method)
    {
        // A failed lookup leaves a Java exception pending, and most JNI calls are not allowed
        // until it is dealt with.
        JavaMachine::hadException();
        ADD_FAILURE() << "no " << name << signature;
    }
    return method;
}

/** Stands in for the core's side of the message natives: what is built becomes one text. */
struct Heard
{
    struct Container
    {
        std::string text;
        bool isArray = false;
    };

    // A handle is an index into this list. Nothing is removed while messages are built, so handles
    // given out earlier stay valid.
    std::vector<Container> built;
    std::vector<std::string> messages;
    std::vector<std::string> notifications;

    // Despite its name this copies the text and leaves the container in place. A child must
    // therefore be complete before it is added to its parent, since later additions to it would
    // not show there.
    std::string take(jlong handle) const
    {
        const Container& container = built[handle];
        return container.isArray ? "[" + container.text + "]" : "{" + container.text + "}";
    }
    void add(jlong parent, const std::string& element)
    {
        // Elements are separated by one space, with none before the first: adding a:'1' and b:'2'
        // gives "a:'1' b:'2'".
        std::string& text = built[parent].text;
        text += (text.empty() ? "" : " ") + element;
    }
};

// Global because JNI calls the natives as plain functions, which have no other way to reach the
// test's data.
Heard heard;

jlong newDictionary(JNIEnv*, jclass)
{
    heard.built.push_back({"", false});
    return heard.built.size() - 1;
}

jlong newArray(JNIEnv*, jclass)
{
    heard.built.push_back({"", true});
    return heard.built.size() - 1;
}

void addText(JNIEnv*, jclass, jlong parent, jstring key, jstring value)
{
    // Quotes mark values that arrive as text, nested objects have none. So a number shown as '2'
    // proves that it was handed over as a string.
    heard.add(parent, toText(key) + ":'" + toText(value) + "'");
}

void addObject(JNIEnv*, jclass, jlong parent, jstring key, jlong object)
{
    heard.add(parent, toText(key) + ":" + heard.take(object));
}

void addTextToArray(JNIEnv*, jclass, jlong parent, jstring value)
{
    heard.add(parent, "'" + toText(value) + "'");
}

void addObjectToArray(JNIEnv*, jclass, jlong parent, jlong object)
{
    heard.add(parent, heard.take(object));
}

void onResponse(JNIEnv*, jclass, jlong message)
{
    heard.messages.push_back(heard.take(message));
}

// Registered for a native whose argument does not matter here; without an implementation the Java
// call would throw UnsatisfiedLinkError.
void ignoreText(JNIEnv*, jclass, jstring) {}

void postNotification(JNIEnv*, jclass, jstring name)
{
    heard.notifications.push_back(toText(name));
}

template <class Function>
JNINativeMethod native(const char* name, const char* signature, Function* function)
{
    // The casts are needed for the fields of JNINativeMethod. They also hide the function's type,
    // so the compiler cannot notice a signature text that does not fit its parameters.
    return {const_cast<char*>(name), const_cast<char*>(signature), reinterpret_cast<void*>(function)};
}

std::string fetch(const std::string& url, long& status)
{
    std::string body;
    CURL* curl = curl_easy_init();
    curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
    // Setting a body, even an empty one, turns the request into a POST.
    curl_easy_setopt(curl, CURLOPT_POSTFIELDS, "");
    curl_easy_setopt(curl, CURLOPT_TIMEOUT, 10L);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &body);
    // The plus turns the lambda into a plain function pointer, as curl_easy_setopt takes variadic
    // arguments and would not convert it. The callback has to return the full byte count, because
    // curl aborts the transfer on any other number.
    curl_easy_setopt(
        curl, CURLOPT_WRITEFUNCTION,
        +[](char* data, size_t size, size_t count, void* to)
        {
            static_cast<std::string*>(to)->append(data, size * count);
            return size * count;
        });
    // An HTTP error such as 404 still counts as a completed transfer, so callers must look at the
    // status.
    EXPECT_EQ(curl_easy_perform(curl), CURLE_OK) << url;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_cleanup(curl);
    return body;
}

} // namespace

class ShellTest : public testing::Test
{
protected:
    void SetUp() override
    {
        env = JavaMachine::env();
        // Collects the local references made during a test until TearDown frees them together. The
        // classes kept in the fixture are such references too and are valid only until then.
        env->PushLocalFrame(64);
        shell = env->FindClass("Shell");
        ASSERT_TRUE(shell);
        net = env->FindClass("org/tqz/QJ/Net");
        // The process id keeps test processes running side by side out of each other's folder.
        folder = std::filesystem::temp_directory_path() / ("shell-" + std::to_string(getpid()));
        std::filesystem::create_directories(folder);
        std::string build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        env->CallStaticVoidMethod(shell, find(shell, "start", "(Ljava/lang/String;Ljava/lang/String;)V"),
                                  toJava(build + "/Resources"), toJava(folder));
        env->CallStaticVoidMethod(shell, find(shell, "startServers", "()V"));
        ASSERT_FALSE(JavaMachine::hadException());
    }

    void TearDown() override
    {
        env->PopLocalFrame(nullptr);
        std::filesystem::remove_all(folder);
    }

    std::string control(const std::string& call)
    {
        jmethodID method = find(shell, "control", "(Ljava/lang/String;)Ljava/lang/String;");
        jobject answer = env->CallStaticObjectMethod(shell, method, toJava(call));
        EXPECT_FALSE(JavaMachine::hadException()) << call;
        return toText(static_cast<jstring>(answer));
    }

    void settle()
    {
        EXPECT_TRUE(env->CallStaticBooleanMethod(shell, find(shell, "settle", "()Z")));
        EXPECT_FALSE(JavaMachine::hadException());
    }

    void connect()
    {
        env->CallStaticVoidMethod(net, find(net, "connect", "(Ljava/lang/String;ILjava/lang/String;)V"),
                                  toJava("s1.game.test"), 8088, toJava("VRH1"));
        settle();
    }

    void send(const std::string& key, const std::string& itemId)
    {
        const char* type = "com/smartfoxserver/v2/entities/data/ISFSObject";
        jobject params = env->CallStaticObjectMethod(
            net, find(net, "getSFSObject", ("()L" + std::string(type) + ";").c_str()));
        // putUtfString is an instance method, so it is looked up in the class of the object
        // itself, unlike the static methods that find() serves.
        jmethodID put = env->GetMethodID(env->GetObjectClass(params), "putUtfString",
                                         "(Ljava/lang/String;Ljava/lang/String;)V");
        env->CallVoidMethod(params, put, toJava("itemId"), toJava(itemId));
        env->CallStaticVoidMethod(
            net, find(net, "send", ("(Ljava/lang/String;L" + std::string(type) + ";)V").c_str()), toJava(key),
            params);
        settle();
    }

    JNIEnv* env = nullptr;
    jclass shell = nullptr;
    jclass net = nullptr;
    std::filesystem::path folder;
};

TEST_F(ShellTest, ServerMessagesReachTheGameThroughItsNatives)
{
    const JNINativeMethod messages[] = {
        native("nativeCCDictionary", "()J", newDictionary),
        native("nativeCCArray", "()J", newArray),
        native("nativeAddStringToCCDictionary", "(JLjava/lang/String;Ljava/lang/String;)V", addText),
        native("nativeAddCCObjectToCCDictionary", "(JLjava/lang/String;J)V", addObject),
        native("nativeAddStringToCCArray", "(JLjava/lang/String;)V", addTextToArray),
        native("nativeAddCCObjectToCCArray", "(JJ)V", addObjectToArray),
        native("nativeOnResponse", "(J)V", onResponse),
        native("nativeConnectMode", "(Ljava/lang/String;)V", ignoreText),
    };
    const JNINativeMethod notifications[] = {
        native("nativePostNotification", "(Ljava/lang/String;)V", postNotification)};
    jclass nativeClass = env->FindClass("org/glintbox/ext/Native");
    // Must come before connect(), which already leads to the notification "NConnected".
    ASSERT_EQ(env->RegisterNatives(net, messages, std::size(messages)), 0);
    ASSERT_EQ(env->RegisterNatives(nativeClass, notifications, 1), 0);
    // The global would otherwise keep messages from an earlier run in the same process.
    heard = {};

    connect();
    // The reply is a template filled in for each request: with item 200é as the first one, the
    // note becomes "no. 1 of 200é". Numbers and booleans inside the list reach the game as text.
    control(R"({"do": "reply", "cmd": "item.use", "params":
        {"itemId": "${param.itemId}", "left": [2, {"isNew": true}], "note": "no. ${count} of ${param.itemId}"}})");
    send("item.use", "200\xc3\xa9");
    // The amount is beyond the 32-bit range, which ends at 2147483647, and must still arrive digit
    // by digit.
    control(R"({"do": "push", "cmd": "push.gold", "params": {"gold": 12345678901}})");
    settle();
    EXPECT_THAT(heard.messages,
                ElementsAre("{cmd:'item.use' params:{itemId:'200\xc3\xa9' left:['2' {isNew:'true'}] "
                            "note:'no. 1 of 200\xc3\xa9'}}",
                            "{cmd:'push.gold' params:{gold:'12345678901'}}"));
    EXPECT_THAT(control(R"({"do": "sent", "cmd": "item.use"})"), HasSubstr("200\xc3\xa9"));

    control(R"({"do": "mode", "mode": "silent"})");
    // In silent mode this request gets no reply, which is why two messages are still expected at
    // the end.
    send("item.use", "300");
    control(R"({"do": "kick"})");
    settle();
    control(R"({"do": "drop"})");
    settle();
    EXPECT_EQ(heard.messages.size(), 2u);
    EXPECT_THAT(heard.notifications, ElementsAre("NConnected", "LoginKick", "NConnectionLost"));
    EXPECT_FALSE(env->CallStaticBooleanMethod(net, find(net, "isConnected", "()Z")));

    // The JVM outlives this test, so its classes must not stay bound to functions that write into
    // heard.
    env->UnregisterNatives(nativeClass);
    env->UnregisterNatives(net);
}

TEST_F(ShellTest, EveryHostByNameIsTheLocalWebServer)
{
    long status = 0;
    std::string list = fetch("http://game.test/gameservice/getserverlist.php?uuid=a&loginFlag=1", status);
    EXPECT_EQ(status, 200);
    EXPECT_THAT(list, HasSubstr(R"("zone":"VRH1")"));
    // The same made-up host is asked on another port here, and the maintenance mode set below
    // changes the code in its answer from 0 to 1.
    EXPECT_THAT(fetch("http://game.test:8082/probe.php", status), HasSubstr(R"("vrherrcode":0)"));
    control(R"({"do": "mode", "mode": "maintenance"})");
    EXPECT_THAT(fetch("http://game.test:8082/probe.php", status), HasSubstr(R"("vrherrcode":1)"));
    fetch("http://game.test/avatar/000001/none.png", status);
    EXPECT_EQ(status, 404);
}
