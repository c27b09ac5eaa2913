#pragma once

#include "engine/base/RefObject.h"

#include <string>

class FunBuildInfo;
class QBFriendsGarrisonInfo;
class ValueDict;

/** Friends who garrison the player's buildings. */
class QBFriendsGarrisonController : public RefObject
{
public:
    static QBFriendsGarrisonController* getInstance();
    void retDataFromServer(ValueDict* data);
    float getEffectByNum(int effect);
    /** Null when none is there. */
    QBFriendsGarrisonInfo* getFriendByBuild(FunBuildInfo* building);
    QBFriendsGarrisonInfo* getFriendByBuildType(int buildType);
    QBFriendsGarrisonInfo* getFriendByUid(const std::string& friendUid);
    bool isInGarrison(const std::string& friendUid);
};
