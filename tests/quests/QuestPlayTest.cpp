/*
 * Plays quests inside a running game, to see where the camera goes when a quest or phase is
 * followed and what its completion pays. A test first alters the player on the server and then
 * logs in again or renews the login data, because the controllers keep working with what they last
 * received. It then follows quests through the controllers or by taps on popups, lets game time
 * pass for answers and camera moves, and reads which lot lies in the middle of the screen. The
 * controllers are singletons, so a step finds what earlier steps of the same test left in them.
 */
#include "Net/LogInData.h"
#include "city/Lots.h"
#include "controller/AchievementController.h"
#include "controller/DailyActiveController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PhasedQuestController.h"
#include "controller/PortActController.h"
#include "controller/QuestController.h"
#include "controller/SceneController.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/UserUpgradeView.h"
#include "view/popup/quests/PhaseQuestReadyCompleteView.h"

#include <map>
#include <set>

namespace
{
// A building's key is its type times 1000 plus its lot. The castle has type 400000 and lot 0,
// hence 400000 * 1000 + 0.
constexpr int castle = 400000000;

// Adds to the player the two ways to a building, by quest and by phase, in a form that lets a test
// compare where they end.
class QuestPlayer : public Player
{
protected:
    static QuestController* quests() { return QuestController::getInstance(); }
    /** Where the lot offers it. */
    void turnTo(BuildCreateView* choice, int type)
    {
        // The returned node is not needed. The call is made because asking for a type's node also
        // turns the choice to that type, and the second after it lets the movement end.
        choice->getGuideNode(std::to_string(type));
        pass(1s);
    }
    /** What lies in the middle after "Go there" of the quest, and after that of the phase. */
    std::set<int> lotsShownBy(const std::string& quest, const std::string& phase)
    {
        // A set, so that two ways to the same lot leave one entry. A size of 1 therefore means
        // that quest and phase agree.
        std::set<int> lots;
        const auto see = [&](const std::function<void()>& go)
        {
            // Each way starts from the castle. Without this, a way that moves nothing would still
            // show the goal of the way before it and pass unnoticed.
            city()->onMoveToBuild(FunBuildController::mainCity, false);
            pass(2s);
            go();
            pass(2s);
            lots.insert(lotInMiddle());
        };
        // An empty id skips this way. An id that is not in the table makes at() throw.
        if (!quest.empty())
            see([&] { quests()->goToQuestTarget(quests()->m_allQuests.at(quest)); });
        if (!phase.empty())
        {
            PhasedQuestInfo* info = PhasedQuestController::getInstance()->getPhasedQuestInfoById(phase);
            // The state is forced, because the button that leads to the place is hidden while a
            // phase still waits for the castle.
            info->state = PhasedQuestInfo::reached;
            see([&] { tap(open<PhaseQuestReadyCompleteView>(info), "m_gotoBtn"); });
        }
        return lots;
    }
    void raiseCastle()
    {
        // A failed ASSERT leaves only this helper, and the calling test goes on, so its later
        // expectations may then fail as well.
        ASSERT_TRUE(FunBuildController::getInstance()->startUpFunBuild(castle, 1, false, 0));
        pass(3s);
    }
};
} // namespace

TEST_F(QuestPlayer, TheCastleRisesAndAllThatCountsItPays)
{
    // The experience of both castle levels falls just short of the next level.
    Server::changesPlayer(R"({"user": {"gold": 900000, "exp": 970}})");
    logInAgain();
    AchievementController* achievements = AchievementController::getInstance();
    DailyActiveController* day = DailyActiveController::shared();
    picture("QuestLine");
    // The quest asks for level 10 and the castle stands at 8. The first rise brings it to 9 and
    // leaves the quest open, the second completes it.
    EXPECT_EQ(quests()->getRecommendQuest()->name, "Castle level 10");
    EXPECT_EQ(achievements->getRewardAchieve(), 1);
    // The reward that already waits is taken first. The count then falls to 0, so the 1 after the
    // second rise can only come from the castle.
    achievements->getReward("260101");
    raiseCastle();
    EXPECT_EQ(quests()->getRecommendQuest()->num, 9);
    EXPECT_EQ(achievements->getRewardAchieve(), 0);
    raiseCastle();
    picture("QuestLineComplete");
    EXPECT_EQ(achievements->getRewardAchieve(), 1);
    ASSERT_TRUE(day->canGetReward());

    // A reference to the live record, so the level read further down is the one after the claim.
    const PlayerInfo& player = GlobalData::shared()->playerInfo;
    // With the quest complete, a tap on the quest line claims it, and the next quest moves up.
    tap(UIComponent::getInstance(), "m_questBG");
    pass(2s);
    EXPECT_EQ(quests()->getRecommendQuestNew()->name, "Wall level 8");
    EXPECT_EQ(player.level, 10) << "by the quest's experience";
    ASSERT_TRUE(top<UserUpgradeView>());
    // A touch on the level popup takes its gifts and closes it.
    touch(Point(320, 1000));
    pass(1s);
    day->getBoxReward("20");
    pass(1s);
    // A refused claim would have opened a popup of its own.
    EXPECT_EQ(popups(), 0) << "nothing was refused";

    // The new login replaces what the client holds, so the checks below show what the server has
    // kept of the claims.
    logInAgain();
    EXPECT_EQ(quests()->m_trackedTaskId, "2100104");
    EXPECT_EQ(GlobalData::shared()->levelUpRewardLevel, 10);
    EXPECT_EQ(AchievementController::getInstance()->m_achievementMap.at("1").id, "260102");
    EXPECT_EQ(DailyActiveController::shared()->m_boxInfos.at(20).state, DailyActiveBoxInfo::claimed);
}

