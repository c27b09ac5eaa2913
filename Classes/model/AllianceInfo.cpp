/*
 * Keeps what the client knows of an alliance, the player's own or another. Server messages may be
 * partial and are merged field by field, and reset() clears the own alliance together with what
 * other controllers hold because of it. The zones are rebuilt from each list that arrives, with
 * their objects reused through a pool.
 */
#include "model/AllianceInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "controller/ActivityController.h"
#include "controller/AllianceManager.h"
#include "controller/ChatController.h"
#include "controller/ScienceController.h"
#include "controller/ToolController.h"
#include "model/AllianceDonateInfo.h"
#include "model/AllianceTerritoryInfo.h"
#include "model/AllianceZoneInfo.h"
#include "model/Clamped.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/popup/hud/UIComponent.h"

// The one record that the checks below compare against to tell the player's alliance from others.
AllianceInfo& AllianceInfo::own()
{
    return player().allianceInfo;
}

std::string AllianceInfo::getFlagPicture(const std::string& icon)
{
    return icon.empty() ? "Allance_flay.png" : icon + ".png";
}

int AllianceInfo::getSelfAllianceNum() const
{
    // The effect is the player's, so it must not enlarge somebody else's alliance.
    if (!player().isInAlliance() || uid != own().uid)
        return maxMember;
    // The sum is cut to a whole number: 50 members and an effect of 2.5 give 52.
    return static_cast<int>(static_cast<float>(maxMember) +
                            CCCommonUtils::getEffectValueByNum(EffectId::allianceMembers));
}

// From the server

void AllianceInfo::updateAllianceInfo(ValueDict* data)
{
    if (!data)
        return;
    // Set by the first message only; 0 means that none has come yet.
    if (firstUpdateTime == 0)
        firstUpdateTime = serverTime();
    // Has to run first, because it reads the uid that is compared below.
    readProfile(data);
    readMembership(data);
    readTerritoryNames(data->getArray("territory"));
    // Another alliance's sciences must not replace those of the player's own.
    if (ValueArray* sciences = data->getArray("allianceScience"); sciences && uid == own().uid)
        ScienceController::getInstance()->initAllianceScienceData(sciences);
    readDailyActivity(data);
}

/** What everybody may see of an alliance. */
void AllianceInfo::readProfile(const ValueDict* data)
{
    data->read("alliancename", name);
    // Both power fields take the same value, each limited to what it can hold.
    readClamped(data, "fightpower", power);
    readClamped(data, "fightpower", fightpower);
    data->read("giftexp1", giftexp1);
    data->read("giftexp2", giftexp2);
    data->read("giftexp3", giftexp3);
    data->read("giftexp4", giftexp4);
    data->read("giftexp5", giftexp5);
    data->read("giftexp6", giftexp6);
    data->read("uid", uid);
    data->read("abbr", abbr);
    data->read("language", language);
    data->read("curMember", curMember);
    data->read("maxMember", maxMember);
    data->read("icon", icon);
    data->read("applied", isApplied);
    data->read("learderName", leaderName);
    data->read("learderUid", leaderUid);
    data->read("country", country);
    data->read("recruit", recruit);
    data->read("giftlevel", giftlevel);
    data->read("giftlevel", giftlevel2);
    data->read("currentlevel", currentlevel);
    data->read("nextlevel", nextlevel);
    data->read("intro", intro);
    data->read("serverId", serverId);
    data->read("powerRestriction", powerRestriction);
    data->read("castleRestriction", castleRestriction);
}

/** What only its members are told. */
void AllianceInfo::readMembership(const ValueDict* data)
{
    // Unlike its neighbours this is set at every update, even if the key is missing.
    rallyPoint = data->getInt("rallyPoint");
    data->read("leaderPoint", leaderPoint);
    data->read("rank", rank);
    data->read("point", point);
    data->read("accPoint", accPoint);
    data->read("donateAvailable", donateAvailable);
    readWorldTime(data, "donateCDTime", donateCDTime);
    readWorldTime(data, "jointime", jointime);
    data->read("alliancepoint", alliancepoint);
    data->read("announce", announce);
    data->read("abbrRename", abbrRename);
    data->read("helpcount", helpcount);
    data->read("reicon", reicon);
    data->read("rankone", rankone);
    data->read("ranktwo", ranktwo);
    data->read("rankthree", rankthree);
    data->read("rankfour", rankfour);
    data->read("rankfive", rankfive);
    data->read("militaryNum", militaryNum);
    data->read("applyCount", applyCount);
}

void AllianceInfo::readTerritoryNames(const ValueArray* territory)
{
    for (const ValueDict* fortress : recordsOf(territory))
    {
        // An entry without an id is left out and does not touch a name that is already stored.
        if (!fortress->has("uid"))
            continue;
        const int number = fortress->getInt("count");
        const std::string given = fortress->getText("name");
        // Stored under the fortress's number, so a later entry with that number replaces it.
        // Number 2 without a given name gets getFortressName(2).
        territoryNames[number] = {fortress->getText("uid"),
                                  given.empty() ? AllianceTerritoryInfo::getFortressName(number) : given};
    }
}

