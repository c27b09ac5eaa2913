#pragma once

#include "engine/base/Ref.h"
#include "engine/control/ScrollView.h"
#include "engine/control/TableViewCell.h"

#include <vector>

class TableView;

class TableViewDataSource
{
public:
    virtual ~TableViewDataSource() = default;
    virtual int numberOfCellsInTableView(TableView* table) = 0;
    virtual Size cellSizeForTable(TableView* /*table*/) { return {}; }
    /** It alone decides; asked in row order, once a reload. */
    virtual Size tableCellSizeForIndex(TableView* table, int /*index*/) { return cellSizeForTable(table); }
    /** Then only the first row is asked for its size, and a long list opens as quickly as a short one. */
    virtual bool hasEqualCells(TableView* /*table*/) { return false; }
    /** May be null. Ask the table for a cell to reuse first. */
    virtual TableViewCell* tableCellAtIndex(TableView* table, int index) = 0;
};

class TableViewDelegate : public ScrollViewDelegate
{
public:
    virtual void tableCellTouched(TableView* /*table*/, TableViewCell* /*cell*/) {}
    virtual void tableCellHighlight(TableView* /*table*/, TableViewCell* /*cell*/) {}
    virtual void tableCellUnhighlight(TableView* /*table*/, TableViewCell* /*cell*/) {}
    virtual void tableCellWillRecycle(TableView* /*table*/, TableViewCell* /*cell*/) {}
};

enum class TableFillOrder
{
    topDown,
    bottomUp
};

/** A list that only holds the cells in view. Holds them itself, so its container may be emptied by others. */
class TableView : public ScrollView
{
public:
    /** Loads nothing until `reloadData`. */
    static TableView* create(TableViewDataSource* source, const Size& viewSize, Node* container = nullptr);
    bool initWithViewSize(const Size& viewSize, Node* container = nullptr) override;

    virtual void setDataSource(TableViewDataSource* source) { m_source = source; }
    virtual TableViewDataSource* getDataSource() const { return m_source; }
    /** A `TableViewDelegate` hears of cells too. */
    void setDelegate(ScrollViewDelegate* delegate) override;
    virtual void setVerticalFillOrder(TableFillOrder order);
    virtual TableFillOrder getVerticalFillOrder() const { return m_fillOrder; }

    /** Done when it returns, with the list at its beginning; called during a reload it runs once more after
     * it. */
    virtual void reloadData();
    /** A cell that left the view, or null. */
    virtual TableViewCell* dequeueCell();
    /** Null when not built. */
    virtual TableViewCell* cellAtIndex(int index) const;
    /** The source has dropped the row already. */
    virtual void removeCellAtIndex(int index);

    /** Lays out the cells, then tells the delegate. */
    virtual void scrollViewDidScroll(ScrollView* view);
    virtual void scrollViewDidZoom(ScrollView* /*view*/) {}

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

protected:
    void reportScroll() override;
    void layoutContent() override;

private:
    struct Row
    {
        int index;
        Ref<TableViewCell> cell; // null when the source gave none
    };

    bool isHorizontal() const { return getDirection() == ScrollDirection::horizontal; }
    float beginOf(int row) const { return row > 0 ? m_ends[row - 1] : 0; }
    float length() const { return m_ends.empty() ? 0 : m_ends.back(); }
    /** From the first row's beginning to a place in the container. */
    float distanceOf(const Point& inContainer) const;
    int rowAt(Touch* touch) const; // -1 for none
    void measureRows();
    void resizeContainer();
    void showRows();
    void addRow(int index, TableViewCell* cell);
    void place(const Row& row);
    void dropRow(size_t position);
    void unhighlight();

    TableViewDataSource* m_source = nullptr;
    TableViewDelegate* m_cellDelegate = nullptr;
    std::vector<float> m_ends; // of each row, from the first one's beginning
    std::vector<Row> m_rows;   // those in view, by index
    std::vector<Ref<TableViewCell>> m_free;
    int m_touchedRow = -1;
    TableFillOrder m_fillOrder = TableFillOrder::bottomUp;
    bool m_reloading = false;
    bool m_reloadAgain = false;   // asked for during one
    bool m_reloadedAgain = false; // and under way
    bool m_layingOut = false;
    bool m_layOutAgain = false;
};
