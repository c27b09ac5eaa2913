/*
 * Drives the controllers of a city's ground with server rows, pushes and replies, and checks what
 * they keep, what they send and which events they post. The fixture enters a city with a castle of
 * level 5 and replaces the ground by four zones with the positions 40 to 43; tests then call the
 * controller, answer its commands with reply() and compare. The controllers and GlobalData are
 * shared singletons, so maps are emptied before a test or case fills them. Replies go to the
 * commands in the order of sending, on which the test with two zones under way depends.
 */
#include "Ext/Everyday.h"
#include "Net/command/GroundCommands.h"
#include "controller/FreeBuffController.h"
#include "controller/FunBuildController.h"
#include "controller/FunctionOpenController.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/files/UserDefaults.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/guiExt/FlyHint.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
constexpr int zone = 9981;         // within the walls, with the positions 40 and 41
constexpr int marked = 9982;       // without a mark
constexpr int allianceZone = 9986; // with the position 43

constexpr int farm = 415000;
constexpr int academy = FunBuildController::academy;
constexpr int barracks = 423000;

/** The ground of a city: zones that can be opened, buildings that move, drill grounds. */
class CityGround : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        global()->playerInfo.gold = 100;
        global()->queueMap.clear();
        enter(R"([{"itemId": 400000, "pos": 0, "level": 5, "uuid": "castle"}])");
        // Comes after enter(), so that ground loaded until then is dropped and the four rows below
        // are all there is.
        city()->m_tiles.clear();
        city()->m_bigTiles.clear();
        for (
            const char* row :
            {R"({"id": 9981, "inner": 1, "lv": 5, "position": "40;41", "wood": 30, "food": 20, "silver": 900})",
             R"({"id": 9982, "inner": 1, "lv": 6, "unlock": 2})",
             R"({"id": 9983, "inner": 1, "unlock": 1, "position": "42"})",
             R"({"id": 9986, "position": "43"})"})
        {
            const BigTileInfo tile(serverData(row));
            city()->m_bigTiles[tile.id] = tile;
        }
        for (const int position : {40, 41, 42, 43})
            city()->m_tiles[position].position = position;
    }

    static GlobalData* global() { return GlobalData::shared(); }
    static FunBuildController* city() { return FunBuildController::getInstance(); }
    // The list takes the place of the dots as it stands, brackets included. The map is emptied
    // first, so that buildings of an earlier case can't stay beside the new ones.
    static void enter(const std::string& list)
    {
        global()->buildingMap.clear();
        city()->retDataFromServer(serverData(json(R"({"building": ...})", list)));
    }
    // The key is the type times 1000 plus the position: 423000 at 31 gives 423000031. The result
    // is null when no such building stands there.
    static FunBuildInfo* building(int type, int pos)
    {
        return city()->getFunbuildById_2(FunBuildController::getBuildKey(type, pos));
    }
    static std::vector<int> openPositions()
    {
        std::vector<int> open;
        for (const auto& [position, tile] : city()->m_tiles)
            if (tile.state == TileInfo::open)
                open.push_back(position);
        return open;
    }
    /** What the newest hint says; it goes. */
    std::string hint()
    {
        Node* stage = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelNotice);
        auto* shown =
            stage->getChildrenCount() ? dynamic_cast<FlyHint*>(stage->getChildren().back()) : nullptr;
        const std::string text = shown ? shown->getContent() : "";
        // Without this wait the next case could read the hint of this one, and a case that expects
        // none would fail.
        pass(4s);
        return text;
    }
};
} // namespace

