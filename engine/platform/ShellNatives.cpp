#include "engine/base/GLThread.h"
#include "engine/control/EditBox.h"
#include "engine/director/Director.h"
#include "engine/files/CCFileUtils.h"
#include "engine/input/Accelerometer.h"
#include "engine/input/KeyboardDispatcher.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/platform/Application.h"
#include "engine/platform/JavaBridge.h"
#include "engine/platform/View.h"

#include <mutex>

// The shell's utility class, both ways, and the natives of its renderer but for the first, which is the
// game's.

namespace
{
constexpr const char* helper = "org/glintbox/lib/GlintboxHelper";
constexpr int keyBack = 4;
constexpr int keyMenu = 82;

using Lock = std::lock_guard<std::recursive_mutex>;

struct Fingers
{
    std::vector<jint> ids;
    std::vector<jfloat> xs;
    std::vector<jfloat> ys;

    Fingers(JNIEnv* env, jintArray idArray, jfloatArray xArray, jfloatArray yArray)
    {
        const jsize count = std::min(
            {env->GetArrayLength(idArray), env->GetArrayLength(xArray), env->GetArrayLength(yArray)});
        ids.resize(count);
        xs.resize(count);
        ys.resize(count);
        env->GetIntArrayRegion(idArray, 0, count, ids.data());
        env->GetFloatArrayRegion(xArray, 0, count, xs.data());
        env->GetFloatArrayRegion(yArray, 0, count, ys.data());
    }
    int count() const { return static_cast<int>(ids.size()); }
};

void switchKeyboard(bool open)
{
    JavaBridge::run({helper, open ? "openKeyboard" : "closeKeyboard", "()V"});
}

void switchSensor(bool on, float interval)
{
    JavaBridge::run({"org/glintbox/lib/MotionSensor", "setListening", "(ZF)V"}, on, interval);
}

void openEditBox(const EditBoxRequest& request)
{
    JavaBridge::run({helper, "showEditBoxDialog", "(Ljava/lang/String;Ljava/lang/String;IIII)V"},
                    request.title, request.text, request.inputMode, request.inputFlag, request.returnType,
                    request.maxLength);
}
} // namespace

void Application::connectShell()
{
    View::shared()->setKeyboardSwitch(switchKeyboard);
    EditBox::setOpener(openEditBox);
    Accelerometer::shared()->setSensor(switchSensor);
    const auto writable =
        JavaBridge::tryCall<std::string>({helper, "getWritablePath", "()Ljava/lang/String;"});
    if (writable && !writable->empty())
        CCFileUtils::shared()->setWritablePath(*writable);
}

extern "C"
{
    JNIEXPORT void JNICALL Java_org_glintbox_lib_GlintboxRenderer_nativeRender(JNIEnv*, jclass)
    {
        Director::shared()->mainLoop();
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_GlintboxRenderer_nativeTouchesBegin(JNIEnv*, jclass, jint id,
                                                                                     jfloat x, jfloat y)
    {
        const Lock lock(GLThread::gameLock());
        View::shared()->touchesBegin(1, &id, &x, &y);
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_GlintboxRenderer_nativeTouchesEnd(JNIEnv*, jclass, jint id,
                                                                                   jfloat x, jfloat y)
    {
        const Lock lock(GLThread::gameLock());
        View::shared()->touchesEnd(1, &id, &x, &y);
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_GlintboxRenderer_nativeTouchesMove(JNIEnv* env, jclass,
                                                                                    jintArray ids,
                                                                                    jfloatArray xs,
                                                                                    jfloatArray ys)
    {
        const Lock lock(GLThread::gameLock());
        const Fingers moved(env, ids, xs, ys);
        View::shared()->touchesMove(moved.count(), moved.ids.data(), moved.xs.data(), moved.ys.data());
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_GlintboxRenderer_nativeTouchesCancel(JNIEnv* env, jclass,
                                                                                      jintArray ids,
                                                                                      jfloatArray xs,
                                                                                      jfloatArray ys)
    {
        const Lock lock(GLThread::gameLock());
        const Fingers lost(env, ids, xs, ys);
        View::shared()->touchesCancel(lost.count(), lost.ids.data(), lost.xs.data(), lost.ys.data());
    }

    /** True when the game heard the key. */
    JNIEXPORT jboolean JNICALL Java_org_glintbox_lib_GlintboxRenderer_nativeKeyDown(JNIEnv*, jclass, jint key)
    {
        const Lock lock(GLThread::gameLock());
        if (key == keyBack)
            return KeyDispatcher::shared()->backClicked();
        return key == keyMenu && KeyDispatcher::shared()->menuClicked();
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_MotionSensor_nativeSample(JNIEnv*, jclass, jfloat x,
                                                                           jfloat y, jfloat z, jlong millis)
    {
        const Lock lock(GLThread::gameLock());
        Accelerometer::shared()->accelerated({x, y, z, static_cast<double>(millis) / 1000});
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_GlintboxRenderer_nativeOnPause(JNIEnv*, jclass)
    {
        const Lock lock(GLThread::gameLock());
        if (Application* application = Application::shared())
            application->pause();
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_GlintboxRenderer_nativeOnResume(JNIEnv*, jclass)
    {
        const Lock lock(GLThread::gameLock());
        if (Application* application = Application::shared())
            application->resume();
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_GlintboxRenderer_nativeInsertText(JNIEnv* env, jclass,
                                                                                   jstring text)
    {
        const Lock lock(GLThread::gameLock());
        KeyboardDispatcher::shared()->insertText(JavaBridge::toText(env, text));
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_GlintboxRenderer_nativeDeleteBackward(JNIEnv*, jclass)
    {
        const Lock lock(GLThread::gameLock());
        KeyboardDispatcher::shared()->deleteBackward();
    }

    JNIEXPORT jstring JNICALL Java_org_glintbox_lib_GlintboxRenderer_nativeGetContentText(JNIEnv* env, jclass)
    {
        const Lock lock(GLThread::gameLock());
        return JavaBridge::toJava(env, KeyboardDispatcher::shared()->getContentText());
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_GlintboxRenderer_nativeKeyboardShown(
        JNIEnv*, jclass, jfloat x, jfloat y, jfloat width, jfloat height, jboolean shown)
    {
        const Lock lock(GLThread::gameLock());
        View::shared()->keyboardShown({x, y, width, height}, shown);
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_GlintboxHelper_nativeEditBoxTextChanged(JNIEnv* env, jclass,
                                                                                         jstring text)
    {
        const Lock lock(GLThread::gameLock());
        EditBox::inputChanged(JavaBridge::toText(env, text));
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_GlintboxHelper_nativeSetEditBoxText(JNIEnv* env, jclass,
                                                                                     jstring text,
                                                                                     jboolean returned)
    {
        const Lock lock(GLThread::gameLock());
        EditBox::inputEnded(JavaBridge::toText(env, text), returned);
    }
}
