/*
 * Shows one research and opens its popup on a tap. The cell keeps no copy of the record but asks
 * researchOf again when it needs it. refreash handles the level, the icon and the unlocking, while
 * onEnterFrame handles the colours and the countdown, and calls refreash when a locked research
 * becomes possible. m_isUnlocked links the two: once set, it stays set. Taps need setTouchNode to
 * have been called first.
 */
#include "view/popup/research/ScienceCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberLists.h"
#include "Ext/ScalarIn.h"
#include "controller/ParticleController.h"
#include "controller/ScienceController.h"
#include "controller/SoundController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "view/popup/buildings/UpgradeCell.h"
#include "view/popup/research/ResearchRecords.h"
#include "view/popup/research/SciencePopupView.h"
#include "view/popup/research/ScienceView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr Color3B golden{254, 214, 119};
constexpr Color3B green{0, 190, 0};
constexpr Color3B pale{200, 200, 200};
constexpr float leastDrag = 20;

/** Where it is noted that the player has not looked at the research yet. */
std::string newMark(int researchId)
{
    return std::to_string(researchId);
}
} // namespace

ScienceCell* ScienceCell::create(int researchId, Node* frameBatch, Node* iconBatch)
{
    return createWith<ScienceCell>(&ScienceCell::init, researchId, frameBatch, iconBatch);
}

bool ScienceCell::init(int researchId, Node* frameBatch, Node* iconBatch)
{
    m_researchId = researchId;
    m_frameBatch = frameBatch;
    m_iconBatch = iconBatch;
    releaseSheetsWith(this, {4});
    loadLayout(this, "ScienceCellView");
    if (isHD())
        setAnchorPoint({0.5f, 0.5f});
    m_nameLabel->setString(CCCommonUtils::getNameById(std::to_string(researchId)));
    // Needed for a locked cell, which does not reach setResearching and so would keep the timer as
    // the layout shows it.
    showTimer(false);
    refreash(nullptr);
    onEnterFrame(0);

    tickOnStage(this, &ScienceCell::onEnterFrame);
    touchesOnStage(this, 3, Swallow::yes);
    observeOnStage(this, ScienceController::researchFinish, &ScienceCell::refreash);
    observeOnStage(this, ScienceController::cellState, &ScienceCell::refreashState);
    return true;
}

bool ScienceCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_picNode, m_mainNode, m_nameLabel, m_lvLabel, m_bg, m_lockSpr, m_particleNode,
                 m_completePar, m_newIcon, m_timecntslabel, m_timershow);
}

void ScienceCell::onExit()
{
    // Empties the batches completely, whichever cell filled them.
    for (Node* holder : partsOf(m_picNode, m_frameBatch.get(), m_iconBatch.get()))
        holder->removeAllChildren();
    m_frameBatch = nullptr;
    m_iconBatch = nullptr;
    CCAniNode::onExit();
}

// Data

void ScienceCell::refreash(RefObject* finished)
{
    if (numberIn(finished) == m_researchId)
    {
        m_particleNode->removeAllChildren();
        addBurst();
        showIcon(false);
        // This message carries no id. Cells that observe it thus refresh without taking this
        // branch, and locked ones get to test their condition again.
        post(ScienceController::researchFinish);
        post(ScienceView::cellRefresh);
    }
    // The mark is hidden first and can come back only in the call that unlocks the cell. A later
    // refresh hides it for good, as it returns before the mark is read.
    m_newIcon->setVisible(false);
    ScienceItemInfo& research = researchOf(m_researchId);
    m_lvLabel->setString(std::to_string(research.level) + "/" + std::to_string(research.maxLevel));
    if (research.level == research.maxLevel)
        playTimeline("Complete");
    if (m_isUnlocked)
        return;

    m_isUnlocked = research.level > 0 || research.getCondition() <= 0;
    if (m_isUnlocked && research.level == 0)
        m_newIcon->setVisible(UserDefaults::shared()->getText(newMark(m_researchId)) == "1");
    // An unlocked research stays gray until it has its first level.
    showIcon(research.level < 1);
}

void ScienceCell::onEnterFrame(float /*seconds*/)
{
    ScienceItemInfo& research = researchOf(m_researchId);
    // A complete research needs no countdown, so the rest is skipped.
    if (research.level == research.maxLevel)
    {
        showTimer(false);
        m_lvLabel->setColor(golden);
        m_nameLabel->setColor(golden);
        return;
    }
    const bool canResearch = research.CanResearch();
    if (research.level < research.maxLevel)
    {
        m_lvLabel->setColor(canResearch ? green : pale);
        m_nameLabel->setColor(canResearch ? golden : pale);
    }
    // Falls to 0 or below when nothing runs; an unlocked cell then hides the timer, so that text
    // is not seen.
    const int left = researchSecondsLeft(research);
    m_timecntslabel->setString(CCCommonUtils::timeLeftToCountDown(left, ":"));
    if (m_isUnlocked)
        setResearching(left > 0);
    else if (canResearch)
        refreash(nullptr);
}

