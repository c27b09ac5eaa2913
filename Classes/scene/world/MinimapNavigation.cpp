/*
 * Shows a kingdom and its neighbours on the minimap, answers touches, and leads to a tile or to
 * the next kingdom. Tiles and minimap points are converted by a pair of opposite formulas on which
 * markers and taps rely. A tap on a place sends the world map there first, then scrolls and
 * enlarges the minimap until it closes. A tap on an arrow asks, slides the layer to the neighbour,
 * and then rebuilds markers and signposts around the new m_serverId. m_gotoDirection carries the
 * chosen way through that chain; m_leftForTile marks a minimap that is already closing.
 */
#include "scene/world/MinimapView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberedName.h"
#include "Ext/ZVViewport.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/action/Animation.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/input/TouchDispatcher.h"
#include "model/GlobalData.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/KingdomMaps.h"
#include "scene/world/ServerListPopUpView.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponentOpening.h"

// The minimap's kingdoms, its touches, and the ways to a tile and to the next kingdom.

namespace
{
using Direction = MinimapView::Direction;

// A kingdom is a diamond 1920 points wide and 960 high; this is the distance from its middle to
// the right and upper tips.
constexpr Point halfKingdom = {960, 480};
/** Points of the minimap to one view unit of the world map. */
constexpr float reduction = 1920.f / 307456;
/** How many times larger the minimap is when it gives way to the world map. */
constexpr float closeUp = 6;
constexpr float zoomTime = 0.4f;
constexpr int travelTag = 1; // of its action

// The pictures of the kingdoms. Neighbours overlap a little, so that no seam shows.
constexpr int firstPictureTag = 10001;
// The standing pictures use the tags 10001 to 10007 and the extra ones 10008 to 10010, so the
// cover follows directly. One more picture would collide with it.
constexpr int coverTag = 10011;
// The shown kingdom comes first. Way::picture and the columns in orderPictures count in this
// order, so the entries can't be moved alone.
constexpr Point pictureOffsets[] = {{0, 0},      {-957, -477}, {-957, 477}, {957, 477},
                                    {957, -477}, {0, 954},     {0, -954}};
/** Those that come into view on the way to the upper right; other ways mirror them. */
constexpr Point extraOffsets[] = {{1914, 954}, {1914, 0}, {957, 1435.5f}};
// Continues after the indices 0 to 6 above. The three extra pictures complete the ring round the
// neighbour: the one to the right lies at (957, 477), and (1914, 954) is in turn its upper right
// neighbour.
constexpr int firstExtraIndex = 7;

struct Way
{
    Direction direction;
    Point step;     // on the grid of kingdoms
    Point heading;  // on the screen
    Point slideEnd; // of the map layer
    int picture;    // its index
    int flagTag;
};
// Found by the direction's value minus one, so the rows must keep the order of the enum.
// Direction::none has no row and must not be looked up.
constexpr Way ways[] = {
    {Direction::right, {1, 0}, {1, 1}, {-1145, -505}, 3, 10014},
    {Direction::down, {0, -1}, {1, -1}, {-1145, 455}, 4, 10015},
    {Direction::up, {0, 1}, {-1, 1}, {-104, -505}, 2, 10013},
    {Direction::left, {-1, 0}, {-1, -1}, {-104, 455}, 1, 10012},
};

const Way& wayOf(Direction direction)
{
    return ways[static_cast<int>(direction) - 1];
}

// The parts of a heading are 1 or -1, so this only flips signs: (1914, 954) with the heading (1,
// -1) becomes (1914, -954).
Point mirrored(const Point& offset, const Point& heading)
{
    return {offset.x * heading.x, offset.y * heading.y};
}

/** Where a layer must stand for the middle of the screen to keep its place when it grows by that factor. */
Point zoomedAboutCentre(const Point& position, float factor)
{
    // With the layer at 100, the centre at 400 and a factor of 6, the result is (100 - 400) * 6 +
    // 400 = -1400. The spot that was 300 from the layer's origin is now 1800 from it, again at
    // 400.
    return (position - Director::shared()->getWinCentre()) * factor + Director::shared()->getWinCentre();
}

Spawn* zoomTo(const Point& position, float scale)
{
    return Spawn::create(MoveTo::create(zoomTime, position), ScaleTo::create(zoomTime, scale));
}

/** Null in other scenes. */
WorldMapView* worldMap()
{
    WorldMapView* view = WorldMapView::instance();
    return view && view->m_map ? view : nullptr;
}
} // namespace

// Places

