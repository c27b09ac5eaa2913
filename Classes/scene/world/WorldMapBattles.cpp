/*
 * Plays the fights of marches on the world map and clears them away when they are over. A start
 * method sets the attack going and leaves a delayed callback behind, which carries the march's
 * uuid in a small dictionary or array. The callback looks the march up again, because it may have
 * vanished during the fight. The closing methods then reset the march's display state, queue an
 * own march's way home and either drop its figures or give it an end time long past. Tower fire
 * stands apart from this: it depends on the tile a march is crossing and draws arrows without
 * changing the march.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCBatchNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/QJDragonNode.h"
#include "Ext/QJSkeletonBatchLayer.h"
#include "controller/QueueController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/SpriteBatch.h"
#include "scene/world/Arrow.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/HpProgressBar.h"
#include "scene/world/MarchZombie.h"
#include "scene/world/WorldMarch.h"

using MarchFigures::isOneOf;
using MarchFigures::randomBelow;

namespace
{
// Shared by the end of an army's fight and by both health bars, so that the bars run out as the
// figures leave. A dead dragon also lies this long before it is removed.
constexpr float battleSeconds = 10;
/** An end time with which the world drops a march at once. */
constexpr double longAgo = 1;

// May yield null once the march is gone; callers have to check.
MarchInfo* marchOf(const std::string& uuid)
{
    return WorldController::getInstance()->findMarch(uuid);
}

// Expects the "uuid" key that battleOf writes.
MarchInfo* marchOf(RefObject* dictionary)
{
    return marchOf(CCCommonUtils::castDict(dictionary)->getText("uuid"));
}

// Adds a queue entry for an own march that is already on its way back. Both closing methods call
// it, for won and lost fights alike.
void queueWayHome(const MarchInfo& march)
{
    if (march.isOwn() && march.stateType == MarchState::returning)
        QueueController::getInstance()->addMarchQueueInfo(march.uuid);
}

// The offset is added to the top centre of the commander. While the school effect runs, the bar
// over a city or monster fight sits much lower, for instance at -220 instead of -30; for other
// targets the effect makes no difference.
Point commanderBarOffset(const MarchInfo& march)
{
    const bool isMounted = march.schoolEffect == 1 && march.schoolEffectEndTime >= serverTime();
    if (march.targetType == WorldCityType::city)
        return {0, isMounted ? -220.f : -30};
    if (march.targetType == WorldCityType::monster)
        return {0, isMounted ? -250.f : -30};
    return {80, 100};
}

// Takes window coordinates, so a map position has to be converted first. One tile of margin lets
// marches just outside the edge count as visible.
bool isNearScreen(const Point& point)
{
    const Size window = Director::shared()->getWinSize();
    const Size margin = WorldController::tileSize;
    return point.x >= -margin.width && point.x < window.width + margin.width && point.y > -margin.height &&
           point.y < window.height + margin.height;
}

/** The tower that defends the march's target and has it in range on that tile; null when none fires. */
const WorldCityInfo* findFiringTower(const WorldCityInfo& tile, const MarchInfo& march)
{
    WorldController* world = WorldController::getInstance();
    const auto [firstIndex, secondIndex] = tile.coveringTowers;
    const WorldCityInfo* first =
        tile.isTowerCovered && firstIndex != -1 ? world->findTile(firstIndex) : nullptr;
    // An index of -1 means that there is no tower. A lone tower of the march's own alliance ends
    // the search, but with a second tower the search goes on, since that one may belong to
    // somebody else.
    if (!first || (march.allianceAbbr == first->territoryAbbr && secondIndex == -1))
        return nullptr;
    // Towers are matched by the target's alliance id below, so a march without one has to leave
    // here; otherwise its empty id could equal that of a tower without an alliance.
    if (first->towerInfo.state != AAreaState::ungarrisoned || march.targetAllianceId.empty())
        return nullptr;
    // The second tower is asked first. If towers 40 and 52 cover the tile and both belong to the
    // target's alliance, 52 fires.
    const WorldCityInfo* second = secondIndex != -1 ? world->findTile(secondIndex) : nullptr;
    for (const WorldCityInfo* tower : {second, first})
        if (tower && tower->territoryAllianceId == march.targetAllianceId)
            return tower;
    return nullptr;
}
} // namespace

