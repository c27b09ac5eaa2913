/*
 * Exports C functions that Java calls through JNI, and translates between Java strings and the
 * game's own. Values from the shell go into UserDefaults, GlobalData or a controller, some with a
 * notification for the rest of the game; the getters read player data, stored settings and
 * BuildSettings. Most entries are a thin layer over one call, while the steps that belong together
 * for the platform uid and the gaid sit in helpers at the top. The two notification entries and
 * the log-out hold the game lock while they work.
 */
#include "BuildSettings.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/NetController.h"
#include "Net/command/AccountCommands.h"
#include "Net/command/LogoutCommand.h"
#include "controller/BranchController.h"
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/GuideController.h"
#include "engine/base/GLThread.h"
#include "engine/base/Log.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaBridge.h"
#include "model/GlobalData.h"

#include <algorithm>

// What the game offers to the shell's services: stored settings, who plays, and a way to tell what happened
// outside. The shell calls on the GL thread. Ids and tokens are kept out of the log.

namespace
{
// Flushes at once, so the value is already written if the system ends the process soon after.
void store(const std::string& key, const std::string& value)
{
    UserDefaults::shared()->setText(key, value);
    UserDefaults::shared()->flush();
}

// Keeps the uid in memory even when it is empty, but an empty one neither touches the stored
// settings nor posts a message.
void setPlatformUid(const std::string& uid)
{
    GlobalData::shared()->platformUid = uid;
    LOG_INFO("platformUID");
    if (uid.empty())
        return;
    UserDefaults* defaults = UserDefaults::shared();
    // The comparison has to come before the new uid is stored. With "A" stored and "B" arriving,
    // both log-in entries are emptied; with "A" again they stay, and the saved log-in remains
    // usable.
    if (defaults->getText("platformUid") != uid)
    {
        // The saved log-in was another player's.
        defaults->setText("game_uid", "");
        defaults->setText("account_uuid", "");
    }
    // The flush in here also covers the two entries emptied above. The message goes out last, so
    // its listeners find the new uid both in memory and in the settings.
    store("platformUid", uid);
    post("msg_platformUID");
}

void setGaid(const std::string& id)
{
    GlobalData* global = GlobalData::shared();
    // The text "missed" works as a switch. While gaidCache holds anything else, the id is only put
    // there and nothing is sent. Once it is "missed", the id goes into gaid and a bind command is
    // sent at once; gaidCache stays as it is, so another call sends again.
    if (global->gaidCache != "missed")
    {
        global->gaidCache = id;
        LOG_INFO("gaidCache");
        return;
    }
    global->gaid = id;
    LOG_INFO("gaid");
    (new UserBindGaidCommand(id))->sendAndRelease();
}
} // namespace

