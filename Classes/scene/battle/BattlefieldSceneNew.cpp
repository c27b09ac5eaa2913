/*
 * Runs a scripted battle over the city on a clock of tenths of a second. Each tick checks the
 * zombies, advances the units and then fetches from the script the people and operations due:
 * people become units whose sprites lie in one of several batches, operations are dispatched by
 * type to camera moves, effects, crowds or a tutorial step. A step that pauses freezes the clock
 * and the units until battleBuildGuideEnd wakes them. endBattle stops the work of the clock but
 * leaves the layer standing; removeSelf takes it away when the notice of the end arrives.
 */
#include "scene/battle/BattlefieldSceneNew.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "controller/GuideController.h"
#include "controller/ParticleController.h"
#include "controller/SoundController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "model/GlobalData.h"
#include "scene/battle/BattleStage.h"
#include "scene/battle/GuideUnit.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"

#include <cstdlib>
#include <ctime>

// The script and its clock.

namespace
{
constexpr int sheet = 101;
constexpr float tickInterval = 0.1f;
// At ten ticks a second this is about four seconds of running battle; ticks do not count on while
// the tutorial has the layer paused.
constexpr float firstShots = 40; // the tick from which on guns are heard
constexpr const char* gunfire = "jiqiang_fire1";
constexpr const char* otherTroops = "a030_1";

void showDisplay(bool visible)
{
    if (UIComponent* display = UIComponent::getInstance())
        display->setVisible(visible);
}

void play(const std::string& sound, bool loop = false)
{
    SoundController::sharedSound()->playEffects(sound, loop);
}
} // namespace

BattlefieldSceneNew* BattlefieldSceneNew::create()
{
    return createWith<BattlefieldSceneNew>(&BattlefieldSceneNew::init);
}

BattlefieldSceneNew::BattlefieldSceneNew()
{
    // Seeds lrand48, which picks the shot sounds and the zombies that fall after the plane, so
    // that battles differ.
    srand48(static_cast<long>(Clock::now()));
}

BattlefieldSceneNew::~BattlefieldSceneNew() = default;

bool BattlefieldSceneNew::init()
{
    Layer::init();
    setTouchEnabled(true);
    CCLoadSprite::doResourceByGeneralIndex(sheet, true);
    // The sheets must be loaded before the batches below, which look up their texture by a frame's
    // name. The callback gives the general sheet back when the battle is cleaned up.
    useBattleSheets(this, "World/World_6.plist",
                    [] { CCLoadSprite::doResourceByGeneralIndex(sheet, false); });

    // A batch draws from one texture, so each is made from a frame of the sheet its sprites will
    // use. Soldiers have two, at depth 1 below the zombies and at 100 above them; effects lie just
    // over the planes.
    m_soldierBatch = addBattleBatch(this, "a010_0_N_attack_0.png", 1);
    m_zombieBatch = addBattleBatch(this, "banman_N_attack_0.png", 2);
    m_upperBatch = addBattleBatch(this, "a010_0_N_attack_0.png", 100);
    m_effectBatch = addBattleBatch(this, "miss_att0.png", 10000);
    m_planeBatch = addBattleBatch(this, "Dragon_1.png", 9999);
    m_particleNode = Node::create();
    addChild(m_particleNode, 1);

    m_script = std::make_unique<BattleScript>("local/guide_battle.xml", true);
    GlobalData::shared()->guideBattlePlaying = true;

    tickOnStage(this, &BattlefieldSceneNew::onEnterFrame, tickInterval);
    observeOnStage(this, isOver, &BattlefieldSceneNew::removeSelf);
    observeOnStage(this, "guide_collect_troops", &BattlefieldSceneNew::onCollectTroops);
    observeOnStage(this, "tank_appear", &BattlefieldSceneNew::onTankAppear);
    observeOnStage(this, "ka_appear", &BattlefieldSceneNew::onKaAppear);
    return true;
}

void BattlefieldSceneNew::onEnter()
{
    Layer::onEnter();
    SoundController::sharedSound()->playBGMusic("m_field");
    play("alert");
    showDisplay(false);
}

void BattlefieldSceneNew::onExit()
{
    unscheduleAllSelectors();
    SoundController::sharedSound()->stopAllEffects(); // a log-out ends no battle, and its guns would go on
    dropOverlay(); // it lies on top of everything, and nobody else knows it
    Layer::onExit();
}

