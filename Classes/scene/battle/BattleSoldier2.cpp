/*
 * Shows one soldier as a sprite in a shared batch and lets him stand, walk, shoot and die. The
 * orders store status, loops and callback in fields, and delayPlayAnimation plays whatever is
 * stored, at once or after a delay; turning and walking go through it too. Pictures are found by
 * name from art, variant, side and action, with eastern sides shown as mirrored western ones. A
 * walk is a chain: moveOnePoint starts a leg, whose end calls nextPoint, which starts the next
 * until the path is used up. Notifications tell others when he sets out and when he arrives.
 */
#include "scene/battle/BattleSoldier2.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/ShaderUtils.h"
#include "controller/FunBuildController.h"
#include "engine/action/Animation.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/Texture.h"
#include "model/GlobalData.h"
#include "model/OtherAloneConfig.h"
#include "model/ToolInfo.h"
#include "scene/battle/BattleManager.h"
#include "scene/battle/GongJian2.h"

#include <cmath>
#include <limits>

namespace
{
// In points a second, for walks ordered with speed 0.
constexpr float usualSpeed = 90;
constexpr float secondsOfAShot = 2;
constexpr const char* halfFrames = "zhanche"; // each of its pictures stands for two

/** How far a missile flies, at least and at most. */
struct Shot
{
    int kind, sideways, least, most, down, leastDown, mostDown;
    const char* picture;
};

// The signs give the side: kind 1 shoots 450 to 600 to the right and 300 to 400 down, kind 4 as
// far to the left and up. A kind without a row shoots nothing.
constexpr Shot shots[] = {{1, 1, 450, 600, -1, 300, 400, "jian_0.png"},
                          {7, 1, 600, 700, -1, 400, 500, "stone_che.png"},
                          {3, -1, 600, 700, 1, 400, 500, "stone_che.png"},
                          {4, -1, 450, 600, 1, 300, 400, "jian_0.png"}};
} // namespace

BattleSoldier2* BattleSoldier2::create(Node* soldierBatch, Node* shotNode, int kind, int variant,
                                       const std::string& art, const std::string& facing, bool bigScale,
                                       bool plainNames, int groupId)
{
    auto* soldier = autoreleased(new BattleSoldier2);
    soldier->m_batchNode = soldierBatch;
    soldier->m_shotNode = shotNode;
    soldier->m_kind = kind;
    soldier->m_variant = variant;
    soldier->m_artName = art;
    soldier->m_spriteDirect = soldier->m_direct = facing;
    soldier->m_bigScale = bigScale;
    soldier->m_plainNames = plainNames;
    soldier->m_groupId = groupId;
    // init looks up pictures by art, variant and naming, so these fields are set before it.
    return soldier->init() ? soldier : nullptr;
}

bool BattleSoldier2::init()
{
    // The north picture only serves to make the sprite; changeDirect below turns him to his real
    // side.
    const std::string standing = frameName("N", "attack", 0);
    if (!CCLoadSprite::getSF(standing))
        LOG_INFO("filePath=%s", standing.c_str());
    m_sprite = CCLoadSprite::createSprite(standing);
    m_batchNode->addChild(m_sprite);
    changeDirect(m_spriteDirect, false);
    m_sprite->setScale(m_bigScale ? 2 : 0.5f);
    setBuffEff();
    return true;
}

/** A boost turns soldiers to gold. */
void BattleSoldier2::setBuffEff(RefObject* /*unused*/)
{
    const bool isGolden = CCCommonUtils::hasSpeedEffect(ToolInfo::soldierLookStatus);
    // Outside a batch an ungilded sprite is left as it is. In a batch the code goes on and sets
    // the standard program again.
    if (!isGolden && !dynamic_cast<SpriteBatch*>(m_batchNode.getObject()))
        return;
    const auto golden = isGolden ? OtherAloneConfig::getGoldSoldierColorMatrix() : nullptr;
    // The standard program shows the plain colours, and all soldiers are drawn at once.
    if (!golden)
        return m_sprite->setShaderProgram(nullptr);
    const Texture* sheet = m_sprite->getTexture();
    // A sheet whose transparency lies in a texture of its own needs the other form of the program.
    ShaderUtils::applyShaderProgram(m_sprite, ShaderUtils::getColorMatrixShaderGLProgram(
                                                  golden.get(), sheet && sheet->getAlphaTexture()));
}

// Place

void BattleSoldier2::setSoldierPosition(const Point& position)
{
    // The first leg of a walk is measured from this remembered place, so it has to be set before
    // moveToPosition.
    m_soldierPosition = position;
    m_sprite->setPosition(position);
}

Point BattleSoldier2::getSoldierPosition() const
{
    // Taken from the sprite, so it is right in the middle of a walk as well.
    return m_sprite->getPosition();
}

void BattleSoldier2::setSprScale(float scale)
{
    m_sprite->setScale(scale);
}

// Sides

