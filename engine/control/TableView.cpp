/*
 * Shows a long list by building cells just for the rows in view. Row sizes become running ends in
 * m_ends, from which positions, hit tests and the visible range are worked out. layoutContent runs
 * showRows, which drops rows that left the view, parks their cells in m_free and asks the source
 * for missing ones. reloadData measures everything anew, while removeCellAtIndex patches the ends
 * for one lost row. Source and delegate may call back in; flags turn such nested work into a
 * repeat afterwards.
 */
#include "engine/control/TableView.h"

#include <algorithm>

namespace
{
/** A finger that travelled farther did not tap. */
constexpr float tapDistance = 20;
/** How often a layout follows changes made while it builds cells. */
constexpr int maxRounds = 8;
} // namespace

TableView* TableView::create(TableViewDataSource* source, const Size& viewSize, Node* container)
{
    TableView* table = createWith<TableView>(&TableView::initWithViewSize, viewSize, container);
    if (table)
        table->setDataSource(source);
    return table;
}

bool TableView::initWithViewSize(const Size& viewSize, Node* container)
{
    if (!ScrollView::initWithViewSize(viewSize, container))
        return false;
    setDirection(ScrollDirection::vertical);
    return true;
}

void TableView::setDelegate(ScrollViewDelegate* delegate)
{
    ScrollView::setDelegate(delegate);
    // Null for a delegate that knows no cells: the cell notices are then left out, the scroll
    // notices still go through.
    m_cellDelegate = dynamic_cast<TableViewDelegate*>(delegate);
}

void TableView::setVerticalFillOrder(TableFillOrder order)
{
    m_fillOrder = order;
    for (const Row& row : m_rows)
        place(row);
}

void TableView::reloadData()
{
    // A reload asked for by a callback is noted, not nested. During the first pass it leads to a
    // second; during the second it is ignored, so a source that reloads whenever it is asked
    // cannot loop for ever.
    if (m_reloading || m_layingOut)
    {
        m_reloadAgain = !m_reloadedAgain;
        return;
    }
    KeepAlive keepMe(this);
    m_reloading = true;
    for (const bool again : {false, true})
    {
        m_reloadAgain = false;
        m_reloadedAgain = again;
        // showRows keeps a row whose index is still in view, so without this the old cells would
        // stay.
        while (!m_rows.empty())
            dropRow(m_rows.size() - 1);
        measureRows();
        setContentOffset(isHorizontal() ? Point() : Point(0, minContainerOffset().y), false);
        if (!m_reloadAgain)
            break;
    }
    m_reloading = m_reloadAgain = m_reloadedAgain = false;
}

TableViewCell* TableView::dequeueCell()
{
    if (m_free.empty())
        return nullptr;
    TableViewCell* cell = m_free.back();
    // Popping gives up the list's reference, which may be the last, so the cell is retained first.
    cell->retain();
    cell->autorelease(); // the caller's, who may not keep it
    m_free.pop_back();
    return cell;
}

TableViewCell* TableView::cellAtIndex(int index) const
{
    for (const Row& row : m_rows)
    {
        if (row.index == index)
            return row.cell;
    }
    return nullptr;
}

void TableView::removeCellAtIndex(int index)
{
    if (m_layingOut || index < 0 || index >= static_cast<int>(m_ends.size()))
        return;
    KeepAlive keepMe(this);
    m_layingOut = true;
    // Read before the erase. With ends 40, 100, 150, row 1 has size 60; taking that from what
    // follows leaves 40, 90.
    const float size = m_ends[index] - beginOf(index);
    m_ends.erase(m_ends.begin() + index);
    for (size_t i = index; i < m_ends.size(); ++i)
        m_ends[i] -= size;
    const auto gone =
        std::find_if(m_rows.begin(), m_rows.end(), [&](const Row& row) { return row.index == index; });
    if (gone != m_rows.end())
        dropRow(gone - m_rows.begin());
    for (Row& row : m_rows)
    {
        if (row.index > index)
        {
            --row.index;
            if (row.cell)
                row.cell->setIndex(row.index);
        }
    }
    resizeContainer();
    // Filled from the top, even rows before the gap move, as they are placed from the total
    // length: in that example row 0 sinks from 110 to 50.
    for (const Row& row : m_rows)
        place(row);
    m_layingOut = false;
    layoutContent();
}

