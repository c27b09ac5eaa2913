/*
 * Runs the alliance finder: it lists alliances page by page, searches them by text, and offers
 * founding and quick joining. Answers for a first page or a search replace m_alliances through
 * updateAlliances, while pulling the list past its end leads through ccTouchEnded and callMore to
 * getMoreInfo, which appends. m_total, m_hasMore and m_isAsking decide whether another page may be
 * asked for. Shaking the device works apart from the list, with proposals kept in ShakeController.
 * Coming back on stage reloads the list only if joinListDirty was set meanwhile.
 */
#include "view/popup/alliance/JoinAllianceView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/AllianceListCommands.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ShakeController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/guiExt/FlySystemUpdateHint.h"
#include "view/popup/alliance/AlertAddAllianceView.h"
#include "view/popup/alliance/CreateAllianceView.h"
#include "view/popup/alliance/JoinAlliaceCell.h"
#include "view/popup/alliance/QJAllianceShakeLayer.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
// callMore works out the next page from this, so it must match the number of entries in a full
// page of the answer, or entries would be skipped or repeated.
constexpr int pageSize = 10;
constexpr int emptinessTag = 404;
constexpr float pullDistance = 30; // beyond the last row, for the next page
} // namespace

JoinAllianceView* JoinAllianceView::create(int /*unused*/)
{
    return createWith<JoinAllianceView>(&JoinAllianceView::init);
}

bool JoinAllianceView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {7, 205, 307});
    CCBLoadFile("JoinAllianceCCB", this, this);
    // The order matters: arrange needs the nodes that the layout binds, and addTable takes the
    // list size that arrange sets.
    arrange();
    addTable();
    addSearchField();
    showFounding();
    // Also clears joinListDirty, so that onEnter doesn't send the same request again right away.
    askFirstPage();

    touchesOnStage(this, 0, Swallow::no);
    observeOnStage(this, AllianceManager::viewClosed, &JoinAllianceView::showAlliance);
    observeOnStage(this, ShakeController::userShake, &JoinAllianceView::onAllianceShake, Missed::forget);
    return true;
}

bool JoinAllianceView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_searchBackNode, m_btnAlliance, m_allianceBtnTitle, m_createBtnCost, m_allianceList,
                 m_viewBg, m_searchNode, m_buttonNode, m_bottomNode, m_iconGold, m_middleNode,
                 m_btnAlliance_Qjoin);
}

ControlHandler JoinAllianceView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onSearchClick", &JoinAllianceView::onSearchClick)
        .does("createAlliacne", &JoinAllianceView::createAlliacne)
        .does("onClickQuickJoinBtn", &JoinAllianceView::onClickQuickJoinBtn);
}

void JoinAllianceView::onEnter()
{
    PopupBaseView::onEnter();
    ShakeController::getInstance()->addAccelerometer();
    loadSheets({205});
    setTitleName(localText(player().isInAlliance() ? "138062" : "115008"));
    // The invitation to join is for a player whose flag is 1, who has no alliance and for whom
    // joinAllianceRequested is not set. onExit resets that last one, so it holds for a single
    // visit.
    if (player().isFirstJoinAlliance == 1 && !player().joinAllianceRequested && !player().isInAlliance())
        openPopup(AlertAddAllianceView::create());
    if (AllianceManager::getInstance()->joinListDirty)
        askFirstPage();
}

void JoinAllianceView::onExit()
{
    AllianceManager::getInstance()->setisOpenInMainUI(false);
    post(FlySystemUpdateHint::removeHint);
    // In the world scene the accelerometer is left on; elsewhere it goes with this page.
    if (!WorldController::getInstance()->isInWorld)
        ShakeController::getInstance()->removeAccelerometer();
    PopupBaseView::onExit();
    player().joinAllianceRequested = false;
}

// What it is made of

void JoinAllianceView::arrange()
{
    const Size window = Director::shared()->getWinSize();
    m_viewBg->setContentSize(window);
    setContentSize(window);
    m_bottomNode->setPositionY(0);
    m_buttonNode->setPositionY(0);
    m_middleNode->setPositionY(window.height - getTopBarHei());
    const bool isMember = player().isInAlliance(); // he only looks at the others
    m_bottomNode->setVisible(!isMember);
    m_btnAlliance->setVisible(!isMember);
    // Members don't see the bottom bar, and the list takes its room. With a window of 1136, a top
    // bar of 90, a search bar of 80 and a bottom bar of 120, the list is 846 high, or 966 for a
    // member.
    const float bottom = isMember ? 0 : m_bottomNode->getContentSize().height;
    m_allianceList->setContentSize(
        {m_allianceList->getContentSize().width,
         window.height - getTopBarHei() - m_searchBackNode->getContentSize().height - bottom});
}

