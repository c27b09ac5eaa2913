/*
 * Checks how the records of the player's dragons and of the first egg follow the server's answers
 * and pushes. Commands are sent, answered or refused, and the global maps and counters are
 * compared afterwards. A refusal has to leave the stored data as it was.
 */
#include "Ext/Everyday.h"
#include "Ext/InitData.h"
#include "Net/command/DragonCommands.h"
#include "Net/command/TrainDragonCommands.h"
#include "controller/DragonController.h"
#include "controller/TrainDragonController.h"
#include "engine/action/CallActions.h"
#include "kit/Told.h"
#include "kit/WithGold.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::Key;

namespace
{
class Dragons : public WithGold
{
protected:
    // This is the live map, so [] with an unknown key would add an empty dragon.
    static auto& trained() { return TrainDragonController::getInstance()->m_dragonMap; }
    /** The server sends the list as a text. */
    void lists(const std::string& dragons) { reply("mydragon.ls", json(R"({"json_data": ?})", dragons)); }
};
} // namespace

TEST_F(Dragons, ListsAndPushesReplaceRecordsAndKeepTheSelection)
{
    (new TrainDragonCommand(""))->sendAndRelease();
    // The bare 4 is no record and is skipped, and the item id is read as a number although it
    // comes as text.
    lists(R"([{"uuid": "a", "level": 1, "itemid": "77", "exp": 1.5}, 4,
        {"uuid": "b", "level": 2, "marchid": "m"}])");
    ASSERT_THAT(trained(), ElementsAre(Key("a"), Key("b")));
    EXPECT_EQ(trained()["a"].itemid, 77);
    EXPECT_TRUE(trained()["a"].canLevelUp);
    EXPECT_FALSE(trained()["b"].canLevelUp) << "the castle is too low";
    EXPECT_TRUE(trained()["b"].marching);
    // The selection is known to the client alone, so it has to be carried over when a record is
    // replaced.
    trained()["b"].selected = true;

    (new TrainDragonCommand("b"))->sendAndRelease();
    // This answers a question about "b" only, so "a" must stay although the list lacks it.
    lists(R"([{"uuid": "b", "level": 50}])");
    EXPECT_TRUE(trained()["b"].canLevelUp) << "no row asks anything";
    push("push.dragon.dead", json(R"({"uuid": "b", "last_dead_time": ?})", serverTime() + 99));
    EXPECT_TRUE(trained()["b"].dead);
    EXPECT_TRUE(trained()["b"].selected);
    EXPECT_EQ(trained().size(), 2u);

    // No command is sent from here on: the lists answered below are those the game asks for itself
    // as time passes.
    pass(31s);
    reply("mydragon.ls", refusal);
    EXPECT_EQ(trained().size(), 2u);
    pass(30s);
    // A list of all dragons removes those it does not name, unlike the answer for a single one.
    lists(R"([{"uuid": "a"}])");
    EXPECT_THAT(trained(), ElementsAre(Key("a")));
    EXPECT_FALSE(trained()["a"].selected);
}

TEST_F(Dragons, TheFirstEggIsClickedAndFetched)
{
    CommandOutcome clicks;
    for (const char* answer : {refusal, R"({"temperature": 3})"})
    {
        clicks.listenTo(new ClickDragonEggCmd(1))->sendAndRelease();
        reply("dragon.egg.click", answer);
    }
    EXPECT_EQ(clicks.heard, "failure, success with data");

    global()->dragonEggFetchTime = 5;
    (new GetDragonEggCmd)->sendAndRelease();
    reply("fetch.first.dragon.egg", refusal);
    // The time is cleared only by success, so after a refusal the egg can still be fetched.
    EXPECT_EQ(global()->dragonEggFetchTime, 5);
    (new GetDragonEggCmd)->sendAndRelease();
    reply("fetch.first.dragon.egg", R"({"reward": [{"type": 7, "value": {"itemId": 200201, "count": 3}}]})");
    EXPECT_EQ(global()->dragonEggFetchTime, 0);
    EXPECT_EQ(item(200201).getCNT(), 3);
    EXPECT_THAT(asked("cancelNotification"), Contains("210002"));
}

TEST_F(Dragons, OnlyADragonOfThePlayersIsFed)
{
    // Two rows share one id; the later one wins, and its uuid is what the request must carry.
    InitData::initDragonsInfo(
        serverData(R"({"dragon": [{"id": 450000, "uuid": "old"}, {"id": 450000, "uuid": "new"}]})"));
    // An id that the player does not own is turned down without a request, so the first one
    // recorded below is for 450000.
    EXPECT_FALSE(DragonController::getInstance()->startFeedDragon(1));
    EXPECT_TRUE(DragonController::getInstance()->startFeedDragon(450000));
    reply("dragon.feed", refusal);
    EXPECT_EQ(server.sent("dragon.feed")[0]["uuid"], "new");
    EXPECT_EQ(popups(), 1);
}
