/*
 * Takes a tap on a building panel through to the request that begins the work. start() goes to
 * onOkUp() when a builder is free and to offerBuilder() otherwise, which offers a hire or leads to
 * the busy building. onOkUp() and startInstantly() ask about gold where needed, and both paths
 * meet in send(), which calls the virtual begin(). They share m_cost, so a dialog that has waited
 * for an answer works its price out again through costNow(). An accepted start closes the popups,
 * this panel among them, so code that runs on afterwards holds a KeepAlive.
 */
#include "view/popup/buildings/BuildStartView.h"

#include "Ext/CCDevice.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/DragonBuildingController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "engine/base/BoxedValue.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/dialogs/ConfirmDialogView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>

namespace
{
constexpr int secondBuildQueue = 1102;
constexpr int day = 86400;

// The pointer leads into the queue map itself, so the dialogs' conditions look the queue up by its
// id again instead of keeping it. An unknown id gives null.
const QueueInfo* findQueue(int qid)
{
    const auto& queues = GlobalData::shared()->queueMap;
    const auto found = queues.find(qid);
    return found == queues.end() ? nullptr : &found->second;
}

int worldDay()
{
    return worldTime() / day;
}
} // namespace

void BuildStartView::onEnter()
{
    ArcPopupBaseView::onEnter();
    UIComponent::getInstance()->showResourceBar(true);
}

void BuildStartView::onExit()
{
    UIComponent::getInstance()->showResourceBar(false);
    ArcPopupBaseView::onExit();
}

// Building keys are looked up in the controller of their own place; whatever is not in the city
// goes to the dragon valley's.
BuildingController* BuildStartView::controller() const
{
    if (place() == BuildCost::city)
        return FunBuildController::getInstance();
    return DragonBuildingController::getInstance();
}

FunBuildInfo BuildStartView::findBuilding() const
{
    if (isNew())
        return FunBuildInfo(rowOf(m_buildId));
    return controller()->getFunbuildById(m_buildId);
}

BuildCost BuildStartView::costNow() const
{
    return BuildCost(findBuilding(), place());
}

// A builder

/** One that is under work already: nothing can begin, nor is a builder needed. */
bool BuildStartView::isAtWork() const
{
    return !isNew() && findBuilding().state != FunBuildInfo::idle;
}

// The whole build time has to fit, so a builder whose hire ends too early counts as no builder and
// the panel goes on to offerBuilder().
void BuildStartView::start()
{
    if (isAtWork())
        return;
    if (QueueController::getInstance()->canMakeItemByType(QueueInfo::building, m_cost.m_upTime) !=
        QueueController::noQueue)
        onOkUp();
    else
        offerBuilder();
}

void BuildStartView::offerBuilder()
{
    const int now = worldTime();
    const QueueInfo* mine = findQueue(m_cost.m_qid);
    const QueueInfo* second = findQueue(secondBuildQueue);
    const bool isHired = mine && mine->endTime != 0;
    // The second queue is proposed only when the first has no end of hire, the main city is at
    // level 3 or higher, and the second was hired before but has run out. An endTime of 0 stands
    // apart from one in the past, so both are tested.
    m_rentSecondQueue = !isHired && FunBuildController::getInstance()->getMainCityLv() > 2 && second &&
                        second->endTime != 0 && second->endTime <= now;
    if (isHired && mine->updateTime < now)
        showRentQueueDialog(static_cast<int>(mine->endTime - now));
    else if (m_rentSecondQueue)
        showRentQueueDialog(0);
    else
        openGoToDialog();
}

// Nothing opens when the seconds left already cover the build time. The way to the busy building
// is the fallback for when no hire can be offered.
void BuildStartView::showRentQueueDialog(int secondsLeft)
{
    if (m_cost.m_upTime > std::max(secondsLeft, 0) && !offerRent(secondsLeft, "7100290"))
        openGoToDialog();
}

