/*
 * Draws what belongs to one map tile and registers the nodes with the map under the tile's index.
 * A canvas finds or creates the tile's record, takes the tile's middle as its origin, and the
 * `add` methods place sprites, texts, numbers and particles relative to it. Most of them end in
 * `keep`, whose list `has` searches later. The last function is separate and hides the children of
 * a layer that lie away from the screen.
 */
#include "scene/world/TileCanvas.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "controller/ParticleController.h"
#include "controller/WorldController.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "scene/world/AAreaBuildCCB.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"

#include <algorithm>

// `middle` is worked out from `tile`, so `tile` has to be declared before it in the class: members
// are initialised in that order.
TileCanvas::TileCanvas(WorldMapView& map, unsigned tileIndex)
    : view(map), index(tileIndex), tile(recordOf(tileIndex)),
      middle(map.viewPointOf(tileIndex, tile.serverId))
{
}

WorldCityInfo& TileCanvas::recordOf(unsigned index)
{
    // The brackets create a missing record. Its `cityIndex` is then 0, which is the sign that it
    // still has to be filled in.
    WorldCityInfo& tile = WorldController::getInstance()->cityInfo[index];
    const WorldMapView* view = WorldMapView::instance();
    if (tile.cityIndex == 0)
        tile.setInfo(index, player().currentServerId, view ? view->m_map : nullptr);
    return tile;
}

const PlayerTileInfo& TileCanvas::ownerOf(const WorldCityInfo& tile)
{
    static const PlayerTileInfo stranger = []
    {
        PlayerTileInfo nobody;
        nobody.relation = WorldRelation::other;
        return nobody;
    }();
    const auto& owners = WorldController::getInstance()->playerTileInfo;
    const auto found = owners.find(tile.ownerName);
    return found == owners.end() ? stranger : found->second;
}

bool TileCanvas::isMainTile() const
{
    return tile.getMainIndex() == tile.cityIndex;
}

int TileCanvas::tagOf(BatchTagType kind) const
{
    return static_cast<int>(WorldMapView::getBatchTag(kind, index));
}

bool TileCanvas::has(const Node* parent, int tag) const
{
    const auto found = view.m_underNodes.find(index);
    // Tag and parent must both match, since nodes of one tile in different layers can carry the
    // same tag.
    return found != view.m_underNodes.end() &&
           std::ranges::any_of(found->second, [&](const Node* node)
                               { return node->getTag() == tag && node->getParent() == parent; });
}

void TileCanvas::keep(Node* node) const
{
    view.m_underNodes[index].emplace_back(node);
}

void TileCanvas::add(Node* parent, Node* node, const Point& offset, int depth) const
{
    node->setPosition(middle + offset);
    parent->addChild(node, depth);
    keep(node);
}

Sprite* TileCanvas::addSprite(Node* parent, const std::string& frame, const Point& offset, int depth) const
{
    Sprite* sprite = CCLoadSprite::createSprite(frame);
    add(parent, sprite, offset, depth);
    return sprite;
}

Sprite* TileCanvas::addPicture(Node* parent, const std::string& frame, const Point& offset, int depth) const
{
    Sprite* picture = addSprite(parent, frame, corner + offset, depth);
    // With the anchor at its lower left, the picture's own corner lands on the given point instead
    // of its centre.
    picture->setAnchorPoint({0, 0});
    picture->setTag(tile.cityIndex);
    return picture;
}

CCLabelQJTTF* TileCanvas::addText(Node* parent, const std::string& text, float size, const Color3B& colour,
                                  const Point& offset) const
{
    CCLabelQJTTF* label = CCLabelQJTTF::create(text, size);
    label->setColor(colour);
    add(parent, label, offset);
    return label;
}

CCLabelBatch* TileCanvas::addNumber(const std::string& text, float scale, const Point& offset) const
{
    // The label gets its batch on creation, so it isn't added to a parent here, just placed and
    // kept.
    CCLabelBatch* label = CCLabelBatch::create(text, view.m_labelBatch);
    label->setScale(scale);
    label->setPosition(middle + offset);
    keep(label);
    return label;
}

ParticleSystem* TileCanvas::addParticle(const std::string& name, BatchTagType kind, const Point& offset) const
{
    ParticleSystem* particle = ParticleController::createParticle(name, middle + offset);
    // A particle that can't be made is skipped before anything is registered; `addParticles` then
    // goes on with the next number.
    if (!particle)
        return nullptr;
    view.addParticleToBatch(particle, tagOf(kind));
    keep(particle);
    return particle;
}

void TileCanvas::addParticles(const std::string& prefix, int first, int last, BatchTagType kind,
                              const Point& offset) const
{
    // Both ends count: 1 to 3 adds three particles, and a first number above the last adds none.
    for (int number = first; number <= last; ++number)
        addParticle(prefix + std::to_string(number), kind, offset);
}

void TileCanvas::addWorks(const std::string& layout, const Point& offset) const
{
    AAreaBuildCCB* works = AAreaBuildCCB::create()->setCCBName(layout);
    works->setTag(tile.cityIndex);
    add(view.m_constructionLayer, works, offset);
}

void TileCanvas::addItem(BatchTagType kind, RefObject* data) const
{
    view.addBatchItem(kind, index, data);
}

void showOnlyNearScreen(const Node* layer)
{
    if (!layer)
        return; // the map moves before its layers are made
    const Size window = Director::shared()->getWinSize();
    const Size margin = WorldController::tileSize;
    // The area reaches one tile beyond the window on each side. With a window 800 wide and tiles
    // 100 wide it runs from -100 to 900, hence twice the margin in the width.
    const Rect near(-margin.width, -margin.height, window.width + 2 * margin.width,
                    window.height + 2 * margin.height);
    // Worked out once, as the children's positions are all in the layer's space. A child's
    // position decides, not its size.
    const Affine toScreen = layer->nodeToWorldTransform();
    for (Node* child : layer->getChildren())
        child->setVisible(near.containsPoint(toScreen.apply(child->getPosition())));
}
