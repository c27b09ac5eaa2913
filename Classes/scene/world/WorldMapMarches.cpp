/*
 * Walks the marches over the map and draws, follows and removes them. updateMarchTarget() chooses
 * for a march between its display event, a halt, its end and a further step; moveMarch() makes the
 * step and first draws a march that has no sprite. The sprite, route line, button, dragon and
 * zombies of a march lie in separate containers and are found again by its marchTag, so drawing
 * and removal must use the same tag. The mud has a key of its own, made from that tag. The camera
 * goes by m_followMarchId and m_isFollowing, which are set and cleared together.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/ButtonNode.h"
#include "Ext/CCBatchNode.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLineBatchedLayer.h"
#include "Ext/GUI/CCLineBatchedSprite.h"
#include "Ext/NumberedName.h"
#include "Ext/QJDragonNode.h"
#include "Ext/QJSkeletonBatchLayer.h"
#include "controller/GuideController.h"
#include "controller/ParticleController.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/SpriteBatch.h"
#include "model/GlobalData.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/MarchZombie.h"
#include "scene/world/TroopInfoPanel.h"
#include "scene/world/WorldMarch.h"

#include <numbers>

// Marches on their way: each frame moves them a step, and the camera with the one that it follows.

using MarchFigures::isOneOf;
using MarchFigures::isTutorialAt;
using MarchFigures::Route;
using MarchFigures::stepFollowingMarch;

namespace
{
using Method = MarchMethodType;
using Kind = WorldCityType;

constexpr float routeWidth = 25;
constexpr double routeSpeed = 80; // of the footprints, at the march's usual pace

// Tag 7 gives 7000. The cast comes before the multiplication, so a large tag wraps round as
// unsigned and doesn't overflow a signed int.
unsigned mudKeyOf(const MarchInfo& march)
{
    return static_cast<unsigned>(march.marchTag) * 1000;
}

/** Whether it halts before the target to fight, and doesn't walk in. */
bool haltsAtOutline(const MarchInfo& march)
{
    // All three tests must pass: an ordinary march on a city that isn't peaceful halts, while the
    // same march on a camp walks on to the middle of the tile.
    return !isOneOf(march.targetType,
                    {Kind::empty, Kind::camp, Kind::resource, Kind::monsterCamp, Kind::fortress,
                     Kind::superMine, Kind::tower, Kind::warehouse, Kind::banner}) &&
           !march.isPeaceful() && !isOneOf(march.marchType, {Method::dragonSteal, Method::dragonSupport});
}

/** The stretch of its route that it really walks. */
Route legOf(const MarchInfo& march, Route route)
{
    // Points at the end of the local copy that is to be shortened; null leaves the route whole.
    // The route comes by value, so the caller keeps the full one.
    Point* end = nullptr;
    if (march.stateType == MarchState::outbound && haltsAtOutline(march))
        end = &route.end;
    else if (march.stateType == MarchState::returning &&
             isOneOf(march.targetType, {Kind::throne, Kind::trebuchet}))
        end = &route.start;
    // An outline with x of -1 counts as no crossing point, and the route keeps its full end.
    if (end)
        if (const Point outline = WorldController::getCrossPointAtCity(march, -1); outline.x != -1)
            *end = outline;
    return route;
}

/** The throne and its trebuchets are fought for only during the war, and not by who holds them. */
bool isStoppedAtTarget(const MarchInfo& march)
{
    if (!isOneOf(march.targetType, {Kind::throne, Kind::trebuchet}))
        return true;
    WorldController* world = WorldController::getInstance();
    const auto war = world->worldActivities.find(WorldActivityType::throne);
    const WorldCityInfo* tile = world->findTile(march.endPointIndex);
    // Without a running war or the target's record the answer is false, and arrive() then lets the
    // march walk on past the end of its leg.
    if (war == world->worldActivities.end() || war->second.state != WorldActivityState::running || !tile)
        return false;
    return march.targetType == Kind::throne ? !world->isSelfThrone(*tile) : !world->isSelfTrebuchet(*tile);
}

