/*
 * Drives two scrolling views, the multi-column table and the arc-shaped selector, with simulated
 * touches and passing time. For the table the fixture is data source and delegate at once: the
 * table asks it for grids and reports taps, scrolling and recycled rows to it, and the tests
 * compare its counters and lists. For the selector a small owner object notes the current index on
 * each callback. In both, the settings must be in place before the view is loaded or reloaded,
 * since that is when they take effect.
 */
#include "Ext/GUI/CCMultiColTableView.h"
#include "engine/action/Action.h"
#include "engine/base/ValueArray.h"
#include "engine/node/Scene.h"
#include "kit/Screen.h"
#include "model/ArcInfo.h"
#include "view/guiExt/ArcScrollView.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
/** Grids of 100 x 50 in a table of 200 x 200 at the lower left; the last ones may be missing. */
class Grids : public Screen, public CCMultiColTableViewDataSource, public CCMultiColTableViewDelegate
{
protected:
    // Asks the table for a used grid first and creates one only when there is none, so the counter
    // gives the number of grids that really exist. Null for an index past the items leaves a gap
    // in the row.
    TableViewCell* gridAtIndex(CCMultiColTableView* table, int index) override
    {
        if (index >= items)
            return nullptr;
        TableViewCell* grid = table->dequeueGrid();
        if (!grid)
        {
            grid = TableViewCell::create();
            ++made;
        }
        grid->setContentSize(size);
        return grid;
    }
    int numberOfCellsInTableView(CCMultiColTableView*) override { return rows; }
    int numberOfGridsInCell(CCMultiColTableView*) override { return columns; }
    Size gridSizeForTable(CCMultiColTableView*) override { return size; }
    void gridTouched(CCMultiColTableView* table, TableViewCell* grid) override
    {
        // The index is noted before the table may be removed, since the grid might not outlive its
        // table.
        touched.push_back(grid->getIndex());
        if (closes)
            table->removeFromParent();
    }
    void scrollViewDidScroll(ScrollView*) override { ++scrolls; }
    void tableCellWillRecycle(TableView*, TableViewCell* cell) override
    {
        recycled.push_back(cell->getIndex());
    }

    CCMultiColTableView* table()
    {
        // This local hides the counter of the same name. The grids requested by reloadData below
        // are still counted in the member, by gridAtIndex.
        CCMultiColTableView* made = CCMultiColTableView::create(this, {200, 200});
        made->setVerticalFillOrder(TableFillOrder::topDown);
        made->setMultiColTableViewDelegate(this);
        scene()->addChild(made);
        made->reloadData();
        return made;
    }
    /** By index, where the grids of a row stand in it. */
    static std::map<int, Point> placesIn(TableViewCell* row)
    {
        // Sorted by index, so the comparison doesn't depend on the order of the row's children.
        // Each child has to be a TableViewCell, since the result of the cast is used unchecked.
        std::map<int, Point> places;
        for (Node* grid : row->getChildren())
            places[dynamic_cast<TableViewCell*>(grid)->getIndex()] = grid->getPosition();
        return places;
    }

    Size size{100, 50};
    int rows = 10;
    int columns = 2;
    int items = 1000;
    int made = 0;
    int scrolls = 0;
    bool closes = false;
    std::vector<int> touched;
    std::vector<int> recycled;
};
} // namespace

TEST_F(Grids, LieInTheirRow)
{
    using Places = std::map<int, Point>;
    // Two grids of 100 x 50 make a row of 200 x 50, or a column of 100 x 100 when scrolling
    // sideways. Heights count upwards, so filling from the top puts grid 0 at 50 and grid 1 at 0.
    // Turned round, the first row holds the last grids, 18 and 19; with 19 items only 18 exists.
    const struct
    {
        ScrollDirection direction;
        TableFillOrder fill;
        int turned;
        Places first; // of the first row
    } cases[] = {
        {ScrollDirection::vertical, TableFillOrder::topDown, 0, {{0, {0, 0}}, {1, {100, 0}}}},
        {ScrollDirection::vertical, TableFillOrder::topDown, 1, {{18, {0, 0}}}},
        {ScrollDirection::horizontal, TableFillOrder::topDown, 0, {{0, {0, 50}}, {1, {0, 0}}}},
        {ScrollDirection::horizontal, TableFillOrder::bottomUp, 0, {{0, {0, 0}}, {1, {0, 50}}}},
    };
    items = 19;
    CCMultiColTableView* list = table();
    for (const auto& [direction, fill, turned, first] : cases)
    {
        list->setDirection(direction);
        list->setVerticalFillOrder(fill);
        list->setHorizontalFillOrder(turned);
        // The directions changed above show in the cells only after the reload.
        list->reloadData();
        EXPECT_EQ(placesIn(list->cellAtIndex(0)), first);
        const bool isColumn = direction == ScrollDirection::horizontal;
        EXPECT_EQ(list->cellAtIndex(0)->getContentSize(), isColumn ? Size(100, 100) : Size(200, 50));
    }
}

