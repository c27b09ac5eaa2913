/*
 * Turns the state of a building into the texts, countdown and rows of its popup, mostly by tables:
 * a line of texts for a state, and in it a hint for a kind of building. readDetail takes in the
 * detail record, which brings the rows and the troop counts, and showState writes what holds until
 * the next refresh. showNow reckons what runs with the clock and overwrites some of the same
 * labels, so both must agree on which label serves for what. When a row announces that a member
 * was sent home, the popup puts a place where his troops were.
 */
#include "view/popup/alliance/TerritoryInfoDetailView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/TerritoryRecords.h"
#include "model/WorldCityInfo.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

namespace
{
/** A text for each kind of building; null where there is none. */
struct ByKind
{
    // The tables below fill these four by position, so their order may not change without them.
    const char* fortress = nullptr;
    const char* banner = nullptr;
    const char* tower = nullptr;
    const char* warehouse = nullptr;

    // showState and showNow test the result for null and then leave the defence alone.
    // getPlaceText and getUsualName pass it straight to localText, so they rely on the kind being
    // one of the four.
    const char* of(WorldCityType kind) const
    {
        switch (kind)
        {
        case WorldCityType::fortress:
            return fortress;
        case WorldCityType::banner:
            return banner;
        case WorldCityType::tower:
            return tower;
        case WorldCityType::warehouse:
            return warehouse;
        default:
            return nullptr;
        }
    }
};

// How showNow gets the defence: the value last read, the maximum, or the value last read with
// speed times elapsed time added or taken away. It also decides whether there is a countdown.
enum class Defence
{
    stays,
    isWhole,
    grows,
    falls
};

/** What the popup says of a building in one state. Turrets and warehouses know only the first two. */
struct StateLines
{
    const char* name;
    ByKind hint;
    const char* troops;
    Defence defence;

    /** While it changes there is a countdown, in the place where the troops stand otherwise. */
    bool hasCountdown() const { return defence == Defence::grows || defence == Defence::falls; }
};

constexpr const char* razedByOthers = "115347"; // the name of the last one, of another alliance's building

/** By AAreaState. */
constexpr StateLines states[] = {
    {"115305", {"115321", "115321", "115321", "115321"}, "115317", Defence::grows},
    {"115306", {"115322", "115526", "115407", "115468"}, "115317", Defence::stays},
    {"115346", {"115326", "115326"}, "115320", Defence::isWhole},
    {"115308", {"115327", "115530"}, "115320", Defence::isWhole},
    {"115309", {"115324", "115531"}, "115318", Defence::stays},
    {"115310", {"115323", "115323"}, "115318", Defence::grows},
    {"115311", {"115325", "115532"}, "115319", Defence::falls},
};

// The cast makes a negative state a huge number, so one comparison turns away both ends. With
// seven lines, 6 is the last state that has one and 7 gives null; a new state needs its line at
// its own number.
const StateLines* linesOf(AAreaState state)
{
    const auto number = static_cast<size_t>(state);
    return number < std::size(states) ? &states[number] : nullptr;
}

std::string outOf(double part, int whole)
{
    return CC_ITOA(part) + ("/" + std::to_string(whole));
}

// Just the state in which the defence falls has two names, one for the own alliance's building and
// one for another's.
std::string nameOf(const StateLines& lines, bool isOwn)
{
    return localText(lines.defence == Defence::falls && !isOwn ? razedByOthers : lines.name);
}
} // namespace

// A row

TerritoryInfoDetailCell* TerritoryInfoDetailCell::create(YuanJunInfo* info, const Building& building)
{
    return createWith<TerritoryInfoDetailCell>(&TerritoryInfoDetailCell::init, info, building);
}

/** What troops would do there. In turrets and warehouses that is the same in every state. */
std::string TerritoryInfoDetailCell::getPlaceText() const
{
    using enum AAreaState;
    static constexpr ByKind build = {"115328", "115525", "115408", "115447"};
    static constexpr ByKind defend = {"115330", "115528", "115408", "115447"};
    static constexpr ByKind repair = {"115329", "115533", "115408", "115447"};
    const AAreaState state = m_building.state;
    // A fortress gets "115328" while it is built or unfinished, "115329" when damaged or under
    // repair, and "115330" in whatever state is left.
    const ByKind& texts = state == building || state == unfinished ? build
                          : state == damaged || state == repairing ? repair
                                                                   : defend;
    return localText(texts.of(m_building.kind));
}

