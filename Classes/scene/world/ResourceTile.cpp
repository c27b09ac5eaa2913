/*
 * Runs the ring of buttons round a resource field and keeps the remaining amount counting. init()
 * asks the server for details and meanwhile fills the field from the player's own march, so the
 * ring can open before the reply. onDetailCallback() writes the answer into the shared m_cityInfo
 * and redraws; update() counts between replies and asks again when the gatherer changes or the
 * count reaches its limit. m_state is the gatherer as last drawn, which decides the buttons and
 * tells update() what has changed.
 */
#include "scene/world/ResourceTile.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/WorldTileCommands.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "model/PlayerInfo.h"
#include "scene/world/AddFavorite.h"
#include "scene/world/ResourceTileInfoPopUpView.h"
#include "scene/world/TileActions.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/TipsWithPicView.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/shapes/Request.h"

#include <algorithm>
#include <cmath>

namespace
{
// The place that occupy, attack and recall share in addButtons().
constexpr unsigned troopsPlace = 3;
// Given to gatheredOn() by the running count in update(), but not by updateView().
constexpr double countingLead = 500; // milliseconds

/** Null for a kind that has none. */
PopupBaseView* createDescription(WorldResourceType resource)
{
    // A number without a case, such as 4, ends in null.
    switch (static_cast<int>(resource))
    {
    case 0:
        return TipsWithPicView::create("Wood");
    case 1:
        return TipsWithPicView::create("Stone");
    case 2:
        return TipsWithPicView::create("Iron");
    case 3:
        return TipsWithPicView::create("Food");
    case 5:
        return TipsWithPicView::create("Gold");
    case 6:
        return TipsView::create(localText("108784"), 0);
    case 7:
        return TipsView::create(localText("108785"), 0);
    default:
        return nullptr;
    }
}
} // namespace

bool ResourceTile::init()
{
    NewBaseTileInfo::init(false, false);
    requestDetail();
    // Comes before updateView(), which works out the gathered amount from these figures.
    readOwnMarch();
    if (m_cityInfo->ownerName != player().name)
        addNameNode();
    updateView();
    // Cleared so that update() already runs while the first reply is on its way.
    m_isRequesting = false;
    // The frame updates run only while the ring is on stage.
    whileOnStage([this] { scheduleUpdate(); }, [this] { unscheduleUpdate(); });
    addToParent();
    return true;
}

Node* ResourceTile::getNodeByType(const std::string& /*type*/)
{
    // The same button is returned whatever type is asked for.
    return getButton(troopsPlace);
}

BaseTileInfo* ResourceTile::getFavoriteView()
{
    return AddFavorite::create(getTileIndex(), m_title->getString(), FavoriteType::plain);
}

// What it shows

ResourceTile::Gatherer ResourceTile::getState() const
{
    const auto& owners = WorldController::getInstance()->playerTileInfo;
    const auto owner = owners.find(m_cityInfo->ownerName);
    // An owner whose details the world does not hold counts as nobody, even though the field still
    // carries a name.
    if (m_cityInfo->ownerName.empty() || owner == owners.end())
        return Gatherer::nobody;
    switch (owner->second.relation)
    {
    case WorldRelation::own:
        return Gatherer::player;
    case WorldRelation::ally:
        return Gatherer::ally;
    case WorldRelation::other:
        return Gatherer::other;
    }
    return Gatherer::nobody;
}

// Copies the gathering figures of the player's first march that ends on this field. They then
// stand in until the server's details arrive.
void ResourceTile::readOwnMarch()
{
    WorldCityInfo& field = *m_cityInfo;
    for (const auto& [uuid, march] : WorldController::getInstance()->marchInfo)
    {
        if (!march.isOwn() || march.endPointIndex != field.cityIndex)
            continue;
        field.gatherLoad = march.load;
        field.gatherSpeed = march.speed;
        field.gatherStartTime = march.digStartTime;
        field.collected = march.collected;
        field.changeCollectSpdTime = march.changeCollectSpdTime;
        return;
    }
    // Without such a march, old figures must not feed the count; details about another gatherer
    // come with the reply.
    field.gatherLoad = 0;
    field.gatherSpeed = 0;
    field.gatherStartTime = 0;
}

