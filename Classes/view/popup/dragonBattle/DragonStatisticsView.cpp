/*
 * Shows a popup with up to two alliances, the player's own and the enemy, as rows that unfold on a
 * tap. Each row is a small record made by addRow and shared with the cell that shows it. A tap
 * flips the record's flag and posts a notice; the popup then reloads the list, and both the row's
 * height and the cell's look are worked out from the flag again. The popup also has a countdown,
 * three tabs and a button that sends the leave command and closes the popup on its reply.
 */
#include "view/popup/dragonBattle/DragonStatisticsView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/DragonBattleCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dragonBattle/DragonBattleScreens.h"
#include "view/shapes/Countdown.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr const char* cellClicked = "DRAGON_STATISTICS_CELL_CLICK";

// Any text but "0" counts as open, which is why addRow sets the flag at once.
bool isOpen(const ValueDict* row)
{
    return row->getText("flag") != "0";
}
} // namespace

DragonStatisticsView* DragonStatisticsView::create()
{
    return createWith<DragonStatisticsView>(&DragonStatisticsView::init);
}

bool DragonStatisticsView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {502});
    loadLayout(this, "DragonStatisticsView");
    setTitleName(localText("140001"));
    // The list and the part below it both need this growth, so it is taken once: the list gets
    // longer by it and the lower part moves down by it.
    const float growth = stretchBG(m_viewBg);
    growDownward(m_listContainer, growth);
    m_bottomNode->moveBy(0, -growth);

    m_list = ListView::in(
        m_listContainer, byScreen(Size(640, 75), Size(1536, 150)), [this] { return m_rows.size(); },
        [this](int i)
        { return m_list->cell<DragonStatisticsCell>(m_rows[i].getObject(), m_listContainer.getObject()); });
    // Overrides the one size given above, as open and closed rows differ in height; it has to be
    // set before the first reload.
    m_list->setCellSizes([this](int i) { return sizeOfRow(i); });
    m_list->setTouchPriority(1);
    m_tipTxt->setString(localText("140052", {"2"}));
    const ActivityController* battle = ActivityController::getInstance();
    Countdown::on(m_timeTxt, static_cast<long>(battle->m_fightBeginTime)).inText("140060");
    m_introTxt->setString(localText("140181"));
    CCCommonUtils::setButtonTitle(m_tabs[0], localText("140062"));
    CCCommonUtils::setButtonTitle(m_tabs[1], localText("140063"));
    CCCommonUtils::setButtonTitle(m_tabs[2], localText("140064"));
    CCCommonUtils::setButtonTitle(m_enterBtn, localText("140013"));
    // A player without an alliance gets no row of his own.
    if (player().isInAlliance())
        addRow(nameWithAlliance(player().allianceInfo.abbr, player().allianceInfo.name), false);
    // The enemy is listed only in apply state 1 and only if there is a record of him, so the list
    // can have no row, one or two.
    if (const ValueDict* enemy = battle->m_teamApplyState == 1 ? battle->m_dragonEnemy.getObject() : nullptr)
        addRow(nameWithAlliance(enemy->getText("abbr"), enemy->getText("name")), true);
    // Comes after the rows are added, since the list takes their number from m_rows.
    m_list->reloadData();
    selectTab(0);
    // Touches are not swallowed, so the list can still scroll under a finger that starts on a row.
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, cellClicked, &DragonStatisticsView::updateData);
    return true;
}

void DragonStatisticsView::addRow(const std::string& alliance, bool isEnemy)
{
    ValueDict* row = ValueDict::create();
    row->set("name", alliance);
    // Kept as text, because the cell compares it with "1".
    row->set("isEnemy", isEnemy ? "1" : "0");
    row->set("flag", "0");
    m_rows.emplace_back(row);
}

bool DragonStatisticsView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_viewBg, m_listContainer, m_selectSpr, m_tipTxt, m_timeTxt, m_introTxt)
        .asFamily("m_tab", m_tabs)
        .MEMBERS(m_enterBtn, m_bottomNode);
}

