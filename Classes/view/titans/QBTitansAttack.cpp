/*
 * Runs the fight: taps and a one-second tick both strike through attackMonster, which takes the
 * damage from the model and redraws the bars, and playHitEffect then shows the blow. The tick also
 * renews the allowance of taps, brings button and gold box up to date and reports to the server at
 * intervals. During the tutorial a touch goes through guideTouch, which acts only on what the
 * current step is about.
 */
#include "view/titans/QBTitansPopupView.h"

#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/TitansCommands.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "engine/text/BitmapLabel.h"
#include "model/GlobalData.h"
#include "view/guiExt/ButtonLightEffect.h"
#include "view/shapes/FrameEffect.h"
#include "view/titans/QBTitansAwardUI.h"
#include "view/titans/QBTitansModel.h"
#include "view/titans/QBTitansMosterUI.h"
#include "view/titans/QBTitansTalkUI.h"
#include "view/utils/ui/QBTouchEventUtils.h"

// The fight: blows are struck at once, and the server hears from time to time how it stands.

namespace
{
// Each tap on the titan raises m_curNum and the tick sets it back to 0, so the 13th tap between
// two ticks strikes no more.
constexpr int mostTaps = 12; // in a second
constexpr int ticksBetweenReports = 10;

QBTitansModel* model()
{
    return QBTitansModel::shared();
}
} // namespace

// Touches. The buttons and the list get the same ones.

bool QBTitansPopupView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void QBTitansPopupView::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    // While checkInCD holds, only a touch on the box gets through; for such a touch it is not even
    // asked.
    if (!isTouchInside(m_touchBox, touch) && checkInCD())
        return;
    if (m_inTutorial)
        guideTouch(touch, event);
    else
        ccTouchExt(touch, event);
}

void QBTitansPopupView::guideTouch(Touch* touch, TouchEvent* event)
{
    const auto isOn = [touch](Node* node) { return isTouchInside(node, touch); };
    switch (m_guideStep)
    {
    case prizeStep:
        if (!isOn(m_pNodeTutorial1))
            return;
        playNumberEffect();
        tellGuide("TITAN_pLblRemainMoney");
        break;
    case titanStep:
        if (!isOn(m_pNMonsterTu))
            return;
        // Up to level 1 and without automatic strikes the tap is a real blow and the step stays
        // open for more of them. Otherwise one tap ends the tutorial.
        if (!model()->getIsAutoKill() && model()->getCurrentLv() <= 1)
        {
            ccTouchExt(touch, event); // the step ends with the titan
            return;
        }
        tellGuide("TITAN_pNodeMoster");
        endTutorial();
        break;
    case boxStep:
        if (!isOn(m_touchBox))
            return;
        tellGuide("TITAN_baoxiang");
        openAwards();
        // Only the flag is dropped here. Unlike endTutorial, this leaves the guide and the model's
        // setIsFriAdd value as they are.
        m_inTutorial = false;
        break;
    case returnStep:
        if (!isOn(m_pNodeTuReturn))
            return;
        tellGuide("TITAN_return");
        ccTouchExt(touch, event);
        break;
    case friendStep:
        if (isOn(m_pNMonsterTu))
            ccTouchExt(touch, event);
        break;
    default: // the start button tells by itself
        break;
    }
}

void QBTitansPopupView::endTutorial()
{
    m_inTutorial = false;
    // Any other value holds back the reports in onOneSecondTick; 0 lets them go out again.
    model()->setIsFriAdd(0);
    GuideController::share()->setGuide("");
}

// The first node hit takes the touch, so where the bag lies over the titan the bag opens and no
// blow falls.
void QBTitansPopupView::ccTouchExt(Touch* touch, TouchEvent* /*event*/)
{
    if (QBTouchEventUtils::hitTest(m_pImgBag, touch))
    {
        openAwards();
    }
    else if (QBTouchEventUtils::hitTest(m_pMosterUI, touch))
    {
        if (!model()->getIsSartStatus())
            return;
        if (++m_curNum > mostTaps)
        {
            LOG_INFO(" 点击太快了！ curNUm = %d, maxNum=%d", m_curNum, mostTaps);
            return;
        }
        playHitEffect(attackMonster(true), touch->getLocation(), false);
    }
    else if (QBTouchEventUtils::hitTest(m_autoTouchNode, touch))
    {
        if (model()->getIsAutoKill())
            model()->autoKillOn = !model()->autoKillOn;
        else
            hint("10017001");
    }
}

void QBTitansPopupView::openAwards()
{
    LOG_INFO("领奖啊！");
    openPopup(QBTitansAwardUI::create());
}

// Blows

int QBTitansPopupView::attackMonster(bool manual)
{
    // The model decides on the damage. At 0 neither titan nor bars change, and only the sound is
    // heard.
    const int damage = model()->attackMoster(manual);
    if (damage != 0)
    {
        m_pMosterUI->play(STATUS_HIT, STATUS_NORMAL);
        setTwoBar();
        // A fallen titan stops the tick, and with it automatic blows and reports, until
        // setupOneSecondtick(true) starts it again.
        if (model()->getMosterVO()->hp <= 0)
            setupOneSecondtick(false);
    }
    SoundController::sharedSound()->playEffects("Blade_PikeSlash");
    return damage;
}

