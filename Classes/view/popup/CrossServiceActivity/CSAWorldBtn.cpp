/*
 * Keeps an icon for the war between servers up to date once a second: the time left of the round,
 * a tip while protection lasts, and a second picture with particles when a target can be claimed.
 * init starts the timer only when a war is announced and the player is in it. Each tick compares
 * currentState with m_state, so updateState swaps picture and particles only on a change.
 */
#include "view/popup/CrossServiceActivity/CSAWorldBtn.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/QuestInfo.h"
#include "view/popup/CrossServiceActivity/ServerWar.h"
#include "view/shapes/Particles.h"

#include <algorithm>

CSAWorldBtn* CSAWorldBtn::create()
{
    return createWith<CSAWorldBtn>(&CSAWorldBtn::init);
}

bool CSAWorldBtn::init()
{
    loadLayout(this, "CSAWorldBtn");
    m_particleHolder = Node::create();
    m_particleHolder->setScale(0.8f);
    addChild(m_particleHolder);
    m_ckfEvent = ServerWar::announced();
    // init still succeeds without a war, but no timer runs then, and updateTime relies on this
    // because it dereferences m_ckfEvent unchecked.
    if (!m_ckfEvent || !GlobalData::shared()->crossKingdomFight)
        return true;
    // m_state is idle already; this call is for the picture, which updateTime sets on changes
    // only.
    updateState(idle);
    schedule(&CSAWorldBtn::updateTime, 1);
    playTimeline("Turn");
    return true;
}

bool CSAWorldBtn::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_icon, m_timeTxt, m_pNode, m_pTipTxt);
}

void CSAWorldBtn::updateTime(float /*seconds*/)
{
    const bool isRunning = ServerWar::phaseOf(*m_ckfEvent) == ServerWar::Phase::running;
    m_timeTxt->setString(isRunning ? CC_SECTOA(ServerWar::secondsLeftOfRound(m_ckfEvent->endTime)) : "");
    showProtection();
    if (const int state = currentState(); state != m_state)
        updateState(state);
}

void CSAWorldBtn::showProtection()
{
    constexpr int lastKingdom = 5000; // the war's servers have higher numbers
    const double left = ActivityController::getInstance()->m_ckfProtectTime - worldTime();
    const bool isProtected = left > 0 && player().currentServerId > lastKingdom;
    m_pNode->setVisible(isProtected);
    if (isProtected)
        m_pTipTxt->setString(localText("138080", {CC_SECTOA(static_cast<int>(left))}));
}

int CSAWorldBtn::currentState() const
{
    const auto& tasks = QuestController::getInstance()->m_ckfTasks;
    if (ServerWar::hasCompleteTarget())
        return rewarded;
    const bool hasTarget = std::ranges::any_of(tasks, [](const auto& task)
                                               { return task.second->type == QuestInfo::crossServer; });
    // A list holding nothing but other kinds of task keeps the state as it is; an empty list falls
    // back to idle.
    return hasTarget || tasks.empty() ? idle : m_state;
}

void CSAWorldBtn::updateState(int state)
{
    m_state = state;
    m_particleHolder->removeAllChildren();
    m_icon->setDisplayFrame(
        CCLoadSprite::loadResource(state == rewarded ? "csa_icon_03.png" : "csa_icon_01.png"));
    if (state != rewarded)
        return;
    addParticles(m_particleHolder, "RankingTarget_", 3);
}
