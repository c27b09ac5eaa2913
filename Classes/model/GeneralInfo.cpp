/*
 * Fills a general from server data or from its configuration row, and answers questions about the
 * skills in its talent trees. Building one from server data first has GeneralManager add the trees
 * and then reads the learned levels into them; the lookups and point sums work on `trees`
 * directly. A later update overwrites plain numbers and leaves the trees alone. Cooldowns go to
 * the shared manager instead of the general.
 */
#include "model/GeneralInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/NumberLists.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "model/GeneralSkillInfo.h"
#include "model/GlobalData.h"

#include <algorithm>

static constexpr const char* treeIds[] = {"50000", "50001", "50002"};

GeneralInfo::GeneralInfo() = default;
GeneralInfo::GeneralInfo(const GeneralInfo& other) = default;
GeneralInfo& GeneralInfo::operator=(const GeneralInfo& other) = default;
GeneralInfo::~GeneralInfo() = default;

GeneralInfo::GeneralInfo(ValueDict* data)
{
    data->read("generalId", generalId);
    data->read("uuid", uuid);
    data->read("level", level);
    data->read("att", attack);
    data->read("defence", defence);
    data->read("exp", exp);
    data->read("maxExp", maxExp);
    data->read("status", status);
    data->read("maxForces", maxForces);
    data->read("pos", pos);
    data->read("hp", hp);
    data->read("num", num);
    data->read("rank", rank);
    // The trees come before the ability records, because a level is only written into a skill that
    // `trees` already holds.
    for (const char* treeId : treeIds)
        GeneralManager::getInstance()->addGeneralAbility(*this, treeId);
    for (const ValueDict* entry : data->records("ability"))
    {
        // A record with `ids` lists the trees on offer, separated by "|", and is not searched for
        // levels.
        if (entry->has("ids"))
        {
            offeredTrees = CCCommonUtils::splitString(entry->getText("ids"), "|");
            continue;
        }
        // Skill ids are the keys of the record, so the known skills drive the loop and a record of
        // an unknown tree is passed over.
        if (const auto tree = trees.find(entry->getText("id")); tree != trees.end())
            for (const auto& [skillId, skill] : tree->second)
                entry->read(skillId, skill->level);
    }
}

void GeneralInfo::setXMLGeneralInfo(const std::string& id)
{
    const ValueDict* row = rowOf(id);
    const float* growth = GlobalData::shared()->generalConfig.heroUpValues;
    generalId = id;
    color = row->getInt("color");
    level = 1;
    hp = row->getInt("captain");
    // Needs the level set above. With a growth of 0.5 and a base of 11, level 1 gives 1.5 * 11 =
    // 16.5, cut to 16.
    attack = static_cast<int>((level + growth[0]) * row->getDouble("attack"));
    defence = static_cast<int>((level + growth[1]) * row->getDouble("defense"));
    open = row->getInt("open");
    // Anything but exactly two numbers leaves the cost as it was.
    if (const std::vector<int> cost = numbersOf(row->getText("cost")); cost.size() == 2)
    {
        costKind = cost[0];
        costValue = cost[1];
    }
    ability = row->getText("ability");
    GeneralManager::getInstance()->addGeneralAbility(*this, ability);
    exp = 0;
    maxExp = 25;
    name = getName();
}

void GeneralInfo::updateGeneralData(ValueDict* data, bool /*unused*/)
{
    // The pairs hold references, so assigning to `field` below writes the member itself. A key
    // with empty text keeps the old value.
    const std::pair<const char*, int&> fields[] = {
        {"maxForces", maxForces}, {"level", level},   {"exp", exp}, {"maxExp", maxExp}, {"att", attack},
        {"defence", defence},     {"status", status}, {"hp", hp},   {"color", color},   {"rank", rank}};
    for (const auto& [key, field] : fields)
        if (!data->getText(key).empty())
            field = data->getInt(key);
}

void GeneralInfo::parseCDTime(ValueDict* data)
{
    auto* manager = GeneralManager::getInstance();
    // The table is shared, so each call replaces the cooldowns of the one before; for a repeated
    // skill id the last entry stays.
    manager->clearSkillCDs();
    for (ValueDict* entry : data->records("skill"))
    {
        SkillCDInfo* cooldown = SkillCDInfo::create();
        cooldown->parse(entry);
        manager->m_skillCDs[cooldown->skillId] = cooldown;
    }
}

GeneralSkillInfo* GeneralInfo::getSkill(const std::string& treeId, const std::string& skillId)
{
    const auto tree = trees.find(treeId);
    if (tree == trees.end())
        return nullptr;
    const auto skill = tree->second.find(skillId);
    return skill == tree->second.end() ? nullptr : skill->second.getObject();
}

GeneralSkillInfo* GeneralInfo::findSkill(const std::string& skillId)
{
    for (const char* treeId : treeIds)
        if (GeneralSkillInfo* skill = getSkill(treeId, skillId))
            return skill;
    return nullptr;
}

bool GeneralInfo::checkHaveStudy(const std::string& skillId)
{
    const GeneralSkillInfo* skill = findSkill(skillId);
    return skill && skill->level > 0;
}

std::string GeneralInfo::getAbilityBySkillId(const std::string& skillId)
{
    // Looks from the last tree to the first, the reverse of `findSkill`. The first tree is not
    // searched: it is also the answer for a skill that no tree has.
    for (const char* treeId : {treeIds[2], treeIds[1]})
        if (getSkill(treeId, skillId))
            return treeId;
    return treeIds[0];
}

int GeneralInfo::getUsePoint(const std::string& treeId)
{
    // Each level counts as one point; an unknown tree gives 0.
    int points = 0;
    if (const auto tree = trees.find(treeId); tree != trees.end())
        for (const auto& [id, skill] : tree->second)
            points += skill->level;
    return points;
}

std::string GeneralInfo::getName()
{
    return CCCommonUtils::getNameById(generalId);
}

std::string GeneralInfo::getDesc()
{
    return localText(CCCommonUtils::getPropById(generalId, "description"));
}

std::string GeneralInfo::getCostName(int kind)
{
    // The kinds follow the text ids in order: 0 gives 108639 and 5 gives 108644.
    return kind >= 0 && kind <= 5 ? localText(std::to_string(108639 + kind)) : "";
}

int GeneralInfo::getAbilityIndex(const std::string& treeId)
{
    // An empty id asks for the number of opened trees, which is one past the last index. An id
    // that is not opened gives 0, like the first tree.
    if (treeId.empty())
        return static_cast<int>(openedTrees.size());
    const auto found = std::ranges::find(openedTrees, treeId);
    return found == openedTrees.end() ? 0 : static_cast<int>(found - openedTrees.begin());
}
