#pragma once

#include "Ext/CCSafeObject.h"
#include "model/MatchedUserInfo.h"

#include <string>
#include <vector>

class ValueArray;
class ValueDict;

/** The wheel that decides what a dragon does to other players. */
class DragonTurntableController : public RefObject
{
public:
    /** The "type" of a slot. */
    enum Kind
    {
        items = 0,
        steal = 1,
        support = 2,
        defence = 3
    };
    using MatchedUsers = std::vector<CCSafeObject<MatchedUserInfo>>;

    // Notices, without an object
    static constexpr const char* updateUserInfo = "msg.updateUerInfo";
    static constexpr const char* refreshCostInfo = "msg.refreshCostInfo";
    static constexpr const char* getLastReward = "msg.get_last_reward";
    static constexpr const char* updateMatchedUsers = "msg.update_matched_userinfo";
    static constexpr const char* dragonFliesOut = "playDragonFlyOutCity";

    static DragonTurntableController* getInstance();
    static void purgeData();

    // What replies bring
    /** Also takes what the spin has cost. */
    void initTurntableBaseInfo(ValueDict* info, int goldSpent, int staminaSpent);
    void setCurTurntableAward(int slot);
    void initStealUserInfo(ValueArray* players, int kind, const std::string& dragonUuid);
    void initSupportUserInfo(ValueArray* players, int kind, const std::string& dragonUuid);
    void initDefendInfo(int count);
    /** Shows the items of a reward list, and gives them. */
    void initAwardInfo(ValueArray* awards);
    /** The server has agreed to the chosen player, or not: the dragon sets out. */
    void handleDragonAction(int kind, const std::string& dragonUuid, int pointId,
                            const std::string& targetUid, bool confirmed);

    /** The push "mydragon.op.data": someone's dragon was here. */
    void handleResponse(ValueDict* message);
    /** Null when he is not on offer for that kind. */
    MatchedUserInfo* getmatchedUserInfo(const std::string& uid, int kind);

    int m_goldCost = 0;
    int m_stamina = 0;
    int m_restFreeTime = 0; // not 0 while a spin is free
    int m_lastAward = 0;
    bool m_hasLastAward = false; // an earlier spin waits for its action
    int m_curAward = 0;
    bool m_isAwardPending = false; // until the wheel has stopped there
    int m_defenceNum = 0;
    int m_maxDefenceNum = 0;
    std::string m_giveUpUuid; // the dragon whose action the player abandons
    MatchedUsers m_stealUsers;
    MatchedUsers m_supportUsers;
};
