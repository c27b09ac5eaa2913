/*
 * Runs the panel that starts a new building in the valley or raises an existing one. isNew() parts
 * the two cases: for a new one m_buildId is the type to build and m_pos its plot, otherwise
 * m_buildId names the building itself. A click passes the check for a free builder, unless it is
 * the instant one, then the question about the beginner's shield, and goes on to the base's start.
 * begin() hands the order to the valley's controller.
 */
#include "view/dragonView/DragonBuildUpgradeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/DragonBuildingController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/dragon/DragonScene.h"
#include "view/popup/dialogs/YesNoDialog.h"

DragonBuildUpgradeView* DragonBuildUpgradeView::create(int buildKey, int slot)
{
    return createWith<DragonBuildUpgradeView>(
        static_cast<bool (DragonBuildUpgradeView::*)(int, int)>(&DragonBuildUpgradeView::init), buildKey,
        slot);
}

bool DragonBuildUpgradeView::init(int buildId, int pos)
{
    constexpr int arcType = 3;
    ArcPopupBaseView::init(arcType);
    m_buildId = buildId;
    m_pos = pos;
    loadLayout(this, "Upgrade");
    // Both ids are stored and the layout is loaded before the panel is set up, as loading binds
    // the nodes that are used from here on.
    initPanel(10);
    adjustPadScreen();
    if (!isNew())
        for (const Bound<Node>& parameter : m_paraNodes)
            parameter->setVisible(false);
    return true;
}

bool DragonBuildUpgradeView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindPanel(target, name, node).asFamily("m_para1Node", m_paraNodes);
}

// A type still to be built has no present level, so all three labels are emptied for it.
void DragonBuildUpgradeView::showLevels(const std::string& level, int next)
{
    m_lvLabel->setString(isNew() ? "" : level);
    m_nextLabel->setString(isNew() ? "" : localText("102176"));
    m_nextLvLabel->setString(isNew() ? "" : std::to_string(next));
}

// The start

void DragonBuildUpgradeView::onCreateOrUpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // With no queue free the player is offered a builder and the upgrade isn't started; the shield
    // question comes up only after this check.
    if (QueueController::getInstance()->canMakeItemByType(QueueInfo::valleyBuilding, m_cost.m_upTime) ==
        QueueController::noQueue)
        offerBuilder();
    else
        askShield(&DragonBuildUpgradeView::onOkUp);
}

void DragonBuildUpgradeView::onInstantClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // This way doesn't ask for a free queue.
    askShield(&DragonBuildUpgradeView::showWarningInstantUp);
}

void DragonBuildUpgradeView::askShield(Handler<> goOn)
{
    const FunBuildInfo building = findBuilding();
    const int next = building.level + 1;
    VoidCallback* callback = VoidCallback::create(this, goOn);
    // Only the hatchery's step to exactly the shield's level asks. If that level is 6, going from
    // 5 to 6 shows the dialog, while 4 to 5 and 6 to 7 go on at once through the same callback.
    if (!isNew() && building.type == DragonBuildingController::hatchery &&
        next == GlobalData::shared()->beginnerShieldLevel)
        YesNoDialog::show(localText("108588", {std::to_string(next)}), callback);
    else
        callback->execute();
}

/** A hired one can be kept for longer. */
void DragonBuildUpgradeView::offerBuilder()
{
    // The rent is offered for a queue with an end time, and the time left on it is passed along.
    // If there is no such queue or offerRent declines, the player gets a hint and the rows are
    // told to refresh.
    const QueueInfo* builder = QueueController::getQueue(m_cost.m_qid);
    if (builder && builder->endTime != 0 &&
        offerRent(static_cast<int>(builder->endTime - worldTime()), "102297"))
        return;
    CCCommonUtils::flyHint("icon_time.png", "", localText("102120"));
    post(UpgradeCell::rowsChanged);
}

bool DragonBuildUpgradeView::begin(int gold, bool resourcesOnly, bool /*withRent*/)
{
    auto* valley = DragonBuildingController::getInstance();
    if (!isNew())
        return valley->startUpFunBuild(m_buildId, gold, resourcesOnly);
    // The preview on the plot is removed only after the start has succeeded; on failure it stays
    // and the caller gets false.
    if (!valley->startOpenFunBuild(m_buildId, m_pos, gold, resourcesOnly))
        return false;
    if (DragonScene* scene = DragonScene::instance())
        scene->hideTmpBuild(m_pos);
    return true;
}

void DragonBuildUpgradeView::selectBuilding()
{
    if (DragonScene* scene = DragonScene::instance())
        scene->showBuildBtns(m_buildId);
}
