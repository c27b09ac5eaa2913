/*
 * Calls a static Java method over JNI and expects its 42 with no exception left behind; class and
 * method are looked up first.
 */
#include "kit/JavaMachine.h"

#include <gtest/gtest.h>

TEST(JavaMachineTest, JavaCallsANativeOfTheCore)
{
    JNIEnv* env = JavaMachine::env();
    jclass loader = env->FindClass("org/glintbox/tests/Loader");
    ASSERT_TRUE(loader);
    jmethodID ask = env->GetStaticMethodID(loader, "askTheCore", "()I");
    ASSERT_TRUE(ask);
    EXPECT_EQ(env->CallStaticIntMethod(loader, ask), 42);
    EXPECT_FALSE(JavaMachine::hadException());
}
