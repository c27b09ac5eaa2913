/*
 * Takes the loading scene from its entry to the moment the game may open. selectLogin() waits for
 * the platform account and the consent, then either uses the saved account or asks for a server
 * list; both ways lead to the notice GameStart, which sends the log-in. LoginSucess starts the
 * repeated request for the player's data, and InitFinish leads through the question of an update
 * to gotoMainScene(). The steps meet through notices, timers and GlobalData's flags, and the HTTP
 * replies check isRunning() because they can come after the scene has left.
 */
#include "scene/LoadingScene.h"

#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/files/JsonItem.h"
#include "engine/files/UserDefaults.h"
#include "engine/http/HttpClient.h"
#include "engine/http/HttpRequest.h"
#include "engine/http/HttpResponse.h"
#include "engine/input/TouchDispatcher.h"

#include "AppLibHelper.h"
#include "Ext/CCDevice.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/MD5.h"
#include "Ext/QJSkeletonDataManager.h"
#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "Net/command/LoginCommand.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/settings/KoreaPermitPopUPView.h"

#include <utility>

// How the loading scene finds its server and logs in, and what it says when that fails.

namespace
{
constexpr float waitInterval = 0.5f; // for the player
constexpr float listPatience = 30;
constexpr int listRepeats = 3;
constexpr float initInterval = 5;
constexpr int updateTag = 5004;

// onEnter() and onExit() both walk this table, so a row added here is registered and removed
// without more code.
struct Notice
{
    const char* name;
    NoticeHandler handler;
};
const Notice notices[] = {
    {"GameStart", &LoadingScene::doLogin},
    {"LoginInitError", &LoadingScene::doLoginInitError},
    {"LoginSucess", &LoadingScene::doResourceUpdate},
    {"InitFinish", &LoadingScene::stepLoading},
    {"msg_onRelogin", &LoadingScene::onRelogin},
    {"msg_show_loadings_fqa", &LoadingScene::onEnterFrame},
};

CCSafeNotificationCenter* center()
{
    return CCSafeNotificationCenter::sharedNotificationCenter();
}

void logTime(const char* step = "")
{
    GameController::getInstance()->setLoadingLog(step, "");
}

VoidCallback* quitGame()
{
    return VoidCallback::create(GameController::getInstance(),
                                static_cast<void (GameController::*)()>(&GameController::quitGame));
}

/** Each "%s" or "%d" gives way to the next value: such texts come from files that may say anything. */
std::string fill(std::string text, std::initializer_list<std::string> values)
{
    // The search goes on behind the inserted value, so a percent sign inside it is not taken for a
    // placeholder: "a%sb%d" with "x%y" and "7" becomes "ax%yb7". Values too many are dropped,
    // placeholders too many stay.
    size_t place = 0;
    for (const std::string& value : values)
    {
        place = text.find('%', place);
        if (place == std::string::npos)
            break;
        text.replace(place, 2, value);
        place += value.size();
    }
    return text;
}

std::string query(std::initializer_list<std::pair<const char*, std::string>> fields)
{
    std::string text;
    for (const auto& [name, value] : fields)
        text += (text.empty() ? "" : "&") + std::string(name) + "=" + HttpRequest::escape(value);
    return text;
}

void send(const std::string& url, const char* tag, int connectTimeout, LoadingScene* scene,
          HttpHandler handler)
{
    HttpClient::shared()->setTimeoutForConnect(connectTimeout);
    auto* request = new HttpRequest;
    request->setUrl(url);
    request->setRequestType(HttpRequest::post);
    request->setTag(tag);
    request->setResponseCallback(scene, handler);
    HttpClient::shared()->send(request);
    request->release();
}

/** The query tells who plays: the log gets the address alone. */
std::string withoutQuery(const std::string& url)
{
    return url.substr(0, url.find('?'));
}
} // namespace

void LoadingScene::onEnter()
{
    Layer::onEnter();
    // The observers must stand before showLoading() below: its selectLogin() may post GameStart at
    // once, and the notice would find nobody.
    for (const Notice& notice : notices)
        center()->addObserver(this, notice.handler, notice.name);
    TouchDispatcher::shared()->addTargetedDelegate(this, 1, false);

    GlobalData* data = GlobalData::shared();
    data->publishChannel = CCDevice::getPublishChannel();
    if (data->needLogin() && data->publishChannel != "cn_mi" && data->publishChannel != "cn_mihy")
    {
        // An empty uid makes waitingForLogin() true, so the player signs in anew on each entry;
        // the two channels excluded above keep the uid they have.
        data->platformUid.clear();
        CCDevice::doPlatformLoading();
    }
    if (isChina())
        addChinaNotice();
    setLoadingTips();
    showLoading();
    UserDefaults* saved = UserDefaults::shared();
    saved->setInt("day_load_count", saved->getInt("day_load_count") + 1);
    saved->flush();
}

