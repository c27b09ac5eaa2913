/*
 * Plays three chains of events that the tutorial sets off, in which the end of one action calls
 * the next stage. Troops walk from the camp to the muster, appear again at the gate and walk to
 * their posts; vehicles roll a short way; and full-screen pictures slide over one another. Troops
 * and vehicles are at first plain sprites kept in m_phaseSprites, and are then replaced by paused
 * units from the script. The pictures hang on m_overlay, which onKaAppear has to make before the
 * later stages can add to it.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/node/Scene.h"
#include "scene/battle/BattlefieldSceneNew.h"
#include "scene/battle/GuideUnit.h"

// What the tutorial lets happen in the scripted battle. It all goes on while the script waits.

namespace
{
constexpr float walkSpeed = 230; // points a second
constexpr Point camp(896, 917);
constexpr Point gate(2417, 1183);
// The first place must stay the farthest from the camp, as its walker calls the next stage and has
// to be the last to arrive. He needs 1163 / 230 = 5.1 seconds, the one for the last place 4.4.
constexpr Point muster[] = {{1995, 1297}, {1980, 1282}, {1965, 1267}, {1950, 1252}, {1935, 1237},
                            {1920, 1222}, {1905, 1207}, {1890, 1192}, {1875, 1177}};
// Here too the first is the farthest, 778 points from the gate or 3.4 seconds. The first five lie
// to the right of the gate and the other four to the left, which troopMovePhaseTwo relies on to
// mirror the sprites.
constexpr Point posts[] = {{3138, 1475}, {3048, 1409}, {2946, 1371}, {2860, 1287}, {2766, 1257},
                           {2161, 980},  {2024, 921},  {1930, 862},  {1836, 813}};
constexpr Point vehicles[] = {{3136, 1078}, {2928, 1065}, {3015, 869}, {2804, 883}, {2621, 878}, {2450, 758}};

// Who takes the sprites' places, in the script
constexpr int firstTroop = 10017;
// Nine ids for the nine posts; the six below match the six vehicles.
constexpr int lastTroop = 10025;
constexpr int firstVehicle = 10027;
constexpr int lastVehicle = 10032;

/** There and back again. */
ActionInterval* sway(const Point& way, float duration)
{
    // The duration is that of one half, so a sway of 0.1 lasts 0.2 seconds. It ends where it began
    // and can be repeated without drifting.
    return Sequence::create(MoveBy::create(duration, way), MoveBy::create(duration, -way));
}

Sprite* animated(const char* frames, int count)
{
    Sprite* sprite = Sprite::create();
    CCCommonUtils::makeEffectSpr(sprite, frames, count, 0.1f);
    return sprite;
}

Sprite* gunfire()
{
    Sprite* fire = animated("guide_tank_%d.png", 4);
    fire->setScale(3);
    return fire;
}

Size window()
{
    return Director::shared()->getWinSize();
}
} // namespace

// Troops

Sprite* BattlefieldSceneNew::addTroop(const char* frames, const Point& start, bool isMirrored)
{
    Sprite* troop = animated(frames, 7);
    troop->setFlipX(isMirrored);
    troop->setPosition(start);
    // Kept so that dropPhaseSprites can take the sprite out of its batch later.
    m_phaseSprites.emplace_back(troop);
    m_soldierBatch->addChild(troop);
    return troop;
}

void BattlefieldSceneNew::onCollectTroops(RefObject* /*unused*/)
{
    m_phaseSprites.clear();
    for (const Point& target : muster)
    {
        std::vector<FiniteTimeAction*> steps = {MoveTo::create(camp.distance(target) / walkSpeed, target),
                                                FadeOut::create(0.1f)};
        // Tells the first place by its address, so the loop has to go by reference; a copy would
        // never match and the next stage would not come.
        if (&target == muster)
            steps.push_back(VoidCallback::create(this, &BattlefieldSceneNew::troopMovePhaseTwo));
        addTroop("a030_1_NW_move_%d.png", camp, true)->runAction(Sequence::create(steps));
    }
}

