/*
 * Runs the detail popup of a territory building around the map's own tile record. Opening it asks
 * the server for the detail; the reply is written into that tile and into the rows, and
 * refreshView then draws from both. The tile is looked up again for each use and no pointer to it
 * is kept, since the map can drop it meanwhile. Live popups also redraw in each frame, except
 * while a request is under way. Removal passes two questions before its command is sent.
 */
#include "view/popup/alliance/TerritoryDetailFrame.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/ParticleFireAni.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "Net/command/TerritoryMapCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/TerritoryRecords.h"
#include "scene/world/TileActions.h"
#include "view/popup/alliance/AllianceWarDetailView.h"
#include "view/popup/alliance/TerritoryDetailRow.h"
#include "view/popup/alliance/TerritoryGround.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace
{
/** Who may remove a building, and what others are told. */
struct RemovalRight
{
    int rank;
    const char* hint;
};

// Fortress and banner need the leader's rank, other kinds one rank less. refreshView enables the
// button by this rank and ccTouchEnded picks the hint by it, so both stay in step.
RemovalRight rightToRemove(WorldCityType kind)
{
    switch (kind)
    {
    case WorldCityType::fortress:
        return {AllianceInfo::leaderRank, "115492"};
    case WorldCityType::banner:
        return {AllianceInfo::leaderRank, "115529"};
    default:
        return {AllianceInfo::leaderRank - 1, "115286"};
    }
}

// Returns a new command that the caller must send and release, or null for a kind that can't be
// removed here. The main index is sent, whichever of the building's tiles was opened. Mind that
// the fortress command takes the point before the uid.
CommandBase* createRemoval(const WorldCityInfo& tile, const std::string& uid)
{
    const unsigned point = tile.getMainIndex();
    switch (tile.cityType)
    {
    case WorldCityType::fortress:
        return new WorldAllianceAreaCancelCommand(point, uid);
    case WorldCityType::superMine:
        return new WorldTerritoryResCancelCommand(uid, point, tile.superMineInfo.resourceType);
    case WorldCityType::tower:
        return new WorldTowerCancelCommand(uid, point);
    case WorldCityType::warehouse:
        return new WorldTerritoryWarehouseCancelCommand(uid, point);
    case WorldCityType::banner:
        return new WorldTerritoryBannerCancelCommand(uid, point);
    default:
        return nullptr;
    }
}
} // namespace

TerritoryDetailFrame::TerritoryDetailFrame() = default;
TerritoryDetailFrame::~TerritoryDetailFrame() = default;

bool TerritoryDetailFrame::open(const WorldCityInfo& tile, const Form& form)
{
    PopupBaseView::init();
    // Copied before anything is built: the picture, the list, the observer and onEnter read it
    // from here.
    m_form = form;
    // Kind, index and server together identify the building. findTile compares all three, so they
    // must be set before it is first called below.
    m_kind = tile.cityType;
    m_tileIndex = tile.cityIndex;
    m_serverId = tile.serverId;
    useSheets(this, form.sheets);
    setIsHDPanel(true);
    fitToWindow(CCBLoadFile("TerritoryInfoDetailView", this, this));
    CCCommonUtils::setButtonTitle(m_withdrawBtn, localText("115343"));
    m_withdrawBtn->setVisible(true);
    // Stays disabled until refreshView has found the tile and checked alliance and rank.
    m_withdrawBtn->setEnabled(false);
    addTerritoryGround(m_bgNode);
    m_fireNode1->addChild(ParticleFireAni::create());
    m_fireNode2->addChild(ParticleFireAni::create());
    addPicture();
    // Comes after fitToWindow, which may still change the height of m_infoList.
    addList();

    touchesOnStage(this, 2, Swallow::no);
    observeOnStage(this, form.rowTapped, &TerritoryDetailFrame::onCellClick);
    if (form.isLive)
        tickOnStage(this, &TerritoryDetailFrame::update, 0);
    // Another kingdom's building, or one that the map no longer knows, is not asked for; the popup
    // then draws at once what there is.
    const bool isAsked = WorldController::isInSelfServer(m_serverId) && findTile();
    if (isAsked)
    {
        m_ring.spinIn(m_infoList);
        requestDetail();
        m_isRequesting = false; // a push before the first reply is shown
    }
    // Otherwise the first drawing is left to onDetailCallback, so old map data doesn't flash up
    // before the reply.
    if (!isAsked || form.showsMapFirst)
        refreshView();
    return true;
}

