#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

/** A skill of a talent tree. */
class GeneralSkillInfo : public RefObject
{
public:
    static GeneralSkillInfo* create(const std::string& skillId, int level, const std::string& ownerUid,
                                    const std::string& treeId, const std::string& costItemId);
    virtual bool init();

    std::string skillId;
    int level = 0; // 0 is not learned
    std::string ownerUid;
    std::string treeId;
    int position[2] = {0, 0};
    int maxLevel = 0;
    int type = 0;
    int valueKind = 0;
    std::string costItemId;
    std::vector<std::string> links; // the skills below this one
};
