/*
 * Checks that the cost of a list doesn't grow with its length. measureList runs the same action on
 * one table, first with 20 rows as the unit and then with 10,000 as what is measured. Bag supplies
 * the grids and the row count, which open changes before it reloads the table.
 */
#include "Bench.h"

#include "Ext/GUI/CCMultiColTableView.h"

#include <algorithm>

namespace
{
constexpr int shortList = 20;
constexpr int longList = 10000;

/** Four grids a row, each with a child. */
class Bag : public CCMultiColTableViewDataSource
{
public:
    TableViewCell* gridAtIndex(CCMultiColTableView* table, int) override
    {
        // A grid that comes back still has its child, so only new ones get one.
        if (TableViewCell* grid = table->dequeueGrid())
            return grid;
        TableViewCell* grid = TableViewCell::create();
        grid->addChild(Node::create());
        return grid;
    }
    int numberOfCellsInTableView(CCMultiColTableView*) override { return rows; }
    int numberOfGridsInCell(CCMultiColTableView*) override { return 4; }
    Size gridSizeForTable(CCMultiColTableView*) override { return {150, 150}; }

    int rows = 0;
};

void open(CCMultiColTableView* table, Bag& bag, int rows)
{
    AutoreleasePool pool;
    bag.rows = rows;
    table->reloadData();
}

/** Over the length of the short list, from the top. */
void scroll(CCMultiColTableView* table)
{
    AutoreleasePool pool;
    // 20 rows of 150 are 3000 high and the view is 800, so 2200 is all the way there is in the
    // short list. Steps of 20 make 110 offsets, the same for both lengths.
    const float top = table->minContainerOffset().y;
    for (float way = 0; way < 2200; way += 20)
        table->setContentOffset({0, top + way});
}

void measureList(const char* unit, void (*act)(CCMultiColTableView*, Bag&, int))
{
    AutoreleasePool pool;
    Bag bag;
    CCMultiColTableView* table = CCMultiColTableView::create(&bag, {600, 800});
    table->setVerticalFillOrder(TableFillOrder::topDown);
    open(table, bag, shortList);
    measureInRunsOf(unit, [&] { act(table, bag, shortList); });
    // scroll ignores the row count it is given, so the table must have its 10,000 rows before the
    // action runs.
    open(table, bag, longList);
    measure([&] { act(table, bag, longList); });
}
} // namespace

BENCH("opening a list of 10,000 rows", 1.5)
{
    measureList("openings of one with 20", open);
}

BENCH("scrolling a list of 10,000 rows", 1.5)
{
    measureList("scrolls of one with 20", [](CCMultiColTableView* table, Bag&, int) { scroll(table); });
}
