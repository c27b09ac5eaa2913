/*
 * Shows an alliance's mine in two guises, chosen by its state: under construction with defence and
 * troops, or standing with what is left in it and what the player's own march gathers. readDetail
 * fills the rows first, and readOwnMarch then looks through them for the player's march and keeps
 * its numbers in m_march. showState writes the texts from these, and showNow reckons the running
 * values from the stored start times and speeds. It changes none of them, so it can be repeated at
 * will.
 */
#include "view/popup/alliance/TerritoryResourceDetailView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "model/AllianceTerritoryInfo.h"
#include "model/Clamped.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <cmath>

namespace
{
std::string nameOf(WorldResourceType resource)
{
    return AllianceTerritoryInfo::getSuperMineName(static_cast<int>(resource));
}

/** By WorldResourceType. */
std::string pictureOf(WorldResourceType resource)
{
    static constexpr const char* pictures[] = {"territory_resource_wood.png", "territory_resource_stone.png",
                                               "territory_resource_iron.png", "territory_resource_food.png"};
    // The pictures lie in the order of the enum. A negative or unknown resource becomes a number
    // past the end and gets an empty name.
    const auto kind = static_cast<size_t>(resource);
    return kind < std::size(pictures) ? pictures[kind] : "";
}

std::string outOf(double part, int whole)
{
    return CC_ITOA(part) + ("/" + std::to_string(whole));
}
} // namespace

// A row

TerritoryResourceDetailCell* TerritoryResourceDetailCell::create(YuanJunInfo* info, const Building& building,
                                                                 WorldResourceType resource)
{
    return createWith<TerritoryResourceDetailCell>(&TerritoryResourceDetailCell::init, info, building,
                                                   resource);
}

bool TerritoryResourceDetailCell::init(YuanJunInfo* info, const Building& building,
                                       WorldResourceType resource)
{
    // Set before the base class runs, because getPlaceText needs it and the base may ask for that
    // text on the way.
    m_resource = resource;
    return TerritoryTroopsRow::init(info, building);
}

void TerritoryResourceDetailCell::setData(YuanJunInfo* info, const Building& building,
                                          WorldResourceType resource)
{
    // As in init, the resource has to be in place before the base class fills the row.
    m_resource = resource;
    TerritoryTroopsRow::setData(info, building);
}

std::string TerritoryResourceDetailCell::getPlaceText() const
{
    // Until the mine stands a free place is for builders, afterwards for gatherers; both texts
    // name the resource.
    const bool isBuilt =
        m_building.state != AAreaState::building && m_building.state != AAreaState::unfinished;
    return localText(isBuilt ? "115482" : "115480", {nameOf(m_resource)});
}

std::string TerritoryResourceDetailCell::getStatusText() const
{
    return m_building.state == AAreaState::building    ? localText("115305")
           : m_building.state == AAreaState::depleting ? localText("115380")
                                                       : "";
}

// The popup

TerritoryResourceDetailView* TerritoryResourceDetailView::create(const WorldCityInfo& tile)
{
    return createWith<TerritoryResourceDetailView>(&TerritoryResourceDetailView::init, tile);
}

bool TerritoryResourceDetailView::init(const WorldCityInfo& tile)
{
    // Comes before open, whose picture depends on it, as does the name from getUsualName.
    m_resource = tile.superMineInfo.resourceType;
    if (!open(tile, {.picture = pictureOf(m_resource),
                     .padPictureScale = 1.5f,
                     .rowTapped = TerritoryResourceDetailCell::tapped,
                     .byMarch = true,
                     .isLive = true}))
        return false;
    observeOnStage(this, TerritoryResourceDetailCell::sentHome,
                   &TerritoryResourceDetailView::qianFanCallBack);
    return true;
}

std::string TerritoryResourceDetailView::getUsualName(const ValueDict* /*detail*/,
                                                      const WorldCityInfo& /*tile*/) const
{
    return nameOf(m_resource);
}

