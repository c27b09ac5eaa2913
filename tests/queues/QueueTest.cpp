/*
 * Checks how queues are filled, sped up, paid for, hired and ended, with server answers that the
 * tests write themselves. The fixture enters a builder, a barracks and an academy and stocks one
 * kind of speed-up item. Typically work() puts a job straight into a queue, a controller call
 * sends an order, and a reply, a push or giveUp settles it before the queue, the stock and the
 * sent commands are compared. The state lives in singletons, so TearDown clears what would reach
 * the next test. The later tests put views on the same queues, where time has to pass for them to
 * follow.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FreeBuffController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/SpeedUpControl.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/control/EditBox.h"
#include "engine/control/ScrollView.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Hud.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "kit/Told.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/PushSettingInfo.h"
#include "model/QueueInfo.h"
#include "view/guiExt/FlyCBuildTitleView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/queues/BuildQueueCell.h"
#include "view/popup/queues/BuildQueueView.h"
#include "view/popup/queues/PropSpeedupView.h"

#include <gmock/gmock.h>

#include <limits>
#include <thread>

using testing::AllOf;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

namespace
{
// What the searches by type return when no queue fits.
constexpr int none = 0x7fff;
// A building's key is its item id times 1000 plus its place: 415000 in place 33.
constexpr int farmKey = 415000033;
constexpr int hurry = 200201; // an item that takes 300 s off a job

// Queue ids
constexpr int firstBuilder = 1101;
// An id comes from type and qid together: qid 1 is 1101 for type 0, 4201 for type 1 and 3701 for
// type 6, and qid 2 of type 0 is 1102.
constexpr int barracks = 4201;
constexpr int academy = 3701;

/** A city with queues; each job that is named here ends in ten minutes. */
class Queues : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        global()->playerInfo.gold = 100;
        // The entry is made by this access. The stock is kept under the numeric id, while an order
        // to the server names the uuid; paras[3] holds the seconds.
        ToolInfo& item = ToolController::getInstance()->m_toolInfos[hurry];
        item.itemId = hurry;
        item.uuid = "hurry";
        item.paras[3] = "300";
        item.setCNT(5);
        enter(R"([{"qid": 1, "type": 0, "uuid": "builder"}, {"qid": 1, "type": 1, "uuid": "barracks"},
            {"qid": 1, "type": 6, "uuid": "academy"}])");
    }
    void TearDown() override
    {
        // These singletons outlive a test, so jobs, items and marches would turn up in the next
        // one. The empty thread id undoes what the march test sets.
        QueueController::purgeData();
        FunBuildController::purgeData();
        ToolController::getInstance()->m_toolInfos.clear();
        WorldController::getInstance()->marchInfo.clear();
        WorldController::getInstance()->mainThreadId = {};
        Game::TearDown();
    }

    static GlobalData* global() { return GlobalData::shared(); }
    static QueueController* queues() { return QueueController::getInstance(); }
    // Adds an empty queue if the id is missing, so the tests that ask whether a queue exists use
    // contains instead.
    static QueueInfo& queue(int qid) { return global()->queueMap[qid]; }
    static int stock() { return ToolController::getInstance()->m_toolInfos[hurry].getCNT(); }
    // The server's entries give times in milliseconds, while worldTime() and the builders' queues
    // count in seconds.
    static long long ms(int seconds) { return seconds * 1000LL; }
    // Adds to what is there: a later call that lists the second builder alone leaves the first in
    // place.
    static void enter(const std::string& list)
    {
        queues()->initQueueData(serverData(json(R"({"queue": ...})", list)));
    }
    // Writes the job straight into the queue, without an order or a reply. The key depends on the
    // queue's type, which must be set before: 7 in a queue of type 6 gives 706, and 107000 in one
    // of type 1 gives 10700001.
    static void work(int qid, int itemId, int seconds = 600)
    {
        queue(qid).key = QueueController::getKey(itemId, queue(qid).type);
        queue(qid).startTime = worldTime();
        queue(qid).updateTime = worldTime() + seconds;
    }
};
} // namespace