ControlHandler DragonStatisticsView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onEnterClick", &DragonStatisticsView::onEnterClick)
        .does("onClickHelpBtn", &DragonStatisticsView::onClickHelpBtn)
        .does("onClickTab1", &DragonStatisticsView::onClickTab1)
        .does("onClickTab2", &DragonStatisticsView::onClickTab2)
        .does("onClickTab3", &DragonStatisticsView::onClickTab3);
}

// Only the height depends on the flag: 130 for an open row, 75 or 150 by screen for a closed one.
Size DragonStatisticsView::sizeOfRow(int index) const
{
    if (isOpen(m_rows[index]))
        return {640, 130};
    return {640, byScreen(75.f, 150.f)};
}

void DragonStatisticsView::updateData(RefObject* /*unused*/)
{
    // The whole list is reloaded, because a row that changes its height shifts those after it.
    m_list->reloadData();
}

/** The tabs are only marked: all have the same list. */
void DragonStatisticsView::selectTab(size_t tab)
{
    for (size_t i = 0; i < m_tabs.size(); ++i)
        m_tabs[i]->setEnabled(i != tab);
}

void DragonStatisticsView::onClickHelpBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText("140002"), 0));
}

void DragonStatisticsView::onEnterClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The popup stays until the reply comes; callSuccess closes it.
    request(this, new DragonBattleLeaveCommand).then(&DragonStatisticsView::callSuccess);
}

void DragonStatisticsView::callSuccess(ValueDict* /*params*/)
{
    post(battleChanged);
    PopupViewController* popups = PopupViewController::getInstance();
    // Another popup may have been opened on top meanwhile, and going back would then close that
    // one instead.
    if (popups->getCurrentPopupView() == this)
        popups->goBackPopupView();
}

// An alliance

DragonStatisticsCell* DragonStatisticsCell::create(ValueDict* row, Node* listArea)
{
    return createWith<DragonStatisticsCell>(&DragonStatisticsCell::init, row, listArea);
}

bool DragonStatisticsCell::init(ValueDict* row, Node* listArea)
{
    loadLayout(this, "DragonStatisticsCell");
    // Gives the cell its row and list area before touches are switched on, as both are used in
    // handling them.
    setData(row, listArea);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool DragonStatisticsCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_openNode, m_arrow, m_clickNode, m_allianceName, m_scoreTxt, m_numTxt, m_winTxt, m_failTxt,
                 m_killTxt, m_bNumTxt, m_normalNode, m_enemySign);
}

// Sets everything that depends on the row, also what is hidden or turned back, so that nothing
// remains of the row shown before.
void DragonStatisticsCell::setData(ValueDict* row, Node* listArea)
{
    m_row = row;
    m_listArea = listArea;
    m_allianceName->setString(row->getText("name"));
    m_enemySign->setVisible(row->getText("isEnemy") == "1");
    m_scoreTxt->setString("0");
    m_numTxt->setString("X 0");
    m_winTxt->setString(localText("140055"));
    m_failTxt->setString(localText("140056"));
    m_killTxt->setString(localText("140057"));
    m_bNumTxt->setString(localText("140058"));
    m_openNode->setVisible(isOpen(row));
    // In an open row the usual part moves up by 50 to make room for the unfolded part.
    m_normalNode->setPositionY(isOpen(row) ? 50 : 0);
    m_arrow->setRotation(isOpen(row) ? 0 : 270); // a reload may give the row another cell
}

bool DragonStatisticsCell::isTouched(Touch* touch) const
{
    // The second test leaves out cells that reach beyond the visible list.
    return isTouchInside(m_clickNode, touch) && isTouchInside(m_listArea, touch);
}

/** Only its own: the reload behind the tap may put another row's cell under the finger. */
bool DragonStatisticsCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouched(touch);
}

void DragonStatisticsCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // More than 30 of movement is a scroll, and a finger lifted elsewhere takes the tap back.
    if (movedDistance(touch) > 30 || !isTouched(touch))
        return;
    // Changed before the notice, since the reload reads the flag for height and look.
    m_row->set("flag", isOpen(m_row) ? "0" : "1");
    // Stays the last step: after the reload this cell may hold another row.
    post(cellClicked);
}
