/*
 * Puts a monster's skeleton on its tile and, for a fight, times the effects that go with it.
 * addMonsterItem takes the look from the monster's table row, decides which way it faces and
 * starts either the idle state or the attack state. A fight has two strands: strike runs a
 * sequence on the node that asks the map view for particles blow by blow, and the callback from
 * endOfFight goes to the skeleton to refresh or remove the monster afterwards. The model name
 * picks the effects and the skeleton name the figure, and the two may differ.
 */
#include "scene/world/MonsterItem.h"

#include "Ext/CCMathUtils.h"
#include "Ext/QJFieldMonsterNode.h"
#include "Ext/QJSkeletonBatchLayer.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "scene/world/TileCanvas.h"
#include "scene/world/WorldMapView.h"

namespace
{
constexpr const char* commonModel = "rm";
constexpr const char* fireBoss = "scws";
// Used both for the skeleton's attack state and for the number of effects in strike, which keeps
// the two in step.
constexpr int blowsOfFight = 9;

struct Look
{
    std::string model; // chooses the effects
    std::string skeleton;
};

Look lookOf(const std::string& monsterId)
{
    const ValueDict* monster = rowOf(monsterId);
    Look look{monster->getText("monster"), monster->getText("monster_update")};
    // Each empty entry falls back on the one before: no model gives "rm", and no skeleton gives
    // the model's own name.
    if (look.model.empty())
        look.model = commonModel;
    if (look.skeleton.empty())
        look.skeleton = look.model;
    // When the skeleton is refused the model is replaced as well, so that the effects suit the
    // common figure that is drawn instead.
    return QJFieldMonsterNode::isSkeExit(look.skeleton) ? look : Look{commonModel, commonModel};
}

/** Skeletons look to the left. The march that fights here is already booked as going home. */
bool isAttackedFromRight(const TileCanvas& on)
{
    for (const auto& [uuid, march] : WorldController::getInstance()->marchInfo)
    {
        // Being booked as going home, the march has this tile as its start and its home as its
        // end. The first one found decides.
        if (march.startPointIndex != on.tile.cityIndex ||
            (march.displayState != MarchDisplay::startBattle && march.displayState != MarchDisplay::inBattle))
            continue;
        const Point home = on.view.viewPointOf(march.endPointIndex, on.tile.serverId);
        // Brings negative angles into 0 to 359 before the test: -170 becomes 190, which lies
        // between 90 and 270 and counts as from the right.
        const int angle = (static_cast<int>(CCMathUtils::getAngle(home, on.middle)) + 360) % 360;
        return angle >= 90 && angle <= 270;
    }
    return false;
}

/** What is seen of each of a monster's blows. */
struct Blow
{
    std::string effect;
    int count;    // of its numbered particles; 0 when the effect lists them
    Point offset; // from the monster
    float firstWait = 0.5f;
};

Blow blowOf(const std::string& model, bool looksRight, bool dies)
{
    // Effects start from a point 50 to the side that the monster faces; the cases below shift it
    // further. The Lion looking right ends at 50 + 40 = 90.
    const Point ahead = {looksRight ? 50.f : -50.f, 0};
    const char* side = looksRight ? "_RD_" : "_LD_";
    if (model == "rock")
        return {"rock_", 10, ahead};
    if (model == "Lion")
        return {"RockGolem_", 10, ahead + (looksRight ? Point(40, 0) : Point(-40, -60)), 0.8f};
    // Has to stand before the plain case of the same model, which would otherwise catch it. Two
    // effects are joined by "|", each with its own particle numbers after ";", hence the count of
    // 0. Looking right, the place is 50 - 60 = -10 across and 30 up.
    if (model == fireBoss && dies)
        return {"Crown_;1,2,3,4|FireBossDeath_;1,2,3,4,5,6,7,8,9", 0,
                ahead + Point(looksRight ? -60.f : 60.f, 30), 2.2f};
    // This model's effect names run the other way from side: looking right takes the _LD_ set,
    // placed at 50 - 100 = -50.
    if (model == fireBoss)
        return looksRight ? Blow{"FireBossAttack_LD_", 4, ahead + Point(-100, 55)}
                          : Blow{"FireBossAttack_RD_", 4, ahead + Point(100, 50)};
    if (model == "Griffin")
        return {model + side, 6, ahead};
    if (model == "Shixianggui")
        return {model + side, 4, ahead};
    return {std::string(commonModel) + side, 5, ahead};
}

void strike(const TileCanvas& on, Node* monster, const Blow& blow)
{
    const Point place = monster->getPosition() + blow.offset;
    // All blows share this one dictionary, so the place is fixed when the fight starts.
    ValueDict* effect = ValueDict::create();
    effect->set("str", blow.effect);
    effect->set("x", std::to_string(static_cast<int>(place.x)));
    effect->set("y", std::to_string(static_cast<int>(place.y)));
    effect->set("index", std::to_string(on.index));
    effect->set("total", std::to_string(blow.count));

    std::vector<FiniteTimeAction*> steps;
    for (int i = 0; i < blowsOfFight; ++i)
    {
        // With the usual first wait the blows fall at 0.5, 1.5 and so on up to 8.5 seconds; a
        // first wait of 2.2 moves the last to 10.2.
        steps.push_back(DelayTime::create(i == 0 ? blow.firstWait : 1));
        steps.push_back(ObjectCallback::create(&on.view, &WorldMapView::addAttackParticle, effect));
    }
    monster->runAction(Sequence::create(steps));
}

CallAction* endOfFight(const TileCanvas& on, const std::string& skeleton, bool dies)
{
    BoxedInt* index = BoxedInt::create(on.tile.cityIndex);
    if (!dies)
        return ObjectCallback::create(&on.view, &WorldMapView::refreshMonster, index);
    // The entries are told apart only by their position, so their order must be kept.
    ValueArray* death = ValueArray::create();
    death->add(index);
    death->add(skeleton);
    death->add(BoxedInt::create(0)); // the direction
    return ObjectCallback::create(&on.view, &WorldMapView::monsterDeathCB, death);
}
} // namespace

