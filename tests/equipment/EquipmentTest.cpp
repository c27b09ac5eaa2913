/*
 * Checks how the EquipmentController keeps the player's gear, against a server whose answers the
 * tests write themselves. SetUp gives the materials their colours, then defines kinds of gear,
 * then hands over four pieces that name those kinds by itemId. For changes, a test calls a start
 * method, feeds the answer in with reply and looks at the worn and carried pieces, the effects and
 * the player's power. Lists, odds and hints are asked for directly and need no answer.
 */
#include "controller/EquipmentController.h"
#include "controller/QueueController.h"
#include "engine/files/UserDefaults.h"
#include "kit/WithGold.h"
#include "model/FunBuildInfo.h"
#include "model/QueueInfo.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;
using testing::Key;
using testing::Pair;
using testing::Pointwise;
using testing::SizeIs;

namespace
{
constexpr int bronze = 201010; // and its colours after it

class Equipment : public WithGold
{
protected:
    void SetUp() override
    {
        WithGold::SetUp();
        global()->playerInfo.level = 10;
        // The offset from bronze is the colour, so bronze + 2 stands for bronze of colour 2 in the
        // tests below.
        for (int colour = 0; colour < 6; ++colour)
            item(bronze + colour).color = colour;
        define(R"({"id": 10, "site": 0, "level": 1, "power": 100, "para1": "65|66", "num1": 2})");
        define(R"({"id": 23, "site": 0, "level": 10, "color": 3, "power": 260, "para1": 65, "num1": 5})");
        // Level 20 is above the player's 10, which keeps "wreck" from being worn.
        define(R"({"id": 30, "site": 0, "level": 20, "show": "no"})");
        define(R"({"id": 60, "site": 6, "para1": "1@2|3", "num1": "5|6", "show1": "A|B"})");
        owns(
            R"({"uuid": "old", "itemId": 10, "on": 1}, {"uuid": "new", "itemId": 23}, {"uuid": "spare", "itemId": 10},
            {"uuid": "wreck", "itemId": 30})");
    }
    static EquipmentController* gear() { return EquipmentController::getInstance(); }
    // Any kind can be looked up by its id, but only those of colour 5 also join the list of what
    // can be forged.
    static void define(const char* row)
    {
        const EquipmentInfo kind(serverData(row));
        gear()->m_equipInfos[kind.id] = kind;
        if (kind.color == 5)
            gear()->m_forgeEquipIds.push_back(kind.id);
    }
    // Replaces what was owned before rather than adding to it: a test that calls this again starts
    // from the new pieces alone.
    static void owns(const std::string& pieces)
    {
        gear()->retInitData(serverData(json(R"({"equip": [...]})", pieces)));
    }
};
} // namespace

TEST_F(Equipment, CrystalGearCountsWithWhatWasRolledForThePiece)
{
    // Only "a" is worn, so the 50 of "b" stays out and effect 7 is 8. Effect 1 is the kind's own 5
    // plus the rolled 0.5. The unreadable entry is skipped, and the fourth, with effect 9, no
    // longer counts.
    owns(R"({"uuid": "a", "itemId": 60, "on": 1, "extraProperty": "7,8,C|broken|1,0.5,D|9,9,E"},
        {"uuid": "b", "itemId": 60, "extraProperty": "7,50,C"})");
    EXPECT_THAT(gear()->getPiece("a").showMap,
                ElementsAre(Pair(1, "A"), Pair(2, "C"), Pair(3, "B"), Pair(4, "D")));
    EXPECT_THAT(gear()->m_effectValues, ElementsAre(Pair(1, 5.5f), Pair(2, 5), Pair(3, 6), Pair(7, 8)));
}

TEST_F(Equipment, TheBagListsTheBestToWearAndTheLeastToForgeWith)
{
    // "old" is worn and so not in the bag. "new" has power 260 against 100 for "spare"; "wreck"
    // comes last, as the player's level is too low for it.
    EXPECT_THAT(gear()->FindEquipmentsByType(0), ElementsAre("new", "spare", "wreck"));
    EXPECT_THAT(gear()->FindEquipmentsByLv(1, 20), ElementsAre("wreck", "spare"));
}

