#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "engine/node/Node.h"
#include "model/QuestInfo.h"

#include <map>
#include <string>

class ValueDict;

/** The player's quests. A node for its timers. */
class QuestController : public Node
{
public:
    // Notices, without an object
    static constexpr const char* questStateUpdate = "questStateUpdate";
    static constexpr const char* questNumChange = "questNumChange";
    static constexpr const char* playerLevelup = "PlayerLevelup";
    static constexpr const char* levelUpRewardDelay = "levelUp.reward.delay";
    static constexpr const char* questStageUpdate = "quest.stage.update";
    static constexpr const char* rewardInfoReceived = "get.rt.reward.info";

    static QuestController* getInstance();
    static void purgeData();

    // What the server tells; null lists change nothing
    void initQuest(ValueArray* tasks);
    void initCKFTask(ValueArray* tasks);
    void updateTask(ValueArray* tasks);
    void updateCKFTask(ValueArray* tasks);

    // Look-ups; null when there is none
    /** The first of the main line that is in progress, or also complete. */
    QuestInfo* getRecommendQuest(bool includeComplete = false);
    QuestInfo* getRecommendQuestNew();
    QuestInfo* getQuestByTaskId(const std::string& id);
    QuestInfo* getAchQuestById(const std::string& id);
    int getCompleteQuestNum();
    bool getCurQuestIsDoing(int functionType, int targetId, int* outFunctionType = nullptr);
    bool onCheckSpeTask(const std::string& id);
    std::string getTypeName(int type);
    std::string getTypeIcon(int type);

    /** Leads the player to where the quest is done; true when the city's camera was sent there. */
    bool goToQuestTarget(QuestInfo* quest, bool fromCityEnter = false);

    // Rewards
    void getReward(const std::string& id, bool fromHud = false);
    void startGetStageRd();
    void startGetRewardById(int rewardId);

    void postQuestNumChangeNotification();
    void postQuestStateChangeNotification();

    bool m_isGettingReward = false;
    std::map<std::string, CCSafeObject<QuestInfo>> m_allQuests;
    std::map<std::string, CCSafeObject<QuestInfo>> m_currentQuests; // given and not yet claimed
    std::map<std::string, CCSafeObject<QuestInfo>> m_ckfTasks;
    bool m_goTargetAfterWorld = false; // the city goes on to the target when the world map is left
    int m_taskCompleteId = 0;          // the current stage
    int m_taskCompleteNum = 0;         // quests completed toward it
    std::map<int, CCSafeObject<ValueArray>> m_rewardInfos;
    std::string m_trackedTaskId; // the quest that the display follows
};