TEST_F(Queues, TheServersEntriesTellWhatQueuesWorkOn)
{
    // An entry without an item or with item id 0 gives an empty key, and so do the items of types
    // 13 and 14 here. In these cases canHelp is true just where isHelped is present and 0.
    const struct
    {
        const char* entry;
        int qid;
        const char* key;
        bool canHelp;
    } cases[] = {
        {R"({"qid": 2, "type": 0, "updateTime": 0})", 1102, "", false},
        {R"({"qid": 1, "type": 0, "isHelped": 0, "itemObj": {"itemId": 415000, "pos": 33}})", 1101,
         "415000033", true},
        {R"({"qid": 1, "type": 6, "isHelped": 1, "itemObj": {"itemId": 7}})", 3701, "706", false},
        {R"({"qid": 1, "type": 6, "itemObj": {"itemId": 0}})", 3701, "", false},
        {R"({"qid": 1, "type": 13, "itemObj": {"itemId": 450000}})", 1401, "", false},
        {R"({"qid": 1, "type": 14, "itemObj": {"itemId": 451000}})", 1501, "", false},
        {R"({"qid": 1, "type": 12, "itemObj": {"itemId": 5, "para": 3, "allId": "5;6"}})", 15301, "512",
         false},
    };
    for (const auto& each : cases)
    {
        const QueueInfo record(serverData(each.entry));
        EXPECT_EQ(record.qid, each.qid) << each.entry;
        EXPECT_EQ(record.key, each.key) << each.entry;
        EXPECT_EQ(record.canHelp, each.canHelp) << each.entry;
        EXPECT_EQ(record.updateTime, 0) << each.entry;
    }
    // Reading the farm's entry in the loop has also noted the farm here.
    EXPECT_TRUE(FunBuildController::getInstance()->m_nextLevels.contains(farmKey));
    EXPECT_EQ(QueueController::getItemId("706"), 7);
    EXPECT_EQ(QueueController::getItemId(""), 0);
    EXPECT_EQ(QueueController::getQID(-1), 0);
    // A march queue takes its time from the world's clock, not from worldTime().
    queue(5).type = QueueInfo::march;
    EXPECT_EQ(queue(5).getTime(), WorldController::getInstance()->getTime());
}

TEST_F(Queues, AFreeQueueIsOneWhoseRentalLastsLongEnough)
{
    // The second builder is hired for 300 s more. Once the first is at work, a job of 600 s finds
    // nobody, and one of 300 s just fits.
    enter(json(R"([{"qid": 2, "type": 0, "endTime": ?}])", ms(worldTime() + 300)));
    EXPECT_EQ(queues()->canMakeItemByType(0, 600), firstBuilder);
    queues()->updateQueueInfo(firstBuilder, worldTime() + 60, farmKey);
    // The key without its last three digits.
    EXPECT_EQ(queue(firstBuilder).itemId, 415000);
    EXPECT_EQ(queues()->canMakeItemByType(0, 600), none);
    EXPECT_EQ(queues()->canMakeItemByType(0, 300), 1102);
    EXPECT_EQ(queues()->getFinishTimeByKey("415000033"), worldTime() + 60);

    // Over, but not finished yet.
    queue(firstBuilder).updateTime = worldTime();
    // The key is still set, but its time has come: the queue takes a new job and no longer counts
    // as busy, while getMinTimeQidByType still finds it.
    EXPECT_EQ(queues()->canMakeItemByType(0, 600), firstBuilder);
    EXPECT_EQ(queues()->getMinTimeQidByType(0), firstBuilder);
    EXPECT_EQ(queues()->getMinTimeQidByType(0, "1"), none);
    EXPECT_EQ(queues()->getQueueNumByType(0), 0);
    EXPECT_EQ(queues()->getCanRecQidByType(1), barracks);
    EXPECT_EQ(queues()->getCanRecQidByType(6), none);
    // With this key the search by type passes the builder over, though the search by key finds
    // him.
    queue(firstBuilder).key = "999";
    EXPECT_EQ(queues()->getMinTimeQidByType(0), none);
    EXPECT_EQ(queues()->getQueueQidByKey("999"), firstBuilder);
    // The entry names its queue by uuid. That it belongs to type 6 is known from the academy that
    // SetUp entered.
    queues()->initLoginFinishQueues(serverData(R"({"finishedQueue": [{"qUuid": "academy", "itemId": 7}]})"));
    EXPECT_EQ(queues()->getLoginFinishQueueUuId(6), "academy");
    EXPECT_EQ(queues()->getLoginFinishQueueUuId(1), "");
}

TEST_F(Queues, AJobEndsWithItsTime)
{
    // After two seconds this job still stands, after four it is gone, while the academy's runs on
    // untouched.
    work(barracks, 107000, 3);
    work(academy, 7, 600);
    queues()->allianceTipCooldown = 2;
    Listener removed({QueueController::queueRemove});
    // What was cancelled up to here is cut off below, so the check looks at the notices withdrawn
    // while the job runs out.
    const auto atLogIn = static_cast<std::ptrdiff_t>(asked("cancelNotification").size());
    pass(2s);
    auto cancelled = asked("cancelNotification");
    cancelled.erase(cancelled.begin(), cancelled.begin() + atLogIn);
    EXPECT_THAT(cancelled, AllOf(Not(IsEmpty()), Each("4201"))) << "the player sees that job end himself";
    // The notice is withdrawn about a second early, while the job itself still stands.
    EXPECT_EQ(queue(barracks).key, "10700001");
    pass(2s);
    EXPECT_EQ(queue(barracks).key, "");
    EXPECT_TRUE(queue(barracks).canHelp);
    EXPECT_EQ(queue(academy).key, "706");
    EXPECT_THAT(removed.heard, ElementsAre("4201"));
    EXPECT_EQ(queues()->allianceTipCooldown, 0);
}

