#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "model/DailyRwdInfo.h"
#include "model/TimeExInfo.h"

#include <map>
#include <string>
#include <vector>

class Node;
class ValueDict;
struct Gain;

/** The port: rewards for the time online, for each day and from the cargo. */
class PortActController : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* timeExchange = "port.time.exchange";
    static constexpr const char* dataInit = "port.data.init";     // 1 the time online, 2 the sign-in
    static constexpr const char* dataFailed = "port.data.failed"; // a refusal or a time-out in its place
    static constexpr const char* loginRewardTaken = "port.loginRd.end"; // the day
    static constexpr const char* vipLoginRewardTaken = "port.vip.loginRd.end";
    static constexpr const char* loginRewardEnd = "getLoginRewardEnd";
    static constexpr const char* newPlayerReward = "msg.new.player.rd";
    static constexpr const char* newPlayerRewardFailed = "msg.new.player.rd.fail";
    static constexpr const char* cargoRewardEnd = "msg.new.time.rwd.end"; // the reply's parameters

    static PortActController* getInstance();
    static void purgeData();

    // The time online
    void parseTimeDiv(ValueDict* config);
    /** The level of rewards that so much time online reaches; 0 for none. */
    int getLvByTime(long seconds);
    int getMaxRwdLv();
    /** In seconds. */
    int getOnlineNow() const;
    /** Whether what is known of the time online is of another day. */
    bool isNewDay();
    /** The reply posts `timeExchange` for kind 1, else `dataInit`. */
    void startGetExchangeData(int kind);
    void endGetExchangeData(ValueDict* params, int kind);
    void startExchange(int level);
    void endExchange(ValueDict* params);

    // The sign-in
    void startGetDailyRwdData();
    void endGetDailyRwdData(ValueDict* params);
    void startGetCheckInRwd(bool vip, int num, int newNum, int oldNum);
    void endGetCheckInRwd(ValueDict* params, bool vip);
    /** Ends the wait of those who asked, whatever came of it. */
    void postCheckInEnd(bool vip);
    void initNewPlayerDailyRwdData(ValueDict* data);
    void startGetNewPlayerRD(const std::string& guideStep);
    void endGetNewPlayerRD(ValueDict* params);
    bool isLastDayFirstIn();
    bool canPopNewRDView();
    void startUseGoodsGuide(float unused);

    // The cargo
    void startTimeRwd();
    void endTimeRwd(ValueDict* params);
    bool isCanRwd();
    /** Plans the local notice for the next cargo. */
    void addPush();

    // Rewards that fly to the display. They show the gain over what is owned: fly them before granting them.
    void flyReward(ValueArray* rewards, bool particles = true, bool battle = false);
    void flyToolReward(ValueArray* rewards, bool particles = true);
    void flyBattleVictoryReward(ValueArray* rewards, bool particles = true);
    void flyItems(const std::vector<std::string>& itemIds, const std::vector<int>& counts,
                  bool particles = true);
    void aniComplete(Node* node);
    void removeLayerColor(RefObject* layer);
    void showRwdParticle() {}

    std::vector<int> m_timeDiv; // minutes online for each level
    int m_use = 0;              // seconds online already spent
    int m_castleLV = 0;
    int m_online = 0;      // seconds online at `m_onlineStamp`
    int m_onlineStamp = 0; // server seconds
    std::map<int, TimeExInfo> m_timeRewards;
    int m_cargoTime = 0; // when the cargo falls due, in server seconds; 0 when none does
    std::string m_cargoInfo;
    bool m_cargoOpen = false;
    int m_currentDay = 0;
    int m_isValid = 0; // 1 when today's reward was taken
    int m_isVipValid = 0;
    bool m_dayChanged = false; // since the server has told of the sign-in
    int m_dailyPresses = 0;
    std::map<int, DailyRwdInfo> m_dailyRewards;
    int m_newPlayerDay = 0;
    int m_newPlayerSignIn = 0;                                  // 0 while today's reward is open
    std::map<int, CCSafeObject<ValueArray>> m_newPlayerRewards; // empty when there is no such sign-in
    CCSafeObject<ValueArray> m_openTileRewards; // what the zone that was opened last has brought, to be shown
    std::string m_openTileLine;                 // the same in one line

private:
    void takeOnlineTime(const ValueDict* time);
    /** In a row that has so many places. */
    void flyGains(const std::vector<Gain>& gains, int places, bool particles);
};