void LoadingScene::onExit()
{
    unschedule(&LoadingScene::show45SecondAlert);
    unschedule(&LoadingScene::resendGetServerList);
    for (const Notice& notice : notices)
        center()->removeObserver(this, notice.name);
    TouchDispatcher::shared()->removeDelegate(this);
    QJSkeletonDataManager::purge();
    Layer::onExit();
}

// The choice of the server

bool LoadingScene::waitingForLogin()
{
    return GlobalData::shared()->needLogin() && GlobalData::shared()->platformUid.empty();
}

bool LoadingScene::showServiceTerms()
{
    const std::string& channel = GlobalData::shared()->publishChannel;
    return (channel == "nstore" || channel == "tstore") &&
           UserDefaults::shared()->getText("service_terms_check").empty();
}

// The entry to the whole log-in, called by showLoading(), onRelogin() and retry(), and by its own
// timer while something is awaited. It may run many times: only a pass on which neither log-in nor
// consent is missing goes on to choose a server.
void LoadingScene::selectLogin(float)
{
    logTime();
    const bool waits = waitingForLogin();
    const bool asksConsent = showServiceTerms();
    if (waits || asksConsent)
    {
        LOG_INFO("select login wait");
        // exchange() tells whether the timer already runs, so the half-second passes that follow
        // don't schedule it again. m_waiting also keeps show45SecondAlert() quiet while the player
        // is busy.
        if (!std::exchange(m_waiting, true))
        {
            LOG_INFO("select login strat schedule");
            schedule(&LoadingScene::selectLogin, waitInterval);
        }
        // Once, and again when the app's return from the background has closed it.
        PopupViewController* popups = PopupViewController::getInstance();
        if (asksConsent && popups->getCurrViewCount() == 0)
            popups->addPopupView(KoreaPermitPopUPView::create("", "", AppLibHelper::getServiceTerms(1), "",
                                                              AppLibHelper::getServiceTerms(2)));
        if (waits)
            CCDevice::doPlatformLogin();
        return;
    }
    if (std::exchange(m_waiting, false))
    {
        LOG_INFO("select login end schedule");
        unschedule(&LoadingScene::selectLogin);
    }

    UserDefaults* saved = UserDefaults::shared();
    LocalController* configuration = LocalController::shared();
    // A forced zone counts once: it moves into the configuration and the saved value returns to
    // "0", which stands for none.
    const std::string forced = saved->getText("force_server", "0");
    if (forced != "0")
    {
        configuration->setZone(forced);
        saved->setText("force_server", "0");
    }
    const bool hasAccount = !saved->getText("game_uid").empty() || !saved->getText("account_uuid").empty();
    // Zone "0" with a saved game_uid or account_uuid logs in straight away. Any other zone needs
    // the list even when an account is saved, and so does a player without one.
    if (configuration->getZone() == "0" && hasAccount)
        post("GameStart");
    else
        sendCmdGetServerList(nullptr);
}

void LoadingScene::onRelogin(RefObject*)
{
    logTime();
    selectLogin(0);
}

