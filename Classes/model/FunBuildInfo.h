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
    FunBuildInfo();
    /** From a row of the building table. */
    explicit FunBuildInfo(ValueDict* row);
    /** Only a part of the other record. */
    explicit FunBuildInfo(const FunBuildInfo* other);
    void SetInfoFromXml(ValueDict* row);
    void SetInfoFromServer(ValueDict* data);
    bool isUnLock();
    /** Whether the type is not open yet. */
    bool isUnOpen();
    std::string getInfomationByLv(int level);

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
    /**
     * 0 idle, 3 under construction, 4 upgrading, 5 and 6 their ends, 12 being demolished, 13 its end, 14 and
     * 15 cancelled.
     */
    int state = 1;
    int opType = 0;
    int refreshPending = 0;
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
    std::string item;
    int num = 1;
    std::string building;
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
    bool timedUpgradePending = false;
    double effectTime = 0;
    std::string putId;
    int resource = 0;
    bool isUnlocked = false;
    bool troopsOut = false;
    int schoolEffect = 0;
    int schoolEffectEndTime = 0; // in server seconds
    std::string ccbUnlock;
};
