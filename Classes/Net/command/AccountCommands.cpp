/*
 * Binds the game's account to outside identities, removes such bindings, moves the device to an
 * account that exists already, and starts a fresh one. The reply to a bind request is sorted into
 * a failure, an offer to switch, a rejected status or a stored binding. The offer runs through two
 * dialogs, whose answers come back to the same command and use the account and target it has kept.
 * Results go into UserDefaults, and the views hear of them by notifications. Both ways of leaving
 * an account save first, then send UserCleanPostCommand, and reset the client last.
 */
#include "Net/command/AccountCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Net/NetController.h"
#include "Net/command/LogoutCommand.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"

namespace
{
// Only sets the values; the caller has to flush, and does so after adding its numbers and flags.
void store(std::initializer_list<std::pair<const char*, std::string>> values)
{
    for (const auto& [key, value] : values)
        UserDefaults::shared()->setText(key, value);
}

/** The binding that stands for a platform, or null. */
UserPlatformInfo* findBinding(int type)
{
    // Looks up with find, because operator[] would add an empty binding for a platform that has
    // none. The pointer leads into the player's own map, so changes through it are changes to the
    // player.
    auto& bindings = player().bindings;
    const auto found = bindings.find(type);
    return found == bindings.end() ? nullptr : &found->second;
}

// Returns a reference to one of its arguments. A caller that passes a temporary must copy the
// result within the same statement, as storeBinding does.
const std::string& either(const std::string& one, const std::string& other)
{
    return one.empty() ? other : one;
}
} // namespace

// The bindName is not sent. It waits in m_account until storeBinding writes it into the player's
// binding.
UserBindCommand::UserBindCommand(const OutsideAccount& account) : CommandBase("user.bind"), m_account(account)
{
    putParam("googlePlay", account.googlePlay);
    putParam("facebook", account.facebook);
    putParam("deviceId", account.deviceId);
    putParam("mail", account.mail);
    putParam("pass", account.pass);
    putParam("optType", account.optType);
    putParam("googleAccountName", account.googleAccountName);
    putParam("facebookAccountName", account.facebookAccountName);
    putParam("bindId", account.bindId);
    putParam("bindPf", account.bindPf);
}

// The order of the checks matters. An errorCode wins over everything; next, a gameUid says that
// the identity has a game already; then any status but 0 is a rejection. Only a reply with none of
// these completes a bind. For the other operations it means that there is nothing to switch to, so
// they end as a cancel.
void UserBindCommand::takeAnswer(ValueDict* params)
{
    callSuccess(NetResult::createWithSuccess(params)); // first: the questions below keep this command
    const int status = params->getInt("status");
    if (const std::string error = params->getText("errorCode"); !error.empty())
    {
        LOG_INFO("errocode: '%s'", error.c_str());
        fail();
    }
    else if (!params->getText("gameUid").empty())
    {
        offerSwitch(params);
    }
    else if (status != 0)
    {
        rejectStatus(status);
    }
    else if (m_account.optType == OutsideAccount::bind)
    {
        storeBinding();
    }
    else
    {
        YesNoDialog::show(localText("105299"));
        changeAccountCancelCallback();
    }
}

// A missing reply ends the attempt like a refusal, so that the views are not left waiting; the
// base class's own handling follows in either case.
void UserBindCommand::handleNoReply()
{
    if (m_account.optType == OutsideAccount::switchTo)
    {
        // Nobody has said that this account has no game.
        CCCommonUtils::flyText(localText("E100048"));
        changeAccountCancelCallback();
    }
    else
    {
        fail();
    }
    CommandBase::handleNoReply();
}

// Tells the player by operation: a failed bind has a fixed text, a failed switch names the
// platform, which stays empty for an identity other than Facebook or Google Play. A goOn request
// fails without a text and without "UserBindCancel".
void UserBindCommand::fail()
{
    std::string platform;
    if (!m_account.facebook.empty())
        platform = localText("105269");
    else if (!m_account.googlePlay.empty())
        platform = localText("105270");

    if (m_account.optType == OutsideAccount::bind)
        CCCommonUtils::flyText(localText("105291"));
    else if (m_account.optType == OutsideAccount::switchTo)
        CCCommonUtils::flyText(localText("105275", {platform}));
    else
        return;
    changeAccountCancelCallback();
}

