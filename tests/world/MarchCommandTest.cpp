/*
 * Sends the march commands without the map and checks the request, the outcome told to the caller,
 * and what a reply does to stamina, resources and messages. A command goes through answer, which
 * records its outcome and replies under its own key; tests about timeouts or several open
 * questions do these steps themselves. The kinds of command treat a refusal differently: a refused
 * march reports no outcome and gives back what was paid, the check reports a code of its own, and
 * recalls and questions report a server error. The current scene matters as well, since the notice
 * about a missing answer is for the world map.
 */
#include "kit/Listener.h"
#include "kit/Told.h"
#include "kit/World.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/MD5.h"
#include "Net/command/WorldMarchCommand.h"
#include "Net/command/WorldMarchCommands.h"
#include "controller/LocalController.h"
#include "controller/TrainDragonController.h"
#include "model/ArmyInfo.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum MarchMethodType;

namespace
{
class MarchCommands : public World
{
protected:
    // The scene and the dragons live in singletons that outlast a test, so they are reset before
    // the base class finishes.
    void TearDown() override
    {
        SceneController::getInstance()->currentSceneId = SceneController::sceneLoading;
        TrainDragonController::getInstance()->m_dragonMap.clear();
        World::TearDown();
    }
    // The key is copied before the command is handed over, so the command is not touched again
    // afterwards. The frame lies between handing over and replying, so that the request can go out
    // first.
    CCSafeObject<CommandOutcome> answer(CommandBase* command, const std::string& params)
    {
        const std::string key = command->getCommand();
        const CCSafeObject<CommandOutcome> outcome = CommandOutcome::of(command);
        frame();
        reply(key, params);
        return outcome;
    }
    // The max value fills the gap in texts that take a number; the expected texts are built with
    // the same 7.
    static std::string refusal(const std::string& code)
    {
        return json(R"({"max": 7, "errorCode": ?})", code);
    }
};
} // namespace

// A soldier's part of the key is number, speed, load and count: 9, 12, 8 and 40 give "912840", and
// 10, 6, 20 and 300 give "10620300". The 9 comes first because numbers are compared, not text.
TEST_F(MarchCommands, TheKeyCoversTargetMethodAndTheKnownSoldiersInTheOrderOfTheirNumbers)
{
    auto& army = GlobalData::shared()->armyMap;
    army["9"] = ArmyInfo(serverData(R"({"id": 9, "speed": 12, "load": 8})"));
    army["10"] = ArmyInfo(serverData(R"({"id": 10, "speed": 6, "load": 20})"));
    army["11"] = army["10"];
    ValueDict* soldiers = ValueDict::create();
    soldiers->set("10", 300);
    soldiers->set("9", 40);
    // Number 11 has its count as text and 12 is not in the army map. Both are sent, which makes
    // four soldiers in the request, but neither enters the key.
    soldiers->set("11", "5");
    soldiers->set("12", 1);
    auto& dragons = TrainDragonController::getInstance()->m_dragonMap;
    // Added in reverse, with "a" not selected. The request must name "b", the first selected one
    // in the order of the uuids, not the first one added.
    for (const std::string uuid : {"c", "b", "a"})
    {
        dragons[uuid].uuid = uuid;
        dragons[uuid].selected = uuid != "a";
    }

    answer(new WorldMarchCommand(5, joinRally, "ground", 0, soldiers, nullptr, 2, nullptr, -1, "team"), "{}");
    const Received sent = server.sent("world.march").at(0);
    EXPECT_EQ(sent["marchKey"], MD5("5"
                                    "7342"
                                    "592"
                                    "912840"
                                    "10620300"
                                    "Qm4tV8zKd2XrH6wb")
                                    .toString());
    EXPECT_EQ(JsonItem::getSize(JsonItem::getItem(sent.json(), "soldiers")), 4);
    EXPECT_EQ(sent["my_dragon"], "b");
    // Joined without gaps: owner flag "0", ept "2", team "team" and school "ground".
    EXPECT_EQ(sent["ownerFlag"] + sent["ept"] + sent["team"] + sent["school_uuid"], "02teamground");
    // Null and -1 arguments must leave their fields out altogether, not send them empty.
    EXPECT_FALSE(sent.has("wtIndex") || sent.has("generals") || sent.has("res"));
}

