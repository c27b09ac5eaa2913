#pragma once

#include "engine/base/RefObject.h"

#include <string>

class BattleManager : public RefObject
{
public:
    static BattleManager* shared();
    void requestBattleInfo(int first, int second, int energyCost);
    void mailFightReport(const std::string& reportUid);
    /** Reports are not replayed. */
    void parseBattleReport(RefObject* /*report*/) {}
    /** Pictures look north, south and west: the east is the west mirrored. */
    static std::string getWalkDirect(const std::string& direction);
    bool m_isInBattle = false;
};