void UserBindCommand::offerSwitch(ValueDict* params)
{
    // An identity that has a game already can't be bound to this one as well, so a bind ends here
    // as a cancel. A goOn request leaves at the next check, and only switchTo reaches the
    // question.
    if (m_account.optType == OutsideAccount::bind)
    {
        CCCommonUtils::flyText(localText("4100012"));
        changeAccountCancelCallback();
    }
    if (m_account.optType != OutsideAccount::switchTo)
        return;
    // Kept in the command because the player answers long after this reply has been handled, and
    // changeAccountSecondOKCallback needs the whole address then.
    m_target = {params->getText("gameUid"), params->getText("ip"), params->getInt("port"),
                params->getText("zone"), params->getText("uuid")};
    const std::string line = "\n          ";
    YesNoDialog::show(localText("105296") + line + localText("105297") + "  " +
                          params->getText("gameUserName") + line + localText("105298") + "  " +
                          params->getText("gameUserLevel") + "\n" + localText("105286") + "\n",
                      VoidCallback::create(this, &UserBindCommand::changeAccountOKCallback), 0, false,
                      VoidCallback::create(this, &UserBindCommand::changeAccountCancelCallback));
}

// Every status that gets here forgets the saved mail identity, but only 1 and 2 have a text and a
// notification. Status 3, for example, clears "custom_uid" and ends there.
void UserBindCommand::rejectStatus(int status)
{
    UserDefaults::shared()->setText("custom_uid", "");
    UserDefaults::shared()->flush();
    if (status != 1 && status != 2)
        return;
    CCCommonUtils::flyText(status == 1 ? "email not confirm!" : "passsword error!");
    post("UserBindOK");
}

/** A log-in of the social network may have left its identity behind before the view knew it. */
void UserBindCommand::storeBinding()
{
    UserDefaults* saved = UserDefaults::shared();
    const std::string facebook = either(m_account.facebook, saved->getText("tmpFaceBook_uid"));
    const std::string googlePlay = either(m_account.googlePlay, saved->getText("tmpGooglePlay_uid"));
    const bool isOther = !m_account.bindPf.empty(); // then what was left behind is an older log-in's
    // An identity is saved only if the request didn't name the other network. With facebook "A" in
    // the request and "B" left in "tmpGooglePlay_uid", "A" is saved here, while the block below
    // skips "B" because the request's facebook is filled.
    if (!isOther && !facebook.empty() && m_account.googlePlay.empty())
    {
        saved->setText("facebookUserID", facebook);
        // An empty name is not copied, so a name saved earlier survives.
        if (const std::string name = saved->getText("tmpFaceBook_Name"); !name.empty())
            saved->setText("FaceBook_Name", name);
    }
    if (!isOther && !googlePlay.empty() && m_account.facebook.empty())
    {
        saved->setText("googlePlayID", googlePlay);
        if (const std::string name = saved->getText("tmpGooglePlayName"); !name.empty())
            saved->setText("googlePlayName", name);
    }
    saved->flush();
    // The player's binding is updated only if there is an entry for the platform already; none is
    // added here. The flag and the notifications below follow either way.
    UserPlatformInfo* binding =
        m_account.bindPf.empty() ? nullptr : findBinding(CCCommonUtils::getBindType(m_account.bindPf));
    if (binding)
    {
        binding->bindPf = m_account.bindPf;
        binding->bindId = m_account.bindId;
        binding->setBindName(m_account.bindName);
    }
    player().bindFlag = true;
    hint("105290");
    post("UserBindOK");
}

void UserBindCommand::changeAccountOKCallback()
{
    // The second question is asked from the scheduler, not from inside the first dialog's
    // callback.
    Scheduler::shared()->schedule(&UserBindCommand::onEnterFrame, this, 1, 0);
}

void UserBindCommand::onEnterFrame(float)
{
    YesNoDialog::show(localText("105294"),
                      VoidCallback::create(this, &UserBindCommand::changeAccountSecondOKCallback), 0, false,
                      VoidCallback::create(this, &UserBindCommand::changeAccountCancelCallback));
}

void UserBindCommand::changeAccountSecondOKCallback()
{
    UserDefaults* saved = UserDefaults::shared();
    // Both identities are written although only one is filled. Switching by Facebook thus empties
    // "googlePlayID", and the old account's identity doesn't stay behind beside the new one.
    store({{"FaceBook_Name", saved->getText("tmpFaceBook_Name")},
           {"facebookUserID", m_account.facebook},
           {"googlePlayID", m_account.googlePlay},
           {"game_uid", m_target.gameUid},
           {"account_ip", m_target.ip},
           {"account_zone", m_target.zone},
           {"account_uuid", m_target.uuid}});
    saved->setInt("account_port", m_target.port);
    saved->flush();
    CCDevice::cancelNotice(-1);
    LOG_INFO("cancel all notice!");
    (new UserCleanPostCommand)->sendAndRelease();
    // The address changes only after the clean-up command has been handed over, since that one
    // concerns the account being left. The reset must come last, as the new log-in needs the
    // target set here.
    NetController* net = NetController::shared();
    net->setIp(m_target.ip);
    net->setPort(m_target.port);
    net->setZone(m_target.zone);
    LuaController::getInstance()->clearChatNotice(); // another kingdom's, and its server's stop
    LogoutCommand::resetClient();
}

