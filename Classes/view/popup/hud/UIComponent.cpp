/*
 * Builds the head-up display and keeps it current while it is on the stage. getInstance() makes
 * the one object on demand; init() loads sheets and layout first, because the steps after it work
 * on the nodes that the layout binds. onEnter() connects a table of notices to their handlers and
 * then brings the display up to date, and onExit() disconnects the same table. In between, a tick
 * each second drives the quest highlight, a countdown, the alliance effect and the zombie warning.
 */
#include "view/popup/hud/UIComponent.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "Net/LogInData.h"
#include "Net/command/OfferCommands.h"
#include "Net/command/TrainDragonCommands.h"
#include "controller/AllianceManager.h"
#include "controller/EnemyInfoController.h"
#include "controller/EquipmentController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/ParticleController.h"
#include "controller/PhasedQuestController.h"
#include "controller/PopupViewController.h"
#include "controller/QuestController.h"
#include "controller/QueueController.h"
#include "controller/SpeedUpControl.h"
#include "controller/TestFeedBackController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/director/Scheduler.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/ProgressTimer.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/files/UserDefaults.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/text/SystemLabel.h"
#include "model/EnemyInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/HelperBtnView.h"
#include "scene/cropscene/SpeBuildBtnsView.h"
#include "view/guiExt/FlyCBuildTitleView.h"
#include "view/guiExt/FlyCBuildView.h"
#include "view/popup/CrossServiceActivity/CSAWorldBtn.h"
#include "view/popup/hud/UIComponentGold.h"
#include "view/popup/hud/UIComponentLongJing.h"
#include "view/popup/monsters/HuntMonsterView.h"
#include "view/popup/monsters/ZombieAttack_new.h"
#include "view/popup/offers/VipUtil.h"
#include "view/shapes/Particles.h"

// Creation, life on the stage and the tick

static constexpr int ringZ = 99999;
// Lets setUpParts() find out whether the alliance node has its particle already.
static constexpr int allianceParticleTag = 100000;
// 499 points still show no VIP text, 500 do.
static constexpr int lastPointsWithoutVip = 499;
// The tick has to exceed this number, so the highlight plays at each seventh tick, about every
// seven seconds.
static constexpr int ticksBetweenHighlights = 6;
// Inclusive: the warning may come with 10 seconds left, but not with 11.
static constexpr int zombieWarningSeconds = 10;
// Holds the reference that came with new; purgeData() gives it back.
static UIComponent* display = nullptr;

UIComponent* UIComponent::getInstance()
{
    if (!display)
    {
        // Kept before it is set up: what it is made of asks for it, too.
        display = new UIComponent();
        // A nested call to getInstance() from here gets the unfinished object, so it must not
        // count on parts that init() makes later.
        display->init(Director::shared()->getWinSize());
    }
    // Outside the branch, so each call sets it, even a nested one before the display is finished.
    GlobalData::shared()->hudCreated = true;
    return display;
}

void UIComponent::purgeData()
{
    GlobalData::shared()->hudCreated = false;
    // The pointer is cleared before the release, so whatever runs during the destruction cannot
    // reach the dying object through it. If a parent still holds the display, it lives on until
    // that lets go.
    if (UIComponent* old = std::exchange(display, nullptr))
        old->release();
}

UIComponent::UIComponent() = default;

UIComponent::~UIComponent()
{
    // One that never came on the stage still waits for it.
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, "InitFinish");
}

// Makes the icon a child of the button, in its middle: a button of 100 by 60 gets it at (50, 30).
// Does nothing if either is null.
static void moveInto(Button* button, Sprite* icon)
{
    if (!button || !icon)
        return;
    // Taking the icon from its parent could drop its last reference; this one keeps it alive until
    // the button holds it.
    const CCSafeObject<Sprite> kept = icon;
    icon->removeFromParent();
    button->addChild(icon);
    icon->setPosition(button->getContentSize().width / 2, button->getContentSize().height / 2);
}

