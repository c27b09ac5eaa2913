#pragma once

#include "Ext/CCSafeObject.h"
#include "Ext/QBRandom.h"
#include "model/AllianceNewPlayer.h"
#include "model/ChatShieldInfo.h"
#include "model/FirstPayInfo.h"
#include "model/GeneralConfig.h"
#include "model/LoginRewardInfo.h"
#include "model/LordInfo.h"
#include "model/MailCountObj.h"
#include "model/PlayerInfo.h"
#include "model/RankListInfo.h"
#include "model/ResourceInfo.h"
#include "model/SacrificeInfo.h"
#include "model/ScienceInfo.h"
#include "model/UserLvAboutInfo.h"
#include "model/WorldConfig.h"

#include <map>
#include <queue>
#include <string>
#include <vector>

// Who works with one of the maps below includes the header of its record.
class AllianceDonateInfo;
class ArmyInfo;
class DragonInfo;
class DrillsArmyInfo;
class FunBuildInfo;
class GeneralInfo;
class GoldExchangeItem;
class MailInfo;
class MonthCardInfo;
class PushSettingInfo;
class QBFriendsGarrisonInfo;
class QueueInfo;
class ServerInfo;
class TimeStamp;
class TrainInfo;
class TreatInfo;
class stateEffect;

/** What the stamina view shows of the help of others. */
struct StaminaHelp
{
    int max_help_cnt = 0;
    int cur_help_cnt = 0;
    int buy_stamina_max_cnt = 0;
    int cur_stamina_cnt = 0;
    int value = 0;
    int cost = 0;
    int stamina = 0;
    bool iswaithelp = false;
    int nowcount = 0;
    int maxcount = 0;
};

/** The configuration group "account", by its keys. */
struct AccountConfig
{
    int k1 = 0;
    int k2 = 0;
    int k3 = 0;
    double k4 = 0;
    int k5 = 0;
    int k6 = 0;
    int k7 = 0;
};

/**
 * The state of the running game, which the log-in data fills and the controllers keep up to date. It starts
 * anew at each log-out. Maps and lists of pointers own nothing: who puts a record in retains and releases it.
 * Where a configuration group fills an array, its first key is the first element. GL thread only.
 */
class GlobalData : public RefObject
{
public:
    static GlobalData* shared();
    /** The next `shared()` makes a new one. */
    void purgeData();

    GlobalData(const GlobalData&) = delete;
    GlobalData& operator=(const GlobalData&) = delete;

    /** The server's clock, in seconds, and its zone. It runs on by the device's clock. */
    void setWorldTime(long serverTime, int zoneHours);
    /** The server's clock now. */
    int getTimeStamp();
    /** The world's clock now: the server's in its own time zone. All times that the player sees follow it. */
    int getWorldTime();
    /** A server time as world time, both in seconds; 0 stays 0. */
    int changeTime(long seconds);
    /** A world time as server time, both in milliseconds. */
    double renewTime(double milliseconds);
    int getTimeZone() { return timeZone; }

    void initRand();
    /** From `min` up to but excluding `max`. */
    int getRand(int min, int max);

    // What the store that the app came from allows.
    static bool isGoogle();
    bool isXiaoMiPlatForm();
    bool isChinaPlatForm();
    bool needLogin() { return isXiaoMiPlatForm(); }
    bool needLogout();
    bool cantSwtichAccount();
    static bool isWeiboEnabled() { return false; }
    bool isVKEnabled();

    // The course of the session
    bool hudCreated = false;
    bool loginByLoadingScene = false;
    bool initFinished = false;  // the log-in data are applied
    bool pushesEnabled = false; // others than "init" and "init.error"
    bool inBackground = false;
    bool externalPageOpen = false; // outside the app, whose return is then no new start
    bool paymentRunning = false;
    bool purchaseHistoryChecked = false;
    bool xmlDownloadStarted = false;
    bool chatTranslateOn = false;
    bool mailTranslateOn = false;
    bool backFromBackground = false;

