/*
 * Fills the building view's list with rows or a single note, chosen by the building's type in
 * addRows. m_rowY is the shared cursor: the view sets it before addRows, each placed row raises it
 * by m_rowStep, and its final value tells the view how tall the content is. Since the list grows
 * upwards, the first row added is the lowest. Some types also pick a running queue here, and the
 * view's button depends on that afterwards.
 */
#include "view/popup/buildings/FunBuildView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/NumberLists.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/TroopsController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/ScrollView.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/buildings/BuildResCell.h"
#include "view/popup/buildings/UpgradeCell.h"

#include <algorithm>

// What the list tells of each type of building. It is filled from the bottom up.

namespace
{
using enum FunBuildController::Type;

constexpr const char* figureIcon = "science_icon.png";

// These numbers are passed to the army controller to say which limit is asked for.
enum Capacity
{
    soldiers = 0,
    traps = 1,
    wounded = 2
};

/** As the server has sent it. */
std::string paraText(const FunBuildInfo& building, int number)
{
    const auto found = building.paras.find(number);
    return found == building.paras.end() ? "" : found->second;
}

// Paras are kept as text; this is the number for reckoning, while paraText serves where the text
// itself is shown.
int para(const FunBuildInfo& building, int number)
{
    return wholeOf(paraText(building, number));
}

float effect(int number)
{
    return CCCommonUtils::getEffectValueByNum(number);
}

std::string plus(int value)
{
    return "+" + CC_CMDITOA(value);
}

std::string percent(const std::string& value)
{
    return localText("102205", {value});
}

/** "text;value,number": the text with the number, or nothing. */
std::string textWithNumber(const std::string& column)
{
    // A column must have exactly two parts, a text id and a number. Any other count gives an empty
    // text.
    const std::vector<std::string> parts = CCCommonUtils::splitString(column, ",");
    return parts.size() == 2 ? localText(parts[0], {CC_CMDITOA(wholeOf(parts[1]))}) : "";
}

/** The columns of a level in the table behind "information"; none beyond its end. */
std::vector<std::string> columnsOf(const FunBuildInfo& building, int level)
{
    const std::vector<std::string> levels = CCCommonUtils::splitString(building.information, "|");
    // The check is on the building's own level, although another level may be asked for. The
    // callers ask for that level or for entry 0, and entry 0 exists whenever the building's level
    // is in range.
    if (building.level < 0 || building.level >= static_cast<int>(levels.size()))
        return {};
    return CCCommonUtils::splitString(levels[level], ";");
}
} // namespace

// Rows and notes

void FunBuildView::place(Node* row)
{
    row->setPosition(m_rowX, m_rowY);
    m_scrollView->addChild(row);
    m_rowY += m_rowStep;
}

BuildResCell* FunBuildView::addRow(int resType, const std::string& name, int value, const std::string& icon,
                                   const std::string& valueText, int helpType)
{
    BuildResCell* row = BuildResCell::create(resType, name, value, icon, valueText, helpType);
    place(row);
    return row;
}

// Takes a text id, unlike addRow, which wants the finished text.
void FunBuildView::addFigure(const std::string& name, int value, const std::string& extra, int helpType)
{
    addRow(0, localText(name), value, figureIcon, "", helpType)->setOtherInfo(extra);
}

void FunBuildView::closeList()
{
    // Takes back part of the last step, so that less space is left above the top row.
    m_rowY -= byScreen(20, 30);
}

CCLabelQJ* FunBuildView::addLabel(const std::string& text, float width, float padWidth)
{
    // A height of 0 leaves the label free to grow with its wrapped lines.
    CCLabelQJ* label = CCLabelQJ::create(text, byScreen(24, 40), {byScreen(width, padWidth), 0},
                                         HorizontalAlignment::center, VerticalAlignment::center);
    label->setColor({255, 255, 255});
    label->setAnchorPoint({0, 0.5f});
    // Centred by the width really shown and not by the wrapping width, as the label is anchored at
    // its left edge. In a list 600 wide, a text showing 400 starts at 100.
    const float shown = label->getShownSize().width;
    label->setPositionX((m_infoList->getContentSize().width - shown) / 2);
    m_scrollView->addChild(label);
    return label;
}

