/*
 * Opens the connection through the Java side, logs in on it and brings it back after a loss.
 * doConnect hands over address, port and zone and awaits "NConnected", upon which onConnection
 * sends a waiting login or makes a new one. A loss fails the commands in flight; then, in the
 * game, checkReConnection tries again at intervals, while on the loading scene another address is
 * chosen and checkNetWork asks for the server's status or opens a dialog. m_recoveryStarted keeps
 * a loss and the log-in that fails with it from both starting this.
 */
#include "BuildSettings.h"
#include "Ext/CCAsyncTask.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/NetController.h"
#include "Net/Orders.h"
#include "Net/command/LoginCommand.h"
#include "Net/command/LogoutCommand.h"
#include "Net/push/SessionPushes.h"
#include "controller/GameController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"
#include "engine/files/UserDefaults.h"
#include "engine/http/HttpClient.h"
#include "engine/http/HttpRequest.h"
#include "engine/platform/JavaBridge.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <algorithm>
#include <iterator>

// How the channel finds its server, and what it does when the connection comes and goes.

namespace
{
// sendLog reports only while the saved zone is one of these.
constexpr const char* reportingZones[] = {"VRH1", "VRH100", "VRH200", "VRH300", "VRH400"};

constexpr float connectPatience = 30;
constexpr float checkInterval = 5;

CCSafeNotificationCenter* center()
{
    return CCSafeNotificationCenter::sharedNotificationCenter();
}

constexpr int networkDialogTag = 5002;

// True for a YesNoDialog on any subject, whereas isNetworkDialogOpen goes by the tag.
bool isDialogOpen()
{
    return dynamic_cast<YesNoDialog*>(PopupViewController::getInstance()->getCurrentPopupView());
}

bool isLogin(CommandBase* command)
{
    return command->getCommand() == "login";
}

/** No dialog about the connection now. */
bool mustStayQuiet()
{
    return GuideController::share()->isInTutorial() || GlobalData::shared()->inBackground;
}
} // namespace

bool isNetworkDialogOpen()
{
    const PopupBaseView* popup = PopupViewController::getInstance()->getCurrentPopupView();
    return popup && popup->getTag() == networkDialogTag;
}

// Types 0 and 1 keep the saved name up to its first dot and put the main or the alternate domain
// behind it: of a name that begins with "s1." only "s1" stays. Another type, or a saved address
// without ".com", gives the address back unchanged.
std::string NetController::getIpByType(int type)
{
    const std::string saved = UserDefaults::shared()->getText("account_ip");
    if ((type != 0 && type != 1) || saved.find(".com") == std::string::npos)
        return saved;
    return saved.substr(0, saved.find('.')) +
           (type == 0 ? BuildSettings::mainDomain : BuildSettings::alternateDomain);
}

// Writes the address back with the main domain, so that a start doesn't stay on the alternate one
// that tryOtherAddress may have saved. With no saved address the values that the constructor took
// from LocalController remain.
void NetController::useSavedServer()
{
    UserDefaults* saved = UserDefaults::shared();
    const std::string ip = getIpByType(0);
    saved->setText("account_ip", ip);
    saved->flush();
    const std::string zone = saved->getText("account_zone");
    const int port = saved->getInt("account_port");
    LOG_INFO("Net>>get saved server config: ip=[%s],zone=[%s],port=[%d]", ip.c_str(), zone.c_str(), port);
    if (ip.empty())
    {
        LOG_INFO("Net>>get default server config: ip=[%s],zone=[%s],port=[%d]", m_ip.c_str(), m_zone.c_str(),
                 m_port);
        return;
    }
    m_ip = ip;
    m_zone = zone;
    m_port = port;
}

void NetController::connect()
{
    LOG_HERE("connect");
    if (!isConnected())
        doConnect(nullptr);
}

// Doesn't look whether a connection stands already: connect and send check that before they call
// it.
void NetController::doConnect(RefObject*)
{
    m_recoveryStarted = false;
    const JavaMethod connect("org/tqz/QJ/Net", "connect", "(Ljava/lang/String;ILjava/lang/String;)V");
    if (!JavaBridge::has(connect))
    {
        JavaBridge::logMissing(connect);
        return;
    }
    // Observed before the Java call below, so that even an immediate answer is heard.
    center()->addObserver(this, &NetController::onConnection, "NConnected");
    // Unscheduling first gives each attempt its full 30 seconds, however much of the last one's
    // had run.
    Scheduler::shared()->unschedule(&NetController::checkSFSConnectTimeout, this);
    Scheduler::shared()->schedule(&NetController::checkSFSConnectTimeout, this, connectPatience, 0);
    JavaBridge::tryRun(connect, m_ip, m_port, m_zone);
}

