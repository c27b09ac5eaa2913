/*
 * Reads the bound account and the latest log-in from separate keys of UserDefaults, and starts a
 * log-in or a binding. bind sends whatever the "tmp" keys hold at that moment, so a log-in has to
 * end well before it is called.
 */
#include "Ext/SocialAccount.h"

#include "Ext/FBUtilies.h"
#include "Net/command/AccountCommands.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Node.h"
#include "view/shapes/Request.h"

std::string SocialAccount::boundId()
{
    return UserDefaults::shared()->getText("facebookUserID");
}

std::string SocialAccount::boundName()
{
    return UserDefaults::shared()->getText("FaceBook_Name");
}

std::string SocialAccount::loggedInId()
{
    return UserDefaults::shared()->getText("tmpFaceBook_uid");
}

bool SocialAccount::logIn()
{
    return FBUtilies::fbLogin();
}

void SocialAccount::bind(RefObject* asking)
{
    OutsideAccount account;
    account.facebook = loggedInId();
    account.facebookAccountName = UserDefaults::shared()->getText("tmpFaceBook_Name");
    request(asking, new UserBindCommand(account)).waitOnScreen().send();
}