TEST_F(CityGround, TheServerSwitchesFeaturesOn)
{
    // The rows build on each other. A missing field, broken text and an object in place of an
    // array switch nothing on; the fourth row switches both on, and the last, again without the
    // field, must leave them on. The switch list is itself JSON packed into a string, hence the
    // escaped quotes.
    const struct
    {
        const char* data;
        bool speedUp;
        bool titans;
    } cases[] = {
        {R"({"level": 3})", false, false},
        {R"({"function_switch": "[broken"})", false, false},
        {R"({"function_switch": "{\"name\": \"kill_titan\"}"})", false, false},
        {R"({"function_switch": "[{\"name\": \"stamina_speedup\"}, {\"name\": \"kill_titan\"}]"})", true,
         true},
        {R"({"level": 3})", true, true},
    };
    FunctionOpenController::purgeData();
    for (const auto& each : cases)
    {
        FunctionOpenController::share()->parseInfo(serverData(each.data));
        EXPECT_EQ(FunctionOpenController::share()->isOpenFunction("stamina_speedup"), each.speedUp)
            << each.data;
        EXPECT_EQ(FunctionOpenController::share()->isOpenFunction("kill_titan"), each.titans) << each.data;
    }
    FunctionOpenController::purgeData();
    EXPECT_FALSE(FunctionOpenController::share()->isOpenFunction("kill_titan"));

    FreeBuffController* buff = FreeBuffController::getInstance();
    // Half a second left still shows the buff, exactly 0 no longer does.
    for (const double seconds : {-1.0, 0.0, 0.5})
    {
        buff->m_freeBuffTime = seconds;
        EXPECT_EQ(buff->getShowFreeBuff(), seconds > 0);
    }
    buff->init();
}

TEST_F(CityGround, AZoneOpensWithItsPositions)
{
    // Has to come before initOpenTile(): it keeps 43 closed below although the list names 9986.
    city()->setDelayOpenTileID(allianceZone);
    // The empty list still opens 42, because the row of 9983 carries unlock 1.
    city()->initOpenTile("");
    EXPECT_THAT(openPositions(), ElementsAre(42));
    city()->initOpenTile("9981,9986,");
    EXPECT_THAT(openPositions(), ElementsAre(40, 41, 42));
    EXPECT_FALSE(city()->bigTileOpen(43));
    EXPECT_TRUE(city()->bigTileOpen(7)) << "no table knows it";

    // The alliance's zone waits until the city is shown.
    Listener opened({FunBuildController::unlockTile});
    city()->startDelayOpenTile();
    pass(2s);
    EXPECT_THAT(opened.heard, IsEmpty());
    city()->setDelayOpenTileID(0);
    server.pushes("push.open.alliancezone", "{}");
    EXPECT_EQ(city()->getDelayOpenTileID(), allianceZone);
    city()->delayOpenTile(0);
    // The first call posts the position and then the zone; the second finds nothing waiting, so
    // the events don't double.
    city()->delayOpenTile(0);
    EXPECT_THAT(opened.heard, ElementsAre("43", "9986"));
}

TEST_F(CityGround, AZoneCostsResourcesOrGold)
{
    // The zone costs 30 wood and 20 food, and the player has 50 wood and 100 gold. With 19 food
    // one is missing: 5 gold for resources makes up for it, 101 is more than there is, and 60 + 41
    // fails because both are paid from the same 100. The flag is 1 in the row that pays gold for
    // resources, but 0 in the one that gives 100 as the last argument.
    const struct
    {
        int food;
        int resourceGold;
        int gold;
        const char* flag; // as it is sent, "" when nothing is
    } cases[] = {{19, 0, 0, ""},   {20, 0, 0, "0"},   {19, 5, 0, "1"},
                 {19, 101, 0, ""}, {19, 0, 100, "0"}, {19, 60, 41, ""}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(testing::Message() << each.food << ' ' << each.resourceGold << ' ' << each.gold);
        const size_t before = server.sent("tile.open").size();
        global()->resourceInfo.wood = 50;
        global()->resourceInfo.food = each.food;
        const bool isSent = *each.flag;
        EXPECT_EQ(city()->startOpenTile(zone, each.resourceGold, each.gold), isSent);
        const auto sent = server.sent("tile.open");
        ASSERT_EQ(sent.size(), before + isSent);
        EXPECT_EQ(global()->resourceInfo.wood, isSent ? 20 : 50);
        // Food stops at 0: 19 in store less the 20 asked doesn't become -1.
        EXPECT_EQ(global()->resourceInfo.food, isSent ? 0 : each.food);
        if (isSent)
        {
            EXPECT_EQ(sent.back()["pos"] + "," + sent.back()["gold"], std::string("9981,") + each.flag);
            // A zone with an unanswered command isn't sent again, so the next case needs this
            // answer; being an error, it also leaves the zone closed.
            reply("tile.open", R"({"errorCode": "102197"})");
        }
    }
}

TEST_F(CityGround, ASecondTapOnASlowLineOpensNoZoneTwiceAndCostsNothing)
{
    global()->resourceInfo.wood = global()->resourceInfo.food = 100;
    city()->startOpenTile(zone, 0, 0);
    const int wood = global()->resourceInfo.wood;
    // The arguments differ but the zone is the same, and that is enough to block the call. The
    // wood was read after the first call had taken its 30, so a second charge would show.
    city()->startOpenTile(zone, 1, 0);
    pass(100ms);
    EXPECT_THAT(server.sent("tile.open"), SizeIs(1));
    EXPECT_EQ(global()->resourceInfo.wood, wood);
}

TEST_F(CityGround, EachReplyOpensTheZoneThatItIsAbout)
{
    global()->resourceInfo.wood = global()->resourceInfo.food = 100;
    city()->startOpenTile(zone, 0, 0);
    city()->startOpenTile(allianceZone, 0, 0);
    Listener heard({FunBuildController::unlockTile, FunBuildController::openTileReward});
    const int paid = 100 - global()->resourceInfo.wood;
    // Answers the command sent first, the one for 9981: its 30 wood comes back and nothing opens,
    // while the command for 9986 stays under way.
    reply("tile.open", R"({"errorCode": "102197"})");
    EXPECT_THAT(openPositions(), IsEmpty());
    EXPECT_EQ(global()->resourceInfo.wood, 100 - (paid - 30)) << "what the first one cost";
    // Gold and wood in a reply are new totals, not amounts to add: 77 and 5 replace what was
    // there. The reward event, heard as "-", follows the two unlock events.
    reply("tile.open", R"({"gold": 77, "wood": 5, "award": [{"type": 7, "value": 1}]})");
    EXPECT_THAT(openPositions(), ElementsAre(43));
    EXPECT_THAT(heard.heard, ElementsAre("43", "9986", "-"));
    EXPECT_EQ(PortActController::getInstance()->m_openTileRewards->count(), 1);
    EXPECT_EQ(city()->m_lastOpenTile, allianceZone);
    EXPECT_EQ(global()->playerInfo.gold, 77);
    EXPECT_EQ(global()->resourceInfo.wood, 5);
}

TEST_F(CityGround, TheCastleLimitsTheZonesWithinTheWalls)
{
    auto* limits = global()->unlockTileConfig.getObject();
    EXPECT_GT(limits->count(), 10) << "of the shipped tables";
    // The castle has level 5, so the entry "5" counts; without one the zone is refused silently. A
    // limit of 1 is used up, 2 leaves room. The zone of level 6 is refused for its level, whatever
    // the limit. The hint with "2" fits a limit that rises at 7, two levels above 5, and the last
    // row, whose limits end at 6, gives the same.
    const struct
    {
        int id;
        const char* limits; // by level
        bool isFree;
        std::string hint;
    } cases[] = {
        {9999, R"({"5": 9})", false, ""},
        {marked, R"({"5": 9})", false, localText("102118", {"6"})},
        {zone, R"({"4": 9})", false, ""},
        {zone, R"({"5": 2})", true, ""},
        {zone, R"({"5": 1, "6": 1, "7": 4})", false, localText("7100305", {"2"})},
        {zone, R"({"5": 1, "6": 1})", false, localText("7100305", {"2"})},
    };
    for (const auto& each : cases)
    {
        global()->unlockTileConfig = serverData(each.limits);
        EXPECT_EQ(city()->canUnlockInnerCityTile(each.id), each.isFree) << each.id << each.limits;
        EXPECT_EQ(hint(), each.hint) << each.id << each.limits;
    }

    // Of those that the shipped table limits, one without a mark comes first.
    EXPECT_EQ(city()->recommandUnLockTile(), marked);
    city()->testOpenTile(marked);
    EXPECT_EQ(city()->recommandUnLockTile(), zone);
    EXPECT_FALSE(city()->allInnerCityNumLimitTileUnlock());
    // With these open, too, nothing is left to recommend. The result is then -1, which a caller
    // must not take for a zone.
    for (auto& [id, tile] : city()->m_bigTiles)
        tile.setOpen();
    EXPECT_EQ(city()->recommandUnLockTile(), -1);
    EXPECT_TRUE(city()->allInnerCityNumLimitTileUnlock());
}

TEST_F(CityGround, SoldiersFindTheirWay)
{
    const auto& paths = city()->m_walkingPaths;
    // Twenty-five paths lead from the slots 9 to 13 to five grounds, under the key slot + 10 *
    // ground: 19 is slot 9 to ground 1. The keys 14 to 16 stay free for the slots of that number,
    // since ground 1 begins at 19.
    EXPECT_EQ(paths.size(), 6u + 25u);
    const Point ends[] = {{2666, 1080}, {3704, 1840}, {1919, 856}, {1458, 1054}, {587, 1517}};
    // Only slot 13 with ground 4 adds up to 17; its path, key 53, is the one with an end of its
    // own.
    for (int slot = 9; slot <= 13; ++slot)
        for (int ground = 0; ground < 5; ++ground)
            EXPECT_EQ(paths.at(slot + 10 * ground).back(),
                      slot + ground == 17 ? Point(628, 1225) : ends[ground]);
    EXPECT_THAT(paths.at(19),
                ElementsAre(Point(2815, 1621), Point(2633, 1700), Point(2972, 1858), Point(2934, 1945),
                            Point(3098, 2035), Point(3394, 1993), Point(3685, 1969), Point(3704, 1840)));
    for (const int slot : {7, 8, 14, 15, 16})
        EXPECT_EQ(paths.at(slot).back(), Point(220, 790));
    EXPECT_THAT(city()->m_pathDepths.at(7), ElementsAre(600, 600, 600, 900));
    EXPECT_THAT(city()->m_pathDepths.at(16), ElementsAre(400, 400, 400, 400, 400, 400, 400, 400, 400, 900));
    // Stops the test at another size, since reading index 16 of a shorter list would be undefined.
    ASSERT_THAT(city()->m_drillSpots, SizeIs(45));
    EXPECT_EQ(city()->m_drillSpots[1], Point(2595, 1065));
    EXPECT_EQ(city()->m_drillSpots[16], Point(2735, 997));
    EXPECT_THAT(city()->m_gateLanes, SizeIs(8));
    EXPECT_THAT(city()->m_gateLanes.at(3), ElementsAre(Point(4308, 750), Point(3610, 685), Point(2877, 929)));
}

TEST_F(CityGround, TheFirstBarracksGetAPlace)
{
    // The result has two forms: a slot, with 0 for none, or a whole building key. Slot 11 is the
    // choice in an empty city, and 6 when 11 and 16 are taken. A barracks of level 3 gives 0,
    // while 424000 at level 0 and under construction gives its own key.
    const struct
    {
        std::string buildings;
        int place;
    } cases[] = {
        {"[]", 11},
        {R"([{"itemId": 415000, "pos": 11, "level": 1}, {"itemId": 415000, "pos": 16, "level": 1}])", 6},
        {R"([{"itemId": 423000, "pos": 8, "level": 3}])", 0},
        {R"([{"itemId": 424000, "pos": 8, "level": 0}])", 424000008},
    };
    for (const auto& each : cases)
    {
        enter(each.buildings);
        if (FunBuildInfo* begun = building(424000, 8))
            begun->state = FunBuildInfo::constructing;
        EXPECT_EQ(city()->findBdRoPos(), each.place) << each.buildings;
    }
    for (int slot = 6; slot <= 16; ++slot)
        global()->buildingMap[farm * 1000 + slot].pos = slot;
    // The last case left its unfinished building in the map. It has to go, or its key could be the
    // answer again instead of the 0 for a city whose slots 6 to 16 are full.
    global()->buildingMap.erase(424000008);
    EXPECT_EQ(city()->findBdRoPos(), 0);
}

TEST_F(CityGround, BuildingsMoveWithTheirWork)
{
    // The same type at both ends is the hard case: 423000031 and 423000032 trade places. Renaming
    // the first queue to 423000032 and then each queue of that key back to 423000031 would give
    // both the same key.
    const struct
    {
        int type;          // of the one at the destination; 0 for none
        const char* queue; // of the other building, after the move
    } cases[] = {{0, ""}, {barracks, "423000031"}, {farm, "415000031"}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.type);
        const std::string other = json(R"({"itemId": ?, "pos": 32, "level": 2, "uuid": "other"})", each.type);
        enter(json(R"([{"itemId": 423000, "pos": 31, "level": 7, "uuid": "mine"}, ...])",
                   each.type ? other : ""));
        auto& queues = global()->queueMap;
        queues[1101].key = "423000031";
        queues[1102].key = each.type ? std::to_string(each.type) + "032" : "";
        city()->m_nextLevels.clear();
        city()->m_nextLevels[423000031].level = 8;

        Listener heard({FunBuildController::moveBuild, FunBuildController::cancelLastMoveBuild});
        city()->OpenMoveBuild();
        city()->SetMoveBuildPos(31);
        // Takes nothing back while only 31 is chosen, so the building to be moved stays chosen;
        // the 33 below can be taken back, which is why it is heard twice.
        city()->CancelLastSetPos();
        city()->SetMoveBuildPos(33);
        city()->CancelLastSetPos();
        city()->SetMoveBuildPos(32);
        EXPECT_THAT(heard.heard, ElementsAre("-1", "31", "33", "33", "32"));
        city()->StartMoveBuild(0);
        // A touch elsewhere ends the mode before the server answers.
        city()->CancelMoveBuild();
        // No positions are chosen any more, so this call sends nothing, and the three cases make
        // three commands in the end. The reply still moves the building, so a command under way
        // must not rely on the current choice.
        city()->StartMoveBuild(0);
        EXPECT_THAT(city()->m_movePositions, IsEmpty());
        reply("build.move", "{}");

        ASSERT_TRUE(building(barracks, 32));
        EXPECT_EQ(building(barracks, 32)->uuid, "mine");
        EXPECT_EQ(building(barracks, 32)->pos, 32);
        EXPECT_EQ(queues[1101].key, "423000032");
        EXPECT_EQ(queues[1102].key, each.queue);
        EXPECT_EQ(city()->m_nextLevels[423000032].level, 8);
        // With an empty destination the old key at 31 has to vanish, or one building would stand
        // in two places.
        EXPECT_THAT(global()->buildingMap, SizeIs(each.type ? 2 : 1));
        EXPECT_EQ(city()->getBuildUuidByPos(31), each.type ? "other" : "");
    }
    EXPECT_THAT(server.sent("build.move"), SizeIs(3));
}

