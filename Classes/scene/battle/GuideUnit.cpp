/*
 * Plays one actor of a scripted battle from a line of text. create turns the text into a way and a
 * table of deeds by tick, and initSpr puts a sprite into the parent node. onEnterFrame then looks
 * up the deed of the current tick and hands it to play, which asks one of three functions, chosen
 * by variant, for the frames and runs them on the sprite. Walking goes on by itself from point to
 * point through moveOnePoint until the way ends or another play stops it. The sprite's actions
 * also time the tips, so stopping them touches more than the picture.
 */
#include "scene/battle/GuideUnit.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/NumberLists.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/action/ActionManager.h"
#include "engine/action/Animation.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "scene/battle/AttackEffectManager.h"
#include "scene/battle/BattleManager.h"
#include "scene/battle/BattleSoldier2.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/alliance/AllianceIntroTip.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

namespace
{
// A child with this tag means that a tip is still open and its popupOut is still owed.
constexpr int tipTag = 9999;
constexpr int ticksPerSecond = 10;
// At ten ticks a second this is 0.6 seconds between two lots.
constexpr int ticksBetweenLots = 6;
constexpr Point camp(961, 2153); // soldiers come from there, and zombies go there
constexpr Point recoil(250, -30);
constexpr float quickFrame = 0.07f;
constexpr float shortestFrame = 0.01f;

const char* const missile = "daodan";
const char* const bullet = "zidan";

bool isEither(const std::string& text, const char* one, const char* other)
{
    return text == one || text == other;
}

/** Adds the frame, or tells that there is none. */
bool add(std::vector<SpriteFrame*>& frames, const std::string& name)
{
    SpriteFrame* frame = CCLoadSprite::getSF(name);
    if (frame)
        frames.push_back(frame);
    return frame != nullptr;
}

/** From 0 on, up to the first that is missing. */
std::vector<SpriteFrame*> series(const std::string& prefix, int count)
{
    std::vector<SpriteFrame*> frames;
    // The condition does the adding. With a count of 3 and the third picture missing, the result
    // holds numbers 0 and 1; a count of 0 gives an empty list, which callers must expect.
    for (int i = 0; i < count && add(frames, prefix + std::to_string(i) + ".png"); ++i)
        continue;
    return frames;
}

// Holds one picture for a while: the same frame is added count times, so the pose lasts count
// times the frame delay.
std::vector<SpriteFrame*> repeated(const std::string& name, int count)
{
    std::vector<SpriteFrame*> frames;
    for (int i = 0; i < count && add(frames, name); ++i)
        continue;
    return frames;
}

float angleOf(const std::vector<Point>& way)
{
    // A way of fewer than two points has no direction and counts as angle 0.
    return way.size() < 2 ? 0 : CCMathUtils::getAngle(way[0], way[1]);
}
} // namespace

GuideUnit* GuideUnit::create(int type, Node* parentNode, const std::string& resource,
                             const std::string& position, int speed, int zorder, const std::string& action,
                             float scale, float delay, int repeat, int png, const std::string& des)
{
    auto* unit = new GuideUnit;
    unit->autorelease();
    unit->m_type = type;
    unit->m_parentNode = parentNode;
    unit->m_resource = resource;
    for (const std::string& item : CCCommonUtils::splitString(position, "|"))
    {
        std::vector<int> point = numbersOf(item, ",");
        // Makes sure that both coordinates exist: a missing one becomes 0, and further numbers are
        // dropped.
        point.resize(2);
        unit->m_position.emplace_back(static_cast<float>(point[0]), static_cast<float>(point[1]));
    }
    for (const std::string& item : CCCommonUtils::splitString(action, "|"))
    {
        const std::vector<std::string> deed = CCCommonUtils::splitString(item, ",");
        // "1.5,4,8" becomes tick 15, status walk, 8 frames. Items without exactly three parts are
        // skipped, and of two deeds for the same tick the first one stays, since try_emplace does
        // not overwrite.
        if (deed.size() == 3)
            unit->m_action.try_emplace(static_cast<int>(realOf(deed[0]) * ticksPerSecond),
                                       Deed{wholeOf(deed[1]), wholeOf(deed[2])});
    }
    // Anything not above zero keeps the default of 90, so moveOnePoint can divide by the speed.
    if (speed > 0)
        unit->m_speed = speed;
    if (scale > 0)
        unit->m_scale = scale;
    unit->m_zorder = zorder;
    unit->m_delay = delay;
    unit->m_repeat = repeat;
    unit->m_png = png;
    unit->m_des = des;
    if (!unit->init())
        return nullptr;
    unit->initSpr();
    return unit;
}

