/*
 * Shows the player's idle soldiers and traps as a scrolling grid of cells under two headings. The
 * view collects the kinds that have some at home, soldiers grouped by line and traps by tier, and
 * stacks titles, separators and cells downward from 0 while a running y goes negative. At the end
 * the content is lifted by the depth reached, so that its top meets the top of the list. Cells and
 * headings read their figures once, on creation, which is why a refresh throws them all away and
 * builds them again.
 */
#include "view/popup/army/NewTroopsView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/ArmyController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "view/popup/army/ArmyFigures.h"
#include "view/popup/army/TroopsView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <map>

namespace
{
constexpr Color3B brightText{255, 207, 164};
constexpr Color3B paleText{196, 174, 135};

// Measures of the cell grid for one kind of screen. A pitch runs from the start of one cell to the
// start of the next, so it includes the space between them.
struct Grid
{
    int columns;
    float columnPitch;
    int rowPitch;
    int armyTitleHeight;
    Size lineSize;
};
constexpr Grid phoneGrid{4, 108, 180, 182, {642, 6}};
constexpr Grid padGrid{5, 307.2f, 552, 289, {1540, 12}};

const Grid& grid()
{
    return isHD() ? padGrid : phoneGrid;
}

/** Gaps are twice as wide on a tablet. */
int gap(int onPhone)
{
    return byScreen(onPhone, 2 * onPhone);
}

bool isSoldier(int id)
{
    // Both ends belong to the range. The id alone decides whether a cell looks among the soldiers
    // or the traps.
    return id >= 107000 && id <= 107500;
}

int pictureSize(int id)
{
    if (isSoldier(id))
        return id > 107299 ? 200 : 222;
    // Among ids 107900 to 107924 the last digit decides: 107903 gets 130, while 107908 gets 170
    // like the remaining traps.
    const bool isSmallTrap = id >= 107900 && id <= 107924 && id % 10 <= 4;
    return isSmallTrap ? 130 : 170;
}

/** Of a tier from 0; there are none beyond XXX. */
std::string numeral(int tier)
{
    static constexpr const char* units[] = {"", "I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX"};
    // Tiers count from 0, numerals from I. Tier 13 is number 14, so one X and "IV" give "XIV";
    // tier 29 gives "XXX" and the empty unit. Outside 1 to 30 the text is empty, which also keeps
    // the index within the table.
    const int number = tier + 1;
    return number >= 1 && number <= 30 ? std::string(number / 10, 'X') + units[number % 10] : "";
}

/** The value follows its caption, however long that is. */
void showFigure(const Bound<CCLabelQJ>& caption, const char* textId, const Bound<CCLabelQJ>& value,
                const std::string& figure, const Color3B& color)
{
    // The caption's text must be set before its width is measured. On a phone a caption at 20 that
    // is 80 wide puts the value at 110.
    caption->setString(localText(textId));
    caption->setColor(color);
    value->setString(figure);
    value->setColor(color);
    value->setPositionX(caption->getPositionX() + caption->getShownSize().width +
                        static_cast<float>(gap(10)));
}

/** The kinds of which some are at home, the highest id first in each group. */
std::map<int, std::vector<std::string>> groupsAtHome(const std::map<std::string, ArmyInfo>& kinds,
                                                     int (*groupOf)(int id))
{
    std::map<int, std::vector<std::string>> groups;
    // Walking backwards gives the highest id first, in the order of text, which agrees with the
    // numbers while ids have the same count of digits. A group comes into being only with its
    // first kind, so none is empty.
    for (auto kind = kinds.rbegin(); kind != kinds.rend(); ++kind)
        if (kind->second.free > 0)
            groups[groupOf(wholeOf(kind->first))].push_back(kind->first);
    return groups;
}

std::vector<std::vector<std::string>> soldiersByLine()
{
    std::vector<std::vector<std::string>> lines;
    for (auto& [line, ids] : groupsAtHome(GlobalData::shared()->armyMap, [](int id) { return id / 100; }))
        if (line >= 1070 && line <= 1074)
            lines.push_back(ids);
    return lines;
}

/** The highest tier first. */
std::vector<std::vector<std::string>> trapsByTier()
{
    std::vector<std::vector<std::string>> tiers;
    // The last digit is the tier. The map runs upward, and inserting at the front turns it round:
    // tiers 0, 2 and 5 come out as 5, 2, 0.
    for (auto& [tier, ids] : groupsAtHome(GlobalData::shared()->fortMap, [](int id) { return id % 10; }))
        tiers.insert(tiers.begin(), ids);
    return tiers;
}
} // namespace

