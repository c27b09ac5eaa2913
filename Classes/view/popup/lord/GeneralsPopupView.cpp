/*
 * Builds the lord panel from its layout and runs it for the own lord and for another player. init
 * loads sheets and layout, branches on isOwn and registers for touches and notices; onEnter
 * redraws the values and starts loading the portrait sheets, whose arrival leads through
 * asyDelayLoad to refreshView. Names, flags and portraits are read through player(), so the same
 * drawing code serves both kinds of profile. A touch is noted in ccTouchBegan, judged in
 * ccTouchEnded and, for the own lord, passed to tapOwn. Leaving runs the other way: the fade-out
 * plays first and its end callback goes back.
 */
#include "view/popup/lord/GeneralsPopupView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/VersionSwitch.h"
#include "Net/LogInData.h"
#include "Net/command/RecordCommands.h"
#include "controller/AchievementController.h"
#include "controller/FriendsController.h"
#include "controller/FunBuildController.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "engine/text/SystemLabel.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"
#include "view/popup/achievement/AchievementNewView.h"
#include "view/popup/alliance/AllRankListPopUpView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/ClickTipView.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/popup/offers/VipDetailView.h"
#include "view/popup/offers/VipUtil.h"
#include "view/popup/settings/ChangeNickNameView.h"
#include "view/popup/settings/ChangePicView.h"
#include "view/popup/settings/FlagSettingView.h"
#include "view/popup/settings/SettingPopUpView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
// onEnter loads these and the clean function of m_bustPic gives them back. Both loops use this
// list, so a sheet added here is loaded and released alike.
constexpr int bustSheets[] = {1, 2, 3};
// The height of the scrolled content, handed to showFromTop when the panel enters.
constexpr float contentHeight = 880;
constexpr float bustFade = 0.2f;

void playConfirm()
{
    SoundController::sharedSound()->playEffects("ui_confirm");
}

/** A share for a bar; 0 before the server has told the whole. */
float shareOf(float part, float whole)
{
    // 30 of 120 gives 0.25 and 130 of 100 stops at 1. Whole numbers passed in become floats first,
    // so the division keeps its fraction.
    return whole > 0 ? std::clamp(part / whole, 0.f, 1.f) : 0;
}
} // namespace

GeneralsPopupView* GeneralsPopupView::create()
{
    return createWith<GeneralsPopupView>(&GeneralsPopupView::init);
}

bool GeneralsPopupView::isOwn() const
{
    // An empty uid counts as own because create() never sets one.
    return m_viewUid.empty() || m_viewUid == GlobalData::shared()->playerInfo.uid;
}

PlayerInfo& GeneralsPopupView::player() const
{
    return m_otherInfo ? *m_otherInfo : GlobalData::shared()->playerInfo;
}

// Called before the layout is loaded, which needs the frames, and again in onEnter, because onExit
// gives back sheets 100 and 305.
void GeneralsPopupView::loadResource()
{
    loadSheets({105, 100, 305, 503, 1000, 7, 208});
}

