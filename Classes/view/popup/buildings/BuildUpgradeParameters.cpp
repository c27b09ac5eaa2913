/*
 * Fills the part of the upgrade panel that tells what the next level brings. updateParasInfo()
 * sets figures of now and next side by side, from the building's parameters or, for some types,
 * from the "information" text of its table row. onShowNextUnlockItem() then looks for things that
 * a coming level unlocks and, if it finds an entry, showUnlocks() puts a strip of icons in place
 * of the figures. It has to run second, because updateParasInfo() hides the label that the unlocks
 * use.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/Sprite.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/buildings/UnlockItemInfoView.h"

#include <algorithm>

// What the next level brings: better figures, or something new.

namespace
{
using enum FunBuildController::Type;

using enum RewardController::RewardType;

struct Figure
{
    int number = 0; // among the building's parameters, from 1; 0 for none
    const char* name = "";
    const char* unit = "";
};

struct Figures
{
    int type;
    size_t count; // so many parameters must be known, now and next
    Figure rows[3];
};

// A type with plain figures needs only a line here. Rows left out have number 0 and are skipped,
// and count must reach the highest number used, since it guards the access to the next level's
// list.
const Figures figuresOfTypes[] = {
    {quarry, 2, {{1, "102122"}, {2, "102123"}}},
    {lumberMill, 2, {{1, "102122"}, {2, "102123"}}},
    {ironMine, 2, {{1, "102122"}, {2, "102123"}}},
    {farm, 2, {{1, "102122"}, {2, "102123"}}},
    {militaryTent, 2, {{1, "102213"}, {2, "102264", "%"}}},
    {hospital, 1, {{1, "102186"}}},
    {wall, 2, {{1, "102185"}, {2, "102206"}}},
    {drillGround, 1, {{1, "102228"}}},
    {hallOfWar, 1, {{1, "102311"}}},
    {embassy, 3, {{1, "102218"}, {2, "102221"}, {3, "102258"}}},
    {market, 2, {{1, "102219"}, {2, "102220"}}},
    {forge, 2, {{1, "102362", "%"}, {2, "102363", "%"}}},
};

/** Level by level, from 0. */
std::vector<std::string> levelsOf(const FunBuildInfo& building)
{
    return CCCommonUtils::splitString(rowOf(building.type)->getText("information"), "|");
}

/** The value in "text,value", or "". */
std::string valueOf(const std::string& part)
{
    const std::vector<std::string> fields = CCCommonUtils::splitString(part, ",");
    return fields.size() > 1 ? fields[1] : "";
}
} // namespace

// Starts from hidden rows, so each branch shows only what it fills. Main city and watch tower have
// no figures and just move labels and the arrow.
void BuildUpgradeView::updateParasInfo()
{
    for (Parameter& row : m_parameters)
        row.node->setVisible(false);
    m_curLevel->setVisible(false);
    m_nextBuildInfoLabel->setVisible(false);

    const FunBuildInfo building = findBuilding();
    switch (building.type)
    {
    case mainCity:
        m_lvLabel->setPositionY(55);
        m_nextLabel->setPositionY(55);
        m_nextParamArrow->setPositionY(-123);
        return;
    case watchTower:
        m_nextBuildInfoLabel->setVisible(true);
        m_nextBuildInfoLabel->setString(localText("102090"));
        m_nextParamArrow->setPositionY(-70);
        return;
    case wishingWell:
        return showWishes(building);
    case turret:
        return showDefence(building);
    default:
        break;
    }

    // The two sources count differently: paras is keyed from 1 and this list from 0. Parameter 3
    // is therefore paras[3] now and next[2] after the upgrade.
    const std::vector<std::string> next = CCCommonUtils::splitString(building.nextLevelParas, ",");
    const auto nowOf = [&](int number)
    {
        const auto found = building.paras.find(number);
        return found == building.paras.end() ? std::string() : found->second;
    };
    const auto isKnown = [&](size_t count) { return building.paras.size() >= count && next.size() >= count; };
    // The depot's parameters stand in another order than the rows: the second row shows food,
    // which is parameter 4, so it pairs nowOf(4) with next[3].
    if (building.type == depot && isKnown(4))
    {
        showResource(0, wood, nowOf(1), next[0]);
        showResource(1, food, nowOf(4), next[3]);
        showResource(2, iron, nowOf(3), next[2]);
        showResource(3, stone, nowOf(2), next[1]);
        m_nextMsgLabel->setString("");
        return;
    }
    // An unlisted type, or one with too few parameters, leaves the rows hidden and the message
    // label as it was.
    const auto* figures = std::ranges::find(figuresOfTypes, building.type, &Figures::type);
    if (figures == std::end(figuresOfTypes) || !isKnown(figures->count))
        return;
    // The row advances only for figures that exist, so the shown ones stand together from the top.
    for (int row = 0; const auto& [number, name, unit] : figures->rows)
        if (number > 0)
            showParameter(row++, localText(name, {""}), nowOf(number) + unit, next[number - 1] + unit);
    m_nextMsgLabel->setString("");
}