TEST_F(QuestPlayer, AQuestLeadsTheCameraToItsBuildingOrAFreeSlot)
{
    // The tolerance of 250 is wide enough for a camera that stops at the edge of the city. The
    // same helper takes a building's key or a bare lot number.
    const auto isInMiddle = [](int key) { return onScreen(key).distance({width / 2.F, height / 2.F}) < 250; };
    constexpr int farm = 415000033;
    QuestInfo quest;
    quest.gotype = QuestInfo::toUpgrade;
    quest.go = FunBuildController::farm;
    // goLevel is exclusive: only a farm below it is a target. With 6 there is none, with 7 a farm
    // of level 6 counts.
    quest.goLevel = 6;
    EXPECT_FALSE(quests()->goToQuestTarget(&quest)) << "no farm is below that level";
    quest.goLevel = 7;
    // While the camera is locked the call still returns true. The result tells that a target was
    // found, not that the camera moved.
    city()->setUnMoveScence(true);
    EXPECT_TRUE(quests()->goToQuestTarget(&quest));
    pass(2s);
    EXPECT_FALSE(isInMiddle(farm));
    city()->setUnMoveScence(false);
    EXPECT_TRUE(quests()->goToQuestTarget(&quest));
    pass(2s);
    EXPECT_TRUE(isInMiddle(farm));

    quest.gotype = QuestInfo::toPosition;
    quest.go = 9; // the barracks stand there
    const int free = city()->findCanBuildTile(9);
    // Were lot 9 itself returned, the check below would not show that a taken lot is exchanged for
    // a free one.
    ASSERT_NE(free, 9);
    EXPECT_TRUE(quests()->goToQuestTarget(&quest));
    pass(2s);
    EXPECT_TRUE(isInMiddle(free));
    quest.go = 33; // a field, where any of several buildings may stand
    EXPECT_TRUE(quests()->goToQuestTarget(&quest));
    pass(2s);
    // Lot 33 is taken too, but here the camera is expected at the farm on it and not at a free
    // lot.
    EXPECT_TRUE(isInMiddle(farm));
}

TEST_F(QuestPlayer, ANewcomerIsLedToALotForWhatHeShallBuildAndToTheSiteOnceItIsBegun)
{
    // The watchtower stands where the idle builder proposes it.
    Server::changesPlayer(R"({"building": [
        {"itemId": 400000, "pos": 0, "level": 4, "uuid": "400000-0"},
        {"itemId": 417000, "pos": 5, "level": 1, "uuid": "417000-5"},
        {"itemId": 423000, "pos": 9, "level": 1, "uuid": "423000-9"}]})");
    logInAgain();
    // An empty id marks a building that only one of the two lines asks for, and lotsShownBy then
    // leaves out the other way.
    const struct
    {
        int type;
        const char* name;
        const char* quest;
        const char* phase;
    } cases[] = {{403000, "Academy", "2100112", "8200000"},
                 {404000, "Depot", "2100116", ""},
                 {424000, "Stable", "2100114", ""},
                 {425000, "Archery Range", "", "8200001"}};
    for (const auto& one : cases)
    {
        SCOPED_TRACE(one.name);
        const std::set<int> lots = lotsShownBy(one.quest, one.phase);
        ASSERT_EQ(lots.size(), 1u) << "quest and phase lead apart";
        const int lot = *lots.begin();
        // Id 0 stands for a lot without a building.
        ASSERT_EQ(FunBuildController::getInstance()->getBuildIdByPos(lot), 0);
        auto* choice = openPanel<BuildCreateView>(lot);
        turnTo(choice, one.type);
        EXPECT_THAT(shownTexts(choice), testing::HasSubstr(one.name));
        tap(choice, "m_buildBtn", 5s);
        // The new record is found under type * 1000 + lot, so an academy on lot 12 would be
        // 403000012.
        ASSERT_EQ(record(one.type * 1000 + lot).state, FunBuildInfo::constructing);
        // Now the site stands on the lot. Both ways must come back to it and not move on to the
        // next free lot.
        EXPECT_EQ(lotsShownBy(one.quest, one.phase), lots);
        wait(120s); // the builder is free again
        pass(5s);
    }
}