void addMonsterItem(const TileCanvas& on, BatchTagType kind)
{
    const Look look = lookOf(on.tile.fieldMonsterInfo.monsterId);
    const bool rests = kind == BatchTagType::MonsterIdle;
    const bool dies = kind == BatchTagType::MonsterDeath;
    // At rest the tile index decides, so a monster keeps its side each time it is drawn while
    // neighbours vary: 101 looks right, 100 left. In a fight it turns towards the attacker.
    const bool looksRight = rests ? on.index % 2 == 1 : isAttackedFromRight(on);
    const bool isFireBoss = look.model == fireBoss;

    QJFieldMonsterNode* monster = QJFieldMonsterNode::create();
    if (rests)
        monster->setSpineState(look.skeleton, SpineState::idle, 0, true, nullptr, 1);
    else
        monster->setSpineState(look.skeleton, SpineState::attack, 0, true,
                               endOfFight(on, look.skeleton, dies), blowsOfFight);
    // The skeletons are drawn looking left, so looking right means mirroring them.
    monster->setScaleX(looksRight ? -1 : 1);
    monster->setTag(on.tagOf(kind));
    // The fire boss is shifted by half of the 800 by 400 size set below; change both together.
    const Point offset = isFireBoss ? Point(looksRight ? 400.f : -400.f, -200) : Point(0, -20);
    if (isFireBoss)
        monster->setContentSize({800, 400}); // round the tile, where his skeleton has its figure
    on.add(isFireBoss ? on.view.m_bossSkeletonLayer : on.view.m_monsterSkeletonLayer, monster, offset,
           on.tile.cityIndex);

    // Comes after the node has been added, because strike works from its position.
    if (!rests)
        strike(on, monster, blowOf(look.model, looksRight, dies));
    // Shown at rest and in a fight, but not in the one it dies in.
    if (!dies && look.model == "meidusha")
        on.addParticles("Medusa_", 1, 2, BatchTagType::MonsterEffectParticle,
                        offset + Point(looksRight ? -30.f : 30.f, 10));
}
