#include "view/popup/UIComponent.h"

#include "engine/base/Log.h"

UIComponent* UIComponent::getInstance()
{
    static auto* instance = new UIComponent();
    return instance;
}

void UIComponent::purgeData()
{
    PENDING();
}

bool UIComponent::init(const Size& /*size*/)
{
    PENDING();
    return true;
}

int UIComponent::getqueueCount()
{
    PENDING();
    return 0;
}

void UIComponent::setqueueCount(int /*count*/)
{
    PENDING();
}

void UIComponent::showPopupView(int /*mode*/, bool /*flag*/)
{
    PENDING();
}

void UIComponent::showResourceBar(bool /*show*/)
{
    PENDING();
}

void UIComponent::hideReturnBtn()
{
    PENDING();
}

void UIComponent::setPopupTitleName(const std::string& /*title*/, const Color3B& /*color*/)
{
    PENDING();
}

void UIComponent::UIHide()
{
    PENDING();
}

void UIComponent::UIMove(bool /*back*/)
{
    PENDING();
}

void UIComponent::onHideComponent(bool /*hide*/)
{
    PENDING();
}

void UIComponent::showNewGuideUI(bool /*show*/)
{
    PENDING();
}

void UIComponent::showCloseBtn(bool /*show*/)
{
    PENDING();
}

void UIComponent::showEquipOrBagBtn(int /*which*/)
{
    PENDING();
}

void UIComponent::showCountryIcon(bool /*show*/)
{
    PENDING();
}

void UIComponent::setUserData()
{
    PENDING();
}

void UIComponent::updateGold(int /*gold*/)
{
    PENDING();
}

void UIComponent::updateLongJing(int /*crystal*/)
{
    PENDING();
}

void UIComponent::updateResStatus()
{
    PENDING();
}

void UIComponent::setOldResource()
{
    PENDING();
}

