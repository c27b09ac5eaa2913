/*
 * Draws and removes the small items that belong to a tile: plates, flags, shields, lights, fights
 * and particles. addBatchItem wraps the tile in a TileCanvas and hands it to a helper chosen by
 * kind. What is drawn gets a tag made of kind and tile index, and delBatchItem works out the same
 * tag to find it again. Sprites sit in batches by their sheet, while particles go into shared
 * particle batches and are listed by tag in a ParticleGroup, as a tag on a batch could not tell
 * one tile's particles from another's.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCBatchNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "Ext/QJSkeletonBatchLayer.h"
#include "Ext/ScalarIn.h"
#include "controller/ParticleController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "model/GlobalData.h"
#include "model/OfficeInfo.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/MonsterItem.h"
#include "scene/world/TileCanvas.h"

#include <algorithm>

namespace
{
using Kind = BatchTagType;

constexpr int allianceFlagSheet = 205;
constexpr float slope = 26.5f; // of a tile's sides, in degrees
constexpr Point largeMiddle = {0, 64};
constexpr Point aboveCity = {0, 160};

bool is(const TileCanvas& on, WorldCityType type)
{
    return on.tile.cityType == type;
}

// Officer numbers above the last official are the slaves' titles, so this one comparison chooses
// both the picture and the particles.
bool isSlave(const TileCanvas& on)
{
    return integerOf(TileCanvas::ownerOf(on.tile).officer) > OfficeInfo::lastOfficial;
}

/** Its picture reaches farther down than the other super mines'. */
bool isSuperFarm(const TileCanvas& on)
{
    return on.tile.superMineInfo.resourceType == WorldResourceType::food;
}

// The tag is what addBatchItem looks for before drawing again and what delBatchItem removes by, so
// sprites for the building batch should come through here.
Sprite* addSprite(const TileCanvas& on, Kind kind, const std::string& frame, const Point& offset,
                  int depth = 0)
{
    Sprite* sprite = on.addSprite(on.view.m_buildingBatch, frame, offset, depth);
    sprite->setTag(on.tagOf(kind));
    return sprite;
}

/** At the map's point "x", "y". */
Sprite* addPlacedSprite(const TileCanvas& on, Kind kind, const std::string& frame, RefObject* data, int depth)
{
    const ValueDict* place = CCCommonUtils::castDict(data);
    Sprite* sprite = addSprite(on, kind, frame, {}, depth);
    // Both coordinates are needed; with one missing, the sprite stays where the tile's zero offset
    // put it.
    if (place->has("x") && place->has("y"))
        sprite->setPosition(static_cast<float>(place->getInt("x")), static_cast<float>(place->getInt("y")));
    return sprite;
}

// Plates

/** The settings that tell a poor field, and a rich one, by its resource. */
constexpr struct
{
    int resource;
    const char* poorUpTo;
    const char* richFrom;
} fieldGrades[] = {{0, "k1", "k2"}, {3, "k1", "k2"}, {2, "k3", "k4"}, {1, "k5", "k6"}, {5, "k7", "k8"}};

const char* levelPlateOf(const WorldCityInfo& tile)
{
    constexpr const char* plain = "building_level_overlay.png";
    // The settings grade resource fields only, so other tiles get the plain plate whatever their
    // amount.
    if (tile.cityType != WorldCityType::resource)
        return plain;
    auto& settings = WorldController::getInstance()->resTileSettings;
    int poorUpTo = 0;
    int richFrom = 0;
    for (const auto& grade : fieldGrades)
        if (grade.resource == static_cast<int>(tile.resourceType))
        {
            poorUpTo = settings[grade.poorUpTo];
            richFrom = settings[grade.richFrom];
        }
    // The rich limit is tested first and includes its own value, while the poor limit still counts
    // as poor. With limits of 100 and 500, an amount of 100 is plain, 101 to 499 gets level_02,
    // and 500 gets level_01. A resource without a row has both limits at 0.
    if (tile.resourceAmount >= richFrom)
        return "resbd_level_01.png";
    return tile.resourceAmount > poorUpTo ? "resbd_level_02.png" : plain;
}