/** The battle begins without waiting for the server, whose result corrects the times. */
void turnRound(MarchInfo& march)
{
    WorldController* world = WorldController::getInstance();
    march.displayState = MarchDisplay::startBattle;
    // The swap comes before the distance and the time are worked out, so both are measured from
    // the old target homeward. isThreat() relies on it too: a returning march has its former
    // target as start.
    std::swap(march.startPointIndex, march.endPointIndex);
    march.stateType = MarchState::returning;
    LOG_INFO("客户端判断返回");
    LOG_INFO("type = %d", static_cast<int>(march.marchType));

    const float distance =
        world->getPointByIndex(march.startPointIndex).distance(world->getPointByIndex(march.endPointIndex));
    march.startTime = world->getTime();
    march.marchTime = world->getMarchTime(march.startPointIndex, march.endPointIndex, distance, Kind::city,
                                          Method::ordinary, 1);
    // Times are in milliseconds. The start is set to now as well, since the time left for the next
    // steps must be that of the way home and not of the way out.
    march.endTime = march.startTime + march.marchTime;
    // These two get a fixed 8 or 6 seconds, whatever the distance. marchTime keeps the computed
    // value.
    if (march.marchType == Method::blackKnight)
        march.endTime = march.startTime + 8000;
    else if (march.marchType == Method::zombie)
        march.endTime = march.startTime + 6000;
}

/** Where it stands after a step to `next`. */
Point arrive(MarchInfo& march, const Point& start, const Point& legEnd, const Point& next)
{
    // Passing the end shows as a greater distance from the start than the leg's end has. With the
    // start at (0, 0) and the end at (100, 0), a step to (98, 0) stands, while one to (103, 0)
    // goes on to the tests below. Peaceful marches aren't held back at all.
    if (march.isPeaceful() || next.distance(start) <= legEnd.distance(start))
        return next;
    if (march.stateType == MarchState::returning)
        return legEnd;
    if (!isStoppedAtTarget(march))
        return next;
    // The check of displayState keeps a march whose battle has begun from being turned a second
    // time, which would swap its ends back.
    if (haltsAtOutline(march) && march.targetType != Kind::fogged &&
        march.displayState != MarchDisplay::startBattle)
        turnRound(march);
    return legEnd;
}

/** Whether it comes for the player or the alliance, or has been at the player's city. */
bool isThreat(const MarchInfo& march)
{
    if (isOneOf(march.marchType, {Method::trade, Method::reinforce, Method::warehouse}))
        return false;
    const int city = WorldController::getIndexByPoint(WorldController::getInstance()->selfCityPoint);
    // After turnRound() the start is the place that was attacked, so this finds the marches going
    // home from the player's city.
    if (march.startPointIndex == city && march.stateType == MarchState::returning)
        return true;
    if (march.marchType == Method::joinRally)
        return false;
    const std::string alliance = player().getAllianceId();
    // The id is tested for being empty first: a player without an alliance would otherwise match
    // each march whose target has none either.
    return (march.endPointIndex == city && march.stateType == MarchState::outbound) ||
           (!alliance.empty() && alliance == march.targetAllianceId);
}

// The relation is asked before the threat, so an ally's march stays green even when it heads for
// the player's city.
Color3B routeColourOf(const MarchInfo& march)
{
    if (isOneOf(march.ownerType, {WorldRelation::own, WorldRelation::ally}))
        return {0, 255, 0};
    if (!isThreat(march))
        return {255, 255, 255};
    return player().colorblind ? Color3B(0, 0, 255) : Color3B(255, 0, 0);
}

// drawMarch() and moveMarch() both ask this, so the button that is made is also the one moved
// along.
bool hasButton(const MarchInfo& march)
{
    return isOneOf(march.marchType, {Method::scout, Method::trade, Method::warehouse}) ||
           isOneOf(march.targetType,
                   {Kind::resource, Kind::superMine, Kind::tower, Kind::warehouse, Kind::banner});
}

bool isFollowedByTutorial(const MarchInfo& march)
{
    return march.isOwn() && march.displayState == MarchDisplay::none && isTutorialAt(stepFollowingMarch);
}
} // namespace

