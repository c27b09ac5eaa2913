/*
 * Shows prizes on a flattened ring that a finger can turn, and spins it to the prize that is
 * announced from outside. A drag turns the cells directly; a release that is long and fast enough
 * calls playAnimation, which posts spinBegins and turns the wheel at an even pace. When prizeKnown
 * arrives, getCmdData puts the cells back at their homes, works out the remaining way and lets
 * onTick slow down to it. The spin then ends with spinEnds, which carries noPrize on failure. The
 * sign of m_lastStep gives the direction throughout, and m_speed from the release decides rounds
 * and duration.
 */
#include "view/popup/Lottery/LotteryRotateView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/NumberedName.h"
#include "Ext/ScalarIn.h"
#include "controller/SoundController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/ItemId.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <cfloat>
#include <cmath>
#include <ctime>

namespace
{
constexpr float inRadians = 0.017453292f;
constexpr float inDegrees = 57.29578f;
// Twelve places 30 degrees apart, with the lower half written as negative angles. The target in
// getCmdData relies on tag times 30 being the home, give or take a full turn.
constexpr int homes[] = {0, 30, 60, 90, 120, 150, 180, -150, -120, -90, -60, -30}; // degrees, by tag
constexpr float tickInterval = 1 / 24.f;
constexpr size_t mostTouches = 3;

int processMilliseconds()
{
    // Gives milliseconds where clock() counts a million per second, as POSIX has it. It measures
    // processor time, so the values serve only for differences.
    return static_cast<int>(std::clock() / 1000);
}

/** From one place to another as the middle sees it, in radians, counter-clockwise. */
float turnBetween(const Point& from, const Point& to)
{
    // Cross and dot product give the signed angle directly, between -180 and 180 degrees, so a
    // step across the left side doesn't jump by a full turn. From (1, 0) to (0, 1) the cross is 1
    // and the dot 0, which makes 90 degrees.
    const float cross = from.x * to.y - from.y * to.x;
    const float dot = from.x * to.x + from.y * to.y;
    const float turn = std::atan2(cross, dot);
    return std::abs(turn) < FLT_EPSILON ? 0 : turn;
}

/** In degrees. */
float directionOf(const Point& way)
{
    return std::atan2(way.y, way.x) * inDegrees;
}

// Within 30 degrees of straight up or down; such drags neither turn nor spin the wheel.
bool isUpright(float direction)
{
    return std::abs(direction) >= 60 && std::abs(direction) <= 120;
}

// Empty values are left out of the event, so a listener has to expect the keys to be absent.
void tell(const char* key, const std::string& value = "", const std::string& value1 = "")
{
    ValueDict* event = ValueDict::create();
    event->set("key", key);
    if (!value.empty())
        event->set("value", value);
    if (!value1.empty())
        event->set("value1", value1);
    post(LotteryRotateView::wheelEvent, event);
}
} // namespace

// A prize

LotteryActCell* LotteryActCell::create(const std::string& itemId)
{
    return createWith<LotteryActCell>(
        static_cast<bool (LotteryActCell::*)(const std::string&)>(&LotteryActCell::init), itemId);
}

bool LotteryActCell::init(const std::string& itemId)
{
    loadLayout(this, "LotteryActCell");
    setAnchorPoint({0.5f, 0});
    m_itemId = itemId;
    setIconDisplayFrame();
    return true;
}

bool LotteryActCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_icon, m_bottomBg);
}

void LotteryActCell::setAngle(float radians)
{
    const double degrees = radians * inDegrees;
    // The ring is an ellipse, 240 wide and 90 high to each side, which makes it look tilted.
    setPosition(240 * std::cos(radians), 90 * std::sin(radians));
    // Size depends on the depth: 0.6 at the front, at -90 degrees, and 0.5 at the back, at 90.
    // Halving the angle gives one swing per turn, and the absolute value makes it repeat after 360
    // degrees.
    setScale(static_cast<float>(0.6 - 0.1 * std::abs(std::sin((degrees + 90) / 2 * inRadians))));
    m_angle = radians;
    setBottomBgFrame();
}