void NetController::checkSFSConnectTimeout(float)
{
    LOG_INFO("NetController::checkSFSConnectTimeout");
    Scheduler::shared()->unschedule(&NetController::checkSFSConnectTimeout, this);
    // The check may also fire when the connection stands, and then says nothing.
    if (!isConnected())
        post("sfs_connect_error");
}

void NetController::onConnection(RefObject*)
{
    LOG_HERE("onConnection");
    GameController::getInstance()->setLoadingLog("NetController", "onConnection");
    m_isChangingServer = false;
    m_recoveryStarted = false; // the last loss may have been told after this attempt began
    m_connectAttempts = 0;
    // An address from tryOtherAddress is saved already, so a comparison of the zones is enough to
    // notice another server.
    if (UserDefaults::shared()->getText("account_zone") != m_zone)
    {
        UserDefaults::shared()->setText("account_ip", m_ip);
        UserDefaults::shared()->setText("account_zone", m_zone);
        UserDefaults::shared()->setInt("account_port", m_port);
        UserDefaults::shared()->flush();
    }
    center()->removeObserver(this, "NConnected");
    // The connect time-out runs on: on the loading scene it alone mends a connection that breaks again.
    Scheduler::shared()->schedule(&NetController::checkSendTimeout, this, checkInterval);

    // The log-in leads to a new question for its data. One that waits here for these data would hold it up.
    std::erase_if(m_pending, [](CommandBase* command) { return command->getCommand() == "login.init"; });
    // A waiting login is preferred to a new one and goes out even after a log-out; a new one is
    // made only when m_isLogout isn't set.
    const auto login = std::ranges::find_if(m_pending, isLogin);
    if (login != m_pending.end())
    {
        // Runs in a later frame, when the erase below has taken the login out of m_pending, where
        // the check for doubles could find it. The erase also ends the life of the iterator.
        CCAsyncTask::sharedTaskManager()->push(VoidCallback::create(*login, &CommandBase::send));
        // Each retry without a connection has left one; the others would log in again from within the game.
        std::erase_if(m_pending, isLogin);
    }
    else if (!m_isLogout)
    {
        logIn();
    }
}

// Serves to reconnect as well: without a connection NetController::send holds the login back and
// opens one.
void NetController::logIn()
{
    GlobalData::shared()->loginByLoadingScene = false;
    auto* command = new LoginCommand(5, false);
    command->setDefaultUserName();
    command->setFailCallback(ObjectCallback::create(this, &NetController::onLoginFailed));
    command->sendAndRelease();
}

void NetController::onConnectionLost(RefObject*)
{
    LOG_HERE("isChangingServer:%d", m_isChangingServer);
    // onConnection clears the flag, so until the new server answers a loss starts nothing.
    if (m_isChangingServer)
        return;
    // "NConnected" is still awaited: the shell may tell of the loss when the next attempt has begun, or when
    // the next connection stands, whose commands time out as ever and whose own loss is another one.
    const bool isLost = !isConnected();
    if (isLost)
        Scheduler::shared()->unschedule(&NetController::checkSendTimeout, this);
    const bool isLoading = SceneController::getInstance()->currentSceneId == SceneController::sceneLoading;
    if (isLoading && isLost)
    {
        // After a log-out nobody makes another one: it goes out again with the next connection.
        std::ranges::copy_if(m_inFlight, std::back_inserter(m_pending), isLogin);
        // Taken out before failAll, which would tell the login of a lost reply although it is to
        // be sent again.
        std::erase_if(m_inFlight, isLogin);
    }
    failAll(m_inFlight);
    if (isLoading) // where no command and no check connects anew
        Scheduler::shared()->schedule(&NetController::checkSFSConnectTimeout, this, connectPatience, 0);
    // A count other than 0 means that checkReConnection is already at work.
    if (m_recoveryStarted || mustStayQuiet() || m_reconnectTries != 0)
        return;

    // Stays false when a new connection stands already, so that its own loss can still start a
    // recovery.
    m_recoveryStarted = isLost;
    if (!isLoading)
        Scheduler::shared()->schedule(&NetController::checkReConnection, this, checkInterval);
    else if (!isDialogOpen() && isLost)
    {
        tryOtherAddress();
        checkNetWork("");
    }
}

