#include "scene/world/WorldMapView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/ScalarIn.h"
#include "controller/ParticleController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/tilemap/TileLayer.h"
#include "model/GlobalData.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/TerritoryBuildings.h"
#include "scene/world/TileCanvas.h"
#include "scene/world/TilePictures.h"

namespace
{
using TerritoryBuildings::tilesAround;

constexpr float stepSeconds = 0.25f; // of a fade, and of a drop or a rise
constexpr float dustSeconds = 1.5f;
constexpr Point dropHeight = {0, 50};

/** A building that comes or goes. Meanwhile a model stands in for it, and taps on it open nothing. */
struct Change
{
    int index;
    bool comes;
    bool isStore; // a super mine or a warehouse

    // Reads the slots in the order in which call packs them. addCityMoveParticle relies on the
    // same order for the index and for 1 as coming, so the three must be changed together.
    static Change read(RefObject* arguments)
    {
        const auto* list = static_cast<ValueArray*>(arguments);
        return {list->getInt(0), list->getInt(1) == 1, list->getInt(2) == 1};
    }

    CallAction* call(WorldMapView& view, void (WorldMapView::*handler)(RefObject*)) const
    {
        ValueArray* list = ValueArray::create();
        for (const int value : {index, static_cast<int>(comes), static_cast<int>(isStore)})
            list->add(BoxedInt::create(value));
        return ObjectCallback::create(&view, handler, list);
    }
};

bool isOnMap(int index)
{
    return index >= 1 && index <= WorldController::getInstance()->tileCount;
}

// Takes the position from the record, so it works whether the type has been rewritten already or
// not.
void undraw(WorldMapView& view, const WorldCityInfo& tile)
{
    view.delUnderNode(tile.cityIndex);
    if (view.m_groundLayer)
        view.m_groundLayer->revertTileGID(tile.cityTilePoint);
}

void vacate(WorldCityInfo& tile)
{
    tile.subType = WorldCityInfo::noSubType;
    tile.cityType = WorldCityType::empty;
    tile.ownerName.clear();
}

Node* createLargeModel(int picId)
{
    Node* model = TilePictures::createBuilding(picId);
    // The flags become children of the model so that drop and lift fade them along with the
    // building.
    for (Sprite* flag : TilePictures::createFortressFlags(picId))
        model->addChild(flag);
    return model;
}

/** Sparks gather, then the model appears above its place and falls. */
void drop(WorldMapView& view, Node* model, const Change& change, const Point& sparks, CallAction* end)
{
    // The pieces appear from 2.5 to 2.75 seconds, the model falls until 3, the dust follows and
    // the end is called at 4.5. The pieces have to be sprites, since their opacity is set through
    // a cast.
    constexpr float wait = 2.5f;
    for (Node* piece : model->getChildren())
    {
        static_cast<Sprite*>(piece)->setOpacity(0);
        piece->runAction(Sequence::create(DelayTime::create(wait), FadeIn::create(stepSeconds)));
    }
    for (int number = 1; number <= 4; ++number)
        view.addParticleToBatch(
            ParticleController::createParticle("CityMoveUI_" + std::to_string(number), sparks),
            WorldMapView::getBatchTag(BatchTagType::CityMoveEffect, change.index));
    // The model's position is taken as its final place, so the caller must set it before calling
    // drop.
    const Point place = model->getPosition();
    model->setPosition(place + dropHeight);
    model->runAction(Sequence::create(
        DelayTime::create(wait + stepSeconds), MoveTo::create(stepSeconds, place),
        change.call(view, &WorldMapView::addCityMoveParticle), DelayTime::create(dustSeconds), end));
}

void lift(WorldMapView& view, Node* model, const Change& change, float wait, CallAction* end)
{
    for (Node* piece : model->getChildren())
        piece->runAction(Sequence::create(DelayTime::create(wait), FadeOut::create(stepSeconds)));
    // The dust and the rise begin together after the wait. The end comes at wait + 0.25 + 1.5
    // seconds: 2 for the 0.25 that doAllianceArea passes, 3.75 for the 2 of a tower.
    model->runAction(Sequence::create(
        DelayTime::create(wait), change.call(view, &WorldMapView::addCityMoveParticle),
        MoveTo::create(stepSeconds, model->getPosition() + dropHeight), DelayTime::create(dustSeconds), end));
}

/** The model gives way to what the tile's record says. */
void finish(WorldMapView& view, const Change& change)
{
    view.m_objectLayer->removeChildByTag(change.index);
    // Has to name the batch that addCityMoveParticle filled, which differs between coming and
    // going.
    view.delBatchItem(change.comes ? BatchTagType::CityMoveEffect : BatchTagType::CityMoveFullEffect,
                      change.index);
    // The record is gone when the kingdom was left meanwhile.
    if (WorldCityInfo* tile = WorldController::getInstance()->findTile(change.index); tile && change.comes)
        view.createCity(*tile);
    view.m_changingTiles.erase(change.index);
}

/** With an even side the fortress stands one nearer to the far sides. */
std::vector<unsigned> areaOf(int fortress, int side)
{
    // Side 5 gives 2 tiles before and 2 after the fortress, side 4 gives 2 before and 1 after. A
    // side of 0 or less covers nothing.
    return side > 0 ? tilesAround(fortress, side / 2, (side - 1) / 2) : std::vector<unsigned>();
}
} // namespace

