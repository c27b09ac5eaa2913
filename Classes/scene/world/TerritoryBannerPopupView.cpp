/*
 * Fills in the placement view for a banner: a tower with the chosen flag as picture, a confirm
 * button that shows the price, and a command that sends the place and the flag.
 */
#include "scene/world/TerritoryBannerPopupView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/TerritoryMapCommands.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "scene/world/TerritoryBuildings.h"

TerritoryBannerPopupView::TerritoryBannerPopupView(int tileIndex, const std::string& flag)
    : TerritoryPlacementView(WorldCityType::banner, tileIndex), m_flag(flag)
{
}

void TerritoryBannerPopupView::addPicture()
{
    const Node* tower = addTower();
    // No flag sprite may come back; the tower is then shown alone.
    if (Sprite* flag = TerritoryBuildings::createBannerFlag(*tower, m_flag))
    {
        // Replaces the scale of 0.2 that createBannerFlag has set for the map.
        if (isHD())
            flag->setScale(0.4f);
        m_showNode->addChild(flag);
    }
}

void TerritoryBannerPopupView::addConfirmLabel()
{
    const Point middle = m_confirmBtn->getPosition();
    const int price = WorldController::getInstance()->bannerPrice;
    // A free banner needs no coin or number, so the text takes the middle of the button.
    if (price == 0)
    {
        addLabel(localText("115302"), middle, 32);
        return;
    }
    Sprite* gold =
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite("ui_gold.png"), byScreen(40, 80));
    gold->setPosition(middle + byScreen(Point(-10, -10), Point(-30, -15)));
    m_showNode->addChild(gold);
    // Anchored at its left edge, the number grows away from the coin however many digits it has.
    addLabel(CC_ITOA(price), middle + byScreen(Point(10, -10), Point(0, -15)), byScreen(20, 32))
        ->setAnchorPoint({0, 0.5f});
    addLabel(localText("115302"), middle + Point(0, byScreen(10, 15)), byScreen(24, 32));
}

CommandBase* TerritoryBannerPopupView::createCommand(unsigned index) const
{
    return new WorldTerritoryBannerCreateCommand(index, m_flag);
}
