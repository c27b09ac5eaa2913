/*
 * Finds out which pictures a tile shows. Simple tiles get one file name; castles get a list of
 * pieces read from their table row, each with a picture and an offset, and addNewCity() turns such
 * a list into sprites. Alliance buildings get a picture number by their kind and state. Castle
 * skins have batches of their own, made at the first request and kept by number, and
 * setCastleCityCustom() redraws the view once the player's own skin has been loaded.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/NumberLists.h"
#include "Ext/ScalarIn.h"
#include "controller/DynamicResourceController.h"
#include "controller/RewardController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/TilePictures.h"

#include <algorithm>

namespace
{
constexpr const char* campPicture = "0022.png";

/** 0 for the main tile of four, then the left, the upper and the right one; -1 for none of them. */
int quarterOf(const WorldCityInfo& tile)
{
    const int width = WorldController::getInstance()->mapWidth;
    // The differences between the main index and the tile's own, in the order of the quarters. On
    // a map 1000 wide with the main tile at 5005, tile 5004 gives 1 and so quarter 1, 4004 gives
    // 1001 and quarter 2, 4005 gives 1000 and quarter 3.
    const int behindMain[] = {0, 1, width + 1, width};
    const int* found = std::ranges::find(behindMain, tile.getMainIndex() - tile.cityIndex);
    return found == std::end(behindMain) ? -1 : static_cast<int>(found - behindMain);
}

std::string numberedPicture(long long number)
{
    return CCCommonUtils::format("%lld.png", number);
}

void addPiece(ValueArray* pieces, const std::string& picture, long long x = 0, long long y = 0)
{
    ValueDict* piece = ValueDict::create();
    piece->set("pic", picture);
    piece->set("x", std::to_string(x));
    piece->set("y", std::to_string(y));
    pieces->add(piece);
}

/** The row's "addPic", which reads "number:x,y|number:x,y". */
void addExtraPieces(ValueArray* pieces, const ValueDict* row, int shiftX, int shiftY)
{
    // With both shifts at 128, "12:5,6|13:7,8" adds 12.png at (133, 134) and 13.png at (135, 136).
    // An entry without a colon or with fewer than two coordinates is skipped, and the rest still
    // count.
    for (const std::string& entry : CCCommonUtils::splitString(row->getText("addPic"), "|"))
    {
        const std::vector<std::string> parts = CCCommonUtils::splitString(entry, ":");
        if (parts.size() < 2)
            continue;
        const std::vector<int> place = numbersOf(parts[1], ",");
        if (place.size() >= 2)
            addPiece(pieces, numberedPicture(integerOf(parts[0])), place[0] + shiftX, place[1] + shiftY);
    }
}

/** Its four pictures are numbered on from `beforeFirst`. */
std::string quarterPicture(const WorldCityInfo& tile, int beforeFirst)
{
    const int quarter = quarterOf(tile);
    // With 12 for `beforeFirst` the quarters 0 to 3 give 0013.png to 0016.png, and a tile that is
    // none of them gives 0011.png. The two fixed zeros make four digits only with numbers of two
    // digits.
    return CCCommonUtils::format("00%d.png", beforeFirst + (quarter == -1 ? -1 : quarter + 1));
}

std::string fieldPicture(WorldResourceType resource)
{
    // Indexed by the resource's number, so the order must match the enum. Gold is handled apart,
    // and a number beyond the table falls back on the camp's picture.
    constexpr const char* pictures[] = {"0017.png", "0018.png", "0019.png", "0020.png", "0041.png"};
    const auto number = static_cast<size_t>(resource);
    if (number != RewardController::gold)
        return number < std::size(pictures) ? pictures[number] : campPicture;
    // The property can replace the picture of gold; without it the fixed one is used.
    const std::string picture = CCCommonUtils::getPropById("100101", "resource");
    return picture.empty() ? "0021.png" : picture + ".png";
}

