/*
 * Fills the player's record and the state around it from the log-in data, then tells the chat and
 * platform services who is playing. initPlayerInfo() takes the "user" dictionary and passes it
 * through static readers that write into GlobalData and several controllers. Account names and ids
 * also go to UserDefaults, where the next start can find them. The readers lean on each other
 * through the shared player record, so their order counts.
 */
#include "AppLibHelper.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "controller/ChatController.h"
#include "controller/FunBuildController.h"
#include "controller/FunctionOpenController.h"
#include "controller/GameController.h"
#include "controller/GuideController.h"
#include "controller/PortActController.h"
#include "controller/QuestController.h"
#include "controller/SeaMonsterController.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"

/** Remembers a text of the account beyond this run. An absent one clears what was remembered. */
static void remember(const char* name, const std::string& text)
{
    // Writing is skipped when nothing changed, so a usual log-in leaves the stored entry alone.
    // The flush is left to rememberAccount().
    UserDefaults* defaults = UserDefaults::shared();
    if (defaults->getText(name) != text)
        defaults->setText(name, text);
}

static void readServer(const ValueDict* user)
{
    GlobalData* global = GlobalData::shared();
    PlayerInfo& player = global->playerInfo;
    global->serverMax = user->getInt("serverMax");
    user->read("phoneDevice", global->phoneDevice);
    WorldController::getInstance()->initServerMapPos();
    // Who is in the game, or comes back to it, stays on the map that he was looking at.
    const bool isPlaying = global->initFinished || global->backFromBackground;
    // serverId is updated in any case, since read() is called before the rest is judged. Example
    // with serverId 5: a player looking at server 7 stays on 7, at a fresh start currentServerId
    // becomes 5, and it does so too while playing if it is still -1.
    if (user->read("serverId", player.serverId) && !(isPlaying && player.currentServerId != -1))
        player.currentServerId = player.serverId;
    user->read("chNameCount", player.chNameCount);
    if (user->read("dragonEggFetchTime", global->dragonEggFetchTime))
        LOG_INFO("%d", global->dragonEggFetchTime);
}

// Fields taken with getInt(), getText() and the like are overwritten even when absent, with 0 or
// an empty text; the last three use read() and keep their value.
static void readPlayer(const ValueDict* user)
{
    player().level = user->getInt("level");
    player().exp = user->getInt("exp");
    player().maxExp = user->getInt("maxExp");
    player().gold = user->getInt("gold");
    player().crystal = user->getInt("crystal");
    player().payTotal = user->getInt("payTotal");
    player().name = user->getText("name");
    player().nickName = user->getText("nickName");
    player().uid = user->getText("uid");
    player().pic = user->getText("pic");
    player().country = user->getInt("country");
    player().openedSystem = user->getText("openedSystem");
    player().gmFlag = user->getInt("gmFlag");
    player().isFirstJoinAlliance = user->getInt("isfirstJoin");
    player().registerTime = user->getDouble("registerTime") / 1000;
    player().bindFlag = user->getBool("bindFlag");
    player().inviteCode = user->getText("inviCode");
    player().regCountry = user->getText("regCountry");
    player().officer = user->getText("officer");
    player().relinquishFlag = user->getBool("relinquishFlag");
    player().relinquishEndTime = user->getDouble("relinquishEndTime");
    player().monthSignDays = user->getText("thismonthsigndays");
    player().currentDay = user->getInt("currentday");
    player().allianceSignRewardLog = user->getText("alsignrewardlog");
    user->read("allianceId", player().allianceId);
    user->read("lastUpdateTime", player().lastUpdateTime);
    user->read("picVer", player().picVer);
}

static void readState(const ValueDict* data, const ValueDict* user)
{
    GlobalData* global = GlobalData::shared();
    PlayerInfo& player = global->playerInfo;
    if (user->has("openedPos"))
        FunBuildController::getInstance()->initOpenTile(user->getText("openedPos"));
    // Needs the uid that readPlayer() has stored, so readState() must come after it.
    CCDevice::setTestinUser(player.uid);
    user->read("deviceBindTimes", global->deviceBindTimes);
    if (user->has("noticeBanTime"))
        ChatController::getInstance()->setNoticeBanTime(user->getDouble("noticeBanTime") / 1000);
    player.allianceInfo.updateAllianceInfo(data->dict("alliance"));
    // An id of 0 or more sets crossKingdomFight, a negative one clears it. Without the key both
    // the id and the flag stay as they were.
    if (user->read("crossFightSrcServerId", player.crossFightSrcServerId))
        global->crossKingdomFight = player.crossFightSrcServerId >= 0;
    auto* quests = QuestController::getInstance();
    quests->m_trackedTaskId = user->getText("taskId");
    user->read("signIn", PortActController::getInstance()->m_isValid);
    user->read("flag", player.flag);
    player.updateInfo(data->dict("playerInfo"));

    const ValueDict* mixed = data->dict("mixedInfo");
    mixed->read("showEquip", player.showEquip);
    mixed->read("scrollEquip", player.scrollEquip);
    mixed->read("materialBackup", player.materialBackup);
    mixed->read("taskCompleteId", quests->m_taskCompleteId);
    mixed->read("colorblind", player.colorblind);
}