void JoinAllianceView::addTable()
{
    m_table = TableView::create(this, m_allianceList->getContentSize());
    m_table->setDirection(ScrollDirection::vertical);
    m_table->setVerticalFillOrder(TableFillOrder::topDown);
    m_table->setDelegate(this);
    m_table->setTouchPriority(-1);
    m_allianceList->addChild(m_table);
}

void JoinAllianceView::addSearchField()
{
    m_searchField = EditBox::create(isHD() ? m_searchNode->getContentSize() : Size(450, 50),
                                    CCLoadSprite::createScale9Sprite("world_title_3.png"));
    m_searchField->setAnchorPoint({0, 0});
    m_searchField->setFontSize(byScreen(20, 40));
    m_searchField->setFontColor({255, 255, 255});
    m_searchField->setMaxLength(byScreen(512, 1024));
    m_searchField->setInputFlag(EditBox::flagSentenceCapitals);
    m_searchField->setReturnType(EditBox::returnDone);
    m_searchNode->addChild(m_searchField);
}

void JoinAllianceView::showFounding()
{
    const int price = GlobalData::shared()->allianceCosts[3];
    const int freeLevel = GlobalData::shared()->allianceCosts[4];
    const int lowestLevel = GlobalData::shared()->allianceCosts[6];
    const int level = FunBuildController::getInstance()->getMainCityLv();
    // With a lowest level of 3 and a free level of 6, level 2 has the button disabled and sees the
    // price with the demand, levels 3 to 5 see the price with the free level, and level 6 sees
    // neither price nor gold icon.
    m_btnAlliance->setEnabled(level >= lowestLevel);
    m_iconGold->setVisible(level < freeLevel);
    m_allianceBtnTitle->setString(localText("115007"));
    if (level < lowestLevel)
        m_createBtnCost->setString(std::to_string(price) + "&" +
                                   localText("115515", {std::to_string(lowestLevel)}));
    else if (level < freeLevel)
        m_createBtnCost->setString(std::to_string(price) + "/" +
                                   localText("115241", {std::to_string(freeLevel)}));
    else
    {
        m_createBtnCost->setString(localText("115062"));
        m_createBtnCost->setAnchorPoint({0.5f, 0.5f});
        m_createBtnCost->setPositionX(m_allianceBtnTitle->getPositionX());
    }
    CCCommonUtils::setButtonTitle(m_btnAlliance_Qjoin, localText("7100306"));
}

// The list

void JoinAllianceView::askFirstPage()
{
    // Cleared before the request goes out, so a change that sets it while the answer is under way
    // still causes a reload on the next onEnter.
    AllianceManager::getInstance()->joinListDirty = false;
    request(this, new GetAllianceListCommand("", 1, GetAllianceListCommand::browsing))
        .spinIn(m_allianceList)
        .then(&JoinAllianceView::updateAlliances);
}

void JoinAllianceView::takePage(const ValueDict* params)
{
    // Appends to what is there and doesn't look for duplicates; a caller that wants a fresh list
    // has to clear m_alliances first.
    m_total = params->getInt("total");
    for (ValueDict* entry : params->records("list"))
    {
        m_alliances.emplace_back(new AllianceInfo);
        // The list's entry holds its own reference, so the one from new is given up here and the
        // object lives as long as the list or a row holds it. Releasing before the entry exists
        // would destroy it.
        m_alliances.back()->release();
        m_alliances.back()->updateAllianceInfo(entry);
    }
}

void JoinAllianceView::updateAlliances(ValueDict* params)
{
    // Rows on screen keep their own references to the old alliances until reloadData refills them.
    m_alliances.clear();
    takePage(params);
    // Removed on every answer, so that the notice neither outlives an empty result nor appears
    // twice.
    m_allianceList->removeChildByTag(emptinessTag);
    if (m_total == 0)
        showEmptiness();
    m_table->reloadData();
}

void JoinAllianceView::showEmptiness()
{
    const Size size = m_allianceList->getContentSize();
    auto* label = CCLabelQJTTF::create(localText("115204"), "", 30, {400, 0}, HorizontalAlignment::center,
                                       VerticalAlignment::center);
    label->setPosition(size.width / 2, size.height / 2);
    m_allianceList->addChild(label, 10, emptinessTag);
}

