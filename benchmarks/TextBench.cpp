/*
 * Measures what new texts cost on a screen of labels, for several kinds of label, and what a table
 * of 10,000 rows costs to open and to scroll. The label benchmarks share `measureTexts` and differ
 * in the factory they pass; the table benchmarks share `Rows`, whose reused cells just get another
 * number.
 */
#include "Bench.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "engine/control/TableView.h"
#include "engine/draw/Renderer.h"
#include "engine/text/BitmapLabel.h"
#include "engine/text/SystemLabel.h"

#include <string>

namespace
{
/** Gives 200 labels a new text and draws them, as a screen full of countdowns does. */
void measureTexts(Node* (*make)())
{
    AutoreleasePool pool;
    Node* screen = Node::create();
    for (int i = 0; i < 200; ++i)
    {
        Node* label = make();
        // Five columns 120 apart and forty rows 25 apart: label 199 stands at (540, 985), still
        // inside the frame of 640 by 1136.
        label->setPosition(Point(60.f + 120.f * (i % 5), 10.f + 25.f * (i / 5)));
        screen->addChild(label);
    }
    int seconds = 0;
    measure(
        [&]
        {
            // Another number in each round, so that no label is given the text that it already
            // shows.
            ++seconds;
            for (Node* child : screen->getChildren())
                dynamic_cast<LabelProtocol*>(child)->setString("11:07:" + std::to_string(seconds));
            Renderer::shared()->beginFrame({0, 0, 640, 1136});
            screen->visit();
            Renderer::shared()->endFrame();
        });
}

class Rows : public TableViewDataSource
{
public:
    int numberOfCellsInTableView(TableView*) override { return 10000; }
    Size cellSizeForTable(TableView*) override { return {640, 60}; }
    TableViewCell* tableCellAtIndex(TableView* table, int index) override
    {
        TableViewCell* cell = table->dequeueCell();
        if (!cell)
        {
            cell = TableViewCell::create();
            cell->addChild(SystemLabel::create("", "", 24));
        }
        // The label is the first child that a new cell gets, so index 0 finds it in a reused cell
        // too.
        dynamic_cast<LabelProtocol*>(cell->getChildren()[0])->setString(std::to_string(index));
        return cell;
    }
};
} // namespace

BENCH("200 new texts in the platform's font", 3)
{
    measureTexts([]() -> Node* { return SystemLabel::create("", "", 24); });
}

BENCH("200 new texts in a bitmap font", 2)
{
    measureTexts([]() -> Node* { return BitmapLabel::create("", "Arial_Bold.fnt"); });
}

BENCH("200 new texts in game labels", 2)
{
    measureTexts([]() -> Node* { return CCLabelQJ::create(); });
}

BENCH("200 new texts in game labels of another language", 3)
{
    CCLabelQJ::enableBmFont(false);
    measureTexts([]() -> Node* { return CCLabelQJ::create(); });
    // The switch outlives this benchmark, so it is set back for those that run later in the same
    // process.
    CCLabelQJ::enableBmFont(true);
}

BENCH("a list of 10,000 rows opens", 1)
{
    AutoreleasePool pool;
    Rows rows;
    TableView* table = TableView::create(&rows, {640, 800});
    measure([&] { table->reloadData(); });
}

BENCH("a list of 10,000 rows scrolls by a screen", 0.2)
{
    AutoreleasePool pool;
    Rows rows;
    TableView* table = TableView::create(&rows, {640, 800});
    table->reloadData();
    measure(
        [&]
        {
            // One round moves by the height of the view; where the offset would pass 0, it starts
            // again from the minimum.
            const float y = table->getContentOffset().y + 800;
            table->setContentOffset({0, y > 0 ? table->minContainerOffset().y : y});
        });
}
