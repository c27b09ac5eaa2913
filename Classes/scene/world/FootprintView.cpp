/*
 * Keeps a draggable footprint on the screen and marks the map tiles below it as free or blocked. A
 * subclass calls addFootprint, addButtons and then showMarks, in that order, since each needs the
 * nodes of the one before. From then on every change of place goes through refreshShowNode, which
 * pushes the footprint back into its allowed area, moves the map by the same way and ends in
 * reDraw, at once or after a glide. reDraw derives m_tilePoint from the footprint's place, sets
 * the marks anew and decides whether the confirm button works. Notices that map data has come lead
 * to reDraw too.
 */
#include "scene/world/FootprintView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "model/GlobalData.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace
{
constexpr Size tileSize = WorldController::tileSize;
// The footprint keeps clear of the HUD.
constexpr float bottomMargin = 245;
constexpr float topMargin = 140;
constexpr float fastestScroll = 15; // for each move of the finger

constexpr Size buttonSize = {160, 70};

Button* createButton(const char* frame, RefObject* target, ControlHandler handler)
{
    Button* button = Button::create(CCLoadSprite::createScale9Sprite(frame));
    button->setPreferredSize(buttonSize);
    if (isHD())
        button->setScale(2.1f, 1.7f);
    button->addTargetWithActionForControlEvents(target, handler, ControlEvent::touchUpInside);
    return button;
}

Sprite* createMark(bool isFree, float mapScale)
{
    Sprite* mark = CCLoadSprite::createSprite(isFree ? "green_block.png" : "red_block.png");
    mark->setOpacity(200);
    mark->setScale(mapScale * 0.95f);
    mark->runAction(RepeatForever::create(Sequence::create(FadeTo::create(1, 50), FadeTo::create(1, 200))));
    return mark;
}
} // namespace

FootprintView::FootprintView() = default;

FootprintView::~FootprintView() = default;

bool FootprintView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    setModelLayerOpacity(0);
    setContentSize(Director::shared()->getWinSize());
    touchesOnStage(this, 1, Swallow::yes);
    observeOnStage(this, WorldMapView::areaLoaded, &FootprintView::onAreaLoaded);
    observeOnStage(this, groundMarked, &FootprintView::onAreaLoaded);
    return true;
}

void FootprintView::addFootprint(const Size& size, const Point& position, bool isLarge)
{
    m_isLarge = isLarge;
    m_showNode = Node::create();
    m_showNode->setContentSize(size);
    // With this anchor the node's position is its lower left corner, which getMovePoint and reDraw
    // both count on.
    m_showNode->setAnchorPoint({0, 0});
    m_showNode->setPosition(position);
    addChild(m_showNode, 2);
}

void FootprintView::addButtons(const Point& cancel, const Point& confirm, const Point& ground,
                               const char* confirmFrame, ControlHandler onConfirm)
{
    Sprite* back = CCLoadSprite::createSprite("technology_11.png");
    back->setPosition(ground);
    back->setScale(byScreen(3, 5), byScreen(4, 8));
    m_showNode->addChild(back);

    m_cancelBtn = createButton("btn_yellow.png", this, &FootprintView::onCancelBtnClick);
    m_cancelBtn->setPosition(cancel);
    m_showNode->addChild(m_cancelBtn);
    m_confirmBtn = createButton(confirmFrame, this, onConfirm);
    // reDraw switches this button on and off, so it needs a picture for the disabled state.
    m_confirmBtn->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite("Btn_grey.png"),
                                              ControlState::disabled);
    m_confirmBtn->setPosition(confirm);
    m_showNode->addChild(m_confirmBtn);

    // A pad's buttons are stretched, and their titles would be too.
    if (isHD())
    {
        CCLabelQJ* caption = CCLabelQJ::create(localText("115021"), 32);
        caption->setColor(titleColor);
        caption->setPosition(cancel);
        m_showNode->addChild(caption);
        return;
    }
    // Only the cancel button gets its title here; the confirm button's is left to the caller, on a
    // pad as well.
    setTitle(m_cancelBtn, localText("115021"));
}

