/*
 * Handles what happens on a building over time: the upgrade arrow, the feast when work ends, the
 * bubble and the particles. The end of an upgrade is a chain of timers, from onPlayUpEnd() over
 * onStopUpEffect() to onPlayBall(), and since the building or the scene may be gone when a timer
 * fires, the steps look them up again. The bubble is kept in m_buildState, and
 * addDragonBuildState() and removeDragonBuildState() are the pair that creates and clears it here.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Ext/NumberLists.h"
#include "Ext/ScalarIn.h"
#include "controller/DragonBuildingController.h"
#include "controller/DynamicResourceController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "engine/files/CCFileUtils.h"
#include "model/GlobalData.h"
#include "model/NextLevel.h"
#include "model/QueueInfo.h"
#include "scene/dragon/DragonBuild.h"
#include "scene/dragon/DragonBuildState.h"
#include "scene/dragon/DragonScene.h"
#include "view/popup/hud/UIComponent.h"

// Work on a building, its bubble, and what it yields.

namespace
{
using Valley = DragonBuildingController;
} // namespace

/** Sparks, finer ones where a tablet has loaded them. */
Node* DragonBuild::makeSiteGlow()
{
    const std::string fineSheet =
        DynamicResourceController::getDownloadPath() + "Imperial/Imperial_0_hd.plist";
    Sprite* sparks = Sprite::create();
    // A tablet is not enough: the finer pictures come with a downloaded sheet, and without it
    // their frames would be missing.
    if (isHD() && CCFileUtils::shared()->isFileExist(fineSheet))
        CCCommonUtils::makeEffectSpr(sparks, "inner_risk_%d_hd.png", 12, 0.07f);
    else
    {
        CCCommonUtils::makeEffectSpr(sparks, "inner_risk_%d.png", 18, 0.07f);
        // The plain sparks are drawn at double size, the finer ones as they are.
        sparks->setScale(2);
    }
    return sparks;
}

void DragonBuild::onUpdateUpIcon(float /*unused*/)
{
    FunBuildInfo* building = record();
    // Without an arrow there is nothing to update, and a locked building is left alone.
    if (!building || !m_arrSpr || m_lockSpr)
        return;
    // Higher than the limit counts as complete too, so a lowered limit does no harm.
    const bool isComplete = building->level >= GlobalData::shared()->maxBuildingLevel;
    if (isComplete && m_lvLabel)
        m_lvLabel->setString("MAX");
    // The arrow promises that an upgrade can start right now: not at the top level, no work going
    // on, unlocked and affordable. The costs are checked last, when the rest holds.
    m_arrSpr->setVisible(!isComplete && building->state == FunBuildInfo::idle && building->isUnLock() &&
                         canPayUpgrade(QueueInfo::valleyBuilding));
}

// The end of work

void DragonBuild::onPlayUpEnd(bool soundOnly)
{
    const FunBuildInfo* building = record();
    if (!building)
        return;
    addFeast(true);
    // The short form plays its sound after 0.6 seconds. The full form waits 2.6 seconds and also
    // leads on to the gain in power.
    if (soundOnly)
        scheduleOnce(&DragonBuild::playCompleteSound, 0.6f);
    else
    {
        scheduleOnce(&DragonBuild::onStopUpEffect, 2.6f);
        scheduleOnce(&DragonBuild::playCompleteSound, 2.6f);
        CCCommonUtils::flyHint("", "", finishedText(*building, building->level), 2, 0, true);
        SoundController::sharedSound()->playEffects("ui_buildfinish");
    }
    tellGuide("MC_", m_buildingKey, "_2");
}

void DragonBuild::onStopUpEffect(float /*unused*/)
{
    const FunBuildInfo* building = record();
    // Runs 2.6 seconds after the end of work; by then the data may be loading again or the
    // building may be gone.
    if (!GlobalData::shared()->initFinished || !building)
        return;
    m_centerNode->removeAllChildren();
    // A level without an entry counts as 0. find() is needed, as the record is const and the index
    // operator could add entries.
    const auto power = building->powers.find(building->level);
    if (UIComponent* hud = UIComponent::getInstance())
        hud->showFlyCBView(building->oldExp, power == building->powers.end() ? 0 : power->second);
    // With the 2.6 seconds before it, the ball flies 4.7 seconds after the work has ended.
    scheduleOnce(&DragonBuild::onPlayBall, 2.1f);
}