// The clock

void BattlefieldSceneNew::onEnterFrame(float seconds)
{
    // The clock keeps ticking after endBattle until the layer is removed; from then on a tick does
    // nothing.
    if (m_stopped)
        return;
    // Done before the units advance, so a zombie is judged by the place it reached on the tick
    // before.
    checkZombieDead();
    // Repeated on each tick, so if something else shows the display in mid-battle it is hidden
    // again within a tenth of a second.
    showDisplay(false);
    ++m_tick;
    const auto log = [&](const char* moment)
    {
        LOG_INFO("BattlefieldSceneNew::onEnterFrame:%s %f,%f,%d", moment, static_cast<double>(seconds),
                 static_cast<double>(m_tick), worldTime());
    };
    log("Begin");
    // The units advance before new people are made below, so a newcomer gets its first step on the
    // next tick.
    for (const Units* units : {&m_units, &m_zombies, &m_otherUnits})
    {
        for (GuideUnit* unit : *units)
            unit->onEnterFrame(seconds);
    }
    massiveZombieDead();
    for (const ValueDict* item : m_script->peopleAt(m_tick))
        playPerson(item);
    for (const ValueDict* item : m_script->operationsAt(m_tick))
        playOperation(item);
    // The tick rises by one at a time, so equality is met once and the looping gunfire and the
    // repeated shots are started a single time.
    if (m_tick == firstShots)
    {
        play(gunfire, true);
        // Called by hand because the schedule gives its first call only after 0.4 seconds.
        playShootSound();
        schedule(&BattlefieldSceneNew::playShootSound, 0.4f);
    }
    log("End");
}

void BattlefieldSceneNew::playPerson(const ValueDict* item)
{
    const std::string png = item->getText("png");
    // The script's number has to fit the sheet of the actor's frames, since a sprite can lie only
    // in a batch of its own texture. Any other value, also an empty one, means the ordinary
    // soldiers.
    Node* batch = png == "2"   ? m_effectBatch
                  : png == "3" ? m_zombieBatch
                  : png == "4" ? m_upperBatch
                               : m_soldierBatch;
    GuideUnit* unit = BattleScript::makeActor(item, batch, static_cast<float>(item->getInt("delay")));
    // An item that yields no actor is passed over, and the rest of the tick goes on.
    if (!unit)
        return;
    addChild(unit);
    (item->getText("resource") == otherTroops ? m_otherUnits : m_units).emplace_back(unit);
}

void BattlefieldSceneNew::playOperation(const ValueDict* item)
{
    const auto text = [item](const char* name) { return item->getText(name); };
    const auto number = [item](const char* name) { return static_cast<float>(item->getDouble(name)); };
    const auto count = [item](const char* name) { return item->getInt(name); };
    // Needs exactly two fields and gives a default point otherwise, while looselyPoint leaves the
    // reading to the common helper. Which of the two an operation uses decides how a malformed
    // text is taken.
    const auto point = [item](const char* name) { return splitSrtingToPoint(item->getText(name), ","); };
    const auto looselyPoint = [item](const char* name)
    { return CCCommonUtils::getPointByString(item->getText(name), ","); };

    switch (count("type"))
    {
    case 0:
    case 1:
        moveCamera(item, count("type") == 1);
        break;
    case 2:
        if (ImperialScene* city = shownCity())
            city->onFristBattleFinish();
        break;
    case 3:
        endBattle();
        break;
    case 4:
    {
        const Point size = looselyPoint("rect");
        showSangShi(count("num"), {looselyPoint("origin"), {size.x, size.y}}, count("moveType"),
                    looselyPoint("aimpoint"), text("speedRect"), count("bossDecrease"), number("distance"));
        break;
    }
    case 5:
        if (ImperialScene* city = shownCity())
            city->showBlinkRed(number("duration"));
        break;
    case 6:
        // The position holds several places: "10,20|30,40" is handed on as the two texts "10,20"
        // and "30,40".
        showSangShiDui(CCCommonUtils::splitString(text("position"), "|"), text("res"), number("rotation"));
        break;
    case 7:
        playGuide(item);
        break;
    case 8:
        showAirPlane(point("position"), point("aimpoint"), number("duration"));
        break;
    case 9:
        showDeadSanshi(number("start"), number("end"), number("num"), number("deadDelay"));
        break;
    case 10:
        showMissile(point("position"), point("movePoint"), number("moveTime"), text("res"));
        break;
    case 11:
        showChenTuAnimation(text("res"), point("position"), point("movePoint"), number("moveTime"),
                            number("appearDelayTime"));
        break;
    case 12:
        showUnitsScatterFromOnePoint(text("resource"), count("num"), point("origin"), point("target"),
                                     count("r"), text("speedRect"), text("action"));
        break;
    case 13:
        showLineupUnitsMove(text("resource"), count("num"), point("leftBottomPoint"), point("rightUpPoint"),
                            point("dir"), text("speedRect"), text("action"));
        break;
    case 14:
        showBulletsFromLine(count("num"), point("leftBottomPoint"), point("rightUpPoint"), text("delayRect"),
                            count("repeat"), number("scale"));
        break;
    case 15:
        showFireman(count("num"), text("speedRect"), looselyPoint("origin"), looselyPoint("topoint"),
                    looselyPoint("rect"));
        break;
    case 16:
        showAnimation(text("position"), number("scale"), text("resource"), count("framcount"));
        break;
    case 17:
        showNewBomb(point("position"));
        break;
    default:
        break;
    }
}

