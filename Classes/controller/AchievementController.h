#pragma once

#include "model/AchievementInfo.h"
#include "model/MedalInfo.h"

#include <map>
#include <string>
#include <vector>

class ValueDict;

/**
 * Achievements and medals. It lives as long as the process. Its maps are filled anew by the server's lists:
 * who wants a record later keeps its key.
 */
class AchievementController : public RefObject
{
public:
    using Medals = std::map<std::string, MedalInfo>; // by id

    // Notices, without an object
    static constexpr const char* achievementStateChange = "achievementStateChange";
    static constexpr const char* achievementVisibleChange = "achievementVisibleChange";
    static constexpr const char* rewardFailed = "achievementRewardFailed"; // a claim was refused or lost

    static AchievementController* getInstance();
    virtual bool init();
    /** Forgets what is the player's. */
    void purgeData();
    void setOpenFlag(int flag) { m_openFlag = flag; }

    // Achievements
    void getDataFromServer();
    void updateAchievement(ValueArray* entries);
    /** A series shows its lowest visible level that is not taken, else the highest that is. */
    void updateAchievement(ValueDict* entry, bool notify);
    /** The series of a level; "" for an unknown one. */
    std::string getKeyByItemId(const std::string& id);
    void refreshAllAchievementVisibleFlag();
    /** The series to list: within their time, or with a reward that waits. */
    ValueArray* getVisbleAchievement();
    void getReward(const std::string& id);
    /** How many rewards wait. */
    int getRewardAchieve();
    /** The finished share of all levels, from 0 to 1. */
    float getAchieveProgress();
    /** Tells the server, once a session, that the player has found the window. */
    void firstOpenPopup();

    // Medals
    void getMedalDataFormServer();
    void initMedalInfo(ValueArray* medals);
    /** A medal has a level for each taken level of its series, and is won with the third. */
    void updateMyMedalInfo();
    /** Takes those of the player whose profile is shown. */
    void getOtherMedalInfo(ValueArray* medals);
    /** Their ids, as the next one. */
    ValueArray* getMyMedalInfo();
    ValueArray* getOtherMedalInfo();
    /** How many the player has won. */
    int getMedalComCnt();
    std::string getMedalIconName(const std::string& medalId, int level);
    /** Under 1 and 2 the colour of a particle system and its variance; nothing for an unknown medal. */
    void getMedalIconColor(const std::string& medalId, std::map<int, std::vector<float>>& out);
    /** Tells the server which one the player shows. */
    void changePlayerMedalId();

    // The store's own achievements; only where the app came from Google Play
    void doWhenComplete(const std::string& id);
    void doOpenGooglePlay();
    void doOpenGooglePlayAchievement();
    /** Hears "onResponsed3rdPlatform". */
    void postCompleteAchievement(RefObject* message);
    void postCompleteAchievementToGoogle();

    std::map<std::string, AchievementInfo> m_achievementMap; // by series
    Medals m_myMedalMap;
    Medals m_otherMedalMap;
    bool m_dataLoaded = false;
    bool m_googlePostPending = false;         // it waits for the list
    std::map<std::string, int> m_finishedIds; // the levels whose reward is taken
    int m_openFlag = 1;                       // 1: the profile leads to the window
    bool m_firstOpen = true;
};