// Buildings come and go

void WorldMapView::doAllianceArea(bool add, int tileIndex, bool isMine, bool isWarehouse,
                                  WorldResourceType resourceType, const std::string& allianceId)
{
    if (!isOnMap(tileIndex))
        return;
    // One tile before and none after makes a square of two by two, with tileIndex as the one the
    // others name as parent. The list stays in m_changingTiles until finish erases it.
    const std::vector<unsigned> covered = m_changingTiles[tileIndex] = tilesAround(tileIndex, 1, 0);
    for (const unsigned index : covered)
    {
        WorldCityInfo& tile = TileCanvas::recordOf(index);
        undraw(*this, tile);
        // When a building goes, its records stay as they are for now, because its picture is still
        // to be chosen from them.
        if (!add)
            continue;
        tile.parentCityIndex = tileIndex;
        // A mine takes precedence if both flags are set; with neither, the building is a fortress.
        if (isMine)
        {
            tile.subType = WorldCityInfo::superMineSubType;
            tile.cityType = WorldCityType::superMine;
            tile.superMineInfo.state = AAreaState::unfinished;
            tile.superMineInfo.resourceType = resourceType;
            tile.territoryAllianceId = allianceId;
        }
        else if (isWarehouse)
        {
            tile.subType = WorldCityInfo::warehouseSubType;
            tile.cityType = WorldCityType::warehouse;
            tile.warehouseInfo.state = AAreaState::unfinished;
            tile.territoryAllianceId = allianceId;
        }
        else
        {
            tile.subType = WorldCityInfo::fortressSubType;
            tile.cityType = WorldCityType::fortress;
            // A fortress keeps its state in the main tile only, while a mine or a warehouse writes
            // it to each covered tile.
            if (tile.cityIndex == tileIndex)
                tile.allianceAreaInfo.state = AAreaState::unfinished;
        }
    }

    const Change change{tileIndex, add, isMine || isWarehouse};
    const Point middle = viewPointOf(tileIndex);
    // For a new building the record already says unfinished, so the model shows that stage; for
    // one that goes it still shows the last known state.
    Node* model = createLargeModel(getPicIdByCityInfo(m_cityInfo[tileIndex]));
    model->setPosition(middle + Point(0, 6));
    m_objectLayer->addChild(model, 0, tileIndex);
    CallAction* end = change.call(*this, &WorldMapView::finishAllianceArea);
    if (add)
        return drop(*this, model, change, middle + Point(0, halfTile.y), end);

    // Only now may the records be emptied, as the model has its picture. The parent is cleared
    // here because vacate leaves it alone.
    for (const unsigned index : covered)
    {
        vacate(m_cityInfo[index]);
        m_cityInfo[index].parentCityIndex = -1;
    }
    lift(*this, model, change, stepSeconds, end);
    m_constructionLayer->removeChildByTag(tileIndex);
}