void AllianceInfo::readDailyActivity(const ValueDict* data)
{
    data->read("green", green);
    data->read("allianceContributionNum", allianceContributionNum);
    data->read("yellow", yellow);
    data->read("allianceActiveGroupMissionNum", allianceActiveGroupMissionNum);
    data->read("signcount", signcount);
    if (data->has("signrewards"))
    {
        // A new dictionary is filled by copy, so whoever still holds the old one does not see it
        // change, and the message's own is not shared.
        signrewards = ValueDict::create();
        *signrewards = *data->dict("signrewards");
    }
    data->read("allianceContributionList", allianceContributionList);
    data->read("allianceCurrentContribution", allianceCurrentContribution);
    data->read("greenState", greenState);
    data->read("allianceContributionRewardNum", allianceContributionRewardNum);
    data->read("allianceContributionRewardList", allianceContributionRewardList);
    data->read("allianceWageNum", allianceWageNum);
    data->read("allianceActiveRewardNum", allianceActiveRewardNum);
}

// Leaving

void AllianceInfo::reset()
{
    // Starts from a fresh object, so a field that is added later is cleared without further work.
    // To survive leaving, it has to be copied below. The rest of the method changes the player's
    // global state, so it is meant for his own alliance and not for one that he merely looks at.
    AllianceInfo none;
    none.recruit = 1;
    // These four outlive the alliance, so a running wait between donations is not cut short by
    // leaving.
    none.point = point;
    none.accPoint = accPoint;
    none.donateAvailable = donateAvailable;
    none.donateCDTime = donateCDTime;
    *this = none;

    AllianceManager::getInstance()->staminaRequests = 0;
    AllianceManager::getInstance()->forgetHelpRequests();
    ScienceController::getInstance()->onQuitAlliance();
    // A reset can come before the HUD exists, so it is asked for only once it has been created.
    if (GlobalData::shared()->hudCreated)
        UIComponent::getInstance()->changeChatChannel(ChatInfo::kingdomChat);
    ChatController* chat = ChatController::getInstance();
    chat->m_allianceList.clear();
    // The next alliance has its own messages, so the old position must not be carried into its
    // chat.
    chat->m_lastAllianceMsg.seqId = 0;
    chat->m_hasMoreAlliance = true; // the next one's
    GlobalData* global = GlobalData::shared();
    global->territoryPositiveEffect = global->territoryNegativeEffect = 0;
    global->playerInfo.isFirstJoinAlliance = 0;
    for (auto* donations :
         {&global->allianceDonateAll, &global->allianceDonateToday, &global->allianceDonateWeek})
        donations->clear();
    // Also drops the siege times that ActivityEventObj::parse() has put there. The record itself
    // stays in place and is just overwritten.
    ActivityController::getInstance()->m_monsterSiege = AllianceActivityInfo();
    global->allianceNewPlayers = {};
    // Taken by reference, so that the stock is cleared in the controller's own items.
    for (auto& [id, item] : ToolController::getInstance()->m_toolInfos)
        item.allianceStock = 0;
    ChatServiceGlintbox::resetPlayerIsInAlliance();
    ChatServiceGlintbox::resetPlayerFirstJoinAlliance();
}

// The zones

void AllianceInfo::refreshZoneListFormSever(ValueArray* entries)
{
    holdingZoneNum = 0;
    // Must come before the loop: it empties the list and offers the old zones for reuse.
    resetToPool();
    for (ValueDict* data : recordsOf(entries))
    {
        AllianceZoneInfo* zone = getOneFromPool();
        // A pooled zone still carries its earlier values, so isHolding() may be asked only after
        // this.
        zone->parse(data);
        if (zone->isHolding())
            ++holdingZoneNum;
        allianceZoneList.add(zone);
    }
}

void AllianceInfo::resetToPool()
{
    // The pool is taken from its end, so the reversal brings the zones back in their old order: A,
    // B, C goes in as C, B, A, and A comes out first.
    allianceZoneList.reverse();
    // The pool has to take hold of the zones before the list lets go of them, or they could be
    // freed.
    zonePool.addAll(&allianceZoneList);
    allianceZoneList.clear();
}

AllianceZoneInfo* AllianceInfo::getOneFromPool()
{
    // The cast relies on resetToPool() filling the pool from the zone list alone.
    auto* spare = static_cast<AllianceZoneInfo*>(zonePool.last());
    if (!spare)
        return AllianceZoneInfo::create();
    // The pool may hold the last reference, and removeLast() would then destroy the zone. This
    // keeps it alive until the caller has added it to the list.
    spare->retain();
    spare->autorelease();
    zonePool.removeLast();
    return spare;
}

void AllianceInfo::clearZoneList()
{
    // Gives up the pooled zones as well, so unlike resetToPool() it leaves nothing to reuse, and
    // the next list starts with new objects.
    allianceZoneList.clear();
    zonePool.clear();
}
