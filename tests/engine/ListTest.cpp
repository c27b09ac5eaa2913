/*
 * Drives scroll views and tables on a live stage with simulated touches and frames, and compares
 * offsets, reports and rows with numbers worked out by hand. A content offset is where the
 * container's lower left corner stands in the view, so a y of 0 shows the bottom of the content
 * and view height minus content height shows its top. The views answer through delegates that
 * merely record, and the tests empty those records as they read them. What is not emptied runs on
 * into the next check, so the order of those calls matters.
 */
#include "kit/Stage.h"

#include "engine/control/TableView.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

// Stands outside the unnamed namespace so that googletest finds it by argument-dependent lookup
// and prints coordinates when a comparison fails.
void PrintTo(const Point& point, std::ostream* out)
{
    *out << "(" << point.x << ", " << point.y << ")";
}

namespace
{
/** Hears of scrolls, and does what the test wants in it. */
class ScrollListener : public ScrollViewDelegate
{
public:
    void scrollViewDidScroll(ScrollView* view) override
    {
        // Counted before the handler runs, so a report that came from inside the handler would
        // show up as a second scroll.
        ++scrolls;
        if (then)
            then(view);
    }
    // Reading sets the count back to 0, so the next check sees just what happened since.
    int take() { return std::exchange(scrolls, 0); }

    int scrolls = 0;
    std::function<void(ScrollView*)> then;
};

class ScrollTest : public testing::Test
{
protected:
    /** 200 high, at the lower left. */
    ScrollView* view(float contentHeight = 1000)
    {
        ScrollView* made = ScrollView::create({200, 200});
        made->setDirection(ScrollDirection::vertical);
        made->setContentSize({200, contentHeight});
        // The delegate comes after direction and size, so nothing the set-up might report gets
        // into the count.
        made->setDelegate(&listener);
        stage.scene->addChild(made);
        return made;
    }

    // Declared before the stage and therefore destroyed after it, because views in the scene point
    // to it.
    ScrollListener listener;
    Stage stage;
};
} // namespace

TEST_F(ScrollTest, OffsetsRunFromTheTopToTheEnd)
{
    const struct
    {
        float contentHeight;
        // View height minus content height: 200 - 1000 = -800. Content of 50 in a view of 200
        // gives 150, which is above the maximum of 0, so for short content the "minimum" is the
        // larger of the two.
        float lowest;
    } cases[] = {{1000, -800}, {200, 0}, {50, 150}};
    for (const auto& [contentHeight, lowest] : cases)
    {
        ScrollView* scrolled = view(contentHeight);
        EXPECT_EQ(scrolled->minContainerOffset(), Point(0, lowest));
        EXPECT_EQ(scrolled->maxContainerOffset(), Point());
        // Never clamped.
        listener.take();
        // Set directly, an offset is taken as it is: x moves although the direction is vertical,
        // and 5000 lies far beyond the maximum of 0. It is reported once, inside the call.
        scrolled->setContentOffset({7, 5000});
        EXPECT_EQ(scrolled->getContentOffset(), Point(7, 5000));
        EXPECT_EQ(listener.take(), 1);
    }
}

TEST_F(ScrollTest, AnimatedMoveTakesItsTimeAndReports)
{
    ScrollView* scrolled = view();
    scrolled->setContentOffset({0, -800}, true);
    // An animated move changes nothing until a frame has passed.
    EXPECT_EQ(scrolled->getContentOffset(), Point());
    stage.pass(0.1f);
    EXPECT_LT(scrolled->getContentOffset().y, 0);
    EXPECT_GT(scrolled->getContentOffset().y, -800);
    stage.pass(0.1f);
    EXPECT_EQ(scrolled->getContentOffset(), Point(0, -800));
    // The move reports along the way and not just at its end, so the 0.2 seconds must bring
    // several scrolls. Taking the count here also lets the check below prove that a finished move
    // is silent.
    EXPECT_GT(listener.take(), 5);
    stage.pass(0.1f);
    EXPECT_EQ(listener.take(), 0);

    // Stopped as views stop it; the next drag works.
    scrolled->setContentOffsetInDuration({0, 0}, 1);
    stage.pass(0.5f);
    // The move is cut off from outside, without telling the view through setContentOffset. It must
    // not keep believing that it moves, or it would refuse the drag that follows.
    scrolled->getContainer()->stopAllActions();
    scrolled->unscheduleAllSelectors();
    const Point stopped = scrolled->getContentOffset();
    stage.pass(0.5f);
    EXPECT_EQ(scrolled->getContentOffset(), stopped);
    stage.down({100, 100});
    stage.move({100, 150});
    // The finger goes from 100 to 150, so 50 is added to wherever the move was stopped.
    EXPECT_EQ(scrolled->getContentOffset(), stopped + Point(0, 50));
    stage.up();

    // Set at once, an offset ends the move.
    scrolled->setContentOffset({0, 0}, true);
    // Half a second is more than the animated move needs, so if it were still alive it would have
    // pulled the offset from -300 to 0.
    scrolled->setContentOffset({0, -300});
    stage.pass(0.5f);
    EXPECT_EQ(scrolled->getContentOffset(), Point(0, -300));
}