// True only if the march had no sprite before and has been drawn and moved in this step.
// moveMarch() gets the pointer by value, so a redraw there leaves it non-null here and the answer
// is false.
bool WorldMapView::updateMarchTarget(MarchInfo& march, double now, float seconds)
{
    if (march.serverId != player().currentServerId)
        return false;
    Node* sprite = findMarchSprite(march.marchTag);
    // A fight for a field is not shown.
    if (march.targetType == Kind::resource && march.displayState == MarchDisplay::startBattle)
    {
        // The pointer is cleared after the removal, so that playMarchEvent() below isn't handed a
        // sprite that has left the map.
        removeMarch(march, sprite, true);
        finishBattleAni(battleOf(march));
        sprite = nullptr;
    }

    // A display event goes before everything else, even when the march's time is up. The last test
    // looks one step ahead: with seconds at 0.05, a march that has 40 ms left ends now, as 40 is
    // less than 50.
    if (march.displayState != MarchDisplay::none)
        playMarchEvent(march, sprite);
    else if (march.stateType == MarchState::staying)
        flagStayingMarch(march);
    else if (march.endTime > now + seconds * 1000)
        return moveMarch(march, sprite, seconds) && !sprite;
    else
    {
        // The player's own attackers wait for their battle. Should none come, they walk home drawn anew.
        const bool waits = isShowHpWhenMarchArmy(march);
        // For a waiting attacker the sprite stays at the target, while its route line, button and
        // other parts go.
        removeMarch(march, sprite, !waits);
        // The flag is only ever switched on here; drawMarch() clears it once the new sprite
        // stands.
        march.needRedraw = march.needRedraw || waits;
    }
    return false;
}

bool WorldMapView::isShowHpWhenMarchArmy(const MarchInfo& march)
{
    if (!march.isOwn() || march.stateType != MarchState::outbound)
        return false;
    if (march.marchType == Method::hunt)
        return march.targetType == Kind::monster;
    return march.marchType == Method::ordinary && isOneOf(march.targetType, {Kind::city, Kind::camp});
}

// An army's node counts only while it has a parent; a detached one leads on to the layers. The
// first hit there wins, and null means that the march isn't drawn.
Node* WorldMapView::findMarchSprite(int tag) const
{
    // Most marches are armies, whose group spares the search.
    if (const auto army = m_marchSprites.find(tag); army != m_marchSprites.end())
        if (Node* sprite = army->second->getMarchNode(); sprite->getParent())
            return sprite;
    const Node* layers[] = {m_soldierBatch, m_marchBatch, m_zombieLayer, m_lowerMarchBatch, m_goldMarchBatch};
    for (const Node* layer : layers)
        if (Node* sprite = layer->getChildByTag(tag))
            return sprite;
    return nullptr;
}

// (-1, -1) stands for a march that isn't drawn, so a caller has to test for it before using the
// point.
Point WorldMapView::getMarchPoint(MarchInfo& march)
{
    const Node* sprite = findMarchSprite(march.marchTag);
    return sprite ? sprite->getPosition() : Point(-1, -1);
}

// A step

bool WorldMapView::moveMarch(MarchInfo& march, Node* sprite, float seconds)
{
    // Two routes are kept: the full one for the line and for measuring from the start, the leg for
    // the speed and the stopping point.
    const Route route = MarchFigures::walkedRoute(march, march.serverId);
    const Route leg = legOf(march, route);
    // Read before a redraw removes the sprite, so the new one begins where the old one stood. A
    // march without a sprite gets its place from its times instead.
    const Point current = sprite ? sprite->getPosition() : march.getCurrentPos(leg.start, leg.end);
    if (march.needRedraw)
    {
        removeMarch(march, sprite, true);
        sprite = nullptr;
    }

    const Point left = march.calculateCurrentLineLeft(leg.start, leg.end, current);
    const double timeLeft = march.getCurrentLineTimeLeft();
    // The speed is worked out anew in each step from the way and time still left, so earlier
    // deviations even out. With 300 units and 6000 ms left it is 0.05 per ms, and a step of 0.02 s
    // moves 1 unit. With no time left it is 0, which avoids the division.
    march.speedX = timeLeft > 0 ? left.x / timeLeft : 0;
    march.speedY = timeLeft > 0 ? left.y / timeLeft : 0;
    Point next = current + Point(static_cast<float>(march.speedX * seconds * 1000),
                                 static_cast<float>(march.speedY * seconds * 1000));
    if (march.slowDown && march.marchType == Method::scout)
        dragMud(march, next);
    // From counter-clockwise radians to clockwise degrees: a way straight up, at half of pi, gives
    // -90.
    march.angle = -left.angle() * 180 / std::numbers::pi_v<float>;

    // Gets the full route and not the leg, so the line reaches the target itself even if the march
    // halts before it.
    if (!sprite)
        sprite = drawMarch(march, route.start, route.end);
    if (!sprite)
        return false;

    // This may turn the march round, so the code below must read its state afresh and not rely on
    // what held above.
    next = arrive(march, route.start, leg.end, next);
    // The button lies on a layer of its own and not under the sprite, so it has to be moved by
    // hand.
    if (Node* button = hasButton(march) ? m_marchEffectNode->getChildByTag(march.marchTag) : nullptr)
        button->setPosition(next);
    sprite->setPosition(next);
    onTowerAttack(sprite, march);
    if (const auto dragon = m_dragonNodes.find(march.marchTag); dragon != m_dragonNodes.end())
        dragon->second->countAndSetPos(next);

    if (m_isFollowing && march.uuid == m_followMarchId)
    {
        // The offset is added once the sprite and the button have their places, so it shifts the
        // camera alone.
        if (march.stateType == MarchState::returning && isFollowedByTutorial(march))
            next += march.cameraOffset;
        // Brings the point to the middle of the window. With half a width of 400, a scale of 0.5
        // and the march at x = 1000, the map goes to 400 - 500 = -100.
        m_map->setPosition(m_halfWinSize.width - next.x * m_map->getScaleX(),
                           m_halfWinSize.height - next.y * m_map->getScaleY());
    }
    return true;
}

