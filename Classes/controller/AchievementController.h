#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueArray;
class ValueDict;

/** Achievements and medals. */
class AchievementController : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* achievementStateChange = "achievementStateChange";
    static constexpr const char* achievementVisibleChange = "achievementVisibleChange";
    static constexpr const char* medalGet = "ACHIEVEMENT_MEDAL_GET";

    static AchievementController* getInstance();
    virtual bool init();
    void purgeData();
    void setOpenFlag(int flag);
    void getDataFromServer();
    void getMedalDataFormServer();
    void updateAchievement(ValueArray* entries);
    void updateAchievement(ValueDict* entry, bool notify);
    int getRewardAchieve();
    void doOpenGooglePlayAchievement();
    /** Hears "onResponsed3rdPlatform". */
    void postCompleteAchievement(RefObject* message);
};
