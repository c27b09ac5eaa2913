/*
 * Turns a table of several columns into a list that is driven by two functions, one for the number
 * of entries and one for the cell of an entry. The list is its own data source and table delegate,
 * while m_reports passes grid taps and scrolling on to it. With one column the table's rows are
 * the cells themselves; with more, the base class handles rows that hold grids. Both gentle
 * reloads read the offset before reloadData and clamp it afterwards, because the ends may have
 * moved.
 */
#include "view/shapes/ListView.h"

#include <algorithm>

ListView* ListView::in(Node* holder, const Size& cellSize, Count count, Fill fill)
{
    // Without its holder the list is never seen, and the view works on.
    auto* list = createWith<ListView>(&TableView::initWithViewSize,
                                      holder ? holder->getContentSize() : Size(), nullptr);
    list->m_cellSize = cellSize;
    list->m_count = std::move(count);
    list->m_fill = std::move(fill);
    // The functions are stored before the list becomes its own data source, since a question from
    // the table would otherwise call an empty std::function, which throws.
    list->setMultiTableViewDataSource(list);
    list->setMultiColTableViewDelegate(&list->m_reports);
    list->setDataSource(list);
    list->setDelegate(list);
    list->setVerticalFillOrder(TableFillOrder::topDown);
    if (holder)
        holder->addChild(list);
    return list;
}

TableViewCell* ListView::shownCell(int index) const
{
    // With 3 columns, entry 7 lies in row 7 / 3 = 2. Its grid is then found by its own index,
    // which counts through the whole list.
    TableViewCell* row = cellAtIndex(index / m_columns);
    if (!row || m_columns == 1)
        return row;
    for (Node* child : row->getChildren())
    {
        auto* grid = dynamic_cast<TableViewCell*>(child);
        if (grid && grid->getIndex() == index)
            return grid;
    }
    return nullptr;
}

// Reloads

void ListView::reloadInPlace()
{
    const Point offset = getContentOffset();
    // The lowest offset shows the top. At -500 with a lowest of -600 the list is 100 from its top;
    // if the reload makes the lowest -800, it is placed at -700.
    const float fromTop = offset.y - minContainerOffset().y;
    reloadData();
    placeWithinEnds({offset.x, minContainerOffset().y + fromTop});
}

void ListView::reloadAtSameOffset()
{
    const Point offset = getContentOffset();
    reloadData();
    placeWithinEnds(offset);
}

/** What does not fill the view rests at its beginning. */
void ListView::placeWithinEnds(const Point& offset)
{
    const Point lowest = minContainerOffset();
    // The last bound wins when the content is short: with a lowest y of 150, an offset of -20
    // stays -20 after the min and becomes 150 by the max. For x the last bound is 0.
    setContentOffset(
        {std::min(std::max(offset.x, lowest.x), 0.f), std::max(std::min(offset.y, 0.f), lowest.y)});
}

// What the player does

void ListView::onPullPastEnd(float distance, std::function<void()> pulled)
{
    m_pullDistance = distance;
    m_pulled = std::move(pulled);
}

float ListView::pastEnd()
{
    // Content that is shorter than the view rests at a positive offset, so the pull is measured
    // from there: resting at 150 and drawn to 180, it is 30 past the end.
    return getContentOffset().y - std::max(minContainerOffset().y, 0.f);
}

void ListView::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    // A handler that runs below may remove the list, and members are still used after it.
    const KeepAlive keepMe(this);
    // Measured before the base class handles the release, which can end the drag and move the
    // list. The second look at isDragging then makes sure that the drag is really over.
    const bool isPull = m_pulled && isDragging() && pastEnd() > m_pullDistance;
    m_endingTouch = touch;
    CCMultiColTableView::ccTouchEnded(touch, event);
    m_endingTouch = nullptr;
    if (isPull && !isDragging())
        m_pulled();
}

void ListView::tapped(const TableViewCell* cell)
{
    if (m_tapped && has(cell->getIndex()))
        m_tapped(cell->getIndex());
}

void ListView::scrolled()
{
    // With a lowest offset of -600 and a slack of 20 the list stops at -620. Once it is set to the
    // stop the strict comparison fails, so a scroll reported by setContentOffset does not set it
    // again.
    const float stop = minContainerOffset().y - m_slackAtTop;
    if (m_slackAtTop >= 0 && getContentOffset().y < stop)
        setContentOffset({0, stop});
    if (m_scrolled)
        m_scrolled();
}

void ListView::Reports::gridTouched(CCMultiColTableView* table, TableViewCell* grid)
{
    static_cast<ListView*>(table)->tapped(grid);
}

void ListView::Reports::scrollViewDidScroll(ScrollView* view)
{
    static_cast<ListView*>(view)->scrolled();
}

// What the table asks

int ListView::numberOfCellsInTableView(CCMultiColTableView* /*table*/)
{
    // Rounds up: 7 entries in 3 columns need (7 + 2) / 3 = 3 rows. No entries give the spare rows
    // alone.
    return (static_cast<int>(m_count()) + m_columns - 1) / m_columns + m_spareRows;
}

TableViewCell* ListView::gridAtIndex(CCMultiColTableView* /*table*/, int index)
{
    // The last row may have more places than entries: 7 entries in 3 columns leave places 7 and 8
    // without a cell.
    return has(index) ? m_fill(index) : nullptr;
}

Size ListView::tableCellSizeForIndex(TableView* table, int index)
{
    // Spare rows lie beyond the count, so they take the common size and m_sizeOf is not asked.
    return m_sizeOf && has(index) ? m_sizeOf(index) : cellSizeForTable(table);
}

TableViewCell* ListView::tableCellAtIndex(TableView* table, int index)
{
    return m_columns > 1 ? CCMultiColTableView::tableCellAtIndex(table, index) : gridAtIndex(this, index);
}

void ListView::tableCellTouched(TableView* table, TableViewCell* cell)
{
    if (m_columns > 1)
        CCMultiColTableView::tableCellTouched(table, cell);
    else
        tapped(cell);
}

// Holders and scroll views

void growDownward(Node* node, float height)
{
    if (!node)
        return;
    // For a node placed by its lower edge: from 100 with a height of 200, 50 more give 50 and 250,
    // and the upper edge stays at 300.
    node->moveBy(0, -height);
    node->growBy(0, height);
}

ScrollView* scrollIn(Node* holder, int touchPriority)
{
    ScrollView* view = ScrollView::create(holder ? holder->getContentSize() : Size());
    view->setDirection(ScrollDirection::vertical);
    view->setTouchPriority(touchPriority);
    if (holder)
        holder->addChild(view);
    return view;
}

void showFromTop(ScrollView* view, float contentHeight)
{
    const Size size = view->getViewSize();
    view->setContentSize({size.width, contentHeight});
    // A view of 400 with content of 1000 starts at -600; content of 300 starts at 100, so its top
    // still meets the view's.
    view->setContentOffset({0, size.height - contentHeight});
}
