/*
 * Runs what belongs to the whole game rather than to one screen: a timer for time stamps, the wait
 * sign, reconnecting, the return from the background and level-ups. Most of it is set off by the
 * notices in the table below, for which the constructor registers and purgeData unregisters. Once
 * a second onTime goes through the stamps in GlobalData and passes each to the observers of its
 * type, as a tick while it runs and as a finish once it is over. Handlers may change stamps,
 * observers or the session itself, so the loops work on copies and look things up again.
 */
#include "controller/GameController.h"

#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Ext/ScalarIn.h"
#include "controller/QuestController.h"
#include "engine/action/CallActions.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/director/Scheduler.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/http/HttpClient.h"
#include "engine/http/HttpRequest.h"
#include "engine/node/Scene.h"

#include "BuildSettings.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/GUI/CCFloatingText.h"
#include "Ext/OuterPage.h"
#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "Net/command/LogoutCommand.h"
#include "Net/command/RecordCommands.h"
#include "Net/push/PushBase.h"
#include "Net/push/SessionPushes.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PayController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "model/GlobalData.h"
#include "model/ServerDay.h"
#include "scene/SceneTransition.h"
#include "scene/battle/BattleManager.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/lord/UserUpgradeView.h"

#include <typeinfo>

namespace
{
constexpr int longAbsence = 60; // seconds after which the player logs in anew
constexpr int secondsOfDay = 24 * 60 * 60;

struct Notice
{
    const char* name;
    NoticeHandler handler;
};
// The constructor and purgeData both walk this table, so a new entry is registered and
// unregistered without further code. PopupViewController::sceneChanged is absent because it is
// observed only while a level-up waits for a battle to end.
const Notice notices[] = {
    {QuestController::playerLevelup, &GameController::doUserLevelUp},
    {"msg_command_connection_lost", &GameController::doCmdConnectionLost},
    {"msg_fly_text", &GameController::doFlyText},
    {"applicationWillEnterForeground", &GameController::doAppForegroundEvent},
    {"sfs_connect_error", &GameController::onConnectError},
    {"xiaomiChangeAccount", &GameController::changeAccount},
};

OnlyOne<GameController> instance;

CCSafeNotificationCenter* center()
{
    return CCSafeNotificationCenter::sharedNotificationCenter();
}
} // namespace

GameController* GameController::getInstance()
{
    return instance.get([] { return new GameController; });
}

GameController::GameController()
{
    Scheduler::shared()->schedule(&GameController::onTime, this, 1);
    for (const Notice& notice : notices)
        center()->addObserver(this, notice.handler, notice.name);
}

void GameController::purgeData()
{
    GameController* leaving = instance.take();
    if (!leaving)
        return;
    // The pointer is cleared before the object is deleted, so nothing that runs during the
    // deletion finds it here.
    delete std::exchange(leaving->updateManager, nullptr);
    leaving->removeWaitInterface();
    for (const Notice& notice : notices)
        center()->removeObserver(leaving, notice.name);
    // Still registered if the player leaves while a level-up is waiting; the table does not cover
    // it.
    center()->removeObserver(leaving, PopupViewController::sceneChanged);
    leaving->autorelease(); // one of its own handlers may have led here
}

// Time stamps

/** A handler may add and take away stamps, or log out and so renew them all. */
void GameController::onTime(float)
{
    beginNextDay();
    const int now = worldTime();
    // Only the slots are noted. Each stamp is looked up again in its turn, so one that an earlier
    // handler took away is skipped, and one that it replaced is read as it is now.
    std::vector<int> slots;
    for (const auto& [slot, stamp] : GlobalData::shared()->timedEvents)
        slots.push_back(slot);
    for (const int slot : slots)
    {
        // Fetched anew for each slot, so that no reference is kept across a handler that renews
        // the data.
        std::map<int, TimeStamp>& stamps = GlobalData::shared()->timedEvents;
        const auto found = stamps.find(slot);
        if (found == stamps.end())
            continue;
        // A copy, because the erasing below would destroy the stamp before its handlers get it.
        // Erasing first also lets a handler put a new stamp into the same slot without losing it.
        TimeStamp stamp = found->second;
        const int left = stamp.endTime - now;
        if (stamp.endTime <= 0 || left < 0)
            stamps.erase(found);
        // A stamp ending at 1000 still ticks with 0 left at 1000 and finishes at 1001. One whose
        // end is 0 or less is dropped without a call.
        if (stamp.endTime > 0)
            left < 0 ? timeStampFinish(stamp) : timeStampTick(stamp, left);
    }
}