TEST_F(ScrollTest, OffsetSetInItsOwnReportIsNotReported)
{
    ScrollView* scrolled = view();
    listener.then = [](ScrollView* view)
    {
        // The lowest offset is -800, so the limit is -820. Setting -2000 makes the handler put
        // -820 in its place, and that inner change must stay unreported or the handler would be
        // called from within itself.
        const float limit = view->minContainerOffset().y - 20;
        if (view->getContentOffset().y < limit)
            view->setContentOffset({0, limit});
    };
    scrolled->setContentOffset({0, -2000});
    EXPECT_EQ(scrolled->getContentOffset(), Point(0, -820));
    EXPECT_EQ(listener.take(), 1);
}

TEST_F(ScrollTest, DragOvershootsAndBouncesBackOrStays)
{
    // Both runs drag equally far past the end; what differs is whether the content returns after
    // the finger is lifted.
    for (const bool bounces : {true, false})
    {
        ScrollView* scrolled = view();
        scrolled->setBounceable(bounces);
        stage.down({100, 50});
        EXPECT_FALSE(scrolled->isDragging());
        stage.move({100, 55}); // a tremble
        EXPECT_FALSE(scrolled->isDragging());
        stage.move({130, 150});
        EXPECT_TRUE(scrolled->isDragging());
        // The distance counts from where the finger came down, 150 - 50 = 100, including the 5
        // that did not yet make a drag. The 30 sideways are dropped, as the view scrolls
        // vertically.
        EXPECT_EQ(scrolled->getContentOffset(), Point(0, 100));
        stage.up();
        EXPECT_FALSE(scrolled->isDragging());
        stage.pass(1);
        EXPECT_EQ(scrolled->getContentOffset(), Point(0, bounces ? 0 : 100));
        // Taken out so that the view of the next run gets the touches.
        scrolled->removeFromParent();
    }
}

TEST_F(ScrollTest, GlidesOnWhenThrownButNotAfterARest)
{
    ScrollView* scrolled = view();
    // Drags by 130 - 150 = -20 from -400, so -420 means no glide at all. The pause between the
    // last move and the lift decides whether the drag counts as a throw, and the three seconds
    // afterwards let a glide run out.
    const auto drag = [&](float rest)
    {
        scrolled->setContentOffset({0, -400});
        stage.down({100, 150});
        stage.move({100, 130});
        stage.pass(rest);
        stage.up();
        stage.pass(3);
        return scrolled->getContentOffset().y;
    };
    EXPECT_EQ(drag(0.5f), -420);
    EXPECT_LT(drag(Stage::frame), -450);
    // Beyond the end it comes back to it.
    scrolled->setContentOffset({0, -20});
    // The finger moves by 15 and brings the offset from -20 to -5, still short of the end.
    // Reaching exactly 0 therefore takes the glide.
    stage.down({100, 50});
    stage.move({100, 65});
    stage.up();
    stage.pass(3);
    EXPECT_EQ(scrolled->getContentOffset(), Point());
}

