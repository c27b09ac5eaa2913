/*
 * Shows one quest with its progress and rewards, and offers a single button for it. The texts and
 * the list are set up once in init, while refreshView redoes the title, icons, button and reward
 * rows on entering and on quest state notices. A press leads to the gold store, to a page or to a
 * claim through QuestController, and the last two end by going back from the popup. Each list row
 * reads its reward from the quest by index.
 */
#include "view/popup/achievement/AchievementDetailPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QuestController.h"
#include "controller/RewardController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/achievement/QuestLook.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/ShownReward.h"

AchievementDetailPopUpView* AchievementDetailPopUpView::create(QuestInfo* quest)
{
    return createWith<AchievementDetailPopUpView>(&AchievementDetailPopUpView::init, quest);
}

bool AchievementDetailPopUpView::init(QuestInfo* quest)
{
    // A null quest stops here, before anything is built, because the other methods use m_quest
    // without a check.
    if (!quest)
        return false;
    PopupBaseView::init();
    m_quest = quest;
    setIsHDPanel(true);
    loadLayout(this, "AchievementInfoPopUpView");
    setTitleName(localText("107500"));
    setCleanFunction(
        []
        {
            for (const int sheet : {101, 102})
                CCLoadSprite::doResourceByGeneralIndex(sheet, false);
        });

    // Only a positive stretch makes the list taller, but the lower part moves either way. With 100
    // the list grows by 100 and the lower part moves by -100; with -40 the list keeps its height
    // and the lower part moves by 40.
    const float stretch = stretchBG(m_buildBG);
    m_rewardListNode->growBy(0, std::max(stretch, 0.f));
    m_downNode->moveBy(0, -stretch);

    m_nameText->setString(quest->name);
    m_descTxt->setString(quest->description);
    m_progressTxt->setString(reachedText(quest->num, quest->para2));
    m_progress->setScaleX(reachedShare(quest->num, quest->para2));
    m_rewardTitle->setString(localText("107516"));

    // The count is asked of the quest at each call. A quest without rewards gives 0 rows, which
    // keeps the cells from reading a reward array that is not there.
    const auto countRewards = [this] { return m_quest->reward ? m_quest->reward->count() : 0; };
    m_table = ListView::in(m_rewardListNode, byScreen(Size(240, 70), Size(1536, 138)), countRewards,
                           [this](int i) { return m_table->cell<AchievementDetailRewardCell>(m_quest, i); });
    m_table->setTouchPriority(3);
    // Half the difference between the holder and the window: a holder 600 wide in a window of 640
    // puts the list at -20.
    m_table->setPositionX(
        (m_rewardListNode->getContentSize().width - Director::shared()->getWinSize().width) / 2);
    observeOnStage(this, QuestController::questStateUpdate, &AchievementDetailPopUpView::refreshView);
    // This has to follow the making of m_table, which refreshView reloads without a check.
    refreshView(nullptr);
    return true;
}

bool AchievementDetailPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleTxt, m_nameText, m_descTxt, m_progressTxt, m_rewardTitle, m_progress, m_rewardBtn,
                 m_buildBG, m_downNode, m_rewardListNode, m_rewardListBG, m_headNode, m_listNode);
}

ControlHandler AchievementDetailPopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onRewardBtnClick", &AchievementDetailPopUpView::onRewardBtnClick);
}

void AchievementDetailPopUpView::onEnter()
{
    PopupBaseView::onEnter();
    refreshView(nullptr);
}

void AchievementDetailPopUpView::refreshView(RefObject* /*unused*/)
{
    // Other quest types leave the title label as it is.
    if (m_quest->type == QuestInfo::mainLine || m_quest->type == QuestInfo::sideList)
        m_titleTxt->setString(localText(m_quest->type == QuestInfo::mainLine ? "107528" : "107529"));
    showQuestIcons(m_headNode, *m_quest);
    showButton();
    m_table->reloadData();
}

