/*
 * Checks the rules of quests, phases, stages and level gifts on small tables and server messages
 * that each test writes itself. Rows come first, because initQuest joins each task of the server
 * with its row. Pushes and replies then change the records, and the tests read the recommended
 * quest, the counts, the popups and the posted events. Delays and locks are checked by letting
 * game time pass up to and beyond their limit.
 */
#include "Ext/FBUtilies.h"
#include "Net/command/LogoutCommand.h"
#include "Net/command/QuestCommands.h"
#include "controller/DailyActiveController.h"
#include "controller/GuideController.h"
#include "controller/PhasedQuestController.h"
#include "controller/PopupViewController.h"
#include "controller/QuestController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Listener.h"
#include "kit/WithRows.h"
#include "model/ArmyInfo.h"
#include "view/popup/lord/UserUpgradeView.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
// An answer with an errorCode counts as a refusal. An empty object counts as agreement.
constexpr const char* refusal = R"({"errorCode": "E100001"})";

class Quests : public WithRows
{
protected:
    static QuestController* quests() { return QuestController::getInstance(); }
    static GlobalData* global() { return GlobalData::shared(); }
    // Gives "none" in place of a null quest, so that a test can compare plain text in every case.
    static std::string recommended(bool includeComplete)
    {
        const QuestInfo* quest = quests()->getRecommendQuest(includeComplete);
        return quest ? quest->id : "none";
    }
    static std::string rewardsOf(const QuestInfo* quest)
    {
        std::string text;
        // The cast is unchecked. It holds only because the controller keeps nothing but
        // dictionaries in the list, which the first test checks with a bare 7 among the rewards.
        for (RefObject* entry : *quest->reward)
            text += static_cast<ValueDict*>(entry)->getText("value") + " ";
        return text;
    }
    void given(const std::string& rows, const std::string& tasks)
    {
        // The rows must be in place before initQuest reads them.
        table("quest", rows);
        quests()->initQuest(list(tasks));
    }
};
} // namespace

TEST_F(Quests, ARecordJoinsItsRowWithWhatTheServerTells)
{
    // Two of these ids count time in units of their own: 7200 seconds are 120 minutes for 2302301
    // and 2 hours for 2302309. The tasks also hold an id without a row, a text and a bare number
    // as a reward, all of which must be dropped.
    given(R"(<q id="2302301" name="210010001" para2="7200" go="423005" icon1="axe"/>
             <q id="2302309" name="210010001" para2="7200" go="99995"/>
             <q id="2100101" name="210010001"/>)",
          R"([{"id": 2302309, "num": 7200, "reward": [{"type": 4, "value": 1}, {"type": 9, "value": 2}, 7,
              {"type": 6, "value": 3}, {"type": 9, "value": 4}]}, {"id": 55}, "noise"])");
    const QuestInfo* minutes = quests()->m_allQuests.at("2302301");
    EXPECT_EQ(minutes->name, "Castle level 120");
    // 423005 splits into the type 423000 and the level 5, whereas 99995 below stays whole.
    EXPECT_EQ(std::pair(minutes->go, minutes->goLevel), std::pair(423000, 5));
    EXPECT_EQ(minutes->icon1 + "," + minutes->icon2, "axe.png,");
    // A row without para2 still gets a name, with 999999 as its number.
    EXPECT_EQ(quests()->m_allQuests.at("2100101")->name, "Castle level 999999");

    ASSERT_THAT(quests()->m_currentQuests, SizeIs(1));
    // The push carries only the state. The progress must stay at 2, neither lost nor divided by
    // 3600 a second time.
    push("task.push", R"({"task": [{"id": 2302309, "state": 1}]})");
    const QuestInfo* hours = quests()->m_currentQuests.at("2302309");
    EXPECT_EQ(std::tuple(hours->state, hours->num, hours->para2, hours->go), std::tuple(1, 2, 2, 99995));
    // Rewards are sorted by type: 6 comes first, then 9, then 4. The two of type 9 stand in
    // reverse order of their arrival, hence 3, 4, 2, 1.
    EXPECT_EQ(rewardsOf(hours), "3 4 2 1 ");
    quests()->initQuest(list(R"([{"id": 2302309}])"));
    EXPECT_EQ(quests()->m_currentQuests.at("2302309")->typeCount, 3) << "counted anew";
}