// Makes the two particles at the first call and only moves them later. The key for the lookup and
// for filing must be the same, or each step would add another pair.
void WorldMapView::dragMud(const MarchInfo& march, const Point& place)
{
    if (const auto mud = m_walkParticles.byTag.find(mudKeyOf(march)); mud != m_walkParticles.byTag.end())
    {
        for (ParticleSystem* particle : mud->second)
            particle->setPosition(place);
        return;
    }
    for (int i = 1; i <= 2; i++)
        if (ParticleSystem* particle = ParticleController::createParticle(numberedName("ArmyMud_%d", i)))
        {
            particle->setPosition(place);
            addWalkParticleToBatch(particle, mudKeyOf(march));
        }
}

// The beginning and the end of its drawing

Node* WorldMapView::drawMarch(MarchInfo& march, const Point& start, const Point& end)
{
    Node* sprite = createSpriteByMethod(march);
    // A failed sprite leaves no line or button behind, and needRedraw stays as it was.
    if (!sprite)
        return nullptr;
    if (!march.isOfMonsters())
    {
        sprite->setScale(marchScale);
        // The check for the tag keeps a redraw from adding a second dragon to one still on the
        // layer.
        if (WorldController::dragonResIsDynamic(march) && !m_dragonLayer->getChildByTag(march.marchTag))
            createDragonNode(march);
    }
    // findMarchSprite() looks for this tag in the next step.
    sprite->setTag(march.marchTag);
    addRouteLine(march, start, end);
    march.needRedraw = false;
    if (hasButton(march))
        addMarchButton(march, sprite);
    if (isFollowedByTutorial(march))
        setFollowMarchID(march.uuid);
    return sprite;
}

void WorldMapView::addRouteLine(const MarchInfo& march, const Point& start, const Point& end)
{
    const double duration = march.endTime - march.startTime;
    // The footprints go faster with a hastened march: a usual time of 60000 ms walked in 30000
    // gives 160. Without a usual time the ratio is 1 and the speed 80; without a duration it is 0.
    const double usual = march.marchTime > 0 ? march.marchTime : duration;
    const double speed = duration > 0 ? usual * routeSpeed / duration : 0;
    CCLineBatchedSprite* line =
        CCLineBatchedSprite::create(start, end, routeWidth, static_cast<float>(speed));
    if (!line)
        return;
    line->setColor(routeColourOf(march));
    line->setTag(march.marchTag);
    m_routeLineLayer->addChild(line);
}

void WorldMapView::addMarchButton(const MarchInfo& march, const Node* sprite)
{
    // The first child gives the button its size, so a sprite without children gets no button.
    if (sprite->getChildren().empty())
        return;
    auto* button =
        CCCommonUtils::ButtonNode::create(sprite->getChildren().front()->getContentSize() * marchScale);
    button->setPriority(marchTouchPriority);
    button->setSwallow(true);
    // Keeps the uuid and not the march, which may be gone by the time of the tap; hence the
    // lookup.
    button->setTouchDoEnd(
        [this, uuid = march.uuid](bool inside)
        {
            if (inside && WorldController::getInstance()->findMarch(uuid))
                showTroopInfo(uuid);
        });
    m_marchEffectNode->addChild(button, 0, march.marchTag);
}

