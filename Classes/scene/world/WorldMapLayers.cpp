/*
 * Builds the tree of nodes that the world map is drawn in. createMap() has to come first and
 * succeed, since the other steps hang their nodes on m_map. createLayers() then makes the parents
 * that createParticleLayer() and createObjectLayer() fill with batches, and createMasks() needs
 * the m_maskLayer made by the former. Depths decide what covers what, both between the parents and
 * inside each. Nodes that must not scroll or zoom go into layers of the scene instead of the map.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCBatchNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Ext/GUI/CCLineBatchedLayer.h"
#include "Ext/GUI/ShaderUtils.h"
#include "Ext/QJSkeletonBatchLayer.h"
#include "Ext/ZVViewport.h"
#include "controller/DynamicResourceController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/Texture.h"
#include "model/GlobalData.h"
#include "model/OtherAloneConfig.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/QJMapMaskLayer.h"

#include <cmath>
#include <ctime>
#include <numbers>

namespace
{
// 1201 tiles of the kingdom and 3 of the strip.
constexpr int blockSide = 1204; // a kingdom and the strip beside it, in tiles
constexpr Point overlayPosition = {-384, -384};
constexpr int screenLayerTag = 453567;
constexpr int infoPopupLayerTag = 453568;
constexpr int soldierCapacity = 300;
constexpr Point fastestGlide = {25, 12};

struct ZoomLimits
{
    float min;
    float max;
};

// The first match wins, so an HD device gets the closer limits even if it is a tablet as well.
// Tablets may zoom out furthest, to 0.7.
ZoomLimits zoomLimits()
{
    if (isHD())
        return {1.2f, 1.8f};
    if (CCCommonUtils::isIOSPad() || CCCommonUtils::isAdriodPad())
        return {0.7f, 1.1f};
    return {0.8f, 1.5f};
}

// A batch draws from a single texture. The frame named here only serves to find that texture, so
// whatever is added later must come from the same sheet. The frame has to be loadable, as its
// texture is read without a check.
SpriteBatch* batchOf(const char* frame, int capacity = WorldMapView::batchCapacity)
{
    return SpriteBatch::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture(), capacity);
}

// Hands the child back with its own type, so that a layer can be made, attached and stored in one
// expression.
template <class Child>
Child* add(Node* parent, int depth, Child* child)
{
    parent->addChild(child, depth);
    return child;
}

// The node belongs to a layer of the scene and not to this view, so it neither moves nor scales
// with the map, and removing the view does not take it along.
Node* addToLevel(int level, int tag)
{
    Node* node = Node::create();
    node->setTag(tag);
    SceneController::getInstance()->getCurrentLayerByLevel(level)->addChild(node);
    return node;
}

// Chooses the shader variant for textures whose alpha lies in a second texture. A batch without a
// texture counts as having none.
bool hasAlphaApart(const Texture* texture)
{
    return texture && texture->getAlphaTexture();
}
} // namespace

// On false there is no m_map and nothing has been attached, so none of the other create methods
// may follow.
bool WorldMapView::createMap(const Point& startTile)
{
    const bool isFight = m_mapType == MapType::serverFight;
    const std::string file =
        isFight ? DynamicResourceController::getDownloadPath() + "ServerFight.tmx" : "WorldMap.tmx";
    const std::clock_t begin = std::clock();
    m_map = DynamicTiledMap::create(file, startTile,
                                    isFight ? WorldController::getInstance()->mapWidth : blockSide);
    // Counts processor time in clock ticks, not milliseconds, and is written even if loading
    // failed.
    LOG_INFO("tmx Load Time %lu", static_cast<unsigned long>(std::clock() - begin));
    if (!m_map)
        return false;
    addChild(m_map);
    // Kept because a march that leaves its camp has the ground tile below it restored through this
    // layer.
    m_groundLayer = m_map->layerNamed("ground");
    return true;
}

void WorldMapView::createLayers(const Point& startTile)
{
    // Only the normal map has this second tile map. If it cannot be loaded the view goes on
    // without it.
    DynamicTiledMap* overlay = WorldController::getInstance()->currentMapType == MapType::normal
                                   ? DynamicTiledMap::create("WorldMap1.tmx", startTile, blockSide)
                                   : nullptr;
    if (overlay)
    {
        overlay->setTag(DynamicTiledMap::overlayTag);
        overlay->setPosition(overlayPosition);
        // Holder and overlay carry the same tag, so the overlay is reached from the map by looking
        // the tag up twice.
        Node* holder = add(m_map, 2, Node::create());
        holder->setTag(DynamicTiledMap::overlayTag);
        holder->addChild(overlay);
    }
    // Rising depths: objects lie over the overlay at 2, then marches and effects, bosses, and on
    // top the ring around a chosen tile.
    m_objectLayer = add(m_map, 3, Node::create());
    m_particleLayer = add(m_map, 4, Node::create());
    m_bossLayer = add(m_map, 5, Node::create());
    m_ringLayer = add(m_map, 6, Node::create());
    m_bossSkeletonLayer = add(m_bossLayer, 1, QJSkeletonBatchLayer::create());

    m_screenLayer = addToLevel(SceneController::levelTilePopup, screenLayerTag);
    m_infoPopupLayer = addToLevel(SceneController::levelTilePopup, infoPopupLayerTag);
    m_coverLayer = addToLevel(SceneController::levelWorldOverlay, invalidTag);
}

void WorldMapView::createViewport()
{
    const WorldController* world = WorldController::getInstance();
    const bool hasNeighbours = world->currentMapType == MapType::normal;
    // Where kingdoms lie side by side the view may roam over all of them; other maps end at their
    // own size. The same numbers serve as scene size and as bounds, and must stay equal.
    const int width = hasNeighbours ? world->serverMapWidth : world->mapViewWidth;
    const int height = hasNeighbours ? world->serverMapHeight : world->mapViewHeight;

    m_viewPort = ZVViewport::create();
    m_viewPort->setViewPortTarget(m_map);
    m_viewPort->setSceneSize(width, height);
    m_viewPort->setWorldBound({0, 0, static_cast<float>(width), static_cast<float>(height)});
    m_viewPort->setTouchDelegate(this);
    m_viewPort->diamondBound = true;
    m_viewPort->setZoomLimitationMax(zoomLimits().max);
    m_viewPort->setZoomLimitationMin(zoomLimits().min);
    m_viewPort->maxInertiaSpeed = fastestGlide;
    // Takes up the zoom held by the controller. It is set on the map directly, not through the
    // viewport's limits.
    m_map->setScale(world->worldScale);
    addChild(m_viewPort);
}

void WorldMapView::createParticleLayer()
{
    // Gives each child a depth one above the last, so the order of the lines below is the order of
    // drawing. Moving a line changes what covers what.
    const auto next = [this](auto* child) { return add(m_particleLayer, m_particleDepth++, child); };
    m_routeLineLayer = next(CCLineBatchedLayer::create());
    m_marchEffectNode = next(Node::create());
    m_walkParticleLayer = next(Node::create());
    m_flagParticleLayer = next(Node::create());
    m_winNumberBatch = next(batchOf("liansheng_00.png"));
    m_winNumberLayer = next(Node::create());
    m_soldierBatch = next(batchOf("JY_body_-45_0.png", soldierCapacity));
    m_marchBatch = next(CCBatchNode::create());
    m_goldMarchBatch = next(CCBatchNode::create());
    m_hpBatch = next(CCBatchNode::create());
    m_dragonLayer = next(QJSkeletonBatchLayer::create());
    m_zombieLayer = next(Node::create());
    m_attackBatch = next(batchOf("a010_0_N_attack_0.png"));
    m_towerAttackBatch = next(batchOf("a010_0_N_attack_0.png"));
    m_marchMarkBatch = next(batchOf("world_occupy_self.png"));
    m_maskLayer = next(Node::create());
    m_battleEffectNode = next(Node::create());
    m_lineBatch = next(batchOf("line_1.png"));
    // Leaves two depths free: with m_lineBatch at depth n the counter stands at n + 1, and goes on
    // from n + 3.
    m_particleDepth += 2;

    // Positions inside this layer are scaled too, so they have to be divided by the factor to meet
    // a point of the map.
    m_flagParticleLayer->setScale(flagParticleScale);
    // The colour belongs to the whole batch: an army turns golden by being put in it, which
    // createMarchSprite() decides. Without a matrix the batch draws in plain colours.
    if (const auto gold = OtherAloneConfig::getGoldSoldierColorMatrix())
        ShaderUtils::applyShaderProgram(m_goldMarchBatch,
                                        ShaderUtils::getColorMatrixShaderGLProgram(
                                            gold.get(), hasAlphaApart(m_goldMarchBatch->getTexture())));
}

void WorldMapView::createObjectLayer()
{
    // Four batches share depth 0 and are drawn in the order they are added, so ranges and borders
    // lie under the marks of held land.
    m_towerRangeLayer = add(m_objectLayer, 0, batchOf("1200.png"));
    m_territoryBorderLayer = add(m_objectLayer, 0, batchOf("range_1.png"));
    m_ownHeldBatch = add(m_objectLayer, 0, batchOf("0045.png"));
    m_otherHeldBatch = add(m_objectLayer, 0, batchOf("0045.png"));
    m_fogBatch = add(m_objectLayer, 1, batchOf("0022.png"));
    m_holdingBatch = add(m_objectLayer, 2, batchOf("0044.png"));
    m_campBatch = add(m_objectLayer, 3, batchOf("0022.png"));
    m_tileBatch = add(m_objectLayer, 4, batchOf("41.png"));
    m_waveFlagBatch = add(m_objectLayer, 6, batchOf("AE.png"));
    // Lies below m_buildingBatch, so that armies fighting for the throne are covered by its
    // picture. Other armies are drawn in the particle layer, above all of these.
    m_lowerMarchBatch = add(m_objectLayer, 7, CCBatchNode::create());
    m_buildingBatch = add(m_objectLayer, 9, CCBatchNode::create());
    m_flagLayer = add(m_objectLayer, 10, Node::create());
    m_abbreviationLayer = add(m_objectLayer, 11, Node::create());
    m_constructionLayer = add(m_objectLayer, 12, Node::create());
    m_nameLayer = add(m_objectLayer, 13, Node::create());
    m_labelBatch = add(m_objectLayer, 14, CCLabelBatchNode::create("Arial_Bold_Regular.fnt"));
    m_outlinedLabelBatch = add(m_objectLayer, 15, CCLabelBatchNode::create("Arial_Bold_Border.fnt"));
    m_shadowBatch = add(m_objectLayer, 16, batchOf("shadow.png"));
    m_monsterSkeletonLayer = add(m_objectLayer, 17, QJSkeletonBatchLayer::create());
    m_territoryNameLayer = add(m_objectLayer, 18, Node::create());
    m_allianceFlagBatch = add(m_objectLayer, 19, batchOf("Warhammer.png"));

    const WaveFlagParam wind = OtherAloneConfig::getWaveFlagParam();
    // The shader works on the whole batch, so everything put into it waves with the same wind.
    ShaderUtils::applyShaderProgram(m_waveFlagBatch, ShaderUtils::getFlagShaderGLProgram(
                                                         wind.crest, wind.wlength, wind.speed, wind.paddingX,
                                                         hasAlphaApart(m_waveFlagBatch->getTexture())));
}

/** Each is a rectangle, skewed and turned into the diamond of a kingdom. */
void WorldMapView::createMasks()
{
    constexpr int count = 9;
    constexpr int depth = 6;
    // The edge of a tile runs half a width across and half a height up, so its length times the
    // number of tiles is the edge of the kingdom.
    const float side = WorldController::kingdomSide * halfTile.length();
    const float slope = std::atan2(halfTile.y, halfTile.x);
    const float slopeDegrees = slope * 180 / std::numbers::pi_v<float>;
    const Point cell = WorldController::getServerPosById(player().currentServerId);
    for (int i = 0; i < count; ++i)
    {
        // The height is that of a diamond with this edge. For a half tile of 2 by 1 the slope is
        // 26.6 degrees and the height 0.8 of the edge; a skew of 36.9 degrees slants the sides,
        // and a turn by 26.6 lays the diamond level.
        QJMapMaskLayer* mask = QJMapMaskLayer::create({0, 0, 0, 80}, side, side * std::sin(2 * slope));
        mask->setIgnoreAnchorPointForPosition(false);
        // Skew and turn work around this corner, which ends up as the left tip of the diamond.
        mask->setAnchorPoint({0, 0});
        mask->setSkewX(90 - 2 * slopeDegrees);
        mask->setRotation(slopeDegrees);
        mask->setVisible(false);
        // The index picks the neighbouring cell and also forms the tag, so a mask can be found by
        // the same number that gives its offset.
        mask->setserverId(
            WorldController::getServerIdByServerPoint(cell + WorldController::getChangePointByTypeNum(i)));
        m_maskLayer->addChild(mask, depth, DynamicTiledMap::maskTag + i);
    }
    // Called after the loop because all masks start hidden and have to be in the layer before they
    // are dealt with.
    m_map->onShowMapMask();
}
