#pragma once

#include "engine/base/RefObject.h"

#include <string>

class FunBuildInfo;
class ValueDict;

/** The buildings of the dragon valley. A building's key is its type times 1000 and its slot. */
class DragonBuildingController : public RefObject
{
public:
    static DragonBuildingController* getInstance();
    static void purgeData();

    void retDataFromServer(ValueDict* data);
    static int getBuildKey(int type, int slot) { return type * 1000 + slot; }
    /** Of `GlobalData::dragonBuildingMap`, as all others here. */
    FunBuildInfo& getFunbuildById(int key);
    bool isExistBuildByTypeLv(int type, int level);
    /** A key, or 0. */
    int getMaxLvBuildByType(int type);
    int getBuildNumByType(int type);

    /** Keeps what the building becomes when its queue ends. */
    void pushBuildQueue(ValueDict* queue);
    void cancelBuildState(int key);
    /** Speeds the building's queue up with an item or gold; false when the player is short of it. */
    bool costCD(int key, const std::string& itemId, int gold);
    bool startPlantFood(int key, int food);

    // Replies
    void endUpFunBuild(ValueDict* params, int goldMode);
    void endOpenFunBuild(ValueDict* params, int goldMode);
    void endGetFunBuildProduct(ValueDict* params);
    void endPlantFood(ValueDict* /*params*/) {}
};
