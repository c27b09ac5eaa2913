/*
 * Runs the quest screen: the recommended quest, the rows of side quests and the box of the current
 * stage. On entering and on quest state notices, refreshView brings all three up to date. A new
 * recommended quest comes in through a timeline, and m_isChanging is set until updateRecommendTask
 * has filled in its texts. Claims and stage rewards are requested from QuestController; the
 * answers come back as notices, which also take away the wait signs.
 */
#include "view/popup/achievement/AchievementNewPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/DynamicResourceController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QuestController.h"
#include "controller/SoundController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/CCFileUtils.h"
#include "view/popup/achievement/AchievementNewTaskCell.h"
#include "view/popup/achievement/QuestLook.h"
#include "view/popup/achievement/QuestStage.h"
#include "view/popup/achievement/RewardShowInfoView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr const char* rewardStep = "AC_reward"; // of the tutorial
// Compared with the stage's icon name: this box is not mirrored, and its preview shows a title.
constexpr const char* highestBox = "quest_gaojibaoxiang";

QuestController* quests()
{
    return QuestController::getInstance();
}

/** The large pictures of tablets, once they were downloaded. */
void useLargePictures(bool load)
{
    // Loading and unloading pass the same test, so both do nothing on other screens or where the
    // file is missing.
    const std::string folder = DynamicResourceController::getDownloadPath();
    if (isHD() && CCFileUtils::shared()->isFileExist(folder + "Common/Common_101_hd.plist"))
        CCLoadSprite::doResourceByPathIndex(folder + "Common/Common_%d_hd.plist", 101, load);
}

// Both conditions must hold. A quest at 5 of 5 whose state is not yet complete does not count, and
// a press then leads to its target instead of claiming.
bool isClaimable(const QuestInfo& quest)
{
    return quest.state == QuestInfo::complete && quest.num >= quest.para2;
}

const char* resourceIcon(int type)
{
    // The type is the index, so it has to lie within 0 to 5: 0 gives item400.png and 5 gives
    // item406.png.
    constexpr const char* icons[] = {"item400.png", "item401.png", "item402.png", "item403.png", "",
                                     "item406.png"};
    return icons[type];
}
} // namespace

AchievementNewPopUpView* AchievementNewPopUpView::create()
{
    return createWith<AchievementNewPopUpView>(&AchievementNewPopUpView::init);
}

AchievementNewPopUpView::~AchievementNewPopUpView()
{
    // Pairs with the load in init.
    useLargePictures(false);
}

bool AchievementNewPopUpView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useLargePictures(true);
    useSheets(this, {101});
    loadLayout(this, "QuestViewNewCCB");
    setTitleName(localText("107500"));
    growDownward(m_listContainer, stretchBG(m_viewBg));

    // Both callbacks read m_questList, so the list has to be reloaded whenever that vector is
    // refilled.
    m_tabView = ListView::in(
        m_listContainer, byScreen(Size(626, 215), Size(1536, 370)), [this] { return m_questList.size(); },
        [this](int i) { return m_tabView->cell<AchievementNewTaskTableCell>(m_questList[i], i); });
    m_tabView->setTouchPriority(1);
    m_tabView->stopAtTop();

    CCCommonUtils::setButtonTitle(m_btnReward, localText("107516"));
    // Makes m_stageClipNode, which onStageRdUpdate uses without a check, so it has to run before
    // the first refresh.
    clipStageBar();
    m_stageCurLabel->setFntFile("Arial_Bold_Border.fnt");
    addBarGlow(m_particleNode);
    // No quest is set yet, so this draws the empty look. The first refresh on entering then fills
    // it in without a timeline.
    updateRecommendTask();

    touchesOnStage(this, 2, Swallow::yes);
    observeOnStage(this, QuestController::questStateUpdate, &AchievementNewPopUpView::refreshView);
    observeOnStage(this, QuestController::questRewardFailed, &AchievementNewPopUpView::claimFailed);
    observeOnStage(this, playDropNotice, &AchievementNewPopUpView::onPlayDropRD);
    observeOnStage(this, QuestController::questStageUpdate, &AchievementNewPopUpView::onStageRdUpdate);
    // Success and failure share a handler, as both only need the wait sign gone and the stage
    // drawn from its current state.
    observeOnStage(this, QuestController::questStageFailed, &AchievementNewPopUpView::onStageRdUpdate);
    observeOnStage(this, QuestController::rewardInfoReceived, &AchievementNewPopUpView::onRetRewardInfo,
                   Missed::forget);
    return true;
}

