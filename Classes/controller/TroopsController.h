#pragma once

#include "Ext/CCSafeObject.h"

#include <map>
#include <string>
#include <vector>

class ValueArray;
class ValueDict;

/** The choice of troops and heroes for the next march and for the wall. */
class TroopsController : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* troopsBattle = "msg_troops_battle"; // more or fewer kinds are chosen
    static constexpr const char* battleLoad = "msg_troops_battle_load";
    static constexpr const char* troopsTime = "msg_troops_time";

    using Counts = std::map<std::string, int>;

    static TroopsController* getInstance();
    static void purgeData();
    ~TroopsController() override;

    // The wall's defenders
    /** From the log-in data: the defenders themselves. */
    void initDefenceData(ValueDict* defence);
    /** The push "defence.push". */
    void pushDefenceData(ValueDict* params);
    /** Sends the edited defence; an `autoType` below 0 is not told. */
    void saveDefence(int newAutoType, bool showHint);
    void retSaveDefence(ValueDict* params);
    bool saveAutoDefence(int newAutoType);
    void retSaveAutoDefence(ValueDict* params);
    /** The edited defence becomes the automatic one. */
    void reSetAutoDefHero();
    int updateTmpDefenceHeroData(const std::string& key, int value);
    /** As many of the count as are at home; tells how many that are. */
    int updateTmpDefenceData(const std::string& key, int count, const std::string& soldierId);
    void makeCurDefenceSoldiersType();

    // The next march
    /** As many of the count as are at home and as the drill ground allows; tells how many that are. */
    int updateTmpBattleData(const std::string& key, int count, const std::string& soldierId,
                            const std::string& drillUuid);
    /** Counts the load of the whole choice anew. */
    void makeLoadNum(const std::string& soldierId, int delta, bool withGeneral);
    /** Finds the speed of the slowest anew. */
    void changeArrTime();
    /** False when that would be more kinds than allowed. */
    bool selHero(int delta);
    bool isFullHero();
    bool isHaveDefHeroInBattle();
    void resetGeneralToSend();
    /** Of heroes' uids: those first whose kind of soldier is at home. */
    void sortByIsHaveArmy(ValueArray* heroes, bool reverse);
    /** The chosen counts by id, for the march's command. They stay at home until the march has left. */
    ValueDict* saveBattle();
    /** A march has left: the soldiers of the first saved choice and the heroes are away now. */
    void retSaveBattle();
    /** The march of that choice will not leave. */
    void dropBattle(const ValueDict* chosen);
    /** The server has let the march of that choice go. */
    void confirmBattle(const ValueDict* chosen);
    /** New numbers of soldiers have come, which leave out those who march. */
    void forgetConfirmedBattles();
    /** The heroes who march leave their places on the wall. */
    void reFreshDefInfo();

    // Limits
    /** With what research and items add to the drill ground's own troops. */
    static int getMarchSize(int ofDrillGround);
    /** Soldiers of a march from the best drill ground. */
    int getMaxSoilder();
    /** Soldiers of a march from the drill ground that the player has opened. */
    int getCurCanLoadNums();
    int getMaxSendTime();

    std::string lastDefenceText;
    Counts defenceData; // as the server has it
    Counts defenceSoldierTypes;
    Counts tmpDefenceData; // being edited: 1 for a chosen hero, or a number of soldiers
    Counts curDefenceSoldiersType;
    Counts tmpBattleData; // by soldier id, as the next two: chosen for the march
    Counts tmpFreeData;   // left at home by the choice
    Counts freeAtStart;   // at home when the choice began
    Counts autoDefenceData;
    std::map<int, std::string> generalsToSend; // uids by slot; empty for a free one
    int selectedCount = 0;                     // kinds
    int maxSelected = 1;
    float totalLoad = 0;
    int minSpeed = 0;
    int autoType = 0;        // 1 while the wall defends by itself
    bool autoOffOnce = true; // switching that off is sent only once
    bool showSaveHint = false;
    struct SavedBattle
    {
        CCSafeObject<ValueDict> chosen;
        bool isOnWay = false; // the server has said so, but the march's push has not come
    };
    std::vector<SavedBattle> savedBattles; // handed out; their marches have not left yet
    bool warnDefenceLeave = true;
    int sendTotal = 0;

private:
    void announceChoice(int before, int after);
};
