/*
 * Takes the material queue of ToolController and QueueController through its life without a view:
 * jobs are ordered, collected, refused and cancelled, and places are bought. The tests hand in the
 * server's answers as JSON and then compare the requests sent, the state in GlobalData and the
 * notifications heard. The job sits in the shared queueMap, where the helpers find it through the
 * uuid "w".
 */
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
constexpr int leather = 200701;

class Workshop : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        // The map belongs to a singleton, so a job left in it would reach the next test.
        GlobalData::shared()->queueMap.clear();
        tools()->initToolData(serverData(R"({"items": [{"itemId": 200701, "count": 4, "uuid": "m"}]})"));
    }
    void TearDown() override
    {
        Game::TearDown();
        GlobalData::shared()->queueMap.clear();
        ToolController::purgeData();
    }

    static ToolController* tools() { return ToolController::getInstance(); }
    static int owned() { return tools()->getToolInfoById(leather).getCNT(); }
    static int qid() { return QueueController::getInstance()->getQueueQidByUuid("w"); }
    static bool hasJob() { return !QueueController::getQueue(qid())->key.empty(); }
    /** A job that is done by now. */
    void make()
    {
        tools()->startMakeTool(leather);
        reply("create.tool", R"({"queue": {"qid": 1, "type": 12, "uuid": "w", "startTime": 1000,
            "updateTime": 2000, "itemObj": {"itemId": 200701, "para": 1, "allId": "200701"}}})");
    }
    void collect() { QueueController::getInstance()->autoHavestMateTool(qid(), 430000); }
};
} // namespace

TEST_F(Workshop, MakesAMaterialThatThePlayerCollects)
{
    EXPECT_EQ(tools()->m_makeTools.front(), 200702);
    Listener ends({ToolController::makeToolEnd});
    Listener next({ToolController::workshopGoesOn});
    make();
    EXPECT_EQ(server.sent("create.tool")[0]["itemId"], "200701");
    ASSERT_TRUE(hasJob());
    collect();
    // The job leaves the queue on collecting, before the server has answered.
    EXPECT_FALSE(hasJob());
    const auto sent = server.sent("havest.tool")[0];
    EXPECT_EQ(sent["quuid"] + sent["index"], "w0");
    // The count is the new total, not an addition: 4 becomes 5, not 9. With an updateTime of 0 no
    // job follows, so the queue stays free.
    const std::string made =
        R"({"add": {"itemId": 200701, "count": 5, "uuid": "m"}, "queue": {"updateTime": 0}})";
    reply("havest.tool", made);
    EXPECT_EQ(owned(), 5);
    EXPECT_FALSE(hasJob());
    EXPECT_THAT(next.heard, IsEmpty());
    EXPECT_THAT(ends.heard, ElementsAre("-", "-"));

    // The next job has waited behind it.
    make();
    collect();
    // This answer brings the next job along with the material, so the entry that collect() emptied
    // is filled again and workshopGoesOn is heard for the first time.
    server.pushes("havest.tool", R"({"add": {"itemId": 200701, "count": 6, "uuid": "m"}, "queue": {"qid": 1,
        "type": 12, "uuid": "w", "startTime": 3000, "updateTime": 4000, "itemObj": {"itemId": 200702}}})");
    EXPECT_EQ(owned(), 6);
    EXPECT_TRUE(hasJob());
    EXPECT_THAT(next.heard, ElementsAre("-"));
}

TEST_F(Workshop, ARefusedCollectionBringsOnlyItsReason)
{
    make();
    // Listening starts after make(), so that what is heard can come from the collection alone.
    Listener ends({ToolController::makeToolEnd});
    collect();
    reply("havest.tool", R"({"errorCode": "104928"})");
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 1);
    EXPECT_EQ(owned(), 4);
    EXPECT_THAT(ends.heard, IsEmpty());
}

TEST_F(Workshop, PlacesAreAddedAndWaitingJobsCancelled)
{
    make();
    Listener places({ToolController::workshopPlaceAdded});
    tools()->addMakeToolQueue(2);
    reply("tool.queue.buy", R"({"errorCode": "104928"})");
    EXPECT_THAT(places.heard, IsEmpty());
    tools()->addMakeToolQueue(2);
    GlobalData::shared()->resourceInfo.wood = 700;
    // The wood is the price, while materialBackup is the new total: 700 - 500 leaves 200.
    reply("tool.queue.buy", R"({"materialBackup": 2, "wood": 500})");
    EXPECT_EQ(places.heard.size(), 1u);
    EXPECT_EQ(GlobalData::shared()->playerInfo.materialBackup, 2) << "also when the workshop has been closed";
    EXPECT_EQ(GlobalData::shared()->resourceInfo.wood, 200);

    tools()->cancelMakeTool(1);
    EXPECT_EQ(server.sent("rm.tool")[0]["index"], "1");
    // The queue's fields stand at the top level here, not under "queue" as in the answer to
    // create.tool. The new allId replaces the old one.
    reply("rm.tool", R"({"qid": 1, "type": 12, "uuid": "w", "startTime": 1000, "updateTime": 2000,
        "itemObj": {"itemId": 200701, "para": 0, "allId": "200702"}})");
    EXPECT_EQ(QueueController::getQueue(qid())->allId, "200702");
}