TEST_F(HudGame, OnTheMapThePlayerHearsWhichLevelABuildingHasReached)
{
    SceneController::getInstance()->currentSceneId = SceneController::sceneWorld;
    QueueController::getInstance()->initQueueData(
        serverData(R"({"queue": [{"qid": 1, "type": 0, "uuid": "b"}]})"));
    FunBuildInfo& depot = data().buildingMap[404000011];
    depot.name = "40400001";
    depot.level = 1;
    // A finished construction is told with the level in the record, 1. For an upgrade the title
    // says one more, 2, as the record here still has the old level.
    for (const auto& [state, title] : {std::pair(FunBuildInfo::constructing, "Depot Lv1 is finished!"),
                                       {FunBuildInfo::upgrading, "Depot Lv2 is finished!"}})
    {
        depot.state = state;
        QueueInfo& builder = data().queueMap[firstBuilder];
        builder.key = "404000011";
        builder.startTime = worldTime() - state;
        builder.updateTime = worldTime() + 1;
        pass(3s);
        EXPECT_EQ(text(findIn<FlyCBuildTitleView>(hud), "m_title"), title);
    }
    // The fixture of this test isn't Queues, whose TearDown would do it.
    QueueController::purgeData();
}

TEST_F(Queues, AReplyStartsAJobAndPlansItsNotice)
{
    madeUp({"7"});
    Listener added({QueueController::queueAdd});
    const std::string job =
        json(R"({"qid": 1, "type": 6, "isHelped": 0, "updateTime": ?, "itemObj": {"itemId": 7}})",
             ms(worldTime() + 100));
    EXPECT_EQ(queues()->addQueueInfo(serverData(job), 0), "");
    EXPECT_THAT(added.heard, SizeIs(1));
    EXPECT_EQ(queue(academy).key, "706");
    EXPECT_THAT(asked("pushNotification"), SizeIs(1));

    // With this setting pushQueueNotify plans nothing, so the count stays at 1. ResetNoticeParam
    // then plans once more for the job with about 100 s left, but not for the same job with 60 s
    // left.
    const CCSafeObject<PushSettingInfo> off = PushSettingInfo::create();
    off->type = 1;
    global()->pushSettings.push_back(off);
    queues()->pushQueueNotify(academy, 100, "done");
    EXPECT_THAT(asked("pushNotification"), SizeIs(1));
    queues()->ResetNoticeParam(1, 3);
    EXPECT_THAT(asked("pushNotification"), SizeIs(2));
    queue(academy).updateTime = worldTime() + 60;
    queues()->ResetNoticeParam(1, 3);
    EXPECT_THAT(asked("pushNotification"), SizeIs(2));

    // An entry without an item or an end starts nothing and must not leave an empty record behind.
    // contains looks for one without making it.
    EXPECT_EQ(queues()->addQueueInfo(serverData(R"({"qid": 1, "type": 4})"), 0), "");
    EXPECT_FALSE(global()->queueMap.contains(6501));
}

TEST_F(Queues, TroopsThatStayWithoutAnEndHaveNoNotice)
{
    const int qid = QueueController::getQID(QueueInfo::march);
    QueueInfo& camp = global()->queueMap[qid];
    camp.qid = qid;
    camp.type = QueueInfo::march;
    camp.key = "1";
    // The largest double marks a stay without a known end. No moment for a notice can be worked
    // out from it, so planning must pass this queue over.
    camp.updateTime = std::numeric_limits<double>::max();
    queues()->ResetNoticeParam(1, 3);
    EXPECT_THAT(asked("pushNotification"), SizeIs(0));
}

TEST_F(Queues, ASpeedUpFollowsTheServer)
{
    work(barracks, 107000);
    // Two items and no gold. The four values joined below are the queue's uuid, the item's uuid,
    // which the controller has looked up by its id, 0 gold and the count.
    queues()->startCCDQueue(barracks, std::to_string(hurry), false, 0, "", 1, "", 2);
    const auto sent = server.sent("queue.ccd");
    ASSERT_THAT(sent, SizeIs(1));
    EXPECT_EQ(sent[0]["qUUID"] + sent[0]["itemUUID"] + sent[0]["isGold"] + sent[0]["itemCount"],
              "barrackshurry02");
    EXPECT_FALSE(sent[0].has("mark"));
    // The count in the answer is the stock that is left, not the number used: 5 becomes 3.
    reply("queue.ccd",
          json(R"({"qid": 1, "type": 1, "count": 3, "itemId": 200201, "remainGold": 90, "updateTime": ?})",
               ms(worldTime() + 60)));
    EXPECT_EQ(queue(barracks).updateTime, worldTime() + 60);
    EXPECT_EQ(stock(), 3);

    // The second payment comes while the first is unanswered and isn't sent, so there are two
    // orders with the one above. The game isn't waiting meanwhile, so the controller itself has to
    // hold the repeat back.
    for (int i = 0; i < 2; ++i)
        queues()->startCCDQueue(barracks, "", false, 30, "", 1);
    EXPECT_THAT(server.sent("queue.ccd"), SizeIs(2)) << "the gold is paid once";
    EXPECT_FALSE(isWaiting());
    EXPECT_FALSE(server.sent("queue.ccd").back().has("itemCount"));
    reply("queue.ccd", R"({"qid": 1, "type": 1, "finished": 1})");
    EXPECT_EQ(queue(barracks).key, "");
}