TEST_F(Quests, TheFirstOfTheMainLineIsRecommendedAndTheBadgeCountsWhatIsInSight)
{
    // Order places a quest in the main line, and 0 keeps it out. The side list follows order2,
    // here 22, 23, 21, 24.
    given(R"(<q id="10" type="1" Order="0"/><q id="11" type="1" Order="1"/>
             <q id="13" type="1" Order="2"/><q id="12" type="1" Order="2" go="400000" function_type="2"/>
             <q id="21" type="2" order2="3"/><q id="22" type="2" order2="1"/>
             <q id="23" type="2" order2="2"/><q id="24" type="2" order2="5"/>)",
          R"([{"id": 10}, {"id": 11, "state": 1}, {"id": 13}, {"id": 12},
              {"id": 21}, {"id": 22, "state": 1}, {"id": 23}, {"id": 24, "state": 1}])");
    EXPECT_EQ(recommended(true), "11");
    // 11 is complete and passed over. 12 and 13 share Order 2, and the lower id wins although it
    // comes later in both lists.
    EXPECT_EQ(recommended(false), "12");
    EXPECT_FALSE(quests()->getQuestByTaskId("10"));
    // 11 of the main line counts, and so do 22 and 24. Complete quests move to the front of the
    // side list, which brings 24 among the three in sight despite its order2 of 5.
    EXPECT_EQ(quests()->getCompleteQuestNum(), 3);
    int asked = -1;
    EXPECT_FALSE(quests()->getCurQuestIsDoing(2, 400000, &asked));
    // The current quest is still 11, which names no function, so the output keeps its old value.
    EXPECT_EQ(asked, -1);

    push("push.task.complete",
         R"({"task": [{"id": 21, "state": 1}, {"id": 23, "state": 1}, {"id": 11, "state": 2}]})");
    // 11 is claimed and 12 is not complete, so the main line adds 0. All four side quests are
    // complete, but only three are in sight.
    EXPECT_EQ(quests()->getCompleteQuestNum(), 3) << "the fourth of the side list is out of sight";
    EXPECT_TRUE(quests()->getCurQuestIsDoing(2, 400000));
    EXPECT_FALSE(quests()->getCurQuestIsDoing(2, 403000));
    EXPECT_FALSE(quests()->getCurQuestIsDoing(3, 400000, &asked));
    // Although the answer is no, the output names the function that the current quest does ask
    // for.
    EXPECT_EQ(asked, 2);
}

TEST_F(Quests, ACompleteQuestStartsItsStepAndOnlyTheLevelPopupGivesWay)
{
    table("guide", R"(<s id="3000100" rid="100"/><s id="3000200" rid="200"/>)");
    given(R"(<q id="1" guide="3000100"/><q id="2" guide="3000200"/>)", R"([{"id": 1}])");
    // Any other popup holds the guide back, and the step starts only once that popup is gone.
    PopupBaseView* other = open<PopupBaseView>();
    push("push.task.complete", R"({"task": [{"id": 1, "state": 1}]})");
    pass(1s);
    EXPECT_EQ(GuideController::share()->getCurGuideID(), "");
    PopupViewController::getInstance()->removePopupView(other);
    pass(200ms);
    EXPECT_EQ(GuideController::share()->getCurGuideID(), "3000100");

    PopupViewController::getInstance()->addPopupView(UserUpgradeView::create());
    push("push.task.new", R"({"task": [{"id": 2, "state": 1}]})");
    EXPECT_EQ(GuideController::share()->getCurGuideID(), "3000200");
    // The level popup was put aside for the step and not discarded, as its return below shows.
    EXPECT_EQ(popups(), 0);
    // The step has to end first, then the popup that was put aside can be shown again.
    GuideController::share()->setGuide("");
    PopupViewController::getInstance()->showPushPop();
    ASSERT_TRUE(top<UserUpgradeView>());
    touch({320, 900});
    EXPECT_EQ(popups(), 0) << "a touch takes the gifts as ever";
}

