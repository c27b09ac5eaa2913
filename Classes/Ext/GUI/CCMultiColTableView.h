#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/control/TableView.h"
#include "engine/input/Touch.h"

#include <deque>

class CCMultiColTableView;

/** Gives the grids of a table, several to a row. */
class CCMultiColTableViewDataSource
{
public:
    virtual ~CCMultiColTableViewDataSource() = default;
    /** Null leaves the place empty. Ask the table for a grid to reuse first. */
    virtual TableViewCell* gridAtIndex(CCMultiColTableView* table, int index) = 0;
    /** The rows. */
    virtual int numberOfCellsInTableView(CCMultiColTableView* table) = 0;
    virtual int numberOfGridsInCell(CCMultiColTableView* table) = 0;
    virtual Size gridSizeForTable(CCMultiColTableView* table) = 0;
};

class CCMultiColTableViewDelegate : public TableViewDelegate
{
public:
    virtual void gridTouched(CCMultiColTableView* table, TableViewCell* grid) = 0;
};

/** 0: the first row comes first. Anything else turns the rows round. */
using CCTableViewHorizontalFillOrder = int;

/**
 * The list of nearly every screen: a table whose rows hold several grids each, side by side, or one above the
 * other when it scrolls sideways. It is its own data source and delegate; the owner gives grids and hears of
 * taps on them. Neither owner is kept alive.
 */
class CCMultiColTableView : public TableView, public TableViewDataSource, public TableViewDelegate
{
public:
    /** Loads nothing until `reloadData`. */
    static CCMultiColTableView* create(CCMultiColTableViewDataSource* source, const Size& viewSize,
                                       Node* container = nullptr);
    /** A grid that left the view, the longest free first, or null. */
    TableViewCell* dequeueGrid();

    virtual CCMultiColTableViewDataSource* getMultiTableViewDataSource() { return m_gridSource; }
    virtual void setMultiTableViewDataSource(CCMultiColTableViewDataSource* source) { m_gridSource = source; }
    virtual CCMultiColTableViewDelegate* getMultiColTableViewDelegate() { return m_gridDelegate; }
    virtual void setMultiColTableViewDelegate(CCMultiColTableViewDelegate* delegate)
    {
        m_gridDelegate = delegate;
    }
    virtual CCTableViewHorizontalFillOrder getHorizontalFillOrder() { return m_horizontalFillOrder; }
    virtual void setHorizontalFillOrder(CCTableViewHorizontalFillOrder order)
    {
        m_horizontalFillOrder = order;
    }

    // What the table asks of itself.
    int numberOfCellsInTableView(TableView* table) override;
    Size cellSizeForTable(TableView* table) override;
    bool hasEqualCells(TableView* /*table*/) override { return true; }
    TableViewCell* tableCellAtIndex(TableView* table, int index) override;
    void tableCellTouched(TableView* table, TableViewCell* cell) override;
    void scrollViewDidScroll(ScrollView* view) override;
    void scrollViewDidZoom(ScrollView* /*view*/) override {}
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    int gridsInRow();
    /** A row to reuse, whose grids are free now, or a new one. */
    TableViewCell* emptyRow();

    CCSafeObject<Touch> m_endedTouch;
    std::deque<CCSafeObject<TableViewCell>> m_freeGrids;
    CCMultiColTableViewDataSource* m_gridSource = nullptr;
    CCMultiColTableViewDelegate* m_gridDelegate = nullptr;
    CCTableViewHorizontalFillOrder m_horizontalFillOrder = 0;
};