void LoadingScene::sendCmdGetServerList(RefObject*)
{
    logTime();
    LOG_INFO("sendCmdGetServerList");
    const GlobalData* data = GlobalData::shared();
    const std::string uid = CCDevice::getDeviceUid();
    const std::string time = std::to_string(static_cast<long>(Clock::now()));
    // The digest is made of uid and time joined without a separator; the field t must carry this
    // same text, hence it is formed once.
    const std::string signature = MD5(uid + time).toString();

    LocalController* configuration = LocalController::shared();
    std::string format = configuration->getServerListUrl();
    if (format.empty())
        format = "http://%s:%d/gameservice/getserverlist.php?%s";
    std::string fields;
    if (!data->platformUid.empty())
    {
        fields = query({{"uuid", uid},
                        {"loginFlag", "1"},
                        {"pfId", data->platformUid},
                        {"pf", CCDevice::getPublishChannel()},
                        {"token", data->platformToken},
                        {"country", data->fromCountry},
                        {"t", time},
                        {"sig", signature}});
    }
    else
    {
        fields = query({{"uuid", uid},
                        {"loginFlag", "1"},
                        {"country", data->fromCountry},
                        {"t", time},
                        {"sig", signature}});
        if (const std::string zone = configuration->getZone(); zone != "0")
        {
            fields += "&" + query({{"zoneid", zone}});
            // A chosen zone is sent only without a platform account, and its address replaces a
            // configured one as well as the default.
            format = "http://%s:%d/gameservice/newserverlist.php?%s";
        }
    }
    const std::string url = fill(format, {configuration->getServerListIp(),
                                          std::to_string(configuration->getServerListPort()), fields});
    LOG_INFO("VRH server list URL: %s", withoutQuery(url).c_str());
    send(url, "get_server_list", 30, this, &LoadingScene::onGetServerList);

    // Counts first, so requests 1, 2 and 3 each plan a repeat and the fourth doesn't: without
    // replies they leave at about 0, 30, 60 and 90 seconds. Retries by the player count too.
    if (++m_listRequests <= listRepeats)
        scheduleOnce(&LoadingScene::resendGetServerList, listPatience);
}

void LoadingScene::resendGetServerList(float)
{
    sendCmdGetServerList(nullptr);
}

void LoadingScene::retryServerList()
{
    sendCmdGetServerList(nullptr);
}

// Any answer, even a failed one, ends the automatic repeats; from there the player decides. A
// failed request or a list without servers offers another try, while an empty body shows a message
// alone.
void LoadingScene::onGetServerList(HttpClient*, HttpResponse* response)
{
    if (!isRunning())
        return; // another loading scene has taken over
    logTime();
    unschedule(&LoadingScene::resendGetServerList);
    if (!response)
        return;
    LOG_INFO("%s completed", response->getHttpRequest()->getTag().c_str());
    LOG_INFO("response code: %d", response->getResponseCode());
    const std::string& body = response->getResponseData();
    const auto offerRetry = [this]
    {
        YesNoDialog::showVariableTitle(localText("E100048"),
                                       VoidCallback::create(this, &LoadingScene::retryServerList),
                                       localText("105248"), true);
    };
    if (!response->isSucceed())
    {
        LOG_INFO("response failed!\nerror buffer: %s", response->getErrorText().c_str());
        offerRetry();
    }
    else if (body.empty())
    {
        LOG_INFO("response data is null!");
        YesNoDialog::show(localText("E100092"));
    }
    else if (const JsonRoot reply = JsonItem::parse(body);
             JsonItem::getSize(JsonItem::getItem(reply, "serverList")) > 0)
    {
        // Must come first: the log-in that GameStart sets off uses the address stored here.
        saveServer(reply);
        post("GameStart");
    }
    else
    {
        LOG_INFO("no server in the list");
        offerRetry();
    }
}

void LoadingScene::saveServer(const JsonItem* reply)
{
    GlobalData::shared()->serverListCountry = JsonItem::getInt(reply, "country");
    // Takes the first server alone; the caller has checked that there is one.
    const JsonItem* server = JsonItem::getItem(JsonItem::getItem(reply, "serverList"), 0);
    const std::string ip = JsonItem::getText(server, "ip", "-1");
    const std::string zone = JsonItem::getText(server, "zone", "-1");
    const int port = wholeOf(JsonItem::getText(server, "port", "-1"));
    LOG_INFO("serverInfo = %s:%d, %s", ip.c_str(), port, zone.c_str());

    UserDefaults* saved = UserDefaults::shared();
    saved->setText("game_uid", JsonItem::getText(server, "gameUid"));
    saved->setText("account_uuid", JsonItem::getText(server, "uuid"));
    saved->setText("server_id", JsonItem::getText(server, "id", "-1"));
    saved->setText("account_ip", ip);
    saved->setText("account_zone", zone);
    saved->setInt("account_port", port);
    saved->flush();

    NetController* net = NetController::shared();
    net->setIp(ip);
    net->setPort(port);
    net->setZone(zone);
}

// The log-in

void LoadingScene::doLogin(RefObject*)
{
    logTime();
    sendCmdLogin();
}

