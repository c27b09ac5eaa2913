#pragma once

#include <string>

class ValueDict;

/** One research of the player's tree. */
class ScienceItemInfo
{
public:
    ScienceItemInfo() = default;
    explicit ScienceItemInfo(ValueDict* row);
    void initItemInfo(ValueDict* state);
    std::string getName();
    std::string getDescription();
    /** The number of researches that must come first. */
    int getCondition();
    bool CanResearch();

    int id = -1;
    int tab = -1;
    int level = -1;
    int maxLevel = 0;
    int row = 0;
    int column = 0;
    std::string relation;
    std::string scienceCondition;
    std::string buildingCondition;
    std::string researchNeed;
    int researchTime = 0;
    std::string para1;
    std::string para2;
    std::string nextPara2;
    double finishTime = 0; // in world seconds; 0 or past when none runs
    int show = 0;
};