// Expects m_viewUid and m_otherInfo to be set already if the profile is another player's. The
// layout has to be loaded before the branch on isOwn, as both branches work on bound nodes.
bool GeneralsPopupView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadResource();
    loadLayout(this, "GeneralDetailCCB02");
    setTitleName("");
    m_rankOpening = false;

    m_crystalOpen = isOnForThisVersion(GlobalData::shared()->generalsText);
    m_lockL->setVisible(!m_crystalOpen);
    CCCommonUtils::setButtonTitle(m_btnAlliance, localText("102161"));
    CCCommonUtils::setButtonTitle(m_msgBtn, localText("105308"));

    if (isOwn())
        initOwn();
    else
        initOther();

    m_bTxt3->setString(localText("102271"));
    m_bTxt4->setString(localText("108100"));
    m_bTxt5->setString(localText("101218"));
    const float extra = getExtendHeight();
    // With 100 of extra height the container moves down by 75 and grows by 100.
    m_scrollContainer->moveBy(0, -extra * 3 / 4);
    m_scrollContainer->growBy(0, extra);

    m_clickTip = ClickTipView::create();
    // The tip may be missing, so its later uses allow for that too.
    if (m_clickTip)
    {
        if (isHD())
            m_clickTip->setScale(2);
        m_clickTip->setVisible(false);
        m_mainNode->addChild(m_clickTip);
    }
    // Both stay hidden until asyDelayLoad shows them, once a portrait sheet is there and the
    // timeline has ended.
    m_resetNode->setVisible(false);
    m_scrollContainer->setVisible(false);
    releaseSheetsWith(this, {105, 100, 305, 503, 7, 208});
    // The function captures nothing, so it does not depend on the panel still being there when the
    // node calls it.
    m_bustPic->setCleanFunction(
        []
        {
            for (const int sheet : bustSheets)
                CCLoadSprite::doResourceByGeneralIndex(sheet, false);
        });
    // In a scrolled panel the glow has to move with the content, so it becomes a child of the
    // scroll view.
    if (m_scrollView)
    {
        m_receiveGlow->removeFromParent();
        m_scrollView->addChild(m_receiveGlow);
    }
    arrangeButtons();

    // Touches are not swallowed, so the scroll view and the buttons can still receive them.
    touchesOnStage(this, 1, Swallow::no);
    // The picture, name and flag handlers ignore what the notice carries and read the player's
    // record again. The record must therefore be changed before the notice is posted.
    observeOnStage(this, "msg_change_player_pic", &GeneralsPopupView::onChangePic);
    observeOnStage(this, "msg_change_player_NAME", &GeneralsPopupView::updatePlayerName);
    observeOnStage(this, "showEquipTips", &GeneralsPopupView::updateEquipTips);
    observeOnStage(this, FlagSettingView::confirmed, &GeneralsPopupView::updateFlag);
    observeOnStage(this, LogInData::renewed, &GeneralsPopupView::onDataRenewed);
    observeOnStage(this, FriendsController::applyFriendSendSuc, &GeneralsPopupView::onGetMsgApplySuc);
    observeOnStage(this, FriendsController::applyFriendFailed, &GeneralsPopupView::onApplyFailed);
    return true;
}

void GeneralsPopupView::makeScrollView(float extraHeight)
{
    // On HD screens m_scrollView stays empty, and init and onEnter test it to skip the scrolling
    // steps.
    if (isHD())
        return;
    // Growing and moving down by the same amount keeps the upper edge in place for a node anchored
    // at its bottom.
    m_infoNode->growBy(0, extraHeight);
    m_infoNode->moveBy(0, -extraHeight);
    m_scrollView = scrollIn(m_infoNode);
    // The main node changes parents, so its position is set anew in the coordinates of the scroll
    // view. This relies on the bound member keeping the node alive between removal and adding.
    m_mainNode->removeFromParent();
    m_mainNode->setPosition(320, 530);
    m_scrollView->addChild(m_mainNode);
}

// The bottom row stays visible here, so the scroll area gains only the extend height, without the
// 90 that initOther adds. Experience and VIP level are left to onEnter, which draws them on each
// entry.
void GeneralsPopupView::initOwn()
{
    const float extra = getExtendHeight();
    makeScrollView(extra);
    m_bottomNode->moveBy(0, -extra);
    m_bottomNode->setVisible(true);
    m_selfInfoNode->setVisible(true);
    m_otherNode->setVisible(false);

    m_nameTxt->setString(player().name);
    showFlag();
}

// Reads the own lord from GeneralManager and not player(). Without a lord the text is "0/0" and
// the bar is empty. onEnter calls this for another player as well, whose experience has its own
// bar, filled in initOther.
void GeneralsPopupView::showExperience()
{
    const GeneralInfo* lord = GeneralManager::getLord();
    const int exp = lord ? lord->exp : 0;
    const int maxExp = lord ? lord->maxExp : 0;
    m_expBar->setScaleX(shareOf(exp, maxExp));
    m_expTxt->setString(std::to_string(exp) + "/" + std::to_string(maxExp));
}

