#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/ActExc2Info.h"
#include "model/ActivityEventInfo.h"
#include "model/ActivityEventObj.h"
#include "model/ActivityInfo.h"
#include "model/AllianceActivityInfo.h"
#include "model/DragonRankInfo.h"

#include <map>
#include <string>
#include <vector>

class Node;

/**
 * The timed events, the trial, the dragon battle and the war between servers. It lives as long as the
 * process: the war goes on across the log-out that leads to its server.
 */
class ActivityController : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* activityNumChange = "activityNumChange";
    static constexpr const char* initActivityEvent = "msg_init_activity_event";
    static constexpr const char* updateActivityEvent = "msg_update_activity_event";
    static constexpr const char* leaveCkfServer = "leave_ckf_server"; // the leave data
    static constexpr const char* exchangeDataCame = "msg.get.act6.data.success";
    static constexpr const char* exchangeDataFailed = "msg.get.act6.data.fail";
    static constexpr const char* exchanged = "msg.act6.exc.success"; // the level, 0 when unknown
    static constexpr const char* exchangeFailed = "msg.act6.exc.fail";
    static constexpr const char* exchangeRefreshed = "msg.act6.refresh.success"; // the event's id
    static constexpr const char* exchangeRefreshFailed = "msg.act6.refresh.fail";
    static constexpr const char* trialStarted = "msg.trial.start.suc";
    static constexpr const char* trialAttacked = "msg.get.atk.data"; // the damage
    static constexpr const char* trialAttacksBought = "msg.trial.buy.suc";
    static constexpr const char* trialRewarded = "msg.trial.rwd.suc";
    static constexpr const char* trialFinished = "msg.trial.finish.suc";

    enum TrialState
    {
        trialNone = 1,
        trialFighting = 2,
        trialChest = 3, // a chest waits, and the next monster behind it
        trialOutOfAttacks = 4,
        trialChestWithoutAttacks = 5,
        trialLastChest = 6,
        trialOver = 7,
        trialGivenUp = 8
    };
    /** In the user defaults: out of attacks, the player has chosen to start over. */
    static constexpr const char* trialGivenUpKey = "should_force_rebegin";

    /** Of the war's battlefield, once the war is over. */
    enum class LeaveStage
    {
        unknown,
        watching,
        told // once in the program's run, whoever plays
    };

    static constexpr int goodsIconTag = 888;

    static ActivityController* getInstance();
    ActivityController();
    ~ActivityController() override;
    /** At a log-out. */
    void forgetAccount();

    // Log-in data
    void paraseEventObj(ValueArray* events);
    void initViewConfig(ValueDict* popRate);
    void parseActConfig(ValueDict* config);
    void parseActConfig2(ValueDict* config);
    void parseTrialInfo(ValueDict* trial);
    /** From the city: claims what an app link has earned and asks for what the score event lacks. */
    void loginEventData();

    // The event list
    /** The larger `sort` first. */
    void sortSpeActivityArr();
    /** Running events, then those to come, then those that have ended. */
    void sortActivityArr();
    /** Null when it is not listed. */
    ActivityEventObj* getActObj(const std::string& id);
    bool isHasAct(const std::string& id);
    bool checkHaveDragonActivity();
    /** Opens the event's exchange. */
    void createRwdViewByActId(const std::string& id);
    /** What the event board says of one of the events; empty without any. */
    std::string getActivityInfo();
    void openActivityView();
    void updateCurrentEvent(ValueDict* scoreAct);
    void activityRecord(int /*kind*/) {}
    bool activityIsOpen() { return true; }
    /** Whether the server time is of today. */
    bool checkIsToday(long time);

    // Contests that the server pushes; each leaves when its time is over
    void addActivity(ValueArray* activities);
    void addActivity(ValueDict* activity);
    void removeActivity(ActivityInfo* activity);
    /** Tells nobody. */
    void removeActivity(int kind);
    bool hasActivity(int kind);
    bool isActivityTimeOver(ActivityInfo* activity);
    void doWhenTimeOver(float unused);
    void updateCurrentScore(int kind, int score);

    // What greets the player in the city
    /** At most one pop-up, drawn from today's next entry of the rotation. */
    void showEnterView();
    void showEnterViewByType(const std::string& kind);
    /** The events that may be advertised now: "57001;57002;". */
    std::string getRunningPopEvent();
    std::string getRandomPopActId();
    void showRandomActPop();
    void showDailyRwd(RefObject* unused = nullptr);
    /** 1 when the greeting has closed. */
    void enterGameOpenView(int kind);

    // Exchange events; levels count from 1
    void startGetAct6Data();
    void endGetAct6Data(ValueDict* params);
    /** Whether the player has the level's goods. */
    bool checkCanExchange2(const std::string& actId, int level);
    void startAct6Exchange(const std::string& actId, int level);
    void endAct6Exchange(ValueDict* params);
    /** What the caller has taken for it comes back with a refusal. */
    void startAct6Refresh(const std::string& actId, int goldTaken = 0);
    void endAct6Refresh(ValueDict* params);
    /** The first level that the server calls so; 0 when there is none. */
    int getExchangeLevelByType(const std::string& actId, int type);

    /** Adds the item's picture, fitted to the size, with its amount where it has one. */
    void createGoodsIcon(Node* parent, const std::string& itemId, float size);
    /** Grey when the player has none. */
    void createGoodsIconWithGray(Node* parent, const std::string& itemId, float size);

    // The social network
    /** Claims the reward of the link by which the app was opened. */
    void rewardRecordHandle();
    /** Posts a moment of the game, as often as its kind may. The texts fill "{0}", "{1}" ... */
    void facebookPostMethod(const std::string& kind, ValueArray* args);

    // The trial
    /** A `TrialState`. */
    int getMyTrialState();
    int getKilledMonsterCnt();
    int getAllMonsterCnt();
    void endStartTrialCmd(ValueDict* params);
    void endAtkCmd(ValueDict* params);
    void endTrialBuyCmd(ValueDict* params);
    void endTrialRwdCmd(ValueDict* params);
    void endTrialFinishCmd(ValueDict* params);
    void showRwdParticle();
    void removeParticleNodes(RefObject* node);

    // The trial's next prices, in gold
    int getNewTrialGold();
    int getMoredAtkGold();
    int getBigStrengthGold();

    // The dragon battle
    void initCatalog();
    void parssDragonData(ValueDict* data);
    bool checkOpenDragonBattle();

    bool checkShengDianOpen() { return false; }
    bool checkLianShengOpen() { return false; }
    bool checkUseCKFMassTime() { return false; }

    // The war between servers
    void openCrossServerActivity();
    /** Logs out at once, and in again as that player at the "ip", "zone" and "port" of the server. */
    void switchServer(const ValueDict* server, const std::string& uid);
    /** Back to the home server that the data name. */
    void leaveCKFServer(ValueDict* leaveData);
    virtual ValueArray* getCkfMemberReward() { return m_ckfMemberReward; }
    virtual void setCkfMemberReward(ValueArray* rewards) { m_ckfMemberReward = rewards; }
    virtual ValueArray* getCkfKingdomReward() { return m_ckfKingdomReward; }
    virtual void setCkfKingdomReward(ValueArray* rewards) { m_ckfKingdomReward = rewards; }

    ActivityEventInfo m_currentEvent;
    CCSafeObject<ValueArray> m_eventList; // of ActivityEventObj; none before the log-in data
    CCSafeObject<ValueArray> m_specialList;
    std::map<int, CCSafeObject<ActivityInfo>> m_activities; // by kind
    AllianceActivityInfo m_monsterSiege;
    CCSafeObject<ValueArray> m_siegeAllianceRewards = ValueArray::create();
    CCSafeObject<ValueArray> m_siegeGoalRewards = ValueArray::create();
    CCSafeObject<ValueArray> m_siegeMemberRewards = ValueArray::create();

    std::vector<std::string> m_popRotation; // each of kinds with their weights: "gift_pop;10|sign_pop;5"
    int m_eventPopTimes = 0;                // events are advertised until the player has seen more than these

    std::map<std::string, Act2RefrshInfo> m_exchangeRefreshInfos; // by event id, as the next
    std::map<std::string, std::map<int, ActExc2Info>> m_exchangeLevels;

    /** The gold mine's friends: dictionaries with "fId", "gUid", "server", and "help" "1" for one who calls.
     */
    CCSafeObject<ValueArray> m_mineFriends = ValueArray::create();

    int m_dragonBattleOpen = 0;
    std::string m_dragonBattleVersion;
    int m_dragonBattleState = 0;
    int m_teamApplyState = 0;
    double m_fightBeginTime = 0; // in world seconds, as the next
    double m_applyEndTime = 0;
    CCSafeObject<ValueDict> m_dragonEnemy;
    std::map<std::string, DragonRankInfo> m_dragonRankInfos; // by rank and level: "2_3"

    // The trial's settings
    bool m_trialOpen = false;
    std::vector<int> m_trialAtkHurts; // by kind of cell
    int m_trialBuyAtkNum = 0;
    int m_bigStrengthMultiple = 0;
    std::vector<int> m_trialRewardBands; // how many kills each tier of rewards spans
    std::vector<int> m_newTrialGolds;    // of the first, second ... purchase, as the next two
    std::vector<int> m_moreAtkGolds;
    std::vector<int> m_bigStrengthGolds;

    // The player's trial
    int m_trialStamp = 0; // when it was read last, in server seconds
    int m_buyTrial = 0;
    int m_buyAtk = 0;
    int m_chargeAtkTimes = 0;
    int m_freeTrial = 0;
    int m_freeAtk = 0;
    std::vector<int> m_screen; // the kinds of the board's cells, whose numbers begin with 1
    std::string m_monster;     // empty without a trial
    int m_blood = 0;
    int m_maxBlood = 0;
    std::string m_rewardMonster; // whose chest waits
    bool m_atkSending = false;   // the board sets it

    LeaveStage m_ckfLeaveStage = LeaveStage::unknown;
    int m_ckfNeedLeave = 0;                 // 1 in the war between servers
    double m_ckfProtectTime = 0;            // in world seconds
    CCSafeObject<ValueDict> m_ckfLeaveData; // of the leave that waits for the player's word
    int m_ckfEnterLevel = 0;                // the castle's
    int m_ckfEnterItem = 0;
    int m_ckfEnterItemNum = 0;
    int m_ckfStageHours = 24;
    int m_ckfTimeFactor = 1; // divides the hours of a stage and what timers show
    int m_ckfHealDivisor = 1;
    float m_ckfHealExponent = 1;
    int m_ckfWinMarkNum = 3;     // wins from which the world map marks a city
    int m_ckfRemindBefore = 600; // seconds
    int m_ckfRemindPeriod = 200;
    std::map<std::string, std::string> m_ckfScoreTexts;
    // As the windows of the war have last heard
    double m_ckfUserScore = 0;
    int m_ckfUserRank = 0; // 0 without one
    double m_ckfKingdomScore = 0;
    int m_ckfKingdomRank = 0;

private:
    void forgetTrial();
    /** None before the log-in data. */
    std::vector<ActivityEventObj*> listedEvents() const;
    ActExc2Info* findExchangeLevel(const std::string& actId, int level);
    /** False for an event whose offers are not drawn anew. */
    bool takeExchange(const std::string& actId, const ValueDict* event);

    CCSafeObject<ValueArray> m_ckfMemberReward = ValueArray::create();
    CCSafeObject<ValueArray> m_ckfKingdomReward = ValueArray::create();
};