void WorldMapView::finishAllianceArea(RefObject* arguments)
{
    const Change change = Change::read(arguments);
    WorldCityInfo* tile = WorldController::getInstance()->findTile(change.index);
    // The state is put back to unfinished before finish, which draws the fortress from this
    // record.
    if (tile && change.comes && !change.isStore)
        tile->allianceAreaInfo.state = AAreaState::unfinished;
    finish(*this, change);
    // A fortress changes the ground round it, which only the server can tell.
    if (!change.isStore)
        m_map->updateDynamicMap(DynamicTiledMap::allInView);
}

void WorldMapView::pushAddTower(bool add, int tileIndex, int count, const std::string& allianceId,
                                bool isBanner, const std::string& flag)
{
    if (!isOnMap(tileIndex))
        return;
    // A tower or a banner stands on a single tile, so the list holds nothing else.
    m_changingTiles[tileIndex] = {static_cast<unsigned>(tileIndex)};
    WorldCityInfo& tile = TileCanvas::recordOf(tileIndex);
    if (add)
    {
        tile.subType = isBanner ? WorldCityInfo::bannerSubType : WorldCityInfo::towerSubType;
        tile.cityType = isBanner ? WorldCityType::banner : WorldCityType::tower;
        tile.towerInfo.count = count;
        // A banner gets its state here and again in bannerInfo; the picture below goes by the
        // latter.
        tile.towerInfo.state = AAreaState::unfinished;
        tile.territoryAllianceId = allianceId;
        if (isBanner)
        {
            tile.bannerInfo.state = AAreaState::unfinished;
            tile.bannerInfo.flag = flag;
        }
    }
    undraw(*this, tile);

    // Read after a new building's state was written and before vacate, so both directions choose
    // the picture from a valid record.
    const bool isSound = isBanner ? TerritoryBuildings::isSoundBanner(tile.bannerInfo.state)
                                  : TerritoryBuildings::isSoundTower(tile.towerInfo.state);
    const Change change{tileIndex, add, false};
    const Point middle = viewPointOf(tileIndex);
    Node* model = Node::create();
    Sprite* tower = CCLoadSprite::createSprite(TerritoryBuildings::towerPicture(isSound));
    tower->setAnchorPoint({0, 0});
    tower->setPosition(TileCanvas::corner + TerritoryBuildings::towerOffset);
    model->addChild(tower);
    model->setPosition(middle);
    m_objectLayer->addChild(model, 0, tileIndex);
    CallAction* end = change.call(*this, &WorldMapView::onFinishAddTower);
    if (add)
        return drop(*this, model, change, middle, end);

    // Only a tower has a range outline. It goes at once, ahead of the model, which is still to be
    // seen for about two seconds.
    if (!isBanner)
        m_towerRangeLayer->removeChildByTag(tileIndex);
    vacate(tile);
    lift(*this, model, change, 2, end);
}

void WorldMapView::onFinishAddTower(RefObject* arguments)
{
    finish(*this, Change::read(arguments));
}

void WorldMapView::onRefreshAAreaBuilding(int tileIndex, AAreaState state, bool isSuperMine, bool isTower,
                                          bool isWarehouse, bool isBanner)
{
    WorldCityInfo* tile = WorldController::getInstance()->findTile(tileIndex);
    if (!tile)
        return;
    // The first flag that is set decides, and with none of them the state belongs to a fortress.
    if (isSuperMine)
        tile->superMineInfo.state = state;
    else if (isTower)
        tile->towerInfo.state = state;
    else if (isWarehouse)
        tile->warehouseInfo.state = state;
    else if (isBanner)
        tile->bannerInfo.state = state;
    else
        tile->allianceAreaInfo.state = state;
    // The plate and the flag of the old state are taken away before createCity draws the tile with
    // the new one.
    delBatchItem(BatchTagType::NamePlate, tileIndex);
    delBatchItem(BatchTagType::AllianceFlag, tileIndex);
    createCity(*tile);
}

