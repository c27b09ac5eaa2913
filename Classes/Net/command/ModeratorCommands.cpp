/*
 * Sends the requests of moderators and shows the outcome as hints, and moves a game master to an
 * account on another server. For the move only the server's id is sent; the target stays in the
 * command until the reply allows logInTo() to use it. That method changes the saved settings and
 * the connection first and resets the client at the end.
 */
#include "Net/command/ModeratorCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Net/NetController.h"
#include "Net/command/LogoutCommand.h"
#include "controller/GmController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/ModController.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"

MODCommand::MODCommand(const std::string& lang) : ModeratorCommand("mod.choose")
{
    putParam("lang", lang);
}

void MODRewardCommand::take(ValueDict* params)
{
    // The hint shows the amount that ModController holds, while the player's gold is read from the
    // reply. The update is posted after that, so listeners find the new gold.
    hint("132007", {CC_ITOA(ModController::getInstance()->m_goldAmount)});
    params->read("gold", player().gold);
    post(ResourceInfo::resourcesUpdate);
}

MODGetUserInfoCommand::MODGetUserInfoCommand(int serverId, const std::string& name)
    : ModeratorCommand("mod.search.user")
{
    putParam("serverId", serverId);
    putParam("name", name);
}

void MODGetUserInfoCommand::take(ValueDict* /*params*/)
{
    hint("132016");
}

MODGetServerModInfoCommand::MODGetServerModInfoCommand(int serverId) : ModeratorCommand("mod.search.mod")
{
    putParam("serverId", serverId);
}

MODSetCommand::MODSetCommand(int serverId, const std::string& uid) : ModeratorCommand("mod.set")
{
    putParam("serverId", serverId);
    putParam("uid", uid);
}

void MODSetCommand::take(ValueDict* params)
{
    // Tells how many are left, by the count in the reply.
    hint("132018", {CC_ITOA(params->getInt("remain"))});
}

GMCommand::GMCommand(const Target& target, int serverId)
    : CommandBase("gm.ch.sv", {.error = textHint}), m_target(target)
{
    putParam("server", serverId);
}

void GMCommand::take(ValueDict* /*params*/)
{
    logInTo(m_target);
}

void GMCommand::logInTo(const Target& target)
{
    UserDefaults* saved = UserDefaults::shared();
    // Logs out of the linked account before the new one is written; the saved building level goes
    // back to 0 only in this case.
    if (FBUtilies::fbIsLogin())
    {
        FBUtilies::fbLogout();
        saved->setInt("fun_build_main_level", 0);
    }
    saved->setText("account_ip", target.ip);
    saved->setText("account_zone", target.zone);
    saved->setInt("account_port", target.port);
    saved->setText("game_uid", target.gameUid);
    // Writes the settings out before the client is reset.
    saved->flush();
    NetController* net = NetController::shared();
    // The connection has its own address, zone and port, so the saved values are set here too.
    // Both must agree before resetClient().
    net->setIp(target.ip);
    net->setZone(target.zone);
    net->setPort(target.port);
    GmController::getInstance()->m_gmLogin = 1;
    LuaController::getInstance()->clearChatNotice(); // the old kingdom's, and its server's stop
    LogoutCommand::resetClient();
}
