/*
 * Makes or reuses the figures that stand for a march, chosen by its type and target.
 * createSpriteByMethod() sends black knights and zombies to createZombieSprite() and everything
 * else to createMarchSprite(), which tries the simple travellers before it builds an army. Armies,
 * zombies and dragons are kept under the march's tag, so a repeated call changes the figure's
 * state, to battle or walking, instead of building it anew. The dragon is made separately by
 * createDragonNode().
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCBatchNode.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/QJDragonNode.h"
#include "Ext/QJSkeletonBatchLayer.h"
#include "controller/WorldController.h"
#include "engine/action/Action.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/SpriteBatch.h"
#include "scene/world/MarchZombie.h"
#include "scene/world/WorldMarch.h"

#include <cmath>

// What a march looks like: a rider, a cart, an army or zombies, and its dragon.

using MarchFigures::createHolder;
using MarchFigures::isOneOf;

namespace
{
using Method = MarchMethodType;

/** A scout, a trader or a gatherer: a holder of pictures that lie on each other. */
class Traveller
{
public:
    /** Pictures show -90 to 90 degrees, and are mirrored for the rest. */
    Traveller(const char* shadowPattern, float angle) : m_holder(createHolder("JY_body_-45_0.png"))
    {
        // Turns the angle around so that 180 becomes 0, keeping the sign: 30 becomes 150 and -135
        // becomes -45.
        const float turned = angle < 0 ? -180 - angle : 180 - angle;
        // Half a step of 45 is added before the cast cuts the fraction off, which rounds to the
        // nearest direction. 150 gives 172.5 / 45 = 3.8, so 3 and thus 135 degrees; the sign is
        // put back so that both sides round alike.
        const int eighths = static_cast<int>(std::copysign((std::abs(turned) + 22.5f) / 45, turned));
        m_direction = eighths == -4 ? 180 : 45 * eighths;
        m_isMirrored = std::abs(m_direction) > 90;
        // The mirrored picture of the other side is used: 135 becomes 45, and 180 becomes 0.
        if (m_isMirrored)
            m_direction = (m_direction > 0 ? 180 : -180) - m_direction;
        m_shadow =
            BoxedText::createWithFormat(shadowPattern, std::to_string(m_direction).c_str())->getValue();
        // The shadow lies at -1, below the layers that follow at 0.
        addPicture(-1);
    }

    Sprite* addLayer(MarchAniType type)
    {
        // Starts with the shadow's picture and mirroring, and keeps that picture if there is no
        // animation for the type and direction.
        Sprite* layer = addPicture(0);
        if (ActionInterval* animation = WorldMapView::createMarchAni(type, m_direction, 1))
            layer->runAction(animation);
        return layer;
    }
    Sprite* getHolder() const { return m_holder; }

private:
    Sprite* addPicture(int z)
    {
        Sprite* picture = CCLoadSprite::createSprite(m_shadow);
        picture->setFlipX(m_isMirrored);
        m_holder->addChild(picture, z);
        return picture;
    }

    // Outlives this object, which exists only while the figure is put together; the caller has to
    // attach it.
    Sprite* m_holder;
    std::string m_shadow;
    int m_direction = 0;
    bool m_isMirrored = false;
};

// Serves twice: with a resource or mine as target these marches become gatherers, otherwise
// armies.
bool isOfTroops(const MarchInfo& march)
{
    return isOneOf(march.marchType, {Method::ordinary, Method::rally, Method::joinRally, Method::hunt,
                                     Method::reinforce, Method::holdZone, Method::clearFog});
}

/** Null for a march that is no traveller. */
Sprite* createTraveller(const MarchInfo& march)
{
    if (march.marchType == Method::scout)
    {
        Traveller scout("ZC_shadow_%s_0.png", march.angle);
        scout.addLayer(MarchAniType::scoutBody);
        return scout.getHolder();
    }
    if (isOneOf(march.marchType, {Method::trade, Method::warehouse}))
    {
        Traveller trader("ZC_shadow_%s_0.png", march.angle);
        trader.addLayer(MarchAniType::traderBody);
        // Only the clothes take the march's colour, which is why they form a layer of their own
        // above the body.
        trader.addLayer(MarchAniType::traderClothes)->setColor(march.getMarchColor());
        return trader.getHolder();
    }
    if (isOfTroops(march) && isOneOf(march.targetType, {WorldCityType::resource, WorldCityType::superMine}))
    {
        Traveller gatherer("CJ_shadow_%s_0.png", march.angle);
        gatherer.addLayer(MarchAniType::gathererBody);
        return gatherer.getHolder();
    }
    return nullptr;
}

/** The throne's picture stands over those who fight for it. */
bool fightsAtThrone(const MarchInfo& march)
{
    return march.displayState == MarchDisplay::startBattle && march.targetType == WorldCityType::throne;
}