TEST_F(Quests, AClaimPaysOnlyWhenTheServerAgreesAndNeverBlocksForLong)
{
    given(R"(<q id="1" type="1" Order="1"/><q id="2" type="1" Order="2"/><q id="3" type="3"/>)",
          R"([{"id": 1, "state": 1}])");
    quests()->getReward("1");
    reply("task.reward.get", refusal);
    // A refusal releases the lock at once and leaves the quest where it was, with one popup to
    // tell about it.
    EXPECT_FALSE(quests()->m_isGettingReward);
    EXPECT_EQ(recommended(true), "1");
    EXPECT_EQ(popups(), 1);

    quests()->getReward("1");
    // The lock opens by itself about five seconds after the claim: it still holds at 4 s and is
    // gone at 5.1 s.
    pass(4s);
    EXPECT_TRUE(quests()->m_isGettingReward);
    pass(1100ms);
    EXPECT_FALSE(quests()->m_isGettingReward);
    // The answer comes after the lock has opened and must still be paid. It also brings the next
    // quest, so the line moves from 1 to 2 in one step.
    reply("task.reward.get", R"({"reward": [{"type": 0, "value": 70, "total": 70}], "task": {"id": 2}})");
    EXPECT_EQ(server.sent("task.reward.get").back()["id"], "1");
    EXPECT_EQ(global()->resourceInfo.wood, 70);
    EXPECT_EQ(recommended(true), "2");
    EXPECT_EQ(quests()->m_taskCompleteNum, 1);

    push("push.ckf.task.complete", R"({"ckfTask": [{"id": 3, "state": 1}]})");
    EXPECT_THAT(quests()->m_ckfTasks, SizeIs(1));
    quests()->getReward("3");
    reply("task.reward.get", "{}");
    EXPECT_THAT(quests()->m_ckfTasks, IsEmpty());
    EXPECT_EQ(quests()->m_taskCompleteNum, 1) << "a task between servers counts for no stage";
}

TEST_F(Quests, AClaimIsSharedOnceInTheTimeThatTheServerAllows)
{
    global()->setWorldTime(1000000, 0);
    global()->facebookShareConfigs["finish_quest"] = serverData(R"({"ON": 1, "Limit": 600,
        "permissions": "publish_actions", "action": "finish", "object_type": "quest", "object": "q"})");
    // The time of the last share is kept on the device, and one left by an earlier run would hold
    // back the first share here.
    UserDefaults::shared()->remove("facebookShareDataTime");
    // Nobody is logged in to the network yet, so the claim posts nothing.
    quests()->getReward("1");
    EXPECT_THAT(asked("facebookPostAction"), IsEmpty());

    setProperty("shell.socialUid", "4711");
    FBUtilies::fbLogin();
    // The counts add up over the rounds. With a limit of 600 seconds, the claim at 599 adds no
    // post and the one at 602 adds the second.
    for (const auto& [later, shares] : {std::pair(0, 1), {599, 1}, {602, 2}})
    {
        global()->setWorldTime(1000000 + later, 0);
        quests()->getReward("1");
        EXPECT_THAT(asked("facebookPostAction"), SizeIs(shares)) << later;
    }
    // The login is shared by the whole process and would otherwise reach later tests.
    FBUtilies::fbLogout();
}

TEST_F(Quests, AStageLeadsToTheNextAndItsRewardsAreKeptById)
{
    table("stages", R"(<s id="9001" reward="77"/>)");
    const Listener stage({QuestController::questStageUpdate});
    quests()->startGetStageRd();
    reply("quest.stage.rd", refusal);
    // A refused stage must not be announced, or the views would show a step that was not made.
    EXPECT_THAT(stage.heard, IsEmpty());
    quests()->startGetStageRd();
    reply("quest.stage.rd", R"({"taskCompleteId": 9001, "nextRdInfo": [1, 2]})");
    EXPECT_EQ(quests()->m_taskCompleteId, 9001);
    // The next rewards are stored under the reward id from the stage's row, 77, and not under the
    // stage's id 9001.
    EXPECT_EQ(joined(quests()->m_rewardInfos.at(77)), "1 2");
    EXPECT_THAT(stage.heard, SizeIs(1));

    // The answer does not say which id it belongs to, so the controller remembers the pending one
    // and sets it back to 0 afterwards.
    quests()->startGetRewardById(78);
    reply("get.rd.info", R"({"reward": [3]})");
    EXPECT_EQ(server.sent("get.rd.info").back()["rewardId"], "78");
    EXPECT_EQ(joined(quests()->m_rewardInfos.at(78)), "3");
    EXPECT_EQ(quests()->m_pendingRewardId, 0);
}

