#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ToolInfo.h"
#include "scene/cropscene/BuildCCB.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildState.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/InnerRiskCCB.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>
#include <initializer_list>
#include <utility>

// The construction site, the arrow that offers an upgrade, and the feast at the end of the work.

namespace
{
constexpr int noQueue = 0x7fff;
constexpr int buildSpeed = 68;
constexpr int forge = 429000;

/** Too flat for a scaffold. */
bool hasSite(int type)
{
    for (const int flat : {412000, 414000, 417000, 418000, 419000, 427000, 428000})
    {
        if (type == flat)
            return false;
    }
    return true;
}

void tellGuide(const char* format, int number)
{
    CCSafeNotificationCenter::sharedNotificationCenter()->postNotification(
        GuideController::guideIndexChange,
        BoxedText::create(CCCommonUtils::replaceString(format, "%d", std::to_string(number))));
}

Sprite* makeDust(float x, float y, bool isMirrored)
{
    Sprite* cloud = Sprite::create();
    CCCommonUtils::makeEffectSpr(cloud, "gary_cloud_%d.png", 13, 0.07f);
    cloud->setAnchorPoint(Point(1, 0));
    cloud->setScaleX(isMirrored ? -1.f : 1.f);
    cloud->setPosition(x, y);
    return cloud;
}
} // namespace

void FunBuild::setTime(int secondsLeft, bool force)
{
    const bool isAtWork =
        m_info && (m_info->state == FunBuildInfo::upgrading || m_info->state == FunBuildInfo::demolishing);
    if (isAtWork && !m_isUpingShown)
    {
        m_isUpingShown = true;
        showUping();
    }
    else if (m_isUpingShown && secondsLeft < 1)
    {
        m_isUpingShown = false;
        hideUping();
        removeFunBuildState();
        tellGuide("BU_%d_cd", type());
    }
    // A harvest or a job that ended after the work began has taken the bar along with its bubble.
    if (m_isUpingShown && !m_info->goldUpgradePending)
        addFunBuildState();
    if (secondsLeft < 1 || force)
    {
        onCheckOutPut();
        if (m_lvLabel && m_info)
            m_lvLabel->setString(std::to_string(m_info->level).c_str());
    }
}

// The site

bool FunBuild::showsWork() const
{
    return m_isUpingShown || m_buildCCB || (m_buildState && m_buildState->isOfWork());
}

void FunBuild::showUping()
{
    m_upEffectNode->removeAllChildren();
    if (type() == forge)
        m_centerNode2->removeAllChildren();
    if (m_info->goldUpgradePending)
    {
        // Where the site would stand, so that it goes with it when the server refuses.
        for (int i = 1; i <= 4; ++i)
            addParticles(m_upEffectNode, "Collection_Loop_" + std::to_string(i),
                         Point(getContentSize().width / 2, 100));
        scheduleOnce(&FunBuild::onResetDirc, 60);
        return;
    }
    addSite();
    AnimationManager* timelines = getAnimationManager();
    if (timelines)
        timelines->runAnimationsForSequenceNamed("Update");
    addFunBuildState();
}

void FunBuild::addSite()
{
    const bool isMainCity = type() == FunBuildController::mainCity;
    const auto middle = static_cast<float>(m_mainNodeW / 2);
    m_buildCCB = isMainCity || hasSite(type()) ? BuildCCB::create(isMainCity ? 1 : 0) : nullptr;
    if (m_buildCCB)
    {
        m_buildCCB->setPosition(middle, isMainCity ? 90 : static_cast<float>(m_mainNodeH / 2));
        m_upEffectNode->addChild(m_buildCCB);
    }
    if (InnerRiskCCB* glow = InnerRiskCCB::create())
    {
        glow->setAnchorPoint(Point(0.5f, 0.5f));
        glow->setPosition(middle, isMainCity ? 180 : 68);
        m_upEffectNode->addChild(glow);
    }
    if (isMainCity)
    {
        m_upEffectNode->addChild(makeDust(middle - 30, -70, false));
        m_upEffectNode->addChild(makeDust(middle - 70, -70, true));
        m_upEffectNode->addChild(makeDust(middle, -40, true));
        m_upEffectNode->addChild(makeDust(middle + 100, 10, true));
    }
    else
    {
        m_upEffectNode->addChild(makeDust(middle + 30, -40, false));
        m_upEffectNode->addChild(makeDust(middle - 10, -40, true));
    }
}

void FunBuild::hideUping()
{
    if (m_buildCCB)
        m_buildCCB->removeFromParent();
    m_buildCCB = nullptr;
    m_upEffectNode->removeAllChildren();
}

void FunBuild::changeBg()
{
    hideUping();
}

/** The server has not answered: the building can be tapped again. */
void FunBuild::onResetDirc(float /*unused*/)
{
    if (m_info)
        m_info->goldUpgradePending = false;
}

// The arrow