std::string TerritoryInfoDetailCell::getStatusText() const
{
    // The first three take their name from the table that the popup's title line uses, so row and
    // popup read alike. linesOf is used without a test here, which holds as long as these states
    // keep their lines. In the states not listed the row has no status.
    switch (m_building.state)
    {
    case AAreaState::building:
    case AAreaState::garrisoned:
    case AAreaState::repairing:
        return localText(linesOf(m_building.state)->name);
    case AAreaState::depleting:
        return localText(razedByOthers);
    default:
        return "";
    }
}

bool TerritoryInfoDetailCell::hasHomeButton() const
{
    // It is the troops' alliance that counts here, not the building's.
    return m_info->getAllianceId() == AllianceInfo::own().uid;
}

// The popup

TerritoryInfoDetailView* TerritoryInfoDetailView::create(const WorldCityInfo& tile)
{
    return createWith<TerritoryInfoDetailView>(&TerritoryInfoDetailView::init, tile);
}

bool TerritoryInfoDetailView::init(const WorldCityInfo& tile)
{
    const bool isWarehouse = tile.cityType == WorldCityType::warehouse;
    const char* picture = isWarehouse                                ? "territory_warehouse0.png"
                          : tile.cityType == WorldCityType::fortress ? "territory_building_lv1.png"
                                                                     : "territory_tower0.png";
    // A banner shares the turret's picture. `byMarch` goes with the notice of these rows, which
    // tells a march's uuid and not a player's uid. If open fails, init ends before it starts to
    // observe anything.
    if (!open(tile, {.picture = picture,
                     .pictureScale = isWarehouse ? 1 : 1.2f,
                     .padPictureScale = isWarehouse ? 2 : 1.8f,
                     .sheets = {7, 504, 500, 208},
                     .rowTapped = TerritoryInfoDetailCell::tapped,
                     .byMarch = true,
                     .isLive = true,
                     .showsMapFirst = true,
                     .removeAgainText = tile.cityType == WorldCityType::fortress ? "115490" : "115355"}))
        return false;
    observeOnStage(this, TerritoryInfoDetailCell::sentHome, &TerritoryInfoDetailView::qianFanCallBack);
    return true;
}

std::string TerritoryInfoDetailView::getUsualName(const ValueDict* detail, const WorldCityInfo& tile) const
{
    static constexpr ByKind names = {"115312", "115534", "115406", "115364"};
    const bool isNumbered =
        tile.cityType != WorldCityType::banner && tile.cityType != WorldCityType::warehouse;
    // The names of a fortress and a turret carry their number, so without "count" there is no name
    // to give yet. A banner and a warehouse are named even then.
    if (!detail->has("count") && isNumbered)
        return "";
    return localText(names.of(tile.cityType), {std::to_string(detail->getInt("count"))});
}

void TerritoryInfoDetailView::readDetail(const ValueDict* detail, WorldCityInfo& tile)
{
    // Set before the early return below, so that even a record without an alliance lets showState
    // write the counts.
    m_knowsTroops = true;
    detail->read("flag", tile.bannerInfo.flag);
    m_totalTroops = 0;
    const ValueDict* owner = detail->getDict("owner");
    const std::string& ownAlliance = AllianceInfo::own().uid;
    // Another alliance's building that nobody holds has no rows to tell of, nor has one without an
    // alliance. The total was reset above and stays 0.
    if (!detail->has("allianceId") || (!m_isOwnAlliance && !owner))
        return;

    const std::string troopsOf = owner ? owner->getText("allianceId") : "";
    // Owners without an alliance count as own just when the owner is the player himself. With no
    // owner at all the result is false.
    const bool isOwnTroops =
        troopsOf.empty() ? owner && owner->getText("uid") == player().uid : troopsOf == ownAlliance;
    // Who stands in another alliance's building is listed only if the troops are the player's own
    // or his alliance's.
    if (m_isOwnAlliance || isOwnTroops)
        readArmy(detail);
    // Places are offered in the own alliance's building while it is empty or held by its own
    // people, but not while others are in it.
    if (m_isOwnAlliance && (!owner || troopsOf == ownAlliance))
        addPlaces();
    // Sums the whole "army" record, whether or not its troops became rows above, because showState
    // shows the total even to those who may not see the list.
    if (findTerritoryBuilding(tile)->state == AAreaState::depleting &&
        (m_kind == WorldCityType::fortress || m_kind == WorldCityType::banner))
        for (const ValueDict* troops : detail->records("army"))
            m_totalTroops += troops->getInt("totalTroops");
}