void GuideUnit::initSpr()
{
    // A new round comes here with the old sprite still in place. The effects' manager has to let
    // go of it before it leaves its parent.
    if (m_sprite)
    {
        AttackEffectManager::shared()->removeAttackEffect(m_sprite);
        m_sprite->removeFromParent();
    }
    m_spriteDirect = "N";
    // Only a first picture, shown until play puts the frames of a status in its place.
    const char* frame = m_png == 2         ? "disappear2.png"
                        : m_type == zombie ? "banman_N_attack_0.png"
                                           : "disappear.png";
    if (!CCLoadSprite::getSF(frame))
        LOG_ERROR("GuideUnit: the picture %s is not loaded", frame);
    m_sprite = CCLoadSprite::createSprite(frame);
    m_sprite->setAnchorPoint({0.5f, 0.5f});
    const bool isLow = m_des.find("texiao-") != std::string::npos;
    m_parentNode->addChild(m_sprite, m_zorder + (isLow ? 1000 : 2000));
    m_startPosition = m_position.empty() ? Point() : m_position.front();
    m_sprite->setPosition(m_startPosition);

    // Zombies and effects look from their start towards the camp, soldiers from the camp towards
    // their start. Bullets follow the first leg of their way, and the car and the missile have a
    // fixed side.
    if (m_type != soldier)
        changeDirect(BattleSoldier2::getDirection(m_startPosition, camp));
    else if (isEither(m_resource, "HummerCar", missile))
        changeDirect("SE");
    else if (m_resource == bullet && m_position.size() > 1)
        changeDirect(BattleSoldier2::getDirection(m_position[0], m_position[1]));
    else
        changeDirect(BattleSoldier2::getDirection(camp, m_startPosition));
    m_sprite->setScale(m_scale);
}

/** The effects' manager would keep the sprite. */
void GuideUnit::onExit()
{
    AttackEffectManager::shared()->removeAttackEffect(m_sprite);
    Node::onExit();
}

// The script

void GuideUnit::onEnterFrame(float /*unused*/)
{
    if (m_dead)
        return;
    // Goes round again only when a new round begins, so that its tick 0 is played in the same call
    // and no tick is lost between rounds.
    while (true)
    {
        if (const auto deed = m_action.find(m_tick); deed != m_action.end())
        {
            ++m_actionCount;
            play(deed->second.status, deed->second.argument);
        }
        else if (m_actionCount == 0)
        {
            play(stand, 1);
        }
        // With a repeat of 3 and a delay of 2 seconds, tick 20 ends a round. The count becomes 1
        // and then 2, each with a reset; at 3 the loop is left and the last round simply runs on.
        // Even a delay of 0 ends, because the count grows with each pass.
        const bool isRoundOver = m_repeat > 1 && m_tick >= static_cast<int>(m_delay * ticksPerSecond);
        if (!isRoundOver || ++m_replayCount >= m_repeat)
            break;
        resetStatus();
    }
    ++m_tick;
    ++m_totalTicks;
}

void GuideUnit::resetStatus()
{
    // m_replayCount and m_totalTicks are left alone, as they run across the rounds. Clearing
    // m_actionCount makes the next pass play something in any case, which also closes a tip left
    // open by the old sprite.
    m_tick = 0;
    m_actionCount = 0;
    m_pathIndex = 0;
    m_status = stand;
    initSpr();
}

void GuideUnit::play(int status, int argument)
{
    play(status, argument, m_type);
}