Point MinimapView::getPointByTile(const Point& tile) const
{
    const WorldController* world = WorldController::getInstance();
    const Point away =
        tile - Point(static_cast<float>(world->mapWidth / 2), static_cast<float>(world->mapHeight / 2));
    // Tiles form a diamond in which x runs to the lower right and y to the lower left. A tile 10
    // further in x and 4 further in y than the middle one lies 6 half tiles to the right and 14
    // down.
    const Point inView((away.x - away.y) * WorldMapView::halfTile.x,
                       -(away.x + away.y) * WorldMapView::halfTile.y);
    return m_center + inView * reduction;
}

Point MinimapView::getPointByIndex(int index) const
{
    return getPointByTile(WorldController::getPointByIndex(index));
}

Point MinimapView::getWorldPointByPoint(const Point& point) const
{
    // There is nothing to convert with. jumpTo tests for the map itself, so this value leads
    // nowhere.
    if (!worldMap())
        return {-1, -1};
    const WorldController* world = WorldController::getInstance();
    const Point middle(static_cast<float>(world->mapViewWidth / 2),
                       static_cast<float>(world->mapViewHeight / 2));
    // Undoes getPointByTile: the distance from m_center is enlarged to view units and counted from
    // the middle of the map's view.
    return worldMap()->m_map->getTileMapPointByViewPoint(middle + (point - m_center) / reduction);
}

Point MinimapView::centring(const Point& point) const
{
    // Holds for the smallest zoom, at which the point lies point * zoom away from the layer's
    // origin.
    return Director::shared()->getWinCentre() - point * m_viewPort->getZoomLimitationMin();
}

MinimapView::Signpost& MinimapView::signpost(Direction direction)
{
    return m_signposts[static_cast<size_t>(direction) - 1];
}

// The kingdom and its neighbours

void MinimapView::initMap()
{
    Sprite* cover = addSpriteAt(m_tileBatch, "minimap_Cover.png", m_center);
    cover->setScale(40);
    // 102 of 255 dims to 40 percent. The cover is in the same batch as the pictures, so that
    // orderPictures can lift one of them above it.
    cover->setOpacity(102);
    cover->setTag(coverTag);
    int index = 0;
    for (const Point& offset : pictureOffsets)
        addMapTile(m_center + offset, index++);
}

Node* MinimapView::addMapTile(const Point& position, int index)
{
    Sprite* middle = addSpriteAt(m_tileBatch, "minimap_1.png", position);
    middle->setTag(firstPictureTag + index);
    // The outer pieces are children of the middle one, so its tag, z order and removal count for
    // the whole picture.
    addSpriteAt(middle, "minimap_2.png", {442, 628.5f});
    addSpriteAt(middle, "minimap_3.png", {442, -110.5f});
    addSpriteAt(middle, "minimap_4.png", {-259, 259});
    addSpriteAt(middle, "minimap_5.png", {1143, 259});
    return middle;
}

void MinimapView::addEdge(int dx, int dy)
{
    constexpr int segments = 8; // of a side; the last is half as long
    constexpr int frames = 7;
    Animation* glow = Animation::create();
    glow->setDelayPerUnit(1.f / frames);
    for (int i = 0; i < frames; ++i)
        glow->addSpriteFrame(CCLoadSprite::loadResource(numberedName("edge_light_%d.png", i)));

    const Point centre = m_center + Point(static_cast<float>(dx), static_cast<float>(dy));
    for (int i = 0; i < segments; ++i)
    {
        const float length = i == segments - 1 ? 0.5f : 1;
        // Each piece starts 128 further in and 64 further up. The first starts at (960, 0) and the
        // eighth at (64, 448), from where the tip at (0, 480) is just half a piece away.
        const Point offset(halfKingdom.x - 128.f * static_cast<float>(i), 64.f * static_cast<float>(i));
        for (const Point side : {Point(-1, 1), Point(-1, -1), Point(1, 1), Point(1, -1)})
        {
            Sprite* segment = addSpriteAt(m_edgeBatch, "edge_light_0.png", centre + mirrored(offset, side));
            // Anchored at its outer end, a piece reaches towards the middle on either side, and
            // shortening the last one leaves its start in place.
            segment->setAnchorPoint({side.x < 0 ? 0.f : 1.f, 0});
            segment->setScaleX(length);
            // A rise of 64 over 128 is a slope of about 26.5 degrees. The product of the signs
            // gives opposite sides of the diamond the same slant.
            segment->setSkewY(-side.x * side.y * 26.5f * length);
            segment->runAction(RepeatForever::create(Animate::create(glow)));
        }
    }
}

