/*
 * Keeps the line that names the quest to work on, or a finished one whose reward waits, and holds
 * back mail tips until their time. onQuestStateUpdate rebuilds the line from the quest controller
 * and hands the quest to one of two drawing methods, which share the icon's place and the way the
 * bar is sized. A badge with the number of finished quests jumps in a loop that starts itself
 * again.
 */
#include "view/popup/hud/UIComponent.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/RollingText.h"
#include "Net/command/QuestCommands.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/ParticleController.h"
#include "controller/QuestController.h"
#include "controller/RewardController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/NineSprite.h"
#include "engine/particle/ParticleBatchNode.h"
#include "engine/text/SystemLabel.h"
#include "scene/cropscene/TaskGiftCCB.h"
#include "view/popup/alliance/AllianceAni.h"
#include "view/popup/hud/UIComponentOpening.h"

#include <algorithm>

// The quest line: the quest to work on, or one whose reward waits

static constexpr int iconTag = 1000;
// Height of the quest bar. The bubble is made 14 higher, and the icon's centre lies half of this
// below the origin, at -28.
static constexpr float lineHeight = 56;

static RollingText* createName(const QuestInfo* quest, int width)
{
    ValueArray* texts = ValueArray::create();
    texts->add(quest->name);
    return RollingText::create(texts, width, {255, 255, 255});
}

// A finished quest ends the method early: the badge then stays hidden and m_curQuest keeps its old
// value.
void UIComponent::onQuestStateUpdate(RefObject* /*object*/)
{
    if (isCoveredByChat())
        return;
    QuestController* quests = QuestController::getInstance();
    m_questTipBG->setVisible(false);
    m_questNameNode->removeAllChildren();
    QuestInfo* quest = m_curTaskId.empty() ? nullptr : quests->getQuestByTaskId(m_curTaskId);
    // An empty id, or one that leads to no quest, leaves the choice to the recommendation.
    if (!quest)
        quest = quests->getRecommendQuestNew();
    if (quest && quest->state == 1)
    {
        showFinishedQuest(quest);
        return;
    }

    // From here on a remembered quest that is not finished gives way to the recommended one, whose
    // id is remembered and sent in its place.
    quest = quests->getRecommendQuestNew();
    if (quest)
    {
        m_curTaskId = quest->id;
        (new UpdateUserTaskId(m_curTaskId))->sendAndRelease();
    }
    // Must be worked out before m_curQuest is overwritten. The very first quest is no change,
    // while running out of quests is one.
    const bool changed = m_curQuest && m_curQuest != quest;
    m_curQuest = quest;
    m_questGoldNode->removeAllChildren();
    m_taskBar->setVisible(quest);
    if (quest)
    {
        showRecommendedQuest(quest);
    }
    else
    {
        m_TaskBubble->removeChildByTag(iconTag);
        m_TaskBubble2->removeAllChildren(); // nothing to highlight
    }

    const int finished = quests->getCompleteQuestNum();
    // The jumping renews itself without end, so an earlier loop has to stop before playQusetTiAnim
    // starts another.
    m_questTipNode->stopAllActions();
    m_questTipBG->setVisible(finished > 0);
    m_questTipNum->setString(finished > 0 ? CC_ITOA(finished) : "");
    if (finished > 0)
    {
        m_questTipBG->setZOrder(1);
        m_questTipNum->setZOrder(2);
        playQusetTiAnim();
    }

    if (changed)
    {
        m_questAnimNode->removeAllChildren();
        ParticleController::initParticle();
        if (ParticleBatchNode* batch = ParticleController::createParticleBatch())
        {
            for (int i = 1; i <= 6; ++i)
                if (Node* particle =
                        ParticleController::createParticle(CCCommonUtils::format("Capacity_%d", i), {150, 0}))
                {
                    particle->setAnchorPoint({0, 0});
                    batch->addChild(particle);
                }
            m_questAnimNode->addChild(batch);
        }
        questBGHideAction();
    }
    // Reads the text of m_questTipNum, so it has to come after that is written.
    refreshAllTipsNum();
}

// Replaces the last icon, which it finds by its tag, and leaves the bubble's other children in
// place.
void UIComponent::showQuestIcon(Node* icon)
{
    icon->setPosition(icon->getContentSize().width / 2 - 5, -lineHeight / 2);
    m_TaskBubble->removeChildByTag(iconTag);
    m_TaskBubble->addChild(icon, 0, iconTag);
}

