#pragma once

#include "Ext/CCSafeObject.h"
#include "model/AttributeInfo.h"
#include "model/SkillCDInfo.h"

#include <map>
#include <string>
#include <vector>

class GeneralInfo;
class GeneralSkillInfo;
class ValueDict;

/** The generals and the lord's skills. An "ability" is a talent tree. */
class GeneralManager : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* generalNumChange = "generalNumChange";
    static constexpr const char* generalAbilityReset = "generalAbilityReset";
    static constexpr const char* generalSkillUpdate = "generalSkillUpdate";
    static constexpr const char* saveSkillSuccess = "saveSkillSuccess"; // the skill's id, as the next
    static constexpr const char* saveSkillFailed = "saveSkillFAIL";
    static constexpr const char* enchantmentChange = "msg_fumoeffect_change";
    static constexpr const char* energyUpdate = "city_energy_update"; // true after a purchase

    static GeneralManager* getInstance();
    static void purgeData();

    // Generals
    /** The first of the generals; null before there is any. */
    static GeneralInfo* getLord();
    /** Null when there is none. */
    static GeneralInfo* findGeneral(const std::string& uuid);
    void addGeneral(ValueDict* data);
    void addGeneral(GeneralInfo& info);
    void removeGeneralByUid(const std::string& uuid);
    bool isAlreadyGetGeneral(const std::string& generalId);
    /** Of those without a position. */
    int getGeneralNumById(const std::string& generalId);
    bool isGeneralFull();
    int getTotalOpenGeneralPosition();

    // Trees
    void addGeneralAbility(GeneralInfo& info, const std::string& treeId);
    void removeGeneralAbility(GeneralInfo& info, const std::string& treeId);
    /** The trees to choose from: "id|id". */
    void resetGeneralAbility(GeneralInfo& info, const std::string& ids);
    int getGeneralAbilityNum();
    int getTotalOpenedAbility(GeneralInfo& info);
    /** -1 when no more will open. */
    int getNextAbilityOpenLevel(GeneralInfo& info);

    // Skill points and levels
    int getTotalSkillPoint(GeneralInfo& info);
    int getTotalUsedSkillPoint(GeneralInfo& info);
    int getTotalFreeSkillPoint(GeneralInfo& info);
    int getTotalAbilitySkillPoint(GeneralInfo& info, const std::string& treeId);
    /** How many the player owns of the item that the skill costs; -1 when the tree names none. */
    int getCanUseSkillPoint(const std::string& treeId, const std::string& skillId);
    void updateGeneralSkill(GeneralInfo& info, const std::string& treeId, const std::string& skillId,
                            int level);
    /** The lord's, or null. */
    GeneralSkillInfo* getGeneralSkillInfo(const std::string& treeId, const std::string& skillId);
    /** The level rises with the reply. */
    void levelUpSkill(GeneralSkillInfo* skill);
    /** Sends the tree as it stands; a refusal takes a level of the named skill back. */
    void saveSkill(const std::string& treeId, const std::string& skillId);
    void saveSkillFail(const std::string& treeId, const std::string& skillId);

    // Effects and cooldowns
    void resetGeneralSkillEffectValue();
    /** What the lord's skills add to an effect. */
    float getValueByEffect(int effect);
    void clearSkillCDs() { m_skillCDs.clear(); }
    /** Seconds since the cooldown of the protecting skill has ended. */
    double getProtectTime();

    // The statistics of a profile
    bool compareAttribute(int a, int b);
    void initSortAttribute();

    // What the player has tapped already, remembered on the device
    bool isSkillClick(const std::string& generalUid, const std::string& skillId);
    void saveSkillClick(const std::string& generalUid, const std::string& skillId);
    bool isAbilityLevelClick(const std::string& generalUid, int level);
    void saveAbilityLevelClick(const std::string& generalUid, int level);

    // Pictures and texts
    int getBustPlistIndex(const std::string& generalId);
    std::string getGeneralArmyIcon(const std::string& generalId);
    std::string getGeneralLevelStr(int level);
    std::string getBgBySkill(const std::string& /*skillId*/) { return "UI_Skill_icon01.png"; }

    std::map<int, std::string> m_generalPositions;               // uuids; empty for a free one
    std::map<std::string, CCSafeObject<SkillCDInfo>> m_skillCDs; // by skill
    std::map<int, AttributeInfo> m_lordDetails;                  // by id
    std::map<int, std::vector<int>> m_detailAreas;               // their ids, in the order shown

private:
    GeneralManager();
    void assignPositions();
    void addEffectsOf(const GeneralSkillInfo& skill);

    std::map<int, float> m_effectValues;
};
