#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

/** A skill of a talent tree. */
class GeneralSkillInfo : public RefObject
{
public:
    static constexpr int passive = 0; // the type that feeds effects; those above 9 are used by hand

    static GeneralSkillInfo* create(const std::string& skillId, int level, const std::string& ownerUid,
                                    const std::string& treeId, const std::string& costItemId);
    virtual bool init();
    int getTotalSkillPoint() const { return level; }
    int getUpgradeSkillPointNeed() const { return 1; }
    /** One of its prerequisites is enough to unlock it. */
    bool isLocked() const;
    /** False only while the other is a prerequisite that the lord has not learned far enough. */
    bool canConnect(const std::string& otherSkillId) const;

    std::string skillId;
    int level = 0; // 0 is not learned
    std::string ownerUid;
    std::string treeId;
    int position[2] = {0, 0};
    int maxLevel = 0;
    int type = 0;
    int valueKind = 0; // 0: its values are hundredths of a percent
    std::string costItemId;
    std::vector<std::string> links; // the skills below this one
};