void GameController::timeStampTick(TimeStamp& stamp, int left)
{
    const auto [first, last] = m_timeObservers.equal_range(stamp.type);
    // Observers belong to a type and not to a slot, so every stamp of that type reaches them. The
    // loop runs over a copy, since a callback may add or remove observers and so make the map's
    // iterators invalid.
    for (auto [kind, observer] : std::vector<std::pair<TimeStampType, TimeStampObserver>>(first, last))
    {
        // Asked again before each call, as an earlier callback may have removed this observer from
        // the map while the copy still holds it.
        if (left >= 0 && timeObserverExisted(kind, observer.getTarget()))
            observer.getTimeTick()(observer.getTarget(), observer.getObjectTick(), left);
    }
}

void GameController::timeStampFinish(TimeStamp& stamp)
{
    const auto [first, last] = m_timeObservers.equal_range(stamp.type);
    for (auto [kind, observer] : std::vector<std::pair<TimeStampType, TimeStampObserver>>(first, last))
    {
        // An observer without a finish handler is passed over and stays registered; the others get
        // one finish call for each registration.
        if (!observer.getTarget() || !observer.getTimeFinish() ||
            !timeObserverExisted(kind, observer.getTarget()))
            continue;
        // Removed before the call, in which it may register for the next stamp.
        removeTimeObserver(kind, observer.getTarget());
        observer.getTimeFinish()(observer.getTarget(), observer.getObjectFinish());
    }
}

static auto findObserver(std::multimap<TimeStampType, TimeStampObserver>& observers, TimeStampType kind,
                         const RefObject* target)
{
    auto [place, last] = observers.equal_range(kind);
    while (place != last && place->second.getTarget() != target)
        ++place;
    // The end of the type's range may be another type's observer, so a failed search gives the end
    // of the whole map, which callers can test for.
    return place == last ? observers.end() : place;
}

bool GameController::timeObserverExisted(TimeStampType kind, RefObject* target)
{
    return findObserver(m_timeObservers, kind, target) != m_timeObservers.end();
}

/** The observers are counted as they are after the change. */
static void logObserver(const char* event, const RefObject* target, TimeStampType kind)
{
    LOG_INFO("GameController %s: name: %s for type: %d ,observer total count: %lu", event,
             target ? typeid(*target).name() : "", kind,
             static_cast<unsigned long>(GameController::getInstance()->timeObserverCount()));
}

void GameController::addTimeObserver(TimeStampType kind, RefObject* target,
                                     const TimeStampObserver::Tick& tick,
                                     const TimeStampObserver::Finish& finish, RefObject* tickObject,
                                     RefObject* finishObject)
{
    // A type and a target make one registration at most. A second attempt keeps the first handlers
    // and only leaves a line in the log; to change them, remove the observer first.
    if (timeObserverExisted(kind, target))
    {
        logObserver("addTimeObserver ALREADY EXISTED ", target, kind);
        return;
    }
    TimeStampObserver observer;
    observer.target = target;
    observer.tick = tick;
    observer.finish = finish;
    observer.tickObject = tickObject;
    observer.finishObject = finishObject;
    m_timeObservers.emplace(kind, observer);
    logObserver("addTimeObserver", target, kind);
}

void GameController::removeTimeObserver(TimeStampType kind, RefObject* target)
{
    // Removing an observer that is not there does no harm beyond a line in the log, so callers
    // need not ask beforehand.
    const auto found = findObserver(m_timeObservers, kind, target);
    if (found == m_timeObservers.end())
    {
        logObserver("removeTimeObserver NOT FOUND ", target, kind);
        return;
    }
    m_timeObservers.erase(found);
    logObserver("removeTimeObserver", target, kind);
}

void GameController::addMidnightObserver(float)
{
    // World time counts in the server's own zone, so that its days are whole.
    const int now = worldTime();
    // The last second of the current day: at 100000 the day began at 86400, so the stamp ends at
    // 172799. As stamps finish only when their end has passed, midnightUpdate comes at 172800 or
    // later, in the new day.
    GlobalData::shared()->timedEvents[1] = {midnightTimeStamp, now - now % secondsOfDay + secondsOfDay - 1};
    // timeStampFinish has removed the last registration by the time a new day is set up, so this
    // one is not refused as a double.
    addTimeObserver(midnightTimeStamp, this, nullptr, &GameController::midnightUpdate);
}