TEST_F(ScrollTest, ThrownContentStaysInSightOnASlowScreen)
{
    ScrollView* scrolled = view();
    scrolled->setContentOffset({0, -400});
    // Calls the director directly to get one single frame of 0.1 seconds, where pass() would share
    // the time out among shorter ones.
    const auto passSlowFrame = [] { Director::shared()->mainLoop(0.1f); };
    stage.down({100, 50});
    passSlowFrame();
    stage.move({100, 150});
    stage.up();
    // The farthest point is kept because the content has bounced back by the end of the loop, when
    // the final offset no longer tells how far it went. The drag itself ends at -400 + 100 = -300.
    float farthest = -400;
    for (int i = 0; i < 40; ++i)
    {
        passSlowFrame();
        farthest = std::max(farthest, scrolled->getContentOffset().y);
    }
    EXPECT_GT(farthest, -200); // it has glided on
    EXPECT_LT(farthest, 60);   // of the 200 that show
}

TEST_F(ScrollTest, TouchSwitchedOffEndsTheDrag)
{
    ScrollView* scrolled = view();
    scrolled->setContentOffset({0, -400});
    stage.down({100, 50});
    stage.move({100, 100});
    ASSERT_TRUE(scrolled->isDragging());
    // Switching touches off drops the finger that is dragging, and the offset stays at -400 + 50 =
    // -350.
    scrolled->setTouchEnabled(false);
    EXPECT_FALSE(scrolled->isDragging());
    stage.move({100, 190});
    EXPECT_EQ(scrolled->getContentOffset(), Point(0, -350));
    scrolled->setTouchEnabled(true);
    // The same finger is still down, but the view has let go of it. Switching touches on again
    // does not resume the old drag; it takes a new touch, which then adds 30 and gives -320.
    stage.move({100, 150});
    stage.up();
    EXPECT_EQ(scrolled->getContentOffset(), Point(0, -350));
    stage.down({100, 50});
    stage.move({100, 80});
    EXPECT_EQ(scrolled->getContentOffset(), Point(0, -320));
    stage.up();
}

TEST_F(ScrollTest, DeclinesWhatIsNotItsTouch)
{
    ScrollView* scrolled = view();
    // The touches are handed to the view directly, so that the answer of ccTouchBegan can be read.
    // The fourth lies at x 300, outside the view's width of 200.
    Touch touches[] = {Touch(0, {100, 100}), Touch(1, {110, 100}), Touch(2, {120, 100}),
                       Touch(3, {300, 100})};
    EXPECT_FALSE(scrolled->ccTouchBegan(&touches[3], nullptr)); // outside
    EXPECT_TRUE(scrolled->ccTouchBegan(&touches[0], nullptr));
    EXPECT_TRUE(scrolled->ccTouchBegan(&touches[1], nullptr));
    EXPECT_FALSE(scrolled->ccTouchBegan(&touches[2], nullptr)); // a third finger
    scrolled->ccTouchEnded(&touches[1], nullptr);
    // A move of 50 is enough to start a drag. From then on a second finger is declined, although
    // two were welcome while the view stood still.
    touches[0].moveTo({100, 150});
    scrolled->ccTouchMoved(&touches[0], nullptr);
    EXPECT_FALSE(scrolled->ccTouchBegan(&touches[1], nullptr)); // while moving
    scrolled->ccTouchEnded(&touches[0], nullptr);
    scrolled->setVisible(false);
    EXPECT_FALSE(scrolled->ccTouchBegan(&touches[0], nullptr));
}

TEST_F(ScrollTest, ChildrenLiveInTheContainer)
{
    Node* container = Node::create();
    ScrollView* scrolled = ScrollView::create({200, 200}, container);
    // The container passed in is the view's one direct child. Adding, finding by tag and removing
    // all are passed on to it, so emptying the view leaves the container itself in place.
    EXPECT_THAT(scrolled->getChildren(), ElementsAre(container));
    Node* child = Node::create();
    scrolled->addChild(child, 3, 8);
    EXPECT_EQ(child->getParent(), container);
    EXPECT_EQ(scrolled->getChildByTag(8), child);
    scrolled->removeAllChildren();
    EXPECT_EQ(container->getChildrenCount(), 0);
    EXPECT_EQ(container->getParent(), scrolled);
}

