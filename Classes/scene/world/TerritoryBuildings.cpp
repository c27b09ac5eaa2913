/*
 * Draws an alliance's buildings on the world map: fortresses, super mines, warehouses, towers and
 * banners. Each add method gets a canvas holding the tile, its index and the view, puts the
 * pictures into the view's layers, and then adds the name, the sign for works and the flag where
 * they apply. Tables indexed by the building's state supply the words and signs. Buildings of
 * several tiles draw pieces for each tile, but the rest only for the main one.
 */
#include "scene/world/TerritoryBuildings.h"

#include "Ext/CCBatchNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCFlagWaveSprite.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "engine/particle/ParticleSystem.h"
#include "model/GlobalData.h"
#include "scene/world/TileCanvas.h"
#include "scene/world/TilePictures.h"
#include "scene/world/WorldMapView.h"

#include <algorithm>
#include <array>

namespace
{
constexpr float slope = 26.5f; // of a tile's sides, in degrees
constexpr int widestRange = 99;

// Either pointer may be null: the name then has no state behind it, or no sign is shown.
struct StateLook
{
    const char* text = nullptr;  // behind the name
    const char* works = nullptr; // a layout
};
using StateLooks = std::array<StateLook, 7>; // by `AAreaState`

// The position in the table is the state's number, so the entries must keep the order of
// AAreaState. Those left out at the end of a table are empty looks.
constexpr StateLooks fortressStates = {{{"115305", "WordBuild"},
                                        {"115306"},
                                        {"115307"},
                                        {"115308"},
                                        {"115309"},
                                        {"115310", "WordBuild"},
                                        {"115311", "WordRemove"}}};
constexpr StateLooks bannerStates = {{{"115305", "WordBuild_tower"},
                                      {"115306"},
                                      {"115307"},
                                      {"115308"},
                                      {"115309"},
                                      {"115310", "WordBuild_tower"},
                                      {"115311", "WordRemove_tower"}}};
constexpr StateLooks mineStates = {
    {{"115305", "WordRemove"}, {"115306"}, {}, {}, {"115381"}, {}, {"115380"}}};
constexpr StateLooks towerStates = {{{"115305", "WordBuild_tower"}, {"115306"}, {}, {"115409"}}};
constexpr StateLooks warehouseStates = {{{"115305", "WordBuild"}, {"115306"}, {}, {"115448"}}};

// Of towers and banners
constexpr Point towerName = {11, -50};
constexpr Point towerWorks = {-15, 17};

StateLook lookOf(const StateLooks& looks, AAreaState state)
{
    // A number outside the table gives an empty look. A negative one turns into a huge size_t and
    // ends up there too.
    const auto number = static_cast<size_t>(state);
    return number < looks.size() ? looks[number] : StateLook();
}

bool isOfPlayersAlliance(const WorldCityInfo& tile)
{
    return tile.territoryAllianceId == player().getAllianceId();
}

void addPieces(const TileCanvas& on)
{
    // Later pieces get a higher depth and cover earlier ones: tile 500 with three pieces uses 500,
    // 501 and 502.
    int depth = on.tile.cityIndex;
    for (const TilePictures::Piece& piece : TilePictures::read(
             WorldMapView::getCityPicArr(on.tile, 1, WorldMapView::getPicIdByCityInfo(on.tile))))
        on.addPicture(on.view.m_buildingBatch, piece.frame, piece.offset, depth++);
}

// With all parts present the text reads "(abbreviation)name(state)".
void addName(const TileCanvas& on, std::string name, const StateLook& state, const Point& offset)
{
    if (!on.tile.territoryAbbr.empty())
        name = "(" + on.tile.territoryAbbr + ")" + name;
    if (state.text)
        name += "(" + localText(state.text) + ")";
    on.addText(on.view.m_nameLayer, name, 20,
               isOfPlayersAlliance(on.tile) ? TileCanvas::allyColour : TileCanvas::neutralColour, offset);
    on.addItem(BatchTagType::NamePlate);
}

void addWorks(const TileCanvas& on, const StateLook& state, const Point& offset)
{
    if (state.works)
        on.addWorks(state.works, offset);
}

void addAllianceFlag(const TileCanvas& on)
{
    if (!on.tile.territoryIcon.empty())
        on.addItem(BatchTagType::AllianceFlag);
}

/** The second letter is that of a side whose line is not drawn. */
constexpr struct
{
    std::string_view letters;
    float skew;
    Point anchor;
    Point offset;
} outlineSides[] = {{"bx", -slope, {1, 0}, {0, -64}},
                    {"lz", slope, {0, 0}, {-128, 0}},
                    {"ts", -slope, {0, 0}, {0, 64}},
                    {"ry", slope, {1, 0}, {128, 0}}};

// Only the letters after the underscore count, and each lights one side: "a_bl" lights the first
// two of the table. Text that does not split into exactly two parts lights nothing.
void addOutlineSides(Node* outline, const std::string& direction, const Point& middle)
{
    const std::vector<std::string> parts = CCCommonUtils::splitString(direction, "_");
    if (parts.size() != 2)
        return;
    for (const char letter : parts[1])
        for (const auto& side : outlineSides)
        {
            // Either letter of an entry selects the same side.
            if (side.letters.find(letter) == std::string_view::npos)
                continue;
            Sprite* light = CCLoadSprite::createSprite("AllianceTerritory_action.png");
            light->setOpacity(55);
            // The offsets are the corners of a tile 256 wide and 128 high. The anchor makes the
            // picture run left or right from its corner, and the skew tilts it along the edge.
            light->setSkewY(side.skew);
            light->setAnchorPoint(side.anchor);
            light->setPosition(middle + side.offset);
            outline->addChild(light);
        }
}

/** A wall of light that spreads from the fortress to the borders of its ground, again and again. */
void addOutline(const TileCanvas& on)
{
    constexpr Point source = {0, 64};
    Node* outline = Node::create();
    // The main tile lies just past the middle, so one tile fewer is taken after it: range 8 gives
    // 4 before and 3 after, 8 in a row.
    const int half = on.tile.allianceAreaInfo.range / 2;
    for (const unsigned index : TerritoryBuildings::tilesAround(on.index, half, half - 1))
    {
        // Tiles not known yet are skipped, as is ground of another alliance or of another
        // territory of the same one.
        const WorldCityInfo* ground = WorldController::getInstance()->findTile(index);
        if (ground && ground->territoryAllianceId == on.tile.territoryAllianceId &&
            ground->territoryId == on.tile.territoryId)
            addOutlineSides(outline, ground->territoryDirection,
                            on.view.viewPointOf(index, on.tile.serverId) - on.middle - source);
    }
    // The lights are placed relative to the source, so scaling the node makes them spread from
    // there. It grows for 3.5 seconds, drops back to nothing at once and starts over.
    outline->setScale(0);
    outline->runAction(
        RepeatForever::create(Sequence::create(ScaleTo::create(3.5f, 1), ScaleTo::create(0, 0))));
    on.add(on.view.m_buildingBatch, outline, source);
}

void addBuildingDust(const TileCanvas& on)
{
    for (int number = 4; number <= 6; ++number)
    {
        ParticleSystem* dust =
            on.addParticle(CCCommonUtils::format("CityMove_%d", number), BatchTagType::CityMoveLoop, {});
        // A particle that could not be made is left out, and the others still run.
        if (!dust)
            continue;
        // The dust lasts until it is removed, so every 2 seconds a callback passes the tile's
        // index to the view. The index is boxed because the callback takes an object.
        dust->setDuration(ParticleSystem::endless);
        dust->runAction(RepeatForever::create(Sequence::create(
            DelayTime::create(2), ObjectCallback::create(&on.view, &WorldMapView::onSAHaAreaParcital,
                                                         BoxedInt::create(on.tile.cityIndex)))));
    }
}

std::string mineName(WorldResourceType resource)
{
    // The order is that of the resource numbers; a number past the end gives an empty name.
    constexpr const char* names[] = {"115377", "115379", "115378", "115376"};
    const auto number = static_cast<size_t>(resource);
    return number < std::size(names) ? localText(names[number]) : "";
}

Sprite* addTowerPicture(const TileCanvas& on, bool isSound)
{
    return on.addPicture(on.view.m_buildingBatch, TerritoryBuildings::towerPicture(isSound),
                         TerritoryBuildings::towerOffset, on.tile.cityIndex);
}
} // namespace

