/*
 * Shows the teams now fighting for or against the player's alliance and keeps that list current
 * while the popup is open. onEnter either asks the server for the list or reuses the one it has;
 * updateInfo stores the answer in m_allTeams, and refresh drops teams whose time is over, also
 * when the teamOver notice arrives. Both end in refreshTableView, which derives m_showTeams from
 * m_allTeams by the current tab and reloads the table. The number of teams is written to the own
 * alliance's data and announced after both.
 */
#include "view/popup/alliance/AllianceWarView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceWarCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/AllianceTeamInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/alliance/AllianceWarCell.h"
#include "view/popup/alliance/AllianceWarResultView.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
bool isMember()
{
    return player().isInAlliance();
}

// Decides both the height of a team's row and whether it goes to the top of the list.
bool isRally(const AllianceTeamInfo& team)
{
    return team.getBattleType() == AllianceTeamInfo::ourRally ||
           team.getBattleType() == AllianceTeamInfo::theirRally;
}

// A territory in the unknown state is never over. A depleting one ends at its crash time, measured
// by serverTime(); everything else, other territory states included, ends at its march time by
// worldTime(). The moment itself counts as over: a march time of 1000 is over at 1000.
bool isOver(const AllianceTeamInfo& team)
{
    const bool isTerritory = team.getTerritoryFlag() == "true";
    const auto state = static_cast<AAreaState>(team.getTerritoryStat());
    if (isTerritory && state == AAreaState::unknown)
        return false;
    if (isTerritory && state == AAreaState::depleting)
        return team.getTerritoryCrashTime() <= serverTime();
    return team.getMarchTime() <= worldTime();
}

Size sizeOfRow(bool ofRally)
{
    if (isHD())
        return {1536, ofRally ? 1000.f : 700.f};
    return {640, ofRally ? 300.f : 280.f};
}
} // namespace

AllianceWarView* AllianceWarView::create(int tab)
{
    return createWith<AllianceWarView>(&AllianceWarView::init, tab);
}

bool AllianceWarView::init(int tab)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useWarSheets();
    loadLayout(this, "AllianceWarView", Director::shared()->getWinSize());
    setTitleName(localText("115190"));
    changeBGHeight(m_viewBg);
    // Sizes m_infoList before the table is built in it. refreshTableView places it again once it
    // knows whether the tabs show.
    placeList(0);
    m_tableView = ListView::in(
        m_infoList, sizeOfRow(true), [this] { return m_showTeams.size(); },
        [this](int i)
        {
            auto* row = m_tableView->cell<AllianceWarCell>(m_showTeams[i]);
            row->setZOrder(static_cast<int>(m_showTeams.size()) - i); // over those below it
            return row;
        });
    // Overrides the single size given above, since rallies and other teams differ: 300 against 280
    // high when the screen is not HD.
    m_tableView->setCellSizes([this](int i) { return sizeOfRow(isRally(*m_showTeams[i])); });
    m_tableView->setTouchPriority(2);

    m_noAllianeNode->setVisible(!isMember());
    if (!isMember())
    {
        m_noAllianceTip->setString(localText("115067"));
        CCCommonUtils::setButtonTitle(m_btnJoin, localText("115068"));
    }
    CCCommonUtils::setButtonTitle(m_btnResult, localText("115203"));
    CCCommonUtils::setButtonTitle(m_tabBtn1, localText("133102"));
    CCCommonUtils::setButtonTitle(m_tabBtn2, localText("133103"));
    m_btnResult->setVisible(isMember());
    observeOnStage(this, teamOver, &AllianceWarView::refresh);
    // Comes last because it fills the table, which must exist by then. Any tab other than
    // ofPlayers, say 5, becomes ofMonsters.
    selectTab(tab == ofPlayers ? ofPlayers : ofMonsters);
    return true;
}

/** Buildings and monsters of the map are drawn in the rows. */
void AllianceWarView::useWarSheets()
{
    // Static, so that the clean function below can loop over it without capturing it, after this
    // call has returned.
    static constexpr int generalSheets[] = {1, 2, 3};
    constexpr int worldSheet = 4;
    loadSheets({7, 205, 500});
    releaseSheetsWith(this, {7, 205, 500, 206});
    for (const int sheet : generalSheets)
        CCLoadSprite::doResourceByGeneralIndex(sheet, true);
    // Remembered from the time of opening, so that what is released matches what was loaded. If
    // the map was shown then, its world sheet and monster pictures are left alone.
    const bool isOnMap = shownMap();
    if (!isOnMap)
        CCLoadSprite::doResourceByWorldIndex(worldSheet, true);

    Node* keeper = Node::create(); // it ends with the view
    addChild(keeper);
    keeper->setCleanFunction(
        [isOnMap]
        {
            for (const int sheet : generalSheets)
                CCLoadSprite::doResourceByGeneralIndex(sheet, false);
            if (isOnMap)
                return;
            CCLoadSprite::doResourceByWorldIndex(worldSheet, false);
            CCLoadSprite::releaseDynamicResourceByType(CCLoadSpriteType::monster);
        });
}

// The lower edge stays put while the upper one moves. With a window of 960, a title bar of 80 and
// a bottom bar of 100, below = 0 gives top 880 and height 750; tabs 60 high give 820 and 690. Both
// end at 130, the bottom bar plus the margin.
Size AllianceWarView::placeList(float below)
{
    constexpr float margin = 30;
    const float top = Director::shared()->getWinSize().height - getTopBarHei() - below;
    const Size size(m_infoList->getContentSize().width, top - m_bottomNode->getContentSize().height - margin);
    m_infoList->setPositionY(top);
    m_infoList->setContentSize(size);
    return size;
}

