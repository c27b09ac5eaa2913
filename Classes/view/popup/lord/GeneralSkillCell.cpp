/*
 * Draws one skill with icon, frame, level and glow, and opens its details on a tap. The cell
 * listens for notices: a saved or refused level rewrites its label if the skill is its own, and a
 * reset sends one ball per level towards the top of the screen. That flight runs in two steps,
 * flyBallAni() and then playAni(), and puts its nodes into the fly layer rather than into the
 * cell. flyBall() is static, so that the list popup can use the same flight.
 */
#include "view/popup/lord/GeneralSkillCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/GeneralManager.h"
#include "controller/SoundController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/Sprite.h"
#include "model/GeneralInfo.h"
#include "model/GeneralSkillInfo.h"
#include "model/GlobalData.h"
#include "view/popup/lord/GeneralSkillUpdatePopUpView.h"
#include "view/popup/lord/SkillTexts.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"

#include <cmath>

GeneralSkillCell* GeneralSkillCell::create(GeneralSkillInfo* skill, GeneralInfo* lord, Node* flyLayer)
{
    return createWith<GeneralSkillCell>(&GeneralSkillCell::init, skill, lord, flyLayer);
}

bool GeneralSkillCell::init(GeneralSkillInfo* skill, GeneralInfo* lord, Node* flyLayer)
{
    m_skill = skill;
    m_lordUid = lord->uuid;
    m_flyLayer = flyLayer;
    loadLayout(this, "Generaltianfu_01");

    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(skill->skillId));
    m_picNode->addChild(icon);
    Sprite* frame = CCLoadSprite::createSprite(getClassFrame(skill->skillId));
    const Size size = icon->getContentSize();
    // The frame is shifted towards the icon's upper right corner: an icon of 100 by 100 puts it at
    // 30, 30.
    frame->setPosition(size.width / 2 - 20, size.height / 2 - 20);
    m_picNode->addChild(frame);
    showLevel();
    showLocked(skill->isLocked(), icon);

    // The touch is not swallowed, so the scroll view around the cell still gets it and a drag that
    // begins on a cell can scroll.
    touchesOnStage(this, 3, Swallow::no);
    observeOnStage(this, resetEffect, &GeneralSkillCell::flyBallAni, Missed::forget);
    observeOnStage(this, GeneralManager::saveSkillSuccess, &GeneralSkillCell::refresh);
    observeOnStage(this, GeneralManager::saveSkillFailed, &GeneralSkillCell::refresh);
    return true;
}

bool GeneralSkillCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_picNode, m_particleNode, m_touchLayer, m_lvLabel, m_nameLabel, m_skillItemBg, m_lvNode,
                 m_unlockEffectNode);
}

void GeneralSkillCell::showLocked(bool locked, Sprite* icon)
{
    std::string glow = "SkillIconGlowW_";
    if (locked)
    {
        m_nameLabel->setColor({166, 166, 166});
        m_lvLabel->setColor({166, 166, 166});
        CCCommonUtils::setSpriteGray(icon, true);
        CCCommonUtils::setSpriteGray(m_skillItemBg, true);
    }
    else
    {
        m_lvLabel->setColor({255, 255, 0});
        glow = m_skill->treeId == "50001"   ? "SkillIconGlowB_"
               : m_skill->treeId == "50002" ? "SkillIconGlowG_"
                                            : "SkillIconGlowR_";
    }
    // Old particles go first, so that a repeated call does not pile them up. Skills of type 9 or
    // lower get no glow.
    m_particleNode->removeAllChildren();
    if (m_skill->type > 9)
        addParticles(m_particleNode, glow, 4);
}

void GeneralSkillCell::showLevel()
{
    m_lvLabel->setString(std::to_string(m_skill->level) + "/" + std::to_string(m_skill->maxLevel));
}

bool GeneralSkillCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_touchLayer, touch);
}

// A release counts as a tap if the finger has hardly moved up or down, is still within the visible
// part of the scroll view, and the lord still exists. The distance is cut to a whole number, so
// 12.9 is still a tap and 13 is a drag. In another nesting of parents the cast yields null and the
// tap does nothing.
void GeneralSkillCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr int dragDistance = 12;
    // The picture of the tree lies two nodes deep in its scroll view.
    const Node* content = getParent() ? getParent()->getParent() : nullptr;
    const auto* view = content ? dynamic_cast<ScrollView*>(content->getParent()) : nullptr;
    if (static_cast<int>(movedY(touch)) <= dragDistance && view && view->isTouchInView(touch) &&
        GeneralManager::findGeneral(m_lordUid))
        clickOnCell();
}

