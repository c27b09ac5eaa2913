#include "Net/push/PushBase.h"

#include "Ext/CCCommonUtils.h"
#include "Net/push/AchieveCompletePush.h"
#include "Net/push/AchievementPush.h"
#include "Net/push/ActivityPush.h"
#include "Net/push/ActivityScorePush.h"
#include "Net/push/AdRewardPush.h"
#include "Net/push/AlliacneMarkLinePush.h"
#include "Net/push/AlliacnePushDailyActGroupRewardCount.h"
#include "Net/push/AlliacnePushDailyActRewardCount.h"
#include "Net/push/AlliacnePushDailycontrbutionPerson.h"
#include "Net/push/AlliacnePushHelpNew.h"
#include "Net/push/AlliacnePushHelpUpdate.h"
#include "Net/push/AlliacnePushSignRewardCount.h"
#include "Net/push/AllianceApplyHandleNumPush.h"
#include "Net/push/AllianceApplyNumPush.h"
#include "Net/push/AllianceDismissPush.h"
#include "Net/push/AllianceEventPush.h"
#include "Net/push/AllianceJoinPush.h"
#include "Net/push/AllianceLeavelPush.h"
#include "Net/push/AlliancePointPush.h"
#include "Net/push/AllianceShopPush.h"
#include "Net/push/AllianceStaminaHelpAllPush.h"
#include "Net/push/AllianceStaminaHelpOnePush.h"
#include "Net/push/AllianceTileAttackPush.h"
#include "Net/push/AllianceZoneOpenPush.h"
#include "Net/push/ArmyFoodPush.h"
#include "Net/push/ArmyInfoPush.h"
#include "Net/push/ArmyOpenPush.h"
#include "Net/push/BeenAttackedPush.h"
#include "Net/push/CKFWarInfoPush.h"
#include "Net/push/CKFWarWinEndPush.h"
#include "Net/push/CKFWorldWarInfoPush.h"
#include "Net/push/ChatBanPush.h"
#include "Net/push/ChatPush.h"
#include "Net/push/ChatRoomMsgPush.h"
#include "Net/push/ChristmasPush.h"
#include "Net/push/CustomPicPush.h"
#include "Net/push/DailyActivePush.h"
#include "Net/push/DefencePush.h"
#include "Net/push/DrillsFinishUpgrade.h"
#include "Net/push/EmailConfirmPush.h"
#include "Net/push/EnemyReportPush.h"
#include "Net/push/EnergyPush.h"
#include "Net/push/EquipScrollPush.h"
#include "Net/push/ExplorePush.h"
#include "Net/push/FortOpenPush.h"
#include "Net/push/FunBuildDrillsUpdate.h"
#include "Net/push/FunBuildFinishUpgrade.h"
#include "Net/push/FunctionOpenPush.h"
#include "Net/push/GeneralPush.h"
#include "Net/push/GeneralUpdateDataPush.h"
#include "Net/push/GoldExchangePush.h"
#include "Net/push/HospitalReceivePush.h"
#include "Net/push/ItemAddPush.h"
#include "Net/push/ItemDelPush.h"
#include "Net/push/ItemUsePush.h"
#include "Net/push/LateItemReply.h"
#include "Net/push/LostAlliancetilePush.h"
#include "Net/push/MailPush.h"
#include "Net/push/MerchantePush.h"
#include "Net/push/MineCallHelpPush.h"
#include "Net/push/MineHelpPush.h"
#include "Net/push/MonsterAttackPush.h"
#include "Net/push/NewResourcePush.h"
#include "Net/push/OfficerAddPush.h"
#include "Net/push/OfficerClearPush.h"
#include "Net/push/PayPush.h"
#include "Net/push/PlayerInfoPush.h"
#include "Net/push/PushAllianceFightBulletin.h"
#include "Net/push/PushAllianceLeaderTrans.h"
#include "Net/push/PushAllianceMarchSpd.h"
#include "Net/push/PushAllianceNum.h"
#include "Net/push/PushAllianceScience.h"
#include "Net/push/PushAllianceUpdate.h"
#include "Net/push/PushAssetsUpdate.h"
#include "Net/push/PushCKFTaskComplete.h"
#include "Net/push/PushCommonNotice.h"
#include "Net/push/PushInit.h"
#include "Net/push/PushKingdomBanner.h"
#include "Net/push/PushKingdomKing.h"
#include "Net/push/PushKingdomName.h"
#include "Net/push/PushKingdomRes.h"
#include "Net/push/PushKingdomThroneOwne.h"
#include "Net/push/PushKingdomThroneOwnerCountdown.h"
#include "Net/push/PushKingdomThronePic.h"
#include "Net/push/PushKingdomWinner.h"
#include "Net/push/PushLeaveCrossServiceActivity.h"
#include "Net/push/PushPlayerAllianceRank.h"
#include "Net/push/PushUserOff.h"
#include "Net/push/QuestDataPush.h"
#include "Net/push/ResBuildingsPush.h"
#include "Net/push/ResourceSpeedPush.h"
#include "Net/push/ResourcesPush.h"
#include "Net/push/SchoolEffRefresh.h"
#include "Net/push/SeaMonsterHpPush.h"
#include "Net/push/SeaMonsterInfoPush.h"
#include "Net/push/SeaMonsterRewardPush.h"
#include "Net/push/StaminaRollbackPush.h"
#include "Net/push/SuccessAlliancetileHoldPush.h"
#include "Net/push/SuccessAlliancetilePush.h"
#include "Net/push/SystemUpdatePush.h"
#include "Net/push/TavernPush.h"
#include "Net/push/TerritoryBannerPush.h"
#include "Net/push/TerritoryInformationPush.h"
#include "Net/push/TerritoryResourcePush.h"
#include "Net/push/TerritoryTowerPush.h"
#include "Net/push/TerritoryWarehousePush.h"
#include "Net/push/UserDataUpdatePush.h"
#include "Net/push/WolrdBannerBuildCancelPush.h"
#include "Net/push/WolrdBannerBuildCrachPush.h"
#include "Net/push/WolrdBannerBuildPush.h"
#include "Net/push/WolrdSuperMineCancelPush.h"
#include "Net/push/WolrdSuperMinePush.h"
#include "Net/push/WolrdTowerBuildCancelPush.h"
#include "Net/push/WolrdTowerBuildPush.h"
#include "Net/push/WolrdWareHouseCancelPush.h"
#include "Net/push/WolrdWareHousePush.h"
#include "Net/push/WorldActivityPush.h"
#include "Net/push/WorldAddGhost.h"
#include "Net/push/WorldAddItemPush.h"
#include "Net/push/WorldAllianceAreaCancelPush.h"
#include "Net/push/WorldAllianceAreaPush.h"
#include "Net/push/WorldAllianceRefreshPush.h"
#include "Net/push/WorldCrashPush.h"
#include "Net/push/WorldMarchAddPush.h"
#include "Net/push/WorldMarchCancelPush.h"
#include "Net/push/WorldMarchCompetePush.h"
#include "Net/push/WorldMarchDeletePush.h"
#include "Net/push/WorldMarchLosePush.h"
#include "Net/push/WorldMarchPush.h"
#include "Net/push/WorldMarchSpeedUpPush.h"
#include "Net/push/WorldMarchWinPush.h"
#include "Net/push/WorldProtectUpdatePush.h"
#include "Net/push/WorldRefreshPush.h"
#include "Net/push/WorldRelicFinishPush.h"
#include "Net/push/WorldRelicUpdatePush.h"
#include "Net/push/WorldResourceProtectUpdatePush.h"
#include "Net/push/WorldTeleportPush.h"
#include "Net/push/WorldTowerPush.h"
#include "Net/push/WorldTrebuchetAttPush.h"
#include "Net/push/WorldWareHouseRetrievePush.h"
#include "Net/push/WorldWareHouseStorePush.h"
#include "Net/push/WorldWareHouseTakeBackPush.h"
#include "controller/AllianceManager.h"
#include "controller/ArmyController.h"
#include "controller/DragonTurntableController.h"
#include "controller/FriendsController.h"
#include "controller/FunBuildController.h"
#include "controller/InvitedFriendsListController.h"
#include "controller/QueueController.h"
#include "controller/TrainDragonController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "view/titans/QBTitansModel.h"