void BattlefieldSceneNew::troopMovePhaseTwo()
{
    for (const Point& target : posts)
    {
        Sprite* troop = addTroop("a030_1_SW_move_%d.png", gate, &target < posts + 5);
        // Hidden before the first step, so that the troop fades in at the gate instead of flashing
        // up.
        troop->setOpacity(0);
        std::vector<FiniteTimeAction*> steps = {FadeIn::create(0.1f),
                                                MoveTo::create(gate.distance(target) / walkSpeed, target)};
        if (&target == posts)
            steps.push_back(VoidCallback::create(this, &BattlefieldSceneNew::afterToopsMoved));
        troop->runAction(Sequence::create(steps));
    }
}

void BattlefieldSceneNew::afterToopsMoved()
{
    // The list holds both groups: those who faded out at the muster, still in the batch though
    // unseen, and those now standing at their posts.
    dropPhaseSprites();
    addWaitingUnits(firstTroop, lastTroop);
}

void BattlefieldSceneNew::dropPhaseSprites()
{
    // clear alone would only let go of the references, and the batch would go on drawing the
    // sprites.
    for (Sprite* sprite : m_phaseSprites)
        sprite->removeFromParent();
    m_phaseSprites.clear();
}

void BattlefieldSceneNew::addWaitingUnits(int firstId, int lastId)
{
    // Both ends are included, and each id between them has to be in the script.
    for (int id = firstId; id <= lastId; ++id)
    {
        const ValueDict* item = m_script->person(id);
        const std::string png = item->getText("png");
        // The item's "png" picks the batch: "2" the effects, "3" the zombies, and any other value,
        // or none, the soldiers.
        Node* batch = png == "2" ? m_effectBatch : png == "3" ? m_zombieBatch : m_soldierBatch;
        GuideUnit* unit = BattleScript::makeActor(item, batch, static_cast<float>(item->getInt("delay")));
        if (!unit)
            continue;
        addChild(unit);
        // Paused at once, so that the units stand in their places while the tutorial goes on.
        unit->pauseCurAction();
        m_units.emplace_back(unit);
    }
}

// Vehicles

void BattlefieldSceneNew::onTankAppear(RefObject* /*unused*/)
{
    for (const Point& target : vehicles)
    {
        Sprite* vehicle = CCLoadSprite::createSprite("HummerCar_SW_move_0.png");
        vehicle->setFlipX(true);
        vehicle->setPosition(target + Point(-100, 50));
        // The vehicles start at the same offset from their targets and take the same 2 seconds, so
        // one callback is enough for them all.
        std::vector<FiniteTimeAction*> steps = {MoveTo::create(2, target)};
        if (&target == vehicles)
            steps.push_back(VoidCallback::create(this, &BattlefieldSceneNew::afterTankMoved));
        vehicle->runAction(Sequence::create(steps));
        m_phaseSprites.emplace_back(vehicle);
        m_soldierBatch->addChild(vehicle);
    }
}

void BattlefieldSceneNew::afterTankMoved()
{
    afterToopsMoved();
    addWaitingUnits(firstVehicle, lastVehicle);
    dropPhaseSprites();
    // Told last, when the units already stand where the sprites were.
    tellGuide("tank_appear");
}

// The pictures fill the screen until the battle goes on.

Sprite* BattlefieldSceneNew::addPicture(Sprite* picture, const Point& anchor, const Point& place, int tag)
{
    picture->setAnchorPoint(anchor);
    picture->setPosition(place);
    // The pictures share z order 0, so a later one covers those before it. The stages depend on
    // this.
    m_overlay->addChild(picture, 0, tag);
    return picture;
}

void BattlefieldSceneNew::onKaAppear(RefObject* /*unused*/)
{
    // Takes away an overlay from an earlier call before m_overlay is set anew.
    dropOverlay();
    const auto [w, h] = window();
    m_overlay = Node::create();
    // The overlay belongs to the running scene and not to this layer, so it doesn't move with the
    // city, and it doesn't go with the layer either: it has to be removed by dropOverlay.
    Director::shared()->getRunningScene()->addChild(m_overlay, 100000);
    m_overlay->addChild(LayerColor::create({0, 0, 0, 175}, w, h));
    // Anchored at its upper left corner, the picture starts just outside the right edge and slides
    // in to cover the screen.
    addPicture(CCLoadSprite::createSprite("background_1.png"), {0, 1}, {w, h}, 1)
        ->runAction(Sequence::create(MoveTo::create(0.1f, {0, h}),
                                     VoidCallback::create(this, &BattlefieldSceneNew::onBg1Moved)));
}

