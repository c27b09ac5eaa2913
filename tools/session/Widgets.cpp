/*
 * Puts the game's widgets on a coloured stage inside a running scene, works them with finger
 * movements and takes a named picture of each result. SetUp of the fixture prepares the shared
 * stage, and the test bodies then add widgets, let game time run with pass and drag. Time has to
 * pass between these steps, because scrolling and actions move on with the game's clock. The arc
 * selector and the pages are also checked for the index on which they come to rest.
 */
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCClipSprite.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCMultiColTableView.h"
#include "Ext/GUI/CCScrollLayer.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/CCStarBar.h"
#include "Ext/GUI/CheckBox.h"
#include "Ext/GUI/ClippingNodeExt.h"
#include "Ext/GUI/MRProgressBar.h"
#include "Ext/GUI/RGBTest.h"
#include "controller/ParticleController.h"
#include "engine/action/Action.h"
#include "engine/base/ValueArray.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/NineSprite.h"
#include "engine/node/Scene.h"
#include "kit/Game.h"
#include "model/ArcInfo.h"
#include "view/guiExt/ArcScrollView.h"

namespace
{
// The index wraps round six pictures, so 7 gives tool_2.png. Scaling goes by width alone: a
// picture 232 wide asked for at 116 gets a scale of 0.5, and its height follows.
Sprite* itemPicture(int index, float side)
{
    Sprite* picture = CCLoadSprite::createSprite("tool_" + std::to_string(index % 6 + 1) + ".png");
    // The lower limit of 1 keeps a picture without width from causing a division by zero.
    picture->setScale(side / std::max(1.f, picture->getContentSize().width));
    return picture;
}

/** A bag of 40 things, four in a row. */
class Bag : public CCMultiColTableViewDataSource
{
public:
    TableViewCell* gridAtIndex(CCMultiColTableView* table, int index) override
    {
        // Ten rows of four ask for indices 0 to 39, so the last two places of the bottom row stay
        // empty.
        if (index >= 38)
            return nullptr;
        TableViewCell* grid = table->dequeueGrid();
        if (!grid)
            grid = TableViewCell::create();
        grid->setContentSize({140, 140});
        // A grid taken from the queue still carries the picture and number of its earlier index.
        grid->removeAllChildren();
        Sprite* picture = itemPicture(index, 116);
        picture->setPosition(70, 76);
        grid->addChild(picture);
        CCLabelQJ* count = CCLabelQJ::create(std::to_string(index * 7 + 3), 22);
        // Anchored at its right edge, so longer numbers grow to the left and stay inside the grid.
        count->setAnchorPoint({1, 0.5f});
        count->setPosition(120, 36);
        grid->addChild(count);
        return grid;
    }
    int numberOfCellsInTableView(CCMultiColTableView*) override { return 10; }
    int numberOfGridsInCell(CCMultiColTableView*) override { return 4; }
    // Has to agree with the content size set in gridAtIndex.
    Size gridSizeForTable(CCMultiColTableView*) override { return {140, 140}; }
};
} // namespace

/** The pieces that the screens of the game are built from. */
class WidgetGallery : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        CCLoadSprite::loadCommonResource();
        ParticleController::initParticle();
        stage = LayerColor::create({30, 40, 55, 255});
        scene()->addChild(stage);
    }
    // ASSERT_TRUE works here because the function returns void. On null it leaves this function
    // alone, and the calling test runs on with a failure recorded.
    void place(Node* node, float x, float y)
    {
        ASSERT_TRUE(node);
        node->setPosition(x, y);
        stage->addChild(node);
    }
    void heading(const char* text, float x, float y)
    {
        CCLabelQJ* label = CCLabelQJ::create(text, 20);
        label->setColor({150, 180, 210});
        // Makes x the left edge of the text, whatever its length.
        label->setAnchorPoint({0, 0.5f});
        place(label, x, y);
    }
    static CCSliderBar* slider()
    {
        NineSprite* ground = CCLoadSprite::createScale9Sprite("huadongtiao3.png");
        ground->setInsets({5, 5, 5, 5});
        ground->setPosition(147, 31);
        ground->setContentSize({304, 26});
        Sprite* progress = CCLoadSprite::createSprite("huadongtiao4.png");
        CCSliderBar* made =
            CCSliderBar::createSlider(ground, progress, CCLoadSprite::createSprite("huadongtiao1.png"));
        // Stretches the fill to 300, a little less than the ground's 304. A picture 10 wide would
        // get a scale of 30.
        made->setProgressScaleX(300 / progress->getContentSize().width);
        made->setLimitMoveValue(25);
        return made;
    }

    LayerColor* stage = nullptr;
    // The table is given this object's address, so it belongs to the fixture and outlives the test
    // body.
    Bag bag;
};

