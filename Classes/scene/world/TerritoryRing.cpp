/*
 * Runs the ring of buttons and the title around a territory building on the world map, driven by
 * the table of its kind. It is drawn at once from what the map knows, while the details are
 * requested. The answer is written into the map's own record, the ring is redrawn, and only then
 * does the update start that keeps the title counting. The building is looked up by index each
 * time, since it can vanish or change while the ring is open. A tap is handled here or passed on
 * to the subclass, and nearly always closes the ring.
 */
#include "scene/world/TerritoryRing.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/WorldTileCommands.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/draw/Sprite.h"
#include "model/PlayerInfo.h"
#include "model/TerritoryRecords.h"
#include "scene/world/AddFavorite.h"
#include "scene/world/TileActions.h"
#include "view/popup/alliance/TerritoryInfoDetailView.h"
#include "view/popup/alliance/TerritoryTowerTipsView.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/shapes/Request.h"

#include <algorithm>
#include <utility>

using namespace TerritoryRingKinds;

namespace
{
/** In seconds; what begins later has not begun. */
double since(double start)
{
    // With a start of 100 and a server time of 90 this gives 0, not -10, so nothing runs backwards
    // before it begins.
    return std::max(0.0, serverTime() - start);
}

double valueOf(Shown shown, const SuperMineInfo& mine, const TerritoryBuildingInfo& building)
{
    // Figures are worked out from speed and elapsed time, not stored. With a defence of 500, a
    // speed of 2 and 60 seconds gone the change is 120: rising gives 620, or 600 if that is the
    // maximum, and falling gives 380. A reserve goes by the gathering's speed and start instead.
    const double change = building.buildingSpeed * since(building.startTime);
    switch (shown)
    {
    case Shown::defence:
        return building.currentDefence;
    case Shown::maxDefence:
        return building.maxDefence;
    case Shown::risingDefence:
        return std::min<double>(building.currentDefence + change, building.maxDefence);
    case Shown::fallingDefence:
        return std::max(building.currentDefence - change, 0.0);
    case Shown::reserve:
        return mine.quantity;
    case Shown::fallingReserve:
        return std::max(mine.quantity - mine.gatherSpeed * since(mine.gatherStartTime), 0.0);
    }
    return 0;
}
} // namespace

TerritoryRing::TerritoryRing(const WorldCityInfo& tile, const Kind& kind)
    : NewBaseTileInfo(tile), m_kind(kind), m_index(tile.getMainIndex())
{
}

bool TerritoryRing::init()
{
    NewBaseTileInfo::init(false, false);
    requestDetail();
    updateView();
    addToParent();
    return true;
}

BaseTileInfo* TerritoryRing::getFavoriteView()
{
    // Suggests whatever the title reads at that moment as the name.
    return AddFavorite::create(m_index, m_title->getString(), FavoriteType::plain);
}

// The building

WorldCityInfo* TerritoryRing::findBuilding() const
{
    WorldCityInfo* tile = WorldController::getInstance()->findTile(m_index);
    // Null also when another type of building now stands there, so callers must check each time
    // and not keep the pointer.
    return tile && tile->cityType == m_kind.type ? tile : nullptr;
}

bool TerritoryRing::isInOwnKingdom() const
{
    return WorldController::isInSelfServer(m_cityInfo->serverId);
}

Side TerritoryRing::getSide(WorldCityInfo& building) const
{
    const std::string alliance = player().getAllianceId();
    if (building.territoryAllianceId == alliance)
        return Side::own;
    // Conquest counts only while the building is depleting; in any other state the same occupant
    // leaves it on the other side.
    if (!m_kind.canBeConquered || findTerritoryBuilding(building)->state != AAreaState::depleting)
        return Side::other;
    const AllianceAreaOwnerInfo& occupant = building.allianceAreaOwnerInfo;
    // A player without an alliance can hold it only in person, so the user ids are compared then.
    const bool isHeld = alliance.empty() ? occupant.uid == player().uid : occupant.allianceId == alliance;
    return isHeld ? Side::conquered : Side::other;
}

