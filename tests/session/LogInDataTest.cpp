/*
 * Sends the log-in data to a running game once more and checks that they correct what is stale
 * without undoing what the player has just done. The first fixture renews them directly and
 * compares the state before and after. The second, built on it, mostly lets the game ask by
 * itself: the app leaves and returns, the line drops, or an answer is held back and then released
 * or lost. A login.init request marks a question for the data, and the user.request.picVer that
 * follows them marks their arrival.
 */
#include "Net/LogInData.h"
#include "Ext/Everyday.h"
#include "Net/NetController.h"
#include "Net/command/InitCommand.h"
#include "Net/command/QuestCommands.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/QuestController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "engine/base/Clock.h"
#include "engine/director/Director.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Ask.h"
#include "kit/Listener.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/ChatInfo.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/QueueInfo.h"
#include "model/StoredMails.h"
#include "model/TreatInfo.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>
#include <functional>

namespace
{
// An id is the building's type times 1000 plus its place: 415000040 is type 415000 at place 40,
// hence the % 1000 in the tests.
constexpr int academy = 403000003;
constexpr int farm = 415000033;
constexpr int freePlace = 415000040;

/** A player in his city to whom the log-in data come once more. */
class DataRenewed : public Player
{
protected:
    void renew()
    {
        const size_t before = server.sent("user.request.picVer").size(); // it follows them
        LogInData::shared()->renew();
        await([&] { return server.sent("user.request.picVer").size() > before; });
        pass(3s); // the city's tick has seen them
    }
    static GlobalData* global() { return GlobalData::shared(); }
};
} // namespace

/** He has left the game just after his order. */
TEST_F(DataRenewed, ABuildingThatWasAboutToAppearStands)
{
    tapPlace(freePlace % 1000);
    tap(top<BuildCreateView>(), "m_buildBtn");
    const int site = FunBuildController::getInstance()->getBuildIdByPos(freePlace % 1000);
    // The building must still be appearing here; had it gone further by itself, the renewal would
    // have nothing to interrupt.
    ASSERT_EQ(record(site).state, FunBuildInfo::appearing);
    renew();
    EXPECT_EQ(record(site).state, FunBuildInfo::constructing);
    EXPECT_TRUE(city()->getFunBuildById(site));
}

/** The reply to his order was lost, or he built it on another device. */
TEST_F(DataRenewed, ABuildingThatWasFinishedMeanwhileStands)
{
    ASSERT_FALSE(city()->getFunBuildById(freePlace));
    // Goes to the server past the game's own controllers, so the city knows nothing of the
    // building until the data come. Type 415000 at place 40 gives the id freePlace.
    askServer("build.create", R"({"itemId": 415000, "pos": 40, "gold": 1})");
    renew();
    EXPECT_EQ(record(freePlace).state, FunBuildInfo::idle);
    FunBuild* farm = city()->getFunBuildById(freePlace);
    ASSERT_TRUE(farm);
    pass(1s);
    // The same pointer a second later shows that the city keeps the node and does not build it
    // again.
    EXPECT_EQ(city()->getFunBuildById(freePlace), farm) << "and stays";
}

TEST_F(DataRenewed, WhatTheServerDoesNotKnowHasGone)
{
    const Belongings owned = belongings();
    const size_t wounded = global()->treatMap.size();
    const size_t quests = QuestController::getInstance()->m_currentQuests.size();

    // A copy of the farm's record under an id of which the server has not heard. The state
    // withoutNode lets the city build a node within the 2 seconds, so that the renewal has a node
    // to remove and not just a record.
    FunBuildInfo& site = global()->buildingMap[freePlace] = record(farm);
    site.itemId = freePlace;
    site.pos = freePlace % 1000;
    site.uuid.clear();
    site.state = FunBuildInfo::withoutNode;
    site.updateTime = worldTime() + 600;
    pass(2s);
    ASSERT_TRUE(city()->getFunBuildById(freePlace));
    global()->treatMap["107900"].dead = 9;
    auto& tools = ToolController::getInstance()->m_toolInfos;
    std::ranges::find_if(tools, [](auto& tool) { return tool.second.getCNT() == 0; })->second.setCNT(7);
    // The quest's content is borrowed from another one; it is the key that the server does not
    // know.
    QuestController::getInstance()->m_currentQuests["2100101"] =
        QuestController::getInstance()->m_allQuests.begin()->second;

    renew();
    EXPECT_EQ(belongings(), owned);
    EXPECT_FALSE(city()->getFunBuildById(freePlace));
    EXPECT_EQ(global()->treatMap.size(), wounded);
    EXPECT_EQ(QuestController::getInstance()->m_currentQuests.size(), quests);
}