namespace
{
// A source and delegate in one that logs what the table asks and reports. Row lengths come from
// heights, so a test changes the list by changing that vector and then telling the table.
class Rows : public TableViewDataSource, public TableViewDelegate
{
public:
    int numberOfCellsInTableView(TableView*) override { return static_cast<int>(heights.size()); }
    Size tableCellSizeForIndex(TableView*, int index) override
    {
        asked.push_back(index);
        // The length is given in both directions, so the same rows serve vertical and horizontal
        // tables.
        return {heights[index], heights[index]};
    }
    TableViewCell* tableCellAtIndex(TableView* table, int index) override
    {
        // Runs before the cell is looked for or made, so a test can step in, for example with a
        // reload, while the table is in the middle of building a row.
        if (whenAsked)
            whenAsked(index);
        if (index == without)
            return nullptr;
        // A used cell is taken first and a new one made when there is none. So made counts cells
        // that exist, while filled counts rows served, whether new or reused.
        TableViewCell* cell = table->dequeueCell();
        if (!cell)
        {
            cell = TableViewCell::create();
            ++made;
        }
        EXPECT_FALSE(cell->getParent());
        // A depth that depends on the row lets a test see that the table leaves it alone: row 5
        // must keep 95.
        cell->setZOrder(100 - index);
        ++filled;
        return cell;
    }
    void scrollViewDidScroll(ScrollView*) override { ++scrolls; }
    void tableCellTouched(TableView*, TableViewCell* cell) override { say("touched", cell); }
    void tableCellHighlight(TableView*, TableViewCell* cell) override { say("highlight", cell); }
    void tableCellUnhighlight(TableView*, TableViewCell* cell) override { say("unhighlight", cell); }
    void tableCellWillRecycle(TableView*, TableViewCell* cell) override
    {
        recycled.push_back(cell->getIndex());
    }
    void say(const char* what, TableViewCell* cell)
    {
        calls.push_back(what + std::string(" ") + std::to_string(cell->getIndex()));
    }
    template <class T>
    static T take(T& what)
    {
        // Hands out what was logged and leaves an empty value behind, so the next check starts
        // afresh.
        return std::exchange(what, {});
    }

    std::vector<float> heights;
    std::function<void(int)> whenAsked;
    // Index of a row for which the source returns no cell; -1 matches none.
    int without = -1;
    std::vector<int> asked;
    std::vector<int> recycled;
    std::vector<std::string> calls;
    int made = 0;
    int filled = 0;
    int scrolls = 0;
};

class TableTest : public testing::Test
{
protected:
    /** Shows 200 of the rows' length, filled from the top. */
    TableView* table(int count, float height = 50)
    {
        rows.heights.assign(count, height);
        TableView* made = TableView::create(&rows, {200, 200});
        made->setVerticalFillOrder(TableFillOrder::topDown);
        made->setDelegate(&rows);
        stage.scene->addChild(made);
        // The one reload of the set-up, after fill order and delegate are in place.
        // LongListCostsWhatAShortOneDoes relies on it asking for each size once.
        made->reloadData();
        return made;
    }
    /** Indices of the rows in view, from the top or left, and nothing else in the container. */
    static std::vector<int> shown(TableView* table)
    {
        std::vector<TableViewCell*> cells;
        for (Node* child : table->getContainer()->getChildren())
            cells.push_back(dynamic_cast<TableViewCell*>(child));
        const bool horizontal = table->getDirection() == ScrollDirection::horizontal;
        // The order of children says nothing about where they lie, so they are sorted by place. y
        // grows upwards, hence the larger one comes first in a vertical table.
        std::sort(cells.begin(), cells.end(),
                  [&](Node* a, Node* b) {
                      return horizontal ? a->getPositionX() < b->getPositionX()
                                        : a->getPositionY() > b->getPositionY();
                  });
        std::vector<int> indices;
        for (TableViewCell* cell : cells)
        {
            indices.push_back(cell->getIndex());
            // Finding a row by index must lead to the very cell that is in the container.
            EXPECT_EQ(table->cellAtIndex(cell->getIndex()), cell);
        }
        return indices;
    }

    Rows rows;
    Stage stage;
};
} // namespace

