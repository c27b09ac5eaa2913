/*
 * Flies animated sprites along curves, or lets a light rise again and again. The sprite is put
 * into the given batch and runs the actions, while the cell holds it and receives the callbacks,
 * so the cell has to live as long as the flight. The two flights share addSprite and fly and end
 * in onFlyCellDelete, which removes both nodes; the light restarts itself in onFlyCellCycle and
 * has no end of its own.
 */
#include "scene/cropscene/FlyCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>

FlyCell::FlyCell() = default;
FlyCell::~FlyCell() = default;

FlyCell* FlyCell::create(const Point& start, const Point& end, int kind, const std::string& prefix,
                         int frameCount, SpriteBatch* batch, float delay)
{
    return createWith<FlyCell>(&FlyCell::initFlyCell, start, end, kind, prefix, frameCount, batch, delay);
}

FlyCell* FlyCell::createCircle(const Point& start, const Point& end, const std::string& prefix,
                               int frameCount, SpriteBatch* batch, float delay, float bend1, float bend2)
{
    return createWith<FlyCell>(&FlyCell::initCircleFly, start, end, prefix, frameCount, batch, delay, bend1,
                               bend2);
}

FlyCell* FlyCell::createCycleLight(const std::string& frameName, float height, int phase, int phaseCount,
                                   SpriteBatch* batch, const Color3B& color, const Point& base)
{
    return createWith<FlyCell>(&FlyCell::initCycleLight, frameName, height, phase, phaseCount, batch, color,
                               base);
}

bool FlyCell::addSprite(const std::string& pattern, int frameCount, SpriteBatch* batch, const Point& start,
                        float scale)
{
    // Checked before the sprite is made, so a failed start leaves nothing behind.
    if (!batch)
        return false;
    m_sprite = Sprite::create();
    CCCommonUtils::makeEffectSpr(m_sprite, pattern, frameCount, 0.07f);
    m_sprite->setPosition(start);
    m_sprite->setScale(scale);
    // Invisible until the fade-in of fly, or it would stand at the start during the delay.
    m_sprite->setOpacity(0);
    batch->addChild(m_sprite);
    return true;
}

void FlyCell::fly(float delay, float fadeTime, ActionInterval* way)
{
    m_sprite->runAction(Sequence::create(DelayTime::create(delay), FadeIn::create(fadeTime), way,
                                         VoidCallback::create(this, &FlyCell::onFlyCellDelete)));
}

bool FlyCell::initFlyCell(const Point& start, const Point& end, int kind, const std::string& prefix,
                          int frameCount, SpriteBatch* batch, float delay)
{
    if (!addSprite(prefix + "_%d.png", frameCount, batch, start, byScreen(0.9f, 1.5f)))
        return false;
    m_kind = kind;
    // Those that leave one after another fan out to both sides.
    const int turn = static_cast<int>(delay * 10 / 2);
    // Odd turns bend to the right, even ones to the left, and farther the later they leave: a
    // delay of 0.5 gives turn 2 and bend -40, 0.7 gives turn 3 and bend 60, 0.1 gives turn 0 and a
    // straight way.
    const float bend = static_cast<float>(turn % 2 == 0 ? -turn : turn) * 20;
    fly(delay, 0,
        BezierTo::create(start.distance(end) / byScreen(500, 1000), {start + Point(bend, 0), end, end}));
    return true;
}

bool FlyCell::initCircleFly(const Point& start, const Point& end, const std::string& prefix, int frameCount,
                            SpriteBatch* batch, float delay, float bend1, float bend2)
{
    if (!addSprite(prefix + "%d.png", frameCount, batch, start, 0.5f))
        return false;
    // Each arc takes half the time. From (0, 0) to (0, 1000) with bend1 100, half is 2 seconds,
    // turn is (0, 700) and the arcs meet at middle, (30, 710).
    const float half = start.distance(end) / 250 / 2;
    const Point turn = start + (end - start) * 0.7f;
    const Point middle = turn + Point(0.3f * bend1, 0.1f * bend1);
    fly(delay, 0.1f,
        Sequence::create(BezierTo::create(half, {start + Point(bend1, 0), middle, middle}),
                         BezierTo::create(half, {turn + Point(bend2, 0), end, end})));
    return true;
}

void FlyCell::onFlyCellDelete()
{
    // The display may be gone by now. A flight on two arcs sets no kind and so reports 0.
    if (UIComponent* hud = UIComponent::getInstance())
        hud->playIconByType(m_kind);
    // The sprite is no child of the cell and would stay in the batch. The cell goes last, since
    // its removal may free it.
    m_sprite->removeFromParent();
    removeFromParent();
}

bool FlyCell::initCycleLight(const std::string& frameName, float height, int phase, int phaseCount,
                             SpriteBatch* batch, const Color3B& color, const Point& base)
{
    if (frameName.empty() || !batch)
        return false;
    m_sprite = CCLoadSprite::createSprite(frameName);
    m_sprite->setColor(color);
    batch->addChild(m_sprite);
    m_height = height;
    m_phase = phase;
    // At least 1, as it becomes a divisor.
    m_phaseCount = std::max(phaseCount, 1);
    m_base = base;
    // The cell itself serves just as the non-null mark of the first rise.
    onFlyCellCycle(this);
    return true;
}

void FlyCell::onFlyCellCycle(RefObject* first)
{
    // With height 200 and phase 1 of 4, the first rise starts 50 points up and takes 15 seconds;
    // later ones get null, start at the base and take 20. The speed is thus 10 points a second in
    // both cases.
    const float done = first ? static_cast<float>(m_phase) / static_cast<float>(m_phaseCount) : 0;
    const float duration = m_height / 10 * (1 - done);
    m_sprite->stopAllActions();
    m_sprite->setPosition(m_base + Point(0, m_height * done));
    m_sprite->runAction(
        Spawn::create(Sequence::create(FadeIn::create(duration / 2), FadeOut::create(duration / 2)),
                      Sequence::create(MoveTo::create(duration, m_base + Point(0, m_height)),
                                       ObjectCallback::create(this, &FlyCell::onFlyCellCycle, nullptr))));
}