void TerritoryBuildings::addFortress(const TileCanvas& on)
{
    const WorldCityInfo& tile = on.tile;
    const AllianceAreaInfo& fortress = tile.allianceAreaInfo;
    // The membership check keeps a player without an alliance from passing as the owner, whatever
    // the two ids hold.
    const bool isOwn = player().isInAlliance() && isOfPlayersAlliance(tile);
    // Done for each tile, main or not, before its pieces are drawn.
    on.view.m_constructionLayer->removeChildByTag(tile.cityIndex);
    addPieces(on);
    if (!on.isMainTile())
        return;
    // A range outside 1 to 99 marks no ground, which also bounds the work for a bad number.
    if (fortress.range > 0 && fortress.range <= widestRange)
        on.view.initAAreaBlankInfo(tile.cityIndex, fortress.range, isOwn);
    for (Sprite* flag : TilePictures::createFortressFlags(WorldMapView::getPicIdByCityInfo(tile)))
        on.add(on.view.m_flagLayer, flag, Point(flag->getPosition()));

    const StateLook state = lookOf(fortressStates, fortress.state);
    // A fortress that was never named is called by its number.
    addName(on,
            tile.territoryNickname.empty() ? localText("115312", {std::to_string(fortress.count)})
                                           : tile.territoryNickname,
            state, {0, -15});
    // The abbreviation is skewed by the slope of a tile's side, so that it seems to lie along the
    // wall.
    if (!tile.territoryAbbr.empty())
        on.addText(on.view.m_abbreviationLayer, tile.territoryAbbr, 20, {10, 98, 161}, {-60, 34})
            ->setSkewY(-slope);
    addAllianceFlag(on);
    // The wall of light is shown only to members of the owning alliance.
    if (isOwn)
        addOutline(on);
    addWorks(on, state, {-20, 44});
    if (fortress.state == AAreaState::building)
        addBuildingDust(on);
}