TEST_F(TableTest, OpensAtItsBeginningWithTheRowsInView)
{
    // Ten rows of 50 make 500, so the top is at 200 - 500 = -300; two rows give 200 - 100 = 100,
    // and none gives 200. Filled from the bottom, row 0 lies lowest and the top shows row 9 first.
    // A horizontal table begins at 0 whatever its length.
    const struct
    {
        ScrollDirection direction;
        TableFillOrder order;
        int count;
        Point offset;
        std::vector<int> shown;
    } cases[] = {
        {ScrollDirection::vertical, TableFillOrder::topDown, 10, {0, -300}, {0, 1, 2, 3}},
        {ScrollDirection::vertical, TableFillOrder::bottomUp, 10, {0, -300}, {9, 8, 7, 6}},
        {ScrollDirection::horizontal, TableFillOrder::topDown, 10, {0, 0}, {0, 1, 2, 3}},
        {ScrollDirection::vertical, TableFillOrder::topDown, 2, {0, 100}, {0, 1}}, // at the top all the same
        {ScrollDirection::horizontal, TableFillOrder::topDown, 2, {0, 0}, {0, 1}},
        {ScrollDirection::vertical, TableFillOrder::topDown, 0, {0, 200}, {}},
    };
    for (const auto& [direction, order, count, offset, expected] : cases)
    {
        TableView* list = table(count);
        list->setDirection(direction);
        list->setVerticalFillOrder(order);
        // Moves the list away first, so the offset checked below must come from the reload.
        list->setContentOffset({0, 33});
        list->reloadData();
        EXPECT_EQ(list->getContentOffset(), offset);
        EXPECT_EQ(shown(list), expected);
        list->removeFromParent();
    }
}

TEST_F(TableTest, LongListCostsWhatAShortOneDoes)
{
    TableView* list = table(10000);
    EXPECT_EQ(rows.filled, 4);
    ASSERT_EQ(rows.asked.size(), 10000u);
    EXPECT_TRUE(std::is_sorted(rows.asked.begin(), rows.asked.end()));
    rows.asked.clear();
    // Jumps to distant places. At -250010 the rows do not line up with the view and five are in
    // sight instead of four, so a few more cells than four are allowed, but not one per row
    // passed.
    for (const float y : {-499000.f, -250010.f, 0.f})
        list->setContentOffset({0, y});
    EXPECT_THAT(shown(list), ElementsAre(9996, 9997, 9998, 9999));
    EXPECT_LE(rows.made, 6);
    // Sizes are asked for on reload, and scrolling has to manage with what was learned then.
    EXPECT_THAT(rows.asked, IsEmpty());
}

TEST_F(TableTest, RowsThatLeaveAreReusedAndOnlyThose)
{
    TableView* list = table(10);
    EXPECT_FALSE(list->dequeueCell());
    TableViewCell* first = list->cellAtIndex(0);
    // The view now shows 40 to 240 below the top. Row 0 ends at 50 and is still in sight, while
    // row 4 begins at 200 and comes in.
    list->setContentOffset({0, -260});
    EXPECT_THAT(shown(list), ElementsAre(0, 1, 2, 3, 4));
    // The view begins exactly at 50, where row 0 ends. Touching the edge does not count as being
    // in view, so row 0 is recycled.
    list->setContentOffset({0, -250});
    EXPECT_THAT(Rows::take(rows.recycled), ElementsAre(0));
    EXPECT_THAT(shown(list), ElementsAre(1, 2, 3, 4));
    EXPECT_EQ(list->cellAtIndex(0), nullptr);
    EXPECT_FALSE(first->isRunning());
    // Row 5 comes in at the bottom and gets the cell that row 0 gave up.
    list->setContentOffset({0, -240});
    EXPECT_EQ(list->cellAtIndex(5), first);
    EXPECT_EQ(first->getZOrder(), 95); // as the source left it

    // A row without a cell is asked for once.
    rows.without = 6;
    int asked = 0;
    rows.whenAsked = [&](int) { ++asked; };
    list->setContentOffset({0, -190});
    // Row 6 is still in view after this small step, and the table must remember that it has no
    // cell instead of asking on every scroll.
    list->setContentOffset({0, -189});
    EXPECT_THAT(shown(list), ElementsAre(2, 3, 4, 5));
    EXPECT_EQ(asked, 1);
}

