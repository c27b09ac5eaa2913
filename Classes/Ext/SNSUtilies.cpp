/*
 * Hands the platform's name to the Java method loginPlatform, which returns nothing.
 */
#include "Ext/SNSUtilies.h"

#include "engine/platform/JavaBridge.h"

void SNSUtilies::doLogin(const std::string& platform)
{
    JavaBridge::run({"com/vorne/of/jni/Jni", "loginPlatform", "(Ljava/lang/String;)V"}, platform);
}