void WorldMapView::onSAHaAreaParcital(RefObject* tileIndex)
{
    // find adds no entry for a building without dust, and there is then nothing to switch.
    const auto dust =
        m_commonParticles.byTag.find(getBatchTag(BatchTagType::CityMoveLoop, numberIn(tileIndex)));
    if (dust == m_commonParticles.byTag.end())
        return;
    for (ParticleSystem* particle : dust->second)
    {
        // Each particle system is switched by its own state, so every call reverses the one
        // before.
        if (particle->isActive())
            particle->stopSystem();
        else
            particle->resetSystem();
    }
}

// The ground round a fortress

void WorldMapView::initAAreaBlankInfo(int tileIndex, int range, bool isOwn)
{
    const AAreaState state = m_cityInfo[tileIndex].allianceAreaInfo.state;
    // Depends on the order of AAreaState: the states from garrisoned to depleting, both included,
    // count as active.
    const bool isActive = state >= AAreaState::garrisoned && state <= AAreaState::depleting;
    for (const unsigned index : areaOf(tileIndex, range))
    {
        WorldCityInfo& tile = m_cityInfo[index];
        tile.inTerritory = true;
        // Areas can overlap, so the flags are only added to. A tile under one's own and a foreign
        // fortress stays own, whichever is marked first.
        tile.inOwnTerritory |= isOwn;
        tile.inActiveTerritory |= isActive;
    }
}

void WorldMapView::resetAAreaInfo(int tileIndex, int range)
{
    for (const unsigned index : areaOf(tileIndex, range))
    {
        WorldCityInfo* tile = WorldController::getInstance()->findTile(index);
        if (!tile)
            continue;
        // initAAreaBlankInfo never takes a flag back, so this is where they return to false. The
        // name and the border of a tile go too; both carry its index as their tag.
        tile->territoryDirection.clear();
        tile->territoryAllianceId.clear();
        tile->inTerritory = false;
        tile->inActiveTerritory = false;
        tile->inOwnTerritory = false;
        m_territoryNameLayer->removeChildByTag(static_cast<int>(index));
        m_territoryBorderLayer->removeChildByTag(static_cast<int>(index));
    }
}

/** The sides get other letters, for which no line is drawn. */
void WorldMapView::hideSameBoard(unsigned index)
{
    WorldController* world = WorldController::getInstance();
    WorldCityInfo* tile = world->findTile(index);
    if (!tile)
        return;
    const struct
    {
        int step;
        char shown;
        char hidden;
    } sides[] = {{-1, 'l', 'z'}, {1, 'r', 'y'}, {-world->mapWidth, 't', 's'}, {world->mapWidth, 'b', 'x'}};
    for (const auto& side : sides)
    {
        // A letter that was hidden earlier isn't found again, so calling this repeatedly for a
        // tile does no harm.
        const size_t letter = tile->territoryDirection.find(side.shown);
        if (letter == std::string::npos)
            continue;
        const WorldCityInfo* neighbour = world->findTile(index + side.step);
        // With "lt" and a left neighbour of the same alliance the text becomes "zt": the top line
        // stays, the left one goes. An unknown neighbour counts as one without an alliance, so
        // towards it only a tile without an alliance loses its line.
        if (neighbour ? neighbour->territoryAllianceId == tile->territoryAllianceId
                      : tile->territoryAllianceId.empty())
            tile->territoryDirection[letter] = side.hidden;
    }
}