/** The base has pictures for a quarter turn, each for two degrees. */
void LotteryActCell::setBottomBgFrame()
{
    constexpr int quarter = 90;
    const int degrees = static_cast<int>(m_angle * inDegrees) % 360;
    // Folds any angle into one quarter: 120 gives 30 and picture 15, -30 gives 60 and picture 30.
    // A positive 90 stays 90, for picture 45, while 0 would give picture 0 and is raised to 1.
    const int folded = degrees > 0 ? (degrees - 1) % quarter + 1 : (degrees % quarter + quarter) % quarter;
    m_bottomBg->setDisplayFrame(
        CCLoadSprite::loadResource(numberedName("LuckDraw_%d.png", std::max(folded / 2, 1))));
}

void LotteryActCell::setIconDisplayFrame()
{
    m_icon->setDisplayFrame(CCLoadSprite::loadResource(getIcon()));
}

const char* LotteryActCell::pictureOf(int rewardType)
{
    switch (rewardType)
    {
    case 0:
        return "Lottery_wood.png";
    case 1:
    case 4:
        return "Lottery_Mithril.png";
    case 2:
        return "Lottery_stone.png";
    case 3:
        return "Lottery_food.png";
    case 5:
        return "Lottery_gold.png";
    case 12:
        return "Lottery_bargaining-chip1.png";
    case 13:
        return "Lottery_bargaining-chip2.png";
    default:
        // Null tells getIcon that the id is no plain resource, so it goes on to compare item ids
        // and falls back to the chest picture.
        return nullptr;
    }
}

std::string LotteryActCell::getIcon() const
{
    const int id = wholeOf(m_itemId);
    if (const char* picture = pictureOf(id))
        return picture;
    return id == ItemId::oneMinute      ? "Lottery_speedUp.png"
           : id == ItemId::smallStamina ? "Lottery_energy.png"
                                        : "Lottery_baoxiang.png";
}

// The wheel

LotteryRotateView* LotteryRotateView::create()
{
    return createWith<LotteryRotateView>(&LotteryRotateView::init);
}

bool LotteryRotateView::init()
{
    // The cells circle this node's origin, and placeOf converts touches into its space, so angles
    // of fingers and cells share one centre.
    m_panelChild = Node::create();
    m_panelChild->setAnchorPoint({0, 0});
    m_panelChild->setIgnoreAnchorPointForPosition(false);
    m_panelChild->setPosition(55, -10);
    addChild(m_panelChild);
    touchesOnStage(this, 3, Swallow::no);
    observeOnStage(this, prizeKnown, &LotteryRotateView::getCmdData, Missed::forget);
    return true;
}

void LotteryRotateView::onExit()
{
    SoundController::sharedSound()->stopAllEffects();
    // A wheel that comes back takes touches again.
    stop();
    m_touches.clear();
    m_touching = false;
    m_moved = false;
    Node::onExit();
}

void LotteryRotateView::setRotateData(const std::map<int, std::vector<std::string>>& rewards, bool /*unused*/)
{
    m_rotateData = rewards;
    if (m_spinning)
        stop();
    int tag = 0;
    for (const auto& [place, reward] : m_rotateData)
    {
        // The tag advances only when a cell is made, so empty rewards leave no gap in the ring and
        // rewards beyond the twelfth are dropped.
        if (reward.empty() || tag >= std::ssize(homes))
            continue;
        LotteryActCell* cell = LotteryActCell::create(reward[0]);
        cell->setAngle(static_cast<float>(homes[tag]) * inRadians);
        m_panelChild->addChild(cell, 0, tag++);
    }
    doCellSort();
}

void LotteryRotateView::setRotationAngle(float radians)
{
    // Adds to the angle each cell has, so angles grow past a full turn during a spin; getCmdData
    // brings them back.
    for (Node* child : m_panelChild->getChildren())
        if (auto* cell = dynamic_cast<LotteryActCell*>(child))
            cell->setAngle(cell->getAngle() + radians);
    doCellSort();
}

void LotteryRotateView::doCellSort()
{
    // Works on a copy of the list, so changing the z-orders below can't disturb the walk.
    const std::vector<Node*> cells = m_panelChild->getChildren();
    std::vector<bool> isNumbered(cells.size());
    int next = 0;
    const auto number = [&](auto& self, size_t index) -> void
    {
        if (isNumbered[index])
            return;
        Node* cell = cells[index];
        // Numbers the cells that stand higher first, so the lower, nearer ones are drawn over
        // them. Only a strictly greater height recurses; cells at equal height would otherwise
        // call each other without end.
        for (size_t other = cells.size(); other-- > 0;)
            if (cells[other]->getPositionY() > cell->getPositionY())
                self(self, other);
        isNumbered[index] = true;
        if (cell->getZOrder() != next)
        {
            cell->setZOrder(next);
            cell->setOrderOfArrival(next);
        }
        ++next;
    };
    for (size_t index = 0; index < cells.size(); ++index)
        number(number, index);
}

