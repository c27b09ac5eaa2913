/*
 * Plays a scripted fight over the city, driven by a clock of ten ticks a second. On each tick
 * onEnterFrame moves the units that are there, adds the actors born at that moment and carries out
 * the events due, which move the city's view, send crowds of zombies or close the battle. Closing
 * has two steps, finish and then end, and either the script or a tap can take them. A notice that
 * the battlefield is over takes a third way out, removeSelf, which brings back the city's music
 * and the display itself.
 */
#include "scene/battle/BattleCargoSceneNew.h"

#include "Ext/CCCommonUtils.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Scheduler.h"
#include "engine/draw/SpriteBatch.h"
#include "scene/battle/BattleStage.h"
#include "scene/battle/BattlefieldSceneNew.h"
#include "scene/battle/GuideUnit.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"

#include <iterator>

namespace
{
constexpr const char* zombies[] = {"banman", "pangman", "gunman", "redman", "tongman"};
constexpr double wayTime = 7.5; // what each zombie would need to get there
constexpr float firstShots = 31;

void play(const char* sound, bool loop = false)
{
    SoundController::sharedSound()->playEffects(sound, loop);
}
} // namespace

BattleCargoSceneNew* BattleCargoSceneNew::create(bool lockCamera, bool endOnTap)
{
    // init runs before the two flags are set and so cannot use them; onEnter and the touches come
    // later and can.
    auto* battle = createWith<BattleCargoSceneNew>(&BattleCargoSceneNew::init);
    if (battle)
    {
        battle->m_lockCamera = lockCamera;
        battle->m_endOnTap = endOnTap;
    }
    return battle;
}

BattleCargoSceneNew::BattleCargoSceneNew() = default;
BattleCargoSceneNew::~BattleCargoSceneNew() = default;

bool BattleCargoSceneNew::init()
{
    Layer::init();
    // The batches below are made from picture names, so the sheets come first.
    useBattleSheets(this, "World/World_3.plist");
    m_soldierBatch = addBattleBatch(this, "a010_0_N_attack_0.png", 0);
    m_zombieBatch = addBattleBatch(this, "banman_N_attack_0.png", 0);
    m_effectBatch = addBattleBatch(this, "miss_att0.png", 10000);
    m_script = std::make_unique<BattleScript>("local/cargo_battle.xml", false);

    tickOnStage(this, &BattleCargoSceneNew::onEnterFrame, 0.1f);
    observeOnStage(this, PopupViewController::popupIn, &BattleCargoSceneNew::onPopViewIn);
    observeOnStage(this, PopupViewController::popupOut, &BattleCargoSceneNew::onPopViewOut);
    observeOnStage(this, BattlefieldSceneNew::isOver, &BattleCargoSceneNew::removeSelf);
    // Touches are seen here and still go on to what lies below.
    touchesOnStage(this, -300, Swallow::no);
    return true;
}

void BattleCargoSceneNew::onEnter()
{
    Layer::onEnter();
    SoundController::sharedSound()->playBGMusic("m_cargo_batlle_bg");
    if (UIComponent* display = UIComponent::getInstance())
        display->setVisible(false);
    if (ImperialScene* city = shownCity(); city && m_lockCamera)
        city->setUnMoveScence(true);
}

void BattleCargoSceneNew::onExit()
{
    unscheduleAllSelectors();
    SoundController::sharedSound()->stopAllEffects(); // a log-out ends no battle, and its guns would go on
    Layer::onExit();
}

// The clock

void BattleCargoSceneNew::onEnterFrame(float seconds)
{
    // The tick grows in whole steps, so comparing this float with == is exact; tick 31 comes 3.1
    // seconds in.
    if (++m_tick == 1)
        play("guide_begin");
    // Units already here move first. One that is added below gets its first call on the next tick,
    // and the list does not grow while this loop walks it.
    for (GuideUnit* unit : m_units)
        unit->onEnterFrame(seconds);
    for (const ValueDict* item : m_script->peopleAt(m_tick))
    {
        Node* batch = item->getText("png") == "1" ? m_soldierBatch : m_effectBatch;
        addUnit(BattleScript::makeActor(item, batch, static_cast<float>(item->getDouble("delay"))));
    }
    for (const ValueDict* item : m_script->operationsAt(m_tick))
        playOperation(item);
    if (m_tick == firstShots)
    {
        play("jiqiang_fire1", true);
        play("jiqiang_fire2", true);
    }
}

