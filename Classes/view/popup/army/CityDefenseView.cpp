/*
 * Shows how much defence the wall has left, counts it down while the city burns, and lets the
 * player repair it after a wait or put the fire out for gold. Each tick works the display out
 * again from GlobalData and the map's clock; the view itself remembers just the shown value and
 * whether the flames are lit. Answers from the server write new values to GlobalData, which the
 * next tick or updateInfo brings to the screen. Ticks don't write the loss back but count it from
 * cityFireBaseTime, so whoever stores a new defence value has to move that time too.
 */
#include "view/popup/army/CityDefenseView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/CityDefenseCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/EffectId.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

// Times are milliseconds of the world map's clock.
namespace
{
double worldNow()
{
    return WorldController::getInstance()->getTime();
}

// Only shown to the player; the defence after a repair comes from the server.
int repairGain()
{
    return GlobalData::shared()->worldConfig.cityFireTimes[2];
}

// In gold. Shown on the button and in the dialog, and checked before the command is sent.
int extinguishPrice()
{
    return GlobalData::shared()->worldConfig.cityFireTimes[3];
}

// A fight between kingdoms has a rate of its own. Otherwise cityGridType decides: 0 takes entry 2,
// everything else takes entry 0.
int lossPerHour()
{
    const GlobalData* global = GlobalData::shared();
    if (global->crossKingdomFight)
        return global->cityFireConfig;
    return global->worldConfig.cityFireValues[global->cityGridType != 0 ? 0 : 2];
}

// The wall's own figure and the effect are added with fractions, which are then cut off: 1000 and
// 150.5 give 1150. Without a wall its part is 0, so the maximum can be 0 too.
int maximumDefence()
{
    const FunBuildInfo* wall =
        FunBuildController::getInstance()->getFunbuildById_2(FunBuildController::wallKey);
    const auto own = static_cast<float>(wall ? wall->para2 : 0);
    return static_cast<int>(own + CCCommonUtils::getEffectValueByNum(EffectId::wallDefence));
}

/** What a fire took is counted only while it burns: after that the server tells the value. */
int defenceAt(double now)
{
    const GlobalData* global = GlobalData::shared();
    if (global->cityFireEndTime <= now || global->cityFireEndTime <= global->cityFireBaseTime)
        return global->cityDefenceValue;
    // At 120 an hour, 1,800,000 milliseconds of fire cost 60, so 1000 becomes 940. A base time
    // ahead of the clock counts as no time at all instead of adding defence, and the result
    // doesn't fall below 0.
    const long long loss = integerOf(lossPerHour() * std::max(now - global->cityFireBaseTime, 0.0) / 3600000);
    return static_cast<int>(std::max(global->cityDefenceValue - loss, 0LL));
}

// A divisor of 0 gives "0", which covers a loss rate of 0 as well as a period of 0.
std::string wholeQuotient(double dividend, double divisor)
{
    return std::to_string(divisor != 0 ? integerOf(dividend / divisor) : 0);
}

/** A slow fire reads "1 every n seconds", a fast one "n every second". */
std::string lossRateText()
{
    const GlobalData* global = GlobalData::shared();
    if (global->crossKingdomFight)
        return localText("102337", {wholeQuotient(lossPerHour(), 3600), "1"});
    // With 30 in the configuration the period is 3600, and a loss of 200 reads as 1 every 18
    // seconds. A territory effect of 50 halves the period, so the same loss reads as 1 every 9.
    double period = global->worldConfig.cityFireTimes[0] * 120.0;
    if (global->territoryNegativeEffect > 0)
        period *= CCCommonUtils::getTerritoryNegativeEffectValueByNum(EffectId::lossInterval) / 100.0;
    if (global->cityGridType == 0)
        return localText("102337", {wholeQuotient(lossPerHour(), period), "1"});
    return localText("102337", {"1", wholeQuotient(period, lossPerHour())});
}

/** In its largest unit, and at least a minute. */
std::string roughDuration(double milliseconds)
{
    // What doesn't fill the unit is dropped: 90,000 seconds give 1 of the largest unit and 7,199
    // give 1 of the middle one. 30 seconds would give 0 minutes and are raised to 1.
    const long long seconds = integerOf(milliseconds / 1000);
    if (seconds >= 86400)
        return std::to_string(seconds / 86400) + localText("105592");
    if (seconds >= 3600)
        return std::to_string(seconds / 3600) + localText("105591");
    return std::to_string(std::max(seconds / 60, 1LL)) + localText("105590");
}
} // namespace

