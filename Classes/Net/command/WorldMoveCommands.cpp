/*
 * Moves the player's city within the kingdom or into another one, and deals with invitations and
 * rebuilding. Within the kingdom, handleRecieve sorts a reply into refused or moved; the
 * subclasses add the item or gold that pays for the move and leave the move itself to the base
 * version. A move to another kingdom ends in a switch of server instead. The map is locked while
 * that request is out, so a refusal and a missing reply both have to unlock it.
 */
#include "Net/command/WorldMoveCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/ZVViewport.h"
#include "Net/ServerSwitch.h"
#include "Net/command/GiveBack.h"
#include "controller/AllianceManager.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "model/ItemId.h"
#include "scene/world/WorldMapView.h"

// Within the kingdom

void CityMoveCommand::addMailUid(const std::string& uid)
{
    // Kept besides being sent, because moved() needs it to close the invitation.
    m_mailUid = uid;
    if (!uid.empty())
        putParam("mailId", uid);
}

bool CityMoveCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    // Refusals are sorted out first, so they need not name a tile. A success must name the
    // requested one, except for target 0: the client can't know which tile the server picks, so
    // any "point" will do.
    if (params->has("errorCode"))
        refused(params);
    else if (namesTile(params) || (getIndex() == 0 && params->has("point")))
        moved(params);
    else
        return false;
    return true;
}

void CityMoveCommand::moved(ValueDict* params)
{
    if (!m_mailUid.empty())
        AllianceManager::getInstance()->endTeleport(m_mailUid);
    SoundController::sharedSound()->playEffects("harvest_light");
    // The controller learns the new place before the view is called, so the view's callback can
    // rely on it. The view may not exist, and the city is moved all the same.
    WorldController::getInstance()->moveOwnCity(params->getInt("point"));
    if (WorldMapView* view = WorldMapView::instance())
        view->onCityMoveCallback(params->get("point"));
}

WorldCityMoveCommand::WorldCityMoveCommand(unsigned index, const std::string& itemUuid)
    : CityMoveCommand("world.mv", index)
{
    putParam("itemUUid", itemUuid);
}

void WorldCityMoveCommand::setAlMovType(int type)
{
    // The request carries 1 whatever the type; the type itself stays here, for spendItem to choose
    // the item.
    m_allianceMoveType = type;
    putParam("alMove", 1);
}

void WorldCityMoveCommand::moved(ValueDict* params)
{
    // The item is spent before the base class calls the map view, and the notice comes last, so
    // that listeners read the lowered count.
    spendItem();
    CityMoveCommand::moved(params);
    post(ToolController::refreshToolData);
}

/** The reply does not tell which item the server has taken. */
void WorldCityMoveCommand::spendItem()
{
    ToolController* tools = ToolController::getInstance();
    // The order of the cases decides which item is charged: the alliance's move first, then the
    // random one for target 0, then the beginner's before the ordinary one. A player with one
    // beginner's and three ordinary items who picks a tile uses the beginner's and keeps the
    // three.
    if (m_allianceMoveType >= 1)
    {
        ToolInfo& item = tools->getToolInfoById(ItemId::allianceMove);
        item.setCNT(item.getCNT() - 1);
        tellUsed(ItemId::allianceMove);
    }
    else if (getIndex() == 0)
    {
        ToolInfo& item = tools->getToolInfoById(ItemId::randomMove);
        item.setCNT(item.getCNT() - 1);
    }
    else if (tools->getToolInfoById(ItemId::beginnersMove).getCNT() > 0)
    {
        tools->useTool(ItemId::beginnersMove, 1, false);
    }
    else if (tools->getToolInfoById(ItemId::cityMove).getCNT() > 0)
    {
        tools->useTool(ItemId::cityMove, 1, false);
    }
}

WorldCityMoveGoldCommand::WorldCityMoveGoldCommand(unsigned index) : CityMoveCommand("world.mv.gold", index)
{
}

