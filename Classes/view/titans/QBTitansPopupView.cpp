/*
 * Draws the titan fight as a panel and keeps it in step with the shared QBTitansModel. Layout
 * parts are bound in init; after that, buttons and a repeated onEnter send commands, and the
 * notices that follow redraw the bars, attack figures, award and start button. The opened and
 * levelUp notices both go through resetUI and then start the one-second tick. A few fields
 * remember what is on screen, so that unchanged figures aren't drawn or animated again. The
 * tutorial runs alongside: getGuideNode notes the step, and the notices and the start button tell
 * the guide when a step is done.
 */
#include "view/titans/QBTitansPopupView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/NetController.h"
#include "Net/command/TitanEnergyCommands.h"
#include "Net/command/TitansCommands.h"
#include "controller/FriendsController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/files/UserDefaults.h"
#include "engine/text/BitmapLabel.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/guiExt/ButtonLightEffect.h"
#include "view/popup/achievement/QuestLook.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/facebook/FBFriendListPopupView.h"
#include "view/popup/settings/SetAccountNextView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"
#include "view/titans/QBTiansPopupViewCell.h"
#include "view/titans/QBTitansFriendRankUI.h"
#include "view/titans/QBTitansModel.h"
#include "view/titans/QBTitansMosterUI.h"
#include "view/titans/QBTitansTalkUI.h"
#include "view/utils/ui/QBActionNumberEffect.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr const char* sheet = "Titans/Titans.plist";
// The picture is found and removed by this tag, so no other child of such a container may use it.
constexpr int headTag = 66;
constexpr int lastLevel = 100;
// Only printed as the right side of the friends' count, such as 3/20. It doesn't cut the list of
// friends.
constexpr int mostFriends = 20;
// Exactly 10 is enough to start; 9 brings the hint and no command is sent.
constexpr int energyForStart = 10;
// The order counts, since the place in this array gives each effect its tag.
constexpr const char* autoKillParticles[] = {"titans_guangquan", "titans_wenzi", "titans_dise"};
// The three effects get the tags 600, 601 and 602, and setAutoKill counts the same way when it
// removes them.
constexpr int firstParticleTag = 600;

QBTitansModel* model()
{
    return QBTitansModel::shared();
}

/** A tablet without the HD pack shows the telephone's layout, which lacks some. */
void move(Node* node, float x, float y)
{
    if (node)
        node->moveBy(x, y);
}
} // namespace

Sprite* addTitansPicture(Node* container, const std::string& picture, bool inOwnSize)
{
    if (!container)
        return nullptr;
    Sprite* sprite = CCLoadSprite::createSprite(picture);
    Size size = container->getContentSize();
    if (!inOwnSize)
    {
        // A container without a width counts as 110 by 110, which then sets both the scale and the
        // middle.
        if (size.width == 0)
            size = {110, 110};
        // Scaled by width alone, so the picture keeps its proportions: a frame 220 wide in a
        // container 110 wide gets 0.5. A frame without a width keeps its scale, as the division
        // would fail.
        if (const float width = sprite->getContentSize().width; width > 0)
            sprite->setScale(size.width / width);
    }
    // Only the picture from an earlier call goes; other children of the container stay.
    container->removeChildByTag(headTag);
    sprite->setPosition(size.width / 2, size.height / 2);
    container->addChild(sprite, 100, headTag);
    return sprite;
}

QBTitansPopupView* QBTitansPopupView::create()
{
    return createWith<QBTitansPopupView>(&QBTitansPopupView::init);
}

QBTitansPopupView::~QBTitansPopupView()
{
    // The titan's view is made late in init, so it's null until then.
    if (m_pMosterUI)
        m_pMosterUI->clear();
}

