/*
 * Checks that Java and native code work on the same graphics context: Java opens a surface of one
 * pixel, native code clears it to a colour, and Java reads it back. With two copies of the library
 * the colour would not arrive.
 */
#include "kit/JavaMachine.h"

#include <GLES2/gl2.h>
#include <gtest/gtest.h>

TEST(JavaMachineTest, JavaAndTheCoreShareOneLibrary)
{
    JNIEnv* env = JavaMachine::env();
    jclass surface = env->FindClass("org/glintbox/lib/DesktopSurface");
    ASSERT_TRUE(surface);
    jmethodID open = env->GetStaticMethodID(surface, "openOffscreen", "(II)Z");
    jmethodID read = env->GetStaticMethodID(surface, "readPixels", "()[I");
    jmethodID close = env->GetStaticMethodID(surface, "close", "()V");
    ASSERT_TRUE(open && read && close);

    ASSERT_TRUE(env->CallStaticBooleanMethod(surface, open, 1, 1));
    glClearColor(1, 0, 0.2f, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    auto pixels = static_cast<jintArray>(env->CallStaticObjectMethod(surface, read));
    jint pixel = 0;
    env->GetIntArrayRegion(pixels, 0, 1, &pixel);
    env->CallStaticVoidMethod(surface, close);

    // The pixel is read as alpha, red, green, blue: 0.2 of 255 is 51, or 0x33. The cast is needed
    // because a jint with full alpha is negative.
    EXPECT_EQ(static_cast<uint32_t>(pixel), 0xffff0033u);
    EXPECT_FALSE(JavaMachine::hadException());
}