// Fingers

Point LotteryRotateView::placeOf(const Point& onScreen) const
{
    return m_panelChild->convertToNodeSpace(onScreen);
}

bool LotteryRotateView::isTracked(Touch* touch) const
{
    return std::ranges::any_of(m_touches, [touch](Touch* tracked) { return tracked == touch; });
}

void LotteryRotateView::forget(Touch* touch)
{
    std::erase(m_touches, touch);
    if (!m_touches.empty())
        return;
    m_touching = false;
    m_moved = false;
}

bool LotteryRotateView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Once a drag has turned the wheel, further fingers are refused until the tracked ones are
    // gone.
    if (!isVisible() || m_spinning || !getEnabled() || m_touches.size() >= mostTouches || m_moved)
        return false;
    if (!isTracked(touch))
        m_touches.emplace_back(touch);
    m_beginTime = processMilliseconds();
    if (m_touches.size() == 1)
    {
        m_moved = false;
        m_touching = true;
    }
    return true;
}

void LotteryRotateView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTracked(touch) || !isVisible() || !getEnabled() || m_spinning || m_touches.size() != 1 ||
        !m_touching)
        return;
    const Point current = placeOf(touch->getLocation());
    // Judged from the start of the touch and not from the last step, so a mostly vertical drag
    // doesn't turn the wheel even if single steps go sideways.
    const float direction = directionOf(current - placeOf(touch->getStartLocation()));
    LOG_INFO("angle:%f", direction);
    if (isUpright(direction))
        return;
    m_moved = true;
    m_lastMoveTime = processMilliseconds();
    const float step = turnBetween(placeOf(touch->getPreviousLocation()), current);
    setRotationAngle(step);
    // Kept for the release: its size shows how fast the finger still was, its sign decides which
    // way the wheel spins.
    m_lastStep = step * inDegrees;
}

void LotteryRotateView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    const int now = processMilliseconds();
    // Comes before the checks, so a finger lifted while the wheel is hidden or disabled isn't left
    // in the list.
    forget(touch);
    if (!isVisible() || !getEnabled())
        return;
    const Point begin = placeOf(touch->getStartLocation());
    const Point end = placeOf(touch->getLocation());
    const float arc = std::abs(turnBetween(begin, end)) * inDegrees;
    LOG_INFO("%f:", arc);
    if (isUpright(directionOf(end - begin)) || arc < 15)
        return;

    // Time since the last move counts against the release: a last step of 3 degrees gives 30 after
    // 9 ms but 3 after 99 ms, which is below 6 and starts no spin. The added 1 avoids dividing by
    // zero.
    const float release = std::abs(m_lastStep) * 100 / static_cast<float>(now - m_lastMoveTime + 1);
    // Degrees per second over the whole touch: 90 degrees in 300 ms make 300.
    m_speed = arc * 1000 / static_cast<float>(std::max(now - m_beginTime, 1));
    LOG_INFO("speed:%f,speed3:%f", m_speed, release);
    if (release < 6 || m_speed < 60)
        return;
    if (UserDefaults* saved = UserDefaults::shared(); !saved->getBool(knowsSpin))
    {
        saved->setBool(knowsSpin, true);
        saved->flush();
        tell(firstSpin);
    }
    SoundController::sharedSound()->playEffects("ui_roulette");
    playAnimation(0);
}

void LotteryRotateView::ccTouchCancelled(Touch* touch, TouchEvent* /*event*/)
{
    forget(touch);
}

// The spin

void LotteryRotateView::playAnimation(int useGold)
{
    tell(spinBegins, std::to_string(useGold), m_lastStep > 0 ? "1" : "0");
    // Until the prize is known there is no end to steer for, so onTick keeps an even pace.
    m_slowing = false;
    m_spinning = true;
    m_turned = 0;
    m_elapsed = 0;
    m_lightIsOff = false;
    m_particlesAreOff = false;
    schedule(&LotteryRotateView::onTick, tickInterval);
}

