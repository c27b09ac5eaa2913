/*
 * Animates the player's power and redraws what goes with it: flying gains, pulsing resource icons,
 * bursts of particles, the portrait and the VIP level. controllerPowerAni starts a count that
 * playPowerAni carries on tick by tick, while a sequence of actions pulses the same label;
 * whichever ends first leads through playPowerAniEnd to playPowerAniEnd2. That last step clears
 * m_isPowerAni and makes the current total the base of the next gain.
 */
#include "view/popup/hud/UIComponent.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/layout/AnimationManager.h"
#include "model/GlobalData.h"
#include "view/guiExt/FlyCBuildTitleView.h"
#include "view/guiExt/FlyCBuildView.h"
#include "view/popup/offers/VipUtil.h"
#include "view/shapes/Particles.h"

#include <algorithm>

// The power counts up to its new total while its figure pulses

static constexpr float countInterval = 0.05F;

static void showNumber(CCLabelQJBMFont* label, double number)
{
    label->setString(CC_CMDITOAL(static_cast<long>(integerOf(std::max(number, 0.0)))));
}

// A request that comes during a count is dropped; the running count looks at the total again when
// it ends.
void UIComponent::playAddPowerAni(RefObject* /*object*/)
{
    if (!m_isPowerAni)
        controllerPowerAni();
}

void UIComponent::controllerPowerAni()
{
    constexpr int mostPulses = 9;
    m_isPowerAni = true;
    player().powerAfterUpdate = player().getTotalPower();
    m_powerTarget = player().powerAfterUpdate;
    m_powerShown = player().powerBeforeUpdate;
    // Without an earlier total the count starts from the target less the announced gain: a target
    // of 5,000 with a gain of 200 starts at 4,800. The lower bound is 1.
    if (m_powerShown < 1 && m_powerGain > 0)
        m_powerShown = std::max(m_powerTarget - m_powerGain, 1.0);

    const long long gain = integerOf(m_powerTarget - player().powerBeforeUpdate);
    // About one pulse for two points of gain, at least one and at most nine: a gain of 7 gives (7
    // + 1) / 2 = 4 pulses, a gain of 1,000 gives 9.
    const int pulses = gain < 2 * mostPulses ? static_cast<int>(std::max(1LL, (gain + 1) / 2)) : mostPulses;
    // Aims at two ticks for a pulse: 1,000 / 18 gives steps of 55, so 19 ticks reach the target.
    // The lower bound keeps the count moving where the division gives 0, as 7 / 8 does.
    m_powerStep = static_cast<int>(std::max(1LL, gain / (2 * pulses)));

    m_power->runAction(Sequence::create(
        DelayTime::create(1),
        Repeat::create(Sequence::create(ScaleTo::create(0.1F, 1.4F, 1.3F), ScaleTo::create(0.1F, 1)), pulses),
        ObjectCallback::create(this, &UIComponent::playPowerAniEnd), DelayTime::create(0.3F),
        ObjectCallback::create(this, &UIComponent::playPowerAniEnd2)));
    unschedule(&UIComponent::playPowerAni);
    playPowerEffect(0);
    schedule(&UIComponent::playPowerAni, countInterval);
}

// The last step may overshoot the target; the tick after it writes the exact total.
void UIComponent::playPowerAni(float /*seconds*/)
{
    if (m_powerShown < m_powerTarget)
    {
        m_powerShown += m_powerStep;
        showNumber(m_power, m_powerShown);
        return;
    }
    // The total may have grown since the count began, and the end must not fall behind it.
    m_powerTarget = std::max(m_powerTarget, player().getTotalPower());
    m_powerShown = m_powerTarget;
    showNumber(m_power, m_powerShown);
    unschedule(&UIComponent::playPowerAni);
    // Stops the pulses together with their own closing callbacks, which the shorter sequence below
    // replaces.
    m_power->stopAllActions();
    m_power->runAction(Sequence::create(
        DelayTime::create(0.1F), ObjectCallback::create(this, &UIComponent::playPowerAniEnd),
        DelayTime::create(0.3F), ObjectCallback::create(this, &UIComponent::playPowerAniEnd2)));
}

void UIComponent::playPowerAniEnd(RefObject* /*object*/)
{
    showNumber(m_power, player().getTotalPower());
    unschedule(&UIComponent::playPowerAni);
    m_powerGain = 0;
}

