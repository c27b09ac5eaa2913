/*
 * Shows what opening one city zone costs and sends the request to open it. updateInfo rebuilds the
 * list and works out the missing amounts and the gold that covers them; it runs in init, on queue
 * and resource notices and on later entries to the scene. A click on the button reads those stored
 * results: with nothing missing it opens the zone directly, otherwise a confirm dialog names the
 * shortfall first. Both ways end in onCreateOrUp, which sends the request and closes the popup.
 */
#include "view/popup/city/TileOpenView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QuestController.h"
#include "controller/QueueController.h"
#include "controller/RewardController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/particle/ParticleBatchNode.h"
#include "model/ResourceInfo.h"
#include "view/popup/buildings/UpgradeCell.h"
#include "view/popup/dialogs/ConfirmDialogView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

namespace
{
constexpr int arcType = 2;

using enum RewardController::RewardType;
} // namespace

TileOpenView* TileOpenView::create(int zone)
{
    return createWith<TileOpenView>(&TileOpenView::init, zone);
}

// The order matters: loadLayout binds the labels and nodes used below it, and the scroll view must
// exist before updateInfo fills it. The quarter-second delay ends in mainNodeMoveFinish, which
// isAniComplete waits for.
bool TileOpenView::init(int zone)
{
    ArcPopupBaseView::init(arcType);
    setIsHDPanel(true);
    m_zoneId = zone;
    loadLayout(this, "TileOpenView");
    m_upBtnMsgLabel->setString(localText("102113"));
    m_scrollView = scrollIn(m_infoList);
    updateInfo(nullptr);
    m_mainNode->runAction(Sequence::create(DelayTime::create(0.25f),
                                           VoidCallback::create(this, &TileOpenView::mainNodeMoveFinish)));
    addFunctionTips();
    for (const char* notice : {QueueController::refreshBuildUpgrade, ResourceInfo::resourcesUpdate})
        observeOnStage(this, notice, &TileOpenView::updateInfo);
    return true;
}

bool TileOpenView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_mainNode, m_upBtn, m_infoList, m_buildBG, m_nextMsgLabel, m_upBtnMsgLabel);
}

ControlHandler TileOpenView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCreateOrUpClick", &TileOpenView::onCreateOrUpClick);
}

void TileOpenView::onEnter()
{
    ArcPopupBaseView::onEnter();
    UIComponent::getInstance()->showResourceBar(true);
    // init has already filled the list before the first entry, so only later entries refresh it;
    // resources may have changed in between.
    if (m_openCount > 0)
        updateInfo(nullptr);
    ++m_openCount;
}

void TileOpenView::onExit()
{
    UIComponent::getInstance()->showResourceBar(false);
    ArcPopupBaseView::onExit();
}

// True only when both the delay started in init has run out and the base class has finished its
// own animation.
bool TileOpenView::isAniComplete()
{
    return m_moveDone && ArcPopupBaseView::isAniComplete();
}

Node* TileOpenView::getGuideNode(const std::string& /*name*/)
{
    return m_upBtn;
}

/** The quest of the moment may ask for more land. */
void TileOpenView::addFunctionTips()
{
    const QuestInfo* quest = QuestController::getInstance()->getRecommendQuestNew();
    // Without a quest, with a completed one or with one of another function type the button stays
    // plain. Otherwise a glow of the button's own size is laid on it, once, since only init calls
    // this.
    if (!quest || quest->state == QuestInfo::complete ||
        CCCommonUtils::getPropById(quest->id, "function_type") != "4")
        return;
    const Size& button = m_upBtn->getContentSize();
    if (Node* glow = CCCommonUtils::createGlowRect({0, 0, button.width, button.height}))
        m_upBtn->addChild(glow);
}

// What it costs

void TileOpenView::updateInfo(RefObject* /*unused*/)
{
    // The sums below only add up, so they start from zero on each refresh; otherwise a resource
    // that is no longer missing would still be charged.
    m_lackGold = 0;
    std::ranges::fill(m_lacks, 0);
    const BigTileInfo zone = FunBuildController::getInstance()->m_bigTiles[m_zoneId];
    m_nextMsgLabel->setString(localText("102112"));
    m_rowY = byScreen(25, 50);
    m_scrollView->removeAllChildren();
    const std::pair<int, int> costs[] = {
        {silver, zone.silver}, {stone, zone.stone}, {iron, zone.iron}, {food, zone.food}, {wood, zone.wood}};
    // Costs of zero get no row. With 500 wood asked and 380 owned, the row shows 500,
    // m_lacks[wood] becomes 120 and the gold price of 120 wood joins m_lackGold. The type is the
    // index into m_lacks, so these five types must stay within 0 to 4.
    for (const auto& [resource, amount] : costs)
    {
        if (amount <= 0)
            continue;
        addRow(UpgradeCell::resource, resource, amount);
        const int missing = amount - CCCommonUtils::getCurResourceByType(resource);
        if (missing <= 0)
            continue;
        m_lackGold += CCCommonUtils::getResGlodByType(resource, missing);
        m_lacks[resource] = missing;
    }
    m_zoneGold = zone.gold;
    // The zone's own gold price is kept apart from m_lackGold, as startOpenTile takes the two
    // separately.
    if (m_zoneGold > 0)
        addRow(UpgradeCell::gold, gold, m_zoneGold);
    // m_rowY has grown with each row and now gives the height of the content. With the first
    // values of each pair, two rows lead from 25 to 117, and the height is 94.
    showFromTop(m_scrollView, m_rowY - byScreen(23, 46));
    m_scrollView->setTouchEnabled(false);
}

// Places a row at m_rowY and moves m_rowY on, so the order of the calls is the order of the rows.
void TileOpenView::addRow(int kind, int resource, int amount)
{
    UpgradeCell* row = UpgradeCell::create(kind, resource, amount, false);
    row->setPosition(byScreen(30, 60), m_rowY);
    row->setTouchNode(m_infoList, m_zoneId, UpgradeCell::buildingOwner);
    m_scrollView->addChild(row);
    m_rowY += byScreen(46, 87);
}

// Opening

void TileOpenView::onCreateOrUpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_lackGold <= 0)
        return onCreateOrUp();
    // The dialog gets the price as a function, which reads m_lackGold when called and so follows a
    // later updateInfo. The second function goes through the click again, which decides anew
    // whether a confirmation is still needed.
    openPopup(ConfirmDialogView::create(m_lacks[food], m_lacks[wood], m_lacks[iron], m_lacks[stone], 0,
                                        m_lackGold, this, &TileOpenView::onCreateOrUp, localText("7100182"),
                                        localText("102113"))
                  ->costs([this] { return m_lackGold; }, [this] { onCreateOrUpClick(nullptr, 0); }));
}

void TileOpenView::onCreateOrUp()
{
    FunBuildController::getInstance()->startOpenTile(m_zoneId, m_lackGold, m_zoneGold);
    closeSelf();
    post(PopupViewController::allClosed);
}