void MinimapView::getCurrentServerData()
{
    const Point cell = WorldController::getServerPosById(m_serverId);
    for (const Way& way : ways)
    {
        Signpost& post = signpost(way.direction);
        post.kingdomId = WorldController::getServerIdByServerPoint(cell + way.step);
        // Outside this range there is no kingdom to go to, and the whole signpost is hidden. A
        // kingdom in range but not in the list keeps its arrow with an empty label.
        const bool exists = post.kingdomId >= 1 && post.kingdomId <= GlobalData::shared()->serverMax;
        post.arrow->setVisible(exists);
        post.background->setVisible(exists);
        post.label->setVisible(exists);
        post.label->setString("");
        // This runs again after each journey, so the former neighbour's flag has to go first or
        // they would pile up.
        m_arrowNode->removeChildByTag(way.flagTag);
        if (const ServerListInfo* kingdom = findKingdom(post.kingdomId); kingdom && exists)
            nameNeighbour(way.direction, *kingdom);
    }
    // Has to follow the loop, because it compares the kingdomId of each signpost.
    orderPictures();
}

/** Only the player's own kingdom lies above the cover that dims. */
void MinimapView::orderPictures()
{
    struct Order
    {
        int pictures[std::size(pictureOffsets)];
        int cover;
    };
    // By the picture that shows the player's kingdom; the last for none.
    constexpr Order orders[] = {
        {{11, 6, 7, 8, 9, 4, 5}, 10}, {{9, 11, 6, 7, 8, 4, 5}, 10}, {{8, 9, 11, 6, 7, 4, 5}, 10},
        {{7, 8, 9, 11, 6, 4, 5}, 10}, {{6, 7, 8, 9, 11, 4, 5}, 10}, {{10, 6, 7, 8, 9, 4, 5}, 11},
    };
    // Row 5 is for a home that is not in view: there the cover has 11, above the highest picture
    // at 10. In the other rows the home has 11 and the cover 10. With the home to the right,
    // Way::picture is 3, and the fourth number of that row is the 11.
    int home = showsHome() ? 0 : 5;
    for (const Way& way : ways)
        if (signpost(way.direction).kingdomId == player().serverId)
            home = way.picture;

    int tag = firstPictureTag;
    for (const int z : orders[home].pictures)
        m_tileBatch->getChildByTag(tag++)->setZOrder(z);
    m_tileBatch->getChildByTag(coverTag)->setZOrder(orders[home].cover);
}

void MinimapView::nameNeighbour(Direction direction, const ServerListInfo& kingdom)
{
    const Signpost& post = signpost(direction);
    post.label->setString(kingdom.name);
    post.label->setPosition(post.background->getPosition() - Point(10, 0));
    if (kingdom.banner.empty())
        return;
    Sprite* flag = addSpriteAt(m_arrowNode, flagCodeOf(kingdom.banner) + ".png", {});
    flag->setVisible(CCCommonUtils::isShowFlagForChinese());
    flag->setTag(wayOf(direction).flagTag);
    flag->setScale(0.25f);
    const int nameWidth = static_cast<int>(post.label->getShownSize().width);
    // The box includes the scale, so setScale has to come first. A name 101 wide gives 50 and a
    // flag shown 30 wide adds 15; with the gap of 20 the flag stands 85 to the right of the
    // label's position.
    const float aside = static_cast<float>(nameWidth / 2) + flag->boundingBox().size.width / 2;
    flag->setPosition(post.label->getPosition() + Point(aside + 20, 0));
}

// Touches

bool MinimapView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The view is already zooming towards a tile, and another action would interfere with its
    // closing.
    if (m_leftForTile)
        return false;
    if (m_resourceSwitch.takes(touch) || isInside(m_serverListBtn, touch) || isInside(m_backBtn, touch) ||
        m_memberSwitch.takes(touch) || isInside(m_settingBtn, touch) || isInside(m_markLineNode, touch))
        return true;
    for (const Signpost& post : m_signposts)
    {
        if (post.arrow->isVisible() && isInside(post.arrow, touch))
        {
            post.arrow->setScale(0.8f);
            return true;
        }
    }
    // A touch left unclaimed here does not come back to ccTouchEnded.
    return false;
}

void MinimapView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    // This ends just the pressed look. A finger that returns to the arrow before lifting still
    // sets off the journey.
    if (!isTap(touch, 30))
        for (const Signpost& post : m_signposts)
            post.arrow->setScale(1);
}

