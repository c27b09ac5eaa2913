#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"

#include <string>

/** Where battles are asked for. None is replayed. */
class BattleManager : public RefObject
{
public:
    static BattleManager* shared();
    /** Clears the screen for a battle and takes its price in energy. */
    void requestBattleInfo(int first, int second, int energyCost);
    /** For game masters only. */
    void mailFightReport(const std::string& reportUid);
    void parseBattleReport(RefObject* /*report*/) {}
    void goToBattle(RefObject* /*unused*/) {}
    /** Pictures look north, south and west: the east is the west mirrored. */
    static std::string getWalkDirect(const std::string& direction);

    virtual ValueArray* getBattleRoles() { return m_battleRoles; }
    virtual void setBattleRoles(ValueArray* roles) { m_battleRoles = roles; }
    virtual BoxedText* getRoomId() { return m_roomId; }
    virtual void setRoomId(BoxedText* id) { m_roomId = id; }
    virtual ValueArray* getArrAttackers() { return m_arrAttackers; }
    virtual void setArrAttackers(ValueArray* attackers) { m_arrAttackers = attackers; }
    virtual ValueArray* getArrDefenders() { return m_arrDefenders; }
    virtual void setArrDefenders(ValueArray* defenders) { m_arrDefenders = defenders; }

    bool m_isInBattle = false;

private:
    // What was asked for last, and where
    int m_first = 0;
    int m_second = 0;
    int m_lastSceneId = 1;
    CCSafeObject<ValueArray> m_battleRoles;
    CCSafeObject<BoxedText> m_roomId;
    CCSafeObject<ValueArray> m_arrAttackers;
    CCSafeObject<ValueArray> m_arrDefenders;
};
