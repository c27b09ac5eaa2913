/*
 * Runs the popup in which the player speeds up the egg by tapping it. A tick each second compares
 * the shared fetch time with the server clock and redraws the thermometer, while replies to the
 * info, tap and cooling requests replace the fetch time or the cooling state. Taps count only
 * after the first info reply, and not while the egg cools or can be fetched. One button serves
 * both for buying the cooling and for fetching, and m_canFetch decides which.
 */
#include "view/popup/dragons/DragonGetCdPopView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCFloatingText.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/LogInData.h"
#include "Net/command/DragonCommands.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/particle/ParticleBatchNode.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ClippedBar.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
// It is part of the full height, so refreshTemp subtracts it before scaling and adds it again
// afterwards.
constexpr float coldHeight = 10; // what the thermometer shows at 0 degrees
} // namespace

DragonGetCdPopView* DragonGetCdPopView::create()
{
    return createWith<DragonGetCdPopView>(&DragonGetCdPopView::init);
}

bool DragonGetCdPopView::init()
{
    PopupBaseView::init();
    m_config = FirstDragonConfig::GetConfig();
    setContentSize(Director::shared()->getWinSize());
    useSheets(this, {1006});
    // Loading the layout binds the members, so nothing above this line may use them.
    CCBLoadFile("SecDayDragonEggGet", this, this);
    // The keys run from 189001 to 189004.
    for (int i = 0; i < markCount; ++i)
        m_markTexts[i]->setString(localText("18900" + std::to_string(i + 1)));
    m_tips1->setString(localText("7100179"));
    m_tips2->setString(localText("7100178"));
    m_tips3->setString(localText("189012"));
    addThermometer();
    addEgg();
    refreshCD(0);
    touchesOnStage(this, 1, Swallow::no);
    tickOnStage(this, &DragonGetCdPopView::refreshCD);
    observeOnStage(this, LogInData::renewed, &DragonGetCdPopView::onDataRenewed, Missed::forget);
    return true;
}

void DragonGetCdPopView::addThermometer()
{
    m_heatSize = m_heat->getContentSize();
    m_clip = clipBar(m_heat);
    m_clip->setContentSize({m_heatSize.width + 2, coldHeight});
}

/** Its timelines become this popup's. */
void DragonGetCdPopView::addEgg()
{
    // The owner is null, so this layout binds no members here. If it can't be loaded, the
    // placeholder m_aniNode2 stays where it is; otherwise it gives the egg its position and is
    // removed.
    Node* egg = CCBLoadFile("longdan", nullptr, this);
    if (!egg)
        return;
    egg->setPosition(m_aniNode2->getPosition());
    m_aniNode->addChild(egg);
    m_aniNode2->removeFromParent();
}

// Bindings

bool DragonGetCdPopView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("arraw_txt_", m_markTexts)
        .asFamily("arrow_", m_arrows)
        .MEMBERS(m_tips1, m_tips2, m_tips3, m_time, m_back, m_click, m_getBtn, m_aniNode, m_aniNode2,
                 m_cdNode)
        .as("f_cd", m_heat);
}

ControlHandler DragonGetCdPopView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGetBtnClick", &DragonGetCdPopView::onGetBtnClick)
        .does("onCloseBtnClick", &DragonGetCdPopView::onCloseBtnClick);
}

void DragonGetCdPopView::onEnter()
{
    PopupBaseView::onEnter();
    // The button stays hidden until a reply says that the egg is cooling or a tick finds that it
    // can be fetched.
    askInfo(true);
    m_getBtn->setEnabled(false);
    m_getBtn->setVisible(false);
    m_cdNode->setVisible(true);
}

// Each second

void DragonGetCdPopView::refreshCD(float /*seconds*/)
{
    const int left = secondsUntil(GlobalData::shared()->dragonEggFetchTime);
    if (left <= 0)
        letFetch();
    else
        m_time->setString(CC_SECTOA(left));
    refreshTemp();
    // The clock alone doesn't end the cooling: m_isCooling changes only with a reply, so at 0
    // degrees the server is asked. Without m_isAsking a new request would go out each second until
    // the answer comes.
    if (m_infoLoaded && m_temperature == 0 && m_isCooling && !m_isAsking)
        askInfo(false);
}

void DragonGetCdPopView::letFetch()
{
    unschedule(&DragonGetCdPopView::refreshCD);
    // It is never reset, so from here on taps on the egg are ignored and late replies leave the
    // button alone.
    m_canFetch = true;
    m_getBtn->setEnabled(true);
    m_getBtn->setVisible(true);
    m_cdNode->setVisible(false);
    m_tips1->setString("");
    CCCommonUtils::setButtonTitle(m_getBtn, localText("101313"));
    // init may already have come through here before the ticking starts, and a later tick then
    // comes again. The flag keeps a second glow from being added.
    if (m_glows)
        return;
    const Size& size = m_getBtn->getContentSize();
    if (Node* glow = CCCommonUtils::createGlowRect({0, 0, size.width, size.height}))
    {
        m_getBtn->addChild(glow);
        m_glows = true;
    }
}