void ResourceTile::updateView()
{
    const WorldCityInfo& field = *m_cityInfo;
    const std::string icon = CCCommonUtils::getResourceIconByType(static_cast<int>(field.resourceType));
    m_iconNode->removeAllChildren();
    m_iconNode->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(icon), 30));

    m_state = getState();
    const int gathered = m_state == Gatherer::nobody ? 0 : gatheredOn(field);
    // The amount stays blank until the server has told it once. After that the gathered part is
    // taken off: 1000 with 300 gathered shows 700.
    m_title->setString(m_isTold ? CCCommonUtils::getResourceStr(field.resourceAmount - gathered) : "");
    addButtons();
    // The callback is set for each place, used or not, since the number of buttons changes with
    // the state.
    for (unsigned place = 1; place <= placeCount; ++place)
        setButtonCallback(place, &ResourceTile::onClickButton);
}

void ResourceTile::addButtons()
{
    // In another kingdom the ring offers information only, in a single button.
    if (!WorldController::isInSelfServer(m_cityInfo->serverId))
    {
        setButtonCount(1);
        if (m_state == Gatherer::nobody)
            setButton(1, "108730", TileButtonDetails);
        else
            setButton(1, "108742", TileButtonInfo);
        return;
    }
    switch (m_state)
    {
    case Gatherer::ally:
        setButtonCount(2);
        setButton(2, "108721", TileButtonInfo);
        setButton(3, "108730", TileButtonDetails);
        break;
    case Gatherer::other:
        // The numbers given to setButton() are places, not a running count: four buttons fill
        // places 2 to 5, and place 1 serves the single button.
        setButtonCount(4);
        setButton(3, "108723", TileButtonAttack);
        setButton(2, "108721", TileButtonInfo);
        setButton(5, "108722", TileButtonScout);
        setButton(4, "108730", TileButtonDetails);
        break;
    case Gatherer::player:
        setButtonCount(2);
        setButton(3, "108725", TileButtonRecall);
        setButton(2, "108730", TileButtonDetails);
        break;
    case Gatherer::nobody:
        setButtonCount(2);
        setButton(3, "108560", TileButtonOccupy);
        setButton(2, "108730", TileButtonDetails);
        break;
    }
}

/** Makes room for a third line, with the alliance that holds the zone. */
void ResourceTile::adjust()
{
    // Each reply calls this, so the flag keeps the plate from growing again and the lines from
    // drifting apart.
    if (m_isAdjusted || !m_cityInfo->holdZoneInfo.isHolded())
        return;
    m_isAdjusted = true;
    const float missing = getMissingPlateWidth();
    // A missing width of 24.7 widens the plate by 24; with nothing missing it grows by 18. The
    // height grows by 30 either way.
    m_infoBG->growBy(missing > 0 ? std::trunc(missing) : 18, 30);
    m_tileOwner->moveBy(0, 12);
    m_iconNode->moveBy(0, -12);
    m_title->moveBy(0, -12);
    m_tilePoint->moveBy(0, -12);
}

void ResourceTile::update(float /*seconds*/)
{
    // While a request runs nothing is counted, which also keeps an outdated ring from asking again
    // in each frame.
    if (m_isRequesting || !isStillOnMap(this))
        return;
    const Gatherer now = getState();
    // The player's own troops have left, so the ring closes instead of asking for details.
    if (m_state == Gatherer::player && now == Gatherer::nobody)
        return closeThis();
    bool isOutOfDate = now != m_state;

    if (m_state != Gatherer::nobody && m_isTold)
    {
        const WorldCityInfo& field = *m_cityInfo;
        int gathered = gatheredOn(field, countingLead);
        // Gathering ends when the field is empty or the troops are full, whichever comes first. A
        // field of 5000 and a load of 3000 stop at 3000, and the title stays at 2000.
        const int limit = std::min(field.resourceAmount, field.gatherLoad);
        if (gathered >= limit)
        {
            gathered = limit;
            // At the limit the gatherer should be leaving, so the server is asked what is true
            // now.
            isOutOfDate = true;
        }
        m_title->setString(CCCommonUtils::getResourceStr(field.resourceAmount - gathered));
    }
    if (isOutOfDate)
        requestDetail();
}

// The server's details

void ResourceTile::requestDetail()
{
    request(this, new WorldDetailCommand(getTileIndex(), m_cityInfo->serverId))
        .sets(m_isRequesting)
        .then(&ResourceTile::onDetailCallback);
}