// The row must be 0 to 3, as there are four sets of labels. The name is written twice because each
// row has two name labels.
void BuildUpgradeView::showParameter(int row, const std::string& name, const std::string& now,
                                     const std::string& next)
{
    Parameter& parameter = m_parameters[row];
    parameter.node->setVisible(true);
    parameter.name->setString(name);
    parameter.name2->setString(name);
    parameter.now->setString(now);
    parameter.next->setString(next);
}

/** Iron and stone come into the game with the main city's level. */
void BuildUpgradeView::showResource(int row, int type, const std::string& now, const std::string& next)
{
    // A resource that is not open yet leaves its row hidden as updateParasInfo() made it. The rows
    // below do not move up.
    auto* city = FunBuildController::getInstance();
    const int level = city->getMainCityLv();
    if ((type == iron && level < city->m_ironOpenLv) || (type == stone && level < city->m_stoneOpenLv))
        return;
    showParameter(row, CCCommonUtils::getResourceNameByType(type), now, next);
}

void BuildUpgradeView::showWishes(const FunBuildInfo& building)
{
    const std::vector<std::string> levels = levelsOf(building);
    const auto level = static_cast<size_t>(building.level);
    // At the last level of the table there is nothing to compare with, so the arrow goes and the
    // message label keeps its text.
    if (level + 1 >= levels.size())
        return m_nextParamArrow->setVisible(false);
    const std::vector<std::string> now = CCCommonUtils::splitString(levels[level], ";");
    const std::vector<std::string> next = CCCommonUtils::splitString(levels[level + 1], ";");
    constexpr int types[] = {wood, food, iron, stone};
    // Piece 0 of a level is passed over, and piece i belongs to types[i - 1]. From "0;1,50;2,80"
    // the first row takes wood with 50 and the second food with 80. The shorter of the two levels
    // ends the loop.
    for (size_t i = 1; i <= std::size(types) && i < std::min(now.size(), next.size()); ++i)
    {
        const std::string value = valueOf(now[i]);
        const std::string nextValue = valueOf(next[i]);
        if (!value.empty() && !nextValue.empty())
            showResource(static_cast<int>(i) - 1, types[i - 1], value, nextValue);
    }
    m_nextMsgLabel->setString("");
}

void BuildUpgradeView::showDefence(const FunBuildInfo& building)
{
    const std::vector<std::string> levels = levelsOf(building);
    const auto level = static_cast<size_t>(building.level);
    std::vector<std::string> now;
    std::vector<std::string> next;
    if (level + 1 < levels.size())
    {
        now = CCCommonUtils::splitString(levels[level], ";");
        next = CCCommonUtils::splitString(levels[level + 1], ";");
    }
    // Pieces 1 and 2 are read, hence at least 3 in both levels. Without them the two rows still
    // appear, with their names and empty values.
    const bool isKnown = now.size() >= 3 && next.size() >= 3;
    const char* const names[] = {"102259", "102260"};
    for (int i = 0; i < 2; ++i)
        showParameter(i, localText(names[i]), isKnown ? valueOf(now[i + 1]) : "",
                      isKnown ? valueOf(next[i + 1]) : "");
    m_nextMsgLabel->setString("");
}

