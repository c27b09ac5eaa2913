#pragma once

#include <string>

class ValueDict;

/**
 * What the game server says at log-in, put where the game reads it. The record steps run in the order in
 * which they stand here, as later ones rely on earlier ones: first of all the clock, which turns every other
 * time into the world's. Callers reach all of this as members of `CCCommonUtils`.
 */
class InitData
{
public:
    /** Forgets the former log-in and runs all steps. */
    static void parseData(ValueDict* data);
    /** One step by its number, from 1; other numbers do nothing. */
    static void initOperation(int step, ValueDict* data);
    /** What a paid order brought. False when the store has not confirmed the order. */
    static bool payParseData(ValueDict* result);
    /** The number of an outside platform, such as "vk", in `PlayerInfo::bindings`; -1 for all others. */
    static int getBindType(const std::string& platform);

    static void refreshOpenUUID(ValueDict* data);
    static void initLocalData();
    static void initTime(ValueDict* data);
    static void initEffect(ValueDict* data);
    static void initTranslation(ValueDict* data);
    static void initGaid(ValueDict* data);
    static void initEffectState(ValueDict* data);
    static void initStatus(ValueDict* data);
    static void initConfigData(ValueDict* data);
    static void initPlayerInfo(ValueDict* data);
    static void initWorld(ValueDict* data);
    static void initPray(ValueDict* data);
    static void initLord(ValueDict* data);
    static void initPushSetting(ValueDict* data);
    static void initBusinessMan(ValueDict* data);
    static void initMonthLyCards(ValueDict* data);
    static void initMails(ValueDict* data);
    static void initTrain(ValueDict* data);
    static void initResource(ValueDict* data);
    static void initEnemyInfo(ValueDict* data);
    static void initAffair(ValueDict* data);
    static void initWall(ValueDict* data);
    static void initActivity(ValueDict* data);
    static void initQueue(ValueDict* data);
    static void initArmy(ValueDict* data);
    static void initBuilding(ValueDict* data);
    static void initDragonBuilding(ValueDict* data);
    static void initDragonsInfo(ValueDict* data);
    static void initAppLibHelper(ValueDict* data);
    static void initGeneral(ValueDict* data);
    static void initAllianceSceice(ValueDict* data);
    static void initFort(ValueDict* data);
    static void initTreat(ValueDict* data);
    static void initExchange(ValueDict* data);
    static void initEquip(ValueDict* data);
    static void initItems(ValueDict* data);
    static void initScience(ValueDict* data);
    static void initTalent(ValueDict* data);
    static void initGCMReward(ValueDict* data);
    static void initTask(ValueDict* data);
    static void initServerStopTime(ValueDict* data);
    static void initMixInfo(ValueDict* data);
    static void initFBShare(ValueDict* data);
    static void doWhenInitComplete(ValueDict* data);
    static void getGameDataAfterInit();
    static void initTestSwitches(ValueDict* data);
    static void initNewPlayerReward(ValueDict* data);
    static void initAssets(ValueDict* data);
    static void initInvitedFriendsList(ValueDict* data);
    static void initFriendsGarrison(ValueDict* data);
};