int JoinAllianceView::numberOfCellsInTableView(TableView* /*table*/)
{
    const auto count = static_cast<int>(m_alliances.size());
    // The extra row is the one that tells how to get more: 10 alliances give 11 rows, or 10 when
    // there is no more to get, and an empty list gives none.
    return count > 0 && m_hasMore ? count + 1 : count;
}

Size JoinAllianceView::tableCellSizeForIndex(TableView* /*table*/, int index)
{
    // The index just past the last alliance is the extra row, which is much lower than the others.
    if (index == static_cast<int>(m_alliances.size()))
        return byScreen(Size(610, 30), Size(1500, 60));
    return byScreen(Size(610, 220), Size(1500, 450));
}

TableViewCell* JoinAllianceView::tableCellAtIndex(TableView* table, int index)
{
    const bool isAlliance = index < static_cast<int>(m_alliances.size());
    AllianceInfo* alliance = isAlliance ? m_alliances[index].getObject() : nullptr;
    auto* row = static_cast<JoinAlliaceCell*>(table->dequeueCell());
    if (row)
        row->updateAllianceInfo(alliance);
    else
        row = JoinAlliaceCell::create(alliance, m_allianceList);
    // Set for new and reused rows alike, since a reused one may have served the other purpose. A
    // total of 0 blanks the extra row too, which getMoreInfo uses at the end of the list.
    row->getChildByTag(JoinAlliaceCell::layoutTag)->setVisible(isAlliance);
    row->getChildByTag(JoinAlliaceCell::moreTag)->setVisible(!isAlliance && m_total != 0);
    return row;
}

void JoinAllianceView::tableCellHighlight(TableView* /*table*/, TableViewCell* cell)
{
    static_cast<JoinAlliaceCell*>(cell)->setHighlight();
    // The index is kept rather than the cell, because the table reuses its cells. ccTouchEnded
    // takes the highlight off again.
    m_pressedRow = cell->getIndex();
}

// Pulling the list beyond its end asks for the next page.

bool JoinAllianceView::pullsPastEnd(float distance) const
{
    // At offset 0 the last row sits on the lower edge of a long list; a greater offset means the
    // content is lifted above it.
    return !m_alliances.empty() && m_table->getContentOffset().y > distance;
}

bool JoinAllianceView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void JoinAllianceView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    if (!pullsPastEnd(0))
        return;
    // The offset at which the list rests: 0 for one longer than its frame, otherwise the gap that
    // keeps the rows at the top, such as 846 - 470 = 376.
    const float rest =
        std::max(m_allianceList->getContentSize().height - m_table->getContentSize().height, 0.f);
    // The list follows at a fifth of the finger's way. From a resting offset of 0, moving up by
    // 100 lifts it by 20 and keeps the usual text; moving up by 200 lifts it by 40, beyond
    // pullDistance, and the text changes.
    const float pulled = (touch->getLocation().y - touch->getStartLocation().y) / 5;
    m_table->setContentOffset({0, rest + pulled});
    // May be null, when the extra row doesn't exist or has no cell at the moment.
    const TableViewCell* row = m_table->cellAtIndex(static_cast<int>(m_alliances.size()));
    if (pullsPastEnd(0) && m_hasMore && row)
        static_cast<CCLabelQJ*>(row->getChildByTag(JoinAlliaceCell::moreTag))
            ->setString(localText(pullsPastEnd(pullDistance) ? "105318" : "115189"));
}

void JoinAllianceView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The pressed row may have scrolled away by now; the cast then gives null and nothing is
    // restored.
    if (auto* pressed = dynamic_cast<JoinAlliaceCell*>(
            m_pressedRow != none ? m_table->cellAtIndex(m_pressedRow) : nullptr))
        pressed->unHighlight();
    m_pressedRow = none;
    // A disabled button doesn't react itself, so a tap on it is caught here to tell the player
    // which level he needs.
    if (m_btnAlliance->isVisibleInTree() && !m_btnAlliance->isEnabled() &&
        isTouchInside(m_btnAlliance, touch))
        CCCommonUtils::flyHint("", "",
                               localText("115506", {std::to_string(GlobalData::shared()->allianceCosts[6])}),
                               3, 0, true);
    // m_isAsking, which callMore hands to its request, keeps a second pull from asking for the
    // same page twice.
    if (!m_hasMore || m_total == 0 || m_isAsking || !pullsPastEnd(pullDistance))
        return;
    // Bouncing stays off just until callMore runs and turns it on again.
    m_table->setBounceable(false);
    scheduleOnce(&JoinAllianceView::callMore, 0);
}

