/*
 * Prepares quests for the next levels of buildings and research, keeps them beside the added
 * quests, and sorts all of them into groups for display. An id is a type plus a level, with the
 * level in the last two digits. resetBuildQuest and resetResearchQuest fill their maps anew
 * through prepareLevels, while addQuest fills m_addedQuests; look-ups by id go through the three
 * maps in a fixed order. For display, getShowQuest builds the groups, and generateRecommedQuest
 * then works on the same groups, so it has to come second.
 */
#include "controller/QuestController.h"

#include "Ext/CCCommonUtils.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"

#include <algorithm>

namespace
{
constexpr int levelsAhead = 5;
constexpr int longestList = 5;
// Holds as long as a definition's own recommend stays below this number. Levels have two digits at
// most, so the product fits an int.
constexpr int weightOfALevel = 1000000; // so that each level comes after all quests of the one below
constexpr int neverAdded = 9;           // a quest type

/** The keys of the lists that are shown. */
enum Group
{
    recommendedGroup = 0,
    completeGroup = 1,
    buildingGroup = 3,
    researchGroup = 6,
    // No group but the place of a number, so no group may be numbered 100.
    highestGroupKey = 100
};

/** A definition names two texts: one for the first level, and one that tells any higher level. */
std::string textForLevel(const ValueDict* definition, const char* key, int level)
{
    // With "501|502" level 1 gives text 501, and level 4 gives text 502 with "4" put in. A missing
    // part gives an empty text.
    const std::vector<std::string> ids = CCCommonUtils::splitString(definition->getText(key), "|");
    if (level == 1)
        return ids.empty() ? "" : localText(ids[0]);
    return ids.size() < 2 ? "" : localText(ids[1], {std::to_string(level)});
}

ValueArray* listOf(ValueDict* groups, int group)
{
    // Makes the list at its first use; later calls return the same one, so what is inserted shows
    // up in the groups. Not to be asked for highestGroupKey, which holds a text.
    if (!groups->get(group))
        groups->set(group, ValueArray::create());
    return static_cast<ValueArray*>(groups->get(group));
}
} // namespace

// Making them

QuestInfo* QuestController::getQuestBuilding(int id, int state)
{
    // Definitions are filed with the level digits at zero: id 400005 is looked up as 400000, and
    // its level is 5.
    const auto found = m_buildingQuestDefs.find(id / 100 * 100);
    if (found == m_buildingQuestDefs.end())
        return nullptr;
    const ValueDict* definition = found->second;
    const int level = id % 100;
    QuestInfo* quest = QuestInfo::create();
    quest->id = std::to_string(id);
    quest->state = state;
    // With a recommend of 20, level 1 weighs 20 and level 3 weighs 2000020.
    quest->recommend = definition->getInt("recommend") + (level - 1) * weightOfALevel;
    quest->type = definition->getInt("type2");
    quest->name = textForLevel(definition, "name", level);
    quest->target = textForLevel(definition, "target", level);
    quest->description = textForLevel(definition, "description", level);
    return quest;
}

void QuestController::addQuestToBuildingList(int type, int level, ValueArray* list)
{
    // A type without a definition leaves the list as it is.
    if (QuestInfo* quest = getQuestBuilding(type + level, QuestInfo::inProgress))
        list->add(quest);
}

void QuestController::prepareLevels(int type, int level, int highest, Quests& into)
{
    ValueArray* list = ValueArray::create();
    // At level 7 of at most 10 this prepares 8, 9 and 10; at the highest level it prepares none.
    for (int next = level + 1; next <= std::min(level + levelsAhead, highest); ++next)
        addQuestToBuildingList(type, next, list);
    for (RefObject* entry : *list)
    {
        auto* quest = static_cast<QuestInfo*>(entry);
        into[quest->id] = quest;
    }
}

void QuestController::resetBuildQuest(bool notify)
{
    m_buildingQuests.clear();
    FunBuildController* buildings = FunBuildController::getInstance();
    for (const ValueDict* row : rowsOf("building"))
    {
        const int type = row->getInt("id");
        const FunBuildInfo* best = buildings->getFunbuildById_2(buildings->getMaxLvBuildByType(type));
        // A type that the player has not built counts as level 0, so its first five levels are
        // prepared.
        prepareLevels(type, best ? best->level : 0, GlobalData::shared()->maxBuildingLevel, m_buildingQuests);
    }
    if (notify)
        postQuestStateChangeNotification();
}

void QuestController::resetResearchQuest()
{
    m_researchQuests.clear();
    // The science's id stands where a building's type would, so sciences without an entry in
    // m_buildingQuestDefs get no quests.
    for (const auto& [id, science] : GlobalData::shared()->scienceInfo.itemMap)
        prepareLevels(id, science.level, science.maxLevel, m_researchQuests);
}

void QuestController::addQuest(const std::string& id, int state, int type)
{
    if (type == neverAdded)
        return;
    if (type == QuestInfo::building)
    {
        // Building quests take their texts from the definition, not from a row of their own;
        // without a definition nothing is added.
        if (QuestInfo* quest = getQuestBuilding(wholeOf(id), state))
            m_addedQuests[id] = quest;
        return;
    }
    const ValueDict* row = rowOf(id);
    QuestInfo* quest = QuestInfo::create();
    quest->id = id;
    quest->state = state;
    quest->type = type;
    quest->recommend = row->getInt("recommend");
    quest->name = CCCommonUtils::getNameById(id);
    quest->target = localText(row->getText("target"));
    quest->description = localText(row->getText("description"));
    m_addedQuests[id] = quest;
}

// Changing them

