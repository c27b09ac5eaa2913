/*
 * Shows a knight on the march or, in dragon mode, a dragon, and shoots volleys of arrows while the
 * march attacks. setSpineState turns state and direction into the name of an animation and picks
 * the files for the mode. onStartCityAttack schedules cityAttack, which calls playAttackAnimation
 * once for each arrow of a volley. The arrows get a holder in the map's attack batch, found by the
 * tag of the march; onStopCityAttack removes it by the same tag.
 */
#include "Ext/QJVudovideNode.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/QJFieldMonsterNode.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/files/CCFileUtils.h"
#include "model/GlobalData.h"
#include "scene/world/Arrow.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"

namespace
{
constexpr const char* dragonSheet = "Dragon_1.atlas";
constexpr int arrowsPerVolley = 20;

/** The file among the downloads, or "". */
std::string existing(const std::string& file)
{
    const std::string path = QJSkeletonNode::getDownloadPath(file);
    return CCFileUtils::shared()->isFileExist(path) ? path : "";
}

float randomBelow(int limit)
{
    return static_cast<float>(GlobalData::shared()->getRand(0, limit));
}
} // namespace

QJVudovideNode* QJVudovideNode::create(MarchInfo& march, int nonInteractive)
{
    // The number is turned round here: 0 makes a knight that takes touches, any other number one
    // that doesn't.
    auto* knight = new QJVudovideNode(march, nonInteractive == 0);
    // Comes before init, so that the pool also frees a knight whose init fails.
    knight->autorelease();
    return knight->init() ? knight : nullptr;
}

std::string QJVudovideNode::getJsonPath(const std::string& name)
{
    return QJFieldMonsterNode::getJsonPath(name);
}

std::string QJVudovideNode::getAtlasPath()
{
    return QJFieldMonsterNode::getAtlasPath();
}

bool QJVudovideNode::isSkeExit(const std::string& name)
{
    return QJFieldMonsterNode::isSkeExit(name);
}

bool QJVudovideNode::isSkeTextureExit()
{
    return QJFieldMonsterNode::isSkeTextureExit();
}

std::string QJVudovideNode::getDragonJsonPath(const std::string& name)
{
    // Without the sheet the path is empty, which findAnimation treats as a missing file. With it,
    // the JSON path is returned unchecked, because findAnimation looks for the file itself.
    return existing(dragonSheet).empty() ? "" : QJSkeletonNode::getDownloadPath(name + ".json");
}

std::string QJVudovideNode::getDragonAtlasPath(const std::string& name)
{
    return existing(name + ".atlas");
}

bool QJVudovideNode::isDragonSkeExit(const std::string& name)
{
    // While the sheet is missing this is true for any name, so true is no promise that the files
    // of this dragon are there.
    return existing(dragonSheet).empty() || !existing(name + ".json").empty();
}

QJSkeletonAnimation* QJVudovideNode::setSpineState(const std::string& name, int state, int direction,
                                                   bool loop, CallAction* callback, int loopCount,
                                                   int dragonMode)
{
    m_skeName = name;
    m_state = state;
    m_direction = direction;
    // An attack in direction 3 plays "gj_SW". Dragon mode changes the name for idle only, which
    // then ignores the direction. A state other than these three leaves the name of the call
    // before in place.
    if (state == SpineState::attack)
        m_animationName = "gj_" + SpineDirection::suffix(direction);
    else if (state == SpineState::death)
        m_animationName = "sw_" + SpineDirection::suffix(direction);
    else if (state == SpineState::idle)
        m_animationName = dragonMode ? "dj_SW" : "zl_" + SpineDirection::suffix(direction);
    // play uses the skeleton without a check, so it may run only when findAnimation returned one.
    // Once there is a skeleton, findAnimation ignores the paths, and another name or mode changes
    // the animation's name but not the skeleton.
    if (findAnimation(dragonMode ? getDragonJsonPath(name) : getJsonPath(name),
                      dragonMode ? getDragonAtlasPath(name) : getAtlasPath()))
        play(m_animationName, loop, 1, callback, loopCount);
    return m_animation;
}

bool QJVudovideNode::ccTouchBegan(Touch* touch, TouchEvent* event)
{
    return m_interactive && QJMarchSkeletonNode::ccTouchBegan(touch, event);
}

void QJVudovideNode::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    if (m_interactive)
        QJMarchSkeletonNode::ccTouchEnded(touch, event);
}

void QJVudovideNode::onStartCityAttack()
{
    schedule(&QJVudovideNode::cityAttack, 1.6f, 2, 0.4f);
}

void QJVudovideNode::onStopCityAttack()
{
    // Stops all timers of this node, not only the one for the volleys.
    unscheduleAllSelectors();
    const WorldMapView* view = WorldMapView::instance();
    if (!m_march->uuid.empty() && view && view->m_attackBatch)
        view->m_attackBatch->removeChildByTag(m_march->marchTag);
}

void QJVudovideNode::cityAttack(float /*seconds*/)
{
    // The march can vanish from the data between two volleys. The check comes before its fields
    // are read, and ends the timers as well.
    if (m_march.isGone())
    {
        LOG_WARN("%s(%s:%d) warn:info data has been deleted!", __func__, __FILE__, __LINE__);
        unscheduleAllSelectors();
        return;
    }
    for (int i = 0; i < arrowsPerVolley; ++i)
        playAttackAnimation();
}

void QJVudovideNode::playAttackAnimation()
{
    const WorldMapView* view = WorldMapView::instance();
    if (!view || !view->m_map || !view->m_attackBatch)
        return;
    WorldController* world = WorldController::getInstance();
    const Point cross = world->getCrossPointAtCity(*m_march, -1);
    Point start = view->m_map->getViewPointByTilePoint(
        WorldController::getPointByIndex(static_cast<unsigned>(m_march->startPointIndex)), -1);
    // From a city or a trebuchet the arrows start 64 higher than the point of the tile. A throne
    // doesn't use that point at all, but a second crossing point, taken with 1.1 instead of -1.
    if (m_march->targetType == WorldCityType::city || m_march->targetType == WorldCityType::trebuchet)
        start += Point(0, 64);
    if (m_march->targetType == WorldCityType::throne)
        start = world->getCrossPointAtCity(*m_march, 1.1f);
    // The start is measured from the crossing point and then scattered, up to 20 to either side
    // and up to 20 down. With start (300, 264) and cross (250, 200) the difference is (50, 64), so
    // x falls between 30 and 70 and y between 44 and 64. The end is scattered around zero, up to
    // 100 sideways and 80 up or down.
    const Point from = start - cross + Point(20 - randomBelow(40), -randomBelow(20));
    const Point to(100 - randomBelow(200), 80 - randomBelow(160));

    Node* holder = view->m_attackBatch->getChildByTag(m_march->marchTag);
    // The first arrow makes the holder and the later ones find it by its tag, so all volleys share
    // one until the attack stops.
    if (!holder)
    {
        // Shows nothing itself.
        Sprite* made = CCLoadSprite::createSprite("a010_0_N_attack_0.png");
        made->setTextureRect({});
        made->setPosition(getPosition());
        made->setTag(m_march->marchTag);
        view->m_attackBatch->addChild(made);
        holder = made;
    }
    if (Arrow* arrow = Arrow::create(holder, "world_jian.png"))
        arrow->attack(from, to, 2.1f);
}