TEST_F(Queues, GoldPaysOnlyForTheTimeThatItemsHaveLeft)
{
    constexpr int shownPrice = 10;                       // a view may be a second behind
    global()->goldTimeFactors = {{"k1", 60}, {"k2", 0}}; // one for a minute
    const auto pay = [] { return queues()->endForGold(queue(academy), shownPrice, 1); };
    const std::string shortened = json(R"({"qid": 1, "type": 6, "updateTime": ?})", ms(worldTime() + 300));
    // At one gold a minute the 300 s of the first answer cost 5, though the view still shows 10.
    // After a refusal 600 s are left and cost 10. After a lost answer the payment just has to go
    // through, so no price is compared.
    for (const auto& [answer, price] :
         {std::pair{shortened, "5"}, {std::string(R"({"errorCode": "102152"})"), "10"}, {std::string(), ""}})
    {
        SCOPED_TRACE(answer);
        work(academy, 7);
        queues()->startCCDQueue(academy, std::to_string(hurry), false, 0, "", 1);
        // While the item order is open the rest of the job isn't known, so the payment is put off
        // with a hint instead of charging for time the item may take off.
        EXPECT_FALSE(pay());
        EXPECT_THAT(takeHints(), HasSubstr(localText("orderWaits")));
        answer.empty() ? giveUp() : reply("queue.ccd", answer);
        EXPECT_TRUE(pay());
        if (*price)
            EXPECT_EQ(server.sent("queue.ccd").back()["isGold"], price);
        // Settles the payment and ends the job, or the next round would begin with an order still
        // open.
        reply("queue.ccd", R"({"qid": 1, "type": 6, "finished": 1, "itemObj": {"itemId": 7}})");
    }
}

TEST_F(Queues, AJobThatIsEndedEarlyIsNotToldOfLater)
{
    work(firstBuilder, 415000);
    // The notice has to be withdrawn at once, not when the ten minutes are over, so the count is
    // compared without letting time pass.
    const size_t before = asked("cancelNotification").size();
    queues()->startFinishQueue(firstBuilder, false);
    EXPECT_THAT(asked("cancelNotification"), SizeIs(before + 1));
}

TEST_F(Queues, AResearchThatEndedBeforeItsSpeedUpCameStillCounts)
{
    work(academy, 7);
    queues()->startCCDQueue(academy, "", false, 1, "", 1);
    // The empty itemObj doesn't name the research, so the 7 in science.upgrade has to come from
    // the job that the client still has in its queue.
    reply("queue.ccd", R"({"qid": 1, "type": 6, "finished": 1, "itemObj": {}})");
    ASSERT_THAT(server.sent("science.upgrade"), SizeIs(1));
    EXPECT_EQ(server.sent("science.upgrade")[0]["itemId"], "7");
}

TEST_F(Queues, ARefusedSpeedUpGivesTheItemsBackAndALostOneWaitsForTheLogIn)
{
    for (const bool isLost : {false, true})
    {
        SCOPED_TRACE(isLost ? "lost" : "refused");
        const int end = worldTime() + 2000;
        queues()->updateQueueInfo(firstBuilder, end, farmKey);
        // Made after the job is set, so what is heard comes from the speed-up alone.
        Listener told({QueueController::queueTimeUpdate});
        // startCCDQueue doesn't take the items from the stock; the caller does so first and gives
        // the number as the last argument. A refusal adds the 2 again, 3 to 5. After a lost answer
        // the server may have used them, so the stock stays at 3.
        ToolController::getInstance()->m_toolInfos[hurry].setCNT(5 - 2);
        queues()->startCCDQueue(firstBuilder, std::to_string(hurry), false, 0, "", 1, "", 2);
        isLost ? giveUp() : reply("queue.ccd", R"({"errorCode": "102152"})");
        EXPECT_EQ(stock(), isLost ? 3 : 5);
        EXPECT_EQ(queue(firstBuilder).updateTime, end);
        EXPECT_THAT(told.heard, SizeIs(1)) << "a popup waits for it";
        EXPECT_THAT(server.sent("build.info"), IsEmpty());
    }
}

TEST_F(Queues, TheAnswerToOneSpeedUpBringsNoItemsBackThatTheNextOneUses)
{
    work(academy, 7, 2000);
    // The first order uses 2 and leaves 3, the second uses 1 and leaves 2, and it is made before
    // the first is answered.
    for (const int left : {3, 2}) // of five
    {
        const int used = stock() - left;
        ToolController::getInstance()->m_toolInfos[hurry].setCNT(left);
        queues()->startCCDQueue(academy, std::to_string(hurry), false, 0, "", 1, "", used);
    }
    // This count of 3 doesn't include the second order yet. Taken as it stands it would bring back
    // the item that order uses, so the stock stays at 2 until the second is refused.
    reply("queue.ccd", R"({"qid": 1, "type": 6, "itemId": 200201, "count": 3, "updateTime": 1000})");
    EXPECT_EQ(stock(), 2);
    reply("queue.ccd", R"({"errorCode": "102152"})");
    EXPECT_EQ(stock(), 3);
}