// A kind

NewTroopsCell* NewTroopsCell::create(const std::string& armyId)
{
    return createWith<NewTroopsCell>(&NewTroopsCell::init, armyId);
}

bool NewTroopsCell::init(const std::string& armyId)
{
    CCBLoadFile("NewTroopsCell", this, this);
    m_iconNode->removeAllChildren();
    m_levelLabel->setColor({28, 23, 14});
    m_numLabel->setColor(brightText);
    const int id = wholeOf(armyId);
    const ArmyInfo* kind =
        isSoldier(id) ? ArmyController::findSoldiers(armyId) : ArmyController::findTraps(armyId);
    // For an unknown id the cell is still made and keeps its place in the grid, but without
    // picture, number or tier.
    if (kind)
    {
        Sprite* picture = CCLoadSprite::createSprite(kind->getBodyIcon());
        m_iconNode->addChild(CCCommonUtils::setSpriteMaxSize(picture, pictureSize(id), true));
        // Applies on top of the picture size: 200 ends up as 140.
        m_iconNode->setScale(0.7f);
        m_numLabel->setString(CC_CMDITOA(kind->free));
        // Soldiers carry their grade, while a trap's tier is the last digit of its id, the same
        // digit that trapsByTier groups by.
        m_levelLabel->setString(numeral(isSoldier(id) ? kind->grade : id % 10));
    }
    const float width = m_numLabel->getShownSize().width;
    // Measured once the number is set, and only ever shrunk: on a phone a number 125 wide is
    // scaled by 0.8 to fit 100, while a shorter one keeps its size.
    if (const auto widest = static_cast<float>(gap(100)); width > widest)
        m_numLabel->setScale(widest / width);
    return true;
}

bool NewTroopsCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_iconNode, m_numLabel, m_levelLabel);
}

// The headings

NewTroopsArmyTitle* NewTroopsArmyTitle::create()
{
    return createWith<NewTroopsArmyTitle>(&NewTroopsArmyTitle::init);
}

bool NewTroopsArmyTitle::init()
{
    CCBLoadFile("NewTroopsArmyTitle", this, this);
    showFigure(m_armyLabel, "102149", m_armyNum, ArmyFigures::soldiers(), paleText);
    showFigure(m_marchLabel, "102141", m_marchNum, ArmyFigures::marchSlots(), paleText);
    showFigure(m_woundedLabel, "102186", m_woundedNum, ArmyFigures::wounded(), paleText);
    showFigure(m_foodSpdLabel, "102125", m_foodSpd, ArmyFigures::upkeep(), paleText);
    m_foodSpdLabel->setVisible(false);
    m_foodSpd->setVisible(false);

    const int idle = ArmyController::getInstance()->getTotalFree();
    m_myTroopLabel->setColor(brightText);
    // With nobody idle a sentence takes the place of the count.
    m_myTroopLabel->setString(idle > 0 ? localText("103694") + " " + std::to_string(idle)
                                       : localText("103695"));
    return true;
}

bool NewTroopsArmyTitle::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_armyLabel, m_armyNum, m_marchLabel, m_marchNum, m_woundedLabel, m_woundedNum,
                 m_foodSpdLabel, m_foodSpd, m_myTroopLabel);
}

ControlHandler NewTroopsArmyTitle::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onDetailsClick", &NewTroopsArmyTitle::onDetailsClick);
}

void NewTroopsArmyTitle::onDetailsClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(TroopsView::create(0));
}

NewTroopsTrapTitle* NewTroopsTrapTitle::create()
{
    return createWith<NewTroopsTrapTitle>(&NewTroopsTrapTitle::init);
}

bool NewTroopsTrapTitle::init()
{
    CCBLoadFile("NewTroopsTrapTitle", this, this);
    showFigure(m_trapLabel, "102185", m_trapNum, ArmyFigures::traps(), brightText);
    m_tipLabel->setColor(brightText);
    // The hint shows only while there are no traps at all; an empty text hides it otherwise.
    m_tipLabel->setString(ArmyController::getInstance()->getTotalFortNum() > 0 ? "" : localText("103696"));
    return true;
}

bool NewTroopsTrapTitle::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_trapLabel, m_trapNum, m_tipLabel);
}