// A withdrawal sends its resources as retrieveRes instead of res, and its soldier list goes out
// empty although one soldier was given.
TEST_F(MarchCommands, ResourcesGoWithoutSoldiersAndTheReplyTellsWhatIsLeft)
{
    ValueArray* resources = serverData(R"({"res": [{"t": 0, "v": 50}]})")->getArray("res");
    const auto outcome =
        answer(new WorldMarchCommand(5, warehouse, "", 1, serverData(R"({"9": 1})"), resources, -1, nullptr,
                                     -1, "", WorldMarchCommand::withdraw),
               R"({"gold": 3, "wood": 950})");
    const Received sent = server.sent("world.march").at(0);
    EXPECT_TRUE(sent.has("retrieveRes") && sent.has("soldiers") && !sent.has("res"));
    EXPECT_EQ(JsonItem::getSize(JsonItem::getItem(sent.json(), "soldiers")), 0);
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 3);
    EXPECT_EQ(GlobalData::shared()->resourceInfo.wood, 950);
    EXPECT_THAT(outcome->codes, ElementsAre(NetResult::success));
    EXPECT_FALSE(outcome->data);

    // A reply with a battle team is handed on whole as the outcome's data. Its gold is not taken
    // over: the value stays at the 3 of the first reply.
    const auto team =
        answer(new WorldMarchCommand(5, rally, ""), R"({"gold": 9, "allianceBattleTeam": "t"})");
    EXPECT_EQ(CCCommonUtils::castDict(team->data)->getText("allianceBattleTeam"), "t");
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 3);
}

// Stamina starts at 0 in each row, so what is there afterwards is exactly the refund. It equals
// the amount set on the command, whatever the target, the method or the scene.
TEST_F(MarchCommands, ARefusalIsShownAndGivesBackTheStaminaThatTheMapTook)
{
    constexpr int wolf = 5;
    constexpr int boss = 6;
    world->cityInfo[wolf].cityType = WorldCityType::monster;
    world->cityInfo[boss].cityType = WorldCityType::boss;
    const struct
    {
        std::string code;
        MarchMethodType method;
        int target;
        bool onMap;
        int paid;
        bool isHint;
        bool isDialog;
    } cases[] = {
        {"103730", hunt, wolf, true, 10, true, false}, {"103730", hunt, boss, true, 20, true, false},
        {"103730", ordinary, 7, true, 0, true, false}, {"103730", hunt, wolf, false, 10, true, false},
        {"137469", hunt, boss, true, 20, true, false}, {"137469", joinRally, boss, true, 20, true, false},
        {"137470", hunt, boss, false, 0, true, false}, {"115166", reinforce, 7, true, 0, false, true},
        {"108793", trade, 7, true, 0, false, true},    {"E100001", hunt, wolf, true, 10, false, true}};
    for (const auto& row : cases)
    {
        SCOPED_TRACE(row.code);
        SceneController::getInstance()->currentSceneId =
            row.onMap ? SceneController::sceneWorld : SceneController::sceneCity;
        world->currentStamina = 0;
        auto* march = new WorldMarchCommand(row.target, row.method, "");
        // The command is told what was taken and does not work it out: the boss hunt with 0 paid
        // gives nothing back.
        march->setStaminaPaid(row.paid);
        // A refused march reports no code at all, unlike the check and the recall.
        EXPECT_THAT(answer(march, refusal(row.code))->codes, IsEmpty());
        EXPECT_EQ(world->currentStamina, row.paid);
        const std::string text = localText(row.code, {"7"});
        EXPECT_EQ(takeHints(), row.isHint ? text : "");
        // Counting finds a text that is shown twice as well as one that is missing.
        EXPECT_EQ(std::ranges::count(takeDialog(), text), row.isDialog ? 1 : 0);
    }
}

// The check reports 4 to stop the march and 0 to let it go on. An empty code and E100000 let it go
// on without a word, and in no case is stamina given back.
TEST_F(MarchCommands, OnlyTwoRefusalsOfTheCheckStopAMarch)
{
    GlobalData::shared()->worldConfig.staminaIntervalBase = 1;
    world->currentStamina = 5;
    const struct
    {
        std::string code;
        int scene;
    } cases[] = {{"", SceneController::sceneWorld},
                 {"103730", SceneController::sceneWorld},
                 {"103730", SceneController::sceneCity},
                 {"108896", SceneController::sceneCity},
                 {"E100000", SceneController::sceneWorld}};
    for (const auto& [code, scene] : cases)
    {
        SceneController::getInstance()->currentSceneId = scene;
        // Among these codes the prefix picks out 103730 and 108896; E100000 begins with a letter.
        const bool stops = code.starts_with("10");
        EXPECT_THAT(answer(new WorldMarchCheck(5, 3, 1), refusal(code))->codes, ElementsAre(stops ? 4 : 0))
            << code;
        EXPECT_EQ(takeHints(), stops ? localText(code) : "");
    }
    EXPECT_EQ(world->currentStamina, 5);
}