// JNI finds these functions by name, built from package, class and method, so C linkage is needed
// and a rename must be made on the Java side too. A mismatch shows only when Java makes the call,
// as an UnsatisfiedLinkError.
extern "C"
{
    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativePostNotification(JNIEnv* env, jclass,
                                                                               jstring name)
    {
        // Taken before the pool, and so released after it: what the listeners leave in the pool is
        // freed while the game is still locked.
        const std::lock_guard lock(GLThread::gameLock());
        const AutoreleasePool pool;
        const std::string text = JavaBridge::toText(env, name);
        LOG_HERE("%s", text.c_str());
        post(text);
    }

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativePostNotificationArgs(JNIEnv* env, jclass,
                                                                                   jstring name,
                                                                                   jstring argument)
    {
        const std::lock_guard lock(GLThread::gameLock());
        const AutoreleasePool pool;
        const std::string text = JavaBridge::toText(env, name);
        // Only the name of the message is logged, not its argument.
        LOG_INFO("CCSafeNotificationCenter::msgId:%s", text.c_str());
        post(text, JavaBridge::toText(env, argument));
    }

    // Stored settings

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeSetConfig(JNIEnv* env, jclass, jstring key,
                                                                        jstring value)
    {
        // Flushes on each call, through store.
        store(JavaBridge::toText(env, key), JavaBridge::toText(env, value));
    }

    JNIEXPORT jstring JNICALL Java_org_glintbox_ext_Native_nativeGetConfig(JNIEnv* env, jclass, jstring key)
    {
        return JavaBridge::toJava(env, UserDefaults::shared()->getText(JavaBridge::toText(env, key)));
    }

    // Who plays

    JNIEXPORT jstring JNICALL Java_org_glintbox_ext_Native_nativeGetUID(JNIEnv* env, jclass)
    {
        return JavaBridge::toJava(env, player().uid);
    }

    JNIEXPORT jstring JNICALL Java_org_glintbox_ext_Native_nativeGetNickname(JNIEnv* env, jclass)
    {
        return JavaBridge::toJava(env, player().name);
    }

    /** The city's, not the lord's. */
    JNIEXPORT jint JNICALL Java_org_glintbox_ext_Native_nativeGetLevel(JNIEnv*, jclass)
    {
        return FunBuildController::getInstance()->getMainCityLv();
    }

    /** The first one until the log-in data tell. */
    JNIEXPORT jint JNICALL Java_org_glintbox_ext_Native_nativeGetServerId(JNIEnv*, jclass)
    {
        // An id of 0 is reported as 1, while 7 stays 7.
        return std::max(player().serverId, 1);
    }

    // What the shell learns about the device and its accounts

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeSetPlatformUID(JNIEnv* env, jclass, jstring uid)
    {
        setPlatformUid(JavaBridge::toText(env, uid));
    }

    /** A part of the link by which the app was opened. Only its name is logged. */
    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeSetBranchValue(JNIEnv* env, jclass, jstring key,
                                                                             jstring value)
    {
        // The texts are converted here and moved into the task as copies, because the environment
        // and the Java strings are valid only during this call and the task may run later.
        GLThread::runOrPost(
            [name = JavaBridge::toText(env, key), text = JavaBridge::toText(env, value)]
            {
                LOG_INFO("branchKey: %s", name.c_str());
                BranchController::getInstance()->addToBranchData(name, text);
            });
    }

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeSetPlatformToken(JNIEnv* env, jclass,
                                                                               jstring token)
    {
        // Replaces the former token in memory only; it is not stored.
        GlobalData::shared()->platformToken = JavaBridge::toText(env, token);
    }

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeSetGcmRegisterId(JNIEnv* env, jclass,
                                                                               jstring id)
    {
        // The log tells that an id has arrived, not which one; the Parse id below is treated the
        // same way.
        GlobalData::shared()->gcmRegisterId = JavaBridge::toText(env, id);
        LOG_INFO("gcm_reg");
    }

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeSetParseRegisterId(JNIEnv* env, jclass,
                                                                                 jstring id)
    {
        GlobalData::shared()->parseRegisterId = JavaBridge::toText(env, id);
        LOG_INFO("parse_reg");
    }

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeSetGaid(JNIEnv* env, jclass, jstring id)
    {
        setGaid(JavaBridge::toText(env, id));
    }

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeSetFromCountry(JNIEnv* env, jclass,
                                                                             jstring country)
    {
        // Kept in memory only. Unlike the ids, the country itself is logged.
        GlobalData::shared()->fromCountry = JavaBridge::toText(env, country);
        LOG_INFO("country %s", GlobalData::shared()->fromCountry.c_str());
    }

    /** The link that opened the app. */
    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeAPPLink(JNIEnv* env, jclass, jstring link)
    {
        // Stored for later reading under this key, so a new link overwrites the one before; the
        // log leaves the link out.
        store("fbAPPLink", JavaBridge::toText(env, link));
        LOG_INFO("fb nativeAPPLink");
    }

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeAPKpackageName(JNIEnv* env, jclass,
                                                                             jstring name)
    {
        // Converted once, since the text is needed for both the settings and the log.
        const std::string text = JavaBridge::toText(env, name);
        store("android_packageName", text);
        LOG_INFO("packageName= %s", text.c_str());
    }

    // What the shell asks of the running game

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeShowWaitInterface(JNIEnv*, jclass)
    {
        GameController::getInstance()->showWaitInterface();
    }

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeRemoveWaitInterface(JNIEnv*, jclass)
    {
        GameController::getInstance()->removeWaitInterface();
    }

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeClearGuideData(JNIEnv*, jclass)
    {
        GuideController::share()->clearGuideData();
    }

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_quitGame(JNIEnv*, jclass, jstring)
    {
        GameController::getInstance()->quitGame();
    }

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_logOut(JNIEnv*, jclass)
    {
        const std::lock_guard lock(GLThread::gameLock()); // the chat window may be reading what goes
        // With a connection the log-out goes through a command. Without one there is no server to
        // tell, so the client is reset right away.
        if (NetController::shared()->isConnected())
            (new LogoutCommand)->sendAndRelease();
        else
            LogoutCommand::resetClient();
    }

    // Build settings

    JNIEXPORT jstring JNICALL Java_org_glintbox_ext_Native_nativeGetGoogleEncodedPublickey(JNIEnv* env,
                                                                                           jclass)
    {
        // This getter and the next three hand out values from BuildSettings and touch no game
        // state.
        return JavaBridge::toJava(env, BuildSettings::storePublicKey);
    }

    JNIEXPORT jstring JNICALL Java_org_glintbox_ext_Native_nativeGetPaymentCallbackUrl(JNIEnv* env, jclass)
    {
        return JavaBridge::toJava(env, BuildSettings::paymentCallbackUrl);
    }

    JNIEXPORT jstring JNICALL Java_org_glintbox_ext_Native_nativeGetPaymentCallbackUrlTest(JNIEnv* env,
                                                                                           jclass)
    {
        return JavaBridge::toJava(env, BuildSettings::paymentCallbackUrl);
    }

    JNIEXPORT jstring JNICALL Java_org_glintbox_ext_Native_nativeGetAccountUrl(JNIEnv* env, jclass)
    {
        return JavaBridge::toJava(env, BuildSettings::accountUrl);
    }

    JNIEXPORT jstring JNICALL Java_org_glintbox_ext_Native_nativeGetAFKText(JNIEnv* env, jclass, jstring)
    {
        // A fixed English text; the argument is not used, so the answer is the same for any value.
        return JavaBridge::toJava(env, "You have a free chance on the lottery. Click it to try your luck!");
    }

    // Exported for another Java class than the rest, hence the different prefix.
    JNIEXPORT jint JNICALL Java_org_tqz_QJ_Jni_nativeGetAppId(JNIEnv*, jclass)
    {
        return 0;
    }

    JNIEXPORT jint JNICALL Java_org_glintbox_ext_Native_nativeGetAbFlag(JNIEnv*, jclass)
    {
        return 0;
    }

    JNIEXPORT jboolean JNICALL Java_org_glintbox_ext_Native_nativeIsGECLogEnable(JNIEnv*, jclass)
    {
        // A constant answer, so no setting of the game can switch this on.
        return JNI_FALSE;
    }

    // Former shells call these and expect nothing.

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeSetConnectConfig(JNIEnv*, jclass, jstring,
                                                                               jstring)
    {
    }
    // These have to stay exported even with empty bodies, as Java would throw at the call if the
    // function were gone.
    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeSetABTestConfig(JNIEnv*, jclass, jstring) {}
    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeSetAdReferrer(JNIEnv*, jclass, jstring) {}
    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeShowLoginPanel(JNIEnv*, jclass) {}
    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeCloseLoginPanel(JNIEnv*, jclass) {}
}