    // The app, the device and the account
    std::string phoneDevice; // as the server knows it
    std::string updateUrl;
    int updateType = 0; // 1 offered, 2 forced
    std::string appVersion;
    std::string xmlVersion;
    std::string serverVersion;
    std::string language; // the device's
    std::string platformName;
    std::string platformUid;
    std::string platformToken;
    std::string publishChannel;
    std::string connectMode;
    std::string gcmRegisterId;
    std::string parseRegisterId;
    std::string gaid;
    std::string gaidCache;
    std::string fromCountry;
    int enterBackgroundTime = 0;
    int buyGeneralTimes = 0;
    std::string invitedFriends;
    std::string friendsInfo;
    std::string medalId;

    // What the player has, and what the features keep
    std::map<std::string, ArmyInfo> armyMap;   // soldiers by id
    std::map<std::string, ArmyInfo> fortMap;   // traps by id
    std::map<std::string, TreatInfo> treatMap; // the wounded by soldier id
    std::map<std::string, std::string> purchaseInfo;
    CCSafeObject<ValueDict> unlockTileConfig;
    std::map<int, int> tileNumLimits;
    LoginRewardInfo loginRewardInfo;
    LordInfo lordInfo;
    int levelUpRewardLevel = 0;
    int loginCountry = 0;
    int serverListCountry = 0;
    int mailBoxLimits[3] = {0, 0, 0}; // of players', system and saved mails
    GeneralConfig generalConfig;
    int abilityResetCost = 0;
    PlayerInfo playerInfo;
    ChatShieldInfo chatShieldInfo;
    FirstPayInfo firstPayInfo;
    SacrificeInfo sacrificeInfo;
    WorldConfig worldConfig;
    int cityDefenceValue = 0;
    double cityFireEndTime = 0; // these three in milliseconds of the world map's clock
    double cityFireBaseTime = 0;
    double lastCityDefTime = 0;
    int cityGridType = 0;
    int cityDefInterval = 0;
    int goldExchangeRefreshTime = 0;
    int limitGiftCount = 0;
    int limitGiftRestTime = 0;
    std::map<std::string, GeneralInfo> generalMap; // by uuid
    std::map<std::string, int> generalCountById;
    std::vector<DrillsArmyInfo> drillsArmy;
    std::map<std::string, int> outputPerHour;
    std::map<int, float> effectValues;
    std::map<int, TimeStamp> timedEvents;
    ScienceInfo scienceInfo;
    ResourceInfo resourceInfo;
    MailCountObj mailCount;
    std::map<int, QueueInfo> queueMap;       // by queue id
    std::map<int, FunBuildInfo> buildingMap; // by building key
    std::map<int, FunBuildInfo> dragonBuildingMap;
    std::map<int, DragonInfo> dragonMap;
    UserLvAboutInfo userLvAboutInfo;
    std::map<int, ServerInfo> serverList;
    std::map<std::string, CCSafeObject<MailInfo>> mailMap;
    std::vector<CCSafeObject<AllianceDonateInfo>> allianceDonateAll;
    std::vector<CCSafeObject<AllianceDonateInfo>> allianceDonateToday;
    std::vector<CCSafeObject<AllianceDonateInfo>> allianceDonateWeek;
    RankListInfo rankListInfo;
    std::map<std::string, GoldExchangeItem> goldExchangeItems;
    std::map<std::string, MonthCardInfo> monthCards;
    double nextDayTime = 0;
    std::map<std::string, CCSafeObject<TrainInfo>> trainMap;
    std::vector<CCSafeObject<PushSettingInfo>> pushSettings;
    std::map<std::string, float> goldTimeFactors;
    std::map<std::string, float> goldResourceFactors[4];
    std::map<int, double> statusEndTimes;                 // of active states, by state id
    std::map<int, std::vector<stateEffect>> stateEffects; // by effect number
    std::map<int, int> vipEffects;                        // of the player's VIP level, by effect number
    std::map<int, CCSafeObject<ValueDict>> vipLevelData;  // rows by their id

