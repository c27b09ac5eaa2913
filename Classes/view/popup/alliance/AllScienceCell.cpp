/*
 * Shows one alliance science and keeps it up to date. onUpdateInfo() picks one of four states:
 * highest level, in research, collecting donations, or ready for research. It runs in init() and
 * again when ScienceController::alliancePush names this science or none. During research
 * onEnterFrame() counts down the time and shortens the bar. A touch starts the research if the
 * button for it is shown and hit, else it opens the donations. The values are not copied:
 * science() looks them up by m_scienceId, so that has to be set first.
 */
#include "view/popup/alliance/AllScienceCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCStarBar.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/ScienceController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/HitTest.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceScienceDonateView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
// Players of a lower rank don't get to see the button that starts the research.
constexpr int lowestResearcher = 4; // a rank
// By these playTouchSearchAnim() finds the glows that startResearch() added.
constexpr int glowTags[] = {1000, 1001};

std::string levelText(int level)
{
    return localText("102272", {std::to_string(level)});
}
} // namespace

AllScienceCell* AllScienceCell::create(int floor, int scienceId, bool locked)
{
    return createWith<AllScienceCell>(&AllScienceCell::init, floor, scienceId, locked);
}

bool AllScienceCell::init(int /*floor*/, int scienceId, bool locked)
{
    // Has to come before the first science(), which looks the entry up without checking that it
    // exists.
    if (!ScienceController::getInstance()->findAllianceScience(scienceId))
        return false;
    m_scienceId = scienceId;
    useSheets(this, {305});
    CCBLoadFile("AllScienceCell", this, this);
    m_isLocked = locked;
    m_nameLabel->setString(localText(science().name));
    showIcon();
    m_researshLabel->setString(localText("115165"));
    m_masterLabel->setFntFile("Arial_Gradient.fnt");
    m_masterLabel->setString("Master");
    m_stars = CCStarBar::createStarBar(science().donate);
    m_starNode->addChild(m_stars);
    m_yesTouchNode->setVisible(false);
    m_bar = CCLoadSprite::createSprite("jindu-rongyu.png");
    m_bar->setAnchorPoint({0, 0});
    m_clipBarNode->addChild(m_bar);
    // Needs the stars and the bar created above. A new row shows its state at once, without the
    // reveal.
    onUpdateInfo(false);

    observeOnStage(this, ScienceController::alliancePush, &AllScienceCell::onRefreshData);
    touchesOnStage(this, 2, Swallow::no);
    tickOnStage(this, &AllScienceCell::onEnterFrame);
    return true;
}

bool AllScienceCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameLabel, m_iconNode, m_touchNode, m_yesTouchNode, m_starNode, m_lvNode, m_lvLabel,
                 m_curLvLabel, m_nextLvLabel, m_timeLabel, m_masterLabel, m_researshLabel, m_timeBarNode,
                 m_clipBarNode, m_timeRotationBGSpr1, m_timeRotationBGSpr2);
}

AllianceScienceInfo& AllScienceCell::science() const
{
    // A reference to the controller's own entry, so each call sees its current values.
    return ScienceController::getInstance()->m_allianceSciences[m_scienceId];
}

void AllScienceCell::showIcon()
{
    Sprite* icon =
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(science().icon + ".png"), 130, true);
    CCCommonUtils::setSpriteGray(icon, m_isLocked);
    m_iconNode->removeAllChildren();
    m_iconNode->addChild(icon);
}

// Its state

void AllScienceCell::onUpdateInfo(bool animate)
{
    const AllianceScienceInfo& science = this->science();
    const auto progress = static_cast<float>(science.currentPro);
    m_lvLabel->setString(levelText(science.level));
    // Every call starts from the same picture, whatever state was shown before, and the branches
    // below change only what differs. The number before the nodes is their count and must be kept
    // in step with them.
    CCCommonUtils::setNodeShow(false, 4, m_timeBarNode.getObject(), m_timeRotationBGSpr1.getObject(),
                               m_timeRotationBGSpr2.getObject(), m_masterLabel.getObject());
    CCCommonUtils::setNodeShow(true, 3, m_starNode.getObject(), m_lvNode.getObject(),
                               m_nameLabel.getObject());

    // Asked first, so the highest level wins over any finish time or donations.
    if (science.level == science.maxLevel)
    {
        m_masterLabel->setVisible(true);
        m_starNode->setVisible(false);
        m_stars->setProgress(science.star, progress, true);
    }
    else if (worldTime() < science.finishTime)
    {
        // Must be set before onEnterFrame(0) below, which returns at once without it.
        m_isResearching = true;
        m_curLvLabel->setString(levelText(science.level));
        m_nextLvLabel->setString(levelText(science.level + 1));
        CCCommonUtils::setNodeShow(false, 3, m_starNode.getObject(), m_lvNode.getObject(),
                                   m_nameLabel.getObject());
        if (animate)
            playTouchSearchShowTimeBarAnim();
        else
        {
            CCCommonUtils::setNodeShow(true, 3, m_timeBarNode.getObject(), m_timeRotationBGSpr1.getObject(),
                                       m_timeRotationBGSpr2.getObject());
            // Fills in the time and the bar now instead of leaving them empty until the next tick.
            onEnterFrame(0);
        }
        m_stars->setProgress(science.star, progress, false);
    }
    else if (science.currentPro < science.needPro || science.star != science.donate)
    {
        // A locked row stays grey until the points of all sciences reach its own: if it needs 500,
        // a total of 499 changes nothing, while 500 unlocks it and draws the icon in colour.
        if (!m_isLocked)
            m_stars->setProgress(science.star, progress, false);
        else if (ScienceController::getInstance()->getTotalAllScPoints() >= science.points)
        {
            m_isLocked = false;
            showIcon();
        }
    }
    else
    {
        // Here the last star is full and the count of stars has reached science.donate. A
        // shrinking that still runs is stopped, and its scale and glows are reset. As
        // playTouchSearchAnim() also hides the button, it has to come before setVisible().
        m_yesTouchNode->stopAllActions();
        playTouchSearchAnim();
        m_yesTouchNode->setVisible(AllianceInfo::own().rank >= lowestResearcher);
        m_stars->setProgress(science.star, progress, true);
    }
}