TEST_F(Queues, OnlyTheLastMinutesOfABuildingsWorkAreFree)
{
    global()->freeSpeedUpTime = 300;
    // 300 s are still free and 301 are not. The type building needs the buff as well,
    // valleyBuilding doesn't, research costs gold even for 10 s, and a job without time left costs
    // nothing.
    const struct
    {
        QueueInfo::Type type;
        int left;
        bool hasBuff;
        bool isFree;
    } cases[] = {{QueueInfo::building, 300, true, true},        {QueueInfo::building, 301, true, false},
                 {QueueInfo::building, 300, false, false},      {QueueInfo::valleyBuilding, 300, false, true},
                 {QueueInfo::valleyBuilding, 301, true, false}, {QueueInfo::research, 10, true, false},
                 {QueueInfo::infantry, 0, false, true}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(testing::Message() << each.type << ' ' << each.left << ' ' << each.hasBuff);
        // The buff is kept in a singleton, so it is set anew in each round and purged after the
        // loop.
        FreeBuffController::getInstance()->m_freeBuffTime = each.hasBuff ? 60 : 0;
        QueueInfo job;
        job.type = each.type;
        job.updateTime = worldTime() + each.left;
        EXPECT_EQ(QueueController::getGoldToEnd(job),
                  each.isFree ? 0 : CCCommonUtils::getGoldByTime(each.left));
    }
    FreeBuffController::purgeData();
}

TEST_F(Queues, TheItemsPopupClosesOnceItsJobEndsFree)
{
    constexpr int forTraps = 5;
    constexpr int forBuildings = 7;
    global()->freeSpeedUpTime = 300;
    const struct
    {
        QueueInfo::Type type;
        int items;
        bool hasBuff;
        bool staysOpen;
    } cases[] = {{QueueInfo::traps, forTraps, true, true},
                 {QueueInfo::building, forBuildings, true, false},
                 {QueueInfo::building, forBuildings, false, true},
                 {QueueInfo::valleyBuilding, forBuildings, false, false}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(testing::Message() << each.type << ' ' << each.hasBuff);
        FreeBuffController::getInstance()->m_freeBuffTime = each.hasBuff ? 60 : 0;
        // Has to come before work(), which builds the key from the type.
        queue(academy).type = each.type;
        // The first look at the popup comes with about 302 s left and the second with about 298,
        // so the limit of 300 s is crossed between them.
        work(academy, 7, 303);
        PropSpeedupView::show(each.items, farmKey, academy);
        pass(1s);
        EXPECT_EQ(popups(), 1);
        pass(4s);
        // The bool compares as a number: one popup or none.
        EXPECT_EQ(popups(), each.staysOpen);
        closeAll();
    }
    FreeBuffController::purgeData();
}

TEST_F(Queues, TwoRepliesInTheSameWordsBothCount)
{
    for (const int research : {7, 8})
    {
        // Puts the end ten minutes ahead again, so a second reply that was dropped for having the
        // same text as the first would leave that end standing.
        work(academy, research);
        queues()->startCCDQueue(academy, "", false, 0, "", 1);
        reply("queue.ccd", R"({"qid": 1, "type": 6, "updateTime": 1000})");
        EXPECT_EQ(queue(academy).updateTime, global()->changeTime(1));
    }
}

TEST_F(Queues, ACancelledJobIsPaidBack)
{
    work(academy, 7);
    global()->resourceInfo.wood = 10;
    queues()->startCancelQueue(academy);
    // A refusal leaves the job as it was and lets the next attempt through.
    reply("queue.cancel", R"({"errorCode": "102152"})");
    EXPECT_EQ(queue(academy).key, "706");
    queues()->startCancelQueue(academy);
    // The answer gives the new total: 70 replaces the 10 and isn't added to it.
    reply("queue.cancel", R"({"queue": {"qid": 1, "type": 6}, "resource": {"wood": 70}})");
    EXPECT_EQ(queue(academy).key, "");
    EXPECT_EQ(global()->resourceInfo.wood, 70);
}

