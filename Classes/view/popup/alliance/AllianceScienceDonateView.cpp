/*
 * Lets a member donate to one alliance science through three offers, or just describes the science
 * while it takes no donations. A tap on an offer passes the checks in onSendDonate, then donate
 * starts a short count-up of the progress bar and hands the donation to ScienceController. While
 * the count-up runs, m_ready is false and holds back refreshes and further donations; onHideDonate
 * sets it again and shows the real figures. A tick each frame keeps the cooldown text up to date
 * and frees donating once the time has passed.
 */
#include "view/popup/alliance/AllianceScienceDonateView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCStarBar.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/RewardController.h"
#include "controller/ScienceController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/UseResToolView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr Color3B cream = {249, 240, 187};
constexpr Color3B red = {255, 0, 0};
constexpr Color3B grey = {166, 166, 166};
constexpr Color3B cyan = {34, 252, 255};

AllianceInfo& membership()
{
    return AllianceInfo::own();
}

/** In seconds: how long a player who has changed the alliance waits before he may donate. */
int rejoinWait()
{
    return GlobalData::shared()->allianceScience[2];
}

// One gold buys a set number of seconds, rounded down but at least one gold in total: 3700 seconds
// left at 600 seconds each cost 6, and 50 seconds cost 1. The inner max keeps a setting of 0 from
// becoming a divisor.
int priceOfCoolDown()
{
    const int secondsForGold = std::max(GlobalData::shared()->allianceScience[3], 1);
    return std::max((membership().donateCDTime - worldTime()) / secondsForGold, 1);
}

// From this many remaining seconds on, the countdown turns red.
int longCoolDown()
{
    return GlobalData::shared()->allianceScience[5];
}
} // namespace

AllianceScienceDonateView* AllianceScienceDonateView::create(int scienceId)
{
    return createWith<AllianceScienceDonateView>(&AllianceScienceDonateView::init, scienceId);
}

bool AllianceScienceDonateView::init(int scienceId)
{
    // Refuses an unknown id before anything else is built, as science() looks the id up without a
    // check of its own.
    if (!ScienceController::getInstance()->findAllianceScience(scienceId))
        return false;
    PopupBaseView::init();
    m_scienceId = scienceId;
    const AllianceScienceInfo& science = this->science();
    loadSheets({305});
    setIsHDPanel(true);
    setModelLayerTouchPriority(2);
    loadLayout(this, "AllianceScienceDonateView", Director::shared()->getWinSize());

    m_noticeLabel->setString(localText("115805"));
    for (const auto& label : m_getLabels)
    {
        label->setString(localText("102148"));
        label->setMaxScaleXByWidth(80);
    }
    m_iconNode->removeAllChildren();
    m_iconNode->addChild(
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(science.icon + ".png"), 130, true));

    // Both start at the real progress, so nothing is left to count up until a donation sets a new
    // target.
    m_showPro = m_targetPro = science.currentPro;
    m_needPro = science.needPro;

    chooseLayout();
    showEffects();
    // Created before the first onRefreshData, which uses the bar for a science below its top
    // level.
    m_stars = CCStarBar::createStarBar(science.donate);
    m_starNode->addChild(m_stars);
    onRefreshData(nullptr);
    // onRefreshData leaves the stars alone at the top level, so the full bar is set here once.
    if (science.level == science.maxLevel)
        m_stars->setProgress(science.donate, 1, true);

    observeOnStage(this, ScienceController::donateChange, &AllianceScienceDonateView::onRefreshData);
    touchesOnStage(this, 1, Swallow::yes);
    tickOnStage(this, &AllianceScienceDonateView::onEnterFrame);
    return true;
}

