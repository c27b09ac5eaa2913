/*
 * Answers taps on the main interface's buttons: it moves between city and world, opens panels and
 * popups, claims finished quests and switches a few badges. A typical handler cancels a pending
 * building move or clears the open popups, plays the confirming sound, opens a view and reports a
 * step name through tellGuide so that the tutorial can follow. Two values outlive a tap: willGo
 * carries a building place from the world button to its dialog's answer, and m_claimedQuest holds
 * the quest whose reward was requested. The handlers ignore sender and event, so other code may
 * call them with null and 0.
 */
#include "view/popup/hud/UIComponent.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/NetController.h"
#include "Net/command/CommandBase.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PhasedQuestController.h"
#include "controller/PortActController.h"
#include "controller/QuestController.h"
#include "controller/SceneController.h"
#include "controller/SpeedUpControl.h"
#include "engine/action/CallActions.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/files/UserDefaults.h"
#include "model/PlayerInfo.h"
#include "model/QuestInfo.h"
#include "scene/battle/BattleManager.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/FavoriteList.h"
#include "scene/world/MoveToView.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/achievement/AchievementNewPopUpView.h"
#include "view/popup/alliance/AllianceHelpView.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/chat/ChatView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/equipment/EquipSiteView.h"
#include "view/popup/equipment/EquipmentBagView.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/items/ItemStatusView.h"
#include "view/popup/lord/GeneralsPopupView.h"
#include "view/popup/offers/GoldExchangeView.h"
#include "view/popup/offers/PanicBuyingView.h"
#include "view/popup/offers/RechargeACTVCell.h"
#include "view/popup/offers/VipDetailView.h"
#include "view/popup/settings/SettingPopUpView.h"
#include "view/popup/settings/SuggestionView.h"
#include "view/popup/store/StoreView.h"
#include "view/shapes/Draft.h"

#include <algorithm>

/** Where the world button last proposed to build. */
static int willGo = 0;

static void closePopups()
{
    PopupViewController::getInstance()->removeAllPopupView();
}

// Between city and world

void UIComponent::onWorldBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Both rings of building buttons are folded first, even if the player is then merely asked a
    // question and stays in the city.
    onHideNpcBuild();
    onHideSpeNpcBuild();
    if (isHD())
        CCCommonUtils::setIsHDViewPort(true);
    // The result goes into the static because the dialog's callback takes no argument. A value of
    // 1 or more is offered as a place to build, and a lower one lets the way to the world go on.
    willGo = FunBuildController::getInstance()->findBdRoPos();
    if (willGo >= 1)
    {
        // The tap ends with this question: scene, music and popups stay untouched. As long as a
        // place is found, the next tap asks again.
        YesNoDialog::showVariableTitle(localText("3000020"),
                                       VoidCallback::create(this, &UIComponent::onOKGotoBuild),
                                       localText("108525"));
        return;
    }
    SoundController::sharedSound()->stopAllMusic();
    closePopups();
    SceneController::getInstance()->gotoScene(SceneController::sceneWorld);
    // getNodeByIndex uses the same step name to find this button for the tutorial, so the two
    // strings have to stay alike.
    tellGuide("UI_world_go");
}

// Takes the place that onWorldBtnClick left in willGo. The scene is looked up anew because the
// city may be gone by the time the dialog is answered, and then nothing happens.
void UIComponent::onOKGotoBuild()
{
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->onMoveToBuildAndPlay(willGo, false, 0, 0);
}

void UIComponent::OnHomeBackBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (isHD())
        CCCommonUtils::setIsHDViewPort(true);
    SoundController::sharedSound()->stopAllMusic();
    closePopups();
    returnToCity();
    tellGuide("UI_world_back");
}

// MoveToView is created only while a world map exists. Elsewhere the tap does no more than cancel
// a building move.
void UIComponent::onWorldFindClick(RefObject* /*sender*/, unsigned /*event*/)
{
    onCancelMoveBuild();
    if (WorldMapView::instance())
        openPopup(MoveToView::create());
}

