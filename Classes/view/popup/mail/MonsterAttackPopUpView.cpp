/*
 * Fills the report of one monster hunt and lets the player claim its chest with a tap. The set-up
 * places the sections and hides the first-kill hint before the mail's content is shown or fetched;
 * refreshView then writes the captions, the portrait and the chest. A tap on the chest plays a
 * burst, sends the request and hides the chest. Whether the chest is seen hangs on two things, the
 * running claim and the mail's reward status.
 */
#include "view/popup/mail/MonsterAttackPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/MailUpkeepCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/AnimationManager.h"
#include "engine/particle/ParticleBatchNode.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

MonsterAttackPopUpView* MonsterAttackPopUpView::create(MailInfo* mail)
{
    return createWith<MonsterAttackPopUpView>(&MonsterAttackPopUpView::init, mail);
}

bool MonsterAttackPopUpView::init(MailInfo* mail)
{
    constexpr bool isHDPanel = false; // its lengths are a telephone's
    // A failed start ends here, before any bound node below is touched.
    if (!initReader(mail, "MonsterAttackReportCCB", isHDPanel))
        return false;
    useSheets(this, {105});
    stretchFrame();
    setTitleName(plainLine(mail->fromName, 30));
    // The first-kill and player sections share this height, 8 below the upper one at -300. The
    // column shown is then 300 + 308 = 608 long.
    constexpr float firstY = -308;
    moveIntoColumn(m_upNode, -300);
    moveIntoColumn(m_firstNode, firstY);
    moveIntoColumn(m_playerNode, firstY);
    showColumn(300 - firstY);
    m_firstKillHint->setString(localText("103759"));
    m_firstKillHint->setVisible(false);
    m_battleBtn->setVisible(player().gmFlag == 1);
    observeOnStage(this, MailController::rewardTaken, &MonsterAttackPopUpView::showChest);
    showOrFetch();
    return true;
}

bool MonsterAttackPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return StretchedReader::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_upNode, m_firstNode, m_playerNode, m_totalText, m_loseText, m_woundedText,
                        m_surplusText, m_title1, m_firstKillHint, m_chest1, m_picNode1, m_particleNode,
                        m_selfCoord, m_battleBtn);
}

void MonsterAttackPopUpView::refreshView()
{
    m_title1->setString(localText("103702"));
    m_totalText->setString(localText("108600", {""}));
    m_loseText->setString(localText("105544"));
    m_woundedText->setString(localText("105545"));
    m_surplusText->setString(localText("105546"));
    m_picNode1->addChild(CCCommonUtils::setSpriteMaxSize(createPortrait(player().pic), 90));
    showChest(nullptr);
    playTimeline("Loop");
}

void MonsterAttackPopUpView::showChest(RefObject* /*object*/)
{
    // Hidden while a claim runs and once the status is 1. As ccTouchEnded claims only from a
    // visible chest, this also keeps a second tap from sending the request again.
    m_chest1->setVisible(!m_isClaiming && m_mail->rewardStatus != 1);
}

bool MonsterAttackPopUpView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Visibility of the chest is not asked here but when the touch ends.
    return isTouchInside(m_chest1, touch) || isTouchInside(m_selfCoord, touch);
}

void MonsterAttackPopUpView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTap(touch, 10))
        return;
    if (m_chest1->isVisible() && isTouchInside(m_chest1, touch))
        claim();
    else if (isTouchInside(m_selfCoord, touch))
    {
        // Popups close only if a map is already shown; the change to the world scene is asked for
        // either way.
        if (shownMap()) // it lies below
            PopupViewController::getInstance()->removeAllPopupView();
        SceneController::getInstance()->gotoScene(SceneController::sceneWorld, false, true);
    }
}

void MonsterAttackPopUpView::claim()
{
    // The burst starts at once, without waiting for the server's answer.
    playBurst();
    request(this, new MailGetRewardCommand(m_mail->uid, m_mail->type))
        .sets(m_isClaiming)
        .orElse(&MonsterAttackPopUpView::showChest)
        .send();
    // Must follow the request, which is given m_isClaiming to set: showChest reads that flag.
    showChest(nullptr);
}

void MonsterAttackPopUpView::playBurst()
{
    ParticleBatchNode* batch = ParticleController::createParticleBatch();
    // Without a batch there is no burst and no clean-up to schedule, but the claim goes on.
    if (!batch)
        return;
    addParticles(batch, "Capacity_", 5);
    m_particleNode->addChild(batch);
    // After 0.4 seconds everything under m_particleNode is removed, not just this batch.
    runAction(Sequence::create(DelayTime::create(0.4f),
                               VoidCallback::create(this, &MonsterAttackPopUpView::removeParticle)));
}

void MonsterAttackPopUpView::removeParticle()
{
    m_particleNode->removeAllChildren();
}