void LoadingScene::sendCmdLogin()
{
    // Despite its name, onLoginTimeout() is no deadline: it fires half a second after the log-in
    // was sent and asks about the server's state. LoginSucess cancels it when that comes sooner.
    schedule(&LoadingScene::onLoginTimeout, 0.5f);
    GlobalData::shared()->loginByLoadingScene = true;
    // Empties the queue before the new command goes in; called later, it could drop the log-in
    // itself.
    NetController::shared()->clearRequestQueue();
    auto* command = new LoginCommand(5, false);
    command->setDefaultUserName();
    command->setFailCallback(ObjectCallback::create(this, &LoadingScene::onConnectionLost));
    command->sendAndRelease();
}

// Acts only on a NetResult with noReply while the app is in front; a null or any other object ends
// here, as dynamic_cast gives null.
void LoadingScene::onConnectionLost(RefObject* result)
{
    logTime();
    LOG_INFO("ConnectionLost");
    auto* failure = dynamic_cast<NetResult*>(result);
    if (!failure || failure->getErrorCode() != NetResult::noReply || GlobalData::shared()->inBackground)
        return;
    NetController* net = NetController::shared();
    net->checkNetWork("login 1");
    // The server has not answered on a connection that stands: nothing goes on by itself.
    if (isRunning() && net->isConnected() && PopupViewController::getInstance()->getCurrViewCount() == 0)
        show45SecondAlert(0);
}

void LoadingScene::onLoginTimeout(float)
{
    logTime();
    // The timer would repeat by itself; this makes it fire once for each log-in sent.
    unschedule(&LoadingScene::onLoginTimeout);
    const UserDefaults* saved = UserDefaults::shared();
    LocalController* configuration = LocalController::shared();
    // The probe goes to the host of the server list, not to the game server, whose saved id and
    // address travel as fields.
    const std::string url =
        fill("http://%s:%d/probe.php?%s",
             {configuration->getServerListIp(), std::to_string(configuration->getServerListPort()),
              query({{"uuid", CCDevice::getDeviceUid()},
                     {"loginFlag", "1"},
                     {"country", GlobalData::shared()->fromCountry},
                     {"gameuid", saved->getText("game_uid")},
                     {"lang", configuration->getLanguageFileName()},
                     {"serverId", saved->getText("server_id")},
                     {"serverIp", saved->getText("account_ip")}})});
    LOG_INFO("get_server_status list URL: %s", withoutQuery(url).c_str());
    send(url, "get_server_status", 10, this, &LoadingScene::onGetServerStatus);
}

// The log-in goes on whatever comes back, so a failed probe is only logged. A code other than 0
// shows the server's own message, and its button quits the game.
void LoadingScene::onGetServerStatus(HttpClient*, HttpResponse* response)
{
    if (!isRunning())
        return;
    logTime();
    if (!response)
        return;
    LOG_INFO("response code: %d", response->getResponseCode());
    if (!response->isSucceed())
    {
        LOG_INFO("response failed!\nerror buffer: %s", response->getErrorText().c_str());
        return;
    }
    const JsonRoot reply = JsonItem::parse(response->getResponseData());
    if (JsonItem::getInt(reply, "vrherrcode") != 0)
        YesNoDialog::showVariableTitle(JsonItem::getText(reply, "message"), quitGame(), localText("confirm"),
                                       true, JsonItem::getInt(reply, "timelist"));
}

// Runs on the notice msg_show_loadings_fqa, not on each frame as the name suggests.
void LoadingScene::onEnterFrame(RefObject*)
{
    YesNoDialog::show(localText("E100085"));
}

void LoadingScene::show45SecondAlert(float)
{
    // A direct call, as from onConnectionLost(), must drop the pending timer before a new one is
    // set below.
    unschedule(&LoadingScene::show45SecondAlert);
    if (GlobalData::shared()->initFinished)
        return; // another question waits for the player
    // Whoever closes it, or leaves the app for a moment, would else wait for ever when nothing is under way.
    scheduleOnce(&LoadingScene::show45SecondAlert, alertDelay);
    // From here on a return only skips this round, since the next is already planned.
    if (m_waiting)
        return;
    const PopupBaseView* popup = PopupViewController::getInstance()->getCurrentPopupView();
    if (popup && popup->getTag() == alertTag)
        return;
    VoidCallback* again = VoidCallback::create(this, &LoadingScene::retry);
    if (YesNoDialog* dialog = YesNoDialog::show(localText("E100093"), again))
    {
        dialog->setTag(alertTag);
        dialog->showCancelButton();
        dialog->setYesButtonTitle(localText("105248"));
    }
}

