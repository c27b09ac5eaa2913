/*
 * Shows the researches of one category as a scrolling tree of cells joined by lines, with tabs
 * that switch the category. The setup loads the layout, makes the scroll view and calls
 * reInitView, which adds the layers and then either fills them through updateInfo or asks the
 * server and leaves the filling to the dataRefresh notice. A touched tab or renewed login data
 * empties the scroll view and goes through reInitView again. The layer pointers do not own their
 * nodes, so they must be set anew whenever that content is removed.
 */
#include "view/popup/research/ScienceView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCMathUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberLists.h"
#include "Net/LogInData.h"
#include "Net/command/ScienceCommands.h"
#include "controller/LocalController.h"
#include "controller/ScienceController.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "model/GlobalData.h"
#include "view/popup/research/ResearchRecords.h"
#include "view/popup/research/ScienceCell.h"
#include "view/popup/research/ScienceListView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
/** Rows count from the top and columns from the left, both from 1. */
struct Grid
{
    int rowStep;
    int columnStep;
    Point cellOffset;
    Point lineOffset;
    int extraHeight;
    float runningBelowTop;

    // The y axis points up, so rows are counted back from the last one, which lies at 0. On the
    // phone, row 2 and column 3 in a tree of 5 rows give x = 3 * 80 = 240 and y = (5 - 2) * 160 =
    // 480.
    Point place(int row, int column, int maxRow) const
    {
        return {static_cast<float>(column * columnStep), static_cast<float>((maxRow - row) * rowStep)};
    }
    // Takes one column off, unlike lineEndAt. In the same example the cell stands at (160, 490)
    // and its line end at (240, 610).
    Point cellAt(int row, int column, int maxRow) const
    {
        return place(row, column - 1, maxRow) + cellOffset;
    }
    Point lineEndAt(int row, int column, int maxRow) const { return place(row, column, maxRow) + lineOffset; }
};
constexpr Grid phoneGrid{160, 80, {0, 10}, {0, 130}, 50, 230};
constexpr Grid tabletGrid{340, 160, {125, 0}, {140, 160}, 0, 1000};

const Grid& grid()
{
    return isHD() ? tabletGrid : phoneGrid;
}

int lowestRow(const std::vector<int>& ids)
{
    int row = 0;
    for (const int id : ids)
        row = std::max(row, researchOf(id).row);
    return row;
}

/** It leaves room for the icons at its ends. */
NineSprite* createLine(const Point& from, const Point& to, bool isLit)
{
    NineSprite* line = CCLoadSprite::createScale9Sprite(isLit ? "kji_line.png" : "kji_line_gray.png");
    // The picture is stretched along its height and centred between the points, so the part cut
    // off is shared by both ends. Points 160 apart give a lit line of 50 and a grey one of 60;
    // points closer than the cut would give a negative height.
    const float distance = std::hypot(to.x - from.x, to.y - from.y);
    line->setContentSize({line->getContentSize().width, distance - (isLit ? 110.f : 100.f)});
    line->setAnchorPoint({0.5f, 0.5f});
    line->setPosition((from.x + to.x) / 2, (from.y + to.y) / 2);
    line->setRotation(90 - CCMathUtils::getAngle(from, to));
    return line;
}

Node* addBatch(Node* parent, const char* frame)
{
    Node* batch = SpriteBatch::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture());
    parent->addChild(batch);
    return batch;
}
} // namespace

ScienceView* ScienceView::create(int buildKey, int category)
{
    return createWith<ScienceView>(&ScienceView::init, buildKey, category);
}