void WorldCityMoveGoldCommand::refused(ValueDict* params)
{
    // A refusal brings the gold under "gold", a success under "remainGold", so the two can't share
    // a line.
    takeGold(params, "gold");
    CityMoveCommand::refused(params);
}

void WorldCityMoveGoldCommand::moved(ValueDict* params)
{
    CityMoveCommand::moved(params);
    takeGold(params, "remainGold");
    // Popups close last, when the city's place and the gold are already up to date.
    PopupViewController::getInstance()->removeAllPopupView();
}

// Into another kingdom

namespace
{
void unlockMap()
{
    // Without a map view there is nothing to unlock.
    WorldMapView* view = WorldMapView::instance();
    if (!view)
        return;
    // The lock has two halves, one on the view and one on its viewport, and the viewport may be
    // missing.
    view->m_isCrossMoving = false;
    if (view->m_viewPort)
        view->m_viewPort->moveLocked = false;
}
} // namespace

WorldCrossCityMoveCommand::WorldCrossCityMoveCommand(unsigned index, const std::string& itemUuid,
                                                     int serverId)
    : TileCommand("cross.world.mv", index)
{
    putParam("itemUUid", itemUuid);
    putParam("serverId", serverId);
}

void WorldCrossCityMoveCommand::takeAnswer(ValueDict* params)
{
    const ValueDict* server = serverIn(params);
    // A reply with neither an error nor a server to go to is turned into a refusal, so that it
    // unlocks the map and shows a hint like any other.
    if (!params->has("errorCode") && !server)
        params->set("errorCode", "E100000");
    if (params->has("errorCode"))
    {
        unlockMap();
        failWithHint(params);
        return;
    }
    // From here on the move is accepted. Chat rooms, snapshot and Facebook login are dealt with
    // before switchToServer, which has to stay last because it leaves the current server.
    MailController::getInstance()->quitAllChatRoom();
    takeSwitchSnapshot();
    if (FBUtilies::fbIsLogin())
        FBUtilies::fbLogout();
    switchToServer(server, params->getText("uid"));
}

void WorldCrossCityMoveCommand::handleNoReply()
{
    // takeAnswer can't unlock the map when no reply comes.
    unlockMap();
    CommandBase::handleNoReply();
}

// Invitations

RefuseTeleportCommand::RefuseTeleportCommand(const std::string& mailId) : CommandBase("al.invite.move.refuse")
{
    putParam("mailId", mailId);
}

bool RefuseTeleportCommand::handleRecieve(ValueDict* reply)
{
    ValueDict* params = reply->getDict("params");
    // A reply without "cmd" is accepted on its params alone; if "cmd" is there, it has to match.
    if (!params || (reply->has("cmd") && !checkCmd(reply)))
        return false;
    if (const std::string error = params->getText("errorCode"); !error.empty())
    {
        showError(error);
        // The result is a success in both branches, so a caller tells the outcome by which
        // callback runs, or by the errorCode in the params.
        callFail(NetResult::createWithSuccess(params));
    }
    else
    {
        callSuccess(NetResult::createWithSuccess(params));
    }
    return true;
}

GetNearestPointCommand::GetNearestPointCommand(unsigned index, const std::string& mailUid)
    : CommandBase("point.nearest.find"), m_mailUid(mailUid)
{
    putParam("point", static_cast<int>(index));
}

void GetNearestPointCommand::takeAnswer(ValueDict* params)
{
    // The notice carries a single object, so the reply and the mail it belongs to are wrapped
    // together. No errorCode is tested here; a listener finds it inside "params".
    ValueDict* answer = ValueDict::create();
    answer->set("params", params);
    answer->set("mailUid", m_mailUid);
    post("msg.get.nearest.point.end", answer);
}

// After the city's ruin

RebuildCommand::RebuildCommand() : CommandBase("world.user.rcr", silent) {}