// Changes between the main and the backup port at each call, and less often the domain: with
// m_connectAttempts at 0 to 3 it takes the main one, at 4 and 5 the alternate one, and at 6 the
// main one again. A connection sets the count back to 0.
void NetController::tryOtherAddress()
{
    LocalController* configuration = LocalController::shared();
    m_port = m_port == configuration->getServerPort() ? configuration->getServerBackupPort()
                                                      : configuration->getServerPort();
    m_ip = getIpByType(m_connectAttempts % 6 >= 4 ? 1 : 0);
    ++m_connectAttempts;
    UserDefaults::shared()->setInt("account_port", m_port);
    UserDefaults::shared()->setText("account_ip", m_ip);
    UserDefaults::shared()->flush();
}

// Three runs without a connection raise the count from 0 to 3. The fourth finds it above 2, stops
// the checks and calls checkNetWork. If no dialog may appear then, the count starts over and the
// checks go on.
void NetController::checkReConnection(float)
{
    const auto stop = [this]
    {
        m_reconnectTries = 0;
        Scheduler::shared()->unschedule(&NetController::checkReConnection, this);
    };
    if (m_isLogout)
        return stop();
    if (isNetWorkOK())
        connect(); // unless a command has done so: a second connection would log in twice
    if (isConnected())
        return stop();
    LOG_HERE("not connected, request stacked and do reconnect %d", m_reconnectTries);
    if (m_reconnectTries > 2)
    {
        m_reconnectTries = 0;
        if (!mustStayQuiet())
        {
            stop();
            checkNetWork("");
            return;
        }
    }
    ++m_reconnectTries;
}

void NetController::checkNetWork(const std::string& reason)
{
    // An empty reason is replaced by the command that was held back last; if none waits, sendLog
    // gets the empty text and sends nothing.
    sendLog("1", reason.empty() && !m_pending.empty() ? m_pending.back()->getCommand() : reason);
    if (isNetWorkOK())
    {
        getServerStatus();
        return;
    }
    // The loss and the log-in that it fails both lead here.
    if (isNetworkDialogOpen())
        return;
    YesNoDialog* dialog =
        YesNoDialog::show(localText("E100087"), VoidCallback::create(this, &NetController::funRetry), 0,
                          false, VoidCallback::create(this, &NetController::funQuitGame));
    if (!dialog)
        return;
    // isNetworkDialogOpen looks for this tag. Without it a second dialog could open here, and
    // tellLostOrder would speak beside this one.
    dialog->setTag(networkDialogTag);
    dialog->showCancelButton();
    dialog->setYesButtonTitle(localText("105248"));
    dialog->setNoButtonTitle(localText("E100089"));
}

void NetController::funRetry()
{
    doReconnection(nullptr);
}

void NetController::funQuitGame()
{
    GameController::getInstance()->quitGame(nullptr);
}

void NetController::sendLog(const std::string& type, const std::string& reason)
{
    const std::string zone = UserDefaults::shared()->getText("account_zone");
    if (reason.empty() || std::ranges::find(reportingZones, zone) == std::end(reportingZones))
        return;
    HttpClient::shared()->setTimeoutForConnect(1);
    auto* request = new HttpRequest;
    // Both texts become part of the query, so they are escaped.
    request->setUrl(BuildSettings::crashReportUrl + ("?cmd=" + HttpRequest::escape(reason)) +
                    "&type=" + HttpRequest::escape(type));
    request->setRequestType(HttpRequest::post);
    HttpClient::shared()->send(request);
    request->release();
}

void NetController::doReconnection(RefObject*)
{
    // Cleared first, or onLoginFailed would return early and the player would get no new dialog
    // after a failed retry.
    m_recoveryStarted = false;
    logIn();
}

void NetController::onLoginFailed(RefObject* result)
{
    auto* failure = dynamic_cast<NetResult*>(result);
    LOG_INFO("relogin error code: %d", failure ? failure->getErrorCode() : NetResult::noReply);
    const bool isLoading = SceneController::getInstance()->currentSceneId == SceneController::sceneLoading;
    // While another login waits or is in flight it may still succeed, so its predecessor's failure
    // doesn't reset the client.
    const bool isLatest = !checkIsAlreadyInQueue(CheckType::sameKey, "login", nullptr);
    if (isConnected() && isLatest && !isLoading)
        return LogoutCommand::resetClient(); // the server knows nobody behind this game
    if (m_recoveryStarted || mustStayQuiet() || isConnected())
        return;
    // Set before the dialog, so that a loss told after this doesn't start a second recovery.
    m_recoveryStarted = true;
    checkNetWork("login 2");
}

// Takes the same way as the push PushUserOff, with an empty record.
void NetController::onReLogin(RefObject*)
{
    PushUserOff::handleResponse(ValueDict::create());
}
