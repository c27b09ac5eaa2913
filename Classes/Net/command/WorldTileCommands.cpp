/*
 * Asks the server for map areas, for details of tiles and for the use of items on them, and passes
 * the replies to the map view, to WorldController, to callbacks or out as notices. A reply handler
 * returns true when it has taken the reply as its own and false when the reply is not for it or
 * cannot be used. Building a WorldCommand marks the area as awaited in WorldController; a failed,
 * incomplete or lost reply ends that wait through giveUpArea, while good tiles go straight to the
 * map view.
 */
#include "Net/command/WorldTileCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/GuideController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"

namespace
{
/** At this step the tutorial needs a free field in view, which the server then provides. */
constexpr const char* gatheringStep = "3400066";

/** No tiles will come: the next border may be asked for. */
void giveUpArea()
{
    // Takes back the false that the constructor of WorldCommand has set.
    WorldController::getInstance()->setisAsyEnd(true);
    if (WorldMapView* view = WorldMapView::instance())
    {
        view->showLoadingIcon(false);
        view->onSendHelpCmd();
    }
}

// Replaces the earlier exploration instead of adding to it. The received mark is set last, when
// entries and times are in place.
void readExploration(const ValueDict* params)
{
    WorldController* world = WorldController::getInstance();
    world->detailEntries->clear();
    for (const ValueDict* report : params->records("erp"))
        world->addMonsetResearchInfo(report, false);
    world->detailEndTime = serverTimeIn(params, "et");
    world->detailStartTime = serverTimeIn(params, "st");
    world->isDetailReceived = true;
}
} // namespace

WorldCommand::WorldCommand(const Point& tile, int timeStamp, unsigned type, int kingdomId)
    : CommandBase("world.get"), m_timeStamp(timeStamp), m_tile(tile), m_type(type),
      m_serverId(kingdomId == -1 ? player().currentServerId : kingdomId)
{
    // The coordinates are cut to whole numbers here and again in isForThisArea, so an x of 10.7 is
    // sent as 10 and matches a reply with 10.
    putParam("x", static_cast<int>(tile.x));
    putParam("y", static_cast<int>(tile.y));
    putParam("timeStamp", timeStamp);
    putParam("type", static_cast<int>(type));
    GuideController* guide = GuideController::share();
    // The server is asked for a free field only while no guide tiles are known yet.
    if (guide->getCurrentId() == gatheringStep && guide->m_guideTiles->count() == 0)
        putParam("guide", 1);
    WorldController* world = WorldController::getInstance();
    if (!world->extendMarchUuid.empty())
        putParam("extendMarchUuid", world->extendMarchUuid);
    putParam("serverId", m_serverId);
    // From here on the area counts as awaited, so a command that is built must also be sent.
    world->setisAsyEnd(false);
}

// The tiles may come as an array or as a text, and both count. The time stamp and both coordinates
// must equal those sent, so a late reply about another area is not taken for this one.
bool WorldCommand::isForThisArea(const ValueDict* params) const
{
    const bool hasTiles = params->getArray("points") || dynamic_cast<BoxedText*>(params->get("points"));
    return hasTiles && params->getInt("timeStamp") == m_timeStamp &&
           params->getInt("x") == static_cast<int>(m_tile.x) &&
           params->getInt("y") == static_cast<int>(m_tile.y);
}

bool WorldCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    // Without these keys a reply cannot be matched to an area, so the wait ends here. This also
    // covers an error reply that lacks them, and callFail is then not called.
    if (!params->has("timeStamp") || !params->has("points"))
    {
        giveUpArea();
        return false;
    }
    // The wait goes on, since the reply for this area may still come.
    if (!isForThisArea(params))
        return false;
    if (params->has("errorCode"))
    {
        giveUpArea();
        callFail(NetResult::createWithFail(params));
        return true;
    }
    // The map view learns the type of the request from this text, for example "1" for type 1. It
    // is the command's own value and replaces a "t" that the reply may carry.
    params->set("t", std::to_string(m_type));
    if (WorldMapView* view = WorldMapView::instance())
        view->callBackMapInfo(params);
    // The reply belongs to this command even if there was no map view to show it.
    return true;
}

void WorldCommand::handleNoReply()
{
    giveUpArea();
    CommandBase::handleNoReply();
}

WorldLeaveCommand::WorldLeaveCommand() : OneWayCommand("world.leave") {}

WorldDetailCommand::WorldDetailCommand(unsigned index, int serverId) : TileCommand("world.get.detail", index)
{
    putParam("serverId", serverId);
}

bool WorldDetailCommand::handleRecieve(ValueDict* reply)
{
    // Null means that the reply is not for this tile, so it is left to others.
    ValueDict* params = paramsForTile(reply);
    if (!params)
        return false;
    // A refusal is settled at this point but still counts as taken.
    if (failQuietly(params))
        return true;
    // Stored before the success callback, which can therefore read the exploration from
    // WorldController.
    if (params->has("erp"))
        readExploration(params);
    // The notice needs both hit point values; one alone posts nothing.
    if (params->has("mmhp") && params->has("mchp"))
        post(bossDetail, params);
    callSuccess(NetResult::createWithSuccess(params));
    return true;
}

// Returns true for a refusal as well, because that too was the answer to this request.
bool TileQueryCommand::handleRecieve(ValueDict* reply)
{
    ValueDict* params = paramsForTile(reply);
    if (!params)
        return false;
    if (!failQuietly(params))
        callSuccess(NetResult::createWithSuccess(params));
    return true;
}

bool WorldScoutDetailCommand::handleRecieve(ValueDict* reply)
{
    if (!TileQueryCommand::handleRecieve(reply))
        return false;
    // The base returns true for refusals also, so the error code is checked again before the
    // notice goes out. The callback has been called by then.
    if (ValueDict* params = paramsOf(reply); !params->has("errorCode"))
        post(scoutDetail, params);
    return true;
}

WorldAddItemCommand::WorldAddItemCommand(unsigned index, const std::string& itemUuid)
    : TileCommand("world.use", index)
{
    putParam("itemUUid", itemUuid);
}

bool WorldAddItemCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    if (params->has("errorCode"))
    {
        failWithHint(params, "pointId");
        return true;
    }
    // A command for index 0 accepts the reply whatever tile it names. One for index 12 leaves a
    // reply about tile 57 alone.
    if (!namesTile(params, "pointId") && getIndex() != 0)
        return false;

    ToolController* tools = ToolController::getInstance();
    const auto item = tools->m_toolInfos.find(params->getInt("itemid"));
    // An item that is unknown or already at 0 is not used up, so the local count cannot fall below
    // zero here.
    if (item != tools->m_toolInfos.end() && item->second.getCNT() > 0)
        tools->useTool(item->first, 1, false);
    SoundController::sharedSound()->playEffects("harvest_light");
    // Posted after the count has changed, so the views read the new one.
    post(ToolController::refreshToolData);
    if (WorldMapView* view = WorldMapView::instance())
        view->m_map->updateDynamicMap(WorldController::getPointByIndex(getIndex()));
    return true;
}

GetAllianceMemberPointCommand::GetAllianceMemberPointCommand() : CommandBase("world.al.leader.pt") {}

void GetAllianceMemberPointCommand::take(ValueDict* params)
{
    post(memberPointBack, params);
}