void MinimapView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    playConfirm();
    // Before the test: a finger on an arrow's rim is no longer on it while the arrow is pressed.
    for (const Signpost& post : m_signposts)
        post.arrow->setScale(1);

    // The first control that is hit takes the touch, and the tests below it are not reached.
    if (m_resourceSwitch.takes(touch))
        return clickResourceBtn();
    if (isInside(m_serverListBtn, touch))
        return clickServerBtn();
    if (isInside(m_backBtn, touch))
        return closeSelf();
    if (m_memberSwitch.takes(touch))
        return doClickShowMember();
    for (const Way& way : ways)
        if (Sprite* arrow = signpost(way.direction).arrow; arrow->isVisible() && isInside(arrow, touch))
            return doClickGoToServerBtn(way.direction);
    if (m_settingBtn->isVisible() && isInside(m_settingBtn, touch))
        return showSettingNode();
    if (isInside(m_markLineNode, touch))
        onGoToMarkPt(m_mapNode->convertTouchToNodeSpace(touch));
}

void MinimapView::onSingleTouchEnd(const Point& point)
{
    playConfirm();
    const std::vector<Node*>& markers = m_cityBatch->getChildren();
    // Searched from the back, since later children are drawn over earlier ones of the same z order
    // and the uppermost marker should win. A marker's tag is the index of its tile.
    const auto tapped = std::find_if(markers.rbegin(), markers.rend(),
                                     [&](const Node* marker) { return coversUnscaled(marker, point); });
    jumpTo(tapped == markers.rend() ? getWorldPointByPoint(point)
                                    : WorldController::getPointByIndex((*tapped)->getTag()),
           point);
}

// Out of the world map, and back into it

void MinimapView::showSelfCity()
{
    if (showsHome())
        addCity(m_minimapInfo->selfIndex, Marker::ownCity);
    const Point here = worldMap() ? getPointByTile(worldMap()->m_map->m_layoutCenterTile) : m_center;
    // Scrolls without animation, so the position read further down is already the final one.
    m_viewPort->scrollTo(centring(here), nullptr, false);
    m_selfCityMarker = Node::create();
    CCBLoadFile("UIMAPArrow", m_selfCityMarker, nullptr);
    m_selfCityMarker->setPosition(here);
    m_mapNode->addChild(m_selfCityMarker, 100);

    const Point position = m_mapNode->getPosition();
    const float scale = m_mapNode->getScale();
    // Starts enlarged about the middle of the screen and shrinks to the position and scale just
    // saved, which looks like drawing back from the world map.
    m_mapNode->setScale(scale * closeUp);
    m_mapNode->setPosition(zoomedAboutCentre(position, closeUp));
    m_mapNode->runAction(Sequence::create(zoomTo(position, scale), DelayTime::create(0.2f),
                                          VoidCallback::create(this, &MinimapView::scaleBack)));
}

void MinimapView::jumpTo(const Point& tile, const Point& arrowPoint)
{
    WorldMapView* map = worldMap();
    if (!map || !WorldController::isInMap(tile))
        return;
    map->removeCover();
    if (!showsHome())
        map->addCover();
    // The map itself makes this the current kingdom: only then does it forget the tiles of the last one.
    map->gotoTilePoint(tile, m_serverId, false);
    // From here on ccTouchBegan refuses touches, and closeSelf can tell that the world map has
    // already gone to this kingdom.
    m_leftForTile = true;
    TouchDispatcher::shared()->removeDelegate(m_viewPort); // a second tap would lead past the place
    m_selfCityMarker->setVisible(true);
    m_selfCityMarker->setPosition(arrowPoint);
    m_viewPort->scrollTo(centring(arrowPoint), VoidCallback::create(this, &MinimapView::moveBack), true);
}

void MinimapView::moveBack()
{
    // The factor is what the present scale lacks: at 1.5 it is 4, which brings the layer to
    // closeUp.
    const Point end = zoomedAboutCentre(m_mapNode->getPosition(), closeUp / m_mapNode->getScale());
    m_mapNode->runAction(
        Sequence::create(zoomTo(end, closeUp), VoidCallback::create(this, &MinimapView::closeSelf)));
}

void MinimapView::closeSelf()
{
    // Serves both the back button and the end of moveBack. In a foreign kingdom the two differ:
    // after a jump the world map is there already and the popups just go, while the back button
    // still has to leave for the kingdom shown.
    if (showsHome())
    {
        if (worldMap())
            worldMap()->updateDirection();
        PopupViewController::getInstance()->goBackPopupView();
    }
    else if (m_leftForTile)
        PopupViewController::getInstance()->removeAllPopupView();
    else
        leaveForKingdom(m_serverId);
}

