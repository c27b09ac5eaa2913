#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "model/SocksExInfo.h"

#include <array>
#include <map>
#include <string>

class ValueDict;

/**
 * The festival: socks, snowballs and fourteen days of log-in rewards. It asks the server nothing itself: who
 * fetches the data hands the reply to an `end...`.
 */
class ChristmasActController : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* socksExchange = "christmas.scoks.exchange";
    static constexpr const char* loginRewardTaken = "christmas.loginRd.end"; // the day
    static constexpr const char* snowEnd = "christmas.snow.end";
    static constexpr const char* dataInit = "christmas.data.init"; // 2 for the snowballs

    static ChristmasActController* getInstance();
    static void purgeData();

    // Socks
    void startGetExchangeData(int /*kind*/) {}
    void endGetExchangeData(ValueDict* reply, int kind);
    void startExchange(int /*level*/) {}
    void endExchange(ValueDict* reply);
    void pushSocksMsg(ValueDict* params);

    // The log-in rewards
    void startGetLogin14Day() { m_loginRewards.clear(); }
    void endGetLogin14Day(ValueDict* reply);
    void startGetLogin14RD() {}
    void endGetLogin14RD(ValueDict* reply);

    // Snowballs
    void startGetSnowActData(int kind) { m_snowRequestKind = kind; }
    void endGetSnowActData(ValueDict* reply);

    // The calendar, in world seconds
    void startGetActTime() {}
    void endGetActTime(ValueDict* reply);
    /** 1 not yet, 2 preview, 3 check-in, 4 preview of the snowballs, 5 snowballs, 6 ending, 7 over. */
    int checkActState();
    int getStartTime() { return getWindow("checkInStartTime"); }
    int getSnowTime() { return getWindow("snowBallStartTime"); }
    int getEndTime() { return getWindow("checkInEndTime"); }

    int m_sockRefreshTime = 0; // in world seconds
    int m_sockLevel = 0;
    std::string m_history;              // messages joined by "|"
    std::map<int, SocksExInfo> m_socks; // by level

    int m_loginDay = 0;
    int m_isValid = 0; // 1 when today's reward was taken
    std::map<int, CCSafeObject<ValueArray>> m_loginRewards;
    bool m_dayChanged = false;

    double m_snowRefreshTime = 0; // in server milliseconds
    int m_maxThrowCount = 0;
    int m_todayThrowCount = 0;
    int m_snowLevel = 0;
    int m_goldCostRecover = 0;
    std::array<int, 5> m_levelExp = {};
    int m_goldThrowMultiply = 0;
    int m_goldCostThrow = 0;
    int m_resourceType = 0;
    int m_resourceNum = 0;
    int m_remainGold = 0;
    int m_exp = 0;
    int m_snowRequestKind = 0;
    int m_freeThrows = 0;

    std::map<std::string, int> m_timeWindows; // by the server's names

private:
    int getWindow(const std::string& name) const;
};
