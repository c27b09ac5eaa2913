#pragma once

#include "engine/base/RefObject.h"

#include <map>
#include <string>
#include <vector>

class ValueArray;
class ValueDict;

/** Research, the player's and the alliance's. */
class ScienceController : public RefObject
{
public:
    static constexpr const char* dataRefresh = "msg.science.data.refresh"; // a notice without an object

    static ScienceController* getInstance();
    static void purgeData();
    void initAllianceScienceData(ValueArray* list);
    /** The push "push.al.science". */
    void pushUpdateAllInfo(ValueDict* params);
    /** The research's queue has ended. */
    bool startFinishScience(int scienceId, const std::string& queueUuid);
    void retFinishScience(ValueDict* params);
    int getScienceLevel(int scienceId);
    void updateSciencePower(int power);

    std::vector<int> m_scienceTypes; // the categories, ascending
    std::map<int, float> m_allianceEffects;
};