bool isTreasureDugAt(int index)
{
    const WorldController* world = WorldController::getInstance();
    // Goes through the marches until one fits, so getSpriteName() asks only for camps. The march
    // must have this tile as its target, carry a treasure time and be digging.
    return std::ranges::any_of(world->marchInfo,
                               [&](const auto& entry)
                               {
                                   const MarchInfo& march = entry.second;
                                   return march.targetType == WorldCityType::camp &&
                                          march.endPointIndex == index && march.treasureMapTime > 0 &&
                                          TilePictures::isDigging(march);
                               });
}
} // namespace

std::string WorldMapView::getSpriteName(const WorldCityInfo& tile)
{
    switch (tile.cityType)
    {
    case WorldCityType::monsterCamp:
        return quarterPicture(tile, 12);
    case WorldCityType::trebuchet:
        return quarterPicture(tile, 22);
    case WorldCityType::camp:
        return isTreasureDugAt(tile.cityIndex) ? "927.png" : campPicture;
    case WorldCityType::resource:
        return fieldPicture(tile.resourceType);
    default:
        return campPicture;
    }
}

// Builds the pieces for one of the castle's four tiles.
ValueArray* WorldMapView::getCityPicArr(int quarter, int level, bool isKing, int picId)
{
    constexpr int firstPiece = 41;
    const ValueDict* row = TilePictures::castleRow(level, isKing, picId);
    const long long basics = row->getLong("Basics");
    const std::string isNewStyle = row->getText("isNewStyle");
    ValueArray* pieces = ValueArray::create();
    // Basics of -1 means that the row has no pieces of this kind.
    if (basics != -1)
    {
        // Each castle has four numbers in a row: basics 2 and quarter 3 give 2 * 4 + 41 + 3 = 52.
        // A row that doesn't state its style counts as old only if no picture was asked for by
        // picId.
        if (isNewStyle == "0" || (isNewStyle.empty() && picId == -1))
            addPiece(pieces, numberedPicture(basics * 4 + firstPiece + quarter));
        // The extra pieces belong to the whole castle, so only the main tile adds them; otherwise
        // they would be drawn four times.
        if (quarter == 0)
            addExtraPieces(pieces, row, 128, 128);
    }
    // Happens only with basics of -1, as a row of style "0" has got its piece above otherwise. The
    // castle then looks like one with basics 0, pictures 41 to 44.
    if (pieces->count() == 0 && isNewStyle == "0")
        addPiece(pieces, numberedPicture(firstPiece + quarter));
    return pieces;
}

ValueArray* WorldMapView::getCityPicArr(const WorldCityInfo& tile, int level, int picId)
{
    return getCityPicArr(quarterOf(tile), level, TilePictures::isKings(tile), picId);
}

ValueArray* WorldMapView::getNewCityArr(const WorldCityInfo& tile, int level, int picId)
{
    const ValueDict* row = TilePictures::castleRow(level, TilePictures::isKings(tile), picId);
    const std::string castle = row->getText("castle") + ".png";
    const std::vector<int> place = numbersOf(row->getText("castlePos"), "|");
    ValueArray* pieces = ValueArray::create();
    // The position counts only as exactly two numbers, "x|y"; with anything else the castle stands
    // at no offset.
    if (place.size() == 2)
        addPiece(pieces, castle, place[0], place[1]);
    else
        addPiece(pieces, castle);
    // Here the style must not be "0", the reverse of the test for the base piece in
    // getCityPicArr(). The extra pieces sit 32 lower than the row says.
    if (row->getText("isNewStyle") != "0")
        addExtraPieces(pieces, row, 0, -32);
    return pieces;
}