bool FunBuild::canUpgradeNow() const
{
    const float speed = 1 + CCCommonUtils::getEffectValueByNum(buildSpeed) / 100;
    const int seconds = static_cast<int>(static_cast<float>(m_info->time) / speed);
    if (QueueController::getInstance()->canMakeItemByType(0, seconds) == noQueue)
        return false;
    if (isDrillSlot(slot()) && !m_info->isUnlocked)
        return false;
    const ResourceInfo& own = GlobalData::shared()->resourceInfo;
    if (own.silver < m_info->silver || own.wood < m_info->wood || own.food < m_info->food ||
        own.stone < m_info->stone || own.iron < m_info->iron)
        return false;
    return std::ranges::all_of(
        readPairs(m_info->item), [](const std::pair<int, int>& need)
        { return ToolController::getInstance()->getToolInfoById(need.first).getCNT() >= need.second; });
}

void FunBuild::onUpdateUpIcon(float /*unused*/)
{
    if (!m_info || m_lockNode)
        return;
    if (type() == 430000 || type() == 440000)
    {
        showLevel(false);
        return;
    }
    const int levelCap = GlobalData::shared()->maxBuildingLevel;
    const bool isComplete = m_info->level >= levelCap;
    if (isComplete && m_lvLabel)
        m_lvLabel->setString(std::to_string(levelCap).c_str());
    if (m_arrSpr && !m_isHide)
        m_arrSpr->setVisible(!isComplete && m_info->state == FunBuildInfo::idle && m_info->isUnLock() &&
                             canUpgradeNow());
}

void FunBuild::refreshArrSprite(float /*unused*/)
{
    if (m_arrSpr)
        m_arrSpr->setVisible(false);
}

void FunBuild::onPlayUpIcon()
{
    if (!m_arrSpr || !m_arrSpr->isVisible())
        return;
    m_arrSpr->setPositionY(m_arrBaseY);
    m_arrSpr->runAction(RepeatForever::create(Sequence::create(
        DelayTime::create(1), MoveBy::create(0.1f, Point(0, 10)), MoveBy::create(0.1f, Point(0, -10)),
        MoveBy::create(0.1f, Point(0, 5)), MoveBy::create(0.1f, Point(0, -5)))));
}

void FunBuild::stopUpIcon()
{
    if (!m_arrSpr)
        return;
    m_arrSpr->stopAllActions();
    m_arrSpr->setPositionY(m_arrBaseY);
}

// The end

void FunBuild::onPlayUpEnd(bool afterMove)
{
    if (!m_info)
        return;
    unschedule(&FunBuild::onResetDirc);
    m_centerNode->stopAllActions();
    m_centerNode->removeAllChildren();
    if (type() == FunBuildController::mainCity)
    {
        for (const Point& place : {Point(-140, 130), Point(0, 300), Point(100, 150)})
        {
            for (int i = 1; i <= 4; ++i)
                addParticles(m_centerNode, CCCommonUtils::format("Fireworks_%d", i), place);
        }
    }
    for (int i = 1; i <= 8; ++i)
        addParticles(m_centerNode, "CollectionOut_" + std::to_string(i), {});

    const auto power = m_info->powers.find(m_info->level);
    if (!afterMove)
        m_unbookedPower = power == m_info->powers.end() ? 0 : power->second;
    if (afterMove)
        scheduleOnce(&FunBuild::playCompleteSound, 1);
    else if (hasEndedInTime())
    {
        scheduleOnce(&FunBuild::onStopUpEffect, 0.6f);
        scheduleOnce(&FunBuild::playCompleteSound, 1);
    }
    else
    {
        scheduleOnce(&FunBuild::onStopUpEffect, 1.3f);
        scheduleOnce(&FunBuild::playCompleteSound, 2);
        UIComponent::getInstance()->showFlyCBTitleView(
            localText("137480", {localText(m_info->name), " Lv" + std::to_string(m_info->level) + ' '}),
            m_info->oldExp, m_unbookedPower);
        SoundController::sharedSound()->playEffects("ui_buildfinish");
    }
    tellGuide("MC_%d_2", m_buildingKey);
}

/** The queue stays as it is: the city's tick finds it by the building's key and tells the server. */
bool FunBuild::hasEndedInTime() const
{
    const std::string key = std::to_string(m_buildingKey);
    const int now = GlobalData::shared()->getWorldTime();
    for (const auto& [qid, queue] : GlobalData::shared()->queueMap)
    {
        if (queue.type == QueueInfo::building && queue.key == key && queue.updateTime <= now)
            return true;
    }
    return false;
}

void FunBuild::playCompleteSound(float /*unused*/)
{
    SoundController::sharedSound()->playEffects("city_complete");
}

void FunBuild::onStopUpEffect(float /*unused*/)
{
    if (!GlobalData::shared()->initFinished)
        return;
    m_centerNode->removeAllChildren();
    if (type() == forge)
        addParticles(m_centerNode2, "SmithyFireLoop_2", Point(10, -20));
    scheduleOnce(&FunBuild::onPlayBall, 0);
}

/** The power is booked with its fly-up. When the node goes before that, it still counts. */
void FunBuild::bookPowerNow()
{
    if (m_unbookedPower == 0)
        return;
    GlobalData::shared()->playerInfo.buildingPower += std::exchange(m_unbookedPower, 0);
    post(ArmyController::collectSoldierAddPower);
}

void FunBuild::onPlayBall(float /*unused*/)
{
    m_unbookedPower = 0;
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->flyBall(m_buildingKey, 0, false);
}