void GeneralsPopupView::showFlag()
{
    SpriteFrame* icon = CCLoadSprite::loadResource(player().getFlagIcon());
    constexpr NineInsets wholeFlag = {1, 1, 1, 1}; // else only its corners would show
    // The disabled state needs the picture too, because initOther disables the button and the flag
    // must still be seen. Each state gets a sprite of its own.
    for (const unsigned state : {ControlState::normal, ControlState::highlighted, ControlState::disabled})
        m_flagBtn->setBackgroundSpriteForState(NineSprite::createWithSpriteFrame(icon, wholeFlag), state);
    m_flagLabel->setString(player().getFlagName());
}

void GeneralsPopupView::showVip()
{
    const int points = player().vipPoints;
    // A level is worked out only from leastPoints upwards; below that a text without a number is
    // shown.
    m_blessLabel->setString(points >= VipConstants::leastPoints
                                ? localText("103001", {std::to_string(VipUtil::getVipLevel(points))})
                                : localText("103000"));
}

/** Without a friend button the other two share its room. */
void GeneralsPopupView::arrangeButtons()
{
    // Without a friend button in the layout the other two keep the sizes the layout gave them.
    if (!m_friendBtn)
        return;
    const bool showsFriend = FriendsController::getInstance()->m_friendsEnabled && !isOwn();
    m_friendBtn->setVisible(showsFriend);
    if (showsFriend)
    {
        showFriendState();
        return;
    }
    // At a width of 320 the buttons are placed at -160 and 160, so that they meet at 0 if anchored
    // in their middle.
    const float width = byScreen(320, 575);
    m_btnAlliance->setPreferredSize({width, m_btnAlliance->getPreferredSize().height});
    m_msgBtn->setPreferredSize({width, m_msgBtn->getPreferredSize().height});
    m_btnAlliance->setPositionX(-width / 2);
    m_msgBtn->setPositionX(width / 2);
}

// The names have to match those in the layout, or the member stays unbound. A family gathers nodes
// with a common prefix in one array, which is how tapOwn can address m_clickNodes by index.
bool GeneralsPopupView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bustPic, m_icon, m_touchLayer, m_bottomNode, m_bNode, m_nameTxt, m_pointText, m_expTxt,
                 m_expBar, m_bgLeft, bg_right, m_renameBtn, m_bTxt3, m_bTxt4, m_bTxt5, m_bTxt6)
        .asFamily("m_clickNode", m_clickNodes)
        .MEMBERS(m_headIcon, m_nameTouch, m_scrollContainer, m_btnText, m_goldNum, m_resetPicBtn, m_goldIcon,
                 m_resetNode, m_staminePro, m_stamineBG, m_stamineText, m_stamineIcon, m_touchNode,
                 m_mainNode, m_infoNode)
        .asFamily("m_equipNode", m_equipNodes)
        .asFamily("m_eBgSpr", m_eBgSprs)
        .MEMBERS(m_particle7, m_particle8)
        .asFamily("m_red1Pt", m_redPoints)
        .asFamily("m_equipLabel", m_equipLabels)
        .asFamily("m_eLvBg", m_eLvBgs)
        .MEMBERS(m_skillNumNode, m_bagTipNode, m_bagTipNum, m_selfInfoNode, m_otherNode, m_medalNode,
                 m_expOthBar, m_expOthTxt, m_lvOthTxt, m_medalLable, m_msgBtn, m_btnAlliance, m_noMedalLable,
                 m_medalParticleNode, m_starNode, m_speStarNode, m_speStarTTF, m_equipTipNode,
                 m_equipTipLabel, m_receiveGlow, m_lockL, m_lockR, m_button, m_changeNameSp, m_bufferBtn,
                 m_blessLabel, m_friendBtn, m_flagBtn, m_flagLabel);
}

// The strings are the names the layout asks for, so renaming a method here must leave its string
// as it is.
ControlHandler GeneralsPopupView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onSkillBtnClick", &GeneralsPopupView::onSkillBtnClick)
        .does("onAllianceClick", &GeneralsPopupView::onAllianceClick)
        .does("onMessageClick", &GeneralsPopupView::onMessageClick)
        .does("onClickBufferBtn", &GeneralsPopupView::onClickBufferBtn)
        .does("onClickFriendBtn", &GeneralsPopupView::onClickFriendBtn)
        .does("onClickFlagBtn", &GeneralsPopupView::onClickFlagBtn);
}