TEST_F(Equipment, TheOddsOfAForgingFollowWhatGoesIn)
{
    // The last three colours start from 5, 3 and 1 percent, which is what remains when nothing
    // usable goes in.
    gear()->retInitConf(serverData(R"({"k2": "0|0|0|5|3|1", "k9": "1|1|1|1|1|1", "k10": "10;4|7"})"));
    const struct
    {
        const char* base;
        std::vector<int> materials;
        std::vector<float> odds;
    } cases[] = {
        {"", {bronze + 2, bronze + 2, bronze}, {33.1f, 16.54f, 41.36f, 5, 3, 1}},
        {"", {bronze + 3, bronze + 3}, {0, 0, 0, 96, 3, 1}},
        {"unknown", {}, {0, 0, 0, 5, 3, 1}},
        {"new", {bronze + 2}, {0, 0, 24, 72, 3, 1}},
    };
    // In the first case 100 - 5 - 3 - 1 leaves 91 to share; colours 1 and 2 get 16.54 and 41.36,
    // and colour 0 takes the remainder, 33.1, so that rounding loses nothing. Where colour 3 goes
    // in, its fixed 5 joins the shared part, which makes 96: all for colour 3 in the second case,
    // split 24 to 72 in the last.
    for (const auto& [base, materials, odds] : cases)
        EXPECT_THAT(gear()->MakeEquipmentPro(base, "", materials, true), Pointwise(FloatNear(0.001f), odds));
}

TEST_F(Equipment, TheHintAsksForAFirstPieceThatCanBeForged)
{
    define(
        R"({"id": 45, "site": 2, "level": 1, "color": 5, "material1": "201010;2", "material3": "201010;1"})");
    item(bronze).setCNT(2);
    global()->buildingMap[429000005].type = 429000;
    EXPECT_FALSE(gear()->isShowEquipTips(-1));
    // The two materials ask for 2 + 1 bronze together, and a piece of another colour serves as the
    // third.
    item(bronze + 1).setCNT(1);
    EXPECT_TRUE(gear()->isShowEquipTips(-1));
    EXPECT_FALSE(gear()->isShowEquipTips(1));
    // A piece for the site silences the hint whether it is worn or lies in the bag.
    for (const int worn : {0, 1})
    {
        owns(json(R"({"uuid": "a", "itemId": 45, "on": ?})", worn));
        EXPECT_FALSE(gear()->isShowEquipTips(2));
    }
    // With no piece left, the stored flag, whose key ends in the site, still keeps the hint away.
    owns("");
    UserDefaults::shared()->setBool("user_had_equip_2", true);
    EXPECT_FALSE(gear()->isShowEquipTips(2));
}

TEST_F(Equipment, WearingChangesPowerAndEffects)
{
    Listener power({EquipmentController::powerEffectShow});
    Listener closed({EquipmentController::closeView});
    EXPECT_FALSE(gear()->startPutOnEquipment("wreck", "old"));
    gear()->startPutOnEquipment("new", "old");
    reply("equip.putOn", refusal);
    EXPECT_EQ(gear()->FindOnEquipBySite(0), "old");

    gear()->startPutOnEquipment("new", "old");
    reply("equip.putOn", "{}");
    EXPECT_THAT(gear()->m_effectValues, ElementsAre(Pair(65, 5)));
    EXPECT_EQ(global()->playerInfo.equipPower, 160);

    gear()->startTakeOffEquipment("new");
    reply("equip.takeOff", "{}");
    EXPECT_THAT(gear()->m_effectValues, IsEmpty());
    EXPECT_THAT(gear()->m_bagEquips, SizeIs(4));
    // The power moves by differences from 0: 260 - 100 gives 160 when "new" replaces "old", and
    // taking "new" off subtracts its 260.
    EXPECT_EQ(global()->playerInfo.equipPower, -100);
    EXPECT_THAT(power.heard, SizeIs(2));
    EXPECT_THAT(closed.heard, SizeIs(3));
}

TEST_F(Equipment, OfTwoPiecesPutOnAtOnceTheSecondReplacesTheFirst)
{
    // Both requests name "old", but by the second answer "new" is worn and has to give way. The
    // power goes up by 160 and down by 160.
    for (const char* uuid : {"new", "spare"})
        gear()->startPutOnEquipment(uuid, "old");
    for (int answer = 0; answer < 2; ++answer)
        reply("equip.putOn", "{}");
    EXPECT_THAT(gear()->m_wornEquips, ElementsAre(Key("spare")));
    EXPECT_EQ(global()->playerInfo.equipPower, 0) << "as much as the old one gave";
}

