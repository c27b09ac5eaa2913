#include "Ext/FBUtilies.h"

#include "engine/base/Log.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaBridge.h"

static constexpr const char* shellClass = "org/tqz/brov/ostrum/sns/FBUtil";

bool FBUtilies::fbIsLogin()
{
    const bool loggedIn = JavaBridge::call<bool>({shellClass, "isLogin", "()Z"}, false);
    LOG_INFO(loggedIn ? "facebook login sucess!" : "facebook login fail!");
    return loggedIn;
}

void FBUtilies::fbLogout()
{
    UserDefaults::shared()->setText("inviteFriends", "");
    UserDefaults::shared()->setText("installFriendsInfo", "");
    UserDefaults::shared()->flush();
    JavaBridge::run({shellClass, "callFacebookLogout", "()V"});
}