void addLevelPlate(const TileCanvas& on)
{
    const Point offset = is(on, WorldCityType::city) ? Point(90, 20) : Point(30, -25);
    addSprite(on, Kind::LevelPlate, levelPlateOf(on.tile), offset, 1)
        ->setScale(WorldMapView::labelScale * 0.35f);
}

Point namePlateOffset(const TileCanvas& on)
{
    switch (on.tile.cityType)
    {
    case WorldCityType::city:
    case WorldCityType::fortress:
        return {20, -15};
    case WorldCityType::superMine:
        return isSuperFarm(on) ? Point(31, -45) : Point(31, -25);
    case WorldCityType::warehouse:
        return {0, -25};
    default:
        return {20, -50};
    }
}

void addProgressFill(const TileCanvas& on, Kind kind, RefObject* data)
{
    Sprite* fill = addSprite(on, kind, "treasure_jindutiao.png", {0, -64});
    fill->setAnchorPoint({0, 0.5f});
    // With its anchor on the left end and moved back by half its width, the bar stays centred when
    // full and grows to the right only.
    fill->setPositionX(on.middle.x - fill->getContentSize().width / 2);
    // The text holds the seconds left and the total, as in "30_120": the bar starts at (120 - 30)
    // / 120 = 0.75 and reaches full width after 30 seconds. A text with fewer parts, or a total of
    // 0 or less, leaves the bar full and still, which also avoids a division by zero.
    const std::vector<int> parts = numbersOf(textIn(data), "_");
    if (parts.size() < 2 || parts[1] <= 0)
        return;
    const double left = parts[0];
    const double total = parts[1];
    fill->setScaleX(static_cast<float>((total - left) / total));
    fill->runAction(ScaleTo::create(static_cast<float>(left), 1));
}

// Shields

void pulse(Sprite* shield)
{
    constexpr uint8_t faint = 155;
    // The shield starts at the opacity with which the cycle of 3.6 seconds ends, so there is no
    // jump when it repeats.
    shield->setOpacity(faint);
    shield->runAction(
        RepeatForever::create(Sequence::create(DelayTime::create(1.2f), FadeTo::create(0.6f, 255),
                                               DelayTime::create(0.6f), FadeTo::create(1.2f, faint))));
}

/** The throne's is larger and higher, and has sparks of its own. */
Sprite* addShield(const TileCanvas& on, Kind kind, const char* frame, float height, float scale)
{
    const bool isThrone = is(on, WorldCityType::throne);
    // The sparks are an item with a kind and tag of their own, apart from the shield's. An
    // ordinary shield of height 94 is at 134 on the throne, with a scale of 2 in place of the
    // caller's.
    if (isThrone)
        on.addItem(Kind::ThroneProtection);
    Sprite* shield = addSprite(on, kind, frame, {0, isThrone ? height + 40 : height});
    shield->setScale(isThrone ? 2 : scale);
    return shield;
}

void addResourceShield(const TileCanvas& on)
{
    Sprite* shield = addSprite(on, Kind::ResourceProtection, "protect_resource.png", {0, 128});
    shield->setScale(2);
    pulse(shield);
}

void addCrossServerShield(const TileCanvas& on)
{
    constexpr Kind kind = Kind::CrossServerProtection;
    // The position is read back from the sprite, not taken from the 148, because addShield raises
    // it by 40 on the throne and the particles have to follow.
    const Point shield = addShield(on, kind, "cs_protect.png", 148, 0.7f)->getPosition() - on.middle;
    on.addParticle("Collection_Out_2", kind, shield + Point(0, 30));
    on.addParticle("Protect_CS_1", kind, shield + Point(-20, 50));
    on.addParticle("Protect_CS_2", kind, shield + Point(-30, 0));
    on.addParticle("Protect_CS_3", kind, shield);
    on.addParticle("Protect_CS_2", kind, shield + Point(8, 12));
}

// The kingdom's edge