bool ScienceCell::iscanupfun() const
{
    const ScienceItemInfo& research = researchOf(m_researchId);
    bool allMet = true;
    for (const int need : numbersOf(research.scienceCondition))
        allMet &= UpgradeCell::create(UpgradeCell::research, need - need % 100, need % 100, false)->m_isOk;
    for (const int need : numbersOf(research.buildingCondition, "|"))
        allMet &= UpgradeCell::create(UpgradeCell::building, need, 0, true)->m_isOk;
    return allMet;
}

// What the cell shows

void ScienceCell::showIcon(bool gray)
{
    m_picNode->removeAllChildren();
    const std::string frame = CCCommonUtils::getIcon(std::to_string(m_researchId));
    // Without a picture the place stays empty, and the background keeps its former shade.
    if (!CCLoadSprite::getSF(frame))
        return;
    Sprite* icon = CCLoadSprite::createSprite(frame);
    CCCommonUtils::setSpriteGray(icon, gray);
    CCCommonUtils::setSpriteMaxSize(icon, byScreen(109, 240), true);
    CCCommonUtils::setSpriteGray(m_bg.operator->(), gray);
    m_picNode->addChild(icon);
}

void ScienceCell::showTimer(bool shown)
{
    m_timershow->setVisible(shown);
    m_timecntslabel->setVisible(shown);
}

void ScienceCell::setResearching(bool researching)
{
    // The timer is set before the early return, while the glow below changes only when the state
    // does. Otherwise the particles would start anew with every tick.
    showTimer(researching);
    if (researching == m_isResearching)
        return;
    m_isResearching = researching;
    if (!researching)
    {
        // The burst of a finished research may be there already, and plays on.
        if (m_glow)
            m_glow->removeFromParent();
        return;
    }
    // Clears the sparks of an earlier burst before the glow goes in.
    m_particleNode->removeAllChildren();
    if (Node* glow = ParticleController::createParticle("researching"))
    {
        if (isHD())
            glow->setScale(2);
        m_particleNode->addChild(glow);
        m_glow = glow;
    }
}

void ScienceCell::addBurst()
{
    addParticles(m_particleNode, "ScienceOut_", 8);
}

void ScienceCell::addBoomb()
{
    addBurst();
    // The sparks hang on a node of their own, so they play on after the icon is gone.
    m_picNode->removeAllChildren();
}

void ScienceCell::setAttention()
{
    NineSprite* frame = CCLoadSprite::createScale9Sprite("rect.png");
    addChild(frame);
    const Size& size = getContentSize();
    // One factor for both directions, taken from the width: a cell of 220 and a frame of 44 give
    // 5.
    frame->setScale(size.width / frame->getContentSize().width);
    frame->setPosition(size.width / 2, size.height / 2);
    // Starts invisible for the first fade in. Five blinks of 0.6 seconds take 3 seconds, after
    // which the frame removes itself.
    frame->setOpacity(0);
    auto* blink = Sequence::create(FadeIn::create(0.3f), FadeOut::create(0.3f));
    frame->runAction(Sequence::create(Repeat::create(blink, 5), RemoveSelf::create()));
}

// Handlers

void ScienceCell::animationFunc()
{
    // Other timelines, such as "Complete", must not open the popup when they end.
    if (!getAnimationManager() || getAnimationManager()->getLastCompletedSequenceName() != "LockOut")
        return;
    m_particleNode->removeAllChildren();
    openResearch();
}

void ScienceCell::openResearch() const
{
    openPopup(SciencePopupView::create(m_researchId));
}

bool ScienceCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Both tests are needed: a cell that has been scrolled out of the visible area still has its
    // place and would otherwise take the tap.
    return m_touchArea && isTouchInside(m_touchArea.get(), touch) && isTouchInside(m_mainNode, touch);
}

void ScienceCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that moved 20 or more up or down was scrolling the tree, not tapping.
    if (movedY(touch) >= leastDrag)
        return;
    tellGuide("SC2_", m_researchId);
    SoundController::sharedSound()->playEffects("ui_confirm");
    openResearch();
    if (m_newIcon->isVisible())
    {
        // Overwrites the "1" that refreash looks for, so the mark does not return when the cell is
        // built again. The flush writes it out at once.
        UserDefaults::shared()->setText(newMark(m_researchId), "");
        UserDefaults::shared()->flush();
        m_newIcon->setVisible(false);
    }
}
