/*
 * Lists the buildings and the gold that one drill ground needs, and sends the request to unlock
 * it. updateInfo builds the whole list from the building data: once in init, on each later entry
 * into the scene, and whenever the queue controller reports a building upgrade. It also stores the
 * price in m_goldCost, which onUnlockClick checks before it closes the view and sends the command.
 */
#include "view/popup/buildings/DrillsUnlockView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/NumberLists.h"
#include "Net/command/GroundCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/RewardController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "view/popup/buildings/UpgradeCell.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

namespace
{
constexpr int arcType = 2;
constexpr int firstGround = 20;

/** What a needed building must have on that slot; 0 where the building table says it. */
int neededLevel(int slot)
{
    switch (slot)
    {
    case 21:
    case 22:
        return 1;
    case 23:
        return 10;
    case 24:
        return 15;
    case 25:
        return 20;
    default:
        return 0;
    }
}

// The first row for the slot counts. A slot without a row costs 0, and updateInfo then leaves the
// gold row out.
int priceOf(int slot)
{
    for (const ValueDict* ground : rowsOf("grounds_unlock"))
        if (ground->getInt("position") == slot)
            return ground->getInt("gold");
    return 0;
}
} // namespace

DrillsUnlockView* DrillsUnlockView::create(int buildKey, int pos)
{
    // init is overloaded, as the base class's versions are visible too, so the cast has to pick
    // the one with two numbers.
    return createWith<DrillsUnlockView>(
        static_cast<bool (DrillsUnlockView::*)(int, int)>(&DrillsUnlockView::init), buildKey, pos);
}

bool DrillsUnlockView::init(int buildKey, int pos)
{
    ArcPopupBaseView::init(arcType);
    setIsHDPanel(true);
    CCBLoadFile("ArmyUnlock", this, this);
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);
    m_mainNode->setPositionY((window.height - getTopBarHei()) / 2);
    m_buildKey = buildKey;
    m_pos = pos;
    m_scrollView = scrollIn(m_infoList);
    // The list must exist by now, since updateInfo clears and fills it. The argument is there for
    // the observer's signature and is not read.
    updateInfo(nullptr);
    observeOnStage(this, QueueController::refreshBuildUpgrade, &DrillsUnlockView::updateInfo);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool DrillsUnlockView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_unlockBtn, m_btnMsgLabel, m_nameLabel, m_noticeInfo, m_mainNode, m_topNode,
                 m_unLockNode);
}

ControlHandler DrillsUnlockView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onUnlockClick", &DrillsUnlockView::onUnlockClick);
}

Node* DrillsUnlockView::getGuideNode(const std::string& name)
{
    return name == "Unlock_Drills" ? m_unlockBtn.getObject() : nullptr;
}

void DrillsUnlockView::onEnter()
{
    ArcPopupBaseView::onEnter();
    UIComponent::getInstance()->showResourceBar(true);
    // init has already filled the list for the first entry, so only later ones refresh it.
    if (m_openCount > 0)
        updateInfo(nullptr);
    ++m_openCount;
}

void DrillsUnlockView::onEnterTransitionDidFinish()
{
    ArcPopupBaseView::onEnterTransitionDidFinish();
    // The target is 300 below the window's top, converted into the parent's space because
    // positions are relative to the parent.
    if (Node* parent = m_topNode->getParent())
        m_topNode->setPositionY(
            parent->convertToNodeSpace({0, Director::shared()->getWinSize().height - 300}).y);
}

void DrillsUnlockView::onExit()
{
    UIComponent::getInstance()->showResourceBar(false);
    ArcPopupBaseView::onExit();
}

void DrillsUnlockView::updateInfo(RefObject* /*unused*/)
{
    const FunBuildInfo& ground = FunBuildController::getInstance()->getFunbuildById(m_buildKey);
    m_nameLabel->setString(localText(ground.name));
    // updateInfo can run many times on one view, so the old rows go first.
    m_scrollView->removeAllChildren();
    float y = byScreen(225, 560);
    for (const auto& [type, level] : pairsOf(ground.building))
    {
        // The id of a needed building is its type plus a level. On slot 23 this adds 10 whatever
        // level the pair names; on slot 20 neededLevel gives 0 and the pair's own level is used.
        const int fixedLevel = neededLevel(ground.pos);
        addRow(UpgradeCell::building, type + (fixedLevel > 0 ? fixedLevel : level), 0, y);
    }
    m_goldCost = priceOf(ground.pos);
    if (m_goldCost > 0)
        addRow(UpgradeCell::gold, RewardController::gold, m_goldCost, y);
    m_noticeInfo->setString(localText(m_pos == firstGround ? "102320" : "6000001"));
    m_btnMsgLabel->setString(localText("102113"));
}

/** Downwards. */
void DrillsUnlockView::addRow(int kind, int id, int value, float& y)
{
    // y is shared with the caller: each row is set at y and then lowers it for the next, so the
    // order of calls is the order on screen.
    UpgradeCell* row = UpgradeCell::create(kind, id, value, false);
    row->setPosition(60, y);
    row->setTouchNode(m_infoList, m_buildKey, UpgradeCell::buildingOwner);
    m_scrollView->addChild(row);
    y -= byScreen(46, 87);
}

/** The server knows whether the needed buildings stand. */
void DrillsUnlockView::onUnlockClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Without enough gold the view stays open and nothing is sent.
    if (!hasGold(m_goldCost))
        return;
    // Read before closeSelf, because m_buildKey belongs to a view that may be gone afterwards.
    const std::string uuid = FunBuildController::getInstance()->getFunbuildById(m_buildKey).uuid;
    closeSelf();
    (new DrillsUnlockCommand(uuid))->sendAndRelease();
}
