/*
 * Sorts the server's list of alliance buildings by kind, adds entries for places not yet used, and
 * shows each kind as a row that can open. onEnter sends the request and updateInfo handles the
 * reply: real buildings are sorted in first, since the added places depend on their number and on
 * whether a fortress is finished. The table then fetches row count, sizes and rows through
 * callbacks that read m_entries. Which row is open is kept in GlobalData, where the row cells
 * write it and this view reads it.
 */
#include "view/popup/alliance/AllianceTerritoryView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "model/AllianceTerritoryInfo.h"
#include "model/GlobalData.h"
#include "model/WorldTypes.h"
#include "view/popup/alliance/AllianceTerritoryInfoCell.h"
#include "view/popup/alliance/TerritoryGround.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
/** By the kind of row. */
constexpr int types[] = {AllianceTerritoryInfo::fortress, AllianceTerritoryInfo::superMine,
                         AllianceTerritoryInfo::turret, AllianceTerritoryInfo::warehouse,
                         AllianceTerritoryInfo::flag};
// The order on screen. The values are resType numbers, so this does not index anything.
constexpr int mineOrder[] = {3, 0, 2, 1}; // food, wood, iron, stone

// A fortress in one of these two states does not yet unlock other buildings; any other state
// counts as finished.
bool isSite(const AllianceTerritoryInfo& fortress)
{
    const auto state = static_cast<AAreaState>(fortress.stat);
    return state == AAreaState::building || state == AAreaState::unfinished;
}

/** How many the next fortress brings. */
int getFurtherTurrets(size_t fortresses)
{
    // The table rows of the fortresses are numbered from 6001, so with two fortresses the next one
    // is row 6003.
    constexpr size_t firstFortress = 6001;
    const std::string next = std::to_string(firstFortress + fortresses);
    return rowOf(next)->getInt("towermunber_add");
}
} // namespace

AllianceTerritoryView* AllianceTerritoryView::create(unsigned tileIndex, bool fromTile)
{
    return createWith<AllianceTerritoryView>(&AllianceTerritoryView::init, tileIndex, fromTile);
}

AllianceTerritoryView* AllianceTerritoryView::createAtCity()
{
    return create(WorldController::getIndexByPoint(WorldController::getInstance()->selfCityPoint), false);
}

bool AllianceTerritoryView::init(unsigned tileIndex, bool fromTile)
{
    PopupBaseView::init();
    m_tileIndex = tileIndex;
    m_fromTile = fromTile;
    setIsHDPanel(true);
    useSheets(this, {504});
    loadLayout(this, "AllianceTerritoryView");
    // The list grows by the same whole number by which the background moves down.
    const float extra = std::trunc(getExtendHeight());
    growDownward(m_infoList, extra);
    m_bgNode->moveBy(0, -extra);
    addTerritoryGround(m_bgNode);
    addList();
    m_titleTxt->setString(localText("115301"));

    observeOnStage(this, AllianceTerritoryShowCommand::received, &AllianceTerritoryView::updateInfo,
                   Missed::forget);
    observeOnStage(this, AllianceTerritoryShowCommand::failed, &AllianceTerritoryView::removeLoadingAni);
    observeOnStage(this, AllianceTerritoryInfoCell::tapped, &AllianceTerritoryView::refresh);
    return true;
}

bool AllianceTerritoryView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_titleTxt, m_infoList, m_bgNode, m_tipBtn);
}

ControlHandler AllianceTerritoryView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onTipBtnClick", &AllianceTerritoryView::onTipBtnClick);
}

void AllianceTerritoryView::onEnter()
{
    PopupBaseView::onEnter();
    UIComponent::getInstance()->showPopupView(HudModes::ownTitle, true);
    const int open = getOpenKind();
    // Entries that the open row can already show are not fetched again. A new view has none yet,
    // so it asks even when GlobalData still names an open kind; with no row open, it asks each
    // time it is entered.
    const bool showsEntries = open >= 0 && !getEntries(open).empty();
    if (showsEntries || !player().isInAlliance())
        return;
    (new AllianceTerritoryShowCommand())->sendAndRelease();
    m_loading.spinIn(m_infoList, 1.6f);
}