// Order matters here. The sheets and frames come in before the layout, and whatever touches a
// bound member comes after loadLayout, which fills those members through
// onAssignCCBMemberVariable.
bool QBTitansPopupView::init()
{
    PopupBaseView::init();
    setTag(panelTag);
    setIsHDPanel(true);
    loadSheets({8, 200, 502, 513, 11, 1006, 2000});
    releaseSheetsWith(this, {8, 200, 502, 513, 11, 1006});
    SpriteFrameCache::shared()->addSpriteFramesWithFile(sheet);
    setContentSize(Director::shared()->getWinSize());
    loadLayout(this, "titans/TitansView");
    setTitleName(localText("161006"));

    const int extraHeight = static_cast<int>(getExtendHeight());
    if (CCCommonUtils::isPad())
    {
        arrangeOnPad(extraHeight);
    }
    else
    {
        move(m_pBigContainer, 0, static_cast<float>(-extraHeight));
        // Halved as a whole number, so an extra height of 85 moves these two by -42, while the big
        // container moves by the full -85.
        for (Node* node : partsOf(m_pNodeTorch, m_pNMonsterTu))
            node->moveBy(0, static_cast<float>(-extraHeight / 2));
    }
    LOG_INFO("Bg height:%f", static_cast<double>(m_pNodeBg->getContentSize().height));
    m_pMosterUI = QBTitansMosterUI::create();
    m_pNodeMoster->addChild(m_pMosterUI);
    showTexts();

    // The count is a function over the model and not a fixed number, so it follows the friends'
    // list when resetUI reloads the table.
    m_pTableView = ListView::in(
        m_pNodeInfoList, {130, 120},
        [] { return model()->getFriends().size() + QBTiansPopupViewCell::firstFriend; },
        [this](int i) { return m_pTableView->cell<QBTiansPopupViewCell>(i); });
    m_pTableView->setDirection(ScrollDirection::horizontal);
    m_pTableView->setTouchPriority(1);

    touchesOnStage(this, 1, Swallow::no);
    // The handlers ignore the object that comes with a notice and take what they show from the
    // shared model. The model must therefore be up to date before a notice is posted.
    observeOnStage(this, TitansNotices::opened, &QBTitansPopupView::onOpenCallback);
    observeOnStage(this, TitansNotices::notOpened, &QBTitansPopupView::onErrorCallback);
    observeOnStage(this, TitansNotices::levelUp, &QBTitansPopupView::onKillMonsterLevelUP);
    observeOnStage(this, TitansNotices::noLevelUp, &QBTitansPopupView::onNoLevelUp);
    observeOnStage(this, TitansNotices::started, &QBTitansPopupView::onStartTitansCallback);
    observeOnStage(this, QBTitansModel::stopped, &QBTitansPopupView::onStopTitansCallback);
    observeOnStage(this, TitansNotices::awarded, &QBTitansPopupView::onAwardTitansCallback);
    observeOnStage(this, TitansNotices::needsBinding, &QBTitansPopupView::onNeedBindFBCallback);
    observeOnStage(this, QBTitansModel::refreshEnergy, &QBTitansPopupView::onRefreshEnergy);
    tickOnStage(this, &QBTitansPopupView::updateCD);
    return true;
}

// The move calls shift parts from where the layout put them, so this may run just once for a
// loaded layout; a second call would shift them again. The scales and the height of m_pNodeMoster
// are absolute.
void QBTitansPopupView::arrangeOnPad(int extraHeight)
{
    const auto stretched = [](float x) { return CCCommonUtils::adjustPadOffset(x); };
    const auto extra = static_cast<float>(extraHeight);
    move(m_pBigContainer, 0, -extra - 60);
    move(m_pNodeTorch, 0, static_cast<float>(-extraHeight / 2));
    m_pNodeMoster->setPositionY(Director::shared()->getWinSize().height - stretched(50));
    m_pNodeMoster->setScale(stretched(0.75f));
    move(m_pNMonsterTu, 0.1f * m_pNMonsterTu->getContentSize().width, stretched(130));
    m_pNMonsterTu->setScale(0.76f);
    move(m_bg0, 0, stretched(120));
    move(m_pNodeInfoContainer, 0, -stretched(90));
    m_pNodeInfoContainer->setScale(stretched(0.8f));
    move(m_buyNode, 0, -stretched(50));
    move(m_pNodeDownProContainer, 0, -stretched(56));
    move(m_cdTipsNode, 0, stretched(100));
    m_cdTipsNode->setScale(stretched(0.75f));
    move(m_hpBarNode, 0, stretched(12));
    m_btnStart->setScale(0.8f);
    move(m_twoIconNode, 0, stretched(130));
}

