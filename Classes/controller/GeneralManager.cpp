/*
 * Keeps the player's generals, their talent trees and the effects that learnt skills add. The
 * generals live in the shared GlobalData map, while this singleton holds what is derived from it:
 * position slots, effect sums and the sorted statistics. Trees and skills are built from table
 * rows whose cells are parallel lists split at "|". Changes are made in memory, announced by
 * notices and, where the server must know, sent as commands. Effect sums are a cache, so
 * resetGeneralSkillEffectValue has to run after skill levels change and before getValueByEffect is
 * asked.
 */
#include "controller/GeneralManager.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/command/LordCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/files/UserDefaults.h"
#include "model/GeneralInfo.h"
#include "model/GeneralSkillInfo.h"
#include "model/GlobalData.h"
#include "model/ToolInfo.h"

#include <algorithm>
#include <climits>

static OnlyOne<GeneralManager> instance;

static std::map<std::string, GeneralInfo>& generals()
{
    return GlobalData::shared()->generalMap;
}

// Cells that belong together, such as "skill" and "itemid", are matched by index, so an entry's
// place in the list matters.
static std::vector<std::string> listOf(const std::string& id, const char* key)
{
    return CCCommonUtils::splitString(CCCommonUtils::getPropById(id, key), "|");
}

// Files each row by id and its id by area. The sort comes last because it reads the details of ids
// gathered in the loop.
GeneralManager::GeneralManager()
{
    for (ValueDict* row : rowsOf("lordDetails"))
    {
        const AttributeInfo detail(row);
        m_lordDetails[detail.id] = detail;
        m_detailAreas[detail.area].push_back(detail.id);
    }
    initSortAttribute();
}

GeneralManager* GeneralManager::getInstance()
{
    return instance.get([] { return new GeneralManager; });
}

void GeneralManager::purgeData()
{
    instance.end();
}

// Generals

GeneralInfo* GeneralManager::getLord()
{
    // The map is ordered by uuid, so the lord is the entry with the smallest one. The pointer
    // leads into the map and is invalid once that entry is erased.
    return generals().empty() ? nullptr : &generals().begin()->second;
}

GeneralInfo* GeneralManager::findGeneral(const std::string& uuid)
{
    const auto found = generals().find(uuid);
    return found == generals().end() ? nullptr : &found->second;
}

void GeneralManager::addGeneral(ValueDict* data)
{
    GeneralInfo info(data);
    addGeneral(info);
}

// Stores a copy, so later changes to the caller's object don't reach the map; a general with the
// same uuid is overwritten. The slots are renumbered only if the newcomer holds a position.
void GeneralManager::addGeneral(GeneralInfo& info)
{
    generals()[info.uuid] = info;
    // Serves as a mark rather than a tally: isAlreadyGetGeneral asks only whether the key exists,
    // and removeGeneralByUid leaves it, so a dismissed general still counts as once owned.
    GlobalData::shared()->generalCountById[info.generalId] = 1;
    post(generalNumChange);
    if (info.status == GeneralInfo::inPosition)
        assignPositions();
}

// Numbers the placed generals from 1 in uuid order and fills the rest up to 3 with empty strings.
// With two placed, slots 1 and 2 hold their uuids and slot 3 is "".
void GeneralManager::assignPositions()
{
    constexpr int positions = 3;
    m_generalPositions.clear();
    int next = 1;
    for (const auto& [uuid, general] : generals())
        if (general.status == GeneralInfo::inPosition)
            m_generalPositions[next++] = uuid;
    for (; next <= positions; ++next)
        m_generalPositions[next] = "";
}

// The command goes out even for a uuid that isn't held here. The local entry is dropped without
// waiting for the reply, and the notice is posted only if something was erased.
void GeneralManager::removeGeneralByUid(const std::string& uuid)
{
    (new GeneralFireCommand(uuid))->sendAndRelease();
    if (const auto found = generals().find(uuid); found != generals().end())
    {
        generals().erase(found);
        post(generalNumChange);
    }
}

bool GeneralManager::isAlreadyGetGeneral(const std::string& generalId)
{
    return GlobalData::shared()->generalCountById.contains(generalId);
}