bool BuildStartView::offerRent(int secondsLeft, const char* question)
{
    const auto* city = FunBuildController::getInstance(); // a builder costs the same everywhere
    const int left = std::max(secondsLeft, 0);
    if (city->m_rentTime <= 0 || m_cost.m_upTime <= left)
        return false;
    // Builders are hired for whole units, and units count in whole days.
    const int unitDays = std::max(city->m_rentTime / day, 1);
    // Both divisions round up. With 200000 seconds of work, 20000 left and a unit of 172800
    // seconds, 180000 are missing, which makes 3 days; units of 2 days give 2 units, so the player
    // is asked about 4 days and pays twice the unit's gold.
    const int neededDays = (m_cost.m_upTime - left + day - 1) / day;
    const int units = (neededDays + unitDays - 1) / unitDays;
    m_rentTime = units * city->m_rentTime;
    m_rentGold = units * city->m_rentGold;

    // Called once when the dialog opens, to fix the end of the hire, and again at each check. The
    // question holds only while the two agree, and the queue is chosen afresh each time by
    // m_rentSecondQueue.
    const auto hiredUntil = [panel = CCSafeObject<BuildStartView>(this)]
    {
        const QueueInfo* builder =
            findQueue(panel->m_rentSecondQueue ? secondBuildQueue : panel->m_cost.m_qid);
        return builder ? builder->endTime : 0;
    };
    const FunBuildInfo building = findBuilding();
    YesNoDialog* dialog = YesNoDialog::showQueueConfirm(
        localText(question, {std::to_string(units * unitDays)}),
        VoidCallback::create(this, &BuildStartView::onYesRent), localText("102501"),
        localText(building.level < 1 ? "102503" : "102502", {localText(building.name)}), left,
        m_cost.m_upTime, localText("102174"), m_rentGold);
    if (dialog) // an earlier hire whose answer was lost may show only now
        dialog->about([hiredUntil, end = hiredUntil()] { return hiredUntil() == end; });
    return true;
}

// Relies on offerRent() having set m_rentTime for the queue that m_rentSecondQueue names. The flag
// is cleared only after the queue has been chosen by it.
void BuildStartView::onYesRent()
{
    QueueController::getInstance()->rentQueue(m_rentSecondQueue ? secondBuildQueue : m_cost.m_qid, m_rentTime,
                                              true);
    m_rentSecondQueue = false;
}

void BuildStartView::openGoToDialog()
{
    const QueueInfo* busy = findQueue(m_cost.m_qid);
    const int left = busy ? static_cast<int>(busy->endTime - worldTime()) : 0; // of his hire
    YesNoDialog* dialog = YesNoDialog::showQueueGoto(localText("7100191"),
                                                     VoidCallback::create(this, &BuildStartView::onYesGoto),
                                                     localText("103658"), left);
    // The key is copied, so the dialog holds only while this builder works on the same thing; a
    // finished job or another one ends it.
    if (dialog && busy) // help may end his work before its time
        dialog->about(
            [qid = m_cost.m_qid, key = busy->key]
            {
                const QueueInfo* builder = findQueue(qid);
                return builder && builder->key == key;
            });
}

void BuildStartView::onYesGoto()
{
    // The key is read before the popups are removed, because that may destroy this panel. Nothing
    // after the removal touches a member.
    const QueueInfo* busy = findQueue(m_cost.m_qid);
    const int buildKey = busy ? wholeOf(busy->key) : 0;
    PopupViewController::getInstance()->removeAllPopupView(); // a panel below would cover the way
    constexpr int belowTheMiddle = 4;
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    if (city && buildKey > 0)
        city->onMoveToBuildAndOpen(buildKey, belowTheMiddle, 0, true, true);
}

// The start

void BuildStartView::onOkUp()
{
    if (m_cost.m_lackGold <= 0)
        return onLastUp();
    auto* dialog = ConfirmDialogView::create(
        m_cost.m_lackFood, m_cost.m_lackWood, m_cost.m_lackIron, m_cost.m_lackStone, 0, m_cost.m_lackGold,
        this, &BuildStartView::onLastUp, localText(isNew() ? "102313" : "102312"),
        localText(isNew() ? "102126" : "102104"));
    // When the price has changed, the cost is taken anew and the question starts over. If nothing
    // is lacking by then, onOkUp() begins without a dialog.
    const auto askAgain = [this]
    {
        m_cost = costNow();
        onOkUp();
    };
    openPopup(dialog->costs([this] { return costNow().m_lackGold; }, askAgain));
}

