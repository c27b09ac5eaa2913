/*
 * Shows the popup for a completed quest, claims its reward and starts the tutorial step tied to
 * it. The view keeps just the quest's id and looks the quest up in QuestController when it needs
 * it, in init and again on closing. The layout's buttons reach keypressedBtnOk and
 * keypressedBtnCancel; both end in closehandle2, and only the first asks for the reward.
 */
#include "view/popup/achievement/AchieveFinishView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "engine/control/Button.h"
#include "view/popup/hud/UIComponent.h"

// Returns a pointer that the controller's map still owns, or null for an unknown id. Use it at
// once and don't store it, as the entry may go when the quests change.
static QuestInfo* findQuest(const std::string& id)
{
    const QuestController::Quests& all = QuestController::getInstance()->m_allQuests;
    const auto found = all.find(id);
    return found == all.end() ? nullptr : found->second.getObject();
}

AchieveFinishView* AchieveFinishView::create(const std::string& questId)
{
    return createWith<AchieveFinishView>(&AchieveFinishView::init, questId);
}

bool AchieveFinishView::init(const std::string& questId)
{
    PopupBaseView::init();
    m_questId = questId;
    // The layout has to be loaded before the labels and the button are used, because loading it is
    // what fills the bound members.
    loadLayout(this, "AchieveFinishView");
    CCCommonUtils::setButtonTitle(m_btnOk, localText("107516"));
    m_titleText->setString(localText("107502"));
    m_descTxt->setString(localText("107504"));
    // An unknown quest doesn't stop the popup: the name text is left as the layout has it, and
    // init still succeeds.
    if (QuestInfo* quest = findQuest(questId))
    {
        m_nameTxt->setString(localText("107503", {quest->name}));
        quest->finishShown = true;
    }
    return true;
}

bool AchieveFinishView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_btnOk, m_btnCancel, m_titleText, m_nameTxt, m_descTxt);
}

ControlHandler AchieveFinishView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // The strings are compared with the selector names of the layout, not with the C++ names. Note
    // the capital P in the second one: changing it to match the method would cut the button off.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("keypressedBtnOk", &AchieveFinishView::keypressedBtnOk)
        .does("keyPressedBtnCancel", &AchieveFinishView::keypressedBtnCancel);
}

void AchieveFinishView::onEnter()
{
    PopupBaseView::onEnter();
    UIComponent::getInstance()->showPopupView(HudModes::achievementFinished, true);
    // Comes after showPopupView, so that the chosen mode can't bring the button back.
    UIComponent::getInstance()->hideReturnBtn();
}

void AchieveFinishView::keypressedBtnOk(RefObject* /*sender*/, unsigned /*event*/)
{
    // The reward is asked for while the view and its m_questId still exist; closing comes after
    // that.
    QuestController::getInstance()->getReward(m_questId, false);
    closehandle2();
}

void AchieveFinishView::keypressedBtnCancel(RefObject* /*sender*/, unsigned /*event*/)
{
    closehandle2();
}

void AchieveFinishView::closehandle2()
{
    const QuestInfo* quest = findQuest(m_questId);
    // Copied before closeSelf, since closing may free this view. An unknown quest gives an empty
    // text, and then no guide is set.
    const std::string guide = quest ? quest->guide : "";
    closeSelf();
    if (!guide.empty())
        GuideController::share()->setGuide(guide);
}
