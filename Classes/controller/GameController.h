#pragma once

#include "engine/base/Handler.h"
#include "engine/input/TouchDelegate.h"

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
 * What every screen may need: the one-second tick of the time stamps, the wait sign over the whole screen, the log of
 * the start-up, and the answers to lost connections, the return to the foreground, account changes and level-ups.
 * Lives from its first use to the next log-out.
 */
class GameController : public RefObject, public TouchDelegate, public UpdateManagerDelegateProtocol
{
public:
    static GameController* getInstance();
    static void purgeData();

    // Time stamps
    /** A target is observed once for each kind. The finish is called once; register again for the next stamp. */
    void addTimeObserver(TimeStampType kind, RefObject* target, const TimeStampObserver::Tick& tick,
                         const TimeStampObserver::Finish& finish, RefObject* tickObject = nullptr,
                         RefObject* finishObject = nullptr);
    void removeTimeObserver(TimeStampType kind, RefObject* target);
    bool timeObserverExisted(TimeStampType kind, RefObject* target);
    size_t timeObserverCount() const;
    void addMidnightObserver(float seconds);

    // The wait sign
    /** Over the whole screen, for at most 60 s. */
    void showWaitInterface();
    void removeWaitInterface();
    /** Over one node; the caller removes it. */
    WaitInterface* showWaitInterface(Node* node, int maskOpacity = 60);

    // How long each step of the start-up took
    void setLoadingLog(const std::string& step, const std::string& detail);
    virtual std::string getLoadingLogString() const;
    virtual void setLoadingLogString(std::string log);
    static long millisecondNow();

    // Leaving the game, versions, links
    void quitGame(RefObject* sender);
    void quitGame() { quitGame(nullptr); }
    void platformQuit();
    void updateVersion(RefObject* sender);
    void goTurntoUrl(const std::string& url);
    void gotoFaceBookLike();

    // What the shell and the server are told
    void platformCollectUserInfo(const std::string& uid, const std::string& name, const std::string& level);
    void recordPushData();
    void enableQueryHistoryPurchase();
    void trackVisit();
    void trackUserLocale();

    void onError(UpdateManager::UMErrorCode code) override;

    UpdateManager* updateManager = nullptr; // while the data files are checked
};