void TerritoryBuildings::addSuperMine(const TileCanvas& on)
{
    addPieces(on);
    if (!on.isMainTile())
        return;
    const SuperMineInfo& mine = on.tile.superMineInfo;
    const StateLook state = lookOf(mineStates, mine.state);
    // The name of a food mine stands 20 points lower than that of the others.
    addName(on, mineName(mine.resourceType), state,
            mine.resourceType == WorldResourceType::food ? Point(11, -45) : Point(11, -25));
    addWorks(on, state, {3, 51});
    addAllianceFlag(on);
}

void TerritoryBuildings::addWarehouse(const TileCanvas& on)
{
    addPieces(on);
    if (!on.isMainTile())
        return;
    const StateLook state = lookOf(warehouseStates, on.tile.warehouseInfo.state);
    addName(on, on.tile.territoryNickname.empty() ? localText("115364") : on.tile.territoryNickname, state,
            {0, -25});
    addWorks(on, state, {-20, 34});
    addAllianceFlag(on);
}

void TerritoryBuildings::addTower(const TileCanvas& on)
{
    // Nothing at all is drawn unless the setting is exactly 1; banners obey the same one.
    if (GlobalData::shared()->territoryTowerOn != 1)
        return;
    const TowerInfo& tower = on.tile.towerInfo;
    const StateLook state = lookOf(towerStates, tower.state);
    addTowerPicture(on, isSoundTower(tower.state));
    addName(on, localText("115406", {std::to_string(tower.count)}), state, towerName);
    on.view.initTowerRange(on.tile.cityIndex, true);
    addWorks(on, state, towerWorks);
    on.view.addTowerRange(on.tile.cityIndex);
}

