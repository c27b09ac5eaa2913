/*
 * Lists the floors of alliance sciences as foldable rows, with the player's contribution above
 * them. The sum of science levels decides which floors are open, and one locked floor may follow
 * as a preview. Fold and lock states sit in two static lists with one entry per row, shared by the
 * view, which sizes rows from them, and by the floor cells, which change them. A tap on a floor's
 * header flips its entry and posts a notice, on which the view lays out the list again.
 */
#include "view/popup/alliance/AllianceScienceView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/LogInData.h"
#include "Net/command/ScienceCommands.h"
#include "controller/LocalController.h"
#include "controller/ScienceController.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/HitTest.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllScienceCell.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <cmath>

namespace
{
constexpr int lastFloor = 3;
constexpr float layoutHeight = 1136;

ScienceController* sciences()
{
    return ScienceController::getInstance();
}

float scienceHeight()
{
    return byScreen(175, 310);
}

// Yields an empty list for a floor without sciences, which thresholdOf and rowSize both accept.
const std::vector<int>& sciencesOf(int floor)
{
    return sciences()->m_floorSciences[floor];
}

/** The levels of all sciences together that open the floor. */
int thresholdOf(int floor)
{
    const std::vector<int>& ids = sciencesOf(floor);
    // The first science speaks for its whole floor; a floor without one counts as open from 0
    // points.
    const AllianceScienceInfo* first = ids.empty() ? nullptr : sciences()->findAllianceScience(ids.front());
    return first ? first->points : 0;
}
} // namespace

// By row: 1 for an unfolded floor, 0 for a folded one. It is static so that a cell can change it
// without knowing the view.
std::vector<int> AllianceScienceView::comOpenVec;
// By row, in step with comOpenVec: 1 for a locked floor, 0 for an open one.
std::vector<int> AllianceScienceView::isLockVec;

AllianceScienceView* AllianceScienceView::create()
{
    return createWith<AllianceScienceView>(&AllianceScienceView::init);
}

bool AllianceScienceView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {5, 6, 7});
    loadLayout(this, "AllianceScienceView");
    m_titleTxt->setString(localText("115159"));
    // The layout is drawn for a height of 1136, and the list takes up the difference: a window of
    // 1280 gives it 144 more.
    growDownward(m_listNode, std::trunc(Director::shared()->getWinSize().height) - layoutHeight);
    m_list = ListView::in(
        m_listNode, rowSize(-1), [this] { return m_floors.size(); },
        [this](int row)
        { return m_list->cell<AllScienceBigCell>(m_floors[row], comOpenVec.at(row), isLockVec.at(row)); });
    m_list->setCellSizes([this](int row) { return rowSize(row); });
    m_list->setTouchPriority(1);
    m_contrNameLabel->setString(localText("115800"));
    updatePoint(nullptr);
    // Before reloadData, whose callbacks read the floors and both state lists.
    listFloors();
    if (!GlobalData::shared()->scienceInfo.stateReceived)
        (new ScienceDataInitCommand)->sendAndRelease();
    m_list->reloadData();
    observeOnStage(this, ScienceController::allianceDataUpdate, &AllianceScienceView::updateInfo);
    for (const char* notice : {ScienceController::alliancePoint, LogInData::renewed})
        observeOnStage(this, notice, &AllianceScienceView::updatePoint);
    return true;
}

bool AllianceScienceView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleTxt, m_contrNameLabel, m_contrLabel, m_listNode);
}

ControlHandler AllianceScienceView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onOkBtnClick", &AllianceScienceView::onOkBtnClick)
        .does("onTipBtnClick", &AllianceScienceView::onTipBtnClick);
}

void AllianceScienceView::onEnter()
{
    PopupBaseView::onEnter();
    UIComponent::getInstance()->showPopupView(HudModes::ownTitle, true);
}

// Appends to m_floors without clearing it, so it is meant to run once per view. The static lists
// outlive a view and are cleared. With thresholds of 0, 10 and 30 and 12 points, floors 1 and 2
// are listed unfolded and floor 3 follows locked and folded.
void AllianceScienceView::listFloors()
{
    comOpenVec.clear();
    isLockVec.clear();
    const auto add = [this](int floor, bool isLocked)
    {
        m_floors.push_back(floor);
        comOpenVec.push_back(isLocked ? 0 : 1);
        isLockVec.push_back(isLocked ? 1 : 0);
    };
    const int points = sciences()->getTotalAllScPoints();
    int lastOpen = 0;
    for (const auto& [floor, ids] : sciences()->m_floorSciences)
    {
        if (floor > lastFloor || thresholdOf(floor) > points)
            continue;
        add(floor, false);
        // Relies on the floors coming in ascending order, so that the last one taken is the
        // highest.
        lastOpen = floor;
    }
    // Just the next floor is previewed, and none once the last floor is open.
    if (lastOpen < lastFloor && sciences()->m_floorSciences.contains(lastOpen + 1))
        add(lastOpen + 1, true);
}