// The same view for callers without a button event. It gives way to a popup that is already open,
// and tests this before the sound so that a refused call stays silent.
void UIComponent::showMovetoView()
{
    if (!WorldMapView::instance() || isPopupOpen())
        return;
    playConfirm();
    openPopup(MoveToView::create());
}

void UIComponent::onFaveBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController::getInstance()->addPopupInView(FavoriteList::create(), false);
}

// The main buttons

void UIComponent::onAllianceBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    closePopups();
    if (player().isInAlliance())
    {
        // The view gets the address of the record inside the player object, not of a temporary, so
        // the pointer outlives this handler.
        openPanel(AllianceInfoView::create(&player().allianceInfo));
        return;
    }
    // Raised before the view is created, so that code running during its creation already sees the
    // flag.
    AllianceManager::getInstance()->setisOpenInMainUI(true);
    openPanel(JoinAllianceView::create(11));
}

void UIComponent::onQuestBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    showQuest();
}

// Separate from the handler so that the quests can be opened without a tap. Unlike the store and
// the alliance, it does not clear the open popups itself.
void UIComponent::showQuest()
{
    playConfirm();
    openPanel(AchievementNewPopUpView::create());
    tellGuide("UI_achievement");
}

void UIComponent::onStoreBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    closePopups();
    openPanel(StoreView::create(StoreView::bagIfFilled, StoreView::warItems));
    tellGuide("UI_goods");
}

void UIComponent::onEquipBagBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    closePopups();
    openPanel(EquipmentBagView::create(false));
}

void UIComponent::onEquipCrtBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    closePopups();
    // The panel needs a forge of level 1. Without one the tap leads to the forge's place in the
    // city instead.
    if (FunBuildController::getInstance()->isExistBuildByTypeLv(FunBuildController::forge, 1))
        openPanel(EquipSiteView::create());
    else
        goInCity(FunBuildController::forge);
}

void UIComponent::onMailBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!isPopupOpen())
        onMailClick(nullptr, 0);
}

// In spite of its name this opens the suggestions; the settings hang on onActivityClick.
void UIComponent::onConfigSetBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    closePopups();
    openPanel(SuggestionView::create());
}

// Opens the settings, whatever the name says.
void UIComponent::onActivityClick(RefObject* /*sender*/, unsigned /*event*/)
{
    onCancelMoveBuild();
    openPanel(SettingPopUpView::create());
}

void UIComponent::onChatBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    // The visible icon is the record of the chosen channel; no other field is asked here.
    const bool isAlliance = m_allianceIcon->isVisible();
    const int nativeChat = GlobalData::shared()->android_native_chat;
    LOG_INFO("GlobalData::shared()->android_native_chat = %d", nativeChat);
    // Any value but 1 means the game's own ChatView, which opens as a popup. With 1 the native
    // chat is used, and a tap while it is showing does nothing.
    if (nativeChat != 1)
    {
        PopupViewController::getInstance()->addPopupInView(ChatView::create(isAlliance ? 2 : 0, "", 0),
                                                           false);
    }
    else if (!ChatServiceGlintbox::isChatShowing)
    {
        LOG_INFO("onChatBtnClick 1 showChatActivityFrom2dx");
        // These static fields have to be set before the call that shows the chat. The numbering
        // differs from the game's own view: the alliance is 1 here but 2 for ChatView.
        ChatServiceGlintbox::m_channelType = isAlliance ? 1 : 0;
        ChatServiceGlintbox::m_isNoticItemUsed = false;
        ChatServiceGlintbox::showChatActivityFrom2dx();
    }
}

void UIComponent::showAllianceHelp()
{
    openPanel(AllianceHelpView::create());
}

// The player

void UIComponent::onRoleBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!isPopupOpen())
        showRoleInfo();
}

void UIComponent::showRoleInfo()
{
    onCancelMoveBuild();
    // These steps point at the head's list, not at the lord.
    const std::string step = GuideController::share()->getCurGuideID();
    // The test stands before sound, panel and report: at step "3077000", for example, the call
    // cancels a building move and nothing more happens.
    for (const char* pointing : {"3076300", "3077000", "3130600", "3080100"})
        if (step == pointing)
            return;
    playConfirm();
    openPanel(GeneralsPopupView::create());
    tellGuide("UI_head");
}