void moveInto(Node* layer, const CCSafeObject<Node>& sprite)
{
    // Without cleanup, so that running actions go on after the move. The safe pointer holds the
    // node while it has no parent, and a new node without a parent is simply added.
    sprite->removeFromParent(false);
    layer->addChild(sprite);
}
} // namespace

Node* WorldMapView::createSpriteByMethod(MarchInfo& march)
{
    if (march.marchType == Method::blackKnight)
        return createVudovideSoldier(march);
    return march.marchType == Method::zombie ? createZombieSprite(march) : createMarchSprite(march);
}

Node* WorldMapView::createMarchSprite(MarchInfo& march)
{
    if (Sprite* traveller = createTraveller(march))
    {
        // A traveller is built anew on each call, so the earlier one has to go. The new one gets
        // its tag from the caller, as in placeBattle(); without it the next call could not find
        // it.
        if (Node* earlier = m_soldierBatch->getChildByTag(march.marchTag))
            earlier->removeFromParent();
        m_soldierBatch->addChild(traveller);
        return traveller;
    }
    const bool isDragonErrand = isOneOf(march.marchType, {Method::dragonSteal, Method::dragonSupport});
    if (!isOfTroops(march) && !isDragonErrand)
        return nullptr;

    Node* existing = findMarchSprite(march.marchTag);
    Node* sprite = existing ? existing : createHolder("a010_0_N_attack_0.png");
    CCSafeObject<WorldMarch>& army = m_marchSprites[march.marchTag];
    // A WorldMarch belongs to the node it was built in. If that node has been replaced, the stored
    // one is of no use and both contents and entry are made again.
    if (!army || army->getMarchNode() != sprite)
    {
        sprite->removeAllChildren();
        // The pictures have to be loaded before WorldMarch::create() uses them.
        WorldController::getInstance()->checkAndLoadMarchRes(march);
        army = WorldMarch::create(march, sprite, isDragonErrand ? 1 : 0);
    }
    // Dragon errands have no army to fight with, so they walk even when a battle starts.
    if (march.displayState == MarchDisplay::startBattle && !isDragonErrand)
        startArmyBattle(march, *army);
    else
        army->walk();

    // Gold is asked first and only for a new sprite, so a new golden army goes to its own batch
    // even at the throne. An existing sprite keeps its parent unless it has to move below the
    // throne.
    if (!existing && march.buffEffect.isEffGolded())
        m_goldMarchBatch->addChild(sprite);
    else if (fightsAtThrone(march))
        moveInto(m_lowerMarchBatch, sprite);
    else if (!existing)
        m_marchBatch->addChild(sprite);
    return sprite;
}

Node* WorldMapView::createZombieSprite(MarchInfo& march)
{
    if (!march.isOfMonsters())
        return nullptr;
    Node* existing = m_zombieLayer->getChildByTag(march.marchTag);
    Node* sprite = existing ? existing : createHolder("zombie1_N_attack_0.png");
    // An entry left under this tag would belong to an earlier sprite, and the check below would
    // then not build zombies for the new one.
    if (!existing)
        dropZombies(march.marchTag);
    CCSafeObject<MarchZombie>& zombies = m_zombies[march.marchTag];
    if (!zombies)
        zombies = MarchZombie::create(march, sprite);
    if (march.displayState == MarchDisplay::startBattle)
        startZombieBattle(march, *zombies, sprite);
    else
        zombies->walk();

    // Moves an existing sprite too. It then no longer lies in m_zombieLayer, where the search
    // above looks.
    if (fightsAtThrone(march))
        moveInto(m_lowerMarchBatch, sprite);
    else if (!existing)
        m_zombieLayer->addChild(sprite);
    return sprite;
}

Node* WorldMapView::createVudovideSoldier(MarchInfo& march)
{
    return createZombieSprite(march);
}

QJDragonNode* WorldMapView::createDragonNode(MarchInfo& march)
{
    // One dragon for each tag: a later call finds it here and only changes what it does.
    auto* dragon = dynamic_cast<QJDragonNode*>(m_dragonLayer->getChildByTag(march.marchTag));
    if (!dragon)
    {
        dragon = QJDragonNode::create(march);
        dragon->setScale(marchScale);
        dragon->setTag(march.marchTag);
        m_dragonLayer->addChild(dragon);
    }
    if (march.displayState == MarchDisplay::startBattle)
        startDragonBattle(march, *dragon);
    else
    {
        const int direction = WorldController::getArmyDirectionByInfo(march);
        dragon->setSpineState(SpineState::idle, direction, true, nullptr, 1);
        // Set on every call, as the direction may have changed: 3, 4 and 5 are shown by mirroring,
        // and the others need the positive scale back.
        dragon->setScaleX(isOneOf(direction, {3, 4, 5}) ? -marchScale : marchScale);
    }
    m_dragonNodes[march.marchTag] = dragon;
    return dragon;
}