void GeneralSkillCell::clickOnCell()
{
    SoundController::sharedSound()->playEffects("ui_confirm");
    openPopup(GeneralSkillUpdatePopUpView::create(m_skill, GeneralManager::findGeneral(m_lordUid)));
    tellGuide("FU_MO_BTN_1");
}

void GeneralSkillCell::refresh(RefObject* object)
{
    // The notice goes to every cell and carries a skill's id as text; the others ignore it.
    if (textIn(object) == m_skill->skillId)
        showLevel();
}

// What a change sets off

void GeneralSkillCell::showUnLockEffect(float delay)
{
    scheduleOnce(&GeneralSkillCell::addBoomb, delay);
}

void GeneralSkillCell::addBoomb(float /*seconds*/)
{
    addParticles(m_particleNode, "ScienceOut_", 8);
    CCBLoadFile("EnchantingSkill.ccbi", m_unlockEffectNode, nullptr);
}

Point GeneralSkillCell::getFlyStart() const
{
    // The cell's own layer scrolls, so its position has to pass through world coordinates to mean
    // the same spot in the fly layer.
    const Point middle = getPosition() + Point{90, 110};
    return m_flyLayer->convertToNodeSpace(getParent()->convertToWorldSpace(middle));
}

// Runs while the levels are still the old ones: the list popup posts the reset notice before it
// sets them to 0. The count is therefore taken here, and playAni() uses it 0.4 seconds later. A
// skill that was not learned sends nothing.
void GeneralSkillCell::flyBallAni(RefObject* /*object*/)
{
    if (m_skill->level <= 0 || !m_flyLayer)
        return;
    m_ballCount = m_skill->level; // it is 0 when they fly
    Node* carrier = Node::create();
    carrier->setPosition(getFlyStart());
    addParticles(carrier, "CrownUp_", 8);
    m_flyLayer->addChild(carrier, 10000);
    scheduleOnce(&GeneralSkillCell::playAni, 0.4f);
}

void GeneralSkillCell::playAni(float /*seconds*/)
{
    constexpr int manyBalls = 10;
    // The balls leave together and arrive one after another, because each flies 0.04 seconds
    // longer than the one before. Ten balls take 0.5 to 0.86 seconds; twelve start from the
    // shorter 0.35 and end at 0.79, so that many balls do not drag on.
    const float first = m_ballCount > manyBalls ? 0.35f : 0.5f;
    for (int i = 0; i < m_ballCount; ++i)
        flyBall(m_flyLayer, getFlyStart(), first + 0.04f * static_cast<float>(i),
                Spawn::create(Sequence::create(DelayTime::create(0.3f), ScaleTo::create(0.5f, 0.3f)),
                              Sequence::create(DelayTime::create(0.3f), FadeOut::create(0.5f))),
                false);
}

void GeneralSkillCell::flyBall(Node* layer, const Point& start, float duration, FiniteTimeAction* look,
                               bool hidden)
{
    const auto whole = [](const Point& point) { return Point{std::trunc(point.x), std::trunc(point.y)}; };
    const Point from = whole(start);
    // The goal is a fixed world point, 150 beyond the layer's height, turned into the layer's
    // coordinates.
    const Point to = whole(layer->convertToNodeSpace({320, layer->getContentSize().height + 150}));
    // The carrier moves and turns while the ball inside it scales and fades, so the caller's look
    // does not interfere with the path.
    Node* carrier = Node::create();
    carrier->setPosition(from);
    Sprite* ball = CCLoadSprite::createSprite("skill_fly_ball.png");
    // A hidden ball needs a look that fades it in, or it flies unseen.
    if (hidden)
        ball->setOpacity(0);
    carrier->addChild(ball, 1000);
    ball->runAction(look);

    GlobalData* random = GlobalData::shared();
    const auto bend1 = static_cast<float>(random->getRand(30, 60));
    const auto bend2 = static_cast<float>(random->getRand(30, 60));
    // Both bends go to the same side, so the path bows out once, left or right. From x 100 with a
    // bend of 40 to the left, the first control point lies at x 60 on the height of the start.
    const float side = random->getRand(1, 100) % 2 ? -1 : 1;
    const BezierPoints path = {{from.x + side * bend1, from.y}, {to.x + side * bend2, to.y}, to};
    // A ball whose angle is below 15 either way is not turned; otherwise an angle of 60 turns it
    // by 30. The turn is over after 0.7 of the flight.
    const float angle = CCMathUtils::getAngle(from, to);
    carrier->runAction(
        Spawn::create(Sequence::create(BezierTo::create(duration, path), DelayTime::create(0.05f)),
                      RotateTo::create(0.7f * duration, std::abs(angle) < 15 ? 0 : 90 - angle)));
    layer->addChild(carrier, 10000);
}