// The variant picks the set of looks and may differ from m_type: moveOnePoint lets any unit stand
// in the soldier's manner. File names still follow m_type, through getPrefix.
void GuideUnit::play(int status, int argument, int variant)
{
    if (!m_sprite)
        return;
    // Ends the old frames, and also a walk under way and the timer of a tip.
    m_sprite->stopAllActions();
    if (getChildByTag(tipTag))
        showTipCallback(); // nobody else would end it now
    m_status = status;
    if (status == tip)
        return showTip(argument);

    Look look = variant == soldier  ? runAction(status, argument)
                : variant == zombie ? runAction2(status, argument)
                                    : runAction3(status, argument);
    if (!look.frames.empty())
        m_sprite->setDisplayFrame(look.frames.front());
    m_sprite->setColor({255, 255, 255});
    if (isCargoZombie() && status == walk)
        look.delay = quickFrame;
    // Turned along the first leg of the way: an angle of 30 gives a rotation of -75.
    if (m_type == soldier && m_resource == bullet)
        m_sprite->setRotation(-angleOf(m_position) - 45);
    if (!look.frames.empty())
    {
        Animation* animation = Animation::create();
        for (SpriteFrame* frame : look.frames)
            animation->addSpriteFrame(frame);
        animation->setDelayPerUnit(look.delay);
        animation->setLoops(look.endless ? std::numeric_limits<int>::max() : 1);
        m_sprite->runAction(Animate::create(animation));
    }
    // Has to come after the walking frames have been started. If no way is left, moveOnePoint
    // plays stand, which stops them; the other way round they would go on while the unit stands.
    if (status == walk)
        moveOnePoint();

    AttackEffectManager* effects = AttackEffectManager::shared();
    // For zombies the effect belongs to dying, for others to attacking, and there only if m_png is
    // 1. Any other status takes the effect away again.
    const bool hasEffect = variant == zombie ? status == die : status == attack;
    if (variant == zombie || m_png == 1)
    {
        if (hasEffect)
            effects->addAttackEffect(m_sprite, m_resource, m_spriteDirect, m_sprite->isFlipX());
        else
            effects->removeAttackEffect(m_sprite);
    }
    if (isCargoZombie() && status == die)
        playDying(8);
}

GuideUnit::Look GuideUnit::runAction(int status, int argument)
{
    const float factor = GlobalData::shared()->battleAnimationScale;
    const float missileDelay = m_resource == missile ? quickFrame : 0.3f * factor;
    // Builds names such as resource_N_attack_0.png from the side that is drawn now.
    const auto shown = [this](const char* word, int count) { return series(getPrefix(word) + "_", count); };
    switch (status)
    {
    case stand:
        return {shown("attack", 1), 0.3f * factor};
    case attack:
        return {shown("attack", argument), quickFrame * factor, true};
    case die:
        SoundController::sharedSound()->playEffects("soldier_dead_" + std::to_string(lrand48() % 3 + 1));
        return {shown("die", argument), 0.2f * factor};
    case hurt:
    {
        // Holds the hurt picture for argument frames and ends on the first attack picture, the one
        // used for standing. An argument of 3 gives four frames of 0.3 seconds each, times the
        // factor.
        Look look = {repeated(getPrefix("hurt") + "_0.png", argument), 0.3f * factor};
        add(look.frames, getPrefix("attack") + "_0.png");
        return look;
    }
    case walk:
        // Not scaled by the factor, and neither is the movement, which depends on m_speed alone.
        return {shown("move", argument), 0.3f, true};
    case vanish:
        return {repeated("disappear.png", 1), 0.3f * factor};
    case explode:
        // Shifts the sprite at once by 250 to the right and 30 down, before the first frame is
        // seen.
        m_sprite->moveBy(recoil.x, recoil.y);
        return {series("daodan_baozha_", 7), missileDelay};
    case flyOff:
        m_sprite->moveBy(recoil.x, recoil.y);
        return {shown("move", argument), missileDelay};
    default:
        return {};
    }
}