void TerritoryBuildings::addBanner(const TileCanvas& on)
{
    if (GlobalData::shared()->territoryTowerOn != 1)
        return;
    const BannerInfo& banner = on.tile.bannerInfo;
    const StateLook state = lookOf(bannerStates, banner.state);
    const Sprite* tower = addTowerPicture(on, isSoundBanner(banner.state));
    // A damaged tower flies no flag. The flag's position is that of the layer, and the canvas
    // wants an offset from the tile's middle, hence the subtraction.
    if (isSoundBanner(banner.state) && !banner.flag.empty())
        if (Sprite* flag = createBannerFlag(*tower, banner.flag))
            on.add(on.view.m_flagLayer, flag, flag->getPosition() - on.middle);
    addName(on, localText("115534"), state, towerName);
    addWorks(on, state, towerWorks);
}

// Also serves the view that places a banner. The flag is not added to any node here; the caller
// does that, and must expect null when neither the wanted picture nor the substitute gives a
// sprite.
Sprite* TerritoryBuildings::createBannerFlag(const Node& tower, const std::string& code)
{
    constexpr int flagSheet = 208;
    // The sheet has to be there before a flag is looked up. The matching call with false comes
    // after the last use and is reached even without a flag.
    CCLoadSprite::doResourceByCommonIndex(flagSheet, true);
    Sprite* flag = CCFlagWaveSprite::create(CCLoadSprite::loadResource(code + ".png"));
    if (!flag)
        flag = CCFlagWaveSprite::create(CCLoadSprite::loadResource("UN.png"));
    if (flag)
    {
        // The flag hangs from a point right of and above the tower's middle: a tower 100 by 160
        // puts it 60 across and 130 up from the tower's position.
        const Size size = tower.boundingBox().size;
        flag->setAnchorPoint({0, 0});
        flag->setScale(0.2f);
        flag->setPosition(tower.getPosition() + Point(size.width / 2 + 10, size.height / 2 + 50));
    }
    CCLoadSprite::doResourceByCommonIndex(flagSheet, false);
    return flag;
}

const char* TerritoryBuildings::towerPicture(bool isSound)
{
    return isSound ? "allianceTower.png" : "allianceTowerBad.png";
}

// Towers and banners differ here: a garrisoned banner counts as sound, a garrisoned tower does
// not.
bool TerritoryBuildings::isSoundTower(AAreaState state)
{
    return state == AAreaState::ungarrisoned;
}

bool TerritoryBuildings::isSoundBanner(AAreaState state)
{
    return state == AAreaState::garrisoned || state == AAreaState::ungarrisoned;
}

std::vector<unsigned> TerritoryBuildings::tilesAround(unsigned index, int before, int after)
{
    const WorldController* world = WorldController::getInstance();
    std::vector<unsigned> tiles;
    // Indices count from 1, so 0 is no tile. Such an index, or one past the map, gives an empty
    // list.
    if (index == 0 || index > static_cast<unsigned>(world->tileCount))
        return tiles;
    // Signed and wide, so that a column or row less than the distance goes below zero and is then
    // cut off, where unsigned numbers would wrap.
    const long long width = world->mapWidth;
    const long long column = (index - 1) % width;
    const long long row = (index - 1) / width;
    // Clipping at the borders keeps the block from running into the next row. On a map 10 wide,
    // index 25 is column 4, row 2, and one tile each way gives 14 to 16, 24 to 26 and 34 to 36.
    // With before 0 and after -1 the list is empty.
    for (long long y = std::max(0LL, row - before); y <= std::min(row + after, world->mapHeight - 1LL); ++y)
        for (long long x = std::max(0LL, column - before); x <= std::min(column + after, width - 1); ++x)
            tiles.push_back(static_cast<unsigned>(1 + x + y * width));
    return tiles;
}