void QBTitansPopupView::showTexts()
{
    CCCommonUtils::setButtonTitle(m_btnRank, localText("108100"));
    CCCommonUtils::setButtonTitle(m_btnStart, localText("137527"));
    CCCommonUtils::setButtonTitle(m_inviteBtn, localText("107090"));
    CCCommonUtils::setButtonTitle(m_btnBack, localText("108572"));
    CCCommonUtils::setButtonTitle(m_presentBtn, localText("10005001"));
    CCCommonUtils::setButtonTitle(m_willOpenBtn, localText("10005002"));
    setBtnOKVisible();
    m_pLblName->setString(player().name);
    m_pLblFriendTip->setString(localText("161002"));
    m_pLblFriendTip->setVerticalAlignment(VerticalAlignment::bottom);
    m_pLblFriendTip2->setString(localText("161003"));
    m_pLblFriendTip2->setVerticalAlignment(VerticalAlignment::top);
    m_pLblAward2->setString(localText("161001"));
    m_pLblAward->setString(localText("161045"));
    const Size award = m_pLblAward->getContentSize();
    // Placed one label width to the left of the label's own position, so the text must be set
    // first. A label at 200 that shows 80 wide puts the bag at 120.
    m_pImgBag->setPositionX(m_pLblAward->getPositionX() - m_pLblAward->getShownSize().width);
    LOG_INFO("width=%f,height=%f", static_cast<double>(award.width), static_cast<double>(award.height));
    m_tip1->setString(localText("10005004"));
    m_tip2->setString(localText("10005006"));
}

// The layout's loader calls this with the names of its nodes. A new part needs a Bound member in
// the header and a place in this list before other methods can use it.
bool QBTitansPopupView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bg0, m_bg1, m_pSpGoldIcon, m_hpBarNode, m_pNodeBg, m_pNodeMoster, m_pNMonsterTu,
                 m_pNodeTuReturn, m_pNodeTorch, m_pNHelpFriend, m_pFireNodeLeft, m_pFireNodeRight,
                 m_pNodeListView, m_pNImgNum, m_pNodeTutorial1, m_pNodeGoldNum, m_pLblAward, m_pLblUserLv,
                 m_pTxtAward, m_pLblAward2, m_btnRank, m_pLblLvNum, m_pLblRemainMoney, m_pLblFriendNum,
                 m_pNodeAutoKill, m_pLblAutoKill, m_pLblAttack, m_pLblFriAttack, m_pTxtAttack,
                 m_pTxtFriAttack, m_pLblName, m_pImgHead, m_pLblEnergy, m_pImgEnergyBar, m_pLblHp,
                 m_pImgHpBar, m_pLblFriendTip, m_pLblFriendTip2, m_btnStart, m_inviteBtn, m_presentBtn,
                 m_willOpenBtn, m_tip1, m_tip2, m_manualKillSpr, m_autoKillSpr, m_autoKillEffNode,
                 m_pNodeInfoContainer, m_pNodeDownProContainer, m_buyNode, m_twoIconNode, m_pNodeBoxPar,
                 m_pBigContainer, m_touchBox, m_pImgBag, m_pSprArrow, m_pNodeInfoList, m_btnBack,
                 m_cdTipsNode, m_cdTips, m_pNodeTreasureBox, m_autoTouchNode);
}

// The strings are the names used in the layout, so a method may be renamed freely but a string
// must change together with the layout.
ControlHandler QBTitansPopupView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("keypressedBtnRank", &QBTitansPopupView::onBtnkRankClick)
        .does("keypressedBtnStart", &QBTitansPopupView::onBtnkStartClick)
        .does("onInviteBtnClick", &QBTitansPopupView::onInviteBtnClick)
        .does("keypressedBtnFriend", &QBTitansPopupView::keypressedBtnFriend)
        .does("onBtnInfoClick", &QBTitansPopupView::onBtnInfoClick)
        .does("onCloseBtnClick", &QBTitansPopupView::onCloseBtnClick)
        .does("onPresentClick", &QBTitansPopupView::onPresentClick);
}

void QBTitansPopupView::onEnter()
{
    PopupBaseView::onEnter();
    for (Node* holder : partsOf(m_pFireNodeLeft, m_pFireNodeRight))
    {
        // onEnter runs again when the panel comes back, and without this the flames would pile up.
        holder->removeAllChildren();
        addParticles(holder, "UiFire_", 3);
    }
    // Sets the waiting time at once, so the state from the layout isn't seen until the first tick.
    updateCD(0);
    // It was closed on the server when another panel covered it.
    if (m_wasShown)
        (new QBTitansOpenCommand)->sendAndRelease();
    // Set after the test, so the first entry sends nothing, as the opener has sent the command
    // already, and each later entry asks again.
    m_wasShown = true;
}

