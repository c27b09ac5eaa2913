/*
 * Shows a bubble with one fixed line in an endless rhythm. The set-up loads the same layout as
 * TalkNoticeCell, swaps its label for one that wraps, and fits the background around it. Each time
 * the node enters the stage, the cycle of showing and hiding starts afresh.
 */
#include "scene/cropscene/WorldTaskTalkNotice.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/NineSprite.h"
#include "engine/input/Touch.h"
#include "engine/text/SystemLabel.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

namespace
{
constexpr float widest = 200;
constexpr float lowest = 80;
constexpr float marginX = 12;
constexpr float marginY = 10;
} // namespace

WorldTaskTalkNotice* WorldTaskTalkNotice::create()
{
    return createWith<WorldTaskTalkNotice>(&WorldTaskTalkNotice::init);
}

bool WorldTaskTalkNotice::init()
{
    CCBLoadFile("TalkNoticeCell", this, this);
    touchesOnStage(this, 1, Swallow::no);
    const std::string line = localText("7000059");
    m_msgLabel->setString(line);
    // Made without dimensions first, to learn how wide the line is unwrapped. The layout's label
    // lends its font and colour and is then hidden.
    SystemLabel* label = SystemLabel::create(line, m_msgLabel->getFontName(), m_msgLabel->getFontSize(), {},
                                             HorizontalAlignment::left, VerticalAlignment::bottom);
    label->setColor(m_msgLabel->getColor());
    const float width = std::min(label->getContentSize().width, widest);
    // The width is fixed and the height left open, so that a longer line wraps and grows downwards
    // in rows.
    label->setDimensions({width, 0});
    label->setAnchorPoint({0, 0.5f});
    m_bg9Spr->addChild(label);
    m_msgLabel->setVisible(false);

    const Size size(width + 2 * marginX, std::max(label->getContentSize().height + 2 * marginY, lowest));
    // Needs the old width, so it must run before setContentSize. From 300 to 224 the shift is (300
    // - 224 - 24) / 2 = 26.
    m_bg9Spr->moveBy((m_bg9Spr->getContentSize().width - size.width - 2 * marginX) / 2, 0);
    m_bg9Spr->setContentSize(size);
    label->setPosition(marginX, size.height / 2);
    return true;
}

bool WorldTaskTalkNotice::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_bg9Spr, m_msgLabel, m_touchNode);
}

void WorldTaskTalkNotice::onEnter()
{
    Node::onEnter();
    playTalkAct();
}

void WorldTaskTalkNotice::playTalkAct()
{
    // Entering the stage again would otherwise add a second cycle beside the first.
    m_touchNode->stopAllActions();
    // Visible for 6 seconds, hidden for 30, so a round takes 36.
    m_touchNode->runAction(RepeatForever::create(
        Sequence::create(VoidCallback::create(this, &WorldTaskTalkNotice::show), DelayTime::create(6),
                         VoidCallback::create(this, &WorldTaskTalkNotice::hide), DelayTime::create(30))));
}

bool WorldTaskTalkNotice::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    const Node* holder = m_touchNode->getParent();
    return holder && m_touchNode->boundingBox().containsPoint(holder->convertTouchToNodeSpace(touch));
}