// On an HD pad the popup just takes the window's size. Elsewhere the extra height goes to the
// list: with 100.7 to spare it grows downward by 100, and the bottom node and the background move
// down by the same 100 to stay in line with it.
void TerritoryDetailFrame::fitToWindow(const Node* root)
{
    if (isHD())
    {
        setContentSize(Director::shared()->getWinSize());
        return;
    }
    if (root)
        setContentSize(root->getContentSize());
    const float extra = std::trunc(getExtendHeight());
    growDownward(m_infoList, extra);
    m_bottomNode->moveBy(0, -extra);
    m_bgNode->moveBy(0, -extra);
}

void TerritoryDetailFrame::addPicture()
{
    if (m_form.picture.empty())
        return;
    m_picNode->setScale(byScreen(m_form.pictureScale, m_form.padPictureScale));
    m_picNode->addChild(CCLoadSprite::createSprite(m_form.picture));
}

void TerritoryDetailFrame::addList()
{
    const Size closed = byScreen(Size(620, 125), Size(1470, 250));
    // Both callbacks read m_rows whenever the list asks, so each change of m_rows must be followed
    // by reloadInPlace, or the list works with an outdated count.
    m_list = ListView::in(
        m_infoList, closed, [this] { return m_rows.size(); }, [this](int i) { return fillRow(i); });
    m_list->setCellSizes(
        [this, closed](int i)
        {
            const YuanJunInfo& row = *m_rows[i];
            // On a phone a closed row is 125 high; one that is open with an open height of 220
            // takes 345.
            return Size(closed.width, closed.height + (row.getOpen() ? getOpenHeight(row) : 0));
        });
    m_list->setTouchPriority(1);
}

bool TerritoryDetailFrame::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_picNode, m_bottomNode, m_fireNode1, m_fireNode2, m_bgNode, m_bannerNode,
                 m_withdrawBtn, m_tipBtn, m_titleLabel, m_titleTxt, m_statLabel, m_defLabel1, m_defLabel2,
                 m_troopLabel1, m_troopLabel2, m_timeLabel1, m_timeLabel2, m_speedAddText, m_tipsLabel,
                 m_noDeadLabel);
}

ControlHandler TerritoryDetailFrame::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onWithdrawClick", &TerritoryDetailFrame::onWithdrawClick)
        .does("onTipBtnClick", &TerritoryDetailFrame::onTipBtnClick);
}

void TerritoryDetailFrame::onEnter()
{
    UIComponent::getInstance()->showPopupView(HudModes::ownTitle, true);
    PopupBaseView::onEnter();
    loadSheets(m_form.sheets);
    // The list must exist by now, so open has to run before the popup enters the stage.
    m_list->reloadInPlace();
}

// The building

/** A tile keeps parts of what stood there before, so a building that has gone is told by the kind. */
WorldCityInfo* TerritoryDetailFrame::findTile() const
{
    WorldCityInfo* tile = WorldController::getInstance()->findTile(m_tileIndex);
    // The index alone is not enough: the tile must still hold the same kind of building in the
    // same kingdom.
    const bool isThere = tile && tile->cityType == m_kind && tile->serverId == m_serverId;
    // A tile of the right kind but without a building record counts as gone. Callers therefore
    // dereference findTerritoryBuilding on the result without a check.
    return isThere && findTerritoryBuilding(*tile) ? tile : nullptr;
}

bool TerritoryDetailFrame::isOfOwnAlliance(const WorldCityInfo& tile)
{
    return tile.territoryAllianceId == AllianceInfo::own().uid;
}

void TerritoryDetailFrame::requestDetail()
{
    const WorldCityInfo* tile = findTile();
    if (!tile || !WorldController::isInSelfServer(m_serverId))
        return;
    // Failure and success share one callback, so the waiting ring goes away in both cases. While
    // m_isRequesting is set, update does nothing.
    request(this, new AllianceTerritoryDetailCommand(tile->getMainIndex()))
        .sets(m_isRequesting)
        .orElse(&TerritoryDetailFrame::onDetailCallback)
        .then(&TerritoryDetailFrame::onDetailCallback);
}

/** His row goes at once. After a refusal or a lost answer the server tells whether he is still there. */
void TerritoryDetailFrame::sendHome(const std::string& march)
{
    // Success needs no handler, as the row has been taken out by then. Only a failure asks for the
    // detail again, which rebuilds the rows.
    request(this, new AllianceTerritoryQianfanCommand(march))
        .orElse(&TerritoryDetailFrame::onNotSentHome)
        .send();
}

void TerritoryDetailFrame::onNotSentHome(RefObject* /*result*/)
{
    requestDetail();
}