// Folds or unfolds the list below the head. Both directions report "UI_head", the step name that
// showRoleInfo reports as well.
void UIComponent::onFaceClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_isDownListOpen)
        hideDownList();
    else
        showDownList();
    tellGuide("UI_head");
}

void UIComponent::onVipBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    onCancelMoveBuild();
    playConfirm();
    openPanel(VipDetailView::create());
}

void UIComponent::onStatusClick(RefObject* /*sender*/, unsigned /*event*/)
{
    onCancelMoveBuild();
    openPanel(ItemStatusView::create());
}

// What is sold

void UIComponent::onGoldBuyBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Left before anything else happens, so in this channel the tap neither cancels a building
    // move nor makes a sound.
    if (GlobalData::shared()->publishChannel == "common")
        return;
    onCancelMoveBuild();
    playConfirm();
    showGoldBuyPanel();
}

void UIComponent::showGoldBuyPanel()
{
    openPopup(GoldExchangeView::create());
}

void UIComponent::onRechargeBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    openPopup(RechargeACTVCell::create(13));
}

void UIComponent::onPanicBuyingBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // While a quest in phases runs, resetPanicBuying fills this place with that quest's icon, so
    // the flash sale must not open from here.
    if (PhasedQuestController::getInstance()->getCurrentQuestInfo())
        return;
    playConfirm();
    openPopup(PanicBuyingView::create());
}

// The quest line

/** Its reply may take longer than the quest window waits for one. */
static bool isBeingClaimed(const QuestInfo& quest)
{
    // Two places can know of a claim: the controller's flag, and the queue, where a command with
    // the same values may still wait. The id in the dictionary ties the second test to this quest,
    // so a waiting claim for another one does not count.
    ValueDict* claim = ValueDict::create();
    claim->set("id", quest.id);
    return QuestController::getInstance()->m_isGettingReward ||
           NetController::shared()->checkIsAlreadyInQueue(CheckType::sameValues, "task.reward.get", claim);
}

void UIComponent::onClickTarget(RefObject* /*sender*/, unsigned /*event*/)
{
    SpeedUpControl::getInstance()->doTouchInvalid();
    QuestController* quests = QuestController::getInstance();
    // The current task comes first. An empty id, or one the controller does not find, falls back
    // to the recommended quest, which may be null too; the next test allows for that.
    QuestInfo* quest = m_curTaskId.empty() ? nullptr : quests->getQuestByTaskId(m_curTaskId);
    if (!quest)
        quest = quests->getRecommendQuestNew();
    // In state 1 the tap claims the reward. In any other state it leads to the quest's target
    // further down.
    if (quest && quest->state == 1)
    {
        // A second tap while the claim is under way ends here, so the reward is not requested
        // twice.
        if (isBeingClaimed(*quest))
            return;
        // Stored before the request and the message go out, so that whatever they set off finds
        // the quest in place.
        m_claimedQuest = quest;
        quests->getReward(quest->id, true);
        post("playTaskOutPut");
        tellGuide("AC_reward");
        return;
    }
    tellGuide("UI_target");
    // The way to the target uses the quest on display, not the one looked up above. The local
    // reference keeps it alive even if m_curQuest is exchanged during goToQuestTarget.
    if (const CCSafeObject<QuestInfo> shown = m_curQuest)
    {
        quests->goToQuestTarget(shown, false);
        hideQuestRect();
    }
}

// The title bar of panels

void UIComponent::onPopupReturnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    Draft::leavePage();
    PopupViewController* popups = PopupViewController::getInstance();
    // The view on top decides for itself what going back means. The controller steps back only
    // when there is no current view.
    if (PopupBaseView* view = popups->getCurrentPopupView())
        view->pressReturn();
    else
        popups->goBackPopupView();
}

void UIComponent::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The guide is told while the popups still stand. The return button above reports no step.
    tellGuide("SC2_out");
    playConfirm();
    Draft::leavePage();
    closePopups();
}

