#pragma once

#include "engine/base/RefObject.h"
#include "model/EnemyInfo.h"

#include <string>
#include <vector>

class ValueDict;

/** The watch tower: what is coming for the player. */
class EnemyInfoController : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* listChange = "enemy_info_list_change";
    static constexpr const char* alertChange = "enemy_info_change";

    static constexpr int noAlert = -1;

    static EnemyInfoController* getInstance();
    static void purgeData();

    /** From the "world" of the log-in data. */
    void initEnemyData(ValueDict* world);
    /** A new march, or news of a listed one. */
    void pushEnemyData(ValueDict* params);
    /** Drops one march whose time has come, without a notice. */
    void checkEnemyData();
    bool checkMonsterWar();
    /** Each second: drops one march that has arrived, or else finds the alert. */
    void onEnterFrame(float seconds);

    /** Of the user default with the uuids of the marches that raise no alert, joined by "|". */
    static std::string getIgnoreListKey();

    std::vector<EnemyInfo> m_enemyInfos; // in the order in which they became known
    int currentAlertKind = noAlert;      // the `type` of the march that the HUD warns of

private:
    EnemyInfoController();
    void pruneIgnoreList();
};