#include <algorithm>

namespace
{
/** A push of which a controller keeps the records. */
template <class Controller>
void in(ValueDict* message)
{
    Controller::getInstance()->handleResponse(message);
}

template <int kind>
void dragons(ValueDict* message)
{
    TrainDragonController::getInstance()->handleResponse(message, kind);
}

void dragonFirstUsed(ValueDict* message)
{
    TrainDragonController::getInstance()->startFirstUseDragonGuide(message);
}

void soldiersHurried(ValueDict* message)
{
    ArmyController::getInstance()->getSoldierWhenServerPush(message);
}

void titansEnergyChanged(ValueDict* message)
{
    QBTitansModel::shared()->handleResponse(message);
}

void effectsChanged(ValueDict* message)
{
    if (ValueDict* params = PushBase::paramsOf(message))
        CCCommonUtils::initEffect(params);
}

void buildingFinished(ValueDict* message)
{
    ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    FunBuildFinishUpgrade::handleResponse(message);
    DrillsFinishUpgrade::handleResponse(params);
}

/** The game had given up waiting for it. */
void queueReplyIsLate(ValueDict* message)
{
    QueueController::getInstance()->takeLateReply(message);
}

void cityReplyIsLate(ValueDict* message)
{
    FunBuildController::getInstance()->takeLateReply(message);
}

struct Push
{
    std::string_view key;
    void (*handle)(ValueDict* message);
    /** The server's switch that must be 1, if there is one. */
    int GlobalData::*neededSwitch = nullptr;
};

/** Every push of the game server. The two results of a siege come under each other's names. */
constexpr Push pushes[] = {
    {"init.error", PushInitError::handleResponse},
    {"init", PushInit::handleResponse},
    {"push.city.refresh", ResourcesPush::handleResponse},
    {"push.chat", ChatPush::handleResponse},
    {"push.user.update", UserDataUpdatePush::handleResponse},
    {"push.mail", MailPush::handleResponse},
    {"push.adreward", AdRewardPush::handleResponse},
    {"task.push", QuestDataPush::handleResponse},
    {"lord.recover.energy", EnergyPush::handleResponse},
    {"achieve.push", AchievementPush::handleResponse},
    {"push.enemy.report", EnemyReportPush::handleResponse},
    {"push.world.march", WorldMarchPush::handleResponse},
    {"push.world.march.win", WorldMarchWinPush::handleResponse},
    {"push.world.march.fail", WorldMarchLosePush::handleResponse},
    {"push.monster.siege.def.win", WorldMarchLosePush::handleResponse},
    {"push.monster.siege.def.fail", WorldMarchWinPush::handleResponse},
    {"push.world.march.spd", WorldMarchSpeedUpPush::handleResponse},
    {"push.world.march.retreat", WorldMarchCancelPush::handleResponse},
    {"army.food", ArmyFoodPush::handleResponse},
    {"push.world.mv", WorldTeleportPush::handleResponse},
    {"push.territory.create", WorldAllianceAreaPush::handleResponse},
    {"push.territory.cancel", WorldAllianceAreaCancelPush::handleResponse},
    {"push.territory.update", TerritoryInformationPush::handleResponse},
    {"push.territory.resource.create", WolrdSuperMinePush::handleResponse},
    {"push.territory.resource.cancel", WolrdSuperMineCancelPush::handleResponse},
    {"push.territory.resource.update", TerritoryResourcePush::handleResponse},
    {"push.territory.turret.create", WolrdTowerBuildPush::handleResponse, &GlobalData::territoryTowerOn},
    {"push.territory.turret.cancel", WolrdTowerBuildCancelPush::handleResponse,
     &GlobalData::territoryTowerOn},
    {"push.territory.turret.update", TerritoryTowerPush::handleResponse, &GlobalData::territoryTowerOn},
    {"push.territory.flag.create", WolrdBannerBuildPush::handleResponse, &GlobalData::territoryBannerOn},
    {"push.territory.flag.cancel", WolrdBannerBuildCancelPush::handleResponse,
     &GlobalData::territoryBannerOn},
    {"push.territory.flag.update", TerritoryBannerPush::handleResponse, &GlobalData::territoryBannerOn},
    {"push.territory.flag.crash", WolrdBannerBuildCrachPush::handleResponse, &GlobalData::territoryBannerOn},
    {"push.territory.warehouse.update", TerritoryWarehousePush::handleResponse},
    {"push.territory.warehouse.create", WolrdWareHousePush::handleResponse},
    {"push.territory.warehouse.cancel", WolrdWareHouseCancelPush::handleResponse},
    {"push.warehouse.takeback", WorldWareHouseTakeBackPush::handleResponse},
    {"push.warehouse.store", WorldWareHouseStorePush::handleResponse},
    {"push.warehouse.retrieve", WorldWareHouseRetrievePush::handleResponse},
    {"push.world.march.compete", WorldMarchCompetePush::handleResponse},
    {"push.world.user.crash", WorldCrashPush::handleResponse},
    {"push.world.injured", BeenAttackedPush::handleResponse},
    {"push.task.complete", QuestDataPush::handleResponse},
    {"push.task.new", QuestDataPush::handleResponse},
    {"tavern.push", TavernPush::handleResponse},
    {"world.refresh", WorldRefreshPush::handleResponse},
    {"player.info", PlayerInfoPush::handleResponse},
    {"push.world.relic.reset.time", WorldRelicUpdatePush::handleResponse},
    {"push.world.relic.finish", WorldRelicFinishPush::handleResponse},
    {"push.world.tower", WorldTowerPush::handleResponse},
    {"act.score.gcm", ActivityPush::handleResponse},
    {"push.score.update", ActivityScorePush::handleResponse},
    {"push.stamina.rollback", StaminaRollbackPush::handleResponse},
    {"push.bs", EmailConfirmPush::handleResponse},
    {"push.al.join", AllianceJoinPush::handleResponse},
    {"push.al.update", PushAllianceUpdate::handleResponse},
    {"push.al.leave", AllianceLeavelPush::handleResponse},
    {"defence.push", DefencePush::handleResponse},
    {"hospital.receive", HospitalReceivePush::handleResponse},
    {"genInfo.push", GeneralPush::handleResponse},
    {"push.item.add", ItemAddPush::handleResponse},
    {"push.item.del", ItemDelPush::handleResponse},
    {"push.world.firework", ItemUsePush::handleResponse},
    {"item.use", LateItemReply::handleResponse},
    {"item.buy", LateItemReply::handleResponse},
    {"hot.item.buy", LateItemReply::handleResponse},
    {"crystal.buy", LateItemReply::handleResponse},
    {"hot.item.v2.buy", LateItemReply::handleResponse},
    {"hot.item.refresh", LateItemReply::handleResponse},
    {"item.compose", LateItemReply::handleResponse},
    {"mysterious.buy.item", LateItemReply::handleCommodity},
    {"mysterious.banish", LateItemReply::handleCommodity},
    {"create.tool", LateItemReply::handleResponse},
    {"havest.tool", LateItemReply::handleResponse},
    {"rm.tool", LateItemReply::handleResponse},
    {"tool.queue.buy", LateItemReply::handleResponse},
    {"army.open", ArmyOpenPush::handleResponse},
    {"fort.open", FortOpenPush::handleResponse},
    {"push.pay", PayPush::handleResponse},
    {"push.limitgift", PayPush::handleLimitNumResponse},
    {"push.world.explore", ExplorePush::handleResponse},
    {"army.up", GeneralUpdateDataPush::handleResponse},
    {"army.info", ArmyInfoPush::handleResponse},
    {"push.server.stop", ServerStop::handleResponse},
    {"push.al.help.update", AlliacnePushHelpUpdate::handleResponse},
    {"push.al.help.new", AlliacnePushHelpNew::handleResponse},
    {"push.al.dismiss", AllianceDismissPush::handleResponse},
    {"push.al.leader.trans", PushAllianceLeaderTrans::handleResponse},
    {"player.rank", PushPlayerAllianceRank::handleResponse},
    {"push.al.science", PushAllianceScience::handleResponse},
    {"user.same", PushUserOff::handleResponse},
    {"push.user.off", PushUserKick::handleResponse},
    {"push.user.gm.off", PushUserGmOff::handleResponse},
    {"push.al.fight.bulletin", PushAllianceFightBulletin::handleResponse},
    {"push.alliance.march.spd", PushAllianceMarchSpd::handleResponse},
    {"push.alliance.num", PushAllianceNum::handleResponse},
    {"push.alliance.apply", AllianceApplyNumPush::handleResponse},
    {"push.alliance.apply.handle", AllianceApplyHandleNumPush::handleResponse},
    {"push.world.al.flush", WorldAllianceRefreshPush::handleResponse},
    {"al.shop.update", AllianceShopPush::handleResponse},
    {"al.point.push", AlliancePointPush::handleResponse},
    {"exchange.new", GoldExchangePush::handleResponse},
    {"push.server.tostop", SystemUpdatePush::handleResponse},
    {"resource.time.refresh", ResBuildingsPush::handleResponse},
    {"push.world.res.spd", ResourceSpeedPush::handleResponse},
    {"push.al.event", AllianceEventPush::handleResponse},
    {"push.chat.ban", ChatBanPush::handleResponse},
    {"push.world.get", WorldProtectUpdatePush::handleResponse},
    {"push.world.resource.prt", WorldResourceProtectUpdatePush::handleResponse},
    {"mine.help.push", MineHelpPush::handleResponse},
    {"mine.call.push", MineCallHelpPush::handleResponse},
    {"push.act.time", WorldActivityPush::handleResponse},
    {"push.sock.new", ChristmasPush::handleResponse},
    {"push.kingdom.name", PushKingdomName::handleResponse},
    {"push.world.march.del", WorldMarchDeletePush::handleResponse},
    {"push.kingdom.trebuchet.att", WorldTrebuchetAttPush::handleResponse},
    {"push.world.march.add", WorldMarchAddPush::handleResponse},
    {"push.kingdom.officer.cls", OfficerClearPush::handleResponse},
    {"push.kingdom.officer.add", OfficerAddPush::handleResponse},
    {"push.kingdom.king", PushKingdomKing::handleResponse},
    {"push.kingdom.throne.owner", PushKingdomThroneOwne::handleResponse},
    {"push.kingdom.throne.owner.countdown", PushKingdomThroneOwnerCountdown::handleResponse},
    {"push.kingdom.winner", PushKingdomWinner::handleResponse},
    {"push.businessman.refresh", MerchantePush::handleResponse},
    {"push.kingdom.throne.pic", PushKingdomThronePic::handleResponse},
    {"push.kingdom.banner", PushKingdomBanner::handleResponse},
    {"push.kingdom.res", PushKingdomRes::handleResponse},
    {"push.achieve.complete", AchieveCompletePush::handleResponse},
    {"push.monster.attack", MonsterAttackPush::handleResponse},
    {"push.picVer.update", CustomPicPush::handleResponse},
    {"push.daily.quest", DailyActivePush::handleResponse},
    {"push.chat.room.msg", ChatRoomMsgPush::handleResponse},
    {"push.leave.ckf", PushLeaveCrossServiceActivity::handleResponse},
    {"push.ckf.task.complete", PushCKFTaskComplete::handleResponse},
    {"push.rally.point", AlliacneMarkLinePush::handleResponse},
    {"push.win.streak", CKFWorldWarInfoPush::handleResponse},
    {"push.streak.all", CKFWarInfoPush::handleResponse},
    {"push.world.use", WorldAddItemPush::handleResponse},
    {"shut.down.streak", CKFWarWinEndPush::handleResponse},
    {"push.assets.update", PushAssetsUpdate::handleResponse},
    {"push.common.notice", PushCommonNotice::handleResponse},
    {"push.ep.bc", EquipScrollPush::handleResponse},
    {"build.create", cityReplyIsLate},
    {"build.upgrade", cityReplyIsLate},
    {"build.destroy", cityReplyIsLate},
    {"build.collect", cityReplyIsLate},
    {"build.move", cityReplyIsLate},
    {"build.set_lock_state", cityReplyIsLate},
    {"building.click", cityReplyIsLate},
    {"building.addOutPut", cityReplyIsLate},
    {"res.building.click", cityReplyIsLate},
    {"tile.open", cityReplyIsLate},
    {"status.remove", cityReplyIsLate},
    {"push.build_finish_create", effectsChanged},
    {"push.build_finish_upgrade", buildingFinished},
    {"push.school.march.update", FunBuildDrillsUpdate::handleResponse},
    {"push.school_effect", SchoolEffRefresh::handleResponse},
    {"push.add.whitewalker", WorldAddGhost::handleResponse},
    {"push.invite.update", in<InvitedFriendsListController>},
    {"push.contact.accepted", in<FriendsController>},
    {"push.contact.apply", in<FriendsController>},
    {"push.contact.delete", in<FriendsController>},
    {"push.contact.up", in<FriendsController>},
    {"push.contact.add", in<FriendsController>},
    {"push.contact.change", in<FriendsController>},
    {"push.newplayer.addal", in<AllianceManager>},
    {"push.speed.army", soldiersHurried},
    {"push.city.saferefresh", NewResourcePush::handleResponse},
    {"push.al.active", AlliacnePushDailyActRewardCount::handleResponse},
    {"push.someone.helpyou", AllianceStaminaHelpOnePush::handleRecieve},
    {"push.al.stamina.help", AllianceStaminaHelpAllPush::handleRecieve},
    {"push.al.sign", AlliacnePushSignRewardCount::handleResponse},
    {"push.al.contribution.cur", AlliacnePushDailycontrbutionPerson::handleResponse},
    {"push.al.active.mission", AlliacnePushDailyActGroupRewardCount::handleResponse},
    {"push.open.function", FunctionOpenPush::handleRecieve},
    {"push.open.alliancezone", AllianceZoneOpenPush::handleRecieve},
    {"push.AllianceKraken.info", SeaMonsterInfoPush::handleResponse},
    {"push.hp.sync", SeaMonsterHpPush::handleResponse},
    {"push.kraken.reward", SeaMonsterRewardPush::handleResponse},
    {"push.dragon.create", dragons<0>},
    {"push.dragon.dead", dragons<1>},
    {"push.dragon.levelup", dragons<2>},
    {"push.dragon.refresh", dragons<3>},
    {"push.dragon.firstuse", dragonFirstUsed},
    {"push.sync.killTitan.energy", titansEnergyChanged},
    {"success.alliancetile.hold.push", SuccessAlliancetileHoldPush::handleResponse},
    {"success.alliancetile.push", SuccessAlliancetilePush::handleResponse},
    {"lost.alliancetile.push", LostAlliancetilePush::handleResponse},
    {"alliance.tile.attack.push", AllianceTileAttackPush::handleResponse},
    {"mydragon.op.data", in<DragonTurntableController>},
    {"queue.open", queueReplyIsLate},
    {"queue.ccd", queueReplyIsLate},
    {"queue.finish", queueReplyIsLate},
    {"queue.cancel", queueReplyIsLate},
    {"queue.rent", queueReplyIsLate},
    {"queue.tool", queueReplyIsLate},
};

/** Empty for what is no push at all. */
std::string keyOf(const ValueDict* message)
{
    return message ? message->getText("cmd") : "";
}
} // namespace

void PushBase::handleResponse(ValueDict* message)
{
    GlobalData* global = GlobalData::shared();
    const std::string key = keyOf(message);
    if (global->inBackground)
    {
        // Only a purchase must not get lost; the return to the foreground takes it up.
        if (key == "push.pay")
            global->pendingPayPush = message;
        else
            LOG_INFO("push %s came in the background and is dropped", key.c_str());
        return;
    }
    if (!global->pushesEnabled && key != "init" && key != "init.error")
    {
        LOG_INFO("push %s came before the log-in data and is dropped", key.c_str());
        return;
    }
    const Push* push = std::ranges::find(pushes, key, &Push::key);
    if (push == std::end(pushes))
        LOG_WARN("push %s is unknown", key.c_str());
    else if (push->neededSwitch && global->*push->neededSwitch != 1)
        LOG_INFO("push %s is switched off", key.c_str());
    else
        push->handle(message);
}

ValueDict* PushBase::paramsOf(ValueDict* message)
{
    ValueDict* params = message ? message->getDict("params") : nullptr;
    if (!params)
        LOG_WARN("push %s has no data and is dropped", keyOf(message).c_str());
    return params;
}
