/*
 * Shows a table of alliance rights against five ranks, with a tick where the rank has the right.
 * On a telephone the layout file holds the rows, and layOut() stretches, moves and fills them; on
 * a large tablet layOutPad() builds the table from one AllRankAttrCellHd per line. Both take the
 * names from rightNames and the ticks from may(), so an index means the same right in either form.
 * Leaving the stage posts AllianceManager::viewClosed.
 */
#include "view/popup/alliance/AllianceRankAttrView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceInfo.h"
#include "view/shapes/ListView.h"

#include <algorithm>

namespace
{
/** In the order of RankType. */
constexpr const char* rightNames[AllianceRankAttrView::shownRights] = {
    "115910", "115909", "115908", "115907", "115913", "115916", "115915", "115905",
    "115906", "115912", "115911", "115921", "115920", "115919", "133061", "115931",
    "115918", "115917", "115914", "115904", "115903", "115902", "115901", "115900"};
constexpr Color3B textColor{96, 49, 0};

// The table on a large tablet
constexpr float hd_cell_width = 1400;
// Includes the line at the row's top, so 56.2 is left for the content.
constexpr float hd_cell_height = 64.2f;
constexpr float nameWidth = 661;
constexpr float lineWidth = 8;
// (1400 - 661 - 8) / 5 = 146.2. The 8 is kept back for the line that closes the last column.
constexpr float dw = (hd_cell_width - nameWidth - lineWidth) / 5; // a rank's column
// Measured down from the row's top edge: -8 - 56.2 / 2 = -36.1, the middle of the space below the
// line.
constexpr float rowMiddle = -lineWidth - (hd_cell_height - lineWidth) / 2;

/** The columns begin with the leader. */
int rankOf(int column)
{
    // Column 0 is the leader, and each column to the right is one rank lower, down to leaderRank -
    // 4.
    return AllianceInfo::leaderRank - column;
}

bool may(int column, int right)
{
    // The row's index is cast straight to RankType, so a name out of order in rightNames would
    // stand beside another right's ticks.
    return AllianceManager::getInstance()->checkRight(static_cast<RankType>(right), rankOf(column));
}

std::string noteText()
{
    return localText("115927") + "\n" + localText("115928");
}

NineSprite* addLine(Node* parent, float length, const Point& place, const Point& anchor = {0, 0})
{
    NineSprite* line = CCLoadSprite::createScale9Sprite("line_gray03.png");
    line->setPreferredSize({length, lineWidth});
    line->setAnchorPoint(anchor);
    line->setPosition(place);
    parent->addChild(line);
    return line;
}
} // namespace

AllianceRankAttrView* AllianceRankAttrView::create()
{
    return createWith<AllianceRankAttrView>(&AllianceRankAttrView::init);
}

bool AllianceRankAttrView::init()
{
    PopupBaseView::init();
    setIsHDPanel(isHD());
    loadLayout(this, "AllianceRankAttrView");
    setTitleName(localText("115904"));
    if (isHD())
        layOutPad();
    else
        layOut();
    return true;
}

bool AllianceRankAttrView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listContainer, m_rankNode, m_scrollNode, m_scrollBg, m_viewBg, m_titleTxt)
        .asFamily("m_rankTxt", m_rankTxt)
        .MEMBERS(m_tip)
        .asFamily("m_txt0", m_txt);
}

void AllianceRankAttrView::onExit()
{
    PopupBaseView::onExit();
    post(AllianceManager::viewClosed);
}

// On a telephone the layout has the rows

void AllianceRankAttrView::layOut()
{
    constexpr float contentHeight = 1035;
    const float growth = stretchBG(m_viewBg);
    // The table's background may grow to a height of 875 and no further: at 700 it takes 175 of a
    // growth of 200, but all of a growth of 100.
    const float tableGrowth = 875 - m_scrollBg->getContentSize().height;
    m_scrollBg->growBy(0, std::min(growth, tableGrowth));
    if (growth < tableGrowth)
        m_tip->setColor(textColor); // the parchment reaches below the notes
    m_scrollNode->growBy(0, growth);
    const Size area = m_scrollNode->getContentSize();
    ScrollView* scroll = ScrollView::create(area);
    scroll->setDirection(ScrollDirection::vertical);
    scroll->setTouchPriority(3);
    m_scrollNode->addChild(scroll, 10000);

    // Holds the table while it has no parent, between its removal and addChild().
    const CCSafeObject<Node> table = m_rankNode.getObject();
    if (table)
    {
        // False skips the cleanup, so actions and timers of the table survive the move.
        table->removeFromParent(false);
        table->setPosition(312, 613 + growth);
        scroll->addChild(table);
    }
    scroll->setContentSize({area.width, contentHeight});
    // The area already includes the growth, so the growth cancels out: 700 without growth gives
    // -235, and 800 after a growth of 100 gives -235 too. The table was raised by the growth
    // instead, and so keeps its distance from the top.
    scroll->setContentOffset({0, area.height - 735 - 200 - growth});
    // An area of 920 or more does not scroll.
    scroll->setTouchEnabled(area.height < 920);

    m_tip->setString(noteText());
    for (int right = 0; right < shownRights; ++right)
        m_txt[right]->setString(localText(rightNames[right]));
    addMarks();
}