// Answers to the same name that tapOwn reports to the guide after opening the settings. For other
// names there is no node.
Node* GeneralsPopupView::getGuideNode(const std::string& name)
{
    return name == "General_set" ? m_button.getObject() : nullptr;
}

// On stage

void GeneralsPopupView::onEnter()
{
    PopupBaseView::onEnter();
    // Each sheet reports to asyDelayLoad on its own, so the portrait is drawn as soon as one is
    // there and again with the next.
    for (const int sheet : bustSheets)
        CCLoadSprite::doLoadResourceAsync("General/General_%d.plist",
                                          ObjectCallback::create(this, &GeneralsPopupView::asyDelayLoad),
                                          sheet);
    UIComponent::getInstance()->showPopupView(HudModes::ownTitle, true);
    // Needed on every entry after the first, since onExit has given back some of these sheets.
    loadResource();
    playTimeline("FadeIn");
    scheduleUpdate();
    // What follows is redrawn on each entry, as another panel may have changed it while this one
    // was off stage.
    updatePlayerName(nullptr);
    showExperience();
    showVip();
    onRefreshEquip();
    onSetBagTipNode();
    if (m_scrollView)
    {
        showFromTop(m_scrollView, contentHeight);
        m_scrollView->setTouchEnabled(true);
    }
    updateEquipTips(nullptr);
}

void GeneralsPopupView::onExit()
{
    m_particle7->removeAllChildren();
    unscheduleUpdate();
    // If the panel leaves before the rankings have announced themselves, the flag would stay set
    // and openRankings would refuse every later tap.
    resetRankPop(nullptr);
    CCLoadSprite::doResourceByCommonIndex(100, false);
    CCLoadSprite::doResourceByCommonIndex(305, false);
    CCLoadSprite::releaseDynamicResourceByType(CCLoadSpriteType::goods);
    PopupBaseView::onExit();
}

/** Once for each of the sheets: any of them may hold the bust. */
void GeneralsPopupView::asyDelayLoad(RefObject* /*texture*/)
{
    // The content is revealed in the completion callback of the timeline and not on arrival of the
    // sheet, so that it does not appear in the middle of the fade-in.
    setAniCompleteCallback(
        [this]
        {
            m_scrollContainer->setVisible(true);
            m_resetNode->setVisible(true);
            refreshView();
        });
}

// May run several times in a row, hence the old portrait is removed before a new one is added. The
// stamina bar is drawn at once through update(0), without waiting for the next frame.
void GeneralsPopupView::refreshView()
{
    update(0);
    m_bustPic->removeAllChildren();
    Sprite* bust = CCLoadSprite::createSprite(player().pic + "_bust.png");
    // fadeBust finds the portrait by this tag.
    bust->setTag(0);
    // Starts invisible, so that the fade-in has something to do and the picture does not flash up
    // first.
    bust->setOpacity(0);
    m_bustPic->addChild(bust);
    bust->runAction(FadeIn::create(0.5f));
    onRefreshEquip();
}

// Runs every frame while the panel is on stage, so a change of stamina needs no notice. It also
// passes the time on to the tip.
void GeneralsPopupView::update(float seconds)
{
    const int stamina = WorldController::getInstance()->currentStamina;
    const int most = GlobalData::shared()->worldConfig.staminaMax;
    m_stamineText->setString(std::to_string(stamina) + "/" + std::to_string(most));
    m_staminePro->setScaleX(shareOf(stamina, most));
    if (m_clickTip)
        m_clickTip->update(seconds);
}

void GeneralsPopupView::updatePlayerName(RefObject* /*unused*/)
{
    m_nameTxt->setString(player().name);
}

void GeneralsPopupView::onChangePic(RefObject* /*unused*/)
{
    refreshView();
}

void GeneralsPopupView::updateFlag(RefObject* /*unused*/)
{
    // The confirmed flag is the own player's, so another player's profile is left as it is.
    if (isOwn())
        showFlag();
}