/** In the middle of a list that has nothing else. */
void FunBuildView::addNote(const std::string& text)
{
    const float height = m_infoList->getContentSize().height;
    addLabel(text, 480, 1300)->setPositionY(height / 2);
    // The content becomes exactly as tall as the list, so the view turns scrolling off.
    m_rowY = height;
}

void FunBuildView::takeQueueOf(int queueType)
{
    // A queue that is already set wins, such as one init found for the building itself. Otherwise
    // the type's queue with the least time is taken.
    if (m_queueId == QueueController::noQueue)
        m_queueId = QueueController::getInstance()->getMinTimeQidByType(queueType, "");
}

void FunBuildView::addRows(const FunBuildInfo& building)
{
    switch (building.type)
    {
    case depot:
        return addProtectedResources(building);
    case turret:
        return addDefence(building);
    case guardhouse:
        // The label is placed by hand, so the cursor is raised by hand too. The second raise
        // equals one row followed by closeList: 60 less 20, or 87 less 30.
        m_rowY += byScreen(100, 150);
        addLabel(localText("108648"), 600, 1345)->setPositionY(m_rowY);
        m_rowY += m_rowStep - byScreen(20, 30);
        return;
    case academy:
        addNote(localText("102078"));
        return takeQueueOf(QueueInfo::research);
    case forge:
        return addForge(building);
    case embassy:
        addFigure("102258", para(building, 3), plus(static_cast<int>(effect(EffectId::reinforcementPlaces))));
        // The growth is a percentage of the building's own figure. With 5 helps, a growth of 10
        // and a figure of 20 the bonus is 5 + 10 * 0.01 * 20 = 7.
        addFigure("102221", para(building, 2),
                  plus(static_cast<int>(static_cast<float>(
                      effect(EffectId::helps) + effect(EffectId::helpGrowth) * 0.01 * para(building, 2)))));
        addFigure("102218", para(building, 1), plus(static_cast<int>(effect(EffectId::helpTime))));
        return closeList();
    case market:
        addRow(0, localText("102220"), para(building, 2), figureIcon, percent(paraText(building, 2)),
               BuildResCell::tax)
            ->setOtherInfo("-" + CC_CMDITOA(static_cast<int>(effect(EffectId::taxCut))) + "%");
        addFigure("102219", para(building, 1), plus(static_cast<int>(effect(EffectId::tradeLoad))));
        return closeList();
    case wall:
        addFigure("102206", para(building, 2), plus(static_cast<int>(effect(EffectId::wallDefence))));
        // The controller gives the full limit, so the wall's own share is taken off to leave the
        // bonus: 1200 in all with 1000 from the wall shows +200.
        addFigure("102223", para(building, 1),
                  plus(ArmyController::getInstance()->getMaxNumByType(traps, false) - para(building, 1)));
        return closeList();
    case hospital:
    {
        takeQueueOf(QueueInfo::healing);
        // With true the controller gives the figure shown as the base, with false the one that
        // includes the bonus; their difference is the part after the plus.
        const int beds = ArmyController::getInstance()->getMaxNumByType(wounded, true);
        return addFigure("102217", beds,
                         plus(ArmyController::getInstance()->getMaxNumByType(wounded, false) - beds),
                         BuildResCell::hospitalBeds);
    }
    case militaryTent:
        return addFigure("102214", ArmyController::getInstance()->getMaxNumByType(soldiers, false),
                         plus(static_cast<int>(effect(EffectId::batchPlaces)) +
                              FunBuildController::getInstance()->m_trainBase),
                         BuildResCell::soldiersAtOnce);
    case mainCity:
        return addNote(localText(rowOf(building.type)->getText("description")));
    case hallOfSpirits:
        addNote(localText("7100090"));
        m_moreNode->setVisible(false);
        return;
    case drillGround:
        // Filling this list changes shared data: troopEditKey names this ground from here on, and
        // it is set before the controller is asked for its number.
        GlobalData::shared()->troopEditKey = building.uuid;
        addFigure("102228", para(building, 1),
                  plus(TroopsController::getInstance()->getCurCanLoadNums() - para(building, 1)));
        return closeList();
    case hallOfWar:
        addFigure("102311", para(building, 1), plus(static_cast<int>(effect(EffectId::rallyTroops))));
        return closeList();
    case watchTower:
        return addNote(localText("102255"));
    case barracks:
    case stable:
    case archeryRange:
    case siegeWorkshop:
    case trapWorkshop:
        return addNextUnlock(building);
    case wishingWell:
        return addWishes(building);
    case lumberMill:
    case quarry:
    case ironMine:
    case farm:
    case steelworks:
        return addOutput(building);
    default:
        return addNote(localText("102192"));
    }
}

