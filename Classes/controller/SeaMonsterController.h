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
    bool has(const std::string& playerUid) const;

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

/**
 * The alliance's sea monsters in the port, the one that the player hunts, and the reward that waits for him.
 * The port shows his own monster, else the first of the list.
 */
class SeaMonsterController : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* change = "msg_seamonsterccb_change";
    static constexpr const char* refreshList = "msg_seamonsterccb_refresh_list";

    static constexpr int attacked = 1; // the state

    static SeaMonsterController* getInstance();
    /** Another account knows nothing of this one's monster. */
    static void purgeData();

    // What the server tells
    void initSeaMonsterInfo(ValueArray* list);
    /** False when the monster has left. */
    bool updateUserList(ValueDict* entry, SeaMonsterInfo& record);
    void initSeaMonsterOneInfo(ValueDict* entry);
    void updateMonsterHP(ValueDict* params);
    void applySeaMonster(const std::string& uid);
    void reward(ValueDict* params);
    void gerReward(ValueDict* params);

    /** Null beyond the list. */
    SeaMonsterInfo* getSeaMonsterInfoByIndex(int index);
    /** Its time has run out. */
    void closeSeaMonster(const std::string& uid);
    void updateCurShowSeaMonster();

    // An invitation, from the app's shell
    void resolveSeaMonsterInviteAndroid(const std::string& uid) { resolveSeaMonsterInviteIOS(uid); }
    /** True when the player asks to join. */
    bool resolveSeaMonsterInviteIOS(const std::string& uid);
    void callBackReaolveSeaMonsterSuccess(RefObject* result);
    void callBackReaolveSeaMonsterFail(RefObject* result);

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
    float m_attackRate = 0; // health that a ship takes in a second
    int m_showIndex = -1;

private:
    void takeOwnMonster(const ValueDict* entry, const ValueDict* definition, const SeaMonsterInfo& record);
    void tellNews(const SeaMonsterInfo& own);
    void refreshView();

    // Of the list before, to tell what is new. Nothing is new in the first one.
    bool m_isFirstList = true;
    std::string m_lastUuid;
    int m_lastState = 0;
    std::vector<SeaMonsterUser> m_lastUserList;
};

/** Whether `a` stands before `b`: the player's own, those with room left, those with more hunters ... */
bool compareSeaMonster(const SeaMonsterInfo& a, const SeaMonsterInfo& b);