void AchievementNewPopUpView::pressReturn()
{
    // The tutorial is told first, because the base call can close this popup.
    tellGuide("AC_back");
    PopupBaseView::pressReturn();
}

bool AchievementNewPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listContainer, m_viewBg, m_progress, m_progressTxt, m_noQuestText, m_nameTxt, m_descTxt,
                 m_goInfoBtn, m_btnReward, m_headNode, m_recommandBG, m_rewardIcon, m_rewardNum, m_dropNode,
                 m_stageNode, m_stageStartLabel, m_stageCurLabel, m_stageEndLabel, m_stagePro,
                 m_stageMoveNode, m_stageBtn, m_boxIconNode, m_particleNode);
}

ControlHandler AchievementNewPopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGoInfoBtnClick", &AchievementNewPopUpView::onGoInfoBtnClick)
        .does("onRewardBtnClick", &AchievementNewPopUpView::onRewardBtnClick)
        .does("onClickStageBtn", &AchievementNewPopUpView::onClickStageBtn);
}

void AchievementNewPopUpView::onEnter()
{
    loadSheets({101});
    PopupBaseView::onEnter();
    // The popup left the stage while the timeline was still playing. The change is finished here,
    // or the button could stay disabled with the old texts.
    if (m_isChanging)
        updateRecommendTask();
    refreshView(nullptr);
}

void AchievementNewPopUpView::refreshView(RefObject* /*unused*/)
{
    m_rewardWait.remove();
    setRecommendTaskInfo();

    // Read before the list is cleared. A list that had rows keeps its place, while a first filling
    // starts afresh.
    const bool hadRows = !m_questList.empty();
    m_questList.clear();
    for (QuestInfo* quest : quests()->getSideQuests())
        m_questList.emplace_back(quest);
    m_noQuestText->setString(localText("107530"));
    m_noQuestText->setVisible(m_questList.empty());
    if (hadRows)
        m_tabView->reloadAtSameOffset();
    else
        m_tabView->reloadData();
    onStageRdUpdate(nullptr);
}

// After a lost answer the player may try again. With other failures the button stays disabled, as
// the press left it.
void AchievementNewPopUpView::claimFailed(RefObject* result)
{
    m_rewardWait.remove();
    if (isLostAnswer(result))
        m_btnReward->setEnabled(true);
}

void AchievementNewPopUpView::onPlayDropRD(RefObject* type)
{
    if (type)
        dropResource(this, numberIn(type));
}

// The recommended quest

void AchievementNewPopUpView::setRecommendTaskInfo()
{
    // Quests are compared by object. The same one leaves the panel as it is, which also avoids
    // playing the timeline at every notice.
    QuestInfo* quest = quests()->getRecommendQuest(true);
    if (quest == m_recommendQuest.getObject())
        return;
    // Read before the new quest is stored. A first quest, or a layout without animations, is shown
    // at once; otherwise the timeline plays and updateRecommendTask follows from it.
    const bool hadQuest = m_recommendQuest;
    m_recommendQuest = quest;
    if (!hadQuest || !getAnimationManager())
    {
        updateRecommendTask();
        return;
    }
    m_isChanging = true;
    m_btnReward->setEnabled(false); // it still names what was claimed
    playTimeline("Refresh", &AchievementNewPopUpView::updateRecommendTask);
}

void AchievementNewPopUpView::updateRecommendTask()
{
    m_isChanging = false;
    // Drops the callback, so that a timeline still running cannot call this method a second time.
    if (getAnimationManager())
        getAnimationManager()->setAnimationCompletedCallback(nullptr, nullptr);
    m_nameTxt->setString(localText("107528"));
    // An empty quest stands in when none is recommended, so the lines below need no null checks.
    // The progress text is blanked separately, as it would otherwise show the empty quest's
    // numbers.
    const CCSafeObject<QuestInfo> quest =
        m_recommendQuest ? m_recommendQuest.getObject() : QuestInfo::create();
    m_descTxt->setString(quest->name);
    m_progressTxt->setString(m_recommendQuest ? reachedText(quest->num, quest->para2) : "");
    m_progress->setScaleX(reachedShare(quest->num, quest->para2));
    showQuestIcons(m_headNode, *quest);
    showRewardedResource();
    // Without a quest the button is not enabled again, so after a timeline it stays disabled.
    if (!m_recommendQuest)
        return;
    m_btnReward->setEnabled(true);
    const bool isReached = quest->state == QuestInfo::complete || quest->num >= quest->para2;
    CCCommonUtils::setButtonTitle(m_btnReward, localText(isReached ? "107516" : "2000214"));
}