TEST_F(Equipment, RequestsThatOverlapEachTakeTheirOwnPiece)
{
    Listener gains({EquipmentController::bagShowDes});
    item(bronze).setCNT(2);
    // Three requests wait at once, and the answers come in another order. The first break belongs
    // to "spare", the refused one to "wreck", which therefore stays.
    gear()->startPutOnEquipment("new", "old");
    gear()->startDesEquipment("spare");
    gear()->startDesEquipment("wreck");
    reply("equipment.break",
          R"({"goods": [{"itemId": 201010, "count": 5}, {"itemId": 201011, "count": 1}]})");
    reply("equipment.break", refusal);
    reply("equip.putOn", "{}");
    EXPECT_THAT(gear()->m_bagEquips, ElementsAre(Key("old"), Key("wreck")));
    // The server tells new totals, the event tells gains: 5 after 2 is a gain of 3.
    EXPECT_THAT(gains.heard, ElementsAre("201010|3;201011|1"));
}

TEST_F(Equipment, AForgingUsesUpItsPartsAndIsCollectedOnce)
{
    auto* queues = QueueController::getInstance();
    madeUp({"23"});
    item(bronze).setCNT(3);
    gear()->startCreateEquipment("spare", "23", {bronze, bronze}, 30);
    reply("equipment.create", json(R"({"queue": {"qid": 1, "type": 11, "uuid": "forge", "updateTime": ?,
            "itemObj": {"itemId": 23}}})",
                                   in(2)));
    EXPECT_EQ(server.sent("equipment.create")[0]["gold"], "1");
    EXPECT_EQ(item(bronze).getCNT(), 1);
    EXPECT_FALSE(gear()->m_bagEquips.contains("spare"));
    EXPECT_EQ(global()->playerInfo.gold, 100) << "the reply told no gold";

    pass(3s);
    // Several ticks pass before the answer, yet the finished job is asked for once.
    for (int tick = 0; tick < 3; ++tick)
        queues->autoHavestEquip(queues->getQidByType(QueueInfo::forging), 0);
    reply("equip.q.finish", R"({"uuid": "forged", "itemId": 23})");
    EXPECT_THAT(server.sent("equip.q.finish"), SizeIs(1));
    EXPECT_EQ(gear()->m_bagEquips.at("forged"), 23);
    EXPECT_EQ(queues->getQidByType(QueueInfo::forging), QueueController::noQueue);
}

TEST_F(Equipment, FourPiecesMergeIntoOne)
{
    // The bag maps a uuid to its kind. The first four of kind 30 are taken in order of uuid,
    // passing over "c" and leaving "f".
    gear()->m_bagEquips = {{"a", 30}, {"b", 30}, {"c", 10}, {"d", 30}, {"e", 30}, {"f", 30}};
    gear()->startMaterialCreate(30, 1);
    reply("material.create", R"({"equipAdd": [{"uuid": "g", "itemId": 31}]})");
    EXPECT_EQ(server.sent("material.create")[0]["equips"], "a,b,d,e");
    EXPECT_THAT(gear()->m_bagEquips, ElementsAre(Key("c"), Key("f"), Key("g")));
}

TEST_F(Equipment, TheTickerKeepsFourLinesOfEachKind)
{
    gear()->getScrollInfo();
    reply("ep.bc.info",
          R"({"broadcast": ["Ann|0|1001011|x", "Bob|1|200701|x", "Cid|2|a crown", "Dan|3|5", "Eve"]})");
    // One line of Cid's and five of Fay's make six; four are kept, and the oldest is still first.
    for (int i = 0; i < 5; ++i)
        push("push.ep.bc", R"({"msg": "Fay|2|a ring"})");
    EXPECT_THAT(global()->equipScrollInfo, ElementsAre("Ann has forged Recruit's sword【Uncommon】"));
    EXPECT_THAT(global()->materialScrollInfo, IsEmpty());
    ASSERT_THAT(global()->paryScrollInfo, SizeIs(4));
    EXPECT_EQ(global()->paryScrollInfo[0], "Cid has won a crown");
}