void DragonGetCdPopView::refreshTemp()
{
    if (!m_infoLoaded)
        return;
    const int left = secondsUntil(m_coolingFinishTime);
    // One degree stands for coolTime seconds, rounded up: with a coolTime of 60 and 90 seconds
    // left, 1.5 becomes 2 degrees. So 0 is reached only when no time is left. Both coolTime and
    // maxTemp are divisors and must be above 0.
    const auto degrees =
        static_cast<int>(std::ceil(static_cast<float>(left) / static_cast<float>(m_config.coolTime)));
    m_temperature = std::clamp(degrees, 0, m_config.maxTemp);

    const float share = static_cast<float>(m_temperature) / static_cast<float>(m_config.maxTemp);
    // With a heat height of 208 the range is 208 + 2 - 10 = 200, so half the maximum fills 100 and
    // the clip becomes 110 high. At the maximum it is 210.
    const auto filled = static_cast<int>(share * (m_heatSize.height + 2 - coldHeight));
    m_clip->setContentSize({m_heatSize.width + 2, static_cast<float>(filled) + coldHeight});

    // Finds the highest mark that the temperature has reached, which needs tempList in ascending
    // order with at least markCount entries. With 0, 30, 60, 90 and 45 degrees it stops at index
    // 1. Below the first mark it ends at -1 and no arrow shows.
    int reached = markCount - 1;
    while (reached >= 0 && m_temperature < m_config.tempList[reached])
        --reached;
    for (int i = 0; i < markCount; ++i)
        m_arrows[i]->setVisible(i == reached);
}

/** Before the egg can be fetched, the button sells its cooling. */
void DragonGetCdPopView::refreshCoolBtn()
{
    // A reply that comes after letFetch would otherwise hide the button or turn it back into the
    // one for cooling.
    if (m_canFetch)
        return;
    m_getBtn->setEnabled(m_isCooling);
    m_getBtn->setVisible(m_isCooling);
    if (m_isCooling)
        CCCommonUtils::setButtonTitle(m_getBtn, localText("189011"));
}

// What the server tells

void DragonGetCdPopView::askInfo(bool isFirst)
{
    ViewRequest info = request(this, new GetFirstDragonEggInfoCmd);
    if (isFirst)
        (void)info.waitOn(this);
    // refreshCD and onDataRenewed read this flag before they ask again. A failure closes the popup
    // after a later ask too, not just after the first.
    info.sets(m_isAsking)
        .orElse(&DragonGetCdPopView::onGetInfoCmdErrorHander)
        .then(&DragonGetCdPopView::onGetInfoCmdOkHander);
}

/** It may have been cooled or fetched unheard, and must not be cooled for gold again. */
void DragonGetCdPopView::onDataRenewed(RefObject* /*object*/)
{
    const LogInData* data = LogInData::shared();
    if (!m_isAsking &&
        (data->followLost("buy.first.dragon.egg.cooldown") || data->followLost("fetch.first.dragon.egg")))
        askInfo(false);
}

// Shared by all three replies. The temperature read here is soon replaced, as the callers go on to
// refreshTemp, which works it out from the finish time.
void DragonGetCdPopView::readState(const ValueDict* params)
{
    m_isCooling = params->getInt("isCooling") != 0;
    m_temperature = params->getInt("temperature");
    m_coolingFinishTime = params->getInt("coolingFinishSec");
}

void DragonGetCdPopView::onGetInfoCmdOkHander(ValueDict* params)
{
    const int fetchTime = params->getInt("dragonEggFetchTime");
    GlobalData::shared()->dragonEggFetchTime = fetchTime;
    if (fetchTime == 0) // it was fetched, and the reply lost
    {
        UIComponent::getInstance()->checkAddDragonGetTips();
        return closeSelf();
    }
    readState(params);
    m_coolPrice = params->getInt("buyCoolPrice");
    // Must be set before refreshTemp, which does nothing until then.
    m_infoLoaded = true;
    refreshCoolBtn();
    refreshTemp();
}

void DragonGetCdPopView::onGetInfoCmdErrorHander(RefObject* /*result*/)
{
    // The failure may arrive when the popup has already left the stage.
    if (isRunning())
        closeSelf();
}

void DragonGetCdPopView::onClickEggCmdOkHander(ValueDict* params)
{
    GlobalData::shared()->dragonEggFetchTime = params->getInt("dragonEggFetchTime");
    readState(params);
    if (const int saved = params->getInt("lessFetchTime"); saved > 0)
        showSaved(saved, params->getInt("critId"));
    refreshCoolBtn();
    refreshTemp();
}