bool AllianceWarView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_viewBg, m_infoTxt, m_noAllianeNode, m_noAllianceTip, m_btnJoin, m_btnResult,
                 m_bottomNode, m_tabNode, m_tabBtn1, m_tabBtn2);
}

ControlHandler AllianceWarView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("openJoinAlliance", &AllianceWarView::openJoinAlliance)
        .does("onClickResult", &AllianceWarView::onClickResult)
        .does("onClickTab1", &AllianceWarView::onClickTab1)
        .does("onClickTab2", &AllianceWarView::onClickTab2);
}

void AllianceWarView::onEnter()
{
    PopupBaseView::onEnter();
    // A reference, so that setting it to false below clears the controller's own flag and not a
    // copy.
    bool& isOutOfDate = WorldController::getInstance()->isAllianceWarPending;
    // No request for a player without an alliance, nor when rows are already held and the flag is
    // not set. An empty list is asked for again each time the view enters.
    if (!isMember() || (!m_showTeams.empty() && !isOutOfDate))
    {
        refresh(nullptr);
        return;
    }
    m_showTeams.clear();
    // Lowered before the request goes out: if it is raised again while the answer is on its way,
    // the next onEnter asks once more.
    isOutOfDate = false;
    request(this, new GetAllianceWarListCommand()).spinIn(m_infoList, 2).then(&AllianceWarView::updateInfo);
}

// The teams

void AllianceWarView::updateInfo(ValueDict* params)
{
    // From here on an empty list means that there are no teams, and refreshTableView may say so.
    m_waitingList = false;
    m_allTeams.clear();
    for (ValueDict* entry : params->records("list"))
        m_allTeams.emplace_back(AllianceTeamInfo::create())->parseInfo(entry);
    // Brings the rallies to the front and keeps the server's order within both groups: march A,
    // rally B, march C, rally D become B, D, A, C.
    std::stable_partition(m_allTeams.begin(), m_allTeams.end(),
                          [](const AllianceTeamInfo* team) { return isRally(*team); });
    countTeams();
    // all_of is true for an empty list, so without the first test a list with no teams would
    // switch to the monsters' tab.
    const bool areAllMonsters =
        !m_allTeams.empty() && std::ranges::all_of(m_allTeams, [](const AllianceTeamInfo* team)
                                                   { return team->getMonsterCount() > 0; });
    // When there is nothing but monsters, the players' tab would be empty. selectTab refreshes the
    // table itself, hence the else.
    if (areAllMonsters)
        selectTab(ofMonsters);
    else
        refreshTableView();
}

void AllianceWarView::refresh(RefObject* /*object*/)
{
    std::erase_if(m_allTeams, [](const AllianceTeamInfo* team) { return isOver(*team); });
    countTeams();
    refreshTableView();
}

// Counts all teams, not just those of the open tab. The number is stored before the notice goes
// out, so that whoever hears it can read the new value.
void AllianceWarView::countTeams()
{
    AllianceInfo::own().militaryNum = static_cast<int>(m_allTeams.size());
    post(AllianceManager::militaryNumChange);
}

bool AllianceWarView::checkOpenMonster() const
{
    return std::ranges::any_of(m_allTeams,
                               [](const AllianceTeamInfo* team) { return team->getMonsterCount() > 0; });
}

// Removes the teams that do not belong to the open tab: on ofMonsters a team with a monster count
// of 0 goes, on ofPlayers one with 3 does. Works on m_showTeams, so the other tab's teams remain
// in m_allTeams.
void AllianceWarView::changeTableData()
{
    std::erase_if(m_showTeams, [this](const AllianceTeamInfo* team)
                  { return (team->getMonsterCount() > 0) != (m_curTab == ofMonsters); });
}

void AllianceWarView::refreshTableView()
{
    const bool hasTabs = checkOpenMonster();
    m_showTeams = m_allTeams;
    // Without monsters there is no filter, whatever m_curTab says. If the last monster goes while
    // its tab is open, the remaining teams are shown instead of an empty list.
    if (hasTabs)
        changeTableData();
    m_tabNode->setVisible(hasTabs);
    m_tableView->setViewSize(placeList(hasTabs ? m_tabNode->getContentSize().height : 0));
    m_tableView->reloadData();
    // The notice needs all three: no rows, a player in an alliance, and an answer already
    // received. Otherwise it would appear while the list is still loading.
    const bool isKnownEmpty = m_showTeams.empty() && isMember() && !m_waitingList;
    m_infoTxt->setString(isKnownEmpty ? localText("115129") : "");
}

// Buttons

void AllianceWarView::selectTab(int tab)
{
    m_curTab = tab;
    // The open tab's button is disabled, so it cannot be pressed again.
    m_tabBtn1->setEnabled(tab != ofPlayers);
    m_tabBtn2->setEnabled(tab != ofMonsters);
    refreshTableView();
}

void AllianceWarView::onClickTab1(RefObject* /*sender*/, unsigned /*event*/)
{
    selectTab(ofPlayers);
}

void AllianceWarView::onClickTab2(RefObject* /*sender*/, unsigned /*event*/)
{
    selectTab(ofMonsters);
}

void AllianceWarView::openJoinAlliance(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController* popups = PopupViewController::getInstance();
    // This view is among the popups removed, so the lines after it use the local pointer and no
    // member.
    popups->removeAllPopupView();
    popups->addPopupInView(JoinAllianceView::create(11));
}

void AllianceWarView::onClickResult(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(AllianceWarResultView::create());
}
