#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "controller/DragonBuildingController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/QueueController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/files/CCFileUtils.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/dragon/DragonBuild.h"
#include "scene/dragon/DragonBuildState.h"
#include "scene/dragon/DragonScene.h"
#include "view/popup/hud/UIComponent.h"

#include <cstdlib>

// Work on a building, its bubble, and what it yields.

namespace
{
using Valley = DragonBuildingController;

std::string textIn(RefObject* object)
{
    const BoxedValue* value = object ? object->asScalar() : nullptr;
    return value ? value->toText() : "";
}
} // namespace

void DragonBuild::setTime(int secondsLeft, bool force)
{
    const FunBuildInfo* building = record();
    const bool isAtWork = building && (building->state == FunBuildInfo::upgrading ||
                                       building->state == FunBuildInfo::demolishing);
    if (isAtWork && !m_isUpingShown)
    {
        m_isUpingShown = true;
        showUping();
    }
    else if (m_isUpingShown && secondsLeft <= 0)
    {
        m_isUpingShown = false;
        hideUping();
        removeDragonBuildState();
        post(GuideController::guideIndexChange, BoxedText::createWithFormat("BU_%d_cd", type()));
    }
    if (secondsLeft > 0 && !force)
        return;
    onCheckOutPut();
    if (m_lvLabel && building)
        m_lvLabel->setString(std::to_string(building->level).c_str());
}

void DragonBuild::showUping()
{
    m_upEffectNode->removeAllChildren();
    const FunBuildInfo* building = record();
    if (building && building->goldUpgradePending)
    {
        onShowParticleByType(1);
        scheduleOnce(&DragonBuild::onResetDirc, 60);
        return;
    }
    addSite();
    if (AnimationManager* timelines = getAnimationManager())
        timelines->runAnimationsForSequenceNamed("Update");
    addDragonBuildState();
}

/** Sparks, finer ones where a tablet has loaded them. */
Node* DragonBuild::makeSiteGlow()
{
    const std::string fineSheet =
        CCFileUtils::shared()->getWritablePath() + "dresource/Imperial/Imperial_0_hd.plist";
    Sprite* sparks = Sprite::create();
    if (CCCommonUtils::isIosAndroidPad() && CCFileUtils::shared()->isFileExist(fineSheet))
        CCCommonUtils::makeEffectSpr(sparks, "inner_risk_%d_hd.png", 12, 0.07f);
    else
    {
        CCCommonUtils::makeEffectSpr(sparks, "inner_risk_%d.png", 18, 0.07f);
        sparks->setScale(2);
    }
    return sparks;
}

void DragonBuild::onUpdateUpIcon(float /*unused*/)
{
    FunBuildInfo* building = record();
    if (!building || !m_arrSpr || m_lockSpr)
        return;
    const bool isComplete = building->level >= GlobalData::shared()->maxBuildingLevel;
    if (isComplete && m_lvLabel)
        m_lvLabel->setString("MAX");
    m_arrSpr->setVisible(!isComplete && building->state == FunBuildInfo::idle && building->isUnLock() &&
                         canPayUpgrade(QueueInfo::valleyBuilding));
}

// The end of work

void DragonBuild::onPlayUpEnd(bool soundOnly)
{
    const FunBuildInfo* building = record();
    if (!building)
        return;
    unschedule(&DragonBuild::onResetDirc);
    m_centerNode->stopAllActions();
    m_centerNode->removeAllChildren();
    addFeast(true);
    if (soundOnly)
        scheduleOnce(&DragonBuild::playCompleteSound, 0.6f);
    else
    {
        const bool inTime = hasEndedInTime(QueueInfo::valleyBuilding);
        scheduleOnce(&DragonBuild::onStopUpEffect, inTime ? 0.6f : 2.6f);
        scheduleOnce(&DragonBuild::playCompleteSound, inTime ? 0.6f : 2.6f);
        if (!inTime)
        {
            const std::string level = " Lv" + std::to_string(building->level) + ' ';
            CCCommonUtils::flyHint("", "", localText("137480", {localText(building->name), level}), 2, 0,
                                   true);
            SoundController::sharedSound()->playEffects("ui_buildfinish");
        }
    }
    post(GuideController::guideIndexChange, BoxedText::createWithFormat("MC_%d_2", m_buildingKey));
}

void DragonBuild::onStopUpEffect(float /*unused*/)
{
    const FunBuildInfo* building = record();
    if (!GlobalData::shared()->initFinished || !building)
        return;
    m_centerNode->removeAllChildren();
    const auto power = building->powers.find(building->level);
    if (UIComponent* hud = UIComponent::getInstance())
        hud->showFlyCBView(building->oldExp, power == building->powers.end() ? 0 : power->second);
    scheduleOnce(&DragonBuild::onPlayBall, 2.1f);
}

void DragonBuild::onPlayBall(float /*unused*/)
{
    if (DragonScene* valley = DragonScene::current())
        valley->flyBall(m_buildingKey, 0, false);
}

// The bubble

bool DragonBuild::isCanRecState() const
{
    const int queue = CCCommonUtils::getQueueTypeByBuildType(type());
    return queue > 0 && QueueController::getInstance()->getCanRecQidByType(queue) != QueueController::noQueue;
}

