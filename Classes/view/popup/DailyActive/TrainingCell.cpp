/*
 * Draws one cell of the trial's board, reports touches on it and shows its part in the chain. It
 * decides nothing about the chain: it posts its id when touched, and the board answers with
 * messages that reach all cells, from which each picks what concerns it. m_canTouch governs both
 * the grey look and the hit test, and m_linkPos holds the place in the chain, counted from 1, with
 * 0 for none. When a strike starts, the linked cells explode in that order and tell the board so.
 */
#include "view/popup/DailyActive/TrainingCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/ActivityController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"

#include <algorithm>

namespace
{
constexpr int pictureTag = 1;
constexpr float pressedScale = 0.8f;

const char* pictureOf(int kind)
{
    switch (kind)
    {
    case TrainingCell::normal:
        return "training_putong.png";
    case TrainingCell::lightning:
        return "training_shandian.png";
    case TrainingCell::fire:
        return "training_huoqiu.png";
    default:
        return "";
    }
}
} // namespace

int TrainingCell::kindOf(int id)
{
    const std::vector<int>& screen = ActivityController::getInstance()->m_screen;
    // Ids count from 1 and the vector from 0, so id 5 reads screen[4]. An id beyond the board,
    // such as 0, counts as normal instead of reading outside the vector.
    return id >= 1 && id <= std::ssize(screen) ? screen[id - 1] : normal;
}

TrainingCell* TrainingCell::create(int id)
{
    return createWith<TrainingCell>(&TrainingCell::init, id);
}

bool TrainingCell::init(int id)
{
    m_idx = id;
    Node* container = Node::create();
    container->setScale(0.9f);
    addChild(container, 1);

    m_frameSpr = CCLoadSprite::createSprite("training_kuang.png");
    m_frameSpr->setAnchorPoint({0.5f, 0.5f});
    m_frameSpr->setScale(0.9f);
    container->addChild(m_frameSpr, 1);
    m_iconLayer = Node::create();
    container->addChild(m_iconLayer, 2);
    m_particleLayer = Node::create();
    m_particleLayer->setScale(0.85f);
    m_particleLayer->setPositionY(3);
    container->addChild(m_particleLayer, 3);
    m_hitNode = Node::create();
    // Under the container's scale of 0.9 the square covers 90 by 90, less than the spacing of the
    // cells. The gaps let a finger pass diagonally without hitting the cells beside its way.
    m_hitNode->setContentSize({100, 100});
    m_hitNode->setAnchorPoint({0.5f, 0.5f});
    container->addChild(m_hitNode, 4);

    const ActivityController* trial = ActivityController::getInstance();
    // Must be set before refreshSpr, which colours the cell by it.
    m_canTouch = trial->m_freeAtk > 0 && trial->m_rewardMonster.empty();
    refreshSpr();

    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, added, &TrainingCell::onGetMsgAdded);
    observeOnStage(this, removed, &TrainingCell::onGetMsgRemoved);
    observeOnStage(this, allRemoved, &TrainingCell::onGetMsgAllRemoved);
    observeOnStage(this, startLining, &TrainingCell::onGetMsgStartLining);
    observeOnStage(this, startUseBuf, &TrainingCell::onGetMsgStartUseBuf);
    observeOnStage(this, cancelUseBuf, &TrainingCell::onGetMsgCancelUseBuf);
    observeOnStage(this, startAtk, &TrainingCell::onGetMsgStartAtk);
    return true;
}

void TrainingCell::refreshSpr()
{
    m_iconLayer->removeAllChildren();
    m_iconLayer->addChild(CCLoadSprite::createSprite(pictureOf(kindOf(m_idx))), 0, pictureTag);
    setCellState();
}

void TrainingCell::setCellState()
{
    CCCommonUtils::setSpriteGray(m_frameSpr, !m_canTouch);
    CCCommonUtils::setSpriteGray(dynamic_cast<Sprite*>(m_iconLayer->getChildByTag(pictureTag)), !m_canTouch);
    // A cell that can't be touched loses its particles too, so this must not be called on one that
    // should go on glowing.
    if (!m_canTouch)
        removeParticle();
}

// Effects

void TrainingCell::removeParticle()
{
    m_particleLayer->removeAllChildren();
}

void TrainingCell::showParByType()
{
    removeParticle();
    switch (kindOf(m_idx))
    {
    case normal:
        addParticles(m_particleLayer, {"Smeltingtest_Attack_2"});
        break;
    case lightning:
        addParticles(m_particleLayer, "Smeltingtest_lighting_", 2);
        break;
    default:
        addParticles(m_particleLayer, "Smeltingtest_fire_", 2);
        break;
    }
}