// Also called after a failed request, where the object may not be a usable result. The casts then
// give null, and the popup keeps its contents without the ring.
void TerritoryDetailFrame::onDetailCallback(RefObject* object)
{
    m_ring.remove();
    auto* result = dynamic_cast<NetResult*>(object);
    const auto* detail = result && result->getErrorCode() == NetResult::success
                             ? dynamic_cast<ValueDict*>(result->getData())
                             : nullptr;
    if (!detail || !isStillOnMap(this))
        return;
    // If the building has gone, the rows stay as they were, and refreshView below still runs to
    // disable the button.
    if (WorldCityInfo* tile = findTile())
    {
        // Goes into the map's own record and not a copy, because refreshView and the state lines
        // read it from there.
        readTerritoryBuilding(detail, *findTerritoryBuilding(*tile));
        if (hasOwner())
            readTerritoryOccupant(detail, tile->allianceAreaOwnerInfo);
        detail->read("allianceAbbr", tile->territoryAbbr);
        // The reply's name wins, then the popup's usual name. If both are missing the tile keeps
        // the name it had.
        if (!detail->read("name", tile->territoryNickname))
            if (const std::string usual = getUsualName(detail, *tile); !usual.empty())
                tile->territoryNickname = usual;
        m_maxSoldier = detail->getInt("maxSoldier");
        m_alreadySoldier = detail->getInt("alreadySoldier");
        // A reply without this entry leaves the earlier answer standing.
        if (detail->has("allianceId"))
            m_isOwnAlliance = detail->getText("allianceId") == AllianceInfo::own().uid;
        // Must precede readDetail, since readArmy and addPlaces only append; otherwise a second
        // reply would list the players twice.
        m_rows.clear();
        readDetail(detail, *tile);
    }
    refreshView();
}

void TerritoryDetailFrame::refreshView()
{
    WorldCityInfo* tile = findTile();
    // Without a tile the button is disabled, while the title and state lines below keep their last
    // text.
    m_withdrawBtn->setEnabled(tile && isOfOwnAlliance(*tile) &&
                              AllianceInfo::own().rank >= rightToRemove(m_kind).rank);
    if (tile)
    {
        m_titleTxt->setString(
            withoutMarkup(plainLine("(" + tile->territoryAbbr + ")" + tile->territoryNickname)));
        refreshState(*tile, Refresh::full);
    }
    m_list->reloadInPlace();
}

void TerritoryDetailFrame::refreshState(WorldCityInfo& tile, Refresh refresh)
{
    // Set before showState, which draws the lines of m_state.
    m_state = findTerritoryBuilding(tile)->state;
    // Back to the usual colour each time, so that one chosen by showState for an earlier state
    // does not linger.
    m_statLabel->setColor({243, 69, 0});
    showState(tile, refresh);
}

/** Before the first reply the map may know an old state. */
void TerritoryDetailFrame::hideTroops()
{
    if (m_ring.isShown())
        return;
    m_troopLabel1->setVisible(false);
    m_troopLabel2->setVisible(false);
}

void TerritoryDetailFrame::update(float /*seconds*/)
{
    if (m_isRequesting || !isStillOnMap(this))
        return;
    WorldCityInfo* tile = findTile();
    if (!tile)
        return;
    // Reads and clears the shared flag in one step, so a push causes one refresh. The returns
    // above leave it set, so a push that comes during a request is dealt with in a later frame.
    if (std::exchange(WorldController::getInstance()->territoryDetailChanged, false))
        refreshState(*tile, Refresh::quick);
    showNow(*tile);
}

// The list

void TerritoryDetailFrame::readArmy(const ValueDict* detail)
{
    for (ValueDict* entry : detail->records("army"))
    {
        // The list holds the record before it is filled in.
        m_rows.emplace_back(YuanJunInfo::create());
        m_rows.back()->parseInfo(entry);
    }
}

// The kind is stored as the record's index, by which TerritoryDetailRow tells places and the hint
// from players.
YuanJunInfo* TerritoryDetailFrame::createPlace(int kind, bool canUse)
{
    YuanJunInfo* place = YuanJunInfo::create();
    place->setSoldiers(ValueArray::create());
    place->setIndex(kind);
    place->setCanUse(canUse);
    return place;
}

bool TerritoryDetailFrame::isPlayerThere() const
{
    return std::ranges::any_of(m_rows, [](const CCSafeObject<YuanJunInfo>& row)
                               { return row->getUid() == player().uid; });
}