// With withSprite false the node stays and only its parts go. Without a sprite just the mud is
// cleared.
void WorldMapView::removeMarch(const MarchInfo& march, Node* sprite, bool withSprite)
{
    if (sprite)
    {
        LOG_INFO("marchTag = %d", march.marchTag);
        if (withSprite)
            sprite->removeFromParent();
        dropMarchParts(march.marchTag);
        dropZombies(march.marchTag);
        // In the tutorial, the removal of the player's returning march is what moves the guide on.
        if (withSprite && march.stateType == MarchState::returning && isFollowedByTutorial(march))
            GuideController::share()->next();
    }
    // Outside the check on purpose: moveMarch() drags the mud before it draws, so there can be mud
    // without a sprite.
    removeWalkParticle(mudKeyOf(march));
}

void WorldMapView::dropMarchParts(int tag)
{
    // extract() takes the group out of the map but keeps it alive until armyDelete() has returned.
    if (const auto army = m_marchSprites.extract(tag))
        army.mapped()->armyDelete();
    m_dragonNodes.erase(tag);
    if (Node* dragon = m_dragonLayer->getChildByTag(tag))
        dragon->removeFromParent();
    removeRouteLine(tag);
    removeMarchButton(tag);
}

void WorldMapView::dropZombies(int tag)
{
    if (const auto zombies = m_zombies.extract(tag))
        zombies.mapped()->armyDelete();
}

void WorldMapView::removeRouteLine(int tag)
{
    if (Node* line = m_routeLineLayer->getChildByTag(tag))
        line->removeFromParent();
}

void WorldMapView::removeMarchButton(int tag)
{
    if (Node* button = m_marchEffectNode->getChildByTag(tag))
        button->removeFromParent();
}

void WorldMapView::removeWalkParticle(unsigned key)
{
    if (const auto particles = m_walkParticles.byTag.extract(key))
        for (ParticleSystem* particle : particles.mapped())
            particle->removeFromParent();
}

void WorldMapView::clearAllMarch()
{
    if (!m_needClearAll)
        return;
    // Battles and groups are wound up while their nodes are still on the layers, which are emptied
    // next.
    finishBattles();
    dropMarchGroups();
    Node* layers[] = {m_marchBatch,       m_dragonLayer,     m_goldMarchBatch,    m_attackBatch,
                      m_towerAttackBatch, m_lowerMarchBatch, m_walkParticleLayer, m_zombieLayer,
                      m_soldierBatch,     m_lineBatch,       m_routeLineLayer,    m_towerRangeLayer,
                      m_marchEffectNode};
    for (Node* layer : layers)
        layer->removeAllChildren();
    // The map would otherwise still list particles that have just left their layer.
    m_walkParticles = {};
    WorldController::getInstance()->clearMarchRes();
}

// Taps and the camera

bool WorldMapView::chkShowTroopInfo(const Point& point)
{
    for (const auto& [tag, army] : m_marchSprites)
        if (army->chkShowTroop(point))
            return true;
    return false;
}

void WorldMapView::showTroopInfo(const std::string& marchUuid)
{
    // Only the panel's end stops the camera: without one the map would be chained to the march.
    TroopInfoPanel* panel = TroopInfoPanel::create(marchUuid);
    if (!panel)
        return;
    setFollowMarchID(marchUuid);
    addPopupView4(panel);
}

void WorldMapView::setFollowMarchID(const std::string& marchUuid)
{
    LOG_INFO("march info uid:%s", marchUuid.c_str());
    const MarchInfo* march = WorldController::getInstance()->findMarch(marchUuid);
    // A march already followed changes nothing, not even m_isFollowing. Whoever stops the camera
    // must therefore clear the id with the flag, or the same march couldn't be followed again.
    if (marchUuid.empty() || !march || marchUuid == m_followMarchId)
        return;
    LOG_INFO("march info detail:%s%s", marchUuid.c_str(), std::to_string(march->marchTag).c_str());
    m_followMarchId = marchUuid;
    m_isFollowing = true;
}

void WorldMapView::autoFollowZombieMarch()
{
    // A march followed already is kept; otherwise the first zombie group that heads for the player
    // is taken.
    if (m_isFollowing || !GuideController::share()->isInNewGuide())
        return;
    for (const auto& [tag, zombies] : m_zombies)
        if (zombies->isMarchToPlayer())
            return setFollowMarchID(zombies->getMarchZombieUUID());
}

void WorldMapView::removeFollowZombieMarch()
{
    if (!m_isFollowing || !GuideController::share()->isInNewGuide())
        return;
    m_isFollowing = false;
    m_followMarchId.clear();
}
