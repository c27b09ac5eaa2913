#pragma once

#include "engine/base/RefObject.h"
#include "model/TalentInfo.h"

#include <map>
#include <string>

class ValueDict;

/** The lord's talents. */
class TalentController : public RefObject
{
public:
    /** A notice with the talent's id, or without an object after a reset. */
    static constexpr const char* talentStatusChange = "talentStatusChange";

    static TalentController* getInstance();
    static void purgeData();

    void initController(ValueDict* data);
    /** Counts the points anew, for the player's level. */
    void makeEndowment();
    /** Null when there is none. */
    TalentInfo* getInfoById(int id);
    /** Spends a point. The server learns of it only with `saveTalentData`. */
    void updateTalentLevel(int id);
    void saveTalentData();
    /** All points are free at once, without waiting for the server. */
    void reSetTalentData(const std::string& goodsUid);
    void openTalentPanel() {}
    std::string getEffectStrByLevel(const TalentInfo& /*talent*/, int /*level*/) { return "test"; }

    std::map<int, TalentInfo> m_talents; // by id
    int m_freePoints = 0;
    int m_totalPoints = 0;

private:
    TalentController();
};