GuideUnit::Look GuideUnit::runAction2(int status, int argument)
{
    const float factor = GlobalData::shared()->battleAnimationScale;
    const auto shown = [this](const char* word, int count) { return series(getPrefix(word) + "_", count); };
    m_sprite->setScale(status == die ? 1.8f : 1);
    switch (status)
    {
    case stand:
        return {shown("standby", argument), quickFrame * factor, true};
    case attack:
        return {shown("attack", argument), 2 * quickFrame * factor, true};
    case die:
        m_resource.clear(); // it has no other pictures from now on
        // The number of frames is fixed here, so the argument of the script has no say in it.
        return {series("sangshi_hurt_", 5), quickFrame * factor};
    case hurt:
        return {repeated(getPrefix("standby") + "_1.png", argument), quickFrame * factor};
    // At speed 40 a frame takes 0.05 seconds plus up to 0.02 by lot, which keeps a crowd out of
    // step. At speed 90 the first part is already 0, so the lower limit comes into play.
    case walk:
        // The quicker the feet, but fast ones would need none at all.
        return {shown("move", argument),
                std::max(shortestFrame, 0.09f - static_cast<float>(m_speed) / 1000 +
                                            static_cast<float>(CCMathUtils::getRandomInt(0, 2)) / 100),
                true};
    case climb:
        return {shown("climb", argument), 2 * quickFrame * factor};
    default:
        return {};
    }
}

GuideUnit::Look GuideUnit::runAction3(int status, int argument)
{
    const float factor = GlobalData::shared()->battleAnimationScale;
    const bool isGun = isEither(m_resource, "effect_dajiqiang", "effect_xiaojiqiang");
    // The two guns keep their own pace, whatever the status and the battle's scale.
    const auto delay = [isGun](float seconds) { return isGun ? 0.083f : seconds; };
    switch (status)
    {
    case stand:
        return {series(getPrefix("att"), 1), delay(quickFrame * factor)};
    case attack:
        if (ImperialScene* city = shownCity(); city && isEither(m_resource, "miss2", "miss3"))
            city->shake();
        return {series(getPrefix("att"), argument), delay(2 * quickFrame * factor), true};
    case die:
        return {series(getPrefix("die") + "_", argument), delay(quickFrame * factor)};
    case hurt:
    {
        Look look = {repeated(getPrefix("att") + "1.png", argument), delay(quickFrame * factor)};
        add(look.frames, getPrefix("att") + "0.png");
        return look;
    }
    case walk:
        return {series(getPrefix("go"), argument), delay(2 * quickFrame), true};
    case vanish:
        setVisible(false);
        return {};
    default:
        return {};
    }
}

// Usually resource, side and word, as in banman_N_attack. Attacking effects and climbing zombies
// have no sides, and dying effects share one set of pictures whatever their resource. An unknown
// type gives an empty prefix.
std::string GuideUnit::getPrefix(const std::string& word) const
{
    if (m_type == effect && word == "die")
        return word;
    if (m_type == effect && word == "att")
        return m_resource + "_att";
    if (m_type == zombie && word == "climb")
        return m_resource + "_climb";
    return m_type < soldier || m_type > effect ? "" : m_resource + "_" + m_spriteDirect + "_" + word;
}

void GuideUnit::showTip(int textId)
{
    Node* bubble = AllianceIntroTip::createAutoAdjust(tipAbove, localText(std::to_string(textId)), 300, 0);
    if (bubble)
    {
        bubble->setPosition(m_sprite->getPosition() + Point(0, 50));
        addChild(bubble, 0, tipTag);
    }
    // Pairs with the popupOut in showTipCallback, which comes after 3 seconds or with the next
    // play, whichever is first.
    post(PopupViewController::popupIn);
    m_sprite->runAction(
        Sequence::create(DelayTime::create(3), VoidCallback::create(this, &GuideUnit::showTipCallback)));
}

void GuideUnit::showTipCallback()
{
    removeChildByTag(tipTag);
    post(PopupViewController::popupOut); // or the battle would wait for ever
}

void GuideUnit::pauseCurAction()
{
    // Halts everything that the sprite runs: frames, walk and the timer of a tip alike.
    if (m_sprite && m_sprite->numberOfRunningActions() > 0)
        ActionManager::shared()->pauseTarget(m_sprite);
}

void GuideUnit::resumeActions()
{
    if (m_sprite)
        ActionManager::shared()->resumeTarget(m_sprite);
}

void GuideUnit::removeFromBatchNode(float duration)
{
    // Fades only: the sprite stays a child of its parent and goes on with its other actions.
    if (m_sprite)
        m_sprite->runAction(FadeOut::create(duration <= 0 ? CCMathUtils::getRandom(1.5f, 2) : duration));
}

// The way

Point GuideUnit::getSprPosition() const
{
    return m_sprite ? m_sprite->getPosition() : Point();
}