void QBTitansPopupView::onExit()
{
    PopupBaseView::onExit();
    // After a later onEnter, the reply to its open command starts the one-second tick again
    // through onOpenCallback.
    unscheduleAllSelectors();
    if (!NetController::shared()->getIsLogout()) // or the next player would report this fight
        (new QBTitansCloseCommand(0, 0))->sendAndRelease();
    if (!m_inTutorial)
        return;
    m_inTutorial = false;
    // In the return step, leaving the panel is what the guide points at, so its data stays. A
    // tutorial left at another step can't go on without the panel and is dropped.
    if (m_guideStep != returnStep)
        GuideController::purgeData();
}

void QBTitansPopupView::onRemoveAnimationPlayBack(bool cleanup)
{
    // The base class may let go of the panel while this method still runs, so a reference is held
    // until the end.
    const KeepAlive keepAlive(this);
    PopupBaseView::onRemoveAnimationPlayBack(cleanup);
    // The counterpart of addSpriteFramesWithFile in init. It comes after the base call, when the
    // panel is done with the pictures.
    CCLoadSprite::doReleaseResource(sheet, 0);
}

// Notices

void QBTitansPopupView::onOpenCallback(RefObject* /*object*/)
{
    resetUI();
    setupOneSecondtick(true);
    setBtnOKVisible();
}

void QBTitansPopupView::onErrorCallback(RefObject* /*object*/)
{
    closeSelf();
}

void QBTitansPopupView::onKillMonsterLevelUP(RefObject* /*object*/)
{
    // resetUI closes the panel once the level passes lastLevel, that is at 101, and the lines
    // after it still use the members.
    const KeepAlive keepAlive(this);
    // The count of seconds since the last report starts afresh with the new titan.
    m_tickCount = 0;
    resetUI();
    setupOneSecondtick(true);
    setBtnOKVisible();
    // resetUI has done this already, unless it returned early above the last level. The money
    // isn't counted up twice, because playRemainNum skips a figure that is already shown.
    onAwardTitansCallback(nullptr);
    constexpr int coins = 5;
    dropResource(this, coins);

    if (!m_inTutorial)
        return;
    if (m_guideStep == titanStep)
    {
        tellGuide("TITAN_pNodeMoster");
    }
    else if (m_guideStep == friendStep)
    {
        playEffectGuide(1);
        // From here on onExit and onStopTitansCallback pass over their tutorial branches, so they
        // don't cut off the guide that the next line moves forward.
        m_inTutorial = false;
        tellGuide("TITAN_touxiang");
    }
}

void QBTitansPopupView::onNoLevelUp(RefObject* /*result*/)
{
    if (m_inTutorial)
        endTutorial(); // its guide would wait
    // The tick starts before the command is answered, so the fight goes on meanwhile; the reply
    // then fills the panel through onOpenCallback.
    setupOneSecondtick(true);
    (new QBTitansOpenCommand)->sendAndRelease(); // the server may have the next titan already
}

void QBTitansPopupView::onStartTitansCallback(RefObject* /*object*/)
{
    setBtnOKVisible();
}

void QBTitansPopupView::onStopTitansCallback(RefObject* /*object*/)
{
    setBtnOKVisible();
    // The box step points at m_touchBox and needs no blows, so it may outlast the fight.
    if (m_inTutorial && m_guideStep != boxStep)
        endTutorial(); // it would wait for blows that nobody can strike
}

void QBTitansPopupView::onAwardTitansCallback(RefObject* /*object*/)
{
    const int award = model()->getAwardMoney();
    m_pTxtAward->setString(CC_ITOA(award));
    // m_remainMoney is -1 until a first figure is shown. That one is written at once, and later
    // ones run from the old figure to the new, say from 500 to 650.
    playRemainNum(model()->getRemainMoney(), m_remainMoney != -1);
    m_pNodeBoxPar->setVisible(award > 0);
    AnimationManager* animations = getAnimationManager();
    if (!animations)
        return;
    // With an award the box plays its sequence. Without one the box is hidden, and the actions on
    // the root are stopped so that the sequence doesn't run on.
    if (award > 0)
        animations->runAnimationsForSequenceNamed("loop");
    else if (Node* root = animations->getRootNode())
        root->stopAllActions();
}