// What it shows

const Look* TerritoryRing::findLook() const
{
    WorldCityInfo* building = findBuilding();
    // Null makes addButtons fall back to the kind's single button.
    if (!building || !isInOwnKingdom())
        return nullptr;
    const Side side = getSide(*building);
    const unsigned state = in(findTerritoryBuilding(*building)->state);
    const bool hasOwnMarch = WorldController::getInstance()->selfMarchByTile.contains(m_index);
    // The first match wins, so in the table a look that needs an own march must stand before a
    // general one for the same side and states.
    const auto look =
        std::ranges::find_if(m_kind.looks,
                             [&](const Look& each)
                             {
                                 return each.side == side &&
                                        (each.states == inAnyState || (each.states & state) != 0) &&
                                        (!each.needsOwnMarch || hasOwnMarch);
                             });
    return look == m_kind.looks.end() ? nullptr : &*look;
}

std::string TerritoryRing::getIcon() const
{
    return "territory_def.png";
}

void TerritoryRing::updateView()
{
    // This runs again after the answer and after changes, so the old icon has to go first or they
    // would pile up.
    m_iconNode->removeAllChildren();
    m_nameNode->removeAllChildren();
    if (const std::string icon = getIcon(); !icon.empty())
        m_iconNode->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(icon), 30));
    addButtons();
    // Every place gets the callback, whether or not the present look uses it.
    for (unsigned place = 1; place <= placeCount; ++place)
        setButtonCallback(place, &TerritoryRing::onClickButton);
}

void TerritoryRing::addButtons()
{
    const Look* look = findLook();
    if (!look)
    {
        setButtonCount(1);
        return setButton(m_kind.only.place, m_kind.only.text, m_kind.only.state);
    }
    setButtonCount(look->buttonCount);
    // Place 0 marks an unused entry of the table.
    for (const RingButton& button : look->buttons)
        if (button.place != 0)
            setButton(button.place, button.text, button.state);
    // Comes last, since it greys a button that has to be set up already; 0 means that none is ever
    // greyed.
    if (look->greyWhenFull != 0 && isFull())
        setButtonEnable(static_cast<int>(look->greyWhenFull), false);
}

void TerritoryRing::updateTitle()
{
    WorldCityInfo* tile = findBuilding();
    if (!tile)
        return;
    const TerritoryBuildingInfo& building = *findTerritoryBuilding(*tile);
    for (const Title& title : m_kind.titles)
    {
        // The first title whose states include the present one is shown; if none does, the text
        // stays as it was.
        if ((title.states & in(building.state)) == 0)
            continue;
        // The fraction is cut off, so 379.6 is shown as 379.
        const auto value = static_cast<int>(valueOf(title.shown, tile->superMineInfo, building));
        m_title->setString(CCCommonUtils::getResourceStr(value));
        if (title.color)
            m_title->setColor(*title.color);
        break;
    }
}

void TerritoryRing::update(float /*seconds*/)
{
    if (!isStillOnMap(this))
        return;
    // Reads the world's flag for this kind and clears it in one step, so that one change causes
    // one redraw. The title is refreshed on every call regardless, as its value moves with time.
    const bool hasChanged = std::exchange(WorldController::getInstance()->*m_kind.hasChanged, false);
    updateTitle();
    if (hasChanged)
        updateView();
}

// The server's details

void TerritoryRing::requestDetail()
{
    request(this, new WorldDetailCommand(m_index, m_cityInfo->serverId))
        .then(&TerritoryRing::onDetailCallback);
}

void TerritoryRing::onDetailCallback(ValueDict* detail)
{
    // The answer can come after the ring has left the map; nothing may be touched then.
    if (!isStillOnMap(this))
        return;
    m_isDetailLoaded = true;
    // The details count as loaded even if the building is gone, which is why sendTroops asks for
    // both.
    if (WorldCityInfo* building = findBuilding())
        readDetail(detail, *building);
    updateView();
    scheduleUpdate();
}

