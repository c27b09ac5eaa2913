/*
 * Shows a quest as a row with its name, icons and progress bar, and lets the player claim the
 * reward or open the details. setData takes the quest and ends in animationCallBack, which refills
 * the row at once or after the claim timeline has run. The reward button sets m_isGetting and
 * m_playGetAnim and then asks QuestController; the next setData plays the claimed quest out, while
 * a failure notice puts the same quest back at rest. The table cell at the end holds one such row
 * and passes later quests on to it.
 */
#include "view/popup/achievement/AchievementNewTaskCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "controller/SoundController.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "view/popup/achievement/AchievementNewPopUpView.h"
#include "view/popup/achievement/QuestLook.h"
#include "view/shapes/OnStage.h"

AchievementNewTaskCell* AchievementNewTaskCell::create(QuestInfo* quest, int index)
{
    return createWith<AchievementNewTaskCell>(&AchievementNewTaskCell::init, quest, index);
}

bool AchievementNewTaskCell::init(QuestInfo* quest, int index)
{
    loadLayout(this, "QuestCellTask");
    CCCommonUtils::setButtonTitle(m_btnReward, localText("107516"));
    setData(quest, index);
    touchesOnStage(this, 3, Swallow::no);
    observeOnStage(this, QuestController::questRewardFailed, &AchievementNewTaskCell::claimFailed);
    return true;
}

bool AchievementNewTaskCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleTxt, m_nameTxt, m_descTxt, m_btnReward, m_btnGoTo, m_cellBG, m_picHead, m_progress,
                 m_progressTxt, m_buttonSprite);
}

ControlHandler AchievementNewTaskCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onRewardBtnClick", &AchievementNewTaskCell::onRewardBtnClick)
        .does("onGoToBtnClick", &AchievementNewTaskCell::onGoToBtnClick);
}

// The new quest is stored at once, but after a claim the labels keep the old one until timeline
// "2" ends and animationCallBack redraws them. Without a pending claim, or without an animation
// manager to run the timeline, the row is redrawn directly.
void AchievementNewTaskCell::setData(QuestInfo* quest, int /*index*/)
{
    m_questInfo = quest;
    if (!m_playGetAnim || !getAnimationManager())
    {
        animationCallBack();
        return;
    }
    playTimeline("2", &AchievementNewTaskCell::animationCallBack);
}

// Common end of a plain refill, a played claim and a failed one. It clears both flags and the wait
// sign, so the button can claim again, and then draws whatever quest m_questInfo holds by now.
void AchievementNewTaskCell::animationCallBack()
{
    m_playGetAnim = false;
    m_isGetting = false;
    playTimeline("1", nullptr);
    m_waitInterface.remove();
    showButtons();
    m_nameTxt->setString(m_questInfo->name);
    m_titleTxt->setString(localText("107529"));
    showQuestIcons(m_picHead, *m_questInfo);
    m_progress->setScaleX(reachedShare(m_questInfo->num, m_questInfo->para2));
    m_progressTxt->setString(reachedText(m_questInfo->num, m_questInfo->para2));
}

void AchievementNewTaskCell::showButtons()
{
    const bool isOutside = isOutsideQuest(m_questInfo->id);
    const bool isComplete = m_questInfo->state == QuestInfo::complete;
    // A quest with 5 of 5 reached gets the reward button even if its state is not complete yet. An
    // outside quest gets it at 0 as well, because that button is also what opens its page or the
    // store.
    const bool hasAction = isComplete || m_questInfo->num >= m_questInfo->para2 || isOutside;
    m_btnReward->setVisible(hasAction);
    m_buttonSprite->setVisible(hasAction);
    m_btnGoTo->setVisible(!hasAction);
    m_btnGoTo->setEnabled(!hasAction);
    const char* title = "107516";
    // The order matters for the fan page quest: while it is not complete it takes the first title
    // like the other outside quests, and only once complete its own.
    if (isOutside && !isComplete)
        title = "2000214";
    else if (m_questInfo->id == likePageQuest)
        title = "133109";
    CCCommonUtils::setButtonTitle(m_btnReward, localText(title));
}

void AchievementNewTaskCell::claimFailed(RefObject* /*result*/)
{
    // The notice does not say which row it is for, so m_isGetting picks out the one that is
    // waiting. The redraw also drops m_playGetAnim, so the next setData plays no claim timeline.
    if (m_isGetting)
        animationCallBack();
}

void AchievementNewTaskCell::onRewardBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Outside quests come first: as long as they are in progress, a press opens their page or the
    // store and no reward is asked for. Once they are complete, both visit functions return false
    // and the press goes on to the claim.
    if (visitPage(*m_questInfo))
    {
        CCCommonUtils::setButtonTitle(m_btnReward, localText("107516"));
        return;
    }
    QuestController* quests = QuestController::getInstance();
    if (visitGoldStore(*m_questInfo) || m_isGetting || quests->m_isGettingReward)
        return;
    // Wood has the kind 0, so the test must let 0 through; -1 alone means that there is nothing to
    // drop.
    if (const int type = droppedResource(*m_questInfo); type >= 0)
        post(AchievementNewPopUpView::playDropNotice, type);
    // Both flags stand before the request goes out, so an answer that arrives during the call
    // already finds the row marked as waiting.
    m_isGetting = true;
    m_playGetAnim = true;
    m_waitInterface.showOn(m_btnReward);
    quests->getReward(m_questInfo->id, false);
    tellGuide("AC_reward");
}

void AchievementNewTaskCell::onGoToBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openQuestDetails(m_questInfo);
}

bool AchievementNewTaskCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_cellBG, touch) && isTouchUnclipped(this, touch);
}

void AchievementNewTaskCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 30;
    // A finger that has moved more than 30 up or down was scrolling the list, so it opens nothing.
    // The end of the touch must also still lie on the row's background.
    if (movedY(touch) > dragDistance || !isTouchInside(m_cellBG, touch))
        return;
    SoundController::sharedSound()->playEffects("ui_confirm");
    openQuestDetails(m_questInfo);
}

// The list's row

AchievementNewTaskTableCell* AchievementNewTaskTableCell::create(QuestInfo* quest, int index)
{
    auto* cell = createWith<AchievementNewTaskTableCell>(&Node::init);
    cell->setData(quest, index);
    return cell;
}

void AchievementNewTaskTableCell::setData(QuestInfo* quest, int index)
{
    // A row that the list uses again keeps its inner cell, and with it a claim in progress; a
    // fresh cell would lose m_playGetAnim and skip the timeline.
    if (m_taskCell)
    {
        m_taskCell->setData(quest, index);
        return;
    }
    m_taskCell = AchievementNewTaskCell::create(quest, index);
    addChild(m_taskCell);
}
