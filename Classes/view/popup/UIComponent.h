/*
 * Declares the display layer that scenes and popups share, reached through getInstance instead of
 * being built by each user. Its methods switch what is shown, refresh figures and marks, and
 * answer buttons. The argument lists hint at how a method can be called: a single RefObject fits a
 * notification, a single float fits a timer, and a sender with an event fits a control in a
 * layout. The bodies are spread over several source files, among them UIComponent.cpp,
 * UIComponentButtons.cpp and UIComponentChat.cpp. The fields are public, so other code can reach
 * the icons directly.
 */
#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Geometry.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutOwner.h"
#include "engine/node/Layer.h"
#include "engine/node/Node.h"

#include <string>

// These types appear below only as pointers, so naming them is enough and whoever includes this
// header need not compile theirs.
class FiniteTimeAction;
class FunBuildBtnsView;
class ParticleSystem;
class RefObject;
class SpeBuildBtnsView;

/** The head-up display. Popups and scenes switch it between its display modes. */
class UIComponent : public Layer, public LayoutOwner
{
public:
    // The result is a plain pointer to a shared object, so callers must not delete it.
    static UIComponent* getInstance();
    static void purgeData();
    using Layer::init;
    // Without the using line above, this declaration would hide the init methods of Layer.
    // getInstance does not call it, so a display fresh from there has not been through it.
    virtual bool init(const Size& size);
    virtual int getqueueCount();
    virtual void setqueueCount(int count);

    // Display modes
    /** The mode is 0 to 12. */
    void showPopupView(int mode, bool flag = false);
    void showResourceBar(bool show);
    void hideReturnBtn();
    // The colour has no default, so each caller has to choose one along with the title.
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
    // Takes a bare RefObject, as do the other methods of this shape: the compiler cannot check
    // what is passed, so sender and receiver must agree on its real type.
    void onCityResoureceUpdate(RefObject* object);
    void onUpdateStamine(RefObject* object);
    void updateEquipTips(RefObject* object);
    void flyAddExpEffect(RefObject* object);
    void removeFlyEffect(RefObject* object);
    void showCommonTips(RefObject* object);
    // The data is an untyped pointer. Its type says neither what it points to nor who frees it, so
    // both have to be settled with the caller.
    void showCommonHintTips(Node* node, void* data);
    void updateNewChatNews(int count);
    void setFoodColor();
    void showResBar();
    void onChangeShowRes(int mode);
    void playIconByType(int type);
    void controllerPowerAni();
    // The single float is the shape of a timer callback, and a timer passes the time that has gone
    // by, not how long something should play.
    void playPowerAni(float seconds);
    void playPowerAniEnd(RefObject* object);
    void playPowerAniEnd2(RefObject* object);
    void playAddPowerAni(RefObject* object);
    void playPowerEffect(float seconds);
    // Both arguments are ints, so swapping them compiles without a word. The order is exp, then
    // power, here and in showFlyCBTitleView.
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
    // Shares its name with the method above, so taking the address of either needs a cast to the
    // wanted type. A plain 0 as argument is ambiguous, since it converts to a pointer as well as
    // to a float; write nullptr or 0.0f.
    void refreshVIPStatus(float seconds);
    void addParticleToBatch(ParticleSystem* particle);
    Node* getFlyAddResourceNode();

    // The quest line and the tutorial
    void onQuestStateUpdate(RefObject* object);
    void onQuestRemove(RefObject* object);
    void questBGHideAction();
    void playQusetTiAnim();
    void playQusetTiAnimFinish();
    void onShowHintTips(RefObject* object);
    // Takes the same pair of arguments as showCommonHintTips, and here too the pointer carries no
    // type.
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
    // Returns a copy, so a position kept by the caller does not follow the node when that moves.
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
    // The class is only named in this header, so a caller that uses the result must include
    // scene/cropscene/FunBuildBtnsView.h itself.
    FunBuildBtnsView* getFunBuildBtnview();
    // As above, the caller needs the full header, here scene/cropscene/SpeBuildBtnsView.h.
    SpeBuildBtnsView* getSpeBuildBtnView();
    int getHelperNum();
    void updateHelper();
    void updateHelperNum();
    void updateHelperGuide(float seconds);
    // Also a copy: ask again after the display has moved instead of keeping an old value.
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
    void delayUpdateMailNum(float seconds);
    void loadMailResource();
    void changeMailDelState();
    void resetMailBtns();
    // The channel is a plain int, so the compiler accepts numbers other than those named above.
    void refreshChatInfo(int channel);
    void updateChatInfo(int channel);
    void changeChatChannel(int channel);
    // The result can be null, as it is in UIComponentChat.cpp, so test it before running it or
    // adding it to a sequence.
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
    // Has the same shape as showHintTips, a node with an untyped pointer, so it can be passed
    // wherever such a callback is wanted.
    void listNdCallBack(Node* node, void* data);
    void refreshAllTipsNum();
    void playAllTimesLoop();
    void playCrowFlyAnimation();
    void showCrowNode();
    void checkAddDragonGetTips();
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
    // Begins with a capital, unlike its neighbours. Names are case-sensitive, so calls and
    // bindings must spell it this way.
    void OnHomeBackBtnClick(RefObject* sender, unsigned event);
    void onWorldBtnClick(RefObject* sender, unsigned event);
    void onAllianceBtnClick(RefObject* sender, unsigned event);
    void onRoleBtnClick(RefObject* sender, unsigned event);
    void onMailBtnClick(RefObject* sender, unsigned event);
    void onQuestBtnClick(RefObject* sender, unsigned event);
    void onStoreBtnClick(RefObject* sender, unsigned event);
    void onConfigSetBtnClick(RefObject* sender, unsigned event);
    void onChatBtnClick(RefObject* sender, unsigned event);
    void onClickTarget(RefObject* sender, unsigned event);
    void onRechargeBtnClick(RefObject* sender, unsigned event);
    void onPanicBuyingBtnClick(RefObject* sender, unsigned event);

    /** The tap effect at a point of the screen. */
    void showClickEff(const Point& point);
    // The tag arrives as an object instead of an int, which lets the method serve as a callback
    // with one RefObject.
    void delClickEff(RefObject* tag);

    /** Seconds since the quest highlight was last reset. */
    int m_questRectTick = 0;
    CCSafeObject<Sprite> m_store;   // reward icons fly there
    // TrainDragonView uses CCSafeObject for nodes that not every layout has, and nothing here
    // promises that these are set either, so check before use.
    CCSafeObject<Node> m_buildNode; // the cells of the build queues
    CCSafeObject<Sprite> m_woodIcon;
    CCSafeObject<Sprite> m_stoneIcon;
    CCSafeObject<Sprite> m_ironIcon;
    CCSafeObject<Sprite> m_foodIcon;
};