// Starts the whole way again on a fresh connection, unless the data have arrived or are being
// parsed. The old requests go first, then the connection, with setIsChangingServer(true) already
// in force when it is cut. selectLogin() comes last, so that its new requests are not cleared with
// the old.
void LoadingScene::retry()
{
    if (!isRunning() || GlobalData::shared()->initFinished || GlobalData::shared()->initParsing)
        return;
    unschedule(&LoadingScene::doLoginInit);
    unschedule(&LoadingScene::show45SecondAlert);
    NetController* net = NetController::shared();
    net->clearAllRequest();
    net->setIsChangingServer(true);
    net->disconnect();
    scheduleOnce(&LoadingScene::show45SecondAlert, alertDelay);
    selectLogin(0);
}

// The log-in data

void LoadingScene::doResourceUpdate(RefObject*)
{
    unschedule(&LoadingScene::onLoginTimeout);
    logTime("LoginSucess");
    // Asked for every five seconds until the data come, so one lost request doesn't stop the
    // loading.
    schedule(&LoadingScene::doLoginInit, initInterval);
}

void LoadingScene::doLoginInit(float)
{
    logTime("doLoginInit");
    if (GlobalData::shared()->initFinished || GlobalData::shared()->initParsing)
    {
        unschedule(&LoadingScene::doLoginInit);
        return;
    }
    logTime("login.init");
    LogInData::shared()->renew();
}

void LoadingScene::doLoginInitError(RefObject*)
{
    unschedule(&LoadingScene::doLoginInit);
    YesNoDialog::show(localText("114141"));
}

// Decides by updateType: 1 asks and lets the player decline, 2 asks without a cancel button,
// anything else opens the game. goOnWhenAsked() and offerUpdate() call it again, so it must bear
// repetition.
void LoadingScene::stepLoading(RefObject*)
{
    logTime("InitFinish");
    unschedule(&LoadingScene::doLoginInit);
    GlobalData* data = GlobalData::shared();
    data->language = CCDevice::getLanguage();
    data->platformName = "android";

    const std::string store = data->publishChannel == "market_global" ? "GOOGLE" : data->publishChannel;
    const std::string question = fill(localText("login_error_client_ver_must"), {store});
    VoidCallback* update = VoidCallback::create(this, &LoadingScene::forceUpdate);
    const PopupBaseView* popup = PopupViewController::getInstance()->getCurrentPopupView();
    if (data->updateType != 0 && popup && popup->getTag() == updateTag)
        return; // the data have come once more
    YesNoDialog* dialog = nullptr;
    if (data->updateType == 1)
    {
        dialog = YesNoDialog::show(question, update, 0, false,
                                   VoidCallback::create(this, &LoadingScene::offerUpdate));
        if (dialog)
            dialog->showCancelButton();
    }
    else if (data->updateType == 2)
        dialog = YesNoDialog::showVariableTitle(question, update, localText("confirm"), true);
    else
        return gotoMainScene(0);
    if (dialog)
        dialog->setTag(updateTag);
    // Looks each second whether the question has gone, as it can close without any callback.
    schedule(&LoadingScene::goOnWhenAsked, 1);
}

/**
 * Also after a tap beside the question, a moment in another app, and the way back from the store. Who needs
 * the new version is asked until he has it.
 */
void LoadingScene::goOnWhenAsked(float /*unused*/)
{
    if (PopupViewController::getInstance()->getCurrViewCount() > 0)
        return;
    if (GlobalData::shared()->updateType == 1)
        return offerUpdate();
    unschedule(&LoadingScene::goOnWhenAsked);
    stepLoading(nullptr);
}

// Declines the update, whatever the name says: with updateType at 0, stepLoading() takes its last
// branch and opens the game. Both the optional question and goOnWhenAsked() use it.
void LoadingScene::offerUpdate()
{
    unschedule(&LoadingScene::goOnWhenAsked);
    GlobalData::shared()->updateType = 0;
    stepLoading(nullptr);
}

// Answers a yes to either question, optional or not. An address that is empty or the word "null"
// leaves nothing to open, so the game quits.
void LoadingScene::forceUpdate()
{
    const std::string& url = GlobalData::shared()->updateUrl;
    if (url.empty() || url == "null")
        GameController::getInstance()->quitGame();
    else
        GameController::getInstance()->updateVersion(nullptr);
}
