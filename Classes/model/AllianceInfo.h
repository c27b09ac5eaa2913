#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"

#include <map>
#include <string>
#include <utility>

class AllianceZoneInfo;

/** An alliance, and in the own one's record the player's part in it. */
class AllianceInfo : public RefObject
{
public:
    static constexpr int leaderRank = 5;

    /** The own player's alliance; an empty record while he has none. */
    static AllianceInfo& own();
    /** The picture of a flag, also for an alliance that has chosen none. */
    static std::string getFlagPicture(const std::string& icon);

    /** Takes the keys that are there; only the rally's mark goes when it is not named. */
    void updateAllianceInfo(ValueDict* data);
    /** The own player has left: the alliance's research and chat go too. */
    void reset();
    std::string getAllianceIcon() const { return getFlagPicture(icon); }
    /** The limit of members, in the own alliance with what raises it. */
    int getSelfAllianceNum() const;

    // The zones, each an AllianceZoneInfo. A new list is made of the records of the last one.
    ValueArray* getAllianceZoneList() { return &allianceZoneList; }
    void refreshZoneListFormSever(ValueArray* entries);
    void resetToPool();
    AllianceZoneInfo* getOneFromPool();
    void clearZoneList();

    std::string name;
    std::string abbr;
    int curMember = 0;
    int maxMember = 0;
    std::string language;
    unsigned fightpower = 0;
    bool isApplied = false;
    int power = 0;
    int giftexp1 = 0;
    int giftexp2 = 0;
    int giftexp3 = 0;
    int giftexp4 = 0;
    int giftexp5 = 0;
    int giftexp6 = 0;
    std::string uid;
    std::string icon;
    std::string country;
    int recruit = 0; // 1: anybody may join at once
    std::string leaderUid;
    std::string leaderName;
    int rank = 0; // the player's, 1 to 5; 5 leads
    int giftlevel = 0;
    int giftlevel2 = 0;
    int reicon = 0;
    int currentlevel = 0;
    int helpcount = 0; // requests of others that the player can still answer
    int nextlevel = 1000;
    std::string intro;
    int powerRestriction = 0;
    int castleRestriction = 0;
    std::string announce;
    std::string rankone;
    std::string ranktwo;
    std::string rankthree;
    std::string rankfour;
    std::string rankfive;
    std::map<int, std::pair<std::string, std::string>>
        territoryNames;  // of fortresses by number: uid and name
    int militaryNum = 0; // wars under way
    int serverId = -1;
    int applyCount = 0;
    int green = 1;
    int allianceContributionNum = 0;
    int yellow = 1;
    int allianceActiveGroupMissionNum = 0;
    int signcount = 0;
    CCSafeObject<ValueDict> signrewards;
    std::string allianceContributionList;
    int allianceCurrentContribution = 0;
    int greenState = 0;
    int allianceContributionRewardNum = 0;
    int hasTaxReward = 0;
    int selfTileNum = 0;
    std::string allianceContributionRewardList;
    int allianceWageNum = 0;
    int allianceActiveRewardNum = 0;
    int holdingZoneNum = 0;
    int point = 0;
    int accPoint = 0; // what the player may spend
    int donateAvailable = 1;
    int donateCDTime = 0; // this and the next in world seconds
    int jointime = 0;
    int alliancepoint = 0; // what the shop is stocked with
    int abbrRename = 0;
    int firstUpdateTime = 0;
    int leaderPoint = 0; // the two marks on the world map, as tiles
    int rallyPoint = 0;
    ValueArray allianceZoneList;
    ValueArray zonePool;

private:
    void readProfile(const ValueDict* data);
    void readMembership(const ValueDict* data);
    void readTerritoryNames(const ValueArray* territory);
    void readDailyActivity(const ValueDict* data);
};
