#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueArray;
class ValueDict;

/** The wheel that decides what a dragon does to other players. */
class DragonTurntableController : public RefObject
{
public:
    static DragonTurntableController* getInstance();
    void initTurntableBaseInfo(ValueDict* info, int goldSpent, int staminaSpent);
    void setCurTurntableAward(int slot);
    void initStealUserInfo(ValueArray* players, int kind, const std::string& dragonUuid);
    void initSupportUserInfo(ValueArray* players, int kind, const std::string& dragonUuid);
    void initDefendInfo(int count);
    void initAwardInfo(ValueArray* awards);
    /** The push "mydragon.op.data": someone's dragon was here. */
    void handleResponse(ValueDict* message);
    void handleDragonAction(int kind, const std::string& dragonUuid, int pointId,
                            const std::string& targetUid, bool confirmed);

    int m_goldCost = 0;
    int m_stamina = 0;
    int m_restFreeTime = 0;
    int m_lastAward = 0;
    bool m_hasLastAward = false; // an earlier spin waits for its action
    int m_curAward = 0;
    bool m_isAwardPending = false;
    int m_defenceNum = 0;
    int m_maxDefenceNum = 0;
    std::string m_giveUpUuid; // the dragon whose action the player abandons
};
