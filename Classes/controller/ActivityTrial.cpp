/*
 * Mirrors the server's state of the trial in members and tells the views about changes. The
 * replies that carry a trialField pass it through takeTrial to parseTrialInfo, and a message is
 * posted after the new state is in place. getMyTrialState works out the stage from the monster,
 * its blood, the attacks left and a waiting chest. Rewards are either added at once by takeReward
 * or handed to a chest view by openChest.
 */
#include "controller/ActivityController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "Net/Refusal.h"
#include "Net/command/TrialCommands.h"
#include "controller/GCMRewardController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Layer.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "view/popup/items/ChestUseView.h"
#include "view/shapes/Particles.h"

// The trial: a chain of monsters that the player fights on a board. The server keeps the game.

namespace
{
void takeTrial(ActivityController* events, const ValueDict* params)
{
    // A reply without trialField leaves the known state and its time stamp as they are.
    if (params->has("trialField"))
        events->parseTrialInfo(params->dict("trialField"));
}

void takeReward(const ValueDict* params)
{
    if (!params->has("reward"))
        return;
    GCMRewardController::getInstance()->retReward2(params->getArray("reward"), true);
    post(ToolController::refreshToolData);
    post(ResourceInfo::resourcesUpdate);
}

/** It gives the rewards when it closes. */
void openChest(RefObject* rewards)
{
    // The rewards are wrapped twice, as "reward" inside "itemEffectObj", because the chest view is
    // given the data of an item's effect.
    ValueDict* effect = ValueDict::create();
    effect->set("reward", rewards);
    ValueDict* chest = ValueDict::create();
    chest->set("itemEffectObj", effect);
    PopupViewController::getInstance()->addPopupView(ChestUseView::create(chest), false, false);
}
} // namespace

void ActivityController::parseTrialInfo(ValueDict* trial)
{
    trial->read("freeAtk", m_freeAtk);
    if (trial->has("screen"))
        m_screen = numbersOf(trial->getText("screen"), "|");
    trial->read("blood", m_blood);
    trial->read("monster", m_monster);
    trial->read("maxBlood", m_maxBlood);
    trial->read("freeTrial", m_freeTrial);
    trial->read("buyTrial", m_buyTrial);
    trial->read("buyAtk", m_buyAtk);
    trial->read("chargeAtkTimes", m_chargeAtkTimes);
    trial->read("rewardMonster", m_rewardMonster);
    // Marks when the state last came from the server; forgetTrial sets it back to 0.
    m_trialStamp = serverTime();
}

void ActivityController::forgetTrial()
{
    m_trialStamp = m_buyTrial = m_buyAtk = m_chargeAtkTimes = 0;
    m_freeAtk = m_freeTrial = m_blood = m_maxBlood = 0;
    m_screen.clear();
    m_monster.clear();
    m_rewardMonster.clear();
    // Also ends the wait for an attack's reply, so that a forgotten trial doesn't leave the flag
    // set for the next one.
    m_atkSending = false;
}

int ActivityController::getMyTrialState()
{
    if (m_monster.empty())
        return trialNone;
    // A waiting chest is tested before the blood, or a beaten last monster would count as
    // trialOver while its chest is still unopened.
    if (!m_rewardMonster.empty())
    {
        if (m_blood == 0)
            return trialLastChest;
        return m_freeAtk == 0 ? trialChestWithoutAttacks : trialChest;
    }
    if (m_blood <= 0)
        return trialOver;
    if (m_freeAtk > 0)
        return trialFighting;
    // The given-up mark matters just here, with the monster alive and no attacks left.
    // endStartTrialCmd clears it.
    return UserDefaults::shared()->getBool(trialGivenUpKey) ? trialGivenUp : trialOutOfAttacks;
}

int ActivityController::getKilledMonsterCnt()
{
    // Counts the monsters with a lower id than the current one, so ids must rise along the chain.
    // With ids 1 to 10 and monster 4 current, the result is 3 while it has blood and 4 when its
    // blood is 0.
    const long long current = integerOf(m_monster);
    int killed = m_blood == 0 ? 1 : 0;
    for (const ValueDict* monster : rowsOf("trial"))
        if (monster->getInt("id") < current)
            ++killed;
    return killed;
}

