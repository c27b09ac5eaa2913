/*
 * Builds each table row out of several grids from the owner's source and passes taps on to the
 * owner grid by grid. The table asks itself for rows; `tableCellAtIndex` clears a used row, whose
 * grids go into a queue, and fills it through `gridAtIndex`, where the source can take grids back
 * out with `dequeueGrid`.
 */
#include "Ext/GUI/CCMultiColTableView.h"

#include "Ext/GUI/TouchInside.h"

#include <algorithm>

CCMultiColTableView* CCMultiColTableView::create(CCMultiColTableViewDataSource* source, const Size& viewSize,
                                                 Node* container)
{
    auto* table = createWith<CCMultiColTableView>(&TableView::initWithViewSize, viewSize, container);
    if (!table)
        return nullptr;
    table->setMultiTableViewDataSource(source);
    table->setDataSource(table);
    table->setDelegate(table);
    return table;
}

TableViewCell* CCMultiColTableView::dequeueGrid()
{
    while (!m_freeGrids.empty())
    {
        const CCSafeObject<TableViewCell> grid = m_freeGrids.front();
        m_freeGrids.pop_front();
        // A source that keeps its grids itself may have given it out again already.
        if (grid->getParent())
            continue;
        // The queue's reference is gone and the local one ends here, so the autorelease pool keeps
        // the grid alive until the caller has added it.
        grid->retain();
        grid->autorelease();
        return grid;
    }
    return nullptr;
}

int CCMultiColTableView::gridsInRow()
{
    return m_gridSource ? std::max(0, m_gridSource->numberOfGridsInCell(this)) : 0;
}

int CCMultiColTableView::numberOfCellsInTableView(TableView* /*table*/)
{
    return m_gridSource ? m_gridSource->numberOfCellsInTableView(this) : 0;
}

Size CCMultiColTableView::cellSizeForTable(TableView* /*table*/)
{
    if (!m_gridSource)
        return {};
    const Size grid = m_gridSource->gridSizeForTable(this);
    const auto count = static_cast<float>(gridsInRow());
    return getDirection() == ScrollDirection::horizontal ? Size(grid.width, grid.height * count)
                                                         : Size(grid.width * count, grid.height);
}

TableViewCell* CCMultiColTableView::emptyRow()
{
    TableViewCell* row = dequeueCell();
    if (!row)
        return TableViewCell::create();
    for (Node* child : row->getChildren())
    {
        // Queued before the children are removed, since the row's reference may be the last one.
        if (auto* grid = dynamic_cast<TableViewCell*>(child))
            m_freeGrids.emplace_back(grid);
    }
    row->removeAllChildren(true);
    return row;
}

TableViewCell* CCMultiColTableView::tableCellAtIndex(TableView* table, int index)
{
    TableViewCell* row = emptyRow();
    if (!m_gridSource)
        return row;
    const int count = gridsInRow();
    // Mirrors the rows when the order is not 0: of 5 rows, index 0 shows row 4. Grids within a row
    // keep their order.
    const int shown = m_horizontalFillOrder ? numberOfCellsInTableView(table) - 1 - index : index;
    const Size size = m_gridSource->gridSizeForTable(this);
    const bool isColumn = getDirection() == ScrollDirection::horizontal;
    const bool fromTop = getVerticalFillOrder() == TableFillOrder::topDown;
    row->setContentSize(cellSizeForTable(table));
    for (int i = 0; i < count; ++i)
    {
        const int gridIndex = shown * count + i;
        TableViewCell* grid = m_gridSource->gridAtIndex(this, gridIndex);
        if (!grid)
            continue;
        grid->setIndex(gridIndex);
        grid->setObjectID(static_cast<unsigned>(gridIndex));
        grid->setAnchorPoint({0, 0});
        // The y axis points up, so in a column filled from the top the first of 3 grids gets place
        // 2. A missing grid leaves a gap, because places follow `i`.
        const auto place = static_cast<float>(isColumn && fromTop ? count - 1 - i : i);
        grid->setPosition(isColumn ? Point(0, size.height * place) : Point(size.width * place, 0));
        grid->removeFromParent(false);
        row->addChild(grid);
    }
    return row;
}

void CCMultiColTableView::tableCellTouched(TableView* /*table*/, TableViewCell* cell)
{
    // Who hears of a tap may reload the list or close the popup that holds it.
    std::vector<CCSafeObject<TableViewCell>> touched;
    for (Node* child : cell->getChildren())
    {
        auto* grid = dynamic_cast<TableViewCell*>(child);
        if (grid && ::isTouchInside(grid, m_endedTouch))
            touched.emplace_back(grid);
    }
    for (TableViewCell* grid : touched)
    {
        // Checked for each grid, as the call before may have removed the delegate.
        if (m_gridDelegate)
            m_gridDelegate->gridTouched(this, grid);
    }
}

void CCMultiColTableView::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    // `tableCellTouched` is given no touch, so it must be stored before the base class handles the
    // end.
    m_endedTouch = touch;
    TableView::ccTouchEnded(touch, event);
}

void CCMultiColTableView::scrollViewDidScroll(ScrollView* view)
{
    // What the table reports while it scrolls is for the owner.
    setDelegate(m_gridDelegate);
    TableView::scrollViewDidScroll(view);
    // Without this, later taps would go to the owner and not reach `tableCellTouched`.
    setDelegate(this);
}