// What it unlocks

void BuildUpgradeView::onShowNextUnlockItem()
{
    // A new building carries its type directly; a key holds it above the last three digits, so
    // 400012 gives 400.
    const int type = isNew() ? m_buildId : m_buildId / 1000;
    if (type < 1)
        return;
    const std::vector<std::vector<std::string>> unlocks = getUnlocks(std::to_string(type));
    if (unlocks.empty())
        return;
    const int target = isNew() ? 1 : findBuilding().level + 1;
    // The coming level's, else those of the nearest later one.
    const std::vector<std::string>* shown = nullptr;
    // The entries may come in any order, but each needs its level in front. For target 5 and
    // levels 3, 8 and 6, the 3 is passed over, 8 is taken and 6 then replaces it.
    for (const std::vector<std::string>& entry : unlocks)
    {
        const int level = wholeOf(entry[0]);
        if (level >= target && (!shown || level < wholeOf((*shown)[0])))
            shown = &entry;
    }
    m_nextBuildInfoLabel->setString("");
    if (!shown)
        return;
    // Only the unlocks of the very next level are kept for the start, which marks them as
    // unlocked. Those of a later level are merely shown. The list is copied, as shown points into
    // a local one.
    if (wholeOf((*shown)[0]) == target)
    {
        m_unlockLable->setString(localText("106047"));
        m_unlockKeys = *shown;
    }
    if (shown->size() > 1)
        m_nextBuildInfoLabel->setString(localText("106048", {(*shown)[0]}) +
                                        CCCommonUtils::getNameById((*shown)[1]));
    showUnlocks(type, *shown);
}

void BuildUpgradeView::showUnlocks(int type, const std::vector<std::string>& entry)
{
    // This is a range over the enum's values, so it depends on the soldier buildings lying between
    // these two.
    const bool trainsSoldiers = type >= barracks && type <= siegeWorkshop;
    const int sheet = type == academy ? 5 : trainsSoldiers ? 204 : 101;
    CCLoadSprite::doResourceByCommonIndex(sheet, true);
    // The sheet loaded above is released by the clean function, which captures the number by value
    // because it runs after this method has returned.
    setCleanFunction([sheet] { CCLoadSprite::doResourceByCommonIndex(sheet, false); });
    if (type == academy)
        m_nextBuildInfoLabel->setString(localText("102078"));

    for (Parameter& row : m_parameters)
        row.node->setVisible(false);
    m_nextMsgLabel->setVisible(false);
    m_nextParamArrow->setVisible(false);
    m_lvLabel->setVisible(false);
    m_nextLabel->setVisible(false);
    m_curLevel->setVisible(!isNew());
    m_nextBuildInfoLabel->setVisible(true);

    m_iconScroll->removeAllChildren();
    m_iconCellWidth = byScreen(180, 417);
    // The first string is the level, so four strings make three cells. At a cell width of 180 they
    // stand at 0, 180 and 360, and the strip is 540 wide.
    const int count = static_cast<int>(entry.size()) - 1;
    for (int i = 0; i < count; ++i)
    {
        UnLockItemCell* cell = UnLockItemCell::create(type, entry[i + 1], m_iconList);
        cell->setPosition(static_cast<float>(i * m_iconCellWidth), 10);
        m_iconScroll->addChild(cell);
    }
    // A single cell needs no scrolling. With several the strip starts at its left end, where the
    // left arrow has nothing to lead to.
    if (count == 1)
        m_iconScroll->setTouchEnabled(false);
    else if (count > 1)
        m_lArrow->setVisible(false);
    m_iconTotalWidth = count * m_iconCellWidth;
    m_iconScroll->setContentSize({static_cast<float>(m_iconTotalWidth), m_iconList->getContentSize().height});
}