/** The answer to what the player has changed may have been lost. */
void GeneralsPopupView::onDataRenewed(RefObject* /*nothing*/)
{
    if (!isOwn())
        return;
    m_nameTxt->setString(player().name);
    showFlag();
    refreshView();
}

void GeneralsPopupView::onSetBagTipNode()
{
    // This runs on every entry, so the previous hop is stopped first. A hop stopped halfway leaves
    // the node off its place, which is why the position is set again.
    m_bagTipNode->setVisible(false);
    m_bagTipNode->stopAllActions();
    if (!isHD())
        m_bagTipNode->setPosition(30, 35);
    const int rewards = AchievementController::getInstance()->getRewardAchieve();
    if (rewards < 1)
        return;
    m_bagTipNum->setString(std::to_string(rewards));
    m_bagTipNode->setVisible(true);
    const Point start = m_bagTipNode->getPosition();
    const auto moveTo = [](const Point& place) { return MoveTo::create(0.2f, place); };
    // From a y of 35 the badge goes to 45, waits, drops to 25 and returns to 35, 0.8 seconds in
    // all. Three hops and a rest of 5 seconds make a round of 7.4. The targets are fixed points,
    // so the badge does not drift.
    auto* hop =
        Sequence::create(EaseExponentialIn::create(moveTo({start.x, start.y + 10})), DelayTime::create(0.2f),
                         EaseExponentialIn::create(moveTo({start.x, start.y - 10})), moveTo(start));
    m_bagTipNode->runAction(
        RepeatForever::create(Sequence::create(Repeat::create(hop, 3), DelayTime::create(5))));
}

// Timelines

void GeneralsPopupView::fadeBust()
{
    // There may be no portrait yet, if the panel is left before its sheets have arrived; then
    // nothing fades.
    if (auto* bust = dynamic_cast<Sprite*>(m_bustPic->getChildByTag(0)))
        bust->runAction(FadeOut::create(bustFade));
}

void GeneralsPopupView::onSkillClick()
{
    playTimeline("FadeOut", &GeneralsPopupView::animationFunc);
    fadeBust();
}

void GeneralsPopupView::animationFunc()
{
    // Clears the end callback, so that a timeline played later does not run it again.
    getAnimationManager()->setAnimationCompletedCallback(nullptr, {});
}

// Only starts the way out. The step back is taken in animationFunc1 when the timeline has ended,
// as going back at once would cut off the fade.
void GeneralsPopupView::pressReturn()
{
    m_receiveGlow->removeFromParent();
    playTimeline("FadeOut", &GeneralsPopupView::animationFunc1);
    fadeBust();
}

void GeneralsPopupView::animationFunc1()
{
    // The callback is cleared before going back, because the panel may be gone afterwards.
    animationFunc();
    PopupViewController::getInstance()->goBackPopupView();
}

// Touches

bool GeneralsPopupView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The touch must lie in m_infoNode as well: in a scrolled panel m_touchNode can slide out of
    // the visible area, and a press there must not count.
    if (isOwn() && m_clickTip && isTouchInside(m_touchNode, touch) && isTouchInside(m_infoNode, touch))
    {
        m_clickTip->setPosition(byScreen(Point(-150, -350), Point(-350, -250)));
        m_clickTip->setVisible(true);
    }
    // Another player's equipment shows its tip as soon as it is pressed. siteUnder gives a
    // negative number when no site is hit.
    if (const int site = m_otherInfo ? siteUnder(touch) : -1; site >= 0)
        onShowEquipTip(site);
    m_touchStartY = static_cast<int>(touch->getLocation().y);
    // Claims the touch, without which ccTouchEnded would not be called for it.
    return true;
}

void GeneralsPopupView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr int dragDistance = 20;
    // A visible tip uses up the release. Tips open on press, so lifting the finger closes the tip
    // and does not also count as a tap on what lies beneath.
    for (Node* tip : partsOf(m_clickTip, m_equipTipNode))
    {
        if (tip->isVisible())
        {
            tip->setVisible(false);
            return;
        }
    }
    // Tells a tap from a scroll by height alone: from 300 to 319 is still a tap, from 300 to 320
    // is a drag. Sideways movement is not counted.
    if (std::abs(static_cast<int>(touch->getLocation().y) - m_touchStartY) >= dragDistance)
        return;
    if (isOwn())
        tapOwn(touch);
    else if (isTouchInside(m_clickNodes[3], touch))
        openDetails();
}