void AllianceTerritoryView::removeLoadingAni(RefObject*)
{
    m_loading.remove();
}

// What there is

void AllianceTerritoryView::updateInfo(RefObject* data)
{
    m_loading.remove();
    const ValueDict* reply = CCCommonUtils::castDict(data);
    sortBuildings(reply);

    // Counted before addLockedPlaces adds to the same vector, because the turrets below need the
    // number of real fortresses.
    const auto fortressCount = static_cast<int>(m_entries[fortresses].size());
    const int fortressSlots = reply->getInt("num");
    // With num at 5 and two fortresses, three places are added. A negative difference adds none.
    addLockedPlaces(fortresses, fortressSlots - fortressCount);
    addMinePlaces();
    // Once each fortress slot is taken, no further fortress can bring turrets, so no locked ones
    // are listed.
    if (GlobalData::shared()->territoryTowerOn == 1 && fortressCount != fortressSlots)
        addLockedPlaces(turrets, getFurtherTurrets(fortressCount));
    addSinglePlace(warehouses, AllianceTerritoryInfo::getWarehouseName());
    const bool hasBanners = GlobalData::shared()->territoryBannerOn == 1;
    if (hasBanners)
        addSinglePlace(banners, AllianceTerritoryInfo::getBannerName());
    const bool isFirst = m_shownKinds == 0;
    // The value of banners is 4, which is also the number of kinds before it, so the row of
    // banners drops out. This works only while banners is the last kind.
    m_shownKinds = hasBanners ? kindCount : banners;
    if (isFirst)
        m_tableView->reloadData();
    else
        m_tableView->reloadInPlace();
}

/** A turret that comes before the first fortress that stands counts as if none stood. */
void AllianceTerritoryView::sortBuildings(const ValueDict* reply)
{
    // Starts over with each reply, so a fortress that is gone no longer unlocks anything.
    m_fortressReady = false;
    for (Entries& entries : m_entries)
        entries.clear();
    for (ValueDict* data : reply->records("territory"))
    {
        CCSafeObject<AllianceTerritoryInfo> building = new AllianceTerritoryInfo;
        // The safe object holds a reference of its own, so the one from new is given up here.
        // createPlace does the same.
        building->release();
        building->parseInfo(data);
        const auto* type = std::ranges::find(types, building->type);
        // Buildings of a type that has no row are left out.
        if (type == std::end(types))
            continue;
        // One finished fortress is enough, and a later one still under construction does not undo
        // it.
        if (building->type == AllianceTerritoryInfo::fortress)
            m_fortressReady |= !isSite(*building);
        // Only a turret without a tile is locked this way; one that already stands keeps its
        // state. The result depends on the order of the reply, as the flag is set while the loop
        // runs.
        if (building->type == AllianceTerritoryInfo::turret && !m_fortressReady && building->pointId == 0)
            building->isPlaced = 0;
        // The position in types is also the Kind, so the two lists must keep the same order.
        m_entries[type - types].push_back(building);
    }
}

CCSafeObject<AllianceTerritoryInfo> AllianceTerritoryView::createPlace(Kind kind,
                                                                       const std::string& name) const
{
    CCSafeObject<AllianceTerritoryInfo> place = new AllianceTerritoryInfo;
    place->release();
    place->type = types[kind];
    place->name = name;
    return place;
}

void AllianceTerritoryView::addLockedPlaces(Kind kind, int count)
{
    for (int i = 0; i < count; ++i)
    {
        // Counts on from what is already there: after two fortresses the first added place is
        // number 3. The entry is added at the end of each round, which moves the number on.
        const int number = static_cast<int>(m_entries[kind].size()) + 1;
        const auto place =
            createPlace(kind, kind == fortresses ? AllianceTerritoryInfo::getFortressName(number)
                                                 : AllianceTerritoryInfo::getTurretName(number));
        place->pointId = -1;
        // Makes the lock visible on the cell, so that a tap on it can be explained.
        place->canPlace = true;
        place->count = number;
        m_entries[kind].push_back(place);
    }
}

