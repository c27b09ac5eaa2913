/*
 * Feeds made-up replies to the commands for world tasks, monster hunts and player searches, and
 * checks the controllers, notifications and dialogs they leave behind. Most tests push a reply
 * through answer() and need no server; one asks the test server for its task list instead. Because
 * controllers and statics are shared, several tests set flags before a reply or put a changed
 * value back afterwards.
 */
#include "Ext/Everyday.h"
#include "WorldRequests.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/CC_ITOA.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Net/command/HuntCommands.h"
#include "Net/command/LogoutCommand.h"
#include "Net/command/WorldSearchUserCommand.h"
#include "Net/command/WorldTaskCommands.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/WorldTaskController.h"
#include "engine/files/CCFileUtils.h"
#include "kit/Player.h"
#include "model/WolrdTaskItemInfo.h"
#include "view/popup/monsters/HuntMonsterInfo.h"
#include "view/popup/monsters/HuntMonsterView.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace
{
using WorldTasks = WorldRequests;
using WorldSearches = WorldRequests;
using Tasks = WorldTaskController;

// Joins the uuids in list order, so with one-letter uuids a single string checks both which tasks
// are there and how they are sorted. The cast is unchecked: the array must hold nothing but task
// items.
std::string uuidsOf(const ValueArray* tasks)
{
    std::string uuids;
    for (RefObject* task : *tasks)
        uuids += static_cast<WolrdTaskItemInfo*>(task)->uuid;
    return uuids;
}

TEST_F(WorldTasks, EachReplyButARefusalReplacesAllTasks)
{
    Tasks* tasks = Tasks::getInstance();
    // One task for each state of interest: a is 1, b is 5, c is 2, d is 3 and e is -1. Only e
    // becomes an offer, and d ends up in neither list.
    const std::string list = R"({"gold": 9, "info": {"max_accept_count": 2, "accept_count": 1}, "data": [
        {"uuid": "a", "id": 850001, "state": 1, "targetId": 5, "need_army": 10},
        {"uuid": "b", "id": 850001, "state": 5, "targetId": 5, "need_army": 20},
        {"uuid": "c", "id": 850001, "state": 2}, {"uuid": "d", "id": 850001, "state": 3},
        {"uuid": "e", "id": 850002, "state": -1, "award": {"wood": 7, "item": "1001|1002", "num": 5}}]})";
    answer(new WorldTaskList, list);
    // The same list again must replace the tasks and not add to them; the refusal after it must
    // leave them alone, although it carries an empty "data".
    answer(new WorldTaskList, list);
    answer(new WorldTaskRefresh(0), R"({"errorCode": "E100001", "data": []})");
    EXPECT_TRUE(dialogShows());
    // The order is by state and not by arrival: b with 5 and c with 2 come before a with 1.
    EXPECT_EQ(uuidsOf(tasks->getTaskList()), "bca");
    ASSERT_EQ(uuidsOf(tasks->getRefreshTaskList()), "e");
    const auto* offer = static_cast<WolrdTaskItemInfo*>(tasks->getRefreshTaskList()->first());
    EXPECT_EQ(offer->icon, "ui_food.png");
    // Of the two ids in "1001|1002" the first is taken, together with "num" as its amount; the
    // wood is not listed among the items.
    EXPECT_THAT(offer->items, ElementsAre(Pair(1001, 5)));
    // These are b and c, while a is the one still incomplete.
    EXPECT_EQ(tasks->getCanRwdWorldTask(), 2);
    EXPECT_EQ(tasks->getInCompleteWorldTask(), 1);
    // Both a and b aim at 5 and need 10 and 20; the answer is the 20.
    EXPECT_EQ(tasks->getMarchMinNumByCityIndex(5), 20);
    EXPECT_TRUE(tasks->getFreeWorldTask());
    EXPECT_EQ(player().gold, 9);

    LogoutCommand::resetClient();
    // The controller is fetched anew, so the check does not depend on the old pointer outliving
    // the reset.
    EXPECT_EQ(Tasks::getInstance()->getTaskList()->count(), 0);
    EXPECT_FALSE(Tasks::getInstance()->getFreeWorldTask());
}

