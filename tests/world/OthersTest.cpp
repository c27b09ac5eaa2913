/*
 * Has the local server play neighbours, enemies and monsters, and checks what the client shows and
 * stores of them. A test starts an event with Server::happens, lets time go by with wait and pass,
 * and then compares the watch tower's list, the world's marches, the mails and the nodes drawn on
 * the map. A march keeps its uuid on the way out and home, so tests hold on to that, or to a copy
 * of the march, once the entry itself may vanish. Nearly every check needs a pass after the wait
 * before it.
 */
#include "kit/Ask.h"
#include "kit/OnMap.h"

#include "Ext/CCBatchNode.h"
#include "Ext/GUI/CCLineBatchedLayer.h"
#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "Net/command/MailReadCommands.h"
#include "controller/EnemyInfoController.h"
#include "engine/draw/SpriteBatch.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/MailType.h"

namespace
{
/** What others do, as the local server plays them. */
class Others : public OnMap
{
protected:
    static const std::vector<EnemyInfo>& tower() { return EnemyInfoController::getInstance()->m_enemyInfos; }
    // Null while no threat is announced, and also when the world does not know the announced march
    // yet. That makes it fit as a condition for await, but it has to be checked or awaited before
    // it is dereferenced.
    MarchInfo* march() const { return tower().empty() ? nullptr : world->findMarch(tower().front().uuid); }
    // The march must exist, as its pointer is used unchecked. Its end time is replaced when it
    // turns for home, so a second call with the same uuid waits for the way back.
    void waitForEndOfWay(const std::string& uuid)
    {
        wait(std::chrono::duration<double, std::milli>(world->findMarch(uuid)->endTime - world->getTime()));
        pass(1s);
    }
    // Letters of earlier rounds stay in the map, so tests compare this with a count taken
    // beforehand and not with a fixed number.
    static auto letters()
    {
        return std::ranges::count_if(GlobalData::shared()->mailMap, [](const auto& entry)
                                     { return entry.second->type == MailType::scouted; });
    }
    /** The next log-in is told of so many. */
    static int threats()
    {
        // This counts what the server would tell at a log-in, independent of the client's own
        // tower list, which is not touched here.
        const JsonRoot answer = JsonItem::parse(askServer("login.init"));
        const JsonItem* data = JsonItem::getItem(answer, "reply");
        return JsonItem::getSize(JsonItem::getItem(JsonItem::getItem(data, "world"), "enemy"));
    }
};
} // namespace

