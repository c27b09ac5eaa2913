#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueArray;
class ValueDict;

/** The rewards of events: giving them and flying them to the display. */
class GCMRewardController : public RefObject
{
public:
    static constexpr const char* rewardUpdate = "city_gcmreward_update"; // a notice without an object

    static GCMRewardController* getInstance();
    static void purgeData();
    void initGCMRewardData(ValueDict* loginData);
    void sendReward(const std::string& actId);
    /** Both give the rewards and return what `flyReward` shows. */
    ValueArray* retReward2(ValueArray* rewards, bool fly = false);
    ValueArray* retReward(ValueDict* rewards);
    void flyReward(ValueArray* shown);
    void flyToolReward(ValueArray* items);
    /** What `flyReward` would show, without giving anything. */
    ValueArray* getFlyArr(ValueArray* rewards);
    std::string getPicByType(const std::string& type, int value);
    void aniComplete(RefObject* node);
};