bool UIComponent::init(const Size& size)
{
    LOG_INFO("UI INIT");
    Layer::init();
    GuideController::share()->initGuide();
    m_levelUpRequests = 0;
    // Asked for before the layout is loaded, so that the frames of these sheets are there for it.
    for (const int sheet : {1000, 1001, 1002})
        CCLoadSprite::doResourceByCommonIndex(sheet, true);
    for (const int sheet : {2, 3, 5})
        CCLoadSprite::doLoadResource("Battle/Battle_cammander%d.plist", sheet);
    CCLoadSprite::doResourceByCommonIndex(1, true);
    loadLayout(this, byScreen("gameUI", "gameUI_HD"), size);
    CCCommonUtils::setNodeShow(false, 3, m_freeBuffNode.getObject(), m_corwNode.getObject(),
                               m_questRecSpr.getObject());
    initDownListData();
    // As a child the icon shares its button's fate: m_homeBack disappears when m_homeBackBtn is
    // hidden further down. The moves need the layout, which binds both.
    moveInto(m_worldBtn, m_world);
    moveInto(m_homeBackBtn, m_homeBack);
    moveInto(m_allianceBtn, m_alliance);
    moveInto(m_roleBtn, m_role);
    moveInto(m_mailBtn, m_mailBG);
    moveInto(m_bagBtn, m_store);
    moveInto(m_questBtn, m_quest);
    setFavoriteIconVisible(false);

    setUpResources();
    setUpTexts();
    CCCommonUtils::setNodeShow(false, 4, m_queueNode.getObject(), m_googlePlayNode.getObject(),
                               m_cdBG.getObject(), m_homeBackBtn.getObject());
    m_flyTextNode = Node::create();
    m_flyTextNode->setPosition(0, Director::shared()->getWinSize().height - 40);
    addChild(m_flyTextNode);
    m_clickEffNode = Node::create();
    addChild(m_clickEffNode);

    updateResStatus();
    setUserData();
    m_isPowerAni = false;
    m_curTaskId = QuestController::getInstance()->m_trackedTaskId;
    onQuestStateUpdate(nullptr);
    updateMailNum(nullptr);
    m_fireNode->setVisible(false);
    m_upPoint = m_upNode->getPosition();
    m_mainControlPoint = m_mainControlNode->getPosition();
    updateHelpData(nullptr);
    onUpdateStamine(nullptr);
    setUpParts(size);

    schedule(&UIComponent::updateTime, 1);
    // The schedule fires for the first time after a second, so the first values are put in by
    // hand.
    updateTime(0);
    // Connected here and not in the table of notices, so it is heard even before the display comes
    // on the stage. onExit() removes it and onEnter() does not add it again.
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, &UIComponent::refreshInit,
                                                                      "InitFinish");
    (new TrainDragonCommand(""))->sendAndRelease();
    HuntMonsterView::s_cdShowView = 0;
    schedule(&UIComponent::updateFreeBuff, 1);
    return true;
}

void UIComponent::setUpResources()
{
    m_goldCounter = UIComponentGold::create(player().gold);
    m_nodeGoldIcon->addChild(m_goldCounter);
    m_longJingCounter = UIComponentLongJing::create(player().crystal);
    m_sprNode->addChild(m_longJingCounter);
    setFoodColor();
    // A batch draws sprites of a single texture, so it is made from the one that holds this frame,
    // and what is put into it has to come from the same texture. Without the frame there is no
    // batch.
    if (SpriteFrame* frame = CCLoadSprite::loadResource("ui_wood.png"))
        m_collectNode->addChild(SpriteBatch::createWithTexture(frame->getTexture()));
    CCCommonUtils::setNodeShow(false, 2, m_dragonGoldBarNode.getObject(), m_dragonFoodBarNode.getObject());
    showResBar();
}

void UIComponent::setUpTexts()
{
    m_power->setFntFile("Arial_Bold_Border.fnt");
    m_chatName->setFntFile("pve_fnt_title.fnt");
    m_chatName->setString("");
    m_chatPlayerName->setString("");
    m_messagePoint = m_messageText->getPosition();
    m_chatPlayerPoint = m_chatPlayerName->getPosition();
    m_messageText->setString(localText("105310"));
    m_xCoordLabel->setString("X:");
    m_yCoordLabel->setString("Y:");
    m_zCoordLabel->setString("K:");
    const std::pair<CCLabelQJ*, const char*> texts[] = {
        {m_homeText, "108678"},  {m_storeBtnLabel, "102160"},    {m_allianceBtnTitle, "102161"},
        {m_roleName, "120153"},  {m_goldName, "102153"},         {m_mailBtnTitle, "101205"},
        {m_questName, "107500"}, {m_homeBackBtnTitle, "108538"}, {m_worldBtnTitle, "7100333"}};
    for (const auto& [label, id] : texts)
        if (label)
            label->setString(localText(id));
    m_vipText->setFntFile("pve_fnt_title.fnt"); // also for who becomes a VIP later
    const int vipPoints = player().vipPoints;
    if (vipPoints > lastPointsWithoutVip)
        m_vipText->setString(localText("103001", {CC_ITOA(VipUtil::getVipLevel(vipPoints))}));
}

