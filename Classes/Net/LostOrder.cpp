#include "Net/LostOrder.h"

#include "Ext/Everyday.h"
#include "Net/push/SessionPushes.h"
#include "controller/SceneController.h"

#include <algorithm>
#include <string_view>

namespace
{
/**
 * What the player orders by a tap, and nobody repeats for him. A new order is entered here; a question isn't,
 * nor a tap that he repeats anyway, nor what the game also sends by itself, unless that overrides
 * `handleNoReply`, as `CountryChatCommand` does. `user.bind` and the payments tell their loss themselves.
 */
constexpr std::string_view orders[] = {
    // Buildings and their queues
    "build.create", "build.upgrade", "build.destroy", "build.move", "build.collect", "build.set_lock_state",
    "building.addOutPut", "tile.open", "garrison.building", "queue.ccd", "queue.cancel", "queue.rent",
    "user.pray", "cargo.reward",
    // Soldiers, traps and the city's defence
    "army.add", "army.cd", "army.complete", "army.fire", "fort.build", "fort.cd", "fort.build.done",
    "fort.destory", "hospital.cure", "hospital.cd", "hospital.fire", "buy.citydef", "world.user.rcd",
    // Research
    "science.research", "science.directly",
    // The lord
    "skill.level.up", "skill.clear", "skill.use", "ability.confirm", "winpoints.use", "stamina.buy",
    "request.alliance.help", "medal.save",
    // The player's profile, account and settings
    "user.modify.nickName", "pic.change", "user.update.picVer", "user.update.flag", "celebrity.desc.save",
    "new_account", "bind.cancel", "parse.push.set", "colorblind.set", "activation.code", "suggestion.make",
    "mod.set", "mod.get.gold", "gm.ch.sv",
    // Items and what is made of them
    "item.buy", "item.use", "item.compose", "crystal.buy", "status.remove", "hot.item.buy", "hot.item.v2.buy",
    "hot.item.refresh", "mysterious.buy.item", "mysterious.banish", "create.tool", "tool.queue.buy",
    "rm.tool", "material.create", "equipment.create", "equipment.break", "equip.putOn", "equip.takeOff",
    "dragonshard.sell",
    // Dragons
    "d.build.create", "d.build.upgrade", "dFood.collect", "buy.first.dragon.egg.cooldown",
    "fetch.first.dragon.egg", "dragon.battle.apply", "dragon.battle.alliance.play", "dragon.battle.leave",
    // Quests, sign-ins and the trial
    "task.reward.get", "quest.stage.rd", "daily.quest.reward", "levelUp.reward", "achieve.reward",
    "online.reward", "signIn.reward", "fresh.signIn", "mCard.reward", "world_task.accept",
    "world_task.get_reward", "world_task.refresh", "world_task.giveup", "trial.start", "trial.buy",
    "trial.atk", "trial.reward", "trial.finish",
    // Events and games
    "act.ex.reward", "act.ex.flush", "lottery.start", "lottery.cancel", "killTitan.start", "killTitan.award",
    "killTitan.send.energy", "killTitan.award.energy", "monster.siege.start", "al.kraken.apply",
    "al.kraken.reward", "ckf.access", "ckf.next.round", "ckf.leave",
    // Friends and the gold mine
    "contact.apply", "contact.accept", "contact.delete", "contact.desc", "contact.favo",
    "contact.favo.cancel", "invite.reward", "invite.fbId.accept", "mine.self", "mine.dig", "mine.help",
    "mine.callHelp",
    // Chat and mail
    "chat.country", "al.msg", "chat.notice", "chat.lock", "chat.unlock", "chat.ban", "chat.unban",
    "report.picVer", "chat.room.mk", "chat.room.send", "chat.room.name", "chat.room.member.invite",
    "chat.room.member.kick", "chat.room.member.quit", "mail.send", "mail.gift.send", "mail.reward",
    "mail.reward.batch", "mail.save", "mail.cancel.save", "chatMail.save", "mail.delete", "mail.delete.batch",
    "chatMail.delete",
    // The alliance's members
    "al.create", "al.apply", "al.cancelapply", "al.apply.message", "al.auto.add", "al.acceptapply",
    "al.refuseapply", "al.invite", "al.acceptinvite", "al.refuseinvite", "al.greet", "al.leave.v2",
    "al.dismiss", "al.kick", "al.setrank", "al.leader.trans", "al.leader.replace", "al.attr",
    "al.rankname.set", "al.comment", "al.comment.shield.add",
    // What they do together
    "al.helpall", "al.renderhelp", "al.callhelp", "alliance.stamina.help", "al.science.donate",
    "al.science.donate.cd", "al.science.research", "al.shop.buy.al", "al.shop.buy.usr", "al.signreward",
    "al.contribution.accept", "daily.reward.tile.get", "leader.command.send", "leader.rally.point",
    "al.invite.move", "al.invite.move.refuse", "alliance.team.cancel", "al.ref.return",
    "world.march.member.retreat",
    // Its territory
    "territory.create", "territory.cancel", "territory.flag.create", "territory.flag.cancel",
    "territory.turret.create", "territory.turret.cancel", "territory.resource.create",
    "territory.resource.cancel", "territory.warehouse.create", "territory.warehouse.cancel",
    // The map and the kingdom
    "world.march", "world.march.spd", "world.march.retreat", "world.mv", "world.mv.gold", "cross.world.mv",
    "world.use", "world.favo.add", "world.favo.del", "treasuremap.spd", "treasuremap.destroy",
    "kingdom.king.choose", "kingdom.king.exec", "Send.King.Present"};

/** Of these he gives several in a quick series: each tap counts. */
constexpr std::string_view givenInSeries[] = {
    // Collected and spent one by one
    "build.collect", "dFood.collect", "army.complete", "fort.build.done", "skill.level.up", "item.use",
    "material.create", "create.tool", "queue.ccd", "world.march.spd", "treasuremap.spd",
    // Lists of rewards
    "task.reward.get", "quest.stage.rd", "daily.quest.reward", "achieve.reward", "invite.reward",
    // For others
    "killTitan.send.energy", "killTitan.award.energy", "al.renderhelp", "alliance.stamina.help",
    "al.science.donate",
    // Switches, which he may flip back at once
    "parse.push.set", "colorblind.set"};
} // namespace

bool isPlayersOrder(const std::string& command)
{
    return std::ranges::count(orders, command) > 0;
}

bool isGivenOnceATap(const std::string& command)
{
    return isPlayersOrder(command) && std::ranges::count(givenInSeries, command) == 0;
}

void tellLostOrder(const std::string& command, bool wasSent)
{
    const bool isInGame = SceneController::getInstance()->currentSceneId != SceneController::sceneLoading;
    if (!isInGame || hasSessionEnded() || isNetworkDialogOpen() || !isPlayersOrder(command))
        return;
    // The server may have heard what was sent, and whoever just tries again would march, pay or use twice.
    if (wasSent)
        hint(command == "world.march" ? "marchNoAnswer" : "orderNoAnswer");
    else
        hint("E100048");
}
