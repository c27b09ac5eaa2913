/*
 * Lets Java set environment variables for the native code of this process.
 */
#include <jni.h>

#include <cstdlib>

extern "C" JNIEXPORT void JNICALL Java_org_glintbox_lib_GameConfig_setEnvironment(JNIEnv* env, jclass,
                                                                                  jstring name, jstring value)
{
    const char* nameText = env->GetStringUTFChars(name, nullptr);
    const char* valueText = env->GetStringUTFChars(value, nullptr);
    // The 1 replaces a value that is already set. setenv copies both texts, so they can be
    // released right after.
    setenv(nameText, valueText, 1);
    env->ReleaseStringUTFChars(value, valueText);
    env->ReleaseStringUTFChars(name, nameText);
}
