/*
 * Lets the player place a turret, with the shared placement view doing the choosing and this class
 * adding the picture, the range and the command. The map's range display is switched on when the
 * view enters and off when it leaves.
 */
#include "scene/world/QJAddTowerPopup.h"

#include "Ext/CCLoadSprite.h"
#include "Net/command/TerritoryMapCommands.h"
#include "engine/draw/Sprite.h"
#include "scene/world/WorldMapView.h"

// Does nothing while there is no map.
static void showRanges(bool show)
{
    if (WorldMapView* map = WorldMapView::instance())
        map->onShowTowerRange(show);
}

QJAddTowerPopup::QJAddTowerPopup(const std::string& uid, int tileIndex)
    : TerritoryPlacementView(WorldCityType::tower, tileIndex), m_uid(uid)
{
}

void QJAddTowerPopup::onEnter()
{
    TerritoryPlacementView::onEnter();
    showRanges(true);
}

void QJAddTowerPopup::onExit()
{
    showRanges(false);
    TerritoryPlacementView::onExit();
}

void QJAddTowerPopup::addPicture()
{
    addRange();
    addTower();
}

/** A diamond round the turret's tile, five arrows a side. */
void QJAddTowerPopup::addRange()
{
    // Each side runs from start in four steps: the first goes from (-512, 0) to -512 + 4 * 128 = 0
    // and 4 * -64 = -256. Sides meet at the corners, so each corner holds two arrows.
    constexpr struct
    {
        Point start;
        Point step;
        bool flipX;
        bool flipY;
    } sides[] = {{{-512, 0}, {128, -64}, true, true},
                 {{-512, 0}, {128, 64}, true, false},
                 {{0, 256}, {128, -64}, false, false},
                 {{0, -256}, {128, 64}, false, true}};
    m_rangeNode = Node::create();
    for (const auto& side : sides)
        for (int i = 0; i < 5; ++i)
        {
            Sprite* arrow = CCLoadSprite::createSprite("ArrowTower_blue.png");
            arrow->setPosition(side.start + side.step * static_cast<float>(i));
            arrow->setFlipX(side.flipX);
            arrow->setFlipY(side.flipY);
            m_rangeNode->addChild(arrow);
        }
    addChild(m_rangeNode);
}

void QJAddTowerPopup::reDraw()
{
    showRanges(true);
    TerritoryPlacementView::reDraw();
    // The arrows are placed relative to this node, so moving it moves the whole diamond.
    m_rangeNode->setPosition(getInLayerPoint(m_tilePoint));
}

CommandBase* QJAddTowerPopup::createCommand(unsigned index) const
{
    return new WorldTowerCreateCommand(index, m_uid);
}
