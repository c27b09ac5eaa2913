/*
 * Gives Java one desktop surface at a time. The open calls replace the surface in current and make
 * it current on the calling thread, and the other calls for drawing and events work on whatever
 * current holds, answering with 0, null, an empty array or nothing when it is empty. Events and
 * pixels cross over as int arrays. isCovered needs no surface: it asks the game's touch
 * dispatcher.
 */
#include "engine/base/GLThread.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/platform/View.h"
#include "engine/platform/desktop/DesktopSurface.h"

#include <jni.h>

// The natives of org.glintbox.lib.DesktopSurface.

namespace
{

std::unique_ptr<DesktopSurface> current;

// Takes the surface over and makes it current. A null one, from a factory that failed, leaves
// current empty and gives false.
jboolean use(std::unique_ptr<DesktopSurface> surface)
{
    current = std::move(surface);
    return current && current->makeCurrent();
}

// Null when Java has no memory for the array; an OutOfMemoryError is then pending.
jintArray toJava(JNIEnv* env, const std::vector<jint>& values)
{
    jintArray array = env->NewIntArray(values.size());
    if (array)
    {
        env->SetIntArrayRegion(array, 0, values.size(), values.data());
    }
    return array;
}

} // namespace

extern "C"
{

    JNIEXPORT jboolean JNICALL Java_org_glintbox_lib_DesktopSurface_openOffscreen(JNIEnv*, jclass, jint width,
                                                                                  jint height)
    {
        // The old surface goes before the new one is made. Left to the assignment in use, it would
        // live until the new one was complete.
        current.reset();
        return use(DesktopSurface::createOffscreen(width, height));
    }

    JNIEXPORT jboolean JNICALL Java_org_glintbox_lib_DesktopSurface_openWindow(JNIEnv* env, jclass,
                                                                               jint width, jint height,
                                                                               jstring title)
    {
        current.reset();
        const char* text = env->GetStringUTFChars(title, nullptr);
        // The title must stay until createWindow is done, so it is released only after the result
        // is stored.
        jboolean opened = use(DesktopSurface::createWindow(width, height, text));
        env->ReleaseStringUTFChars(title, text);
        return opened;
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_DesktopSurface_close(JNIEnv*, jclass)
    {
        current.reset();
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_DesktopSurface_swap(JNIEnv*, jclass)
    {
        if (current)
        {
            current->swap();
        }
    }

    JNIEXPORT jint JNICALL Java_org_glintbox_lib_DesktopSurface_getWidth(JNIEnv*, jclass)
    {
        return current ? current->getWidth() : 0;
    }

    JNIEXPORT jint JNICALL Java_org_glintbox_lib_DesktopSurface_getHeight(JNIEnv*, jclass)
    {
        return current ? current->getHeight() : 0;
    }

    // Null when nothing is waiting. The first number is the kind, in the order of
    // DesktopEvent::Kind from touchBegan = 0 to wheelTurned = 5, so changing that order changes
    // what Java receives. After it come key and character for a key, x, y and notches for the
    // wheel, and x and y for the rest.
    JNIEXPORT jintArray JNICALL Java_org_glintbox_lib_DesktopSurface_nextEvent(JNIEnv* env, jclass)
    {
        DesktopEvent event;
        if (!current || !current->pollEvent(event))
        {
            return nullptr;
        }
        if (event.kind == DesktopEvent::keyPressed)
        {
            return toJava(env, {event.kind, event.key, event.character});
        }
        if (event.kind == DesktopEvent::wheelTurned)
        {
            return toJava(env, {event.kind, event.x, event.y, event.notches});
        }
        return toJava(env, {event.kind, event.x, event.y});
    }

    JNIEXPORT jboolean JNICALL Java_org_glintbox_lib_DesktopSurface_isCovered(JNIEnv*, jclass, jfloat x,
                                                                              jfloat y)
    {
        // Held until the answer is there, so that the game can't run under its lock meanwhile.
        const std::lock_guard lock(GLThread::gameLock());
        // Asks with a made-up finger that is never sent as a touch. The place comes in pixels from
        // the top left and is turned into design units first.
        return TouchDispatcher::shared()->isCovered(makeRef<Touch>(0, View::shared()->toDesign(x, y)));
    }

    JNIEXPORT jintArray JNICALL Java_org_glintbox_lib_DesktopSurface_readPixels(JNIEnv* env, jclass)
    {
        if (!current)
        {
            return toJava(env, {});
        }
        const std::vector<uint8_t> bytes = current->readPixels();
        std::vector<jint> pixels(bytes.size() / 4);
        for (size_t i = 0; i < pixels.size(); ++i)
        {
            const uint8_t* rgba = &bytes[i * 4];
            // Packs the bytes as Java's ARGB colours: red 0x12, green 0x34, blue 0x56 and alpha
            // 0xff become 0xff123456. Alpha is widened to unsigned first, since from 0x80 on the
            // shift would run into the sign bit of an int.
            pixels[i] = static_cast<jint>(uint32_t(rgba[3]) << 24 | rgba[0] << 16 | rgba[1] << 8 | rgba[2]);
        }
        return toJava(env, pixels);
    }
}