void DragonBuild::onPlayBall(float /*unused*/)
{
    // The player may have left the valley while the timer ran.
    if (DragonScene* valley = DragonScene::current())
        valley->flyBall(m_buildingKey, 0, false);
}

// The bubble

void DragonBuild::addDragonBuildState()
{
    // Keeps it to one bubble for a building, so callers may ask for it repeatedly.
    if (!m_upLayer || m_buildState)
        return;
    m_buildState = DragonBuildState::create(m_buildingKey);
    if (!m_buildState)
        return;
    // Half the width to the right of the corner puts the bubble in the middle of the lower edge.
    m_buildState->setPosition(corner() + Point(static_cast<float>(m_mainNodeW / 2), 0));
    m_upLayer->addChild(m_buildState, m_zOrder);
}

void DragonBuild::removeDragonBuildState()
{
    if (m_buildState)
        m_buildState->removeFromParent();
    // Has to be cleared, or addDragonBuildState() would take the removed bubble for a present one
    // and make no new one.
    m_buildState = nullptr;
}

void DragonBuild::showReadyGoods()
{
    addDragonBuildState();
    // Sets the time left to 0, so that the next tick of a bubble with a queue clears away its
    // signs of work.
    if (m_buildState)
        m_buildState->onShowRecState();
    onShowParticleByType(1);
}

void DragonBuild::onRemoveBuildState(RefObject* key)
{
    // The notice carries the key as text, so the comparison is made on text.
    if (textIn(key) != std::to_string(m_buildingKey))
        return;
    removeDragonBuildState();
    onHideParticle();
    onShowParticleByType(2);
}

/** The text is "key;flag". With the flag 1 the goods are collected at once, too. */
void DragonBuild::quickProduceTroop(RefObject* text)
{
    const std::vector<int> parts = numbersOf(textIn(text));
    // The empty list is ruled out before parts[0] is read. "7002;1" gives 7002 and 1: it concerns
    // the building with key 7002, and its goods are collected too.
    if (parts.empty() || parts[0] != m_buildingKey || !isCanRecState())
        return;
    showReadyGoods();
    // The flag may be missing, as in "7002"; then the goods are shown and wait for a tap.
    if (parts.size() > 1 && parts[1] == 1 && m_buildState)
        m_buildState->autoClickRecBtn();
}

/** Particles last as long as the city burns, and an idle field tells when its store is full. */
void DragonBuild::canShowState()
{
    const bool burns = static_cast<double>(WorldController::getInstance()->getTime()) <
                       GlobalData::shared()->cityFireEndTime;
    if (!m_parVec.isEmpty() && !burns)
        onHideParticle();

    const FunBuildInfo* building = record();
    // During work or with goods ready the bubble has another purpose and must not be removed
    // below.
    if (!building || building->state != FunBuildInfo::idle || isCanRecState())
        return;
    Valley* valley = Valley::getInstance();
    // A store that can hold nothing is not taken for a full one.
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
    // Until the data is complete, the last known output stays.
    if (GlobalData::shared()->initFinished && building)
        m_outPut = building->para1;
}

void DragonBuild::onStartFlyOutPut()
{
    // Repeats at intervals of 30 seconds, unlike the one-time timers above.
    schedule(&DragonBuild::onFlyOutPut, 30);
}

BuildNode::BoostGlow DragonBuild::boostGlow() const
{
    return {16, 2.5f, {20, 5}, m_zOrder * 1000, {120, 65}};
}

void DragonBuild::onShowParticleByType(int kind)
{
    constexpr int well = 6;
    // One kind has its own particles here; the others are left to the base class.
    if (kind != well)
        return BuildNode::onShowParticleByType(kind);
    showSpeParticles({"Wish_Fountain_1"}, {135, 70});
    showSpeParticles({"Wish_Fountain_2"}, {135, 75});
    for (const Point& spray : {Point(135, 95), Point(80, 65), Point(190, 65)})
        showSpeParticles({"Wish_Fountain_S"}, spray);
}

void DragonBuild::onPlayParticle()
{
    DragonScene* valley = DragonScene::current();
    if (!valley)
        return;
    // The middle of the upper edge, turned from valley to screen coordinates, as the particles
    // start from there.
    const Point top = valley->onGetSceenPt(static_cast<float>(m_parentX + m_mainNodeW / 2),
                                           static_cast<float>(m_parentY + m_mainNodeH));
    valley->onFlyTroopParticle(static_cast<int>(top.x), static_cast<int>(top.y), DragonScene::onlyPower);
}