void AchievementNewPopUpView::showRewardedResource()
{
    // -1 means that no resource drops. The value is kept for the press, which hands it to
    // dropResource.
    m_dropRewardType = m_recommendQuest ? droppedResource(*m_recommendQuest) : -1;
    m_rewardIcon->removeAllChildren();
    m_rewardNum->setString("");
    if (m_dropRewardType < 0)
        return;
    // The first record of the dropped type is shown and the rest are ignored. With records of
    // types 3, 0, 0 and a drop type of 0, the second one supplies the number. If none matches,
    // icon and number stay empty.
    for (const ValueDict* reward : recordsOf(m_recommendQuest->reward))
    {
        if (reward->getInt("type") != m_dropRewardType)
            continue;
        Sprite* icon = CCLoadSprite::createSprite(resourceIcon(m_dropRewardType));
        icon->setAnchorPoint({1, 0});
        m_rewardIcon->addChild(icon);
        m_rewardNum->setFntFile("pve_fnt_boss.fnt");
        m_rewardNum->setString(std::string("+") + CC_ITOA_K(static_cast<long>(reward->getInt("value"))));
        return;
    }
}

void AchievementNewPopUpView::onGoInfoBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_recommendQuest)
        openQuestDetails(m_recommendQuest);
}

void AchievementNewPopUpView::onRewardBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // One claim at a time: a press is ignored while the controller is still getting a reward.
    if (quests()->m_isGettingReward || !m_recommendQuest)
        return;
    // A reference of its own, since m_recommendQuest may be replaced or go away with the popup
    // during the calls below.
    const CCSafeObject<QuestInfo> quest = m_recommendQuest;
    if (!isClaimable(*quest))
    {
        // This popup is among those being removed, so it is held until the method returns.
        const KeepAlive keepMe(this);
        PopupViewController::getInstance()->removeAllPopupView();
        quests()->goToQuestTarget(quest, false);
        return;
    }
    m_btnReward->setEnabled(false);
    // Uses the type of the quest now on show, so it comes before the request, whose answer can
    // bring in the next quest.
    dropResource(this, m_dropRewardType);
    m_rewardWait.showOn(m_btnReward);
    quests()->getReward(quest->id, false);
    tellGuide(rewardStep);
}

bool AchievementNewPopUpView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_viewBg, touch) &&
           !isTouchInside(m_listContainer, touch); // the rows have their own
}

void AchievementNewPopUpView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 30;
    // A finger that moved by more than 30 was dragging: 12 opens the details, 45 does not. The
    // touch may begin elsewhere on the background but has to end on the recommended quest.
    if (movedY(touch) > dragDistance || !m_recommendQuest || !isTouchInside(m_recommandBG, touch))
        return;
    SoundController::sharedSound()->playEffects("ui_confirm");
    openQuestDetails(m_recommendQuest);
}

// The stage

/** The bar's place is measured from its holder's corner, which is where the clip lies. */
void AchievementNewPopUpView::clipStageBar()
{
    m_stageClipNode = CCClipNode::create(m_stagePro->getContentSize());
    // A bar without a holder stays unclipped. The clip node exists all the same, so later updates
    // can still set its size.
    Node* holder = m_stagePro->getParent();
    if (!holder)
        return;
    // Keeps the bar alive between leaving its old holder and joining the clip node, which takes
    // over its place in the drawing order.
    const CCSafeObject<NineSprite> bar = m_stagePro;
    holder->addChild(m_stageClipNode, bar->getZOrder());
    bar->removeFromParent(false);
    m_stageClipNode->addChild(bar);
}