TEST_F(DataRenewed, AnOrderThatIsUnderWayGoesOn)
{
    meansToDiffer(); // of the price, which the panel takes
    // With the answer held back, the data arrive while the order is still open; what they say of
    // the academy must not end the upgrade.
    server.holds("build.upgrade");
    ASSERT_TRUE(FunBuildController::getInstance()->startUpFunBuild(academy, 0, false, 0));
    renew();
    EXPECT_EQ(record(academy).state, FunBuildInfo::upgrading);
    server.releases("build.upgrade");
    pass(2s);
    EXPECT_EQ(record(academy).state, FunBuildInfo::upgrading);
    EXPECT_GT(record(academy).updateTime, worldTime());
}

TEST_F(DataRenewed, MailsGoOnWithWhatWasReadAndWritten)
{
    const CCSafeObject<MailInfo> letter = storedMail("m2");
    const CCSafeObject<MailInfo> report = storedMail("battle");
    ASSERT_TRUE(letter && report);
    const size_t messages = letter->messages().size();
    letter->unsentText = "On my way";
    report->isReadContent = true;
    report->winner = "7";
    renew();
    // Compared by address: it must be the same object, as a new one would lack the draft, which
    // was set here and not sent to the server.
    EXPECT_EQ(storedMail("m2"), letter.getObject());
    EXPECT_EQ(letter->messages().size(), messages);
    EXPECT_EQ(letter->unsentText, "On my way");
    EXPECT_EQ(storedMail("battle"), report.getObject());
    EXPECT_EQ(report->winner, "7");
}

TEST_F(DataRenewed, AnotherAllianceIsToldAsSuch)
{
    const Listener changes({AllianceManager::membershipChange});
    renew();
    EXPECT_TRUE(changes.heard.empty());
    // Changes the server's side alone; the game learns of it through the next renew().
    Server::changesPlayer(R"({"alliance": {"uid": "a7"}, "user": {"allianceId": "a7"}})");
    renew();
    EXPECT_EQ(changes.heard.size(), 1u);

    UIComponent* hud = UIComponent::getInstance();
    hud->changeChatChannel(ChatInfo::allianceChat);
    Server::changesPlayer(R"({"alliance": {"uid": "a8"}, "user": {"allianceId": "a8"}})");
    renew();
    EXPECT_EQ(changes.heard.size(), 2u);
    EXPECT_TRUE(hud->m_countryIcon->isVisible()) << "what he followed was his former alliance's chat";
}

TEST_F(DataRenewed, PowerThatIsAboutToRiseCountsOnce)
{
    const double before = global()->playerInfo.buildingPower;
    // With no power at this level the last comparison would hold even if the rise were counted
    // twice.
    ASSERT_GT(record(farm).powers[record(farm).level], 0);
    city()->getFunBuildById(farm)->onPlayUpEnd(false);
    renew(); // with the power of before, as the server knows of no new level
    pass(5s);
    EXPECT_EQ(global()->playerInfo.buildingPower, before);
}

namespace
{
class Away : public DataRenewed
{
protected:
    // Must equal the number in the JSON below; seeing it in the game shows that data newer than
    // the change have come.
    static constexpr int goldMeanwhile = 4321;
    static void serverChanges() { Server::changesPlayer(R"({"user": {"gold": 4321}})"); }
    static void leave() { JavaBridge::run({renderer, "nativeOnPause", "()V"}); }
    static void comeBack() { JavaBridge::run({renderer, "nativeOnResume", "()V"}); }
    size_t questions() const { return server.sent("login.init").size(); }

private:
    static constexpr const char* renderer = "org/glintbox/lib/GlintboxRenderer";
};
} // namespace

TEST_F(Away, TheDeviceTellsOfNoWorkThatAnotherOneHasCancelled)
{
    QueueController* queues = QueueController::getInstance();
    // Asks the Java side, so that the test sees the notice itself and not the game's own record of
    // it.
    const auto isTold = [](int qid) {
        return JavaBridge::call<bool>({"org/tqz/QJ/Jni", "hasNotice", "(I)Z"}, false, qid);
    };
    ASSERT_TRUE(FunBuildController::getInstance()->startUpFunBuild(academy, 0, false, 0));
    pass(1s);
    const int builder = queues->getQueueQidByKey(std::to_string(academy));
    EXPECT_TRUE(isTold(builder));

    // Cancelled at the server without the game's queue controller, as from another device; the
    // game still holds the work for running until it has new data.
    askServer("queue.cancel", json(R"({"uuid": ?})", global()->queueMap[builder].uuid));
    leave();
    comeBack();
    await([=] { return queues->getQueueQidByKey(std::to_string(academy)) == 0; });
    EXPECT_FALSE(isTold(builder));
}

TEST_F(Away, ANewLineBringsWhatWasMissed)
{
    Server::dropsLine();
    pass(100ms);
    serverChanges();
    await([] { return global()->playerInfo.gold == goldMeanwhile; });
}

