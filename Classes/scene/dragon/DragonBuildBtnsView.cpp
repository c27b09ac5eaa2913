/*
 * Fills and drives the ring of buttons around a tapped building. onShow() drops what the last
 * building left behind, picks the buttons by building type and hands over to onShowInfo(), which
 * looks for a running job and switches between the idle and the busy look. While the ring is
 * visible, onEnterFrame() refreshes job and item, and closes the ring once the building's record
 * is gone. The click handlers rely on m_buildKey and m_qid, so onShow() has to run before a press
 * makes sense.
 */
#include "scene/dragon/DragonBuildBtnsView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/DragonBuildingController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ToolInfo.h"
#include "scene/dragon/DragonScene.h"
#include "view/dragonView/DragonBornView.h"
#include "view/dragonView/DragonBuildUpgradeView.h"
#include "view/dragonView/DragonBuildView.h"
#include "view/dragonView/DragonFoodMakeView.h"
#include "view/dragonView/DragonMakeEggView.h"
#include "view/popup/queues/PropSpeedupView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <iterator>

namespace
{
using Valley = DragonBuildingController;

constexpr int noQueue = QueueController::noQueue;

/** What a type offers besides its details and its upgrade. */
struct Entry
{
    // Both ends belong to the range, so an entry for a single type names it twice.
    int firstType, lastType;
    const char* icon;
    const char* title;
};
// One row for button 3 of each type or range of types. A type outside these ranges gets no button
// 3 and the shorter bow.
constexpr Entry entries[] = {{Valley::hatchery, Valley::hatchery, "affairs_icon.png", "102281"},
                             {Valley::eggWorkshop, Valley::eggWorkshop, "icon_forging01.png", "102349"},
                             {Valley::foodField, Valley::foodField, "alliances_trade.png", "102280"},
                             {Valley::firstLair, Valley::lastLair, "science_icon.png", "102275"}};

const Entry* entryOf(int type)
{
    const auto* found = std::ranges::find_if(entries, [type](const Entry& entry)
                                             { return type >= entry.firstType && type <= entry.lastType; });
    // find_if() answers a miss with the end of the table; null lets callers use the result as a
    // condition.
    return found == std::end(entries) ? nullptr : found;
}
} // namespace

DragonBuildBtnsView* DragonBuildBtnsView::create()
{
    return createWith<DragonBuildBtnsView>(&DragonBuildBtnsView::init);
}

bool DragonBuildBtnsView::init()
{
    load("BuildBtnView", 5, 4);
    tickOnStage(this, &DragonBuildBtnsView::onEnterFrame);
    return true;
}

FunBuildInfo* DragonBuildBtnsView::record() const
{
    // Looks the key up on each call, so a building that has gone meanwhile shows as null instead
    // of leaving a stale pointer.
    return Valley::findBuilding(m_buildKey);
}

// Showing

/** The buttons in a bow, from the left. */
void DragonBuildBtnsView::place(std::initializer_list<int> numbers)
{
    // The row is the count of buttons less two. place({2, 1, 5, 3}) has four, so it takes the last
    // row: button 2 goes to (-156, 30), 1 to (-52, -10), 5 to (52, -10) and 3 to (156, 30).
    static const std::vector<Point> bows[] = {{{-52, -10}, {52, -10}},
                                              {{-107, 6}, {0, -16}, {107, 6}},
                                              {{-156, 30}, {-52, -10}, {52, -10}, {156, 30}}};
    size_t place = 0;
    // Button numbers count from 1, m_slots from 0.
    for (const int number : numbers)
        m_slots[number - 1].container->setPosition(bows[numbers.size() - 2][place++]);
}

void DragonBuildBtnsView::onShow(int buildKey)
{
    // An unknown key leaves the ring exactly as it was, since nothing has been touched yet.
    const FunBuildInfo* building = Valley::findBuilding(buildKey);
    if (!building)
        return;
    m_guideBtnName.clear();
    m_toolItemId = 0;
    m_buildKey = buildKey;
    // The thousands of a key are the type: key 7002 belongs to type 7.
    m_buildType = buildKey / 1000;
    // onShowInfo() looks for a job only if the building is busy or its type has a queue. Without
    // this reset, other buildings would inherit the job of the last one, and button 1 would act on
    // it.
    m_qid = noQueue;
    m_speedGold = 0;
    m_nameLabel->setString(localText(building->name));
    // These buttons depend on the building and are hidden first; 1 and 2 belong to each bow and
    // stay.
    for (const int number : {3, 4, 5})
        showButton(number, false);
    m_IncreasedNode->setVisible(false);
    const Entry* entry = entryOf(m_buildType);
    if (entry)
    {
        setTitle(3, localText(entry->title));
        setIcon(3, entry->icon);
        showButton(3, true);
        place({2, 1, 3});
    }
    else
        place({2, 1});
    // Has to come before onShowInfo(), whose closing onEnterFrame(0) returns at once on a hidden
    // ring.
    setVisible(true);
    onShowInfo();
    playTimeline("FadeIn");
}