void TerritoryRing::readDetail(const ValueDict* detail, WorldCityInfo& building)
{
    m_maxSoldier = detail->getInt("maxSoldier");
    m_alreadySoldier = detail->getInt("alreadySoldier");
    if (detail->has("territory"))
        readBuilding(detail->dict("territory"), building);
}

void TerritoryRing::readBuilding(const ValueDict* territory, WorldCityInfo& building)
{
    const ValueDict* owner = territory->dict("owner");
    AllianceAreaOwnerInfo& occupant = building.allianceAreaOwnerInfo;
    occupant.uid = owner->getText("uid");
    occupant.name = owner->getText("name");
    occupant.allianceId = owner->getText("allianceId");
    occupant.allianceAbbr = owner->getText("abbr");
    occupant.picture = owner->getText("pic");

    // The kinds name their speed differently in the answer, so the key comes from the table.
    readTerritoryBuilding(territory, *findTerritoryBuilding(building), m_kind.speedKey);
    territory->read("allianceAbbr", building.territoryAbbr);
    territory->read("allianceId", building.territoryAllianceId);
    // The user id and the alliance's name are read only for kinds that can't be conquered.
    if (m_kind.canBeConquered)
        return;
    territory->read("uid", findTerritoryBuilding(building)->uid);
    territory->read("allianceName", building.territoryName);
}

// Handlers

void TerritoryRing::onClickButton(RefObject* sender, unsigned /*event*/)
{
    // Keeps the ring alive to the end of the handler, as an action may release it before closeThis
    // is reached.
    const KeepAlive keepAlive(this);
    // Copied for the callbacks below: they may run after the ring has closed, so they capture the
    // index and not the ring.
    const unsigned index = m_index;
    WorldController* world = WorldController::getInstance();
    // Both are reset on each tap, so that nothing left from an earlier deployment carries over
    // into this one.
    world->isDeployFromTile = false;
    world->fightIntent = -1;
    WorldCityInfo* building = findBuilding();
    const TileButtonState action = getButtonState(sender);
    switch (action)
    {
    case TileButtonDetails:
        if (building)
            openDetails(*building);
        break;
    case TileButtonPurpose:
        if (building)
            openPurpose(*building);
        break;
    case TileButtonGarrison:
    case TileButtonGarrisonFinished:
    case TileButtonGarrisonDamaged:
        // A full building gives only a hint, and the ring closes all the same.
        if (isFull())
            CCCommonUtils::flyHint("", "", localText("115403"), 3, 0, true);
        else
            sendTroops();
        break;
    case TileButtonRecall:
        // With no march to recall the ring stays open, unlike after the other actions.
        if (stationedMarchAt(index).empty())
            return;
        recallMarch(stationedMarchAt(index));
        forgetAttacksOn(static_cast<int>(index));
        break;
    case TileButtonScout:
        if (building)
            askIfShielded([index] { openScoutPanel(index); });
        break;
    case TileButtonAttack:
        if (building)
            askIfShielded([world, index] { world->openMarchDeploy(index, 1); });
        break;
    default:
        // What the common ring doesn't know goes to the subclass, such as gathering at a super
        // mine.
        doOwnAction(action);
        break;
    }
    closeThis();
}

/** Not to what has taken the building's place meanwhile. */
void TerritoryRing::sendTroops()
{
    // Does nothing until the details have arrived, though the tap still closes the ring.
    if (m_isDetailLoaded && findBuilding())
        WorldController::getInstance()->openMarchDeploy(m_index, 0);
}

void TerritoryRing::openDetails(WorldCityInfo& building)
{
    playConfirm();
    openPanel(TerritoryInfoDetailView::create(building));
}

void TerritoryRing::openPurpose(WorldCityInfo& building)
{
    openPopup(TerritoryTowerTipsView::create(building, isInOwnKingdom()));
}
