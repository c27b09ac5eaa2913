/*
 * These tests call static and object methods of a Java test class through JavaBridge, on a real
 * virtual machine that JavaMachine provides. Each call names a class, a method and a JNI
 * signature, followed by a fallback and the arguments. Checked are the conversion of values and
 * texts, what a missing method or a Java exception leaves behind, and calls from a thread that
 * Java did not start.
 */
#include "engine/platform/JavaBridge.h"
#include "engine/base/Log.h"
#include "kit/JavaMachine.h"

#include <gtest/gtest.h>

#include <thread>

namespace
{
constexpr const char* probe = "org/glintbox/tests/Probe";
constexpr const char* textToText = "(Ljava/lang/String;)Ljava/lang/String;";

// The fixture's log sink overwrites this with each line, so it holds the latest one.
std::string lastLine;

std::string askForWhatIsMissing(const JavaMethod& method)
{
    return JavaBridge::call<std::string>(method, "fallback", "text");
}

// The log line is expected to name the calling function, so this function's name is part of the
// test.
std::string getColour()
{
    return JavaBridge::call<std::string>({probe, "getColour", textToText}, "unknown", "text");
}
} // namespace

class JavaBridgeTest : public testing::Test
{
protected:
    void SetUp() override
    {
        JavaBridge::start(JavaMachine::vm());
        Log::setSink([](LogLevel, const char* text, void*) { lastLine = text; }, nullptr);
    }
    void TearDown() override { Log::setSink(nullptr, nullptr); }
};

TEST_F(JavaBridgeTest, TheSignatureDecidesWhatCrosses)
{
    const auto object = JavaBridge::tryCall<JavaObject>(
        {probe, "create", "(Ljava/lang/String;)Lorg/glintbox/tests/Probe;"}, "ab");
    // The outer check is for the call having worked, the inner one for the object not being null.
    ASSERT_TRUE(object && *object);
    // The plain ints -1, 300 and 7 go over as byte, short and int because the signature says so;
    // 1LL << 40 needs the long.
    EXPECT_EQ(JavaBridge::call<std::string>(
                  {probe, "mix", "(ZBSIJFDLjava/lang/String;Lorg/glintbox/tests/Probe;)Ljava/lang/String;"},
                  "", true, -1, 300, 7, 1LL << 40, 0.5f, 2.25, std::string("text"), *object),
              "true -1 300 7 1099511627776 0.5 2.25 text ab");
    EXPECT_EQ(JavaBridge::call<long long>({probe, "doubled", "(J)J"}, 0, 5'000'000'000), 10'000'000'000);
    EXPECT_EQ(object->call<std::string>("greet", "(I)Ljava/lang/String;", 2), "abab");
    EXPECT_FALSE(object->call("putInt", "(I)V", 2));
}

TEST_F(JavaBridgeTest, TextsCrossWholeAndWithoutBrokenBytes)
{
    // Whole characters survive, even one of four bytes and a zero byte. Sequences that are cut,
    // misplaced or encode half a surrogate pair are dropped, while the valid bytes around them
    // stay.
    const struct
    {
        std::string given;
        const char* inJava;
        std::string back;
    } cases[] = {
        {"a\xc3\xa9\xe4\xb8\xad\xf0\x9f\x98\x80", "61 e9 4e2d 1f600",
         "a\xc3\xa9\xe4\xb8\xad\xf0\x9f\x98\x80"},
        {std::string("a\0b", 3), "61 0 62", std::string("a\0b", 3)},
        {"cut \xf0\x9f\x98", "63 75 74 20", "cut "},
        {"\xc3(\xed\xa0\x80)\xff", "28 29", "()"},
        {"", "", ""},
    };
    for (const auto& each : cases)
    {
        EXPECT_EQ(JavaBridge::call<std::string>({probe, "codePoints", textToText}, "", each.given),
                  each.inJava);
        EXPECT_EQ(JavaBridge::call<std::string>({probe, "echo", textToText}, "", each.given), each.back);
    }
}

TEST_F(JavaBridgeTest, AMissingMethodIsOneLogLineAndTheFallback)
{
    // No such class, no such method, and a known name with the wrong signature.
    for (const JavaMethod& method :
         {JavaMethod{"org/glintbox/None", "echo", textToText}, JavaMethod{probe, "none", textToText},
          JavaMethod{probe, "echo", "(I)I"}})
    {
        EXPECT_EQ(askForWhatIsMissing(method), "fallback");
        EXPECT_FALSE(JavaBridge::has(method));
        // An exception left pending would upset the JNI calls that follow.
        EXPECT_FALSE(JavaMachine::env()->ExceptionCheck());
    }
    EXPECT_EQ(getColour(), "unknown");
    EXPECT_TRUE(lastLine.starts_with("getColour(JavaBridgeTest.cpp:") &&
                lastLine.ends_with(") jni: no method"))
        << lastLine;
}

TEST_F(JavaBridgeTest, AnExceptionEndsWithItsCall)
{
    // The method exists, so the result is an empty text and not the fallback.
    EXPECT_EQ(JavaBridge::call<std::string>({probe, "fail", textToText}, "fallback", "on purpose"), "");
    EXPECT_EQ(JavaBridge::call<std::string>({probe, "echo", textToText}, "", "next"), "next");
}

TEST_F(JavaBridgeTest, AnyThreadMayCallAndLeavesNothingBehind)
{
    std::thread(
        []
        {
            EXPECT_TRUE(JavaBridge::run({probe, "rememberCaller", "()V"}));
            // More than Java's memory holds, if any of it were kept.
            for (int i = 0; i < 400; ++i)
                EXPECT_TRUE(JavaBridge::tryCall<JavaObject>({probe, "megabyte", "()[B"}));
        })
        .join();
    // The fallback is true, so this also fails if the method is not found. The thread has ended by
    // now, and Java must no longer count it as alive.
    EXPECT_FALSE(JavaBridge::call<bool>({probe, "isCallerAlive", "()Z"}, true));
}