TEST_F(QuestPlayer, ALotOpensWithItsFirstTypeAndOffersWhatTheMainQuestWants)
{
    Server::changesPlayer(R"({
        "task": [{"id": 2100117, "state": 0, "num": 0, "reward": []}],
        "building": [{"itemId": 400000, "pos": 0, "level": 5, "uuid": "400000-0"}]})");
    logInAgain();
    // With false, complete quests are passed over, so this is the quest still to be worked on.
    ASSERT_EQ(quests()->getRecommendQuest(false)->name, "Hospital level 1");
    constexpr int hospital = 411000;
    const int lot = city()->findCanBuildTile(40);
    auto* choice = open<BuildCreateView>(lot);
    // The hospital must not be in sight yet, or the check after turnTo would prove nothing.
    EXPECT_THAT(shownTexts(choice), testing::Not(testing::HasSubstr("Hospital")));
    turnTo(choice, hospital);
    EXPECT_THAT(shownTexts(choice), testing::HasSubstr("Hospital"));
    tap(choice, "m_buildBtn", 2s);
    ASSERT_EQ(FunBuildController::getInstance()->getBuildNumByType(hospital), 1);
}

TEST_F(QuestPlayer, TheMainLineAsksForNothingThatTheCastleForbidsAndFindsTheLastLotOfARow)
{
    // Lots 9 to 12 and 26 are taken, so a quest that names one of them has to find a free lot
    // beyond it.
    Server::changesPlayer(R"({"building": [
        {"itemId": 400000, "pos": 0, "level": 1, "uuid": "400000-0"},
        {"itemId": 405000, "pos": 9, "level": 1, "uuid": "405000-9"},
        {"itemId": 416000, "pos": 10, "level": 1, "uuid": "416000-10"},
        {"itemId": 417000, "pos": 11, "level": 1, "uuid": "417000-11"},
        {"itemId": 418000, "pos": 12, "level": 1, "uuid": "418000-12"},
        {"itemId": 415000, "pos": 26, "level": 1, "uuid": "415000-26"}]})");
    logInAgain();
    // Sorted by order, because the loop below replays the main line from its start. Quests with
    // order 0 do not belong to it.
    std::map<int, const QuestInfo*> line;
    for (const auto& [id, quest] : quests()->m_allQuests)
        if (quest->order > 0)
            line[quest->order] = quest;
    FunBuildController* buildings = FunBuildController::getInstance();
    std::set<int> built;
    for (const auto& [order, quest] : line)
    {
        // A castle quest raises the castle to the level it asks for, so each later quest is judged
        // by the castle that the player has by then.
        if (quest->go == FunBuildController::mainCity)
            record(castle).level = quest->para2;
        if (quest->buildId == 0)
            continue;
        const std::string type = std::to_string(quest->buildId);
        EXPECT_TRUE(FunBuildInfo(rowOf(type)).isUnLock()) << quest->name;
        built.insert(quest->buildId);
        if (quest->go == quest->buildId)
            continue; // to any free lot
        const int lot = city()->findCanBuildTile(quest->go);
        EXPECT_EQ(buildings->getBuildIdByPos(lot), 0) << quest->name;
        // getBuildByPos gives the types that a lot accepts as one text, so the type is searched in
        // it.
        EXPECT_THAT(buildings->getBuildByPos(lot), testing::HasSubstr(type)) << quest->name;
    }
    // Guards against a loop that skipped everything and so passed without checking a building.
    EXPECT_THAT(built, testing::IsSupersetOf({401000, 404000, 411000}));
    meansToDiffer();
}

