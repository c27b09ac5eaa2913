#pragma once

#include "engine/base/Geometry.h"
#include "engine/control/TableView.h"

class Node;
class TableViewCell;
class CCMultiColTableView;

/** Gives the grids of a table, several to a row. */
class CCMultiColTableViewDataSource
{
public:
    virtual ~CCMultiColTableViewDataSource() = default;
    /** Null for none. Ask the table for a grid to reuse first. */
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

/** A table whose rows hold several grids each. */
class CCMultiColTableView : public TableView
{
public:
    static CCMultiColTableView* create(CCMultiColTableViewDataSource* source, const Size& viewSize,
                                       Node* container = nullptr);
    /** A grid that left the view, or null. */
    TableViewCell* dequeueGrid();
    virtual void setMultiColTableViewDelegate(CCMultiColTableViewDelegate* delegate);
    virtual CCMultiColTableViewDelegate* getMultiColTableViewDelegate();
};