// Must follow readArmy, as it fills up from the number of rows. With a capacity of 10 and 7
// players it adds 3 places and the hint; with 10 players, just the hint. The places are locked
// when the troops reach the limit, say 5000 of 5000, but a limit of 0 never locks them.
void TerritoryDetailFrame::addPlaces()
{
    const bool isFull = m_maxSoldier != 0 && m_alreadySoldier >= m_maxSoldier;
    const bool canUse = !isPlayerThere();
    // Both are cast to int because an unsigned difference would wrap round when there are more
    // rows than capacity.
    for (int left = static_cast<int>(AllianceWarDetailView::getCapacity()) - static_cast<int>(m_rows.size());
         left > 0; --left)
        m_rows.emplace_back(
            createPlace(isFull ? TerritoryDetailRow::lockedPlace : TerritoryDetailRow::freePlace, canUse));
    m_rows.emplace_back(createPlace(TerritoryDetailRow::scienceHint, false));
}

void TerritoryDetailFrame::replaceByPlace(RefObject* uid, int rowsBehind)
{
    if (!uid)
        return;
    const auto member = std::ranges::find(m_rows, textIn(uid),
                                          [](const CCSafeObject<YuanJunInfo>& row) { return row->getUid(); });
    if (member != m_rows.end())
        m_rows.erase(member);
    // Worked out after the erase, which invalidates iterators. Take 3 players, 2 places and the
    // hint, with rowsBehind 3: one player goes, 5 rows are left, and the new place lands at index
    // 2, right behind the other players. The minimum keeps a short list from being left at its
    // front end.
    const auto place = m_rows.end() - std::min<ptrdiff_t>(rowsBehind, std::ssize(m_rows));
    // Asked after the erase, so when the player himself has left, the place is one he can use
    // again.
    m_rows.emplace(place, createPlace(TerritoryDetailRow::freePlace, !isPlayerThere()));
    m_list->reloadInPlace();
}

// Flips the open state of the first row whose key matches; an unknown key changes nothing. The
// reload makes the list ask for the row heights again.
void TerritoryDetailFrame::onCellClick(RefObject* key)
{
    if (!key)
        return;
    const auto row = std::ranges::find(m_rows, textIn(key),
                                       [this](const CCSafeObject<YuanJunInfo>& each)
                                       { return m_form.byMarch ? each->getUuid() : each->getUid(); });
    if (row != m_rows.end())
        (*row)->setOpen(!(*row)->getOpen());
    m_list->reloadInPlace();
}

// Removing the building

bool TerritoryDetailFrame::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Claims each touch so that ccTouchEnded is called. As touches are not swallowed, the rows and
    // buttons still get theirs.
    return true;
}

/** The disabled button says nothing itself. */
void TerritoryDetailFrame::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    const RemovalRight right = rightToRemove(m_kind);
    const bool hasHint = m_form.hintsAbroad || WorldController::isInSelfServer(m_serverId);
    // The rank test is the reverse of the one in refreshView, so nobody who may remove the
    // building sees the hint. At one rank below the leader, a fortress gives the hint and a tower
    // does not.
    if (hasHint && AllianceInfo::own().rank < right.rank && isTouchInside(m_withdrawBtn, touch))
        CCCommonUtils::flyHint("", "", localText(right.hint), 3, 0, true);
}

// First of three steps, followed by secondConfirm and withdraw. Each looks the tile up anew,
// because the building may go while a question is open.
void TerritoryDetailFrame::onWithdrawClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (const WorldCityInfo* tile = findTile())
        YesNoDialog::marchAlertShow(textWithNames(m_form.removeText, {tile->territoryNickname}),
                                    VoidCallback::create(this, &TerritoryDetailFrame::secondConfirm),
                                    nullptr);
    else // it has gone meanwhile
        closeSelf();
}

void TerritoryDetailFrame::secondConfirm()
{
    if (const WorldCityInfo* tile = findTile())
        YesNoDialog::marchAlertShow(textWithNames(m_form.removeAgainText, {tile->territoryNickname}),
                                    VoidCallback::create(this, &TerritoryDetailFrame::withdraw), nullptr);
    else
        closeSelf();
}

void TerritoryDetailFrame::withdraw()
{
    WorldCityInfo* tile = findTile();
    if (!tile)
        return closeSelf();
    std::string uid = findTerritoryBuilding(*tile)->uid;
    WorldCityInfo* main = WorldController::getInstance()->findTile(tile->getMainIndex());
    // A side tile may lack the uid; the main tile's record then supplies it. The main tile itself
    // may be unknown to the map, in which case the uid stays empty.
    if (const auto* building = main ? findTerritoryBuilding(*main) : nullptr; building && uid.empty())
        uid = building->uid;
    // For a kind without a removal command nothing is sent and the popup stays open.
    if (CommandBase* command = createRemoval(*tile, uid))
    {
        command->sendAndRelease();
        // Closes this popup as well, so nothing may use its members after this.
        PopupViewController::getInstance()->removeAllPopupView();
    }
}

void TerritoryDetailFrame::onTipBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftSingleFAQ("45208");
}
