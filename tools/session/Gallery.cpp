/*
 * Puts the engine's kinds of nodes on one stage, each with a caption, and takes a picture of them
 * all; a second test does the same for the ground of the world map. Nodes are made and set up
 * first, then handed to place(), which puts them on the stage and reads their size for the
 * caption. Time passes before each picture so that moving things are seen under way.
 */
#include "Ext/GUI/CCFlagWaveSprite.h"
#include "Ext/GUI/CCGraySprite.h"
#include "Ext/GUI/CCLineBatchedLayer.h"
#include "Ext/GUI/CCLineBatchedSprite.h"
#include "Ext/GUI/FilterSprite.h"
#include "Ext/GUI/SaoGuangEffectSprite.h"
#include "Ext/QJFieldMonsterNode.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/control/TableView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/node/Layer.h"
#include "engine/node/Scene.h"
#include "engine/particle/ParticleSystem.h"
#include "engine/text/BitmapLabel.h"
#include "engine/text/SystemLabel.h"
#include "engine/tilemap/TileMap.h"
#include "kit/Game.h"

namespace
{
constexpr const char* font = "Helvetica";

/** A scrolled list of lines with a picture each. */
class Rows : public RefObject, public TableViewDataSource
{
public:
    // The list below takes its width from here too, so that rows and list stay equally wide.
    static constexpr Size size{560, 70};

    // 30 rows of 70 make 2100, far more than the height of the list, so there is something to
    // scroll.
    int numberOfCellsInTableView(TableView*) override { return 30; }
    Size cellSizeForTable(TableView*) override { return size; }
    TableViewCell* tableCellAtIndex(TableView*, int index) override
    {
        auto* cell = TableViewCell::create();
        auto* back = NineSprite::createWithSpriteFrameName("com_1000_packagedi.png");
        // 6 less than the row, and centred, which leaves a gap of 3 above and below.
        back->setPreferredSize({size.width, size.height - 6});
        back->setPosition(size.width / 2, size.height / 2);
        cell->addChild(back);
        auto* icon = Sprite::createWithSpriteFrameName(index % 2 ? "icon_exp.png" : "icon_time.png");
        // Makes any icon 50 wide: one of 100 gets 0.5. The 1 keeps an empty width from dividing by
        // zero.
        icon->setScale(50 / std::max(icon->getContentSize().width, 1.0f));
        icon->setPosition(50, size.height / 2);
        cell->addChild(icon);
        auto* text = SystemLabel::create("Row " + std::to_string(index + 1), font, 26);
        text->setAnchorPoint({0, 0.5f});
        text->setPosition(100, size.height / 2);
        cell->addChild(text);
        return cell;
    }
};
} // namespace

/** What the engine can show, each with its name beside it. */
class EngineGallery : public Game
{
protected:
    void place(Node* node, float x, float y, const std::string& name)
    {
        // Leaves just this function, not the test: a missing node is reported by its name and the
        // rest is still placed.
        ASSERT_TRUE(node) << name;
        node->setPosition(x, y);
        stage->addChild(node);
        auto* caption = SystemLabel::create(name, font, 18);
        caption->setColor({170, 190, 210});
        // 16 below the lower edge, for a node centred on its position: the panel, 130 high at 860,
        // has its caption at 779. The size and the scale must therefore be final before place() is
        // called.
        caption->setPosition(x, y - node->getContentSize().height * node->getScaleY() / 2 - 16);
        stage->addChild(caption);
    }

    LayerColor* stage = nullptr;
    // The list gets the address of this member, so it has to outlive the list's requests for
    // cells.
    Rows rows;
};