/** What no enemy can take. */
void FunBuildView::addProtectedResources(const FunBuildInfo& building)
{
    const auto* city = FunBuildController::getInstance();
    const int level = FunBuildController::getInstance()->getMainCityLv();
    const int added = static_cast<int>(effect(EffectId::protectedResources));
    // A growth of 50 percent gives a factor of 1.5.
    const auto factor = static_cast<float>(effect(EffectId::protectionGrowth) / 100.0 + 1);
    const struct
    {
        int resource;
        int para;
        int openLevel;
    } rows[] = {{1, 2, city->m_stoneOpenLv}, {2, 3, city->m_ironOpenLv}, {3, 4, 0}, {0, 1, 0}};
    // Stone and iron are left out until the main city reaches their opening level; the rows with
    // level 0 are not held back by this. A row left out takes no space, because the cursor only
    // moves when a row is placed.
    for (const auto& [resource, number, openLevel] : rows)
    {
        if (level < openLevel)
            continue;
        const int value = para(building, number);
        // The growth applies to the flat addition as well, and the base is taken off because it
        // has its own place in the row. A value of 1000 with 200 added and a factor of 1.5 gives
        // 1800, so the row shows +800.
        const float more = static_cast<float>(value + added) * factor - static_cast<float>(value);
        addRow(resource, CCCommonUtils::getResourceNameByType(resource), value)
            ->setOtherInfo(plus(static_cast<int>(more)));
    }
    closeList();
    // Placed last so that the title stands above the resources.
    place(UpgradeTitleCell::create(localText("102497")));
    m_rowY -= byScreen(40, 60);
}

void FunBuildView::addDefence(const FunBuildInfo& building)
{
    std::string attack;
    std::string range;
    // If the level has no entry or too few columns, both rows still appear with empty texts.
    if (const std::vector<std::string> columns = columnsOf(building, building.level); columns.size() > 2)
    {
        attack = textWithNumber(columns[1]);
        range = textWithNumber(columns[2]);
    }
    constexpr const char* icon = "attack_icon.png";
    addRow(0, localText("102260"), 100, icon, range);
    addRow(0, localText("102259"), 100, icon, attack);
    closeList();
}

void FunBuildView::addForge(const FunBuildInfo& building)
{
    addRow(0, localText("102363"), para(building, 2), figureIcon, percent(paraText(building, 2)))
        ->offSetMsgX(30);
    addRow(0, localText("102362"), para(building, 1), figureIcon, percent(paraText(building, 1)))
        ->offSetMsgX(byScreen(30, 70));
    closeList();
}