void ResourceTile::onDetailCallback(ValueDict* detail)
{
    // The field may have gone from the map while the reply was under way.
    if (!isStillOnMap(this))
        return;
    // A reply without a uid means that nobody gathers here.
    if (!detail->has("uid"))
        dropLeftGatherer();
    else
        m_occupantUid = detail->getText("uid");

    WorldCityInfo& field = *m_cityInfo;
    // Both keys are needed: without "q" the figures from readOwnMarch() or an earlier reply stay
    // as they are.
    if (detail->has("uid") && detail->has("q"))
    {
        field.gatherLoad = detail->getInt("q");
        field.gatherSpeed = static_cast<float>(detail->getDouble("spd"));
        field.gatherStartTime = detail->getDouble("sdt");
        field.collected = detail->getInt("collected");
        field.changeCollectSpdTime = detail->getDouble("changeCollectSpdTime");
    }
    if (detail->has("tq"))
    {
        m_isTold = true;
        field.resourceAmount = detail->getInt("tq");
        // An empty field has nothing left to offer: the visible area is loaded anew and the ring
        // closes before it redraws.
        if (field.resourceAmount == 0)
        {
            WorldController::reloadVisibleArea();
            return closeThis();
        }
    }
    // Shared by the whole game, so the last reply decides.
    GlobalData::shared()->territoryEffectOn = detail->has("territory_positive_effect") ? 1 : 0;
    updateView();
    adjust();
}

/** The field is free, whatever the map still shows: a march whose flag stands on it has gone home. */
void ResourceTile::dropLeftGatherer()
{
    WorldController* world = WorldController::getInstance();
    WorldMapView* map = WorldMapView::instance();
    // Without a map this gives null for each march, so the search finds none and the map is not
    // used further down.
    const auto flagOf = [map](const MarchInfo& march)
    { return map ? map->m_marchMarkBatch->getChildByTag(march.marchTag) : nullptr; };
    const auto left = std::ranges::find_if(
        world->marchInfo, [&](const auto& entry)
        { return entry.second.endPointIndex == m_cityInfo->cityIndex && flagOf(entry.second); });
    if (left != world->marchInfo.end())
    {
        // Copied, because the key lies in the entry that erase() destroys.
        const std::string uuid = left->first;
        MarchInfo& march = left->second;
        const double now = world->getTime();
        flagOf(march)->removeFromParent();
        march.endTime = now;
        march.displayState = MarchDisplay::none;
        march.stateType = MarchState::returning;
        // The march is sent home on the map while its entry still exists; the reference is dead
        // after the erase.
        map->updateMarchTarget(march, now, 1000);
        world->marchInfo.erase(uuid);
        WorldController::reloadVisibleArea();
    }
    // Cleared even when no march was found, so that getState() now answers nobody.
    m_cityInfo->ownerName.clear();
}

// Handlers

void ResourceTile::onClickButton(RefObject* sender, unsigned /*event*/)
{
    if (!m_isReady)
        return;
    // Keeps the ring in existence until the method returns, even if an action below closes it.
    const KeepAlive keepAlive(this);
    const unsigned index = getTileIndex();
    // Reset ahead of the switch, so that nothing from an earlier click carries over.
    WorldController::getInstance()->fightIntent = -1;
    switch (getButtonState(sender))
    {
    case TileButtonOccupy:
    case TileButtonAttack:
        sendTroops();
        break;
    case TileButtonInfo:
        if (!m_occupantUid.empty())
            RoleInfoView::createInfoByUid(m_occupantUid);
        break;
    case TileButtonScout:
        // The index is captured instead of the ring, which closes below and may be gone when the
        // player answers.
        askIfShielded([index] { openScoutPanel(index); });
        break;
    case TileButtonRecall:
        // With no march stationed here there is nothing to recall, and the ring stays open.
        if (stationedMarchAt(index).empty())
            return;
        recallMarch(stationedMarchAt(index));
        forgetAttacksOn(m_cityInfo->cityIndex);
        break;
    case TileButtonDetails:
        showDetails();
        break;
    default:
        break;
    }
    closeThis();
}

// A field without an owner's name goes straight to the march screen. One that has an owner first
// passes the shield question, and the march then opens with 1 instead of 0.
void ResourceTile::sendTroops()
{
    if (m_cityInfo->cityType != WorldCityType::resource) // used up while the ring was open
        return hint("103730");
    const unsigned index = getTileIndex();
    noteFightIntent(*m_cityInfo);
    if (m_cityInfo->ownerName.empty())
        WorldController::getInstance()->openMarchDeploy(index, 0);
    else
        askIfShielded([index] { WorldController::getInstance()->openMarchDeploy(index, 1); });
    tellGuide("WR_attack");
}

void ResourceTile::showDetails()
{
    playConfirm();
    // The player's own field opens its gathering details; any other gets the general description
    // of its resource.
    if (m_state == Gatherer::player)
        openPopup(ResourceTileInfoPopUpView::create(*m_cityInfo));
    else
        openPopup(createDescription(m_cityInfo->resourceType));
}