CityDefenseView* CityDefenseView::create(int /*buildKey*/)
{
    return createWith<CityDefenseView>(&CityDefenseView::init);
}

bool CityDefenseView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {8});
    CCBLoadFile("CityDefenseView", this, this);
    fitWindow();
    setTitleName(localText("102206"));
    m_fuFeiBtnTxt->setString(localText("102340"));
    m_fuFeiValue->setString(CC_ITOA(extinguishPrice()));
    // Fills the view at once, so that the bare layout isn't seen until the first tick.
    updateInfo();
    tickOnStage(this, &CityDefenseView::onEnterFrame);
    return true;
}

// The background changes by the difference between the window's height and 1136, so it shrinks in
// a lower window; a height of 1280 adds 144. The two groups of nodes move apart by the extended
// height. Fractions are cut to keep to whole units.
void CityDefenseView::fitWindow()
{
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);
    m_renderBG->growBy(0, std::trunc(window.height - 1136));
    const float extra = std::trunc(getExtendHeight());
    m_mainNode->moveBy(0, extra);
    m_bNode->moveBy(0, -extra);
}

// Runs while init loads the layout. Until then the Bound members are empty, so init may not use
// them earlier.
bool CityDefenseView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_mainNode, m_bNode, m_renderBG, m_smokeNode, m_defbar, m_fullbar, m_defbarLabel,
                 m_defMsgLabel, m_fullTip, m_defBtn, m_fireLabel, m_defLabel, m_middleNode, m_statusTxt,
                 m_statusDesc, m_timeTxt, m_timeDesc, m_fufeiBtn, m_fuFeiBtnTxt, m_fuFeiValue);
}

ControlHandler CityDefenseView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickAddDefense", &CityDefenseView::onClickAddDefense)
        .does("onHelpClick", &CityDefenseView::onHelpClick)
        .does("onFuFeiClick", &CityDefenseView::onFuFeiClick);
}

// Also resets m_showsFlames, so that the first tick after a return to the stage lights the flames
// again.
void CityDefenseView::onExit()
{
    changeST(false);
    PopupBaseView::onExit();
}

// What it shows

void CityDefenseView::onEnterFrame(float /*seconds*/)
{
    // One reading of the clock serves the whole tick, so that defence, fire and waiting time
    // agree.
    const double now = worldNow();
    const int maximum = maximumDefence();
    m_currentValue = defenceAt(now);
    const bool isFull = m_currentValue >= maximum;
    // A full wall counts as not burning, even if the end of the fire still lies ahead.
    const bool isBurning = !isFull && GlobalData::shared()->cityFireEndTime > now;

    // Comes before the case of the full wall, which has to have the last word on the repair
    // button.
    showRepair(now);
    m_defBtn->setVisible(!isFull);
    m_fullbar->setVisible(isFull);
    m_fullTip->setString(isFull ? localText("102331") : "");
    m_middleNode->setVisible(!isFull);
    m_fufeiBtn->setEnabled(isBurning);
    changeST(isBurning);
    if (isFull)
    {
        enableRepair(false);
        m_defMsgLabel->setString("");
    }
    else
        showFire(isBurning, now);

    // Dividing by at least 1 avoids a division by zero when the maximum is 0. 750 of 1000 fills
    // three quarters, and a value above the maximum doesn't stretch the bar beyond its full
    // length.
    const auto share = static_cast<float>(static_cast<double>(m_currentValue) / std::max(maximum, 1));
    m_defbar->setScaleX(std::clamp(share, 0.f, 1.f));
    m_defbarLabel->setString(localText("102170", {CC_CMDITOA(m_currentValue), CC_CMDITOA(maximum)}));
}

void CityDefenseView::showRepair(double now)
{
    const GlobalData* global = GlobalData::shared();
    // The interval is in minutes. With an interval of 30 and a repair 10 minutes ago, 1,200,000
    // milliseconds are left, and the button counts down from 1,200 seconds. At exactly 0 the
    // player still waits for the next tick.
    const double wait = global->lastCityDefTime + global->cityDefInterval * 60000.0 - now;
    const bool isReady = wait < 0;
    enableRepair(isReady);
    CCCommonUtils::setButtonTitle(m_defBtn, isReady ? "" : CC_SECTOA(static_cast<int>(wait / 1000)));
    m_fireLabel->setString(isReady ? localText("102339") : "");
    m_defLabel->setString(isReady ? CC_ITOA(repairGain()) : "");
}