// The beginning

ValueDict* WorldMapView::battleOf(const MarchInfo& march)
{
    // Holds the uuid and not the march itself, as the march may be gone when a delayed callback
    // reads this.
    ValueDict* battle = ValueDict::create();
    battle->set("uuid", march.uuid);
    return battle;
}

// The figures fight for battleSeconds, and the bars appear 0.2 seconds after the start. A dragon
// that travels with the march spreads at the same time.
void WorldMapView::startArmyBattle(MarchInfo& march, WorldMarch& army)
{
    army.attck();
    if (const auto dragon = m_dragonNodes.find(march.marchTag); dragon != m_dragonNodes.end())
        dragon->second->spread();
    if (march.isOwn())
    {
        playAttackSound();
        // The second attack sound comes 4.5 seconds after the first. It hangs on a node of its
        // own, which removes itself afterwards.
        Node* echo = Node::create();
        addChild(echo);
        echo->runAction(Sequence::create(DelayTime::create(4.5f),
                                         VoidCallback::create(this, &WorldMapView::playAttackSound),
                                         RemoveSelf::create()));
    }

    Node* sprite = army.getMarchNode();
    ValueDict* withSprite = battleOf(march);
    // addCommandHp looks for the commander among this node's children, so it needs the node as
    // well as the march. addTargetHp makes do with the uuid.
    withSprite->set("targetNode", sprite);
    sprite->runAction(Sequence::create(
        DelayTime::create(0.2f), ObjectCallback::create(this, &WorldMapView::addCommandHp, withSprite)));
    endBattleAfter(battleSeconds, march, sprite);
    sprite->runAction(Sequence::create(
        DelayTime::create(0.2f), ObjectCallback::create(this, &WorldMapView::addTargetHp, battleOf(march))));
}

// The fight lasts as long as the zombies' attack, but at least five seconds: an attack of 3
// seconds is stretched to 5, one of 8 stays at 8. No health bars are shown.
void WorldMapView::startZombieBattle(MarchInfo& march, MarchZombie& zombies, Node* sprite)
{
    zombies.attck();
    SoundController::sharedSound()->playEffects("world_attack");
    zombies.beAttacked();
    endBattleAfter(std::max(zombies.getAttackTime(), 5.f), march, sprite);
}

void WorldMapView::startDragonBattle(MarchInfo& march, QJDragonNode& dragon)
{
    // A dragon that is already attacking keeps its running fight, so repeated calls do not restart
    // it or replace its callback.
    if (dragon.getState() == SpineState::attack)
        return;
    // The closing methods read these entries by position: 0 is the uuid, 1 the march tag, 2 the
    // start index under which the war fire is deleted. Change the order here and there together.
    ValueArray* battle = ValueArray::create();
    battle->add(march.uuid);
    battle->add(std::to_string(march.marchTag));
    battle->add(std::to_string(MarchArmy::getStartIndex(march)));
    dragon.setSpineState(SpineState::attack, dragon.getDirection(), true,
                         ObjectCallback::create(this, &WorldMapView::onFinishSpineBattleOfDragon, battle), 5);
}

// The callback runs before the sprite removes itself, so finishBattleAni still finds the sprite in
// place.
void WorldMapView::endBattleAfter(float seconds, const MarchInfo& march, Node* sprite)
{
    sprite->runAction(Sequence::create(
        DelayTime::create(seconds),
        ObjectCallback::create(this, &WorldMapView::finishBattleAni, battleOf(march)), RemoveSelf::create()));
}