void WorldMapView::addNewCity(const Point& viewPoint, int index, const WorldCityInfo& tile, int level,
                              int picId)
{
    // Level 0 means that there is no castle to draw.
    if (level == 0)
        return;
    // Later pieces lie over earlier ones: three pieces at index 500 get the depths 500, 501 and
    // 502. All share the index as their tag.
    int depth = index;
    for (const TilePictures::Piece& piece : TilePictures::read(getNewCityArr(tile, level, picId)))
    {
        Sprite* sprite = CCLoadSprite::createSprite(piece.frame);
        sprite->setPosition(viewPoint + Point(0, halfTile.y) + piece.offset);
        m_underNodes[index].emplace_back(sprite);
        m_tileBatch->addChild(sprite, depth++, index);
    }
}

int WorldMapView::getPicIdByCityInfo(const WorldCityInfo& tile)
{
    const auto isSite = [](AAreaState state)
    { return state == AAreaState::building || state == AAreaState::unfinished; };
    if (tile.cityType == WorldCityType::warehouse)
        return isSite(tile.warehouseInfo.state) ? 44990 : 44991;
    if (tile.cityType == WorldCityType::superMine)
    {
        switch (tile.superMineInfo.resourceType)
        {
        case WorldResourceType::stone:
            return 44992;
        case WorldResourceType::iron:
            return 44994;
        case WorldResourceType::food:
            return 44995;
        default:
            return 44993;
        }
    }
    // Whatever is neither warehouse nor super mine is judged by its alliance area.
    const AAreaState state = tile.allianceAreaInfo.state;
    if (isSite(state))
        return 44997;
    // Relies on the order of the enum: every state from damaged to depleting counts as damaged.
    return state >= AAreaState::damaged && state <= AAreaState::depleting ? 44998
                                                                          : TilePictures::soundFortress;
}

SpriteBatch* WorldMapView::getCityBatchNode(const std::string& skinName)
{
    const size_t first = skinName.find('_');
    // A skin's name needs two underscores at least, and the number is read from what follows the
    // first. Null tells the caller that there is no batch for this name.
    if (first == std::string::npos || skinName.find('_', first + 1) == std::string::npos)
        return nullptr;
    const auto number = wholeOf(skinName.substr(first + 1));
    // A reference into the map, so the assignment below stores the batch and the next call returns
    // it at once.
    CCSafeObject<SpriteBatch>& batch = m_skinBatches[number];
    if (batch)
        return batch;
    // Has to come before the lookup of the frame, which is among the resources loaded here.
    DynamicResourceController::getInstance()->loadNameTypeResource(skinName, false);
    if (std::ranges::find(m_loadedSkins, skinName) == m_loadedSkins.end())
        m_loadedSkins.push_back(skinName);
    // A batch draws from one texture only, and this picture supplies it: number 12 asks for
    // 120000.png.
    const SpriteFrame* frame = CCLoadSprite::loadResource(CCCommonUtils::format("%d0000.png", number));
    batch = SpriteBatch::createWithTexture(frame->getTexture(), batchCapacity);
    // One step above the tile batch, so skinned castles are drawn over the ordinary tiles.
    m_tileBatch->getParent()->addChild(batch, m_tileBatch->getZOrder() + 1);
    return batch;
}

// Called when a pack has been downloaded, with the pack's name.
void WorldMapView::setCastleCityCustom(RefObject* packName)
{
    if (!shownMap())
        return;
    const auto& owners = WorldController::getInstance()->playerTileInfo;
    const auto player = owners.find(GlobalData::shared()->playerInfo.name);
    if (player == owners.end())
        return;
    const auto& skins = ToolController::getInstance()->m_customSkins;
    const auto skin = skins.find(player->second.sid);
    // Packs other than the player's own skin are passed over, and the observer stays to wait for
    // the right one.
    if (skin == skins.end() || skin->second.worldSkin.empty() || skin->second.worldSkin != textIn(packName))
        return;
    // The awaited pack is there, so later downloads needn't redraw the whole view.
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(
        this, DynamicResourceController::downloadFinish);
    m_map->updateDynamicMap(DynamicTiledMap::allInView);
}