void BattlefieldSceneNew::onBg1Moved()
{
    Sprite* soldier =
        addPicture(CCLoadSprite::createSprite("batman.png"), {0, 1}, {0, window().height - 46}, 2);
    // Three sways of 0.2 seconds, as long as the three flashes of the bullet below, so the shots
    // end when the next stage begins.
    soldier->runAction(Sequence::create(Repeat::create(sway({-10, 0}, 0.1f), 3),
                                        VoidCallback::create(this, &BattlefieldSceneNew::onBuFireOver)));
    // The anchor is the upper left corner, so this point is at the soldier's right edge, 40 points
    // below his top.
    const Point muzzle = soldier->getPosition() + Point(soldier->getContentSize().width, -40);
    Sprite* bullet = addPicture(CCLoadSprite::createSprite("batman_bullet.png"), {0, 1}, muzzle, 3);
    bullet->setRotation(-60);
    bullet->setOpacity(0);
    bullet->runAction(Repeat::create(Sequence::create(FadeIn::create(0.1f), FadeOut::create(0.1f)), 3));
}

void BattlefieldSceneNew::onBuFireOver()
{
    const auto [w, h] = window();
    addPicture(CCLoadSprite::createSprite("background_2.png"), {0, 0.5f}, {w, h / 2 + 60}, 4)
        ->runAction(Sequence::create(MoveTo::create(0.1f, {0, h / 2 + 45}),
                                     VoidCallback::create(this, &BattlefieldSceneNew::onBg2Moved)));
}

void BattlefieldSceneNew::onBg2Moved()
{
    const auto [w, h] = window();
    Sprite* chariot =
        addPicture(CCLoadSprite::createSprite("img_zhanche.png"), {0.5f, 0.5f}, {w / 2, h / 2}, 5);
    chariot->runAction(Sequence::create(sway({-20, 0}, 0.2f),
                                        VoidCallback::create(this, &BattlefieldSceneNew::onTankFireOver)));
    // The chariot's position is its middle, so half its height is added to get to the top: a
    // height of 300 puts the fire 260 points above the middle.
    addPicture(gunfire(), {0, 0.5f},
               chariot->getPosition() + Point(0, chariot->getContentSize().height / 2 + 110), 6);
}

void BattlefieldSceneNew::onTankFireOver()
{
    // This one comes from the left, unlike the two before it.
    addPicture(CCLoadSprite::createSprite("background_3.png"), {0, 0}, {-window().width, 0}, 7)
        ->runAction(Sequence::create(MoveTo::create(0.1f, {0, 0}),
                                     VoidCallback::create(this, &BattlefieldSceneNew::onBg3Moved)));
}

void BattlefieldSceneNew::onBg3Moved()
{
    constexpr Point base(0, 50);
    // Craft, crew and fires hang on one node, so that a single sway moves them together.
    Node* craft = Node::create();
    m_overlay->addChild(craft);
    const auto add = [craft, base](Sprite* picture, const Point& anchor, const Point& place, int tag)
    {
        picture->setAnchorPoint(anchor);
        picture->setPosition(base + place);
        craft->addChild(picture, 0, tag);
    };
    for (const auto& [place, tag] : {std::pair(Point(450, 200), 8), std::pair(Point(225, 224), 10)})
    {
        Sprite* fire = gunfire();
        fire->setRotation(60);
        add(fire, {0, 0.5f}, place, tag);
        // Added between the two fires, so the first lies behind the craft and the second in front
        // of it.
        if (tag == 8)
            add(CCLoadSprite::createSprite("zhishengji.png"), {0, 0}, {}, 9);
    }
    Sprite* crew = animated("img_jiyi%d.png", 2);
    crew->setScale(2);
    add(crew, {0.5f, 0.5f}, {0, 170}, 11);
    // Ten sways of 0.4 seconds. No callback follows: the chain ends here, and the pictures stay
    // until dropOverlay.
    craft->runAction(Repeat::create(sway({-20, 0}, 0.2f), 10));
}