// The view

NewTroopsView* NewTroopsView::create()
{
    return createWith<NewTroopsView>(&NewTroopsView::init);
}

bool NewTroopsView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {200, 201, 202, 203, 504});
    loadSheets({1000});
    loadLayout(this, "NewTroopsView");
    setTitleName(localText("108724"));
    // What the window has beyond the designed height goes to the list, which must have its final
    // size before the scroll view is made in it.
    const int extra = static_cast<int>(Director::shared()->getWinSize().height - getContentSize().height);
    growDownward(m_listNode, static_cast<float>(extra));

    m_scrollView = scrollIn(m_listNode);
    // Needed for scrollViewDidScroll below to be called, which keeps the content within its ends.
    m_scrollView->setDelegate(this);
    m_contentNode = Node::create();
    m_scrollView->addChild(m_contentNode);
    // Comes last, since it fills the content node and scrolls the view made above.
    refreshView(nullptr);
    return true;
}

bool NewTroopsView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_listNode);
}

void NewTroopsView::refreshView(RefObject* /*unused*/)
{
    // Starting from an empty node lets this run any number of times without doubling cells.
    m_contentNode->removeAllChildren();
    addAt(NewTroopsArmyTitle::create(), 0, 0);
    const std::vector<Group> soldiers = soldiersByLine();
    int y = addGroups(soldiers, -grid().armyTitleHeight, byScreen(0, 25));
    // Without soldiers no cells separate the two headings, so a wider gap makes up for it.
    y -= gap(soldiers.empty() ? 70 : 20);

    addAt(NewTroopsTrapTitle::create(), 0, y);
    const std::vector<Group> traps = trapsByTier();
    y = addGroups(traps, y - gap(80), 0);
    if (traps.empty())
        y -= gap(60);

    // Never less than the list itself, so short content hangs from the top instead of sinking to
    // the bottom: with y at -500 in a list of 800, the node is lifted to 800.
    const float height = std::max(static_cast<float>(-y), m_listNode->getContentSize().height);
    m_contentNode->setPosition(0, height);
    showFromTop(m_scrollView, height);
}

// Places the groups from y downward and gives the y below the last one, from which the caller goes
// on. Without groups y comes back unchanged.
int NewTroopsView::addGroups(const std::vector<Group>& groups, int y, int moreBelowLine)
{
    const Grid& cells = grid();
    for (const Group& group : groups)
    {
        // Compares addresses, not contents, so a separator comes before each group but the first,
        // even if two were alike.
        if (&group != &groups.front())
        {
            NineSprite* line = CCLoadSprite::createScale9Sprite("Army_flag_04.png");
            line->setPreferredSize(cells.lineSize);
            line->setAnchorPoint({0, 1});
            addAt(line, static_cast<float>(-gap(1)), y - gap(10));
            // Soldiers on a phone move on by 6 + 25 + 0 = 31, on a tablet by 12 + 25 + 25 = 62.
            y -= static_cast<int>(cells.lineSize.height) + 25 + moreBelowLine;
        }
        const int count = static_cast<int>(group.size());
        // Whole division gives the row, the remainder the column. On a phone the sixth cell, i =
        // 5, lies in column 1 of row 1, at x = 112 and 180 below the start.
        for (int i = 0; i < count; ++i)
            addAt(NewTroopsCell::create(group[i]),
                  static_cast<float>(i % cells.columns) * cells.columnPitch + 4,
                  y - i / cells.columns * cells.rowPitch);
        // Rounds up so that a row begun counts in full: five cells in four columns make (5 + 3) /
        // 4 = 2 rows, or 360 points.
        y -= (count + cells.columns - 1) / cells.columns * cells.rowPitch;
    }
    return y;
}

void NewTroopsView::addAt(Node* node, float x, int y)
{
    node->setPosition(x, static_cast<float>(y));
    m_contentNode->addChild(node);
}

/** It can't be pulled beyond its ends. */
void NewTroopsView::scrollViewDidScroll(ScrollView* view)
{
    // If setting the offset leads to another call, that one finds it exactly at the limit and
    // changes nothing, so it doesn't go on forever.
    const float y = view->getContentOffset().y;
    if (y < view->minContainerOffset().y)
        view->setContentOffset({0, view->minContainerOffset().y});
    else if (y > view->maxContainerOffset().y)
        view->setContentOffset({0, view->maxContainerOffset().y});
}