QuestInfo* QuestController::getQuestFormMapById(const std::string& id)
{
    // Added quests come first: an id that is also prepared is answered with its added record and
    // that record's state.
    for (const Quests* quests : {&m_addedQuests, &m_buildingQuests, &m_researchQuests})
    {
        if (QuestInfo* quest = find(*quests, id))
            return quest;
    }
    return nullptr;
}

void QuestController::removeQuest(const std::string& id, bool notify)
{
    const KeepAlive removed(getQuestFormMapById(id)); // the id may be its own
    // The same id may be in more than one map, so all three are cleared of it.
    const size_t count = m_addedQuests.erase(id) + m_buildingQuests.erase(id) + m_researchQuests.erase(id);
    if (count > 0 && notify)
        postQuestNumChangeNotification();
}

void QuestController::updateQuestState(const std::string& id, int state, bool notify)
{
    // Held by an owning pointer, because resetBuildQuest clears the map that may be the record's
    // only owner.
    const CCSafeObject<QuestInfo> quest = getQuestFormMapById(id);
    if (!quest)
        return;
    // The old state is kept for the comparison at the end, which decides about the notice.
    const int before = std::exchange(quest->state, state);
    if (quest->type == QuestInfo::building)
    {
        resetBuildQuest(true);
        // A level that is reached is not prepared again.
        QuestInfo* fresh = getQuestFormMapById(id);
        m_addedQuests[id] = fresh ? fresh : quest.getObject();
        // A freshly prepared record starts as in progress, so it needs the new state as well.
        m_addedQuests[id]->state = state;
        // From now on the quest lives among the added ones; left here too, it would be shown in
        // two groups.
        m_buildingQuests.erase(id);
    }
    if (notify && state != before)
        postQuestStateChangeNotification();
}

void QuestController::setQuestReward(const std::string& id, ValueArray* rewards)
{
    QuestInfo* quest = getQuestFormMapById(id);
    if (!quest)
        return;
    // A new list replaces the old rewards. Entries with a value of 0 are left out. If no quest has
    // this id, the method has returned before and the caller's list keeps its content.
    quest->reward = ValueArray::create();
    for (ValueDict* entry : recordsOf(rewards))
    {
        if (entry->getInt("value") != 0)
            quest->addReward(entry);
    }
    if (rewards)
        rewards->clear();
}

// Showing them

void QuestController::insertToArr(ValueArray* list, const std::string& id, bool unlimited)
{
    const auto weightOf = [this](const std::string& questId)
    {
        const QuestInfo* quest = getQuestFormMapById(questId);
        return quest ? quest->recommend : 0;
    };
    const int weight = weightOf(id);
    int place = 0;
    // Goes past equal weights too, so that quests of the same weight keep the order in which they
    // came: 20 put into 10, 20, 30 lands at place 2.
    while (place < list->count() && weightOf(list->getText(place)) <= weight)
        ++place;
    list->insert(place, BoxedText::create(id));
    // Cut after inserting, so the heaviest of six goes, which may be the new one.
    if (!unlimited && list->count() > longestList)
        list->removeLast();
}

ValueDict* QuestController::getShowQuest()
{
    ValueDict* groups = ValueDict::create();
    ValueArray* buildings = listOf(groups, buildingGroup);
    for (const auto& [id, quest] : m_buildingQuests)
        insertToArr(buildings, id, false);
    ValueArray* researches = listOf(groups, researchGroup);
    for (const auto& [id, quest] : m_researchQuests)
        insertToArr(researches, id, false);

    int highest = 0;
    for (const auto& [id, quest] : m_addedQuests)
    {
        // A complete quest moves to the complete group whatever its row says, and that group has
        // no limit of length. The others go by order1, and share the limit of five with prepared
        // quests if the number is the same.
        const int group = quest->state == QuestInfo::complete ? completeGroup : rowOf(id)->getInt("order1");
        // Counts the added quests only; without any it stays 0, although the building and research
        // groups exist.
        highest = std::max(highest, group);
        insertToArr(listOf(groups, group), id, group == completeGroup);
    }
    groups->set(highestGroupKey, BoxedText::create(std::to_string(highest)));
    return groups;
}

void QuestController::generateRecommedQuest(ValueDict* groups)
{
    const QuestInfo* quest = getRecommendQuest(true);
    if (!quest)
        return;
    ValueArray* recommended = ValueArray::create();
    recommended->add(quest->id);
    groups->set(recommendedGroup, recommended);

    // Null when no added quest is complete, since getShowQuest makes this group only at need.
    auto* complete = dynamic_cast<ValueArray*>(groups->get(completeGroup));
    if (quest->state != QuestInfo::complete || !complete)
        return;
    for (int i = 0; i < complete->count(); ++i)
    {
        // Shown as the recommended quest, it must not appear a second time among the complete
        // ones.
        if (complete->getText(i) == quest->id)
        {
            complete->removeAt(i);
            break;
        }
    }
}

std::string QuestController::getQuestIcon(QuestInfo* quest)
{
    // Two look-ups: para1 of the quest names another record, and that record's ico is the picture.
    if (quest->type == QuestInfo::sideList)
        return CCCommonUtils::getPropById(CCCommonUtils::getPropById(quest->id, "para1"), "ico") + ".png";
    const auto definition = m_buildingQuestDefs.find(wholeOf(quest->id) / 100 * 100);
    if (quest->type != QuestInfo::building || definition == m_buildingQuestDefs.end())
        return "temp_icon.png";
    // A pic of "house" and style 2 give "house_2.png".
    return CCCommonUtils::getPropById(definition->second->getText("para1"), "pic") + "_" +
           std::to_string(GlobalData::shared()->buildingPicStyle) + ".png";
}
