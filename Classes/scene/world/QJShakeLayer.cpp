/*
 * Shows one monster with its level, distance and coordinates, and offers to jump to its tile or to
 * march there. Both init() and refreshInfo() store the monster with setMonster() and then fill the
 * layout with initLayerInfo(); only a refresh slides the parts in. Touches are handled by the
 * layer itself, which compares them with the bound sprites and buttons.
 */
#include "scene/world/QJShakeLayer.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/MonsterCard.h"
#include "scene/world/WorldMapView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
/** Sideways, a little too far and back. */
void slideIn(Node* node, float y, float from, float turn, float to)
{
    // The bust, for example, starts at 0, runs to 300 in 0.3 seconds and settles at 214 in another
    // 0.1.
    node->setPosition(from, y);
    node->runAction(Sequence::create(MoveTo::create(0.3f, {turn, y}), MoveTo::create(0.1f, {to, y})));
}
} // namespace

QJShakeLayer* QJShakeLayer::create(int tileIndex, int monsterId)
{
    return createWith<QJShakeLayer>(&QJShakeLayer::init, tileIndex, monsterId);
}

bool QJShakeLayer::init(int tileIndex, int monsterId)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {504, 206}, {CCLoadSpriteType::monsterBust});
    // The layout must be loaded before initLayerInfo(), which writes to the bound labels.
    loadLayout(this, "shakeLayer");
    touchesOnStage(this, 1, Swallow::yes);
    setMonster(tileIndex, monsterId);
    initLayerInfo(false);
    return true;
}

// Bindings

bool QJShakeLayer::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_picNode, m_titleLb, m_subTitleLb, m_infoLb, m_disLb, m_pointLb, m_shakeSp, m_toushSp,
                 m_gotoBtn, m_closeBtn, m_rightNode, m_touchNode);
}

ControlHandler QJShakeLayer::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGotoBtnClick", &QJShakeLayer::onGotoPoint)
        .does("onCloseBtnClick", &QJShakeLayer::onClose);
}

// Data

void QJShakeLayer::refreshInfo(int tileIndex, int monsterId)
{
    setMonster(tileIndex, monsterId);
    initLayerInfo(true);
}

// Changes the data alone; initLayerInfo() has to follow before the player sees it.
void QJShakeLayer::setMonster(int tileIndex, int monsterId)
{
    m_tileIndex = tileIndex;
    m_tilePoint = WorldController::getPointByIndex(tileIndex);
    // Kept as text because the property and name lookups take it so.
    m_monsterId = std::to_string(monsterId);
}

void QJShakeLayer::initLayerInfo(bool animate)
{
    m_titleLb->setString("");
    m_subTitleLb->setString("LV. " + CCCommonUtils::getPropById(m_monsterId, "level") +
                            CCCommonUtils::getNameById(m_monsterId));
    if (m_infoLb)
        MonsterCard::showRandomLine(m_infoLb, m_monsterId);
    m_disLb->setString(localText("113105", {CC_ITOA(getDistance())}));
    m_pointLb->setString(localText("113104", {CC_ITOA(m_tilePoint.x), CC_ITOA(m_tilePoint.y)}));
    CCCommonUtils::setButtonTitle(m_gotoBtn, localText("108723"));

    Sprite* bust =
        CCLoadSprite::createSprite(MonsterCard::bustOf(m_monsterId), true, CCLoadSpriteType::monsterBust);
    // Anchored at the middle of its lower edge, so busts of different heights stand on the same
    // line.
    bust->setAnchorPoint({0.5f, 0});
    m_picNode->removeAllChildren();
    m_picNode->addChild(bust);

    // Four swings of 60 degrees there and back take 4 * 0.2 = 0.8 seconds, then the sprite rests
    // for 5. The old action is stopped first, or a refresh would run two at once.
    auto* swing = RotateBy::create(0.1f, 60);
    m_shakeSp->stopAllActions();
    m_shakeSp->runAction(RepeatForever::create(Sequence::create(
        Repeat::create(Sequence::create(swing, swing->reverse()), 4), DelayTime::create(5))));

    if (!animate || !m_picNode || !m_rightNode)
        return;
    slideIn(m_picNode, 255, 0, 300, 214);
    slideIn(m_rightNode, 0, 200, -60, 0);
}

/** From the player's city, in hundreds of view units. */
double QJShakeLayer::getDistance() const
{
    // Without a map there is no view to measure in, and the distance reads 0.
    const WorldMapView* view = WorldMapView::instance();
    if (!view)
        return 0;
    const Point way = view->m_map->getViewPointByTilePoint(m_tilePoint) - view->m_selfViewPoint;
    // A way of 300 by 400 view units is 500 long and gives 5.
    return std::hypot(way.x, way.y) / 100;
}

// Handlers

bool QJShakeLayer::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A touch outside closes the popup as soon as it begins. It is claimed all the same, so with
    // swallowing on it does not reach what lies below.
    if (!isTouchInside(m_touchNode, touch))
        closeSelf();
    return true;
}

void QJShakeLayer::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(m_toushSp, touch))
    {
        closeSelf();
        if (WorldMapView* map = WorldMapView::instance())
            map->jumpToTile(m_tilePoint, false);
    }
    else if (isTouchInside(m_gotoBtn, touch))
    {
        closeSelf();
        // The handler ignores its arguments, so a plain touch can call it with null and zero.
        onGotoPoint(nullptr, 0);
    }
    else if (isTouchInside(m_closeBtn, touch))
        closeSelf();
}

// Does not close the popup itself; the touch path does that before it calls here.
void QJShakeLayer::onGotoPoint(RefObject* /*sender*/, unsigned /*event*/)
{
    WorldController::getInstance()->openMarchDeploy(m_tileIndex, 0, 0, MarchMethodType::hunt);
}