bool AllianceScienceDonateView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_donate1Label", m_donateLabels)
        .asFamily("m_con1Label", m_conLabels)
        .asFamily("m_pro1Label", m_proLabels)
        .asFamily("m_get1Label", m_getLabels)
        .asFamily("m_resIcon", m_resIcons)
        .asFamily("m_selNode", m_selNodes)
        .asFamily("m_touch1Node", m_touchNodes)
        .asFamily("m_btn", m_btns)
        .MEMBERS(m_nameLabel, m_noticeLabel, m_desLabel, m_curLabel, m_curNumLabel, m_nextLabel,
                 m_nextNumLabel, m_barLabel, m_coolTimeLabel, m_iconNode, m_starNode, m_proBar, m_coolNode,
                 m_shortNode, m_longNode, m_shortTouchNode, m_longTouchNode, m_jianTouSpr);
}

ControlHandler AllianceScienceDonateView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickBtn1", &AllianceScienceDonateView::onClickBtn1)
        .does("onClickBtn2", &AllianceScienceDonateView::onClickBtn2)
        .does("onClickBtn3", &AllianceScienceDonateView::onClickBtn3);
}

// Looks the science up at each call, so callers see the controller's present values.
AllianceScienceInfo& AllianceScienceDonateView::science() const
{
    return ScienceController::getInstance()->m_allianceSciences[m_scienceId];
}

// What it shows

/** While the science takes no donations, it only tells about itself. An open popup stays as it is. */
void AllianceScienceDonateView::chooseLayout()
{
    const AllianceScienceInfo& science = this->science();
    // Full means that the last star is reached and its progress is complete too. With 5 stars
    // needed, star 5 at 200 of 200 is full, star 5 at 150 of 200 still takes donations.
    const bool isFull = science.star == science.donate && science.currentPro >= science.needPro;
    const bool isClosed = science.finishTime > worldTime() || science.level == science.maxLevel || isFull;
    m_shortNode->setVisible(isClosed);
    m_longNode->setVisible(!isClosed);
    m_nameLabel->setString(localText(isClosed ? science.name : "115801"));
}

void AllianceScienceDonateView::showEffects()
{
    const std::string valueText = rowOf(m_scienceId)->getText("destip");
    m_desLabel->setString(localText(science().description));
    m_curLabel->setString(localText("115803"));
    m_nextLabel->setString(localText("115804"));
    m_curNumLabel->setString(localText(valueText, {science().para2}));
    m_nextNumLabel->setString(localText(valueText, {science().nextPara2}));
    for (const auto& caption : {m_curLabel, m_nextLabel})
        caption->setMaxScaleXByWidth(byScreen(200, 362));
    for (const auto& value : {m_curNumLabel, m_nextNumLabel})
        fitLabelWidth(value, byScreen(55, 110));
    // At the top level there is no next effect to show.
    if (science().level == science().maxLevel)
    {
        m_nextLabel->setString("");
        m_nextNumLabel->setString("");
    }
}

// Indexes run from 0 to 2, one below the option numbers of the buttons. The first offer is open at
// any time, the other two when the science says so.
AllianceScienceDonateView::Offer AllianceScienceDonateView::offerAt(int index) const
{
    const AllianceScienceInfo& science = this->science();
    switch (index)
    {
    case 0:
        return {science.lowRes, science.lowNum, science.lowContribute, science.lowProgress, true};
    case 1:
        return {science.midRes, science.midNum, science.midContribute, science.midProgress,
                science.midAvailable != 0};
    default:
        return {science.highRes, science.highNum, science.highContribute, science.highProgress,
                science.highAvailable != 0};
    }
}

void AllianceScienceDonateView::onRefreshData(RefObject* /*object*/)
{
    // A change that arrives during the count-up is skipped, or the bar would jump. Nothing is
    // lost, as onHideDonate calls this again.
    if (!m_ready)
        return;
    const AllianceScienceInfo& science = this->science();
    for (int i = 0; i < offers; ++i)
        showOffer(i);
    showProgress(science.currentPro, science.needPro);
    // Stars count from 1, and the arrow moves one star's width for each: star 3 gives position 2
    // and an x of -15 or -50, depending on the screen.
    const auto position = static_cast<float>(science.star - 1);
    m_jianTouSpr->setPositionX(byScreen(65 * position - 145, 130 * position - 310));
    if (science.level != science.maxLevel)
        m_stars->setProgress(science.star, static_cast<float>(science.currentPro),
                             science.currentPro >= science.needPro && science.star == science.donate);
    // Brings the cooldown up to date at once instead of with the next tick.
    onEnterFrame(0);
}