TEST_F(TableTest, RowsOfAnySizeLieSideBySide)
{
    TableView* list = table(0);
    rows.heights = {100, 0, 30, 500, 20};
    list->reloadData();
    // 100 + 0 + 30 + 500 + 20 = 650. Measured from the bottom, row 4 takes up 0 to 20, row 3
    // reaches to 520 and row 2 to 550. The view opens on 450 to 650, which leaves row 4 out.
    EXPECT_EQ(list->getContentSize(), Size(200, 650));
    EXPECT_EQ(list->cellAtIndex(2)->getPosition(), Point(0, 520));
    EXPECT_EQ(list->cellAtIndex(3)->getPosition(), Point(0, 20));
    EXPECT_FALSE(list->cellAtIndex(4));
    list->setContentOffset({0, 0});
    EXPECT_THAT(shown(list), ElementsAre(3, 4));
}

TEST_F(TableTest, ReloadAskedForDuringOneRunsOnceMore)
{
    TableView* list = table(10);
    rows.asked.clear();
    // Asks again for every row built, in the second round too. The 20 sizes are two rounds of ten:
    // the requests are gathered into one further reload and do not go on for ever.
    rows.whenAsked = [&](int) { list->reloadData(); };
    list->reloadData();
    EXPECT_EQ(rows.asked.size(), 20u);
    EXPECT_THAT(shown(list), ElementsAre(0, 1, 2, 3));

    // Also while scrolling builds a row.
    bool reloaded = false;
    rows.whenAsked = [&](int)
    {
        // True just for the first row asked for, so the reload that follows builds its rows
        // undisturbed.
        if (!std::exchange(reloaded, true))
        {
            rows.heights.resize(3);
            list->reloadData();
        }
    };
    list->setContentOffset({0, 0});
    EXPECT_THAT(shown(list), ElementsAre(0, 1, 2));
    EXPECT_EQ(list->getContentOffset(), Point(0, 50));
}

TEST_F(TableTest, SurvivesItsContainerBeingEmptied)
{
    TableView* list = table(10);
    // Takes the cells away behind the table's back. Scrolling and reloading must then cope with
    // cells that are no longer in the container.
    list->getContainer()->removeAllChildren();
    stage.pass(Stage::frame);
    list->setContentOffset({0, -250});
    list->reloadData();
    EXPECT_THAT(shown(list), ElementsAre(0, 1, 2, 3));
}

TEST_F(TableTest, RemovingARowMovesTheOthersUp)
{
    TableView* list = table(10);
    list->setContentOffset({0, -250});
    TableViewCell* third = list->cellAtIndex(3);
    // The source has to be shorter before the table is told. As all rows are equally long,
    // dropping the last height fits the removal of any row.
    rows.heights.pop_back();
    list->removeCellAtIndex(2);
    // The offset stays while the content shrinks to 450, and 200 - 450 = -250 is now the very top.
    // So rows 0 to 3 are in view, with the former row 3 as row 2.
    EXPECT_EQ(list->getContentOffset(), Point(0, -250));
    EXPECT_EQ(list->getContentSize().height, 450);
    EXPECT_EQ(third->getIndex(), 2);
    EXPECT_THAT(shown(list), ElementsAre(0, 1, 2, 3));
    // An index beyond the last row is tolerated.
    list->removeCellAtIndex(70);
}

TEST_F(TableTest, TapTouchesARowAndADragDoesNot)
{
    TableView* list = table(10);
    stage.tap({100, 110}); // 90 below the top
    EXPECT_THAT(Rows::take(rows.calls), ElementsAre("highlight 1", "unhighlight 1", "touched 1"));
    stage.down({100, 110});
    stage.move({100, 140});
    stage.up();
    EXPECT_THAT(Rows::take(rows.calls), ElementsAre("highlight 1", "unhighlight 1"));
    // Brings the list back to its top, so the same point lies on row 1 again.
    list->reloadData();
    stage.down({100, 110});
    // A vertical list does not scroll sideways, yet the finger has wandered off and the row must
    // not count as touched.
    stage.move({190, 110}); // swept aside
    stage.up();
    EXPECT_THAT(Rows::take(rows.calls), ElementsAre("highlight 1", "unhighlight 1"));

    // The list may be filled anew under the finger, and be gone when the handler returns.
    stage.down({100, 110});
    list->reloadData();
    // Drops what the finger's arrival and the reload reported, leaving the lift alone to be
    // checked.
    Rows::take(rows.calls);
    stage.up();
    EXPECT_THAT(Rows::take(rows.calls), ElementsAre("unhighlight 1", "touched 1"));
}

