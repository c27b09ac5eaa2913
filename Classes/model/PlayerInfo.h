#pragma once

#include "Ext/CCSafeObject.h"
#include "model/AllianceInfo.h"
#include "model/UserPlatformInfo.h"

#include <map>
#include <string>
#include <vector>

class ValueArray;
class ValueDict;

/** A country whose flag a player may choose. */
class FlagData
{
public:
    std::string code;
    int id;
};

/** A player: the own one in `GlobalData`, or another one as the server describes him. */
class PlayerInfo : public RefObject
{
public:
    PlayerInfo();
    PlayerInfo(const PlayerInfo& other);
    PlayerInfo& operator=(const PlayerInfo& other);
    ~PlayerInfo() override;

    /** Takes the keys that are there. */
    void updateInfo(ValueDict* data);
    /** Sets the own player's VIP effects; with the table also every level's row. */
    void updateVipEffect(bool loadLevelTable);
    void parseGenerals(ValueArray* entries);

    virtual std::string getAllianceId() { return allianceId; }
    virtual void setAllianceId(const std::string& id) { allianceId = id; }
    virtual int getAllianceRank() { return allianceRank; }
    virtual void setAllianceRank(int value) { allianceRank = value; }
    virtual ValueArray* getGenerals() { return generals; }
    virtual void setGenerals(ValueArray* list) { generals = list; }
    bool isInAlliance() const { return !allianceId.empty(); }

    double getTotalPower() const;
    double getArmyPower() const { return armyPower; }
    /** A figure of the profile's list, such as "war_win"; -1 for an unknown one. */
    int getAttributeByKey(const std::string& key) const;
    bool isInSelfServer() const { return currentServerId == serverId; }
    /** A moderator. */
    bool isMOD() const { return gmFlag == 2 || gmFlag == 4 || gmFlag == 5; }

    std::string getPic() const;
    std::string getBodyPic() const;
    bool isUseCustomPic() const;
    std::string getCustomPicUrl() const;

    /** Unknown flags show as the neutral one. */
    std::string getFlagIconById(int id) const;
    std::string getFlagIcon() const { return getFlagIconById(flag); }
    std::string getFlagNameById(int id) const;
    std::string getFlagName() const { return getFlagNameById(flag); }
    int getFlagIdByIndex(int index) const;
    int getFlagCount() const { return static_cast<int>(flags.size()); }

    int level = 0;
    std::string name;
    std::string nickName;
    std::string uid;
    std::string pic;
    int country = 0;
    int gold = 0;
    int crystal = 0;
    int payTotal = 0;
    int exp = 0;
    int maxExp = 0;
    std::string openedSystem;
    int gmFlag = 0; // 1 is a game master
    int chNameCount = 0;
    double protectionEndTime = 0; // of the city, in milliseconds of the world map's clock
    int vipPoints = 0;
    int vipEndTime = 0;
    int nextDayVipPoints = 0;
    int loginDays = 0; // in a row
    int isFirstJoinAlliance = 0;
    double registerTime = 0; // in seconds
    double sciencePower = 0;
    int battleLose = 0;
    int armyDead = 0;
    double armyPower = 0;
    double fortPower = 0;
    int armyCure = 0;
    double questPower = 0;
    double playerPower = 0;
    int armyKill = 0;
    double buildingPower = 0;
    double equipPower = 0;
    int defenseWin = 0;
    double heroPower = 0;
    int attackLose = 0;
    int detectNum = 0;
    int cityDes = 0;
    int attackWin = 0;
    int battleWin = 0;
    double power = 0; // as the server gives it with another player's card
    bool isApplied = false;
    bool invited = false;
    bool bindFlag = false;
    AllianceInfo allianceInfo;
    int rank = 0;
    int pointId = 0; // of the city
    int mainCityLv = 0;
    std::string officer;
    bool relinquishFlag = false; // hands over the alliance
    double relinquishEndTime = 0;
    double picBanTime = 0;
    double nextPicChangeTime = 0;
    int picBanCount = 0;
    double powerBeforeUpdate = 0; // the total around the last update, for the HUD to count up
    double powerAfterUpdate = 0;
    double collectedArmyPower = 0; // of soldiers that were not yet collected
    bool joinAllianceRequested = false;
    int serverId = -1;
    int currentServerId = -1;       // whose map the player is on
    int crossFightSrcServerId = -1; // home during a fight between servers
    std::string serverName;
    std::string regCountry;
    int srcServerPointId = -1;
    std::string allianceId;
    int allianceRank = 0;
    CCSafeObject<ValueArray> generals; // of GeneralInfo
    std::string inviteCode;
    int picVer = 0; // of the uploaded portrait
    int lastUpdateTime = 0;
    std::map<int, UserPlatformInfo> bindings; // by type
    std::vector<int> equipIds;
    bool showEquip = false;
    bool scrollEquip = false;
    bool colorblind = false;
    int materialBackup = 0;
    int winPoint = 0;
    std::string monthSignDays;
    int currentDay = 1;
    std::string allianceSignRewardLog;
    static const std::vector<FlagData> flags;
    int flag = -1;
};