/** The next kind of soldiers or traps. */
void FunBuildView::addNextUnlock(const FunBuildInfo& building)
{
    // Starts above any level expected, then falls to the lowest level beyond the building's own.
    // At level 5 with units at 1, 4, 7 and 10 the result is 7. If two units share that level, the
    // first one stays.
    int next = 99999;
    std::string unit;
    for (const auto& [level, id] : exactPairsOf(building.openArms))
    {
        if (level <= building.level || level >= next)
            continue;
        next = level;
        unit = std::to_string(id);
    }
    // When nothing is left to unlock the row is still added, with an empty name.
    addRow(0,
           unit.empty() ? "" : localText("102262", {std::to_string(next), CCCommonUtils::getNameById(unit)}),
           0, figureIcon, " ");
    closeList();
    // A negative number means that this type has no queue to take.
    if (const int queueType = CCCommonUtils::getQueueTypeByBuildType(building.type); queueType >= 0)
        takeQueueOf(queueType);
}

/** What a prayer brings at this level. */
void FunBuildView::addWishes(const FunBuildInfo& building)
{
    // Entry 0 holds the headings and the building's level picks the values, matched column by
    // column.
    const std::vector<std::string> heads = columnsOf(building, 0);
    const std::vector<std::string> columns = columnsOf(building, building.level);
    if (heads.size() >= 6 && columns.size() >= 6)
    {
        constexpr int resources[] = {0, 0, 3, 2, 1, 0}; // by column; the last one is a count
        m_rowY -= 5;
        // Runs backwards because the list grows upwards: column 5 lands at the bottom and column 1
        // at the top. Column 0 is not shown.
        for (int i = 5; i > 0; --i)
        {
            // A column without a second part counts as 0, but its row stays.
            const std::vector<std::string> parts = CCCommonUtils::splitString(columns[i], ",");
            addRow(resources[i], localText(heads[i]), parts.size() < 2 ? 0 : wholeOf(parts[1]),
                   i == 5 ? figureIcon : "");
            // Sets these rows 7 closer together than the usual step.
            m_rowY -= 7;
        }
    }
    closeList();
}

/** Output and storage, each with its bonus; a boost adds the output once more. */
void FunBuildView::addOutput(const FunBuildInfo& building)
{
    const struct
    {
        int type;
        int resource;
        int effect;
    } kinds[] = {{lumberMill, 0, EffectId::woodOutput},
                 {quarry, 1, EffectId::stoneOutput},
                 {ironMine, 2, EffectId::ironOutput},
                 {farm, 3, EffectId::foodOutput}};
    const auto* kind = std::ranges::find(kinds, building.type, [](const auto& row) { return row.type; });
    // Steelworks has no entry in the table, so it shows resource 4 and gets neither the percentage
    // bonuses nor the general boost.
    const bool hasBonus = kind != std::end(kinds);
    const int resource = hasBonus ? kind->resource : 4;
    const float share = hasBonus ? effect(kind->effect) / 100 : 0;
    const double boost = FunBuildController::getInstance()->m_boostPercent / 100.0 + 1;
    const int storage = para(building, 2);
    // A storage of 5000 with a growth of 20 percent gives +1000.
    const int more =
        hasBonus ? static_cast<int>(static_cast<float>(storage) * effect(EffectId::storageGrowth) / 100) : 0;
    addRow(resource, localText("102123", {""}), storage, "icon_deposit.png", "", BuildResCell::storage)
        ->setOtherInfo(more > 0 ? plus(more) : "");
    const int output = para(building, 1);
    // The two percentages multiply, and the base output is then taken off. An output of 1000 with
    // a share of 0.5 and a boost of 1.5 gives 2250, so the bonus is 1250.
    int bonus = hasBonus ? static_cast<int>(static_cast<float>(output) * (share + 1) * boost - output) : 0;
    // While the building's timed effect runs, the plain output is added again, not the raised one:
    // the 1250 above becomes 2250. This applies to steelworks too.
    if (building.effectTime - worldTime() > 0)
        bonus += output;
    addRow(resource, localText("102122"), output)->setOtherInfo(bonus > 0 ? plus(bonus) : "");
    closeList();
}