void addEdgeLight(const TileCanvas& on, Kind kind)
{
    constexpr float gap = 3; // tiles to the neighbouring kingdom
    const WorldController* world = WorldController::getInstance();
    const Point tile = WorldController::getPointByIndex(on.index);
    const bool isLeft = tile.x == 0;
    const bool isRight = static_cast<int>(tile.x) == world->mapWidth - 1;
    // A corner tile lies on two edges and needs two lights. On tile (0, 0) the plain kind takes
    // the left edge, and the corner kind skips it and takes the one at y 0.
    const bool isSecond = kind == Kind::CornerEdgeLight || kind == Kind::NeighbourCornerEdgeLight;
    const bool isVertical = (isLeft || isRight) && !isSecond;

    Point offset;
    Point outwards;
    if (isVertical)
    {
        offset = isLeft ? Point(-128, 0) : Point(0, -64);
        outwards = {isLeft ? -gap : gap, 0};
    }
    else if (tile.y == 0 || static_cast<int>(tile.y) == world->mapHeight - 1)
    {
        offset = tile.y == 0 ? Point(128, 0) : Point(0, -64);
        outwards = {0, tile.y == 0 ? -gap : gap};
    }
    // The neighbour's light is the same one moved to the tile across the gap. From tile (0, 50)
    // that is (-3, 50), and the difference between the two view points is added to the offset.
    if (kind == Kind::NeighbourEdgeLight || kind == Kind::NeighbourCornerEdgeLight)
        offset += on.view.m_map->getViewPointByTilePoint(tile + outwards, on.tile.serverId) - on.middle;

    Sprite* light = addSprite(on, kind, "edge_light_0.png", offset);
    // The picture is slanted to run along the tile's side, upwards or downwards by the edge it
    // stands for, and the anchor changes with it.
    light->setSkewY(isVertical ? slope : -slope);
    light->setAnchorPoint(isVertical ? Point(0, 0) : Point(1, 0));
    light->runAction(WorldMapView::createMarchAni(MarchAniType::edgeLight, 0, 1));
}

// An alliance's flag

Point allianceFlagOffset(const TileCanvas& on)
{
    switch (on.tile.cityType)
    {
    case WorldCityType::trebuchet:
        return {-125, -50};
    case WorldCityType::throne:
        return {-138, -275};
    case WorldCityType::fortress:
        return {10, 114};
    case WorldCityType::superMine:
        return isSuperFarm(on) ? Point(-120, -20) : Point(-120, -10);
    case WorldCityType::warehouse:
        return {-130, -5};
    default:
        return {-115, -20};
    }
}

void addAllianceFlag(const TileCanvas& on)
{
    // Asked for before getSF looks the icon up below, since an icon that is not found ends the
    // method without a flag.
    CCLoadSprite::doResourceByCommonIndex(allianceFlagSheet, true);
    const bool isFortress = is(on, WorldCityType::fortress);
    const bool isMine = is(on, WorldCityType::superMine);
    const bool isStore = isMine || is(on, WorldCityType::warehouse);
    const std::string& ownersIcon = TileCanvas::ownerOf(on.tile).allianceIcon;
    // Fortresses, super mines and warehouses show the icon stored with the territory, other
    // buildings that of the tile's owner.
    const std::string& icon = isFortress || isStore ? on.tile.territoryIcon : ownersIcon;
    if (icon.find("Alliance") != std::string::npos || !CCLoadSprite::getSF(icon + ".png"))
        return;

    Sprite* flag = on.addSprite(on.view.m_allianceFlagBatch, icon + ".png", allianceFlagOffset(on));
    flag->setTag(on.tagOf(Kind::AllianceFlag));
    flag->setScale(WorldMapView::flagParticleScale * (isFortress ? 0.68f : isStore ? 0.7f : 0.9f));
    if (isFortress)
        flag->setSkewY(-slope); // it hangs on a wall
    // A mine's particles follow its present owner, although the flag itself shows the territory's
    // icon; elsewhere both use the same one. They are placed at the flag, so this comes after it
    // has its position.
    on.view.addFlagPar(isMine ? ownersIcon : icon, flag->getPosition(), on.tile.cityIndex);
}

// Fights

void addTrebuchet(const TileCanvas& on, Kind kind, ActionInterval* motion)
{
    Sprite* trebuchet = addSprite(on, kind, "dj_1.png", {-151, 38});
    trebuchet->setAnchorPoint({0, 0});
    trebuchet->runAction(motion);
}

