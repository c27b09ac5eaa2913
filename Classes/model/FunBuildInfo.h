#pragma once

#include "engine/base/RefObject.h"

#include <map>
#include <string>
#include <vector>

class ValueDict;

/**
 * One building of the city, or the level that it will reach. Its key is the type times 1000 plus the slot.
 */
class FunBuildInfo : public RefObject
{
public:
    /** What happens to a building. The city's tick leads from one state to the next. */
    enum State
    {
        idle = 0,
        unset = 1,
        constructing = 3,
        upgrading = 4,
        constructed = 5, // the time is over, as in the next one and in `demolished`
        upgraded = 6,
        withoutNode = 8,         // new, and about to get its place in the city
        constructionUnknown = 9, // the server has no such building, or no such work in the next one
        workUnknown = 10,
        refreshed = 11,
        demolishing = 12,
        demolished = 13,
        constructionCancelled = 14,
        workCancelled = 15,
        placed = 17, // new, and about to appear
        appearing = 18
    };

    FunBuildInfo() = default;
    /** From a row of the building table. */
    explicit FunBuildInfo(ValueDict* row);
    /** Only a part of the other record. */
    explicit FunBuildInfo(const FunBuildInfo* other);
    void SetInfoFromXml(ValueDict* row);
    void SetInfoFromServer(ValueDict* data);
    /** Only what a level changes; place, work and uuid stay. */
    void setLevelFromServer(const ValueDict* data);
    /** Whether the city has what the building needs. */
    bool isUnLock();
    /** Whether the type is not open yet. */
    bool isUnOpen();
    std::string getInfomationByLv(int level);
    /** The state that follows from what the server has told. */
    int getStateOfWork() const;
    /** The state in which a work is over; `idle` for what is no work. */
    static int getEndOf(int state);

    int itemId = 0; // the building key
    std::string uuid;
    std::string name; // a text id
    int time = 0;
    int destroyTime = 0;
    std::string description;
    std::string destip;
    std::string tip;
    std::string information;
    std::string pic;
    int pos = 0;
    int open = 0;
    int state = unset;
    int opType = 0;         // what the server works on: 2 is a demolition
    int refreshPending = 0; // 1 until the server has told how the building really stands
    int level = 0;
    double updateTime = 0; // end of the running work, in world seconds
    int type = 0;
    int exp = 0;
    int oldExp = 0;
    int silver = 0;
    int wood = 0;
    int stone = 0;
    int food = 0;
    int iron = 0;
    std::string item; // what the next level uses up: "id;count|id;count"
    int num = 1;
    std::string building; // what it needs: "type;level|type;level"
    int starNum = 0;
    float starRate = 0;
    int para1 = 0;
    int para2 = 0;
    int para3 = 0;
    float para4 = 0;
    float para5 = 0;
    double refreshTime = 0;
    std::string nextLevelParas;
    std::map<int, std::string> paras;
    std::map<int, int> powers; // by level
    std::vector<std::string> picOrder;
    std::string openArms;
    bool goldUpgradePending = false;
    bool timedUpgradePending = false; // the end of the upgrade waits for the reply
    double effectTime = 0;
    std::string putId;
    int resource = 0;
    bool isUnlocked = false;
    bool troopsOut = false;
    int schoolEffect = 0;
    int schoolEffectEndTime = 0; // in server seconds
    std::string ccbUnlock;
};