/** The new line's data are older than it. */
TEST_F(Away, AnOrderThatWaitedForTheLineIsPaid)
{
    Server::dropsLine();
    pass(100ms);
    ASSERT_TRUE(FunBuildController::getInstance()->startUpFunBuild(academy, 0, false, 0));
    // Read after the order, with the price taken off. If the older data overwrote it, the wood
    // would rise again; if the price were taken twice, it would fall.
    const auto left = global()->resourceInfo.wood;
    pass(15s);
    EXPECT_EQ(record(academy).state, FunBuildInfo::upgrading);
    EXPECT_EQ(global()->resourceInfo.wood, left);
}

/** The data were on their way already, and are older than the order. */
TEST_F(Away, AnOrderRightAfterTheQuestionForTheDataIsPaid)
{
    Server::holds("build.upgrade");
    const size_t before = server.sent("user.request.picVer").size();
    LogInData::shared()->renew();
    ASSERT_TRUE(FunBuildController::getInstance()->startUpFunBuild(academy, 0, false, 0));
    const auto left = global()->resourceInfo.wood;
    await([&] { return server.sent("user.request.picVer").size() > before; });
    // Wood is checked twice: when the data arrive with the order still unanswered, and again after
    // its answer, which must not take the price a second time.
    EXPECT_EQ(global()->resourceInfo.wood, left);
    Server::releases("build.upgrade");
    pass(10s);
    EXPECT_EQ(record(academy).state, FunBuildInfo::upgrading);
    EXPECT_EQ(global()->resourceInfo.wood, left);
}

/** They are large, and open pages are built anew with them. */
TEST_F(Away, WhileItemsAreOrderedTheDataComeOnceAndOnceMoreAfterTheAnswer)
{
    constexpr int wood = 200302;
    ToolController* tools = ToolController::getInstance();
    const struct
    {
        const char* key;
        std::function<bool()> order;
    } cases[] = {{"item.buy", [=] { return tools->buyTool(wood, 2); }},
                 {"item.use", [=] { return tools->useTool(wood); }}};
    for (const bool isAnswered : {true, false})
    {
        for (const auto& each : cases)
        {
            SCOPED_TRACE(std::string(each.key) + (isAnswered ? " answered" : " lost"));
            Server::holds(each.key);
            ASSERT_TRUE(each.order());
            // Taken anew in each round, as the count runs through the whole test. Coming back asks
            // once, and half a minute with the order open does not repeat it. The end of the
            // order, by its answer or by giving up, brings the second question.
            const size_t before = questions();
            leave();
            comeBack();
            pass(30s);
            EXPECT_EQ(questions() - before, 1u);
            isAnswered ? Server::releases(each.key) : Server::loses(each.key);
            if (!isAnswered)
                giveUp();
            pass(15s);
            EXPECT_EQ(questions() - before, 2u);
        }
    }
}

/** The log-in brings data of its own, which the order may follow at once. */
TEST_F(Away, AnOrderRightAfterTheNewLinesLogInIsPaid)
{
    Server::dropsLine();
    // The log-in must already stand in the queue when the order is given, so that the order meets
    // the data which that log-in brings.
    await([]
          { return NetController::shared()->checkIsAlreadyInQueue(CheckType::sameKey, "login", nullptr); });
    ASSERT_TRUE(FunBuildController::getInstance()->startUpFunBuild(academy, 0, false, 0));
    const auto left = global()->resourceInfo.wood;
    pass(15s);
    EXPECT_EQ(record(academy).state, FunBuildInfo::upgrading);
    EXPECT_EQ(global()->resourceInfo.wood, left);
}

TEST_F(Away, AQuestionWithoutAnAnswerDoesNotAskForAllData)
{
    const size_t before = questions();
    // The loss of this request must not lead to a login.init. sendAndRelease() also gives up the
    // reference that new has made, so nothing is deleted here.
    Server::holds("user.request.picVer");
    (new RequestPicVerCommand)->sendAndRelease();
    giveUp();
    Server::loses("user.request.picVer");
    EXPECT_EQ(questions(), before);
}

TEST_F(Away, AQuestionForTheDataWithoutAnAnswerIsAskedAgain)
{
    serverChanges();
    const size_t before = questions();
    Server::holds("login.init");
    LogInData::shared()->renew();
    // Ends the hold as well: the question repeated after giveUp() is answered, which makes two
    // questions and brings the gold.
    Server::loses("login.init");
    EXPECT_NE(global()->playerInfo.gold, goldMeanwhile);
    giveUp();
    EXPECT_EQ(questions(), before + 2);
    EXPECT_EQ(global()->playerInfo.gold, goldMeanwhile);
}

