#pragma once

#include "model/AllianceScienceInfo.h"

#include <map>
#include <string>
#include <vector>

class ValueArray;
class ValueDict;

/** Research, the player's and the alliance's. The player's records are in `GlobalData`. */
class ScienceController : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* dataRefresh = "msg.science.data.refresh";
    static constexpr const char* cellState = "msg_science_cell_state";
    static constexpr const char* researchFinish = "_science_research_finish"; // the id
    static constexpr const char* powerAdd = "msg_science_power_add";
    static constexpr const char* allianceDataUpdate = "msg_update_all_sc_da";
    static constexpr const char* alliancePoint = "msg_al_science_point";
    static constexpr const char* donateChange = "msg_science_donate";
    static constexpr const char* alliancePush = "msg_al_science_push"; // the id

    static ScienceController* getInstance();
    /** The next `getInstance()` reads the tables anew. */
    static void purgeData();

    // The player's research
    /** The gold pays for missing resources. */
    bool startResearchScience(int scienceId, int gold);
    void retResearchScience(ValueDict* params);
    /** At once, for gold. */
    bool startDirResearchScience(int scienceId);
    void retDirResearchScience(ValueDict* params);
    /** The research's queue has ended. */
    bool startFinishScience(int scienceId, const std::string& queueUuid);
    void retFinishScience(ValueDict* params);
    /** Speeds the queue up; false when the player lacks the item. */
    bool costCD(int queueKey, const std::string& itemId);
    /** 0 for a research that the tree lacks, -1 for one that the server has not named. */
    int getScienceLevel(int scienceId);
    void updateSciencePower(int power);

    // The alliance's sciences
    void initAllianceScienceData(ValueArray* list);
    /** The push "push.al.science". */
    void pushUpdateAllInfo(ValueDict* params);
    void onQuitAlliance();
    /** Null when there is none. */
    AllianceScienceInfo* findAllianceScience(int scienceId);
    /** The levels of all of them together. */
    int getTotalAllScPoints();
    /** The one that is being researched, or 0. */
    int findResearchingAlSc();
    /** False while another one is being researched. */
    bool startResearchAllSc(int scienceId);
    /** What has changed comes with a push. */
    void endResearchAccSc(ValueDict* /*params*/) {}

    // Donations
    bool startDonate(int scienceId, int option);
    void endDonate(ValueDict* params);
    /** Asks for the offers. */
    bool startDonateRefresh(int scienceId);
    void endDonateRefresh(ValueDict* params);
    /** Ends the wait between donations, for gold. */
    bool costCDDonate();
    void endCDDonate(ValueDict* params);

    std::vector<int> m_scienceTypes; // the categories, ascending
    std::map<int, AllianceScienceInfo> m_allianceSciences;
    std::map<int, std::vector<int>> m_floorSciences; // their ids by floor, in the table's order
    std::map<int, float> m_allianceEffects;          // what they add together, by effect

private:
    ScienceController();
    void loadAllianceSciences();
    void applyNewLevel(ValueDict* params, bool isDirect);
};