void GameController::midnightUpdate(RefObject*)
{
    GeneralConfig& heroes = GlobalData::shared()->generalConfig;
    heroes.singleRndGenFreeNum = heroes.singleRndGenFreeMax;
    GlobalData::shared()->lordInfo.feedCount = 0;
    // Closes the daily circle: the finished stamp and its observer are gone, and
    // addMidnightObserver sets both up again for the day that has begun.
    Scheduler::shared()->schedule(&GameController::addMidnightObserver, this, 3, 0, 3);
}

// The wait sign

void GameController::showWaitInterface()
{
    LOG_HERE("showWaitInterface");
    // There is one such sign at a time. Another call while it stands neither adds a second nor
    // starts its minute again.
    if (m_waitInterface)
        return;
    const Size window = Director::shared()->getWinSize();
    m_waitInterface = WaitInterface::show(Director::shared()->getRunningScene(),
                                          {window.width / 2, window.height / 2}, window, 64, 0);
    // A sign that nobody removes goes by itself after 60 seconds.
    Scheduler::shared()->schedule(&GameController::onTimer_remove, this, 60);
}

void GameController::removeWaitInterface()
{
    LOG_HERE("removeWaitInterface");
    if (!m_waitInterface)
        return;
    m_waitInterface->remove();
    m_waitInterface = nullptr;
    // Otherwise the timer of this sign could take away a later one before its time.
    Scheduler::shared()->unschedule(&GameController::onTimer_remove, this);
}

void GameController::onTimer_remove(float)
{
    removeWaitInterface();
}

// Covers one node instead of the window. The sign is not kept in m_waitInterface, so neither
// removeWaitInterface nor the timer reaches it; the caller has the returned pointer, which is null
// if the node has no parent.
WaitInterface* GameController::showWaitInterface(Node* node, int maskOpacity)
{
    LOG_HERE("showWaitInterface");
    Node* parent = node ? node->getParent() : nullptr;
    if (!parent)
        return nullptr;
    // The sign is not put into a sprite batch but into the node that holds the batch.
    if (dynamic_cast<SpriteBatch*>(parent))
        parent = parent->getParent();
    // The content size leaves out the node's own scale, so it is multiplied in: a width of 100 at
    // scale 0.5 is covered by 50.
    const Size& size = node->getContentSize();
    return WaitInterface::show(parent, node->getPosition(),
                               {size.width * node->getScaleX(), size.height * node->getScaleY()}, maskOpacity,
                               0);
}

// The log of the start-up

long GameController::millisecondNow()
{
    return static_cast<long>(Clock::milliseconds());
}

void GameController::setLoadingLog(const std::string& step, const std::string& detail)
{
    const long now = millisecondNow();
    // Each entry carries the milliseconds since the one before: calls at 1000 and 1250 make the
    // second end in "=250; ". The whole log so far is printed each time.
    m_loadingLog += step + ":" + detail + "=" + std::to_string(now - m_lastLoadingLog) + "; ";
    m_lastLoadingLog = now;
    LOG_INFO("loadingLog:%s", m_loadingLog.c_str());
}

// The connection

void GameController::onConnectError(RefObject*)
{
    LOG_INFO("GameController::onConnectError");
    NetController* net = NetController::shared();
    net->disconnect();
    net->tryOtherAddress();
    // The count rises in delayConnect, so a value of 1 means that one retry has been made and has
    // failed too.
    if (m_connectRetries == 1)
        post("msg_show_loadings_fqa");
    // The retry is left to the scheduler, a moment after this handler, when the old connection is
    // closed and the other address chosen.
    Scheduler::shared()->schedule(&GameController::delayConnect, this, 0.2f, 0);
}

void GameController::delayConnect(float)
{
    LOG_INFO("GameController::delayConnect");
    ++m_connectRetries;
    NetController::shared()->connect();
}

void GameController::doCmdConnectionLost(RefObject*)
{
    // Unlike a failed attempt to connect, a lost connection is not retried here by itself; the
    // dialog's callback does it.
    YesNoDialog::showVariableTitle(
        localText("E100048"), VoidCallback::create(this, &GameController::reConnect), localText("105248"));
}

void GameController::reConnect()
{
    NetController::shared()->connect();
}

// The app's return to the screen

/** Its total is only right until the player spends something. */
static void takeGoldOf(ValueDict* purchase)
{
    constexpr int delivered = 0;
    const ValueDict* params = PushBase::paramsOrEmpty(purchase);
    // The notice goes out only if the purchase was delivered and its message held a gold total.
    if (params->getInt("status") == delivered && params->read("gold", player().gold))
        post(ResourceInfo::resourcesUpdate);
}