int GeneralManager::getGeneralNumById(const std::string& generalId)
{
    return static_cast<int>(
        std::ranges::count_if(generals(), [&](const auto& entry)
                              { return entry.second.generalId == generalId && entry.second.pos == 0; }));
}

bool GeneralManager::isGeneralFull()
{
    return std::ssize(generals()) >= getTotalOpenGeneralPosition();
}

// Adds the configured slots, the bought ones and the third value of the highest market: 2 + 1 + 3
// gives 6. Without a market the last part is 0.
int GeneralManager::getTotalOpenGeneralPosition()
{
    auto* city = FunBuildController::getInstance();
    const FunBuildInfo* building =
        city->getFunbuildById_2(city->getMaxLvBuildByType(FunBuildController::market));
    const GlobalData* global = GlobalData::shared();
    // The market's first two values are its load and its tax.
    return global->generalConfig.generalPositions + global->buyGeneralTimes +
           (building ? building->para3 : 0);
}

// Trees

void GeneralManager::addGeneralAbility(GeneralInfo& info, const std::string& treeId)
{
    if (treeId.empty())
        return;
    // A tree whose row lists no skills is not opened at all, and no notice is posted.
    const std::vector<std::string> skills = listOf(treeId, "skill");
    if (skills.empty())
        return;
    const std::vector<std::string> items = listOf(treeId, "itemid");
    // A skill without links has an empty entry, which must keep its place.
    const ValueArray* relations = CCCommonUtils::split(CCCommonUtils::getPropById(treeId, "relation"), "|");
    auto relation = relations->begin();
    for (size_t i = 0; i < skills.size(); ++i)
    {
        // Skills start at level 0. When the item list is shorter than the skill list, the
        // remaining skills get "0000" as their item.
        GeneralSkillInfo* skill =
            GeneralSkillInfo::create(skills[i], 0, info.uuid, treeId, i < items.size() ? items[i] : "0000");
        // The iterator advances once per skill to stay in step with the index, and stops at the
        // end when there are fewer relations than skills.
        if (relation != relations->end())
            CCCommonUtils::splitString((*relation++)->asScalar()->toText(), ";", skill->links);
        info.trees[treeId][skills[i]] = skill;
    }
    info.openedTrees.push_back(treeId);
    post("generalAbilityChoose");
}

void GeneralManager::removeGeneralAbility(GeneralInfo& info, const std::string& treeId)
{
    const std::string id = treeId; // the caller's may be one of those that go
    info.trees.erase(id);
    std::erase(info.openedTrees, id);
}

void GeneralManager::resetGeneralAbility(GeneralInfo& info, const std::string& ids)
{
    info.offeredTrees = CCCommonUtils::splitString(ids, "|");
}

static int getMostTrees(int color)
{
    const auto& most = GlobalData::shared()->generalConfig.abilityCapById;
    const auto found = most.find(color);
    return found == most.end() ? 0 : found->second;
}

int GeneralManager::getGeneralAbilityNum()
{
    return getMostTrees(0);
}

// Takes the largest count among the levels reached, then caps it by the general's color. With 1
// tree at level 1 and 3 at level 10, a level 12 general whose color allows 2 gets 2.
int GeneralManager::getTotalOpenedAbility(GeneralInfo& info)
{
    int reached = 0;
    for (const auto& [level, count] : GlobalData::shared()->generalConfig.abilityOpenByLevel)
        if (level <= info.level)
            reached = std::max(reached, count);
    return std::min(reached, getMostTrees(info.color));
}

// Two different ends: -1 when the color's cap is reached, INT_MAX when the cap leaves room but the
// table has no higher level.
int GeneralManager::getNextAbilityOpenLevel(GeneralInfo& info)
{
    if (getTotalOpenedAbility(info) >= getMostTrees(info.color))
        return -1;
    const auto& levels = GlobalData::shared()->generalConfig.abilityOpenByLevel;
    const auto next = levels.upper_bound(info.level);
    return next == levels.end() ? INT_MAX : next->first;
}

// Skill points and levels