// To the next kingdom. The world map stays where it is until the minimap closes.

bool MinimapView::isTravelling() const
{
    return m_mapNode->getActionByTag(travelTag);
}

void MinimapView::doClickGoToServerBtn(Direction direction)
{
    if (isTravelling()) // it would arrive where this arrow points, unasked
        return;
    if (m_resourceFrameNode->getChildrenCount() > 0)
        hideResource();
    // Kept in a member because the dialog's callback takes no argument.
    m_gotoDirection = direction;
    YesNoDialog::show(localText("108899", {getGoToServerData(direction)}),
                      VoidCallback::create(this, &MinimapView::moveMapWithAnimation));
}

std::string MinimapView::getGoToServerData(Direction direction)
{
    const ServerListInfo* kingdom = findKingdom(signpost(direction).kingdomId);
    return kingdom ? kingdom->name : "";
}

void MinimapView::moveMapWithAnimation()
{
    // refreshMinimapView clears the direction on arrival, so a call that comes after it has
    // nowhere to go.
    if (m_gotoDirection == Direction::none)
        return;
    // Has to precede the slide, or the far side of the neighbour would come into view empty.
    addExtraMap(m_gotoDirection);
    m_mapNode->stopAllActions();
    Sequence* travel =
        Sequence::create(MoveTo::create(0.5f, wayOf(m_gotoDirection).slideEnd), DelayTime::create(0.5f),
                         VoidCallback::create(this, &MinimapView::refreshMinimapView));
    // isTravelling looks for this tag, so it holds through the slide and the pause, one second in
    // all.
    travel->setTag(travelTag);
    m_mapNode->runAction(travel);
}

void MinimapView::addExtraMap(Direction direction)
{
    // The z orders 1 to 3 stay below 4, the lowest that orderPictures gives, so the extra pictures
    // go under the standing ones where they overlap.
    for (int i = 0; i < std::ssize(extraOffsets); ++i)
        addMapTile(m_center + mirrored(extraOffsets[i], wayOf(direction).heading), firstExtraIndex + i)
            ->setZOrder(i + 1);
}

void MinimapView::removeExtraMap()
{
    for (int i = 0; i < std::ssize(extraOffsets); ++i)
        m_tileBatch->removeChildByTag(firstPictureTag + firstExtraIndex + i);
}

/** The layer steps back by a kingdom, unseen: the middle picture now stands for the neighbour. */
void MinimapView::refreshMinimapView()
{
    // These markers carry tile indices of the kingdom just left, and onSingleTouchEnd would still
    // find them.
    m_cityBatch->removeAllChildren();
    // To the right the slide ends at (-1145, -505), and adding (960, 480) gives (-185, -25). At a
    // scale of 1 this is within 3 points of the picture offset (957, 477), so the exchange is
    // hardly seen.
    m_mapNode->setPosition(m_mapNode->getPosition() + mirrored(halfKingdom, wayOf(m_gotoDirection).heading));
    removeExtraMap();
    // Must be read before getCurrentServerData, which fills the signposts anew around this id.
    m_serverId = signpost(m_gotoDirection).kingdomId;
    addTitle();
    addRelic();
    m_selfCityMarker->setVisible(showsHome());
    if (showsHome())
    {
        addCity(m_minimapInfo->selfIndex, Marker::ownCity);
        m_selfCityMarker->setPosition(getPointByIndex(m_minimapInfo->selfIndex));
        showAllianceMember();
    }
    getCurrentServerData();
    // Cleared last, because the steps above still look up the way by it.
    m_gotoDirection = Direction::none;
}

// To the list of all kingdoms

/** The list takes a moment to make: the spinner is drawn first. */
void MinimapView::clickServerBtn()
{
    // Stays false from the first tap until doClickServerBtn has run, so tapping again during the
    // wait opens no second list.
    if (!m_canClickServer)
        return;
    m_canClickServer = false;
    loadingIconRun();
    scheduleOnce(&MinimapView::doClickServerBtn, 0.1f);
}

void MinimapView::doClickServerBtn(float /*seconds*/)
{
    if (ServerListPopUpView* list = ServerListPopUpView::create())
    {
        list->setTag(WorldMapView::miniMapTag);
        openPanel(list);
    }
    // Done even when no list could be made; otherwise the spinner would go on and the button stay
    // dead.
    loadingIconStopRun();
    m_canClickServer = true;
}