void addCityHits(const TileCanvas& on, Kind kind)
{
    const Point centre = is(on, WorldCityType::city) ? largeMiddle : Point();
    // Takes up to the range from 60: stray(120) lies between -60 and 60, stray(80) between -20 and
    // 60. The six hits are therefore spread evenly sideways but more upwards than downwards, and
    // differ each time.
    const auto stray = [](int range)
    { return static_cast<float>(60 - GlobalData::shared()->getRand(0, range)); };
    for (int number = 1; number <= 6; ++number)
        on.addParticle(CCCommonUtils::format("CityCollapse_%d", number), kind,
                       centre + Point(stray(120), stray(80)));
}

/** Where a trebuchet's stone comes down, four tiles away. */
void addTrebuchetHit(const TileCanvas& on)
{
    constexpr struct
    {
        const char* effect;
        Point offset;
    } hits[] = {{"Collapse_L_", {0, 0}}, // no direction
                {"Collapse_D_", {-20, 612}},
                {"Collapse_R_", {974, 130}},
                {"Collapse_U_", {0, -384}},
                {"Collapse_L_", {-974, 130}}};
    const int direction = on.tile.trebuchetInfo.direction;
    // Directions 1 to 4 pick their own row. Anything else falls back to row 0, which has no
    // offset, and so never reads past the array.
    const auto& hit = hits[direction >= 1 && direction <= 4 ? direction : 0];
    on.addParticles(hit.effect, 1, 4, Kind::DirectionalCollapse, hit.offset);
    on.addParticles("Collapse_", 6, 8, Kind::DirectionalCollapse, hit.offset);
}

void addMonsterCampEffect(const TileCanvas& on)
{
    // In state 1 the camp gets all five effects, otherwise the first two. Those two sit at height
    // 150 and the rest at 50.
    const int count = on.tile.mcState == 1 ? 5 : 2;
    // A particle may come back as null, so the scale is set only on one that exists.
    for (int number = 1; number <= count; ++number)
        if (ParticleSystem* particle =
                on.addParticle("CityBoss_" + std::to_string(number), Kind::MonsterCampEffect,
                               {0, number <= 2 ? 150.f : 50.f}))
            particle->setScale(1.2f);
}

// Batches of particles

/** Null when none takes it. */
ParticleBatchNode* findBatch(const WorldMapView::ParticleGroup& group, const ParticleSystem& particle,
                             bool needsSameTexture)
{
    const auto fits = [&](const ParticleBatchNode* batch)
    {
        return batch->getBlendFunc() == particle.getBlendFunc() &&
               (!needsSameTexture || batch->getTexture() == particle.getTexture());
    };
    // Searched from the newest batch backwards. A batch draws all its particles with one blend
    // function, so that must match in any case; the texture is compared only when the caller asks
    // for it.
    const auto newest = std::find_if(group.batches.rbegin(), group.batches.rend(), fits);
    return newest == group.batches.rend() ? nullptr : newest->getObject();
}

void addToLayerOfItsOwn(WorldMapView::ParticleGroup& group, Node* layer, ParticleSystem* particle,
                        unsigned tag)
{
    if (!particle)
        return;
    ParticleBatchNode* batch = findBatch(group, *particle, false);
    if (!batch)
    {
        batch = ParticleController::createParticleBatch();
        layer->addChild(batch);
        // The batch stays in the group even after its particles are removed, so later ones with
        // the same blending find it again.
        group.batches.emplace_back(batch);
    }
    batch->addChild(particle);
    // Listed by tag as well, because several tiles share a batch and removeParticles needs to know
    // which particles are whose.
    group.byTag[tag].emplace_back(particle);
}

void removeParticles(WorldMapView::ParticleGroup& group, unsigned tag)
{
    // Extracting takes the whole list out of the map, so a second removal with the same tag finds
    // nothing and does nothing.
    if (const auto entry = group.byTag.extract(tag))
        for (ParticleSystem* particle : entry.mapped())
            particle->removeFromParent();
}
} // namespace

/** Tile indexes reach 1,442,401, so each kind has two million tags. */
unsigned WorldMapView::getBatchTag(BatchTagType kind, unsigned index)
{
    // Kind 3 on tile 500 gives 6000500. The tags are also used as int, which has room for kinds up
    // to 1073.
    return static_cast<unsigned>(kind) * 2000000 + index;
}