TEST_F(Queues, RentingIsPaidInWholeUnits)
{
    // This rental is long over, so the builder has to be hired again.
    enter(R"([{"qid": 2, "type": 0, "uuid": "second", "endTime": 1000}])");
    queues()->rentQueue(1102, 60, true);
    EXPECT_THAT(server.sent("queue.rent"), IsEmpty()) << "the configuration has no unit";
    auto* city = FunBuildController::getInstance();
    // A unit is 3600 s for 50 gold, and a begun unit counts whole: 7201 s need three, 150 gold,
    // while 5400 s need two, so 7200 s are ordered for 100. The repeated call finds that order
    // open and sends nothing.
    city->m_rentTime = 3600;
    city->m_rentGold = 50;
    queues()->rentQueue(1102, 7201, true);
    EXPECT_THAT(server.sent("queue.rent"), IsEmpty()) << "150 of 100 gold";
    queues()->rentQueue(1102, 5400, true);
    queues()->rentQueue(1102, 5400, true);
    ASSERT_THAT(server.sent("queue.rent"), SizeIs(1));
    EXPECT_EQ(server.sent("queue.rent")[0]["rentTime"], "7200");
    // A hire without an answer has cost nothing, and another may be tried.
    giveUp();
    EXPECT_EQ(global()->playerInfo.gold, 100);

    // The player begins to build before the reply is there.
    queues()->rentQueue(1102, 5400, true);
    queues()->updateQueueInfo(1102, worldTime() + 60, farmKey);
    // The entry in this push has neither an item nor an updateTime. It may change the rental
    // alone; read as a whole queue it would wipe out the job that has just begun.
    server.pushes("queue.rent",
                  json(R"({"gold": 0, "queue": {"qid": 2, "type": 0, "uuid": "second", "endTime": ?}})",
                       ms(worldTime() + 7200)));
    EXPECT_EQ(queue(1102).endTime, worldTime() + 7200);
    EXPECT_EQ(queue(1102).updateTime, worldTime() + 60);
    EXPECT_EQ(queue(1102).key, std::to_string(farmKey));
}

TEST_F(Queues, MarchesAreShownByWhatTheyDo)
{
    WorldController* world = WorldController::getInstance();
    world->mapWidth = world->mapHeight = 100;
    const double time = world->getTime();
    constexpr double never = std::numeric_limits<double>::max();
    // In this table kind is the type the row must get, and end says which time it must show: 0 is
    // the march's endTime, -1 its startTime, 77 the end of its fog, and never stands for itself.
    const struct
    {
        int state;
        int method;
        int target;
        int territory;
        int kind;
        double end; // 0 for the march's own
        bool isPeaceful;
    } cases[] = {
        {0, 0, 1, 0, 5, 0, false},   {2, 0, 3, 0, 5, 0, true},        {1, 0, 14, 2, 23, never, true},
        {1, 0, 14, 1, 5, 0, true},   {1, 4, 12, 0, 19, -1, false},    {1, 0, 12, 0, 18, never, false},
        {1, 14, 2, 0, 27, 77, true}, {1, 0, 99, 0, 18, never, false},
    };
    for (const auto& each : cases)
    {
        world->marchInfo.clear();
        MarchInfo& march = world->marchInfo["m"];
        march.ownerType = WorldRelation::own;
        march.queueNumber = 3;
        march.stateType = static_cast<MarchState>(each.state);
        march.marchType = static_cast<MarchMethodType>(each.method);
        march.targetType = static_cast<WorldCityType>(each.target);
        march.territoryStat = static_cast<AAreaState>(each.territory);
        // The three times differ, so the row's end tells from which field it was taken.
        march.startTime = time + 1e6;
        march.endTime = time + 2e6;
        march.denseFog.m_clarFogEndTime = time + 9e6;
        EXPECT_EQ(queues()->checkMarchStatus(), !each.isPeaceful) << each.target;
        queues()->addMarchQueueInfo("m");
        // The id is 2600 plus the march's queueNumber.
        const QueueInfo& row = queue(2603);
        EXPECT_EQ(row.type, each.kind) << each.state << ' ' << each.target;
        const double end = each.end == 0    ? march.endTime
                           : each.end == -1 ? march.startTime
                           : each.end == 77 ? time + 9e6
                                            : each.end;
        EXPECT_EQ(row.updateTime, end) << each.state << ' ' << each.target;
    }

    // The world map reads marches on a thread of its own.
    world->mainThreadId = std::this_thread::get_id();
    world->marchInfo["m"].battleLost = true;
    // Emptied so that a write can be seen. The call on the other thread must leave the queues
    // alone; its work is done in the next frame, and until then the uuid stays empty.
    queue(2603).uuid.clear();
    std::thread([] { queues()->addMarchQueueInfo("m"); }).join();
    EXPECT_EQ(queue(2603).uuid, "");
    frame();
    EXPECT_EQ(queue(2603).uuid, "m");
    // The march has lost its battle, so its job goes from the queue while this time passes.
    pass(2s);
    EXPECT_EQ(queue(2603).key, "");
    // This march isn't marked as the player's own, so it gets no row.
    world->marchInfo["other"].queueNumber = 4;
    queues()->addMarchQueueInfo("other");
    EXPECT_FALSE(global()->queueMap.contains(2604));
}