bool ScienceView::init(int buildKey, int category)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    isReturn = true;
    m_buildKey = buildKey;
    m_category = category;
    useSheets(this, {4, 5});
    const Node* root = CCBLoadFile("ScienceTreeView", this, this);
    setContentSize(isHD() || !root ? Director::shared()->getWinSize() : root->getContentSize());
    setTitleName(CCCommonUtils::getNameById(std::to_string(category)));
    if (!isHD())
    {
        const float extra = std::trunc(getExtendHeight());
        growDownward(m_infoList.operator->(), extra);
        m_bottomNode->moveBy(0, -extra);
        m_bgContainer->moveBy(0, -extra);
    }

    m_scrollView = scrollIn(m_infoList, 1);
    m_desLabel->setString(localText("121990"));
    reInitView();

    // Positions count from 1 and must not go beyond the four entries of m_tabs, because each one
    // less 1 is the index.
    m_tabCategories = categoriesByPosition();
    for (const auto& [position, id] : m_tabCategories)
        m_tabs[position - 1].title->setString(CCCommonUtils::getNameById(std::to_string(id)));
    setButtonState(1); // until a tab is touched

    touchesOnStage(this, 3, Swallow::yes);
    observeOnStage(this, ScienceController::dataRefresh, &ScienceView::updateInfo, Missed::forget);
    observeOnStage(this, cellRefresh, &ScienceView::UpdateCellState, Missed::forget);
    observeOnStage(this, LogInData::renewed, &ScienceView::onDataRenewed, Missed::forget);
    return true;
}

// Bindings

bool ScienceView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    auto& [first, second, third, fourth] = m_tabs;
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_buildBG, m_bgContainer, m_desLabel, m_bottomNode, m_fireNode1, m_fireNode2)
        .as("m_touchNode1", first.touchNode)
        .as("m_touchNode2", second.touchNode)
        .as("m_touchNode3", third.touchNode)
        .as("m_touchNode4", fourth.touchNode)
        .as("m_titleLabel1", first.title)
        .as("m_titleLabel2", second.title)
        .as("m_titleLabel3", third.title)
        .as("m_titleLabel4", fourth.title)
        .as("m_selectSp1", first.mark)
        .as("m_selectSp2", second.mark)
        .as("m_selectSp3", third.mark)
        .as("m_selectSp4", fourth.mark);
}

// On and off the stage

/** A tree that the player comes back to gives way to a new one, made from fresh data. */
void ScienceView::onEnter()
{
    // closeSelf may drop the last other reference, and members are still read and written after
    // it.
    const CCSafeObject<ScienceView> self(this);
    PopupBaseView::onEnter();
    if (m_enterCount > 0)
    {
        closeSelf();
        openPanel(create(m_buildKey, m_category));
    }
    ++m_enterCount;
}

void ScienceView::onExit()
{
    if (m_enterCount <= 1)
    {
        // The layers go with the other children, so the pointers to them are cleared at once. A
        // later entry does not refill this tree: onEnter opens a new view instead.
        m_scrollView->removeAllChildren();
        m_lineLayer = m_frameBatch = m_iconBatch = nullptr;
    }
    CCLoadSprite::doResourceByCommonIndex(4, false);
    CCLoadSprite::doResourceByCommonIndex(5, false);
    PopupBaseView::onExit();
}

void ScienceView::doWhenClose()
{
    if (isReturn)
        openPanel(ScienceListView::create(m_buildKey));
}

// Data

void ScienceView::reInitView()
{
    // Lines are added first, then frames, then icons, and the cells follow in updateInfo. The
    // scroll view has to be empty before this, or the old layers would stay beside the new ones.
    m_lineLayer = Node::create();
    m_scrollView->addChild(m_lineLayer);
    m_frameBatch = addBatch(m_scrollView, "technology_08.png");
    m_iconBatch = addBatch(m_scrollView, "science_def_a_1.png");
    if (GlobalData::shared()->scienceInfo.stateReceived)
        updateInfo(nullptr);
    else
        (new ScienceDataInitCommand)->sendAndRelease();
}

std::vector<int> ScienceView::researchIds() const
{
    std::vector<int> ids;
    // Ids without an entry in itemMap are left out, so the callers can look up each id they get.
    for (const int id : numbersOf(rowOf(m_category)->getText("science")))
        if (GlobalData::shared()->scienceInfo.itemMap.contains(id))
            ids.push_back(id);
    return ids;
}