void UIComponent::setUpParts(const Size& size)
{
    const Point centre(size.width / 2, size.height / 2);
    m_flyCBView = FlyCBuildView::create();
    m_flyCBTitleView = FlyCBuildTitleView::create();
    // Both notices are placed in the middle of the size that init() was given, not at the layout's
    // origin.
    for (Node* notice : partsOf(m_flyCBView, m_flyCBTitleView))
    {
        notice->setPosition(centre);
        addChild(notice);
    }
    m_wrireMailBtn->setVisible(false);
    addParticles(m_giftNode2, "QueueGlow_", 2);

    m_flyArrow = CCLoadSprite::createSprite("UI_hand.png");
    m_flyArrow->setAnchorPoint({0, 0});
    m_flyArrow->setVisible(false);
    m_csNode->removeAllChildren();
    // The entry is added only during a fight between kingdoms, and create() may give none. The
    // node was emptied just before, so it holds one entry at most.
    if (GlobalData::shared()->crossKingdomFight)
        if (Node* entry = CSAWorldBtn::create())
        {
            entry->setPosition(35, 40);
            m_csNode->addChild(entry);
        }
    if (isHD())
        m_rechargeNode->setVisible(false);
    if (NineSprite* ground = m_popupReturnBtn->getBackgroundSpriteForState(ControlState::normal))
        ground->setInsets({1.5, 1.5, 1.5, 1.5});
    hideDownList();
    // Looked up by its tag first, so the node never gets a second particle from here.
    if (!m_allianceEffectNode->getChildByTag(allianceParticleTag))
        if (Node* particle = ParticleController::createParticle("ui_lm"))
            m_allianceEffectNode->addChild(particle, 0, allianceParticleTag);

    m_isAllianceTipShown = false;
    m_isAllianceTipNewPending = false;
    // Remembers whether the display was built during the new guide. If so, the quest node, the
    // entries on the right and the alliance effect stay hidden until guideEnd() finds this flag
    // set and shows them.
    m_isNewGuide = GuideController::share()->isInNewGuide();
    showNewGuideUI(!m_isNewGuide);
    m_UIQuestNode->setPosition(-34, 160);

    m_funBuildBtnsView = FunBuildBtnsView::create();
    m_speBuildBtnsView = SpeBuildBtnsView::create();
    m_helperBtnView = HelperBtnView::create();
    for (Node* ring : partsOf(m_funBuildBtnsView, m_speBuildBtnsView, m_helperBtnView))
    {
        // The high z draws the three views over the display's other children. They are made once,
        // here, and start out hidden.
        addChild(ring, ringZ);
        ring->setVisible(false);
    }
    runAction(
        Sequence::create(DelayTime::create(1.2F), VoidCallback::create(this, &UIComponent::updateHelperNum)));
    if (Node* effect = CCBLoadFile("ScreenClick", m_clickEffNode, nullptr))
        effect->setVisible(false);

    // On a tablet the entries on the right are smaller and move 15 to the right. The way up grows
    // with the index, 40 for the first, 55 for the second and 70 for the third, so the space
    // between neighbours changes by 15 as well.
    if (CCCommonUtils::isPad())
        for (int i = 0; i < m_rightPartNode->getChildrenCount(); ++i)
        {
            Node* entry = m_rightPartNode->getChildren()[i];
            entry->setScale(0.8F);
            entry->moveBy(15, 40 + 15 * i);
        }
}

void UIComponent::showNewGuideUI(bool show)
{
    showUIQuestNode(show);
    CCCommonUtils::setNodeShow(show, 2, m_rightPartNode.getObject(), m_allianceEffect.getObject());
}

// On the stage

