#include <jni.h>

// Lets the library link until the first module is there.
extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM*, void*)
{
    return JNI_VERSION_1_6;
}

extern "C" JNIEXPORT jint JNICALL Java_org_glintbox_tests_Loader_answer(JNIEnv*, jclass)
{
    return 41;
}