TEST_F(Away, WhatHasBecomeOfAnOrderIsToldHoweverManyRepliesWereLostBefore)
{
    Server::holds("user.request.picVer");
    // Four losses in a row must not use up the readiness to ask: the order lost afterwards still
    // has to lead to new data.
    for (int loss = 0; loss < 4; ++loss)
    {
        (new RequestPicVerCommand)->sendAndRelease();
        giveUp();
    }
    Server::loses("user.request.picVer");
    serverChanges();
    Server::holds("build.upgrade");
    ASSERT_TRUE(FunBuildController::getInstance()->startUpFunBuild(academy, 0, false, 0));
    giveUp();
    Server::loses("build.upgrade");
    pass(5s);
    EXPECT_EQ(global()->playerInfo.gold, goldMeanwhile);
}

/** They are large, and open pages are built anew with them. */
TEST_F(Away, WhoGoesOnOrderingWhileTheAnswersAreLostIsToldOnceAMinute)
{
    Server::holds("task.reward.get");
    const size_t before = questions();
    // Thirty rounds of 10 s make 300 s. With the first answer missed at 60 s, one question a
    // minute gives at most five: at 60, 120, 180, 240 and 300 s.
    for (int order = 0; order < 30; ++order)
    {
        (new QuestRewardCommand(std::to_string(order), false))->sendAndRelease();
        wait(4s);
        pass(6s);
    }
    Server::loses("task.reward.get");
    // The first answer is missed after a minute.
    EXPECT_GE(questions() - before, 3u);
    EXPECT_LE(questions() - before, 5u);
}

/** The next order of the kind takes it, and nobody is left for that one's own. */
TEST_F(Away, AnAnswerAfterItsMinuteLeavesNothingOutOfTheBag)
{
    constexpr int wood = 200302;
    constexpr int hour = 200202;
    const int hours = toolOf(hour).getCNT();
    Server::holds("item.buy");
    ASSERT_TRUE(ToolController::getInstance()->buyTool(wood, 1));
    giveUp();
    wait(1min);
    // This order is for another item than the first, so the late answer about wood must not stand
    // in for the gain of the hour, which has to be counted once.
    ASSERT_TRUE(ToolController::getInstance()->buyTool(hour, 1));
    Server::releases("item.buy");
    pass(2s);
    EXPECT_EQ(toolOf(hour).getCNT(), hours + 1);
}

TEST_F(Away, ALineThatDiedMeanwhileLosesNothing)
{
    leave();
    Clock::pass(20);
    // The change falls into the absence and the answer to the first question is cut off, so the
    // gold has to come over the new line.
    serverChanges();
    comeBack();
    Server::dropsLine(); // the question has been asked, and nobody hears the answer
    await([] { return global()->playerInfo.gold == goldMeanwhile; });
    EXPECT_NE(SceneController::getInstance()->currentSceneId, SceneController::sceneLoading);
}

/** Only a telephone's store covers the game. */
TEST_F(Away, WhatAStoreHasCoveredIsToldAfterwardsAndItsPanelStays)
{
    tapPlace(freePlace % 1000);
    ASSERT_EQ(popups(), 1);
    // With this set, the return must fetch the data and yet leave the open panel alone.
    global()->paymentRunning = true;
    leave();
    serverChanges();
    comeBack();
    await([] { return global()->playerInfo.gold == goldMeanwhile; });
    EXPECT_EQ(popups(), 1);
}

TEST_F(Away, WhoIsThrownOutStaysOut)
{
    Server::tell(R"({"do": "kick"})");
    await([] { return popups() == 1; });
    const size_t before = questions();
    leave();
    // The return must neither set the paused director going nor ask for data, or the player would
    // be in the game again.
    comeBack();
    pass(1s);
    EXPECT_EQ(popups(), 1);
    EXPECT_TRUE(Director::shared()->isPaused());
    EXPECT_EQ(questions(), before);
    // The director is shared, so the pause would last into later tests.
    Director::shared()->resume();
}

TEST_F(Away, ARefusedLogInLeadsToTheStart)
{
    Server::behaves("full");
    Server::dropsLine();
    await([] { return SceneController::getInstance()->currentSceneId == SceneController::sceneLoading; });
    Server::behaves();
}

/** Else he would be in a city whose every order is lost. */
TEST_F(Away, WhoLosesTheLineToMaintenanceIsToldAndStaysOutside)
{
    Server::behaves("maintenance");
    Server::dropsLine();
    const auto isLoading = []
    { return SceneController::getInstance()->currentSceneId == SceneController::sceneLoading; };
    pass(70s); // no log-in is answered
    await(isLoading);
    await([] { return popups() == 1; });
    picture("Maintenance");
    EXPECT_NE(shownTexts(top()).find("maintained"), std::string::npos);
    // Ten more seconds show that no later attempt leads out of the loading scene.
    pass(10s);
    EXPECT_TRUE(isLoading());
    Server::behaves();
}