TEST_F(CityGround, DrillGroundsAreUnlockedAndSendTheirTroops)
{
    // The grounds a and b are unlocked by lockState 1; c lacks it and isn't counted. The putId of
    // a marks its troops as out, which the list below writes as "+".
    enter(R"([{"itemId": 427000, "pos": 21, "level": 1, "uuid": "a", "lockState": 1, "putId": "march"},
        {"itemId": 427000, "pos": 22, "level": 1, "uuid": "b", "lockState": 1, "army_num": 10},
        {"itemId": 427000, "pos": 23, "level": 1, "uuid": "c"},
        {"itemId": 428000, "pos": 9, "level": 1, "uuid": "well"}])");
    EXPECT_EQ(city()->getCurrDrillNums(), 2);
    EXPECT_EQ(city()->getCurrDrillNumsCanHaveSoldier(), 1);
    const auto away = []
    {
        std::string list;
        for (const CurDrillsInfo& ground : city()->getCurMarchDrillsInfo())
            list += ground.uuid + (ground.out ? "+" : "-");
        return list;
    };
    EXPECT_EQ(away(), "a+b-");
    // Value 1 means that the troops of b have left, 2 that those of a are back. The building must
    // follow as well as the list.
    server.pushes("push.school.march.update", R"({"uuid": "b", "value": 1})");
    server.pushes("push.school.march.update", R"({"uuid": "a", "value": 2})");
    EXPECT_EQ(away(), "a-b+");
    EXPECT_FALSE(building(427000, 21)->troopsOut);

    Listener unlocked({FunBuildController::drillsUnlocked});
    // Each command is made for c, but the uuid in the reply decides: the last one unlocks the
    // well. The error posts nothing, so three replies give two events. The count of grounds rises
    // by c alone, as the well has another type.
    for (const char* answer :
         {R"({"errorCode": "102197"})", R"({"lockState": 1, "buildinguuid": "c", "building": {"pos": 23}})",
          R"({"lockState": 0, "buildinguuid": "well"})"})
    {
        (new DrillsUnlockCommand("c"))->sendAndRelease();
        reply("build.set_lock_state", answer);
    }
    EXPECT_THAT(unlocked.heard, SizeIs(2));
    EXPECT_EQ(city()->getCurrDrillNums(), 3);
    EXPECT_TRUE(building(428000, 9)->isUnlocked);

    server.pushes("push.build_finish_upgrade", R"({"building": {"itemId": 427000, "pos": 22, "level": 2,
        "uuid": "b", "army_num": 25}})");
    EXPECT_EQ(building(427000, 22)->level, 2);
    // Index 1 belongs to b, the second ground; the push replaces its 10 troops by 25.
    EXPECT_EQ(global()->drillsArmy[1].troops, 25);
}

