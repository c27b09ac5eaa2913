#pragma once

#include "Ext/GUI/CCMultiColTableView.h"

#include <functional>

/**
 * A list that fills a node of a layout, from the top down, and asks its view only how many entries there are
 * and for the cell of one:
 *
 *     m_list = ListView::in(m_infoList, {600, 160}, [this] { return m_bundles.size(); },
 *                           [this](int i) { return m_list->cell<BundleCell>(m_bundles[i]); });
 *     m_list->setTouchPriority(3);
 *     m_list->reloadData();
 *
 * It is a table like any other: it shows nothing before a reload, takes touches at priority 0 unless told
 * otherwise, and can be turned sideways. No function is asked about an entry beyond the count.
 */
class ListView : public CCMultiColTableView, private CCMultiColTableViewDataSource
{
public:
    using Count = std::function<size_t()>;
    using Fill = std::function<TableViewCell*(int index)>;

    static ListView* in(Node* holder, const Size& cellSize, Count count, Fill fill);

    /** For `fill`: a cell that left the view, after its `setData(args...)`, or `Cell::create(args...)`. */
    template <class Cell, class... Args>
    Cell* cell(Args&&... args)
    {
        auto* reused = dynamic_cast<Cell*>(freeCell());
        if (!reused)
            return Cell::create(args...);
        reused->setData(args...);
        return reused;
    }
    /** Null when the entry is out of view. */
    TableViewCell* shownCell(int index) const;

    // Its form; before the first reload
    void setColumns(int columns) { m_columns = columns; }
    /** Rows of different sizes, in one column. */
    void setCellSizes(std::function<Size(int index)> sizeOf) { m_sizeOf = std::move(sizeOf); }
    /** Empty rows after the last entry. */
    void setSpareRows(int rows) { m_spareRows = rows; }
    /** It cannot be pulled down farther than this beyond its first row. */
    void stopAtTop(float slack = 0) { m_slackAtTop = slack; }

    // Other reloads than `reloadData`, which shows the beginning. Neither leaves it beyond an end.
    /** At the same distance from its beginning: rows that come or go below move nothing. */
    void reloadInPlace();
    /** At the same offset, which is the same distance from its lower end. */
    void reloadAtSameOffset();

    // What the player does
    /** With several columns, only a cell that has a size can be tapped. */
    void onTap(std::function<void(int index)> tapped) { m_tapped = std::move(tapped); }
    /** Only for `onTap`, where the place in the cell matters. */
    Touch* tappingTouch() const { return m_endingTouch; }
    void onScroll(std::function<void()> scrolled) { m_scrolled = std::move(scrolled); }
    /** The finger lets go of the list more than that far beyond its last row: time for the next page. */
    void onPullPastEnd(float distance, std::function<void()> pulled);
    /** Negative while there is more below. */
    float pastEnd();

    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    /** What the table of several columns reports to. */
    struct Reports : CCMultiColTableViewDelegate
    {
        void gridTouched(CCMultiColTableView* table, TableViewCell* grid) override;
        void scrollViewDidScroll(ScrollView* view) override;
    };

    bool has(int index) const { return index >= 0 && static_cast<size_t>(index) < m_count(); }
    TableViewCell* freeCell() { return m_columns > 1 ? dequeueGrid() : dequeueCell(); }
    void placeWithinEnds(const Point& offset);
    void tapped(const TableViewCell* cell);
    void scrolled();

    int numberOfCellsInTableView(CCMultiColTableView* table) override;
    int numberOfGridsInCell(CCMultiColTableView* /*table*/) override { return m_columns; }
    Size gridSizeForTable(CCMultiColTableView* /*table*/) override { return m_cellSize; }
    TableViewCell* gridAtIndex(CCMultiColTableView* table, int index) override;
    // In one column the cells are the rows themselves.
    bool hasEqualCells(TableView* /*table*/) override { return !m_sizeOf; }
    Size tableCellSizeForIndex(TableView* table, int index) override;
    TableViewCell* tableCellAtIndex(TableView* table, int index) override;
    void tableCellTouched(TableView* table, TableViewCell* cell) override;

    Count m_count;
    Fill m_fill;
    Size m_cellSize;
    std::function<Size(int)> m_sizeOf;
    int m_columns = 1;
    int m_spareRows = 0;
    float m_slackAtTop = -1; // no stop
    float m_pullDistance = 0;
    std::function<void(int)> m_tapped;
    std::function<void()> m_scrolled;
    std::function<void()> m_pulled;
    Touch* m_endingTouch = nullptr;
    Reports m_reports;
};

/** Makes a node that much higher while its upper edge stays: a list's holder, in a higher window. */
void growDownward(Node* node, float height);

/** A scroll view that fills a node of a layout, to be filled by hand; it scrolls up and down. */
ScrollView* scrollIn(Node* holder, int touchPriority = 0);

/** Gives a scroll view that is filled by hand its content's height, and shows the top of it. */
void showFromTop(ScrollView* view, float contentHeight);
