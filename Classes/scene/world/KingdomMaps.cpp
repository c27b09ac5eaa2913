/*
 * Gives the views that show kingdoms their lookups, their sprites and their hold on the world map.
 * Nothing is stored here: kingdoms come from the world controller's server list, and the lock is a
 * flag on the map's viewport. The back button is built by way of the corner button, and that by
 * way of the plain sprite helper, so a change to either of these reaches it too.
 */
#include "scene/world/KingdomMaps.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/ZVViewport.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/WorldMapView.h"

#include <algorithm>

const ServerListInfo* findKingdom(int kingdomId)
{
    // The result points into the controller's own vector, so it holds only until that list
    // changes. Look the kingdom up again instead of keeping the pointer.
    const std::vector<ServerListInfo>& kingdoms = WorldController::getInstance()->serverList;
    const auto found = std::ranges::find(kingdoms, kingdomId, &ServerListInfo::id);
    return found == kingdoms.end() ? nullptr : &*found;
}

std::string flagCodeOf(const std::string& banner)
{
    // The check is asked only for these two banners. When it holds, "HK" goes on as "CN"; other
    // banners go on as they are.
    const bool isReplaced = (banner == "TW" || banner == "HK") && CCCommonUtils::checkTaiWanFlag();
    return CCCommonUtils::changeChinaFlag(isReplaced ? "CN" : banner);
}

SpriteBatch* createBatchOf(const char* frame)
{
    return SpriteBatch::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture(),
                                          WorldMapView::batchCapacity);
}

Sprite* addSpriteAt(Node* parent, const std::string& frame, const Point& position, int z)
{
    Sprite* sprite = CCLoadSprite::createSprite(frame);
    sprite->setPosition(position);
    parent->addChild(sprite, z);
    return sprite;
}

bool coversUnscaled(const Node* child, const Point& point)
{
    // Takes the child to be anchored at its middle and the point to be in the parent's space. A
    // child of 40 x 20 at (100, 100) covers x from 80 to 120 and y from 90 to 110.
    const Size size = child->getContentSize();
    return Rect(child->getPosition() - Point(size.width, size.height) / 2, size).containsPoint(point);
}

void addTitleFrame(Node* parent, const Point& centre, float scale)
{
    for (const Point anchor : {Point(1, 0), Point(0, 0), Point(1, 1), Point(0, 1)})
    {
        // The anchor is the corner that touches the centre, so (1, 0) makes the upper left
        // quarter. The picture is used as painted for the lower right one, anchor (0, 1); left
        // quarters are flipped across and upper ones upside down.
        Sprite* quarter = addSpriteAt(parent, "UI-tishikuang.png", centre);
        quarter->setAnchorPoint(anchor);
        quarter->setFlipX(anchor.x == 1);
        quarter->setFlipY(anchor.y == 0);
        quarter->setScale(scale);
    }
}

Sprite* addCornerButton(Node* view, const char* frame, const Point& position)
{
    // Its picture lies there twice, which makes what is translucent in it stand out from the map.
    Sprite* button = addSpriteAt(view, frame, position);
    for (Sprite* picture : {button, addSpriteAt(view, frame, position)})
        picture->setScale(byScreen(1, 2));
    // This is the lower of two siblings, so moving or hiding it leaves the upper one as it was.
    return button;
}

Sprite* addBackButton(Node* view)
{
    const float scale = byScreen(1, 2);
    // This sprite only measures the picture and is never added to a parent. Half the scaled width
    // as x puts the button's left edge on the screen's: 80 wide at scale 2 gives x = 80.
    const float width = CCLoadSprite::createSprite("fanhui.png")->getContentSize().width;
    const float top = Director::shared()->getWinSize().height;
    return addCornerButton(view, "fanhui.png", {width / 2 * scale, top - 60 * scale});
}

static void lockWorldMap(bool locked)
{
    // There may be no world map when a view enters or leaves the stage; then there is nothing to
    // lock.
    if (WorldMapView* map = WorldMapView::instance(); map && map->m_viewPort)
        map->m_viewPort->moveLocked = locked;
}

void lockWorldMapOnStage(Node* view)
{
    view->whileOnStage([] { lockWorldMap(true); }, [] { lockWorldMap(false); });
}

void leaveForKingdom(int kingdomId)
{
    PopupViewController::getInstance()->removeAllPopupView();
    WorldMapView* map = shownMap();
    if (!map)
        return SceneController::getInstance()->gotoScene(SceneController::sceneWorld);
    const bool isCurrent = kingdomId == player().currentServerId;
    // The city's point belongs to the current kingdom, so another kingdom is entered at its centre
    // tile.
    map->gotoTilePoint(isCurrent ? WorldController::getInstance()->selfCityPoint
                                 : WorldController::centreTile,
                       kingdomId, true);
}