void GuideUnit::changeDirect(const std::string& direction)
{
    // Set before getPrefix is used below, which builds the name from it. If the side returned is
    // not the one asked for, the picture is of the opposite side and gets flipped; otherwise an
    // earlier flip is undone.
    m_spriteDirect = BattleManager::getWalkDirect(direction);
    if (!m_sprite || m_type == effect)
        return;
    const bool isMirrored = m_spriteDirect != direction;
    m_sprite->setFlipX(isMirrored);
    if (!isMirrored)
        return;
    const std::string frame = getPrefix("attack") + (m_type == soldier ? "_0.png" : "0.png");
    if (SpriteFrame* standing = CCLoadSprite::getSF(frame))
        m_sprite->setDisplayFrame(standing);
    else
        LOG_INFO("filePath=%s", frame.c_str());
}

void GuideUnit::moveOnePoint()
{
    // The start is itself the first point of the way, so the first leg has no length and is passed
    // over in the loop, as are points given twice. From 0,0 to 300,400 at speed 90 takes 500 / 90,
    // about 5.6 seconds.
    while (m_pathIndex < m_position.size())
    {
        const Point start = m_pathIndex == 0 ? m_startPosition : m_position[m_pathIndex - 1];
        // The index moves on before the walk begins, so the callback at its end finds the next
        // point.
        const Point target = m_position[m_pathIndex++];
        m_direct = BattleSoldier2::getDirection(start, target);
        changeDirect(m_direct);
        m_status = walk;
        const float duration = start.distance(target) / static_cast<float>(m_speed);
        if (duration <= 0)
            continue;
        m_sprite->runAction(Sequence::create(MoveTo::create(duration, target),
                                             VoidCallback::create(this, &GuideUnit::moveOnePoint)));
        return;
    }
    // The way is done. From here another walk would begin again at the first point.
    m_pathIndex = 0;
    play(stand, 1, soldier);
    // Keeps the unit facing the way it came; with no way at all there is no direction to restore.
    if (!m_direct.empty())
        changeDirect(m_direct);
}

// Dying

/** Some groan. */
void GuideUnit::playDying(int chances)
{
    // Two lots out of chances give a sound: one in eight for 16, one in four for 8, two in five
    // for 5. The number must not be 0, as it divides.
    const long lot = lrand48() % chances;
    if (lot < 2)
        SoundController::sharedSound()->playEffects(lot == 0 ? "jiangshi_dead1" : "jiangshi_dead2");
}

void GuideUnit::zombieDead()
{
    if (m_type != zombie)
        return;
    // Stops the script, since onEnterFrame returns at once from now on. play does not look at this
    // flag, so the death itself is still shown.
    m_dead = true;
    play(die, 9, zombie);
    playDying(16);
}

void GuideUnit::zombieRandomDead()
{
    // Uses the ticks of all rounds, as m_tick starts anew with each. Asked once a tick, it draws
    // every 0.6 seconds with one chance in ten, so a zombie lasts about 6 seconds on average.
    if (m_type != zombie || m_totalTicks % ticksBetweenLots != 0 || lrand48() % 10 != 0)
        return;
    m_dead = true;
    play(die, 9, zombie);
    playDying(5);
}

void GuideUnit::addHurtEffect(int /*unused*/)
{
    std::vector<SpriteFrame*> frames = series("sangshi_hurt_", 5);
    // The first frame is needed to make the wound, so without pictures there is none.
    if (!m_sprite || frames.empty())
        return;
    Sprite* wound = Sprite::createWithSpriteFrame(frames.front());
    wound->setVisible(false);
    wound->setScale(1.4f);
    const Size size = m_sprite->getContentSize();
    wound->setPosition(size.width / 2, size.height / 2);
    // As a child of the sprite, the wound moves and scales with it: 1.4 becomes 2.52 on a dying
    // zombie, whose scale is 1.8. For the same reason its place is counted from the sprite's own
    // corner.
    m_sprite->addChild(wound);
    Animation* animation = Animation::create();
    for (SpriteFrame* frame : frames)
        animation->addSpriteFrame(frame);
    wound->runAction(Sequence::create(Show::create(), Animate::create(animation)));
}