TEST_F(Quests, TheMapAndTheValleyAreLeftForTheCityAndMonstersAreSoughtFromAnywhere)
{
    QuestInfo quest;
    size_t sought = 0;
    // The search asks for one level above the highest killed: 6 + 1 = 7.
    WorldController::getInstance()->maxMonsterLevelKilled = 6;
    // The city comes last, so the loop leaves no pointer to the local quest in the controller.
    for (const int scene :
         {SceneController::sceneWorld, SceneController::sceneDragonValley, SceneController::sceneCity})
    {
        SceneController::getInstance()->currentSceneId = scene;
        for (const auto& [gotype, isInCity] :
             {std::pair(1, true), {2, true}, {3, false}, {4, true}, {5, true}, {6, false}})
        {
            // Reset before each way, or a target kept from the previous round would look like a
            // new one.
            quests()->m_goTargetAfterWorld = nullptr;
            quest.gotype = gotype;
            EXPECT_FALSE(quests()->goToQuestTarget(&quest));
            EXPECT_EQ(quests()->m_goTargetAfterWorld == &quest,
                      isInCity && scene != SceneController::sceneCity)
                << gotype << " in " << scene;
        }
        // Of the six ways only one seeks a monster, so each scene adds exactly one request.
        EXPECT_THAT(server.sent("find.nextlv.monster"), SizeIs(++sought));
    }
    EXPECT_EQ(server.sent("find.nextlv.monster")[0]["level"], "7");
    quest.gotype = QuestInfo::toMonster;
    // The flag marks a way that is repeated after the return to the city. The search was already
    // sent then and must not go out twice.
    quests()->goToQuestTarget(&quest, true);
    EXPECT_THAT(server.sent("find.nextlv.monster"), SizeIs(sought)) << "the city only repeats its own ways";
}

TEST_F(Quests, PreparedQuestsAreTheNextLevelsAndAListKeepsItsFiveLightest)
{
    global()->maxBuildingLevel = 10;
    castleAt(8);
    for (const auto& [type, weight] : {std::pair(400000, "2"), {403000, "1"}})
    {
        quests()->m_buildingQuestDefs[type] = serverData(R"({"name": "210010002|210010001"})");
        quests()->m_buildingQuestDefs[type]->set("recommend", weight);
    }
    // The building is at level 5 and the castle at 8, with 10 as the highest level. That prepares
    // levels 6 to 10 for the one and 9 and 10 for the other.
    has(403000, 3, 5);
    quests()->resetBuildQuest(false);
    EXPECT_THAT(quests()->m_buildingQuests, SizeIs(2 + 5));
    EXPECT_EQ(quests()->getQuestFormMapById("400009")->name, "Castle level 9");
    // An id is the type plus the level, so 400009 is the castle at 9. Of the seven prepared quests
    // the list shows five, those of weight 1 before that of weight 2, while 403010 and 400010 stay
    // out.
    EXPECT_EQ(joined(quests()->getShowQuest()->get(3)), "403006 403007 403008 403009 400009");

    (new QuestRewardInfoGetCommand())->sendAndRelease();
    reply("task.reward.info",
          R"({"400009": [{"type": 0, "value": 5}, {"type": 1, "value": 0}, {"type": 6, "value": 8}]})");
    // A reward of value 0 is dropped, and type 6 goes before type 0, hence 8 before 5.
    EXPECT_EQ(rewardsOf(quests()->getQuestFormMapById("400009")), "8 5 ");

    castleAt(9);
    quests()->updateQuestState("400009", QuestInfo::complete, true);
    EXPECT_EQ(joined(quests()->getShowQuest()->get(1)), "400009") << "reached, and still to be claimed";
    quests()->removeQuest("400009", true);
    EXPECT_FALSE(quests()->getQuestFormMapById("400009"));
}