void TerritoryResourceDetailView::readDetail(const ValueDict* detail, WorldCityInfo& tile)
{
    readArmy(detail);
    // Has to follow readArmy, since it searches the rows.
    readOwnMarch();
    SuperMineInfo& mine = tile.superMineInfo;
    detail->read("tq", mine.quantity);
    const AAreaState state = mine.state;
    // Ends here for a mine under construction, so its building speed and start don't pass for
    // those of the gathering.
    if (state == AAreaState::building || state == AAreaState::unfinished)
        return addPlaces();
    // Once it stands, the same two tell of the gathering.
    if (detail->has("buildingSpd"))
        mine.gatherSpeed = mine.buildingSpeed;
    // Taken over only if this record brought it, so a start left from the construction is not
    // mistaken for one of the gathering. The value comes from the mine, where it must have been
    // read in before.
    if (detail->has("startTime"))
        mine.gatherStartTime = mine.startTime;
    // A standing mine without troops shows a single free place; once there is any row, none is
    // added.
    if ((state == AAreaState::ungarrisoned || state == AAreaState::damaged) && m_rows.empty())
        m_rows.emplace_back(createPlace(TerritoryDetailRow::freePlace, true));
}

void TerritoryResourceDetailView::readOwnMarch()
{
    // Cleared first, so a march that has gone home leaves no old numbers: all are zero then, and
    // so is what is gathered.
    m_march = {};
    for (const YuanJunInfo* troops : m_rows)
    {
        // Should the player have several rows here, the last one whose march is found counts.
        if (troops->getUid() != player().uid)
            continue;
        const MarchInfo* march = WorldController::getInstance()->findMarch(troops->getUuid());
        // The times are divided by 1000 to match the seconds of serverTime, against which
        // getGathered sets them.
        if (march)
            m_march = {march->speed, march->digStartTime / 1000, march->changeCollectSpdTime / 1000,
                       march->load, march->collected};
    }
}

void TerritoryResourceDetailView::showState(WorldCityInfo& tile, Refresh refresh)
{
    // Just here is the troop line left over: a mine being built needs it beside the countdown, a
    // standing one for what is gathered.
    if (m_state == AAreaState::unfinished)
        hideTroops();
    switch (m_state)
    {
    case AAreaState::building:
    case AAreaState::unfinished:
        return showBuilding(tile);
    case AAreaState::ungarrisoned:
    case AAreaState::damaged:
    case AAreaState::depleting:
        return showGathering(tile, refresh);
    // In the remaining states the labels stay as they are.
    default:
        break;
    }
}

void TerritoryResourceDetailView::showBuilding(const WorldCityInfo& tile)
{
    const bool isGrowing = m_state == AAreaState::building;
    const SuperMineInfo& mine = tile.superMineInfo;
    m_statLabel->setString(localText(isGrowing ? "115305" : "115306"));
    // The hint for a halted construction names the territory, the other one needs no name.
    m_tipsLabel->setString(isGrowing ? localText("115321") : localText("115479", {tile.territoryNickname}));
    m_defLabel1->setString(localText("115345", {""}));
    m_defLabel2->setString(outOf(mine.currentDefence, mine.maxDefence));
    // The countdown takes the last line.
    (isGrowing ? m_troopLabel1 : m_timeLabel1)->setString(localText("115317", {""}));
    (isGrowing ? m_troopLabel2 : m_timeLabel2)->setString(outOf(m_alreadySoldier, m_maxSoldier));
}

void TerritoryResourceDetailView::showGathering(const WorldCityInfo& tile, Refresh refresh)
{
    const bool isFull = refresh == Refresh::full;
    m_statLabel->setString(localText(m_state == AAreaState::depleting ? "115380" : "115381"));
    m_tipsLabel->setString(localText(isFull ? "115481" : "114481"));
    m_defLabel1->setString(localText("115382"));
    m_defLabel2->setString(CC_CMDITOA(tile.superMineInfo.quantity));
    m_troopLabel1->setString(localText("108868", {""}));
    m_timeLabel1->setString(localText(isFull ? "115491" : "108869", {""}));
    // Hidden first, because showSpeed brings it back only if there is a bonus; one from an earlier
    // refresh would stay otherwise.
    m_speedAddText->setVisible(false);
    if (m_state == AAreaState::depleting)
    {
        // The amount last reported, until showNow puts the running one in its place.
        m_troopLabel2->setString(CC_CMDITOA(m_march.collected));
        return showSpeed();
    }
    // Nobody gathers in the other two states, so amount and speed are plain zeros.
    m_troopLabel2->setString("0");
    m_timeLabel2->setString("0");
}