void AllianceRankAttrView::addMarks()
{
    // The steps between the columns are uneven (70, 66, 68, 68), so the places are listed and not
    // computed.
    constexpr float columns[] = {323, 393, 459, 527, 595};
    for (int right = 0; right < shownRights; ++right)
        for (int column = 0; column < std::ssize(columns); ++column)
        {
            if (!may(column, right))
                continue;
            Sprite* mark = CCLoadSprite::createSprite("icon_complete.png");
            mark->setScale(0.7f);
            // Rows go down by 34.9 from the first right at 695.9; the last, right 23, lies at
            // -106.8 in the container's coordinates.
            mark->setPosition(columns[column], 695.9f - 34.9f * static_cast<float>(right));
            m_listContainer->addChild(mark);
        }
}

// On a large tablet it is built here

void AllianceRankAttrView::layOutPad()
{
    changeBGMaxHeight(m_viewBg);
    m_scrollNode->moveBy(0, 2048 - Director::shared()->getWinSize().height);
    ScrollView* scroll = scrollIn(m_scrollNode, 3);

    Node* table = Node::create();
    float y = 0;
    // Starts at -1 for the heading, so 25 rows are made for 24 rights.
    for (int index = AllRankAttrCellHd::heading; index < shownRights; ++index)
    {
        Node* row = AllRankAttrCellHd::create(index);
        row->setPosition(0, y);
        table->addChild(row);
        // Rows hang below the table's origin, so y is negative: -1605 after all 25.
        y -= hd_cell_height;
    }
    addLines(table, -y);
    // Starts below the closing line, at -1605 - 8 = -1613, and y becomes the lower end of the
    // whole content.
    y = addNote(table, y - lineWidth);
    // Lifts the table by its full height, so that its lower end lies at 0 and nothing falls below
    // the scroll view's content.
    table->setPosition(0, -y);
    scroll->addChild(table);
    showFromTop(scroll, -y);
}

void AllianceRankAttrView::addLines(Node* table, float height)
{
    // Rotation is clockwise about the lower left corner, so the line hangs down from its place and
    // its thickness lies to the right.
    addLine(table, height, {0, -lineWidth})->setRotation(90);
    // Five columns need six lines; the last starts at 661 + 5 * 146.2 = 1392 and ends at the
    // table's width of 1400.
    for (int column = 0; column <= 5; ++column)
        addLine(table, height, {nameWidth + static_cast<float>(column) * dw, -lineWidth})->setRotation(90);
    // Each row draws only the line above itself, so the last row needs this one below it.
    addLine(table, hd_cell_width, {0, -height - lineWidth});
}

/** Gives its lower end. */
float AllianceRankAttrView::addNote(Node* table, float y)
{
    constexpr float gap = 30;
    // Height 0 lets the label grow with its wrapped text; the height that results is read back
    // below through getShownSize().
    CCLabelQJ* note = CCLabelQJ::create(noteText(), 45, {hd_cell_width - 2 * lineWidth, 0},
                                        HorizontalAlignment::left, VerticalAlignment::top);
    note->setAnchorPoint({0, 1});
    note->setColor(textColor);
    note->setPosition(lineWidth, y - gap);
    table->addChild(note);
    // From y = -1613, a note 100 high ends at -1613 - 30 - 100 - 30 = -1773.
    return y - gap - note->getShownSize().height - gap;
}

AllRankAttrCellHd* AllRankAttrCellHd::create(int index)
{
    return createWith<AllRankAttrCellHd>(&AllRankAttrCellHd::init, index);
}

bool AllRankAttrCellHd::init(int index)
{
    addLine(this, hd_cell_width, {0, 0}, {0, 1});
    // The heading's index is -1 and must not reach rightNames.
    CCLabelQJ* name = CCLabelQJ::create(index == heading ? "" : localText(rightNames[index]), 37);
    name->setColor(textColor);
    name->setAnchorPoint({0, 0.5f});
    name->setPosition(lineWidth, rowMiddle);
    addChild(name);
    for (int column = 0; column < 5; ++column)
    {
        if (index == heading)
            addIcon(CCCommonUtils::format("Alliance_R%d.png", rankOf(column)), column, 1.8f);
        else if (may(column, index))
            addIcon("icon_complete.png", column, 1.4f);
    }
    return true;
}

void AllRankAttrCellHd::addIcon(const std::string& picture, int column, float scale)
{
    Sprite* icon = CCLoadSprite::createSprite(picture);
    icon->setScale(scale);
    // Centres the icon between two column lines: column 0 gives 661 + 8 + 138.2 / 2 = 738.1.
    icon->setPosition(nameWidth + lineWidth + static_cast<float>(column) * dw + (dw - lineWidth) / 2,
                      rowMiddle);
    addChild(icon);
}