TEST_F(CityGround, ASchoolEffectLastsThroughItsLastSecond)
{
    enter(R"([{"itemId": 427000, "pos": 21, "level": 1, "uuid": "a"}])");
    const int now = serverTime();
    for (const int left : {0, -1})
    {
        // The end is sent in milliseconds and compared by whole seconds. If now were 100, an end
        // at 100999 would still give effect 7, and one at 99999 would give 0. The LL keeps the
        // product from overflowing an int.
        server.pushes("push.school_effect",
                      json(R"({"uuid": "a", "school_effect": 7, "school_effect_endtime": ?})",
                           (now + left) * 1000LL + 999));
        EXPECT_EQ(city()->getSchoolEffById("a"), left == 0 ? 7 : 0);
    }
}

TEST_F(CityGround, TheCityGivesTheTipThatFits)
{
    for (auto& tips : city()->m_talkTips)
        tips.clear();
    EXPECT_EQ(city()->getTalkTips(), "");
    // One tip in each group makes the answer certain however a group's tip is picked. The number
    // of the text is 100 above that of the tip: 7910001 shows 7910101.
    city()->m_talkTips[0] = {"7910001"};
    city()->m_talkTips[1] = {"7910003"};
    city()->m_talkTips[4] = {"7910008"}; // for who has a farm
    const auto addQueue = [](int qid, int type)
    {
        global()->queueMap[qid].qid = qid;
        global()->queueMap[qid].type = type;
    };
    EXPECT_EQ(city()->getTalkTips(), localText("7910101"));
    addQueue(1101, QueueInfo::building);
    EXPECT_EQ(city()->getTalkTips(), localText("7910101"));
    global()->buildingMap[farm * 1000 + 33].type = farm;
    EXPECT_EQ(city()->getTalkTips(), localText("7910108"));
    // The farm stays in the map, so its group is emptied to take that tip out of the choice.
    city()->m_talkTips[4].clear();
    addQueue(3701, QueueInfo::research);
    EXPECT_EQ(city()->getTalkTips(), localText("7910101")); // no academy, no scholars
    global()->buildingMap[academy * 1000 + 1].type = academy;
    EXPECT_EQ(city()->getTalkTips(), localText("7910103"));

    const int id = 403000;
    // Removed before and after: a value saved earlier would spoil the first check, and the one
    // saved here must not stay behind.
    UserDefaults::shared()->remove("firstClick_403000");
    EXPECT_TRUE(city()->isFirstClickBuild(id));
    city()->saveFirstClickBuild(id);
    EXPECT_FALSE(city()->isFirstClickBuild(id));
    UserDefaults::shared()->remove("firstClick_403000");
}

TEST_F(CityGround, TheTutorialBuildsWithoutTheServer)
{
    // The plan is found by type, position and level joined with underscores. Position 34 has no
    // plan, so the first call below leaves everything as it was.
    FunBuildInfo& planned = city()->m_guideBuildings["415000_33_1"];
    planned.type = farm;
    planned.pos = 33;
    planned.level = 1;
    planned.uuid = "farm";
    city()->makeGuideBuildData(farm, 34, 1);
    EXPECT_THAT(city()->m_nextLevels, IsEmpty());
    city()->makeGuideBuildData(farm, 33, 1);
    EXPECT_EQ(city()->m_nextLevels[farm * 1000 + 33].uuid, "farm");
    // Stops the test if there is no queue, since reading begin() of an empty map would be
    // undefined.
    ASSERT_THAT(global()->queueMap, SizeIs(1));
    const QueueInfo& work = global()->queueMap.begin()->second;
    EXPECT_EQ(work.key, "415000033");
    // The work ends two seconds ahead, and no reply is needed for it to be entered.
    EXPECT_EQ(work.updateTime, worldTime() + 2);
    EXPECT_EQ(city()->m_guideBuilt.count(farm * 1000 + 33), 1u);
}