/** The server tells only the whole speed. */
void TerritoryResourceDetailView::showSpeed()
{
    const double speed = std::round(m_march.speed * 3600);
    // The whole speed is the base times this factor, so dividing by it gives the base. A speed of
    // 1 per second is 3600 an hour; with an effect of 20 the factor is 1.2, the base 3000 and the
    // bonus 600.
    const double factor = 1 + CCCommonUtils::getEffectValueByNum(EffectId::gatheringSpeed) / 100.0;
    const int bonus = static_cast<int>(std::lround(speed - speed / factor));
    // Got by subtraction and not rounded by itself, so that the two numbers shown add up to the
    // whole speed.
    m_timeLabel2->setString(CC_CMDITOA(static_cast<int>(speed) - bonus));
    if (bonus == 0)
        return;
    m_speedAddText->setVisible(true);
    m_speedAddText->setString("+ " + CC_CMDITOA(bonus) + "/h");
    m_speedAddText->setColor({52, 200, 13});
    // Measured after the text is set, since the bonus stands 10 to the right of wherever the
    // number ends.
    const float width = m_timeLabel2->getShownSize().width;
    m_speedAddText->setPositionX(m_timeLabel2->getPositionX() + width + 10);
}

void TerritoryResourceDetailView::showNow(WorldCityInfo& tile)
{
    const SuperMineInfo& mine = tile.superMineInfo;
    const double now = serverTime();
    if (m_state == AAreaState::building)
    {
        // From 200 with a speed of 2, half a minute makes 260, and the maximum ends the growth.
        const double defence = mine.currentDefence + mine.buildingSpeed * (now - mine.startTime);
        m_defLabel2->setString(outOf(std::min<double>(defence, mine.maxDefence), mine.maxDefence));
        m_timeLabel1->setString(localText("115305") + ": ");
        m_timeLabel2->setString(CC_SECTOA(static_cast<int>(std::max(mine.updateTime - now, 0.0))));
    }
    else if (m_state == AAreaState::depleting)
    {
        // What is left falls by the mine's own gathering speed, while the line below it counts by
        // the speed of the player's march; the two need not change alike.
        const double left = mine.quantity - mine.gatherSpeed * (now - mine.gatherStartTime);
        m_troopLabel2->setString(CC_CMDITOA(getGathered(now)));
        m_defLabel2->setString(CC_CMDITOA(clamped<int>(std::max(left, 0.0))));
    }
}

int TerritoryResourceDetailView::getGathered(double now) const
{
    // After a change of speed, `collected` holds what was gathered up to then, and the new speed
    // counts from that moment. With 500 collected and a speed of 2 for 100 seconds that makes 700,
    // of which a load of 600 lets him carry 600.
    const double amount = m_march.speedChangeTime == 0
                              ? m_march.speed * (now - m_march.startTime)
                              : m_march.collected + m_march.speed * (now - m_march.speedChangeTime);
    // A clock that lags behind the start would give a negative amount, which becomes 0. The upper
    // bound is kept from going below the lower one, as std::clamp requires.
    return static_cast<int>(std::clamp<double>(amount, 0, std::max(m_march.load, 0)));
}

// The list

TableViewCell* TerritoryResourceDetailView::fillRow(int index)
{
    return m_list->cell<TerritoryResourceDetailCell>(
        m_rows[index], TerritoryTroopsRow::Building{m_state, m_tileIndex, m_kind, m_isOwnAlliance},
        m_resource);
}

float TerritoryResourceDetailView::getOpenHeight(const YuanJunInfo& row) const
{
    // Leaves room for the button wherever canSendHome allows it.
    return TerritoryDetailRow::getSoldiersHeight(row, TerritoryTroopsRow::canSendHome(row, m_isOwnAlliance));
}

/** Before the last two, of which one is the hint. */
void TerritoryResourceDetailView::qianFanCallBack(RefObject* uid)
{
    const WorldCityInfo* tile = findTile();
    // The tile is looked up anew and may be gone. In a standing mine nobody's row is turned into a
    // place here.
    if (tile && tile->superMineInfo.state == AAreaState::building)
        replaceByPlace(uid, 2);
}