void FootprintView::setTitle(Button* button, const std::string& title)
{
    // A button keeps title, color and size for each state separately, so all three states have to
    // be set.
    for (const unsigned state : {ControlState::normal, ControlState::highlighted, ControlState::disabled})
    {
        button->setTitleForState(title, state);
        button->setTitleColorForState(titleColor, state);
        button->setTitleFontSizeForState(22, state);
    }
}

void FootprintView::showMarks()
{
    // Must exist before the first reDraw, which empties it. It also tells onAreaLoaded that the
    // view is ready.
    m_blockNode = Node::create();
    addChild(m_blockNode, 1);
    m_confirmBtn->setEnabled(false); // the map may have to come first
    refreshShowNode(false);
}

void FootprintView::onCancelBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

// Dragging

/** Takes all touches: the map moves only with the footprint. */
bool FootprintView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(m_showNode, touch))
    {
        m_isMoving = true;
        m_touchStartPos = m_showNode->getPosition();
    }
    return true;
}

void FootprintView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    if (!m_isMoving)
        return;
    // Reckoned from where the drag began, not from the last move. refreshShowNode may have pushed
    // the footprint back at an edge, and this way it still returns under the finger when the
    // finger comes back.
    m_showNode->setPosition(m_touchStartPos + touch->getLocation() - touch->getStartLocation());
    refreshShowNode(true);
}

void FootprintView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Cleared before settle, so that an override already sees isMoving as false. A touch that
    // began outside the footprint closes the view, unless it ends on the footprint or on the
    // confirm button.
    const bool wasMoving = std::exchange(m_isMoving, false);
    if (wasMoving)
        settle();
    else if (!isTouchInside(m_showNode, touch) && !isTouchInside(m_confirmBtn, touch))
        closeSelf();
}

void FootprintView::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    m_isMoving = false;
}

/** The way back into the part of the screen that the footprint may use. */
Point FootprintView::getMovePoint() const
{
    // With a window 640 wide, a footprint 200 wide and no side margin, the left edge may lie from
    // 0 to 440: at -30 the way is 30, at 500 it is -60, and at 300 it is 0. The lower bound is
    // tested first, so it wins where the room is too small for both.
    const auto wayBack = [](float place, float least, float most)
    {
        if (place < least)
            return std::trunc(least - place);
        return place > std::trunc(most) ? std::trunc(std::trunc(most) - place) : 0;
    };
    const Size window = Director::shared()->getWinSize();
    const Rect footprint = m_showNode->boundingBox();
    const float side = getSideMargin();
    return {wayBack(footprint.origin.x, side, window.width - footprint.size.width - side),
            wayBack(footprint.origin.y, bottomMargin, window.height - footprint.size.height - topMargin)};
}

/** Where the footprint can go no farther, the map comes to it. */
void FootprintView::refreshShowNode(bool dragging)
{
    Point way = getMovePoint();
    DynamicTiledMap* map = tiledMap();
    if (way == Point() || !map)
        return reDraw();
    // The footprint goes back by the whole way at once, while the map follows below by the same
    // way or, in a drag, by a shortened one.
    m_showNode->moveBy(way.x, way.y);
    m_isGliding = !dragging;
    if (m_isGliding)
    {
        // The marks wait for the end of the glide, because their places are reckoned from the
        // map's position, which changes until then.
        map->runAction(Sequence::create(MoveTo::create(0.2f, map->getPosition() + way),
                                        VoidCallback::create(this, &FootprintView::endGliding)));
        return;
    }
    // Keeps the direction and cuts the length: a way of (30, 40) is 50 long and becomes (9, 12),
    // which is 15 long.
    if (way.length() > fastestScroll)
        way = way * (fastestScroll / way.length());
    map->moveBy(way.x, way.y);
    reDraw();
}

void FootprintView::endGliding()
{
    m_isGliding = false;
    reDraw();
}

// The tiles below it

