#pragma once

#include "engine/base/Handler.h"

#include "Ext/CCSafeObject.h"
#include "controller/UpdateManager.h"
#include "model/TimeStamp.h"

#include <map>
#include <string>

class Node;
class WaitInterface;

/** Someone who hears each second of a time stamp, and its end. */
class TimeStampObserver : public RefObject
{
public:
    using Tick = Handler<RefObject*, int>;
    using Finish = Handler<RefObject*>;

    virtual RefObject* getTarget() { return target; }
    virtual const Tick& getTimeTick() { return tick; }
    virtual const Finish& getTimeFinish() { return finish; }
    virtual RefObject* getObjectTick() { return tickObject; }
    virtual RefObject* getObjectFinish() { return finishObject; }

    RefObject* target = nullptr;
    Tick tick;
    Finish finish;
    RefObject* tickObject = nullptr;
    RefObject* finishObject = nullptr;
};

/**
 * What every screen may need: the one-second tick of the time stamps, the wait sign over the whole screen,
 * the log of the start-up, and the answers to lost connections, the return to the foreground, account changes
 * and level-ups. Lives from its first use to the next log-out.
 */
class GameController : public RefObject, public UpdateManagerDelegateProtocol
{
public:
    static GameController* getInstance();
    static void purgeData();

    // Time stamps
    /** A target is observed once for each kind, up to one finish: then it registers anew. */
    void addTimeObserver(TimeStampType kind, RefObject* target, const TimeStampObserver::Tick& tick,
                         const TimeStampObserver::Finish& finish, RefObject* tickObject = nullptr,
                         RefObject* finishObject = nullptr);
    void removeTimeObserver(TimeStampType kind, RefObject* target);
    bool timeObserverExisted(TimeStampType kind, RefObject* target);
    size_t timeObserverCount() const { return m_timeObservers.size(); }
    void timeStampTick(TimeStamp& stamp, int left);
    void timeStampFinish(TimeStamp& stamp);
    /** The last second of the server's day becomes a time stamp, and so on each day. */
    void addMidnightObserver(float seconds);

    // The wait sign
    /** Over the whole screen, for at most 60 s. */
    void showWaitInterface();
    void removeWaitInterface();
    /** Over one node; the caller removes it. */
    WaitInterface* showWaitInterface(Node* node, int maskOpacity = 60);

    // How long each step of the start-up took
    void setLoadingLog(const std::string& step, const std::string& detail);
    virtual std::string getLoadingLogString() const { return m_loadingLog; }
    virtual void setLoadingLogString(std::string log) { m_loadingLog = std::move(log); }
    static long millisecondNow();

    // Leaving the game, versions, links
    void quitGame(RefObject* sender);
    void quitGame() { quitGame(nullptr); }
    void platformQuit();
    /** Opens the address that the log-in told. */
    void updateVersion(RefObject* sender);
    void goTurntoUrl(const std::string& url);
    void gotoFaceBookLike();

    // What the shell and the server are told
    void platformCollectUserInfo(const std::string& uid, const std::string& name, const std::string& level);
    /** The push messages that the shell saw come and saw opened. */
    void recordPushData();
    /** Has unfinished purchases checked as soon as there is a connection. */
    void enableQueryHistoryPurchase();
    /** For a service that counts what players do; this app is without one. */
    static void callQMApi(const std::string& /*text*/) {}
    void trackVisit() { callQMApi("action=visit&update=ref,xafrom="); }
    void trackUserLocale() { callQMApi("update0=language,"); }
    void sendURLRequest(const std::string& url);

    // Level-ups
    /** Waits for the end of a battle. */
    void doUserLevelUp(RefObject* object);
    void delayLevelUp(RefObject* object);

    // What notices, timers and dialogs call
    void onTime(float seconds);
    void midnightUpdate(RefObject* object);
    void onTimer_remove(float seconds);
    void onConnectError(RefObject* object);
    void delayConnect(float seconds);
    void doCmdConnectionLost(RefObject* object);
    void reConnect();
    void doAppForegroundEvent(RefObject* object);
    void changeAccount(RefObject* object);
    void redoPushData(float seconds);
    void checkPurchaseInfoList(float seconds);
    void doFlyText(RefObject* text);

    void onError(UpdateManager::UMErrorCode code) override;
    void onProgress(int /*percent*/) override {}
    void onSuccess() override;

    UpdateManager* updateManager = nullptr; // while the data files are checked; deleted here

private:
    GameController();
    void endUpdate();
    static bool isInBattle();

    CCSafeObject<WaitInterface> m_waitInterface;
    bool m_purchaseCheckPending = false;
    std::multimap<TimeStampType, TimeStampObserver> m_timeObservers;
    int m_urlRequests = 0;
    int m_connectRetries = 0;
    std::string m_loadingLog;
    long m_lastLoadingLog = millisecondNow();
};