void BuildStartView::onLastUp()
{
    // send() may remove the last reference to the panel, while selectBuilding() still needs
    // m_buildId. A new building is not selected, as its m_buildId is a type and no key.
    const KeepAlive self(this);
    if (!send(m_cost.m_lackGold, m_cost.m_lackGold > 0, passesRentOn()) || isNew())
        return;
    selectBuilding();
}

void BuildStartView::selectBuilding()
{
    constexpr int firstLevelWithButtons = 2;
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    if (city && findBuilding().level >= firstLevelWithButtons)
        city->showBuildBtns(m_buildId);
}

// The agreement is kept per device and holds until worldTime() passes the next multiple of 86400,
// not for 24 hours. A stored 0 means no agreement, and so does an empty key.
bool BuildStartView::hasAgreedToday() const
{
    const std::string key = instantStartKey();
    const int agreed = key.empty() ? 0 : UserDefaults::shared()->getInt(key + CCDevice::getDeviceUid());
    return agreed != 0 && agreed == worldDay();
}

void BuildStartView::startInstantly(const std::string& question, const std::string& buttonText)
{
    if (isAtWork())
        return;
    if (hasAgreedToday())
        return onOkInstantUp();
    const CCSafeObject<BuildStartView> panel = this;
    // The dialog hands over the gold that applies at the answer, and it must be in m_cost before
    // onOkInstantUp() sends it.
    const auto begin = [panel](int gold)
    {
        panel->m_cost.m_instantGold = gold;
        panel->onOkInstantUp();
    };
    // An earlier start whose answer was lost may show only now.
    YesNoDialog::showButtonAndGold(localText(question, {localText(findBuilding().name)}), nullptr, buttonText,
                                   m_cost.m_instantGold, "")
        ->about([panel, level = findBuilding().level]
                { return !panel->isAtWork() && panel->findBuilding().level == level; })
        ->costs([panel] { return panel->costNow().m_instantGold; }, begin);
}

void BuildStartView::onOkInstantUp()
{
    // Keeps the panel alive past send(), since instantStartKey() is a virtual call on it.
    const KeepAlive self(this);
    if (send(m_cost.m_instantGold, false, false))
        post(PopupViewController::allClosed);
    const std::string key = instantStartKey();
    if (key.empty())
        return;
    UserDefaults::shared()->setInt(key + CCDevice::getDeviceUid(), worldDay());
    UserDefaults::shared()->flush();
}

/** The controller tells the player why it refuses. */
bool BuildStartView::send(int gold, bool resourcesOnly, bool withRent)
{
    SoundController::sharedSound()->playEffects("city_build");
    markUnlocked();
    // The popups go only after the controller has accepted, so a refusal leaves the panel open for
    // another try.
    if (isAtWork() || !begin(gold, resourcesOnly, withRent))
        return false;
    PopupViewController::getInstance()->removeAllPopupView();
    return true;
}

bool BuildStartView::begin(int gold, bool resourcesOnly, bool withRent)
{
    auto* buildings = FunBuildController::getInstance();
    if (!isNew())
        return buildings->startUpFunBuild(m_buildId, gold, resourcesOnly, 0);
    // The preview on the slot is taken away only once the start is accepted. Rent goes along only
    // for a new building and when asked for; otherwise both figures are 0.
    if (!buildings->startOpenFunBuild(m_buildId, m_pos, gold, resourcesOnly, withRent ? m_rentTime : 0,
                                      withRent ? m_rentGold : 0))
        return false;
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->hideTmpBuild(m_pos);
    return true;
}

void BuildStartView::markUnlocked() const
{
    UserDefaults* saved = UserDefaults::shared();
    // Entry 0 is the level and no id, so marking begins at 1. An empty list marks nothing.
    for (size_t i = 1; i < m_unlockKeys.size(); ++i)
        saved->setText(m_unlockKeys[i], "1");
    saved->flush();
}