TEST_F(Grids, AreMadeOnceAndReused)
{
    rows = 10000;
    items = 20000;
    CCMultiColTableView* list = table();
    // The view is 200 high and a row 50, so four rows of two grids are visible, however many rows
    // there are.
    EXPECT_EQ(made, 8);
    // All the grids are in use, so there is none to hand out again.
    EXPECT_FALSE(list->dequeueGrid());
    scrolls = 0;
    const float top = list->getContentOffset().y;
    for (int step = 1; step <= 100; ++step)
        list->setContentOffset({0, top + 30.f * static_cast<float>(step)});
    // Between two row borders the view touches five rows, which makes 10 grids; the limit leaves
    // room for one row more.
    EXPECT_LE(made, 12);
    EXPECT_EQ(scrolls, 100);
    // 100 steps of 30 make 3000, and at 50 a row 60 rows have left the view. Each must be reported
    // just once.
    EXPECT_EQ(recycled.size(), 60u);
    // The table stays the delegate of its own base class and passes events on; the fixture is set
    // as the separate multi-column delegate.
    EXPECT_EQ(list->getDelegate(), list);
}

TEST_F(Grids, TellOfTaps)
{
    CCMultiColTableView* list = table();
    // The top row covers the heights from 150 to 200 and its second grid starts at 100, so this
    // hits grid 1.
    touch(Point(150, 175));
    EXPECT_THAT(touched, ElementsAre(1));
    // The two grids now end at 180, which leaves a strip on the right that belongs to the row but
    // to no grid.
    size = {90, 50};
    list->reloadData();
    touch(Point(195, 175)); // beside the grids
    // A drag must not count as a tap on the grid where it began, so the list still holds just the
    // first tap.
    drag({50, 20}, {50, 120});
    EXPECT_THAT(touched, ElementsAre(1));
    pass(2s);

    // Without a delegate, tapping and scrolling have nobody to tell and must still work.
    list->setMultiColTableViewDelegate(nullptr);
    touch(Point(50, 175));
    drag({50, 20}, {50, 60});
    pass(2s);
    list->setMultiColTableViewDelegate(this);
    // The table is now removed from inside its own callback, so it has to get through the rest of
    // its touch handling after that. The tap must be reported once.
    closes = true;
    touched.clear();
    touch(Point(50, 100));
    EXPECT_EQ(touched.size(), 1u);
}

TEST_F(Grids, TakeAnySize)
{
    CCMultiColTableView* list = table();
    // Sizes and column counts that can't be divided by. Without a height all 10000 rows would fit
    // into the view at once, so the limit on the grids made shows that the table doesn't try to
    // fill it.
    for (const Size& odd : {Size(0, 0), Size(100, 0), Size(-100, -50), Size(0, 50)})
    {
        for (const int count : {0, 2, -1})
        {
            size = odd;
            columns = count;
            rows = 10000;
            made = 0;
            list->reloadData();
            list->setContentOffset({0, 100});
            drag({100, 20}, {100, 150});
            EXPECT_LE(made, 20) << odd.width << " x " << odd.height;
        }
    }
    rows = -5;
    list->reloadData();
    EXPECT_FALSE(list->cellAtIndex(0));
}

namespace
{
/** Seven items, the fourth selected, in the middle of the screen. */
class ArcSelector : public Screen
{
protected:
    // Notes the index the selector has at the moment of the call. take() hands over the list and
    // empties it, so each check sees only what came since the last one.
    class Owner : public RefObject
    {
    public:
        void changed() { heard.push_back(selector->m_currentIndex); }
        std::vector<int> take() { return std::exchange(heard, {}); }
        std::vector<int> heard;
        ArcScrollView* selector = nullptr;
    };

    ArcScrollView* open(int count = 7, int start = 3)
    {
        auto* items = ValueArray::create();
        for (int i = 0; i < count; ++i)
            items->add(
                autoreleased(new ArcInfo(i, "Item", "picture.png", i == 1, 100, -1, i == 2 ? "101" : "")));
        ArcScrollView* made = ArcScrollView::create(items, 2, start);
        // Set before the callback is registered, because changed() reads through this pointer.
        owner.selector = made;
        made->setCallback(&owner, &Owner::changed);
        made->setPosition(100, 568);
        scene()->addChild(made);
        pass(1s);
        return made;
    }