void AllianceScienceDonateView::showOffer(int index)
{
    const Offer offer = offerAt(index);
    CCLabelQJ* amount = m_donateLabels[index].operator->();
    m_conLabels[index]->setString(CC_ITOA(offer.contribution));
    m_proLabels[index]->setString(CC_CMDITOA(offer.progress));
    if (index > 0)
        m_proLabels[index]->setColor(cream);
    m_btns[index]->setEnabled(offer.isOpen);
    // Runs on each refresh, so the old icon has to go before a new one is added; a closed offer is
    // left without one.
    m_resIcons[index]->removeAllChildren();
    if (!offer.isOpen)
    {
        amount->setString(localText("115831"));
        amount->setColor(grey);
        return;
    }
    amount->setString(CC_CMDITOA(offer.amount));
    // Red warns that the stock is too small, but the button stays enabled, since a tap then leads
    // to goForMore.
    amount->setColor(CCCommonUtils::isEnoughResourceByType(offer.resource, offer.amount) ? cream : red);
    // Without one until the server has told its offers
    if (const std::string icon = CCCommonUtils::getResourceIconByType(offer.resource); !icon.empty())
        m_resIcons[index]->addChild(CCLoadSprite::createSprite(icon));
    m_selNodes[index]->setVisible(true);
}

void AllianceScienceDonateView::showProgress(int current, int needed)
{
    // A need of 0 gives an empty bar rather than a division by zero. 150 of 200 scales the bar to
    // 0.75, and progress beyond the need stops at 1.
    const float share = needed > 0 ? static_cast<float>(current) / static_cast<float>(needed) : 0;
    m_proBar->setScaleX(std::clamp(share, 0.f, 1.f));
    m_barLabel->setString(CC_CMDITOA(current) + "/" + CC_CMDITOA(needed));
}

void AllianceScienceDonateView::onEnterFrame(float /*seconds*/)
{
    // donateCDTime is the moment at which the cooldown ends, not a duration.
    const int remaining = membership().donateCDTime - worldTime();
    m_coolNode->setVisible(remaining > 0);
    if (remaining > 0)
    {
        m_coolTimeLabel->setString(CC_SECTOA(remaining));
        // Red marks a wait that blocks donating. A shorter one may run while donations are still
        // possible, and leaves the colour as it was.
        if (remaining >= longCoolDown() || membership().donateAvailable == 0)
            m_coolTimeLabel->setColor(red);
        return;
    }
    m_coolTimeLabel->setColor(cyan);
    // The end of the cooldown is noticed here on the client, so the offers work again without word
    // from the server.
    membership().donateAvailable = 1;
}

// Donating

void AllianceScienceDonateView::onSendDonate(int option)
{
    if (!m_ready)
        return;
    // With a wait of 3600 seconds, a member who joined 100 seconds ago is turned away, unless this
    // is marked as his first alliance.
    if (worldTime() - membership().jointime < rejoinWait() && player().isFirstJoinAlliance == 0)
        return hint("115164");
    // During a blocking cooldown the tap offers to buy it off and donates nothing; the player has
    // to tap again afterwards.
    if (membership().donateAvailable == 0)
    {
        YesNoDialog* question = YesNoDialog::showButtonAndGold(
            localText("115802"), VoidCallback::create(this, &AllianceScienceDonateView::onCostCDDonate),
            localText("115809"), priceOfCoolDown(), "");
        if (question)
            question->about([] { return membership().donateCDTime > worldTime(); });
        return;
    }
    const Offer offer = offerAt(option - 1);
    m_showPro = science().currentPro;
    m_targetPro = m_showPro + offer.progress;
    m_needPro = science().needPro;
    // A tenth of the gain, rounded up and at least 1, so that small gains move too: 20 gives a
    // step of 2, 25 gives 3.
    m_proStep = std::max((offer.progress + 9) / 10, 1);
    // An offer without a price is not ready to be paid; see showOffer for its missing icon.
    if (offer.amount < 1)
        return;
    if (CCCommonUtils::isEnoughResourceByType(offer.resource, offer.amount))
        donate(option);
    else
        goForMore(offer.resource);
}

