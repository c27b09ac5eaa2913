/*
 * Receives what the Java shell reports about log-ins, requests and friends, and passes it on
 * inside the game as notices. Each function turns its Java arguments into native values; a
 * listener then reads them back from UserDefaults by key, or takes them from the notice itself.
 * The long function names are how JNI finds them, so renaming a Java package, class or method
 * means renaming the function here as well.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/FBUtilies.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaBridge.h"

// The social network's answers. What later screens need is stored before the notice goes out. Who the player
// and his friends are stays out of the log.

namespace
{
// Writes the value out at once, along with whatever was set before it and not yet flushed.
void store(const char* key, const std::string& value)
{
    UserDefaults::shared()->setText(key, value);
    UserDefaults::shared()->flush();
}
} // namespace

extern "C"
{
    JNIEXPORT void JNICALL Java_org_tqz_brov_ostrum_sns_FBUtil_nativeSetIsLogin(JNIEnv* env, jclass,
                                                                                jboolean loggedIn,
                                                                                jstring uid, jstring name)
    {
        // The call comes from Java, so what is autoreleased here gets a pool of its own, emptied
        // at the return.
        const AutoreleasePool pool;
        // A failed log-in posts nothing and leaves the id and name of an earlier one stored.
        if (!loggedIn)
        {
            LOG_INFO("------nativeSetIsLogin facebook login fail");
            return;
        }
        const std::string id = JavaBridge::toText(env, uid);
        // Only set here; the flush in the next call to store writes the name out together with the
        // id.
        UserDefaults::shared()->setText("tmpFaceBook_Name", JavaBridge::toText(env, name));
        store("tmpFaceBook_uid", id);
        LOG_INFO("------facebook login jni-----");
        post(FBUtilies::loginSucess, id);
    }

    JNIEXPORT void JNICALL Java_org_tqz_brov_ostrum_sns_FBUtil_nativeSetIsFBFan(JNIEnv*, jclass,
                                                                                jboolean isFan)
    {
        const AutoreleasePool pool;
        LOG_INFO("------fb facebook fan jni-----");
        // Posted for false as well as true, and not stored: the answer is only in the notice.
        post(FBUtilies::fans, BoxedBool::create(isFan));
    }

    JNIEXPORT void JNICALL Java_org_tqz_brov_ostrum_sns_FBUtil_nativeSetRequestResult(JNIEnv* env, jclass,
                                                                                      jint result,
                                                                                      jstring requestId)
    {
        // Has no flush of its own, so it must stay before the call to store, which writes it out
        // too.
        UserDefaults::shared()->setInt("FB_RequestResult", result);
        const std::string id = JavaBridge::toText(env, requestId);
        LOG_INFO(" request tempID=%s", id.c_str());
        // An empty id is stored as well. It replaces that of an earlier request, so
        // SocialFriends::gotRequest answers for the latest one.
        store("FB_RequestId", id);
        post(FBUtilies::requestResult);
    }

    JNIEXPORT void JNICALL Java_org_tqz_brov_ostrum_sns_FBUtil_nativeSetFeedDialogResult(JNIEnv*, jclass,
                                                                                         jint result)
    {
        LOG_INFO("------facebook feeddialog request jni-----");
        // Only the result 1 is announced; with any other number the listeners hear nothing.
        if (result == 1)
            post(FBUtilies::feedDialogResult);
    }

    JNIEXPORT void JNICALL Java_org_tqz_brov_ostrum_sns_FBUtil_nativeSetFBUID(JNIEnv* env, jclass,
                                                                              jstring userId)
    {
        // The same constant serves as the key in UserDefaults and as the name of the notice, so
        // changing it moves both.
        store(FBUtilies::requestUserId, JavaBridge::toText(env, userId));
        post(FBUtilies::requestUserId);
        LOG_INFO("------facebook feeddialog nativeSetFBUID jni-----");
    }

    JNIEXPORT void JNICALL Java_org_tqz_brov_ostrum_sns_FBUtil_nativeSendFriendsList(JNIEnv* env, jclass,
                                                                                     jstring friends)
    {
        // The key must equal SocialFriends::installedKey. The text is stored as it comes and
        // checked only when SocialFriends parses it.
        store("installFriendsInfo", JavaBridge::toText(env, friends));
        post(FBUtilies::friendsList);
    }

    JNIEXPORT void JNICALL Java_org_tqz_brov_ostrum_sns_FBUtil_nativeSendInviteFriendsList(JNIEnv* env,
                                                                                           jclass,
                                                                                           jstring friends)
    {
        // The key must equal SocialFriends::invitableKey.
        store("inviteFriends", JavaBridge::toText(env, friends));
        post(FBUtilies::invitableFriends);
    }

    JNIEXPORT void JNICALL Java_org_tqz_brov_ostrum_sns_FBUtil_nativeSendRequestFriendsList(JNIEnv* env,
                                                                                            jclass,
                                                                                            jstring friends)
    {
        // A key of its own keeps this list from replacing the two others.
        store("appRequestFriends", JavaBridge::toText(env, friends));
        post(FBUtilies::requestFriends);
    }

    JNIEXPORT void JNICALL Java_org_tqz_brov_ostrum_sns_FBUtil_nativeSendHeadImgUrl(JNIEnv* env, jclass,
                                                                                    jstring address)
    {
        const AutoreleasePool pool;
        // The address is not stored, so a listener that registers later has missed it.
        post(FBUtilies::headImgUrl, JavaBridge::toText(env, address));
    }

    JNIEXPORT void JNICALL Java_com_vorne_of_util_MyGooglePlusUtil_nativeSetIsLogin(JNIEnv* env, jclass,
                                                                                    jboolean loggedIn,
                                                                                    jstring accountId)
    {
        const AutoreleasePool pool;
        const std::string id = JavaBridge::toText(env, accountId);
        // A log-in without an account id counts as failed, and neither case posts a notice.
        if (!loggedIn || id.empty())
            return;
        LOG_INFO("------googlePlay login jni-----");
        post(FBUtilies::googleLoginSucess, id);
    }
}