// Separates two kinds of notification: those for a deed that succeeded and those that make the
// panel rebuild itself. A refusal sends the second kind alone, so the panel recovers without a
// celebration.
TEST_F(WorldTasks, ThePanelHearsOfEveryEndButCelebratesOnlyASuccess)
{
    const Listener deeds({Tasks::accepted, Tasks::givenUp});
    const Listener rebuilds({Tasks::refresh, Tasks::showAccepted});
    answer(new WorldTaskAccept("a", 0), R"({"errorCode": "E100000"})");
    answer(new WorldTaskGiveUp("a"), R"({"errorCode": "E100000"})");
    EXPECT_EQ(rebuilds.heard.size(), 2u);
    // A refusal is a clear answer, so the list need not be asked for again.
    EXPECT_THAT(server.sent("world_task.ls"), IsEmpty());

    // Whether an order without an answer was heard shows in the tasks as they are.
    CommandOutcome::of(new WorldTaskAccept("a", 0));
    giveUp();
    // With no answer the client cannot know whether the order counted, so it asks for the list
    // once.
    EXPECT_EQ(server.sent("world_task.ls").size(), 1u);
    EXPECT_THAT(deeds.heard, IsEmpty());
    push("world_task.ls", R"({"info": {}, "data": [{"uuid": "b", "id": 850001, "state": 1}]})");
    EXPECT_EQ(uuidsOf(Tasks::getInstance()->getTaskList()), "b");
    // Two rebuilds came from the refusals; the third is there once the list has arrived.
    EXPECT_EQ(rebuilds.heard.size(), 3u);

    answer(new WorldTaskAccept("a", 0), "{}");
    answer(new WorldTaskGiveUp("a"), "{}");
    EXPECT_EQ(deeds.heard.size(), 2u);
}

using WorldTasksOfServer = Player;

TEST_F(WorldTasksOfServer, SayHowMuchTheyAskFor)
{
    Tasks* tasks = Tasks::getInstance();
    tasks->requesttaskInfo();
    // Waiting for at least one offer also keeps the loop below from passing on an empty list.
    await([&] { return tasks->getRefreshTaskList()->count() > 0; });
    for (RefObject* offer : *tasks->getRefreshTaskList())
    {
        const auto& task = *static_cast<WolrdTaskItemInfo*>(offer);
        // The number in the task must appear in its localized target text, formatted the same way
        // as there.
        EXPECT_THAT(localText(CCCommonUtils::getPropById(task.taskId, "target")),
                    testing::HasSubstr(CC_CMDITOA(task.needValue)));
    }
}

TEST_F(WorldTasks, PayingIsConfirmedOnceADay)
{
    Tasks* tasks = Tasks::getInstance();
    // The key is built again on each call, so the check uses whatever key is valid at that moment.
    const auto isConfirmed = [tasks]
    { return tasks->getTodayCostGoldByKey(tasks->createCostKeyByStr("ACCEPT").c_str()); };
    EXPECT_FALSE(isConfirmed());
    tasks->setTodayCostGoldByKey(tasks->createCostKeyByStr("ACCEPT").c_str());
    EXPECT_TRUE(isConfirmed());
    // A step of 86400 seconds lands on the next day whatever the time was, and the consent no
    // longer holds.
    GlobalData::shared()->setWorldTime(worldTime() + 24 * 3600, 0);
    EXPECT_FALSE(isConfirmed());
}

TEST_F(WorldSearches, AHuntLeadsToTheFirstMonsterOrFreesItsView)
{
    const Listener none({GetNextlvMonsterCommand::noneFound});
    // A reply without "monsters" and one with an empty list both report that none was found, but
    // only the empty list opens a dialog.
    answer(new GetNextlvMonsterCommand(3), "{}");
    EXPECT_FALSE(dialogShows());
    answer(new GetNextlvMonsterCommand(3), R"({"monsters": []})");
    EXPECT_TRUE(dialogShows());
    EXPECT_EQ(world->openTileAfterLoad, -1);

    bareMap();
    answer(new GetNextlvMonsterCommand(3), R"({"monsters": [{"id": 77}, {"id": 78}]})");
    EXPECT_EQ(world->openTileAfterLoad, 77);
    EXPECT_FALSE(dialogShows());
    // Still the two from before: a reply that has monsters does not report a failure. The tile to
    // open is that of the first, 77.
    EXPECT_EQ(none.heard.size(), 2u);
}

