/*
 * Turns rows of the picture tables into frames with offsets, and those into ready nodes for
 * castles and alliance buildings. The lists of WorldMapView go through read, which createBuilding
 * calls for each of a building's four tiles. Nothing is kept between calls. The nodes handed out
 * have no parent yet, so the caller has to place and add them.
 */
#include "scene/world/TilePictures.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCFlagWaveSprite.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/base/ValueDict.h"
#include "model/OfficeInfo.h"
#include "scene/world/TileCanvas.h"
#include "scene/world/WorldMapView.h"

std::vector<TilePictures::Piece> TilePictures::read(const ValueArray* pieces)
{
    std::vector<Piece> list;
    for (const ValueDict* piece : recordsOf(pieces))
    {
        list.push_back({piece->getText("pic"),
                        {static_cast<float>(piece->getInt("x")), static_cast<float>(piece->getInt("y"))}});
    }
    return list;
}

const ValueDict* TilePictures::castleRow(int level, bool isKing, int picId)
{
    // Level 1 has row 44099 + 1 = 44100, and a king's castle has one row whatever its level.
    constexpr long long beforeFirstLevel = 44099;
    constexpr int kings = 44999;
    if (picId != -1)
        return rowOf(picId);
    return rowOf(std::to_string(isKing ? kings : beforeFirstLevel + level));
}

bool TilePictures::isKings(const WorldCityInfo& tile)
{
    return OfficeInfo::isKing(TileCanvas::ownerOf(tile).officer);
}

bool TilePictures::isDigging(const MarchInfo& march)
{
    return march.treasureMapFinishTime > 0 &&
           march.treasureMapFinishTime > WorldController::getInstance()->getTime();
}

Node* TilePictures::createBuilding(int picId)
{
    // The main tile, then the left, the back and the right one. The loop runs down so that the
    // main tile, nearest the viewer, is added last and covers the others.
    constexpr Point quarters[] = {{0, 0}, {-128, 64}, {0, 128}, {128, 64}};
    Node* building = Node::create();
    for (int quarter = 3; quarter >= 0; --quarter)
        for (const Piece& piece : read(WorldMapView::getCityPicArr(quarter, 0, false, picId)))
        {
            Sprite* sprite = CCLoadSprite::createSprite(piece.frame);
            sprite->setAnchorPoint({0, 0});
            sprite->setPosition(TileCanvas::corner + quarters[quarter] + piece.offset);
            building->addChild(sprite);
        }
    return building;
}

std::vector<Sprite*> TilePictures::createFortressFlags(int picId)
{
    constexpr int flagSheet = 507;
    constexpr Point towers[] = {{-70, 59}, {-2, 23}, {66, 57}}; // from the middle of its four tiles
    constexpr Point aboveTower = {12, 20};
    std::vector<Sprite*> flags;
    CCLoadSprite::doResourceByCommonIndex(flagSheet, true);
    if (picId == soundFortress)
        for (const Point& tower : towers)
        {
            Sprite* flag = CCFlagWaveSprite::create(CCLoadSprite::loadResource("1212_double.png"));
            flag->setScale(0.18f);
            // The 64 leads up from the main tile's middle to that of all four: the first flag
            // stands at (0 - 70 + 12, 64 + 59 + 20) = (-58, 143).
            flag->setPosition(Point(0, 64) + tower + aboveTower);
            flags.push_back(flag);
        }
    CCLoadSprite::doResourceByCommonIndex(flagSheet, false);
    return flags;
}