TEST_F(Others, ANeighboursScoutsComeAnnouncedAlsoAfterALostLineAndGoHome)
{
    // The second round relies on the first having ended with an empty tower, because march() looks
    // at the front entry only.
    for (const bool isMissed : {false, true})
    {
        SCOPED_TRACE(isMissed ? "while the line is lost" : "before the player's eyes");
        const auto lettersBefore = letters();
        if (isMissed)
        {
            Server::dropsLine();
            // The scouts must set out while there is no connection; otherwise the round would only
            // repeat the ordinary announcement.
            await([] { return !NetController::shared()->isConnected(); });
        }
        Server::happens("scouts");
        await([this] { return march(); });
        pass(1s);
        ASSERT_EQ(tower().size(), 1u);
        EXPECT_EQ(tower().front().type, static_cast<int>(MarchMethodType::scout));
        EXPECT_EQ(tower().front().name, "Grumble");
        // Times are in milliseconds, so after the first second more than 4 minutes 40 seconds of
        // the way are still left.
        EXPECT_GT(march()->endTime - world->getTime(), 280'000);
        EXPECT_EQ(march()->endPointIndex, static_cast<int>(at(ownCity)));
        // A march that is not drawn has -1 as the x of its point.
        EXPECT_NE(map()->getMarchPoint(*march()).x, -1) << "it is not drawn";
        picture(isMissed ? "scouts-after-a-lost-line" : "scouts");

        // Copied now, since the tower is empty once the scouts arrive and march() then gives null.
        const std::string uuid = march()->uuid;
        waitForEndOfWay(uuid);
        EXPECT_TRUE(tower().empty());
        EXPECT_EQ(letters(), lettersBefore + 1);
        // The same march goes on as a returning one, which is what lets the next wait measure the
        // way home.
        ASSERT_TRUE(world->findMarch(uuid));
        EXPECT_EQ(world->findMarch(uuid)->stateType, MarchState::returning);
        waitForEndOfWay(uuid);
        EXPECT_FALSE(world->findMarch(uuid));
    }
}

TEST_F(Others, AnEnemysRallyIsSeenOnItsWay)
{
    Server::happens("attack", R"({"type": 4, "seconds": 60})");
    // The threat is awaited in the tower alone, because its march is looked for only after the 60
    // seconds of preparation; march() would be null until then.
    await([] { return !tower().empty(); });
    wait(60s);
    await([this] { return march(); });
    pass(1s);
    EXPECT_EQ(march()->stateType, MarchState::outbound);
    EXPECT_NE(map()->getMarchPoint(*march()).x, -1) << "it is not drawn";
    picture("rally");
}

TEST_F(Others, WhoCanNoLongerReachTheCityTurnsRoundAndLeavesTheWatchTower)
{
    // Each text is the inside of a JSON object and gets its braces below. The first sets an effect
    // that ends in 7,200,000 ms, which is two hours; the second moves the city to another point.
    for (const char* change :
         {R"("effectState": {"500000": "${now+7200000}"})", R"("world": {"point": 700000})"})
    {
        SCOPED_TRACE(change);
        // A fresh player for each round keeps the change of the first from stopping the scouts of
        // the second.
        Server::forgetsPlayer();
        logInAgain();
        Server::happens("scouts");
        await([this] { return march(); });
        const std::string uuid = march()->uuid;
        const auto lettersBefore = letters();
        wait(60s);
        Server::changesPlayer("{" + std::string(change) + "}");
        LogInData::shared()->renew();
        pass(3s);
        EXPECT_TRUE(tower().empty());
        ASSERT_TRUE(world->findMarch(uuid));
        EXPECT_EQ(world->findMarch(uuid)->stateType, MarchState::returning);
        // After 60 seconds outward the way back takes as long. Three seconds of it have passed by
        // now, which leaves about 57,000 ms.
        EXPECT_NEAR(world->findMarch(uuid)->endTime - world->getTime(), 57'000, 3000)
            << "as long as they have come";
        waitForEndOfWay(uuid);
        EXPECT_FALSE(world->findMarch(uuid));
        // Scouts who turned round on the way have seen nothing, so there is no letter.
        EXPECT_EQ(letters(), lettersBefore);
    }
}

TEST_F(Others, OneThreatComesAtATimeToWhoHasGrownAndHasNoShield)
{
    // The rows lie close to the limits on both sides. Shields count from the change made before
    // the wait: at an age of 11 minutes one of 12 still holds, while one of 10 ended a minute ago.
    const struct
    {
        std::string_view what;
        std::chrono::minutes age;
        int castle;
        std::chrono::minutes shield;
        int threats;
    } cases[] = {{"a newcomer", 9min, 7, 0min, 0},
                 {"a small castle", 11min, 2, 0min, 0},
                 {"a castle of three", 11min, 3, 0min, 1}, // whom only monsters raid
                 {"a shield", 11min, 7, 12min, 0},
                 {"a shield that has ended", 11min, 4, 10min, 1}};
    for (const auto& row : cases)
    {
        SCOPED_TRACE(row.what);
        Server::forgetsPlayer();
        // The placeholders are filled in order, first the castle's level and then the end of the
        // shield. For 12 minutes the latter becomes "${now+720000}".
        Server::changesPlayer(
            json(R"({"building": [{"itemId": 400000, "level": ?}], "effectState": {"500000": ?}})",
                 row.castle, "${now+" + std::to_string(std::chrono::milliseconds(row.shield).count()) + "}"));
        // Having been forgotten just before, the player is exactly as old as this wait.
        wait(row.age);
        // Without a name the server decides for itself whether something happens, so none is a
        // possible outcome.
        Server::happens();
        EXPECT_EQ(threats(), row.threats);
    }

    // The last one is under way; half an hour after its army has come there may be another.
    for (const auto& [time, expected] : {std::pair(1min, 1), {33min, 0}, {5min, 1}})
    {
        // The waits add up to 1, 34 and 39 minutes after the last row. The first still finds the
        // old threat, the second none, the third a new one.
        wait(time);
        Server::happens();
        EXPECT_EQ(threats(), expected) << time.count() << " minutes later";
    }
}

TEST_F(Others, ANewAccountIsRaidedByMonstersOnceItsFirstShieldHasEnded)
{
    Server::beginsAs("new");
    // Level 3 is enough to be raided, as the cases above show, so only the shield can hold the
    // monsters back.
    Server::changesPlayer(R"({"building": [{"itemId": 400000, "level": 3}]})");
    for (const auto& [time, expected] : {std::pair(29min, 0), {2min, 1}})
    {
        // The checks fall at 29 and 31 minutes, so the first shield has to end between them.
        wait(time);
        Server::happens();
        EXPECT_EQ(threats(), expected);
    }
}

TEST_F(Others, ANewAccountIsToldInTimeWhenItsFirstShieldEnds)
{
    // Searched anew at each call, because a new account begins with other mails. Null means that
    // no warning has come.
    const auto warning = []() -> MailInfo*
    {
        for (const auto& [uid, mail] : GlobalData::shared()->mailMap)
            if (mail->title == "Peace shield")
                return mail;
        return nullptr;
    };
    // The account with only the first shield has to come last: its warning is read after the loop,
    // and the assertion inside guarantees that it is there.
    for (const bool hasOtherShield : {true, false})
    {
        SCOPED_TRACE(hasOtherShield ? "who has raised another" : "who has only the first");
        Server::beginsAs("new");
        Server::changesPlayer(hasOtherShield ? R"({"effectState": {"500000": 0}})" : "{}");
        // The warning is due between 19 and 21 minutes.
        wait(19min);
        EXPECT_FALSE(warning());
        wait(2min);
        pass(1s);
        ASSERT_EQ(warning() != nullptr, !hasOtherShield);
    }
    (new MailReadCommand(warning()->uid, std::to_string(warning()->type)))->sendAndRelease();
    pass(1s);
    EXPECT_THAT(warning()->contents, testing::StartsWith("Your protection ends on 20"));
}

TEST_F(Others, AfterTheFirstMinutesSomebodyIsAlwaysOnHisWay)
{
    // Marches that have settled at their target are still in the map but do not count.
    const auto onTheirWay = [this]
    {
        return std::ranges::count_if(world->marchInfo, [](const auto& entry)
                                     { return entry.second.stateType != MarchState::staying; });
    };
    Server::happens();
    pass(1s);
    EXPECT_EQ(onTheirWay(), 0);
    wait(10min);
    // Sixty steps of 20 seconds cover twenty minutes. The lower bound holds from step 3, 80
    // seconds in, so that the first marches have time to set out; the upper bound holds from the
    // start.
    for (int step = 0; step < 60; ++step)
    {
        wait(20s);
        Server::happens();
        pass(1s);
        if (step > 2)
            EXPECT_GE(onTheirWay(), 2) << "after " << step;
        EXPECT_LE(onTheirWay(), 6);
    }
}

TEST_F(Others, NeighboursEmptyFieldsAndBeatMonstersAndWhatTheyTakeGrowsAgain)
{
    std::set<WorldCityType> taken;
    // Which target an outing picks is up to the server, so up to twelve are tried until both a
    // monster and a field have been seen. The check after the loop fails if one kind never came.
    for (int outing = 0; outing < 12 && taken.size() < 2; ++outing)
    {
        Server::happens("outing");
        pass(1s);
        ASSERT_FALSE(world->marchInfo.empty());
        // A copy, since the entry is erased when the march is home while its target, tag and owner
        // are still needed. The first entry is the right one because each round ends with no
        // marches left.
        const MarchInfo march = world->marchInfo.begin()->second;
        const Point target = WorldController::getPointByIndex(march.endPointIndex);
        lookAt(target);
        ASSERT_EQ(tile(target).cityType, march.targetType);
        waitForEndOfWay(march.uuid);
        if (march.targetType == WorldCityType::monster)
        {
            pass(12s);
            picture("monster-beaten-by-a-neighbour");
            EXPECT_EQ(tile(target).fieldMonsterInfo.currentHp, 0);
        }
        else
        {
            EXPECT_EQ(tile(target).ownerName, march.ownerName);
            // The flag over an occupied field carries the tag of its march, and must vanish with
            // the occupation.
            EXPECT_TRUE(map()->m_marchMarkBatch->getChildByTag(march.marchTag));
            // The insertion succeeds only for a kind not seen before, so there is one picture of
            // it.
            if (taken.insert(march.targetType).second)
                picture("field-of-a-neighbour");
            const int before = tile(target).resourceAmount;
            wait(4min);
            pass(1s);
            EXPECT_TRUE(tile(target).ownerName.empty());
            EXPECT_FALSE(map()->m_marchMarkBatch->getChildByTag(march.marchTag));
            // The amount left is known only from the server, so the area is requested again and
            // its answer awaited before comparing.
            map()->m_map->updateDynamicMap(DynamicTiledMap::allInView);
            awaitArea();
            EXPECT_LT(tile(target).resourceAmount, before);
        }
        taken.insert(march.targetType);
        wait(5min);
        pass(1s);
        ASSERT_TRUE(world->marchInfo.empty());
        EXPECT_EQ(map()->m_marchSprites.size(), 0u);
        wait(10min);
        map()->m_map->updateDynamicMap(DynamicTiledMap::allInView);
        awaitArea();
        // Ten minutes later the tile holds its kind again, whether it was a monster or a field.
        EXPECT_EQ(tile(target).cityType, march.targetType);
    }
    EXPECT_EQ(taken.size(), 2u);
}

TEST_F(Others, NobodyTakesTheLastOfAKindFromThePlayer)
{
    // Round his city there is one field of each kind, and the only monster that a beginner can beat.
    for (int outing = 0; outing < 3; ++outing)
        Server::happens("outing");
    pass(1s);
    // The exact count also keeps the loop below from passing on an empty map.
    ASSERT_EQ(world->marchInfo.size(), 3u);
    for (const auto& [uuid, march] : world->marchInfo)
        EXPECT_GT(WorldController::getPointByIndex(march.endPointIndex).distance(ownCity), 7);
}

TEST_F(Others, TheFlagsOfOthersOutlastALostLine)
{
    MarchInfo march;
    // The default target is no resource, so at least one outing is sent. Monsters are skipped, as
    // only a field gets a lasting flag.
    while (march.targetType != WorldCityType::resource)
    {
        Server::happens("outing");
        pass(1s);
        march = std::prev(world->marchInfo.end())->second;
    }
    const Point field = WorldController::getPointByIndex(march.endPointIndex);
    lookAt(field);
    const auto isFlagged = [&] { return map()->m_marchMarkBatch->getChildByTag(march.marchTag); };
    waitForEndOfWay(march.uuid);
    ASSERT_TRUE(isFlagged());

    // The count of area requests tells whether the map was loaded again: it must stay the same
    // after a mere reconnection.
    const size_t areas = server.sent("world.get").size();
    Server::dropsLine();
    Server::changesPlayer(R"({"user": {"gold": 4321}})");
    // The gold serves as a marker: once the client has this value, it is connected again and has
    // taken over the server's data.
    await([] { return GlobalData::shared()->playerInfo.gold == 4321; });
    pass(1s);
    EXPECT_TRUE(isFlagged());
    EXPECT_EQ(server.sent("world.get").size(), areas);

    // Only when the own city has moved meanwhile is the map out of date.
    Server::changesPlayer(R"({"world": {"point": 700000}})");
    LogInData::shared()->renew();
    await([&] { return server.sent("world.get").size() > areas; });
}

TEST_F(Others, MarchesWhoseAreaThePlayerHasLeftEndWithoutATrace)
{
    // Adds up the sprites and the children of the layers on which marches leave something, so a
    // single number shows whether anything was left behind.
    const auto drawn = []
    {
        size_t nodes = map()->m_marchSprites.size();
        for (const Node* layer :
             std::initializer_list<Node*>{map()->m_soldierBatch, map()->m_marchBatch, map()->m_marchMarkBatch,
                                          map()->m_routeLineLayer, map()->m_marchEffectNode})
            nodes += layer->getChildrenCount();
        return nodes;
    };
    const size_t before = drawn();
    for (const char* what : {"outing", "outing", "cart"})
        Server::happens(what);
    pass(1s);
    EXPECT_GT(drawn(), before + 3);
    // Far from the marches, so that they end outside the area in view.
    lookAt({100, 400});
    // Small steps let the client handle each turn and arrival in its time instead of all at once.
    for (int minute = 0; minute < 12; ++minute)
    {
        wait(1min);
        pass(1s);
    }
    EXPECT_TRUE(world->marchInfo.empty());
    EXPECT_EQ(drawn(), before);
}

TEST_F(Others, ANeighbourMovesAndKeepsHisNameAndStrength)
{
    ASSERT_EQ(tile(enemyCity).ownerName, "Grumble");
    Server::happens("move");
    pass(8s);
    EXPECT_EQ(tile(enemyCity).cityType, WorldCityType::empty);
    // The new place is read from the record kept under his name, as the old tile no longer tells
    // anything about him.
    const Point place = WorldController::getPointByIndex(world->playerTileInfo["Grumble"].cityIndex);
    lookAt(place);
    picture("moved");
    EXPECT_EQ(tile(place).ownerName, "Grumble");
    EXPECT_EQ(world->playerTileInfo["Grumble"].level, 4);
}

TEST_F(Others, WhatHappensAtHomeIsNotDrawnInTheKingdomOnShow)
{
    map()->gotoTilePoint(ownCity, 2, false);
    awaitArea();
    const WorldCityInfo before = tile(enemyCity);
    for (const char* what : {"scouts", "outing", "outing"})
        Server::happens(what);
    pass(2s);
    // The world still knows the marches at home; only their drawing is left out, which the point
    // of -1 shows.
    ASSERT_EQ(world->marchInfo.size(), 3u);
    for (auto& [uuid, march] : world->marchInfo)
        EXPECT_EQ(map()->getMarchPoint(march).x, -1);
    wait(6min);
    pass(2s);
    Server::happens("move");
    pass(8s);
    // The tile index is the same in both kingdoms, so a move at home applied by mistake would
    // change this tile.
    EXPECT_EQ(tile(enemyCity).cityType, before.cityType);
    EXPECT_EQ(map()->m_marchMarkBatch->getChildrenCount(), 0);
    for (const auto& [index, tile] : world->cityInfo)
        EXPECT_NE(tile.ownerName, "Grumble");
}
