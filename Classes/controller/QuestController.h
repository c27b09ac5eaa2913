#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/node/Node.h"
#include "model/QuestInfo.h"

#include <map>
#include <string>
#include <vector>

/**
 * The player's quests. A node for its timers. `initQuest` replaces the records, also in the middle of play:
 * who keeps one retains it.
 *
 * Its bodies: QuestController.cpp the records, QuestRewards.cpp, QuestTargets.cpp, QuestsPrepared.cpp.
 */
class QuestController : public Node
{
public:
    using Quests = std::map<std::string, CCSafeObject<QuestInfo>>; // by id

    // Notices, without an object
    static constexpr const char* questStateUpdate = "questStateUpdate";
    static constexpr const char* questNumChange = "questNumChange";
    static constexpr const char* playerLevelup = "PlayerLevelup";
    static constexpr const char* levelUpRewardDelay = "levelUp.reward.delay";
    static constexpr const char* questStageUpdate = "quest.stage.update";
    static constexpr const char* questStageFailed =
        "quest.stage.failed"; // refused or lost, as the list of a box
    static constexpr const char* rewardInfoReceived = "get.rt.reward.info";
    static constexpr const char* questRewardDataBack = "questRewardDataBack";
    static constexpr const char* questRewardFailed = "questRewardFailed"; // a claim was refused or lost

    static QuestController* getInstance();
    static void purgeData();

    // What the server tells. Tasks that the table lacks are passed over.
    /** Reads the table anew, also without a list. */
    void initQuest(ValueArray* tasks);
    void initCKFTask(ValueArray* tasks);
    /** A quest that has become complete starts its step of the tutorial. */
    void updateTask(ValueArray* tasks);
    void updateCKFTask(ValueArray* tasks);

    // Look-ups; null when there is none
    /** The first of the main line that is in progress, or also complete. */
    QuestInfo* getRecommendQuest(bool includeComplete = false);
    QuestInfo* getRecommendQuestNew() { return getRecommendQuest(true); }
    /** A current quest that has a place on the main line. */
    QuestInfo* getQuestByTaskId(const std::string& id);
    QuestInfo* getAchQuestById(const std::string& id) { return getQuestByTaskId(id); }
    /** The head of the side list, as the quest window shows it. */
    std::vector<QuestInfo*> getSideQuests();
    /** Given and not yet claimed. */
    bool isOpen(const std::string& id) const;
    /** For the badge: the rewards that wait in sight, on the main line and at the head of the side list. */
    int getCompleteQuestNum();

    // Where quests lead
    /** Leads the player to where the quest is done; true when the city's camera was sent there. */
    bool goToQuestTarget(QuestInfo* quest, bool fromCityEnter = false);
    void confirmGotoWorld();
    /** Whether the recommended quest asks for that kind of work on that building type. */
    bool getCurQuestIsDoing(int functionType, int targetId, int* outFunctionType = nullptr);
    /** Whether it is one of the two quests that are done outside the game, and still open. */
    bool onCheckSpeTask(const std::string& id);
    std::string getTypeName(int type);
    std::string getTypeIcon(int type);

    // Rewards
    void getReward(const std::string& id, bool fromHud = false);
    void resetGettingRewardFlag(float unused = 0);
    void getRewardSuccessHandle(const std::string& id);
    /** Claims the box of the current stage. */
    void startGetStageRd();
    void endGetStateRd(ValueDict* params);
    /** Asks what a reward id stands for. */
    void startGetRewardById(int rewardId);
    void endGetRewardById(ValueDict* params);

    // Prepared quests: the next levels of buildings and research, each with its type plus the level as id
    void addQuest(const std::string& id, int state, int type);
    void removeQuest(const std::string& id, bool notify);
    void updateQuestState(const std::string& id, int state, bool notify);
    /** Empties the list. */
    void setQuestReward(const std::string& id, ValueArray* rewards);
    void resetBuildQuest(bool notify);
    void resetResearchQuest();
    /** A new record; null without a definition. */
    QuestInfo* getQuestBuilding(int id, int state);
    void addQuestToBuildingList(int type, int level, ValueArray* list);
    void addQuestToByScienceList(int /*science*/, int /*level*/) {}
    QuestInfo* getQuestFormMapById(const std::string& id);
    /** Lists of ids by their group's number, and under 100 the highest group of the added quests. */
    ValueDict* getShowQuest();
    /** Keeps the ids in the order of `recommend`, and only the first five unless it is unlimited. */
    void insertToArr(ValueArray* list, const std::string& id, bool unlimited);
    void generateRecommedQuest(ValueDict* groups);
    std::string getQuestIcon(QuestInfo* quest);

    void postQuestNumChangeNotification();
    void postQuestStateChangeNotification();

    bool m_isGettingReward = false;
    std::map<int, int> m_typeCounts; // of the table's quests
    Quests m_allQuests;
    Quests m_currentQuests; // given and not yet claimed
    Quests m_ckfTasks;
    CCSafeObject<QuestInfo> m_goTargetAfterWorld; // the city goes on to its target when the player comes home
    int m_taskCompleteId = 0;                     // the current stage
    int m_taskCompleteNum = 0;                    // quests completed toward it
    std::map<int, CCSafeObject<ValueArray>> m_rewardInfos; // by reward id
    std::string m_trackedTaskId;                           // the quest that the display follows
    Quests m_addedQuests;
    Quests m_buildingQuests;
    Quests m_researchQuests;
    std::map<int, CCSafeObject<ValueDict>> m_buildingQuestDefs; // by the quests' id without its level
    int m_pendingRewardId = 0;                                  // whose list is asked for

private:
    QuestController();

    static QuestInfo* find(const Quests& quests, const std::string& id);
    void file(ValueDict* task, Quests& into);
    void startGuideOf(const std::string& id);
    bool leaveWorldFirst(QuestInfo* quest);
    void prepareLevels(int type, int level, int highest, Quests& into);

    // The popup of the next level comes a moment after the reward of the last.
    void delayPopUpUerUpdate(RefObject* unused);
    void popUPUserUPdateView(float unused);
};