void WorldMapView::playAttackSound()
{
    SoundController::sharedSound()->playEffects("guide_soldier");
}

// The bars

void WorldMapView::addCommandHp(RefObject* dictionary)
{
    // The same tag as the commander's, but one level deeper: the commander is a child of the
    // sprite and the bar a child of the commander, so the two lookups do not clash.
    constexpr int barTag = MarchFigures::commander;
    const MarchInfo* march = marchOf(dictionary);
    const auto* sprite = dynamic_cast<Node*>(CCCommonUtils::castDict(dictionary)->get("targetNode"));
    Node* commander = sprite ? sprite->getChildByTag(MarchFigures::commander) : nullptr;
    // A second call finds the first bar and leaves it alone. A total of zero or less gives no bar,
    // as there would be nothing to measure losses against.
    if (!march || !commander || commander->getChildByTag(barTag) || march->atkTotal <= 0)
        return;
    const Size size = commander->getContentSize() * commander->getScale();
    // The third argument is the loss: of 1000 soldiers with 700 remaining, 300.
    HpProgressBar* bar =
        HpProgressBar::create(commander, march->atkTotal, march->atkTotal - march->atkRemain, battleSeconds,
                              80, 9, Point(size.width / 2, size.height) + commanderBarOffset(*march),
                              HpProgressBar::attackers, march->uuid);
    bar->setTag(barTag);
    // The bar inherits the scales of both commander and sprite, and this cancels them. With 0.5
    // and 0.8 it is scaled by 2.5 and appears at its own size.
    bar->setScale(1 / commander->getScale() / sprite->getScale());
}

void WorldMapView::addTargetHp(RefObject* dictionary)
{
    const MarchInfo* march = marchOf(dictionary);
    if (!march || march->defTotal <= 0)
        return;
    // The sum stays the same when start and end change places on the way back: 500 + 720 and 720 +
    // 500 both give 1220. A bar that is already up is thus found in either direction.
    const int tag = march->startPointIndex + march->endPointIndex;
    if (m_hpBatch->getChildByTag(tag))
        return;
    // Who has taken a camp stays there; all others have turned round.
    const bool stays = march->targetType == WorldCityType::camp && march->battleWon;
    const bool isSiege =
        march->marchType == MarchMethodType::ordinary && march->targetType == WorldCityType::city;
    const Size size = isSiege ? Size(160, 16) : Size(80, 11);
    // After the turn, the start of the route is the tile where the fight took place.
    const Point tile = viewPointOf(stays ? march->endPointIndex : march->startPointIndex, march->serverId);
    HpProgressBar* bar = HpProgressBar::create(m_hpBatch, march->defTotal, march->defTotal - march->defRemain,
                                               battleSeconds, size.width, size.height,
                                               tile + Point(0, isSiege ? 170 : 100), "monster", march->uuid);
    // Cancels the scale of the batch, so that the bar keeps the size chosen above.
    bar->setScale(1 / m_hpBatch->getScale());
    bar->setTag(tag);
}

// The end

void WorldMapView::finishBattleAni(RefObject* dictionary)
{
    // Dictionaries from battleOf have no "soundId"; it then reads as -1 and no sound is stopped.
    if (const int sound = CCCommonUtils::castDict(dictionary)->getInt("soundId", -1); sound != -1)
        SoundController::sharedSound()->stopEffect(sound);
    MarchInfo* march = marchOf(dictionary);
    if (!march)
        return;
    march->displayState = MarchDisplay::none;
    // A beaten march is dropped at once. A winner keeps its end time and travels on, unless it
    // belongs to monsters.
    if (march->battleLost)
        march->endTime = longAgo;
    queueWayHome(*march);
    dropMarchParts(march->marchTag);
    // A march of monsters ends with its fight, won or lost, and takes its zombie figures with it.
    if (march->isOfMonsters())
    {
        march->endTime = longAgo;
        dropZombies(march->marchTag);
    }
}