void QBTitansPopupView::onNeedBindFBCallback(RefObject* /*object*/)
{
    // The account panel opens from the dialog's callback, so nothing happens until the player
    // agrees.
    YesNoDialog::show(localText("10017004"), VoidCallback::create(this, &QBTitansPopupView::confirmBindFB));
}

void QBTitansPopupView::confirmBindFB()
{
    openPanel(SetAccountNextView::create(1));
}

void QBTitansPopupView::onRefreshEnergy(RefObject* /*object*/)
{
    setupBar(true);
}

// Buttons

void QBTitansPopupView::onBtnkStartClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (model()->getPlayerVO()->energy < energyForStart)
    {
        CCCommonUtils::flyHint("icon_power.png", "", localText("161013"), 3, 0, true);
        return;
    }
    (new QBTitansStartCommand(0, 0))->sendAndRelease();
    model()->setIsFirst(0);
    setBtnOKVisible();
    if (m_inTutorial && m_guideStep == startStep) // its next step hides the button
        tellGuide("TITAN_btnStart");
}

void QBTitansPopupView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

void QBTitansPopupView::onBtnInfoClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText("7100137"), static_cast<int>(HorizontalAlignment::left)));
}

void QBTitansPopupView::onBtnkRankClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(QBTitansFriendRankUI::create());
}

void QBTitansPopupView::onPresentClick(RefObject* /*sender*/, unsigned /*event*/)
{
    request(this, new KillTitanGetEnergyListCommand).waitOnScreen().send();
    FriendsController::getInstance()->startGetFriendsData();
    openPopup(FBFriendListPopupView::create(1));
}

void QBTitansPopupView::onInviteBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Three cases: without a stored id the player is asked to bind an account; with an id and a
    // login the invitation goes out; with an id alone this tap only starts the login, and inviting
    // takes another tap.
    if (UserDefaults::shared()->getText("facebookUserID").empty())
    {
        onNeedBindFBCallback(nullptr);
    }
    else if (FBUtilies::fbIsLogin())
    {
        FBUtilies::inviteFriends();
        openPopup(FBFriendListPopupView::create(0));
    }
    else
    {
        FBUtilies::fbLogin();
    }
}

// What it shows

void QBTitansPopupView::resetUI()
{
    const int level = model()->getCurrentLv();
    // Level 100 is still drawn. Above it the panel closes before a part is changed, so callers
    // must expect a closing panel when this returns.
    if (level > lastLevel)
    {
        closeSelf();
        return;
    }
    m_pLblLvNum->setString("LV:" + std::to_string(level));
    m_pLblLvNum->runAction(Sequence::create(ScaleTo::create(0.5f, 1.5f), ScaleTo::create(0.2f, 1)));
    setTwoBar();
    const QBTitansConfigVO& titan = model()->getMosterVO()->config;
    m_pMosterUI->setup(level, titan.animId, titan.fpsNormal, titan.fpsHit, titan.fpsThird);
    // The helper puts the picture in the middle of the container, but this head belongs at the
    // container's origin, so it is moved there.
    if (Sprite* head = addTitansPicture(m_pImgHead, model()->getPlayerVO()->pic, false))
        head->setPosition(0, 0);
    m_pLblUserLv->setString(std::to_string(player().level));
    setAttackNum();
    setFriendAttack(0);
    m_pLblFriendNum->setString(localText("161043") + std::to_string(model()->getFriends().size()) + "/" +
                               std::to_string(mostFriends));
    onAwardTitansCallback(nullptr);
    if (model()->autoKillOn)
        setAutoKill();
    showAutoKillSigns(model()->autoKillOn);
    m_pTableView->reloadData();
}

