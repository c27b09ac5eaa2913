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
    bool m_isInBattle = false;
};