void AchievementNewPopUpView::onStageRdUpdate(RefObject* /*unused*/)
{
    // Comes before the early return, so the wait sign goes away even when there is no stage left
    // to show.
    m_stageWait.remove();
    const QuestStage stage = QuestStage::current();
    if (!stage.isShown())
    {
        m_stageNode->setVisible(false);
        return;
    }
    const int points = quests()->m_taskCompleteNum;
    m_stageStartLabel->setString(std::to_string(stage.start));
    m_stageEndLabel->setString(std::to_string(stage.end));
    m_stageCurLabel->setString(std::to_string(points));

    const Size size = m_stagePro->getContentSize();
    // Progress counts from the stage's start, not from zero: with a stage from 100 to 200 and 150
    // points, the share is that of 50 in 100. The clip is cut to this length instead of scaling
    // the bar, which keeps its picture undistorted, and the marker sits at the cut.
    const float length = size.width * reachedShare(points - stage.start, stage.end - stage.start);
    m_stageClipNode->setContentSize({length, size.height});
    m_stageMoveNode->setPositionX(length);
    showBox(stage.icon, stage.isReached());
}

void AchievementNewPopUpView::showBox(const std::string& icon, bool isReached)
{
    Sprite* box = CCLoadSprite::createSprite(icon + ".png");
    if (icon != highestBox)
    {
        box->setAnchorPoint({0.4f, 0.4f});
        box->setFlipX(true);
    }
    const float scale = byScreen(1, 2);
    m_boxIconNode->removeAllChildren();
    m_boxIconNode->addChild(box);
    // The actions run on the holder, which outlives the old box. An earlier loop may have been
    // stopped in mid-turn, so rotation and scale are reset too.
    m_boxIconNode->stopAllActions();
    m_boxIconNode->setRotation(0);
    m_boxIconNode->setScale(scale);
    // A box that is not reached yet stays gray and still.
    if (!isReached)
    {
        CCCommonUtils::setSpriteGray(box, true);
        return;
    }
    // One round takes 1.7 seconds: 0.2 to grow, three turns of 0.1, 0.2 to shrink and a pause of
    // 1. At a scale of 1 the box grows to 1.1.
    m_boxIconNode->runAction(RepeatForever::create(Sequence::create(
        ScaleTo::create(0.2f, scale + 0.1f), RotateTo::create(0.1f, -7.5f), RotateTo::create(0.1f, 7.5f),
        RotateTo::create(0.1f, 0), ScaleTo::create(0.2f, scale), DelayTime::create(1))));
}

void AchievementNewPopUpView::onClickStageBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    const int rewardId = QuestStage::current().rewardId;
    // Rewards that are already known are shown at once. Otherwise they are requested, and the
    // notice of their arrival leads to the same method.
    if (quests()->m_rewardInfos.contains(rewardId))
    {
        onRetRewardInfo(nullptr);
        return;
    }
    m_stageWait.showOn(m_stageBtn);
    quests()->startGetRewardById(rewardId);
}

void AchievementNewPopUpView::onRetRewardInfo(RefObject* /*unused*/)
{
    m_stageWait.remove();
    // Read anew, because the stage may have changed between the press and the answer.
    const QuestStage stage = QuestStage::current();
    auto* preview = RewardShowInfoView::create(quests()->m_rewardInfos[stage.rewardId]);
    if (!preview)
        return;
    // Only a reached stage gets a button that claims; before that the preview merely offers to
    // confirm.
    if (stage.isReached())
        preview->setCallback(this, &AchievementNewPopUpView::getStageRd, localText("107516"));
    else
        preview->setCallback(nullptr, nullptr, localText("confirm"));
    if (stage.icon == highestBox)
        preview->showTitle();
    openPopup(preview);
}

void AchievementNewPopUpView::getStageRd()
{
    // The sign stays until the stage update or its failure arrives; both end in onStageRdUpdate.
    m_stageWait.showOn(m_stageBtn);
    quests()->startGetStageRd();
}

// The tutorial

Node* AchievementNewPopUpView::getGuideNode(const std::string& name)
{
    if (name == "AC_back")
        return UIComponent::getInstance()->m_popupReturnBtn;
    if (name == "AC_normal")
        return m_listContainer;
    if (name != rewardStep)
        return nullptr;
    if (m_recommendQuest && m_recommendQuest->state == QuestInfo::complete)
    {
        // Cleared so that a later request for this step, with a quest that is not complete, can
        // move the tutorial on again.
        m_isAutoGuide = false;
        return m_btnReward;
    }
    if (!m_isAutoGuide)
    {
        // Set before the call: if the tutorial asks for this step again, even from within
        // tellGuide, it gets null and is not told twice.
        m_isAutoGuide = true;
        autoGuideNext(0);
    }
    return nullptr;
}

void AchievementNewPopUpView::autoGuideNext(float /*unused*/)
{
    if (m_isAutoGuide)
        tellGuide(rewardStep);
}
