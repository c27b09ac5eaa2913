/*
 * Shows how the alliance's dragon battle stands and opens the panels that lead on from it. The
 * state lives in ActivityController: ask() requests it, getData() stores the reply there, and
 * showBtn() reads it back to choose the buttons and times. onEnter() draws from the stored state
 * too, so the screen isn't blank while the reply is on its way. A battleChanged notice starts the
 * same round again.
 */
#include "view/popup/dragonBattle/DragonBattleJoinView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/DragonBattleCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "view/popup/dragonBattle/AgainstInfoView.h"
#include "view/popup/dragonBattle/DragonBattleScreens.h"
#include "view/popup/dragonBattle/DragonBattleWarListView.h"
#include "view/popup/dragonBattle/DragonHistoryView.h"
#include "view/popup/dragonBattle/DragonManageView.h"
#include "view/popup/dragonBattle/DragonStatisticsView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <cmath>

DragonBattleJoinView* DragonBattleJoinView::create()
{
    return createWith<DragonBattleJoinView>(&DragonBattleJoinView::init);
}

bool DragonBattleJoinView::init()
{
    PopupBaseView::init();
    useSheets(this, {512, 8, 500, 506});
    loadLayout(this, "DragonBattleJoinView");
    setTitleName(localText("140001"));
    stretch();

    m_battleTile->setString(localText("140001"));
    m_battleDesc->setString(localText("140002"));
    CCCommonUtils::setButtonTitle(m_joinBtn, localText("140005"));
    CCCommonUtils::setButtonTitle(m_helpBtn, localText("140006"));
    CCCommonUtils::setButtonTitle(m_historyBtn, localText("140007"));
    CCCommonUtils::setButtonTitle(m_infoBtn, localText("140010"));
    CCCommonUtils::setButtonTitle(m_manageBtn, localText("140043"));
    showBattleDragon(m_dragonBg);
    // The first request goes out once the layout is loaded, as it waits on m_moveNode. The same
    // method answers the notice, which is why it takes an argument that it doesn't use.
    ask(nullptr);
    observeOnStage(this, battleChanged, &DragonBattleJoinView::ask);
    return true;
}

// Fits the layout to a taller window. The bottom part moves down by the whole growth and the
// middle part by half of it, cut to a whole number: a growth of 85 moves them by 85 and 42.
void DragonBattleJoinView::stretch()
{
    constexpr float groundHeight = 646; // of the picture, and how much of it shows in the lowest window
    constexpr float groundShown = 387.6f;
    const float growth = stretchBG(m_viewBg);
    m_bottomNode->moveBy(0, -growth);
    // With no growth the scale is 387.6 / 646 = 0.6, and with a growth of 258.4 the picture
    // reaches its full height.
    m_fixbg->setScaleY((growth + groundShown) / groundHeight);
    m_moveNode->moveBy(0, -std::trunc(growth / 2));
}

bool DragonBattleJoinView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_joinBtn, m_infoBtn, m_historyBtn, m_helpBtn, m_manageBtn, m_battleTile, m_battleDesc,
                 m_startTime, m_endTime, m_viewBg, m_bottomNode, m_moveNode, m_iconNode, m_fixbg, m_dragonBg,
                 m_endNode);
}

// The strings are the handler names used in the layout and must match them exactly.
ControlHandler DragonBattleJoinView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickJoin", &DragonBattleJoinView::onClickJoin)
        .does("onManageClick", &DragonBattleJoinView::onManageClick)
        .does("onWarRankClick", &DragonBattleJoinView::onWarRankClick)
        .does("onClickHelp", &DragonBattleJoinView::onClickHelp)
        .does("onClickInfo", &DragonBattleJoinView::onClickInfo);
}

// Redraws from the stored state, so the times fit the moment of entry even before a new reply has
// come.
void DragonBattleJoinView::onEnter()
{
    PopupBaseView::onEnter();
    showBtn();
}

void DragonBattleJoinView::ask(RefObject* /*object*/)
{
    request(this, new DragonBattleInfoCommand).waitOn(m_moveNode).then(&DragonBattleJoinView::getData);
}

// The controller has to take in the reply first, because showBtn() reads from it and not from
// params.
void DragonBattleJoinView::getData(ValueDict* params)
{
    ActivityController::getInstance()->parssDragonData(params);
    showBtn();
}

// Exactly one of the join and manage buttons is visible. Joining needs a battle open for
// applications and an alliance that hasn't applied: with the state open but m_teamApplyState at 1,
// the manage button shows. The opponent's button needs both the applied state and an application
// of one's own.
void DragonBattleJoinView::showBtn()
{
    const ActivityController* battle = ActivityController::getInstance();
    const int state = battle->m_dragonBattleState;
    const bool hasApplied = battle->m_teamApplyState == 1;
    const bool canApply = state == DragonBattleState::open && battle->m_teamApplyState == 0;
    m_joinBtn->setVisible(canApply);
    m_manageBtn->setVisible(!canApply);
    m_infoBtn->setVisible(state == DragonBattleState::applied && hasApplied);
    m_helpBtn->setVisible(true);
    m_historyBtn->setVisible(true);
    showTimes();
}

/** Nothing counts them down. What has passed keeps its last text. */
void DragonBattleJoinView::showTimes()
{
    const ActivityController* battle = ActivityController::getInstance();
    const double now = worldTime();
    // Hidden first, so that the early return below leaves the closing time out of sight.
    m_endNode->setVisible(false);
    // Whole seconds from now to a later moment: a time of 1000 at 940.5 gives 59. Both uses check
    // first that the moment lies ahead, so the number isn't negative.
    const auto until = [now](double time) { return CC_SECTOA(static_cast<int>(time - now)); };
    if (battle->m_fightBeginTime > now)
        m_startTime->setString(localText("140003", {until(battle->m_fightBeginTime)}));
    // The closing time matters just while applications are open and the deadline hasn't passed. A
    // deadline equal to now counts as passed.
    if (battle->m_dragonBattleState != DragonBattleState::open || battle->m_applyEndTime <= now)
        return;
    m_endTime->setString(localText("140004", {until(battle->m_applyEndTime)}));
    m_endNode->setVisible(true);
    m_infoBtn->setVisible(false);
}

void DragonBattleJoinView::onClickJoin(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(DragonBattleWarListView::create());
}

void DragonBattleJoinView::onManageClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(DragonManageView::create());
}

void DragonBattleJoinView::onWarRankClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(DragonHistoryView::create());
}

void DragonBattleJoinView::onClickHelp(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(DragonStatisticsView::create());
}

void DragonBattleJoinView::onClickInfo(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(AgainstInfoView::create());
}