namespace
{
// Pairs the name of a notice with the member function that answers it.
struct Observation
{
    const char* notice;
    NoticeHandler handler;
};
} // namespace

// onEnter() and onExit() both walk through this table, so a new row is connected and disconnected
// without further code. Several notices may share a handler, as the four about mails do with
// updateMailNum(). The cast at "vip.refresh" picks one of two overloads; onEnter() calls the other
// with 0.F.
static const Observation observations[] = {
    {LogInData::renewed, &UIComponent::refreshRecords},
    {ResourceInfo::resourcesUpdate, &UIComponent::onCityResoureceUpdate},
    {PopupViewController::sceneChanged, &UIComponent::onSceneChanged},
    {QueueController::queueAdd, &UIComponent::onAddQueue},
    {QueueController::queueRemove, &UIComponent::onAddQueue},
    {WorldController::staminaChange, &UIComponent::onUpdateStamine},
    {QuestController::questNumChange, &UIComponent::onQuestRemove},
    {QuestController::questStateUpdate, &UIComponent::onQuestStateUpdate},
    {MailController::mailListChange, &UIComponent::updateMailNum},
    {MailController::savedMailListChange, &UIComponent::updateMailNum},
    {MailController::mailListDelete, &UIComponent::updateMailNum},
    {MailController::mailContentRead, &UIComponent::updateMailNum},
    {"msg_show_city_fire", &UIComponent::showCityFireBtn},
    {EnemyInfoController::alertChange, &UIComponent::onShowFrameEff},
    {AllianceManager::helpNumChange, &UIComponent::updateHelpData},
    {AllianceManager::militaryNumChange, &UIComponent::updateHelpData},
    {"msg_change_player_pic", &UIComponent::onChangePic},
    {"msg_collect_soldier_add_power", &UIComponent::playAddPowerAni},
    {"vip.refresh", static_cast<void (UIComponent::*)(RefObject*)>(&UIComponent::refreshVIPStatus)},
    {"msg_update_activity_event", &UIComponent::updateActivityEvent},
    {"GoldExchange.Change", &UIComponent::resetOffers},
    {"RandPackChange", &UIComponent::resetRandPack},
    {"repay.info.init", &UIComponent::resetRepayActivity},
    {FunBuildController::moveBuild, &UIComponent::onShowMoveBuild},
    {TestFeedBackController::open, &UIComponent::setTestFBFlame},
    {"MFBFeedDialogResult", &UIComponent::pushFeedSuccess},
    {"msg.show.exp.particle", &UIComponent::onPlayExpParticle},
    {"msg.show.power.particle", &UIComponent::onPlayPowerParticle},
    {"leave_ckf_server", &UIComponent::leaveCKFServer},
    {EquipmentController::showEquipTips, &UIComponent::updateEquipTips},
    {"DELAY_TIME_SHOWTIPS", &UIComponent::onShowHintTips},
    {"DELAY_TIME_COMMON_TIPS", &UIComponent::showCommonTips},
    {PhasedQuestController::stageUpdate, &UIComponent::resetPanicBuying},
    {"flyAddExpEffect", &UIComponent::flyAddExpEffect},
    {"removeAddEffect", &UIComponent::removeFlyEffect},
    {"enter_guide_view", &UIComponent::enterGuideView},
    {GuideController::guideEnd, &UIComponent::guideEnd}};

// Lets one row of the table refresh two boxes with the same notice.
void UIComponent::resetOffers(RefObject* object)
{
    resetGoldActivityBox(object);
    resetPanicBuying(object);
}

void UIComponent::onEnter()
{
    Layer::onEnter();
    for (const Observation& observation : observations)
        CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, observation.handler,
                                                                          observation.notice);
    // Asks for touches with priority 1; true means that a touch the display claims is not passed
    // on.
    TouchDispatcher::shared()->addTargetedDelegate(this, 1, true);

    // Exactly one of the two icons shows, and the chat line follows the same question: channel 2
    // for a member of an alliance, 0 for others.
    m_countryIcon->setVisible(!player().isInAlliance());
    m_allianceIcon->setVisible(player().isInAlliance());
    refreshChatLine(player().isInAlliance() ? 2 : 0);

    // Handlers are called with null as if their notices had just come, because changes made while
    // the display was off the stage did not reach it.
    onChangePic(nullptr);
    onShowFrameEff(nullptr);
    // Despite its name the method runs once a second. It is given to the scheduler directly, so
    // onExit() has to take it back in the same way.
    Scheduler::shared()->schedule(&UIComponent::onEnterFrame, this, 1);
    refreshVIPStatus(0.F);
    showFlygold();
    resetGoldActivityBox(nullptr);
    resetPanicBuying(nullptr);
    resetRepayActivity(nullptr);
    updateEquipTips(nullptr);
    SpeedUpControl::getInstance()->doTouchInvalid();
    checkAddDragonGetTips();
    ChatServiceGlintbox::postUIShow();
    (new RandGiftInfoCommod())->sendAndRelease();
}