int GeneralManager::getTotalSkillPoint(GeneralInfo& /*info*/)
{
    // The row's id is the base plus the reward level, so level 5 reads row 100105. The general
    // passed in has no influence.
    return rowOf(100100 + GlobalData::shared()->levelUpRewardLevel)->getInt("endowment");
}

int GeneralManager::getTotalUsedSkillPoint(GeneralInfo& info)
{
    int points = 0;
    for (const auto& [treeId, skills] : info.trees)
        points += info.getUsePoint(treeId);
    return points;
}

int GeneralManager::getTotalFreeSkillPoint(GeneralInfo& info)
{
    return getTotalSkillPoint(info) - getTotalUsedSkillPoint(info);
}

int GeneralManager::getTotalAbilitySkillPoint(GeneralInfo& info, const std::string& treeId)
{
    return info.getUsePoint(treeId);
}

int GeneralManager::getCanUseSkillPoint(const std::string& treeId, const std::string& skillId)
{
    const std::vector<std::string> items = listOf(treeId, "itemid");
    const std::vector<std::string> skills = listOf(treeId, "skill");
    // The skill's place in its list picks the item at the same place. An unknown skill yields the
    // list's length, which is -1 for the caller unless there are more items than skills.
    const auto index = std::ranges::find(skills, skillId) - skills.begin();
    if (index >= std::ssize(items))
        return -1;
    return toolOf(wholeOf(items[index])).getCNT();
}

void GeneralManager::updateGeneralSkill(GeneralInfo& info, const std::string& treeId,
                                        const std::string& skillId, int level)
{
    if (GeneralSkillInfo* skill = info.getSkill(treeId, skillId))
    {
        skill->level = level;
        post(generalSkillUpdate);
    }
}

/** Null when there is no lord, or he lacks the tree. */
static GeneralInfo* getLordWith(const std::string& treeId)
{
    GeneralInfo* lord = GeneralManager::getLord();
    return lord && lord->trees.contains(treeId) ? lord : nullptr;
}

GeneralSkillInfo* GeneralManager::getGeneralSkillInfo(const std::string& treeId, const std::string& skillId)
{
    GeneralInfo* lord = getLord();
    return lord ? lord->getSkill(treeId, skillId) : nullptr;
}

void GeneralManager::levelUpSkill(GeneralSkillInfo* skill)
{
    // The null test on the skill must precede the reading of its tree id. Nothing is sent if the
    // lord lacks that tree.
    if (const GeneralInfo* lord = skill ? getLordWith(skill->treeId) : nullptr)
        (new SkillLevelUpCmd(lord->uuid, skill))->sendAndRelease();
}

// Sends only levels other than 0. Effects are recomputed before the command leaves, so they
// already count the new levels while the reply is pending; saveSkillFail undoes one level and
// recomputes.
void GeneralManager::saveSkill(const std::string& treeId, const std::string& skillId)
{
    const GeneralInfo* lord = getLordWith(treeId);
    if (!lord)
        return;
    ValueDict* levels = ValueDict::create();
    for (const auto& [id, skill] : lord->trees.at(treeId))
        if (skill->level != 0)
            levels->set(id, skill->level);
    resetGeneralSkillEffectValue();
    (new GeneralSkillSaveCommand(lord->uuid, treeId, levels, true, skillId))->sendAndRelease();
}

void GeneralManager::saveSkillFail(const std::string& treeId, const std::string& skillId)
{
    GeneralInfo* lord = getLordWith(treeId);
    if (!lord)
        return;
    if (GeneralSkillInfo* skill = lord->getSkill(treeId, skillId))
        --skill->level;
    resetGeneralSkillEffectValue();
}

// Effects and cooldowns

void GeneralManager::resetGeneralSkillEffectValue()
{
    // The sums are rebuilt from nothing, because addEffectsOf only adds and a second pass would
    // count skills twice.
    m_effectValues.clear();
    for (const auto& [uuid, general] : generals())
        for (const auto& [treeId, skills] : general.trees)
            for (const auto& [id, skill] : skills)
                if (skill->level > 0 && skill->type == GeneralSkillInfo::passive)
                    addEffectsOf(*skill);
}

