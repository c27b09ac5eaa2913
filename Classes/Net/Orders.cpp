#include "Net/Orders.h"

#include "Ext/Everyday.h"
#include "Net/command/CommandBase.h"
#include "Net/push/SessionPushes.h"
#include "controller/SceneController.h"

#include <algorithm>

namespace
{
using enum Order::Taps;

/**
 * What the player orders by a tap, and nobody repeats for him. A new order is entered here; a question isn't,
 * nor a tap that he repeats anyway, nor what the game also sends by itself, unless that overrides
 * `handleNoReply`, as `CountryChatCommand` does. `user.bind` and the payments tell their loss themselves.
 * What is `unordered` stands here only for how often it goes out, or for what its answer names.
 */
constexpr Order orders[] = {
    // Buildings and their queues
    Order("build.create", single, "pos", "pos"), Order("build.upgrade", single, "uuid", "uuid"),
    Order("build.destroy", single, "uuid", "uuid"), Order("build.move", once), Order("build.collect", series),
    Order("build.set_lock_state", once), "building.addOutPut", Order("tile.open", oncePer, "pos"),
    "garrison.building", Order("queue.ccd", series, "qUUID", "uuid"),
    Order("queue.cancel", single, "uuid", "uuid"), "queue.rent", "user.pray", "cargo.reward",
    // Soldiers, traps and the city's defence
    Order("army.add", once, "id", "itemId"), Order("army.cd", once, "id", "itemId"),
    Order("army.complete", series, "id", "armyId"), "army.fire", Order("fort.build", once, "id", "itemId"),
    Order("fort.cd", once, "id", "itemId"), Order("fort.build.done", series), "fort.destory",
    Order("hospital.cure", once), Order("hospital.cd", once), "hospital.fire", "buy.citydef",
    "world.user.rcd",
    // Research
    Order("science.research", oncePer, "itemId", "itemId"),
    Order("science.directly", once, "itemId", "itemId"),
    // The lord
    Order("skill.level.up", series | once, "skillId", "skillId"), Order("skill.clear", alone), "skill.use",
    "ability.confirm", Order("winpoints.use", once), Order("stamina.buy", once),
    Order("request.alliance.help", once), "medal.save",
    // The player's profile, account and settings
    Order("user.modify.nickName", once), Order("pic.change", once), "user.update.picVer", "user.update.flag",
    "celebrity.desc.save", "new_account", "bind.cancel", Order("parse.push.set", series),
    Order("colorblind.set", series), Order("activation.code", once), "suggestion.make", "mod.set",
    "mod.get.gold", "gm.ch.sv",
    // Items and what is made of them
    Order("item.buy", oncePer, "itemId", "itemId"), Order("item.use", series), Order("item.compose", once),
    Order("crystal.buy", oncePer, "itemId"), "status.remove",
    Order("hot.item.buy", oncePer, "itemId", "itemId"), Order("hot.item.v2.buy", once), "hot.item.refresh",
    Order("mysterious.buy.item", once), Order("mysterious.banish", once), Order("create.tool", series),
    Order("tool.queue.buy", once), Order("rm.tool", alone), Order("material.create", series),
    Order("equipment.create", oncePer, "itemId"), Order("equipment.break", once), Order("equip.putOn", once),
    Order("equip.takeOff", once), Order("dragonshard.sell", once),
    // Dragons
    Order("d.build.create", single, "pos", "pos"), Order("d.build.upgrade", single, "uuid", "uuid"),
    Order("dFood.collect", series), "buy.first.dragon.egg.cooldown", "fetch.first.dragon.egg",
    "dragon.battle.apply", "dragon.battle.alliance.play", "dragon.battle.leave",
    // Quests, sign-ins and the trial
    Order("task.reward.get", series | oncePer, "id"), Order("quest.stage.rd", series | once),
    Order("daily.quest.reward", series | once), Order("levelUp.reward", once),
    Order("achieve.reward", series | once), Order("online.reward", oncePer, "online"),
    Order("signIn.reward", once), Order("fresh.signIn", once), Order("mCard.reward", once),
    Order("world_task.accept", once), Order("world_task.get_reward", once), Order("world_task.refresh", once),
    "world_task.giveup", "trial.start", "trial.buy", "trial.atk", "trial.reward", "trial.finish",
    // Events and games
    Order("act.ex.reward", once), Order("act.ex.flush", once), "lottery.start", "lottery.cancel",
    "killTitan.start", "killTitan.award", Order("killTitan.send.energy", series | once),
    Order("killTitan.award.energy", series | once), "monster.siege.start", "al.kraken.apply",
    Order("al.kraken.reward", once), "ckf.access", "ckf.next.round", "ckf.leave",
    // Friends and the gold mine
    "contact.apply", "contact.accept", "contact.delete", "contact.desc", "contact.favo",
    "contact.favo.cancel", Order("invite.reward", series | once), "invite.fbId.accept", "mine.self",
    "mine.dig", "mine.help", "mine.callHelp",
    // Chat and mail
    "chat.country", "al.msg", Order("chat.notice", once), Order("chat.lock", once),
    Order("chat.unlock", once), "chat.ban", "chat.unban", "report.picVer", "chat.room.mk", "chat.room.send",
    "chat.room.name", "chat.room.member.invite", "chat.room.member.kick", "chat.room.member.quit",
    Order("mail.send", once), Order("mail.gift.send", once), "mail.reward", "mail.reward.batch", "mail.save",
    "mail.cancel.save", "chatMail.save", "mail.delete", "mail.delete.batch", "chatMail.delete",
    // The alliance's members
    Order("al.create", once), "al.apply", "al.cancelapply", "al.apply.message", Order("al.auto.add", once),
    Order("al.acceptapply", once), Order("al.refuseapply", once), Order("al.invite", once), "al.acceptinvite",
    "al.refuseinvite", "al.greet", "al.leave.v2", Order("al.dismiss", once), Order("al.kick", once),
    "al.setrank", Order("al.leader.trans", once), "al.leader.replace", "al.attr", "al.rankname.set",
    "al.comment", "al.comment.shield.add",
    // What they do together
    "al.helpall", Order("al.renderhelp", series), "al.callhelp", Order("alliance.stamina.help", series),
    Order("al.science.donate", series, "scienceId", "scienceId"), Order("al.science.donate.cd", alone),
    "al.science.research", Order("al.shop.buy.al", single, "goodsId", "goodsId"),
    Order("al.shop.buy.usr", single, "goodsId", "itemId"), Order("al.signreward", once),
    Order("al.contribution.accept", once), "daily.reward.tile.get", "leader.command.send",
    "leader.rally.point", "al.invite.move", "al.invite.move.refuse", "alliance.team.cancel", "al.ref.return",
    "world.march.member.retreat",
    // Its territory
    "territory.create", "territory.cancel", "territory.flag.create", "territory.flag.cancel",
    "territory.turret.create", "territory.turret.cancel", "territory.resource.create",
    "territory.resource.cancel", "territory.warehouse.create", "territory.warehouse.cancel",
    // The map and the kingdom
    "world.march", Order("world.march.spd", series | once), "world.march.retreat", Order("world.mv", once),
    Order("world.mv.gold", once), "cross.world.mv", "world.use", "world.favo.add", "world.favo.del",
    Order("treasuremap.spd", series | once), "treasuremap.destroy", "kingdom.king.choose",
    "kingdom.king.exec", "Send.King.Present",
    // Questions, and what the game sends by itself, some of it again and again
    Order("army.push", unordered, "armyId", "armyId"), Order("al.point.find", unordered | once),
    Order("mydragon.action.select", unordered | alone), Order("equip.q.finish", unordered | once),
    Order("fire.friendGarrison", unordered | once), Order("havest.tool", unordered | once)};

/** Itself, or in a record that it holds, such as the job of a queue. */
bool tells(const ValueDict* answer, const char* key, const std::string& value)
{
    if (answer->has(key) && answer->getText(key) == value)
        return true;
    return std::ranges::any_of(*answer,
                               [&](const ValueDict::Entry& entry)
                               {
                                   const auto* record = dynamic_cast<const ValueDict*>(entry.value);
                                   return record && tells(record, key, value);
                               });
}
} // namespace

const Order* findOrder(const std::string& command)
{
    const Order* order = std::ranges::find(orders, command, &Order::command);
    return order == std::end(orders) ? nullptr : order;
}

bool isPlayersOrder(const std::string& command)
{
    const Order* order = findOrder(command);
    return order && !(order->taps & unordered);
}

bool isGivenOnceATap(const std::string& command)
{
    return isPlayersOrder(command) && !(findOrder(command)->taps & series);
}

CommandBase* findNamedOrder(const std::vector<CCSafeObject<CommandBase>>& waiting, ValueDict* reply)
{
    const std::string command = reply->getText("cmd");
    const Order* kind = findOrder(command);
    const ValueDict* answer = reply->getDict("params");
    if (!kind || !kind->told || !answer)
        return nullptr;
    const auto named =
        std::ranges::find_if(waiting,
                             [&](CommandBase* order)
                             {
                                 return order->getCommand() == command &&
                                        tells(answer, kind->told, order->getData()->getText(kind->asked));
                             });
    return named == waiting.end() ? nullptr : named->getObject();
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
