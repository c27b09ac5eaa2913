/*
 * Ties the head-up display's layout to UIComponent by name. While a CocosBuilder layout is read,
 * the reader hands over named nodes and the selector names of controls: the first method puts a
 * node into the member of that name, the second answers with the method to run on a press. The
 * rest of the class then works on these members directly. A name therefore has to agree in the
 * layout, in the lists here and in the class's declaration.
 */
#include "view/popup/hud/UIComponent.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/SystemLabel.h"

// The reader calls this while the layout loads, with target as the object that the node is meant
// for. Code that uses the members has to run after that load. A member whose name the layout lacks
// gets no node from here, so a method that calls straight through one, as setPopupTitleName() does
// with m_popupTitleName, depends on the layout having it.
bool UIComponent::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // Members are listed without a separate string, so their own spelling is what gets matched.
    // Odd names such as m_wrireMailBtn, m_corwNode or all_tipsNode must stay as the layout has
    // them; renaming the member alone would break its binding. The groups follow the areas of the
    // screen. UIComponentOldTitle binds some of the same names, m_popupTitleName and the mail
    // buttons among them, to members of its own, so the two objects hold different nodes under
    // equal names.
    return bindMembers(this, target, name, node)
        .MEMBERS(m_upNode, m_mainControlNode, m_otherPartNode, m_rightPartNode, m_rightNode, m_topDecNode,
                 m_sprNode, m_switchNode)
        .MEMBERS(m_UserNode, m_playerBG, m_pic, m_general, m_LvBG, m_level, m_expBarNode, m_expBar,
                 m_userExpNode, m_expParticleNode, m_stamineBar, m_vipNode, m_sprVip, m_sprVipHui, m_vipText,
                 m_powerAndBgNode, m_powerNode, m_power, m_powerTouchNode, m_powerParticleNode,
                 m_powerEffectCCB, m_status)
        .MEMBERS(m_goldNode, m_goldNewNode, m_gold, m_goldName, m_nodeGoldIcon, m_goldBuyBtn, m_LongJingNode,
                 m_UserResBg, m_rightResBg, m_woodNode, m_moneyNode, m_ironNode, m_foodNode, m_stoneNode,
                 m_wood, m_iron, m_food, m_stone, m_woodIcon, m_ironIcon, m_foodIcon, m_stoneIcon,
                 m_woodBarNode, m_ironBarNode, m_foodBarNode, m_stoneBarNode, m_dragonFood, m_dragonGold,
                 m_dragonFoodIcon, m_dragonGoldIcon, m_dragonFoodBarNode, m_dragonGoldBarNode,
                 m_flyAddResouceNode)
        .MEMBERS(m_uiTitle, m_inUiTitle, m_popupTitleBg1, m_popupTitleBg2, m_popupTitleName, m_popupReturnBtn,
                 m_closeBtn, m_mailReturn, m_googlePlayNode, m_EquipBagNode, m_EquipBagBtn, m_EquipCrtNode,
                 m_EquipCrtBtn)
        .MEMBERS(m_mailBtnsNode, m_wrireMailBtn, m_delMailOpBtn, m_delAllMailBtn, m_cancelDelMailBtn)
        .MEMBERS(m_chatBG, m_chatPicNode, m_chatName, m_chatPlayerName, m_messageText, m_countryIcon,
                 m_allianceIcon, m_chatNewAlert)
        .MEMBERS(m_roleBtn, m_role, m_roleName, m_questBtn, m_quest, m_bagBtn, m_store, m_storeBG,
                 m_storeBtnLabel, m_bagTipNode, m_bagTipBG, m_bagTipNum, m_mailBtn, m_mailBG, m_mailBtnTitle,
                 m_mailBtnTimes, m_mailBtnTimesBG, m_mailBGFlag2, m_corwNode, m_allianceBtn, m_alliance,
                 m_allianceBG, m_allianceBtnTitle, m_allianceNode, m_allianceAni, m_allianceEffectNode,
                 m_allianceEffect, m_helpNode, m_helpNumNode, m_helpNumBg, m_helpNum, m_helpNumTxt,
                 m_worldBtn, m_world, m_worldBtnTitle, m_homeBackBtn, m_homeBack, m_homeBackBtnTitle,
                 m_homeBGNode, m_configSet, m_configSetBtnTitle, m_configNode, m_achievementBtn, m_achNode,
                 m_achNumBg, m_achNum, m_generalGambleBtn, m_generalGambleBtnHint, m_equipGlowNode)
        .MEMBERS(m_downListNode, m_downListRole, m_roleIcon, m_downListQuest, m_downListBag, m_downListMail,
                 m_listMask, all_tipsNode, m_allTipsTimes)
        .MEMBERS(m_UIQuestNode, m_questBG, m_questBG2, m_questIcon, m_questNameNode, m_questName,
                 m_questTitle, m_questGoldNode, m_questAnimNode, m_questTipNode, m_questTipBG, m_questTipNum,
                 m_questTipNpcNode, m_questContextBG, m_questContextBG1, m_questRecSpr, m_questRecNode,
                 m_TaskBubble, m_TaskBubble2, m_taskBar, m_targetGuideNode)
        .MEMBERS(m_queueNode, m_queueCell, m_armyCDContainer, m_buildNode, m_buildNode2, m_expansionNode,
                 m_lbExpansion, m_cdExpansion, m_sprExpansion, m_sprPack, m_cdBG, m_frameEffNode,
                 m_MoveBuildMsgNode, m_moveBuildLabel, m_closeNodeBtn)
        .MEMBERS(m_worldUINode, m_tileCoordinateNode, m_coordBG, m_kingdomBG, m_xBG, m_yBG, m_xCoordLabel,
                 m_yCoordLabel, m_zCoordLabel, m_xCoordText, m_yCoordText, m_zCoordText, m_faveNode, m_faveBG,
                 m_faveIcon, m_newFavoriteIcon, m_miniNode, m_miniBG, m_miniIcon, m_findIcon, m_goHomeBtn,
                 m_serverNode, m_homeText, m_serverIdText, m_collectNode, m_findMonsterNode, m_watchNode)
        .MEMBERS(m_rechargeNode, m_panicBuyingNode, m_repayNode, m_randPackNode, m_limitActNode, m_limitActBg,
                 m_kingsGiftNode, m_giftNode1, m_giftNode2, m_lotteryNode, m_csNode, m_fireNode, m_skillNode,
                 m_skillBG, m_freeBuffNode, m_freeBuffLabel, m_helperNode, m_helperNumNode, m_helperNumLabel,
                 m_testFeedBackNode, m_lblTestFeedBack)
        .MEMBERS(m_allianceTipNode, m_shakeGuideNode, m_newuserHelpNode, m_newuserHelpBG,
                 m_dragonGetTipsNode);
}