TEST_F(QuestPlayer, AQuestLeadsToItsBuildingWhereverItStandsAndBeforeThatToAFreeLot)
{
    constexpr int hospital = 411000;
    for (const char* built : {"", R"({"itemId": 411000, "pos": 33, "level": 1, "uuid": "411000-33"})"})
    {
        Server::changesPlayer(json(R"({"building": [
            {"itemId": 400000, "pos": 0, "level": 5, "uuid": "400000-0"},
            {"itemId": 415000, "pos": 26, "level": 1, "uuid": "415000-26"},
            {"itemId": 415000, "pos": 27, "level": 1, "uuid": "415000-27"}, ...]})",
                                   built));
        logInAgain();
        EXPECT_TRUE(quests()->goToQuestTarget(quests()->m_allQuests.at("2100117")));
        pass(2s);
        FunBuildController* buildings = FunBuildController::getInstance();
        // One comparison serves both rounds. Without a hospital both sides are 0, a free lot and
        // no building. With one on lot 33 both are 411000033.
        EXPECT_EQ(buildings->getBuildIdByPos(lotInMiddle()), buildings->getMaxLvBuildByType(hospital));
    }
}

TEST_F(QuestPlayer, FromTheMapAPhaseLeadsIntoTheCityAndToItsPlace)
{
    Server::changesPlayer(R"({"building": [
        {"itemId": 400000, "pos": 0, "level": 4, "uuid": "400000-0"},
        {"itemId": 423000, "pos": 9, "level": 1, "uuid": "423000-9"}]})");
    logInAgain();
    SceneController::getInstance()->gotoScene(SceneController::sceneWorld);
    pass(5s);
    closeAll(); // the map's welcome
    PhasedQuestInfo* phase = PhasedQuestController::getInstance()->getPhasedQuestInfoById("8200001");
    ASSERT_EQ(phase->state, PhasedQuestInfo::reached);
    // If the phase did not take the place of this older target, the return to the city would end
    // at the main quest's building.
    quests()->m_goTargetAfterWorld = quests()->getRecommendQuest(); // an earlier way, not yet gone
    tap(open<PhaseQuestReadyCompleteView>(phase), "m_gotoBtn", 8s);
    EXPECT_EQ(popups(), 0);
    ASSERT_TRUE(city());
    picture("PhaseFromMap");
    FunBuildController* buildings = FunBuildController::getInstance();
    EXPECT_EQ(buildings->getBuildIdByPos(lotInMiddle()), 0);
    EXPECT_THAT(buildings->getBuildByPos(lotInMiddle()), testing::HasSubstr("425000"));
}

TEST_F(QuestPlayer, FromTheMapAndTheValleyGoLeadsToThePressedQuestAlsoWhenItIsOverOnTheWay)
{
    constexpr int barracks = 423000009;
    // Changes the tasks and renews the data without a new login, so the player stays in the scene
    // where he is.
    const auto given = [](const char* tasks)
    {
        Server::changesPlayer(json(R"({"task": [...]})", tasks));
        LogInData::shared()->renew();
    };
    // Two ways for a quest to be over: it is still listed but complete, or it is gone from the
    // list and only its successor remains.
    const struct
    {
        int scene;
        const char* later;
    } cases[] = {{SceneController::sceneWorld, R"({"id": 2100105, "state": 1, "num": 8}, {"id": 2100106})"},
                 {SceneController::sceneDragonValley, R"({"id": 2100106})"}};
    PortActController* port = PortActController::getInstance();
    for (const auto& [scene, later] : cases)
    {
        SCOPED_TRACE(scene);
        given(R"({"id": 2100105})");
        SceneController::getInstance()->gotoScene(scene);
        pass(5s);
        closeAll(); // the map's welcome
        UIComponent::getInstance()->showQuest();
        pass(1s);
        ASSERT_THAT(shownTexts(top()), testing::HasSubstr("Barracks level 8"));
        // No time passes after the tap, so the tasks below change while the player is still on his
        // way to the city.
        tap(top(), "m_btnReward", 0s);
        given(later);
        pass(100ms);
        ASSERT_FALSE(city());
        // The recommended quest is another by now. Arriving at the barracks therefore shows that
        // the pressed quest was remembered and not looked up again.
        ASSERT_EQ(quests()->getRecommendQuest()->name, "Castle level 12");
        port->m_cargoOpen = true;
        port->m_cargoTime = 1; // cargo that waits in the port keeps him from nothing
        ASSERT_TRUE(port->isCanRwd());
        pass(8s);
        ASSERT_TRUE(city());
        EXPECT_LT(onScreen(barracks).distance({width / 2.F, height / 2.F}), 20);
        // A target that stayed here would be followed again at the next return to the city.
        EXPECT_FALSE(quests()->m_goTargetAfterWorld);
    }
}
