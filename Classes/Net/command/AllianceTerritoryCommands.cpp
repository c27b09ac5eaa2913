/*
 * Asks the server about the alliance's buildings, zones and tax and about moving cities, and turns
 * the replies into notices, changes in AllianceInfo or a jump on the map. A constructor names the
 * command, chooses how the outcome is reported and puts the parameters. After that take() gets a
 * success, refuse() a server's error and handleNoReply() silence. An override of the last two
 * still calls the base, so the usual report is not lost. Screens mostly learn the result through
 * notices, so the shared values are written before these are posted.
 */
#include "Net/command/AllianceTerritoryCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/PortActController.h"
#include "controller/RewardController.h"
#include "model/ItemId.h"
#include "model/ServerDay.h"
#include "model/ToolInfo.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/world/GoToTile.h"

// The buildings

AllianceTerritoryShowCommand::AllianceTerritoryShowCommand()
    : AllianceCommand("territory.check", {.error = textHint})
{
}

void AllianceTerritoryShowCommand::take(ValueDict* params)
{
    post(received, params);
}

// With this and handleNoReply() every outcome ends in one of the two notices, so a screen that
// waits for the data can stop waiting.
void AllianceTerritoryShowCommand::refuse(const std::string& code, ValueDict* params)
{
    post(failed);
    AllianceCommand::refuse(code, params);
}

void AllianceTerritoryShowCommand::handleNoReply()
{
    post(failed);
    AllianceCommand::handleNoReply();
}

AllianceTerritoryDetailCommand::AllianceTerritoryDetailCommand(int point)
    : AllianceCommand("territory.detail", hinted)
{
    putParam("point", point);
}

AllianceTerritoryCheckIfStorageCommand::AllianceTerritoryCheckIfStorageCommand(const std::string& uid)
    : AllianceCommand("check.if.storage", {.error = codeDialog})
{
    putParam("uid", uid);
}

void AllianceTerritoryCheckIfStorageCommand::take(ValueDict* params)
{
    // The asked uid is written into the reply because answerFor() compares it: several screens may
    // hear the same notice.
    params->set("uid", asked("uid"));
    post(received, params);
}

// A null object, an object of another type, another member's uid and a reply without "ret" all
// give -1. If "7" was asked about and "ret" is 1, answerFor("7") gives 1 and answerFor("8") gives
// -1.
int AllianceTerritoryCheckIfStorageCommand::answerFor(const std::string& uid, RefObject* notice)
{
    const auto* answer = dynamic_cast<ValueDict*>(notice);
    return answer && answer->getText("uid") == uid ? answer->getInt("ret", -1) : -1;
}

AllianceTerritoryQianfanCommand::AllianceTerritoryQianfanCommand(const std::string& uuid)
    : AllianceCommand("world.march.member.retreat", {.error = codeDialog, .success = withParams})
{
    putParam("uuid", uuid);
}

AllianceSetTerritoryNameCommand::AllianceSetTerritoryNameCommand()
    : AllianceCommand("al.territoryname.set", {.success = withParams})
{
}

void AllianceSetTerritoryNameCommand::refuse(const std::string& code, ValueDict* params)
{
    // The base reports the refusal first. The callback then runs as after a success, so the sender
    // has to look at the result's code before it takes the names as set.
    AllianceCommand::refuse(code, params);
    callSuccess(NetResult::create(NetResult::serverError, params));
}

// The zones and their tax

AllianceTerritoryTaxRwdCmd::AllianceTerritoryTaxRwdCmd()
    : AllianceCommand("alliance.tile.info.get", {.error = textHint})
{
}

void AllianceTerritoryTaxRwdCmd::take(ValueDict* params)
{
    AllianceInfo& alliance = AllianceInfo::own();
    // Read first, because the test below needs the new number of zones.
    params->read("tiles_num", alliance.selfTileNum);
    // Only an "award" of 0 means that the tax is open; a reply without "award" counts as not open.
    // With 3 zones and an "award" of 1, the flag becomes 0 during the day but keeps its value just
    // after midnight. With no zones it is cleared at any hour.
    const bool isOpen = params->has("award") && params->getInt("award") == 0;
    // Taken so early, and not by a claim of his: that was yesterday's.
    if (isOpen || alliance.selfTileNum == 0 || !isJustAfterMidnight())
        alliance.hasTaxReward = isOpen ? 1 : 0;
    post(AllianceManager::helpNumChange);
}

