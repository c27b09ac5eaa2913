#pragma once

#include "engine/base/RefObject.h"
#include "model/EnemyInfo.h"

#include <vector>

class ValueDict;

/** The watch tower: what is coming for the player. */
class EnemyInfoController : public RefObject
{
public:
    static EnemyInfoController* getInstance();
    static void purgeData();
    void initEnemyData(ValueDict* world);
    void pushEnemyData(ValueDict* params);
    /** Drops one march whose time has come. */
    void checkEnemyData();
    bool checkMonsterWar();
    void onEnterFrame(float seconds);
    void clearAllEnemy();
    std::vector<EnemyInfo> m_enemyInfos;
    int currentAlertKind = -1; // 9 are zombies; -1 is none
};