/** All steps together turn the wheel to its target; each is smaller than the one before. */
float LotteryRotateView::slowingStep() const
{
    // The way left shrinks with the square of the ticks left. For a target of 160 in 4 ticks the
    // steps are 70, 50, 30 and 10, which add up to 160.
    const float share = 100 / static_cast<float>(m_tickCount);
    const float left = 100 - static_cast<float>(m_tickIndex) * share;
    const float leftThen = 100 - static_cast<float>(m_tickIndex + 1) * share;
    return std::abs(m_target) * (left * left - leftThen * leftThen) / 10000;
}

void LotteryRotateView::onTick(float seconds)
{
    m_elapsed += seconds;
    const bool isForward = m_lastStep > 0;
    if (m_slowing && (isForward ? m_turned >= m_target : m_turned <= m_target))
    {
        rotateFinished();
        return;
    }
    // Ten degrees a tick, at 24 ticks a second, are 240 degrees a second while waiting for the
    // prize.
    const float size = m_slowing ? slowingStep() : 10;
    const float step = isForward ? size : -size;
    if (m_elapsed > 2.2f && !m_lightIsOff)
    {
        m_lightIsOff = true;
        tell(effectsEnd, "1");
    }
    if (std::abs(m_turned * 2) > std::abs(m_target) && !m_particlesAreOff)
    {
        m_particlesAreOff = true;
        tell(effectsEnd, "0");
    }
    setRotationAngle(step * inRadians);
    m_turned += step;
    ++m_tickIndex;
    // Rounding may leave the sum of the steps just short of the target, so running out of ticks
    // ends the spin as well.
    if (m_slowing && m_tickIndex >= m_tickCount)
        rotateFinished();
}

void LotteryRotateView::getCmdData(RefObject* prize)
{
    const std::string id = textIn(prize);
    LOG_INFO("reward:%s", id.c_str());
    m_prizeCell = nullptr;
    if (id.empty() || id == noPrize)
    {
        fail();
        return;
    }
    // Every cell goes back to its home because the target is measured from there. If several cells
    // carry the same id, the one with the lowest tag wins.
    for (int tag = 0; tag < m_panelChild->getChildrenCount(); ++tag)
    {
        auto* cell = dynamic_cast<LotteryActCell*>(m_panelChild->getChildByTag(tag));
        if (!cell)
            continue;
        cell->setAngle(static_cast<float>(homes[tag]) * inRadians);
        if (!m_prizeCell && cell->getItemId() == id)
            m_prizeCell = cell;
    }
    doCellSort();
    if (!m_prizeCell)
    {
        fail();
        return;
    }

    const int tag = m_prizeCell->getTag();
    const int rounds = static_cast<int>(m_speed) / 360 + 1;
    // Both ways end with the prize at -90 degrees, the front. Tag 2 at speed 500 has 2 rounds:
    // forward 630 - 60 + 720 = 1290, and 60 + 1290 is three turns and 270; backward -150 - 360 -
    // 720 = -1230, and 60 - 1230 is three turns back and -90.
    m_target = static_cast<float>(m_lastStep > 0 ? 630 - 30 * tag + 360 * rounds
                                                 : -30 * (tag + 3) - 360 - 360 * rounds);
    const float duration = std::abs(m_target) / m_speed;
    // In that forward case 1290 / 500 is 2.58 seconds or 61 ticks, stretched to 79 for the
    // slowing. The rounds always cover more degrees than one second at m_speed, so the count can't
    // be zero when slowingStep divides by it.
    m_tickCount = static_cast<int>(static_cast<int>(duration / tickInterval) * 1.3);
    // onTick has also counted during the even phase, so the index and the turned angle must start
    // anew here.
    m_tickIndex = 0;
    m_turned = 0;
    m_slowing = true;
}

/** Where the wheel stands. */
void LotteryRotateView::fail()
{
    stop();
    tell(spinEnds, noPrize);
}

void LotteryRotateView::rotateFinished()
{
    // Has to be read before stop, which clears m_spinning.
    const bool hasPrize = m_spinning && m_prizeCell;
    stop();
    if (!hasPrize)
        return;
    m_turned = std::fmod(m_target, 360.f);
    tell(spinEnds);
}

void LotteryRotateView::stop()
{
    // Posts nothing, so leaving the stage or setting new prizes ends a spin silently; fail and
    // rotateFinished do the telling.
    unschedule(&LotteryRotateView::onTick);
    m_spinning = false;
}