void WorldMapView::onFinishSpineBattleOfDragon(RefObject* array)
{
    const auto* battle = static_cast<ValueArray*>(array);
    MarchInfo* march = marchOf(battle->getText(0));
    // A winner, or a march that is gone, takes the ordinary way out. Only a beaten dragon goes on
    // to the death scene below.
    if (!march || !march->battleLost)
        return onPurgeSpinNode(array);
    march->endTime = longAgo;
    // The layer is searched by march tag, and the dragon may have been removed already.
    if (auto* dragon = dynamic_cast<QJDragonNode*>(m_dragonLayer->getChildByTag(battle->getInt(1))))
    {
        dragon->setSpineState(SpineState::death, 0, true, nullptr, 1);
        dragon->runAction(Sequence::create(DelayTime::create(battleSeconds), RemoveSelf::create()));
    }
}

void WorldMapView::onFinishSpinBattle(RefObject* array)
{
    onPurgeSpinNode(array);
}

void WorldMapView::onPurgeSpinNode(RefObject* array)
{
    const auto* battle = static_cast<ValueArray*>(array);
    // Deleted before the march is looked up, so that the fire goes out even if the march no longer
    // exists.
    delBatchItem(BatchTagType::WarFire, battle->getInt(2));
    MarchInfo* march = marchOf(battle->getText(0));
    if (!march)
        return;
    march->displayState = MarchDisplay::none;
    queueWayHome(*march);
    removeRouteLine(march->marchTag);
    removeMarchButton(march->marchTag);
    // Here the march ends whatever the outcome, unlike in finishBattleAni, where a winner may keep
    // its end time.
    march->endTime = longAgo;
}

// Towers

void WorldMapView::onTowerAttack(Node* sprite, MarchInfo& march)
{
    using enum MarchMethodType;
    // Marches of these kinds are not shot at, nor is any march on its way back.
    if (isOneOf(march.marchType, {scout, joinRally, reinforce, blackKnight}) ||
        march.stateType == MarchState::returning)
        return;
    const Point place = sprite->getPosition();
    // Shots fall in even seconds only: at server time 1001 nothing happens, at 1002 the tower may
    // fire. The cheap checks come before the search for a tile and its towers.
    if (!isNearScreen(m_map->convertToWorldSpace(place)) || serverTime() % 2 != 0)
        return;
    WorldController* world = WorldController::getInstance();
    // The tile under the march at this moment, not its target, decides which towers are in range.
    const WorldCityInfo* tile =
        world->findTile(world->getIndexByPoint(m_map->getTilePointByViewPoint(place)));
    if (const WorldCityInfo* tower = tile ? findFiringTower(*tile, march) : nullptr)
        for (int i = 0; i < 2; i++)
            onTowerAttackAnimation(tower->cityIndex, place, march.marchTag);
}

void WorldMapView::onTowerAttackAnimation(int towerIndex, const Point& marchPosition, int marchTag)
{
    constexpr Point battlements = Point(132, 150) - halfTile;
    // Each march has one holder, found by its tag. Later volleys reuse it and move it to where the
    // march is now.
    Node* holder = m_towerAttackBatch->getChildByTag(marchTag);
    if (!holder)
    {
        holder = MarchFigures::createHolder("a010_0_N_attack_0.png");
        m_towerAttackBatch->addChild(holder, 0, marchTag);
    }
    holder->setPosition(marchPosition);
    // Arrows live in the holder's coordinates, where the march is the origin; hence the march's
    // position is subtracted from the tower's.
    const Point tower = viewPointOf(towerIndex) - marchPosition + battlements;
    // Random offsets at both ends keep the two arrows of a volley from flying on the same path.
    Arrow::create(holder, MarchFigures::arrowPicture)
        ->attack(tower + Point(10 - randomBelow(20), -randomBelow(10)),
                 {100 - randomBelow(200), 80 - randomBelow(160)}, 2.1f);
}