TEST_F(WorldSearches, TheHuntersLadderKeepsTheOrderOfItsList)
{
    const std::string rows = CCFileUtils::shared()->getWritablePath() + "ladder.xml";
    // The list "102,,0,abc,101" mixes two real rows with an empty entry, a zero and a word. The
    // latter three are dropped, and 102 stays ahead of 101 although its row comes later in the
    // file.
    CCFileUtils::writeFile(rows,
                           R"(<database><Group id="hunt"><row id="810000" list="102,,0,abc,101" cd="-5"/>
        <row id="101" level="1" needArmy=""/>
        <row id="102" level="2" name="108680" arms="900" monster="wolf" reward="3,0,7" needArmy="a,,b"/>
        </Group></database>)");
    ASSERT_TRUE(LocalController::shared()->DBXMLManager()->initWithFile(rows));
    const std::vector<HuntMonsterInfo> ladder = HuntMonsterInfo::readLadder();
    // Brings back the game's own tables before the checks, so that a failed one does not leave
    // this small file loaded for later tests.
    LocalController::shared()->init();

    ASSERT_EQ(ladder.size(), 2u);
    const HuntMonsterInfo& wolf = ladder[0];
    EXPECT_EQ(std::tie(wolf.level, wolf.name, wolf.arms, wolf.icon),
              std::tuple(2, "Rebuild", 900, "wolf_bust.png"));
    // Rewards drop the zero in "3,0,7", whereas needArmy keeps empty entries: "a,,b" gives three
    // and an empty text gives one.
    EXPECT_THAT(wolf.rewards, ElementsAre(3, 7));
    EXPECT_THAT(wolf.needArmy, ElementsAre("a", "", "b"));
    EXPECT_THAT(ladder[1].needArmy, ElementsAre(""));
    // The negative "cd" of -5 is replaced by 1200. Exchanging puts the static back to 0 for the
    // tests that follow.
    EXPECT_EQ(std::exchange(HuntMonsterView::s_cdShowView, 0.f), 1200);
}

TEST_F(WorldSearches, PlayersGoToTheChatWindowOnlyWhenItHasAsked)
{
    const std::string found = R"({"list": [3, {"uid": "bob", "name": "Bob", "abbr": "ELM"}]})";
    const ValueDict* batches = ChatController::getInstance()->m_userInfoStage;
    const int batch = ChatServiceGlintbox::m_curUserInfoIndex;
    // The flag is good for one reply. The refusal uses it up, so the players found next are not
    // passed on to the chat.
    MailController::getInstance()->setIsSearchUser(true);
    answer(new WorldSearchUserCommand("B", 1), R"({"errorCode": "E100000"})");
    answer(new WorldSearchUserCommand("B", 1), found);
    EXPECT_EQ(batches->count(), 0);

    MailController::getInstance()->setIsSearchUser(true);
    answer(new WorldSearchUserCommand("B", 1), found);
    answer(new WorldSearchUserCommand("B", 1), found);
    // Two replies after one request make one batch, stored under the index that was current
    // before.
    EXPECT_EQ(ChatServiceGlintbox::m_curUserInfoIndex, batch + 1);
    const auto* users = dynamic_cast<ValueArray*>(batches->get(batch));
    // The stray 3 in the list is skipped, which leaves Bob alone.
    ASSERT_TRUE(users && users->count() == 1);
    const auto* bob = static_cast<ValueDict*>(users->first());
    EXPECT_EQ(bob->getText("userName"), "Bob");
    EXPECT_EQ(bob->getText("asn"), "ELM");
    // The reply has neither a picture nor a rank, so these two are the defaults.
    EXPECT_EQ(bob->getText("headPic"), "g004");
    EXPECT_EQ(bob->getInt("allianceRank"), -1);
}
} // namespace