void DragonBuildBtnsView::onShowInfo()
{
    m_toolNode->setVisible(true);
    QueueController* queues = QueueController::getInstance();
    const int function = CCCommonUtils::getQueueTypeByBuildType(m_buildType);
    // Work on the building itself goes first and is looked up by its key. Otherwise the queue of
    // the type counts, which is asked for without a key.
    if (isBusy())
        m_qid = queues->getMinTimeQidByType(QueueInfo::valleyBuilding, std::to_string(m_buildKey));
    else if (function > 0)
        m_qid = queues->getMinTimeQidByType(function);
    // A busy building counts as working even if no queue was found for it.
    const bool works = isBusy() || m_qid != noQueue;
    showBusy(works);
    // onUpdateToolBtn() also sets up the item's button, so it must run only when there is work to
    // shorten. Button 5 gets its place in the bow only if an item was really offered.
    if (works && onUpdateToolBtn(0))
    {
        if (entryOf(m_buildType))
            place({2, 1, 5, 3});
        else
            place({2, 1, 5});
    }
    // Fills in the first values at once, without waiting for the next tick.
    onEnterFrame(0);
}

/** With a price to pay, the ring needs more height. */
void DragonBuildBtnsView::showBusy(bool busy)
{
    // Both ends move outwards by 60: the tools from -33.6 to -93.6, the name from 250 to 310.
    m_toolNode->setPositionY(busy ? -93.6f : -33.6f);
    m_nameNode->setPositionY(busy ? 310 : 250);
    m_spdNode->setVisible(busy);
    setIcon(1, busy ? "" : "build_up_icon.png");
    setTitle(2, localText("102271"));
    setTitle(1, localText(busy ? "104903" : "102270"));
}

bool DragonBuildBtnsView::onUpdateToolBtn(int /*type*/)
{
    // The state of the building decides which item fits, not the argument. An id of 0 or less
    // means there is none to offer, and the result is then false.
    const int item = ToolController::getInstance()->getSPDItem(getSPDTypeByBuildingState());
    return item > 0 && offerItem(item, CCCommonUtils::getIcon(std::to_string(item)));
}

// Refresh

void DragonBuildBtnsView::onEnterFrame(float /*seconds*/)
{
    if (!isVisible())
        return;
    // The building can vanish while its ring is open. The refresh below must not run without a
    // record.
    if (!record())
        return onHideShadow(true);
    refreshJob();
    refreshItem();
}

void DragonBuildBtnsView::placeWithoutItem(bool /*wasSpeedUp*/)
{
    // The same bows as in onShow(), which closes the gap left by button 5: four buttons become
    // three, or three become two.
    if (entryOf(m_buildType))
        place({2, 1, 3});
    else
        place({2, 1});
}

// Hiding

void DragonBuildBtnsView::onHide()
{
    // Cleared before the test, so it holds for a hidden ring too; the fade-out needs a ring that
    // can be seen.
    m_canClick = false;
    if (isVisible())
        playTimeline("FadeOut");
}

// Buttons

/** Upgrade, or the end of the running job for gold. */
void DragonBuildBtnsView::onBtn1Click(RefObject* /*sender*/, unsigned /*event*/)
{
    if (isPressRedirected())
        return;
    closeForPress();
    if (!record())
        return;
    // Neither work on the building nor a job in the queue of its type: the press asks for an
    // upgrade.
    if (!isBusy() && m_qid == noQueue)
    {
        // Posted before the camera moves. DragonScene answers with onSaveCurPos(), which would
        // otherwise note the place moved to.
        post(DragonScene::savePosition);
        if (DragonScene* valley = DragonScene::current())
        {
            valley->setUnMoveScence(false);
            valley->onMoveToBuildAndOpen(m_buildKey, 1, 0.25f, false);
        }
        openDetails(DragonBuildUpgradeView::create(m_buildKey, 0), "BU_%d_up");
    }
    else if (const QueueInfo* job = QueueController::getQueue(m_qid))
    {
        // A busy building with a price of 0 ends its work without a question, while a job in the
        // type's queue is asked about even at 0. Where popups are not allowed, the job is ended
        // without asking in both cases.
        if (PopupViewController::getInstance()->m_canShowPushPop && (!isBusy() || m_speedGold > 0))
            askToFinish();
        else
            endForGold(*job, m_speedGold);
    }
}

void DragonBuildBtnsView::onBtn2Click(RefObject* /*sender*/, unsigned /*event*/)
{
    if (isPressRedirected())
        return;
    closeForPress();
    // The same order as for an upgrade: note the position, move the camera, open the view.
    post(DragonScene::savePosition);
    if (DragonScene* valley = DragonScene::current())
        valley->onMoveToBuildAndOpen(m_buildKey, 1, 0.25f, false);
    openDetails(DragonBuildView::create(m_buildKey), "BU_%d_detail");
}

void DragonBuildBtnsView::onBtn3Click(RefObject* /*sender*/, unsigned /*event*/)
{
    if (isPressRedirected())
        return;
    closeForPress();
    // A new panel needs two things: a row in the table of entries, so that button 3 shows up, and
    // a branch here.
    if (m_buildType == Valley::hatchery)
        openPanel(DragonBornView::create());
    else if (m_buildType == Valley::eggWorkshop)
        openPanel(DragonMakeEggView::create());
    else if (m_buildType == Valley::foodField)
        openPanel(DragonFoodMakeView::create());
}

void DragonBuildBtnsView::onBtn4Click(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!isPressRedirected())
        closeForPress();
}

void DragonBuildBtnsView::onBtn5Click(RefObject* /*sender*/, unsigned /*event*/)
{
    // Without an offered item the press is ignored and the ring stays open.
    if (isPressRedirected() || m_toolItemId < 1)
        return;
    // The view is handed the id of the job to shorten, so an item alone is not enough.
    if (toolOf(m_toolItemId).type == 2 && m_qid != noQueue)
        PropSpeedupView::show(getSPDTypeByBuildingState(), m_buildKey, m_qid);
    closeForPress();
}
