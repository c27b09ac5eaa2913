/*
 * Builds the skills of a talent tree from their configuration rows and decides from the learned
 * levels of other skills whether one is open. Both checks read the same prerequisite list, but
 * `isLocked` looks at the skill's owner and its own tree, while `canConnect` looks through the
 * trees of the lord.
 */
#include "model/GeneralSkillInfo.h"

#include "Ext/CCCommonUtils.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "model/GeneralInfo.h"

#include <algorithm>

namespace
{
struct Prerequisite
{
    std::string skillId;
    int level;
};

// "a;2|b;3" gives skill a at level 2 and skill b at level 3. Entries without a level are dropped.
std::vector<Prerequisite> readPrerequisites(const std::string& list)
{
    std::vector<Prerequisite> prerequisites;
    for (const std::string& entry : CCCommonUtils::splitString(list, "|"))
    {
        const std::vector<std::string> parts = CCCommonUtils::splitString(entry, ";");
        if (parts.size() >= 2)
            prerequisites.push_back({parts[0], wholeOf(parts[1])});
    }
    return prerequisites;
}
} // namespace

GeneralSkillInfo* GeneralSkillInfo::create(const std::string& skillId, int level, const std::string& ownerUid,
                                           const std::string& treeId, const std::string& costItemId)
{
    auto* skill = new GeneralSkillInfo;
    skill->skillId = skillId;
    skill->level = level;
    skill->ownerUid = ownerUid;
    skill->treeId = treeId;
    skill->costItemId = costItemId;
    // Comes after the id is set, since `init` finds the row by it.
    skill->init();
    // The caller has to retain the skill to keep it beyond the current autorelease pool.
    skill->autorelease();
    return skill;
}

bool GeneralSkillInfo::init()
{
    const ValueDict* row = rowOf(skillId);
    maxLevel = row->getInt("max_lv");
    type = row->getInt("type");
    valueKind = row->getInt("type_value");
    return true;
}

bool GeneralSkillInfo::isLocked() const
{
    // Without an owner there are no levels to compare. A learned skill stays open whatever its
    // prerequisites say.
    if (ownerUid.empty())
        return true;
    if (level > 0)
        return false;
    GeneralInfo* owner = GeneralManager::findGeneral(ownerUid);
    if (!owner)
        return true;
    const std::string condition = CCCommonUtils::getPropById(skillId, "condition_skill");
    const auto isMet = [&](const Prerequisite& need)
    {
        const GeneralSkillInfo* skill = owner->getSkill(treeId, need.skillId);
        return skill && skill->level >= need.level;
    };
    // For "a;2|b;3", a at 1 and b at 3 unlock it. No condition means open; one without a readable
    // entry means locked.
    return !condition.empty() && std::ranges::none_of(readPrerequisites(condition), isMet);
}

bool GeneralSkillInfo::canConnect(const std::string& otherSkillId) const
{
    GeneralInfo* lord = GeneralManager::getLord();
    const GeneralSkillInfo* other = lord ? lord->findSkill(otherSkillId) : nullptr;
    if (!other)
        return true;
    return std::ranges::none_of(readPrerequisites(CCCommonUtils::getPropById(skillId, "condition_skill")),
                                [&](const Prerequisite& need)
                                { return need.skillId == otherSkillId && other->level < need.level; });
}