void UIComponent::onExit()
{
    // Runs while the display is still on the stage; the base's onExit() comes last, after all that
    // onEnter() connected is undone.
    onHideFrameEff(nullptr);
    auto* notices = CCSafeNotificationCenter::sharedNotificationCenter();
    for (const Observation& observation : observations)
        notices->removeObserver(this, observation.notice);
    notices->removeObserver(this, "InitFinish");
    TouchDispatcher::shared()->removeDelegate(this);
    Scheduler::shared()->unschedule(&UIComponent::onEnterFrame, this);
    CCLoadSprite::doResourceByCommonIndex(1001, false);
    Layer::onExit();
}

void UIComponent::refreshChatLine(int channel)
{
    if (ChatServiceGlintbox::enableNativeChat)
        refreshChatInfo(channel);
    else
        updateChatInfo(channel);
}

void UIComponent::guideEnd(RefObject* /*object*/)
{
    // Acts only at the end of the new guide. The flag is cleared before the next step is set, so
    // when that one ends, this returns at once and does not set it again.
    if (!m_isNewGuide)
        return;
    m_isNewGuide = false;
    showNewGuideUI(true);
    GuideController::share()->setGuide("3400050");
}

void UIComponent::enterGuideView(RefObject* /*object*/)
{
    hideQuestRect();
}

// The tick

/** Once for each attack, shortly before it comes. The city keeps the two values. */
static void warnOfZombies()
{
    UserDefaults* defaults = UserDefaults::shared();
    for (const EnemyInfo& enemy : EnemyInfoController::getInstance()->m_enemyInfos)
    {
        if (enemy.type != 9)
            continue;
        // Back to "0" at each pass that finds such an enemy, so the "1" written below lasts until
        // the next one.
        defaults->setText("ZombieAttackWin", "0");
        const int left = static_cast<int>(enemy.arrivalTime - worldTime());
        // "ZombieAttack" has to be "1" for a warning and is "0" after it, so each time it is set
        // gives one warning. With 11 seconds left nothing happens yet, with 10 the hint flies, and
        // with 0 the value is cleared without a hint.
        if (defaults->getText("ZombieAttack") == "1" && left > 0 && left <= zombieWarningSeconds)
        {
            ZombieAttack_new::static_FlyHint(1);
            defaults->setText("ZombieAttackWin", "1");
            defaults->setText("ZombieAttack", "0");
        }
        else if (left < 1)
        {
            defaults->setText("ZombieAttack", "0");
        }
    }
}

void UIComponent::onEnterFrame(float /*seconds*/)
{
    // Counts to 7 and starts again at 0; the highlight and the notice about talk go out together.
    if (++m_questRectTick > ticksBetweenHighlights)
    {
        m_questRectTick = 0;
        playQuestRect();
        post("msg.talk.open");
    }
    // The countdown costs nothing while its node is hidden. Once the end has passed the label is
    // empty instead of negative.
    if (m_testFeedBackNode->isVisible())
    {
        const double left = TestFeedBackController::shared()->getEndTime() - serverTime();
        m_lblTestFeedBack->setString(left > 0 ? CC_SECTOA(static_cast<int>(left)) : "");
    }
    // The effect is for players without an alliance who have not had the tip. During the new guide
    // neither branch touches it, so it stays hidden as showNewGuideUI() left it.
    if (m_isAllianceTipShown || player().isInAlliance())
        m_allianceEffect->setVisible(false);
    else if (!GuideController::share()->isInNewGuide())
        m_allianceEffect->setVisible(true);
    showAllianceTipNew();
    warnOfZombies();
}