    // Configuration, switches and what views share
    int buildingPicStyle = 0; // 0 to 2
    float battleAnimationScale = 1;
    int attentionGuideStep = 0;
    bool guideBattlePlaying = false; // a scripted one, on top of the city
    int freeSpeedUpTime = 0;         // seconds of remaining work that cost nothing to skip
    int maxPlayerLevel = 0;
    int maxGeneralLevel = 0;
    int maxBuildingLevel = 0;
    int beginnerShieldLevel = 0;
    int allianceCosts[7] = {}; // k1, k2, k3, k5, k6, k7, k8
    int allianceScience[12] = {};
    int resourceWeights[7] = {};
    int allianceWarTimes[2] = {};
    int rallyTimes[8] = {};
    int goldMineValues[4] = {};
    int inviteCost = 0;
    int allianceGiftLimits[2] = {}; // k2, k3
    int asyncSceneLoading = 0;
    std::string harvestEffectName;
    std::string fortSkillEffectName;
    int facebookGiftValue = 0;
    bool showDailyRewardPending = true;
    int android_native_chat = 0; // 1: chat and mail open in the shell's own window
    bool settingsSwitch1 = false;
    bool settingsSwitch2 = false;
    int territoryTowerOn = 0;
    int territoryBannerOn = 0;
    int territoryPositiveEffect = 0;
    int territoryEffectOn = 0;
    int territoryNegativeEffect = 0;
    int territoryResourceTileOn = 0;
    int selectedTerritoryCell = -1;
    int territoryStorage = 0;
    int territoryStorageTotal = 0;
    int troopSwitch = 0;
    bool ratePromptOn = false;
    int activityPopupTimes = 0;
    int deviceBindTimes = 0;
    AccountConfig accountConfig;
    std::map<std::string, CCSafeObject<ValueDict>> facebookShareConfigs;
    CCSafeObject<ValueDict> pendingPayPush; // the last payment notice that came in the background
    bool initParsing = false;
    bool uploadingPicture = false;
    bool taiwanFlagSwitch = false;
    bool cityBuildSwitch = false;
    bool anniversarySwitch = false;
    int anniversaryValue = 0;
    int allianceShakeSwitch = 0;
    int pictureUploadSwitch = 0;
    bool inviteSwitchOn = false;
    std::string inviteMethodText;
    std::string generalsText;
    std::string equipFinishText;
    int hdServerSwitch = 0;
    int shakeGuideValue = 0;
    std::string shakeGuideText;
    bool crossKingdomFight = false; // the player is on the map of a fight between kingdoms
    bool crossFightFirstEnter = false;
    int cityFireConfig = 0;
    int serverMax = 0;
    std::map<std::string, int> testSwitches;
    int chinaFlagSwitch = 0;
    bool titansOn = false;
    std::map<int, QBFriendsGarrisonInfo> friendsGarrison;
    std::vector<std::string> equipScrollInfo; // the lines of the forge's ticker, as the next two
    std::vector<std::string> materialScrollInfo;
    std::vector<std::string> paryScrollInfo;
    std::string troopEditKey;
    bool minimapOpen = false;
    bool portEventOpen = false;
    bool victoryNoticeShown = false;
    bool shakeMonstersLoaded = false;
    bool shakeSearchSent = false;
    int collectBallCount = 0;
    QBRandom random;
    int dragonEggFetchTime = 0;
    std::queue<AllianceNewPlayer> allianceNewPlayers; // to be greeted by the HUD
    StaminaHelp staminaHelp;
    bool buildButtonsShown = false;
    std::string openedFunctionKey;
    int dragonTrainValues[3] = {};

    // The world clock
    int serverTimeAtSync = 0;
    int deviceTimeAtSync = 0;
    int timeZone = 0; // in hours

private:
    GlobalData();
    ~GlobalData() override;
};