void GameController::doAppForegroundEvent(RefObject*)
{
    Director::shared()->setVisitingScene(true);
    // With the session over the game stays paused, and none of the renewing below takes place.
    if (hasSessionEnded())
        return Director::shared()->pause();
    GlobalData* data = GlobalData::shared();
    // The player was in the store or on an outer page that the game itself had opened. Such an
    // absence is expected, so it closes no popups and never counts as a long one.
    const bool wasElsewhere = data->externalPageOpen || data->paymentRunning;
    if (!wasElsewhere && !data->uploadingPicture && !GuideController::share()->isInTutorial())
    {
        ChatServiceGlintbox::stopReturnToChat(); // closing what the window had opened is no way back to it
        OuterPage::closePopups();
    }

    // Leaving at 1000 and returning at 1060 makes exactly 60, which is not yet too long, so the
    // data are only renewed; at 1061 the player logs in anew. A picture upload and the loading
    // scene are exempt as well and go on to the branches below.
    if (!wasElsewhere && !data->uploadingPicture &&
        SceneController::getInstance()->currentSceneId != SceneController::sceneLoading &&
        worldTime() - data->enterBackgroundTime > longAbsence)
    {
        // With a connection the server is told of the log-out; without one only the client can be
        // reset.
        if (NetController::shared()->isConnected())
        {
            LOG_INFO("doAppForegroundEvent -- LogoutCommand");
            LogoutCommand::sendAfterAbsence();
        }
        else
        {
            LOG_INFO("doAppForegroundEvent -- LogoutCommand->handleRecieve");
            LogoutCommand::resetClient();
        }
    }
    else if (!data->playerInfo.uid.empty() && data->paymentRunning)
        LogInData::shared()
            ->renewAfterLogIn(); // in the store the game has missed all that was told meanwhile
    else if (!data->playerInfo.uid.empty())
    {
        if (!wasElsewhere) // else what an outer page has brought waits for the next line
            NetController::shared()->clearRequestQueue();
        LogInData::shared()->renew();
        recordPushData();
    }

    if (GlobalData::isGoogle())
        PayController::getInstance()->initGoogle();
    OuterPage::stay();
    if (GlobalData::shared()->pendingPayPush) // another one after a log-out
    {
        // The gold is brought up to date at once, while the rest of the message waits for
        // redoPushData.
        takeGoldOf(GlobalData::shared()->pendingPayPush);
        Scheduler::shared()->schedule(&GameController::redoPushData, this, 5, 1);
    }
}

void GameController::redoPushData(float)
{
    // The member is emptied before the message is handled, so a repeated call finds nothing and
    // the purchase is not handled twice. The local holder keeps the message alive meanwhile.
    const CCSafeObject<ValueDict> message = std::exchange(GlobalData::shared()->pendingPayPush, nullptr);
    if (!message)
        return;
    // If the message said 500 and the player has since spent 120, it now says 380, and handling it
    // does not bring the 120 back.
    PushBase::paramsOrEmpty(message)->set("gold", player().gold); // what he has spent by now is gone
    PushBase::handleResponse(message);
}

void GameController::recordPushData()
{
    const std::string received = CCDevice::getPushRecordData();
    const std::string opened = CCDevice::getPushClickData();
    // One command carries both records, and it is sent if either of them has something in it.
    if (!received.empty() || !opened.empty())
        (new PushRecordCommand(received, opened))->sendAndRelease();
}

void GameController::changeAccount(RefObject*)
{
    const GlobalData* data = GlobalData::shared();
    SceneController* scenes = SceneController::getInstance();
    NetController* net = NetController::shared();
    // Requests still waiting belong to the account being left, so they are dropped before either
    // way out.
    net->clearAllRequest();
    // While loading, before the log-in data are being read or are complete, it is enough to cut
    // the connection and begin the loading again. Later the whole client has to be reset.
    if (scenes->currentSceneId == SceneController::sceneLoading && !data->initParsing && !data->initFinished)
    {
        net->setIsChangingServer(true); // no loss that sends the next log-in to the other port
        net->disconnect();
        scenes->gotoLoading(true);
        return;
    }
    LogoutCommand::resetClient(true);
}

// Purchases

void GameController::enableQueryHistoryPurchase()
{
    // The flag is set and tested in one step, so several calls share a single timer.
    if (std::exchange(m_purchaseCheckPending, true))
        return;
    Scheduler::shared()->schedule(&GameController::checkPurchaseInfoList, this, 5);
}