void TrainingCell::showSpePar()
{
    removeParticle();
    addParticles(m_particleLayer, "Smeltingtest_Bom_", 2);
}

void TrainingCell::showGlow()
{
    // The strengthened look replaces that of the kind, whatever the kind is.
    if (m_isUseBuf)
        showSpePar();
    else
        showParByType();
}

void TrainingCell::showBoomPar()
{
    removeParticle();
    addParticles(m_particleLayer, "SmeltUI_end_", 5);
    // The board burns the wire that leads on from this place in the chain.
    post(boom, m_linkPos);
}

// Touches: every cell sees each of them.

bool TrainingCell::isHit(Touch* touch) const
{
    // Once a chain has begun, cells of other kinds are not touchable and so never report, which
    // keeps them out of it.
    return m_canTouch && isTouchInside(m_hitNode, touch);
}

bool TrainingCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    const bool hit = isHit(touch);
    if (hit)
        post(touchBegan, m_idx);
    setScale(hit ? pressedScale : 1);
    // The touch is taken even when it misses, because a chain begun on another cell can only reach
    // this one if its moves arrive here.
    return true;
}

void TrainingCell::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    const bool hit = isHit(touch);
    if (hit)
    {
        ValueDict* where = ValueDict::create();
        where->set("pTouch", touch);
        where->set("m_idx", m_idx);
        // This is posted on each move within the cell, not just on entering. The board copes,
        // since going back to the last cell of the chain changes nothing.
        post(touchMoved, where);
    }
    setScale(hit ? pressedScale : 1);
}

void TrainingCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    setScale(1);
    if (isHit(touch))
        post(touchEnded, m_idx);
}

// What the board tells

void TrainingCell::onGetMsgStartLining(RefObject* kind)
{
    // Only cells of the kind the chain began with stay open; the others turn grey until
    // allRemoved.
    m_canTouch = kindOf(m_idx) == numberIn(kind);
    setCellState();
}

void TrainingCell::onGetMsgAdded(RefObject* place)
{
    const ValueDict* link = CCCommonUtils::castDict(place);
    if (link->getInt("idx") != m_idx)
        return;
    m_linkPos = link->getInt("pos");
    showGlow();
}

void TrainingCell::onGetMsgRemoved(RefObject* id)
{
    if (numberIn(id) != m_idx)
        return;
    m_linkPos = 0;
    removeParticle();
}

void TrainingCell::onGetMsgAllRemoved(RefObject* /*object*/)
{
    m_linkPos = 0;
    removeParticle();
    // Lifts the limit that startLining set.
    m_canTouch = true;
    setCellState();
}

void TrainingCell::onGetMsgStartUseBuf(RefObject* /*object*/)
{
    // Every cell notes the flag, so those linked later glow the right way; only those already
    // linked change at once.
    m_isUseBuf = true;
    if (m_linkPos > 0)
        showGlow();
}

void TrainingCell::onGetMsgCancelUseBuf(RefObject* /*object*/)
{
    m_isUseBuf = false;
    if (m_linkPos > 0)
        showGlow();
}

/** The chain explodes one cell after the other. */
void TrainingCell::onGetMsgStartAtk(RefObject* length)
{
    constexpr float allTogether = 0.4f;
    constexpr float longestStep = 0.1f;
    removeParticle();
    // Touches are shut off at once, but a linked cell keeps its colour until it has exploded.
    // Cells outside the chain turn grey immediately.
    m_canTouch = false;
    if (m_linkPos == 0)
        return setCellState();
    const int cells = numberIn(length);
    // The explosions are 0.1 seconds apart, or closer in long chains so that the last starts after
    // 0.4 at most. Three cells start at 0, 0.1 and 0.2; eleven cells get a step of 0.04. A single
    // cell has no step, which avoids dividing by zero.
    const float step = cells >= 2 ? std::min(allTogether / static_cast<float>(cells - 1), longestStep) : 0;
    // setCellState comes last: it greys the cell and, as touching is off, also takes the
    // explosion's particles away.
    runAction(Sequence::create(DelayTime::create(static_cast<float>(m_linkPos - 1) * step),
                               VoidCallback::create(this, &TrainingCell::showBoomPar),
                               DelayTime::create(0.1f),
                               VoidCallback::create(this, &TrainingCell::setCellState)));
}
