/*
 * Keeps the marks on the map's tiles in step with the tile records: camps, held zones, zones being
 * taken with their time bar, and the particles of alliance flags. Each kind of mark has its own
 * batch, and most functions first remove the old mark by its tag and then add one if the record
 * still calls for it. onRefreshHoldZone() runs the zone functions for a tile and, in part, for the
 * tiles around it. Flag particles go another way: they are made from a table of styles and noted
 * in m_underNodes.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCBatchNode.h"
#include "Ext/CCLoadSprite.h"
#include "controller/ParticleController.h"
#include "controller/WorldController.h"
#include "scene/world/CampSprite.h"
#include "scene/world/ProgressTimeBar.h"
#include "scene/world/TileCanvas.h"
#include "scene/world/WorldHoldSprite.h"
#include "scene/world/WorldUtils.h"

namespace
{
struct FlagParticle
{
    const char* name;
    // In units of the scaled particle layer: addFlagPar() adds it after dividing the flag's
    // position by the scale.
    Point offset = {};
};

/** By the name of an alliance's flag. */
const std::map<std::string, std::vector<FlagParticle>> flagStyles = {
    {"Blood",
     {{"FlagBlood_1", {-18, -7}},
      {"FlagBlood_2", {-18, -7}},
      {"FlagBlood_3", {-20, -9}},
      {"FlagBlood_3", {20, -9}}}},
    {"Snow",
     {{"FlagSnow_1"}, {"FlagSnow_2"}, {"FlagSnow_3", {0, 30}}, {"FlagSnow_4"}, {"FlagSnow_5", {0, -50}}}},
    {"Warhammer", {{"FlagWarhammer_1"}, {"FlagWarhammer_2"}, {"FlagWarhammer_3"}}},
    {"Tree", {{"FlagTree_1"}, {"FlagTree_2"}, {"FlagTree_3"}, {"FlagTree_4"}}},
    {"Cure",
     {{"FlagCure_3", {-7, -8}},
      {"FlagCure_2", {-40, -40}},
      {"FlagCure_2", {-15, -40}},
      {"FlagCure_2", {0, -50}},
      {"FlagCure_2", {35, -50}},
      {"FlagCure_1", {-15, -40}},
      {"FlagCure_1", {33, -46}}}},
    {"Death", {{"FlagDeath_1"}, {"FlagDeath_2"}, {"FlagDeath_3", {-5, -18}}, {"FlagDeath_4", {7, 30}}}},
    {"Fire", {{"FlagFire_1", {10, 45}}, {"FlagFire_2", {-15, 18}}, {"FlagFire_3", {-15, 18}}}},
    {"Ocean", {{"FlagOcean_1"}, {"FlagOcean_2", {0, -35}}, {"FlagOcean_3", {0, -35}}}},
    {"Sun", {{"FlagSun_1", {0, 30}}, {"FlagSun_2", {0, 16}}, {"FlagSun_3", {0, 16}}, {"FlagSun_4", {0, 16}}}},
    {"Wolf", {{"FlagWolf_1", {0, 30}}, {"FlagWolf_2", {6, 18}}}},
    {"Angel", {{"FlagAngel_1"}, {"FlagAngel_2"}, {"FlagAngel_3"}, {"FlagAngel_4"}}},
    {"Cattle", {{"FlagCattle_1"}, {"FlagCattle_2"}, {"FlagCattle_3"}, {"FlagCattle_4"}, {"FlagCattle_5"}}},
    {"FireWolf", {{"FireWolf_1", {-6, 18}}, {"FireWolf_2", {-12, 22}}, {"FireWolf_3", {6, 20}}}},
    {"Grail", {{"FlagGrail_1"}, {"FlagGrail_2"}, {"FlagGrail_3"}, {"FlagGrail_4"}}},
    {"Knight",
     {{"FlagDeath_4", {3, 17}},
      {"FlagDeath_4", {-6, 21}},
      {"FlagKnight_R", {48, -17}},
      {"FlagKnight_L", {-50, -15}},
      {"FlagKnight_1", {0, 18}},
      {"FlagKnight_2", {0, -32}},
      {"FlagKnight_3", {0, 91}},
      {"FlagKnight_4", {-3, -40}},
      {"FlagKnight_4", {-40, -60}},
      {"FlagKnight_4", {-20, -54}},
      {"FlagKnight_4", {45, -40}}}},
};

/** Marks have the tile's index as tag, and outlive its other nodes. */
void addMark(const WorldMapView& view, Node* batch, Node* mark, const WorldCityInfo& tile)
{
    // Takes the place from the record, so the record must be up to date before a mark is added.
    mark->setPosition(view.viewPointOf(tile));
    batch->addChild(mark, 0, tile.cityIndex);
}

void removeMark(Node* batch, unsigned index)
{
    batch->removeChildByTag(static_cast<int>(index));
}
} // namespace