void BattlefieldSceneNew::moveCamera(const ValueDict* item, bool quickly)
{
    const std::vector<std::string> place = CCCommonUtils::splitString(item->getText("position"), ",");
    ImperialScene* city = shownCity();
    // Without a city, or when the position is not exactly "x,y", the move is dropped and the
    // camera stays where it is.
    if (place.size() != 2 || !city)
        return;
    const auto x = static_cast<float>(realOf(place[0]));
    const auto y = static_cast<float>(realOf(place[1]));
    const auto duration = static_cast<float>(item->getDouble("duration"));
    const auto scale = static_cast<float>(item->getDouble("scale"));
    if (quickly)
        city->moveToPosQ(x, y, 2, duration, scale, true, true);
    else
        city->onMoveToPos(x, y, 2, duration, scale, true);
}

void BattlefieldSceneNew::endBattle()
{
    m_canClick = true;
    m_stopped = true;
    // The shot sounds have a schedule of their own that does not look at m_stopped, so they are
    // ended separately.
    unschedule(&BattlefieldSceneNew::playShootSound);
    if (ImperialScene* city = shownCity())
    {
        city->onMoveToPos(3773, 1036, 0, 0.25f, 1.3f, false);
        // The camera takes 0.25 seconds, so the city's closing step runs about 0.55 seconds after
        // it has arrived. It is scheduled on the city and thus does not depend on this layer still
        // being there.
        city->scheduleOnce(&ImperialScene::onFristBattleOver, 0.8f);
    }
}

void BattlefieldSceneNew::removeSelf(RefObject* /*unused*/)
{
    for (GuideUnit* unit : m_units)
        unit->removeFromBatchNode(0);
    dropPhaseSprites();
    // The layer may be destroyed by this call, so what follows uses shared objects only and no
    // member.
    removeFromParent();
    SoundController::sharedSound()->playBGMusic("m_city");
    showDisplay(true);
}

// The tutorial's turn

void BattlefieldSceneNew::playGuide(const ValueDict* item)
{
    GlobalData::shared()->guideBattlePlaying = false;
    const bool waits = item->getInt("isPause") == 1;
    if (waits)
    {
        // This halts the ticks and the shot sounds of the layer. The actions of the units run
        // apart from its schedule and have to be paused one by one.
        Scheduler::shared()->pauseTarget(this);
        for (const Units* units : {&m_units, &m_zombies})
        {
            for (GuideUnit* unit : *units)
                unit->pauseCurAction();
        }
    }
    if (ImperialScene* city = shownCity())
        city->onFirstBattleGuide(item->getText("guideId"));
    // Also ends the looping gunfire, which is why battleBuildGuideEnd starts it anew.
    SoundController::sharedSound()->stopAllEffects();
    // No end is told of a step that does not exist.
    if (waits && !GuideController::share()->isInTutorial())
        battleBuildGuideEnd();
}