void QBTitansPopupView::setupOneSecondtick(bool on)
{
    // Taken off in both cases, so that switching on twice still leaves one timer.
    unschedule(&QBTitansPopupView::onOneSecondTick);
    if (on)
        schedule(&QBTitansPopupView::onOneSecondTick, 1);
}

/** It also runs, and reports, while nobody fights. */
void QBTitansPopupView::onOneSecondTick(float /*seconds*/)
{
    setAttackNum();
    if (!m_inTutorial)     // which hides the button
        setBtnOKVisible(); // a report may have ended the fight
    if (m_pNodeBoxPar->isVisible() != (model()->getAwardMoney() > 0))
        onAwardTitansCallback(nullptr); // or told that the gold is paid, whose own answer was lost
    m_curNum = 0;
    // An automatic blow may fell the titan and take this tick off the schedule; the rest of this
    // call still runs, the report included.
    const bool isAutoKill = model()->getIsAutoKill();
    if (isAutoKill)
        playHitEffect(attackMonster(false), {}, true);
    showAutoKillSigns(isAutoKill);
    ++m_tickCount;
    // The count is raised first, so 1 to 10 return here and the 11th tick goes on. While
    // getIsFriAdd is not 0 the count keeps growing, and once past 10 the report follows on the
    // first tick after that value is 0 again.
    if (model()->getIsFriAdd() != 0 || m_tickCount <= ticksBetweenReports)
        return;
    m_tickCount = 0;
    // The count has started anew even if checkInCD stops this report, so the next chance comes 11
    // ticks later.
    if (!checkInCD())
        (new QBTitansAttackCommand(0, 0))->sendAndRelease();
}

void QBTitansPopupView::playHitEffect(int damage, const Point& point, bool automatic)
{
    constexpr int pictures = 4;
    constexpr float pictureTime = 0.042f;
    if (damage <= 0)
        return;
    if (BitmapLabel* number = BitmapLabel::create(CC_ITOA_K(static_cast<long>(damage)), "titans_fnt.fnt"))
    {
        number->setPosition(0, 100);
        m_pNodeMoster->addChild(number);
        // The number rises for 0.5 seconds. Beside that it waits 0.25, fades for 0.2 and is
        // removed at 0.45, just before the rise would end.
        number->runAction(Spawn::create(
            MoveTo::create(0.5f, {0, 200}),
            Sequence::create(DelayTime::create(0.25f), FadeOut::create(0.2f), RemoveSelf::create())));
    }
    Sprite* hit =
        createFrameEffect(m_isHitLeft ? "m_h_l_%05d.png" : "m_h_r_%05d.png", pictures, 1.5f, pictureTime);
    hit->setPosition(0, 20);
    m_pNodeMoster->addChild(hit);
    // Left and right pictures take turns, whether the blow was tapped or automatic.
    m_isHitLeft = !m_isHitLeft;
    playHeadEffect(m_pImgHead->getParent(), true, 20);
    // An automatic blow has no finger behind it, so its point means nothing and the slash is left
    // out.
    if (automatic)
        return;
    Sprite* slash = createFrameEffect("s_%05d.png", pictures, 1.5f, pictureTime);
    // The touch is given in world coordinates, but the slash needs those of its parent.
    slash->setPosition(m_pNodeMoster->convertToNodeSpace(point));
    m_pNodeMoster->addChild(slash);
}

void QBTitansPopupView::playHeadEffect(Node* node, bool vertical, int amplitude)
{
    if (!node || node->numberOfRunningActions() > 0) // two at once would carry it away
        return;
    const auto far = static_cast<float>(amplitude);
    const Point way = vertical ? Point(0, far) : Point(far, 0);
    // Out and back by the same way, so the node ends where it began: amplitude 20 upwards is (0,
    // 20), then (0, -20).
    node->runAction(
        Sequence::create(MoveBy::create(0.1f, way), MoveBy::create(0.05f, Point(-way.x, -way.y))));
}

// Light over the prize, and what the titan says

void QBTitansPopupView::playNumberEffect()
{
    if (!m_pNumLightEffect)
    {
        m_pNumLightEffect = ButtonLightEffect::create({140, 44}, {255, 255, 255}, false, 0, 0);
        m_pNumLightEffect->setPosition(125, 20);
        m_pNodeTutorial1->addChild(m_pNumLightEffect);
    }
    m_pNumLightEffect->setVisible(true);
    m_pNumLightEffect->playEffect();
    scheduleOnce(&QBTitansPopupView::DelayCallNumEffect, 0.3f);
}

void QBTitansPopupView::DelayCallNumEffect(float /*seconds*/)
{
    // Scheduled by playNumberEffect, which has made the light by then.
    m_pNumLightEffect->stopEffect();
    m_pNumLightEffect->setVisible(false);
}

void QBTitansPopupView::playTalkUI()
{
    if (!m_pTalkUI)
        m_pTalkUI = QBTitansTalkUI::create();
    // A node can have only one parent. If the talk is still on show, its 2 seconds simply run on.
    if (m_pTalkUI->getParent())
        return;
    m_pTalkUI->setup();
    m_pTalkUI->setPosition(400, 400);
    addChild(m_pTalkUI);
    m_pTalkUI->runAction(Sequence::create(DelayTime::create(2), RemoveSelf::create()));
}
