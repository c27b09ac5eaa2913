#pragma once

#include "Ext/CCSafeObject.h"
#include "model/SkillCDInfo.h"

#include <map>
#include <string>

class GeneralInfo;
class GeneralSkillInfo;
class ValueDict;

/** The generals and the lord's skills. */
class GeneralManager : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* generalNumChange = "generalNumChange";
    static constexpr const char* generalAbilityChoose = "generalAbilityChoose";
    static constexpr const char* generalSkillUpdate = "generalSkillUpdate";

    static GeneralManager* getInstance();
    void addGeneral(ValueDict* data);
    void addGeneral(GeneralInfo& info);
    int getTotalOpenGeneralPosition();
    int getGeneralAbilityNum();
    int getTotalOpenedAbility(GeneralInfo& info);
    /** -1 when no more will open. */
    int getNextAbilityOpenLevel(GeneralInfo& info);
    /** -1 when there are none. */
    int getCanUseSkillPoint(const std::string& treeId, const std::string& skillId);
    /** The lord's, or null. */
    GeneralSkillInfo* getGeneralSkillInfo(const std::string& treeId, const std::string& skillId);
    void resetGeneralSkillEffectValue();
    /** What the lord's skills add to an effect. */
    float getValueByEffect(int effect);

    void clearSkillCDs() { m_skillCDs.clear(); }

    std::map<int, std::string> m_generalPositions;               // uuids; empty for a free one
    std::map<std::string, CCSafeObject<SkillCDInfo>> m_skillCDs; // by skill
};