void DragonBuild::addDragonBuildState()
{
    if (!m_upLayer || m_buildState)
        return;
    m_buildState = DragonBuildState::create(m_buildingKey);
    if (!m_buildState)
        return;
    m_buildState->setPosition(corner() + Point(static_cast<float>(m_mainNodeW / 2), 0));
    m_upLayer->addChild(m_buildState, m_zOrder);
}

void DragonBuild::removeDragonBuildState()
{
    if (m_buildState)
        m_buildState->removeFromParent();
    m_buildState = nullptr;
}

void DragonBuild::showReadyGoods()
{
    addDragonBuildState();
    if (m_buildState)
        m_buildState->onShowRecState();
    onShowParticleByType(1);
}

void DragonBuild::onShowBuildState(RefObject* key)
{
    if (textIn(key) == std::to_string(m_buildingKey))
        addDragonBuildState();
}

void DragonBuild::onRemoveBuildState(RefObject* key)
{
    if (textIn(key) != std::to_string(m_buildingKey))
        return;
    removeDragonBuildState();
    onHideParticle();
    onShowParticleByType(2);
}

/** The text is "key;flag". With the flag 1 the goods are collected at once, too. */
void DragonBuild::quickProduceTroop(RefObject* text)
{
    const std::vector<std::string> parts = CCCommonUtils::splitString(textIn(text), ";");
    if (parts.empty() || std::atoi(parts[0].c_str()) != m_buildingKey || !isCanRecState())
        return;
    showReadyGoods();
    if (parts.size() > 1 && std::atoi(parts[1].c_str()) == 1 && m_buildState)
        m_buildState->autoClickRecBtn();
}

/** Particles last as long as the city burns, and an idle field tells when its store is full. */
void DragonBuild::canShowState()
{
    const bool burns =
        static_cast<double>(WorldController::getInstance()->getTime()) < GlobalData::shared()->cityFireEndTime;
    if (!m_parVec.isEmpty() && !burns)
        onHideParticle();

    const FunBuildInfo* building = record();
    if (!building || building->state != FunBuildInfo::idle || isCanRecState())
        return;
    Valley* valley = Valley::getInstance();
    if (building->type == Valley::foodField && valley->getMaxOutPut(m_buildingKey) > 0 &&
        valley->isFullOutPut(m_buildingKey))
        addDragonBuildState();
    else
        removeDragonBuildState();
}

// Output

void DragonBuild::onCheckOutPut()
{
    const FunBuildInfo* building = record();
    if (GlobalData::shared()->initFinished && building)
        m_outPut = building->para1;
}

void DragonBuild::onFlyOutPut(float /*unused*/)
{
    flyGain(Valley::getInstance()->getOutPut(m_buildingKey), 23);
}

void DragonBuild::onStartFlyOutPut()
{
    schedule(&DragonBuild::onFlyOutPut, 30);
}

void DragonBuild::showHarvestAni(RefObject* seconds)
{
    if (record())
        m_harvestSeconds = std::atoi(textIn(seconds).c_str());
}

void DragonBuild::showFlyOut(float /*unused*/)
{
    const int amount = static_cast<int>(Valley::getInstance()->getOutPutPerSecond(m_buildingKey) *
                                        static_cast<float>(m_harvestSeconds));
    if (amount > 0)
        flyGain(amount, 28);
}

void DragonBuild::buildFunctionEffect(RefObject* key)
{
    if (textIn(key) == std::to_string(m_buildingKey))
        checkIncreasedStatus();
}

/** It glows while its output is boosted. */
void DragonBuild::checkIncreasedStatus()
{
    const FunBuildInfo* building = record();
    if (!building || !isBoosted(*building) || m_glowSpr || !m_batchNode)
        return;
    m_glowSpr = Sprite::create();
    CCCommonUtils::makeEffectSpr(m_glowSpr, "Gain_%d.png", 16, 0.1f);
    m_glowSpr->setScale(2.5f);
    m_glowSpr->setPosition(20, 5);
    m_glowSpr->setOpacity(175);
    place(m_glowSpr, m_batchNode, 0);
    showSpeParticles({"IncreasedGlow_1", "IncreasedGlow_2"}, {120, 65});
}

void DragonBuild::onShowParticleByType(int kind)
{
    const auto middle = static_cast<float>(m_mainNodeW / 2);
    switch (kind)
    {
    case 1:
        showParticles(numbered("Collection_Loop_", 1, 4), {middle, 100});
        break;
    case 2:
        onPlayParticle();
        break;
    case 4:
        showParticles(numbered("Treatment_", 1, 2), {middle, 100});
        break;
    case 5:
        showParticles(numbered("UiFireBarbecue_", 1, 3), {middle, 60});
        break;
    case 6: // the well
        showSpeParticles({"Wish_Fountain_1"}, {135, 70});
        showSpeParticles({"Wish_Fountain_2"}, {135, 75});
        for (const Point& spray : {Point(135, 95), Point(80, 65), Point(190, 65)})
            showSpeParticles({"Wish_Fountain_S"}, spray);
        break;
    case 7:
        showWorkshop();
        break;
    default:
        break;
    }
}

void DragonBuild::onPlayParticle()
{
    DragonScene* valley = DragonScene::current();
    if (!valley)
        return;
    const Point top = valley->onGetSceenPt(static_cast<float>(m_parentX + m_mainNodeW / 2),
                                           static_cast<float>(m_parentY + m_mainNodeH));
    valley->onFlyTroopParticle(static_cast<int>(top.x), static_cast<int>(top.y), DragonScene::onlyPower);
}