// The button needs an open quest and one of three things: the complete state, enough progress, or
// a quest that is done outside. An ordinary quest in progress at 3 of 5 is disabled, and at 5 of 5
// it is enabled. The title is chosen separately, so a disabled button still gets one.
void AchievementDetailPopUpView::showButton()
{
    const bool isComplete = m_quest->state == QuestInfo::complete;
    const bool isOutside = isOutsideQuest(m_quest->id);
    const bool isOpen = QuestController::getInstance()->isOpen(m_quest->id); // else claimed meanwhile
    m_rewardBtn->setEnabled(isOpen && (isComplete || m_quest->num >= m_quest->para2 || isOutside));
    const char* title = "107516";
    if (isOutside && m_quest->state == QuestInfo::inProgress)
        title = "2000214";
    else if (isComplete && m_quest->id == likePageQuest)
        title = "133109";
    CCCommonUtils::setButtonTitle(m_rewardBtn, localText(title));
}

void AchievementDetailPopUpView::onRewardBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Going back can release this popup, so it is held until the method ends.
    const KeepAlive keepMe(this);
    // When the store was visited the method stops here: nothing is claimed and this method does
    // not close the popup.
    if (visitGoldStore(*m_quest))
        return;
    if (visitPage(*m_quest))
    {
        CCCommonUtils::setButtonTitle(m_rewardBtn,
                                      localText(m_quest->id == likePageQuest ? "133109" : "107516"));
    }
    else
    {
        // The claim is not waited for: the popup goes back right after the request, and the
        // outcome has to reach other views through the controller.
        dropResource(this, droppedResource(*m_quest));
        QuestController::getInstance()->getReward(m_quest->id, false);
        tellGuide("AC_reward");
    }
    PopupViewController::getInstance()->goBackPopupView();
}

// A reward

AchievementDetailRewardCell* AchievementDetailRewardCell::create(QuestInfo* quest, int index)
{
    return createWith<AchievementDetailRewardCell>(&AchievementDetailRewardCell::init, quest, index);
}

bool AchievementDetailRewardCell::init(QuestInfo* quest, int index)
{
    // The layout has to be loaded first, since setData writes straight into the bound members.
    loadLayout(this, "QuestCellInfoTaskReward");
    setData(quest, index);
    return true;
}

bool AchievementDetailRewardCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_picNode, m_nameText, m_numText);
}

void AchievementDetailRewardCell::setData(QuestInfo* quest, int index)
{
    const ShownReward reward = ShownReward::read(quest->reward->get(index));
    const bool isEquipment = reward.type == RewardController::equip;
    m_picNode->removeAllChildren();
    // Equipment and items are looked up by id, so 0 leaves them without a picture and with neither
    // text set. Other kinds may have id 0 and are still drawn.
    if ((isEquipment || reward.isItem()) && reward.id == 0)
        return;
    if (isEquipment)
        return showEquipment(reward.id);
    m_picNode->addChild(CCLoadSprite::createSprite(reward.picture(), true, CCLoadSpriteType::goods));
    m_nameText->setString(reward.name());
    m_numText->setString(std::to_string(reward.amount));
}

void AchievementDetailRewardCell::showEquipment(int id)
{
    // An id that is not in the table falls back to a default EquipmentInfo, so the row is still
    // drawn instead of failing.
    const auto& kinds = EquipmentController::getInstance()->m_equipInfos;
    const auto found = kinds.find(id);
    const EquipmentInfo kind = found == kinds.end() ? EquipmentInfo() : found->second;
    m_nameText->setString(localText(kind.name) + "   " + localText("102203") + " " +
                          std::to_string(kind.level));
    // The ground is added before the picture and so lies beneath it. The limits of 60 and 55 let
    // its edge show around the picture.
    Sprite* ground = CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(kind.color));
    m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(ground, 60));
    Sprite* picture = CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(id)), true,
                                                 CCLoadSpriteType::equipment);
    m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(picture, 55));
    // Equipment is shown as a single piece; the amount in the reward is not used.
    m_numText->setString("1");
}
