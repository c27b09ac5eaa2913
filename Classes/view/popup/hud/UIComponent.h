#pragma once

#include "Ext/Bindings.h"
#include "engine/base/Geometry.h"
#include "engine/draw/Sprite.h"
#include "engine/node/Layer.h"

#include <string>
#include <vector>

class BuildQueueCell;
class Button;
class CCLabelQJ;
class CCLabelQJBMFont;
class CCModelLayerColor;
class ChatInfo;
class FiniteTimeAction;
class FlyCBuildTitleView;
class FlyCBuildView;
class FunBuildBtnsView;
class HelperBtnView;
class NineSprite;
class ProgressTimer;
class QuestInfo;
class SpeBuildBtnsView;
class SystemLabel;
class UIComponentGold;
class UIComponentLongJing;
class UIComponentOldTitle;
class ZVHeadImgNode;

/**
 * The head-up display. It lies over all scenes; popups and scenes switch it between its display modes.
 * Its bodies: UIComponent.cpp creation and life, the others by the theme in their names.
 */
class UIComponent : public Layer, public LayoutOwner
{
public:
    static UIComponent* getInstance();
    static void purgeData();
    UIComponent();
    ~UIComponent() override;
    using Layer::init;
    virtual bool init(const Size& size);
    void onEnter() override;
    void onExit() override;
    /** The rows of marches shown. */
    virtual int getqueueCount() { return m_queueCount; }
    virtual void setqueueCount(int count) { m_queueCount = count; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    // What is touched is decided when a touch begins; what that does, when it ends.
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

    // Display modes
    /** The mode is 0 to 12. */
    void showPopupView(int mode, bool flag = false);
    void showResourceBar(bool show);
    void hideReturnBtn();
    void setPopupTitleName(const std::string& title, const Color3B& color);
    void UIHide();
    /** False moves the bars off the screen, true brings them back. */
    void UIMove(bool back);
    void onHideComponent(bool hide);
    void showNewGuideUI(bool show);
    void showCloseBtn(bool show);
    /** 1 the bag, 2 the forge, 0 neither. */
    void showEquipOrBagBtn(int which);
    void showCountryIcon(bool show);

    // The player and the resources
    void setUserData();
    void updateGold(int gold);
    void updateLongJing(int crystal);
    void updateResStatus();
    void setOldResource();
    void onCityResoureceUpdate(RefObject* object);
    void onUpdateStamine(RefObject* object);
    void updateEquipTips(RefObject* object);
    void flyAddExpEffect(RefObject* object);
    void removeFlyEffect(RefObject* object);
    void showCommonTips(RefObject* object);
    void showCommonHintTips(Node* node, void* data);
    void updateNewChatNews(int count);
    void setFoodColor();
    void showResBar();
    void onChangeShowRes(int mode);
    void playIconByType(int type);
    void controllerPowerAni();
    void playPowerAni(float seconds);
    void playPowerAniEnd(RefObject* object);
    void playPowerAniEnd2(RefObject* object);
    void playAddPowerAni(RefObject* object);
    void playPowerEffect(float seconds);
    void showFlyCBView(int exp, int power);
    void showFlyCBViewPower(int power);
    /** The flying notice of a finished building. */
    void showFlyCBTitleView(const std::string& title, int exp, int power);
    void showFlygold();
    void onPlayExpParticle(RefObject* object);
    void onPlayPowerParticle(RefObject* object);
    void onPlayParticleEnd(Node* node);
    void onChangePic(RefObject* object);
    void refreshVIPStatus(RefObject* object);
    void refreshVIPStatus(float seconds);
    Node* getFlyAddResourceNode();

    // The quest line and the tutorial
    void onQuestStateUpdate(RefObject* object);
    void onQuestRemove(RefObject* object);
    void questBGHideAction();
    void playQusetTiAnim();
    void playQusetTiAnimFinish();
    void onShowHintTips(RefObject* object);
    void showHintTips(Node* node, void* data);
    /** The node of a tutorial area, or null. */
    Node* getNodeByIndex(const std::string& area);
    void checkShowQuestPrc();
    void playQuestRect();
    void hideHandArrow();
    void hideQuestRect();
    void addTaskBubble2(float width, float height);
    void CheckGuideUIShow();
    void showUIQuestNode(bool show);
    Point getQuestNodePosition();
    void onMoveAndPlay(int kind);
    void hideFlyArrow(float seconds);
    void showShakeGuideLayer();
    void removeShakeGuide();
    void addTargetGuideView();
    void removeTargetGuideView();
    void showTargetGuideView(bool show);
    bool isVisibleTargetGuideNode();
    void guideEnd(RefObject* object);
    void enterGuideView(RefObject* object);

    // The button rings of buildings and of the helper
    void onShowNpcBuild(int buildKey, float offset);
    void onHideNpcBuild();
    void onShowSpeNpcBuild(int id);
    void onHideSpeNpcBuild();
    void onShowHelperView();
    void onHideHelperView();
    FunBuildBtnsView* getFunBuildBtnview();
    SpeBuildBtnsView* getSpeBuildBtnView();
    int getHelperNum();
    void updateHelper();
    void updateHelperNum();
    void updateHelperGuide(float seconds);
    Point getHelperItemPosWorld();
    void setHelperFristGuide(bool first);
    void updateFreeBuff(float seconds);

    // Queues and building moves
    void onCreateCropSceneUI();
    void onAddQueue(RefObject* object);
    void updateBuildState(bool show, int value);
    void onOpenShowBuildQueue2();
    void onGoToBuilding();
    void onShowFrameEff(RefObject* object);
    void onHideFrameEff(RefObject* object);
    void onShowMoveBuild(RefObject* object);
    void onCancelMoveBuild();

    // Scenes and time
    void onSceneChanged(RefObject* object);
    void showCityFireBtn(RefObject* object);
    void checkCityFire(float seconds);
    void onEnterFrame(float seconds);
    void updateTime(float seconds);
    void checkWatchInfo(float seconds);

    // Events and offers
    /** The next and the flash sale. */
    void resetOffers(RefObject* object);
    void resetGoldActivityBox(RefObject* object);
    void resetRandPack(RefObject* object);
    void resetPanicBuying(RefObject* object);
    void resetRepayActivity(RefObject* object);
    void setLotteryNodeVisible(bool show);
    void setTestFBNodeVisible(bool show);
    void setTestFBFlame(RefObject* object);
    void setCrossServiceNodeVisible(bool show);
    void changeMiniMapIcon();
    void resetKingsGiftNodePos();
    void setActivityStatus();
    void updateActivityEvent(RefObject* object);
    void refreshGoodsStatus(RefObject* object);
    void refreshInit(RefObject* object);
    /** All but the quest line, which has a notice of its own. */
    void refreshRecords(RefObject* object);
    void refreshUIComponent();
    void pushFeedSuccess(RefObject* object);
    void crossServerTip();
    void continueNextRound();
    void cancelTipNextRound();
    void leaveCKFServer(RefObject* object);
    void leaveCKFconfirm();
    void leaveCKF();

    // Mail and chat. Channel 0 is the kingdom's, 2 the alliance's.
    void updateMailNum(RefObject* object);
    void delayUpdateMailNum();
    void loadMailResource();
    void changeMailDelState();
    void resetMailBtns();
    void refreshChatInfo(int channel);
    void updateChatInfo(int channel);
    void changeChatChannel(int channel);
    FiniteTimeAction* moveChatInfo(int direction);
    void openChatView();
    void updateHelpData(RefObject* object);

    // Tips and the pull-down list
    void setSerchCoordState();
    void setServerText(int serverId);
    void setFavoriteIconVisible(bool show);
    void delayShowTip(float seconds);
    void showAllianceTip();
    void addAllianceTip(float seconds);
    void removeAllianceTip(float seconds);
    void showAllianceTipNew();
    void addAllianceTipNew(float seconds);
    void removeAllianceTipNew(float seconds);
    void initDownListData();
    void showDownList();
    void hideDownList();
    void listNdCallBack(Node* node, void* data);
    void refreshAllTipsNum();
    void playAllTimesLoop();
    void checkAddDragonGetTips();
    void checkDragonEgg();
    void delayShowDragonGetPanel();
    void playDragonGetUnLockView();
    void playDragonGetView();
    void onGetDragonCloseSelf();

    // Opening views
    void showQuest();
    void showRoleInfo();
    void showGoldBuyPanel();
    void showMovetoView();
    void showAllianceHelp();
    void onOKGotoBuild();
    void showHideNewUserHelpDialog();
    void sureToHideNewUserHelp();

    // Buttons. Sender and event are not looked at.
    void onAchievementClick(RefObject* sender, unsigned event);
    void onLoginRewardBtnClick(RefObject* sender, unsigned event);
    void onShowCountryView(RefObject* sender, unsigned event);
    void onGeneralGambleClick(RefObject* sender, unsigned event);
    void onGCMRewardClick(RefObject* sender, unsigned event);
    void onGoldBuyBtnClick(RefObject* sender, unsigned event);
    void onWorldFindClick(RefObject* sender, unsigned event);
    void onPopupReturnClick(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);
    void onEquipBagBtnClick(RefObject* sender, unsigned event);
    void onEquipCrtBtnClick(RefObject* sender, unsigned event);
    void onCDExpansion(RefObject* sender, unsigned event);
    void onMailClick(RefObject* sender, unsigned event);
    void onActivityClick(RefObject* sender, unsigned event);
    void onVipBtnClick(RefObject* sender, unsigned event);
    void onFaceClick(RefObject* sender, unsigned event);
    void onStatusClick(RefObject* sender, unsigned event);
    void onWriteMailBtnClick(RefObject* sender, unsigned event);
    void onCancelDelMailClick(RefObject* sender, unsigned event);
    void onDelAllMailClick(RefObject* sender, unsigned event);
    void onDelMailOPClick(RefObject* sender, unsigned event);
    void onCloseNodeClick(RefObject* sender, unsigned event);
    void onLongJingBtnClick(RefObject* sender, unsigned event);
    void OnHomeBackBtnClick(RefObject* sender, unsigned event);
    void onWorldBtnClick(RefObject* sender, unsigned event);
    void onAllianceBtnClick(RefObject* sender, unsigned event);
    void onRoleBtnClick(RefObject* sender, unsigned event);
    void onMailBtnClick(RefObject* sender, unsigned event);
    void onQuestBtnClick(RefObject* sender, unsigned event);
    void onStoreBtnClick(RefObject* sender, unsigned event);
    void onConfigSetBtnClick(RefObject* sender, unsigned event);
    void onFaveBtnClick(RefObject* sender, unsigned event);
    void onChatBtnClick(RefObject* sender, unsigned event);
    void onClickTarget(RefObject* sender, unsigned event);
    void onRechargeBtnClick(RefObject* sender, unsigned event);
    void onPanicBuyingBtnClick(RefObject* sender, unsigned event);

    /** The tap effect at a point of the screen. */
    void showClickEff(const Point& point);
    void delClickEff(RefObject* tag);
    /** The glow of a pressed resource. */
    void createLightSprite(Node* node);

    /** Seconds since the quest highlight was last reset. */
    int m_questRectTick = 0;
    Bound<Sprite> m_store;   // reward icons fly there
    Bound<Node> m_buildNode; // the cell of the first build queue
    Bound<Sprite> m_woodIcon, m_stoneIcon, m_ironIcon, m_foodIcon;

    // Named in the layout; scenes and the tutorial use them too.

    // The display's large parts
    Bound<Node> m_upNode, m_mainControlNode, m_otherPartNode, m_rightPartNode, m_rightNode, m_topDecNode,
        m_sprNode, m_switchNode;
    // The player
    Bound<Node> m_UserNode, m_pic, m_expBarNode, m_userExpNode, m_expParticleNode, m_vipNode,
        m_powerAndBgNode, m_powerNode, m_powerTouchNode, m_powerParticleNode, m_powerEffectCCB;
    Bound<Sprite> m_playerBG, m_general, m_LvBG, m_sprVip, m_sprVipHui;
    Bound<SystemLabel> m_level;
    Bound<NineSprite> m_expBar, m_stamineBar;
    Bound<CCLabelQJBMFont> m_vipText, m_power;
    Bound<Button> m_status;
    // Resources and currencies
    Bound<Node> m_goldNode, m_goldNewNode, m_nodeGoldIcon, m_LongJingNode, m_UserResBg, m_woodNode,
        m_moneyNode, m_ironNode, m_foodNode, m_stoneNode, m_woodBarNode, m_ironBarNode, m_foodBarNode,
        m_stoneBarNode, m_dragonFoodBarNode, m_dragonGoldBarNode, m_flyAddResouceNode;
    Bound<CCLabelQJ> m_gold, m_goldName, m_wood, m_iron, m_food, m_stone, m_dragonFood, m_dragonGold;
    Bound<Button> m_goldBuyBtn;
    Bound<NineSprite> m_rightResBg;
    Bound<Sprite> m_dragonFoodIcon, m_dragonGoldIcon;
    // The title bar of panels
    Bound<Node> m_uiTitle, m_inUiTitle, m_googlePlayNode, m_EquipBagNode, m_EquipCrtNode;
    Bound<Sprite> m_popupTitleBg1, m_popupTitleBg2;
    Bound<CCLabelQJ> m_popupTitleName;
    Bound<Button> m_popupReturnBtn, m_closeBtn, m_mailReturn, m_EquipBagBtn, m_EquipCrtBtn;
    // The mail box's own buttons
    Bound<Node> m_mailBtnsNode;
    Bound<Button> m_wrireMailBtn, m_delMailOpBtn, m_delAllMailBtn, m_cancelDelMailBtn;
    // The chat line
    Bound<Sprite> m_chatBG, m_countryIcon, m_allianceIcon, m_chatNewAlert;
    Bound<Node> m_chatPicNode;
    Bound<CCLabelQJBMFont> m_chatName;
    Bound<SystemLabel> m_chatPlayerName, m_messageText;
    // Buttons
    Bound<Button> m_roleBtn, m_questBtn, m_bagBtn, m_mailBtn, m_allianceBtn, m_worldBtn, m_homeBackBtn,
        m_achievementBtn, m_generalGambleBtn;
    Bound<Sprite> m_role, m_quest, m_bagTipBG, m_mailBG, m_mailBtnTimesBG, m_mailBGFlag2, m_alliance,
        m_allianceBG, m_world, m_homeBack, m_configSet;
    Bound<CCLabelQJ> m_roleName, m_storeBtnLabel, m_bagTipNum, m_mailBtnTitle, m_mailBtnTimes,
        m_allianceBtnTitle, m_helpNum, m_helpNumTxt, m_worldBtnTitle, m_homeBackBtnTitle, m_configSetBtnTitle,
        m_achNum;
    Bound<Node> m_storeBG, m_bagTipNode, m_corwNode, m_allianceNode, m_allianceAni, m_allianceEffectNode,
        m_allianceEffect, m_helpNode, m_helpNumNode, m_helpNumBg, m_homeBGNode, m_configNode, m_achNode,
        m_achNumBg, m_equipGlowNode;
    Bound<LayerColor> m_generalGambleBtnHint;
    // The list below the player's head
    Bound<Node> m_downListNode, m_downListRole, m_roleIcon, m_downListQuest, m_downListBag, m_downListMail,
        all_tipsNode;
    Bound<CCModelLayerColor> m_listMask;
    Bound<CCLabelQJ> m_allTipsTimes;
    // The quest line
    Bound<Node> m_UIQuestNode, m_questBG, m_questBG2, m_questIcon, m_questNameNode, m_questGoldNode,
        m_questAnimNode, m_questTipNode, m_questTipNpcNode, m_questRecNode, m_TaskBubble, m_TaskBubble2,
        m_targetGuideNode;
    Bound<CCLabelQJ> m_questName, m_questTitle, m_questTipNum;
    Bound<Sprite> m_questTipBG;
    Bound<NineSprite> m_questContextBG, m_questContextBG1, m_questRecSpr, m_taskBar;
    // Queues and notices of the city
    Bound<Node> m_queueNode, m_queueCell, m_armyCDContainer, m_buildNode2, m_expansionNode, m_frameEffNode,
        m_MoveBuildMsgNode;
    Bound<CCLabelQJ> m_lbExpansion, m_moveBuildLabel;
    Bound<Button> m_cdExpansion, m_closeNodeBtn;
    Bound<Sprite> m_sprExpansion, m_sprPack;
    Bound<NineSprite> m_cdBG;
    // The world map
    Bound<Node> m_worldUINode, m_tileCoordinateNode, m_faveNode, m_miniNode, m_serverNode, m_collectNode,
        m_findMonsterNode, m_watchNode;
    Bound<Sprite> m_coordBG, m_kingdomBG, m_xBG, m_yBG, m_faveBG, m_faveIcon, m_newFavoriteIcon, m_miniBG,
        m_miniIcon, m_goHomeBtn;
    Bound<CCLabelQJ> m_xCoordLabel, m_yCoordLabel, m_zCoordLabel, m_xCoordText, m_yCoordText, m_zCoordText,
        m_homeText, m_serverIdText;
    Bound<Button> m_findIcon;
    // Events and offers
    Bound<Node> m_rechargeNode, m_panicBuyingNode, m_repayNode, m_randPackNode, m_limitActNode, m_limitActBg,
        m_kingsGiftNode, m_giftNode1, m_giftNode2, m_lotteryNode, m_csNode, m_fireNode, m_skillNode,
        m_skillBG, m_freeBuffNode, m_helperNode, m_helperNumNode, m_testFeedBackNode;
    Bound<CCLabelQJ> m_freeBuffLabel, m_helperNumLabel, m_lblTestFeedBack;
    // Tips and guides
    Bound<Node> m_allianceTipNode, m_shakeGuideNode, m_newuserHelpNode, m_dragonGetTipsNode;
    Bound<Sprite> m_newuserHelpBG;

    /** What a building's gains fly up as: 1 experience, 2 power, 3 both. Set before "flyAddExpEffect". */
    int m_flyEffectKind = 0;
    /** Its rewards fly up from the quest line on "playTaskOutPut". */
    CCSafeObject<QuestInfo> m_claimedQuest;

private:
    void setUpResources();
    void setUpTexts();
    void setUpParts(const Size& size);
    void refreshChatLine(int channel);
    /** The newest messages of the kingdom and of the alliance, each null when there is none. */
    void showChatLine(int channel, const ChatInfo* kingdom, const ChatInfo* alliance, bool isNative);
    void showMailDelState(bool isDeleting);
    void touchHead(float badgeScale);
    void refreshLevel();
    void showPadTitle(int mode);
    void showTitleBar(int mode);
    void adaptToCity();
    void adaptToWorld();
    void introduceWorld();
    void floatChange(int amount, int made, int limit, Node* label);
    void showFinishedQuest(QuestInfo* quest);
    void showRecommendedQuest(QuestInfo* quest);
    void showQuestIcon(Node* icon);
    void swipeChat(float way);
    void act(int target, Touch* touch);

    // Made in code

    CCSafeObject<UIComponentGold> m_goldCounter;
    CCSafeObject<UIComponentLongJing> m_longJingCounter;
    UIComponentOldTitle* m_oldTitle = nullptr; // the title bar of pads; a child once there is one
    CCSafeObject<ProgressTimer> m_expTimer;
    CCSafeObject<ZVHeadImgNode> m_headImgNode;
    CCSafeObject<Sprite> m_flyArrow;   // the hand that points at a button
    CCSafeObject<Node> m_flyTextNode;  // floating resource changes
    CCSafeObject<Node> m_clickEffNode; // the tap effect
    CCSafeObject<FunBuildBtnsView> m_funBuildBtnsView;
    CCSafeObject<SpeBuildBtnsView> m_speBuildBtnsView;
    CCSafeObject<HelperBtnView> m_helperBtnView;
    CCSafeObject<FlyCBuildView> m_flyCBView;
    CCSafeObject<FlyCBuildTitleView> m_flyCBTitleView;
    CCSafeObject<Node> m_questTargetNode;  // where the tutorial points for the quest line
    BuildQueueCell* m_buildCell = nullptr; // children of their nodes
    BuildQueueCell* m_buildCell2 = nullptr;

    // Where the layout put them
    Point m_upPoint, m_mainControlPoint, m_messagePoint, m_chatPlayerPoint;

    // State

    int m_queueCount = 0;
    int m_oldWood = 0, m_oldIron = 0, m_oldFood = 0, m_oldStone = 0; // at the last refresh
    int m_levelUpRequests = 0;
    bool m_barsInPlace = true;
    bool m_isNewGuide = false;

    int m_powerStep = 0; // the power counts up by this
    double m_powerShown = 0;
    double m_powerTarget = 0;
    int m_powerGain = 0; // told by the last flying notice
    bool m_isPowerAni = false;

    CCSafeObject<QuestInfo> m_curQuest; // the quest line shows it
    std::string m_curTaskId;
    bool m_isUIQuestNodeShown = true;

    bool m_isAllianceTipShown = false;
    bool m_isAllianceTipNewPending = false;
    bool m_isDownListOpen = true;
    std::vector<Node*> m_downListNodes; // members above
    std::vector<Point> m_downListPoints;
    int m_rechargeVariant = 1; // of the recharge offer's box, 1 and 0 in turn

    Point m_touchPoint; // where the touch began
    int m_touchTarget = 0;
};