void UIComponent::onCityResoureceUpdate(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onUpdateStamine(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::updateEquipTips(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::flyAddExpEffect(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::removeFlyEffect(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::showCommonTips(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::showCommonHintTips(Node* /*node*/, void* /*data*/)
{
    PENDING();
}

void UIComponent::updateNewChatNews(int /*count*/)
{
    PENDING();
}

void UIComponent::setFoodColor()
{
    PENDING();
}

void UIComponent::showResBar()
{
    PENDING();
}

void UIComponent::onChangeShowRes(int /*mode*/)
{
    PENDING();
}

void UIComponent::playIconByType(int /*type*/)
{
    PENDING();
}

void UIComponent::controllerPowerAni()
{
    PENDING();
}

void UIComponent::playPowerAni(float /*seconds*/)
{
    PENDING();
}

void UIComponent::playPowerAniEnd(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::playPowerAniEnd2(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::playAddPowerAni(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::playPowerEffect(float /*seconds*/)
{
    PENDING();
}

void UIComponent::showFlyCBView(int /*exp*/, int /*power*/)
{
    PENDING();
}

void UIComponent::showFlyCBViewPower(int /*power*/)
{
    PENDING();
}

void UIComponent::showFlyCBTitleView(const std::string& /*title*/, int /*exp*/, int /*power*/)
{
    PENDING();
}

void UIComponent::showFlygold()
{
    PENDING();
}

void UIComponent::onPlayExpParticle(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onPlayPowerParticle(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onPlayParticleEnd(Node* /*node*/)
{
    PENDING();
}

void UIComponent::onChangePic(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::refreshVIPStatus(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::refreshVIPStatus(float /*seconds*/)
{
    PENDING();
}

void UIComponent::addParticleToBatch(ParticleSystem* /*particle*/)
{
    PENDING();
}

Node* UIComponent::getFlyAddResourceNode()
{
    PENDING();
    return nullptr;
}

void UIComponent::onQuestStateUpdate(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onQuestRemove(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::questBGHideAction()
{
    PENDING();
}

void UIComponent::playQusetTiAnim()
{
    PENDING();
}

void UIComponent::playQusetTiAnimFinish()
{
    PENDING();
}

void UIComponent::onShowHintTips(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::showHintTips(Node* /*node*/, void* /*data*/)
{
    PENDING();
}

Node* UIComponent::getNodeByIndex(const std::string& /*area*/)
{
    PENDING();
    return nullptr;
}

void UIComponent::checkShowQuestPrc()
{
    PENDING();
}

void UIComponent::playQuestRect()
{
    PENDING();
}

void UIComponent::hideHandArrow()
{
    PENDING();
}

void UIComponent::hideQuestRect()
{
    PENDING();
}

void UIComponent::addTaskBubble2(float /*width*/, float /*height*/)
{
    PENDING();
}

void UIComponent::CheckGuideUIShow()
{
    PENDING();
}

void UIComponent::showUIQuestNode(bool /*show*/)
{
    PENDING();
}

Point UIComponent::getQuestNodePosition()
{
    PENDING();
    return {};
}

void UIComponent::onMoveAndPlay(int /*kind*/)
{
    PENDING();
}

void UIComponent::hideFlyArrow(float /*seconds*/)
{
    PENDING();
}

void UIComponent::showShakeGuideLayer()
{
    PENDING();
}

void UIComponent::removeShakeGuide()
{
    PENDING();
}

void UIComponent::addTargetGuideView()
{
    PENDING();
}

void UIComponent::removeTargetGuideView()
{
    PENDING();
}

void UIComponent::showTargetGuideView(bool /*show*/)
{
    PENDING();
}

bool UIComponent::isVisibleTargetGuideNode()
{
    PENDING();
    return false;
}

void UIComponent::guideEnd(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::enterGuideView(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onShowNpcBuild(int /*buildKey*/, float /*offset*/)
{
    PENDING();
}

void UIComponent::onHideNpcBuild()
{
    PENDING();
}

void UIComponent::onShowSpeNpcBuild(int /*id*/)
{
    PENDING();
}

void UIComponent::onHideSpeNpcBuild()
{
    PENDING();
}

void UIComponent::onShowHelperView()
{
    PENDING();
}

void UIComponent::onHideHelperView()
{
    PENDING();
}

FunBuildBtnsView* UIComponent::getFunBuildBtnview()
{
    PENDING();
    return nullptr;
}

SpeBuildBtnsView* UIComponent::getSpeBuildBtnView()
{
    PENDING();
    return nullptr;
}

int UIComponent::getHelperNum()
{
    PENDING();
    return 0;
}

void UIComponent::updateHelper()
{
    PENDING();
}

void UIComponent::updateHelperNum()
{
    PENDING();
}

void UIComponent::updateHelperGuide(float /*seconds*/)
{
    PENDING();
}

Point UIComponent::getHelperItemPosWorld()
{
    PENDING();
    return {};
}

void UIComponent::setHelperFristGuide(bool /*first*/)
{
    PENDING();
}

void UIComponent::updateFreeBuff(float /*seconds*/)
{
    PENDING();
}

void UIComponent::onCreateCropSceneUI()
{
    PENDING();
}

void UIComponent::onAddQueue(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::updateBuildState(bool /*show*/, int /*value*/)
{
    PENDING();
}

void UIComponent::onOpenShowBuildQueue2()
{
    PENDING();
}

void UIComponent::onGoToBuilding()
{
    PENDING();
}

void UIComponent::onShowFrameEff(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onHideFrameEff(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onShowMoveBuild(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onCancelMoveBuild()
{
    PENDING();
}

void UIComponent::onSceneChanged(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::showCityFireBtn(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::checkCityFire(float /*seconds*/)
{
    PENDING();
}

void UIComponent::onEnterFrame(float /*seconds*/)
{
    PENDING();
}

void UIComponent::updateTime(float /*seconds*/)
{
    PENDING();
}

void UIComponent::checkWatchInfo(float /*seconds*/)
{
    PENDING();
}

void UIComponent::resetGoldActivityBox(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::resetRandPack(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::resetPanicBuying(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::resetRepayActivity(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::setLotteryNodeVisible(bool /*show*/)
{
    PENDING();
}

void UIComponent::setTestFBNodeVisible(bool /*show*/)
{
    PENDING();
}

void UIComponent::setTestFBFlame(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::setCrossServiceNodeVisible(bool /*show*/)
{
    PENDING();
}

void UIComponent::changeMiniMapIcon()
{
    PENDING();
}

void UIComponent::resetKingsGiftNodePos()
{
    PENDING();
}

void UIComponent::setActivityStatus()
{
    PENDING();
}

void UIComponent::updateActivityEvent(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::refreshGoodsStatus(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::refreshInit(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::refreshUIComponent()
{
    PENDING();
}

void UIComponent::pushFeedSuccess(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::crossServerTip()
{
    PENDING();
}

void UIComponent::continueNextRound()
{
    PENDING();
}

void UIComponent::cancelTipNextRound()
{
    PENDING();
}

void UIComponent::leaveCKFServer(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::leaveCKFconfirm()
{
    PENDING();
}

void UIComponent::leaveCKF()
{
    PENDING();
}

void UIComponent::updateMailNum(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::delayUpdateMailNum(float /*seconds*/)
{
    PENDING();
}

void UIComponent::loadMailResource()
{
    PENDING();
}

void UIComponent::changeMailDelState()
{
    PENDING();
}

void UIComponent::resetMailBtns()
{
    PENDING();
}

void UIComponent::refreshChatInfo(int /*channel*/)
{
    PENDING();
}

void UIComponent::updateChatInfo(int /*channel*/)
{
    PENDING();
}

void UIComponent::changeChatChannel(int /*channel*/)
{
    PENDING();
}

FiniteTimeAction* UIComponent::moveChatInfo(int /*direction*/)
{
    PENDING();
    return nullptr;
}

void UIComponent::openChatView()
{
    PENDING();
}

void UIComponent::updateHelpData(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::setSerchCoordState()
{
    PENDING();
}

void UIComponent::setServerText(int /*serverId*/)
{
    PENDING();
}

void UIComponent::setFavoriteIconVisible(bool /*show*/)
{
    PENDING();
}

void UIComponent::delayShowTip(float /*seconds*/)
{
    PENDING();
}

void UIComponent::showAllianceTip()
{
    PENDING();
}

void UIComponent::addAllianceTip(float /*seconds*/)
{
    PENDING();
}

void UIComponent::removeAllianceTip(float /*seconds*/)
{
    PENDING();
}

void UIComponent::showAllianceTipNew()
{
    PENDING();
}

void UIComponent::addAllianceTipNew(float /*seconds*/)
{
    PENDING();
}

void UIComponent::removeAllianceTipNew(float /*seconds*/)
{
    PENDING();
}

void UIComponent::initDownListData()
{
    PENDING();
}

void UIComponent::showDownList()
{
    PENDING();
}

void UIComponent::hideDownList()
{
    PENDING();
}

void UIComponent::listNdCallBack(Node* /*node*/, void* /*data*/)
{
    PENDING();
}

void UIComponent::refreshAllTipsNum()
{
    PENDING();
}

void UIComponent::playAllTimesLoop()
{
    PENDING();
}

void UIComponent::playCrowFlyAnimation()
{
    PENDING();
}

void UIComponent::showCrowNode()
{
    PENDING();
}

void UIComponent::checkAddDragonGetTips()
{
    PENDING();
}

void UIComponent::delayShowDragonGetPanel()
{
    PENDING();
}

void UIComponent::playDragonGetUnLockView()
{
    PENDING();
}

void UIComponent::playDragonGetView()
{
    PENDING();
}

void UIComponent::onGetDragonCloseSelf()
{
    PENDING();
}

void UIComponent::showQuest()
{
    PENDING();
}

void UIComponent::showRoleInfo()
{
    PENDING();
}

void UIComponent::showGoldBuyPanel()
{
    PENDING();
}

void UIComponent::showMovetoView()
{
    PENDING();
}

void UIComponent::showAllianceHelp()
{
    PENDING();
}

void UIComponent::onOKGotoBuild()
{
    PENDING();
}

void UIComponent::onAchievementClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onLoginRewardBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onShowCountryView(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onGeneralGambleClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onGCMRewardClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onGoldBuyBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onWorldFindClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onPopupReturnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onEquipBagBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onEquipCrtBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onCDExpansion(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onMailClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onActivityClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onVipBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onFaceClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onStatusClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onWriteMailBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onCancelDelMailClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onDelAllMailClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onDelMailOPClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onCloseNodeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onLongJingBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::OnHomeBackBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onWorldBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onAllianceBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onRoleBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onMailBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onQuestBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onStoreBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onConfigSetBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onChatBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onClickTarget(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onRechargeBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onPanicBuyingBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::showClickEff(const Point& /*point*/)
{
    PENDING();
}

void UIComponent::delClickEff(RefObject* /*tag*/)
{
    PENDING();
}
