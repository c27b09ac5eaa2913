#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "model/GlobalData.h"
#include "model/NextLevel.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildState.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/InnerRiskCCB.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/Particles.h"

#include <algorithm>
#include <utility>

// The construction site, the arrow that offers an upgrade, and the feast at the end of the work.

void FunBuild::setTime(int secondsLeft, bool force)
{
    BuildNode::setTime(secondsLeft, force);
    // A harvest or a job that ended after the work began has taken the bar along with its bubble.
    if (m_isUpingShown && !m_info->goldUpgradePending)
        addFunBuildState();
}

// The site

bool FunBuild::showsWork() const
{
    return BuildNode::showsWork() || (m_buildState && m_buildState->isOfWork());
}

void FunBuild::showUping()
{
    if (type() == FunBuildController::forge)
        m_centerNode2->removeAllChildren();
    BuildNode::showUping();
}

/** Where the site would stand, so that it goes with it when the server refuses. */
void FunBuild::showBoughtUpgrade()
{
    addParticles(m_upEffectNode, "Collection_Loop_", 4, {getContentSize().width / 2, 100});
}

Node* FunBuild::makeSiteGlow()
{
    return InnerRiskCCB::create();
}

// The arrow

bool FunBuild::canUpgradeNow() const
{
    return (!isDrillSlot(slot()) || m_info->isUnlocked) && canPayUpgrade(QueueInfo::building);
}

void FunBuild::onUpdateUpIcon(float /*unused*/)
{
    if (!m_info || m_lockNode)
        return;
    if (type() == FunBuildController::workshop || type() == FunBuildController::hallOfSpirits)
    {
        showLevel(false);
        return;
    }
    const int levelCap = GlobalData::shared()->maxBuildingLevel;
    const bool isComplete = m_info->level >= levelCap;
    if (isComplete && m_lvLabel)
        m_lvLabel->setString(std::to_string(levelCap));
    if (m_arrSpr && !m_isHide)
        m_arrSpr->setVisible(!isComplete && m_info->state == FunBuildInfo::idle && m_info->isUnLock() &&
                             canUpgradeNow());
}

void FunBuild::refreshArrSprite(float /*unused*/)
{
    if (m_arrSpr)
        m_arrSpr->setVisible(false);
}

// The end

/** Whether a builder's job on it is over, and not cut short. The queue stays as it is: the tick finds it by
 * the building's key and tells the server. */
static bool hasEndedInTime(int buildingKey)
{
    const std::string key = std::to_string(buildingKey);
    const int now = worldTime();
    return std::ranges::any_of(GlobalData::shared()->queueMap,
                               [&](const auto& entry)
                               {
                                   const QueueInfo& queue = entry.second;
                                   return queue.type == QueueInfo::building && queue.key == key &&
                                          queue.updateTime <= now;
                               });
}

void FunBuild::onPlayUpEnd(bool afterMove)
{
    if (!m_info)
        return;
    addFeast(type() == FunBuildController::mainCity);
    const auto power = m_info->powers.find(m_info->level);
    if (!afterMove)
        m_unbookedPower = power == m_info->powers.end() ? 0 : power->second;
    if (afterMove)
        scheduleOnce(&FunBuild::playCompleteSound, 1);
    else if (hasEndedInTime(m_buildingKey))
    {
        scheduleOnce(&FunBuild::onStopUpEffect, 0.6f);
        scheduleOnce(&FunBuild::playCompleteSound, 1);
    }
    else
    {
        scheduleOnce(&FunBuild::onStopUpEffect, 1.3f);
        scheduleOnce(&FunBuild::playCompleteSound, 2);
        UIComponent::getInstance()->showFlyCBTitleView(finishedText(*m_info, m_info->level), m_info->oldExp,
                                                       m_unbookedPower);
        SoundController::sharedSound()->playEffects("ui_buildfinish");
    }
    tellGuide("MC_", m_buildingKey, "_2");
}

void FunBuild::onStopUpEffect(float /*unused*/)
{
    if (!GlobalData::shared()->initFinished)
        return;
    m_centerNode->removeAllChildren();
    if (type() == FunBuildController::forge)
        addParticles(m_centerNode2, {"SmithyFireLoop_2"}, {10, -20});
    scheduleOnce(&FunBuild::onPlayBall, 0);
}

/** The power is booked with its fly-up. When the node goes before that, it still counts. */
void FunBuild::bookPowerNow()
{
    if (m_unbookedPower == 0)
        return;
    player().buildingPower += std::exchange(m_unbookedPower, 0);
    post(ArmyController::collectSoldierAddPower);
}

void FunBuild::unbookPower()
{
    player().buildingPower -= m_unbookedPower;
}

void FunBuild::onPlayBall(float /*unused*/)
{
    m_unbookedPower = 0;
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->flyBall(m_buildingKey, 0, false);
}