/** Only now is known what stands there. */
void FootprintView::onAreaLoaded(RefObject* /*object*/)
{
    // Notices are observed from init on and may come before showMarks has made the node. During a
    // glide endGliding will redraw anyway.
    if (m_blockNode && !m_isGliding)
        reDraw();
}

DynamicTiledMap* FootprintView::tiledMap()
{
    WorldMapView* view = WorldMapView::instance();
    return view ? view->m_map : nullptr;
}

const WorldCityInfo& FootprintView::recordAt(const Point& tile)
{
    // Static, so that the reference handed out stays good after the call.
    static const WorldCityInfo unknown;
    const WorldCityInfo* record =
        WorldController::getInstance()->findTile(WorldController::getIndexByPoint(tile));
    return record ? *record : unknown;
}

Point FootprintView::getInLayerPoint(const Point& tile)
{
    DynamicTiledMap* map = tiledMap();
    // From the map's own space to this layer: scaled first, then shifted by the map's position.
    // reDraw goes the opposite way.
    return map ? map->getPosition() + map->getViewPointByTilePoint(tile) * map->getScale() : Point();
}

int FootprintView::getTargetIndex() const
{
    return WorldController::getIndexByPoint(m_tilePoint);
}

/** The middle of its main tile, seen from its corner. */
Point FootprintView::getAnchor() const
{
    // A large footprint is two tiles wide, so the middle of its lowest tile lies a whole tile
    // width from the left; in both cases it lies half a tile height up.
    return {m_isLarge ? tileSize.width : tileSize.width / 2, tileSize.height / 2};
}

void FootprintView::reDraw()
{
    // Done before the map is looked for, so that no old marks stay when there is none.
    m_blockNode->removeAllChildren();
    DynamicTiledMap* map = tiledMap();
    if (!map)
        return;
    const float scale = map->getScale();
    // Undoes the map's shift and scale: a point at 400 on the layer, with the map at -600 and a
    // scale of 0.5, lies at 2000 in the map.
    const Point place = (m_showNode->getPosition() + getAnchor() - map->getPosition()) / scale;
    m_tilePoint = map->getTilePointByViewPoint(place);

    // The main tile comes first; a large footprint adds the three tiles that complete its square
    // towards lower coordinates.
    std::vector<Point> tiles = {m_tilePoint};
    if (m_isLarge)
    {
        for (const Point step : {Point(-1, 0), Point(-1, -1), Point(0, -1)})
            tiles.push_back(m_tilePoint + step);
    }
    // Beyond the border a tile bears the number of one at the other end of this kingdom.
    const bool isAbroad = WorldController::getInstance()->currentMapType == MapType::normal &&
                          map->getServerIdByViewPoint(place) != player().currentServerId;
    // Abroad no tile is asked about at all, since its index would lead to the record of some other
    // tile.
    const bool areAllFree = !isAbroad && std::ranges::all_of(tiles, [this](const Point& tile)
                                                             { return isCanRelocationTile(tile); });
    // Looked at only when each tile is free by itself. With two of four tiles on neutral ground,
    // all four turn red although none is blocked; when a tile is blocked, only the blocked ones
    // do.
    const bool isOnBorder = areAllFree && !isInRelicAndNormalBlock(tiles);
    for (const Point& tile : tiles)
    {
        Sprite* mark = createMark(!isAbroad && !isOnBorder && isCanRelocationTile(tile), scale);
        mark->setPosition(getInLayerPoint(tile));
        m_blockNode->addChild(mark);
    }
    m_confirmBtn->setEnabled(areAllFree && !isOnBorder);
}

/** What is placed stands wholly on the neutral ground round the throne, or wholly off it. */
bool FootprintView::isInRelicAndNormalBlock(const std::vector<Point>& tiles)
{
    const auto isNeutral = [](const Point& tile) { return recordAt(tile).terrainType == "neutrally"; };
    // True when the tiles are all of one sort, whichever it is; false only for a mixture. A single
    // tile therefore passes in any case.
    return std::ranges::all_of(tiles, isNeutral) || std::ranges::none_of(tiles, isNeutral);
}