// Returns the new mark, or null if the tile has no camp icon; the old mark is gone in both cases.
Node* WorldMapView::addCampNode(unsigned index)
{
    const WorldCityInfo& tile = TileCanvas::recordOf(index);
    CampSprite* camp = WorldUtils::getCampleIcon(tile);
    rmCampNode(index);
    if (camp)
        addMark(*this, m_campBatch, camp, tile);
    return camp;
}

void WorldMapView::rmCampNode(unsigned index)
{
    removeMark(m_campBatch, index);
}

void WorldMapView::addMyHoldedNode(unsigned index)
{
    // Removing first serves two ends: a tile no longer held loses its mark, and a repeated call
    // doesn't put a second one on top.
    rmMyHoldedNode(index);
    const WorldCityInfo& tile = TileCanvas::recordOf(index);
    if (tile.holdZoneInfo.isSelfHolded())
        addMark(*this, m_ownHeldBatch, WorldUtils::getHoldedIcon(tile), tile);
}

void WorldMapView::rmMyHoldedNode(unsigned index)
{
    removeMark(m_ownHeldBatch, index);
}

// Own and foreign zones lie in different batches, so a tile that changes hands needs both this and
// addMyHoldedNode() to swap its mark.
void WorldMapView::addOtherHoldedNode(unsigned index)
{
    rmOtherHoldedNode(index);
    const WorldCityInfo& tile = TileCanvas::recordOf(index);
    if (tile.holdZoneInfo.isOtherHolded())
        addMark(*this, m_otherHeldBatch, WorldUtils::getHoldedIcon(tile), tile);
}

void WorldMapView::rmOtherHoldedNode(unsigned index)
{
    removeMark(m_otherHeldBatch, index);
}

// Unlike the functions above, this leaves an existing mark and bar in place and adds only what is
// lacking, so a refresh doesn't start them anew.
void WorldMapView::addHoldingNode(unsigned index)
{
    const WorldCityInfo& tile = TileCanvas::recordOf(index);
    const HoldZoneInfo& zone = tile.holdZoneInfo;
    const bool hasMark = m_holdingBatch->getChildByTag(tile.cityIndex) != nullptr;
    if (!hasMark && !zone.isHolding())
        return; // as on nearly all tiles; there is no bar without the mark
    // The mark surely exists here, since a tile with neither mark nor holding has returned above.
    if (!zone.isHolding())
        removeMark(m_holdingBatch, index);
    else if (!hasMark)
        addMark(*this, m_holdingBatch, WorldUtils::getHoldingIcon(tile), tile);

    // In that batch the bare index is the tag of a building's pictures.
    const auto backTag = static_cast<int>(getBatchTag(BatchTagType::HoldingBarBack, index));
    // The mark shows for whoever is taking the zone, the time bar and its background only for the
    // player's side. This also clears both when the taking has ended.
    if (!zone.isSelfHolding())
    {
        removeMark(m_labelBatch, index);
        m_buildingBatch->removeChildByTag(backTag);
        return;
    }
    const Point belowTile = viewPointOf(tile) - Point(0, halfTile.y);
    // The bar and its background are checked separately, as they lie in different batches and one
    // may be there without the other.
    if (!m_labelBatch->getChildByTag(tile.cityIndex))
        if (ProgressTimeBar* time = WorldUtils::getHoldingProgressBar(tile, m_labelBatch))
        {
            // The check above and removeMark() find the bar by this tag.
            time->setTag(tile.cityIndex);
            time->setScale(labelScale * 0.6f);
            time->setPosition(belowTile);
        }
    if (!m_buildingBatch->getChildByTag(backTag))
    {
        Sprite* back = CCLoadSprite::createSprite("treasure_jindutiaodi.png");
        back->setPosition(belowTile);
        back->setScale(0.7f);
        m_buildingBatch->addChild(back, 0, backTag);
    }
}

void WorldMapView::onRefreshHoldZone(unsigned index)
{
    addMyHoldedNode(index);
    addOtherHoldedNode(index);
    addHoldingNode(index);
    // The neighbours get only their held marks renewed; the mark and bar of a zone being taken
    // concern the tile itself.
    for (const int neighbour : WorldController::getInstance()->getCitySurroundIndex(static_cast<int>(index)))
    {
        addMyHoldedNode(neighbour);
        addOtherHoldedNode(neighbour);
    }
}

void WorldMapView::addFlagPar(const std::string& style, const Point& flagPosition, int index)
{
    const auto found = flagStyles.find(style);
    // A flag without an entry in the table simply has no particles.
    if (found == flagStyles.end())
        return;
    for (const FlagParticle& effect : found->second)
    {
        // Their layer is scaled down too.
        ParticleSystem* particle =
            ParticleController::createParticle(effect.name, flagPosition / flagParticleScale + effect.offset);
        if (!particle)
            continue;
        particle->setScale(flagParticleScale);
        // Noted under the tile's index, as addNewCity() does with the pieces of a castle.
        m_underNodes[index].emplace_back(particle);
        addFlagParticleToBatch(particle, getBatchTag(BatchTagType::AllianceFlagParticle, index));
    }
}