void BattleCargoSceneNew::playOperation(const ValueDict* item)
{
    const auto point = [item](const char* name)
    { return CCCommonUtils::getPointByString(item->getText(name), ","); };
    // 2 and 3 are the two steps of closing, 4 sends zombies, 0 and 1 move the city's view. Other
    // types do nothing.
    const int type = item->getInt("type");
    ImperialScene* city = shownCity();
    if (type == 2)
    {
        finish();
    }
    else if (type == 3)
    {
        end();
    }
    else if (type == 4)
    {
        // The size of the area, as width and height; its corner is "origin".
        const Point size = point("rect");
        showSangShi(item->getInt("num"), {point("origin"), {size.x, size.y}}, point("aimpoint"));
    }
    else if (type <= 1 && type >= 0 && city &&
             CCCommonUtils::splitString(item->getText("position"), ",").size() == 2)
    {
        // Reached only with a city to move and a position of two parts; otherwise the event is
        // dropped.
        const Point place = point("position");
        const auto duration = static_cast<float>(item->getDouble("duration"));
        const auto scale = static_cast<float>(item->getDouble("scale"));
        if (type == 0)
            city->onMoveToPos(place.x, place.y, 2, duration, scale, true);
        else
            city->moveToPosQ(place.x, place.y, 2, duration, scale, true, m_lockCamera);
    }
}

void BattleCargoSceneNew::addUnit(GuideUnit* unit)
{
    // An actor that could not be made is skipped, so m_units holds no null and the loops over it
    // need no check.
    if (!unit)
        return;
    addChild(unit);
    m_units.emplace_back(unit);
}

void BattleCargoSceneNew::showSangShi(int count, const Rect& area, const Point& aim)
{
    for (int i = 0; i < count; ++i)
    {
        // A share of 0.55 gives 2.75, cut to 2, the "gunman". The share stays below 1, so the
        // index stays below 5.
        const auto kind =
            static_cast<int>(BattleScript::randomShare() * static_cast<float>(std::size(zombies)));
        // The product of two shares is below 0.5 in about 85 of 100 draws, so the crowd is densest
        // near the area's lower edge.
        const float up = BattleScript::randomShare() * BattleScript::randomShare();
        // Cut to whole numbers because way writes whole points: the length is then measured from
        // the very place where the zombie starts.
        const Point start(std::trunc(area.origin.x + BattleScript::randomShare() * area.size.width),
                          std::trunc(area.origin.y + up * area.size.height));
        const double length = start.distance(aim);
        // A way of 500 gives 66.7, cut to 66. At least 1, since the next line divides by it.
        const int speed = std::max(1, static_cast<int>(length / wayTime));
        // When he is to fall: at 0.4 of a way of 500, 500 * 0.4 / 66 is about 3 seconds. He
        // vanishes half a second later.
        const double time = length * BattleScript::randomShareOfWay() / speed;
        addUnit(GuideUnit::create(GuideUnit::zombie, m_zombieBatch, zombies[kind],
                                  BattleScript::way(start, aim), speed, 100,
                                  "0.1,4,9" + BattleScript::deed(time, GuideUnit::die, 9) +
                                      BattleScript::deed(time + 0.5, GuideUnit::vanish, 1),
                                  1, 1, 1, 1, GuideUnit::cargoZombie));
    }
}

// The end

void BattleCargoSceneNew::finish()
{
    // Remembered so that a tap after this does not tell the city a second time.
    m_finished = true;
    if (ImperialScene* city = shownCity())
        city->onCargoBattleFinish();
}

void BattleCargoSceneNew::end()
{
    if (ImperialScene* city = shownCity())
        city->onCargoBattleOver();
    // Comes last, as the removal may destroy this object.
    removeFromParent();
}

bool BattleCargoSceneNew::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    if (!m_endOnTap)
        return true;
    // Cleared first, so that a second touch cannot end the battle again.
    m_endOnTap = false;
    // A tap before the script has finished still gives the city both calls, in the same order.
    if (!m_finished)
        finish();
    end();
    return true;
}

void BattleCargoSceneNew::onPopViewIn(RefObject* /*unused*/)
{
    // The units get their time from onEnterFrame, so their clocks stop with this one.
    Scheduler::shared()->pauseTarget(this);
}

void BattleCargoSceneNew::onPopViewOut(RefObject* /*unused*/)
{
    Scheduler::shared()->resumeTarget(this);
}

void BattleCargoSceneNew::removeSelf(RefObject* /*unused*/)
{
    for (GuideUnit* unit : m_units)
        unit->removeFromBatchNode(0);
    // Nothing below uses a member, as the scene may be gone by then.
    removeFromParent();
    SoundController::sharedSound()->playBGMusic("m_city");
    if (UIComponent* display = UIComponent::getInstance())
        display->setVisible(true);
}