// Looks up the handler for a control's selector name. Here the name is written as a string beside
// the method, so a method can be renamed freely while the string has to stay as the layout spells
// it.
ControlHandler UIComponent::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // Two names lead to one method: onGoldBtnClick and onGoldBuyBtnClick both run
    // onGoldBuyBtnClick(). Upper and lower case matter, and OnHomeBackBtnClick starts with a
    // capital, unlike the others. UIComponentOldTitle forwards its own presses to several of these
    // methods, such as onPopupReturnClick() and the mail ones, so a change to them reaches that
    // title's buttons too.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onAchievementClick", &UIComponent::onAchievementClick)
        .does("onLoginRewardBtnClick", &UIComponent::onLoginRewardBtnClick)
        .does("onShowCountryView", &UIComponent::onShowCountryView)
        .does("onGeneralGambleClick", &UIComponent::onGeneralGambleClick)
        .does("onGCMRewardClick", &UIComponent::onGCMRewardClick)
        .does("onGoldBuyBtnClick", &UIComponent::onGoldBuyBtnClick)
        .does("onGoldBtnClick", &UIComponent::onGoldBuyBtnClick)
        .does("onWorldFindClick", &UIComponent::onWorldFindClick)
        .does("onPopupReturnClick", &UIComponent::onPopupReturnClick)
        .does("onCloseBtnClick", &UIComponent::onCloseBtnClick)
        .does("onEquipBagBtnClick", &UIComponent::onEquipBagBtnClick)
        .does("onEquipCrtBtnClick", &UIComponent::onEquipCrtBtnClick)
        .does("onCDExpansion", &UIComponent::onCDExpansion)
        .does("onMailClick", &UIComponent::onMailClick)
        .does("onActivityClick", &UIComponent::onActivityClick)
        .does("onVipBtnClick", &UIComponent::onVipBtnClick)
        .does("onFaceClick", &UIComponent::onFaceClick)
        .does("onStatusClick", &UIComponent::onStatusClick)
        .does("onWriteMailBtnClick", &UIComponent::onWriteMailBtnClick)
        .does("onCancelDelMailClick", &UIComponent::onCancelDelMailClick)
        .does("onDelAllMailClick", &UIComponent::onDelAllMailClick)
        .does("onDelMailOPClick", &UIComponent::onDelMailOPClick)
        .does("onCloseNodeClick", &UIComponent::onCloseNodeClick)
        .does("onLongJingBtnClick", &UIComponent::onLongJingBtnClick)
        .does("OnHomeBackBtnClick", &UIComponent::OnHomeBackBtnClick)
        .does("onWorldBtnClick", &UIComponent::onWorldBtnClick)
        .does("onAllianceBtnClick", &UIComponent::onAllianceBtnClick)
        .does("onRoleBtnClick", &UIComponent::onRoleBtnClick)
        .does("onMailBtnClick", &UIComponent::onMailBtnClick)
        .does("onQuestBtnClick", &UIComponent::onQuestBtnClick)
        .does("onStoreBtnClick", &UIComponent::onStoreBtnClick);
}
