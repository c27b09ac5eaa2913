/*
 * Checks how a ListView places, reuses, reloads and scrolls its cells. The fixture fills a list
 * with numbered cells, and the tests find out what is shown by touching points on the screen and
 * reading which entry reports the tap. Positions are thus checked together with the handling of
 * touches.
 */
#include "view/shapes/ListView.h"
#include "engine/node/Scene.h"
#include "kit/Screen.h"

#include <numeric>

namespace
{
// Carries the number of its entry as its tag and counts how many cells were ever made, which
// reveals whether cells are reused.
class NumberCell : public TableViewCell
{
public:
    static NumberCell* create(int number)
    {
        auto* cell = createWith<NumberCell>(&Node::init);
        cell->setContentSize({200, 100});
        cell->setData(number);
        ++made;
        return cell;
    }
    void setData(int number) { setTag(number); }

    static inline int made = 0;
};
} // namespace

/** Five rows fit, between y 200 and 700. */
class ListViewTest : public Screen
{
protected:
    void show(size_t count, int columns = 1)
    {
        Node* holder = Node::create();
        holder->setPosition(0, 200);
        holder->setContentSize({600, 500});
        scene()->addChild(holder);
        // The callbacks use the list member, which is set only after in() returns. The numbers are
        // still empty at this point, so no cell is needed before then.
        list = ListView::in(
            holder, {200, 100}, [this] { return numbers.size(); },
            [this](int i) { return list->cell<NumberCell>(numbers.at(i)); });
        list->setColumns(columns);
        list->onTap([this](int i) { tapped = i; });
        resize(count);
        list->reloadInPlace();
    }
    void resize(size_t count)
    {
        numbers.resize(count);
        std::iota(numbers.begin(), numbers.end(), 0);
    }
    int entryAt(const Point& place)
    {
        // A touch that hits no entry leaves the -1 in place.
        tapped = -1;
        touch(place);
        return tapped;
    }
    int topEntry() { return entryAt({100, 650}); }
    // The smallest offset shows the top row; each 100 above it moves the list one row on.
    void scrollTo(int row) { list->setContentOffset({0, list->minContainerOffset().y + 100.f * row}); }
    void pullUp(float way)
    {
        land({{100, 250}});
        slide({{100, 250 + way}});
        // The finger rests before it lifts, so that the distance counts and not the speed.
        pass(500ms);
        lift();
        pass(1s);
    }

    ListView* list = nullptr;
    std::vector<int> numbers;
    int tapped = -1;
};

TEST_F(ListViewTest, AGridFillsFromTheTopLeftAndReusesItsCells)
{
    NumberCell::made = 0;
    show(100, 3);
    // Second row, third column: 3 + 2 = 5.
    EXPECT_EQ(entryAt({500, 550}), 5);
    for (int row = 1; row <= 29; ++row)
        scrollTo(row);
    // 100 entries make 34 rows, so 29 steps reach the end. The last row holds 99 alone. At most 18
    // cells means six rows of three.
    EXPECT_EQ(entryAt({100, 250}), 99);
    EXPECT_EQ(entryAt({300, 250}), -1);
    EXPECT_EQ(list->shownCell(97)->getTag(), 97);
    EXPECT_FALSE(list->shownCell(0));
    EXPECT_LE(NumberCell::made, 18);
}

TEST_F(ListViewTest, RowsMayDifferInHeight)
{
    show(4);
    list->setCellSizes([](int i) { return Size(600, i == 0 ? 300 : 50); });
    list->reloadData();
    // Entry 0 covers y 400 to 700, entry 1 covers 350 to 400 and entry 2 covers 300 to 350.
    EXPECT_EQ(entryAt({100, 420}), 0);
    EXPECT_EQ(entryAt({100, 320}), 2);
}

TEST_F(ListViewTest, AReloadKeepsThePlaceAsFarAsThereAreRows)
{
    const struct
    {
        void (ListView::*reload)();
        size_t count;
        // Of 12 rows the top can be at most 12 - 5 = 7. The same offset counts from the bottom, so
        // 23 rows instead of 20 move the top from 10 to 13.
        int top;
    } cases[] = {
        {&ListView::reloadInPlace, 40, 10},    {&ListView::reloadInPlace, 12, 7},
        {&ListView::reloadInPlace, 2, 0},      {&ListView::reloadAtSameOffset, 23, 13},
        {&ListView::reloadAtSameOffset, 6, 0},
    };
    show(20);
    for (const auto& each : cases)
    {
        resize(20);
        list->reloadData();
        scrollTo(10);
        resize(each.count);
        (list->*each.reload)();
        EXPECT_EQ(topEntry(), each.top) << each.count;
    }
}

TEST_F(ListViewTest, OnlyAPullWellPastTheLastRowAsksForMore)
{
    int pulls = 0;
    show(10);
    list->onPullPastEnd(30, [&] { ++pulls; });
    pullUp(300);
    scrollTo(5);
    pullUp(25);
    EXPECT_EQ(pulls, 0);
    pullUp(200);
    EXPECT_EQ(pulls, 1);

    resize(2); // a short list rests above 0
    list->reloadData();
    // The pull counts from where the short list rests; measured from 0 it would already exceed 30.
    pullUp(25);
    EXPECT_EQ(pulls, 1);
}

TEST_F(ListViewTest, AListThatStopsAtItsTopCannotBePulledFarther)
{
    show(10);
    list->stopAtTop(20);
    land({{100, 650}});
    slide({{100, 300}});
    // The finger moves 350 down, but the list follows only 20 past its top: -500 becomes -520.
    EXPECT_EQ(list->getContentOffset().y, list->minContainerOffset().y - 20);
    lift();
}