// The height has to match what setData stacks up: four sciences on an unfolded floor give 4 * 175
// + 110 = 810, or 4 * 310 + 160 = 1400 on the other screen size.
Size AllianceScienceView::rowSize(int row) const
{
    const float width = byScreen(600, 1536);
    const float header = byScreen(110, 160);
    const bool isOpen = row >= 0 && comOpenVec.at(row) != 0;
    const auto count = isOpen ? static_cast<float>(sciencesOf(m_floors[row]).size()) : 0;
    return {width, count * scienceHeight() + header};
}

void AllianceScienceView::updateInfo(RefObject* /*object*/)
{
    // Keeps the list of floors and just lays its rows out again, which picks up changed fold
    // states.
    m_list->reloadInPlace();
}

void AllianceScienceView::updatePoint(RefObject* /*object*/)
{
    m_contrLabel->setString(CC_CMDITOA(AllianceInfo::own().accPoint));
}

void AllianceScienceView::onTipBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftSingleFAQ("45205");
}

// A floor

AllScienceBigCell* AllScienceBigCell::create(int floor, int open, int locked)
{
    return createWith<AllScienceBigCell>(&AllScienceBigCell::init, floor, open, locked);
}

bool AllScienceBigCell::init(int floor, int open, int locked)
{
    CCBLoadFile("AllScienceTCell", this, this);
    setData(floor, open, locked);
    // Touches are not swallowed, so the list below can still scroll when a drag starts on a
    // header.
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool AllScienceBigCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_myTouchNode, m_titleLabel, m_floorLabel, m_jiantouSpr, m_listNode, m_mainNode);
}

void AllScienceBigCell::setData(int floor, int open, int locked)
{
    m_floor = floor;
    m_open = open;
    // A locked floor tells how many points there are and how many it needs.
    m_titleLabel->setString(locked == 1
                                ? localText("115162", {std::to_string(sciences()->getTotalAllScPoints()),
                                                       std::to_string(thresholdOf(floor))})
                                : "");
    m_floorLabel->setFntFile("Arial_Bold_Border.fnt");
    m_floorLabel->setString(std::to_string(floor));
    // Clears the old cells, so that setting the data again does not stack new ones on top.
    m_listNode->removeAllChildren();
    m_jiantouSpr->setRotation(open ? 90 : 0);
    float height = 0;
    if (open)
    {
        for (const int id : sciencesOf(floor))
        {
            AllScienceCell* cell = AllScienceCell::create(floor, id, locked == 1);
            // A science without a cell leaves no gap, as the height grows only for cells that were
            // added.
            if (!cell)
                continue;
            cell->setPosition(0, -height);
            m_listNode->addChild(cell);
            height += scienceHeight();
        }
    }
    // The header sits above the sciences, whose cells go down from 0: three of them lift it to 3 *
    // 175 + 90 = 615.
    m_mainNode->setPositionY(height + byScreen(90, 160));
}

bool AllScienceBigCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A header that is scrolled out of the list's visible part must not react.
    return isTouchInside(m_myTouchNode, touch) && isTouchUnclipped(this, touch);
}

void AllScienceBigCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that moved 21 or more was scrolling, not tapping.
    if (movedY(touch) >= 21)
        return;
    m_open = m_open ? 0 : 1;
    onClickOpen(m_open ? 90 : 0);
    // The floors count from 1 without a gap.
    if (const auto row = static_cast<size_t>(m_floor - 1); row < AllianceScienceView::comOpenVec.size())
        AllianceScienceView::comOpenVec[row] = m_open;
    // Posted after the entry has changed, because the view reads it for the new row heights.
    post(ScienceController::allianceDataUpdate);
}

void AllScienceBigCell::onClickOpen(float angle)
{
    m_jiantouSpr->runAction(RotateTo::create(0.2f, angle));
}