TEST_F(WidgetGallery, ShowsListsBarsAndBoxes)
{
    heading("Grids, scrolled by a finger", 40, 1100);
    // The view is exactly four grids of 140 wide and shows about three of the ten rows, which
    // leaves plenty to scroll.
    CCMultiColTableView* table = CCMultiColTableView::create(&bag, {560, 430});
    table->setVerticalFillOrder(TableFillOrder::topDown);
    place(table, 40, 650);
    table->reloadData();
    drag({320, 720}, {320, 830}, 200ms);

    heading("Slider, dragged", 40, 620);
    CCSliderBar* bar = slider();
    place(bar, 200, 570);
    heading("Check boxes", 400, 620);
    place(CheckBox::create(true, "mail_check_bg.png"), 430, 570);
    place(CheckBox::create(false, "mail_check_bg.png"), 520, 570);
    pass(1s);
    drag({75, 570}, {240, 570}, 200ms);

    heading("Stars", 40, 510);
    CCStarBar* stars = CCStarBar::createStarBar(5);
    place(stars, 80, 455);
    stars->setProgress(3, 40, false);

    heading("Progress bars", 400, 510);
    // One bar partly filled and one full. Each turn makes its own back, as a node can have just
    // one parent.
    for (const auto& [share, y] : {std::pair(0.4f, 460.f), std::pair(1.f, 420.f)})
    {
        NineSprite* back = CCLoadSprite::createScale9Sprite("huadongtiao3.png");
        back->setContentSize({200, 26});
        MRProgressBar* progress = MRProgressBar::create(CCLoadSprite::createScale9Sprite("huadongtiao4.png"),
                                                        back, "rect999999.png", {240, 22}, false);
        place(progress, 400, y);
        progress->changeProgressBar(share);
    }

    heading("Wiped in from each side, and clipped", 40, 380);
    float x = 100;
    for (const ClipProgressDirection side : {ClipProgressDirection::left, ClipProgressDirection::right,
                                             ClipProgressDirection::bottom, ClipProgressDirection::top})
    {
        // The same picture four times, so that the side of the wipe is the one difference.
        auto* sprite = CCClipSprite::createWithSpriteFrame(CCLoadSprite::loadResource("tool_5.png"));
        place(sprite, x, 300);
        sprite->runAction(CCProgressAppear::create(0.8f, side, 1));
        x += 130;
    }
    // The picture is 200 wide and the windows are 110, so what sticks out shows whether the
    // clipping works.
    const auto clipped = [&](Node* window, const Point& corner, const Point& middle)
    {
        place(window, corner.x, corner.y);
        Node* picture = itemPicture(3, 200);
        picture->setPosition(middle);
        window->addChild(picture);
    };
    clipped(CCClipNode::create(110, 110), {45, 85}, {55, 55});
    clipped(ClippingNodeExt::createRect({110, 110}, {}), {295, 140}, {55, 55});
    // The circle has its picture at its own origin, while the two rectangles have it at 55, half
    // their side.
    clipped(ClippingNodeExt::createCircle({110, 110}, {}), {545, 195}, {0, 0});
    // Stops 0.5 s into wipes of 0.8 s, so the picture catches them a little past half way.
    pass(500ms);

    picture("widgets");
}

TEST_F(WidgetGallery, ShowsTheArcSelector)
{
    auto* items = ValueArray::create();
    const char* names[] = {"Farm", "Sawmill", "Iron mine", "Barracks", "Hospital", "Stable", "Watchtower"};
    for (int i = 0; i < 7; ++i)
    {
        // The seventh item wraps round to tool_1.png.
        const std::string picture = "tool_" + std::to_string(i % 6 + 1) + ".png";
        items->add(autoreleased(new ArcInfo(i, names[i], picture, i == 4, 100, -1, i == 3 ? "107002" : "")));
    }
    ArcScrollView* selector = ArcScrollView::create(items, 2, 2);
    place(selector, 40, 568);
    pass(1s);
    // The finger travels 130 upwards, which has to bring index 3 to rest. The wait after it lets
    // the movement finish before the index is read.
    drag({200, 560}, {200, 690}, 400ms);
    pass(1s);
    EXPECT_EQ(selector->m_currentIndex, 3);
    picture("arc-selector");
}

TEST_F(WidgetGallery, ShowsPagesOnTheMove)
{
    auto* pages = ValueArray::create();
    for (const Color4B& color :
         {Color4B(70, 90, 60, 255), Color4B(90, 60, 60, 255), Color4B(60, 70, 100, 255)})
    {
        LayerColor* page = LayerColor::create(color);
        // The count is taken before the page is added, hence the 1 on top.
        CCLabelQJ* text = CCLabelQJ::create("Page " + std::to_string(pages->count() + 1), 60);
        text->setPosition(320, 600);
        page->addChild(text);
        pages->add(page);
    }
    CCScrollLayer* layer = CCScrollLayer::nodeWithLayers(pages, 0);
    stage->addChild(layer);
    pass(100ms);
    // The finger stays down while the picture is taken, so two pages are seen in mid-move. Once it
    // lifts, the 200 travelled to the left must be enough to settle on page 1.
    land({{500, 400}});
    slide({{300, 400}}, 200ms);
    picture("pages");
    lift();
    pass(500ms);
    EXPECT_EQ(layer->getCurrentScreen(), 1);
}

TEST_F(WidgetGallery, ShowsTheColourPanel)
{
    RGBTest* panel = RGBTest::create("tool_5.png", "tool_5.png");
    stage->addChild(panel);
    pass(100ms);
    // Here y is written as a distance from the top of a screen 1136 high: 460 down is 676 up.
    drag({230, 1136 - 460}, {330, 1136 - 460}, 200ms);
    picture("colour-panel");
}