// Runs 0.3 seconds after playPowerAniEnd and ends the time in which playAddPowerAni drops
// requests.
void UIComponent::playPowerAniEnd2(RefObject* /*object*/)
{
    showNumber(m_power, player().getTotalPower());
    m_isPowerAni = false;
    // The next gain counts up from the total that shows now, with what came while this one counted.
    player().powerBeforeUpdate = player().powerAfterUpdate = player().getTotalPower();
}

void UIComponent::playPowerEffect(float /*seconds*/)
{
    if (!m_powerEffectCCB)
        return;
    if (auto* timelines = dynamic_cast<AnimationManager*>(m_powerEffectCCB->getUserObject()))
        timelines->runAnimationsForSequenceNamed("FadeIn");
}

// Gains that fly up

void UIComponent::showFlyCBView(int exp, int power)
{
    // Kept even without a view to show it, since controllerPowerAni may need it to find its
    // starting point.
    m_powerGain = power;
    if (m_flyCBView)
        m_flyCBView->onShowInfo(exp, power);
}

void UIComponent::showFlyCBViewPower(int power)
{
    if (m_flyCBView)
        m_flyCBView->onShowPowerInfo(power);
}

void UIComponent::showFlyCBTitleView(const std::string& title, int exp, int power)
{
    m_powerGain = power;
    if (m_flyCBTitleView)
        m_flyCBTitleView->onShowInfo(title, exp, power);
}

void UIComponent::showFlygold() {}

Node* UIComponent::getFlyAddResourceNode()
{
    return m_flyAddResouceNode;
}

void UIComponent::playIconByType(int type)
{
    const std::pair<int, Node*> icons[] = {{0, m_woodIcon}, {1, m_stoneIcon},       {2, m_ironIcon},
                                           {3, m_foodIcon}, {20, m_dragonFoodIcon}, {21, m_dragonGoldIcon}};
    // A type outside the table pulses nothing, and an icon that is not bound is skipped.
    for (const auto& [iconType, icon] : icons)
        if (iconType == type && icon)
            icon->runAction(Sequence::create(ScaleTo::create(0.1F, 0.9F), ScaleTo::create(0.1F, 1)));
}

// Puts the particles under a node of their own, so that onPlayParticleEnd can remove the whole
// burst after half a second and leave the holder's other children alone.
static void burst(UIComponent* hud, Node* holder, const char* prefix)
{
    Node* particles = Node::create();
    holder->addChild(particles);
    addParticles(particles, prefix, 5);
    particles->runAction(Sequence::create(DelayTime::create(0.5F),
                                          NodeCallback::create(hud, &UIComponent::onPlayParticleEnd)));
}

void UIComponent::onPlayExpParticle(RefObject* /*object*/)
{
    burst(this, m_expParticleNode, "Collection_exp_");
}

void UIComponent::onPlayPowerParticle(RefObject* /*object*/)
{
    burst(this, m_powerParticleNode, "Collection_fig_");
}

void UIComponent::onPlayParticleEnd(Node* node)
{
    node->stopAllActions();
    node->removeFromParent();
}

// The player's looks

void UIComponent::onChangePic(RefObject* /*object*/)
{
    constexpr int size = 77;
    m_pic->removeAllChildren();
    Sprite* head = CCLoadSprite::createSprite(player().getPic(), true);
    CCCommonUtils::setSpriteMaxSize(head, size, true);
    m_pic->addChild(head);
    if (!m_headImgNode)
        m_headImgNode = ZVHeadImgNode::create();
    if (player().isUseCustomPic())
        m_headImgNode->initHeadImgUrl2(m_pic, player().getCustomPicUrl(), 1, size, true);
}

void UIComponent::refreshVIPStatus(RefObject* /*object*/)
{
    refreshVIPStatus(0.F);
}

void UIComponent::refreshVIPStatus(float /*seconds*/)
{
    constexpr int lastPointsWithoutVip = 499;
    const int points = player().vipPoints;
    // With 499 points or fewer the text stays as it was.
    if (points > lastPointsWithoutVip)
        m_vipText->setString(localText("103001", {CC_ITOA(VipUtil::getVipLevel(points))}));
    CCCommonUtils::setNodeShow(false, 2, m_sprVipHui.getObject(), m_sprVip.getObject());
}