void CityDefenseView::enableRepair(bool enabled)
{
    m_defBtn->setEnabled(enabled);
    m_defBtn->setColor(enabled ? Color3B(255, 255, 255) : Color3B(166, 166, 166));
}

// Called only while the wall isn't full. Without a fire the time left is 0 or negative, so it is
// used only when one burns.
void CityDefenseView::showFire(bool isBurning, double now)
{
    const double left = GlobalData::shared()->cityFireEndTime - now;
    m_defMsgLabel->setString(localText(isBurning ? "102332" : "102341"));
    m_statusTxt->setString(localText(isBurning ? "102335" : "102342"));
    m_statusDesc->setString(isBurning ? lossRateText() : localText("102343"));
    m_timeTxt->setString(localText("102336"));
    m_timeDesc->setString(isBurning ? localText("102338", {roughDuration(left)}) : localText("102344"));
}

void CityDefenseView::changeST(bool burns)
{
    // The tick calls this each time. Without the return, an ongoing fire would add a new set of
    // particles on every tick.
    if (burns == m_showsFlames)
        return;
    m_showsFlames = burns;
    if (!burns)
        return m_flames.clear();
    // This case has five flames of its own. In the other, each of the four places gets the five
    // parts of one fire, so up to 20 particle systems are added.
    if (GlobalData::shared()->cityGridType == 0)
    {
        addFlame("BrokenCityUIFire_1", {-260, 0});
        addFlame("BrokenCityUIFire_1", {260, 0});
        for (const char* name : {"BrokenCityUIFire_2", "BrokenCityUIFire_3", "BrokenCityUIFire_4"})
            addFlame(name, {});
        return;
    }
    for (const Point& place : {Point(0, -10), Point(90, 100), Point(-150, 50), Point(-50, 160)})
        for (int part = 1; part <= 5; ++part)
            addFlame(CCCommonUtils::format("%s%d", "WarFire_", part), place);
}

void CityDefenseView::addFlame(const std::string& name, const Point& place)
{
    ParticleSystem* flame = ParticleController::createParticle(name);
    // A flame that can't be created is left out, and the others are still lit.
    if (!flame)
        return;
    flame->setPosition(place);
    m_flames.add(flame, m_smokeNode);
}

// What the player does. After a mishap the next tick frees the buttons.

void CityDefenseView::onClickAddDefense(RefObject* /*sender*/, unsigned /*event*/)
{
    // Holds only until the next tick, which sets the button anew from the waiting time.
    enableRepair(false);
    request(this, new AddDefenseCommand()).waitOnScreen().then(&CityDefenseView::onUpdateDefenseCallback);
}

void CityDefenseView::onUpdateDefenseCallback(ValueDict* params)
{
    GlobalData* global = GlobalData::shared();
    global->cityDefenceValue = params->getInt("cityDefValue");
    global->lastCityDefTime = params->getDouble("lastCityDefTime");
    // The new value is taken as of now. With the old base time, the loss up to this moment would
    // be subtracted from it again.
    global->cityFireBaseTime = worldNow();
}

void CityDefenseView::onFuFeiClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The fire may burn out while the dialog is open. The last function tells whether there is
    // still one to pay for.
    YesNoDialog::showButtonAndGold(localText("102334"),
                                   VoidCallback::create(this, &CityDefenseView::fuFeiHandle),
                                   localText("102340"), extinguishPrice(), "")
        ->about([] { return GlobalData::shared()->cityFireEndTime > worldNow(); });
}

void CityDefenseView::fuFeiHandle()
{
    if (!hasGold(extinguishPrice()))
        return;
    m_fufeiBtn->setEnabled(false);
    request(this, new BuyCityDefCommand()).waitOnScreen().then(&CityDefenseView::sendSuccess);
}

void CityDefenseView::sendSuccess(ValueDict* params)
{
    GlobalData* global = GlobalData::shared();
    // If the answer has no defence value, the shown one is kept, from which the loss so far has
    // been taken off.
    global->cityDefenceValue = params->getInt("cityDef", m_currentValue);
    params->read("lastCityDefTime", global->lastCityDefTime);
    // With both times equal, defenceAt returns the stored value unchanged, and the tick no longer
    // sees a fire. This has to be set before updateInfo, which draws from it.
    global->cityFireBaseTime = global->cityFireEndTime = worldNow();
    updateInfo();
    post("msg_show_city_fire");
}

void CityDefenseView::onHelpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText("102333"), static_cast<int>(HorizontalAlignment::left)));
}