void JoinAllianceView::callMore(float /*seconds*/)
{
    m_table->setBounceable(true);
    const int count = static_cast<int>(m_alliances.size());
    // Rounds up to the pages already held and adds one: 20 alliances are 2 pages, so page 3 is
    // next, and 25 count as 3, so page 4 is.
    const int page = (count + pageSize - 1) / pageSize + 1;
    request(this, new GetAllianceListCommand("", page, GetAllianceListCommand::browsing))
        .spinIn(m_allianceList)
        .sets(m_isAsking)
        .then(&JoinAllianceView::getMoreInfo);
}

void JoinAllianceView::getMoreInfo(ValueDict* params)
{
    const ValueArray* page = params->getArray("list");
    if (params->getInt("total") == 0 || !page || page->count() == 0)
    {
        // A total of 0 also makes ccTouchEnded stop asking.
        m_total = 0; // there is no more, and the player stays at the end
        m_table->reloadData();
        return m_table->setContentOffset({0, std::max(m_table->minContainerOffset().y, 0.f)});
    }
    // Must be read before the reload, as it is the measure of how much the list grows.
    const float top = m_table->minContainerOffset().y;
    takePage(params);
    m_table->reloadData();
    const float grown = m_table->minContainerOffset().y - top;
    // Keeps the rows in view where they were. If the lowest offset goes from -1000 to -3200, the
    // list jumps to -2200, and then glides to -2000 to bring the first 200 of the new rows into
    // sight. The limit of 0 stops the glide at the end when little was added.
    m_table->setContentOffset({0, grown});
    m_table->setContentOffsetInDuration({0, std::min(grown + 200, 0.f)}, 0.5f);
}

void JoinAllianceView::showAlliance(RefObject* /*object*/)
{
    m_allianceList->setVisible(true);
}

// Buttons

void JoinAllianceView::onSearchClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_allianceList->removeChildByTag(emptinessTag);
    // Search results come as a single page: without this the extra row would show, and a pull
    // would append unfiltered alliances to them.
    m_hasMore = false;
    request(this, new GetAllianceListCommand(m_searchField->getText(), 1, GetAllianceListCommand::search))
        .spinIn(m_allianceList)
        .then(&JoinAllianceView::updateAlliances);
}

void JoinAllianceView::createAlliacne(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!YesNoDialog::refuseAbroad())
        openPopup(CreateAllianceView::create(11));
}

void JoinAllianceView::onClickQuickJoinBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    (new QuickJoinAlliance)->sendAndRelease();
}

// Shaking the device

bool JoinAllianceView::canShakeAlliance()
{
    // Shaking does nothing during the tutorial, for members, or while the switch is 0.
    return !GuideController::share()->isInTutorial() && !player().isInAlliance() &&
           GlobalData::shared()->allianceShakeSwitch != 0;
}

/** The first shake asks for alliances, the next ones show one each. */
void JoinAllianceView::onAllianceShake(RefObject* /*object*/)
{
    if (!canShakeAlliance())
        return;
    if (ShakeController::getInstance()->m_alliances.empty())
    {
        // The stored number is that of the page before, so with 0 stored the first page is asked
        // for.
        const int page = UserDefaults::shared()->getInt("shakeAlliancePage") + 1;
        request(this, new GetAllianceListCommand("", page, GetAllianceListCommand::recommended))
            .then(&JoinAllianceView::shakeDataBack);
        return;
    }
    PopupViewController* popups = PopupViewController::getInstance();
    // A proposal already on top is refreshed in place, so repeated shakes don't stack popups.
    if (auto* shown = dynamic_cast<QJAllianceShakeLayer*>(popups->getCurrentPopupView()))
        shown->refesh();
    else
        popups->addPopupView(QJAllianceShakeLayer::create());
}

void JoinAllianceView::shakeDataBack(ValueDict* params)
{
    // A reference to the controller's own list, so the proposals outlast this page. Nothing is
    // shown yet; the next shake finds the list filled and opens the popup, or asks again if the
    // answer was empty.
    std::vector<AllianceInfo>& proposals = ShakeController::getInstance()->m_alliances;
    proposals.clear();
    for (ValueDict* entry : params->records("list"))
        proposals.emplace_back().updateAllianceInfo(entry);
}