// The counterpart of a pausing playGuide: it restores the sound, the playing flag, the units'
// actions and the clock, which goes on from the tick where it stood.
void BattlefieldSceneNew::battleBuildGuideEnd()
{
    play(gunfire, true);
    GlobalData::shared()->guideBattlePlaying = true;
    for (const Units* units : {&m_units, &m_zombies})
    {
        for (GuideUnit* unit : *units)
            unit->resumeActions();
    }
    dropOverlay();
    Scheduler::shared()->resumeTarget(this);
    showDisplay(false);
    m_canClick = false;
}

void BattlefieldSceneNew::dropOverlay()
{
    if (m_overlay)
        m_overlay->removeFromParent();
    // Cleared so that a second call does nothing; both the end of a tutorial step and onExit come
    // here.
    m_overlay = nullptr;
}

// What all use

void BattlefieldSceneNew::playShootSound(float /*unused*/)
{
    // The remainder runs from 0 to 3, so the sounds are "hit1" to "hit4": a draw of 7 leaves 3 and
    // plays "hit4".
    play("hit" + std::to_string(lrand48() % 4 + 1));
}

void BattlefieldSceneNew::screenShake()
{
    if (ImperialScene* city = shownCity())
        city->shake();
}

/** It moves on and is gone when it has a way. */
void BattlefieldSceneNew::addParticleToBatch(const std::string& name, const Point& place, float scale,
                                             const Point& way, float duration)
{
    ParticleSystem* particle = ParticleController::createParticle(name, place);
    // When no particle system can be made the effect is left out and the battle goes on.
    if (!particle)
        return;
    particle->setPositionType(ParticleSystem::positionRelative);
    particle->setScale(scale);
    m_particles.add(particle, m_particleNode);
    if (duration > 0)
        particle->runAction(Sequence::create(MoveBy::create(duration, way), RemoveSelf::create()));
}

Point BattlefieldSceneNew::splitSrtingToPoint(const std::string& text, const char* separator)
{
    const std::vector<std::string> fields = CCCommonUtils::splitString(text, separator);
    // "120,45" gives the point 120, 45; "120" or "1,2,3" gives a default point.
    return fields.size() == 2
               ? Point(static_cast<float>(realOf(fields[0])), static_cast<float>(realOf(fields[1])))
               : Point();
}

// Zombies

bool BattlefieldSceneNew::isZombieDeadZone(const Point& place)
{
    // The zone lies on and above a slanting line that climbs from 601 at x 1914 to 1506 at x 3523.
    // At x 2914 the line is at about 1163, so a y of 1200 is inside and 1100 is not.
    const double wall = (place.x - 1914) / 1.777900552486188 + 601;
    return place.x >= 1914 && place.x <= 3523 && place.y >= static_cast<float>(wall);
}

bool BattlefieldSceneNew::isZombieInRandomDeadZone(const Point& place)
{
    // This line climbs from 601 at x 2207 to 1484 at x 3721 and lies below the other wherever both
    // apply. At x 2914 it is at about 1013, so a y of 1100 is in this zone but not in the first.
    const double ditch = (place.x - 2207) / 1.7146092865232163 + 601;
    return place.x >= 2207 && place.x <= 3721 && place.y >= static_cast<float>(ditch);
}

void BattlefieldSceneNew::checkZombieDead()
{
    for (GuideUnit* zombie : m_zombies)
    {
        if (zombie->isDead())
            continue;
        const Point place = zombie->getSprPosition();
        // The zones overlap, so the sure death is tested first; otherwise a zombie above both
        // lines would get only the random one. A zombie that stays alive in the lower zone is
        // tried again on the next tick.
        if (isZombieDeadZone(place))
            zombie->zombieDead();
        else if (isZombieInRandomDeadZone(place))
            zombie->zombieRandomDead();
    }
}

/** One at most. */
void BattlefieldSceneNew::massiveZombieDead()
{
    if (!m_planeShown)
        return;
    for (GuideUnit* zombie : m_zombies)
    {
        // Of the remainders 0 to 9 four count, so each living zombie reached has a chance of 4 in
        // 10. Those early in the list fall sooner: the first living one with 40 percent a tick,
        // the second with 0.6 times 0.4, or 24 percent.
        if (!zombie->isDead() && lrand48() % 10 <= 3)
        {
            zombie->zombieDead();
            return;
        }
    }
}