TEST_F(EngineGallery, ShowsEveryKindOfNode)
{
    SpriteFrameCache::shared()->addSpriteFramesWithFile("Common/Common_1.plist");
    stage = LayerColor::create({30, 40, 55, 255});
    scene()->addChild(stage);

    auto* title = SystemLabel::create("Engine gallery", font, 44);
    title->enableStroke({120, 40, 0}, 3);
    title->setColor({255, 220, 120});
    place(title, 320, 1085, "system label with a stroke");
    place(BitmapLabel::create("Bitmap label 0123", "Arial_Bold.fnt"), 320, 990, "bitmap label");

    place(Sprite::createWithSpriteFrameName("tool_1.png"), 90, 860, "sprite");
    auto* turned = Sprite::createWithSpriteFrameName("icon_exp.png");
    turned->setRotation(30);
    turned->setColor({255, 120, 120});
    place(turned, 240, 860, "turned, tinted");
    auto* panel = NineSprite::createWithSpriteFrameName("com_1000_packagedi.png");
    panel->setPreferredSize({260, 130});
    place(panel, 470, 860, "nine-part panel");

    auto* button = Button::create("Press me", font, 28);
    button->setBackgroundSpriteForState(NineSprite::createWithSpriteFrameName("btn_green3.png"), 1);
    button->setPreferredSize({240, 80});
    place(button, 160, 690, "button");

    auto* description = ValueDict::create();
    description->set("maxParticles", 120);
    description->set("textureFileName", "Effect_0000.png");
    description->set("life", 1.2);
    description->set("speed", 90);
    description->set("speedVariance", 30);
    description->set("angleVariance", 25);
    description->set("startSize", 36);
    description->set("endSize", 6);
    // Colours are texts here, with parts from 0 to 1, unlike the 0 to 255 of setColor(). The last
    // part falls to 0 in the end colour, so the particles fade out.
    description->set("startColor", "{1,0.6,0.2,1}");
    description->set("endColor", "{1,0.1,0,0}");
    description->set("blend", "add");
    place(ParticleSystem::create(description), 470, 650, "particles");

    // Moving things, caught in the middle.
    auto* fighter = QJFieldMonsterNode::create();
    fighter->setSpineState("rm", SpineState::idle, 0, true, nullptr, 1);
    place(fighter, 330, 640, "skeleton");
    SpriteFrame* icon = SpriteFrameCache::shared()->spriteFrameByName("icon_exp.png");
    // The lambda holds it by reference and moves it on by 104: the four icons stand at 60, 164,
    // 268 and 372, and the marching line takes the room to their right.
    float x = 60;
    const auto add = [&](Node* node, const char* name)
    {
        // Checked here as well as in place(), because the node's size is read before that.
        ASSERT_TRUE(node) << name;
        // Scaled to a width of 70 before place(), which needs the scale to find the lower edge.
        node->setScale(70 / std::max(node->getContentSize().width, 1.f));
        place(node, x, 565, name);
        x += 104;
    };
    add(CCGraySprite::createWithSpriteFrame(icon), "gray");
    auto* filtered = FilterSprite::createWithSpriteFrame(icon);
    filtered->setParam({160, 200, 255}, 0.1f, 0.9f, 0.4f);
    add(filtered, "filtered");
    add(SaoGuangEffectSprite::create(icon), "glint");
    add(CCFlagWaveSprite::create(icon), "waving");
    auto* lines = CCLineBatchedLayer::create();
    // Has its own two ends instead of a position, so it goes into a layer of lines and not through
    // place().
    auto* march = CCLineBatchedSprite::create({450, 545}, {620, 585}, 25, 40);
    march->setColor({120, 255, 120});
    lines->addChild(march);
    stage->addChild(lines);

    // 430 high, so it shows about six rows at a time.
    auto* list = TableView::create(&rows, {Rows::size.width, 430});
    list->setVerticalFillOrder(TableFillOrder::topDown);
    list->setPosition(40, 60);
    stage->addChild(list);
    list->reloadData();
    pass(1s);
    // Both ends lie inside the list, which reaches from 60 to 490. The second that follows lets it
    // come to rest.
    drag({320, 150}, {320, 350}, 200ms);
    pass(1s);

    picture("gallery");
}

TEST_F(EngineGallery, ShowsTheGroundOfTheWorld)
{
    Node* world = Node::create();
    world->setScale(0.5f);
    scene()->addChild(world);
    TileMap* map = TileMap::create("WorldMap.tmx", 1204);
    ASSERT_TRUE(map);
    world->addChild(map);
    const Size tiles = map->getMapSize();
    const Size tile = map->getTileSize();
    map->updateMap({tiles.width / 2, tiles.height / 2}, {});
    // The world is at half scale, so its point (width, height) falls on (width / 2, height / 2) of
    // the scene. The middle of the map is moved there, the same tile that updateMap() was given.
    map->setPosition(width - tiles.width * tile.width / 2, height - tiles.height * tile.height / 2);
    auto* lines = CCLineBatchedLayer::create();
    // Begins far outside the picture, and hangs on the scene rather than on the world, so the half
    // scale doesn't touch it.
    lines->addChild(CCLineBatchedSprite::create({-9000, -3000}, {500, 800}, 25, 80));
    scene()->addChild(lines);
    pass(100ms);
    picture("world-ground");
}