/** The alliance has one super mine at a time: beside it the others are locked. */
void AllianceTerritoryView::addMinePlaces()
{
    Entries& mines = m_entries[superMines];
    // A copy, because the list itself is emptied below; it also keeps the standing mine alive
    // meanwhile.
    const Entries standing = mines;
    // With several mines, or one of an unknown resource, the reply's list is shown as it came.
    if (standing.size() > 1 ||
        (standing.size() == 1 && std::ranges::find(mineOrder, standing[0]->resType) == std::end(mineOrder)))
        return;
    mines.clear();
    for (const int resource : mineOrder)
    {
        // The standing mine takes its resource's position: an iron mine comes third, after the
        // places for food and wood and before stone.
        if (!standing.empty() && standing[0]->resType == resource)
        {
            mines.push_back(standing[0]);
            continue;
        }
        const auto place = createPlace(superMines, AllianceTerritoryInfo::getSuperMineName(resource));
        place->resType = resource;
        place->allianceAbbr = AllianceInfo::own().abbr;
        // With a mine standing, the others are locked and show a lock to tap. With none, they can
        // be placed once a fortress is finished; before that they are locked without the lock
        // sign.
        place->canPlace = !standing.empty();
        place->isPlaced = standing.empty() && m_fortressReady ? 1 : 0;
        mines.push_back(place);
    }
}

void AllianceTerritoryView::addSinglePlace(Kind kind, const std::string& name)
{
    if (!m_entries[kind].empty())
        return;
    const auto place = createPlace(kind, name);
    place->allianceAbbr = AllianceInfo::own().abbr;
    place->isPlaced = m_fortressReady ? 1 : 0;
    m_entries[kind].push_back(place);
}

// The rows

void AllianceTerritoryView::addList()
{
    // addList runs in init, before any reply, when m_shownKinds is 0 and the table has no rows.
    // getRowSize(kindCount) matches no row and so gives the size of a closed one.
    m_tableView = ListView::in(
        m_infoList, getRowSize(kindCount), [this] { return m_shownKinds; },
        [this](int kind) { return createRow(kind); });
    m_tableView->setCellSizes([this](int kind) { return getRowSize(kind); });
    m_tableView->setTouchPriority(1);
}

/** -1 for none. */
int AllianceTerritoryView::getOpenKind()
{
    const int open = GlobalData::shared()->selectedTerritoryCell;
    // Only values past the last kind are turned into -1; the -1 stored when a row closes passes
    // through unchanged.
    return open < kindCount ? open : -1;
}

/** By what it shows: there can be more of a kind than usual, or less. */
Size AllianceTerritoryView::getRowSize(int kind) const
{
    const float width = byScreen(640, 1536);
    if (kind >= m_shownKinds || kind != getOpenKind())
        return {width, byScreen(90.f, 180.f)};
    // Rounds up, so five entries make three pairs and a height of 1420 or 2720.
    const auto pairs = static_cast<float>((getEntries(kind).size() + 1) / 2);
    return {width, byScreen(pairs * 420 + 160, pairs * 800 + 320)};
}

TableViewCell* AllianceTerritoryView::createRow(int kind)
{
    const bool isOpen = kind == getOpenKind();
    // The fortress row picks its tip by whether the player came from a tile, the other rows by
    // whether a fortress is finished.
    auto* row = m_tableView->cell<AllianceTerritoryInfoCell>(
        kind, isOpen, kind == fortresses ? m_fromTile : m_fortressReady);
    if (!isOpen)
        return row;
    const Entries& entries = getEntries(kind);
    // With an odd number of entries the last pair gets null as its second, and the cell hides that
    // slot.
    for (size_t i = 0; i < entries.size(); i += 2)
        row->bind(m_tileIndex, entries[i], i + 1 < entries.size() ? entries[i + 1].getObject() : nullptr);
    return row;
}

void AllianceTerritoryView::refresh(RefObject* /*kind*/)
{
    // Opening one row closes another and changes both heights, so all rows are loaded again; the
    // kind in the notice is not needed, as getOpenKind reads it from GlobalData.
    m_tableView->reloadData();
}

void AllianceTerritoryView::onTipBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftSingleFAQ("45208");
}
