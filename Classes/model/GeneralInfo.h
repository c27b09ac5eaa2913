#pragma once

#include "Ext/CCSafeObject.h"

#include <map>
#include <string>
#include <vector>

class GeneralSkillInfo;
class ValueDict;

/** A general, with the talent trees. */
class GeneralInfo : public RefObject
{
public:
    static constexpr int inPosition = 1; // a status

    GeneralInfo();
    explicit GeneralInfo(ValueDict* data);
    GeneralInfo(const GeneralInfo& other);
    GeneralInfo& operator=(const GeneralInfo& other);
    ~GeneralInfo() override;
    /** Only as a kind, which belongs to nobody. */
    void setXMLGeneralInfo(const std::string& generalId);
    void updateGeneralData(ValueDict* data, bool unused = false);
    void parseCDTime(ValueDict* data);
    GeneralSkillInfo* getSkill(const std::string& treeId, const std::string& skillId);
    /** In the first tree that has it; null, as above, when there is none. */
    GeneralSkillInfo* findSkill(const std::string& skillId);
    bool checkHaveStudy(const std::string& skillId);
    std::string getAbilityBySkillId(const std::string& skillId);
    int getUsePoint(const std::string& treeId);
    std::string getName();
    std::string getDesc();
    std::string getCostName(int kind);
    int getAbilityIndex(const std::string& treeId);
    int getPower() { return 0; }

    std::string uuid;
    std::string generalId;
    int level = -1;
    int attack = -1;
    int defence = -1;
    int hp = 0;
    int maxForces = -1;
    int exp = -1;
    int maxExp = -1;
    int pos = 0;
    int status = 0; // 0 at home, 1 in a general's position, 2 on the march
    int open = 0;
    int color = 0;
    int num = 0;
    int rank = 0;
    int costKind = 0;
    int costValue = 0;
    std::string ability;
    std::string name;
    std::vector<std::string> openedTrees;
    std::vector<std::string> offeredTrees;
    std::map<std::string, std::map<std::string, CCSafeObject<GeneralSkillInfo>>> trees; // skills by tree
};
