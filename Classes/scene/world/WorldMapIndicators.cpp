/*
 * Keeps what stays fixed on the screen over the world map: an arrow towards the player's own
 * place, with the distance to it, and a loading icon. createIndicators() needs m_screenLayer, and
 * until it has run updateDirection() returns at once. updateGUI() and ArrowHolder both lead back
 * to updateDirection(), which decides afresh whether the arrow shows and where it stands between
 * m_arrowMinPos and m_arrowMaxPos. The remaining methods hide or show that layer, pass coordinates
 * to the HUD, clear covers and highlights, and look up nodes for the guide.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ZVViewport.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "model/GlobalData.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/ResourceTile.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"

#include <cmath>
#include <numbers>

namespace
{
// The distance is divided by this and cut to a whole number, so 2550 units read as 25.
constexpr float unitsInMile = 100;
constexpr float glideToTarget = 1;

// What the HUD covers of the screen
constexpr float hudSides = 80; // the columns of buttons
constexpr float hudBottom = 105;
constexpr float hudTop = 82;
// A height counted from the bottom and used as it stands, whereas hudTop is taken off the window's
// height.
constexpr float hudTopEdgeOnTablet = 1933;
constexpr float marchCards = 180; // above its lower edge, while troops are out

float deviceScale()
{
    return byScreen(1, 2);
}

Point topCornerBelowHud()
{
    const Size window = Director::shared()->getWinSize();
    return {window.width - hudSides * deviceScale(), byScreen(window.height - hudTop, hudTopEdgeOnTablet)};
}

/** Where the line from the centre, against the direction given, leaves the rectangle. */
Point exitPoint(const Point& centre, const Point& away, const Point& low, const Point& high)
{
    // The way out runs against "away": with away.x positive it leads left, so only the left edge
    // can be hit, and likewise for y.
    const Point corner(away.x >= 0 ? low.x : high.x, away.y >= 0 ? low.y : high.y);
    const Point room = centre - corner;
    // Compares the steps needed to reach each edge, multiplied out so that nothing is divided yet.
    // If the comparison holds, away.y cannot be zero, which makes the division in this branch
    // possible.
    if (std::abs(room.x * away.y) > std::abs(away.x * room.y))
        return {centre.x - room.y * away.x / away.y, corner.y};
    // With the centre at (320, 480), away (300, 100) and the corner at (140, 165), room is (180,
    // 315). 18000 is not above 94500, so the side edge is met first, at y = 480 - 180 * 100 / 300
    // = 420. The 1 stands in for a zero away.x, when both points coincide.
    return {corner.x, centre.y - room.x * away.y / (away.x == 0 ? 1 : away.x)};
}

/** Keeps the arrow clear of the marches' cards. */
class ArrowHolder : public Node
{
public:
    static ArrowHolder* create(Sprite* arrow) { return createWith<ArrowHolder>(&ArrowHolder::init, arrow); }

private:
    bool init(Sprite* arrow)
    {
        m_arrow = arrow;
        addChild(arrow);
        observeOnStage(this, QueueController::queueRemove, &ArrowHolder::onMarchesChange);
        return true;
    }

    /** Their cards come and go. An arrow that an open panel has hidden stays hidden. */
    void onMarchesChange(RefObject* /*unused*/)
    {
        // updateDirection() sets the visibility itself, so calling it for a hidden arrow could
        // bring it back.
        if (m_arrow->isVisible())
            WorldMapView::instance()->updateDirection();
    }

    Sprite* m_arrow = nullptr;
};
} // namespace

void WorldMapView::createIndicators()
{
    const float scale = deviceScale();
    m_arrowMinPos = {hudSides * scale, byScreen(hudBottom, 254)};
    m_arrowMaxPos = topCornerBelowHud();

    m_directionArrow = CCLoadSprite::createSprite("milePointer.png");
    m_directionArrow->setScale(scale);
    m_directionArrow->setVisible(false);
    m_screenLayer->addChild(ArrowHolder::create(m_directionArrow));

    m_distanceLabel = CCLabelQJ::create("temp");
    m_distanceLabel->setFontSize(18 * scale);
    m_distanceLabel->setHorizontalAlignment(HorizontalAlignment::center);
    m_distanceLabel->setVerticalAlignment(VerticalAlignment::center);
    m_distanceLabel->setPosition(Point(40.5f, 75) * scale);
    m_distanceLabel->setVisible(false);
    // As a child of the arrow the label moves, scales and turns with it, which is why
    // updateDirection() has to turn it back.
    m_directionArrow->addChild(m_distanceLabel);

    m_loadingIcon = CCLoadSprite::createSprite("loading_1.png");
    const Size icon = m_loadingIcon->getContentSize() * scale;
    m_loadingIcon->setScale(scale);
    // Half the scaled size is added, so the two given points are the gap between the screen's
    // corner and the icon's corner.
    m_loadingIcon->setPosition(Point(icon.width, icon.height) / 2 + byScreen(Point(5, 150), Point(40, 280)));
    m_loadingIcon->runAction(RepeatForever::create(RotateTo::create(0.5f, 720)));
    m_screenLayer->addChild(m_loadingIcon);
}