DailyTacRwdCmd::DailyTacRwdCmd() : AllianceCommand("daily.reward.tile.get", {.error = textHint}) {}

void DailyTacRwdCmd::take(ValueDict* params)
{
    // Cleared before the notice, so that whoever counts the open tasks on hearing it no longer
    // finds this one.
    AllianceInfo::own().hasTaxReward = 0;
    post(AllianceManager::helpNumChange);
    // Posted before the award is looked at, so the wait ends even when the reply brings none. A
    // refusal and silence post it too.
    post(ended);
    if (ValueArray* award = params->getArray("award"))
    {
        PortActController::getInstance()->flyReward(award, true, false);
        RewardController::getInstance()->retReward(award, true);
    }
}

void DailyTacRwdCmd::refuse(const std::string& code, ValueDict* params)
{
    AllianceCommand::refuse(code, params);
    post(ended);
}

void DailyTacRwdCmd::handleNoReply()
{
    post(ended);
    AllianceCommand::handleNoReply();
}

AllianceTilesGetAllCmd::AllianceTilesGetAllCmd()
    : AllianceCommand("alliance.tiles.getall", {.error = textHint})
{
}

void AllianceTilesGetAllCmd::take(ValueDict* params)
{
    // Three cases: an array refreshes the zones and is announced; a reply without "datas" is
    // announced with the zones as they were; "datas" that is no array changes nothing and posts
    // nothing.
    if (ValueArray* zones = params->getArray("datas"))
        AllianceInfo::own().refreshZoneListFormSever(zones);
    else if (params->has("datas"))
        return;
    post(AllianceManager::zonesRefresh);
}

// Moving to the alliance

AlPointFindCommand::AlPointFindCommand(int op)
    : AllianceCommand("al.point.find", {.error = textDialog}), m_op(op)
{
    putParam("op", op);
}

void AlPointFindCommand::take(ValueDict* params)
{
    if (!params->has("targetPoint"))
        return;
    const int tile = params->getInt("targetPoint");
    // From 0 down the number is no tile but a reason, which tellWhyNot() puts into words.
    if (tile <= 0)
        return tellWhyNot(tile);
    // The popups close even when the player has no item for the move; he then stays where he is,
    // without a jump.
    PopupViewController::getInstance()->removeAllPopupView();
    if (toolOf(ItemId::allianceMove).getCNT() > 0)
        offerMove(tile);
}

void AlPointFindCommand::offerMove(int tile) const
{
    // Set before the jump, so the type is in place when the tile opens. An op that is neither of
    // the two leaves the type of the last move.
    if (m_op == nearLeader)
        AllianceManager::getInstance()->alMoveType = AllianceManager::moveToLeader;
    else if (m_op == inTerritory)
        AllianceManager::getInstance()->alMoveType = AllianceManager::moveToTerritory;
    // The map's introduction would lie over the move: it waits for the next visit.
    if (!shownMap())
        putOffIntroduction();
    goToTileAndOpenIt(tile);
}

void AlPointFindCommand::tellWhyNot(int answer) const
{
    // The same number has a different text for each place. A pair that is not listed, such as
    // nearLeader with -1, shows nothing.
    if (m_op == inTerritory && answer == 0)
        CCCommonUtils::flyText(localText("115426"));
    else if (m_op == inTerritory && answer == -1)
        CCCommonUtils::flyText(localText("115425"));
    else if (m_op == nearLeader && answer == 0)
        CCCommonUtils::flyText(localText("115427"));
}

InviteTeleportCommand::InviteTeleportCommand(const std::string& targetUid, const std::string& allianceId,
                                             int point)
    : AllianceCommand("al.invite.move", {.error = textDialog, .failure = withParams})
{
    putParam("targetUid", targetUid);
    putParam("allianceId", allianceId);
    // 0 still counts as a tile and is sent; with -1 the request has no "targetPoint" at all.
    if (point >= 0)
        putParam("targetPoint", point);
}

void InviteTeleportCommand::take(ValueDict* params)
{
    // The invitation is ended before the success is reported, so a sender that reacts to it finds
    // it already over.
    AllianceManager::getInstance()->endInviteTeleport();
    succeedWith(params);
}