int ActivityController::getAllMonsterCnt()
{
    return static_cast<int>(rowsOf("trial").size());
}

// Replies

void ActivityController::endStartTrialCmd(ValueDict* params)
{
    if (showsRefusal(params))
        return;
    UserDefaults::shared()->setBool(trialGivenUpKey, false);
    // While one goes on, or its chest waits, another order begins nothing and costs nothing.
    const bool wentOn = (!m_monster.empty() && m_blood > 0 && m_freeAtk > 0) || !m_rewardMonster.empty();
    // This overwrites the old state, so wentOn has to be worked out before it.
    takeTrial(this, params);
    if (params->getInt("type") == TrialStartCmd::forTicket && !wentOn)
    {
        ToolInfo& tickets = toolOf(ItemId::trialTicket);
        // The ticket is taken from the local count here, after the server has accepted the order.
        tickets.setCNT(tickets.getCNT() - 1);
        post(ToolController::refreshToolData);
    }
    post(trialStarted);
}

void ActivityController::endAtkCmd(ValueDict* params)
{
    // Cleared before the refusal is looked at, or a refused attack would leave the flag set.
    m_atkSending = false;
    if (showsRefusal(params))
        return;
    // Blood and monster are copied because takeTrial replaces them.
    const int bloodBefore = m_blood;
    const std::string attacked = m_monster;
    takeTrial(this, params);
    // Another monster in the reply means that the attacked one is dead and lost all it had. If it
    // had 30 and the next comes with 200, the damage is 30; the same monster going from 30 to 12
    // gives 18.
    const int bloodLeft = m_monster == attacked ? m_blood : 0;
    if (params->read("gold", player().gold))
        post(ResourceInfo::resourcesUpdate);
    post(trialAttacked, std::max(bloodBefore - bloodLeft, 0));
}

void ActivityController::endTrialFinishCmd(ValueDict* params)
{
    if (showsRefusal(params))
        return;
    takeTrial(this, params);
    takeReward(params);
    post(trialFinished);
}

void ActivityController::endTrialBuyCmd(ValueDict* params)
{
    if (showsRefusal(params))
        return;
    if (params->read("gold", player().gold))
        post(ResourceInfo::resourcesUpdate);
    // The number sent replaces the attacks left and isn't added to them.
    params->read("times", m_freeAtk);
    takeReward(params);
    post(trialAttacksBought);
}

void ActivityController::endTrialRwdCmd(ValueDict* params)
{
    if (showsRefusal(params))
        return;
    takeTrial(this, params);
    // The reward goes to the chest unopened and isn't added here, as the chest gives it on
    // closing; adding it here too would count it twice.
    if (RefObject* rewards = params->get("reward"))
    {
        openChest(rewards);
        showRwdParticle();
    }
    // Cleared after takeTrial, which may have set it again, so that getMyTrialState no longer
    // reports a chest.
    m_rewardMonster.clear();
    post(trialRewarded);
}

void ActivityController::showRwdParticle()
{
    Layer* popups = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPopup);
    if (!popups)
        return;
    const Size window = Director::shared()->getWinSize();
    Node* node = Node::create();
    popups->addChild(node, 100);
    node->setPosition(window.width * 0.5f, window.height * 0.75f);
    if (isHD())
        node->setScale(2);
    addParticles(node, {"MallBag_1"});
    // The sparks stay for ten seconds and are then removed by the callback.
    node->runAction(Sequence::create(
        DelayTime::create(10), ObjectCallback::create(this, &ActivityController::removeParticleNodes, node)));
}

void ActivityController::removeParticleNodes(RefObject* node)
{
    // The node may have lost its parent in those seconds, for instance when the layer's children
    // were removed, and then there is nothing left to do.
    if (auto* sparks = dynamic_cast<Node*>(node); sparks && sparks->getParent())
        sparks->removeFromParent();
}