void TableView::scrollViewDidScroll(ScrollView* /*view*/)
{
    layoutContent();
    if (ScrollViewDelegate* delegate = getDelegate())
        delegate->scrollViewDidScroll(this);
}

void TableView::reportScroll()
{
    scrollViewDidScroll(this);
}

void TableView::layoutContent()
{
    if (m_layingOut)
    {
        m_layOutAgain = true;
        return;
    }
    KeepAlive keepMe(this);
    m_layingOut = true;
    int round = 0;
    // Building a cell may ask for another layout, which just raises the flag. showRows runs at
    // most eight times, which ends a list whose cells keep changing it.
    do
    {
        m_layOutAgain = false;
        showRows();
    } while (m_layOutAgain && ++round < maxRounds);
    m_layingOut = false;
    // A reload asked for during layout had to wait. Inside a reload, the loop there picks the flag
    // up itself.
    if (m_reloadAgain && !m_reloading)
        reloadData();
}

float TableView::distanceOf(const Point& inContainer) const
{
    // The container's y grows upwards, so filling from the top has to turn it round: with length
    // 150, y 110 lies 40 from the beginning.
    if (isHorizontal())
        return inContainer.x;
    return m_fillOrder == TableFillOrder::topDown ? length() - inContainer.y : inContainer.y;
}

void TableView::measureRows()
{
    const int count = m_source ? std::max(0, m_source->numberOfCellsInTableView(this)) : 0;
    m_ends.resize(count);
    const auto lengthOf = [this](int row)
    {
        const Size size = m_source->tableCellSizeForIndex(this, row);
        // Negative sizes count as zero, so the ends never decrease, which the binary searches rely
        // on.
        return std::max(0.f, isHorizontal() ? size.width : size.height);
    };
    if (count > 0 && m_source->hasEqualCells(this))
    {
        const float length = lengthOf(0);
        for (int i = 0; i < count; ++i)
            m_ends[i] = length * static_cast<float>(i + 1);
    }
    else
    {
        float end = 0;
        for (int i = 0; i < count; ++i)
            m_ends[i] = end += lengthOf(i);
    }
    resizeContainer();
}

void TableView::resizeContainer()
{
    const Size view = getViewSize();
    getContainer()->setContentSize(isHorizontal() ? Size(length(), view.height) : Size(view.width, length()));
}

void TableView::showRows()
{
    const Point offset = getContentOffset();
    const Size view = getViewSize();
    float from = distanceOf(Point(-offset.x, -offset.y));
    float to = distanceOf(Point(view.width - offset.x, view.height - offset.y));
    if (from > to)
        std::swap(from, to);
    // Rows without a height lie at the beginning, however far that is pulled in: none of them is in view.
    from = std::max(from, 0.f);
    // A row that ends exactly where the view begins is out. With ends 40, 100, 150 and a view from
    // 40 to 100, first is 1 and last stops at 2: row 1 alone is shown.
    const int first = static_cast<int>(std::upper_bound(m_ends.begin(), m_ends.end(), from) - m_ends.begin());
    int last = first;
    while (last < static_cast<int>(m_ends.size()) && beginOf(last) < to)
        ++last;

    for (size_t i = m_rows.size(); i-- > 0;)
    {
        if (i < m_rows.size() && (m_rows[i].index < first || m_rows[i].index >= last))
            dropRow(i);
    }
    for (int index = first; index < last; ++index)
    {
        const bool isShown =
            std::any_of(m_rows.begin(), m_rows.end(), [&](const Row& row) { return row.index == index; });
        if (!isShown && m_source)
            addRow(index, m_source->tableCellAtIndex(this, index));
    }
}

