#pragma once

#include "model/QBFriendsGarrisonInfo.h"

#include <map>
#include <string>

class FunBuildInfo;
class ObjectCallback;

/** Friends who garrison the player's buildings for a time, and add to his effects. */
class QBFriendsGarrisonController : public RefObject
{
public:
    static constexpr const char* garrisonFriendsUpdate =
        "GARRISON_FRIENDS_UPDATE"; // a notice without an object

    static QBFriendsGarrisonController* getInstance();
    static void purgeData();

    /** The "garrisonFriends", when the data have them, take the place of all records. */
    void retDataFromServer(ValueDict* data);
    /** What all garrisons add to an effect. */
    float getEffectByNum(int effect) const;

    // Who is where; null when nobody is. A record lasts until the next list comes
    QBFriendsGarrisonInfo* getFriendByBuild(FunBuildInfo* building);
    QBFriendsGarrisonInfo* getFriendByBuildType(int buildType);
    QBFriendsGarrisonInfo* getFriendByUid(const std::string& friendUid);
    bool isInGarrison(const std::string& friendUid);

    // What a type of building offers. Its effects count from 1
    /** For one level of the friend. */
    float getEffectByBuildTypeAndOrder(int buildType, int order) const;
    /** "7.50%" */
    std::string getEffectByBuildTypeAndOrderDisplay(int buildType, int order, int multiplier) const;
    /** A text id, as the next. */
    std::string getDescribeByBuildTypeAndOrder(int buildType, int order) const;
    std::string getBuildNameByType(int buildType) const;
    bool isBuildLevelAllowed(int buildType, int level) const;

    /** The callback hears of success and failure. */
    void SendCmdForGarrison(const std::string& friendUid, const std::string& buildingUuid,
                            ObjectCallback* callback);
    void SendCmdForFire(const std::string& friendUid, const std::string& buildingUuid);

private:
    QBFriendsGarrisonController();
    void initConfigData();
    const QBFriendsGarrisonConfigInfo* findConfig(int buildType) const;
    void setGarrisonEffMap();
    void SetTimeCountDown();
    void onTimerFireFriend(float seconds);

    std::map<int, float> m_effects;                       // by effect number
    std::map<std::pair<int, int>, float> m_valuesByOrder; // by building type and place, from 0
    std::map<int, QBFriendsGarrisonConfigInfo> m_configs; // by building type
};