std::string BattleSoldier2::getDirection(const Point& from, const Point& to)
{
    // Brings negative angles into 0 to 359: -45 becomes 315, which is "SE". The sectors are 45
    // degrees wide around their side, and what lies above 337 is east again, like 0 to 22.
    const int angle = (static_cast<int>(CCMathUtils::getAngle(from, to)) + 360) % 360;
    constexpr std::pair<int, const char*> sectors[] = {{22, "E"},  {67, "NE"},  {112, "N"}, {157, "NW"},
                                                       {202, "W"}, {247, "SW"}, {292, "S"}, {337, "SE"}};
    for (const auto& [upTo, direction] : sectors)
        if (angle <= upTo)
            return direction;
    return "E";
}

void BattleSoldier2::changeDirect(const std::string& direction, bool play)
{
    // For "SE" the pictures of "SW" are used and flipped; "NW" stays as it is. With "N", "S" or
    // "W" the old picture remains until an animation plays.
    m_spriteDirect = BattleManager::getWalkDirect(direction);
    if (direction.size() == 2 || direction == "E")
        showStanding(m_spriteDirect);
    m_sprite->setFlipX(m_spriteDirect != direction);
    if (play)
        delayPlayAnimation();
}

void BattleSoldier2::showStanding(const std::string& side)
{
    // If the sheet lacks the picture, the sprite keeps the one it has.
    const std::string name = frameName(side, "attack", 0);
    if (SpriteFrame* frame = CCLoadSprite::getSF(name))
        m_sprite->setDisplayFrame(frame);
    else
        LOG_INFO("filePath=%s", name.c_str());
}

// Animations

std::string BattleSoldier2::frameName(const std::string& side, const char* action, int index) const
{
    // Plain names look like "banman_N_attack_0.png"; the others carry the variant too, as in
    // "a010_0_N_attack_0.png".
    return m_plainNames
               ? CCCommonUtils::format("%s_%s_%s_%d.png", m_artName.c_str(), side.c_str(), action, index)
               : CCCommonUtils::format("%s_%d_%s_%s_%d.png", m_artName.c_str(), m_variant, side.c_str(),
                                       action, index);
}

/** As many as the sheet holds. */
std::vector<SpriteFrame*> BattleSoldier2::framesOf(int status) const
{
    std::vector<SpriteFrame*> frames;
    const auto add = [&](const char* action, int index)
    {
        SpriteFrame* frame = CCLoadSprite::getSF(frameName(m_spriteDirect, action, index));
        if (frame)
            frames.push_back(frame);
        return frame != nullptr;
    };
    if (status == stand)
        add("attack", 0);
    if (status == hurt)
    {
        // The one hurt picture is held for five steps before he stands again. If it is missing,
        // only the standing one is left.
        for (int i = 0; i < 5 && add("hurt", 0); ++i)
            continue;
        add("attack", 0);
    }
    const char* action = status == move     ? "move"
                         : status == attack ? "attack"
                         : status == die    ? "die"
                                            : nullptr;
    // With a share of 2 the indices run 0, 0, 1, 1 up to 5, 5, so six pictures fill the twelve
    // steps. The loop ends at the first picture that is missing.
    const int share = m_artName == halfFrames && status != die ? 2 : 1;
    for (int i = 0; action && i < 12 && add(action, i / share); ++i)
        continue;
    return frames;
}

void BattleSoldier2::playAnimation(int status, float delay, RefObject* target, Handler<> done, int loops)
{
    if (!m_sprite)
        return;
    // Kept in fields because the delayed call below takes no arguments.
    m_doneTarget.set(target);
    m_done = done;
    m_status = status;
    if (status == stand)
        m_sprite->stopAllActions();
    // Without a number of loops, kinds 100 and 101 attack once; everything else repeats
    // practically for ever.
    const bool attacksOnce = (m_kind == 100 || m_kind == 101) && status == attack;
    constexpr int endless = std::numeric_limits<int>::max();
    m_loops = static_cast<unsigned>(loops != 0 ? loops : attacksOnce ? 1 : endless);
    if (delay > 0)
        m_sprite->runAction(Sequence::create(
            DelayTime::create(delay), VoidCallback::create(this, &BattleSoldier2::delayPlayAnimation)));
    else
        delayPlayAnimation();
}

void BattleSoldier2::delayPlayAnimation()
{
    if (!m_sprite)
        return;
    // This also ends a walk or a fade in progress, so such an action has to be started after this
    // call.
    m_sprite->stopAllActions();
    const std::vector<SpriteFrame*> frames = framesOf(m_status);
    // Without any picture nothing is played, and the callback is not called either.
    if (!frames.empty())
    {
        m_sprite->setDisplayFrame(frames.front());
        Animation* animation = Animation::create();
        for (SpriteFrame* frame : frames)
            animation->addSpriteFrame(frame);
        // The status is the index here, so a new status needs an entry of its own. Walking keeps
        // its pace whatever the battle's animation scale.
        constexpr float delays[] = {0.2f, 0.07f, 0.07f, 0.1f, 0.13f}; // by status
        animation->setDelayPerUnit(delays[m_status] *
                                   (m_status == move ? 1 : GlobalData::shared()->battleAnimationScale));
        animation->setLoops(m_loops);
        std::vector<FiniteTimeAction*> steps = {Animate::create(animation)};
        if (RefObject* target = m_doneTarget.get())
            steps.push_back(VoidCallback::create(target, m_done));
        m_sprite->runAction(Sequence::create(steps));
    }
    // Ends the shots of the former status before it is decided whether this one shoots.
    unschedule(&BattleSoldier2::playAttack);
    if (!shoots())
        return;
    schedule(&BattleSoldier2::playAttack, secondsOfAShot);
    // The timer first fires after two seconds, so the first shot is made here.
    playAttack();
}