void GameController::checkPurchaseInfoList(float)
{
    // The timer keeps running without a connection, so the check is tried again every five seconds
    // until there is one.
    if (!NetController::shared()->isConnected())
        return;
    Scheduler::shared()->unschedule(&GameController::checkPurchaseInfoList, this);
    PayController::getInstance()->checkPurchaseInfoList();
    // Cleared last: a request that arrives during the check itself starts no new timer.
    m_purchaseCheckPending = false;
}

// Leaving the game, versions, links

void GameController::quitGame(RefObject*)
{
    LOG_INFO("game over");
    NetController* net = NetController::shared();
    if (net->isConnected())
    {
        net->setIsChangingServer(true); // nobody tries to bring the connection back
        net->disconnect();
    }
    CCDevice::finishGame();
    Director::shared()->end();
}

void GameController::platformQuit()
{
    CCDevice::doPlatformQuit();
}

void GameController::platformCollectUserInfo(const std::string& uid, const std::string& name,
                                             const std::string& level)
{
    CCDevice::doPlatformCollectUserInfo(uid, name, level);
}

void GameController::updateVersion(RefObject*)
{
    const std::string& url = GlobalData::shared()->updateUrl;
    LOG_INFO("version-url:%s", url.c_str());
    CCDevice::updateVersion(url);
}

void GameController::goTurntoUrl(const std::string& url)
{
    CCDevice::updateVersion(url);
}

void GameController::gotoFaceBookLike()
{
    LOG_INFO("version-url:%s", "");
    CCDevice::updateVersion(BuildSettings::fanPageUrl);
}

void GameController::sendURLRequest(const std::string& url)
{
    LOG_INFO("quillmarn URL :%s", url.c_str());
    auto* request = new HttpRequest;
    request->setUrl(url);
    request->setRequestType(HttpRequest::post);
    // The number grows with each request, so that their tags differ.
    request->setTag("log" + std::to_string(m_urlRequests++));
    HttpClient::shared()->send(request);
    // Gives up the reference that came with new, now that the request has been handed over.
    request->release();
}

// The update of the data files

void GameController::onError(UpdateManager::UMErrorCode code)
{
    LOG_INFO("$update error code:%d", code);
    // A failed update is only logged and then ends just as a successful one does.
    endUpdate();
}

void GameController::onSuccess()
{
    LOG_INFO("$update success");
    endUpdate();
}

void GameController::endUpdate()
{
    LOG_INFO("$xml version:%s", GlobalData::shared()->xmlVersion.c_str());
    // The member becomes null before the deletion, so purgeData will not delete the manager a
    // second time.
    delete std::exchange(updateManager, nullptr);
}

// Texts that fly up, and level-ups

void GameController::doFlyText(RefObject* text)
{
    Layer* layer = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPopup);
    if (!layer || !text)
        return;
    CCCommonUtils::flyTextOnParent(textIn(text), layer, Director::shared()->getWinCentre(), {255, 0, 0},
                                   FloatingTypeEnum::rise, 32);
}

bool GameController::isInBattle()
{
    // Either sign is enough: the battle scene being shown, or the battle manager's own flag, which
    // can be set in another scene.
    return SceneController::getInstance()->currentSceneId == SceneController::sceneBattle ||
           BattleManager::shared()->m_isInBattle;
}

void GameController::doUserLevelUp(RefObject*)
{
    // During a battle the view is put off: delayLevelUp is called at each change of scene until
    // one finds the battle over.
    if (isInBattle())
        center()->addObserver(this, &GameController::delayLevelUp, PopupViewController::sceneChanged);
    else
        delayLevelUp(nullptr);
}

void GameController::delayLevelUp(RefObject*)
{
    // Leaves the observer in place, so the next change of scene tries again.
    if (isInBattle())
        return;
    // One showing is enough, so later changes of scene must not lead here. Without a battle
    // nothing was registered, and the call has nothing to remove.
    center()->removeObserver(this, PopupViewController::sceneChanged);
    // A level-up view already under way makes this one superfluous, and nothing more happens.
    UserUpgradeView* view = UserUpgradeView::isUnderWay() ? nullptr : UserUpgradeView::create();
    if (!view)
        return;
    PopupViewController* popups = PopupViewController::getInstance();
    // The tutorial comes first and takes charge of the view itself. Otherwise a view joins the
    // popups that are open, or opens as news if there are none.
    if (GuideController::share()->isInTutorial())
        GuideController::share()->addLevelUpPop(view);
    else if (popups->getCurrViewCount() != 0)
        popups->pushPop(view, false);
    else
        openNews(view);
}