    Owner owner;
    const Point frame{217, 568};
};
} // namespace

TEST_F(ArcSelector, StopsWithAnItemInTheFrame)
{
    open();
    // The cases build on each other: each starts at the index where the one before it ended, so
    // they can't be reordered or left out singly. From 3 the way goes over 4, 3, 3, 4, 3, 2 and 3
    // to 6, the last of seven, where the same pull once more changes nothing.
    const struct
    {
        Point from;
        float way;
        Seconds time;
        int ends;
    } cases[] = {
        {frame, 100, 1s, 4},                    // pulled up slowly: the next one below
        {frame, -100, 1s, 3},                   // and back
        {frame, 20, 1s, 3},                     // too little
        {frame, 40, 1s, 4},                     // little, but clearly meant
        {frame, -110, 100ms, 3},                // thrown
        {frame + Point(0, 150), 0, 0s, 2},      // a tap above
        {frame - Point(0, 150), 0, 0s, 3},      // and below
        {frame - Point(0, 250), 400, 400ms, 6}, // to the last one
        {frame - Point(0, 250), 400, 400ms, 6}, // and no farther
    };
    for (const auto& [from, way, time, ends] : cases)
    {
        if (way == 0)
            touch(from);
        else
            drag(from, from + Point(0, way), time);
        // False while the items are moving and true once they rest, so it must change during the
        // wait between the two checks.
        EXPECT_FALSE(owner.selector->getAniState());
        pass(1500ms);
        EXPECT_TRUE(owner.selector->getAniState());
        EXPECT_EQ(owner.selector->m_currentIndex, ends) << "by " << way;
    }
}

TEST_F(ArcSelector, TellsOfChangesAndOfTapsOnTheSelectedItem)
{
    ArcScrollView* selector = open();
    // Opening with a selected item is not reported as a change.
    EXPECT_THAT(owner.take(), IsEmpty());
    touch(frame);
    // A tap on the selected item is reported although the index stays the same, so the callback
    // doesn't by itself mean a change.
    EXPECT_THAT(owner.take(), ElementsAre(3));
    touch(frame + Point(0, 122)); // too soon after the last touch
    pass(1s);
    EXPECT_THAT(owner.take(), IsEmpty());
    // The same tap as before, now after a pause of a second: it moves on to the item above, index
    // 2, and reports it.
    touch(frame + Point(0, 122));
    pass(1s);
    EXPECT_THAT(owner.take(), ElementsAre(2));

    EXPECT_TRUE(selector->hasTouchBegunInside());
    // Far outside the selector, which remembers where the latest touch began.
    touch(Point(600, 100));
    EXPECT_FALSE(selector->hasTouchBegunInside());

    selector->setShowPos(6);
    // Reported without any time passing, so this call jumps, whereas moveOneCell below is given a
    // second to arrive.
    EXPECT_THAT(owner.take(), ElementsAre(6));
    EXPECT_TRUE(selector->getShowAreaByPos(6));
    EXPECT_FALSE(selector->getShowAreaByPos(7));
    selector->moveOneCell(false);
    pass(1s);
    EXPECT_THAT(owner.take(), ElementsAre(5));
}

TEST_F(ArcSelector, FollowsThePopupItLiesIn)
{
    ArcScrollView* selector = open();
    // Moves the selector by (100, -168) after it was opened. The tap is shifted by the same
    // amount, so it hits only if the touch area follows the node.
    selector->setPosition(200, 400);
    pass(100ms);
    touch(frame + Point(100, -168));
    EXPECT_THAT(owner.take(), ElementsAre(3));
}

TEST_F(ArcSelector, TakesAnyNumberOfItems)
{
    // A start outside the items is brought to the nearest end: 9 of two items becomes 1, and -4
    // becomes 0.
    for (const auto& [count, start, shown] :
         {std::tuple(1, 0, 0), std::tuple(2, 9, 1), std::tuple(3, -4, 0), std::tuple(30, 29, 29)})
    {
        ArcScrollView* selector = open(count, start);
        EXPECT_EQ(selector->m_currentIndex, shown);
        touch(frame);
        EXPECT_THAT(owner.take(), ElementsAre(shown)) << count << " items";
        selector->removeFromParent();
        pass(400ms);
    }
    // Without items there is no index to go to; the calls must do nothing and leave the selector
    // at rest.
    ArcScrollView* none = open(0, 0);
    touch(frame);
    none->setShowPos(3);
    none->moveOneCell(true);
    pass(1s);
    EXPECT_TRUE(none->getAniState());
}
