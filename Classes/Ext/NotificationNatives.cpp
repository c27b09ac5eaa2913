/*
 * Passes events from Java on to the game's notification centre. Both functions turn the Java name
 * into text, log it and post it at once on the calling thread; the second adds an argument.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/platform/JavaBridge.h"

// How the shell tells the game that something happened: a lost connection, an answer of an outside account.

extern "C"
{
    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativePostNotification(JNIEnv* env, jclass,
                                                                               jstring name)
    {
        // Declared first and therefore destroyed last, so the pool spans the conversion and the
        // whole posting.
        const AutoreleasePool pool;
        const std::string text = JavaBridge::toText(env, name);
        LOG_HERE("%s", text.c_str());
        CCSafeNotificationCenter::sharedNotificationCenter()->postNotification(text);
    }

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativePostNotificationArgs(JNIEnv* env, jclass,
                                                                                   jstring name,
                                                                                   jstring argument)
    {
        const AutoreleasePool pool;
        const std::string text = JavaBridge::toText(env, name);
        LOG_HERE("%s", text.c_str());
        // The argument travels as boxed text, even if it holds a number. Only the name has been
        // logged.
        CCSafeNotificationCenter::sharedNotificationCenter()->postNotification(
            text, BoxedText::create(JavaBridge::toText(env, argument)));
    }
}