// The first area that matches wins, so the order of the tests settles overlaps. m_clickNodes[3] is
// tested twice: early while the touch is inside m_infoNode, and last without that condition, after
// the other areas have had their turn.
void GeneralsPopupView::tapOwn(Touch* touch)
{
    const auto isIn = [touch](Node* area) { return isTouchInside(area, touch); };
    PopupViewController* popups = PopupViewController::getInstance();
    if (isIn(m_clickNodes[6]))
    {
        onSkillClick();
        ValueArray* parameters = ValueArray::create();
        parameters->add(BoxedInt::create(3));
        (new DataRecordCommand(2, parameters, ValueArray::create()))->sendAndRelease();
    }
    else if (isIn(m_nameTouch))
    {
        onChangeName();
    }
    else if (const int site = siteUnder(touch); site >= 0)
    {
        onClickEquip(site);
    }
    else if (isIn(m_infoNode) && isIn(m_clickNodes[3]))
    {
        openDetails();
    }
    else if (isIn(m_clickNodes[1]))
    {
        popups->addPopupView(ChangePicView::create());
    }
    else if (isIn(m_clickNodes[2]))
    {
        playConfirm();
        openPanel(SettingPopUpView::create());
        tellGuide("General_set");
    }
    else if (isIn(m_clickNodes[4]))
    {
        openRankings();
    }
    else if (isIn(m_clickNodes[5]))
    {
        AchievementController* achievements = AchievementController::getInstance();
        // With any other flag the tap does nothing at all, not even a hint.
        if (achievements->m_openFlag != 1)
            return;
        achievements->firstOpenPopup();
        openPanel(AchievementNewView::create(0));
    }
    else if (isIn(m_clickNodes[3]))
    {
        openDetails();
    }
}

void GeneralsPopupView::onChangeName()
{
    openPopup(ChangeNickNameView::create());
}

void GeneralsPopupView::openDetails()
{
    playConfirm();
    if (!isOwn())
        AchievementController::getInstance()->getOtherMedalInfo(
            m_medals); // another profile may have been open since
    // For the own lord the three texts are empty and m_medals is null, since only the reply about
    // another player fills them.
    RoleInfoView* details = RoleInfoView::create(&player(), 0, m_achievePercent, m_medalCount, m_medalId);
    details->setMedals(m_medals);
    openPanel(details);
}

void GeneralsPopupView::openRankings()
{
    playConfirm();
    const int openLevel = GlobalData::shared()->userLvAboutInfo.rankingLevel;
    // With an opening level of 10, a main city of level 9 gets the hint and one of level 10 goes
    // on.
    if (FunBuildController::getInstance()->getMainCityLv() < openLevel)
    {
        CCCommonUtils::flyHint("quest_icon_1.png", "", localText("108111", {std::to_string(openLevel)}));
        return;
    }
    // Taps are ignored from the first opening until the notice popupIn or until this panel leaves
    // the stage.
    if (m_rankOpening)
        return;
    m_rankOpening = true;
    // Observed before the panel is opened, so that a notice posted during the opening is not
    // missed.
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, &GeneralsPopupView::resetRankPop,
                                                                      PopupViewController::popupIn);
    openPanel(AllRankListPopUpView::create());
}

// Serves as the handler of the notice and as a plain call from onExit, which makes it even when no
// rankings were opened.
void GeneralsPopupView::resetRankPop(RefObject* /*unused*/)
{
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, PopupViewController::popupIn);
    m_rankOpening = false;
}

void GeneralsPopupView::onSkillBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    onSkillClick();
}

void GeneralsPopupView::onClickBufferBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    openPanel(VipDetailView::create());
}

void GeneralsPopupView::onClickFlagBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    openPanel(FlagSettingView::create());
}