/** Without a science the row was covered, and any may have changed. */
void AllScienceCell::onRefreshData(RefObject* scienceId)
{
    // A push that names this science plays the reveal if research has begun; one without a name
    // only redraws.
    if (!scienceId || numberIn(scienceId) == m_scienceId)
        onUpdateInfo(scienceId != nullptr);
}

void AllScienceCell::onEnterFrame(float /*seconds*/)
{
    if (!m_isResearching)
        return;
    const int remaining = science().finishTime - worldTime();
    const int duration = science().finishTime - science().startTime;
    if (remaining <= 0)
    {
        // The tick ends with the research; playTouchSearchShowTimeBarAnimFinish() sets a new one
        // after a reveal.
        unschedule(&AllScienceCell::onEnterFrame);
        m_isResearching = false;
        m_bar->setScaleX(0);
        return;
    }
    m_timeLabel->setString(CC_SECTOA(remaining));
    // The part of the time that is left, so the bar shrinks. With 600 of 1200 seconds left the
    // share is 0.5; a clip 200 wide and a picture 400 wide give a scale of 0.25, which is 100
    // shown. A duration of 0 gives an empty bar instead of a division by zero.
    const float share = duration > 0 ? static_cast<float>(remaining) / static_cast<float>(duration) : 0;
    m_bar->setScaleX(share * m_clipBarNode->getContentSize().width / m_bar->getContentSize().width);
}

void AllScienceCell::playTouchSearchShowTimeBarAnim()
{
    m_timeRotationBGSpr2->setVisible(true);
    m_timeRotationBGSpr1->setVisible(true);
    m_timeRotationBGSpr1->setRotation(-90);
    m_timeRotationBGSpr1->runAction(RotateTo::create(0.3f, 0));
    m_timeBarNode->setVisible(true);
    // The delay is as long as the turn above, so the bar fades in only when the ground has come to
    // rest. The countdown starts after that.
    m_timeBarNode->runAction(
        Sequence::create(DelayTime::create(0.3f), FadeIn::create(0.2f),
                         VoidCallback::create(this, &AllScienceCell::playTouchSearchShowTimeBarAnimFinish)));
}

void AllScienceCell::playTouchSearchShowTimeBarAnimFinish()
{
    // Removes a tick that may still be set before one per second takes its place.
    unschedule(&AllScienceCell::onEnterFrame);
    schedule(&AllScienceCell::onEnterFrame, 1);
}

// Touches

bool AllScienceCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Rows outside the visible part of the list take no touches.
    if (!isTouchUnclipped(this, touch))
        return false;
    if (isTouchInside(m_yesTouchNode, touch))
    {
        m_yesTouchNode->setScale(1.2f);
        return true;
    }
    return isTouchInside(m_touchNode, touch);
}

void AllScienceCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Done before the return below, so that the button loses its pressed size even when the touch
    // became a scroll.
    m_yesTouchNode->setScale(1);
    // From 21 on, the vertical way counts as scrolling the list and not as a touch of the row.
    if (movedY(touch) >= 21)
        return;
    if (m_isLocked)
        hint("115806");
    else if (m_yesTouchNode->isVisible() && isTouchInside(m_yesTouchNode, touch))
        startResearch();
    else
        openDonation();
}

void AllScienceCell::startResearch()
{
    // If the controller doesn't start it, the button stays as it is and can be touched again.
    if (!ScienceController::getInstance()->startResearchAllSc(m_scienceId))
        return;
    for (int i = 0; i < 2; ++i)
    {
        // Gives UIGlow_1 and UIGlow_2, with the tags 1000 and 1001. A glow that can't be created
        // is left out, and removing its tag later does no harm.
        Node* glow = ParticleController::createParticle("UIGlow_" + std::to_string(i + 1));
        if (!glow)
            continue;
        glow->setPosition(25, 25);
        m_yesTouchNode->addChild(glow, 99, glowTags[i]);
    }
    // Shrinks the button to a tenth; playTouchSearchAnim() then hides it and restores its size.
    m_yesTouchNode->runAction(Sequence::create(
        ScaleTo::create(0.2f, 0.1f), VoidCallback::create(this, &AllScienceCell::playTouchSearchAnim)));
}

void AllScienceCell::playTouchSearchAnim()
{
    m_yesTouchNode->setVisible(false);
    m_yesTouchNode->setScale(1); // for the next level
    for (const int tag : glowTags)
        m_yesTouchNode->removeChildByTag(tag);
}

void AllScienceCell::openDonation()
{
    openPopup(AllianceScienceDonateView::create(m_scienceId));
    // The popup opens in any case, but the refresh is started only once lowNum is down to 0.
    if (science().lowNum <= 0)
        ScienceController::getInstance()->startDonateRefresh(m_scienceId);
}