// Rescales only the bar that was asked for, but writes both labels, so either call renews both
// figures.
void QBTitansPopupView::setupBar(bool titan)
{
    const QBTitansMosterVO& moster = *model()->getMosterVO();
    const QBTitansPlayerVO& player = *model()->getPlayerVO();
    const int most = titan ? moster.config.hp : player.energyMax;
    const int current = titan ? moster.hp : player.energy;
    // A titan with 250 of 1000 left gives 0.25; without the casts the whole-number division would
    // give 0. A maximum below 1 counts as a full bar, which also avoids dividing by zero. The
    // clamp matters for energy, which presents may raise above its maximum: 120 of 100 fills the
    // bar and no more.
    const float share = most < 1 ? 1 : static_cast<float>(current) / static_cast<float>(most);
    (titan ? m_pImgHpBar : m_pImgEnergyBar)->setScaleX(std::clamp(share, 0.f, 1.f));
    m_pLblHp->setString(std::to_string(moster.hp) + "/" + std::to_string(moster.config.hp));
    m_pLblEnergy->setString(localText("10005003") + ": " + std::to_string(player.energy));
}

void QBTitansPopupView::setTwoBar()
{
    setupBar(true);
    setupBar(false);
}

void QBTitansPopupView::setBtnOKVisible()
{
    m_btnStart->setVisible(!model()->getIsSartStatus());
}

/** The label is renewed when the damage of a second has changed. */
void QBTitansPopupView::setAttackNum()
{
    m_lastNum = m_curNum;
    // The taps of the last second each count with the manual attack, and the automatic attack is
    // added once. With 30 a tap, 4 taps and an automatic 50 this gives 170, or 120 while auto-kill
    // is off.
    const int perSecond = model()->getTotalAttack(true) * m_lastNum +
                          (model()->getIsAutoKill() ? model()->getTotalAttack(false) : 0);
    // The sum only tells whether something changed; the label prints the model's totalAttack. The
    // field starts at -1, so the first call writes the label even for a sum of 0.
    if (perSecond == m_attackPerSecond)
        return;
    m_attackPerSecond = std::max(perSecond, 0);
    m_pTxtAttack->setString(localText("10005005") + ": " + CC_ITOA(model()->totalAttack));
}

void QBTitansPopupView::setFriendAttack(int bonus)
{
    // What is left of the total without the player's own share: 500 in all and 300 of his own
    // leave 200. The bonus is the tutorial helper's and is 0 otherwise.
    const int attack = model()->getTotalAttack(false) - model()->getPlayerVO()->getAttack() + bonus;
    m_pTxtFriAttack->setString(CC_ITOA_K(static_cast<long>(attack)));
}

void QBTitansPopupView::setAutoKill()
{
    const bool isReady = model()->getIsAutoKill();
    m_pLblAutoKill->setString(localText(isReady ? "161040" : "161039"));
    // The effects change only when the state flips. Without this test each call would add another
    // set under the same tags, and removal by tag would leave some behind.
    if (isReady == m_isAutoKillEffShown)
        return;
    m_isAutoKillEffShown = isReady;
    int tag = firstParticleTag;
    for (const char* name : autoKillParticles)
    {
        if (!isReady)
            m_pNodeAutoKill->removeChildByTag(tag);
        else if (Node* particles = ParticleController::createParticle(name))
            m_pNodeAutoKill->addChild(particles, 100, tag);
        // Counted even when an effect couldn't be made, so a name keeps its tag both when adding
        // and when removing.
        ++tag;
    }
}

void QBTitansPopupView::showAutoKillSigns(bool isOn)
{
    m_autoKillEffNode->setVisible(isOn);
    m_autoKillSpr->setVisible(isOn);
    m_manualKillSpr->setVisible(!isOn);
}

void QBTitansPopupView::playRemainNum(int value, bool animate)
{
    if (value == m_remainMoney)
        return;
    if (animate)
    {
        m_pLblRemainMoney->runAction(QBActionNumberEffect::create(2, m_remainMoney, value));
    }
    else
    {
        m_pLblRemainMoney->setString(CC_ITOA(value));
        // The icon stands 15 to the left of the text, which is taken to be centred on its
        // position: a text at 200 that is 60 wide puts it at 155. The text has to be set first,
        // since its width counts.
        if (Node* icon = m_pNImgNum->getChildByTag(1))
            icon->setPositionX(m_pLblRemainMoney->getPositionX() -
                               m_pLblRemainMoney->getContentSize().width / 2 - 15);
    }
    // Written last, because the animation above starts from the old figure.
    m_remainMoney = value;
}