void TableView::addRow(int index, TableViewCell* cell)
{
    // Holds the cell while m_free and its old parent let go of it.
    const Row row{index, cell};
    if (cell)
    {
        // A source that keeps its cells itself may hand out one that waits for reuse or serves another row.
        std::erase(m_free, cell);
        // The row that loses its cell keeps its entry, so showRows takes it as shown and does not
        // ask for it again while it stays in view.
        for (Row& other : m_rows)
        {
            if (other.cell == cell)
                other.cell = nullptr;
        }
        cell->removeFromParent(false);
    }
    m_rows.insert(std::upper_bound(m_rows.begin(), m_rows.end(), row,
                                   [](const Row& one, const Row& other) { return one.index < other.index; }),
                  row);
    if (!cell)
        return;
    cell->setIndex(index);
    place(row);
    getContainer()->addChild(cell);
}

void TableView::place(const Row& row)
{
    if (!row.cell || row.index >= static_cast<int>(m_ends.size()))
        return;
    // Makes the position the lower-left corner. From the top, row 1 of ends 40, 100, 150 sits at
    // 150 - 100 = 50 and reaches up to 110.
    row.cell->setAnchorPoint({0, 0});
    if (isHorizontal())
        row.cell->setPosition(Point(beginOf(row.index), 0));
    else if (m_fillOrder == TableFillOrder::topDown)
        row.cell->setPosition(Point(0, length() - m_ends[row.index]));
    else
        row.cell->setPosition(Point(0, beginOf(row.index)));
}

void TableView::dropRow(size_t position)
{
    // The copy keeps the cell alive once the row is erased. The delegate can no longer find it by
    // index, but the cell still knows its own index until reset.
    const Row row = m_rows[position];
    m_rows.erase(m_rows.begin() + static_cast<ptrdiff_t>(position));
    if (!row.cell)
        return;
    if (row.index == m_touchedRow && m_cellDelegate)
        m_cellDelegate->tableCellUnhighlight(this, row.cell);
    if (m_cellDelegate)
        m_cellDelegate->tableCellWillRecycle(this, row.cell);
    row.cell->removeFromParent(true);
    row.cell->reset();
    m_free.push_back(row.cell);
}

int TableView::rowAt(Touch* touch) const
{
    const float distance = distanceOf(getContainer()->convertTouchToNodeSpace(touch));
    if (distance < 0 || distance >= length())
        return -1;
    // A row owns its beginning, not its end: with ends 40, 100, distance 40 is row 1.
    return static_cast<int>(std::upper_bound(m_ends.begin(), m_ends.end(), distance) - m_ends.begin());
}

bool TableView::ccTouchBegan(Touch* touch, TouchEvent* event)
{
    if (!ScrollView::ccTouchBegan(touch, event))
        return false;
    unhighlight();
    if (m_touches.size() != 1 || touch->hasStoppedList())
        return true;
    m_touchedRow = rowAt(touch);
    TableViewCell* cell = cellAtIndex(m_touchedRow);
    if (cell && m_cellDelegate)
        m_cellDelegate->tableCellHighlight(this, cell);
    return true;
}

void TableView::ccTouchMoved(Touch* touch, TouchEvent* event)
{
    KeepAlive keepMe(this);
    ScrollView::ccTouchMoved(touch, event);
    if (m_touchMoved)
        unhighlight();
}

void TableView::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    KeepAlive keepMe(this);
    // Judged before the base class handles the touch, which may change what is compared here.
    const bool isTap = m_touches.size() == 1 && m_touches.front() == touch && !m_touchMoved &&
                       m_touchedRow >= 0 &&
                       touch->getLocation().distance(touch->getStartLocation()) <= tapDistance &&
                       rowAt(touch) == m_touchedRow;
    TableViewCell* cell = isTap ? cellAtIndex(m_touchedRow) : nullptr;
    KeepAlive keepCell(cell);
    ScrollView::ccTouchEnded(touch, event);
    unhighlight();
    if (cell && m_cellDelegate)
        m_cellDelegate->tableCellTouched(this, cell);
}

void TableView::ccTouchCancelled(Touch* touch, TouchEvent* event)
{
    KeepAlive keepMe(this);
    unhighlight();
    ScrollView::ccTouchCancelled(touch, event);
}

void TableView::unhighlight()
{
    TableViewCell* cell = cellAtIndex(m_touchedRow);
    // Cleared before the delegate is told, so a nested call finds nothing left to unhighlight.
    m_touchedRow = -1;
    if (cell && m_cellDelegate)
        m_cellDelegate->tableCellUnhighlight(this, cell);
}