void WorldMapView::addBatchItem(BatchTagType kind, unsigned index, RefObject* data)
{
    using enum BatchTagType;
    const TileCanvas on(*this, index);
    const int tag = on.tagOf(kind);
    // An item of this kind that the tile already has in one of these three places is left as it
    // is, so changed data shows only after delBatchItem and a new call.
    if (on.has(m_buildingBatch, tag) || on.has(m_monsterSkeletonLayer, tag) ||
        on.has(m_bossSkeletonLayer, tag))
        return;

    switch (kind)
    {
    case LevelPlate:
        return addLevelPlate(on);
    case LevelBackground:
        addSprite(on, kind, "world_lv_bg.png", {-45, -55}, 3);
        return;
    case NamePlate:
        addSprite(on, kind, "name_bg.png", namePlateOffset(on), 2);
        return;
    case OwnNamePlate:
        addSprite(on, kind, "name_bg_title.png", {20, 0}, 3);
        return;
    case PlacedNamePlate1:
    case PlacedNamePlate2:
    case PlacedNamePlate3:
        return addPlacedSprite(on, kind, "name_bg.png", data, 0)->setScaleY(labelScale);
    case VerifiedMark:
        return addPlacedSprite(on, kind, "renzheng.png", data, 4)->setAnchorPoint({0, 0.5f});
    case FlagIcon:
    {
        const std::string frame = player().getFlagIconById(on.tile.flag);
        Sprite* flag = addPlacedSprite(on, kind, frame, data, 5);
        flag->setScale(0.35f);
        return flag->setAnchorPoint({0, 0.5f});
    }
    case AllianceFlag:
        return addAllianceFlag(on);
    case OfficerTitle:
        return addSprite(on, kind, isSlave(on) ? "title_slave.png" : "title_officer.png", aboveCity, 1)
            ->setScale(1.2f);
    case OfficerBadge:
        return addSprite(on, kind, "icon_" + TileCanvas::ownerOf(on.tile).officer + ".png", aboveCity, 2)
            ->setScale(labelScale);
    case OfficerParticle:
        return on.addParticles(isSlave(on) ? "Slave_" : "Official_", 1, 3, kind, aboveCity);
    case HeroIconBase:
    {
        Sprite* base = addSprite(on, kind, "hero_icon_bottom.png", {20, 182}, 2);
        base->setScale(labelScale * 1.5f);
        // Kept under the tile's main index, not the index passed in, so that a building on several
        // tiles has one entry.
        m_heroIcons[on.tile.getMainIndex()] = base;
        return;
    }
    case Prompt:
        addSprite(on, kind, "prompt.png", {128, 256});
        return;
    case ProgressBarBack:
    case ProgressBarBack2:
        addSprite(on, kind, "treasure_jindutiaodi.png", {0, -64});
        return;
    case ProgressBarFill:
    case ProgressBarFill2:
        return addProgressFill(on, kind, data);

    case Protection:
        return pulse(addShield(on, kind, "protect.png", 94, 1));
    case ResourceProtection:
        return addResourceShield(on);
    case CrossServerProtection:
        return addCrossServerShield(on);
    case ThroneProtection:
        return on.addParticles("KingCityProtect_", 1, 2, kind, {});

    case EdgeLight:
    case CornerEdgeLight:
    case NeighbourEdgeLight:
    case NeighbourCornerEdgeLight:
        return addEdgeLight(on, kind);

    case MonsterAttack:
    case MonsterDeath:
    case MonsterIdle:
        return addMonsterItem(on, kind);
    case Shadow:
        // The shadow goes to a batch of its own and not to the building batch, so it skips the
        // helper and sets its tag here.
        return on.addSprite(m_shadowBatch, "shadow.png", {0, 15})->setTag(tag);
    case MonsterCampEffect:
        return addMonsterCampEffect(on);

    case TrebuchetIdle:
        // Idling has no direction in its pattern, so the 0 is not used and it repeats without end.
        // The attack below needs the trebuchet's direction and plays once, in 2 seconds.
        return addTrebuchet(on, kind, createMarchAni(MarchAniType::trebuchetIdle, 0, 4));
    case TrebuchetAttack:
        return addTrebuchet(
            on, kind, createMarchAni(MarchAniType::trebuchetAttack, on.tile.trebuchetInfo.direction, 2));
    case DirectionalCollapse:
        return addTrebuchetHit(on);
    // Three kinds with the same effect have three different tags, so the hits of one can be
    // removed while those of another go on.
    case CityCollapse1:
    case CityCollapse2:
    case CityCollapse3:
        return addCityHits(on, kind);
    case WarFire:
        // A building on four tiles has its middle 64 higher than that of a single tile.
        return on.addParticles("WarFire_", 1, 5, kind,
                               WorldController::isFourGrid(on.tile.cityType) ? largeMiddle : Point());
    case CityFire:
        return on.addParticles("CityFire_", 1, 4, kind, largeMiddle);
    case CitySmoke:
        return on.addParticles("CitySmoke_", 1, 2, kind, {});
    case CollectionOut:
        return on.addParticles("Collection_Out_", 1, 9, kind, largeMiddle);
    case Clouds:
        on.addParticle("Clouds", kind, {});
        return;
    case AllianceTerritory:
        on.addParticle("AllianceTerritory", kind, {});
        return;
    default:
        return; // only a tag, for what is drawn elsewhere
    }
}