bool QBTitansPopupView::checkInCD()
{
    // The wait is over at the end time itself, not a second later.
    return serverTime() < model()->getCdEndTime();
}

void QBTitansPopupView::updateCD(float /*seconds*/)
{
    // The text is written only during the wait, so secondsUntil isn't asked about a time that has
    // passed.
    const bool isWaiting = checkInCD();
    m_cdTipsNode->setVisible(isWaiting);
    if (isWaiting)
        m_cdTips->setString(CC_SECTOA(secondsUntil(model()->getCdEndTime())));
}

void QBTitansPopupView::addNameToImgBelow(Node* image, const std::string& name, int tag)
{
    // The label is added beside the image and not into it, so an image without a parent gets none.
    Node* parent = image ? image->getParent() : nullptr;
    if (!parent)
        return;
    // Found again by its tag, so a second call changes the text instead of adding a label. The tag
    // must be free among the image's siblings, as a child of another type is passed over and a
    // label is added next to it.
    auto* label = dynamic_cast<SystemLabel*>(parent->getChildByTag(tag));
    if (!label)
    {
        label = SystemLabel::create("alignment center", "Helvetica", 18);
        label->setAnchorPoint({0.5f, 1});
        // With the anchor at its top, the label hangs from the image's lower edge: an image
        // centred at 100 and 80 tall puts it at 60. This is set only on creation, so the label
        // doesn't follow an image that moves later.
        label->setPosition(image->getPositionX(), image->getPositionY() - image->getContentSize().height / 2);
        label->setColor({241, 221, 186});
        parent->addChild(label, 100, tag);
    }
    label->setString(name);
}

void QBTitansPopupView::updateImgNum(int value)
{
    m_pNodeGoldNum->removeAllChildren();
    float x = -1;
    // Each character names a frame, so 305 draws meishuzi_3.png, meishuzi_0.png and
    // meishuzi_5.png. A negative value would ask for a frame named after the minus sign.
    for (const char digit : std::to_string(value))
    {
        Sprite* picture = CCLoadSprite::createSprite("meishuzi_" + std::string(1, digit) + ".png");
        picture->setAnchorPoint({0, 0});
        picture->setPosition(x, 0);
        m_pNodeGoldNum->addChild(picture);
        // Widths are cut to whole units: digits 20.6 wide stand at -1, 19 and 39.
        x += std::trunc(picture->getContentSize().width);
    }
}

// The tutorial

Node* QBTitansPopupView::getGuideNode(const std::string& name)
{
    // Asking for a node has effects: it notes the step and may hide the start button, start the
    // number effect or bring in the helper. Ask when a step begins, not merely to look a node up.
    if (name == "btnStart")
    {
        m_guideStep = startStep;
        return m_btnStart;
    }
    if (name == "pNodeMoster")
    {
        m_guideStep = titanStep;
        model()->setIsFirst(0);
        m_btnStart->setVisible(false);
        return m_pNMonsterTu;
    }
    if (name == "pLblRemainMoney")
    {
        m_guideStep = prizeStep;
        playNumberEffect();
        return m_pNodeTutorial1;
    }
    if (name == "touxiang")
    {
        m_guideStep = friendStep;
        playEffectGuide(0);
        // The titan step returns the same node, so only m_guideStep lets onKillMonsterLevelUP tell
        // the two apart.
        return m_pNMonsterTu;
    }
    if (name == "baoxiang")
    {
        m_guideStep = boxStep;
        return m_touchBox;
    }
    if (name == "return")
    {
        m_guideStep = returnStep;
        return m_pNodeTuReturn;
    }
    return nullptr;
}

/** A friend comes to help, and leaves again. */
void QBTitansPopupView::playEffectGuide(int end)
{
    constexpr int bonus = 200;
    ActionInterval* way = MoveBy::create(1, {281, 0});
    // The helper comes in by 281 within a second. Any end but 0 sends him back the same way and
    // then fades him out, so a call with 1 must follow one with 0.
    if (Node* helper = m_pNHelpFriend->getChildByTag(1))
        helper->runAction(end ? Sequence::create(way->reverse(), FadeOut::create(0.5f)) : way);
    // The model gets the bonus as well as the label, so the closing call has to clear both.
    model()->setIsFriAdd(end ? 0 : bonus);
    setFriendAttack(end ? 0 : bonus);
}
