/*
 * Lists the tiles of the alliance's zone under five tabs, with totals above them. init sends the
 * request, but its answer is not read there: the zonesRefresh notice calls getDataFromSever, which
 * sorts the tiles of the alliance's shared list into m_rows and counts them. refreshUI then shows
 * the totals and the open tab, and a press on a tab just changes m_currentTab and calls it again.
 * The waiting sign goes up in onEnter and comes down with the notice, a failed request or onExit.
 */
#include "view/popup/alliance/AllianceZonePopView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/SpriteFrameCache.h"
#include "model/AllianceInfo.h"
#include "model/AllianceZoneInfo.h"
#include "view/popup/alliance/AllianceZoneCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <iterator>

namespace
{
// The values index m_rows, m_tabBtns and tabTitles, and are compared with the buttons' tags, so
// all of these must keep the same order.
enum Tab
{
    busy, // held, or somebody gathers there
    wood,
    food,
    iron,
    stone
};
// In the order of Tab, not of the numbers: wood is 105859 and food 105858.
constexpr const char* tabTitles[] = {"105857", "105859", "105858", "105860", "105861"};

// The cast is unchecked, and place has to lie within the list as it is now.
AllianceZoneInfo* tileAt(int place)
{
    return static_cast<AllianceZoneInfo*>(AllianceInfo::own().getAllianceZoneList()->get(place));
}
} // namespace

AllianceZonePopView* AllianceZonePopView::create()
{
    return createWith<AllianceZonePopView>(&AllianceZonePopView::init);
}

// Defined here, where ListView, Button and CCLabelQJ are complete types.
AllianceZonePopView::AllianceZonePopView() = default;

AllianceZonePopView::~AllianceZonePopView() = default;

bool AllianceZonePopView::init()
{
    requestDataFromSever();
    PopupBaseView::init();
    SpriteFrameCache::shared()->addSpriteFramesWithFile("World/World_4.plist");
    useSheets(this, {11});
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);
    CCBLoadFile("NewAllianceTerritoryView", this, this);
    setTitleName(localText("105853"));
    for (int tab = 0; tab < tabCount; ++tab)
        CCCommonUtils::setButtonTitle(m_tabBtns[tab], localText(tabTitles[tab]));
    // Has to precede ListView::in, which builds the table in this node.
    m_scrollNode->setContentSize(
        {m_scrollNode->getContentSize().width, window.height - m_topBarNode->getContentSize().height});

    // Both callbacks read m_currentTab when they are called, so changing tabs takes no more than a
    // reload. A row number leads to a place in m_rows and from there to the tile.
    m_tableView = ListView::in(
        m_scrollNode, {window.width, 130}, [this] { return m_rows[m_currentTab].size(); },
        [this](int i) { return m_tableView->cell<AllianceZoneCell>(tileAt(m_rows[m_currentTab][i])); });
    m_tableView->setTouchPriority(-1);
    observeOnStage(this, AllianceManager::zonesRefresh, &AllianceZonePopView::getDataFromSever);
    return true;
}

bool AllianceZonePopView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_scrollNode, m_topBarNode)
        .asFamily("m_btn0", m_tabBtns)
        .MEMBERS(m_idleTiles, m_titleTxt, m_allTiles, m_holdingTiles);
}

ControlHandler AllianceZonePopView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtnClick", &AllianceZonePopView::onBtnClick);
}

void AllianceZonePopView::onEnter()
{
    PopupBaseView::onEnter();
    // The request left in init, before the view was on stage, so the sign is shown here and only
    // if the answer is still awaited.
    if (m_isLoading)
        m_wait.showOn(this);
}

void AllianceZonePopView::onExit()
{
    m_wait.remove();
    PopupBaseView::onExit();
}

// Only failure has a handler here, to take the sign down; success arrives through the notice
// observed in init.
void AllianceZonePopView::requestDataFromSever()
{
    request(this, new AllianceTilesGetAllCmd())
        .sets(m_isLoading)
        .orElse(&AllianceZonePopView::clearInterWait)
        .send();
}

void AllianceZonePopView::clearInterWait(RefObject*)
{
    m_wait.remove();
}

/** The alliance has a new list, whoever asked for it. */
void AllianceZonePopView::getDataFromSever(RefObject*)
{
    m_wait.remove();
    // The places point into the old list and would name other tiles, or none, in the new one, so
    // they are all dropped before the count starts.
    for (auto& rows : m_rows)
        rows.clear();
    m_holdingNum = m_idleNum = 0;
    m_tileCount = AllianceInfo::own().getAllianceZoneList()->count();
    for (int place = 0; place < static_cast<int>(m_tileCount); ++place)
    {
        const AllianceZoneInfo& tile = *tileAt(place);
        // Separate from the chain below, so a tile can be in two tabs: a food tile at place 3 with
        // isFight() puts 3 in both busy and food. A tile that fits no tab still counts in
        // m_tileCount.
        if (tile.isFight())
            m_rows[busy].push_back(place);
        if (tile.isFood())
            m_rows[food].push_back(place);
        else if (tile.isWood())
            m_rows[wood].push_back(place);
        else if (tile.isIron())
            m_rows[iron].push_back(place);
        else if (tile.isStone())
            m_rows[stone].push_back(place);
        // Counted by isHolding(), not isFight(), so this total can differ from the number of rows
        // in the busy tab.
        m_holdingNum += tile.isHolding() ? 1 : 0;
        m_idleNum += tile.isIdleResTile() ? 1 : 0;
    }
    refreshUI();
}

// Draws from the members alone and changes none of the counts, so it serves both a new list and a
// change of tab.
void AllianceZonePopView::refreshUI()
{
    for (int tab = 0; tab < tabCount; ++tab)
        m_tabBtns[tab]->setEnabled(tab != m_currentTab);
    m_allTiles->setString(localText("105854", {std::to_string(m_tileCount)}));
    m_holdingTiles->setString(localText("105855", {std::to_string(m_holdingNum)}));
    m_idleTiles->setString(localText("105865") + ":" + std::to_string(m_idleNum));
    m_tableView->reloadData();
}

void AllianceZonePopView::onBtnClick(RefObject* sender, unsigned /*event*/)
{
    const auto* pressed = dynamic_cast<Button*>(sender);
    // A tag outside 0 to 4 would index past m_rows, so 5 or -1 is ignored, as is the tab already
    // open.
    if (!pressed || pressed->getTag() == m_currentTab || pressed->getTag() < 0 ||
        pressed->getTag() >= tabCount)
        return;
    m_currentTab = pressed->getTag();
    refreshUI();
}