TEST_F(Queues, TheHudShowsHowTheBuildersAre)
{
    // Hired for eight seconds: the cell shows him as idle first, and after the nine seconds below
    // it shows that the hire is over.
    enter(json(R"([{"qid": 2, "type": 0, "uuid": "second", "endTime": ?}])", ms(worldTime() + 8)));
    queues()->updateQueueInfo(firstBuilder, worldTime() + 100, farmKey);
    auto* first = open<BuildQueueCell>(firstBuilder);
    first->setPosition({100, 600});
    const auto* time = node<CCLabelQJ>(first, "m_timeLabel");
    EXPECT_THAT(time->getString(), testing::StartsWith("00:01:"));
    auto* second = open<BuildQueueCell>(1102);
    second->setPosition({300, 600});
    pass(100ms);
    picture("BuildQueueCells");
    EXPECT_EQ(localText("7100332"), text(second, "m_timeLabel"));
    queues()->startFinishQueue(firstBuilder, false);
    pass(9s);
    EXPECT_EQ(localText("7100332"), time->getString());
    EXPECT_EQ(localText("102148"), text(second, "m_timeLabel"));
    picture("BuildQueueCellsIdle");

    // The end of a job whose building isn't known, as after a refusal.
    GlobalData::shared()->queueMap[firstBuilder].updateTime = worldTime() + 100;
    // The cell has now seen a running time without a building. When the key follows, it still has
    // to put up the icon.
    pass(100ms);
    queues()->updateQueueInfo(firstBuilder, worldTime() + 100, farmKey);
    pass(100ms);
    EXPECT_FALSE(node(first, "m_iconNode")->getChildren().empty()) << "he shows on what he works";

    // The hire has run out, so a touch asks whether to hire him again. As soon as endTime lies
    // ahead, the question has to go.
    touch(node(second, "m_touchNode"));
    ASSERT_TRUE(top<YesNoDialog>());
    // An earlier hire, whose answer was lost
    GlobalData::shared()->queueMap[1102].endTime = worldTime() + 100;
    pass(1s);
    EXPECT_EQ(popups(), 0) << "he would be paid a second time";
}

TEST_F(Queues, ItemsThatHurryAJobComeFromTheirPopup)
{
    auto& stocked = ToolController::getInstance()->m_toolInfos;
    // There are ten of the 300 s items, more than the five that 1500 s need, so the time left sets
    // the limit here and not the stock.
    for (const auto& [id, count] : {std::pair{200201, 10}, {200202, 3}, {200203, 1}, {200301, 9}})
    {
        stocked[id] = ToolInfo(rowOf(id));
        stocked[id].setCNT(count);
    }
    work(academy, 7, 1500);
    PropSpeedupView* view = PropSpeedupView::show(6, 403000003, academy);
    ASSERT_TRUE(view);
    pass(500ms);
    picture("PropSpeedupView");
    press(view, "onAddClick"); // five are enough
    // inputEnded names no box, so the view's field is opened first to receive the 4.
    findIn<EditBox>(view)->openInput();
    EditBox::inputEnded("4", false);
    // The second press comes before the answer and sends nothing. The items leave the stock at
    // once, 10 to 6, before the server has agreed.
    press(view, "onUseClick");
    press(view, "onUseClick");
    ASSERT_THAT(server.sent("queue.ccd"), SizeIs(1));
    EXPECT_EQ(server.sent("queue.ccd")[0]["itemCount"], "4");
    EXPECT_EQ(stock(), 6);
    const Node* notices =
        SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelNotice);
    ASSERT_EQ(notices->getChildrenCount(), 1);
    EXPECT_EQ(notices->getChildren().front()->getPositionY(), 240) << "above its usual place";

    // Gives the 4 items back, and the popup, which has stayed open, must offer its items again.
    reply("queue.ccd", R"({"errorCode": "102152"})");
    pass(500ms);
    picture("PropSpeedupView-again");
    const auto* cells = static_cast<ScrollView*>(node(view, "m_nodeProp1")->getChildren()[0]);
    EXPECT_EQ(cells->getContainer()->getChildren().back()->getPositionY(), 165);
    // Leaves 900 s, for which three items do. The popup still has five chosen, so it asks, and
    // after the OK it sends 3.
    queue(academy).updateTime -= 600;
    press(view, "onUseClick"); // five again, two more than needed by now
    pass(500ms);
    press(top(), "keyPressedBtnOk");
    EXPECT_EQ(server.sent("queue.ccd").back()["itemCount"], "3");
    pass(500ms);
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}

TEST_F(Queues, WithoutItemsThePopupUsesNone)
{
    // With an empty stock the popup must still open and put up with both presses.
    ToolController::getInstance()->m_toolInfos.clear();
    work(academy, 7);
    PropSpeedupView* view = PropSpeedupView::show(6, 403000003, academy);
    pass(500ms);
    picture("PropSpeedupViewEmpty");
    press(view, "onAddClick");
    press(view, "onUseClick");
    EXPECT_THAT(server.sent("queue.ccd"), IsEmpty());
}