TEST_F(Quests, ANewLevelBringsFiguresAndItsGiftsLeadToTheNextPopup)
{
    // The attack is not part of the answer below. Its survival shows that the answer is merged
    // into the record and does not replace it.
    global()->armyMap["107000"].attack = 4;
    const Listener changes({QuestController::questStateUpdate});
    (new UserLevelCommand())->sendAndRelease();
    reply("user.lv", R"({"army": [{"id": 107000, "free": 9}], "fort": [{"id": 107900}], "gold": 55,
        "resource": {"wood": 12}, "task": [{"id": 2100103}]})");
    EXPECT_EQ(global()->armyMap.at("107000").free, 9);
    EXPECT_EQ(global()->armyMap.at("107000").attack, 4);
    EXPECT_FALSE(global()->fortMap.at("107900").isArmy);
    EXPECT_EQ(global()->playerInfo.gold, 55);
    EXPECT_EQ(recommended(false), "2100103");
    EXPECT_THAT(changes.heard, IsEmpty()) << "else the display would tell the server what it follows";

    // Level 5 has gifts, 6 has none.
    global()->playerInfo.level = 7;
    // Gifts are taken level by level, and each request asks for the one after this, first 4.
    global()->levelUpRewardLevel = 3;
    const Listener popup({QuestController::playerLevelup});
    const auto take = [&](const char* answer)
    {
        (new UserLevelRewardCommand(global()->levelUpRewardLevel + 1))->sendAndRelease();
        reply("levelUp.reward", answer);
    };
    // The refusal leaves the level at 3, so the next call asks for 4 again. Two agreed answers
    // then lead to 5.
    take(refusal);
    take("{}");
    pass(1s);
    // The popup for level 5 follows only after this event and a short delay, which is why time
    // passes here.
    post(QuestController::levelUpRewardDelay);
    pass(600ms);
    EXPECT_THAT(popup.heard, SizeIs(1));
    take("{}");
    pass(2s);
    EXPECT_THAT(popup.heard, SizeIs(1));
    EXPECT_EQ(global()->levelUpRewardLevel, 5);
}

TEST_F(Quests, PhasesFollowTheCastleAndACircleOfThemEnds)
{
    table("phased_quest", R"(<p id="8200000" next="8200001" requirelevel="2" targetType="423000"/>
                             <p id="8200001" next="8200000" requirelevel="4" targetType="403000"/>)");
    PhasedQuestController* phases = PhasedQuestController::getInstance();
    const Listener changes({PhasedQuestController::stageUpdate});
    // Gives the current phase, its state and the number of announcements so far in one text, so
    // that each step below also shows whether a change was told exactly once.
    const auto afterWork = [&]
    {
        phases->updateQuestState(0);
        const PhasedQuestInfo* phase = phases->getCurrentQuestInfo();
        return (phase ? phase->id + " in " + std::to_string(phase->state) : "none") + ", told " +
               std::to_string(changes.heard.size());
    };
    phases->initPhaseQuest();
    EXPECT_EQ(afterWork(), "8200000 in 0, told 1");
    castleAt(2);
    // A building site is at level 0 and does not fulfil the phase. The castle alone moves it from
    // state 0 to 1.
    has(423000, 9, 0).state = FunBuildInfo::constructing;
    EXPECT_EQ(afterWork(), "8200000 in 1, told 2");
    has(423000, 9, 1);
    EXPECT_EQ(afterWork(), "8200001 in 0, told 3");
    // Level 5 is above the 4 that 8200001 requires, so it is passed over although no 403000 was
    // set up. Its successor 8200000 is already done and points back to it, so the search must stop
    // there and not run round forever.
    castleAt(5);
    EXPECT_EQ(afterWork(), "none, told 4");
    EXPECT_EQ(afterWork(), "none, told 4");
}

TEST_F(Quests, ALogOutLeavesNothingOfThem)
{
    quests()->initQuest(list(R"([{"id": 2100103}])"));
    PhasedQuestController::getInstance()->initPhaseQuest();
    DailyActiveController::shared()->init(serverData(R"({"rewardList": [{"point": 5}]})"));
    const Listener popup({QuestController::playerLevelup});
    // Starts the delayed popup, which is still pending when the models are purged and must not
    // fire into the next session.
    post(QuestController::levelUpRewardDelay);
    LogoutCommand::purgeModels();
    pass(2s);
    EXPECT_THAT(popup.heard, IsEmpty());
    EXPECT_EQ(recommended(true), "none");
    EXPECT_FALSE(PhasedQuestController::getInstance()->hasPhasedQuest());
    EXPECT_EQ(DailyActiveController::shared()->getTotalPoint(), 0);
}