TEST_F(MarchCommands, WhoGetsNoAnswerIsSentToTheMap)
{
    for (const int scene : {SceneController::sceneWorld, SceneController::sceneLoading})
    {
        SceneController::getInstance()->currentSceneId = scene;
        (new WorldMarchCommand(5, MarchMethodType::scout, ""))->sendAndRelease();
        // Long enough for the request to run out of time; the hint is then collected during the
        // following second. In the loading scene the same silence must produce no hint.
        wait(70s);
        const std::string told = takeHintsMeanwhile([this] { pass(1s); });
        EXPECT_EQ(told, scene == SceneController::sceneWorld ? localText("marchNoAnswer") : "");
    }
}

TEST_F(MarchCommands, ARefusedScoutCostsNothing)
{
    int& wood = GlobalData::shared()->resourceInfo.wood;
    wood = 500;
    auto* scout = new WorldMarchCommand(5, MarchMethodType::scout, "");
    // The wood is taken as soon as pay is called, before the command is sent: 500 - 400 = 100. The
    // refusal returns the 400.
    scout->pay(&ResourceInfo::wood, 400);
    EXPECT_EQ(wood, 100);
    answer(scout, refusal("E100000"));
    EXPECT_EQ(wood, 500);
}

TEST_F(MarchCommands, ARefusedRecallIsNoSuccess)
{
    EXPECT_THAT(answer(new WorldMarchCancelCommand("a", "horn"), "{}")->codes,
                ElementsAre(NetResult::success));
    EXPECT_EQ(server.sent("world.march.retreat").at(0)["itemUUid"], "horn");
    // The code 103730 brings a hint for a march, but a refused recall stays silent and reports
    // only the error.
    EXPECT_THAT(answer(new WorldMarchCancelCommand("a", ""), refusal("103730"))->codes,
                ElementsAre(NetResult::serverError));
    EXPECT_EQ(takeHints(), "");
}

// Both questions share one command, so replies are matched by uuid and may come in the other
// order. For a tile the point decides: the answer for 6 is passed over and the one for 5 is taken.
TEST_F(MarchCommands, EachQuestionAboutTroopsGetsItsOwnAnswer)
{
    const auto a = CommandOutcome::of(new WorldMarchDetailUpdateCommand("a"));
    const auto b = CommandOutcome::of(new WorldMarchDetailUpdateCommand("b"));
    const auto onTile = CommandOutcome::of(new WorldMarchDetailCommand(5));
    server.pushes("world.get.march", R"({"uuid": "b"})");
    // The mere presence of errorCode makes this a failure, even though its text is empty.
    server.pushes("world.get.march", R"({"uuid": "a", "errorCode": ""})");
    server.pushes("world.user.army", R"({"point": 6, "army": {"n": 6}})");
    push("world.user.army", R"({"point": 5, "army": {"n": 5}})");
    EXPECT_THAT(a->codes, ElementsAre(NetResult::serverError));
    EXPECT_EQ(CCCommonUtils::castDict(b->data)->getText("uuid"), "b");
    // The outcome holds the inner army dictionary, not the whole reply.
    EXPECT_EQ(CCCommonUtils::castDict(onTile->data)->getInt("n"), 5);
}

// A refusal must not announce anything. Only the good reply, whose value lands in the entry with
// the same uuid, sends the news, and sends it once.
TEST_F(MarchCommands, TheDrillGroundsTellWhoseTroopsAreOut)
{
    Listener news({"updateTroops"});
    world->curMarchTroops.emplace_back().uuid = "ground";
    EXPECT_THAT(answer(new WorldMarchTroopsCommand, refusal("E100001"))->codes,
                ElementsAre(NetResult::serverError));
    EXPECT_THAT(news.heard, IsEmpty());
    answer(new WorldMarchTroopsCommand, R"({"schools": [{"uuid": "ground", "value": 1}]})");
    EXPECT_EQ(world->curMarchTroops[0].out, 1);
    EXPECT_EQ(news.heard.size(), 1u);
}