void WorldMapView::onShowAAreaLb(bool show)
{
    if (show)
        return showOnlyNearScreen(m_territoryNameLayer);
    for (Node* name : m_territoryNameLayer->getChildren())
        name->setVisible(false);
}

// The ground round a tower

void WorldMapView::initTowerRange(int tileIndex, bool on)
{
    // When switching on, the alliance comes from the tower's own record, which must be filled in
    // before this is called.
    const std::string allianceId = on ? m_cityInfo[tileIndex].territoryAllianceId : "";
    // Rounds down to an even number: a towerRange of 5 gives a reach of 4, a zone of nine by nine
    // tiles.
    const int reach = WorldController::getInstance()->towerRange / 2 * 2;
    for (const unsigned index : tilesAround(tileIndex, reach, reach))
    {
        WorldCityInfo& tile = m_cityInfo[index];
        tile.inTowerZone = on;
        tile.towerZoneAllianceId = allianceId;
    }
    // The covered ground ends two tiles inside the zone, so a reach of 4 leaves five by five.
    for (const unsigned index : tilesAround(tileIndex, reach - 2, reach - 2))
    {
        WorldCityInfo& tile = m_cityInfo[index];
        // Holds up to two towers, -1 being a free slot. Tower 7 and then tower 9 give 7 and 9; a
        // third tower would replace 9. Switching off empties both slots.
        auto& [first, second] = tile.coveringTowers;
        tile.isTowerCovered = on;
        if (!on)
            first = second = -1;
        else if (first == -1)
            first = tileIndex;
        else
            second = first == tileIndex ? -1 : tileIndex;
    }
}

void WorldMapView::addTowerRange(int tileIndex)
{
    // An existing outline is kept with the colour it was given. A tower that goes has its outline
    // removed in pushAddTower, so a later one on this tile starts afresh.
    if (m_towerRangeLayer->getChildByTag(tileIndex))
        return;
    // Five tiles to a side, the size that initTowerRange marks as covered when towerRange is 4 or
    // 5.
    constexpr int reach = 2;
    // The picture shows the upper right side of a tile.
    constexpr struct
    {
        Point outwards;
        Point along;
        Point flip;
    } sides[] = {{{0, -1}, {1, 0}, {1, 1}},
                 {{-1, 0}, {0, 1}, {-1, 1}},
                 {{0, 1}, {1, 0}, {-1, -1}},
                 {{1, 0}, {0, 1}, {1, -1}}};

    const WorldCityInfo& tower = TileCanvas::recordOf(tileIndex);
    const bool isOwn = tower.territoryAllianceId == player().getAllianceId();
    Node* outline = Node::create();
    // Stays hidden until onShowTowerRange decides what is near the screen.
    outline->setVisible(false);
    for (const auto& side : sides)
        for (int step = -reach; step <= reach; ++step)
        {
            // For a tower at (10, 10) the first side runs from (8, 8) to (12, 8). A corner tile
            // belongs to two sides and gets a line from each.
            const Point tile =
                tower.cityTilePoint + side.outwards * reach + side.along * static_cast<float>(step);
            Sprite* line = CCLoadSprite::createSprite(isOwn ? "ArrowTower_blue.png" : "ArrowTower_red.png");
            line->setPosition(m_map->getViewPointByTilePoint(tile, tower.serverId));
            // A scale of -1 mirrors the single picture, which is how it serves all four sides.
            line->setScale(side.flip.x, side.flip.y);
            outline->addChild(line);
        }
    m_towerRangeLayer->addChild(outline, 0, tileIndex);
}

void WorldMapView::onShowTowerRange(bool show)
{
    // An outline is judged by its tower's tile alone but reaches beyond it, so the margin keeps it
    // visible while the tower itself is just off the screen.
    constexpr int margin = 5;
    for (Node* outline : m_towerRangeLayer->getChildren())
        outline->setVisible(show &&
                            isInWinsize(m_map->convertToWorldSpace(viewPointOf(outline->getTag())), margin));
}