TEST_F(Queues, ARowShowsAMarchAndCallsItBack)
{
    WorldController* world = WorldController::getInstance();
    world->mapWidth = world->mapHeight = 100;
    const double time = world->getTime();
    for (const int tag : {1, 2, 3})
    {
        MarchInfo& march = world->marchInfo[std::to_string(tag)];
        march.ownerType = WorldRelation::own;
        march.queueNumber = tag;
        // The tags 1 to 3 give the states 0 to 2 and the queues 2601 to 2603.
        march.stateType = static_cast<MarchState>(tag - 1);
        march.targetType = WorldCityType::trebuchet;
        // The place (20, 30) on a map 100 wide. The index counts from 1, so it is 3021.
        march.endPointIndex = 1 + 20 + 30 * 100;
        march.startTime = time - 60000;
        march.endTime = time + 60000;
        queues()->addMarchQueueInfo(std::to_string(tag));
    }
    std::vector<BuildQueueView*> rows;
    // The rows at 0 to 2 are of kind -1 and those at 3 to 5 of kind 1, both in the order of the
    // tags, so rows[0] and rows[3] show the same march.
    for (const int kind : {-1, 1})
        for (const int tag : {1, 2, 3})
        {
            BuildQueueView* row = BuildQueueView::create("", 2600 + tag, 5, tag - 1, false, kind);
            const auto place = static_cast<float>(tag);
            row->setPosition(kind == 1 ? Point{80, 500 - 67 * place} : Point{100 + 90 * place, 600});
            scene()->addChild(row);
            rows.push_back(row);
        }
    frame();
    picture("BuildQueueViews");
    EXPECT_THAT(text(rows[0], "m_timeLabel"), testing::StartsWith("00:0"));
    // The march in state 1 shows a text with a comma where the first shows a time.
    EXPECT_THAT(text(rows[1], "m_timeLabel"), HasSubstr(","));
    world->marchInfo["3"].battleLost = true;
    queues()->addMarchQueueInfo("3");
    pass(1s);
    EXPECT_EQ(text(rows[2], "m_timeLabel"), "") << "nobody comes home";
    global()->playerInfo.winPoint = 1000;
    // The second press falls into the wait for the answer, so one order goes out. The refusal has
    // to end that wait, or the game would stay blocked.
    for (int tap = 0; tap < 2; ++tap)
        press(rows[3], "onCDClick");
    EXPECT_THAT(server.sent("winpoints.use"), SizeIs(1));
    EXPECT_TRUE(isWaiting());
    reply("winpoints.use", R"({"errorCode": "E100000"})");
    EXPECT_FALSE(isWaiting());
    press(rows[1], "onCDClick");
    EXPECT_TRUE(top<YesNoDialog>());
    // Two rows still show this queue and have to get through their next updates without it.
    global()->queueMap.erase(2601);
    pass(1s);
}

TEST_F(Queues, ABoostThatBeginsWhileTroopsGatherCountsForWhatIsLeft)
{
    WorldController* world = WorldController::getInstance();
    world->mapWidth = world->mapHeight = 100;
    MarchInfo& march = world->marchInfo["m"];
    march.ownerType = WorldRelation::own;
    march.queueNumber = 1;
    march.stateType = MarchState::staying;
    march.targetType = WorldCityType::resource;
    // Half the load is in after 500 s. The other 500 at the new speed of 2 take 250 s, which is
    // 00:04:10. If the new speed were counted from the start, 1000 would be in already and no time
    // left.
    march.load = 1000;
    march.speed = 2;
    march.collected = 500;
    march.digStartTime = world->getTime() - 500000; // one a second until now
    march.changeCollectSpdTime = world->getTime();
    queues()->addMarchQueueInfo("m");
    BuildQueueView* row = BuildQueueView::create("", 2601, 5, 0, false, 1);
    scene()->addChild(row);
    frame();
    EXPECT_THAT(text(row, "m_timeLabel"), testing::StartsWith("00:04:"));
}

TEST_F(Queues, AGestureKeepsTheButtonsAwayForAMoment)
{
    auto* taps = SpeedUpControl::getInstance();
    // The limit is 5: this is just enough, and 4 is not.
    WorldController::getInstance()->currentStamina = 5;
    EXPECT_TRUE(taps->checkEneryEnough());
    WorldController::getInstance()->currentStamina = 4;
    EXPECT_FALSE(taps->checkEneryEnough());
    // No touch id is set, so there is no gesture to end and the buttons stay allowed.
    taps->doTouchInvalid();
    EXPECT_TRUE(taps->getCanShowMenuList());
    taps->setTouchID(33);
    taps->doTouchInvalid();
    EXPECT_EQ(taps->getTouchID(), -1);
    // The buttons are still held back 1.5 s after the gesture has ended and are allowed again
    // after 2.5 s.
    pass(1500ms);
    EXPECT_FALSE(taps->getCanShowMenuList());
    pass(1s);
    EXPECT_TRUE(taps->getCanShowMenuList());
    // The fixture's TearDown doesn't purge this singleton.
    SpeedUpControl::purgeData();
}
