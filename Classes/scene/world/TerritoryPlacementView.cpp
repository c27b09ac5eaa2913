/*
 * Lets the player pick the spot for an alliance building and sends the request for it. Setting up
 * lays a footprint of the kind's size, has the subclass put its picture on it, then adds the
 * buttons and the label. Whether a tile is allowed is read from its map record, by rules that
 * depend on the kind. Confirming has the subclass make the command for the chosen tile, sends it
 * and closes the view.
 */
#include "scene/world/TerritoryPlacementView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/CommandBase.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "scene/world/TerritoryBuildings.h"
#include "scene/world/TilePictures.h"

namespace
{
constexpr Size tileSize = WorldController::tileSize;
constexpr float padPictureScale = 1.4f;
} // namespace

bool TerritoryPlacementView::init()
{
    if (!FootprintView::init())
        return false;
    const bool isLarge = WorldController::isFourGrid(m_kind);
    const Point start = getInLayerPoint(WorldController::getPointByIndex(m_tileIndex));
    if (isLarge)
        addFootprint(tileSize * 2, start + Point(-384, -128), true);
    else
        addFootprint(tileSize, start + Point(-128, -64), false);
    addPicture();

    // The two outer buttons stand equally far from the middle: if byScreen gives 95 for a large
    // kind, they lie at x 161 and 351. Only a small kind on an HD screen has its confirm button 24
    // further left.
    const Point middle = isLarge ? Point(256, 0) : Point(128, -50);
    const float offCentre = isLarge ? byScreen(95, 183) : byScreen(88, 188);
    addButtons(middle - Point(offCentre, 0), middle + Point(offCentre, 0),
               isLarge || !isHD() ? middle : middle - Point(24, 0), "btn_gold.png",
               &TerritoryPlacementView::onConfirmBtnClick);
    // Comes after the buttons, because the label is placed by the confirm button or set as its
    // title.
    addConfirmLabel();
    showMarks();
    return true;
}

void TerritoryPlacementView::onEnter()
{
    FootprintView::onEnter();
    // Set after the base's onEnter, so that these priorities have the last word.
    m_cancelBtn->setTouchPriority(0);
    m_confirmBtn->setTouchPriority(0);
}

// What is placed

void TerritoryPlacementView::addBuilding(int picId)
{
    constexpr Point mainTile = {256, 64};
    Node* group = Node::create();
    if (isHD())
    {
        // Enlarges about the point (256, 128), which stays put: 256 * 1.4 - 102.4 = 256 and 128 *
        // 1.4 - 51.2 = 128. Change the scale and the shift must change with it.
        group->setScale(padPictureScale);
        group->setPosition(-102.4f, -51.2f);
    }
    m_showNode->addChild(group);
    Node* building = TilePictures::createBuilding(picId);
    building->setPosition(mainTile);
    group->addChild(building);
    for (Sprite* flag : TilePictures::createFortressFlags(picId))
    {
        flag->setPosition(mainTile + flag->getPosition());
        if (isHD())
            flag->setScale(0.25f);
        // Flags go beside the group, not into it, so the group's scale and shift don't reach them.
        m_showNode->addChild(flag);
    }
}

Node* TerritoryPlacementView::addTower()
{
    Sprite* tower = CCLoadSprite::createSprite(TerritoryBuildings::towerPicture(true));
    tower->setAnchorPoint({0, 0});
    tower->setPosition(TerritoryBuildings::towerOffset);
    if (isHD())
    {
        // Replaces the common offset instead of adding to it, as the enlarged picture needs its
        // own corner.
        tower->setPosition(35, 1);
        tower->setScale(padPictureScale);
    }
    m_showNode->addChild(tower);
    return tower;
}

CCLabelQJ* TerritoryPlacementView::addLabel(const std::string& text, const Point& position, float fontSize)
{
    CCLabelQJ* label = CCLabelQJ::create(text, fontSize);
    label->setColor(titleColor);
    label->setPosition(position);
    m_showNode->addChild(label);
    return label;
}

void TerritoryPlacementView::addConfirmLabel()
{
    if (isHD())
        addLabel(localText("115302"), m_confirmBtn->getPosition(), 32);
    else
        setTitle(m_confirmBtn, localText("115302"));
}

// Its place

float TerritoryPlacementView::getSideMargin() const
{
    return WorldController::isFourGrid(m_kind) ? 0 : 128;
}

/** On the tiles where it will stand, unless the screen ends before. */
void TerritoryPlacementView::settle()
{
    if (!tiledMap())
        return;
    const Point dropped = m_showNode->getPosition();
    // Snaps first and asks afterwards: any move point other than zero puts the node back where it
    // was dropped.
    m_showNode->setPosition(getInLayerPoint(m_tilePoint) - getAnchor());
    if (getMovePoint() != Point())
        m_showNode->setPosition(dropped);
}

/** A fortress needs land outside all territories, the others the ground of an own fortress that is finished.
 */
bool TerritoryPlacementView::isCanRelocationTile(const Point& tile) const
{
    if (!WorldController::isInMap(tile))
        return false;
    const WorldCityInfo& record = recordAt(tile);
    const std::string own = AllianceInfo::own().uid;
    if (record.cityType != WorldCityType::empty || record.terrainType == "stop" ||
        record.terrainType == "neutrally")
        return false;
    if (m_kind == WorldCityType::fortress)
        return record.territoryAllianceId.empty() && !record.inTerritory;
    // Only the own alliance's tower zone rules out another tower; a foreign zone doesn't by
    // itself.
    if (m_kind == WorldCityType::tower && record.inTowerZone && record.towerZoneAllianceId == own)
        return false;
    const bool isLarge = WorldController::isFourGrid(m_kind);
    // An empty alliance id passes here and is left to the three flags below.
    if (isLarge && !record.territoryAllianceId.empty() && record.territoryAllianceId != own)
        return false;
    return record.inTerritory && record.inOwnTerritory && record.inActiveTerritory;
}

void TerritoryPlacementView::onConfirmBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    doBuy();
}

void TerritoryPlacementView::doBuy()
{
    // The view closes at once, without waiting for the answer, and the command must not be touched
    // after this call.
    createCommand(getTargetIndex())->sendAndRelease();
    closeSelf();
}