void UIComponent::showFinishedQuest(QuestInfo* quest)
{
    RollingText* name = createName(quest, 330);
    name->setPosition(55, 8);
    // Caps the bar's growth: a name 200 wide gives a bar of 272, one 500 wide gives 324 + 72 =
    // 396.
    const auto width = static_cast<float>(std::min(name->getWidth(), 324));
    m_questNameNode->addChild(name);
    addTaskBubble2(width + 72, lineHeight + 14);
    m_taskBar->setContentSize({width + 72, lineHeight});
    m_taskBar->setVisible(true);

    Sprite* icon = CCLoadSprite::createSprite("com1001_renwudi.png");
    showQuestIcon(icon);
    SystemLabel* reward = SystemLabel::create(localText("7100093"), "", 18, {}, HorizontalAlignment::left);
    reward->setAnchorPoint({0, 0.5F});
    reward->setPosition(name->getPositionX(), -14);
    reward->setColor({0, 255, 0});
    m_questNameNode->addChild(reward);
    if (Node* gift = TaskGiftCCB::create())
    {
        gift->setPosition(icon->getContentSize().width / 2, icon->getContentSize().height / 2 + 5);
        icon->addChild(gift);
    }
}

void UIComponent::showRecommendedQuest(QuestInfo* quest)
{
    RollingText* name = createName(quest, 390);
    // Leaves more room than a finished quest gets: the bar may reach 384 + 72 = 456.
    const auto width = static_cast<float>(std::min(name->getWidth(), 384));
    m_taskBar->setContentSize({width + 72, lineHeight});
    addTaskBubble2(width + 72, lineHeight + 14);
    m_questNameNode->addChild(name);

    Sprite* icon = CCLoadSprite::createSprite("com1001_renwudi.png");
    Sprite* mark = CCLoadSprite::createSprite("com1001_tanhao.png");
    mark->setPosition(icon->getContentSize().width / 2, icon->getContentSize().height / 2);
    icon->addChild(mark);
    showQuestIcon(icon);
    name->setPositionX(icon->getContentSize().width - 8);
    checkShowQuestPrc();

    for (const ValueDict* reward : recordsOf(quest->reward))
    {
        if (reward->getInt("type") != RewardController::gold)
            continue;
        if (AllianceAni* sparkles = AllianceAni::create())
        {
            if (sparkles->m_alliance)
                sparkles->m_alliance->setVisible(false);
            m_questGoldNode->addChild(sparkles);
        }
        // One set of sparkles will do, however many gold rewards there are.
        break;
    }
    if (!m_questContextBG1->isVisible() && !GuideController::share()->isInTutorial())
        playQuestRect();
}

void UIComponent::onQuestRemove(RefObject* /*object*/)
{
    onQuestStateUpdate(nullptr);
}

void UIComponent::questBGHideAction()
{
    m_questNameNode->setVisible(true);
}

// Three rounds of 0.8 seconds, up to 41, down to 21 and back to 31, then 5 seconds of rest; after
// 7.4 seconds the callback starts the next turn. This goes on until the node's actions are
// stopped.
void UIComponent::playQusetTiAnim()
{
    const auto jumpTo = [](float y) { return EaseExponentialIn::create(MoveTo::create(0.2F, {24, y})); };
    m_questTipNode->runAction(Sequence::create(
        Repeat::create(
            Sequence::create(jumpTo(41), DelayTime::create(0.2F), jumpTo(21), MoveTo::create(0.2F, {24, 31})),
            3),
        DelayTime::create(5), VoidCallback::create(this, &UIComponent::playQusetTiAnimFinish)));
}

void UIComponent::playQusetTiAnimFinish()
{
    m_questTipNode->setPosition(24, 31);
    playQusetTiAnim();
}

// Mails that are told of later

void UIComponent::onShowHintTips(RefObject* object)
{
    // The object has to be a dictionary; its delayTime is the wait in seconds.
    ValueDict* tip = CCCommonUtils::castDict(object);
    Node* clock = Node::create();
    clock->setUserObject(tip); // keeps it
    addChild(clock);
    // The callback gets the tip as a bare pointer, so the clock that holds it may go only
    // afterwards: RemoveSelf stands last. With a clock for each tip, several can wait side by
    // side.
    clock->runAction(Sequence::create(DelayTime::create(static_cast<float>(tip->getDouble("delayTime"))),
                                      NodeDataCallback::create(this, &UIComponent::showHintTips, tip),
                                      RemoveSelf::create()));
}

void UIComponent::showHintTips(Node* /*node*/, void* data)
{
    const auto* tip = static_cast<ValueDict*>(data);
    MailController::getInstance()->showMailTips(tip->getText("mailId"), tip->getText("reportUid"));
}