void AllianceScienceDonateView::donate(int option)
{
    // 180 of 200 plus 20 fills the star, and the popup then closes instead of waiting for the
    // count-up to end.
    const bool fillsStar = m_targetPro >= m_needPro;
    // Blocks a second tap. The refresh in onHideDonate enables the open offers again.
    for (const auto& button : m_btns)
        button->setEnabled(false);
    // Before startDonate, because it clears m_ready: a change posted while the donation starts
    // must not refresh over the count-up.
    onPlayDonate();
    ScienceController::getInstance()->startDonate(m_scienceId, option);
    if (fillsStar)
        closeSelf();
}

// Types from 0 up to food open the popup for using resource items, and gold leads to the shop
// question. Other resources cannot be got from here and just give a hint.
void AllianceScienceDonateView::goForMore(int resource)
{
    PopupViewController* popups = PopupViewController::getInstance();
    if (resource >= 0 && resource <= RewardController::food)
    {
        closeSelf();
        popups->addPopupInView(UseResToolView::create(resource, "", ""));
    }
    else if (resource == RewardController::gold)
    {
        popups->removeAllPopupView();
        YesNoDialog::gotoPayTips();
    }
    else
        hint("115163");
}

void AllianceScienceDonateView::onCostCDDonate()
{
    // The price is worked out again, as it may have fallen while the question was open.
    if (hasGold(priceOfCoolDown()))
        ScienceController::getInstance()->costCDDonate();
}

// The progress counts up.

void AllianceScienceDonateView::onPlayDonate()
{
    m_ready = false;
    // Removed first so that one count-up timer runs at a time.
    unschedule(&AllianceScienceDonateView::onPlayText);
    schedule(&AllianceScienceDonateView::onPlayText);
    // The end comes by time, not by an answer from the server.
    scheduleOnce(&AllianceScienceDonateView::onHideDonate, 0.6f);
}

// With a step of 2, 100 climbs to 120 in ten calls, and the eleventh ends the timer. A last step
// that goes past the target is set back to it by that closing call.
void AllianceScienceDonateView::onPlayText(float /*seconds*/)
{
    if (m_showPro < m_targetPro)
        m_showPro += m_proStep;
    else
    {
        m_showPro = m_targetPro;
        unschedule(&AllianceScienceDonateView::onPlayText);
    }
    showProgress(m_showPro, m_needPro);
}

void AllianceScienceDonateView::onHideDonate(float /*seconds*/)
{
    // Must be set before the refresh, which does nothing while it is false.
    m_ready = true;
    onRefreshData(nullptr);
}

// Touches beside the panel close it.

bool AllianceScienceDonateView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Claims each touch, as ccTouchEnded is sent only for a claimed one.
    return true;
}

void AllianceScienceDonateView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Each layout has its own panel area. In the long one the offers have touch areas of their
    // own, which count as panel while their node is visible, so a tap on an offer does not close
    // the popup.
    bool isOnPanel = isTouchInside(m_shortNode->isVisible() ? m_shortTouchNode : m_longTouchNode, touch);
    for (int i = 0; i < offers && m_longNode->isVisible(); ++i)
        isOnPanel |= m_selNodes[i]->isVisible() && isTouchInside(m_touchNodes[i], touch);
    if (!isOnPanel)
        closeSelf();
}
