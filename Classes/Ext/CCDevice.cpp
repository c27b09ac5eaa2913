/*
 * Reaches the app shell's Java methods through JavaBridge and turns their answers into C++ values.
 * A call names the class, the method and its JNI signature; call also takes a default, while the
 * try forms leave a missing method to the caller. A few answers are kept for good by askOnce, the
 * others are asked for anew. Several functions that lead to a page outside the game call
 * OuterPage::open before they turn to the shell.
 */
#include "Ext/CCDevice.h"

#include "Ext/OuterPage.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/files/JsonItem.h"
#include "engine/platform/JavaBridge.h"

namespace
{
// These names are looked up at run time, so a class renamed on the Java side still compiles here
// and fails only when it is called.
constexpr const char* device = "org/glintbox/ext/Device";
constexpr const char* shell = "org/glintbox/ext/CppCallJava";
constexpr const char* helper = "org/glintbox/lib/GlintboxHelper";
constexpr const char* notices = "org/tqz/QJ/Jni";
constexpr const char* activity = "org/tqz/QJ/QJ";
constexpr const char* googlePlus = "com/vorne/of/util/MyGooglePlusUtil";
constexpr const char* rating = "com/norqtech/trevl/RateUtil";

// JNI signatures hold the arguments in brackets and then the result, with V for none. They must
// fit the Java method exactly, or it isn't found.
constexpr const char* givesText = "()Ljava/lang/String;";
constexpr const char* takesText = "(Ljava/lang/String;)V";

// A missing method and an empty answer look alike to the caller: both are "".
std::string ask(const JavaMethod& method)
{
    return JavaBridge::call<std::string>(method, "");
}

/** Asks the shell until it answers with something, which then holds for the life of the process. */
const std::string& askOnce(std::string& answer, const JavaMethod& method)
{
    if (answer.empty())
        answer = ask(method);
    return answer;
}
} // namespace

std::string CCDevice::getLanguage()
{
    // Each user of askOnce needs a static of its own; a shared one would give the first answer to
    // every question. Once this is filled, a language changed on the device isn't seen until the
    // process starts again.
    static std::string language;
    return askOnce(language, {device, "getLanguage", givesText});
}

std::string CCDevice::getVersionName()
{
    static std::string name;
    return askOnce(name, {device, "getVersionName", givesText});
}

std::string CCDevice::getVersionCode()
{
    static std::string code;
    return askOnce(code, {device, "getVersionCode", givesText});
}

std::string CCDevice::getHandSetInfo()
{
    static std::string info;
    return askOnce(info, {device, "getHandSetInfo", givesText});
}

std::string CCDevice::getDeviceUid()
{
    return ask({device, "getUid", givesText});
}

std::string CCDevice::getDeviceModel()
{
    return JavaBridge::call<std::string>({helper, "getDeviceModel", givesText}, "unknown");
}

std::string CCDevice::getOSVersion()
{
    const JavaMethod method{helper, "getOSVersion", givesText};
    // tryCall keeps a missing method apart from an answer: "13" becomes "Android13", but a missing
    // method gives "" and not a bare "Android".
    const auto version = JavaBridge::tryCall<std::string>(method);
    if (!version)
        JavaBridge::logMissing(method);
    return version ? "Android" + *version : "";
}

std::string CCDevice::getAccountInfo()
{
    return ask({device, "getAccountInfo", givesText});
}

std::string CCDevice::getGaid()
{
    const auto id = JavaBridge::tryCall<std::string>({shell, "getGaid", givesText});
    if (!id)
        LOG_HERE("jni: no method getGaid");
    return id.value_or("");
}

std::string CCDevice::getSDcardPath()
{
    return ask({shell, "getSDcardPath", givesText});
}

bool CCDevice::hasEnoughSpace(int amount)
{
    LOG_INFO("device need space:%d", amount);
    // Without the method the answer is false, which the caller reads as too little room.
    return JavaBridge::call<bool>({device, "hasEnoughSpace", "(I)Z"}, false, amount);
}

bool CCDevice::isExternalStoragePermissionsAvaiable()
{
    // A shell that can't answer counts as one without the permission.
    return JavaBridge::tryCall<bool>({activity, "isExternalStoragePermissionsAvaiable", "()Z"})
        .value_or(false);
}

std::string CCDevice::clipboardGetText()
{
    return ask({device, "clipboardGetText", givesText});
}

void CCDevice::clipboardSetText(const std::string& text)
{
    JavaBridge::run({device, "clipboardSetText", takesText}, text);
}

void CCDevice::openURL(const std::string& url)
{
    OuterPage::open();
    JavaBridge::run({device, "showWebView", takesText}, url);
}