void WorldMapView::delBatchItem(BatchTagType kind, unsigned index)
{
    using enum BatchTagType;
    const unsigned tag = getBatchTag(kind, index);
    switch (kind)
    {
    case CityFire:
    case CitySmoke:
    case CityMoveEffect:
    case CityMoveFullEffect:
    case CollectionOut:
    case CityCollapse1:
    case CityCollapse2:
    case CityCollapse3:
    case DirectionalCollapse:
    case WarFire:
    case OfficerParticle:
    case MonsterCampEffect:
    case Clouds:
    case AllianceTerritory:
        // These particles are children of shared batches, where removeChildByTag on the sprite
        // layers below would not reach them. A new kind made of common particles has to be added
        // to this list too.
        return removeParticles(m_commonParticles, tag);
    case AllianceFlagParticle:
        // Flag particles are kept in a group of their own, so the common one would not know the
        // tag.
        return removeParticles(m_flagParticles, tag);
    default:
        // The kind does not say which of the three holds the item, so each is asked, the same
        // three that addBatchItem checks.
        m_buildingBatch->removeChildByTag(static_cast<int>(tag));
        m_monsterSkeletonLayer->removeChildByTag(static_cast<int>(tag));
        m_bossSkeletonLayer->removeChildByTag(static_cast<int>(tag));
    }
}

void WorldMapView::addParticleToBatch(ParticleSystem* particle, unsigned tag)
{
    if (!particle)
        return;
    // Common particles come from different sheets, so the texture has to match as well as the
    // blending.
    ParticleBatchNode* batch = findBatch(m_commonParticles, *particle, true);
    if (!batch)
    {
        batch = ParticleController::createParticleBatch(particle);
        // That one is on the first sheet: a particle of another would never find it again.
        if (!batch || batch->getTexture() != particle->getTexture())
            batch = ParticleBatchNode::createWithTexture(particle->getTexture());
        // Each new batch is placed one deeper in the order than the last, which fixes how batches
        // overlap by the time they were made.
        m_particleLayer->addChild(batch, m_particleDepth++);
        m_commonParticles.batches.emplace_back(batch);
    }
    batch->addChild(particle);
    m_commonParticles.byTag[tag].emplace_back(particle);
}

void WorldMapView::addFlagParticleToBatch(ParticleSystem* particle, unsigned tag)
{
    // Flags and walking troops each have a layer and a group, so their batches are matched by
    // blending alone and never mix with the common ones.
    addToLayerOfItsOwn(m_flagParticles, m_flagParticleLayer, particle, tag);
}

void WorldMapView::addWalkParticleToBatch(ParticleSystem* particle, unsigned tag)
{
    addToLayerOfItsOwn(m_walkParticles, m_walkParticleLayer, particle, tag);
}

void WorldMapView::showAndHideUnBatchLabel()
{
    showOnlyNearScreen(m_constructionLayer);
}

/** Their layers leave out what is off the screen by themselves. */
void WorldMapView::showAndHideFieldMonster() {}

void WorldMapView::onShowAndHideSpinLb()
{
    // Names and abbreviations lie on separate layers, and both have to be gone through or one
    // would stay visible without the other.
    showOnlyNearScreen(m_nameLayer);
    showOnlyNearScreen(m_abbreviationLayer);
}