// Announces the one identity that was not bound, in the order Facebook, Google Play, mail. Mail
// also loses its saved "custom_uid". An account with only bindPf filled posts nothing.
void UserBindCommand::changeAccountCancelCallback()
{
    if (!m_account.facebook.empty())
    {
        post("UserBindCancel", "fb");
    }
    else if (!m_account.googlePlay.empty())
    {
        post("UserBindCancel", "gp");
    }
    else if (!m_account.mail.empty())
    {
        UserDefaults::shared()->setText("custom_uid", "");
        post("UserBindCancel", "cu");
    }
    UserDefaults::shared()->flush();
}

// Starts a separate request with just the two network identities; the remaining fields keep their
// defaults. This command's own m_account is const and stays a record of the first request.
void UserBindCommand::continueAccountOKCallback()
{
    (new UserBindCommand({.googlePlay = m_account.googlePlay,
                          .facebook = m_account.facebook,
                          .optType = OutsideAccount::goOn}))
        ->sendAndRelease();
}

UserBindCancelCommand::UserBindCancelCommand(const std::string& type)
    : CommandBase("bind.cancel"), m_type(type)
{
    putParam("type", type);
}

void UserBindCancelCommand::take(ValueDict* /*params*/)
{
    hint("105293");
    forgetBinding();
}

// Forgets the binding on this device once the server has removed it. The table covers the
// identities saved in UserDefaults, the lookup after it those kept with the player. Type "4"
// matches the last row, so it empties "googlePlayID" and "googlePlayName" and posts "gp", just as
// "2" does.
void UserBindCancelCommand::forgetBinding() const
{
    struct Binding
    {
        int type;
        std::vector<const char*> keys;
        const char* name;
    };
    static const Binding bindings[] = {
        {0, {"device_uid"}, "de"},
        {1, {"facebookUserID", "FaceBook_Name"}, "fb"},
        {2, {"googlePlayID", "googlePlayName"}, "gp"},
        {3, {"custom_uid"}, "cu"},
        {4, {"googlePlayID", "googlePlayName"}, "gp"},
    };
    const int type = wholeOf(m_type);
    for (const Binding& binding : bindings)
    {
        if (binding.type != type)
            continue;
        for (const char* key : binding.keys)
            UserDefaults::shared()->setText(key, "");
        UserDefaults::shared()->flush();
        post("UserBindCancel", binding.name);
    }
    // Types 7 and 9 have no row in the table. Their entry stays in the player's map with an empty
    // id and name, so findBinding still finds it for a later bind.
    UserPlatformInfo* platform = type == 7 || type == 9 ? findBinding(type) : nullptr;
    if (!platform)
        return;
    platform->bindId.clear();
    platform->setBindName("");
    post("UserBindCancel", platform->bindPf);
}

UserBindGaidCommand::UserBindGaidCommand(const std::string& gaid) : OneWayCommand("bind.gaid")
{
    putParam("gaid", gaid);
}

NewACCCommand::NewACCCommand(int old, int level) : CommandBase("new_account")
{
    putParam("old", old);
    // Sent only at level 2; at other levels the server gets no "confirm" at all, and may answer
    // with an errorCode that makes takeAnswer ask.
    if (level == 2)
        putParam("confirm", 1);
}

void NewACCCommand::takeAnswer(ValueDict* params)
{
    // The mere presence of the key counts, even with an empty text. Nothing on the device has been
    // changed at this point, so the player can still back out.
    if (params->has("errorCode"))
    {
        post("msg_ret_waring_acc");
        return;
    }
    ChatServiceGlintbox::isAccountChanged = true;
    UserDefaults* saved = UserDefaults::shared();
    if (FBUtilies::fbIsLogin())
    {
        FBUtilies::fbLogout();
        saved->setInt("fun_build_main_level", 0);
    }
    // Empties the account and the server that a switch would have saved, so that the next log-in
    // can't return to the old account. The port and the flush follow, before the reset.
    store({{"account_uuid", ""},
           {"server_id", ""},
           {"game_uid", ""},
           {"account_ip", ""},
           {"account_zone", ""},
           {"Guide_Fake", ""}});
    saved->setInt("account_port", 0);
    saved->setBool("TASK_TIPS_ON", true);
    saved->flush();
    CCDevice::cancelNotice(-1);
    LOG_INFO("cancel all notice , new account !");
    (new UserCleanPostCommand)->sendAndRelease();
    LogoutCommand::resetClient();
}