// The signature holds one "Ljava/lang/String;" for each argument, so a further argument needs a
// further entry there.
void CCDevice::sendMail(const std::string& first, const std::string& second, const std::string& third)
{
    OuterPage::open();
    JavaBridge::run({shell, "sendMail", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V"}, first,
                    second, third);
}

void CCDevice::rateApp()
{
    OuterPage::open();
    if (!JavaBridge::tryRun({rating, "rate", "()V"}))
        LOG_INFO("jni: no method");
}

void CCDevice::onUploadPhoto(int uid, int source, int flag)
{
    JavaBridge::run({shell, "onUploadPhoto", "(III)V"}, uid, source, flag);
}

void CCDevice::finishGame()
{
    JavaBridge::run({notices, "finishGame", "()V"});
}

std::string CCDevice::base64Encode(const void* /*bytes*/, size_t /*length*/)
{
    return {};
}

std::string CCDevice::getChannel()
{
    return ask({device, "getChannel", givesText});
}

std::string CCDevice::getPublishChannel()
{
    return ask({shell, "getPublishChannel", givesText});
}

void CCDevice::updateVersion(const std::string& url)
{
    OuterPage::open();
    JavaBridge::tryRun({shell, "gotoMarket", takesText}, url);
}

void CCDevice::doPlatformLoading()
{
    JavaBridge::run({shell, "doPlatformLoading", "()V"});
}

void CCDevice::doPlatformLogin()
{
    JavaBridge::run({shell, "doPlatformLogin", "()V"});
}

bool CCDevice::needPlatformQuit()
{
    // False by default, so a shell without the method counts as having no dialog of its own.
    return JavaBridge::call<bool>({shell, "needPlatformQuit", "()Z"}, false);
}

void CCDevice::doPlatformQuit()
{
    JavaBridge::run({shell, "doPlatformQuit", "()V"});
}

void CCDevice::login_Platform(int platform)
{
    // Only logging in opens the outer page; logout_Platform goes straight to the shell.
    OuterPage::open();
    JavaBridge::run({shell, "login_Platform", "(I)V"}, platform);
}

void CCDevice::logout_Platform(int platform)
{
    JavaBridge::run({shell, "logout_Platform", "(I)V"}, platform);
}

bool CCDevice::isAvailable_Platform(int platform)
{
    return JavaBridge::call<bool>({shell, "isAvailable_Platform", "(I)Z"}, false, platform);
}

bool CCDevice::isConnected_Platform(int platform)
{
    // Written before the call, so a call that doesn't return still leaves its platform in the log.
    LOG_INFO("call isConnected_Platform:%d", platform);
    const bool connected = JavaBridge::call<bool>({shell, "isConnected_Platform", "(I)Z"}, false, platform);
    LOG_INFO("isConnected_Platform:%s", connected ? "true" : "false");
    return connected;
}

ValueDict* CCDevice::getLoginedInfo_Platform(int platform)
{
    LOG_INFO("getLoginedInfo_Platform :%d", platform);
    auto* info = ValueDict::create();
    const auto answer = JavaBridge::call<std::string>(
        {shell, "getLoginedInfo_Platform", "(I)Ljava/lang/String;"}, "", platform);
    // The answer names the account, so it isn't logged.
    const JsonRoot json = JsonItem::parse(answer);
    for (const char* key : {"userName", "userId", "is_connect"})
    {
        const std::string value = JsonItem::getText(json, key);
        // Empty values are left out, so an unknown field is absent from the result and not "". An
        // answer that holds just a userId gives a dictionary with that one key.
        if (!value.empty())
            info->set(key, value);
    }
    return info;
}

void CCDevice::GooglePlusLogin()
{
    OuterPage::open();
    JavaBridge::run({googlePlus, "GooglePlusLogin", "()V"});
}

void CCDevice::GooglePlusLogout()
{
    JavaBridge::run({googlePlus, "GooglePlusLogout", "()V"});
}

bool CCDevice::GooglePlusIsLogin()
{
    // A missing method also gives false, so it reads as logged out.
    const bool in = JavaBridge::call<bool>({googlePlus, "GooglePlusIsLogin", "()Z"}, false);
    LOG_INFO(in ? "google login sucess!" : "google login fail!");
    return in;
}

void CCDevice::pushNotice(int id, int delay, const std::string& text, const std::string& sound,
                          const std::string& kind)
{
    // Two whole numbers come first, then three strings. As id and delay have the same type, the
    // signature wouldn't catch the two being swapped.
    JavaBridge::run(
        {notices, "pushNotification", "(IILjava/lang/String;Ljava/lang/String;Ljava/lang/String;)V"}, id,
        delay, text, sound, kind);
}

void CCDevice::cancelNotice(int id)
{
    JavaBridge::run({notices, "cancelNotification", "(I)V"}, id);
}

// Doesn't use askOnce, which would go on giving its first answer even after clearPushCache.
std::string CCDevice::getPushRecordData()
{
    return ask({notices, "getPushRecordData", givesText});
}

std::string CCDevice::getPushClickData()
{
    return ask({notices, "getPushClickData", givesText});
}

void CCDevice::clearPushCache()
{
    JavaBridge::run({notices, "clearPushCache", "()V"});
}

void CCDevice::setTestinUser(const std::string& uid)
{
    JavaBridge::run({notices, "setTestinUser", takesText}, uid);
}

void CCDevice::doPlatformCollectUserInfo(const std::string& uid, const std::string& name,
                                         const std::string& level)
{
    // The Java method has another name than this function, so search for that one when following
    // the call. The level travels as text.
    JavaBridge::run(
        {notices, "doSetHelpShiftUserInfo", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V"}, uid,
        name, level);
}