void UIComponent::showCloseBtn(bool show)
{
    m_closeBtn->setVisible(show);
}

// 1 shows the bag's button and 2 the other one; any other number, such as 0, hides both.
void UIComponent::showEquipOrBagBtn(int which)
{
    m_EquipBagNode->setVisible(which == 1);
    m_EquipCrtNode->setVisible(which == 2);
}

// Badges and marks

void UIComponent::showCountryIcon(bool show)
{
    if (isCoveredByChat())
        return;
    // The two icons must stay opposites, because onChatBtnClick and showChatLine read the chosen
    // channel from them.
    m_countryIcon->setVisible(show);
    m_allianceIcon->setVisible(!show);
}

void UIComponent::updateHelpData(RefObject* /*object*/)
{
    if (isCoveredByChat() || !m_helpNode)
        return;
    m_helpNode->setVisible(false);
    const AllianceInfo& alliance = player().allianceInfo;
    // What waits in the alliance is added up to one number. With helpcount 2, one stamina request,
    // hasTaxReward 1, m_isValid 0 and the rest zero, the badge reads 2 + 1 + 1 + 1 = 5.
    const int waiting = alliance.helpcount + AllianceManager::getInstance()->staminaRequests +
                        alliance.militaryNum + alliance.allianceWageNum +
                        alliance.allianceContributionRewardNum + alliance.hasTaxReward +
                        alliance.holdingZoneNum + (PortActController::getInstance()->m_isValid == 0 ? 1 : 0);
    // Membership has to be tested apart from the sum, since an m_isValid of 0 already makes the
    // sum 1 for a player without an alliance.
    const bool show = player().isInAlliance() && waiting > 0;
    m_helpNumNode->setVisible(show);
    if (!show)
        return;
    m_helpNum->setString(CC_ITOA(waiting));
    m_helpNumTxt->setString(CC_ITOA(waiting));
}

void UIComponent::loadMailResource()
{
    CCLoadSprite::doResourceByCommonIndex(6, true);
    // The clean function takes back what the line above loaded, so the index 6 has to be the same
    // in both calls.
    setCleanFunction([] { CCLoadSprite::doResourceByCommonIndex(6, false); });
}

// The help for new players

void UIComponent::showHideNewUserHelpDialog()
{
    m_newuserHelpNode->stopAllActions();
    YesNoDialog::show(localText("101202"), VoidCallback::create(this, &UIComponent::sureToHideNewUserHelp));
}

// The answer is kept per player: for a game_uid of 42 the key is "isNewUserHelpOn_42". In spite of
// that name, true is stored when the help is dismissed.
void UIComponent::sureToHideNewUserHelp()
{
    UserDefaults* defaults = UserDefaults::shared();
    defaults->setBool("isNewUserHelpOn_" + defaults->getText("game_uid"), true);
    // Writes the answer out at once instead of leaving it in memory.
    defaults->flush();
    m_newuserHelpNode->setVisible(false);
}

// Small ones

void UIComponent::onAchievementClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // In spite of the handler's name, the tap asks the battle manager for battle information and
    // opens no view itself.
    onCancelMoveBuild();
    playConfirm();
    BattleManager::shared()->requestBattleInfo(0, 0, 0);
}

// Opens nothing: the tap cancels a building move and makes its sound.
void UIComponent::onShowCountryView(RefObject* /*sender*/, unsigned /*event*/)
{
    onCancelMoveBuild();
    playConfirm();
}

void UIComponent::onCloseNodeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    onCancelMoveBuild();
}

void UIComponent::onLongJingBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_HERE("crystals are not sold here");
}

// Buttons that layouts of other versions still name

void UIComponent::onLoginRewardBtnClick(RefObject* /*sender*/, unsigned /*event*/) {}

void UIComponent::onGeneralGambleClick(RefObject* /*sender*/, unsigned /*event*/) {}

void UIComponent::onGCMRewardClick(RefObject* /*sender*/, unsigned /*event*/) {}

void UIComponent::updateActivityEvent(RefObject* /*object*/) {}