void ScienceView::updateInfo(RefObject* /*object*/)
{
    setTitleName(CCCommonUtils::getNameById(std::to_string(m_category)));
    const std::vector<int> ids = researchIds();
    const int maxRow = lowestRow(ids);
    // Five rows on the phone need 5 * 160 + 50 = 850. This comes before the loop, which may scroll
    // on to a running research.
    showFromTop(m_scrollView, static_cast<float>(grid().rowStep * maxRow + grid().extraHeight));
    for (const int id : ids)
    {
        // Each tab that is touched before the data have come brings another reply.
        if (ScienceCell* earlier = getGuideNode(id))
            earlier->removeFromParent();
        const ScienceItemInfo& research = researchOf(id);
        const Point place = grid().cellAt(research.row, research.column, maxRow);
        ScienceCell* cell = ScienceCell::create(id, m_frameBatch, m_iconBatch);
        cell->setPosition(place);
        cell->setTouchNode(m_infoList);
        m_scrollView->addChild(cell);
        // Puts the cell's origin runningBelowTop under the upper edge of the list. With a list 800
        // high and a phone cell at y = 330 the offset is 800 - 330 - 230 = 240, so the cell
        // appears at 570. If several are running, the last one in the list decides.
        if (cell->isUnlocked() && isBeingResearched(research))
            m_scrollView->setContentOffset(
                {0, m_infoList->getContentSize().height - place.y - grid().runningBelowTop});
    }
    newAddLine(ids, maxRow);
}

void ScienceView::UpdateCellState(RefObject* /*object*/)
{
    const std::vector<int> ids = researchIds();
    // The row count comes from the same ids as in updateInfo, so the lines meet the cells already
    // standing there.
    newAddLine(ids, lowestRow(ids));
}

void ScienceView::newAddLine(const std::vector<int>& ids, int maxRow)
{
    for (const int id : ids)
    {
        const ScienceItemInfo& research = researchOf(id);
        const Point own = grid().lineEndAt(research.row, research.column, maxRow);
        // The relation holds the row and column of each research that leads here. The level of the
        // research at the end of the line decides whether it is lit, so all lines into it look
        // alike.
        for (const auto& [row, column] : exactPairsOf(research.relation))
            m_lineLayer->addChild(createLine(grid().lineEndAt(row, column, maxRow), own, research.level > 0));
    }
}

// For the tutorial

void ScienceView::setAttentionTo(int researchId)
{
    ScienceCell* cell = getGuideNode(researchId);
    if (!cell)
        return;
    cell->setAttention();
    // Half the window's height, not the list's, is the distance kept from the upper edge of the
    // list.
    const float middle = Director::shared()->getWinSize().height / 2;
    m_scrollView->setContentOffset({0, m_infoList->getContentSize().height - cell->getPositionY() - middle});
}

ScienceCell* ScienceView::getGuideNode(int researchId)
{
    for (Node* child : m_scrollView->getContainer()->getChildren())
    {
        auto* cell = dynamic_cast<ScienceCell*>(child);
        if (cell && cell->getResearchId() == researchId)
            return cell;
    }
    return nullptr;
}

Node* ScienceView::getGuideNode(const std::string& researchId)
{
    return getGuideNode(wholeOf(researchId));
}

// Tabs

int ScienceView::tabAt(Touch* touch) const
{
    int tab = researchTabs;
    // Goes from the last tab to the first, so the higher number wins where touch nodes overlap,
    // and ends at 0 when none is hit.
    while (tab > 0 && !isTouchInside(m_tabs[tab - 1].touchNode, touch))
        --tab;
    return tab;
}

bool ScienceView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return tabAt(touch) > 0;
}

void ScienceView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The tab under the lifted finger counts: a touch that begins on tab 1 and ends on tab 3 opens
    // tab 3.
    if (const int tab = tabAt(touch))
    {
        refreshViewContent(tab);
        setButtonState(tab);
    }
}

void ScienceView::refreshViewContent(int tab)
{
    // A number without a category, such as the 0 from onDataRenewed, keeps the present category
    // and just rebuilds the tree.
    if (const auto found = m_tabCategories.find(tab); found != m_tabCategories.end())
        m_category = found->second;
    m_scrollView->removeAllChildren();
    reInitView();
}

void ScienceView::onDataRenewed(RefObject* /*object*/)
{
    // Read before the rebuild and put back after it, because updateInfo scrolls to the top or to a
    // running research.
    const Point place = m_scrollView->getContentOffset();
    refreshViewContent(0);
    m_scrollView->setContentOffset(place);
}

void ScienceView::setButtonState(int tab)
{
    for (int position = 1; position <= researchTabs; ++position)
    {
        const Tab& one = m_tabs[position - 1];
        one.title->setColor(position == tab ? Color3B{206, 178, 111} : Color3B{152, 143, 123});
        one.mark->setVisible(position == tab);
    }
}