void TerritoryInfoDetailView::showState(WorldCityInfo& tile, Refresh refresh)
{
    // A state without a line leaves the texts as they were.
    if (const StateLines* lines = linesOf(m_state))
    {
        m_statLabel->setString(nameOf(*lines, isOfOwnAlliance(tile)));
        // Without a hint the defence is not written either. That is the case for a turret or
        // warehouse in any state after the first two.
        if (const char* hint = lines->hint.of(m_kind))
        {
            const TerritoryBuildingInfo& building = *findTerritoryBuilding(tile);
            m_tipsLabel->setString(localText(hint));
            m_defLabel1->setString(localText("115345", {""}));
            m_defLabel2->setString(outOf(building.currentDefence, building.maxDefence));
        }
        // The time labels are the place for the countdown. While there is one, as for a building
        // that grows, the troops go to the troop labels; otherwise they take the time labels and
        // the troop line is hidden.
        const bool hasCountdown = lines->hasCountdown();
        if (!hasCountdown)
            hideTroops();
        (hasCountdown ? m_troopLabel1 : m_timeLabel1)->setString(localText(lines->troops, {""}));
        // Stays empty until readDetail has run, so the popup doesn't show a count that it can't
        // know yet.
        std::string troops;
        if (m_knowsTroops)
            troops = m_state == AAreaState::depleting ? CC_ITOA(m_totalTroops)
                                                      : outOf(m_alreadySoldier, m_maxSoldier);
        (hasCountdown ? m_troopLabel2 : m_timeLabel2)->setString(troops);
    }
    // Comes after the hint, because showFlag replaces that text by one with the flag's name.
    if (m_kind == WorldCityType::banner)
        showFlag(tile, refresh);
}

/** The alliance's own banner flies only while it is whole. */
void TerritoryInfoDetailView::showFlag(const WorldCityInfo& tile, Refresh refresh)
{
    const BannerInfo& banner = tile.bannerInfo;
    const bool flies = !isOfOwnAlliance(tile) || banner.currentDefence == banner.maxDefence;
    m_bannerNode->setVisible(flies);
    if (!flies)
        return;
    // A refresh adds a new flag, so without this they would pile up on the node.
    m_bannerNode->removeAllChildren();
    Sprite* flag = CCLoadSprite::createSprite(banner.flag + ".png");
    m_bannerNode->addChild(flag);
    m_tipsLabel->setString(localText("115527", {localText(banner.flag)}));
    const Point beside(byScreen(30, 72), 0);
    // Half the flag's width as drawn: 80 wide at a scale of 1 gives 40. The label is placed from
    // the banner's node and not from where it was, so it doesn't wander with repeated refreshes.
    const Point above(0, flag->getContentSize().width / 2 * flag->getScaleX());
    m_tipsLabel->setPosition(m_bannerNode->getPosition() + (refresh == Refresh::full ? beside : above));
}

void TerritoryInfoDetailView::showNow(WorldCityInfo& tile)
{
    const StateLines* lines = linesOf(m_state);
    // The same test as in showState, so that no number appears where its label was not set.
    if (!lines || !lines->hint.of(m_kind))
        return;
    const TerritoryBuildingInfo& building = *findTerritoryBuilding(tile);
    const double now = serverTime();
    // currentDefence is taken as the value at startTime. From 100 with a speed of 0.5, 60 seconds
    // change it by 30: to 130 where it grows, to 70 where it falls, held between 0 and the
    // maximum.
    const double change = building.buildingSpeed * (now - building.startTime);
    // A copy, so the building keeps its base value and repeated calls don't add the change twice.
    double defence = building.currentDefence;
    if (lines->defence == Defence::isWhole)
        defence = building.maxDefence;
    else if (lines->defence == Defence::grows)
        defence = std::min<double>(defence + change, building.maxDefence);
    else if (lines->defence == Defence::falls)
        defence = std::max(defence - change, 0.0);
    m_defLabel2->setString(outOf(defence, building.maxDefence));
    if (!lines->hasCountdown())
        return;
    m_timeLabel1->setString(nameOf(*lines, isOfOwnAlliance(tile)) + ": ");
    // Held at zero once updateTime has passed, until a refresh brings the next state.
    m_timeLabel2->setString(CC_SECTOA(static_cast<int>(std::max(building.updateTime - now, 0.0))));
}

// The garrison

TableViewCell* TerritoryInfoDetailView::fillRow(int index)
{
    return m_list->cell<TerritoryInfoDetailCell>(
        m_rows[index], TerritoryTroopsRow::Building{m_state, m_tileIndex, m_kind, m_isOwnAlliance});
}

float TerritoryInfoDetailView::getOpenHeight(const YuanJunInfo& row) const
{
    return TerritoryDetailRow::getSoldiersHeight(row, TerritoryTroopsRow::canSendHome(row, m_isOwnAlliance));
}

/** Before the hint that ends the list. */
void TerritoryInfoDetailView::qianFanCallBack(RefObject* uid)
{
    replaceByPlace(uid, 1);
}