void BattleSoldier2::playAttack(float /*unused*/)
{
    // A delayed order changes the status at once but leaves the old timer running until it plays,
    // so the status is checked at each shot.
    if (m_status != attack || !m_shotNode || !m_sprite->getParent())
        return;
    for (const Shot& shot : shots)
    {
        if (shot.kind != m_kind)
            continue;
        // The sprite and the missile have different parents, so the place is taken through world
        // coordinates.
        const Point from = m_shotNode->convertToNodeSpaceAR(
            m_sprite->getParent()->convertToWorldSpace(m_sprite->getPosition()));
        const Point way(
            static_cast<float>(shot.sideways * CCMathUtils::getRandomInt(shot.least, shot.most)),
            static_cast<float>(shot.down * CCMathUtils::getRandomInt(shot.leastDown, shot.mostDown)));
        GongJian2::create(m_shotNode, from, from + way, 1, shot.picture);
    }
}

void BattleSoldier2::playDie()
{
    // A sprite that has been taken out of its batch has nothing left to show.
    if (m_sprite && m_sprite->getParent())
        playAnimation(die, 0, nullptr, {}, 1);
}

void BattleSoldier2::removeFromBatchNode(float duration)
{
    // A negative duration gives each his own 1.5 to 2 seconds, so a crowd does not fade in step.
    // The sprite stays in the batch.
    m_sprite->runAction(FadeOut::create(duration < 0 ? CCMathUtils::getRandom(1.5f, 2) : duration));
}

// Walking

void BattleSoldier2::moveToPosition(const std::vector<Point>& points, float delay, float speed, int moveType)
{
    // An empty path counts as arrived: moveOnePoint then stands him still and posts the end at
    // once.
    m_path = points;
    m_pathIndex = 0;
    m_speed = speed == 0 ? usualSpeed : speed;
    m_moveType = moveType;
    if (delay > 0)
        scheduleOnce(&BattleSoldier2::startWalk, delay);
    else
        startWalk();
}

void BattleSoldier2::startWalk(float /*unused*/)
{
    moveOnePoint();
}

void BattleSoldier2::moveOnePoint()
{
    // The index is raised after a leg has begun, so a path of two points takes three calls: two
    // legs and the arrival.
    if (m_pathIndex < static_cast<int>(m_path.size()))
    {
        const Point start = m_pathIndex == 0 ? m_soldierPosition : m_path[m_pathIndex - 1];
        const Point target = m_path[m_pathIndex];
        post(setsOut, this);
        m_direct = getDirection(start, target);
        changeDirect(m_direct, false);
        m_status = move;
        m_loops = std::numeric_limits<int>::max();
        // Has to come before the MoveTo below, which its stopAllActions would otherwise end.
        delayPlayAnimation();
        m_lastTarget = target;
        const Point way = target - start;
        // The time is length by speed: a leg of (300, 400) is 500 long and takes about 5.6 seconds
        // at 90.
        m_sprite->runAction(Sequence::create(MoveTo::create(std::hypot(way.x, way.y) / m_speed, target),
                                             VoidCallback::create(this, &BattleSoldier2::nextPoint)));
        ++m_pathIndex;
        return;
    }
    // Set before changeDirect, which plays the stored status.
    m_status = stand;
    changeDirect(m_direct, true);
    if (m_moveType == walkThroughGate)
    {
        // Set before the message goes out, so that whoever hears it can read which group has
        // arrived.
        FunBuildController::getInstance()->m_lastArrivedGroup = m_groupId;
        post(hasLeft, this);
    }
    else
    {
        post(hasStopped, this);
    }
}

/** Who has set out for the gate opens it. */
void BattleSoldier2::nextPoint()
{
    // First the next leg, so that m_lastTarget is the point he is now walking to.
    moveOnePoint();
    if (m_moveType != walkThroughGate || !m_doorPending)
        return;
    const auto& lanes = FunBuildController::getInstance()->m_gateLanes;
    const auto lane = lanes.find(0);
    // Points are compared exactly: the path has to hold the same last point as lane 0.
    if (lane == lanes.end() || lane->second.empty() || !(lane->second.back() == m_lastTarget))
        return;
    // The door is opened once for each soldier, however many legs follow.
    m_doorPending = false;
    post(opensDoor, this);
}