void GeneralManager::addEffectsOf(const GeneralSkillInfo& skill)
{
    const std::vector<std::string> effects = listOf(skill.skillId, "para1");
    const std::vector<std::string> bases = listOf(skill.skillId, "base");
    const std::vector<std::string> steps = listOf(skill.skillId, "add");
    // The three lists are read by one index, so a skill whose lists differ in length contributes
    // nothing.
    if (bases.size() != effects.size() || steps.size() != effects.size())
        return;
    for (size_t i = 0; i < effects.size(); ++i)
    {
        const auto base = static_cast<float>(wholeOf(bases[i]));
        const auto step = static_cast<float>(wholeOf(steps[i]));
        // Level 1 gives the base, each further level one step. Base 5, step 2 and level 3 make 2 *
        // 2 + 5 = 9, which kind 0 stores as 0.09. Skills with the same effect add up.
        const float value = static_cast<float>(skill.level - 1) * step + base;
        m_effectValues[wholeOf(effects[i])] += skill.valueKind == 0 ? value / 100 : value;
    }
}

float GeneralManager::getValueByEffect(int effect)
{
    const auto found = m_effectValues.find(effect);
    return found == m_effectValues.end() ? 0 : found->second;
}

double GeneralManager::getProtectTime()
{
    const auto cooldown = m_skillCDs.find("612000");
    if (cooldown == m_skillCDs.end())
        return 0;
    // A cooldown still running would give a negative span and is held at 0. One that ended at 1000
    // gives 30 at 1030.
    return std::max(worldTime() - cooldown->second->endTime, 0.0);
}

// The statistics of a profile

bool GeneralManager::compareAttribute(int a, int b)
{
    return m_lordDetails[a].type < m_lordDetails[b].type;
}

void GeneralManager::initSortAttribute()
{
    // Areas are expected to be numbered from 1 without gaps, as the loop ends at the first missing
    // number. The stable sort keeps rows of equal type in table order.
    for (int area = 1; m_detailAreas.contains(area); ++area)
        std::ranges::stable_sort(m_detailAreas[area],
                                 [this](int a, int b) { return compareAttribute(a, b); });
}

// What the player has tapped already

static void remember(const std::string& key, int value)
{
    UserDefaults::shared()->setInt(key, value);
    UserDefaults::shared()->flush();
}

bool GeneralManager::isSkillClick(const std::string& generalUid, const std::string& skillId)
{
    return UserDefaults::shared()->getInt(generalUid + "_" + skillId) == 1;
}

void GeneralManager::saveSkillClick(const std::string& generalUid, const std::string& skillId)
{
    remember(generalUid + "_" + skillId, 1);
}

bool GeneralManager::isAbilityLevelClick(const std::string& generalUid, int level)
{
    // One number per general holds the highest level tapped, so a saved 10 also answers for 5.
    // saveAbilityLevelClick therefore never lowers it.
    return UserDefaults::shared()->getInt(generalUid + "_clickLevel") >= level;
}

void GeneralManager::saveAbilityLevelClick(const std::string& generalUid, int level)
{
    if (!isAbilityLevelClick(generalUid, level))
        remember(generalUid + "_clickLevel", level);
}

// Pictures and texts

int GeneralManager::getBustPlistIndex(const std::string& generalId)
{
    // The last three characters of the icon are its number, counted from 1, with four busts to a
    // sheet: 4 is on sheet 1, 5 on sheet 2. A shorter name is read whole.
    constexpr int bustsPerSheet = 4;
    const std::string icon = CCCommonUtils::getPropById(generalId, "icon");
    const int number = wholeOf(icon.c_str() + (icon.size() > 3 ? icon.size() - 3 : 0));
    return (number - 1) / bustsPerSheet + 1;
}

std::string GeneralManager::getGeneralArmyIcon(const std::string& generalId)
{
    // Two lookups: the general's "arms" is the id of another row, whose "arm" completes the
    // picture's name.
    return "arm" + CCCommonUtils::getPropById(CCCommonUtils::getPropById(generalId, "arms"), "arm") +
           "_icon.png";
}

std::string GeneralManager::getGeneralLevelStr(int level)
{
    // From the highest level on, a localized text replaces the number.
    return level < GlobalData::shared()->maxPlayerLevel ? std::to_string(level) : localText("102183");
}