void WorldMapView::updateDirection()
{
    if (!m_directionArrow)
        return;
    // Runs from the player's place to the middle of the view, so it is the reverse of where the
    // arrow has to point.
    const Point away = m_viewPort->getCurrentCenterGridPoint() - m_selfViewPoint;
    // One axis is enough: with a half window of 320 by 480, a place 400 to the side counts as off
    // screen even at the same height.
    const bool isOffScreen =
        std::abs(away.x) > m_halfWinSize.width || std::abs(away.y) > m_halfWinSize.height;
    const bool shows = isOffScreen && player().isInSelfServer();
    m_directionArrow->setVisible(shows);
    m_distanceLabel->setVisible(shows);
    if (!shows)
        return;

    // Rotation runs clockwise from a picture that points down. A view straight above the place
    // gives 90 - 90 = 0, and one to its right gives 90 - 0 = 90, which points left.
    const float angle = 90 - std::atan2(away.y, away.x) * 180 / std::numbers::pi_v<float>;
    m_directionArrow->setRotation(angle);
    m_distanceLabel->setString(std::to_string(static_cast<int>(away.length() / unitsInMile)) + '\n' +
                               localText("108653"));
    // The opposite turn keeps the text upright whatever way the arrow points.
    m_distanceLabel->setRotation(-angle);

    const Point margin = Point(60, 60) * deviceScale();
    Point low = m_arrowMinPos + margin;
    // Lifts only the lower edge. ArrowHolder calls this method again when a march leaves the
    // queue, so that the edge can drop back.
    if (WorldController::getInstance()->getCurrentMarchCount() > 0)
        low.y += marchCards * deviceScale();
    m_directionArrow->setPosition(
        exitPoint({m_halfWinSize.width, m_halfWinSize.height}, away, low, m_arrowMaxPos - margin));
}

void WorldMapView::hideGUI(RefObject*)
{
    if (m_screenLayer)
        m_screenLayer->setVisible(false);
}

void WorldMapView::showGUI(RefObject*)
{
    const PopupViewController* popups = PopupViewController::getInstance();
    // Closing one of several stacked popups is not enough: the layer stays hidden while another
    // popup is open or waits to be gone back to.
    if (m_screenLayer && !popups->getCurrentPopupView() && popups->getGoBackViewCount() == 0)
        m_screenLayer->setVisible(true);
}

void WorldMapView::updateGUI(bool show)
{
    if (UIComponent* hud = UIComponent::getInstance())
        hud->setVisible(show);
    const Size window = Director::shared()->getWinSize();
    // Without the HUD the arrow may use nearly the whole window, but updateDirection() still takes
    // its own margin off both corners. It must run after both are set.
    m_arrowMinPos = show ? Point(hudSides, hudBottom) * deviceScale() : Point();
    m_arrowMaxPos = show ? topCornerBelowHud() : Point(window.width, window.height - 60);
    updateDirection();
}

void WorldMapView::showLoadingIcon(bool show)
{
    if (m_loadingIcon)
        m_loadingIcon->setVisible(show);
}

void WorldMapView::showCoordinates(const Point& tile)
{
    UIComponent* hud = UIComponent::getInstance();
    if (!hud)
        return;
    hud->m_xCoordText->setString(std::to_string(static_cast<int>(tile.x)));
    hud->m_yCoordText->setString(std::to_string(static_cast<int>(tile.y)));
    hud->m_zCoordText->setString(std::to_string(player().currentServerId));
    hud->setSerchCoordState();
}

void WorldMapView::removeCover()
{
    // Only the contents go; the layer itself stays for the next cover.
    if (m_coverLayer)
        m_coverLayer->removeAllChildren();
}

void WorldMapView::removeTouchEffect()
{
    m_particleLayer->removeChildByTag(highlightTag);
}

// Finds the node for a type's name: "attack" gives the open ring's own node, while the four tile
// names need exactly one tile in m_guideTiles. Null means that there is nothing to point at, or
// not yet.
Node* WorldMapView::getNodeByType(std::string type)
{
    if (type == "attack")
    {
        if (m_map->numberOfRunningActions() > 0) // the ring still glides into view
            return nullptr;
        for (Node* child : m_ringLayer->getChildren())
            if (auto* ring = dynamic_cast<ResourceTile*>(child))
                return ring->getNodeByType(type);
        return nullptr;
    }
    GuideController* guide = GuideController::share();
    const bool isTile = type == "wood" || type == "food" || type == "relic" || type == "monster";
    if (!isTile || guide->m_guideTiles->count() != 1)
        return nullptr;

    const int index = guide->m_guideTiles->getInt(0);
    Node* node = nullptr;
    if (const WorldCityInfo* tile = WorldController::getInstance()->findTile(index))
    {
        // A monster is found by its shadow, under a tag made from type and index; the other kinds
        // carry the plain tile index as their tag.
        node = type == "monster"
                   ? m_shadowBatch->getChildByTag(static_cast<int>(getBatchTag(BatchTagType::Shadow, index)))
                   : m_tileBatch->getChildByTag(tile->cityIndex);
        if (guide->m_worldMapFree)
        {
            // A jump there and back asks for the area and finds the way for the glide.
            const Point from = m_map->getPosition();
            jumpToTile(WorldController::getPointByIndex(index), false);
            // Cleared at once, so that asking again does not start a second glide.
            guide->m_worldMapFree = false;
            const Point to = m_map->getPosition();
            m_map->setPosition(from);
            m_map->runAction(MoveTo::create(glideToTarget, to));
        }
    }
    // Holds the map still while a node is pointed at and frees it when the tile was not found. The
    // earlier returns leave the lock as it was.
    m_viewPort->moveLocked = node != nullptr;
    return node;
}