// The result is the key into bindings, so platforms without a number of their own meet at -1 and
// share one entry there.
int InitData::getBindType(const std::string& platform)
{
    if (platform == "qq")
        return 5;
    if (platform == "weixin")
        return 6;
    if (platform == "weibo")
        return 7;
    return platform == "vk" ? 9 : -1;
}

static void readBindings(const ValueDict* user)
{
    auto& bindings = player().bindings;
    // Cleared even when bindInfo is missing, so that a binding dissolved since the last log-in
    // disappears.
    bindings.clear();
    // What can be bound shows even while it is not.
    if (GlobalData::isWeiboEnabled())
        bindings[CCCommonUtils::getBindType("weibo")].bindPf = "weibo";
    if (GlobalData::shared()->isVKEnabled())
        bindings[CCCommonUtils::getBindType("vk")].bindPf = "vk";
    if (!user->has("bindInfo"))
        return;
    LOG_INFO("bindInfo:");
    for (ValueDict* binding : user->records("bindInfo"))
    {
        const std::string platform = binding->getText("bindPf");
        LOG_INFO("bindPf:%s", platform.c_str());
        // For weibo this is entry 7 and for vk entry 9, the same ones that may have been prepared
        // above, so a real binding fills the placeholder instead of adding a second entry.
        bindings[CCCommonUtils::getBindType(platform)].parse(binding);
    }
}

/** What the next start needs before it knows the player. */
static void rememberAccount(const ValueDict* user)
{
    remember("googlePlayID", user->getText("googlePlay"));
    remember("googlePlayName", user->getText("googleAccountName"));
    remember("facebookUserID", user->getText("facebook"));
    remember("FaceBook_Name", user->getText("facebookAccountName"));
    remember("device_uid", user->getText("deviceId"));
    remember("custom_uid", user->getText("email"));
    remember("account_uuid", user->getText("uuid"));
    const std::string& uid = player().uid;
    // The other texts are cleared when the server sends none, but the last known uid is kept.
    if (!uid.empty())
        remember("game_uid", uid);
    UserDefaults* defaults = UserDefaults::shared();
    if (defaults->getInt("email_Confirm") != user->getInt("emailConfirm"))
        defaults->setInt("email_Confirm", user->getInt("emailConfirm"));
    defaults->flush();
}

static void readVip(const ValueDict* data)
{
    const ValueDict* vip = data->getDict("vip");
    if (!vip)
        return;
    player().vipPoints = vip->getInt("score");
    // Turning the server's time into the world's needs the clock, which initTime sets in step 3.
    player().vipEndTime = worldTimeIn(vip, "vipEndTime");
    player().nextDayVipPoints = vip->getInt("nextDayScore");
    player().loginDays = vip->getInt("loginDays");
    // Called once the points and the end time are stored, so that it can work with the new values.
    player().updateVipEffect(true);
}

/** The shell's own windows and services learn who plays. */
static void introducePlayer()
{
    const AllianceInfo& alliance = player().allianceInfo;
    ChatServiceGlintbox::setCurrentUserId(player().uid);
    ChatServiceGlintbox::initDatabase();
    ChatServiceGlintbox::setPlayerInfo();
    // The short name and rank come from allianceInfo, filled in readState(), while the id was
    // stored by readPlayer(). The first-join number counts as yes for anything but 0.
    ChatServiceGlintbox::setPlayerAllianceInfo(alliance.abbr, player().allianceId, alliance.rank,
                                               player().isFirstJoinAlliance != 0);
    const std::string level = std::to_string(player().level);
    GameController::getInstance()->platformCollectUserInfo(player().uid, player().name, level);
    AppLibHelper::triggerEventLoginComplete(player().uid, player().name, level);
}

// Each value is taken with read(), so an answer that carries just some of them updates those and
// leaves the rest.
static void readSeaMonster(const ValueDict* user)
{
    auto* monster = SeaMonsterController::getInstance();
    user->read("rewardid", monster->m_rewardId);
    user->read("quality", monster->m_rewardQuality);
    user->read("nexttime", monster->m_nextTime);
    user->read("krakenCnt", monster->m_krakenCnt);
    user->read("krakenMaxCnt", monster->m_krakenMaxCnt);
}

// Step 10 of the log-in. readServer() looks at initFinished as it was before this log-in ends,
// readState() and rememberAccount() use the uid from readPlayer(), and introducePlayer() passes on
// name, level and alliance, so it has to follow the readers that store them.
void InitData::initPlayerInfo(ValueDict* data)
{
    const ValueDict* user = data->dict("user");
    GlobalData* global = GlobalData::shared();
    if (data->has("function_switch"))
        FunctionOpenController::share()->parseInfo(data);
    readServer(user);
    readPlayer(user);
    readState(data, user);
    readBindings(user);
    rememberAccount(user);
    global->attentionGuideStep = -1;
    global->buildingPicStyle = 2;
    GameController::getInstance()->addMidnightObserver(0);
    readVip(data);
    if (data->has("firstPayReward"))
        global->firstPayInfo.parse(data);
    if (user->has("guideStep"))
        GuideController::share()->m_serverGuideStep = user->getText("guideStep");
    introducePlayer();
    readSeaMonster(user);
}