// Shows the seconds saved, rising from the middle of the window. With a critId above 0 they are
// larger and red, and a headline grows above them: a critId of 2 takes the text 189022.
void DragonGetCdPopView::showSaved(int seconds, int critId)
{
    const Size window = Director::shared()->getWinSize();
    const auto fly = [&](const std::string& text, int size, const Color3B& color, FloatingTypeEnum type,
                         float rise, float offset)
    {
        CCFloatingText* floating = CCFloatingText::create(text, size);
        floating->setColor(color);
        floating->setFloatingType(type);
        floating->setMoveByPos({0, rise});
        floating->setPosition(window.width / 2, window.height / 2 + offset);
        if (type == FloatingTypeEnum::grow)
            floating->setActionScale(1.1f);
        addChild(floating);
        floating->startAnimation();
    };
    const std::string saved = "-" + std::to_string(seconds) + "s";
    if (critId <= 0)
    {
        fly(saved, 48, {0, 255, 0}, FloatingTypeEnum::rise, 100, 0);
        playTimeline("act");
        return;
    }
    fly(localText(std::to_string(189020 + critId)), 32, {255, 235, 147}, FloatingTypeEnum::grow, 0, 180);
    fly(saved, 60, {255, 0, 0}, FloatingTypeEnum::rise, 100, 30);
    playTimeline("act");
    playTimeline("max");
}

void DragonGetCdPopView::onBuyCoolCmdOkHander(ValueDict* params)
{
    // The balance is taken from the reply, not reckoned from the price, and is stored before the
    // post below so that listeners read the new amount.
    player().gold = params->getInt("remainGold");
    readState(params);
    m_coolPrice = params->getInt("buyCoolPrice");
    refreshTemp();
    refreshCoolBtn();
    post(ResourceInfo::resourcesUpdate);
}

// Tapping and rubbing

bool DragonGetCdPopView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The egg is tapped as soon as the finger goes down, and the count for rubbing starts afresh.
    if (isTouchInside(m_click, touch))
    {
        m_rubCount = 0;
        onClickEgg();
    }
    return true;
}

void DragonGetCdPopView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float shortestRub = 10;
    constexpr int rubsOfATap = 4;
    // The count comes last in the condition, so it grows only for moves on the egg that are longer
    // than 10. The fourth such move acts as a tap and starts the count again.
    if (!isTouchInside(m_click, touch) ||
        touch->getLocation().distance(touch->getPreviousLocation()) <= shortestRub ||
        ++m_rubCount < rubsOfATap)
        return;
    m_rubCount = 0;
    onClickEgg();
}

void DragonGetCdPopView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_back, touch))
        closeSelf();
}

void DragonGetCdPopView::onClickEgg()
{
    if (m_isCooling || !m_infoLoaded || m_canFetch)
        return;
    const int now = serverTime();
    // Must come before the push, since isCritical compares this tap with the earlier ones alone.
    const bool critical = isCritical(now);
    m_clickTimes.push_back(now);
    request(this, new ClickDragonEggCmd(critical)).then(&DragonGetCdPopView::onClickEggCmdOkHander);
}

// Looks back critP1 taps. With a critP1 of 5, a critP2 of 3 and earlier taps at 100, 100, 101, 101
// and 102, a tap at 102 is 2 seconds after the first and so critical, if the last critical one is
// more than critI seconds ago.
bool DragonGetCdPopView::isCritical(int now)
{
    // The check for empty protects front() when critP1 is 0 or less.
    if (m_clickTimes.empty() || static_cast<int>(m_clickTimes.size()) < m_config.critP1)
        return false;
    const int first = m_clickTimes.front();
    // One time is dropped here and the caller adds one, so the queue stays critP1 long, even when
    // the tap isn't critical.
    m_clickTimes.pop_front();
    if (now - m_lastCritTime <= m_config.critI || now - first >= m_config.critP2)
        return false;
    m_lastCritTime = now;
    return true;
}

// The buttons

void DragonGetCdPopView::onGetBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_canFetch)
        return request(this, new GetDragonEggCmd).waitOn(m_getBtn).send();
    YesNoDialog::showButtonAndGold(localText("189013"),
                                   VoidCallback::create(this, &DragonGetCdPopView::onBuyCoolDownSure),
                                   localText("102148"), m_coolPrice, "")
        ->about([this] { return m_isCooling && !m_canFetch && m_coolingFinishTime > serverTime(); });
}

void DragonGetCdPopView::onBuyCoolDownSure()
{
    // The gold is checked on confirmation, as it may have changed while the dialog was open.
    if (!hasGold(m_coolPrice))
        return;
    request(this, new BuyFirstDragonCD).waitOn(m_getBtn).then(&DragonGetCdPopView::onBuyCoolCmdOkHander);
}

void DragonGetCdPopView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