TEST_F(TableTest, ATapThatStopsAListTouchesNoRow)
{
    ScrollView* outer = ScrollView::create({400, 200});
    outer->setDirection(ScrollDirection::horizontal);
    outer->setContentSize({2000, 200});
    stage.scene->addChild(outer);
    TableView* list = table(100);
    // table() has put it into the scene, and a node must leave its parent before it gets another
    // one.
    list->removeFromParent();
    outer->addChild(list);
    list->setPosition(Point(200, 0));
    const Point onList(300, 100);
    const Point beside(100, 100);
    // The frame after the lift sets the thrown list gliding, so that the next tap meets it in
    // motion.
    const auto swipe = [&](const Point& from, const Point& way)
    {
        stage.down(from);
        stage.pass(Stage::frame);
        stage.move(from + way);
        stage.up();
        stage.pass(Stage::frame);
    };
    const struct
    {
        const char* moves;
        std::function<void()> move;
    } cases[] = {
        {"the table",
         [&] {
             swipe(onList, {0, 20});
         }},
        {"the list round it",
         [&] {
             swipe(beside, {-12, 0});
         }},
        {"both",
         [&]
         {
             swipe(onList, {0, 20});
             swipe(beside, {-12, 0});
         }},
    };
    for (const auto& [moves, move] : cases)
    {
        // Puts the outer list back, so that the two points again lie on the table and beside it.
        outer->setContentOffset({0, 0});
        move();
        Rows::take(rows.calls);
        stage.tap(onList);
        // Read right after the tap and compared 0.1 seconds later: equal offsets mean that the tap
        // has stopped both lists.
        const Point offsets[] = {list->getContentOffset(), outer->getContentOffset()};
        stage.pass(0.1f);
        EXPECT_THAT(offsets, ElementsAre(list->getContentOffset(), outer->getContentOffset())) << moves;
        EXPECT_THAT(rows.calls, IsEmpty()) << moves;
        stage.tap(onList);
        // With everything at rest the same tap works as usual and brings highlight, unhighlight
        // and touched.
        EXPECT_EQ(Rows::take(rows.calls).size(), 3u) << moves;
    }
}

namespace
{
/** A list that is its own source and delegate, and hands scrolls on to another one. */
class GridTable : public TableView, public TableViewDataSource, public TableViewDelegate
{
public:
    int numberOfCellsInTableView(TableView*) override { return 20; }
    Size cellSizeForTable(TableView*) override { return {50, 50}; }
    TableViewCell* tableCellAtIndex(TableView*, int) override { return TableViewCell::create(); }
    void tableCellTouched(TableView*, TableViewCell* cell) override { touched = cell->getIndex(); }
    void scrollViewDidScroll(ScrollView* view) override
    {
        // The table's own handling passes the scroll on to its delegate. Were that still this
        // object, the call would come back here without end, so the other delegate stands in
        // meanwhile and also hears which cells are recycled.
        setDelegate(gridDelegate);
        TableView::scrollViewDidScroll(view);
        setDelegate(this);
    }
    void scrollViewDidZoom(ScrollView*) override {}

    TableViewDelegate* gridDelegate = nullptr;
    int touched = -1;
};
} // namespace

TEST_F(TableTest, CanBeItsOwnSourceAndDelegate)
{
    auto* grid = new GridTable;
    ASSERT_TRUE(grid->initWithViewSize({200, 200}));
    grid->setDataSource(grid);
    grid->setDelegate(grid);
    grid->setVerticalFillOrder(TableFillOrder::topDown);
    stage.scene->addChild(grid);
    // Gives up the reference from new; the scene keeps the grid alive from here on.
    grid->release();
    grid->reloadData(); // without a delegate to hand on to
    grid->gridDelegate = &rows;
    // Twenty rows of 50 put the top at -800, so this is 100 further down and rows 0 and 1 leave. A
    // tap 10 below the upper edge then hits row 2, and reaches the grid because it is its own
    // delegate again.
    grid->setContentOffset({0, -700});
    EXPECT_EQ(rows.scrolls, 1);
    EXPECT_EQ(rows.recycled.size(), 2u);
    stage.tap({100, 190});
    EXPECT_EQ(grid->touched, 2);
}
