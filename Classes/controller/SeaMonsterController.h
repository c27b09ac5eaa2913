#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

class ValueArray;
class ValueDict;

/** A reward of a sea monster. */
struct SeaMonsterGoods
{
    std::string icon;
    std::string nameId;
    std::string descId;
    std::string count; // empty or "0": not shown
    int color = 0;
};

/** A member who hunts a sea monster. */
struct SeaMonsterUser
{
    std::string uid;
    std::string pic;
    int picVer = 0;
    std::string name;
};

/** A sea monster of the alliance. */
struct SeaMonsterInfo
{
    std::string uid;
    int state = 0; // 0 open for joining, 1 attacked
    int tempId = 0;
    int level = 0;
    int fleeTime = 0; // in server seconds
    std::string name;
    std::string icon;
    int quality = 0;
    int reqNum = 0;
    std::vector<SeaMonsterGoods> rewards;
    std::vector<SeaMonsterUser> users;
};

/** The alliance's sea monsters in the port. */
class SeaMonsterController : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* change = "msg_seamonsterccb_change";
    static constexpr const char* refreshList = "msg_seamonsterccb_refresh_list";

    static SeaMonsterController* getInstance();
    void initSeaMonsterInfo(ValueArray* list);
    void updateMonsterHP(ValueDict* params);
    void reward(ValueDict* params);

    std::vector<SeaMonsterInfo> m_seaMonsterList;
    int m_curHp = 0;
    int m_baseHp = 0;
    int m_curTempId = 0;
    std::string m_curUuid; // empty when the player has joined none
    int m_curState = 0;
    int m_rewardId = 0; // of the reward that waits, or 0
    int m_rewardQuality = 0;
    int m_nextTime = 0; // when the player can join again, in server seconds
    std::string m_curName;
    int m_curQuality = 0;
    int m_krakenCnt = 0; // attempts used
    int m_krakenMaxCnt = 0;
    int m_memberCount = 0;
    int m_reqNum = 0;
    float m_attackRate = 0;
    int m_showIndex = -1;
};
